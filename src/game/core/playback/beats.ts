/** Questions that playback and the scene ask of a beat. */
import type { Beat, BeatAnchor, GroupStep, StandingBody, TransitionBeat } from './records'

export const isTransitionBeat = (beat: { beat_type?: string }): beat is TransitionBeat =>
  beat.beat_type === 'transition'

export const isMovementBeat = ({ body }: Beat): boolean =>
  body?.action === 'walk' || body?.action === 'run' || body?.action === 'push_cart'

/** Where a body says that the actor is. */
export const beatAnchorAt = (body: StandingBody | null | undefined): BeatAnchor | null =>
  (body && 'at' in body && body.at) || null

/** Where a body says that the actor goes. */
export const beatAnchorTo = (body: StandingBody | null | undefined): BeatAnchor | null =>
  (body && 'to_anchor' in body && body.to_anchor) || null

/** A transition belongs to both of its scenes, a beat that names none to every scene. */
export const isBeatOfScene = (beat: Beat, sceneKey: string): boolean =>
  isTransitionBeat(beat)
    ? beat.from_scene === sceneKey || beat.to_scene === sceneKey
    : !beat.scene || beat.scene === sceneKey

/** What of a step is played on a scene; null when nothing is. */
export function filterGroupStepForScene(step: GroupStep, sceneKey: string): GroupStep | null {
  const tracks = Object.entries(step.tracks)
  const kept = tracks.filter(([, beat]) => isBeatOfScene(beat, sceneKey))
  if (kept.length === tracks.length) return step
  return kept.length > 0 ? { tracks: Object.fromEntries(kept) } : null
}
