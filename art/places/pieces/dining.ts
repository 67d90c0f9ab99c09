// Restaurants: tables with their chairs, a bar, an oven.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { bricks } from '../materials'
import type { Piece } from '../place'
import { block, board, books, folds, foliage, grain } from './parts'

const { wood, woodPale, woodDark, white, cream, steel, yellow, black, red, glass, stone } = ramps

type Meal = 'pasta' | 'soup' | 'coffee' | 'wine' | 'empty'

function served(c: Canvas, x: number, y: number, meal: Meal): void {
  if (meal === 'empty') return
  if (meal === 'coffee') {
    c.stamp(x + 3, y + 1, 9, 7, (b) => {
      b.oval(0, 2, 9, 5, white(3.5))
      b.lit(2, 0, 5, 5, white, 4)
      b.rect(3, 1, 3, 1, wood(2))
    })
    return
  }
  c.stamp(x, y, 14, 10, (b) => {
    b.oval(0, 0, 14, 10, white(4))
    b.oval(2, 1, 10, 7, white(3))
    b.oval(3, 2, 8, 5, meal === 'soup' ? ramps.orange(4) : meal === 'pasta' ? yellow(5) : ramps.leaf(4))
    if (meal === 'pasta') b.rect(5, 3, 3, 2, red(4))
  })
  if (meal === 'wine')
    c.stamp(x + 14, y - 3, 4, 9, (b) => {
      b.rect(0, 0, 4, 5, glass(5))
      b.rect(0, 2, 4, 3, red(2))
      b.rect(1, 5, 2, 3, glass(4))
      b.rect(0, 8, 4, 1, glass(4))
    })
}

/** A table for two with chairs at both ends; people sit facing one another. */
export function tableForTwo(cloth: RampName = 'red', meals: [Meal, Meal] = ['pasta', 'wine']): Piece {
  const r = ramps[cloth]
  const chair = (c: Canvas, x: number, back: number): void => {
    for (const lx of [x + 1, x + 15]) c.rect(lx, 42, 3, 13, wood(2))
    c.rect(x, 36, 19, 7, r(4))
    c.rect(x, 36, 19, 1, r(5))
    c.rect(x, 42, 19, 2, wood(2))
    c.lit(back, 14, 4, 30, wood, 3.5)
  }
  return {
    name: `table-for-two-${cloth}-${meals.join('-')}`,
    w: 112,
    h: 58,
    foot: [4, 104, 20],
    sort: 14,
    table: true,
    spots: [
      { does: 'sit', x: 17, up: 11, face: 'right', can: ['eat', 'rest'] },
      { does: 'sit', x: 95, up: 11, face: 'left', can: ['eat', 'rest'] },
    ],
    draw(c) {
      chair(c, 6, 3)
      chair(c, 87, 105)
      c.rect(50, 38, 12, 18, woodDark(2))
      c.rect(44, 53, 24, 4, woodDark(3))
      c.round(28, 12, 56, 28, 3, white(3))
      c.rect(29, 12, 54, 24, (x, y) => {
        const [i, j] = [Math.floor((x - 29) / 6) % 2, Math.floor((y - 12) / 5) % 2]
        return i && j ? r(3) : i || j ? r(4.5) : white(4)
      })
      c.rect(29, 36, 54, 10, white(3))
      folds(c, 29, 36, 54, 10, 11)
      c.rect(29, 45, 54, 1, r(3))
      served(c, 31, 19, meals[0])
      served(c, 65, 18, meals[1])
      c.stamp(53, 12, 6, 13, (b) => {
        b.rect(1, 5, 4, 8, white(4))
        b.rect(2, 1, 2, 4, yellow(5))
        b.dot(2, 0, ramps.orange(4))
        b.rect(0, 11, 6, 2, steel(4))
      })
    },
  }
}

/** The hottest corner of the house. The fire never goes out. */
export const pizzaOven = (): Piece => ({
  name: 'pizza-oven',
  w: 108,
  h: 124,
  foot: [2, 104, 34],
  frames: 4,
  loop: 170,
  spots: [{ does: 'use', x: 54, up: -10, face: 'up', can: ['cook'] }],
  draw(c, frame) {
    c.rect(40, 1, 28, 24, bricks())
    c.rect(40, 1, 4, 24, ramps.brick(4))
    c.rect(63, 1, 5, 24, ramps.brick(2))
    for (let j = 0; j < 66; j++) {
      const half = Math.round(52 * Math.sqrt(Math.min(1, (j + 6) / 46)))
      c.rect(54 - half, 18 + j, 2 * half, 1, (x, y) => bricks(ramps.plaster, j < 10 ? 4.5 : 3.5)(x, y))
    }
    c.rect(2, 82, 104, 41, bricks())
    c.lit(1, 78, 106, 8, stone, 4)
    c.rect(2, 118, 104, 5, ramps.brick(1.5))
    for (let j = 0; j < 34; j++) {
      const half = Math.round(30 * Math.sqrt(Math.min(1, (j + 2) / 22)))
      c.rect(54 - half - 4, 44 + j, 2 * half + 8, 1, ramps.brick(j % 5 ? 3 : 2))
      c.rect(54 - half, 46 + j, 2 * half, 1, j > 31 ? 0 : black(1))
    }
    c.rect(26, 72, 56, 6, red(2))
    for (let i = 0; i < 9; i++) {
      const h = 9 + ((i * 7 + frame * 5) % 13)
      c.rect(29 + i * 6, 75 - h, 5, h, ramps.orange(3.5))
      c.rect(30 + i * 6, 75 - Math.round(h * 0.6), 3, Math.round(h * 0.6), yellow(5))
    }
    for (const x of [32, 48, 62]) c.lit(x, 74, 14, 4, woodDark, 3)
    c.stamp(70, 66, 16, 8, (b) => {
      b.oval(0, 0, 16, 8, ramps.orange(4))
      b.oval(2, 1, 12, 5, yellow(5))
      b.rect(5, 2, 2, 2, red(4))
      b.rect(9, 3, 2, 2, red(4))
    })
    c.rect(36, 94, 36, 22, black(1))
    for (const [x, y] of [
      [38, 108],
      [50, 108],
      [60, 108],
      [44, 101],
      [55, 101],
    ] as const) {
      c.oval(x, y, 10, 8, woodPale(3))
      c.oval(x + 2, y + 2, 6, 4, woodPale(5))
    }
  },
})

/** The bar: bottles behind, cake under glass, stools are yours to bring. */
export const bar = (w = 190): Piece => ({
  name: `bar-${w}`,
  w,
  h: 72,
  foot: [1, w - 2, 30],
  table: true,
  spots: [
    { does: 'use', x: 40, up: 38, face: 'down', can: ['bartend', 'work'], as: 'behind_bar' },
    { does: 'use', x: w - 50, up: 38, face: 'down', can: ['bartend', 'work'], as: 'behind_bar' },
    { does: 'use', x: w - 28, up: -10, face: 'up', can: ['order'], as: 'order' },
  ],
  draw(c) {
    c.rect(4, 64, w - 8, 7, woodDark(0.5))
    block(c, 2, 12, w - 4, 24, 30, woodDark, 4)
    c.round(1, 8, w - 2, 26, 3, wood(2))
    c.round(1, 8, w - 2, 23, 3, wood(4.5))
    grain(c, 4, 10, w - 8, 20, 6)
    c.rect(4, 31, w - 8, 2, wood(5))
    for (let x = 6; x + 26 < w; x += 30) board(c, x, 39, 27, 23, woodDark, 4)
    c.rect(6, 58, w - 12, 2, yellow(3))
    c.stamp(10, 0, 26, 22, (b) => {
      b.oval(3, 1, 20, 16, glass(5))
      b.rect(3, 9, 20, 9, glass(4.5))
      b.oval(6, 9, 14, 9, ramps.pink(4))
      b.rect(6, 9, 14, 3, cream(5))
      b.rect(1, 18, 24, 3, white(4))
      b.rect(12, 0, 3, 2, steel(4))
    })
    for (const [i, name] of (['green', 'red', 'yellow'] as const).entries())
      c.stamp(54 + i * 9, 1 + (i % 2) * 2, 6, 19, (b) => {
        b.rect(0, 7, 6, 12, ramps[name](3))
        b.rect(0, 7, 1, 12, ramps[name](5))
        b.rect(2, 0, 2, 7, ramps[name](2.5))
        b.rect(1, 11, 4, 4, cream(4))
      })
    for (let i = 0; i < 4; i++)
      c.stamp(w - 84 + i * 8, 10, 5, 10, (b) => {
        b.rect(0, 0, 5, 6, glass(5))
        b.rect(2, 6, 1, 3, glass(4))
        b.rect(1, 9, 3, 1, glass(3))
      })
    c.stamp(w - 36, 5, 22, 18, (b) => {
      b.lit(0, 8, 22, 10, black, 4)
      b.lit(2, 0, 16, 9, black, 3)
      b.rect(4, 2, 12, 5, ramps.green(4))
    })
  },
})

/** Bottles up to the ceiling. */
export const wineWall = (w = 128): Piece => ({
  name: `wine-wall-${w}`,
  w,
  h: 70,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, w - 2, 68, woodDark, 3)
    for (let row = 0; row < 4; row++) {
      const y = 5 + row * 16
      c.rect(4, y, w - 8, 13, woodDark(0.5))
      if (row === 1) books(c, w - 44, y, 34, 13, 6)
      for (let x = 6, i = row; x < w - (row === 1 ? 48 : 10); x += 7, i++) {
        if ((i * 5 + row) % 11 === 0) continue
        const r = ramps[(['green', 'red', 'navy', 'green', 'yellow', 'purple'] as const)[(i * 3 + row) % 6]!]
        c.rect(x, y + 5, 5, 8, r(3))
        c.rect(x, y + 5, 1, 8, r(5))
        c.rect(x + 2, y + 1, 2, 4, r(2.5))
        c.rect(x + 1, y + 8, 3, 3, cream(4))
      }
      c.rect(3, y + 13, w - 6, 2, wood(4))
    }
  },
})

/** What there is today, and what there isn't any more. */
export const specials = (): Piece => ({
  name: 'specials',
  w: 76,
  h: 50,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 74, 48, wood, 3.5)
    c.rect(4, 4, 68, 42, black(2))
    c.art(30, 7, ['.o.o.o.', '.ooooo.', '..ooo..'], { o: yellow(5) })
    c.rect(24, 12, 28, 1, yellow(4))
    for (const [i, w] of [26, 20, 30, 17, 24].entries()) {
      c.rect(9, 16 + i * 6, w, 2, i === 3 ? white(1.5) : white(4))
      c.rect(56, 16 + i * 6, 10, 2, ramps.pink(4))
      if (i === 3) c.rect(7, 17 + i * 6, 60, 1, red(4))
    }
  },
})

/** Where one waits to be seated, beside a fern. */
export const hostDesk = (): Piece => ({
  name: 'host-desk',
  w: 46,
  h: 60,
  foot: [3, 40, 14],
  spots: [{ does: 'use', x: 23, up: 20, face: 'down', can: ['work'], as: 'host' }],
  draw(c) {
    block(c, 3, 14, 40, 12, 33, woodDark, 4)
    board(c, 7, 30, 32, 25, woodDark, 4)
    c.art(19, 38, ['o.o..oo', 'ooo..oo', '.o...o.', '.o...o.', '.o...o.'], { o: yellow(4) })
    c.stamp(8, 10, 18, 11, (b) => {
      b.rect(0, 0, 18, 11, cream(4.5))
      b.rect(9, 0, 1, 11, cream(2))
      for (const y of [3, 5, 7]) b.rect(2, y, 14, 1, cream(1.5))
    })
    c.stamp(30, 0, 10, 20, (b) => {
      b.lit(2, 8, 6, 3, yellow, 3)
      b.rect(4, 10, 2, 8, yellow(3))
      b.slant(0, 9, [3, 7], [0, 10], ramps.green(3.5))
      b.rect(1, 18, 8, 2, yellow(3))
    })
  },
})

/** A lamp over a table, hung from a ceiling that nobody sees. */
export const pendant = (colour: RampName = 'red'): Piece => ({
  name: `pendant-${colour}`,
  w: 34,
  h: 40,
  layer: 'over',
  draw(c) {
    c.rect(16, 1, 1, 20, black(3))
    c.slant(20, 12, [13, 21], [2, 32], ramps[colour](3.5))
    c.slant(20, 12, [14, 16], [4, 9], ramps[colour](5))
    c.slant(20, 12, [19, 21], [27, 32], ramps[colour](2))
    c.rect(3, 32, 28, 2, yellow(5))
    c.oval(12, 32, 10, 6, yellow(5))
  },
})

/** Steel worktop where plates wait for the waiter. */
export const pass = (w = 150): Piece => ({
  name: `pass-${w}`,
  w,
  h: 68,
  foot: [1, w - 2, 26],
  spots: [
    { does: 'use', x: 40, up: 34, face: 'down', can: ['cook'], as: 'pass' },
    { does: 'use', x: w - 40, up: 34, face: 'down', can: ['cook'], as: 'pass' },
    { does: 'use', x: w >> 1, up: -10, face: 'up', can: ['work'], as: 'waiter' },
  ],
  draw(c) {
    block(c, 1, 14, w - 2, 24, 29, steel, 4)
    for (let x = 5; x + 34 < w; x += 36) board(c, x, 42, 33, 22, steel, 3.5)
    for (const [i, meal] of (['pasta', 'soup', 'wine'] as const).entries()) served(c, 16 + i * 34, 20, meal)
    c.stamp(w - 28, 6, 18, 20, (b) => {
      b.rect(0, 2, 18, 2, steel(3))
      for (const [i, y] of [3, 3, 3].entries()) {
        b.rect(1 + i * 6, y, 5, 10 + (i % 2) * 4, white(4.5))
        for (let j = 6; j < 12; j += 2) b.rect(2 + i * 6, j, 3, 1, white(1.5))
      }
    })
    c.stamp(4, 11, 9, 7, (b) => {
      b.oval(0, 1, 9, 6, yellow(4))
      b.rect(4, 0, 1, 2, yellow(2))
      b.rect(2, 3, 2, 1, yellow(5))
    })
  },
})

/** A tall plant in a brass pot that hides the cloakroom. */
export const fern = (): Piece => ({
  name: 'fern',
  w: 50,
  h: 72,
  foot: [15, 20, 12],
  shadow: 'round',
  draw(c) {
    foliage(c, 2, 2, 46, 46, ramps.grass, 4, 13)
    foliage(c, 9, 0, 30, 26, ramps.leaf, 4, 5)
    c.slant(46, 25, [13, 37], [16, 34], yellow(3))
    c.slant(46, 25, [14, 18], [17, 20], yellow(5))
    c.slant(46, 25, [32, 37], [30, 34], yellow(1.5))
    c.rect(12, 45, 26, 4, yellow(4))
  },
})
