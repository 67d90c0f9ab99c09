/*
 * Drives the repair scheduler with real page events and a faked clock, and reads the reason and
 * the force flag of each repair. Each test opens its own scheduler, which is stopped at the end;
 * otherwise its listeners on the page would answer the next test's events.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createVisualRepairScheduler } from './repair-scheduler'

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

function open() {
  vi.useFakeTimers()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false)
  const repair = vi.fn(async () => {})
  const onError = vi.fn()
  const scheduler = createVisualRepairScheduler({ repair, onError })
  onTestFinished(() => {
    scheduler.stop()
    vi.useRealTimers()
  })
  return { ...scheduler, repair, onError, hidden }
}

test('repair requests shortly after a repair are merged into one; a single forced request makes it forced', async () => {
  const { schedule, repair, stop } = open()
  window.dispatchEvent(new Event('pageshow'))
  await wait(180)
  schedule('restorewebgl')
  await wait(100)
  window.dispatchEvent(new Event('focus'))
  // The first repair ran at 180 ms, so the next may start at 1680 ms. The focus at 280 ms keeps
  // that timer and replaces only the reason; this wait ends at 1679 ms.
  await wait(1399)
  expect(repair.mock.calls).toEqual([['pageshow', false]])
  await wait(1)
  expect(repair).toHaveBeenLastCalledWith('focus', true)
  schedule('focus')
  stop()
  await wait(5000)
  expect(repair).toHaveBeenCalledTimes(2)
})

test('a forced repair stays forced while the page is hidden and after a failed attempt', async () => {
  const { schedule, repair, onError, hidden } = open()
  hidden.mockReturnValue(true)
  schedule('restorewebgl')
  await wait(5000)
  repair.mockRejectedValueOnce(new Error('no'))
  hidden.mockReturnValue(false)
  for (let n = 0; n < 3; n++) {
    document.dispatchEvent(new Event('visibilitychange'))
    // Longer than the 180 ms delay plus the 1500 ms interval, so each event gets its own repair.
    // The first fails and hands its force on to the second; the third is unforced.
    await wait(2000)
  }
  expect(repair.mock.calls).toEqual([true, true, false].map((force) => ['visibilitychange', force]))
  expect(onError).toHaveBeenCalledOnce()
})
