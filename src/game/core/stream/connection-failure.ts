import { ApiError, apiErrorOf } from '@/app/http/request'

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
