/** Paints a place: its background, its foreground and the pictures of everything that stands in it. */
import { Canvas, type Material } from '../tools/canvas'
import { ramps, shade } from '../tools/palette'
import { CAP, DOOR_H, DOOR_W, fileOf, framesOf, isIn, layOut, wallHigh, type Layout } from './layout'
import { chance, WALL } from './materials'
import { capColour } from './pieces/walls'
import type { Doorway, Piece, Place, Placed, Room } from './place'

export interface Composed extends Layout {
  background: Canvas
  foreground: Canvas
  pictures: Map<string, Canvas> // by file
}

export function compose(place: Place): Composed {
  const layout = layOut(place)
  const standing = layout.things.flatMap(({ piece, front, object }): Placed[] =>
    piece && !front ? [[piece, object.x, object.y]] : [],
  )
  const furnished = paintGround(place, [...layout.flat, ...standing])
  const { shell } = place
  const bareRooms = place.rooms?.map((room) => ({
    ...room,
    floor: shell?.floor ?? room.floor,
    wall: room.wall && shell?.wall,
  }))
  const ground = shell ? paintGround({ ...place, rooms: bareRooms }, shell.pieces) : furnished

  const pictures = new Map<string, Canvas>()
  for (const { piece, front, cut, object } of layout.things) {
    if (cut) {
      const from = object.delta! + object.y > 1 ? furnished.foreground : furnished.background
      const picture = new Canvas(cut[2], cut[3])
      picture.draw(from, -cut[0], -cut[1])
      pictures.set(object.file, picture)
    }
    if (!piece) continue
    for (const frame of front ? [0] : [0, ...framesOf(piece)])
      keep(pictures, fileOf(piece, frame, front), paint(piece, frame, front ? piece.front! : piece.draw))
  }
  return { ...layout, background: ground.background, foreground: furnished.foreground, pictures }
}

/** Pieces of one name share one picture, so they have to look the same. */
function keep(pictures: Map<string, Canvas>, file: string, picture: Canvas): void {
  const old = pictures.get(file)
  if (old && !(old.w === picture.w && old.data.every((colour, i) => colour === picture.data[i])))
    throw new Error(`two different pieces are called "${file}"`)
  pictures.set(file, picture)
}

export function paint(piece: Piece, frame = 0, draw = piece.draw): Canvas {
  const c = new Canvas(piece.w, piece.h)
  draw.call(piece, c, frame)
  if (!piece.bare) c.outline()
  return c
}

// ---- ground -------------------------------------------------------------------------------------------------

/** Everything that lies flat or hangs on a wall, and the shadows of what stands on it. */
function paintGround(place: Place, pieces: Placed[]): { background: Canvas; foreground: Canvas } {
  const background = new Canvas(place.w, place.h)
  const foreground = new Canvas(place.w, place.h)
  const { rooms = [], doorways = [] } = place
  for (const [what, x, y, w, h] of place.ground ?? []) background.rect(x, y, w, h, what)
  if (rooms.length) drawRooms(background, foreground, rooms, doorways)
  const on = (layer: string) => pieces.filter(([piece]) => (piece.layer ?? 'object') === layer)
  for (const [piece, x, y] of on('floor')) background.draw(paint(piece), x, y - piece.h)
  for (const [piece, x, y] of on('wall')) {
    castShadow(background, piece, x, y, rooms)
    background.draw(paint(piece), x, y - piece.h)
  }
  for (const [piece, x, y] of on('over')) foreground.draw(paint(piece), x, y - piece.h)
  for (const [piece, x, y] of on('wall')) if (piece.light) daylight(background, piece, x, y, rooms)
  for (const [piece, x, y] of on('object')) castShadow(background, piece, x, y, rooms)
  return { background, foreground }
}

/** The ground near a piece's foot goes one step darker, to the lower right, with a half step at the rim. */
function castShadow(c: Canvas, piece: Piece, x: number, y: number, rooms: Room[]): void {
  if (!piece.foot || piece.shadow === 'none') return
  const [left, w, deep] = piece.foot
  const reach = Math.min(9, 3 + Math.floor(piece.h / 16))
  const dark = new Set<number>()
  const put = (px: number, py: number, steps: number): void => {
    const key = py * c.w + px
    if (dark.has(key) || (rooms.length && !rooms.some((r) => isIn(r, px, py)))) return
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
  const room = rooms.find((r) => r.wall && isIn(r, x, y - 1))
  if (!room) return
  const pane = Math.round((piece.w - 26) / 2)
  for (const [row, high] of [
    [14, 26],
    [43, 22],
  ] as const)
    for (const side of [0, 1]) {
      const left = x + 10 + side * (pane + 4) + row
      c.slant(room.y + wallHigh(room) + row, high, [left, left + pane], [left + high, left + high + pane], (i, j) =>
        isIn(room, i, j) ? shade(c.get(i, j), 1) : 0,
      )
    }
}

// ---- rooms --------------------------------------------------------------------------------------------------

function drawRooms(back: Canvas, front: Canvas, rooms: Room[], doorways: Doorway[]): void {
  for (const r of rooms) {
    back.rect(r.x, r.y, r.w, r.h, r.floor)
    const high = wallHigh(r)
    // A lower wall loses a strip below its upper moulding.
    if (r.wall)
      back.rect(r.x, r.y, r.w, high, (x, y) => r.wall!(x - r.x, y - r.y < 6 ? y - r.y : y - r.y + WALL - high))
  }
  // Light comes from the upper left: the back wall and the left wall shade the floor, the right wall's corner is dim.
  for (const r of rooms) {
    if (!r.wall) continue
    const high = wallHigh(r)
    const floor = r.y + high
    const open = (x: number): boolean => rooms.some((o) => o !== r && isIn(o, x, floor + 40))
    back.shift(r.x, floor, r.w, 3, -1)
    back.shift(r.x, floor + 3, r.w, 4, -0.5)
    if (!open(r.x - 1)) {
      back.shift(r.x, floor + 7, 3, r.h - high - 7, -1)
      back.shift(r.x + 3, floor + 7, 4, r.h - high - 7, -0.5)
      back.shift(r.x, r.y, 4, high, -0.5)
    }
    if (!open(r.x + r.w)) back.shift(r.x + r.w - 2, r.y, 2, high, -0.5)
    // Where a wall ends in the middle of a room, its corner shows.
    for (const [outside, edge, line] of [
      [r.x - 1, r.x, r.x],
      [r.x + r.w, r.x + r.w - 4, r.x + r.w - 1],
    ] as const) {
      if (!rooms.some((o) => o !== r && isIn(o, outside, r.y + high - 1) && o.y + wallHigh(o) < r.y + high)) continue
      back.rect(edge, r.y, 4, high, ramps.cream(4))
      back.rect(line, r.y, 1, high, ramps.cream(0))
    }
  }
  const isCap = new Uint8Array(back.w * back.h).fill(1)
  for (const r of rooms)
    for (let y = Math.max(0, r.y); y < Math.min(back.h, r.y + r.h); y++)
      isCap.fill(0, y * back.w + Math.max(0, r.x), y * back.w + Math.min(back.w, r.x + r.w))
  const at = (x: number, y: number): boolean =>
    x < 0 || y < 0 || x >= back.w || y >= back.h || isCap[y * back.w + x] === 1
  // Seen from above a wall is a plain band: dark line, lit edge towards the light, shaded edge away from it.
  const near = (x: number, y: number, d: number): boolean => !at(x, y + d) || !at(x + d, y) || !at(x + d, y + d)
  const top: Material = (x, y) => {
    if (near(x, y, 1) || near(x, y, -1) || !at(x - 1, y + 1) || !at(x + 1, y - 1)) return capColour(0)
    if (near(x, y, -2)) return capColour(4.5)
    if (near(x, y, 2)) return capColour(2)
    return capColour(3)
  }
  for (let y = 0; y < back.h; y++)
    for (let x = 0; x < back.w; x++)
      if (at(x, y)) {
        back.dot(x, y, top)
        // The wall at the lower end of a floor covers the feet of whoever stands close to it.
        if (!at(x, y - CAP) || !at(x, y - 4)) front.dot(x, y, top)
      }
  for (const d of doorways) drawDoorway(back, front, d)
}

function drawDoorway(back: Canvas, front: Canvas, { x, y, floor }: Doorway): void {
  back.rect(x, y - DOOR_H, DOOR_W, DOOR_H, floor)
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
