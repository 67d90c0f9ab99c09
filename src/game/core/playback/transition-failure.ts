/** What the report of a failure tells when the viewer could not follow into another scene. */
interface TransitionFailureContext {
  fromScene: string
  toScene: string
  waitingFor: 'both' | 'overlay' | 'scene_ready' | null
  sceneReadyComplete: boolean | null
  overlayComplete: boolean | null
  activeScene: string | null
  committedScene: string | null
  packetSeq: number
  playbackKind: 'segment' | 'group'
  playbackActorId: string
  timeoutMs: number | null
  msSinceForegroundResyncBeforeRecovery: number | null
}

const failures = new WeakMap<Error, TransitionFailureContext>()

/** Answers the error to throw on. */
export function withTransitionFailure(error: unknown, failure: TransitionFailureContext): Error {
  const known = error instanceof Error ? error : new Error(String(error))
  failures.set(known, failure)
  return known
}

export const visualTransitionFailureContext = (error: unknown): TransitionFailureContext | null =>
  error instanceof Error ? (failures.get(error) ?? null) : null
