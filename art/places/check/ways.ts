/** Checks that people can reach every point, on the client's own walk grid. */
import { distanceToShape } from '@/game/scene/map/collision-shapes'
import type { MapPoint } from '@/game/scene/map/map-data'
import {
  areaAt,
  buildWalkGrid,
  cellCentre,
  cellSize,
  collisionClearance,
  isInAnyShape,
  type WalkGrid,
} from '@/game/scene/map/walk-grid'
import { hypot } from '../../tools/maths'
import { INDOORS } from '../layout/house-doors'
import { at, pointsOf, type Shipped } from './rule'

const NARROW_CELLS = 6 // how many cells at the end of a way may be narrow, such as a gap beside a bed

export function* ways(place: Shipped) {
  const { width, height, data } = place
  const blocked = isInAnyShape(data.collisions)
  const grid = buildWalkGrid(width, height, blocked)
  const [start, ...spawns] = pointsOf(place, 'spawn')
  if (!start) return
  // Doors are narrow, so the usual free space on both sides isn't required near them.
  const doors = pointsOf(place, 'doorway')
  const isInDoor = (x: number, y: number) => doors.some((door) => hypot(door.x - x, door.y - y) < 4 * cellSize)
  const isTight = (x: number, y: number) =>
    isInDoor(x, y) ? blocked(x, y) : data.collisions.some((shape) => distanceToShape(shape, x, y) < collisionClearance)
  const isRoomy = roomyGround(grid, buildWalkGrid(width, height, isTight), start)
  const goals = [
    ...[start, ...spawns].map((spawn) => ({ ...spawn, name: 'a spawn point' })),
    ...pointsOf(place, 'target', 'doorway', 'transition').filter(({ name }) => !name.endsWith(INDOORS)),
    ...pointsOf(place, 'pose').filter(({ approach }) => !approach),
  ]
  for (const { name, x, y } of goals) {
    const what = `${name} at ${at({ x, y })}`
    const area = areaAt(grid, x, y)
    if (x < 0 || y < 0 || x > width - 1 || y > height - 1) yield `${what} is off the map`
    else if (blocked(x, y) || area < 0) yield `${what} is blocked`
    else if (area !== areaAt(grid, start.x, start.y)) yield `${what} can't be reached from the spawn point`
    else if (!isRoomy({ x, y })) yield `the way to ${what} is narrower than ${2 * collisionClearance} px for too long`
  }
  // The client moves people out of walls to the largest connected ground, so the spawn point must be part of it.
  const home = areaAt(grid, start.x, start.y)
  if (home >= 0 && home !== grid.mainArea)
    yield `the spawn point at ${at(start)} is cut off from the largest open ground`
}

/** Reports ground that isn't blocked, but walled in: people who are placed there would be stuck. */
export function* pockets({ width, height, data }: Shipped) {
  const { areas, columns, mainArea } = buildWalkGrid(width, height, isInAnyShape(data.collisions))
  for (const area of new Set(areas)) {
    if (area < 0 || area === mainArea) continue
    const cell = areas.indexOf(area)
    yield `the ground at ${at({ x: cellCentre(cell % columns), y: cellCentre(Math.floor(cell / columns)) })} is walled in`
  }
}

/** Returns a test: is a point within `NARROW_CELLS` of ground that people reach with free space on both sides? */
function roomyGround(grid: WalkGrid, wide: WalkGrid, start: MapPoint): (point: MapPoint) => boolean {
  const { columns } = grid
  const open = areaNear(wide, start)
  const reached = new Set([...wide.areas.keys()].filter((cell) => open >= 0 && wide.areas[cell] === open))
  let rim = [...reached]
  for (let step = 0; step < NARROW_CELLS; step++) {
    rim = rim
      .flatMap((cell) => [
        cell - columns,
        cell + columns,
        cell % columns ? cell - 1 : -1,
        (cell + 1) % columns ? cell + 1 : -1,
      ])
      .filter((cell) => (grid.areas[cell] ?? -1) >= 0 && !reached.has(cell) && reached.add(cell))
  }
  return ({ x, y }) => reached.has(Math.floor(y / cellSize) * columns + Math.floor(x / cellSize))
}

/** Returns the area of `wide` that is nearest to a point, or -1. The point itself may be too close to a wall. */
function areaNear(wide: WalkGrid, { x, y }: MapPoint): number {
  for (let far = 0; far <= 4; far++)
    for (let j = -far; j <= far; j++)
      for (let i = -far; i <= far; i++) {
        const area = areaAt(wide, x + i * cellSize, y + j * cellSize)
        if (area >= 0) return area
      }
  return -1
}
