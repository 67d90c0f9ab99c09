const BASE = 1000 // ms
const CAP = 30_000
const JITTER = 0.5

/** The delay before a retry, in ms. The jitter keeps clients from retrying all at once. */
export function backoff(attempt: number): number {
  const spread = 1 + (2 * Math.random() - 1) * JITTER
  return Math.min(CAP, Math.round(Math.min(CAP, BASE * 2 ** attempt) * spread))
}
