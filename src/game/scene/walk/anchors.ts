/** Finds the points in a scene that belong to anchors. An anchor names an actor's place, such as a seat or a door. */
import type { BeatAnchor } from '@/game/core/playback/beats'
import { roomForPlace } from '@/game/core/world/scene-registry'
import type { MapPoint } from '../map/map-data'
import type { Pose } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { doorTo, entryPoint, type SceneWithDoors, spawnPoint } from './entry-and-exit'
import type { Ground } from './ground'
import { spotAtDoor, spotBeside, spotInDoorway } from './spot-beside-others'

interface PlainAnchorPoint extends MapPoint {
  /** 'doorway' is a door to another scene here. In `MapPoints`, that is a transition, and doorways are inner doors. */
  kind: 'current' | 'target' | 'doorway' | 'actor_approach' | 'point'
}

type AnchorPoint = PlainAnchorPoint | Pose

interface AnchorHost extends SceneWithDoors {
  readonly pathfinder: { readonly ground: Ground; goalsOfOthers(actorId: string): MapPoint[] }
  readonly deps: {
    getActor(actorId: string): { readonly scene: object | null; readonly sprite: MapPoint | null } | null
    getSceneActorIds(sceneKey: string): readonly string[]
    readonly world: { getActorPlaceId(actorId: string): string | null }
  }
}

const ofKind = (kind: PlainAnchorPoint['kind'], point: MapPoint | null | undefined): PlainAnchorPoint | null =>
  point ? { x: point.x, y: point.y, kind } : null

export class SceneAnchors {
  constructor(private readonly scene: AnchorHost) {}

  /** Returns the point to walk to, such as the place in front of a seat, or a free spot at a door where others wait. */
  resolveAnchorWalkPoint(anchor: BeatAnchor | null | undefined, actorId: string): AnchorPoint | null {
    const point = this.resolveAnchorStaticPoint(anchor, actorId)
    if (point?.kind === 'doorway')
      return ofKind('doorway', this.freePlaceAt(point, actorId, this.scene.pathfinder.goalsOfOthers(actorId)))
    return point?.kind === 'pose' && point.approach ? this.resolveWalkPoint(point.approach) : point
  }

  /** Returns the point where the actor stays, such as the seat itself. */
  resolveAnchorStaticPoint(anchor: BeatAnchor | null | undefined, actorId: string): AnchorPoint | null {
    if (!anchor) return null
    const { kind } = anchor
    switch (anchor.kind) {
      case 'current':
        return ofKind('current', this.scene.deps.getActor(actorId)?.sprite)
      case 'target':
        return this.resolveWalkPoint(anchor.id)
      case 'spawn':
        return ofKind('target', this.getSpawnPoint(anchor.room || this.roomKeyOfActor(actorId)))
      case 'scene_door':
        return ofKind('doorway', this.resolveSceneDoorPoint(anchor.scene))
      case 'pose':
        return this.resolvePose(anchor.id)
      case 'actor':
        return this.resolveActorApproachPoint(anchor.actor_id, actorId)
      case 'point':
        return ofKind('point', this.ground.clamp(anchor))
      default:
        throw new Error(`[BaseScene] ${this.scene.mapKey} unknown anchor.kind: ${kind}`)
    }
  }

  resolvePose(name: string): Pose | null {
    return this.scene.points.poses.get(name) ?? null
  }

  resolveTarget(name: string): MapPoint | null {
    return this.scene.points.targets.get(name) ?? null
  }

  resolveWalkPoint(targetName: string): PlainAnchorPoint | null {
    return ofKind('target', this.resolveTarget(targetName))
  }

  getSpawnPoint(room: string = mainRoomId): MapPoint {
    return spawnPoint(this.scene, room)
  }

  roomKeyOfActor(actorId: string | null | undefined): string {
    const placeId = actorId && this.scene.deps.world.getActorPlaceId(actorId)
    return placeId ? roomForPlace(placeId) : mainRoomId
  }

  resolveSceneDoorPoint(toScene: string): MapPoint {
    return doorTo(this.scene, toScene)
  }

  /** Returns where an actor stands while it waits at the door to another scene. */
  resolveWaitingPointAtSceneDoor(toScene: string, actorId: string): MapPoint {
    const door = this.resolveSceneDoorPoint(toScene)
    return spotInDoorway(door, this.spriteHere(actorId), this.othersHere(actorId), this.ground)
  }

  resolveEntryPoint(fromScene?: string | null, room: string = mainRoomId): MapPoint {
    return entryPoint(this.scene, fromScene, room)
  }

  resolveRoleEntryPoint(
    fromScene: string | null | undefined,
    actorId: string,
    { room }: { room?: string } = {},
  ): MapPoint {
    return this.freePlaceAt(this.resolveEntryPoint(fromScene, room), actorId)
  }

  /** Returns a point beside another actor, if possible on the approaching actor's side. */
  resolveActorApproachPoint(targetId: string, approacherId: string): PlainAnchorPoint | null {
    const target = this.spriteHere(targetId)
    return target && ofKind('actor_approach', spotBeside(target, this.spriteHere(approacherId), this.ground))
  }

  private freePlaceAt(door: MapPoint, actorId: string, taken: MapPoint[] = []): MapPoint {
    return spotAtDoor(door, this.spriteHere(actorId), [...this.othersHere(actorId), ...taken], this.ground)
  }

  private othersHere(actorId: string): MapPoint[] {
    const { deps, mapKey } = this.scene
    return deps.getSceneActorIds(mapKey).flatMap((id) => (id !== actorId && this.spriteHere(id)) || [])
  }

  private get ground(): Ground {
    return this.scene.pathfinder.ground
  }

  private spriteHere(actorId: string): MapPoint | null {
    const actor = this.scene.deps.getActor(actorId)
    return actor?.scene === this.scene ? actor.sprite : null
  }
}
