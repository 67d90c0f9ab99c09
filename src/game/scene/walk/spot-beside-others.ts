/** Finds a free spot for an actor that arrives or waits at a door, or that walks up to another actor. */
import { pointInShape } from '../map/collision-shapes'
import type { MapPoint } from '../map/map-data'
import type { Ground } from './ground'

const standingGap = 24 // px; a spot is taken if another actor is nearer than this, both in x and in y
const doorway = 56 // px; an actor that waits at a door stands no farther from the door than this
/**
 * Spots at a door, relative to the door, the best first. A positive x is on the side that the actor comes from. The
 * last three spots are for doors where all spots beside them are blocked or taken.
 */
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

/** Furniture that contains `origin`, such as a bed, doesn't block the way to `point`. */
function isOpenFrom(origin: MapPoint, point: MapPoint, ground: Ground): boolean {
  const walls = ground.shapes.filter((shape) => !pointInShape(shape, origin.x, origin.y))
  return !ground.isInsideCollision(point.x, point.y) && !ground.isLineBlocked(origin, point, walls)
}

export function spotAtDoor(door: MapPoint, from: MapPoint | null, taken: MapPoint[], ground: Ground): MapPoint {
  const isTaken = ({ x, y }: MapPoint) =>
    taken.some((other) => Math.abs(other.x - x) < standingGap && Math.abs(other.y - y) < standingGap)
  const side = (from ?? door).x > door.x ? 1 : -1
  const isOpen = (point: MapPoint) =>
    isOpenFrom(door, point, ground) && ground.isReachablePoint(door.x, door.y, point.x, point.y)
  const free = doorwayOffsets
    .map(([dx, dy]) => ground.clamp({ x: door.x + side * dx, y: door.y + dy }))
    .find((point) => !isTaken(point) && isOpen(point))
  return free ?? ground.findApproachPoint(door.x, door.y)
}

/** For actors that wait at a door. `spotAtDoor` is for actors that arrive. */
export function spotInDoorway(door: MapPoint, from: MapPoint | null, taken: MapPoint[], ground: Ground): MapPoint {
  const isInDoorway = ({ x, y }: MapPoint) => Math.hypot(x - door.x, y - door.y) <= doorway
  if (from && isInDoorway(from)) return from
  const free = spotAtDoor(door, from, taken, ground)
  return isInDoorway(free) ? free : door
}

export function spotBeside(target: MapPoint, from: MapPoint | null, ground: Ground): MapPoint {
  const start = from ?? target
  const distance = ({ x, y }: MapPoint) => Math.hypot(x - start.x, y - start.y)
  const [nearest] = approachOffsets
    .map(([dx, dy]) => ground.clamp({ x: target.x + dx, y: target.y + dy }))
    .filter((point) => isOpenFrom(target, point, ground))
    .sort((a, b) => distance(a) - distance(b))
  return nearest ?? ground.findApproachPoint(target.x - 28, target.y)
}
