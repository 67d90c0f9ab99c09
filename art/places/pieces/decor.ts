// What makes a room cosy: plants, lamps, carpets, and what hangs on the wall.
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { blades, foliage, folds, nightLeaf, pot, stars } from './parts'

const { wood, woodDark, cream, white, glass, yellow, steel } = ramps

export const floorLamp = (shadeOf: RampName = 'yellow'): Piece => ({
  name: `floor-lamp-${shadeOf}`,
  w: 28,
  h: 86,
  footprint: [7, 14, 8],
  shadow: 'round',
  glow: 96,
  draw(c) {
    const r = ramps[shadeOf]
    c.oval(7, 78, 14, 7, woodDark(3))
    c.oval(7, 77, 14, 5, woodDark(4))
    c.lit(13, 26, 2, 53, woodDark, 3)
    c.slant(2, 26, [8, 20], [2, 26], r(4))
    c.slant(3, 24, [9, 11], [4, 9], r(5))
    c.slant(3, 24, [18, 20], [22, 26], r(3))
    c.rect(8, 2, 12, 1, r(5))
    c.rect(2, 26, 24, 2, r(2.5))
  },
})

export const plant = (kind: 'palm' | 'bush' | 'snake' = 'palm', potOf: RampName = 'cream'): Piece => ({
  name: `plant-${kind}-${potOf}`,
  w: 42,
  h: 66,
  footprint: [12, 18, 12],
  shadow: 'round',
  draw(c) {
    if (kind === 'bush') {
      c.rect(20, 32, 2, 16, wood(2))
    }
    pot(c, 11, 44, 20, 21, ramps[potOf])
    if (kind === 'palm') {
      const tips: [number, number][] = [
        [-17, -14],
        [17, -12],
        [-18, -24],
        [18, -24],
        [-12, -34],
        [13, -33],
        [-5, -41],
        [5, -39],
        [-10, -18],
        [10, -17],
        [0, -28],
      ]
      blades(c, 21, 45, tips, ramps.leaf, 5)
    } else if (kind === 'bush') foliage(c, 2, 2, 38, 40, ramps.leaf, 5, 3)
    else
      for (const [i, h] of [
        [0, 24],
        [4, 34],
        [8, 40],
        [12, 30],
        [15, 22],
      ] as const) {
        c.slant(46 - h, h, [14 + i, 15 + i], [12 + i, 16 + i], ramps.leaf(i < 8 ? 3.5 : 2.5))
        c.rect(13 + i, 50 - h, 1, h - 5, ramps.yellow(4))
        for (let y = 52 - h; y < 44; y += 5) c.rect(14 + i, y, 2, 1, ramps.leaf(1.5))
      }
  },
})

// ---- flat on the floor --------------------------------------------------------------------------------------

/** A woven carpet: fringes at the ends, a border of stars, a field of diamonds. */
export const rug = (w: number, h: number, main: RampName, second: RampName = 'cream'): Piece => ({
  name: `rug-${main}`,
  w,
  h,
  layer: 'floor',
  draw(c) {
    const [a, b] = [ramps[main], ramps[second]]
    for (let y = 3; y < h - 3; y += 3) {
      c.rect(1, y, 3, 1, b(4))
      c.rect(w - 4, y, 3, 1, b(3))
    }
    c.lit(4, 1, w - 8, h - 2, a, 2.5)
    c.rect(4, h - 3, w - 8, 2, a(1.5))
    for (let x = 12; x < w - 10; x += 8)
      for (const y of [7, h - 8]) c.art(x - 1, y - 1, [' o ', 'ooo', ' o '], { o: b(3) })
    for (let y = 15; y < h - 12; y += 8)
      for (const x of [10, w - 11]) c.art(x - 1, y - 1, [' o ', 'ooo', ' o '], { o: b(3) })
    c.rect(14, 11, w - 28, h - 22, b(3.5))
    c.rect(16, 13, w - 32, h - 26, a(3))
    const [mx, my] = [w >> 1, h >> 1]
    c.rect(17, 14, w - 34, h - 28, (x, y) => {
      const [dx, dy] = [Math.abs(((((x - mx) % 32) + 48) % 32) - 16), Math.abs(((((y - my) % 20) + 30) % 20) - 10)]
      const d = dx * 10 + dy * 16 // 0 in the middle of a diamond, 160 on its edge
      return d < 24 ? b(3.5) : d < 56 ? a(2) : d > 146 && d < 174 ? a(4) : a(d < 160 ? 3 : 3.5)
    })
    for (let y = 2; y < h - 3; y += 2) for (let x = 5 + (y % 4); x < w - 5; x += 4) c.shift(x, y, 1, 1, -0.5)
  },
})

/** A long striped carpet for hallways. */
export const runner = (w: number, h: number, main: RampName = 'teal'): Piece => ({
  name: `runner-${main}`,
  w,
  h,
  layer: 'floor',
  draw(c) {
    const r = ramps[main]
    for (let x = 3; x < w - 3; x += 3) {
      c.rect(x, 1, 1, 3, cream(4))
      c.rect(x, h - 4, 1, 3, cream(3))
    }
    c.rect(1, 4, w - 2, h - 8, r(3))
    c.rect(4, 4, w - 8, h - 8, cream(3.5))
    c.rect(6, 4, w - 12, h - 8, r(3.5))
    for (let y = 8; y < h - 12; y += 14) {
      c.rect(6, y, w - 12, 2, cream(3.5))
      for (let x = 9; x < w - 11; x += 8)
        c.art(x, y + 5, [' o ', 'ooo', ' o '], { o: (y / 14) % 2 > 1 ? ramps.orange(4) : cream(4) })
    }
    for (let y = 5; y < h - 5; y += 2) for (let x = 2 + (y % 4); x < w - 2; x += 4) c.shift(x, y, 1, 1, -0.5)
  },
})

/** A dust sheet with spots of paint. */
export const paintSheet = (): Piece => ({
  name: 'paint-sheet',
  w: 104,
  h: 58,
  layer: 'floor',
  draw(c) {
    c.slant(1, 56, [5, 98], [1, 102], cream(4))
    c.slant(54, 3, [1, 102], [3, 100], cream(2.5))
    for (const [x, y, n, d] of [
      [14, 12, 'red', 6],
      [80, 14, 'blue', 7],
      [88, 38, 'yellow', 6],
      [20, 40, 'teal', 8],
      [62, 46, 'red', 5],
      [36, 48, 'purple', 4],
    ] as const) {
      c.oval(x, y, d, d - 2, ramps[n](4))
      c.rect(x + d + 1, y + 1, 2, 1, ramps[n](4))
    }
    c.line(30, 4, 24, 52, cream(2.5))
    c.line(74, 4, 78, 52, cream(2.5))
    c.line(75, 4, 79, 52, cream(5))
  },
})

export const exerciseMat = (main: RampName = 'purple'): Piece => ({
  name: `exercise-mat-${main}`,
  w: 104,
  h: 46,
  layer: 'floor',
  spots: [{ does: 'use', x: 52, up: 16, face: 'down', can: ['weights'] }],
  draw(c) {
    const r = ramps[main]
    c.rect(1, 5, 102, 34, r(3))
    c.rect(1, 5, 102, 1, r(4.5))
    c.rect(1, 37, 102, 2, r(1.5))
    c.rect(6, 9, 92, 25, r(3.5))
    c.rect(8, 11, 88, 21, r(3))
    c.round(94, 3, 9, 37, 3, r(4))
    c.rect(96, 4, 2, 34, r(5))
    for (const [x, y] of [
      [18, 14],
      [40, 25],
    ] as const)
      c.stamp(x, y, 21, 8, (b) => {
        b.rect(4, 3, 13, 2, steel(4))
        for (const i of [0, 16]) {
          b.lit(i, 0, 5, 8, ramps.red, 3)
        }
      })
  },
})

export const doormat = (): Piece => ({
  name: 'doormat',
  w: 48,
  h: 20,
  layer: 'floor',
  draw(c) {
    c.rect(1, 1, 46, 18, wood(2))
    c.rect(3, 3, 42, 14, wood(3))
    for (let y = 4; y < 17; y += 2) for (let x = 4 + (y % 4 ? 1 : 0); x < 44; x += 3) c.dot(x, y, wood(2))
    c.art(19, 6, [' oo   oo ', 'oooo oooo', 'ooooooooo', ' ooooooo ', '  ooooo  ', '   ooo   ', '    o    '], {
      o: ramps.red(3.5),
    })
  },
})

/** A strip of wood where two floors meet. */
export const threshold = (w: number): Piece => ({
  name: 'threshold',
  w,
  h: 6,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.rect(0, 0, w, 6, wood(3.5))
    c.rect(0, 0, w, 1, wood(1))
    c.rect(0, 1, w, 1, wood(5))
    c.rect(0, 5, w, 1, wood(1))
    for (let x = 20; x < w; x += 64) c.rect(x, 3, 2, 1, wood(1.5))
  },
})

// ---- on the wall --------------------------------------------------------------------------------------------

export const picture = (
  w: number,
  h: number,
  scene: 'hills' | 'sea' | 'flower' | 'cat',
  frame: RampName = 'woodDark',
): Piece => ({
  name: `picture-${scene}`,
  w,
  h,
  layer: 'wall',
  draw(c) {
    const f = ramps[frame]
    c.lit(1, 1, w - 2, h - 2, f, 3)
    c.rect(3, 3, w - 6, h - 6, cream(4))
    c.rect(3, 3, w - 6, 1, cream(1.5))
    const [x, y, iw, ih] = [5, 5, w - 10, h - 10]
    if (scene === 'hills') {
      c.rect(x, y, iw, ih, ramps.orange(5))
      c.oval(x + iw - 9, y + 2, 6, 6, yellow(5))
      c.slant(y + 4, ih - 4, [x + 4, x + 7], [x, x + iw], ramps.purple(3))
      c.slant(y + ih - 5, 5, [x + iw / 2, x + iw], [x, x + iw], ramps.teal(2))
    } else if (scene === 'sea') {
      c.rect(x, y, iw, ih, glass(5))
      c.rect(x, y + (ih >> 1), iw, ih - (ih >> 1), ramps.blue(3))
      c.rect(x + 2, y + (ih >> 1) + 2, 5, 1, ramps.blue(5))
      c.slant(y + 2, ih >> 1, [x + 9, x + 10], [x + 6, x + 13], white(4))
      c.rect(x + 5, y + (ih >> 1) + 2, 9, 2, ramps.red(3))
    } else if (scene === 'flower') {
      c.rect(x, y, iw, ih, ramps.plasterBlue(4))
      c.rect(x + (iw >> 1), y + 6, 1, ih - 6, ramps.leaf(3))
      c.oval(x + (iw >> 1) - 3, y + 2, 7, 7, ramps.red(4))
      c.rect(x + (iw >> 1) - 1, y + 4, 3, 3, yellow(5))
      c.rect(x + (iw >> 1) + 1, y + ih - 5, 3, 1, ramps.leaf(4))
    } else {
      c.rect(x, y, iw, ih, ramps.pink(4))
      c.oval(x + (iw >> 1) - 5, y + 5, 10, 9, ramps.black(3))
      c.rect(x + (iw >> 1) - 5, y + 3, 2, 4, ramps.black(3))
      c.rect(x + (iw >> 1) + 3, y + 3, 2, 4, ramps.black(3))
      c.dot(x + (iw >> 1) - 2, y + 8, yellow(5))
      c.dot(x + (iw >> 1) + 1, y + 8, yellow(5))
      c.rect(x + (iw >> 1) - 6, y + 13, 12, ih - 13, ramps.black(3))
    }
  },
})

/** An air conditioner high up on the wall, shown only after residents have bought one. */
export const airConditioner = (): Piece => ({
  name: 'air-conditioner',
  w: 40,
  h: 16,
  objectFields: { requires_appliance: 'tpl:appl.air_conditioner' },
  draw(c) {
    c.lit(1, 1, 38, 14, white, 4)
    c.rect(3, 10, 34, 3, white(1.5))
    c.rect(4, 11, 32, 1, steel(1))
    c.rect(32, 4, 3, 2, ramps.green(4))
    c.rect(5, 4, 9, 1, white(2.5))
  },
})

/** The air conditioner on a room's left wall, seen from above. */
export const sideAirConditioner = (): Piece => ({
  ...airConditioner(),
  name: 'air-conditioner/sideways',
  w: 15,
  h: 48,
  draw(c) {
    c.lit(0, 1, 14, 34, white, 4)
    c.rect(0, 35, 14, 8, white(2.5))
    c.slant(43, 4, [0, 13], [0, 8], white(2))
    for (const x of [3, 5, 7]) c.rect(x, 5, 1, 26, white(2))
    c.rect(11, 4, 2, 28, steel(2))
    c.rect(8, 38, 3, 2, ramps.green(4))
  },
})

export const windowWith = (curtain: RampName, w = 76): Piece => ({
  name: `window-${curtain}`,
  w,
  h: 56,
  layer: 'wall',
  light: true,
  night: true,
  draw(c, night) {
    const r = ramps[curtain]
    const [sky, tone, hedge] = night ? [ramps.navy, 2, nightLeaf] : [glass, 4, ramps.hedge]
    c.lit(8, 7, w - 16, 42, white, 3.5)
    const [gx, gw] = [11, w - 22]
    c.rect(gx, 10, gw, 33, sky(tone))
    c.rect(gx, 10, gw, 2, sky(tone - 2.5))
    c.rect(gx, 12, gw, 9, sky(tone + 0.5))
    foliage(c, gx + 1, 29, gw - 2, 16, hedge, 4, 4)
    c.rect(8, 43, w - 16, 6, white(3.5))
    c.slant(12, 31, [gx + gw * 0.55, gx + gw * 0.7], [gx + gw * 0.3, gx + gw * 0.45], (x, y) =>
      c.get(x, y) ? sky(tone + 1) : 0,
    )
    if (night) stars(c, gx, 12, gw, 13)
    c.rect((w >> 1) - 1, 10, 3, 33, white(4))
    c.rect((w >> 1) + 1, 10, 1, 33, white(2))
    c.rect(gx, 25, gw, 2, white(4))
    c.rect(gx, 27, gw, 1, white(2))
    c.lit(6, 46, w - 12, 4, white, 4)
    c.rect(6, 49, w - 12, 1, white(1.5))
    const drape = (x: number, flip: boolean): void => {
      c.stamp(x, 5, 17, 48, (b) => {
        b.rect(0, 0, 17, 30, r(3.5))
        b.slant(30, 4, [0, 17], [flip ? 6 : 0, flip ? 17 : 11], r(3))
        b.slant(34, 13, [flip ? 6 : 0, flip ? 17 : 11], [flip ? 3 : 0, flip ? 17 : 14], r(3.5))
        folds(b, 0, 0, 17, 46, 6)
        b.rect(flip ? 6 : 0, 33, 11, 2, yellow(3.5))
      })
    }
    drape(2, false)
    drape(w - 19, true)
    c.lit(1, 3, w - 2, 3, wood, 3)
    c.rect(1, 6, w - 2, 1, r(1))
  },
})

export const clock = (): Piece => ({
  name: 'clock',
  w: 20,
  h: 20,
  layer: 'wall',
  draw(c) {
    c.oval(1, 1, 18, 18, ramps.red(3))
    c.oval(3, 3, 14, 14, white(4))
    c.rect(10, 5, 1, 6, ramps.black(2))
    c.rect(10, 10, 4, 1, ramps.black(2))
    c.dot(10, 4, white(1))
    c.dot(4, 10, white(1))
    c.dot(15, 10, white(1))
    c.dot(10, 15, white(1))
  },
})

/** A lamp on the wall. */
export const sconce = (): Piece => ({
  name: 'sconce',
  w: 16,
  h: 24,
  layer: 'wall',
  draw(c) {
    c.lit(6, 12, 4, 10, yellow, 2.5)
    c.slant(1, 12, [4, 12], [1, 15], cream(5))
    c.rect(2, 11, 12, 2, yellow(5))
  },
})

export const hangingPlant = (): Piece => ({
  name: 'hanging-plant',
  w: 30,
  h: 54,
  layer: 'wall',
  draw(c) {
    for (const x of [8, 21]) c.line(15, 1, x, 20, cream(2))
    c.round(7, 19, 16, 11, 4, ramps.orange(3.5))
    foliage(c, 3, 10, 24, 14, ramps.hedge, 4, 2)
    for (const [x, long] of [
      [3, 22],
      [12, 12],
      [22, 28],
    ] as const)
      for (let y = 22; y < 22 + long; y += 4) c.rect(x + (y % 8 > 3 ? 2 : 0), y, 4, 4, ramps.leaf(y % 8 > 3 ? 3.5 : 5))
  },
})

/** A narrow wooden frame round an area with a different floor. */
export const inlay = (w: number, h: number): Piece => ({
  name: 'inlay',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.lit(0, 0, w, h, wood, 1.5)
    c.rect(1, 1, w - 2, h - 2, wood(4))
    c.rect(3, 3, w - 6, h - 6, wood(1.5))
    c.clear(4, 4, w - 8, h - 8)
  },
})
