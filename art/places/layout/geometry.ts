/** The sizes of walls and doors in pixels, and functions for rectangles. */
import type { MapRect } from '@/game/scene/map/map-data'
import { WALL } from '../materials'
import type { Box, Piece, Room } from '../place'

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

/** How many px the sun shines into a room: down from the wall, and to the right of the window. */
const SUNNY = { deep: 66, right: 55 }

/** The box of a piece. For a window, it includes the floor below that the sun shines on. */
export function sunnyBox({ w, h, light }: Piece, x: number, y: number, rooms: Room[]): Box {
  const room = light && rooms.find((r) => r.wall && isIn(r, x, y - 1))
  if (!room) return [x, y - h, w, h]
  const right = Math.min(room.x + room.w, x + w + SUNNY.right)
  const end = Math.min(room.y + room.h, room.y + wallHigh(room) + SUNNY.deep)
  return [x, y - h, right - x, end - y + h]
}

/** Replaces boxes that overlap by one box round them. */
export const joined = (boxes: Box[]): Box[] =>
  boxes.reduce<Box[]>((apart, box) => {
    const other = apart.find((each) => overlap(rect(each), rect(box)))
    if (!other) return [...apart, box]
    const [x, y] = [Math.min(box[0], other[0]), Math.min(box[1], other[1])]
    const [right, end] = [
      Math.max(box[0] + box[2], other[0] + other[2]),
      Math.max(box[1] + box[3], other[1] + other[3]),
    ]
    return joined([...apart.filter((each) => each !== other), [x, y, right - x, end - y]])
  }, [])

/** Returns the ground that none of the boxes covers, as a few large rectangles. */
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
