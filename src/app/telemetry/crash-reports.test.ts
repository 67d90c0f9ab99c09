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

test('what fails before the library is there is told in order, uncaught errors of the page first', async () => {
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

test('only faults of the code are sent, whatever the caller took them for', async () => {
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

test('a component that fails is reported, and the page told before', async () => {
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

test('a code file that is gone leads to the newer version, with or without a place for reports', async () => {
  document.head.innerHTML = ''
  reports.initCrashReports(app, checkForNewVersion)
  const gone = new TypeError('Failed to fetch dynamically imported module: https://play/assets/editor.js')
  reports.reportError(gone, { stage: 'surface_render', errorClass: 'bug' })
  expect(checkForNewVersion).toHaveBeenCalledOnce()
  expect(startCrashClient).not.toHaveBeenCalled()
})

test.each([
  ['the player was told why', { status: 404, playerFacingDetail: true }, 'breadcrumb', 'warning'],
  ['nobody was told why', { status: 404 }, 'message', 'warning'],
  ['the backend failed', { status: 500 }, 'message', 'error'],
  ['the backend is away', { status: 503 }, null, null],
  ['the session is over', { status: 401 }, null, null],
  ['there is no network', { status: null }, null, null],
])('a failed request is told by what it means: %s', async (_, facts, kind, level) => {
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
