import { beforeEach, expect, test, vi } from 'vitest'
import { registerGuest, reportGuestPresence } from '@/app/api/auth'
import { runningRequests } from '@/app/http/running-requests'
import { FakeBackend } from '@/app/testing/fake-backend'
import { createVersionReloadChecker, type LandedReload, type VersionReloadOptions } from './version-reload'

const MINUTE = 60_000
const pageWith = (...files: string[]) => files.map((file) => `<script src="/assets/${file}"></script>`).join()

/** One tab: `openPage` loads the client anew, the tab's storage stays. */
class Tab {
  server = pageWith('a.js', 'a.css')
  now = 10 * MINUTE
  fetched = 0
  reloads = 0
  landed: LandedReload[] = []
  unsaved = false
  pressed = false
  quiet: Promise<void> = Promise.resolve()

  openPage(loaded = this.server, options: Partial<VersionReloadOptions> = {}) {
    return createVersionReloadChecker({
      fetchPage: async () => {
        this.fetched++
        return this.server
      },
      entry: '/assets/a.js',
      isLoaded: (path) => loaded.includes(path),
      reload: () => this.reloads++,
      onLanded: (landed) => this.landed.push(landed),
      hasUnsavedInput: () => this.unsaved,
      untilQuiet: () => this.quiet,
      watchScreen: () => () => !this.pressed,
      now: () => this.now,
      storage: sessionStorage,
      ...options,
    })
  }
}

beforeEach(() => sessionStorage.clear())

test('a newer client on the server reloads the page, and the new page reports the update once', async () => {
  const tab = new Tab()
  const old = tab.openPage()
  expect(await old.checkOnForeground(true)).toBe(false)
  tab.server = pageWith('b.js', 'a.css')
  expect(await old.checkOnForeground(true)).toBe(true)
  expect(await old.checkOnForeground()).toBe(true) // the reload has started
  expect(tab).toMatchObject({ reloads: 1, landed: [] })
  tab.openPage()
  tab.openPage()
  expect(tab.landed).toEqual([{ trigger: 'forced', attempts: 1 }])
})

test('the page reloads at most three times for the same new version of the client', async () => {
  const tab = new Tab()
  const oldPage = tab.server
  tab.server = pageWith('b.js')
  for (const reloads of [true, true, true, false, false])
    expect(await tab.openPage(oldPage).checkOnForeground(true)).toBe(reloads)
  tab.server = pageWith('c.js')
  expect(await tab.openPage(oldPage).checkOnForeground(true)).toBe(true)
})

test('returning to the tab checks for a newer client every 5 minutes at most; a forced check is always made', async () => {
  const tab = new Tab()
  let isOffline = true
  const fetchPage = async () => (isOffline ? Promise.reject(new Error('No line yet')) : (tab.fetched++, tab.server))
  const { checkOnForeground } = tab.openPage(tab.server, { fetchPage })
  await checkOnForeground()
  isOffline = false
  await checkOnForeground()
  tab.now += 4 * MINUTE
  await checkOnForeground()
  expect(tab.fetched).toBe(1)
  await Promise.all([checkOnForeground(true), checkOnForeground(true)])
  expect(tab.fetched).toBe(2)
})

test('returning to the tab does not reload the page while there is unsaved input', async () => {
  const tab = new Tab()
  const { checkOnForeground } = tab.openPage()
  tab.server = pageWith('b.js')
  tab.unsaved = true
  expect(await checkOnForeground()).toBe(false)
  tab.unsaved = false
  const asking = checkOnForeground()
  tab.unsaved = true // pasted while the server's page is loading
  expect(await asking).toBe(false)
  const answers = [checkOnForeground(true), checkOnForeground()] // forced: the old client doesn't work any more
  expect(await Promise.all(answers)).toEqual([true, true])
})

test('a click cancels an automatic reload; a forced reload waits until the player is idle', async () => {
  const tab = new Tab()
  const { checkOnForeground } = tab.openPage()
  tab.server = pageWith('b.js')
  const returning = checkOnForeground()
  tab.pressed = true
  expect(await returning).toBe(false)
  let rest = () => {}
  tab.quiet = new Promise((resolve) => (rest = resolve))
  const forced = checkOnForeground(true)
  await new Promise((resolve) => setTimeout(resolve, 10))
  expect(tab.reloads).toBe(0)
  rest()
  expect([await forced, tab.reloads]).toEqual([true, 1])
})

test("a reload waits for a guest's registration request, but not for the report of their presence", async () => {
  const backend = new FakeBackend()
  const sending = [reportGuestPresence('r1'), registerGuest('ann@example.org')]
  const [presence, press] = [await backend.next('/auth/guest/presence'), await backend.next('/auth/guest/register')]
  expect(runningRequests.size).toBe(1)
  press.answer(200, {})
  await sending[1]
  expect(runningRequests.size).toBe(0)
  presence.answer(204)
  await sending[0]
})

test('a forced reload that the player has cancelled can be repeated after 30 seconds', async () => {
  vi.useFakeTimers()
  const tab = new Tab()
  const { checkOnForeground } = tab.openPage()
  tab.server = pageWith('b.js')
  await checkOnForeground(true)
  await vi.advanceTimersByTimeAsync(30_000)
  await checkOnForeground(true)
  vi.useRealTimers()
  expect(tab.reloads).toBe(2)
})

test.each<[string, Partial<VersionReloadOptions>]>([
  ['a development page', { entry: null }],
  ['an unreachable server', { fetchPage: () => Promise.reject(new Error('offline')) }],
  ['a failure to renew the cached page', { renewCachedPage: () => Promise.reject(new Error('offline')) }],
])('%s causes no reload', async (_, options) => {
  const tab = new Tab()
  expect(await tab.openPage('', options).checkOnForeground(true)).toBe(false)
  expect(tab.reloads).toBe(0)
})
