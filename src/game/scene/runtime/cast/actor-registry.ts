/** All residents, passers-by, staff and pets, whether on a scene or not, in the order in which they were added. */
import { detachActor, markActorLeft } from '@/game/core/playback/actor-mounts'
import type { StageActor, StageScene } from '@/game/core/playback/stage'
import { type CastActor, isRole } from './cast-types'

export interface ActorRegistry<Actor extends CastActor = CastActor> {
  get(actorId: string): Actor | null
  add(actor: Actor): Actor
  remove(actorId: string): void
  values(): Actor[]
  roleActors(): Actor[]
  getSceneActorIds(sceneKey: string): string[]
  /** Takes all actors off a scene. This ends their beats, but not that of the actor `except`. */
  leaveScene(scene: StageScene, except?: StageActor): void
  /** Takes all actors off their scenes and forgets them. `onDelete` isn't called. */
  clear(): void
}

export function createActorRegistry<Actor extends CastActor>(onDelete: () => void): ActorRegistry<Actor> {
  const actors = new Map<string, Actor>()
  const values = () => [...actors.values()]

  return {
    get: (actorId) => actors.get(actorId) ?? null,
    add(actor) {
      actors.set(actor.actorId, actor)
      return actor
    },
    remove(actorId) {
      const actor = actors.get(actorId)
      if (!actor) return
      detachActor(actor)
      actors.delete(actorId)
      onDelete()
    },
    values,
    roleActors: () => values().filter(isRole),
    getSceneActorIds(sceneKey) {
      const ids: string[] = [] // a plain loop, because this is called in every frame
      for (const actor of actors.values()) if (actor.sprite && actor.scene?.mapKey === sceneKey) ids.push(actor.actorId)
      return ids
    },
    leaveScene(scene, except) {
      for (const actor of values()) {
        if (actor.scene !== scene) continue
        if (actor === except) {
          markActorLeft(actor)
          actor.leaveScene({ settlePendingBeats: false })
        } else detachActor(actor)
      }
    },
    clear() {
      for (const actor of values()) detachActor(actor)
      actors.clear()
    },
  }
}
