import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, type App } from 'vue'

const sent: unknown[][] = []
const note =
  (kind: string) =>
  (...details: unknown[]) =>
    void sent.push([kind, ...details])
const startCrashClient = vi.fn(() => ({
  addBreadcrumb: note('breadcrumb'),
  captureException: note('error'),
  captureMessage: note('message'),
  setContext: note('context'),
  setTags: note('tags'),
  setUser: note('user'),
}))
vi.doMock('./crash-client', () => ({ startCrashClient }))

const checkForNewVersion = vi.fn(async () => false)
let reports: typeof import('./crash-reports')
let failures: typeof import('./fault-or-environment')
let app: App

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.resetModules()
  vi.clearAllMocks()
  sent.length = 0
  document.head.innerHTML = '<meta name="crash-endpoint" content="https://key@crash.example/1">'
  document.body.innerHTML = '<div id="app"><p>Entering the world...</p></div>'
  reports = await import('./crash-reports')
  failures = await import('./fault-or-environment')
  app = createApp({ render: () => 'a screen' })
})

async function showFirstScreen() {
  app.mount('#app')
  await vi.waitFor(() => expect(startCrashClient).toHaveBeenCalled())
}

test('errors from before the crash library has loaded are sent in order, early page errors first', async () => {
  const early = { kind: 'error', name: 'Error', message: 'early', stack: null, source: 'a.js:1:2', at: 12 } as const
  window.__kqrEarlyErrors = [{ ...early, error: undefined }]
  reports.initCrashReports(app, checkForNewVersion)
  reports.setReportUser('7')
  reports.reportError(new Error('late'), { stage: 'blocks_load', errorClass: 'bug', tags: { world: null } })
  await Promise.resolve()
  expect(startCrashClient).not.toHaveBeenCalled()

  await showFirstScreen()
  expect(sent).toEqual([
    [
      'error',
      expect.objectContaining({ message: 'early' }),
      expect.objectContaining({ mechanism: { handled: false, type: 'early_queue' } }),
    ],
    ['user', { id: '7' }],
    [
      'error',
      new Error('late'),
      {
        mechanism: { handled: true, type: 'blocks_load' },
        captureContext: expect.objectContaining({
          tags: { stage: 'blocks_load', error_class: 'bug', world: 'null', error_template: 'late' },
        }),
      },
    ],
  ])
  expect(window.__kqrEarlyErrors).toEqual([])
})

test('environment failures are never reported, even if marked as bugs; missing files always are', async () => {
  reports.initCrashReports(app, checkForNewVersion)
  await showFirstScreen()
  const known = new Error('reported by the API client')
  reports.markReported(known)
  const bug = { stage: 'surface_render', errorClass: 'bug' } as const
  const environment = { stage: 'surface_render', errorClass: 'environment' } as const
  reports.reportError(known, bug)
  reports.reportError(new TypeError('Failed to fetch'), bug)
  reports.reportError(new failures.EnvironmentFailure('asset_download', 'no picture'), bug)
  reports.reportError(Object.assign(new Error('old client'), { appVersionStale: true }), bug)
  reports.reportError(new Error('no sound'), environment)
  expect(sent).toEqual([])

  reports.reportError(new failures.AssetMissingError('404', '/assets/maps/a.png?v=3'), environment)
  const fingerprint = ['asset-missing', '/assets/maps/a.png']
  expect(sent).toEqual([
    ['error', expect.anything(), expect.objectContaining({ captureContext: expect.objectContaining({ fingerprint }) })],
  ])
})

test("an error in a component is reported, and passed to the app's own error handler", async () => {
  const told = vi.fn()
  app.config.errorHandler = told
  reports.initCrashReports(app, checkForNewVersion)
  await showFirstScreen()
  const error = new Error('broken')
  app.config.errorHandler?.(error, null, 'render function')
  expect(told).toHaveBeenCalledExactlyOnceWith(error, null, 'render function')
  expect(sent).toEqual([
    ['error', error, expect.objectContaining({ mechanism: { handled: false, type: 'component' } })],
  ])
})

test('a missing code file starts a check for a newer client, even if crash reports are off', async () => {
  document.head.innerHTML = ''
  reports.initCrashReports(app, checkForNewVersion)
  const gone = new TypeError('Failed to fetch dynamically imported module: https://play/assets/editor.js')
  reports.reportError(gone, { stage: 'surface_render', errorClass: 'bug' })
  expect(checkForNewVersion).toHaveBeenCalledOnce()
  expect(startCrashClient).not.toHaveBeenCalled()
})

test.each([
  [
    'whose reason the player can read becomes a breadcrumb',
    { status: 404, playerFacingDetail: true },
    'breadcrumb',
    'warning',
  ],
  ['without a readable reason is reported as a warning', { status: 404 }, 'message', 'warning'],
  ['with a 500 is reported as an error', { status: 500 }, 'message', 'error'],
  ['with a 503 is not reported', { status: 503 }, null, null],
  ['with a 401 is not reported', { status: 401 }, null, null],
  ['without a network is not reported', { status: null }, null, null],
])('a failed request %s', async (_, facts, kind, level) => {
  reports.initCrashReports(app, checkForNewVersion)
  await showFirstScreen()
  const { reportApiFailure } = await import('./failed-requests')
  reportApiFailure({
    method: 'GET',
    path: '/game/state',
    errorCode: null,
    errorMessage: null,
    detailCode: null,
    playerFacingDetail: false,
    requestId: null,
    durationMs: 3,
    timeoutMs: 10_000,
    ...facts,
  })
  expect(sent.map(([how]) => how)).toEqual(kind ? [kind] : [])
  if (level) expect(JSON.stringify(sent)).toContain(`"level":"${level}"`)
})
