/** The numbers of a place: its objects, the blocked ground and every named point. Nothing is drawn here. */
import { distanceToShape } from '@/game/scene/map/collision-shapes'
import type {
  AnimationFrame,
  CollisionShape,
  FurnitureMap,
  InteractionPoint,
  MapData,
  MapObject,
  MapPose,
  MapRect,
  ObjectStateSpec,
} from '@/game/scene/map/map-data'
import { parseRoomPartition, roomAtPoint, roomQualifiedName } from '@/game/scene/map/room-partition'
import { areaAt, buildWalkGrid, cellCentre, isInAnyShape } from '@/game/scene/map/walk-grid'
import { ramps } from '../tools/palette'
import { WALL } from './materials'
import type { Box, Capability, Doorway, Piece, Place, Placed, Room, Spot } from './place'

export const CAP = 16 // thickness of a wall seen from above
export const DOOR_W = 40
export const DOOR_H = 72
export const OVERHEAD = 9999 // the depth of what covers everybody

/** A picture of a place that stands by itself. */
export interface Thing {
  object: MapObject
  piece?: Piece
  front?: boolean // the part of the piece that covers whoever uses it
  cut?: Box // from the foreground or the furnished rooms
}

export interface Layout {
  flat: Placed[] // painted into the background or the foreground
  things: Thing[]
  data: MapData
  furniture?: FurnitureMap
}

const FRAME = 100 // ms
const ONCE = ['opening', 'closing']
const rect = ([x, y, width, height]: Box): MapRect => ({ x, y, width, height })
export const isIn = (r: { x: number; y: number; w: number; h: number }, x: number, y: number): boolean =>
  x >= r.x && y >= r.y && x < r.x + r.w && y < r.y + r.h

// ---- names --------------------------------------------------------------------------------------------------

const slug = (name: string): string => name.toLowerCase().replace(/[^a-z0-9]+/g, '_')
const looks = new Set([...Object.keys(ramps), 'up', 'down', 'left', 'right'])

/** What a piece is, without how it looks: "chair-down-red" is a chair. */
const kindOf = (piece: Piece): string =>
  slug(
    piece.name
      .split('-')
      .filter((word) => !looks.has(word) && !/^\d+$/.test(word))
      .join('-'),
  )

/** chair_0, chair_1 … */
function counter(): (base: string) => string {
  const next = new Map<string, number>()
  return (base) => {
    const n = next.get(base) ?? 0
    next.set(base, n + 1)
    return `${base}_${n}`
  }
}

// ---- pictures -----------------------------------------------------------------------------------------------

export const fileOf = (piece: Piece, frame = 0, front = false): string =>
  `${slug(piece.name)}${front ? '_front' : ''}${frame ? `_${frame}` : ''}.png`

/** The frames that are shipped besides the first. */
export const framesOf = ({ loop, frames = 1, states = {} }: Piece): number[] => {
  const all = loop ? Array.from({ length: frames }, (_, i) => i) : Object.values(states).flat()
  return [...new Set(all)].filter((frame) => frame > 0).sort((a, b) => a - b)
}

function motion(piece: Piece): Partial<MapObject> {
  const list = (frames: number[], duration = FRAME): AnimationFrame[] =>
    frames.map((frame) => ({ file: fileOf(piece, frame), duration }))
  if (piece.loop) return { class: 'ambient', animation: list([0, ...framesOf(piece)], piece.loop) }
  if (!piece.states) return {}
  const states = Object.entries(piece.states).map(([name, frames]): [string, ObjectStateSpec] => [
    name,
    ONCE.includes(name) ? { frames: list(frames), loop: false } : list(frames, 2 * FRAME),
  ])
  return { class: 'animated', animationStates: Object.fromEntries(states) }
}

// ---- pieces -------------------------------------------------------------------------------------------------

interface Standing {
  piece: Piece
  x: number
  y: number
  name: string // of its moving picture
  given?: string // by the place
}

function expand(place: Place): Standing[] {
  const count = counter()
  const doors = (place.doorways ?? []).flatMap((d): Placed[] => (d.leaf ? [[d.leaf, d.x, d.y, `${d.name}_door`]] : []))
  return [...place.pieces, ...doors].flatMap(([piece, x, y, given]): Standing[] => {
    const name = given ?? count(kindOf(piece))
    const parts = (piece.parts ?? []).map(([part, dx, up, called]): Standing => ({
      piece: part,
      x: x + dx,
      y: y - up,
      name: `${name}_${called ?? kindOf(part)}`,
    }))
    return [{ piece, x, y, name, given }, ...parts]
  })
}

const layerOf = (piece: Piece): string => piece.layer ?? 'object'

function thingsOf({ piece, x, y, name }: Standing, home: boolean): Thing[] {
  const moving = motion(piece)
  const record: Partial<MapObject> = home ? { fitout_stage: 'finished', ...piece.record } : { ...piece.record }
  const named = moving.animationStates || record.class ? { name } : {}
  const size = { x, y, width: piece.w, height: piece.h }
  const deep = piece.sort ? { delta: -piece.sort } : {}
  const things: Thing[] = [{ piece, object: { ...size, file: fileOf(piece), ...named, ...moving, ...deep, ...record } }]
  if (piece.front) things.push({ piece, front: true, object: { ...size, file: fileOf(piece, 0, true), ...record } })
  return things
}

// ---- what covers people -------------------------------------------------------------------------------------

/** The lower walls of rooms and the walls above doors. */
function covers({ rooms = [], doorways = [], w, h }: Place): Box[] {
  const caps = rooms.flatMap((r): Box[] => {
    const [y, cuts] = [r.y + r.h, rooms.filter((o) => o !== r && o.y <= r.y + r.h && o.y + o.h > r.y + r.h)]
    if (y >= h) return []
    const edges = [r.x, r.x + r.w, ...cuts.flatMap((o) => [o.x, o.x + o.w])]
      .filter((x) => x >= r.x && x <= r.x + r.w)
      .sort((a, b) => a - b)
    return edges.flatMap((x, i): Box[] => {
      const to = edges[i + 1] ?? x
      return to > x && !cuts.some((o) => x >= o.x && x < o.x + o.w) ? [[x, y, to - x, Math.min(CAP, h - y)]] : []
    })
  })
  return [...caps, ...doorways.map((d): Box => [d.x - 5, d.y - WALL - CAP, DOOR_W + 10, WALL + CAP - DOOR_H])].filter(
    ([x, y, bw, bh]) => x + bw > 0 && y + bh > 0 && x < w,
  )
}

/** Pictures cut from a larger one; they neither move nor stand in anybody's way. */
const cutThings = (name: string, cuts: Box[], depth: number, record: Partial<MapObject> = {}): Thing[] =>
  cuts.map((cut, i) => {
    const [x, y, width, height] = cut
    const foot = y + height
    return { cut, object: { x, y: foot, width, height, file: `${name}_${i}.png`, delta: depth - foot, ...record } }
  })

/** Everything of a place that ships as a picture of its own; cheap enough to ask for the names alone. */
export function picturesOf(place: Place): { flat: Placed[]; standing: Standing[]; things: Thing[] } {
  const standing = expand(place)
  const flat = standing.filter(({ piece }) => layerOf(piece) !== 'object')
  const things = standing
    .filter(({ piece }) => layerOf(piece) === 'object')
    .flatMap((each) => thingsOf(each, !!place.shell))
  if (place.shell) {
    const rooms = (place.rooms ?? []).map((r): Box => [r.x, r.y, r.w, r.h])
    things.unshift(...cutThings('furnished', rooms, 1, { fitout_stage: 'finished' }))
  }
  if (!place.foreground) {
    const over = flat.filter(({ piece }) => piece.layer === 'over')
    const hanging = over.map(({ piece, x, y }): Box => {
      const [left, top] = [Math.max(0, x), Math.max(0, y - piece.h)]
      return [left, top, Math.min(place.w, x + piece.w) - left, Math.min(place.h, y) - top]
    })
    things.push(...cutThings('cover', [...covers(place), ...hanging], OVERHEAD))
  }
  return { flat: flat.map(({ piece, x, y }): Placed => [piece, x, y]), standing, things }
}

// ---- blocked ground -----------------------------------------------------------------------------------------

export const wallHigh = (r: Room): number => (r.wall ? (r.high ?? WALL) : 0)

/** What none of the boxes covers, as few rectangles as simple merging gives. */
export function rest(width: number, height: number, free: Box[]): Box[] {
  const cuts = (pick: (r: Box) => number[], end: number): number[] =>
    [...new Set([0, end, ...free.flatMap(pick)])].filter((v) => v >= 0 && v <= end).sort((a, b) => a - b)
  const xs = cuts(([x, , w]) => [x, x + w], width)
  const ys = cuts(([, y, , h]) => [y, y + h], height)
  const out: Box[] = []
  for (let j = 0; j + 1 < ys.length; j++)
    for (let i = 0; i + 1 < xs.length; i++) {
      const [x, y, x1, y1] = [xs[i]!, ys[j]!, xs[i + 1]!, ys[j + 1]!]
      if (free.some(([bx, by, w, h]) => isIn({ x: bx, y: by, w, h }, x, y))) continue
      const left = out.find((r) => r[0] + r[2] === x && r[1] === y && r[3] === y1 - y)
      if (left) left[2] += x1 - x
      else out.push([x, y, x1 - x, y1 - y])
    }
  return out.filter((r) => {
    const above = out.find((o) => o !== r && o[0] === r[0] && o[2] === r[2] && o[1] + o[3] === r[1] && o[3] > 0)
    if (above) {
      above[3] += r[3]
      r[3] = 0
    }
    return !above
  })
}

/** Everything that is neither floor nor doorway. */
function walls({ w, h, rooms = [], doorways = [] }: Place): Box[] {
  if (!rooms.length) return []
  return rest(w, h, [
    ...rooms.map((r): Box => [r.x, r.y + wallHigh(r), r.w, r.h - wallHigh(r)]),
    ...doorways.map((d): Box => [d.x, d.y - WALL - CAP, DOOR_W, WALL + CAP]),
  ])
}

// ---- points -------------------------------------------------------------------------------------------------

const byDefault: Record<Spot['does'], Capability[]> = { sit: ['rest'], sleep: ['sleep', 'rest'], use: [], exit: [] }
const TABLE_REACH = 34

/** Both sides of a doorway: in front of the door, and behind the wall. */
const sidesOf = (d: Doorway): [x: number, y: number][] => [
  [d.x + DOOR_W / 2, d.y + 4],
  [d.x + DOOR_W / 2, d.y - WALL - CAP - 4],
]

export function layOut(place: Place): Layout {
  const { w, h, doorways = [] } = place
  const { flat, standing, things } = picturesOf(place)
  const apart = Object.entries(place.apart ?? {})
  const rooms: InteractionPoint[] = apart.length
    ? [
        ...rest(
          w,
          h,
          apart.flatMap(([, boxes]) => boxes),
        ).map((box) => ({ name: 'main', box })),
        ...apart.flatMap(([name, boxes]) => boxes.map((box) => ({ name, box }))),
      ].map(({ name, box }) => ({ class: 'room', name, ...rect(box) }))
    : []
  const partition = parseRoomPartition(rooms)
  const called = (name: string, x: number, y: number): string =>
    roomQualifiedName(roomAtPoint(partition, Math.min(w - 1, Math.max(0, x)), Math.min(h - 1, Math.max(0, y))), name)

  const collisions: CollisionShape[] = [...(place.blocked ?? []), ...walls(place)].map(rect)
  const tables: { name: string; box: MapRect }[] = []
  for (const { piece, x, y, name } of standing) {
    if (piece.shore) collisions.push({ polygon: piece.shore.map(([dx, dy]) => ({ x: x + dx, y: y - piece.h + dy })) })
    if (!piece.foot) continue
    const [left, wide, deep] = piece.foot
    const box = { x: x + left, y: y - deep, width: wide, height: deep }
    collisions.push(box)
    if (piece.table) tables.push({ name, box })
  }
  for (const { object } of things) if (object.name) object.name = called(object.name, object.x, object.y - 1)

  const points: InteractionPoint[] = []
  const poses: MapPose[] = [...(place.poses ?? [])]
  const count = counter()
  for (const { piece, x, y, name, given } of standing)
    for (const spot of piece.spots ?? []) {
      const [px, py] = [x + spot.x, y - spot.up]
      if (spot.does === 'exit') {
        if (spot.as) points.push({ class: 'transition', name: spot.as, x: px, y: py })
        continue
      }
      const one = piece.spots!.filter((each) => each.does !== 'exit').length === 1
      const capabilities = spot.can ?? byDefault[spot.does]
      const table = capabilities.includes('eat')
        ? tables
            .map((each) => ({ ...each, far: distanceToShape(each.box, px, py) }))
            .filter(({ far }) => far < TABLE_REACH)
            .sort((a, b) => a.far - b.far)[0]
        : undefined
      poses.push({
        class: 'pose',
        name: called(given ? (one ? given : count(given)) : count(spot.as ?? kindOf(piece)), px, py),
        x: px,
        y: py,
        direction: spot.face,
        capabilities,
        ...(table && { group: called(table.name, table.box.x, table.box.y), group_kind: 'table' }),
        ...(spot.anim && {
          anim: Object.fromEntries(
            Object.entries(spot.anim).map(([role, part]) => [role, called(part ? `${name}_${part}` : name, x, y - 1)]),
          ),
        }),
        ...spot.pose,
      })
    }

  const throughWalls = doorways.map((d) => ({
    name: d.name,
    sides: sidesOf(d),
    object: d.leaf && called(`${d.name}_door`, d.x, d.y - 1),
  }))
  const gates = (place.gates ?? []).map(({ name, door, sides }) => {
    const { x, y } = standing.find((each) => each.name === door)!
    return { name, sides, object: called(door, x, y - 1) }
  })
  for (const { name, sides, object } of [...throughWalls, ...gates]) {
    const names = sides.map(([x, y], i) => called(`${name}_${'ab'[i]}`, x, y))
    sides.forEach(([x, y], i) =>
      points.push({
        class: 'doorway',
        name: names[i]!,
        x,
        y,
        pair: names[1 - i]!,
        ...(object && { animated_obj: object }),
      }),
    )
  }
  for (const [name, [x, y]] of Object.entries(place.exits ?? {})) points.push({ class: 'transition', name, x, y })
  for (const [name, [x, y]] of Object.entries(place.targets ?? {})) points.push({ class: 'target', name, x, y })
  for (const [name, box] of Object.entries(place.areas ?? {})) points.push({ class: 'field_area', name, ...rect(box) })
  const spawns = Object.values(place.spawn).map(([x, y]): InteractionPoint => ({ class: 'spawn', x, y }))

  const interactions = [...rooms, ...spawns, ...points, ...stepsBeside(place, poses, collisions), ...poses]
  things.forEach(({ object }, id) => {
    object.id = id + 1
  })
  const data: MapData = {
    objects: things.map(({ object }) => object),
    interactions,
    collisions,
    layers: { foreground: !!place.foreground },
  }
  return { flat, things, data, furniture: place.furniture ?? furnitureOf(place, interactions) }
}

const STEP = 68 // px from a seat to the ground beside it

/** Whoever sits or lies on something steps there from the ground beside it, and back. */
function stepsBeside(place: Place, poses: MapPose[], collisions: CollisionShape[]): InteractionPoint[] {
  const [sx, sy] = place.spawn.main!
  const blocked = isInAnyShape(collisions)
  const grid = buildWalkGrid(place.w, place.h, blocked)
  const home = areaAt(grid, sx, sy)
  const isGround = (x: number, y: number) => areaAt(grid, x, y) === home && !blocked(x, y)
  const taken: { x: number; y: number }[] = poses.filter(({ x, y }) => isGround(x, y))
  return poses.flatMap((pose): InteractionPoint[] => {
    if (pose.approach || isGround(pose.x, pose.y)) return []
    let best: { x: number; y: number; cost: number } | null = null
    const near = collisions.filter((box) => distanceToShape(box, pose.x, pose.y) < STEP + 12)
    const [column, row, reach] = [Math.floor(pose.x / 8), Math.floor(pose.y / 8), Math.ceil(STEP / 8)]
    for (let j = row - reach; j <= row + reach; j++)
      for (let i = column - reach; i <= column + reach; i++) {
        const [x, y] = [cellCentre(i), cellCentre(j)]
        const far = Math.hypot(x - pose.x, y - pose.y)
        if (far > STEP || areaAt(grid, x, y) !== home) continue
        const narrow = near.some((box) => distanceToShape(box, x, y) < 7) ? 14 : 0
        const crowded = taken.some((other) => Math.hypot(x - other.x, y - other.y) < 14) ? 18 : 0
        const cost = far + narrow + crowded
        if (!best || cost < best.cost) best = { x, y, cost }
      }
    if (!best) return []
    const { x, y } = best
    taken.push({ x, y })
    const name = `${pose.name}_side`
    pose.approach = name
    pose.departure = name
    return [{ class: 'target', name, x, y }]
  })
}

// ---- homes --------------------------------------------------------------------------------------------------

const HANGING = 48 // px of wall that pictures can hang on
const DOORMAT = 24

function furnitureOf(place: Place, points: InteractionPoint[]): FurnitureMap | undefined {
  if (!place.hang) return undefined
  const floorAreas: Record<string, MapRect[]> = {}
  for (const r of place.rooms ?? [])
    if (r.home) (floorAreas[r.home] ??= []).push(rect([r.x, r.y + wallHigh(r), r.w, r.h - wallHigh(r)]))
  const doors = points.filter((point) => point.class === 'doorway' || point.class === 'transition')
  return {
    width: place.w,
    height: place.h,
    floorAreas,
    wallAreas: place.hang.map(([room, x, y, w]) => ({
      room,
      bounds: rect([x, y - 64, w, HANGING]),
      depth: y + 0.1,
    })),
    walls: walls(place).map(rect),
    doors: doors.map(({ x, y }) => rect([x - DOORMAT / 2, y - DOORMAT / 2, DOORMAT, DOORMAT])),
  }
}
