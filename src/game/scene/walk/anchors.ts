/** Turns the places that the world names into points of a scene. */
import type { BeatAnchor } from '@/game/core/playback/records'
import { resolveSceneAsset, roomForPlace } from '@/game/core/world/scene-registry'
import { pointInShape } from '../map/collision-shapes'
import type { MapPoint } from '../map/map-data'
import type { MapPoints, Pose } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { findTransitionRouteFrom, findTransitionRouteTo, type SceneTransitionRoute } from '../map/transition-routes'
import type { Ground } from './ground'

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

const elbowRoom = 24 // px
/** At a door, beside somebody who stands there, first on the side one comes from; in a narrow one, farther in. */
const doorwayOffsets = [
  [0, 0],
  [32, 0],
  [-32, 0],
  [56, 0],
  [-56, 0],
  [28, -28],
  [-28, -28],
  [0, 28],
] as const
const approachOffsets = [
  [-28, 0],
  [28, 0],
  [0, 24],
  [0, -24],
  [-28, 18],
  [28, 18],
  [-28, -18],
  [28, -18],
] as const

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
    if (!target) return null
    const from = this.spriteHere(approacherId) ?? target
    const distance = ({ x, y }: MapPoint) => Math.hypot(x - from.x, y - from.y)
    const [nearest] = approachOffsets
      .map(([dx, dy]) => this.ground.clamp({ x: target.x + dx, y: target.y + dy }))
      .filter((point) => this.isOpenFrom(target, point))
      .sort((a, b) => distance(a) - distance(b))
    return ofKind('actor_approach', nearest ?? this.ground.findApproachPoint(target.x - 28, target.y))
  }

  private freePlaceAt(door: MapPoint, actorId: string, taken: MapPoint[] = []): MapPoint {
    const { ground } = this
    const { deps, mapKey } = this.scene
    const others = deps.getSceneActorIds(mapKey).flatMap((id) => (id !== actorId && this.spriteHere(id)) || [])
    const isTaken = ({ x, y }: MapPoint) =>
      [...others, ...taken].some((other) => Math.abs(other.x - x) < elbowRoom && Math.abs(other.y - y) < elbowRoom)
    const side = (this.spriteHere(actorId) ?? door).x > door.x ? 1 : -1
    const isOpen = (point: MapPoint) =>
      this.isOpenFrom(door, point) && ground.isReachablePoint(door.x, door.y, point.x, point.y)
    const free = doorwayOffsets
      .map(([dx, dy]) => ground.clamp({ x: door.x + side * dx, y: door.y + dy }))
      .find((point) => !isTaken(point) && isOpen(point))
    return free ?? ground.findApproachPoint(door.x, door.y)
  }

  private get ground(): Ground {
    return this.scene.pathfinder.ground
  }

  private spriteHere(actorId: string): MapPoint | null {
    const actor = this.scene.deps.getActor(actorId)
    return actor?.scene === this.scene ? actor.sprite : null
  }

  /** Free ground with no wall between. The chair or bed that holds `origin` is no wall. */
  private isOpenFrom(origin: MapPoint, point: MapPoint): boolean {
    const { ground } = this
    const walls = ground.shapes.filter((shape) => !pointInShape(shape, origin.x, origin.y))
    return !ground.isInsideCollision(point.x, point.y) && !ground.isLineBlocked(origin, point, walls)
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
