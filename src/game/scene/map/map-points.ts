/*
 * Sorts a map's flat list of interaction points into one collection per class, and gives each room
 * its spawn point. The rooms are parsed first from the whole list, one pass then collects the
 * other classes, and the spawns are matched to rooms last, so a spawn may precede its room in the
 * list. An illegal pose or a wrong number of spawns makes the whole parse throw, with the map key
 * in the message.
 */
import type { Direction, InteractionPoint, MapPoint, MapPose, MapRect, PoolBehaviour } from './map-data'
import { mainRoomId, parseRoomPartition, roomAtPoint, type RoomPartition } from './room-partition'

/** A `MapPose` with every default filled in. */
export interface Pose extends MapPoint {
  kind: 'pose'
  direction?: Direction
  capabilities: string[]
  approach: string | null
  departure: string | null
  group: string | null
  group_kind: string | null
  sit_variant: 'sit' | 'sit2'
  anim: Record<string, string>
  swap: string | null
  swap_slot: 'left' | 'right' | null
  sleep_overlay: string | null
  pool: PoolBehaviour | null
  delta: number
}

/** One side of an inner door. */
export interface Doorway extends MapPoint {
  pair: string
  animated_obj: string | null
}

/** A door to another scene. The file transition-routes.ts says where it leads. */
interface TransitionPoint extends MapPoint {
  name: string
}

export interface MapPoints {
  rooms: RoomPartition
  spawnPoints: Map<string, MapPoint> // by room
  transitions: TransitionPoint[]
  doorways: Map<string, Doorway>
  targets: Map<string, MapPoint>
  poses: Map<string, Pose>
  fieldAreas: Map<string, MapRect>
}

/**
 * Has to build new collections on each call, because the parser fills them in place; a shared
 * constant would mix the points of different maps.
 */
export const noMapPoints = (): MapPoints => ({
  rooms: new Map(),
  spawnPoints: new Map(),
  transitions: [],
  doorways: new Map(),
  targets: new Map(),
  poses: new Map(),
  fieldAreas: new Map(),
})

export function parseInteractionPoints(mapKey: string, entries: InteractionPoint[]): MapPoints {
  const points = { ...noMapPoints(), rooms: parseRoomPartition(entries) }
  const spawns: MapPoint[] = []
  // Names are keys for targets, poses, doorways and field areas, so the later of two entries with
  // the same class and name replaces the earlier one without an error. Transitions are a list and
  // keep duplicates.
  for (const entry of entries) {
    const { x, y } = entry
    if (entry.class === 'spawn') spawns.push({ x, y })
    else if (entry.class === 'transition') points.transitions.push({ name: entry.name, x, y })
    else if (entry.class === 'target') points.targets.set(entry.name, { x, y })
    else if (entry.class === 'pose') points.poses.set(entry.name, readPose(mapKey, entry))
    else if (entry.class === 'doorway')
      points.doorways.set(entry.name, { x, y, pair: entry.pair, animated_obj: entry.animated_obj ?? null })
    else if (entry.class === 'field_area')
      points.fieldAreas.set(entry.name, { x, y, width: entry.width, height: entry.height })
  }
  return { ...points, spawnPoints: assignSpawns(mapKey, points.rooms, spawns) }
}

function readPose(mapKey: string, pose: MapPose): Pose {
  const sit_variant = pose.sit_variant ?? 'sit'
  // `??` above replaces null and undefined, but not an empty string, which therefore ends here as
  // an illegal variant.
  if (sit_variant !== 'sit' && sit_variant !== 'sit2')
    throw new Error(`[BaseScene] ${mapKey}.${pose.name} sit_variant 非法: ${sit_variant}`)
  return {
    kind: 'pose',
    x: pose.x,
    y: pose.y,
    direction: pose.direction,
    capabilities: pose.capabilities ?? [],
    approach: pose.approach ?? null,
    departure: pose.departure ?? null,
    group: pose.group ?? null,
    group_kind: pose.group_kind ?? null,
    sit_variant,
    anim: pose.anim ?? {},
    swap: pose.swap ?? null,
    swap_slot: pose.swap_slot ?? null,
    sleep_overlay: pose.sleep_overlay ?? null,
    pool: pose.pool ?? null,
    delta: pose.delta ?? 0,
  }
}

function assignSpawns(mapKey: string, rooms: RoomPartition, spawns: MapPoint[]): Map<string, MapPoint> {
  // Without rooms a spawn is optional: none gives an empty map, and a single one goes to the main
  // room.
  if (!rooms.size) {
    if (spawns.length > 1) throw new Error(`[BaseScene] ${mapKey} 没有房间分区却有 ${spawns.length} 个 spawn`)
    return new Map(spawns.map((spawn) => [mainRoomId, spawn]))
  }
  const byRoom = new Map<string, MapPoint>()
  for (const spawn of spawns) {
    // Throws by itself if the spawn lies in no room or in several.
    const room = roomAtPoint(rooms, spawn.x, spawn.y)
    if (byRoom.has(room)) throw new Error(`[BaseScene] ${mapKey} 房间 ${room} 有多个 spawn`)
    byRoom.set(room, spawn)
  }
  // Second spawns were refused above, so a map that passes this loop has exactly one spawn for
  // each room.
  for (const room of rooms.keys())
    if (!byRoom.has(room)) throw new Error(`[BaseScene] ${mapKey} 房间 ${room} 缺少 spawn`)
  return byRoom
}
