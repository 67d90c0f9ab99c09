import { isTransitionBeat } from './beats'
import type { PlaybackSegment } from './packets'

/** Whether a segment takes the viewer to another scene. Such a segment waits for all earlier packets. */
export function leadsViewerAway(segment: PlaybackSegment, viewerId: string | null): boolean {
  if (!viewerId) return false
  if (segment.kind === 'independent') return segment.actorId === viewerId && segment.beats.some(isTransitionBeat)
  return segment.steps.some(({ tracks }) => tracks[viewerId] && isTransitionBeat(tracks[viewerId]))
}

/** The transition is over when the new scene is ready and the overlay between the two scenes has gone. */
interface PendingTransition {
  target: string
  isSceneReady: boolean
  isOverlayDone: boolean
  complete(): void // ends the transition beat
}

export function createViewerTransition(cancelSceneLoad: (sceneKey: string) => void) {
  let pending: PendingTransition | null = null
  let waiters: (() => void)[] = []

  function end(): PendingTransition | null {
    const ended = pending
    pending = null
    for (const goOn of waiters.splice(0)) goOn()
    return ended
  }

  function completeIfOver(): void {
    if (pending?.isSceneReady && pending.isOverlayDone) end()?.complete()
  }

  return {
    /** Starts a transition. The caller must call the returned function when the overlay has gone. */
    begin(target: string, complete: () => void): () => void {
      const mine: PendingTransition = { target, isSceneReady: false, isOverlayDone: false, complete }
      pending = mine
      return () => {
        mine.isOverlayDone = true
        if (pending === mine) completeIfOver()
      }
    },
    markSceneReady(sceneKey: string): void {
      if (pending?.target !== sceneKey) return
      pending.isSceneReady = true
      completeIfOver()
    },
    isTarget: (sceneKey: string): boolean => pending?.target === sceneKey,
    current: (): Readonly<PendingTransition> | null => pending,
    whenOver: (): Promise<void> => new Promise((resolve) => (pending ? waiters.push(resolve) : resolve())),
    /** Gives up the transition without calling `complete`, so the caller must end the transition's beat. */
    cancel(): void {
      const cancelled = end()
      if (cancelled) cancelSceneLoad(cancelled.target)
    },
  }
}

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

export function withTransitionFailure(error: unknown, failure: TransitionFailureContext): Error {
  const known = error instanceof Error ? error : new Error(String(error))
  failures.set(known, failure)
  return known
}

export const visualTransitionFailureContext = (error: unknown): TransitionFailureContext | null =>
  error instanceof Error ? (failures.get(error) ?? null) : null
