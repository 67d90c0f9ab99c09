/** Finding out, only by reading, what became of a request whose answer got lost. */
import { isRefused } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { abortableSleep, createRetryTimer } from '@/app/http/retry'
import { withinLimit } from '@/app/waiting/time-limit'

type Look<Receipt> = () => Promise<Receipt | null>

const GLANCE_MS = 3000 // so long the first word to the player may wait
export const BEHIND_MS = 2000 // so old may be what a backend reads
export const STRAGGLING_MS = 5000 // so long a request may still arrive after its line has broken
export const BUSY_MS = 60_000 // so long a busy backend may take

/** Null also when nobody can see. */
export const glance = <Receipt>(look: Look<Receipt>): Promise<Receipt | null> =>
  withinLimit(GLANCE_MS, look).catch(() => null)

/** Before it is sent again. Null also when the backend won't tell; fails when it can't be reached, or may still do it. */
export async function findOut<Receipt>(look: Look<Receipt>, arrivesBy: number): Promise<Receipt | null> {
  const seen = await look().catch((error: unknown) => {
    if (apiErrorOf(error)?.code) throw error // the transport's
    return null
  })
  const left = arrivesBy - Date.now()
  if (seen !== null || left <= 0) return seen
  if (left > STRAGGLING_MS) throw new Error('The backend may still do it')
  await abortableSleep(left)
  return findOut(look, 0)
}

const waiting = new Map<object, () => void>()

/** For whoever has just shown the player how things are: what is looked for may be among them. */
export const lookNow = (): void => waiting.forEach((look) => look())

/** Null: it never arrived. Doesn't end when nobody will be able to see, or wants to. */
export async function keepLooking<Receipt>(
  look: Look<Receipt>,
  leftAt: number,
  isWanted: () => boolean,
): Promise<Receipt | null> {
  const timer = createRetryTimer()
  for (;;) {
    await new Promise<void>((resolve) => {
      waiting.set(timer, resolve)
      timer.later(resolve)
    })
    const isSettled = Math.abs(Date.now() - leftAt) > BUSY_MS // the device's clock may have been set back
    const seen = isWanted() ? await look().catch((error: unknown) => (isRefused(error) ? 'never' : 'later')) : 'never'
    if (seen === 'never' || !isWanted()) return new Promise(() => {})
    if (seen !== 'later' && (seen !== null || isSettled)) return seen
  }
}
