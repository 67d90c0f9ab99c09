// Weights, and what they are kept on.
import type { Canvas } from '../../tools/canvas'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import { planks } from '../materials'
import type { Piece } from '../place'
import { block, cushion } from './parts'

const { steel, black, orange, white, teal, yellow, red, blue, woodPale, green } = ramps

function plate(c: Canvas, x: number, y: number, d: number, r: Ramp): void {
  c.stamp(x, y, d, d, (b) => {
    b.oval(0, 0, d, d, r(4))
    b.oval(2, 2, d - 3, d - 3, r(2))
    b.oval(3, 3, d - 5, d - 5, r(3))
    b.oval((d >> 1) - 2, (d >> 1) - 2, 4, 4, steel(5))
  })
}

function barbell(c: Canvas, x: number, y: number, w: number, r: Ramp): void {
  c.stamp(x, y, w, 20, (b) => {
    b.lit(0, 9, w, 2, steel, 4)
    for (const [inset, high, each] of [
      [9, 20, r],
      [4, 14, yellow],
    ] as const)
      for (const left of [inset, w - inset - 5]) b.lit(left, 10 - high / 2, 5, high, each, 3)
  })
}

/** A platform for lifting weights: boards between two rubber strips, with traces of chalk. */
export const liftingPlatform = (colour: RampName): Piece => ({
  name: `exercise-mat/platform-${colour}`,
  w: 92,
  h: 58,
  layer: 'floor',
  spots: [{ does: 'use', x: 46, up: 20, face: 'down', can: ['weights'] }],
  draw(c) {
    block(c, 1, 1, 90, 52, 4, black, 3)
    c.rect(20, 2, 52, 50, planks(woodPale, 200, 10))
    for (const x of [18, 72]) c.rect(x, 2, 2, 50, ramps[colour](4))
    c.oval(30, 22, 32, 20, ramps[colour](3.5))
    c.oval(33, 24, 26, 16, woodPale(4))
    plate(c, 3, 32, 14, ramps[colour])
    for (const x of [77, 83]) c.art(x, 12 + (x % 4) * 2, ['o.o.o', 'o.o.o', 'ooooo', '.ooo.'], { o: white(1.5) })
  },
})

/** Dumbbells sorted by size, with a doughnut behind the largest. */
export const dumbbellRack = (): Piece => ({
  name: 'dumbbell-rack',
  w: 140,
  h: 52,
  footprint: [2, 136, 18],
  draw(c) {
    c.stamp(120, 2, 13, 11, (b) => {
      b.oval(0, 1, 13, 10, woodPale(3))
      b.oval(0, 0, 13, 9, ramps.pink(4.5))
      b.rect(5, 3, 3, 2, woodPale(0))
    })
    for (const x of [2, 68, 133]) c.lit(x, 14, 5, 37, orange, 3)
    for (const [j, y] of [12, 31].entries()) {
      block(c, 4, y + 3, 132, 9, 3, black, 3)
      for (let i = 0; i < 6; i++) {
        if (i === 3 && j) continue
        const [r, d] = [j ? steel : [ramps.pink, yellow, green, teal, blue, red][i]!, 6 + (i >> 1) + j * 2]
        c.stamp(9 + i * 21, y + 10 - d, 17, d, (b) => {
          b.rect(4, (d >> 1) - 1, 9, 2, white(3))
          for (const x of [0, 12]) b.lit(x, 0, 5, d, r, 3)
        })
      }
    }
  },
})

export const squatRack = (): Piece => ({
  name: 'squat-rack',
  w: 88,
  h: 92,
  footprint: [8, 72, 16],
  spots: [{ does: 'use', x: 44, up: -14, face: 'down', can: ['weights'] }],
  draw(c) {
    for (const x of [22, 62]) c.lit(x, 2, 4, 78, orange, 2)
    c.lit(22, 2, 44, 3, orange, 2.5)
    for (const x of [16, 67]) {
      c.lit(x, 8, 5, 81, orange, 3.5)
      for (let y = 16; y < 82; y += 6) c.dot(x + 2, y, orange(0))
      c.lit(x - 4, 87, 13, 4, black, 4)
    }
    c.lit(16, 9, 56, 3, steel, 4)
    barbell(c, 2, 36, 84, blue)
    c.stamp(46, 10, 11, 20, (b) => b.rect(0, 0, 11, 20, (_, y) => (y === 15 || y === 17 ? teal(3) : white(4))))
  },
})

export const benchPress = (): Piece => ({
  name: 'bench-press',
  w: 76,
  h: 70,
  footprint: [12, 52, 40],
  draw(c) {
    for (const x of [19, 53]) c.lit(x, 10, 4, 32, steel, 4)
    c.lit(19, 36, 38, 3, steel, 3)
    c.lit(35, 58, 6, 9, steel, 3)
    c.lit(27, 66, 22, 3, steel, 4)
    c.round(27, 20, 22, 42, 3, red(1.5))
    cushion(c, 27, 18, 22, 26, red)
    cushion(c, 27, 44, 22, 14, red)
    barbell(c, 2, 3, 72, green)
  },
})

export const plateTree = (): Piece => ({
  name: 'plate-tree',
  w: 44,
  h: 58,
  footprint: [4, 36, 10],
  draw(c) {
    c.lit(20, 2, 4, 52, steel, 4)
    c.lit(6, 53, 32, 4, black, 4)
    for (const [y, d, r] of [
      [32, 20, red],
      [17, 16, blue],
      [5, 12, yellow],
    ] as const)
      for (const x of [22 - d, 22]) plate(c, x, y, d, r)
  },
})

export const kettlebells = (): Piece => ({
  name: 'kettlebells',
  w: 56,
  h: 28,
  footprint: [2, 52, 8],
  shadow: 'round',
  draw(c) {
    for (const [x, d, r] of [
      [2, 18, teal],
      [23, 15, orange],
      [42, 11, yellow],
    ] as const) {
      c.round(x + 2, 20 - d, d - 4, 11, 3, steel(4))
      c.clear(x + 4, 22 - d, d - 8, 5)
      c.oval(x, 27 - d, d, d, r(2.5))
      c.oval(x, 27 - d, d - 2, d - 3, r(3.5))
      c.rect(x + 3, 30 - d, 3, 2, r(5))
    }
  },
})
