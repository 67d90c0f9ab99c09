/** Worked soil, as a whole plot with a crumbling rim; the farm lays it cell by cell. */
import { chance } from '../places/materials'
import { Canvas } from '../tools/canvas'
import { ramps } from '../tools/palette'
import { pixels } from '../tools/pixels'

const CELL = 32
const [COLUMNS, ROWS] = [8, 3]
const { soil, sand, yellow, water } = ramps

/** A ridge from its crest down, and the furrow before the next one. */
const RIDGE = [4, 4, 3.5, 3.5, 3, 3, 3, 3, 2.5, 2.5, 2, 1, 1, 1.5, 2, 3]
const CLODS = [
  ['.44.', '3443', '.11.'],
  ['.443.', '34433', '.111.'],
  ['.4.', '343', '.1.'],
]

export function field(wet: boolean): Canvas {
  const c = new Canvas((COLUMNS + 2) * CELL, (ROWS + 2) * CELL)
  const [left, top, right, bottom] = [CELL, CELL, (COLUMNS + 1) * CELL, (ROWS + 1) * CELL]
  const dim = wet ? -1 : 0
  const plot = (x: number, y: number) => x >= left && x < right && y >= top && y < bottom

  // Lumps that rolled off the plot lie half under its edge.
  const lump = (x: number, y: number, salt: number): void => {
    const size = 7 + Math.floor(chance(x, y, salt) * 4)
    c.oval(x - (size >> 1), y - (size >> 1), size, size - 1, soil(1 + dim))
    c.oval(x - (size >> 1), y - (size >> 1) - 1, size - 1, size - 2, soil(2.5 + dim))
  }
  for (let x = left; x <= right; x += 5) for (const y of [top, bottom]) lump(x, y, 5)
  for (let y = top; y <= bottom; y += 5) for (const x of [left, right]) lump(x, y, 6)

  c.rect(left, top, right - left, bottom - top, (x, y) => {
    const bend = Math.round(Math.sin(x / 20 + Math.floor(y / 16) * 2.4) * 1.4)
    const at = (y + bend + 16) % 16
    if (wet && (at === 11 || at === 12) && chance(Math.floor((x + at) / 9), y >> 4, 8) < 0.2)
      return water(at === 11 ? 1 : 2.5)
    return soil(RIDGE[at]! + dim)
  })
  for (let y = top + 3; y < bottom; y += 16)
    for (let x = left + 4; x < right - 8; x += 11) {
      const clod = pixels(CLODS[Math.floor(chance(x, y, 3) * CLODS.length)]!, (tone) => soil(tone + 0.5 + dim))
      const at = [x + Math.floor(chance(x, y, 1) * 7), y + Math.floor(chance(x, y, 2) * 5)] as const
      if (chance(x, y, 4) < 0.6 && plot(...at)) c.draw(clod, ...at)
    }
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
