/**
 * Finds actors that a scene shows wrongly, compared with the client's copy of the world. Most checks skip an actor that
 * still has actions to play in its queue (its "lane"), because playing them will place the actor.
 */
import { isTransitionBeat, type Beat } from '@/game/core/playback/beats'
import type { StageScene } from '@/game/core/playback/stage'
import type { ActorState } from '@/game/core/world/records'
import { type CastActor, isRole, isShownOn } from '../cast/cast-types'
import type { SceneCanvasSource } from '../scene-deps'

export interface RepairNeed {
  /** 'sprite': an actor is missing or broken. 'overmount': the scene shows an actor that it should not show. */
  kind: 'sprite' | 'overmount'
  detail: string
}

interface SceneUnderCheck {
  source: SceneCanvasSource
  scene: StageScene
  displayedRoleIds: ReadonlySet<string>
  actors: CastActor[]
  activeBeats: ReadonlyMap<string, Beat>
  actorMountKey(state: ActorState): string | null
  spriteNeedsRepair(actorId: string): boolean
}

export function findVisualRepairNeed(check: SceneUnderCheck): RepairNeed | null {
  const { source, scene, displayedRoleIds } = check
  const { allRolePresences, allActors } = source
  const isLaneBusy = (id: string) => source.isVisualLaneBusyFor(id)
  const isRoleHere = (id: string) => allRolePresences[id]?.scene === scene.mapKey
  const isActorHere = (id: string) => allActors[id] && check.actorMountKey(allActors[id]) === scene.mapKey
  const isBroken = (id: string) => !isLaneBusy(id) && check.spriteNeedsRepair(id)

  const role = Object.keys(allRolePresences).find((id) => isRoleHere(id) && displayedRoleIds.has(id) && isBroken(id))
  if (role) return { kind: 'sprite', detail: `role:${role}` }
  const actor = Object.keys(allActors).find((id) => isActorHere(id) && isBroken(id))
  if (actor) return { kind: 'sprite', detail: `actor:${actor}` }

  function isRoleTooMany(id: string): boolean {
    if (id === source.currentRoleId) return false
    if (isRoleHere(id)) return !displayedRoleIds.has(id) && !isLaneBusy(id)
    const beat = check.activeBeats.get(id)
    return !(beat && isTransitionBeat(beat) && beat.to_scene === scene.mapKey)
  }
  const shown = check.actors.filter((each) => isShownOn(each, scene))
  if (shown.some((each) => isRole(each) && isRoleTooMany(each.actorId))) return { kind: 'overmount', detail: 'role' }
  const stray = shown.find((each) => !isRole(each) && !isLaneBusy(each.actorId) && !isActorHere(each.actorId))
  return stray ? { kind: 'overmount', detail: `actor:${stray.actorId}` } : null
}
