/** Where somebody stands who comes in by or waits at a door where others stand, or who walks up to somebody. */
import { pointInShape } from '../map/collision-shapes'
import type { MapPoint } from '../map/map-data'
import type { Ground } from './ground'

const elbowRoom = 24 // px
const doorway = 56 // px, as far as arrivals step aside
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

/** Free ground with no wall between. The chair or bed that holds `origin` is no wall. */
function isOpenFrom(origin: MapPoint, point: MapPoint, ground: Ground): boolean {
  const walls = ground.shapes.filter((shape) => !pointInShape(shape, origin.x, origin.y))
  return !ground.isInsideCollision(point.x, point.y) && !ground.isLineBlocked(origin, point, walls)
}

export function spotAtDoor(door: MapPoint, from: MapPoint | null, taken: MapPoint[], ground: Ground): MapPoint {
  const isTaken = ({ x, y }: MapPoint) =>
    taken.some((other) => Math.abs(other.x - x) < elbowRoom && Math.abs(other.y - y) < elbowRoom)
  const side = (from ?? door).x > door.x ? 1 : -1
  const isOpen = (point: MapPoint) =>
    isOpenFrom(door, point, ground) && ground.isReachablePoint(door.x, door.y, point.x, point.y)
  const free = doorwayOffsets
    .map(([dx, dy]) => ground.clamp({ x: door.x + side * dx, y: door.y + dy }))
    .find((point) => !isTaken(point) && isOpen(point))
  return free ?? ground.findApproachPoint(door.x, door.y)
}

/** A door is one point for all who wait there: whoever has stepped aside for another stays so, or they would be one. */
export function spotInDoorway(door: MapPoint, from: MapPoint | null, taken: MapPoint[], ground: Ground): MapPoint {
  const isInDoorway = ({ x, y }: MapPoint) => Math.hypot(x - door.x, y - door.y) <= doorway
  if (from && isInDoorway(from)) return from
  const free = spotAtDoor(door, from, taken, ground)
  return isInDoorway(free) ? free : door
}

/** On the side one comes from. */
export function spotBeside(target: MapPoint, from: MapPoint | null, ground: Ground): MapPoint {
  const start = from ?? target
  const distance = ({ x, y }: MapPoint) => Math.hypot(x - start.x, y - start.y)
  const [nearest] = approachOffsets
    .map(([dx, dy]) => ground.clamp({ x: target.x + dx, y: target.y + dy }))
    .filter((point) => isOpenFrom(target, point, ground))
    .sort((a, b) => distance(a) - distance(b))
  return nearest ?? ground.findApproachPoint(target.x - 28, target.y)
}
