/**
 * Sends crash reports to an external service. Code that catches a failure passes it to `reportError`. Only faults of
 * the code are sent, and only if the service's address is configured (`crash-endpoint`). The service's library loads
 * after the first screen. Until then, reports wait in memory, and uncaught errors wait in `__kqrEarlyErrors`.
 */
import type { App } from 'vue'
import type { Router } from 'vue-router'
import { isNativeApp, nativeBuildNumber } from '@/app/native/shell'
import { entryScriptSrc } from '@/app/start/version-reload'
import { loadCode } from '@/app/waiting/code-files'
import type { CrashClient } from './crash-client'
import type { DiagnosticsProvider } from './crash-filter'
import { errorText } from './error-for-logs'
import { AssetMissingError, environmentKind } from './fault-or-environment'
import { errorTemplate } from './fingerprints'
import { lateLibrary } from './late-library'
import { clientPlatform, pageSetting } from './page-facts'

type ReportLevel = 'error' | 'warning' | 'info'

type ReportContext = {
  stage: string // what failed, in lower_snake_case, such as 'world_record'
  tags?: Record<string, string | number | boolean | null>
  extra?: Record<string, unknown>
  fingerprint?: string[] // reports with equal fingerprints are grouped, and sent once a minute at most
} & (
  | { errorClass: 'bug'; level?: ReportLevel }
  | { errorClass: 'environment'; level?: never } // network or device trouble: sent only if the server lacks a file
)

/** An error that the listeners in index.html have caught. */
interface EarlyErrorRecord {
  kind: 'error' | 'unhandledrejection'
  error: unknown
  name: string
  message: string
  stack: string | null
  source: string | null
  at: number // ms since the page began to load
}

declare global {
  interface Window {
    __kqrEarlyErrors?: EarlyErrorRecord[]
    __kqrReporterReady?: boolean
  }
}

const { use: report, load } = lateLibrary<CrashClient>('crash-reports')
let checkForNewVersion = async () => false
const reported = new WeakSet<object>()
const diagnostics = new Map<string, DiagnosticsProvider>()

const isReported = (error: unknown): boolean =>
  error instanceof Error ? reported.has(error) || isReported(error.cause) : reported.has(Object(error))

/** Called once at start-up. `versionCheck` answers whether a reload into a newer client has begun. */
export function initCrashReports(app: App, versionCheck: () => Promise<boolean>): void {
  checkForNewVersion = versionCheck
  reportComponentErrors(app)
  const endpoint = pageSetting('crash-endpoint', import.meta.env.VITE_CRASH_ENDPOINT)
  if (!endpoint) return
  load(() => startClient(endpoint))
  report(replayEarlyErrors)
}

async function startClient(endpoint: string): Promise<CrashClient> {
  const { startCrashClient } = await loadCode(() => import('./crash-client'))
  return startCrashClient({
    endpoint,
    release: pageSetting('app-release', import.meta.env.VITE_APP_RELEASE),
    tags: {
      server: 'zh',
      platform: clientPlatform(),
      app_bundle: entryScriptSrc(),
      native_build: isNativeApp() ? nativeBuildNumber() : null,
    },
    isReported,
    checkForNewVersion,
    diagnostics,
  })
}

/** Whether a code file didn't load. If so, this looks for a newer client, and the caller reports nothing. */
function recoverStaleCode(error: unknown): boolean {
  if (environmentKind(error) !== 'chunk_load') return false
  void checkForNewVersion()
  return true
}

function reportComponentErrors(app: App): void {
  const handle = app.config.errorHandler
  app.config.errorHandler = (error, component, info) => {
    handle?.(error, component, info)
    if (recoverStaleCode(error)) return
    const mechanism = { handled: false, type: 'component' }
    report(({ captureException }) => captureException(error, { mechanism, captureContext: { extra: { info } } }))
  }
}

/** Reports what the listeners in index.html have caught so far. From then on, these listeners do nothing. */
function replayEarlyErrors({ captureException }: CrashClient): void {
  const records = window.__kqrEarlyErrors ?? []
  window.__kqrReporterReady = true
  window.__kqrEarlyErrors = []
  for (const { kind, error, name, message, stack, source, at } of records) {
    const caught = error instanceof Error ? error : Object.assign(new Error(message), { name })
    if (stack) caught.stack = stack
    captureException(caught, {
      mechanism: { handled: false, type: 'early_queue' },
      captureContext: {
        tags: { stage: 'before_sdk_init', early_kind: kind },
        extra: { source, captured_at_ms_since_load: at },
      },
    })
  }
}

export function installRouterErrorReporting(router: Router): void {
  router.onError((error, to) => {
    if (recoverStaleCode(error)) return
    reportError(error, { stage: 'router', errorClass: 'bug', tags: { route_name: to.name?.toString() ?? null } })
  })
}

const captureContextOf = ({ stage, errorClass, tags, extra, level, fingerprint }: ReportContext) => ({
  tags: Object.fromEntries(
    Object.entries({ stage, error_class: errorClass, ...tags }).map(([name, value]) => [name, String(value)]),
  ),
  extra,
  level,
  fingerprint,
})

/** Reports a caught failure. Network or device trouble is only logged, whatever `errorClass` the caller gave. */
export function reportError(error: unknown, context: ReportContext): void {
  console.error(`[${context.stage}]`, error)
  if (recoverStaleCode(error) || environmentKind(error) || isReported(error)) return
  const isMissingAsset = error instanceof AssetMissingError
  if (context.errorClass === 'environment' && !isMissingAsset) return
  const { stage, tags, extra } = context
  const { tags: allTags, ...rest } = captureContextOf(
    isMissingAsset
      ? { stage, tags, extra, errorClass: 'bug', fingerprint: ['asset-missing', error.assetPath] }
      : context,
  )
  const thrown = error instanceof Error ? error : new Error(errorText(error))
  report(({ captureException }) =>
    captureException(thrown, {
      mechanism: { handled: true, type: stage },
      captureContext: { ...rest, tags: { ...allTags, error_template: errorTemplate(error) } },
    }),
  )
}

export function reportMessage(message: string, context: ReportContext): void {
  if (context.errorClass === 'environment') return
  const { level = 'warning', ...rest } = captureContextOf(context)
  report(({ captureMessage }) => captureMessage(message, { ...rest, level }))
}

/** Prevents crash reports about an error that is reported in another way, or that is no fault of the code. */
export function markReported(error: object): void {
  reported.add(error)
}

export function addBreadcrumb(
  category: string,
  message: string,
  data?: Record<string, unknown>,
  level: ReportLevel = 'info',
): void {
  const timestamp = Date.now() / 1000
  report((to) => to.addBreadcrumb({ category, message, data, level, timestamp }))
}

/** Adds the result of `provider` to every crash report. */
export function registerDiagnostics(name: string, provider: DiagnosticsProvider): () => void {
  diagnostics.set(name, provider)
  return () => {
    if (diagnostics.get(name) === provider) diagnostics.delete(name)
  }
}

export function setReportScope(scope: { worldId: string; roleId: string } | null): void {
  report(({ setTags }) => setTags({ world_id: scope?.worldId ?? null, role_id: scope?.roleId ?? null }))
}

export function setRealtimeContext(context: Record<string, unknown>, breadcrumb?: string): void {
  report(({ setContext }) => setContext('realtime', context))
  if (breadcrumb) addBreadcrumb('realtime', breadcrumb, context)
}

export function setReportUser(userId: string | null): void {
  report(({ setUser }) => setUser(userId === null ? null : { id: userId }))
}
