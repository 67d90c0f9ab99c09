/** The map of a bedroom has both a double and a single bed. The place's `bed_capacity` decides which bed is shown. */
import type { WorldPlace } from '@/game/core/world/records'
import type { MapObject } from '../../map/map-data'
import type { Pose } from '../../map/map-points'
import { mainRoomId, roomQualifiedName } from '../../map/room-partition'

export type BedCapacity = 1 | 2

const sharedBedSwap = 'bed_blanket'
const singleBedOverlay = 'bed_single_blanket'

export function bedCapacityOf(assetKey: string, room: string, place: WorldPlace | undefined): BedCapacity | undefined {
  const isBedroom = room === mainRoomId ? assetKey === 'bedroom' : room.startsWith('bedroom_')
  if (!isBedroom) return undefined
  return place?.bed_capacity === 1 ? 1 : 2
}

export function matchesBedCapacity(object: MapObject, room: string, capacity: BedCapacity | undefined): boolean {
  const required = object.requires_bed_capacity
  if (required === undefined) return true
  if (required !== 1 && required !== 2)
    throw new Error(`[bedroom] 地图 object 的 requires_bed_capacity 非法: ${required}`)
  if (!capacity) throw new Error(`[bedroom] 非卧室房间出现 requires_bed_capacity object: ${room}`)
  return required === capacity
}

/** If the room has a single bed, moves the sleeping pose to where the double bed's right half would be. */
export function applyBedCapacity(poses: Map<string, Pose>, room: string, capacity: BedCapacity): void {
  const name = roomQualifiedName(room, 'bed')
  const [left, right] = [poses.get(name), poses.get(`${name}_2`)]
  if (!left || !right) throw new Error(`[bedroom] 地图缺少 bed/bed_2 pose: ${room}`)
  if (![left.x, left.y, right.x, right.y].every(Number.isFinite))
    throw new Error('[bedroom] bed/bed_2 pose 缺少合法坐标')
  const sleepsIn = (pose: Pose, slot: string) =>
    pose.swap === sharedBedSwap && pose.swap_slot === slot && !pose.sleep_overlay
  if (!sleepsIn(left, 'left')) throw new Error('[bedroom] bed pose 不符合共享卧室床图契约')
  if (!sleepsIn(right, 'right')) throw new Error('[bedroom] bed_2 pose 不符合共享卧室床图契约')
  if (capacity === 1)
    poses.set(name, { ...left, x: right.x, y: right.y, swap: null, swap_slot: null, sleep_overlay: singleBedOverlay })
}
