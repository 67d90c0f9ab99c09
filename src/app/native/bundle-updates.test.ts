/*
 * Runs the update of the app's web bundle against a fake native shell and a stubbed `fetch`. The
 * first tests give `runBundleCheck` a hand-made updater and compare its outcomes. The tests with
 * `launch` go through the whole startup gate, which ends with `ready`, `reloading` or an error
 * that names the reason. The last ones cover `createBundleRecovery`, which takes its check and
 * reload as arguments. `shell.calls` records the plugin calls in order, and many tests rely on
 * that order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { BootProgress } from '@/app/native/update-screen'
import { lateLibrary } from '@/app/telemetry/late-library'
import { openFakeShell } from '../testing/fake-shell'
import type { Bundle, BundleManifest, BundleUpdater } from './bundle-updates'
import { type Platform, rememberNativeBuild } from './shell'

const shell = openFakeShell({ platform: 'ios' })
/**
 * Imported dynamically because static imports are evaluated before the fake shell is opened.
 */
const { createBundleRecovery, parseBundleManifest, runBundleCheck, runBundleStartupGate } =
  await import('./bundle-updates')

const RUNNING = 'b-0000000000000001'
const NEWER = 'b-0000000000000002'

/**
 * The default minimum build equals the installed build, 12, which is still accepted. Tests use 13
 * for an app that is too old.
 */
const manifestOf = (bundle_id: string, fields: Partial<BundleManifest> = {}): BundleManifest => ({
  bundle_id,
  min_native_build: 12,
  min_android_build: 12,
  entry_src: '/assets/index.js',
  zip_path: `/app-bundle/${bundle_id}.zip`,
  sha256: 'abc',
  bytes: 1000,
  built_at: '2026-09-19T00:00:00Z',
  ...fields,
})

const bundleWith = (status: string): Bundle => ({ id: 'x1', version: NEWER, status })

// Some rows also fix the order of the checks. With minimum build 13 the running bundle still gives
// `native_too_old`, so the build is compared before the version. A version listed with both
// `success` and `error` counts as failed.
test.each<[string, string, BundleManifest | null, { platform?: Platform; bundles?: Bundle[] }]>([
  ['the server has no manifest', 'no_bundle_on_server', null, {}],
  [
    "the manifest has no build number for the phone's system",
    'no_bundle_on_server',
    manifestOf(NEWER, { min_android_build: undefined }),
    { platform: 'android' },
  ],
  ['the native app is too old', 'native_too_old', manifestOf(RUNNING, { min_native_build: 13 }), {}],
  ['the newest bundle is running', 'up_to_date', manifestOf(RUNNING), {}],
  [
    'the newest bundle has failed before',
    'skipped_failed',
    manifestOf(NEWER),
    { bundles: [bundleWith('success'), bundleWith('error')] },
  ],
  ['the newest bundle is on the phone', 'queued_existing', manifestOf(NEWER), { bundles: [bundleWith('pending')] }],
  [
    'only an older bundle is on the phone',
    'downloaded',
    manifestOf(NEWER),
    { bundles: [{ ...bundleWith('success'), version: 'older' }] },
  ],
])('if %s, the update check returns "%s"', async (_, outcome, manifest, { platform = 'ios', bundles = [] }) => {
  const queued: string[] = []
  const updater: BundleUpdater = {
    runningBundleId: () => RUNNING,
    nativeBuild: () => 12,
    platform: () => platform,
    fetchManifest: async () => manifest,
    listBundles: async () => bundles,
    download: async () => bundleWith('success'),
    queueNext: async ({ version }) => void queued.push(version),
  }
  expect(await runBundleCheck(updater)).toBe(outcome)
  // A bundle is queued once for these two outcomes, and nothing is queued for the others.
  expect(queued).toEqual(['queued_existing', 'downloaded'].includes(outcome) ? [NEWER] : [])
})

// The path must belong to the bundle id, the checksum must not be empty and a build number of 0 is
// invalid. The last row is a web page received instead of JSON.
test.each([
  ['热更新清单 zip_path 与 bundle_id 不符：/elsewhere.zip', { ...manifestOf(NEWER), zip_path: '/elsewhere.zip' }],
  ['热更新清单缺少 sha256', { ...manifestOf(NEWER), sha256: '' }],
  ['热更新清单 min_native_build 无效', { ...manifestOf(NEWER), min_native_build: 0 }],
  ['热更新清单不是对象', '<!doctype html>'],
])('an invalid bundle manifest is rejected: %s', (message, value) => {
  expect(() => parseBundleManifest(value)).toThrow(message)
})

let progress: BootProgress[]

// Clearing the storage also removes `app_bundle_pending_apply`, which would make the next launch
// treat a new bundle as a failed install. `shell.answers` isn't reset here, so a test has to set
// or restore the answers it depends on.
beforeEach(() => {
  rememberNativeBuild('12')
  localStorage.clear()
  shell.calls.length = 0
  document.head.innerHTML = `<meta name="app-bundle-id" content="${RUNNING}">`
  progress = []
  vi.spyOn(console, 'info').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
})
afterEach(() => vi.useRealTimers())

/** Launches the app while the server answers with `offer`. */
async function launch(offer: unknown, status = 200): Promise<string> {
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(offer), { status }))
  const result = runBundleStartupGate((step) => progress.push(step))
  // Turns a rejection into its message, so that tests can compare success and failure as plain
  // strings.
  return result.catch((error: Error) => error.message)
}

// An empty object with status 200 ends like a 404: without a valid manifest the app doesn't start.
test.each([
  ['ready', manifestOf(RUNNING), 200],
  ['App bundle startup blocked: native_too_old', manifestOf(NEWER, { min_native_build: 13 }), 200],
  ['App bundle startup blocked: unavailable', {}, 404],
  ['App bundle startup blocked: unavailable', {}, 200],
])('the bundle check at app launch ends with "%s" after a response with status $2', async (result, offer, status) => {
  expect(await launch(offer, status)).toBe(result)
})

test('a newer bundle is downloaded with visible progress, and the page reloads into it', async () => {
  shell.answers['CapacitorUpdater.download'] = () => {
    // Four events for the new bundle become three steps: the repeated 10 is dropped and 20.5 is
    // shown as 20. The 99 percent of another bundle must never appear.
    for (const percent of [0, 10, 10, 20.5]) {
      shell.emit('CapacitorUpdater', 'download', { bundle: { version: 'another' }, percent: 99 })
      shell.emit('CapacitorUpdater', 'download', { bundle: { version: NEWER }, percent })
    }
    return bundleWith('success')
  }
  expect(await launch(manifestOf(NEWER))).toBe('reloading')
  expect(progress.map(({ stage, percent }) => percent ?? stage)).toEqual(['checking', 0, 10, 20, 'installing'])
  expect(shell.calls).toMatchObject([
    { name: 'CapacitorUpdater.notifyAppReady' }, // otherwise the updater rolls the running bundle back
    { name: 'CapacitorUpdater.list' },
    { name: 'CapacitorUpdater.download', options: { version: NEWER, checksum: 'abc' } },
    { name: 'CapacitorUpdater.next' },
    { name: 'CapacitorUpdater.reload' },
  ])
  // The mark stays in storage across the reload, so the next launch can tell whether the switch
  // worked.
  expect(localStorage.getItem('app_bundle_pending_apply')).toBe(NEWER)
})

test('a bundle released while the app was in the background is queued when the app returns', async () => {
  await launch(manifestOf(RUNNING))
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(manifestOf(NEWER))))
  // The new bundle is already on the phone, so `next` follows without a download.
  shell.answers['CapacitorUpdater.list'] = { bundles: [bundleWith('success')] }
  await vi.dynamicImportSettled()
  shell.emit('App', 'appStateChange', { isActive: true })
  await vi.waitFor(() => expect(shell.calls.at(-1)?.name).toBe('CapacitorUpdater.next'))
})

test('waiting analytics events are passed on before the page reloads into a new bundle', async () => {
  const analytics = lateLibrary<object>('analytics')
  // The library arrives 5 ms after it is requested, while `use` is called at once. The callback
  // therefore has to wait, and the reload has to wait for the callback.
  analytics.load(() => new Promise((resolve) => setTimeout(resolve, 5, {})))
  // Writes into the same list as the plugin calls, which makes the order of event and reload
  // comparable.
  analytics.use(() => shell.calls.push({ name: 'event', options: {} }))
  await launch(manifestOf(NEWER))
  expect(shell.calls.slice(-2)).toMatchObject([{ name: 'event' }, { name: 'CapacitorUpdater.reload' }])
})

test('after a reload that did not switch to the new bundle, the next launch fails without a reload', async () => {
  shell.answers['CapacitorUpdater.list'] = { bundles: [bundleWith('success')] }
  // The page's meta tag names the old bundle throughout, as after a reload that changed nothing.
  // The second launch finds the mark of the first and fails; the third may try again, so one
  // failure doesn't block updates for good.
  expect(await launch(manifestOf(NEWER))).toBe('reloading')
  expect(await launch(manifestOf(NEWER))).toBe('App bundle startup blocked: install_failed')
  expect(await launch(manifestOf(NEWER))).toBe('reloading')
})

test.each([
  ['fails', new Error('no such bundle')],
  ['never happens', () => new Promise(() => {})],
])('the app launch ends with "install_failed" if the reload into a new bundle %s', async (_, answer) => {
  vi.useFakeTimers()
  shell.answers['CapacitorUpdater.reload'] = answer
  // Not awaited yet: with fake timers the launch can't reach its time limit until the clock is
  // advanced below.
  const outcome = launch(manifestOf(NEWER))
  await vi.advanceTimersByTimeAsync(60_000)
  // Removed before the assertion, so a failure there doesn't leave the broken reload to later
  // tests.
  delete shell.answers['CapacitorUpdater.reload']
  expect(await outcome).toBe('App bundle startup blocked: install_failed')
})

test('a failed bundle download ends the launch with "download_failed"', async () => {
  shell.answers['CapacitorUpdater.list'] = { bundles: [] }
  shell.answers['CapacitorUpdater.download'] = new Error('checksum')
  expect(await launch(manifestOf(NEWER))).toBe('App bundle startup blocked: download_failed')
})

// The reason depends on the step that hangs: before the download `unavailable`, during it
// `download_failed`, after it `install_failed`.
test.each([
  ['notifyAppReady', 'unavailable'],
  ['list', 'unavailable'],
  ['download', 'download_failed'],
  ['next', 'install_failed'],
])('if the updater makes no progress at "%s", the launch ends with "%s"', async (call, reason) => {
  vi.useFakeTimers()
  const moveOn = () => shell.emit('CapacitorUpdater', 'download', { bundle: { version: NEWER }, percent: 1 })
  shell.answers['CapacitorUpdater.download'] = bundleWith('success')
  const answer = shell.answers[`CapacitorUpdater.${call}`]
  shell.answers[`CapacitorUpdater.${call}`] = () => new Promise(() => {})
  const end = vi.fn()
  void launch(manifestOf(NEWER)).then(end)
  // Five rounds of two minutes make ten minutes of slow download. Each progress event starts the
  // wait anew, so the launch must not end although the total is far above the limit for silence.
  if (call === 'download')
    for (let minutes = 0; minutes < 10; minutes += 2) {
      await vi.advanceTimersByTimeAsync(120_000)
      expect(end).not.toHaveBeenCalled()
      moveOn()
    }
  // Three minutes without any sign are enough to end every one of these steps.
  await vi.advanceTimersByTimeAsync(180_000)
  expect(end).toHaveBeenCalledWith(`App bundle startup blocked: ${reason}`)
  shell.answers[`CapacitorUpdater.${call}`] = answer
})

test('an update without progress for 30 seconds is marked as slow', async () => {
  vi.useFakeTimers()
  // The request never answers, so the gate stays at `checking`. The mark appears at exactly 30
  // seconds: 29 are not enough.
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  void runBundleStartupGate((step) => progress.push(step))
  await vi.advanceTimersByTimeAsync(29_000)
  expect(progress.at(-1)?.slow).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(progress.at(-1)).toEqual({ stage: 'checking', percent: null, slow: true })
})

test('bundle recovery returns false at its time limit, but reloads if it finds a new bundle later', async () => {
  vi.useFakeTimers()
  const reload = vi.fn(async () => {})
  // The check needs 40 seconds and the limit is 30. The caller gets `false` at 30, yet the check
  // goes on and its result triggers the reload at 40.
  const check = new Promise<'downloaded'>((resolve) => setTimeout(resolve, 40_000, 'downloaded'))
  const answer = createBundleRecovery(() => check, reload, 30_000)()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(await answer).toBe(false)
  expect(reload).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(reload).toHaveBeenCalledOnce()
})

test('bundle recovery can be repeated after a failed reload', async () => {
  const reload = vi.fn(async () => {}).mockRejectedValueOnce(new Error('busy'))
  const recover = createBundleRecovery(async () => 'queued_existing', reload, 1000)
  // The first reload is rejected, which gives `false` and allows another try. The second succeeds,
  // and the third call returns `true` without reloading again, hence two calls in total.
  expect([await recover(), await recover(), await recover()]).toEqual([false, true, true])
  expect(reload).toHaveBeenCalledTimes(2)
})
