/** Dug soil: a whole plot with an uneven edge. The farm cuts single cells out of it. */
import { chance } from '../places/materials'
import { Canvas } from '../tools/canvas'
import { ramps, type Ramp } from '../tools/palette'
import { pixels } from '../tools/pixels'

const CELL = 32
const PLOT = { w: 8 * CELL, h: 3 * CELL }
const { soil, sand, yellow, water, woodDark } = ramps

/** The tone of each pixel row of a cell: a bed of soil that is lit at its top, and the dark furrow below it. */
const BED = [1.5, 2, 2.5, 3.5, 4, 4, 3.5, ...Array<number>(16).fill(3), 2.5, 2.5, 2, 2, 1.5, 1, 0.5, 1, 1]
const FURROW = 29
const CLODS = [
  ['.554.', '54443', '.2111'],
  ['.54.', '5443', '.211'],
  ['54.', '431'],
  ['.11..', '1..11'],
  ['111.', '.444'],
]

/** Draws lumps of soil along the plot's edge. The plot is drawn afterwards, and covers half of each. */
function rim(c: Canvas, earth: Ramp): void {
  const lump = (x: number, y: number): void => {
    const size = 7 + Math.floor(chance(x, y, 5) * 5)
    const [left, top] = [x - (size >> 1), y - (size >> 1)]
    c.oval(left, top + 1, size, size - 1, earth(1))
    c.oval(left, top - 1, size - 1, size - 2, earth(2.5))
    c.rect(left + 2, top, size >> 2, 1, earth(4))
  }
  for (let x = 0; x <= PLOT.w; x += 8) for (const y of [0, PLOT.h]) lump(CELL + x, CELL + y)
  for (let y = 0; y <= PLOT.h; y += 8) for (const x of [0, PLOT.w]) lump(CELL + x, CELL + y)
}

export function field(wet: boolean): Canvas {
  const earth: Ramp = (tone) => (wet ? woodDark(tone + 0.5) : soil(tone - 0.5))
  const plot = new Canvas(PLOT.w, PLOT.h)
  plot.rect(0, 0, PLOT.w, PLOT.h, (x, y) => {
    // Gives the bands uneven edges.
    const crumb = Math.floor(chance((x + y * 2) >> 2, y >> 1, 6) * 3) - 1
    return earth(BED[(y + crumb + CELL) % CELL]!)
  })
  for (let y = 0; y < PLOT.h; y += CELL)
    for (let x = 0; x < PLOT.w; x += CELL) {
      // Nothing crosses the edge of a cell: its neighbour may be dry, or not dug at all.
      for (let i = 0; i < 9; i++) {
        const clod = pixels(CLODS[Math.floor(chance(x + i, y, 3) * CLODS.length)]!, earth)
        const [dx, dy] = [(i % 3) * 10 + chance(x + i, y, 1) * 7, 7 + Math.floor(i / 3) * 5 + chance(x + i, y, 2) * 4]
        if (chance(x + i, y, 4) < 0.7) plot.draw(clod, x + Math.floor(dx), y + Math.floor(dy))
      }
      if (!wet || chance(x, y, 9) < 0.35) continue
      const [from, long] = [x + 1 + Math.floor(chance(x, y, 7) * 10), 11 + Math.floor(chance(x, y, 8) * 10)]
      plot.round(from, y + FURROW - 1, long, 4, 2, water(1))
      plot.rect(from + 3, y + FURROW, long >> 1, 1, water(3.5))
    }
  const c = new Canvas(PLOT.w + 2 * CELL, PLOT.h + 2 * CELL)
  rim(c, earth)
  c.draw(plot, CELL, CELL)
  return c
}

/** A handful of grain for the hens, while it falls. */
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
