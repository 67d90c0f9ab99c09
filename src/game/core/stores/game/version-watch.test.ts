import { afterEach, expect, test, vi } from 'vitest'
import { registerBundleRecovery } from '@/app/start/version-reload'
import { createVersionWatch } from './version-watch'

afterEach(() => void vi.useRealTimers())

test('an outdated client is not reported if the versions match again during the search for a newer client', async () => {
  vi.useFakeTimers()
  let answer!: (isReloading: boolean) => void
  registerBundleRecovery(() => new Promise((resolve) => (answer = resolve)))
  const giveUp = vi.fn()
  const version = createVersionWatch(giveUp)
  void version.noteStale()
  await vi.advanceTimersByTimeAsync(60_000)
  const search = version.noteStale()
  version.reset()
  answer(false)
  await search
  expect([version.appVersionOutdated.value, giveUp.mock.calls]).toEqual([false, []])
})
