import { resolveSceneAsset } from '@/game/core/world/scene-registry'
import type { MapPoint } from '../map/map-data'
import type { MapPoints } from '../map/map-points'
import { mainRoomId } from '../map/room-partition'
import { findTransitionRouteFrom, findTransitionRouteTo, type SceneTransitionRoute } from '../map/transition-routes'

export interface SceneWithDoors {
  readonly mapKey: string
  readonly assetKey: string
  readonly points: MapPoints
  /** For a scene without doors: returns where an actor from another scene appears. */
  arrivalPointFrom?(sceneKey: string): MapPoint | null
}

export function spawnPoint({ mapKey, points }: SceneWithDoors, room: string = mainRoomId): MapPoint {
  const spawn = points.spawnPoints.get(room)
  if (spawn) return spawn
  const lacking = room === mainRoomId ? '缺少 spawn point' : `缺少房间 ${room} 的 spawn point`
  throw new Error(`[scene] ${mapKey} ${lacking}`)
}

/**
 * Returns where an actor appears when it enters. In the main room, this is the door that leads to `fromScene`, or on
 * the city map, the district of `fromScene`. In any other room, it is the room's own spawn point. If there is no such
 * door or point, it is the main room's spawn point.
 */
export function entryPoint(scene: SceneWithDoors, fromScene: string | null | undefined, room: string): MapPoint {
  const own = room === mainRoomId ? fromScene && doorFrom(scene, fromScene) : scene.points.spawnPoints.get(room)
  return own || spawnPoint(scene)
}

function doorFrom(scene: SceneWithDoors, fromScene: string): MapPoint | null {
  if (scene.arrivalPointFrom) return scene.arrivalPointFrom(fromScene)
  try {
    const route = findTransitionRouteFrom(scene.mapKey, fromScene, resolveSceneAsset(fromScene), scene.assetKey)
    return route && doorOf(scene, route, fromScene)
  } catch {
    return null // for example, `fromScene` is a flat that no longer exists
  }
}

export function doorTo(scene: SceneWithDoors, toScene: string): MapPoint {
  const route = findTransitionRouteTo(scene.mapKey, toScene, resolveSceneAsset(toScene), scene.assetKey)
  if (!route) throw new Error(`[BaseScene] ${scene.mapKey} 没有通往 ${toScene} 的 transition 配置`)
  return doorOf(scene, route, toScene)
}

function doorOf(
  { mapKey, points }: SceneWithDoors,
  { transition }: SceneTransitionRoute,
  otherScene: string,
): MapPoint {
  const door = points.transitions.find(({ name }) => name === transition)
  if (!door) throw new Error(`[BaseScene] ${mapKey}.${otherScene} transition 配置指向不存在的点: ${transition}`)
  return { x: door.x, y: door.y }
}
