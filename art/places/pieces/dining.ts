// Restaurants: tables with their chairs, a bar, an oven.
import type { Canvas, Material } from '../../tools/canvas'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import { bricks, chance } from '../materials'
import type { Piece, Spot } from '../place'
import { block, board, cushion, folds, foliage, grain, mirrored } from './parts'

const { wood, woodPale, woodDark, white, cream, steel, yellow, black, red, glass, stone } = ramps

type Meal = 'pasta' | 'soup' | 'coffee' | 'wine' | 'empty'

const checked =
  (r: Ramp): Material =>
  (x, y) => {
    const [i, j] = [Math.floor(x / 6) % 2, Math.floor(y / 5) % 2]
    return i && j ? r(3) : i || j ? r(4.5) : white(4)
  }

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

/** A burning candle in a bottle. */
const candle: Piece = {
  name: 'candle',
  w: 10,
  h: 24,
  frames: 3,
  loop: 190,
  bare: true,
  draw(c, frame) {
    c.stamp(2, 7, 6, 16, (b) => {
      b.round(0, 7, 6, 9, 2, ramps.green(2))
      b.rect(1, 9, 1, 5, ramps.green(4))
      b.rect(2, 0, 2, 8, cream(5))
      b.rect(1, 6, 1, 3, cream(4))
    })
    const flames = [
      ['.o..', '.oo.', 'oyyo', 'oyyo', '.yy.'],
      ['..o.', '.oo.', '.oyo', 'oyyo', '.yy.'],
      ['....', '.oo.', 'oyo.', 'oyyo', '.yy.'],
    ]
    c.art(3, 1, flames[frame]!, { o: ramps.orange(4), y: yellow(5) })
  },
}

export const byCandlelight = (table: Piece): Piece => ({
  ...table,
  glow: 150,
  parts: [[candle, (table.w >> 1) - 5, 30]],
})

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
    name: `table-for-two/${cloth}-${meals.join('-')}`,
    w: 112,
    h: 58,
    footprint: [4, 104, 20],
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
      c.rect(29, 12, 54, 24, checked(r))
      c.rect(29, 36, 54, 10, white(3))
      folds(c, 29, 36, 54, 10, 11)
      c.rect(29, 45, 54, 1, r(3))
      served(c, 31, 19, meals[0])
      served(c, 65, 18, meals[1])
    },
  }
}

/** A pizza oven with a fire that always burns. */
export const pizzaOven = (): Piece => ({
  name: 'pizza-oven',
  w: 108,
  h: 124,
  footprint: [2, 104, 34],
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
    const mouth = (j: number) => Math.round(30 * Math.sqrt(Math.min(1, (j + 2) / 22)))
    for (let j = 0; j < 34; j++) c.rect(50 - mouth(j), 44 + j, 2 * mouth(j) + 8, 1, ramps.brick(j % 5 ? 3 : 2))
    for (let j = 0; j < 30; j++) c.rect(54 - mouth(j), 48 + j, 2 * mouth(j), 1, j < 14 ? black(1) : red(0))
    c.rect(26, 72, 56, 6, red(2))
    for (const [tone, share] of [
      [red(3), 1],
      [ramps.orange(4), 0.75],
      [yellow(5), 0.42],
    ] as const)
      for (let i = 0; i < 6; i++) {
        const high = Math.round((13 + chance(i, frame, 17) * 9 + (i === 2 || i === 3 ? 4 : 0)) * share)
        const [x, half] = [34 + i * 7, Math.round(6 * share)]
        const tip = x + ((i + frame) % 3) - 1
        c.slant(76 - high, high, [tip, tip + 1], [x - half, x + half], tone)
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

/** A bar counter with bottles and cakes under glass. Its stools are placed separately. */
export const barCounter = (w = 190): Piece => ({
  name: `bar-${w}`,
  w,
  h: 72,
  footprint: [1, w - 2, 30],
  table: true,
  spots: [
    { does: 'use', x: 40, up: 57, face: 'down', can: ['bartend', 'work'], baseName: 'behind_bar' },
    { does: 'use', x: w - 50, up: 57, face: 'down', can: ['bartend', 'work'], baseName: 'behind_bar' },
    { does: 'use', x: w - 28, up: -10, face: 'up', can: ['order'], baseName: 'order' },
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

/** A slate with today's dishes; one of them is sold out and crossed out. */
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

/** The desk where guests wait to be seated. */
export const hostDesk = (): Piece => ({
  name: 'host-desk',
  w: 46,
  h: 60,
  footprint: [3, 40, 14],
  spots: [
    { does: 'use', x: 21, up: 42, face: 'down', can: ['work', 'checkout'], baseName: 'host' },
    { does: 'use', x: -18, up: 0, face: 'right', can: ['queue'], baseName: 'queue' },
    { does: 'use', x: -22, up: -30, face: 'up', can: ['queue'], baseName: 'queue' },
  ],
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

/** A steel worktop where plates wait for the waiter. */
export const platesCounter = (w = 150): Piece => ({
  name: `pass-${w}`,
  w,
  h: 68,
  footprint: [1, w - 2, 26],
  spots: [
    { does: 'use', x: 40, up: 47, face: 'down', can: ['cook'], baseName: 'pass' },
    { does: 'use', x: w - 40, up: 47, face: 'down', can: ['cook'], baseName: 'pass' },
    { does: 'use', x: w >> 1, up: -10, face: 'up', can: ['work'], baseName: 'waiter' },
  ],
  draw(c) {
    block(c, 1, 14, w - 2, 24, 29, steel, 4)
    for (let x = 5; x + 34 < w; x += 36) board(c, x, 42, 33, 22, steel, 3.5)
    for (const [i, meal] of (['pasta', 'soup', 'wine'] as const).entries()) served(c, 16 + i * 22, 22, meal)
    c.stamp(w - 50, 14, 15, 16, (b) => {
      b.round(0, 4, 15, 12, 3, (_, y) => white(y % 2 ? 2 : 4))
      b.oval(0, 0, 15, 9, white(4))
    })
    // The waiter's cloth, and the dent where his trolley always hits.
    c.stamp(14, 36, 14, 20, (b) => b.rect(0, 0, 14, 20, checked(red)))
    c.shift(w - 22, 57, 12, 3, -1)
    c.shift(w - 20, 60, 9, 1, 1)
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

export const fern = (): Piece => ({
  name: 'fern',
  w: 50,
  h: 72,
  footprint: [15, 20, 12],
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

/** Two high benches and the table between them, with room for four. */
export function booth(leather: RampName, meals: Meal[]): Piece {
  const r = ramps[leather]
  const bench = (c: Canvas): void => {
    c.round(8, 34, 28, 59, 3, woodDark(3))
    c.round(8, 30, 29, 56, 4, r(2))
    for (const y of [28, 55]) cushion(c, 10, y, 27, 27, r, 3.5)
    block(c, 1, 1, 7, 56, 36, woodDark, 4.5)
    c.round(7, 4, 7, 64, 3, r(3))
    c.rect(8, 6, 2, 58, r(4.5))
    for (let y = 14; y < 62; y += 12) c.rect(10, y, 3, 1, r(1))
  }
  return {
    name: `booth/${leather}-${meals.join('-')}`,
    w: 132,
    h: 94,
    footprint: [1, 130, 62],
    sort: 62,
    table: true,
    glow: 170,
    parts: [[candle, 61, 58]],
    spots: [42, 13].flatMap((up): Spot[] => [
      { does: 'sit', x: 25, up, face: 'right', can: ['eat', 'rest'] },
      { does: 'sit', x: 107, up, face: 'left', can: ['eat', 'rest'] },
    ]),
    draw(c) {
      for (const flip of [false, true]) mirrored(c, flip, bench)
      c.lit(61, 76, 10, 15, woodDark, 3)
      c.lit(54, 89, 24, 4, woodDark, 3.5)
      c.stamp(41, 16, 50, 64, (b) => {
        b.rect(0, 0, 50, 64, checked(red))
        b.shift(0, 56, 50, 8, -1)
      })
      for (const [i, meal] of meals.entries()) served(c, i % 2 ? 72 : 43, 30 + (i >> 1) * 25, meal)
      c.stamp(60, 44, 12, 8, (b) => {
        b.round(0, 2, 12, 6, 2, wood(3))
        for (const x of [1, 6]) b.oval(x, 0, 5, 5, woodPale(5))
      })
    },
  }
}

/** A table laid for a birthday, with candles burning on the cake. */
export const birthdayTable = (): Piece => ({
  name: 'birthday-table',
  w: 150,
  h: 70,
  footprint: [3, 144, 36],
  table: true,
  frames: 2,
  loop: 220,
  glow: 260,
  draw(c, frame) {
    for (const x of [8, 136]) c.lit(x, 56, 6, 13, woodDark, 3)
    c.round(1, 9, 148, 54, 3, white(2.5))
    c.round(1, 9, 148, 43, 3, white(4))
    folds(c, 2, 53, 146, 9, 13)
    for (let i = 0; i < 26; i++)
      c.rect(
        5 + Math.floor(chance(i, 1) * 138),
        12 + Math.floor(chance(i, 2) * 37),
        2,
        1,
        [red, yellow, ramps.blue][i % 3]!(4),
      )
    for (const x of [14, 104]) for (const y of [15, 37]) served(c, x + (y % 5) * 3, y, y === 15 ? 'pasta' : 'soup')
    c.stamp(58, 12, 34, 28, (b) => {
      b.oval(0, 17, 34, 11, steel(5))
      b.round(3, 6, 28, 18, 5, ramps.pink(3.5))
      b.rect(3, 17, 28, 2, cream(5))
      b.oval(3, 2, 28, 13, cream(5))
      for (const [x, y] of [
        [6, 8],
        [12, 11],
        [20, 11],
        [26, 8],
      ] as const)
        b.rect(x, y, 2, 2, red(4))
    })
    for (const [i, x] of [68, 72, 77, 81].entries()) {
      c.rect(x, 12 + (i % 2) * 2, 1, 6, ramps.blue(4))
      c.rect(x - ((i + frame) % 2), 9 + (i % 2) * 2, 2, 3, yellow(4))
    }
    c.stamp(126, 20, 15, 14, (b) => {
      block(b, 0, 2, 15, 5, 7, ramps.teal)
      b.rect(6, 2, 3, 12, yellow(5))
      b.rect(4, 0, 7, 2, yellow(4))
    })
  },
})

/** A piano with a vase and a photo on top. */
export const piano = (): Piece => ({
  name: 'piano',
  w: 92,
  h: 86,
  footprint: [1, 90, 26],
  spots: [{ does: 'use', x: 46, up: -8, face: 'up', can: ['operate'] }],
  draw(c) {
    block(c, 1, 14, 90, 10, 61, woodDark, 4.5)
    for (const x of [5, 61]) board(c, x, 27, 26, 18, woodDark, 4)
    c.lit(35, 28, 22, 16, cream, 4)
    for (const y of [32, 36, 40]) c.rect(37, y, 18, 1, cream(1))
    c.lit(1, 47, 90, 15, woodDark, 4.5)
    c.rect(5, 49, 82, 9, (x, y) => (x % 4 === 0 && y < 54 && x % 28 > 4 ? black(1) : x % 4 === 0 ? white(2) : white(4)))
    c.rect(7, 62, 78, 20, woodDark(1.5))
    for (const x of [39, 49]) c.rect(x, 80, 4, 2, yellow(4))
    c.stamp(10, 2, 16, 18, (b) => {
      b.lit(5, 9, 6, 9, glass, 4)
      foliage(b, 0, 0, 16, 11, red, 4, 2)
    })
    c.stamp(66, 7, 13, 13, (b) => {
      b.lit(0, 0, 13, 13, yellow, 3)
      b.rect(2, 2, 9, 9, cream(3))
      b.rect(4, 5, 2, 6, black(3))
      b.rect(7, 5, 3, 6, white(5))
    })
  },
})

/** A box of herbs and geraniums that separates two areas. */
export const divider = (w: number): Piece => ({
  name: `divider-${w}`,
  w,
  h: 54,
  footprint: [1, w - 2, 16],
  draw(c) {
    block(c, 1, 18, w - 2, 10, 25, woodDark, 4.5)
    for (let x = 4; x + 26 < w; x += 28) board(c, x, 31, 26, 19, woodDark, 4)
    const bushes = Math.round(w / 17)
    for (let i = 0; i < bushes; i++) {
      const x = 2 + Math.round((i * (w - 27)) / (bushes - 1))
      foliage(c, x, 2 + (x % 5), 23, 23, x % 3 ? ramps.leaf : ramps.hedge, 4, x)
      if (x % 3) c.art(x + 7, 6 + (x % 7), ['.ll.', 'llmm', '.mm.'], { l: red(5), m: red(3.5) })
    }
  },
})

/** Copper pans, garlic and a string of chillies. */
export const panRail = (): Piece => ({
  name: 'pan-rail',
  w: 66,
  h: 34,
  layer: 'wall',
  draw(c) {
    c.lit(1, 2, 64, 2, black, 4)
    for (const [x, d] of [
      [4, 16],
      [23, 12],
    ] as const) {
      c.rect(x + (d >> 1) - 1, 4, 2, 10, woodDark(4))
      c.oval(x, 13, d, d, ramps.orange(2.5))
      c.oval(x + 2, 15, d - 5, d - 5, ramps.orange(4.5))
    }
    for (let y = 5; y < 26; y += 5) {
      c.oval(41 + (y % 2) * 2, y, 6, 6, cream(y % 2 ? 4 : 3))
      c.rect(54 + (y % 2) * 3, y, 3, 7, red(y % 2 ? 4 : 3))
    }
  },
})

export const cakeTrolley = (): Piece => ({
  name: 'cake-trolley',
  w: 72,
  h: 62,
  footprint: [4, 64, 16],
  spots: [{ does: 'use', x: -10, up: 4, face: 'right', can: ['work'], baseName: 'waiter' }],
  draw(c) {
    for (const x of [6, 63]) {
      c.lit(x, 20, 3, 36, yellow, 3)
      c.oval(x - 2, 54, 7, 7, black(3))
    }
    c.lit(1, 12, 3, 14, yellow, 3.5)
    block(c, 5, 42, 62, 9, 2, wood)
    for (const x of [14, 30]) c.stamp(x, 41, 12, 7, (b) => b.round(0, 0, 12, 7, 2, (_, y) => white(y % 2 ? 2 : 4)))
    block(c, 3, 16, 66, 17, 4, white, 3.5)
    for (const [i, icing] of (['woodDark', 'yellow', 'pink'] as const).entries())
      c.stamp(8 + i * 20, 10 + (i % 2) * 4, 16, 16, (b) => {
        b.round(0, 4, 16, 12, 3, ramps[icing](3.5))
        b.rect(0, 11, 16, 1, cream(5))
        b.oval(0, 1, 16, 8, ramps[icing](5))
        b.rect(7, 0, 3, 3, red(3.5))
      })
  },
})

/** A rack of lying bottles, with two standing bottles and a cheese on top. */
export const wineRack = (w: number): Piece => ({
  name: `wine-rack-${w}`,
  w,
  h: 66,
  footprint: [1, w - 2, 16],
  draw(c) {
    block(c, 1, 14, w - 2, 10, 41, woodDark, 4.5)
    for (let y = 27; y < 58; y += 9)
      for (let x = 5; x + 10 < w; x += 9) {
        c.rect(x, y, 8, 8, woodDark(0))
        if (chance(x, y, 3) < 0.15) continue
        c.round(x + 1, y + 2, 6, 6, 2, ramps.green(1.5))
        c.rect(x + 3, y + 4, 2, 2, chance(x, y, 4) < 0.6 ? red(4) : yellow(4))
      }
    for (const x of [8, 18])
      c.stamp(x, 2, 6, 19, (b) => {
        b.round(0, 7, 6, 12, 1, ramps.green(2))
        b.rect(2, 0, 2, 8, red(3))
        b.rect(0, 11, 6, 5, cream(4))
      })
    c.stamp(w - 28, 9, 20, 11, (b) => {
      b.round(0, 2, 20, 9, 3, yellow(3))
      b.oval(0, 0, 20, 7, yellow(5))
      b.clear(14, 4, 6, 7)
    })
  },
})

/** A bench with a newspaper, where guests wait for their table. */
export const settle = (leather: RampName): Piece => ({
  name: `settle-${leather}`,
  w: 80,
  h: 54,
  footprint: [1, 78, 22],
  sort: 16,
  spots: [
    { does: 'sit', x: 20, up: 13, face: 'right', can: ['queue'] },
    { does: 'sit', x: 60, up: 13, face: 'left', can: ['queue'] },
  ],
  draw(c) {
    const r = ramps[leather]
    for (const x of [4, 72]) c.lit(x, 44, 4, 9, woodDark, 3)
    block(c, 1, 1, 78, 4, 42, woodDark, 4.5)
    for (const x of [5, 40]) {
      cushion(c, x, 7, 35, 19, r, 3)
      for (const dx of [8, 17, 26]) c.rect(x + dx, 15, 2, 2, r(1))
      cushion(c, x, 25, 35, 17, r, 4)
    }
    c.stamp(33, 27, 14, 10, (b) => {
      b.lit(0, 0, 14, 10, white, 3.5)
      for (const y of [2, 5, 7]) b.rect(2, y, y > 2 ? 6 : 10, 1, black(y > 2 ? 5 : 2))
    })
  },
})

/** A high chair for a small child, with a bowl on its tray. */
export const highChair = (): Piece => ({
  name: 'high-chair',
  w: 30,
  h: 52,
  footprint: [3, 24, 10],
  draw(c) {
    c.slant(26, 25, [7, 10], [2, 5], woodPale(3))
    c.slant(26, 25, [20, 23], [25, 28], woodPale(2.5))
    c.rect(6, 40, 18, 2, woodPale(3.5))
    c.round(5, 1, 20, 22, 4, woodPale(3.5))
    cushion(c, 8, 4, 14, 16, red)
    c.stamp(2, 19, 26, 11, (b) => {
      block(b, 0, 0, 26, 8, 3, woodPale)
      b.oval(8, 1, 10, 6, yellow(4))
      b.oval(10, 2, 6, 3, ramps.orange(4))
    })
  },
})
