// Turns the description of a place into its pictures, its objects, the blocked ground and the named points.
import { Canvas, type Material } from '../tools/canvas'
import { chance, WALL } from './materials'
import { makeRamp, ramps, shade } from '../tools/palette'
import type { Doorway, Piece, Place, Placed, Room, Spot } from './place'

export interface PlacedObject {
  name: string
  picture: string
  x: number
  y: number
  foot: number
  frames: number
}
export interface Point {
  x: number
  y: number
  face?: Spot['face']
  does?: Spot['does']
}
export interface Composed {
  background: Canvas
  foreground: Canvas
  pictures: Map<string, Canvas> // frames side by side
  objects: PlacedObject[]
  blocked: [x: number, y: number, w: number, h: number][]
  points: Record<string, Point>
}

export const DOOR_W = 40
export const DOOR_H = 72
const CAP = 16 // thickness of a wall seen from above

export function compose(place: Place): Composed {
  const background = new Canvas(place.w, place.h)
  const foreground = new Canvas(place.w, place.h)
  const { rooms = [], doorways = [] } = place
  for (const [what, x, y, w, h] of place.ground ?? []) background.rect(x, y, w, h, what)
  if (rooms.length) drawRooms(background, foreground, rooms, doorways)

  const result: Composed = { background, foreground, pictures: new Map(), objects: [], blocked: [], points: {} }
  const pieces: Placed[] = [
    ...place.pieces,
    ...doorways.flatMap((d): Placed[] => (d.leaf ? [[d.leaf, d.x, d.y, d.name]] : [])),
  ].flatMap(([piece, x, y, name]): Placed[] => [
    [piece, x, y, name],
    ...(piece.parts ?? []).map(([part, dx, up, partName]): Placed => [part, x + dx, y - up, partName]),
  ])
  const flat = (layer: string) => pieces.filter(([p]) => (p.layer ?? 'object') === layer)
  for (const [piece, x, y] of flat('floor')) background.draw(paint(piece), x, y - piece.h)
  for (const [piece, x, y] of flat('wall')) {
    castShadow(background, piece, x, y)
    background.draw(paint(piece), x, y - piece.h)
  }
  for (const [piece, x, y] of flat('over')) foreground.draw(paint(piece), x, y - piece.h)
  for (const [piece, x, y] of flat('wall')) if (piece.light) daylight(background, piece, x, y, rooms)
  for (const [piece, x, y] of flat('object')) castShadow(background, piece, x, y)

  const used = new Map<string, number>()
  for (const [piece, x, y, called = piece.name] of pieces) {
    const count = (used.get(called) ?? 0) + 1
    used.set(called, count)
    const name = count > 1 ? `${called} ${count}` : called
    if ((piece.layer ?? 'object') === 'object') {
      const foot = y - (piece.sort ?? 0)
      const frames = piece.frames ?? 1
      keep(result.pictures, piece.name, strip(piece, piece.draw))
      result.objects.push({ name, picture: piece.name, x, y, foot, frames })
      if (piece.front) {
        keep(result.pictures, `${piece.name}-front`, strip(piece, piece.front))
        result.objects.push({ name: `${name}-front`, picture: `${piece.name}-front`, x, y, foot: y, frames })
      }
    }
    if (piece.foot) {
      const [left, w, deep] = piece.foot
      result.blocked.push([x + left, y - deep, w, deep])
    }
    for (const spot of piece.spots ?? []) {
      let key = `${name} ${spot.does}`
      for (let n = 2; result.points[key]; n++) key = `${name} ${spot.does} ${n}`
      result.points[key] = { x: x + spot.x, y: y - spot.up, face: spot.face, does: spot.does }
    }
  }
  result.objects.sort((a, b) => a.foot - b.foot)
  for (const [name, [x, y]] of Object.entries(place.points ?? {})) result.points[name] = { x, y }
  result.blocked.push(...(place.blocked ?? []), ...(rooms.length ? walls(place, rooms, doorways) : []))
  return result
}

/** Pieces of one name share one picture, so they have to look the same. */
function keep(pictures: Map<string, Canvas>, name: string, picture: Canvas): void {
  const old = pictures.get(name)
  if (old && !old.data.every((colour, i) => colour === picture.data[i]))
    throw new Error(`two different pieces are called "${name}"`)
  pictures.set(name, picture)
}

export function paint(piece: Piece, frame = 0, draw = piece.draw): Canvas {
  const c = new Canvas(piece.w, piece.h)
  draw.call(piece, c, frame)
  if (!piece.bare) c.outline()
  return c
}

function strip(piece: Piece, draw: Piece['draw']): Canvas {
  const frames = piece.frames ?? 1
  const all = new Canvas(piece.w * frames, piece.h)
  for (let f = 0; f < frames; f++) all.draw(paint(piece, f, draw), f * piece.w, 0)
  return all
}

/** The ground near a piece's foot goes one step darker, to the lower right, with a half step at the rim. */
function castShadow(c: Canvas, piece: Piece, x: number, y: number): void {
  if (!piece.foot || piece.shadow === 'none') return
  const [left, w, deep] = piece.foot
  const reach = Math.min(9, 3 + Math.floor(piece.h / 16))
  const dark = new Set<number>()
  const put = (px: number, py: number, steps: number): void => {
    const key = py * c.w + px
    if (dark.has(key)) return
    dark.add(key)
    c.dot(px, py, shade(c.get(px, py), steps))
  }
  const spread = (grow: number, steps: number): void => {
    const x0 = x + left - grow
    const y0 = y - deep - grow
    const sw = w + reach + 2 * grow
    const sh = deep + 3 + 2 * grow
    for (let j = 0; j < sh; j++)
      for (let i = 0; i < sw; i++) {
        if (piece.shadow === 'round') {
          const dx = (i + 0.5) / sw - 0.5
          const dy = (j + 0.5) / sh - 0.5
          if (dx * dx + dy * dy > 0.25) continue
        } else if (Math.min(i, sw - 1 - i) + Math.min(j, sh - 1 - j) < 2 || i - j > sw - reach) continue
        put(x0 + i, y0 + j, steps)
      }
  }
  if (piece.shadow === 'crown') {
    // Dappled shade of a tree: an oval round the trunk with a leafy rim.
    const [rx, ry] = [piece.w * 0.42, piece.w * 0.17]
    const [cx, cy] = [x + piece.w / 2 + 7, y - 5]
    for (let j = -Math.ceil(ry); j <= ry; j++)
      for (let i = -Math.ceil(rx); i <= rx; i++) {
        const rim = chance(Math.floor((cx + i + (j & 2)) / 4), Math.floor((cy + j) / 2), 71) * 0.3
        if ((i / rx) ** 2 + (j / ry) ** 2 < 1 - rim) put(Math.round(cx + i), Math.round(cy + j), -1)
      }
    return
  }
  spread(0, -1)
  spread(1, -0.5)
}

/** Two window panes of sun on the floor, slanting to the lower right. */
function daylight(c: Canvas, piece: Piece, x: number, y: number, rooms: Room[]): void {
  const room = rooms.find((r) => r.wall && inside(r, x, y - 1))
  if (!room) return
  const pane = Math.round((piece.w - 26) / 2)
  for (const [row, high] of [
    [14, 26],
    [43, 22],
  ] as const)
    for (const side of [0, 1]) {
      const left = x + 10 + side * (pane + 4) + row
      c.slant(room.y + WALL + row, high, [left, left + pane], [left + high, left + high + pane], (i, j) =>
        shade(c.get(i, j), 1),
      )
    }
}

// ---- rooms --------------------------------------------------------------------------------------------------

const inside = (r: { x: number; y: number; w: number; h: number }, x: number, y: number): boolean =>
  x >= r.x && y >= r.y && x < r.x + r.w && y < r.y + r.h

function drawRooms(back: Canvas, front: Canvas, rooms: Room[], doorways: Doorway[]): void {
  for (const r of rooms) {
    back.rect(r.x, r.y, r.w, r.h, r.floor)
    if (r.wall) back.rect(r.x, r.y, r.w, WALL, (x, y) => r.wall!(x - r.x, y - r.y))
  }
  // Light comes from the upper left: the back wall and the left wall shade the floor, the right wall's corner is dim.
  for (const r of rooms) {
    if (!r.wall) continue
    const floor = r.y + WALL
    const open = (x: number): boolean => rooms.some((o) => o !== r && inside(o, x, floor + 40))
    back.shift(r.x, floor, r.w, 3, -1)
    back.shift(r.x, floor + 3, r.w, 4, -0.5)
    if (!open(r.x - 1)) {
      back.shift(r.x, floor + 7, 3, r.h - WALL - 7, -1)
      back.shift(r.x + 3, floor + 7, 4, r.h - WALL - 7, -0.5)
      back.shift(r.x, r.y, 4, WALL, -0.5)
    }
    if (!open(r.x + r.w)) back.shift(r.x + r.w - 2, r.y, 2, WALL, -0.5)
  }
  const cap = (x: number, y: number): boolean => !rooms.some((r) => inside(r, x, y))
  const isCap = new Uint8Array(back.w * back.h)
  for (let y = 0; y < back.h; y++) for (let x = 0; x < back.w; x++) isCap[y * back.w + x] = cap(x, y) ? 1 : 0
  const at = (x: number, y: number): boolean =>
    x < 0 || y < 0 || x >= back.w || y >= back.h || isCap[y * back.w + x] === 1
  // Seen from above a wall is a plain band: dark line, lit edge towards the light, shaded edge away from it.
  const near = (x: number, y: number, d: number): boolean => !at(x, y + d) || !at(x + d, y) || !at(x + d, y + d)
  const top: Material = (x, y) => {
    if (near(x, y, 1) || near(x, y, -1) || !at(x - 1, y + 1) || !at(x + 1, y - 1)) return CAP_COLOUR(0)
    if (near(x, y, -2)) return CAP_COLOUR(4.5)
    if (near(x, y, 2)) return CAP_COLOUR(2)
    return CAP_COLOUR(3)
  }
  for (let y = 0; y < back.h; y++)
    for (let x = 0; x < back.w; x++)
      if (at(x, y)) {
        back.dot(x, y, top)
        // The wall at the lower end of a floor covers the feet of whoever stands close to it.
        if (!at(x, y - CAP) || !at(x, y - 4)) front.dot(x, y, top)
      }
  for (const d of doorways) {
    const { x, y } = d
    back.rect(x, y - DOOR_H, DOOR_W, DOOR_H, d.floor)
    back.shift(x, y - DOOR_H, DOOR_W, 10, -1)
    back.shift(x, y - DOOR_H, 5, DOOR_H, -1)
    const trim = ramps.cream
    for (const [fx, fw] of [
      [x - 5, 5],
      [x + DOOR_W, 5],
    ] as const) {
      back.rect(fx, y - DOOR_H - 5, fw, DOOR_H + 5, trim(4))
      back.rect(fx, y - DOOR_H - 5, 1, DOOR_H + 5, trim(1))
      back.rect(fx + 1, y - DOOR_H - 4, 1, DOOR_H + 4, trim(5))
      back.rect(fx + fw - 1, y - DOOR_H - 5, 1, DOOR_H + 5, trim(1))
    }
    back.rect(x - 5, y - DOOR_H - 5, DOOR_W + 10, 5, trim(4))
    back.rect(x - 5, y - DOOR_H - 5, DOOR_W + 10, 1, trim(1))
    back.rect(x - 4, y - DOOR_H - 4, DOOR_W + 8, 1, trim(5))
    back.rect(x, y - DOOR_H - 1, DOOR_W, 1, trim(1))
    front.rect(x - 5, y - WALL - CAP, DOOR_W + 10, WALL + CAP - DOOR_H, (i, j) => back.get(i, j))
  }
}

/** Everything that is neither floor nor doorway, as few rectangles as simple merging gives. */
function walls(place: Place, rooms: Room[], doorways: Doorway[]): [number, number, number, number][] {
  const free = [
    ...rooms.map((r) => ({
      x: r.x,
      y: r.wall ? r.y + WALL : r.y,
      w: r.w,
      h: r.y + r.h + 6 - (r.wall ? r.y + WALL : r.y),
    })),
    ...doorways.map((d) => ({ x: d.x, y: d.y - WALL - CAP, w: DOOR_W, h: WALL + CAP })),
  ]
  const cuts = (pick: (r: (typeof free)[0]) => number[], end: number): number[] =>
    [...new Set([0, end, ...free.flatMap(pick)])].filter((v) => v >= 0 && v <= end).sort((a, b) => a - b)
  const xs = cuts((r) => [r.x, r.x + r.w], place.w)
  const ys = cuts((r) => [r.y, r.y + r.h], place.h)
  const out: [number, number, number, number][] = []
  for (let j = 0; j + 1 < ys.length; j++)
    for (let i = 0; i + 1 < xs.length; i++) {
      const [x, y, x1, y1] = [xs[i]!, ys[j]!, xs[i + 1]!, ys[j + 1]!]
      if (free.some((r) => inside(r, x, y))) continue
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

/** Warm plum: darker than any furniture, so that rooms stand out like small stages. */
const CAP_COLOUR = makeRamp(['#1f1626', '#33273c', '#46374f', '#594862', '#6f5c76', '#88748c'])
