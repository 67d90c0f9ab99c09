/** Turns the places that the world names into points of a scene. */
import type { BeatAnchor } from '@/game/core/playback/beats'
import { resolveSceneAsset, roomForPlace } from '@/game/core/world/scene-registry'
import type { MapPoint } from '../map/map-data'
import type { MapPoints, Pose } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { findTransitionRouteFrom, findTransitionRouteTo, type SceneTransitionRoute } from '../map/transition-routes'
import type { Ground } from './ground'
import { spotAtDoor, spotBeside } from './spot-beside-others'

interface PlainAnchorPoint extends MapPoint {
  kind: 'current' | 'target' | 'doorway' | 'actor_approach' | 'point'
}

type AnchorPoint = PlainAnchorPoint | Pose

interface AnchorHost {
  readonly mapKey: string
  readonly assetKey: string
  readonly points: MapPoints
  readonly pathfinder: { readonly ground: Ground; goalsOfOthers(actorId: string): MapPoint[] }
  readonly deps: {
    getActor(actorId: string): { readonly scene: object | null; readonly sprite: MapPoint | null } | null
    getSceneActorIds(sceneKey: string): readonly string[]
    readonly world: { getActorPlaceId(actorId: string): string | null }
  }
  /** For a scene without doors: where somebody from another scene appears. */
  arrivalPointFrom?(sceneKey: string): MapPoint | null
}

const ofKind = (kind: PlainAnchorPoint['kind'], point: MapPoint | null | undefined): PlainAnchorPoint | null =>
  point ? { x: point.x, y: point.y, kind } : null

export class SceneAnchors {
  constructor(private readonly scene: AnchorHost) {}

  /** Where one walks to: for a pose, the point from which it is taken; for a door that others wait at, a step aside. */
  resolveAnchorWalkPoint(anchor: BeatAnchor | null | undefined, actorId: string): AnchorPoint | null {
    const point = this.resolveAnchorStaticPoint(anchor, actorId)
    if (point?.kind === 'doorway')
      return ofKind('doorway', this.freePlaceAt(point, actorId, this.scene.pathfinder.goalsOfOthers(actorId)))
    return point?.kind === 'pose' && point.approach ? this.resolveWalkPoint(point.approach) : point
  }

  /** Where one stays. */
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
    const spawn = this.scene.points.spawnPoints.get(room)
    if (spawn) return spawn
    const lacking = room === mainRoomId ? '缺少 spawn point' : `缺少房间 ${room} 的 spawn point`
    throw new Error(`[scene] ${this.scene.mapKey} ${lacking}`)
  }

  roomKeyOfActor(actorId: string | null | undefined): string {
    const placeId = actorId && this.scene.deps.world.getActorPlaceId(actorId)
    return placeId ? roomForPlace(placeId) : mainRoomId
  }

  /** The door through which one leaves for another scene. */
  resolveSceneDoorPoint(toScene: string): MapPoint {
    const { mapKey, assetKey } = this.scene
    const route = findTransitionRouteTo(mapKey, toScene, resolveSceneAsset(toScene), assetKey)
    if (!route) throw new Error(`[BaseScene] ${mapKey} 没有通往 ${toScene} 的 transition 配置`)
    return this.doorOf(route, toScene)
  }

  /** Where one comes in. Whoever can't be given a door or a room of their own appears at the main spawn point. */
  resolveEntryPoint(fromScene?: string | null, room: string = mainRoomId): MapPoint {
    const own = room === mainRoomId ? fromScene && this.doorFrom(fromScene) : this.scene.points.spawnPoints.get(room)
    return own || this.getSpawnPoint()
  }

  /** The entry point, or a step aside when somebody stands there. */
  resolveRoleEntryPoint(
    fromScene: string | null | undefined,
    actorId: string,
    { room }: { room?: string } = {},
  ): MapPoint {
    return this.freePlaceAt(this.resolveEntryPoint(fromScene, room), actorId)
  }

  /** A point beside another actor, on the side one comes from. Null when that actor isn't here. */
  resolveActorApproachPoint(targetId: string, approacherId: string): PlainAnchorPoint | null {
    const target = this.spriteHere(targetId)
    return target && ofKind('actor_approach', spotBeside(target, this.spriteHere(approacherId), this.ground))
  }

  private freePlaceAt(door: MapPoint, actorId: string, taken: MapPoint[] = []): MapPoint {
    const { deps, mapKey } = this.scene
    const others = deps.getSceneActorIds(mapKey).flatMap((id) => (id !== actorId && this.spriteHere(id)) || [])
    return spotAtDoor(door, this.spriteHere(actorId), [...others, ...taken], this.ground)
  }

  private get ground(): Ground {
    return this.scene.pathfinder.ground
  }

  private spriteHere(actorId: string): MapPoint | null {
    const actor = this.scene.deps.getActor(actorId)
    return actor?.scene === this.scene ? actor.sprite : null
  }

  private doorFrom(fromScene: string): MapPoint | null {
    const { scene } = this
    if (scene.arrivalPointFrom) return scene.arrivalPointFrom(fromScene)
    try {
      const route = findTransitionRouteFrom(scene.mapKey, fromScene, resolveSceneAsset(fromScene), scene.assetKey)
      return route && this.doorOf(route, fromScene)
    } catch {
      return null // such as a flat that has left the city since
    }
  }

  private doorOf({ transition }: SceneTransitionRoute, otherScene: string): MapPoint {
    const { mapKey, points } = this.scene
    const door = points.transitions.find(({ name }) => name === transition)
    if (!door) throw new Error(`[BaseScene] ${mapKey}.${otherScene} transition 配置指向不存在的点: ${transition}`)
    return { x: door.x, y: door.y }
  }
}
