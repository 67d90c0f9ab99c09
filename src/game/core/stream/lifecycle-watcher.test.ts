/*
 * Drives the lifecycle watcher with fake page events and a fake native shell, and compares the
 * exact order of its callbacks. `watch` builds a watcher whose two callbacks write into one list,
 * and `fire` dispatches events and then empties that list. So each expectation sees just what has
 * happened since the previous `fire`, including what a native report caused in between.
 */
import { expect, test, vi } from 'vitest'
import { reportError } from '@/app/telemetry/crash-reports'
import { createRealtimeLifecycleWatcher } from './lifecycle-watcher'

vi.mock('@/app/telemetry/crash-reports', () => ({ reportError: vi.fn() }))

type NativeState = Parameters<typeof createRealtimeLifecycleWatcher>[0]['subscribeNativeState']

function watch(subscribeNativeState: NativeState = () => null) {
  // 'stale' stands for `markTransportStale`; a resync is recorded under the name of its trigger.
  const calls: string[] = []
  const watcher = createRealtimeLifecycleWatcher({
    subscribeNativeState,
    markTransportStale: () => calls.push('stale'),
    resyncForeground: (trigger) => calls.push(trigger),
  })
  const page = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible')
  const fire = (target: EventTarget, ...events: string[]) => {
    for (const event of events) target.dispatchEvent(new Event(event))
    // `splice(0)` returns the calls and empties the list in place, so the callbacks keep writing
    // to the same array.
    return calls.splice(0)
  }
  return { watcher, page, fire }
}

test('hiding the page or going offline marks the stream as outdated; returning requests a resync', () => {
  const { watcher, page, fire } = watch()
  watcher.start()
  // The second start must do nothing. If it added listeners again, 'focus' would appear twice
  // below.
  watcher.start()
  expect(fire(window, 'focus', 'offline', 'online', 'pageshow')).toEqual(['focus', 'stale', 'online', 'pageshow'])
  expect(fire(document, 'freeze', 'resume')).toEqual(['stale', 'resume'])
  page.mockReturnValue('hidden')
  expect(fire(document, 'visibilitychange')).toEqual(['stale'])
  // The events do arrive, but a resync is requested only while the page is visible.
  expect(fire(window, 'pageshow', 'focus', 'online')).toEqual([])
  page.mockReturnValue('visible')
  expect(fire(document, 'visibilitychange')).toEqual(['visibilitychange'])
  watcher.stop()
  expect([...fire(window, 'offline', 'focus'), ...fire(document, 'visibilitychange')]).toEqual([])
})

test('in the phone app, only the native shell decides whether the app is visible', async () => {
  let tell!: (isActive: boolean) => void
  const remove = vi.fn(async () => {})
  const { watcher, page, fire } = watch((callback) => {
    tell = callback
    return Promise.resolve({ remove })
  })
  watcher.start()
  // Lets the watcher receive the subscription's handle, so that `stop` can remove it at once.
  await Promise.resolve()
  tell(false)
  // A repeated report is dropped, hence the single 'stale' below.
  tell(false)
  expect(fire(document, 'visibilitychange')).toEqual(['stale'])
  expect(watcher.isVisible()).toBe(false)
  // The page now contradicts the shell, and 'online' still leads to a resync.
  page.mockReturnValue('hidden')
  tell(true)
  expect(fire(window, 'pagehide', 'offline', 'online')).toEqual(['native', 'stale', 'online'])
  watcher.stop()
  tell(false)
  // Without events, `fire` only returns what `tell(false)` caused after the stop.
  expect(fire(window)).toEqual([])
  expect(remove).toHaveBeenCalledOnce()
})

test('a native subscription is removed if the watcher has stopped, and replaced by page events if it fails', async () => {
  const remove = vi.fn(async () => {})
  const late = watch(() => Promise.resolve({ remove }))
  late.watcher.start()
  late.watcher.stop()
  await vi.waitFor(() => expect(remove).toHaveBeenCalledOnce())

  const failing = watch(() => Promise.reject(new Error('no plugin')))
  failing.watcher.start()
  await vi.waitFor(() => expect(reportError).toHaveBeenCalledOnce())
  expect(failing.fire(window, 'pagehide')).toEqual(['stale'])
  failing.watcher.stop()
})
