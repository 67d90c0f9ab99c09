/** The trees of the city map. Some sixty stand there on grass, so each must stand out from the grass and the others. */
import { chance } from '../places/materials'
import { foliage } from '../places/pieces/parts'
import type { Canvas } from '../tools/canvas'
import { ramps, type Ramp } from '../tools/palette'
import type { Prop } from './kit'

const { wood, woodDark, leaf, hedge, green, orange, red, yellow, pink } = ramps

function trunk(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.rect(x, y, w, h, wood(2.5))
  c.slant(y + h - 4, 4, [x, x + w], [x - 3, x + w + 3], wood(2.5))
  c.rect(x, y, 2, h, wood(4))
  c.rect(x + w - 2, y, 2, h, wood(1.5))
  c.shift(x, y, w, h >> 1, -1)
}

/** Where fruits hang in a crown, as shares of its size. */
const FRUITS = [
  [0.3, 0.2],
  [0.58, 0.14],
  [0.14, 0.48],
  [0.44, 0.42],
  [0.74, 0.4],
  [0.28, 0.7],
  [0.6, 0.68],
] as const

const broad = (size: number, leaves: Ramp, salt: number, fruits?: Ramp): Prop => ({
  w: size + 8,
  h: size + 21,
  shadow: 'below',
  draw(c) {
    trunk(c, size / 2, size - 7, 8, 24)
    c.oval(8, 9, size - 8, size - 10, leaves(1.5))
    foliage(c, 4, 5, size, size, leaves, 5, salt)
    if (!fruits) return
    for (const [x, y] of FRUITS)
      c.stamp(4 + Math.round(x * size), 5 + Math.round(y * size), 4, 4, (b) => {
        b.rect(0, 0, 4, 4, fruits(3.5))
        b.rect(0, 0, 2, 2, fruits(5))
      })
  },
})

export const tree = broad(48, hedge, 1)
export const treeAutumn = broad(48, orange, 3)
export const treeRound = broad(44, pink, 4)
export const fruit = broad(48, green, 5, red)
export const fruitSmall = broad(36, green, 6, yellow)

export const pine: Prop = {
  w: 46,
  h: 80,
  shadow: 'below',
  draw(c) {
    c.rect(19, 62, 8, 14, woodDark(3))
    c.rect(19, 62, 2, 14, woodDark(5))
    for (let tier = 3; tier >= 0; tier--) {
      const [top, half, h] = [2 + tier * 14, 10 + tier * 3.6, 22]
      for (let i = -Math.round(half); i <= half; i++) {
        // Every tier ends in hanging tips and shades the one below.
        const [from, to] = [Math.round((Math.abs(i) / half) * (h - 3)), h + 2 - Math.abs(((i + 30) % 6) - 3)]
        c.shift(23 + i, top + to, 1, 3, -1.5)
        for (let j = from; j < to; j++) {
          const light = -i / half + j / h / 2 + (chance((i + 40) >> 1, j >> 2, tier) - 0.5) * 0.5
          c.dot(23 + i, top + j, leaf(light > 0.75 ? 4.5 : light > 0.25 ? 3 : light > -0.2 ? 2 : 1.5))
        }
      }
    }
  },
}
