/** Whatever no answer came to is followed until its end is known, and then told. */
import { createRetryTimer } from '@/app/http/retry'
import { storedUserId } from '@/app/session/session-keys'
import { answerLeft, conclude, type End } from './answers'
import type { Plan } from './deed'
import type { Kept } from './kept-requests'
import { announceEnd } from './news'
import { findEnd } from './outcome'
import { inTurn, isUnderWay } from './turns'
import { NeverArrived, Unanswered } from './unanswered'

interface Pursuit {
  kept: Kept<unknown[]>
  stop(): void
}

const pursuits = new Map<string, Pursuit>()

/** What this page still seeks the end of, though another tab may have found it. */
export const pursued = <Args extends unknown[]>(key: string): Kept<Args> | null =>
  pursuits.has(key) ? Object(pursuits.get(key)?.kept) : null

/** Somebody has tried the same again, and will tell. */
export const endPursuit = (key: string): void => pursuits.get(key)?.stop()

/** Tries soon, then ever more rarely, and at once when the device is back online. */
export function pursue<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  key: string,
  kept: Kept<Args>,
  cause?: unknown,
  isLeftOver = false,
): Unanswered<Receipt> {
  endPursuit(key)
  const account = storedUserId()
  const timer = createRetryTimer()
  let settle = (_end: End<Receipt>): void => {}
  const later = new Promise<Receipt>((resolve, reject) => {
    settle = (end) => ('receipt' in end ? resolve(end.receipt) : reject(end.refusal))
  })
  later.catch(() => {}) // nobody may wait for it
  const unanswered = new Unanswered(cause, later)

  function stop(): void {
    timer.reset()
    if (isOn()) pursuits.delete(key)
  }
  const pursuit: Pursuit = { kept, stop }
  pursuits.set(key, pursuit)
  const isOn = (): boolean => pursuits.get(key) === pursuit

  /** Null where it is nobody's here any more. */
  async function findOut(): Promise<End<Receipt> | null> {
    const isWanted = (): boolean => isOn() && storedUserId() === account // it waits for its own player
    if (!isWanted()) return null
    const lying = plan.shelf.read(key, kept.args)
    const open = lying?.id === kept.id ? lying : null // another tab may have sent it again since
    const end = (!open && answerLeft<Receipt>(kept.id)) || (await findEnd(plan, open ?? kept))
    if (!isWanted()) return null
    if (open) conclude(plan, key, kept, end)
    return end
  }

  async function tryAgain(): Promise<void> {
    const end = await inTurn(key, findOut).catch(() => 'unknown' as const)
    if (!isOn()) return
    if (end === 'unknown') return timer.later(tryAgain)
    stop()
    if (!end) return
    const setsOutAgain = 'refusal' in end && end.refusal instanceof NeverArrived && isUnderWay(key)
    if (setsOutAgain) return // the second try tells
    settle(end)
    if (!unanswered.isFollowed) announceEnd(plan, kept, end)
  }
  // Of an earlier page, at once: the player sees what came of it, and would take the next press for a new wish.
  if (isLeftOver) void tryAgain()
  else timer.later(tryAgain)
  return unanswered
}

/** For what an earlier page has left. */
export function resume<Args extends unknown[], Receipt>(plan: Plan<Args, Receipt>, key: string): void {
  const kept = pursued(key) || isUnderWay(key) ? null : plan.shelf.read(key)
  if (kept) pursue(plan, key, kept, undefined, true)
}
