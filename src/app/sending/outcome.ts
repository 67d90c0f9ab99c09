/** Reads from the backend whether a request without an answer took effect. */
import { isFinalRefusal } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { abortableSleep, createRetryTimer } from '@/app/http/retry'
import { withinLimit } from '@/app/waiting/time-limit'

type Look<Receipt> = () => Promise<Receipt | null>

const BRIEF_LOOK_MS = 3000 // how long `lookBriefly` may delay the message about a failed request
export const MAX_READ_LAG_MS = 2000 // how old the backend's data may be when it is read
export const MAX_LATE_ARRIVAL_MS = 5000 // how long after a broken connection the request may still arrive
export const MAX_PROCESSING_MS = 60_000 // how long a busy backend may work on a request

export const lookBriefly = <Receipt>(look: Look<Receipt>): Promise<Receipt | null> =>
  withinLimit(BRIEF_LOOK_MS, look).catch(() => null)

/**
 * Looks for a request's effect before the request is sent again. Returns null if there is no effect, or if the backend
 * answers with an error. Throws if the backend doesn't answer, or may still be working on the earlier request.
 */
export async function lookBeforeRepeat<Receipt>(look: Look<Receipt>, arrivesBy: number): Promise<Receipt | null> {
  const found = await look().catch((error: unknown) => {
    const { code, status, isBackends } = apiErrorOf(error) ?? {}
    // Throws if no answer came, or only a proxy's. But a 500 without JSON comes from a backend that has crashed.
    if (code || (isBackends === false && status !== 500)) throw error
    return null
  })
  const timeLeft = arrivesBy - Date.now()
  if (found !== null || timeLeft <= 0) return found
  if (timeLeft > MAX_LATE_ARRIVAL_MS) throw new Error('The backend may still be processing the earlier request')
  await abortableSleep(timeLeft)
  return lookBeforeRepeat(look, 0)
}

const wakeUps = new Map<object, () => void>() // one for each call of `keepLooking`, even if it has ended

/** Makes all waiting `keepLooking` calls look now. Call this when newly loaded data may show a request's effect. */
export const lookNow = (): void => wakeUps.forEach((wakeUp) => wakeUp())

/**
 * Looks until the outcome is known. Returns null if the request had no effect. Never settles if the backend refuses to
 * tell, or if `isWanted()` is false.
 */
export async function keepLooking<Receipt>(
  look: Look<Receipt>,
  leftAt: number,
  isWanted: () => boolean,
): Promise<Receipt | null> {
  const timer = createRetryTimer()
  for (;;) {
    await new Promise<void>((resolve) => {
      wakeUps.set(timer, resolve)
      timer.later(resolve)
    })
    // `abs`: the device's clock may have been set back.
    const isSettled = Math.abs(Date.now() - leftAt) > MAX_PROCESSING_MS
    const found = isWanted()
      ? await look().catch((error: unknown) => (isFinalRefusal(error) ? 'never' : 'later'))
      : 'never'
    if (found === 'never' || !isWanted()) return new Promise(() => {})
    if (found !== 'later' && (found !== null || isSettled)) return found
  }
}
