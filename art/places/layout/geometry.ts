/** The measures of walls and doors, and the little geometry that places need. */
import type { MapRect } from '@/game/scene/map/map-data'
import { WALL } from '../materials'
import type { Box, Room } from '../place'

export const CAP = 16 // thickness of a wall seen from above
export const DOOR_W = 40
export const DOOR_H = 72

export const rect = ([x, y, width, height]: Box): MapRect => ({ x, y, width, height })

export const isIn = (r: { x: number; y: number; w: number; h: number }, x: number, y: number): boolean =>
  x >= r.x && y >= r.y && x < r.x + r.w && y < r.y + r.h

/** Rectangles that only touch don't overlap. */
export const overlap = (a: MapRect, b: MapRect): boolean =>
  a.x < b.x + b.width && a.x + a.width > b.x && a.y < b.y + b.height && a.y + a.height > b.y

export const wallHigh = (room: Room): number => (room.wall ? (room.high ?? WALL) : 0)

export const floorOf = (room: Room): Box => [room.x, room.y + wallHigh(room), room.w, room.h - wallHigh(room)]

/** What none of the boxes covers, in few rectangles. */
export function uncovered(width: number, height: number, boxes: Box[]): Box[] {
  const cuts = (edges: number[], end: number): number[] =>
    [...new Set([0, end, ...edges])].filter((edge) => edge >= 0 && edge <= end).sort((a, b) => a - b)
  const xs = cuts(
    boxes.flatMap(([x, , w]) => [x, x + w]),
    width,
  )
  const ys = cuts(
    boxes.flatMap(([, y, , h]) => [y, y + h]),
    height,
  )
  const isCovered = (px: number, py: number) => boxes.some(([x, y, w, h]) => isIn({ x, y, w, h }, px, py))

  const found: Box[] = []
  for (let j = 0; j + 1 < ys.length; j++) {
    const [y, high] = [ys[j]!, ys[j + 1]! - ys[j]!]
    const strips: Box[] = []
    for (let i = 0; i + 1 < xs.length; i++) {
      const [x, wide] = [xs[i]!, xs[i + 1]! - xs[i]!]
      if (isCovered(x, y)) continue
      const left = strips.at(-1)
      if (left && left[0] + left[2] === x) left[2] += wide
      else strips.push([x, y, wide, high])
    }
    for (const strip of strips) {
      const above = found.find(([x, top, w, h]) => x === strip[0] && w === strip[2] && top + h === y)
      if (above) above[3] += high
      else found.push(strip)
    }
  }
  return found
}
