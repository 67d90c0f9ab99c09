/** Paints the floors, walls and doorways of a place with rooms. */
import type { Canvas, Material } from '../../tools/canvas'
import { ramps } from '../../tools/palette'
import { CAP, DOOR_H, DOOR_W, isIn, wallHigh } from '../layout/geometry'
import { WALL } from '../materials'
import { capColour } from '../pieces/walls'
import type { Doorway, Room } from '../place'

export function drawRooms(back: Canvas, front: Canvas, rooms: Room[], doorways: Doorway[]): void {
  for (const r of rooms) {
    back.rect(r.x, r.y, r.w, r.h, r.floor)
    const high = wallHigh(r)
    // On a low wall, the strip below the upper moulding is left out, so that moulding and skirting board stay whole.
    if (r.wall)
      back.rect(r.x, r.y, r.w, high, (x, y) => r.wall!(x - r.x, y - r.y < 6 ? y - r.y : y - r.y + WALL - high))
  }
  shadeCorners(back, rooms)
  drawCaps(back, front, rooms)
  for (const doorway of doorways) drawDoorway(back, front, doorway)
}

/** Light comes from the upper left: the back wall and the left wall shade the floor, and the right corner is darker. */
function shadeCorners(back: Canvas, rooms: Room[]): void {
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
    // Where a back wall ends beside open floor, its corner gets a pale edge.
    for (const [outside, edge, line] of [
      [r.x - 1, r.x, r.x],
      [r.x + r.w, r.x + r.w - 4, r.x + r.w - 1],
    ] as const) {
      if (!rooms.some((o) => o !== r && isIn(o, outside, r.y + high - 1) && o.y + wallHigh(o) < r.y + high)) continue
      back.rect(edge, r.y, 4, high, ramps.cream(4))
      back.rect(line, r.y, 1, high, ramps.cream(0))
    }
  }
}

/** Draws the tops of walls: everything that no room covers. */
function drawCaps(back: Canvas, front: Canvas, rooms: Room[]): void {
  const isCap = new Uint8Array(back.w * back.h).fill(1)
  for (const r of rooms)
    for (let y = Math.max(0, r.y); y < Math.min(back.h, r.y + r.h); y++)
      isCap.fill(0, y * back.w + Math.max(0, r.x), y * back.w + Math.min(back.w, r.x + r.w))
  const at = (x: number, y: number): boolean =>
    x < 0 || y < 0 || x >= back.w || y >= back.h || isCap[y * back.w + x] === 1
  // From above, a wall is a plain band: dark line, lit edge towards the light, shaded edge away from it.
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
}

/** Draws an opening with its frame in the front of a wall, and the gap above it in the wall's top. */
function drawDoorway(back: Canvas, front: Canvas, { x, y, floor }: Doorway): void {
  const [top, head] = [y - WALL - CAP, y - WALL]
  back.rect(x, top, DOOR_W, WALL + CAP, floor)
  back.shift(x, y - DOOR_H, DOOR_W, 10, -1)
  back.shift(x, top, 5, WALL + CAP, -1)
  front.clear(x, top, DOOR_W, CAP)
  const trim = ramps.cream
  for (const post of [x - 5, x + DOOR_W]) {
    back.rect(post, top, 5, WALL + CAP, trim(1))
    back.rect(post + 1, top + 1, 3, CAP - 1, trim(5))
    back.rect(post + 1, head, 3, WALL, trim(4))
    back.rect(post + 1, head, 1, WALL, trim(5))
    front.rect(post, top, 5, CAP, (i, j) => back.get(i, j))
  }
  // The lintel fills the wall above the door. It looks the same in every wall, because a home has the same foreground
  // before and after it is furnished, but different walls.
  const lintel: Material = (i, j) =>
    trim(i === x - 5 || i === x + DOOR_W + 4 ? 1 : [1, 5, 4, 4, 2.5, 4, 4, 1][j - head]!)
  for (const c of [back, front]) c.rect(x - 5, head, DOOR_W + 10, WALL - DOOR_H, lintel)
}
