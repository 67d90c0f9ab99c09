import { ApiError, apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'

export type Disruption = 'network' | 'server'

interface FailureFacts {
  fatal?: boolean // given up; nothing retries by itself
  sessionEnded?: boolean // there is no access token any more
  appVersionStale?: boolean // the page speaks an older protocol than the backend
  snapshotMayBeInFlight?: boolean // a stream had been open
  httpSnapshotFallbackAllowed?: boolean // a snapshot by request may stand in for the stream
  disruption?: Disruption // what the player is told
}

/** A failure of the live connection, with what its owner needs to go on. */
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

/** An answer came from the server, so the fault is there; no answer is the network's. */
export const disruptionOf = (error: unknown): Disruption => {
  if (error instanceof RealtimeFailure) return error.disruption
  return apiErrorOf(error)?.status === undefined ? 'network' : 'server'
}

const REFUSED = new Set<unknown>([401, 403, 404])

/** The backend has refused the world; asking again would change nothing. */
export const isHardSyncError = (error: unknown): boolean => {
  const { status, isBackends } = apiErrorOf(error) ?? {}
  return isBackends === true && REFUSED.has(status)
}

/** What the player reads of a failure that is final. */
export function apiErrorMessage(error: unknown): string {
  const detail = apiErrorOf(error)?.detail
  return (typeof detail === 'object' ? detail.message : detail) || messageOf(error) || translate('common.error_generic')
}

/**
 * A ticket that can't be had. A refusal is final, unless it only says that the page is too old, or comes from a server in
 * between: the backend is being replaced.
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

/** What was sent can't be used; asking again would bring the same, unless the page is only too old for it. */
export function handlerFailure(context: string, error: unknown): RealtimeFailure {
  if (isStaleVersion(error)) {
    return new RealtimeFailure(messageOf(error), { appVersionStale: true, disruption: 'server' }, error)
  }
  if (error instanceof RealtimeFailure && error.fatal) return error
  return new RealtimeFailure(`${context}: ${messageOf(error)}`, { fatal: true, snapshotMayBeInFlight: true }, error)
}
