import { ApiError, apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'

export type Disruption = 'network' | 'server'

interface FailureFacts {
  fatal?: boolean // the stream will not try to reconnect
  sessionEnded?: boolean // the client has no access token; not set if the backend has refused the token
  appVersionStale?: boolean // the page and the backend have different protocol versions
  snapshotMayBeInFlight?: boolean // the stream was already requested, so the backend may be sending a snapshot
  httpSnapshotFallbackAllowed?: boolean
  disruption?: Disruption // what the player is told as the cause
}

/** A failure of the live connection. Its fields tell the caller how to recover. */
export class RealtimeFailure extends Error {
  override name = 'RealtimeFailure'
  readonly fatal: boolean
  readonly sessionEnded: boolean
  readonly appVersionStale: boolean
  readonly snapshotMayBeInFlight: boolean
  readonly httpSnapshotFallbackAllowed: boolean
  readonly disruption: Disruption

  constructor(message: string, facts: FailureFacts = {}, cause?: unknown) {
    super(message, { cause })
    this.fatal = facts.fatal ?? false
    this.sessionEnded = facts.sessionEnded ?? false
    this.appVersionStale = facts.appVersionStale ?? false
    this.snapshotMayBeInFlight = facts.snapshotMayBeInFlight ?? false
    this.httpSnapshotFallbackAllowed = facts.httpSnapshotFallbackAllowed ?? false
    this.disruption = facts.disruption ?? (this.appVersionStale ? 'server' : disruptionOf(cause))
  }
}

export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

export const isFatal = (error: unknown): boolean => error instanceof RealtimeFailure && error.fatal

export const isStaleVersion = (error: unknown): boolean =>
  (error instanceof RealtimeFailure || error instanceof ApiError) && error.appVersionStale

export const disruptionOf = (error: unknown): Disruption => {
  if (error instanceof RealtimeFailure) return error.disruption
  return apiErrorOf(error)?.status === undefined ? 'network' : 'server'
}

const REFUSED = new Set<unknown>([401, 403, 404])

/** Whether the backend has refused access to the world. Then a retry would fail as well. */
export const isHardSyncError = (error: unknown): boolean => {
  const { status, isBackends } = apiErrorOf(error) ?? {}
  return isBackends === true && REFUSED.has(status)
}

export function apiErrorMessage(error: unknown): string {
  const detail = apiErrorOf(error)?.detail
  return (typeof detail === 'object' ? detail.message : detail) || messageOf(error) || translate('common.error_generic')
}

/**
 * Returns a `RealtimeFailure` for a failed request for the stream's ticket. If the backend has refused the ticket, the
 * failure is fatal. If only the protocol versions differ, it isn't fatal, because a reload can help. If a proxy has
 * refused the request, it isn't fatal either: this happens while the backend is being redeployed.
 */
export function openFailure(error: unknown): RealtimeFailure {
  if (error instanceof RealtimeFailure) return error
  const { status = 0, code, isBackends = false } = apiErrorOf(error) ?? {}
  const refused = isBackends && status >= 400 && status < 500 && status !== 408 && status !== 429
  const appVersionStale = isStaleVersion(error)
  const fatal = refused && !appVersionStale
  if (!fatal) console.warn('SSE 连接失败:', error)
  const httpSnapshotFallbackAllowed = !status && code === 'ERR_NETWORK'
  return new RealtimeFailure(messageOf(error), { fatal, appVersionStale, httpSnapshotFallbackAllowed }, error)
}

/**
 * Returns a `RealtimeFailure` for an error that was thrown while a snapshot or an update was applied. The failure is
 * fatal, because a retry would bring the same data. If the protocol versions differ, the failure isn't fatal, because a
 * reload can help.
 */
export function handlerFailure(context: string, error: unknown): RealtimeFailure {
  if (isStaleVersion(error)) {
    return new RealtimeFailure(messageOf(error), { appVersionStale: true, disruption: 'server' }, error)
  }
  if (error instanceof RealtimeFailure && error.fatal) return error
  return new RealtimeFailure(`${context}: ${messageOf(error)}`, { fatal: true, snapshotMayBeInFlight: true }, error)
}
