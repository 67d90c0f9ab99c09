import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TooLate, withinLimit } from './time-limit'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a task that exceeds its time limit is aborted and fails', async () => {
  let signal: AbortSignal | undefined
  const outcome = withinLimit(1000, (given) => {
    signal = given
    return new Promise(() => {})
  }).catch((error: unknown) => error)
  await vi.advanceTimersByTimeAsync(999)
  expect(signal?.aborted).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  expect([await outcome, signal?.aborted]).toEqual([expect.any(TooLate), true])
})

test('a task that ends in time leaves no timer running', async () => {
  expect(await withinLimit(1000, async () => 'answer')).toBe('answer')
  expect(vi.getTimerCount()).toBe(0)
})
