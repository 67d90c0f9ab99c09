import { apiErrorOf } from './request'

const BUDGET = 60_000 // ms from the first try
const BASE_DELAY = 1000
const LONGEST_DELAY = 30_000
const JITTER = 0.3
const LAST_TRY = 5000 // the last try begins at least this many ms before the budget ends
const RETRYABLE_STATUSES = [408, 429, 502, 503, 504]
const RETRYABLE_CODES = ['ERR_NETWORK', 'ECONNABORTED'] // no connection; timed out

export const isAbortError = (error: unknown): boolean =>
  apiErrorOf(error)?.code === 'ERR_CANCELED' ||
  ((error instanceof Error || error instanceof DOMException) && error.name === 'AbortError')

function isRetryableError(error: unknown): boolean {
  const { status, code = '' } = apiErrorOf(error) ?? {}
  return status === undefined ? RETRYABLE_CODES.includes(code) : RETRYABLE_STATUSES.includes(status)
}

export const retryBudgetLeft = (startedAt: number, now = Date.now): number =>
  Math.max(0, BUDGET - Math.max(0, now() - startedAt))

/** Returns how long to wait before the next try, in ms. Returns null if the request must not be tried again. */
export function retryDelayFor(
  error: unknown,
  attempt: number,
  startedAt: number,
  now = Date.now,
  random = Math.random,
): number | null {
  const left = retryBudgetLeft(startedAt, now) - LAST_TRY
  if (left <= 0 || !isRetryableError(error)) return null
  const backoff = Math.min(LONGEST_DELAY, BASE_DELAY * 2 ** attempt)
  const delay = serverHint(error) ?? Math.round(backoff * (1 + (random() * 2 - 1) * JITTER))
  return Math.min(delay, LONGEST_DELAY, left)
}

/**
 * The backend's Retry-After in ms. Only a number of seconds counts, not a date. Zero is ignored, or clients would ask a
 * restarting backend without a pause.
 */
function serverHint(error: unknown): number | null {
  const seconds = Number(apiErrorOf(error)?.retryAfter)
  return seconds > 0 && Number.isFinite(seconds) ? Math.ceil(seconds * 1000) : null
}

export function abortableSleep(ms: number, signal?: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    const wake = () => {
      clearTimeout(timer)
      signal?.removeEventListener('abort', wake)
      if (signal?.aborted) reject(new DOMException('The wait was aborted', 'AbortError'))
      else resolve()
    }
    const timer = setTimeout(wake, ms)
    if (signal?.aborted) wake()
    else signal?.addEventListener('abort', wake)
  })
}

const RETRY_DELAYS_MS = [2000, 5000, 10_000]
const LAST_RETRY_DELAY_MS = 30_000

/** Creates a timer for endless retries. The delay grows, but ends at once when the device is back online. */
export function createRetryTimer() {
  let attempts = 0
  let callOff: (() => void) | null = null

  function cancel(): void {
    callOff?.()
    callOff = null
  }

  return {
    later(attempt: () => void): void {
      cancel()
      const run = () => {
        cancel()
        attempt()
      }
      const timer = setTimeout(run, RETRY_DELAYS_MS[attempts++] ?? LAST_RETRY_DELAY_MS)
      window.addEventListener('online', run)
      callOff = () => {
        clearTimeout(timer)
        window.removeEventListener('online', run)
      }
    },
    cancel,
    /** Cancels a waiting retry, and makes the next delay short again. For use after a success, or to stop trying. */
    reset(): void {
      cancel()
      attempts = 0
    },
  }
}
