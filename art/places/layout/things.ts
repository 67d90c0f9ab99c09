/** Turns the pieces of a place into its objects: everything that is shipped as a picture of its own. */
import type { AnimationFrame, MapObject, ObjectStateSpec } from '@/game/scene/map/map-data'
import { WALL } from '../materials'
import type { Box, Piece, Place, Placed, Spot } from '../place'
import { CAP, DOOR_H, DOOR_W, joined, sunnyBox } from './geometry'
import { counter, fileOf, kindOf, namerOf, type Namer } from './names'

/** A piece, or a part of a piece, at its position on the map. */
export interface Standing {
  piece: Piece
  x: number
  y: number
  name: string
  given?: string // the name that the place gave it
}

export interface Thing {
  object: MapObject
  piece?: Piece
  front?: boolean // true for the picture that covers whoever uses the piece
  cut?: { box: Box; from: Painting }
}

/** The large pictures that objects are cut from. `shellNight` shows a home's shell, the others the furnished place. */
export type Painting = 'background' | 'foreground' | 'night' | 'shellNight'

const FRAME = 100 // ms that a frame is shown
const ONCE = ['opening', 'closing']
const FLOOR = 1 // the depth of a furnished floor: above the background, below residents' rugs
const OVERHEAD = 9999 // the depth of what covers everybody

const finished = { fitout_stage: 'finished' as const }

const isFlat = (piece: Piece): boolean => (piece.layer ?? 'object') !== 'object'

export const exitOf = (piece: Piece): Spot | undefined =>
  piece.spots?.find((spot) => spot.does === 'exit' && spot.exactName)

export function standingIn({ pieces, doorways = [] }: Place): Standing[] {
  const count = counter()
  const doors = doorways.flatMap((d): Placed[] => (d.leaf ? [[d.leaf, d.x, d.y, `${d.name}_door`]] : []))
  return [...pieces, ...doors].flatMap(([piece, x, y, given]): Standing[] => {
    const name = given ?? count(kindOf(piece))
    const parts = (piece.parts ?? []).map(([part, dx, up, partName], i): Standing => ({
      // A part is sorted right after its piece: whoever stands in front of the piece also stands in front of the part.
      piece: { sort: (piece.sort ?? 0) - up - (i + 1) / 8, ...part },
      x: x + dx,
      y: y - up,
      name: `${name}_${partName ?? kindOf(part)}`,
    }))
    return [{ piece, x, y, name, given }, ...parts]
  })
}

export function thingsOf(place: Place): Thing[] {
  const fullName = namerOf(place)
  const standing = standingIn(place)
  const rooms = (place.rooms ?? []).map((r): Box => [r.x, r.y, r.w, r.h])
  const sills = (place.doorways ?? []).map((d): Box => [d.x, d.y - WALL - CAP, DOOR_W, CAP])
  const things = [
    ...(place.shell ? cutOut('furnished', [...rooms, ...sills], 'background', FLOOR, finished) : []),
    ...standing.filter(({ piece }) => !isFlat(piece)).flatMap((each) => thingsOfPiece(each, place, fullName)),
    ...(place.foreground
      ? []
      : cutOut('cover', [...lowerWalls(place), ...overhead(place, standing)], 'foreground', OVERHEAD)),
  ]
  return things.map((thing, i) => ({ ...thing, object: { id: i + 1, ...thing.object } }))
}

/** Returns the areas that look different at night, as objects that the scene fades in when it gets dark. */
export function nightsOf({ pieces, rooms = [], shell }: Place): Thing[] {
  // Boxes that overlap are joined, or the area that they share would be drawn twice.
  const boxes = (placed: Placed[]) =>
    joined(placed.flatMap(([piece, x, y]) => (piece.night ? [sunnyBox(piece, x, y, rooms)] : [])))
  return [
    ...cutOut('night', boxes(pieces), 'night', FLOOR + 0.5, shell && finished),
    ...cutOut('shell_night', boxes(shell?.pieces ?? []), 'shellNight', FLOOR - 0.5),
  ]
}

/** The frames that are shipped besides the first. */
export function framesOf({ loop, frames = 1, states = {} }: Piece): number[] {
  const all = loop ? Array.from({ length: frames }, (_, i) => i) : Object.values(states).flat()
  return [...new Set(all)].filter((frame) => frame > 0).sort((a, b) => a - b)
}

function thingsOfPiece({ piece, x, y, name }: Standing, place: Place, fullName: Namer): Thing[] {
  const moving = motionOf(piece)
  // In a home sold as a shell, pieces appear when it is finished. Exceptions: appliances, which appear
  // as soon as their room has them, and the front door, which is always there.
  const fitted = place.shell && !piece.objectFields?.requires_appliance && !exitOf(piece)
  const objectFields: Partial<MapObject> = { ...(fitted && finished), ...piece.objectFields }
  const isAskedFor = moving.animationStates || objectFields.class || piece.named
  const size = { x, y, width: piece.w, height: piece.h }
  const object: MapObject = {
    ...size,
    file: fileOf(piece),
    ...(isAskedFor && { name: fullName(name, x, y - 1) }),
    ...moving,
    ...(piece.sort ? { delta: -piece.sort } : {}),
    ...objectFields,
  }
  const front: Thing = { piece, front: true, object: { ...size, file: fileOf(piece, 0, true), ...objectFields } }
  return piece.front ? [{ piece, object }, front] : [{ piece, object }]
}

function motionOf(piece: Piece): Partial<MapObject> {
  const list = (frames: number[], duration: number): AnimationFrame[] =>
    frames.map((frame) => ({ file: fileOf(piece, frame), duration }))
  if (piece.loop) return { class: 'ambient', animation: list([0, ...framesOf(piece)], piece.loop) }
  if (!piece.states) return {}
  const states = Object.entries(piece.states).map(([name, frames]): [string, ObjectStateSpec] => [
    name,
    ONCE.includes(name) ? { frames: list(frames, FRAME), loop: false } : list(frames, 2 * FRAME),
  ])
  return { class: 'animated', animationStates: Object.fromEntries(states) }
}

/** Objects cut from a larger picture. They don't move and block no ground. */
function cutOut(name: string, boxes: Box[], from: Painting, depth: number, objectFields?: Partial<MapObject>): Thing[] {
  return boxes.map((box, i) => {
    const [x, top, width, height] = box
    const y = top + height
    return {
      cut: { box, from },
      object: { x, y, width, height, file: `${name}_${i}.png`, delta: depth - y, ...objectFields },
    }
  })
}

/** The walls at the lower end of rooms and above doors: they cover whoever stands close behind. */
function lowerWalls({ rooms = [], doorways = [], h }: Place): Box[] {
  const caps = rooms.flatMap((room): Box[] => {
    const y = room.y + room.h
    if (y >= h) return []
    const gaps = rooms.filter((other) => other !== room && other.y <= y && other.y + other.h > y)
    const edges = [room.x, room.x + room.w, ...gaps.flatMap((gap) => [gap.x, gap.x + gap.w])]
      .filter((x) => x >= room.x && x <= room.x + room.w)
      .sort((a, b) => a - b)
    return edges.flatMap((x, i): Box[] => {
      const to = edges[i + 1] ?? x
      const isGap = gaps.some((gap) => x >= gap.x && x < gap.x + gap.w)
      return to > x && !isGap ? [[x, y, to - x, Math.min(CAP, h - y)]] : []
    })
  })
  return [...caps, ...doorways.map((d): Box => [d.x - 5, d.y - WALL - CAP, DOOR_W + 10, WALL + CAP - DOOR_H])]
}

function overhead({ w, h }: Place, standing: Standing[]): Box[] {
  return standing
    .filter(({ piece }) => piece.layer === 'over')
    .map(({ piece, x, y }) => {
      const [left, top] = [Math.max(0, x), Math.max(0, y - piece.h)]
      return [left, top, Math.min(w, x + piece.w) - left, Math.min(h, y) - top]
    })
}
