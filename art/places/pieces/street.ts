// What stands on streets and squares.
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, type Colour, type Ramp, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { block, foliage, grain, mirrored, pot } from './parts'

const { black, steel, stone, wood, woodPale, white, cream, yellow, glass, red } = ramps

function ring(c: Canvas, x: number, y: number, d: number, colour: Colour): void {
  const n = d * 4
  for (let i = 0; i < n; i++) {
    const t = (i / n) * Math.PI * 2
    c.dot(Math.round(x + d / 2 + (cos(t) * d) / 2), Math.round(y + d / 2 + (sin(t) * d) / 2), colour)
  }
}

/** Frames: off, on. */
export const streetLamp = (): Piece => ({
  name: 'street-lamp',
  glow: 150,
  lit: true,
  w: 34,
  h: 118,
  footprint: [11, 12, 8],
  shadow: 'round',
  frames: 2,
  draw(c, frame) {
    c.lit(15, 26, 4, 84, black, 3)
    c.round(11, 104, 12, 13, 2, black(3))
    c.rect(12, 105, 2, 10, black(5))
    c.rect(13, 98, 8, 3, black(4))
    c.rect(12, 40, 10, 2, black(4))
    c.rect(8, 26, 18, 3, black(4))
    c.slant(9, 17, [6, 28], [10, 24], yellow(frame ? 5 : 4))
    c.slant(10, 15, [8, 12], [11, 14], frame ? white(5) : yellow(5))
    c.rect(16, 9, 1, 17, black(3))
    c.slant(3, 6, [13, 21], [4, 30], black(3))
    c.rect(6, 8, 22, 1, black(5))
    c.rect(15, 1, 4, 3, black(4))
  },
})

export const bench = (colour: RampName = 'wood'): Piece => ({
  name: `bench-${colour}`,
  w: 76,
  h: 44,
  footprint: [2, 72, 18],
  sort: 12,
  spots: [
    { does: 'sit', x: 20, up: 10, face: 'right' },
    { does: 'sit', x: 56, up: 10, face: 'left' },
  ],
  draw(c) {
    const r = ramps[colour]
    for (const x of [6, 65]) {
      c.lit(x, 6, 4, 37, black, 3)
    }
    for (const y of [3, 9, 15]) {
      c.lit(2, y, 72, 5, r, 3.5)
      c.rect(2, y + 4, 72, 1, r(1))
    }
    for (const y of [22, 27]) {
      c.lit(1, y, 74, 5, r, 4)
      c.rect(1, y + 4, 74, 1, r(2))
    }
    c.rect(1, 32, 74, 3, r(2.5))
    for (const x of [2, 70]) {
      c.rect(x, 17, 4, 9, black(4))
      c.rect(x - 1, 17, 6, 2, black(5))
    }
  },
})

export const mailbox = (): Piece => ({
  name: 'mailbox',
  w: 32,
  h: 58,
  footprint: [5, 22, 12],
  spots: [{ does: 'use', x: 16, up: -10, face: 'up', can: ['operate'] }],
  draw(c) {
    c.rect(13, 38, 6, 19, steel(2))
    c.rect(13, 38, 2, 19, steel(4))
    c.rect(8, 54, 16, 3, steel(2))
    c.round(2, 1, 28, 38, 7, red(3))
    c.round(2, 1, 28, 10, 7, red(4.5))
    c.rect(8, 2, 16, 1, red(5))
    c.rect(3, 8, 2, 28, red(4.5))
    c.rect(27, 8, 2, 28, red(2))
    c.rect(6, 13, 20, 4, black(0))
    c.rect(6, 17, 20, 1, red(5))
    c.rect(9, 22, 14, 10, cream(4))
    c.line(9, 22, 15, 27, cream(1))
    c.line(22, 22, 16, 27, cream(1))
    c.rect(4, 36, 24, 2, red(1.5))
  },
})

export const litterBin = (colour: RampName = 'green'): Piece => ({
  name: `litter-bin-${colour}`,
  w: 26,
  h: 40,
  footprint: [4, 18, 10],
  shadow: 'round',
  draw(c) {
    const r = ramps[colour]
    c.rect(3, 9, 20, 29, r(2.5))
    for (let x = 4; x < 22; x += 4) {
      c.rect(x, 10, 2, 27, r(4))
    }
    c.rect(19, 9, 4, 29, r(1.5))
    c.rect(3, 36, 20, 2, r(1))
    c.oval(1, 2, 24, 12, r(4.5))
    c.oval(5, 4, 16, 7, black(1))
    c.rect(9, 4, 5, 4, cream(4))
    c.rect(9, 4, 5, 1, red(4))
  },
})

/** Three containers for sorted waste. */
export const recycling = (): Piece => ({
  name: 'recycling',
  w: 98,
  h: 56,
  footprint: [2, 94, 22],
  draw(c) {
    for (const [i, n] of (['blue', 'yellow', 'green'] as const).entries()) {
      const [x, r] = [1 + i * 32, ramps[n]]
      c.rect(x + 3, 51, 5, 4, black(2))
      c.rect(x + 23, 51, 5, 4, black(2))
      c.rect(x, 18, 31, 34, r(3))
      c.rect(x, 18, 2, 34, r(4.5))
      c.rect(x + 28, 18, 3, 34, r(1.5))
      c.round(x, 2, 31, 17, 4, r(4))
      c.rect(x + 4, 3, 23, 1, r(5))
      c.rect(x, 18, 31, 1, r(1))
      c.rect(x + 9, 8, 13, 5, black(1))
      c.rect(x + 9, 13, 13, 1, r(5))
      c.rect(x + 8, 26, 15, 15, white(4))
      if (i === 0) {
        c.rect(x + 11, 28, 9, 11, ramps.blue(4))
        c.rect(x + 12, 30, 6, 1, white(5))
        c.rect(x + 12, 33, 6, 1, white(5))
      } else if (i === 1) {
        c.rect(x + 13, 31, 6, 8, yellow(3))
        c.rect(x + 14, 28, 3, 3, yellow(2))
      } else {
        c.rect(x + 12, 31, 7, 8, ramps.green(3))
        c.rect(x + 14, 27, 3, 4, ramps.green(2))
      }
    }
  },
})

export const bicycle = (colour: RampName = 'blue'): Piece => ({
  name: `bicycle-${colour}`,
  w: 62,
  h: 42,
  footprint: [6, 50, 6],
  draw(c) {
    const r = ramps[colour]
    for (const x of [3, 37]) {
      ring(c, x, 18, 21, black(3))
      ring(c, x + 1, 19, 19, steel(4))
      c.line(x + 10, 20, x + 10, 38, steel(3))
      c.line(x + 2, 29, x + 19, 29, steel(3))
      c.rect(x + 9, 28, 3, 3, black(3))
    }
    const tube = (x0: number, y0: number, x1: number, y1: number): void => {
      c.line(x0, y0, x1, y1, r(4))
      c.line(x0, y0 + 1, x1, y1 + 1, r(2.5))
    }
    tube(13, 28, 22, 14)
    tube(22, 14, 41, 13)
    tube(41, 14, 29, 30)
    tube(29, 30, 22, 14)
    tube(13, 28, 29, 30)
    tube(41, 11, 48, 28)
    c.rect(21, 10, 2, 5, steel(3))
    c.round(16, 7, 12, 4, 1, wood(3))
    c.rect(17, 7, 9, 1, wood(5))
    c.rect(39, 6, 2, 6, steel(3))
    c.rect(36, 4, 8, 2, black(4))
    c.rect(35, 5, 3, 3, wood(3))
    c.oval(26, 27, 7, 7, steel(2))
    c.rect(29, 33, 5, 2, black(3))
    c.stamp(43, 6, 15, 10, (b) => {
      b.slant(0, 10, [0, 15], [2, 13], woodPale(3.5))
      for (let i = 2; i < 13; i += 3) b.rect(i, 2, 1, 7, woodPale(1.5))
      b.rect(0, 0, 15, 2, woodPale(5))
    })
  },
})

export const car = (colour: RampName = 'yellow', face: 'left' | 'right' = 'right'): Piece => ({
  name: `car-${colour}-${face}`,
  w: 138,
  h: 76,
  footprint: [4, 130, 34],
  draw(c) {
    mirrored(c, face === 'left', (d) => drawCar(d, ramps[colour]))
  },
})

function drawCar(c: Canvas, r: Ramp): void {
  c.round(2, 32, 134, 34, 8, r(3))
  c.round(2, 30, 134, 20, 9, r(4))
  c.rect(10, 31, 118, 1, r(5))
  c.rect(4, 50, 130, 1, r(5))
  c.rect(4, 51, 130, 1, r(2))
  c.rect(4, 60, 130, 6, r(2))
  c.slant(8, 34, [34, 100], [22, 114], r(2.5))
  c.round(33, 2, 68, 16, 6, r(4))
  c.rect(38, 3, 56, 1, r(5))
  c.rect(34, 15, 66, 3, r(3))
  c.slant(19, 22, [37, 64], [29, 64], glass(2.5))
  c.slant(19, 22, [69, 97], [69, 106], glass(2.5))
  c.slant(20, 20, [52, 58], [38, 44], glass(5))
  c.slant(20, 20, [86, 91], [74, 79], glass(5))
  c.rect(28, 41, 80, 1, r(1))
  c.rect(64, 18, 5, 24, r(3))
  c.rect(66, 42, 1, 20, r(1))
  c.rect(27, 42, 1, 18, r(1.5))
  c.rect(108, 42, 1, 18, r(1.5))
  c.rect(54, 46, 8, 2, white(4))
  c.rect(54, 48, 8, 1, r(1))
  c.rect(94, 46, 8, 2, white(4))
  c.rect(94, 48, 8, 1, r(1))
  c.round(129, 40, 6, 8, 2, white(5))
  c.lit(3, 40, 5, 8, red, 4)
  c.rect(1, 56, 10, 5, steel(4))
  c.rect(127, 56, 10, 5, steel(4))
  for (const x of [18, 96]) {
    c.oval(x - 2, 48, 28, 24, r(1))
    c.oval(x, 51, 24, 24, black(2))
    c.oval(x + 5, 56, 14, 14, steel(4))
    c.oval(x + 6, 57, 12, 12, steel(3))
    c.oval(x + 9, 60, 6, 6, steel(5))
  }
}

/** A round table with two chairs, under a parasol. */
export function terraceTable(colour: RampName = 'red'): Piece {
  const r = ramps[colour]
  const table = (c: Canvas): void => {
    c.rect(42, 82, 5, 31, steel(3))
    c.lit(34, 111, 21, 4, steel, 2)
    c.oval(22, 78, 45, 20, cream(2))
    c.oval(22, 76, 45, 19, cream(4))
    c.rect(34, 77, 20, 1, cream(5))
    c.stamp(29, 81, 9, 7, (b) => {
      b.oval(0, 1, 9, 6, white(4))
      b.oval(2, 2, 5, 3, wood(2))
    })
    c.stamp(52, 82, 8, 6, (b) => {
      b.oval(0, 0, 8, 6, white(4))
      b.oval(2, 1, 4, 3, ramps.pink(4))
    })
    c.lit(43, 34, 3, 52, wood, 3)
    // The parasol has seven panels. Those on the left are lighter.
    for (let j = 0; j < 40; j++) {
      const half = Math.round(42 * Math.sqrt((j + 1) / 40))
      for (let i = -half; i <= half; i++) {
        const panel = Math.floor(((i / half + 1) / 2) * 6.999)
        const from = panel % 2 ? cream : r
        c.dot(44 + i, 4 + j, from(j > 36 ? 2.5 : panel < 3 ? 4.5 : panel < 5 ? 4 : 3))
      }
    }
    for (let i = -40; i < 40; i += 12) c.rect(44 + i + 2, 44, 8, 3, ((i + 40) / 12) % 2 ? cream(2.5) : r(2.5))
    c.rect(43, 1, 3, 4, wood(4))
  }
  return {
    name: `terrace-table-${colour}`,
    table: true,
    w: 88,
    h: 116,
    footprint: [10, 68, 20],
    sort: 14,
    spots: [
      { does: 'sit', x: 14, up: 11, face: 'right', can: ['eat', 'rest'] },
      { does: 'sit', x: 74, up: 11, face: 'left', can: ['eat', 'rest'] },
    ],
    draw(c) {
      for (const [x, back] of [
        [8, 8],
        [62, 77],
      ] as const) {
        c.rect(x, 96, 17, 4, woodPale(4))
        c.rect(x, 100, 17, 2, woodPale(2))
        for (const lx of [x, x + 14]) c.rect(lx, 100, 3, 14, woodPale(2.5))
        c.lit(back, 78, 3, 22, woodPale, 3.5)
      }
      table(c)
    },
    front: table,
  }
}

export const menuBoard = (): Piece => ({
  name: 'menu-board',
  w: 32,
  h: 46,
  footprint: [3, 26, 10],
  draw(c) {
    for (const x of [3, 25]) c.rect(x, 4, 4, 41, wood(2.5))
    c.lit(2, 2, 28, 34, wood, 3.5)
    c.rect(5, 5, 22, 28, black(2))
    c.oval(9, 8, 14, 8, cream(4))
    c.oval(12, 9, 8, 5, ramps.orange(4))
    for (const [y, w] of [
      [20, 14],
      [23, 10],
      [26, 13],
      [29, 8],
    ] as const)
      c.rect(9, y, w, 1, white(3.5))
  },
})

/** Crates of fruit and vegetables on a sloping stand. */
export const fruitStand = (): Piece => ({
  name: 'fruit-stand',
  w: 82,
  h: 50,
  footprint: [2, 78, 20],
  spots: [{ does: 'use', x: 41, up: -10, face: 'up', can: ['shop'] }],
  draw(c) {
    for (const x of [4, 72]) c.rect(x, 38, 5, 11, wood(2))
    for (const [row, y] of [3, 20].entries())
      for (let i = 0; i < 3; i++) {
        const x = 1 + i * 27
        const r = ramps[(['red', 'orange', 'green', 'yellow', 'purple', 'pink'] as const)[row * 3 + i]!]
        c.rect(x, y, 26, 22, woodPale(3))
        c.rect(x + 2, y + 2, 22, 13, woodPale(0.5))
        for (const [fx, fy] of [
          [3, 0],
          [10, 0],
          [17, 0],
          [6, 5],
          [13, 5],
          [3, 10],
          [10, 10],
          [17, 10],
        ] as const)
          c.stamp(x + fx, y + fy, 6, 6, (f) => {
            f.round(0, 0, 6, 6, 2, r(3.5))
            f.rect(1, 1, 2, 2, r(5))
          })
        c.lit(x, y + 15, 26, 7, woodPale, 3.5)
        c.rect(x, y + 18, 26, 1, woodPale(1.5))
        c.rect(x + 25, y, 1, 22, woodPale(1))
        c.rect(x + 9, y + 15, 8, 6, white(4))
        c.rect(x + 11, y + 17, 4, 1, red(3))
      }
  },
})

export const planter = (colour: RampName = 'cream', flower: RampName = 'pink'): Piece => ({
  name: `planter-${colour}-${flower}`,
  w: 36,
  h: 52,
  footprint: [6, 24, 12],
  shadow: 'round',
  draw(c) {
    foliage(c, 2, 1, 32, 30, ramps.hedge, 4, 8)
    for (const [x, y] of [
      [8, 8],
      [16, 4],
      [24, 9],
      [12, 16],
      [21, 17],
      [28, 19],
      [5, 20],
    ] as const) {
      c.rect(x, y, 3, 3, ramps[flower](4))
      c.dot(x + 1, y + 1, yellow(5))
    }
    pot(c, 6, 27, 24, 24, ramps[colour])
  },
})

export const hydrant = (): Piece => ({
  name: 'hydrant',
  w: 24,
  h: 36,
  footprint: [4, 16, 8],
  shadow: 'round',
  draw(c) {
    c.round(6, 6, 12, 28, 3, red(3))
    c.rect(8, 8, 2, 22, red(5))
    c.rect(15, 8, 2, 24, red(1.5))
    c.round(5, 2, 14, 7, 3, red(4))
    c.rect(3, 14, 18, 5, red(3.5))
    c.rect(3, 14, 3, 5, yellow(4))
    c.rect(18, 14, 3, 5, yellow(3))
    c.lit(4, 31, 16, 4, red, 2)
  },
})

/** A sign without words on a post: 'tree' marks a park, 'walk' a crossing. */
export const sign = (kind: 'tree' | 'walk'): Piece => ({
  name: `sign-${kind}`,
  w: 30,
  h: 76,
  footprint: [11, 8, 6],
  shadow: 'round',
  draw(c) {
    c.lit(13, 26, 4, 49, steel, 2.5)
    const r = kind === 'tree' ? ramps.green : ramps.blue
    c.round(2, 2, 26, 26, 4, white(4))
    c.round(4, 4, 22, 22, 3, r(3))
    c.rect(6, 4, 18, 1, r(5))
    if (kind === 'tree') {
      c.oval(9, 7, 12, 11, white(5))
      c.rect(14, 17, 2, 6, white(5))
    } else {
      c.rect(14, 6, 3, 3, white(5))
      c.rect(13, 10, 4, 6, white(5))
      c.line(13, 16, 10, 22, white(5))
      c.line(16, 16, 19, 22, white(5))
      c.line(12, 11, 9, 14, white(5))
      c.line(17, 11, 20, 14, white(5))
    }
  },
})

/** A stone gate post with a ball on top. */
export const gatePost = (): Piece => ({
  name: 'gate-post',
  w: 30,
  h: 66,
  footprint: [2, 26, 16],
  draw(c) {
    block(c, 4, 18, 22, 8, 36, stone, 4)
    for (const y of [34, 44, 54]) c.rect(4, y, 22, 1, stone(1.5))
    c.rect(14, 27, 1, 7, stone(1.5))
    c.rect(10, 35, 1, 9, stone(1.5))
    c.rect(19, 45, 1, 9, stone(1.5))
    c.lit(2, 58, 26, 7, stone, 3)
    c.rect(2, 17, 26, 5, stone(4.5))
    c.rect(2, 21, 26, 2, stone(2))
    c.oval(8, 2, 14, 15, stone(3))
    c.oval(8, 2, 11, 11, stone(4))
    c.rect(11, 4, 4, 3, stone(5))
  },
})

const nearBench = (c: Canvas): void => block(c, 4, 42, 82, 7, 4, wood, 4)

export const picnicTable = (): Piece => ({
  name: 'picnic-table',
  table: true,
  w: 90,
  h: 58,
  footprint: [3, 84, 34],
  sort: 12,
  front: nearBench,
  spots: [
    { does: 'sit', x: 26, up: 10, face: 'up', can: ['eat', 'rest'] },
    { does: 'sit', x: 64, up: 10, face: 'up', can: ['eat', 'rest'] },
  ],
  draw(c) {
    block(c, 4, 1, 82, 7, 4, wood, 3.5)
    for (const x of [16, 66]) {
      c.slant(22, 34, [x + 2, x + 7], [x - 5, x], wood(2))
      c.slant(22, 34, [x + 2, x + 7], [x + 8, x + 13], wood(2.5))
    }
    block(c, 1, 12, 88, 22, 4, woodPale, 3.5)
    for (const y of [17, 22, 27]) c.rect(2, y, 86, 1, woodPale(2))
    grain(c, 4, 13, 80, 20, 5)
    nearBench(c)
    c.stamp(34, 13, 24, 15, (b) => {
      for (let j = 0; j < 15; j++)
        for (let i = 0; i < 24; i++) b.dot(i, j, (Math.floor(i / 4) + Math.floor(j / 4)) % 2 ? red(3.5) : white(4))
    })
    c.stamp(40, 8, 13, 12, (b) => {
      b.slant(4, 8, [0, 13], [1, 12], woodPale(2.5))
      b.rect(0, 4, 13, 1, woodPale(5))
      b.rect(3, 0, 7, 1, woodPale(2))
      b.rect(2, 1, 1, 3, woodPale(2))
      b.rect(10, 1, 1, 3, woodPale(2))
    })
  },
})

/** A full shopping cart with its handle on the left. */
export const cart = (): Piece => ({
  name: 'cart',
  w: 38,
  h: 32,
  footprint: [6, 28, 8],
  shadow: 'round',
  draw(c) {
    for (const x of [10, 28]) {
      c.oval(x, 26, 5, 5, black(3))
      c.rect(x + 2, 28, 1, 1, steel(5))
    }
    c.rect(9, 25, 23, 1, steel(2))
    c.line(8, 15, 12, 25, steel(3))
    // Bread, milk and vegetables stick out of the cart.
    c.stamp(12, 6, 5, 11, (b) => {
      b.round(0, 0, 5, 11, 2, woodPale(3.5))
      b.rect(1, 1, 1, 8, woodPale(5))
    })
    c.stamp(18, 7, 6, 10, (b) => {
      b.lit(0, 2, 6, 8, white, 4)
      b.rect(1, 0, 4, 2, ramps.blue(4))
      b.rect(0, 5, 6, 2, ramps.blue(4))
    })
    c.stamp(25, 7, 8, 9, (b) => {
      b.oval(0, 0, 8, 8, ramps.leaf(4))
      b.rect(2, 1, 2, 2, ramps.leaf(5))
      b.oval(3, 4, 5, 5, red(4))
    })
    c.slant(14, 10, [7, 36], [11, 33], steel(3.5))
    for (let x = 10; x < 35; x += 3) c.rect(x, 16, 1, 7, steel(1.5))
    c.rect(8, 19, 26, 1, steel(2))
    c.rect(7, 14, 29, 1, steel(5))
    c.rect(2, 14, 6, 2, red(3.5))
    c.rect(2, 14, 6, 1, red(5))
  },
})

/** Where street musicians play: a small carpet, and an open guitar case with coins. */
export const buskersCorner = (): Piece => ({
  name: 'buskers-corner',
  w: 96,
  h: 40,
  layer: 'floor',
  spots: [
    { does: 'use', x: 28, up: 22, face: 'down', can: ['perform'] },
    { does: 'use', x: 62, up: 22, face: 'down', can: ['perform'] },
  ],
  draw(c) {
    c.slant(2, 30, [6, 88], [2, 93], ramps.purple(3))
    c.slant(5, 24, [11, 83], [8, 87], ramps.purple(4))
    for (let x = 14; x < 82; x += 12) c.art(x, 14, [' o ', 'ooo', ' o '], { o: yellow(4) })
    for (let x = 4; x < 92; x += 4) c.rect(x, 32, 1, 3, cream(3.5))
    c.stamp(34, 26, 30, 11, (b) => {
      b.round(0, 0, 30, 11, 4, black(3))
      b.round(2, 2, 26, 7, 3, red(3))
      for (const [x, y] of [
        [7, 4],
        [12, 6],
        [17, 3],
        [22, 5],
      ] as const)
        b.rect(x, y, 2, 2, yellow(5))
    })
  },
})
