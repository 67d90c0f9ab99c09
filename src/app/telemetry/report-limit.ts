const WINDOW_MS = 60_000
const MOST_EVENTS = 20
const MOST_KEYS = 64

/** Accepts each key once per window, and at most `MOST_EVENTS` keys per window. */
export function createReportRateLimiter() {
  const accepted = new Map<string, number>() // key → time when it was last accepted, oldest first
  let times: number[] = []

  return {
    shouldSend(key: string, now = Date.now()): boolean {
      const isOld = (time: number) => now - time >= WINDOW_MS
      const last = accepted.get(key)
      if (last !== undefined && !isOld(last)) return false
      for (const [known, time] of accepted) if (isOld(time)) accepted.delete(known)
      times = times.filter((time) => !isOld(time))
      if (times.length >= MOST_EVENTS) return false
      for (const oldest of accepted.keys()) {
        if (accepted.size < MOST_KEYS) break
        accepted.delete(oldest)
      }
      accepted.set(key, now)
      times.push(now)
      return true
    },
    reset(): void {
      accepted.clear()
      times = []
    },
  }
}
