import { vi } from 'vitest'

/** Advances the page's fake clock until `work` has settled. */
export async function runClockUntil<Result>(work: Promise<Result>): Promise<Result> {
  let isOver = false
  void work.finally(() => (isOver = true)).catch(() => {})
  while (!isOver) await vi.advanceTimersByTimeAsync(50)
  return work
}
