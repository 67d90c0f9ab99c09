import { Capacitor } from '@capacitor/core'
import type { ErrorEvent } from '@sentry/browser'
import { expect, test, vi } from 'vitest'
import { serverOrigin } from '@/app/native/shell'
import { createCrashFilter, filterBreadcrumb } from './crash-filter'
import { AssetMissingError } from './fault-or-environment'

const frame = (filename: string) => ({ stacktrace: { frames: [{ filename }] } })
const own = frame(`${location.origin}/assets/game-1a.js`)
const thrown = (...values: object[]): ErrorEvent => ({ type: undefined, exception: { values } })

function filterWith(isNewer = false) {
  const checkForNewVersion = vi.fn(async () => isNewer)
  const diagnostics = new Map([['engine', () => ({ scenes: 2 })]])
  diagnostics.set('broken', () => {
    throw new Error('no engine')
  })
  const filter = createCrashFilter({ isReported: (error) => error === 'known', checkForNewVersion, diagnostics })
  return { filter, checkForNewVersion }
}

test.each<[string, ErrorEvent, unknown, isSent: boolean]>([
  ['in our own code is sent', thrown({ type: 'TypeError', value: 'x is undefined', ...own }), undefined, true],
  ['in an inline script of our page is sent', thrown({ ...frame(`${location.origin}/worlds`) }), undefined, true],
  ['in a browser extension is not sent', thrown({ ...frame('chrome-extension://abc/inject.js') }), undefined, false],
  ['in an injected script is not sent', thrown({ ...frame(`${location.origin}/inject.js`) }), undefined, false],
  ['that was reported before is not sent', thrown(own), 'known', false],
  [
    'that our code has already classified as a bug is sent',
    { ...thrown(frame('x.js')), tags: { error_class: 'bug' } },
    undefined,
    true,
  ],
  [
    'caused by a network failure is not sent',
    thrown({ type: 'TypeError', value: 'Load failed (play.example)', ...own }),
    undefined,
    false,
  ],
  [
    'from an advertisement is not sent',
    { ...thrown(own), extra: { __serialized__: { message: 'Ad loaded' } } },
    undefined,
    false,
  ],
])('an error %s as a crash report', async (_, event, error, isSent) => {
  const sent = await filterWith().filter(event, error)
  expect(sent !== null).toBe(isSent)
  if (sent) expect(sent).toMatchObject({ tags: { error_class: 'bug' }, contexts: { engine: { scenes: 2 } } })
})

test('in the native app, crash reports name our code files by their address on the game server', async () => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  const sent = await filterWith().filter(thrown(frame('capacitor://localhost/assets/game-1a.js')), undefined)
  expect(JSON.stringify(sent?.exception)).toContain(`"${serverOrigin()}/assets/game-1a.js"`)
})

test('a crash is reported even if a diagnostics provider fails; the same crash is not reported twice in a row', async () => {
  const { filter } = filterWith()
  const sent = await filter(thrown(own), undefined)
  expect(sent?.contexts?.broken).toEqual({ diagnostics_error: 'no engine' })
  expect(await filter(thrown(own), undefined)).toBeNull()
})

test('a missing picture file is sent as a crash report, unless a newer client version is available', async () => {
  const missing = new AssetMissingError('404', '/assets/a.png?v=1')
  expect(await filterWith(true).filter(thrown(own), missing)).toBeNull()
  const sent = await filterWith(false).filter(thrown(own), missing)
  expect(sent?.fingerprint).toEqual(['asset-missing', '/assets/a.png'])
})

test('a code file that fails to load is not reported, but starts a check for a newer client', async () => {
  const { filter, checkForNewVersion } = filterWith()
  const value = 'error loading dynamically imported module: /assets/editor.js'
  expect(await filter(thrown({ type: 'TypeError', value, ...own }), undefined)).toBeNull()
  expect(checkForNewVersion).toHaveBeenCalledOnce()
})

const address = (url: string) => filterBreadcrumb({ category: 'fetch', data: { url } })?.data?.url

test("operators' search terms are removed from crash reports and breadcrumbs", async () => {
  const page = '/admin/users?search=ann%40example.org&page=2'
  const request = { url: `/?redirect=${encodeURIComponent(page)}`, headers: { Referer: page } }
  const told = [
    await filterWith().filter({ ...thrown(own), request }, undefined),
    filterBreadcrumb({ category: 'navigation', data: { from: page, to: `/?redirect=${page}` } }),
  ]
  expect(JSON.stringify(told)).not.toContain('ann')
  expect(address(`/api${page}`)).toBe('/api/admin/users?search=&page=2')
})

test('breadcrumbs contain no tokens or private texts', () => {
  const line = {
    category: 'console',
    message: '[blocks_load] Error',
    data: { arguments: [{ refresh_token: 's3cret' }] },
  }
  expect(JSON.stringify(filterBreadcrumb(line))).not.toContain('s3cret')
  const press = { category: 'ui.click', message: 'div > button.strip[type="button"][title="["My"] s3cret"] > img.pin' }
  expect(filterBreadcrumb(press)?.message).toBe('div > button.strip > img.pin')
  expect(address('/api/game/stream?world_id=w1&ticket=s3cret')).toBe('/api/game/stream')
  expect(address(`/api/push/devices/${'5e'.repeat(32)}/opened`)).toBe('/api/push/devices/{token}/opened')
  expect(address('https://play.example/api/game/phone-media/7/asset?x=1')).toBeUndefined()
  expect(address('/api/game/state/world?world_id=w1')).toBe('/api/game/state/world?world_id=w1')
})
