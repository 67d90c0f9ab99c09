/** Worked soil, as a whole plot with a crumbling rim; the farm lays it cell by cell. */
import { chance } from '../places/materials'
import { Canvas } from '../tools/canvas'
import { ramps } from '../tools/palette'

const CELL = 32
const [COLUMNS, ROWS] = [8, 3]
const { soil, sand, yellow, water } = ramps
/** A furrow and the ridge beside it, from its crest down. */
const FURROW = [3.5, 4, 3.5, 3.5, 3, 3, 3, 2.5, 2.5, 2, 1.5, 1.5, 2, 2.5, 3, 3]

export function field(wet: boolean): Canvas {
  const c = new Canvas((COLUMNS + 2) * CELL, (ROWS + 2) * CELL)
  const [right, bottom] = [(COLUMNS + 1) * CELL, (ROWS + 1) * CELL]
  const dim = wet ? -1.5 : 0
  c.rect(0, 0, c.w, c.h, (x, y) => {
    const out = Math.max(CELL - x, x + 1 - right, CELL - y, y + 1 - bottom)
    if (out > 0) {
      // Clods roll a little way onto the grass.
      const reach = 4 + Math.floor(chance(x >> 2, y >> 2, 5) * 4)
      if (out > reach) return 0
      return soil((out > reach - 2 ? 1 : 2.5) + dim / 2)
    }
    const at = (y + Math.round(Math.sin(x / 9 + Math.floor(y / 16) * 2)) + 16) % 16
    const clod = chance(x >> 1, y, 6)
    if (wet && (at === 10 || at === 11) && chance(x >> 3, y >> 4, 8) < 0.3) return water(at === 10 ? 2 : 3)
    const crumb = clod < 0.05 ? -1 : clod > 0.96 ? 0.5 : 0
    return soil(FURROW[at]! + dim + crumb)
  })
  return c
}

/** A handful for the hens, on its way from the hand to the ground. */
export function grain(): Canvas {
  const c = new Canvas(26, 20)
  for (const [x, y] of [
    [1, 4],
    [4, 2],
    [7, 5],
    [9, 2],
    [12, 4],
    [14, 8],
    [17, 5],
    [19, 10],
    [16, 13],
    [22, 9],
    [23, 14],
    [20, 17],
  ] as const) {
    c.rect(x, y, 2, 2, yellow(4))
    c.dot(x, y, yellow(5))
    c.dot(x + 1, y + 1, sand(1))
  }
  return c
}
