// Old-fashioned furniture, and things for hobbies: a jigsaw puzzle, knitting, plants and baking.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { blades, block, board, foliage, grain, knob, pot } from './parts'

const { wood, woodPale, woodDark, white, cream, steel, yellow, orange, black, red, blue, teal, leaf } = ramps

function steam(c: Canvas, x: number, y: number, frame: number): void {
  for (let j = 0; j < 10; j++) if ((j + 8 - frame) % 4) c.dot(x + (((j + 8 - frame * 2) >> 2) & 1), y - j, white(5))
}

const wisp: Piece = {
  name: 'wisp',
  w: 8,
  h: 12,
  frames: 4,
  loop: 260,
  bare: true,
  draw(c, frame) {
    steam(c, 1, 11, frame)
    steam(c, 5, 10, (frame + 2) % 4)
  },
}

export const tiledStove = (): Piece => ({
  name: 'tiled-heater',
  w: 62,
  h: 104,
  footprint: [1, 60, 24],
  frames: 3,
  loop: 220,
  glow: 120,
  spots: [{ does: 'use', x: 31, up: -12, face: 'up', can: ['rest'] }],
  draw(c, frame) {
    const glaze = (x: number, y: number, across: number, down: number) => {
      for (let i = 0; i < across * down; i++) {
        const [left, top] = [x + (i % across) * 11, y + Math.floor(i / across) * 11]
        c.lit(left, top, 11, 11, teal, 2.5)
        c.oval(left + 3, top + 3, 6, 6, teal(4))
        c.rect(left + 4, top + 4, 2, 1, white(5))
      }
    }
    glaze(9, 14, 4, 3)
    block(c, 6, 1, 50, 8, 6, cream, 3.5)
    glaze(3, 60, 5, 3)
    block(c, 1, 47, 60, 8, 5, cream, 3.5)
    c.lit(1, 93, 60, 10, cream, 2.5)
    c.round(17, 66, 28, 26, 6, yellow(3))
    c.round(19, 68, 24, 23, 5, black(1))
    for (const [i, x] of [22, 27, 32, 37].entries()) {
      const high = 8 + ((i * 2 + frame) % 3) * 4
      c.slant(88 - high, high, [x + 1, x + 2], [x - 2, x + 5], orange(3.5))
      c.slant(92 - high, high - 4, [x + 1, x + 2], [x, x + 3], yellow(5))
    }
    c.rect(20, 87, 22, 3, woodDark(3))
    for (const x of [10, 17]) c.stamp(x, 47, 5, 5, (b) => b.oval(0, 0, 5, 5, red(4))) // baked apples
  },
})

export const logBasket = (): Piece => ({
  name: 'log-basket',
  w: 32,
  h: 32,
  footprint: [2, 28, 12],
  draw(c) {
    for (const [i, x] of [3, 12, 20, 7, 16].entries())
      c.stamp(x, i < 3 ? 9 : 2, 9, 9, (b) => {
        b.oval(0, 0, 9, 9, wood(2))
        b.oval(1, 1, 7, 7, woodPale(5))
        b.oval(3, 3, 3, 3, woodPale(3))
      })
    c.slant(16, 15, [1, 31], [4, 28], (x, y) => woodPale(((x >> 2) + (y >> 1)) % 2 ? 2.5 : 4))
    c.lit(1, 15, 30, 3, woodPale, 3.5)
  },
})

export const longcaseClock = (): Piece => ({
  name: 'longcase-clock',
  w: 32,
  h: 94,
  footprint: [2, 28, 14],
  frames: 4,
  loop: 350,
  draw(c, frame) {
    c.lit(6, 28, 20, 48, woodDark, 4)
    c.round(2, 1, 28, 30, 9, woodDark(4))
    c.lit(1, 28, 30, 4, woodDark, 4.5)
    c.oval(5, 5, 22, 22, yellow(3.5))
    c.oval(7, 7, 18, 18, cream(5))
    c.rect(15, 10, 1, 7, black(2))
    c.line(15, 16, 20, 19, black(2))
    c.round(9, 35, 14, 36, 3, woodDark(0.5))
    const x = 15 + [-3, 0, 3, 0][frame]!
    c.line(15, 36, x, 60, yellow(3))
    c.oval(x - 3, 59, 8, 8, yellow(4.5))
    block(c, 2, 74, 28, 4, 15, woodDark, 4.5)
    board(c, 7, 80, 18, 10, woodDark, 3.5)
  },
})

/** A radiator with socks on it, to stand under a window. */
export const radiator = (): Piece => ({
  name: 'radiator',
  w: 60,
  h: 24,
  layer: 'wall',
  draw(c) {
    for (let x = 2; x < 56; x += 6) c.lit(x, 2, 5, 20, white, 3)
    for (const y of [5, 17]) c.rect(2, y, 57, 2, white(2))
    for (const x of [12, 21])
      c.stamp(x, 2, 7, 14, (b) => {
        b.rect(0, 0, 5, 14, (_, y) => (y % 4 < 2 ? red(4) : cream(4)))
        b.rect(0, 10, 7, 4, red(3.5))
      })
  },
})

export const plateDresser = (): Piece => ({
  name: 'plate-dresser',
  w: 82,
  h: 96,
  footprint: [1, 80, 18],
  draw(c) {
    c.lit(4, 6, 74, 52, blue, 2.5)
    block(c, 1, 1, 80, 6, 4, blue)
    for (const y of [14, 34]) {
      c.rect(8, y - 1, 66, 18, ramps.navy(2.5))
      for (let x = 9; x < 70; x += 16) {
        if (y > 20 && x === 41) continue // this plate is missing
        c.oval(x, y + 1, 15, 15, white(4))
        c.oval(x + 3, y + 4, 9, 9, blue(4))
        c.oval(x + 4, y + 5, 7, 7, white(5))
        c.rect(x + 6, y + 7, 3, 3, y > 20 ? orange(4) : blue(3))
      }
      c.lit(6, y + 15, 70, 3, blue, 4)
    }
    block(c, 1, 54, 80, 10, 3, woodPale)
    c.rect(2, 67, 78, 28, blue(2.5))
    for (const x of [4, 29, 54]) {
      board(c, x, 69, 24, 23, blue, 3)
      knob(c, x + 11, 73)
    }
    c.stamp(56, 48, 16, 11, teapot)
  },
})

function teapot(c: Canvas): void {
  c.oval(3, 2, 11, 9, red(3.5))
  c.line(0, 3, 3, 7, red(4))
  c.rect(14, 4, 2, 4, red(2.5))
  c.rect(7, 0, 3, 2, cream(4))
  for (const x of [5, 8, 11]) c.dot(x, 5 + (x % 2), white(5))
}

export const teaTable = (): Piece => ({
  name: 'tea-table',
  w: 38,
  h: 42,
  footprint: [8, 22, 10],
  shadow: 'round',
  parts: [[wisp, 4, 36]],
  draw(c) {
    c.lit(17, 22, 4, 16, woodDark, 3.5)
    c.slant(35, 6, [15, 23], [8, 30], woodDark(3.5))
    c.oval(1, 9, 36, 18, woodDark(3))
    c.oval(1, 7, 36, 17, wood(4))
    c.oval(6, 9, 26, 12, cream(4))
    c.stamp(7, 4, 16, 11, teapot)
    c.stamp(25, 13, 5, 4, (b) => b.lit(0, 0, 5, 4, white, 4))
  },
})

export const jigsawTable = (): Piece => ({
  name: 'jigsaw-table',
  w: 80,
  h: 56,
  footprint: [2, 76, 30],
  spots: [{ does: 'use', x: 40, up: 46, face: 'down', can: ['operate'] }],
  draw(c) {
    for (const x of [4, 71]) c.lit(x, 38, 5, 17, woodDark, 3.5)
    block(c, 1, 4, 78, 34, 5, wood)
    c.rect(4, 7, 72, 28, ramps.green(1.5))
    c.rect(9, 9, 44, 24, (x, y) => {
      const [i, j] = [(x - 9) >> 2, (y - 9) >> 2]
      if (i > 0 && i < 10 && j > 0 && j < 4 && chance(i, j, 92) < 0.45) return 0
      const r = Math.abs(x - 20) < 3 && y > 14 ? (y % 6 < 3 ? red : white) : y > 25 ? ramps.sand : ramps.glass
      return r((i + j) % 2 ? 4 : 4.5)
    })
    for (let n = 0; n < 9; n++)
      c.rect(57 + (n % 3) * 6, 10 + Math.floor(n / 3) * 7 + (n % 2) * 2, 3, 3, ramps.glass(n % 2 ? 5 : 3.5))
  },
})

export const knitting = (): Piece => ({
  name: 'knitting',
  w: 52,
  h: 30,
  footprint: [2, 26, 10],
  draw(c) {
    c.slant(16, 12, [24, 34], [38, 50], (x, y) => ((x + y) % 8 < 4 ? yellow(4) : red(3.5)))
    c.line(10, 10, 5, 1, steel(5))
    c.line(13, 10, 18, 1, steel(5))
    for (const [i, r] of [red, teal, yellow].entries())
      c.stamp(3 + i * 8, 7 + (i % 2) * 2, 9, 9, (b) => b.oval(0, 0, 9, 9, (x, y) => r((x + y) % 3 ? 4 : 3)))
    c.slant(15, 14, [1, 30], [5, 26], (x, y) => wood(((x >> 1) + (y >> 1)) % 2 ? 3 : 4.5))
    c.lit(1, 14, 29, 3, wood, 4)
  },
})

/** Stepped shelves with potted plants. */
export const plantSteps = (): Piece => ({
  name: 'plant-steps',
  w: 70,
  h: 78,
  footprint: [2, 66, 16],
  draw(c) {
    c.slant(20, 57, [16, 19], [3, 6], woodPale(3.5))
    c.slant(20, 57, [51, 54], [64, 67], woodPale(2.5))
    for (const [step, y] of [26, 48, 70].entries()) {
      const left = 14 - step * 6
      block(c, left, y - 3, 70 - 2 * left, 4, 3, woodPale)
      for (let x = left + 3, n = step; x < 58 - left; x += 18, n++)
        c.stamp(x, y - 23, 16, 23, (b) => {
          pot(b, 2, 13, 12, 10, [orange, cream, blue][n % 3]!)
          if (n % 2) {
            foliage(b, 0, 2, 16, 13, ramps.hedge, 4, n)
            for (const i of [2, 7, 11]) b.rect(i, 3 + (i % 4), 3, 3, [red, ramps.pink, yellow][step]!(4.5))
          } else for (const dx of [-7, -3, 1, 6]) blades(b, 8, 14, [[dx, Math.abs(dx) - 14]], leaf, 3)
        })
    }
  },
})

/** A table with a baked pie, and dough rolled out for the next one. */
export const bakingTable = (): Piece => ({
  name: 'baking-table',
  w: 112,
  h: 64,
  footprint: [2, 108, 34],
  spots: [32, 78].map((x) => ({ does: 'use', x, up: 53, face: 'down', can: ['cook'], baseName: 'island' })),
  parts: [[wisp, 86, 52]],
  draw(c) {
    for (const x of [4, 102]) c.lit(x, 38, 6, 25, blue, 3)
    c.lit(8, 54, 96, 4, blue, 3)
    for (const [i, r] of [cream, orange, cream].entries())
      c.stamp(20 + i * 26, 46, 18, 8, (b) => b.slant(0, 8, [0, 18], [4, 14], r(3.5)))
    block(c, 1, 4, 110, 32, 7, woodPale, 4.5)
    grain(c, 2, 5, 108, 30, 7)
    c.oval(24, 9, 44, 23, (x, y) => (chance(x, y, 93) < 0.6 ? white(5) : 0))
    c.stamp(33, 14, 24, 13, (b) => b.oval(0, 0, 24, 13, yellow(5)))
    c.stamp(30, 12, 32, 5, (b) => {
      b.rect(0, 2, 32, 2, red(3.5))
      b.lit(5, 0, 22, 5, wood, 4.5)
    })
    c.stamp(7, 3, 14, 19, (b) => {
      b.lit(0, 3, 14, 16, cream, 3.5)
      b.rect(2, 0, 10, 4, white(5))
      b.rect(2, 9, 10, 5, blue(3.5))
    })
    for (const x of [10, 17]) c.stamp(x, 26, 5, 5, (b) => b.oval(0, 0, 5, 5, cream(5)))
    c.stamp(76, 12, 27, 18, (b) => {
      b.oval(0, 2, 27, 16, white(3))
      b.oval(0, 0, 27, 15, yellow(3.5))
      b.oval(3, 2, 21, 11, (x, y) => (x % 5 < 2 || y % 4 === 0 ? yellow(4.5) : red(2)))
    })
  },
})

/** Herbs hung up to dry. */
export const herbs = (): Piece => ({
  name: 'herbs',
  w: 62,
  h: 30,
  layer: 'wall',
  draw(c) {
    c.lit(1, 2, 60, 3, wood, 3.5)
    for (const [i, r] of [leaf, ramps.purple, cream, ramps.hedge, red].entries()) {
      const x = 7 + i * 12
      c.rect(x, 5, 1, 5, cream(2))
      c.slant(9, 13 + (i % 2) * 5, [x - 1, x + 2], [x - 4, x + 5], (px, py) => r((px + py * 2) % 3 ? 4 : 2.5))
    }
  },
})

export const openSuitcase = (lining: RampName): Piece => ({
  name: `open-suitcase-${lining}`,
  w: 46,
  h: 44,
  footprint: [2, 42, 18],
  draw(c) {
    c.round(3, 1, 40, 22, 3, wood(3))
    c.rect(6, 4, 34, 17, (x, y) => ramps[lining](((x >> 2) + (y >> 2)) % 2 ? 3.5 : 4.5))
    block(c, 1, 21, 44, 13, 9, wood)
    c.rect(4, 23, 38, 9, woodDark(2))
    for (const [i, r] of [white, red, teal].entries()) c.lit(5 + i * 12, 22 + (i % 2), 12, 9, r, 3.5)
    c.rect(31, 30, 5, 10, teal(4))
    for (const x of [8, 24]) knob(c, x, 36, yellow, 3)
  },
})

export const clothesChair = (cloth: RampName): Piece => ({
  name: `clothes-chair-${cloth}`,
  w: 34,
  h: 50,
  footprint: [4, 26, 14],
  draw(c) {
    for (const x of [5, 26]) c.lit(x, 4, 3, 45, woodDark, 4)
    block(c, 4, 27, 26, 9, 4, wood)
    c.stamp(2, 2, 30, 24, (b) => {
      b.round(4, 0, 22, 19, 3, (_, y) => ramps[cloth](y % 6 < 2 ? 5 : 3.5))
      for (const x of [0, 25]) b.lit(x, 3, 5, 21, ramps[cloth], 3)
    })
    c.stamp(9, 28, 16, 17, (b) => {
      b.lit(0, 0, 16, 7, blue, 3)
      for (const x of [0, 9]) b.lit(x, 7, 7, 10 - (x >> 2), blue, 2.5)
    })
  },
})

/** A stool beside a bed, low enough that residents can hang a picture above it. */
export const bedsideStool = (clock: RampName): Piece => ({
  name: `bedside-stool-${clock}`,
  w: 28,
  h: 36,
  footprint: [2, 24, 14],
  draw(c) {
    for (const x of [3, 21]) c.lit(x, 22, 4, 13, woodPale, 2.5)
    block(c, 1, 10, 26, 11, 4, woodPale)
    c.stamp(14, 13, 10, 5, (b) => b.lit(0, 0, 10, 5, teal, 3.5))
    c.stamp(3, 3, 11, 13, (b) => {
      for (const x of [0, 7]) b.oval(x, 0, 4, 4, yellow(4.5))
      b.oval(0, 2, 11, 11, ramps[clock](3.5))
      b.oval(2, 4, 7, 7, white(5))
      b.rect(5, 5, 1, 3, black(2))
    })
  },
})
