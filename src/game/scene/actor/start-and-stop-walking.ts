/** Starts and stops walks, which the scene's pathfinder carries out. After a failed walk, the actor stands still. */
import type { MapPoint } from '../map/map-data'
import type { WalkOptions } from '../walk/walker'
import { mounted } from './actor-sprite'
import { comeToRest, standIdle } from './animation-keys'
import type { SceneActor } from './scene-actor'

type ActorWalkOptions = Pick<WalkOptions, 'animPrefix' | 'onDirectionChange'> & { onError(error: unknown): void }

/** Calls `onError` if the walk fails, at once or on the way. Throws if the actor isn't on a scene. */
export function walkTo(actor: SceneActor, { x, y }: MapPoint, onArrive: () => void, options: ActorWalkOptions): void {
  const { scene } = mounted(actor, ' walkTo')
  function arrive(): void {
    stopWalking(actor)
    standIdle(actor)
    onArrive()
  }
  function onError(error: unknown): void {
    options.onError(error)
    stopWalking(actor)
  }
  actor.isWalking = true
  try {
    scene.pathfinder.findPathAndWalk(actor, x, y, arrive, { ...options, departure: actor.poseDeparture, onError })
  } catch (error) {
    onError(error)
  }
}

export function stopWalking(actor: SceneActor): void {
  if (!actor.isWalking) return
  actor.isWalking = false
  actor.scene?.pathfinder.stopWalk(actor)
  comeToRest(actor)
}
