import { expect, onTestFinished, test, vi } from 'vitest'
import { createRetryTimer } from './retry-timer'

test('what failed is tried again at once when the device is back online, and only once', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const [timer, attempt] = [createRetryTimer(), vi.fn()]
  timer.later(attempt)
  window.dispatchEvent(new Event('online'))
  expect(attempt).toHaveBeenCalledOnce()
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempt).toHaveBeenCalledOnce()
})
