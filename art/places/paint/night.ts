/** The light of lamps and windows at night. The scene lays this picture, at half the map's size, over the dark map. */
import { Canvas } from '../../tools/canvas'
import { pack, type Rgb } from '../../tools/colour'
import { stepped } from '../../tools/dither'
import { ramps } from '../../tools/palette'
import { CAP, isIn } from '../layout/geometry'
import type { Piece, Place, Room } from '../place'

interface Shining {
  piece: Piece
  picture: Canvas
  x: number
  y: number // its lower edge
}

const WARM: Rgb = [255, 160, 0] // how much red, green and blue are brightened: this offsets the night's blue tint
export const PALE_YELLOW = new Set([4, 4.5, 5].map((step) => ramps.yellow(step)))
const HALO = 7 // how far the light of a window spreads, in pixels of this picture

export const shines = ({ glow, lit }: Piece): boolean => !!(glow || lit)

/** Averages each pixel with its neighbours along one axis; a line has `length` pixels, `step` apart. */
function blur(cells: Float32Array, step: number, length: number): Float32Array {
  return cells.map((_, at) => {
    const along = Math.floor(at / step) % length
    let sum = 0
    for (let n = Math.max(-HALO, -along); n <= HALO && along + n < length; n++) sum += cells[at + n * step]!
    return sum / (2 * HALO + 1)
  })
}

/** Whether light gets from one point to another: the straight line between them must not leave the rooms. */
function reaches(rooms: Room[], x: number, y: number, toX: number, toY: number): boolean {
  const steps = Math.ceil((2 * Math.max(Math.abs(toX - x), Math.abs(toY - y))) / CAP)
  for (let n = 1; n <= steps; n++) {
    const [i, j] = [x + ((toX - x) * n) / steps, y + ((toY - y) * n) / steps]
    if (!rooms.some((room) => isIn(room, i, j))) return false
  }
  return true
}

export function paintLights(place: Place, things: Shining[]): Canvas {
  const { rooms } = place
  const lights = new Canvas(place.w >> 1, place.h >> 1)
  const { w, h } = lights
  const [panes, pools] = [new Float32Array(w * h), new Float32Array(w * h)]

  function pool(x: number, y: number, wide: number, deep: number, strength: number): void {
    for (let j = Math.max(0, (y - deep / 2) >> 1); j < Math.min(h, (y + deep / 2) / 2); j++)
      for (let i = Math.max(0, (x - wide / 2) >> 1); i < Math.min(w, (x + wide / 2) / 2); i++) {
        const near = Math.max(0, 1 - ((4 * i - 2 * x) / wide) ** 2 - ((4 * j - 2 * y) / deep) ** 2)
        if (!near || (rooms && !reaches(rooms, x, y, 2 * i, 2 * j))) continue
        pools[j * w + i] = Math.max(pools[j * w + i]!, near * near * strength)
      }
  }

  for (const { piece, picture, x, y } of things) {
    if (piece.glow) pool(x + piece.w / 2, y - 14, piece.glow * 1.4, piece.glow, 0.95)
    if (!piece.lit) continue
    for (let i = 0; i < piece.w; i++) {
      let low = 0 // lit pixels in the lowest 64 px of this column; many of them mean a shop window
      for (let j = 0; j < piece.h; j++) {
        const [column, row] = [(x + i) >> 1, (y - piece.h + j) >> 1]
        if (!PALE_YELLOW.has(picture.get(i, j)) || column < 0 || column >= w || row < 0 || row >= h) continue
        panes[row * w + column] = 1
        if (piece.h - j < 64) low += 1
      }
      if (low > 12 && i % 4 === 0) pool(x + i, y + 4, 90, 110, 0.7)
    }
  }

  const halos = blur(blur(panes, 1, w), w, h)
  lights.rect(0, 0, w, h, (x, y) => {
    const at = y * w + x
    const share = stepped(Math.min(1, Math.max(panes[at]!, pools[at]! + halos[at]! * 1.3)), x, y, 8)
    return share ? pack(WARM, share) : 0
  })
  return lights
}
