/** Tries again after trouble of the network: soon, then ever more rarely, and at once when the device is back online. */

const RETRY_DELAYS_MS = [2000, 5000, 10_000]
const LAST_RETRY_DELAY_MS = 30_000

export function createRetryTimer() {
  let attempts = 0
  let callOff: (() => void) | null = null

  function cancel(): void {
    callOff?.()
    callOff = null
  }

  return {
    /** Replaces the attempt that is waiting. */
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
    /** It worked, or is no longer wanted. */
    reset(): void {
      cancel()
      attempts = 0
    },
  }
}
