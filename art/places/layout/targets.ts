/** Finds points that a place's file needn't list: the ground beside each seat, and open floor to stand on. */
import { distanceToShape } from '@/game/scene/map/collision-shapes'
import type { CollisionShape, MapObject, MapPoint, MapPose, MapRect } from '@/game/scene/map/map-data'
import { areaAt, buildWalkGrid, cellCentre, isInAnyShape } from '@/game/scene/map/walk-grid'
import { hypot } from '../../tools/maths'
import type { Place, Room } from '../place'
import { isIn, overlap, rect } from './geometry'

interface Target extends MapPoint {
  class: 'target'
  name: string
}

/** The ground that can be reached from the spawn point. */
interface Ground {
  cells: MapPoint[] // their centres
  holds(point: MapPoint): boolean
  isNear(point: MapPoint, px: number): boolean // whether a wall or a piece is that close
}

const STEP = 68 // px from a seat to the ground beside it, at most
const ELBOW = 14
const STANDING_ROOM = 12 // a place gets at most this many points on open floor
const APART = 44 // px from such a point to any other point, at least

const between = (a: MapPoint, b: MapPoint): number => hypot(a.x - b.x, a.y - b.y)

export function groundOf({ w, h, spawn }: Place, collisions: CollisionShape[]): Ground {
  const blocked = isInAnyShape(collisions)
  const grid = buildWalkGrid(w, h, blocked)
  const home = areaAt(grid, ...spawn.main)
  const cells = [...grid.areas.keys()]
    .filter((cell) => grid.areas[cell] === home)
    .map((cell) => ({ x: cellCentre(cell % grid.columns), y: cellCentre(Math.floor(cell / grid.columns)) }))
  return {
    cells,
    holds: ({ x, y }) => areaAt(grid, x, y) === home && !blocked(x, y),
    isNear: ({ x, y }, px) => collisions.some((shape) => distanceToShape(shape, x, y) < px),
  }
}

/** Adds a target beside each pose on blocked ground, such as a seat or a bed: people get on and off there. */
export function withSteps(poses: MapPose[], ground: Ground, rooms: Room[] = []): { poses: MapPose[]; steps: Target[] } {
  const standing = poses.filter(ground.holds)
  const steps: Target[] = []
  const stepped = poses.map((pose): MapPose => {
    if (pose.approach || ground.holds(pose)) return pose
    const room = rooms.find((each) => isIn(each, pose.x, pose.y))
    const [best] = ground.cells
      .filter((cell) => between(cell, pose) <= STEP && (!room || isIn(room, cell.x, cell.y)))
      .map((cell) => ({ cell, cost: stepCost(pose, cell, ground, [...standing, ...steps]) }))
      .sort((a, b) => a.cost - b.cost)
    if (!best) return pose // the map check reports this pose as blocked
    const name = `${pose.name}_side`
    steps.push({ class: 'target', name, ...best.cell })
    return { ...pose, approach: name, departure: name }
  })
  return { poses: stepped, steps }
}

/** Returns a low cost for near ground, a higher one for narrow gaps, taken spots, and ground behind a seat's back. */
function stepCost(pose: MapPose, cell: MapPoint, ground: Ground, others: MapPoint[]): number {
  const isSqueezed = ground.isNear(cell, 7)
  const isTaken = others.some((other) => between(cell, other) < ELBOW)
  const ahead = { left: pose.x - cell.x, right: cell.x - pose.x, up: null, down: null }[pose.direction ?? 'down']
  const isBehind = ahead !== null && (ahead < -8 || cell.y < pose.y - 4)
  return between(cell, pose) + (isSqueezed ? 36 : 0) + (isTaken ? 18 : 0) + (isBehind ? 48 : 0)
}

/** Finds points on open floor, spread over the place, where a person overlaps no object and is in nobody's way. */
export function standingRoom(place: Place, ground: Ground, objects: MapObject[], points: MapPoint[]): MapPoint[] {
  const [x, y] = place.spawn.main
  const figure = (feet: MapPoint): MapRect => ({ x: feet.x - 14, y: feet.y - 48, width: 28, height: 56 })
  const pictures = objects.map((object): MapRect => ({ ...object, y: object.y - object.height }))
  const margin = 40
  const free = ground.cells
    .filter((cell) => cell.x > margin && cell.x < place.w - margin && cell.y > 2 * margin && cell.y < place.h - margin)
    .filter((cell) => !pictures.some((picture) => overlap(picture, figure(cell))))
    .filter((cell) => points.every((point) => between(cell, point) >= APART) && !ground.isNear(cell, 20))
    .filter((cell) => !place.noStanding?.some((box) => overlap(rect(box), figure(cell))))
    .sort((a, b) => between(a, { x, y }) - between(b, { x, y }))
  const chosen = free.slice(0, 1)
  const loneliness = (cell: MapPoint) => Math.min(...chosen.map((other) => between(cell, other)))
  while (chosen.length && chosen.length < STANDING_ROOM) {
    const next = free.reduce((best, cell) => (loneliness(cell) > loneliness(best) ? cell : best))
    if (loneliness(next) < APART) break
    chosen.push(next)
  }
  return chosen
}
