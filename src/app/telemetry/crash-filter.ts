/** Decides which crash events are sent: only faults of this client's code, and each once a minute at most. */
import type { Breadcrumb, ErrorEvent, StackFrame } from '@sentry/browser'
import { isNativeApp, serverOrigin } from '@/app/native/shell'
import { deviceRuntime } from './device-runtime'
import { errorText } from './error-for-logs'
import { AssetMissingError, classifyFailureText, environmentKind } from './fault-or-environment'
import { reportKey } from './fingerprints'
import { createReportRateLimiter } from './report-limit'
import { factsWithoutSearch, withoutSearch } from './without-search'

export type DiagnosticsProvider = () => Record<string, unknown>

export interface FilterNeeds {
  isReported(error: unknown): boolean
  checkForNewVersion(): Promise<boolean>
  diagnostics: ReadonlyMap<string, DiagnosticsProvider>
}

const EXTENSIONS = ['chrome-extension', 'moz-extension', 'safari-extension']

/** Settings for Sentry's own filter, which drops harmless browser warnings and the errors of extensions. */
export const ignoredFailures = {
  ignoreErrors: [
    'ResizeObserver loop limit exceeded',
    'ResizeObserver loop completed with undelivered notifications',
    /^Script error\.?$/,
    new RegExp(EXTENSIONS.join('|'), 'i'),
  ],
  denyUrls: [new RegExp(`^(chrome|safari-web-extension|${EXTENSIONS.join('|')}):`, 'i'), /extensions\//i],
}

const SHELL_PAGE = /^[a-z]+:\/\/localhost(?=\/)/ // where the native shell serves the client's files from

function framesOf(event: ErrorEvent): StackFrame[] {
  return event.exception?.values?.flatMap(({ stacktrace }) => stacktrace?.frames ?? []) ?? []
}

function nameServer(frame: StackFrame) {
  frame.filename = frame.filename?.replace(SHELL_PAGE, serverOrigin())
  frame.abs_path = frame.abs_path?.replace(SHELL_PAGE, serverOrigin())
}

/** Whether the frame is this client's code, not that of a browser extension or an injected script. */
function isOwnCode(frame: StackFrame): boolean {
  const origin = isNativeApp() ? serverOrigin() : location.origin
  return [frame.filename, frame.abs_path].some((address) => {
    if (!address?.startsWith(`${origin}/`)) return false
    const path = address.slice(origin.length + 1)
    return path.startsWith('assets/') || !/\.[cm]?[jt]sx?$/.test(path.replace(/[?#].*/s, ''))
  })
}

function environmentKindOf(event: ErrorEvent, error: unknown) {
  const last = event.exception?.values?.at(-1)
  return environmentKind(error) ?? classifyFailureText(last?.type ?? '', last?.value ?? '')
}

const isAdvertising = (event: ErrorEvent) => {
  const thrown = event.extra?.__serialized__
  return (
    typeof thrown === 'object' && thrown !== null && 'message' in thrown && /^ad loaded/i.test(String(thrown.message))
  )
}

export function createCrashFilter({ isReported, checkForNewVersion, diagnostics }: FilterNeeds) {
  const limiter = createReportRateLimiter()

  async function isBug(event: ErrorEvent, error: unknown): Promise<boolean> {
    if (error instanceof AssetMissingError) {
      event.fingerprint = ['asset-missing', error.assetPath]
      return !(await checkForNewVersion())
    }
    const classified = event.tags?.error_class
    if (classified === 'environment') return false
    const frames = framesOf(event)
    if (!classified && (isReported(error) || (frames.length > 0 && !frames.some(isOwnCode)))) return false
    const kind = environmentKindOf(event, error)
    if (kind === 'chunk_load') await checkForNewVersion()
    return kind === null
  }

  return async (event: ErrorEvent, error: unknown): Promise<ErrorEvent | null> => {
    if (isAdvertising(event)) return null
    if (isNativeApp()) framesOf(event).forEach(nameServer)
    if (!(await isBug(event, error)) || !limiter.shouldSend(reportKey(event))) return null
    const { url, headers = {} } = event.request ?? {}
    event.request &&= { url: url && withoutSearch(url), headers: factsWithoutSearch(headers) }
    event.tags = { ...event.tags, error_class: 'bug' }
    event.contexts = { ...event.contexts, device_runtime: deviceRuntime(), ...tell(diagnostics) }
    return event
  }
}

function tell(diagnostics: ReadonlyMap<string, DiagnosticsProvider>): Record<string, Record<string, unknown>> {
  const facts = [...diagnostics].map(([name, provider]) => {
    try {
      return [name, provider()]
    } catch (error) {
      return [name, { diagnostics_error: errorText(error) }]
    }
  })
  return Object.fromEntries(facts)
}

const PHONE_MEDIA = /^(https?:\/\/[^/]+)?\/api\/game\/phone-media\/\d+\/asset\/?([?#]|$)/
const STREAM = /(\/api\/game\/stream)\?.*/s
const TOKEN = /\/[0-9a-f]{32,}(?=[/?#]|$)/gi
const WORDS = /\[.*\]/s // the pressed element's attributes, which may hold the player's words

/** Removes private data: objects in console logs, the player's words, and secrets and search terms in addresses. */
export function filterBreadcrumb(breadcrumb: Breadcrumb): Breadcrumb | null {
  if (breadcrumb.category?.startsWith('ui.')) return { ...breadcrumb, message: breadcrumb.message?.replace(WORDS, '') }
  if (breadcrumb.category === 'console' || !breadcrumb.data) return { ...breadcrumb, data: undefined }
  const data = { ...breadcrumb.data }
  if (PHONE_MEDIA.test(data.url)) return null
  for (const key of ['url', 'from', 'to']) {
    const address: unknown = data[key]
    if (typeof address === 'string') data[key] = withoutSearch(address).replace(STREAM, '$1').replace(TOKEN, '/{token}')
  }
  return { ...breadcrumb, data }
}
