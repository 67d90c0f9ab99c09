// What a gym has besides its machines: the desk, lockers, water, mats and balls.
import { ramps, type RampName } from '../../tools/palette'
import { boards } from '../materials'
import type { Piece } from '../place'
import { block, board, grain } from './parts'
import { counterSpots, turned } from './shop-parts'

const { teal, orange, white, steel, black, yellow, woodPale, glass, red, blue, green, navy } = ramps

/** The gym's desk, with towels, keys and a blender. */
export const juiceDesk = (): Piece => ({
  name: 'juice-desk',
  w: 140,
  h: 68,
  footprint: [1, 138, 28],
  frames: 2,
  loop: 180,
  spots: counterSpots(74, 52, ['checkout', 'work']),
  draw(c, frame) {
    c.rect(3, 36, 134, 31, boards(woodPale, 3, 6))
    c.rect(3, 46, 134, 12, teal(2.5))
    const pulse = [0, 0, 0, -2, -4, 0, 4, 1, 0, 0, 0, 0, 0, 0, 0, 0]
    for (let i = 0; i < 44; i++) c.line(4 + i * 3, 52 + pulse[i % 16]!, 7 + i * 3, 52 + pulse[(i + 1) % 16]!, white(4))
    c.lit(3, 63, 134, 4, navy, 3)
    block(c, 1, 16, 138, 18, 4, orange)
    for (const [i, r] of [white, teal, white].entries())
      c.stamp(8 + (i % 2), 22 - i * 5, 20, 7, (b) => block(b, 0, 0, 20, 4, 3, r))
    c.stamp(36, 19, 18, 11, (b) => {
      b.oval(1, 0, 8, 7, red(4))
      b.oval(7, 1, 11, 5, yellow(5))
      b.slant(5, 6, [0, 18], [3, 15], white(3.5))
    })
    c.stamp(116 + frame, 3, 14, 27, (b) => {
      b.slant(2, 16, [0, 14], [3, 11], glass(5))
      b.slant(6 + frame, 12 - frame, [1, 13], [3, 11], (x, y) => green((x + y + frame * 2) % 4 ? 4 : 5))
      b.rect(1, 0, 12, 2, black(3))
      b.lit(1, 18, 12, 9, steel, 4)
      b.rect(6, 22, 2, 2, red(4))
    })
    for (const [x, r] of [
      [96, ramps.pink],
      [105, yellow],
    ] as const)
      c.stamp(x, 16, 6, 13, (b) => {
        b.slant(4, 9, [0, 6], [1, 5], r(4.5))
        b.rect(3, 0, 1, 5, white(5))
      })
  },
})

/** Lockers with the club's cups on top. One door doesn't shut, because of a sock. */
export const lockers = (): Piece => ({
  name: 'lockers',
  w: 136,
  h: 92,
  footprint: [1, 134, 20],
  spots: [{ does: 'use', x: 104, up: -12, face: 'up', can: ['operate'] }],
  draw(c) {
    block(c, 1, 16, 134, 9, 66, steel, 3.5)
    for (let i = 0; i < 12; i++) {
      const [x, y, r] = [2 + (i % 6) * 22, i < 6 ? 26 : 57, i % 5 === 1 ? orange : teal]
      board(c, x, y, 22, 31, r, 3.5)
      for (const dy of [5, 8]) c.rect(x + 5, y + dy, 12, 1, r(1))
      c.rect(x + 16, y + 15, 2, 6, white(4))
      c.rect(x + 5, y + 14, 6, 4, white(3))
    }
    c.stamp(52, 50, 8, 14, (b) => {
      b.rect(0, 0, 5, 12, (_, y) => (y % 4 < 2 ? red(4) : white(4)))
      b.rect(0, 10, 8, 4, white(4))
    })
    for (const [x, r, high] of [
      [14, steel, 14],
      [34, yellow, 19],
      [54, orange, 12],
    ] as const)
      c.stamp(x, 21 - high, 14, high, (b) => {
        b.rect(0, 1, 14, 3, r(3))
        b.slant(0, high - 6, [2, 12], [5, 9], turned(r, 2, 10, 4))
        b.rect(6, high - 6, 2, 3, r(3))
        b.rect(3, high - 3, 8, 3, black(3))
      })
  },
})

/** A slatted bench with somebody's bag on it. */
export const slatBench = (): Piece => ({
  name: 'slat-bench',
  w: 112,
  h: 38,
  footprint: [2, 108, 16],
  sort: 16,
  spots: [
    { does: 'sit', x: 18, up: 11, face: 'right' },
    { does: 'sit', x: 94, up: 11, face: 'left' },
  ],
  draw(c) {
    for (const x of [8, 100]) c.lit(x, 26, 4, 11, navy, 3.5)
    block(c, 1, 13, 110, 13, 3, woodPale)
    grain(c, 2, 13, 108, 12)
    for (const y of [17, 21]) c.rect(1, y, 110, 1, woodPale(2))
    c.stamp(41, 4, 30, 18, (b) => {
      b.round(9, 0, 12, 8, 3, black(4))
      b.clear(11, 2, 8, 4)
      b.round(0, 5, 30, 13, 4, red(3))
      b.rect(3, 7, 24, 1, white(4))
      for (const x of [8, 20]) b.rect(x, 5, 2, 13, black(4))
    })
  },
})

/** A water dispenser in which bubbles rise. */
export const waterCooler = (): Piece => ({
  name: 'water-cooler',
  w: 26,
  h: 62,
  footprint: [2, 22, 12],
  frames: 4,
  loop: 300,
  spots: [{ does: 'use', x: 13, up: -12, face: 'up', can: ['operate'] }],
  draw(c, frame) {
    block(c, 2, 24, 22, 6, 31, white)
    c.rect(6, 35, 14, 12, steel(2))
    c.rect(8, 35, 3, 4, blue(4))
    c.rect(15, 35, 3, 4, red(4))
    c.round(3, 2, 20, 25, 5, turned(ramps.water, 3, 20, 4))
    c.rect(6, 3, 14, 4, glass(5))
    for (const y of [11, 19]) c.shift(3, y, 20, 1, -1)
    if (frame) c.oval(12, 26 - frame * 6, 2 + frame, 2 + frame, white(5))
  },
})

/** A standing fan that blows a ribbon about. */
export const floorFan = (): Piece => ({
  name: 'floor-fan',
  w: 44,
  h: 58,
  footprint: [20, 18, 8],
  shadow: 'round',
  frames: 2,
  loop: 130,
  draw(c, frame) {
    c.oval(19, 50, 20, 7, steel(3))
    c.lit(27, 26, 4, 27, steel, 4)
    c.oval(15, 1, 28, 28, white(3.5))
    c.oval(17, 3, 24, 24, (x, y) => {
      const [dx, dy] = [x - 28.5, y - 14.5]
      return (frame ? dx * dy > 0 : Math.abs(dx) > Math.abs(dy)) ? teal(4) : navy(3)
    })
    c.oval(26, 12, 6, 6, white(4))
    for (let x = 2; x < 16; x++) c.rect(x, 14 + (((x >> 2) + frame) % 2), 1, 2, red(4))
  },
})

export const yogaMat = (colour: RampName): Piece => ({
  name: `yoga-mat-${colour}`,
  w: 40,
  h: 72,
  layer: 'floor',
  spots: [{ does: 'use', x: 20, up: 20, face: 'down', can: ['operate'] }],
  draw(c) {
    const r = ramps[colour]
    c.round(2, 4, 36, 67, 2, (_, y) => r(y % 4 ? 4 : 3.5))
    c.lit(1, 1, 38, 8, r, 3.5)
    c.shift(2, 9, 36, 2, -1)
    c.art(15, 22, ['....o....', 'o..ooo..o', 'oo.ooo.oo', '.ooooooo.', '..ooooo..'], { o: white(4) })
  },
})

export const gymBall = (colour: RampName): Piece => ({
  name: `gym-ball-${colour}`,
  w: 30,
  h: 30,
  footprint: [4, 22, 10],
  shadow: 'round',
  draw(c) {
    const r = ramps[colour]
    c.oval(1, 1, 28, 28, r(2.5))
    c.oval(1, 1, 26, 24, r(3.5))
    for (const y of [13, 18]) c.shift(1, y, 28, 1, -0.5)
    c.oval(6, 5, 9, 6, r(5))
  },
})

export const scales = (): Piece => ({
  name: 'scales',
  w: 28,
  h: 60,
  footprint: [2, 24, 12],
  draw(c) {
    block(c, 2, 46, 24, 9, 4, white)
    c.rect(5, 48, 18, 5, black(4))
    c.lit(12, 20, 4, 27, white, 3)
    c.oval(3, 1, 22, 22, red(3))
    c.oval(5, 3, 18, 18, white(5))
    for (const x of [7, 13, 19]) c.rect(x, x === 13 ? 5 : 9, 2, 1, black(3))
    c.line(14, 13, 19, 7, red(3))
  },
})

export const skippingRope = (): Piece => ({
  name: 'skipping-rope',
  w: 44,
  h: 20,
  layer: 'floor',
  draw(c) {
    c.oval(10, 2, 26, 13, yellow(5))
    for (const [y, inset] of [7, 3, 2, 1, 1, 1, 1, 1, 2, 3, 7].entries()) c.clear(10 + inset, 3 + y, 26 - 2 * inset, 1)
    c.line(8, 17, 20, 14, yellow(5))
    for (const x of [1, 34]) c.lit(x, x > 1 ? 12 : 16, 8, 3, red, 3.5)
  },
})
