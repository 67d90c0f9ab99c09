/**
 * Handles transition beats. The canvas follows the player's resident to the new scene. Any other actor leaves its
 * scene, unless the beat leads into that scene.
 */
import type { StageActor, StageScene } from '@/game/core/playback/stage'
import type { ActorRegistry } from './cast/actor-registry'

export const actorTransitionEvent = 'viewer:transition' // emitted on the engine's `game.events`

/** The data of an `actorTransitionEvent`. The transition beat of every actor emits one, not only the viewer's. */
export interface ActorTransitionEvent {
  from_scene: string
  to_scene: string
  actor: StageActor
  resolve(): void // ends the beat
}

interface ViewerTransitionOptions {
  registry: ActorRegistry
  getCurrentRoleId(): string | null
  getActiveScene(): StageScene | null
  /** Tells playback that a transition begins. Call the returned function when the transition card has disappeared. */
  beginPendingTransition(sceneKey: string, resolve: () => void): () => void
  startScene(sceneKey: string, onOverlayFinished: () => void): void
}

export function createViewerTransitionHandler(options: ViewerTransitionOptions) {
  return ({ to_scene, actor, resolve }: Omit<ActorTransitionEvent, 'from_scene'>): void => {
    if (!to_scene) return resolve()
    if (actor.actorId !== options.getCurrentRoleId()) {
      if (actor.scene?.mapKey !== to_scene) actor.leaveScene()
      return resolve()
    }
    const scene = options.getActiveScene()
    if (!scene || scene.mapKey === to_scene) return resolve()
    // Takes all actors off the old scene. The viewer's transition beat lasts until `resolve` is called.
    options.registry.leaveScene(scene, actor)
    options.startScene(to_scene, options.beginPendingTransition(to_scene, resolve))
  }
}
