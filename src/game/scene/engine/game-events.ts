/** What the scenes tell the canvas through the game's events. */
import type { SceneActor } from '../actor/scene-actor'

export const viewerTransitionEvent = 'viewer:transition'

/** Raised by every transition beat of a mounted actor, not only the viewer's. */
export interface ViewerTransitionEvent {
  from_scene: string
  to_scene: string
  actor: SceneActor
  resolve(): void // ends the beat
}
