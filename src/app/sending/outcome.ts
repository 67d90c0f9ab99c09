/** Finding out, only by reading, what became of a request whose answer got lost. */
import { isRefused } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { abortableSleep, createRetryTimer } from '@/app/http/retry'
import { isSameSession, type SessionMark } from '@/app/session/session'
import { TooLate, withinLimit } from '@/app/waiting/time-limit'

type Look<Receipt> = () => Promise<Receipt | null>

const GLANCE_MS = 3000 // so long the first word to the player may wait
const PATIENCE_MS = 15_000 // so long another press may wait
const STRAGGLING_MS = 5000 // so long after it was given up, or after the backend has hung, a request may still arrive

/** Null also when nobody can see. */
export const glance = <Receipt>(look: Look<Receipt>): Promise<Receipt | null> =>
  withinLimit(GLANCE_MS, look).catch(() => null)

/** Null also when the backend won't tell. Fails when it can't be reached. */
export const findOut = <Receipt>(look: Look<Receipt>, lostAt: number): Promise<Receipt | null> =>
  withinLimit(PATIENCE_MS, () => lookOnceSettled(look, lostAt)).catch((error: unknown) => {
    if (error instanceof TooLate || apiErrorOf(error)?.code) throw error // the transport's
    return null
  })

async function lookOnceSettled<Receipt>(look: Look<Receipt>, lostAt: number): Promise<Receipt | null> {
  const asked = Date.now()
  const seen = await look()
  const mayArriveFor = (Date.now() - asked > 1000 ? Date.now() : lostAt) + STRAGGLING_MS - Date.now()
  if (seen !== null || mayArriveFor <= 0) return seen
  await abortableSleep(Math.min(mayArriveFor, STRAGGLING_MS)) // the device's clock may have been set back
  return look()
}

/** Until it is known, or nobody will ever be able to see. Gives what ends it. */
export function keepLooking<Receipt>(
  look: Look<Receipt>,
  sender: SessionMark,
  tell: (end: Receipt | null) => void,
): () => void {
  const lostAt = Date.now()
  const timer = createRetryTimer()
  let isOn = true
  const isWanted = () => isOn && isSameSession(sender)

  async function tryAgain(): Promise<void> {
    if (!isWanted()) return
    try {
      const end = await lookOnceSettled(look, lostAt)
      if (isWanted()) tell(end)
    } catch (error) {
      if (isWanted() && !isRefused(error)) timer.later(tryAgain)
    }
  }
  timer.later(tryAgain)

  return () => {
    isOn = false
    timer.reset()
  }
}
