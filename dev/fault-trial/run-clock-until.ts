import { vi } from 'vitest'

/** Use this instead of `await` while the clock is fake: otherwise, work that waits for a timer would never end. */
export async function runClockUntil<Result>(work: Promise<Result>): Promise<Result> {
  let isOver = false
  void work.finally(() => (isOver = true)).catch(() => {})
  while (!isOver) await vi.advanceTimersByTimeAsync(50)
  return work
}
