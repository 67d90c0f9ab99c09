// What stands and hangs in a bathroom, including the washing machine.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { block, board, folds, foliage, knob } from './parts'

const { white, steel, glass, water, wood, woodPale, tile } = ramps

const tap = (c: Canvas, x: number, y: number): void =>
  c.stamp(x, y, 8, 9, (b) => {
    b.lit(3, 0, 2, 9, steel, 4)
    b.rect(0, 7, 8, 2, steel(3))
    b.rect(0, 7, 2, 1, ramps.red(4))
    b.rect(6, 7, 2, 1, ramps.blue(4))
  })

/** A bathtub whose near side covers whoever bathes. */
export function bathtub(): Piece {
  const rim = (c: Canvas): void => {
    c.round(1, 34, 106, 30, 7, white(3))
    c.rect(1, 34, 106, 8, white(3))
    c.rect(2, 34, 104, 5, white(4))
    c.rect(2, 34, 104, 1, white(1.5))
    c.rect(2, 38, 104, 1, white(2))
    c.rect(8, 43, 60, 1, white(4.5))
    c.rect(98, 42, 3, 14, white(2))
    c.rect(6, 58, 96, 4, white(2))
    c.rect(8, 48, 92, 2, ramps.teal(4))
  }
  return {
    name: 'bathtub',
    w: 108,
    h: 70,
    footprint: [2, 104, 42],
    sort: 34,
    frames: 2,
    loop: 600,
    spots: [{ does: 'sit', x: 80, up: 19, face: 'down', can: ['bathe'] }],
    draw(c, frame) {
      for (const x of [12, 90]) {
        c.lit(x, 63, 7, 5, steel, 3)
      }
      c.round(1, 12, 106, 50, 9, white(4))
      c.rect(10, 13, 88, 1, white(5))
      c.round(7, 17, 94, 26, 8, white(1))
      c.round(8, 19, 93, 24, 8, white(2.5))
      c.round(10, 22, 90, 21, 7, water(4))
      c.rect(16, 22, 78, 1, water(2.5))
      for (const [x, y, w] of [
        [20, 28, 14],
        [44, 25, 10],
        [60, 31, 16],
        [84, 27, 8],
      ] as const)
        c.rect(x + frame * 3, y, w, 1, water(5))
      for (const [x, y, d] of [
        [14, 26, 9],
        [21, 29, 7],
        [13, 31, 7],
        [88, 29, 8],
      ] as const) {
        c.oval(x, y, d, d - 2, white(3))
        c.oval(x, y, d - 1, d - 3, white(5))
      }
      tap(c, 12, 6)
      rim(c)
      c.stamp(52, 27, 9, 7, (b) => {
        b.round(0, 3, 9, 4, 2, ramps.yellow(4))
        b.round(4, 0, 5, 4, 1, ramps.yellow(5))
        b.rect(8, 2, 1, 1, ramps.orange(3))
      })
    },
    front: (c) => rim(c),
  }
}

export const toilet = (): Piece => ({
  name: 'toilet',
  w: 32,
  h: 58,
  footprint: [3, 26, 28],
  draw(c) {
    c.round(3, 1, 26, 22, 3, white(3))
    c.round(2, 1, 28, 7, 2, white(4.5))
    c.rect(3, 8, 26, 1, white(1.5))
    c.rect(25, 9, 3, 12, white(2))
    c.rect(13, 3, 6, 2, steel(4))
    c.round(8, 38, 16, 19, 3, white(2.5))
    c.rect(9, 38, 3, 17, white(4))
    c.oval(3, 18, 26, 28, white(2))
    c.oval(3, 17, 26, 26, white(4))
    c.oval(7, 21, 18, 18, white(1.5))
    c.oval(8, 23, 16, 15, water(4))
    c.oval(10, 25, 8, 5, water(5))
  },
})

export const washbasin = (): Piece => ({
  name: 'washbasin',
  w: 58,
  h: 58,
  footprint: [1, 56, 22],
  spots: [{ does: 'use', x: 29, up: -10, face: 'up', can: ['wash'] }],
  draw(c) {
    block(c, 1, 8, 56, 20, 29, woodPale)
    c.lit(1, 8, 56, 20, white, 3.5)
    c.rect(1, 27, 56, 2, white(2))
    c.oval(12, 11, 34, 15, white(1))
    c.oval(13, 13, 32, 13, white(2.5))
    c.oval(16, 16, 26, 9, glass(4.5))
    c.rect(27, 21, 4, 2, steel(2))
    board(c, 4, 32, 24, 22, woodPale, 3.5)
    board(c, 30, 32, 24, 22, woodPale, 3.5)
    knob(c, 24, 41, steel)
    knob(c, 32, 41, steel)
    tap(c, 25, 3)
    c.stamp(48, 7, 5, 9, (b) => {
      b.rect(0, 3, 5, 6, ramps.teal(4))
      b.rect(1, 0, 1, 4, ramps.red(4))
      b.rect(3, 0, 1, 4, ramps.blue(4))
    })
    c.stamp(4, 10, 7, 5, (b) => {
      b.round(0, 0, 7, 5, 1, ramps.pink(4))
      b.rect(1, 0, 4, 1, ramps.pink(5))
    })
  },
})

/** The drum stands still in frame 0, and turns in the others. */
export const washingMachine = (): Piece => ({
  name: 'washing-machine',
  w: 44,
  h: 66,
  footprint: [1, 42, 22],
  frames: 5,
  states: { running: [1, 2, 3, 4] },
  spots: [{ does: 'use', x: 22, up: -10, face: 'up', can: ['operate'], anim: { self: '' } }],
  draw(c, frame) {
    block(c, 1, 8, 42, 18, 39, white, 4)
    c.rect(3, 28, 38, 7, white(2))
    c.rect(4, 29, 12, 5, white(4))
    c.rect(32, 29, 7, 5, frame ? ramps.green(4) : ramps.black(3))
    c.oval(22, 28, 7, 7, steel(4))
    c.rect(25, 29, 1, 3, steel(1))
    c.oval(9, 37, 26, 26, steel(2))
    c.oval(9, 37, 25, 25, steel(4))
    c.oval(12, 40, 20, 20, ramps.navy(1.5))
    c.oval(13, 41, 18, 18, glass(2))
    const spots: [number, number][] = [
      [15, 52],
      [14, 46],
      [20, 42],
      [25, 47],
    ]
    const [x, y] = spots[frame % spots.length]!
    c.oval(x, y, 9, 6, ramps.red(3.5))
    c.oval(36 - x, 96 - y, 8, 5, ramps.yellow(4))
    c.slant(43, 8, [17, 20], [14, 16], glass(5))
    // Folded towels and a bottle on top.
    c.stamp(6, 6, 18, 13, (b) => {
      for (const [i, name] of (['teal', 'cream', 'pink'] as const).entries()) {
        b.round(0, i * 4, 18, 5, 1, ramps[name](3.5))
        b.rect(1, i * 4, 15, 1, ramps[name](5))
        b.rect(1, i * 4 + 4, 16, 1, ramps[name](1.5))
      }
    })
    c.stamp(30, 4, 8, 14, (b) => {
      b.round(0, 4, 8, 10, 2, ramps.blue(4))
      b.rect(2, 0, 4, 4, ramps.red(3.5))
      b.rect(1, 8, 6, 3, white(4))
    })
  },
})

export const laundryBasket = (): Piece => ({
  name: 'laundry-basket',
  w: 34,
  h: 40,
  footprint: [3, 28, 16],
  shadow: 'round',
  draw(c) {
    c.slant(12, 27, [2, 32], [5, 29], woodPale(3))
    for (let y = 14; y < 38; y += 4)
      for (let x = 4 + (y % 8 ? 2 : 0); x < 29; x += 5) {
        c.rect(x, y, 3, 2, woodPale(4.5))
        c.rect(x, y + 2, 3, 1, woodPale(1.5))
      }
    c.oval(1, 6, 32, 13, woodPale(2))
    c.oval(1, 5, 32, 12, woodPale(4.5))
    c.oval(4, 7, 26, 9, woodPale(0.5))
    c.stamp(6, 2, 22, 12, (b) => {
      b.round(0, 3, 13, 9, 3, ramps.blue(4))
      b.rect(2, 4, 7, 1, ramps.blue(5))
      b.round(8, 0, 14, 11, 4, ramps.cream(3.5))
      b.rect(11, 1, 7, 1, ramps.cream(5))
      b.rect(12, 6, 7, 1, ramps.cream(2))
    })
  },
})

export const bathMat = (main: RampName = 'teal'): Piece => ({
  name: `bath-mat-${main}`,
  w: 64,
  h: 28,
  layer: 'floor',
  draw(c) {
    const r = ramps[main]
    c.round(1, 1, 62, 26, 4, r(3))
    c.round(1, 1, 62, 25, 4, r(4))
    c.round(5, 5, 54, 17, 3, r(3.5))
    for (let y = 7; y < 21; y += 3) for (let x = 8 + (y % 2) * 2; x < 56; x += 4) c.rect(x, y, 2, 1, r(4.5))
  },
})

export const mirror = (w = 50): Piece => ({
  name: 'mirror',
  w,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.round(1, 1, w - 2, 40, 4, wood(3))
    c.round(1, 1, w - 2, 5, 3, wood(4.5))
    c.round(4, 4, w - 8, 34, 3, glass(4))
    c.rect(5, 4, w - 10, 1, glass(1))
    c.slant(7, 28, [w * 0.5, w * 0.65], [w * 0.2, w * 0.35], glass(5))
    c.slant(7, 28, [w * 0.75, w * 0.8], [w * 0.45, w * 0.5], glass(5))
  },
})

export const towelRail = (a: RampName = 'red', b2: RampName = 'cream'): Piece => ({
  name: 'towel-rail',
  w: 60,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.lit(2, 3, 56, 2, steel, 4)
    c.rect(2, 5, 56, 1, tile(1))
    c.rect(2, 2, 2, 5, steel(2))
    c.rect(56, 2, 2, 5, steel(2))
    for (const [x, w, h, n] of [
      [7, 24, 36, a],
      [35, 17, 26, b2],
    ] as const)
      c.stamp(x, 2, w, h, (b) => {
        const r = ramps[n]
        b.lit(0, 0, w, h, r, 3.5)
        b.rect(0, h - 8, w, 2, r(5))
        b.rect(0, h - 5, w, 1, r(5))
        folds(b, 0, 2, w, h - 2, 9)
      })
  },
})

export const bathShelf = (): Piece => ({
  name: 'bath-shelf',
  w: 46,
  h: 28,
  layer: 'wall',
  draw(c) {
    const bottle = (x: number, h: number, n: RampName): void =>
      c.stamp(x, 20 - h, 6, h, (b) => {
        b.lit(0, 3, 6, h - 3, ramps[n], 3.5)
        b.rect(2, 0, 2, 3, white(4))
      })
    bottle(6, 14, 'purple')
    bottle(14, 11, 'orange')
    bottle(22, 16, 'teal')
    c.stamp(31, 9, 10, 11, (b) => {
      foliage(b, 0, 0, 10, 8, ramps.leaf, 4, 5)
      b.rect(2, 6, 6, 5, white(3.5))
    })
    c.lit(1, 20, 44, 3, glass, 4)
    c.rect(1, 23, 44, 1, glass(0))
    c.rect(6, 24, 3, 3, steel(3))
    c.rect(37, 24, 3, 3, steel(3))
  },
})

export const shower = (): Piece => ({
  name: 'shower',
  w: 48,
  h: 86,
  footprint: [1, 46, 26],
  sort: 20,
  frames: 3,
  states: { running: [1, 2] },
  spots: [{ does: 'use', x: 24, up: 19, face: 'down', can: ['bathe'], anim: { self: '' } }],
  draw(c, frame) {
    c.rect(2, 2, 44, 60, tile(4))
    for (let y = 9; y < 60; y += 9) c.rect(2, y, 44, 1, tile(3))
    for (let x = 10; x < 46; x += 9) c.rect(x, 2, 1, 60, tile(3))
    c.round(1, 58, 46, 27, 3, white(3))
    c.rect(3, 60, 42, 18, white(4.5))
    c.rect(4, 62, 40, 14, tile(4.5))
    c.oval(21, 67, 6, 4, steel(2))
    c.rect(23, 6, 2, 16, steel(4))
    c.rect(18, 20, 12, 3, steel(3))
    if (frame)
      for (let i = 0; i < 5; i++)
        for (let y = 25 + ((i * 3 + frame * 4) % 8); y < 70; y += 8) c.rect(17 + i * 3, y, 1, 4, ramps.water(4))
    c.stamp(4, 40, 6, 10, (b) => {
      b.lit(0, 2, 6, 8, ramps.teal, 3.5)
      b.rect(2, 0, 2, 2, white(4))
    })
  },
  front(c) {
    for (const x of [1, 45]) c.lit(x, 12, 2, 72, steel, 4)
    c.rect(1, 12, 46, 2, steel(4.5))
    // The glass is frosted up to shoulder height.
    c.rect(3, 50, 42, 31, (x, y) => glass((x + y) % 23 < 4 ? 5 : 4))
    c.rect(3, 50, 42, 1, white(5))
    c.lit(37, 56, 2, 10, steel, 3)
    c.rect(3, 80, 42, 3, white(3))
    c.rect(3, 80, 42, 1, white(5))
  },
})
