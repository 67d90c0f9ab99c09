// From grain to flour: the mills, what drives them, and sacks of both.
import { cos, sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { emblem, EMBLEMS, figures, nth, sack, servedAt, sheet, spotInFront, wheel, writing } from './indoor-parts'
import { blades, block, board, grain } from './parts'

const { wood, woodPale, woodDark, white, cream, steel, black, yellow, red, stone, sand, green, blue, teal, orange } =
  ramps

/** Millstones under a hopper, shown while the workshop has this mill set up. */
export const mill = (n: number): Piece => ({
  name: `mill-${n}`,
  w: 96,
  h: 96,
  footprint: [3, 90, 26],
  objectFields: { requires_workstation: `mill_${n}` },
  frames: 4,
  states: { running: [1, 2, 3] },
  spots: [{ ...spotInFront(20, 'mill', 'work'), anim: { self: '' } }],
  draw(c, frame) {
    const paint = nth([green, red, teal], n + Math.floor(n / 3))
    for (const x of [6, 60]) c.lit(x, 86, 6, 9, woodDark, 3.5)
    block(c, 3, 50, 66, 20, 20, paint, 4)
    for (const x of [6, 37]) board(c, x, 73, 29, 14, paint, 3)
    figures(c, 50, 78, String(n + 1), cream(5))
    for (const x of [5, 63]) c.lit(x, 12, 4, 46, wood, 3)
    c.stamp(10, 34, 52, 33, (b) => {
      b.round(0, 12, 52, 21, 10, stone(2))
      b.round(2, 6, 48, 20, 9, stone(3))
      b.oval(2, 0, 48, 19, stone(5))
      for (let i = 0; i < 8; i++) {
        const angle = ((i + frame / 3) * Math.PI) / 4
        b.line(26, 9, 26 + Math.round(cos(angle) * 21), 9 + Math.round(sin(angle) * 8), stone(3.5))
      }
      b.oval(20, 6, 12, 6, stone(1))
      b.rect(9, 26, 34, 1, cream(5))
    })
    c.lit(3, 18, 66, 4, wood, 3.5)
    c.stamp(16, 3, 40, 32, (b) => {
      b.slant(10, 22, [0, 40], [16, 24], (_, y) => woodPale(y % 6 === 3 ? 2.5 : 3.5))
      b.slant(10, 22, [32, 40], [22, 24], woodPale(2))
      b.lit(0, 2, 40, 10, woodPale, 4)
      b.oval(3, 0, 34, 10, (x, y) => nth([yellow, cream, sand], n)((x * 3 + y * 5 + frame) % 7 ? 4 : 2))
      emblem(b, 16, 15, EMBLEMS.ear, paint(2))
    })
    if (frame) c.rect(35, 35, 2, 8, (x, y) => yellow((x + y + frame) % 3 ? 5 : 2))
    c.stamp(66, 34, 28, 28, (b) => wheel(b, 14, 14, 14, yellow, frame / 3, 4))
    c.stamp(71, 76, 22, 18, (b) => {
      b.round(0, 2, 22, 16, 4, sand(3))
      b.oval(0, 0, 22, 9, sand(4.5))
      b.oval(3, 1, 16, 6, white(5))
      b.rect(1, 12, 20, 2, paint(3.5))
    })
    c.stamp(67, 65, 15, 8, (b) => b.slant(0, 8, [0, 7], [6, 15], woodPale(4)))
    if (frame) c.rect(79, 72, 3, 7, (x, y) => white((x + y + frame) % 3 ? 5 : 2))
  },
})

/** The base that a mill is bolted to. The bolts can be seen while no mill stands on it. */
export const millBed = (): Piece => ({
  name: 'mill-bed',
  w: 104,
  h: 40,
  layer: 'floor',
  draw(c) {
    block(c, 1, 1, 102, 34, 4, stone, 3.5)
    for (const x of [34, 68]) c.rect(x, 2, 1, 32, stone(2.5))
    for (const x of [9, 90]) for (const y of [6, 26]) c.lit(x, y, 4, 4, steel, 2)
  },
})

/** The large wheel that drives the mills, and the small one that it turns. */
export const greatWheel = (): Piece => ({
  name: 'great-wheel',
  w: 132,
  h: 112,
  footprint: [1, 130, 22],
  frames: 4,
  loop: 220,
  draw(c, frame) {
    for (const [x, y, radius, teeth, turn, r] of [
      [50, 52, 44, 24, frame / 4, wood],
      [110, 30, 16, 12, -frame / 4, steel],
    ] as const)
      c.stamp(x - radius - 4, y - radius - 4, 2 * radius + 8, 2 * radius + 8, (b) => {
        const middle = radius + 4
        for (let n = 0; n < teeth; n++) {
          const angle = ((n + turn * 3) * 2 * Math.PI) / teeth
          b.lit(
            middle - 2 + Math.round(cos(angle) * (radius + 1)),
            middle - 2 + Math.round(sin(angle) * (radius + 1)),
            5,
            5,
            r,
            3.5,
          )
        }
        wheel(b, middle, middle, radius, r, turn, teeth / 3)
      })
    c.stamp(106, 34, 8, 54, (b) => b.lit(0, 0, 8, 54, woodDark, 4))
    block(c, 1, 84, 130, 8, 19, stone)
    for (let x = 14; x < 130; x += 26) c.rect(x, 93, 1, 17, stone(1.5))
    c.rect(1, 101, 130, 1, stone(1.5))
  },
})

export const lineShaft = (w: number): Piece => ({
  name: `line-shaft-${w}`,
  w,
  h: 30,
  frames: 3,
  loop: 150,
  draw(c, frame) {
    for (const y of [3, 25])
      c.rect(14, y, w - 28, 2, (x) => woodDark((x + (y > 9 ? frame : 3 - frame) * 3) % 9 < 2 ? 5 : 3))
    for (const x of [14, w >> 1, w - 14]) wheel(c, x, 15, 12, red, frame / 3, 5)
  },
})

export const sackPile = (stuff: RampName, mark: RampName): Piece => ({
  name: `sack-pile-${stuff}-${mark}`,
  w: 76,
  h: 60,
  footprint: [1, 74, 22],
  draw(c) {
    block(c, 1, 42, 74, 12, 5, wood)
    for (const [x, y] of [
      [15, 4],
      [39, 6],
      [4, 23],
      [27, 24],
      [50, 23],
    ] as const)
      sack(c, x, y, ramps[stuff], ramps[mark])
  },
})

/** Bins of wheat, rice and beans. */
export const grainBins = (): Piece => ({
  name: 'grain-bins',
  w: 124,
  h: 62,
  footprint: [1, 122, 26],
  spots: [spotInFront(62, 'work')],
  draw(c) {
    block(c, 1, 12, 122, 24, 25, wood)
    for (const [n, r] of [yellow, cream, green].entries()) {
      const x = 5 + n * 39
      c.rect(x, 15, 36, 18, wood(1))
      c.round(x, 13, 36, 20, 6, (i, j) => r((i * 3 + j * 7 + ((i * j) >> 2)) % 6 ? (j < 23 ? 4.5 : 4) : 2.5))
      board(c, x, 39, 36, 19, wood, 3.5)
      sheet(c, x + 11, 44, 14, 8, cream)
    }
    c.stamp(62, 5, 10, 18, (b) => {
      b.lit(4, 0, 3, 9, woodDark, 4)
      b.round(0, 8, 10, 10, 3, steel(5))
    })
  },
})

/** Scales for sacks, with a needle that keeps moving. */
export const sackScales = (): Piece => ({
  name: 'sack-scales',
  w: 48,
  h: 78,
  footprint: [2, 44, 18],
  frames: 2,
  loop: 600,
  spots: [spotInFront(24, 'work')],
  draw(c, frame) {
    c.lit(21, 22, 6, 42, red, 3)
    block(c, 2, 58, 44, 13, 6, steel)
    c.oval(9, 1, 30, 30, red(3.5))
    c.oval(12, 4, 24, 24, cream(5))
    for (let n = 0; n < 8; n++)
      c.dot(24 + Math.round(cos((n * Math.PI) / 4) * 9), 16 + Math.round(sin((n * Math.PI) / 4) * 9), black(3))
    c.line(24, 16, 29 + frame * 2, 9 + frame * 2, red(2))
    sack(c, 13, 40, cream, blue)
  },
})

export const sheaves = (): Piece => ({
  name: 'sheaves',
  w: 54,
  h: 58,
  footprint: [4, 46, 14],
  shadow: 'round',
  draw(c) {
    for (const [x, y] of [
      [2, 2],
      [24, 7],
    ] as const)
      c.stamp(x, y, 28, 49, (b) => {
        b.slant(26, 23, [10, 18], [4, 24], (i) => yellow(i % 3 ? 4 : 2.5))
        blades(
          b,
          14,
          27,
          [
            [-11, -17],
            [11, -16],
            [-6, -23],
            [6, -22],
            [0, -25],
          ],
          yellow,
          4,
        )
        b.lit(9, 26, 10, 3, red, 3.5)
      })
  },
})

/** A sack with a hole, and a mouse at the spilt grain. */
export const leakingSack = (): Piece => ({
  name: 'leaking-sack',
  w: 62,
  h: 34,
  footprint: [2, 22, 12],
  frames: 4,
  loop: 280,
  draw(c, frame) {
    sack(c, 2, 3, sand, green)
    c.oval(18, 24, 22, 8, (x, y) => yellow((x + y * 2) % 4 ? 4.5 : 3))
    const y = 22 + (frame % 2)
    c.art(
      39,
      y,
      ['...pp.........', '..oppoooo.....', '.oooooooooo...', 'okooooooooo..p', 'pooooooooooppp', '..p....pp.....'],
      { o: stone(4), p: ramps.pink(4), k: black(0) },
    )
    if (frame === 2) c.dot(53, y + 2, ramps.pink(4))
  },
})

/** The counter where flour and oil are sold. */
export const millCounter = (): Piece => ({
  name: 'mill-counter',
  w: 140,
  h: 66,
  footprint: [1, 138, 28],
  spots: servedAt(72, 'checkout', 'work'),
  draw(c) {
    for (const x of [4, 104])
      c.stamp(x, 34, 32, 30, (b) => {
        b.round(0, 0, 32, 30, 5, (i) => wood(i % 6 === 5 ? 1.5 : i < 12 ? 3.5 : 2.5))
        for (const y of [11, 23]) b.rect(0, y, 32, 2, steel(2))
      })
    c.rect(37, 42, 66, 20, (x) => cream(x % 10 < 2 ? 2 : 3))
    c.rect(37, 57, 66, 2, red(3))
    block(c, 1, 20, 138, 18, 5, woodPale)
    grain(c, 2, 21, 136, 16)
    for (let n = 0; n < 3; n++) {
      c.stamp(7 + n * 16, 11 + (n % 2) * 3, 13, 19, (b) => {
        block(b, 0, 0, 13, 4, 15, cream, 5)
        emblem(b, 3, 8, EMBLEMS.ear, nth([red, blue, green], n)(3))
      })
      c.stamp(102 + n * 11, 12, 8, 20, (b) => {
        b.lit(0, 7, 8, 13, nth([yellow, orange], n), 4)
        b.lit(2, 0, 4, 7, ramps.glass, 4)
        b.rect(1, 12, 6, 4, cream(5))
      })
    }
  },
})

export const orderSlate = (): Piece => ({
  name: 'order-slate',
  w: 54,
  h: 38,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 52, 36, woodPale, 3.5)
    c.rect(4, 4, 46, 30, black(3))
    for (const [n, weight] of ['25', '50', '10'].entries()) {
      emblem(c, 6, 6 + n * 9, EMBLEMS.ear, yellow(5))
      writing(c, 16, 9 + n * 9, 20, 1, white(3))
      figures(c, 39, 7 + n * 9, weight, white(4))
    }
  },
})

/** An oil press that drips into a jug. */
export const oilPress = (): Piece => ({
  name: 'oil-press',
  w: 84,
  h: 84,
  footprint: [2, 80, 22],
  frames: 3,
  loop: 330,
  spots: [spotInFront(24, 'work')],
  draw(c, frame) {
    for (const x of [4, 52]) c.lit(x, 14, 7, 68, woodDark, 4.5)
    c.rect(28, 4, 7, 40, (x, y) => steel((y + (x >> 2)) % 3 ? 4.5 : 2))
    c.lit(12, 3, 39, 4, red, 3.5)
    block(c, 2, 14, 59, 5, 8, wood)
    block(c, 2, 62, 60, 10, 6, stone)
    c.stamp(14, 38, 35, 30, (b) => {
      b.round(0, 4, 35, 26, 5, (x) => woodPale(x % 5 === 4 ? 1 : x < 14 ? 4 : 3))
      for (const y of [14, 23]) b.rect(0, y, 35, 2, steel(2))
      b.oval(0, 0, 35, 11, woodPale(5))
    })
    c.lit(58, 60, 13, 3, steel, 4)
    c.stamp(63, 69, 17, 13, (b) => {
      b.round(0, 1, 17, 12, 4, blue(4))
      b.oval(2, 0, 13, 5, yellow(4.5))
    })
    c.rect(70, 63 + frame * 2, 2, 3, yellow(5))
  },
})

export const sackBarrow = (): Piece => ({
  name: 'sack-barrow',
  w: 82,
  h: 54,
  footprint: [4, 74, 16],
  draw(c) {
    c.lit(1, 26, 26, 3, woodPale, 3.5)
    c.lit(22, 38, 4, 14, wood, 2.5)
    block(c, 18, 20, 62, 14, 6, wood)
    sack(c, 24, 3, cream, red)
    sack(c, 49, 2, cream, red)
    wheel(c, 62, 41, 12, woodDark)
  },
})
