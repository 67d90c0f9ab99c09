/** Makes the names of pieces, of their points and of their files. */
import type { InteractionPoint } from '@/game/scene/map/map-data'
import { parseRoomPartition, roomAtPoint, roomQualifiedName } from '@/game/scene/map/room-partition'
import { ramps } from '../../tools/palette'
import type { Piece, Place } from '../place'
import { rect, uncovered } from './geometry'

const slug = (name: string): string => name.toLowerCase().replace(/[^a-z0-9]+/g, '_')
const LOOKS = new Set([...Object.keys(ramps), 'up', 'down', 'left', 'right'])

/** The kind of a piece, without its look: "chair-down-red" and "chair/with-a-coat" are both a chair. */
export const kindOf = (piece: Piece): string =>
  slug(
    piece.name
      .split('/')[0]!
      .split('-')
      .filter((word) => !LOOKS.has(word) && !/^\d+$/.test(word))
      .join('-'),
  )

export const fileOf = (piece: Piece, frame = 0, front = false): string =>
  `${slug(piece.name)}${front ? '_front' : ''}${frame ? `_${frame}` : ''}.png`

/** Returns a function that adds a number to each name: chair_0, chair_1 … */
export function counter(): (base: string) => string {
  const next = new Map<string, number>()
  return (base) => {
    const n = next.get(base) ?? 0
    next.set(base, n + 1)
    return `${base}_${n}`
  }
}

/** The separate rooms of a place, and all other ground as `main`. */
export function roomsOf({ w, h, separateRooms = {} }: Place): InteractionPoint[] {
  const own = Object.entries(separateRooms)
  if (!own.length) return []
  const main = uncovered(w, h, Object.values(separateRooms).flat())
  return [['main', main] as const, ...own].flatMap(([name, boxes]) =>
    boxes.map((box): InteractionPoint => ({ class: 'room', name, ...rect(box) })),
  )
}

/** Returns the full name of something at x, y, with its room: "bedroom_01.bed". */
export type Namer = (name: string, x: number, y: number) => string

export function namerOf(place: Place): Namer {
  const rooms = parseRoomPartition(roomsOf(place))
  const within = (value: number, end: number) => Math.min(end - 1, Math.max(0, value))
  return (name, x, y) => roomQualifiedName(roomAtPoint(rooms, within(x, place.w), within(y, place.h)), name)
}
