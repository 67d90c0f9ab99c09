const BASE = 1000 // ms
const CAP = 30_000
const JITTER = 0.5

/** How long to wait before trying again, in ms: twice as long each time, and never the same for all clients. */
export function backoff(attempt: number): number {
  const spread = 1 + (2 * Math.random() - 1) * JITTER
  return Math.min(CAP, Math.round(Math.min(CAP, BASE * 2 ** attempt) * spread))
}
