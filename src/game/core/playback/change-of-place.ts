/** The viewer's own way into another scene. */
import { isTransitionBeat } from './beats'
import type { PlaybackSegment } from './packets'

/** The viewer leaves for another scene only when everything before that is over. */
export function leadsViewerAway(segment: PlaybackSegment, viewerId: string | null): boolean {
  if (!viewerId) return false
  if (segment.kind === 'independent') return segment.actorId === viewerId && segment.beats.some(isTransitionBeat)
  return segment.steps.some(({ tracks }) => tracks[viewerId] && isTransitionBeat(tracks[viewerId]))
}

/** It is over when that scene is ready and the overlay has gone. */
interface PendingTransition {
  target: string
  isSceneReady: boolean
  isOverlayDone: boolean
  complete(): void // ends the beat that led here
}

export function createViewerTransition(cancelSceneLoad: (sceneKey: string) => void) {
  let pending: PendingTransition | null = null
  let waiters: (() => void)[] = []

  /** Takes the pending transition away, and lets everybody go on who waited for it. */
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
    /** Answers what to call when the overlay has gone. */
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
    /** Gives up the way into the scene; its beat is ended by whoever gives up. */
    cancel(): void {
      const cancelled = end()
      if (cancelled) cancelSceneLoad(cancelled.target)
    },
  }
}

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
