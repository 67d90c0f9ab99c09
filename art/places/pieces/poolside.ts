// What stands round a pool, or on a beach.
import type { Canvas } from '../../tools/canvas'
import { atan2, cos, hypot, sin } from '../../tools/maths'
import { ramps, shade, type Ramp, type RampName } from '../../tools/palette'
import { boards, chance, lawn, roofTiles, tiledWall } from '../materials'
import type { Piece } from '../place'
import { awning, lantern, slidingDoor } from './buildings'
import { beam, pairs, rounded, shape, striped } from './outdoor-parts'
import { block, board, cushion, folds, knob } from './parts'
import { aqua } from './pool'

const { white, cream, teal, red, yellow, steel, wood, woodPale, black, orange, blue, pink, glass, hedge } = ramps

export function lifebuoy(c: Canvas, x: number, y: number): void {
  c.stamp(x, y, 20, 20, (b) =>
    b.oval(0, 0, 20, 20, (i, j) =>
      hypot(i - 9.5, j - 9.5) < 5
        ? 0
        : (Math.abs(i - 9.5) < 3 || Math.abs(j - 9.5) < 3 ? white : red)(i + j < 19 ? 4 : 3),
    ),
  )
}

const DOORS: RampName[] = ['purple', 'pink', 'teal', 'orange', 'blue']

/** A row of changing cabins on either side of the entrance. One is occupied. */
export const bathHouse = (exit: string): Piece => ({
  name: 'bath-house',
  w: 620,
  h: 136,
  layer: 'wall',
  footprint: [0, 620, 136],
  parts: [[slidingDoor(exit), 280, 0]],
  lit: true,
  draw(c) {
    const wall = tiledWall(glass, white, 34)
    c.rect(4, 44, 612, 92, (x, y) => wall(x, Math.max(9, y - 56)))
    c.rect(0, 0, 620, 42, roofTiles(teal, 3.5))
    c.shift(4, 44, 612, 10, -1)
    for (let x = 0; x < 620; x += 10) c.round(x, 42, 10, 8, 4, white(4))
    c.lit(0, 40, 620, 5, white, 4)
    for (const [i, x] of [16, 62, 108, 154, 434, 480, 526, 572].entries()) {
      const r = ramps[DOORS[i % DOORS.length]!]
      c.lit(x - 3, 62, 38, 74, white, 3.5)
      c.rect(x, 65, 32, 71, ramps.navy(2))
      if (i === 2) for (const dx of [9, 18]) c.rect(x + dx, 126, 5, 9, woodPale(4.5))
      board(c, x, 70, 32, 57, r, 4)
      for (let y = 100; y < 122; y += 4) c.rect(x + 5, y, 22, 1, r(2))
      c.oval(x + 10, 77, 12, 12, white(4))
      c.oval(x + 12, 79, 8, 8, i === 2 ? red(3) : yellow(5))
      knob(c, x + 26, 94, steel)
      if (i % 3 === 2) c.stamp(x + 2, 68, 9, 24, (b) => b.rect(0, 0, 9, 24, (_, y) => (y % 6 < 3 ? red : white)(4)))
    }
    shape(c, white(2), 310, 0, 394, 50, 226, 50)
    shape(c, boards(white, 4, 7), 310, 5, 384, 48, 236, 48)
    for (const x of [222, 398]) beam(c, x, 48, 310, -3, teal, 5, 2.5)
    c.stamp(294, 16, 32, 28, (b) => {
      b.round(0, 0, 32, 28, 8, aqua(2))
      b.oval(17, 3, 9, 9, yellow(5))
      for (let x = 3; x < 29; x++) for (const y of [14, 20]) b.rect(x, y + Math.round(sin(x / 2) * 1.4), 1, 2, white(5))
    })
    c.rect(280, 66, 60, 70, (_, y) => (y < 116 ? teal(1) : glass(2)))
    awning(c, 270, 50, 80, 16, blue, white)
    lifebuoy(c, 222, 72)
    for (const x of [200, 260, 351, 414]) lantern(c, x, 78)
    c.stamp(368, 66, 40, 32, (b) => {
      b.lit(0, 0, 40, 32, woodPale, 3.5)
      b.rect(3, 3, 34, 26, black(3))
      b.art(
        7,
        7,
        ['www.www.ww', '..w.w...ww', 'www.www...', 'w...w.w...', 'www.www...'].flatMap((row) =>
          Array<string>(2).fill(row.replace(/./g, '$&$&')),
        ),
        { w: white(4) },
      )
      for (let x = 6; x < 34; x++) b.dot(x, 23 + Math.round(sin(x / 1.5)), aqua(4))
    })
  },
})

export const lounger = (cloth: RampName): Piece => ({
  name: `lounger-${cloth}`,
  w: 38,
  h: 68,
  footprint: [2, 34, 46],
  sort: 56,
  spots: [{ does: 'use', x: 19, up: 14, face: 'down', can: ['rest'], pose: { pool: { mode: 'lounge' } } }],
  draw(c) {
    for (const x of [3, 31]) c.lit(x, 58, 4, 9, white, 2.5)
    c.round(2, 1, 34, 61, 3, white(2.5))
    c.round(2, 1, 34, 58, 3, white(4))
    const stripes = striped(ramps[cloth], cream, 4, 4)
    c.rect(5, 3, 28, 54, (x, y) => stripes(x - 5, y))
    c.shift(5, 18, 28, 9, -0.5)
    c.shift(5, 26, 28, 2, -1)
    c.shift(5, 55, 28, 2, -1)
    c.stamp(10, 5, 18, 9, (b) => cushion(b, 0, 0, 18, 9, white))
    for (const x of [1, 33]) c.lit(x, 24, 4, 15, woodPale, 3.5)
  },
})

export const parasol = (cloth: RampName): Piece => ({
  name: `parasol-${cloth}`,
  w: 88,
  h: 96,
  footprint: [39, 10, 6],
  shadow: 'crown',
  draw(c) {
    c.lit(43, 30, 3, 65, woodPale, 3.5)
    const panels = (x: number, y: number) => {
      const panel = Math.floor((atan2((y - 9) * 1.5, x - 44) / Math.PI + 1) * 7 + 0.5)
      return (panel % 2 ? ramps[cloth] : white)(x > 58 ? 3 : x < 36 ? 4.5 : 4)
    }
    for (let x = 2; x < 86; x++) {
      const out = Math.abs(x - 43.5) / 42
      const [top, hem] = [5 + Math.round(out * out * 22), 29 + Math.round(Math.sqrt(1 - out * out) * 11)]
      c.rect(x, top, 1, hem - top, panels)
      c.rect(x, hem, 1, [2, 4, 4, 4, 4, 2][x % 6]!, shade(panels(x, hem), -1))
    }
    c.lit(42, 1, 4, 6, woodPale, 4)
  },
})

/** An empty lifeguard's chair with a whistle on it. */
export const lifeguardChair = (): Piece => ({
  name: 'lifeguard-chair',
  w: 52,
  h: 104,
  footprint: [3, 42, 14],
  frames: 3,
  loop: 260,
  draw(c, frame) {
    for (let y = 58; y < 98; y += 11) c.lit(9, y, 30, 3, white, 3)
    beam(c, 11, 46, 3, 102, white, 4)
    beam(c, 33, 46, 41, 102, white, 4)
    c.lit(10, 20, 28, 22, red, 3.5)
    c.rect(22, 24, 4, 14, white(4))
    c.rect(17, 29, 14, 4, white(4))
    block(c, 7, 42, 34, 8, 4, white)
    for (const x of [6, 38]) c.lit(x, 32, 4, 14, white, 3.5)
    lifebuoy(c, 14, 62)
    c.rect(27, 44, 6, 3, steel(4))
    c.rect(7, 2, 2, 30, steel(4))
    for (let x = 0; x < 18; x++)
      c.rect(9 + x, 3 + Math.round(sin(x / 3 - frame * 2.1)), 1, 11, (_, y) => (y < 8 ? red(4) : yellow(4.5)))
  },
})

/** An outdoor shower that always runs. */
export const openShower = (): Piece => ({
  name: 'open-shower',
  w: 44,
  h: 96,
  footprint: [4, 36, 14],
  frames: 3,
  loop: 120,
  bare: true,
  draw(c, frame) {
    c.stamp(2, 76, 40, 18, (b) => block(b, 0, 0, 40, 15, 3, woodPale))
    for (let x = 6; x < 40; x += 5) c.rect(x, 78, 1, 12, woodPale(1))
    c.stamp(8, 2, 28, 78, (b) => {
      b.lit(0, 0, 28, 78, white, 3.5)
      b.rect(1, 1, 26, 76, boards(blue, 3, 7))
      b.lit(13, 4, 3, 50, steel, 4.5)
      b.oval(6, 8, 17, 7, white(3))
      b.rect(10, 48, 9, 3, red(4))
    })
    for (let i = -3; i <= 3; i++)
      c.line(22 + i * 2, 18, 22 + i * 4, 85, (_, y) => ((y + i * 4 + 21 - frame * 3) % 9 < 4 ? aqua(5) : 0))
    c.oval(9 + frame, 83, 26 - 2 * frame, 5, aqua(5))
  },
})

export const willow = (): Piece => ({
  name: 'willow',
  w: 140,
  h: 156,
  footprint: [60, 22, 10],
  shadow: 'crown',
  frames: 2,
  loop: 900,
  draw(c, frame) {
    const bark = rounded((x, y) => wood((x + (y >> 3)) % 4 ? 2.5 : 1.5), 60, 22)
    shape(c, bark, 60, 60, 78, 60, 78, 140, 86, 155, 55, 155, 63, 138)
    const hanging = (x: number, y: number, long: number, tone: number) => {
      for (let j = 0; j < long; j += 3) {
        const left = x + Math.round((frame * j) / 30) + (j % 2)
        c.rect(left, y + j, j > long - 8 ? 2 : 4, 3, lawn(tone - (j % 2) / 2))
        c.dot(left + 3, y + j + 1, lawn(tone - 2))
      }
    }
    c.oval(12, 14, 116, 84, lawn(0.5))
    for (let x = 8; x < 130; x += 5) hanging(x, 52, 34 + Math.abs(x - 70) * 0.6 + chance(x, 0, 151) * 14, 1.5)
    for (const [n, [cx, cy]] of pairs(28, 44, 110, 46, 70, 42, 44, 18, 96, 20, 68, 4).entries())
      for (let dx = -24; dx < 24; dx += 4) {
        const long = (n < 2 ? 52 : 26) + chance(dx, n, 152) * 20
        hanging(cx + dx, cy + Math.round((dx * dx) / 38), long, 4 - dx / 24 - (cx - 60) / 60 - cy / 70)
      }
  },
})

export const lemonadeBar = (): Piece => ({
  name: 'lemonade-bar',
  w: 132,
  h: 118,
  footprint: [5, 122, 72],
  spots: [36, 96].map((x) => ({ does: 'use', x, up: -12, face: 'up', can: ['order', 'shop'] })),
  glow: 170,
  lit: true,
  draw(c) {
    c.rect(6, 36, 120, 44, (x, y) => (y < 60 ? yellow(5) : boards(teal, 2, 8)(x, y)))
    c.lit(10, 60, 112, 2, woodPale)
    for (let i = 0; i < 9; i++) c.lit(16 + i * 12, 51, 5, 9, ramps[DOORS[i % 5]!], 4)
    for (const x of [5, 122]) c.lit(x, 36, 5, 46, white, 3.5)
    c.rect(5, 86, 122, 31, striped(white, yellow, 9, 4))
    c.shift(5, 88, 122, 4, -1)
    c.lit(5, 113, 122, 4, teal, 3)
    block(c, 2, 76, 128, 9, 4, woodPale)
    for (const [x, juice] of [
      [54, yellow],
      [70, pink],
    ] as const)
      c.stamp(x, 63, 12, 18, (b) => {
        b.lit(0, 2, 12, 16, glass, 4.5)
        b.lit(1, 7, 10, 10, juice, 4.5)
        b.rect(1, 0, 10, 2, steel(4))
      })
    for (const [x, y] of pairs(12, 75, 19, 76, 15, 71)) c.stamp(x, y, 7, 5, (b) => b.oval(0, 0, 7, 5, yellow(5)))
    awning(c, 2, 18, 128, 28, yellow, white)
    c.stamp(52, 2, 28, 26, (b) => {
      b.oval(0, 0, 28, 26, yellow(3.5))
      b.oval(2, 2, 24, 22, cream(4))
      b.oval(4, 4, 20, 18, yellow(4.5))
      for (let n = 0; n < 8; n++)
        b.line(14, 13, 14 + Math.round(cos(n * 0.785) * 10), 13 + Math.round(sin(n * 0.785) * 9), cream(4))
      b.oval(19, 0, 9, 5, hedge(3))
    })
  },
})

/** A crate of swimming aids: foam noodles and a board. */
export const floatCrate = (): Piece => ({
  name: 'float-crate',
  w: 50,
  h: 60,
  footprint: [2, 46, 14],
  draw(c) {
    for (const [i, r] of [pink, yellow, ramps.green, orange].entries())
      beam(c, 3 + i * 8, 2 + ((i * 7) % 11), 9 + i * 5, 40, r, 5, 4)
    c.stamp(31, 20, 15, 20, (b) => cushion(b, 0, 0, 15, 20, blue, 4.5))
    c.stamp(2, 36, 46, 22, (b) => {
      b.lit(0, 0, 46, 22, white, 3.5)
      b.rect(3, 4, 40, 15, (x, y) => (x % 5 < 3 && y % 5 < 3 ? steel(3) : 0))
    })
  },
})

function sandal(c: Canvas, x: number, y: number, r: Ramp): void {
  c.stamp(x, y, 6, 12, (b) => {
    b.round(0, 0, 6, 12, 2, r(4))
    b.art(0, 2, ['..ww..', '.w..w.', 'w....w'], { w: white(5) })
  })
}

export const flipFlops = (colour: RampName): Piece => ({
  name: `flip-flops-${colour}`,
  w: 18,
  h: 18,
  layer: 'floor',
  bare: true,
  draw(c) {
    sandal(c, 1, 1, ramps[colour])
    sandal(c, 10, 4, ramps[colour])
  },
})

/** A towel that keeps somebody's place, with sunglasses and a hat or a book on it. */
export const spreadTowel = (colour: RampName, on: 'hat' | 'book' = 'hat'): Piece => ({
  name: `towel-${colour}`,
  w: 68,
  h: 34,
  layer: 'floor',
  draw(c) {
    c.slant(1, 32, [5, 65], [1, 63], (x, y) => ((x + (y >> 3)) % 48 < 12 && x % 4 < 2 ? white(4) : ramps[colour](4)))
    folds(c, 8, 2, 52, 30, 26)
    c.stamp(12, 7, 20, 15, (b) => {
      if (on === 'book') {
        b.lit(0, 1, 10, 13, red, 3.5)
        b.lit(10, 1, 10, 13, red, 2.5)
        b.rect(0, 13, 20, 2, cream(4))
        return b.rect(12, 4, 6, 2, yellow(5))
      }
      b.oval(0, 2, 20, 13, yellow(4.5))
      b.oval(5, 2, 10, 9, red(3))
      b.oval(5, 0, 10, 8, yellow(5))
    })
    c.art(42, 18, ['kkkkkkkkk', 'kwkk.kwkk', '.kk...kk.'], { k: black(2), w: white(5) })
  },
})

/** Prints of bare feet, in a curve from the upper left to the lower right. */
export const footprints = (w: number, h: number, r: Ramp, tone: number): Piece => ({
  name: 'footprints',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c) {
    for (let x = 0, n = 0; x < w - 8; x += 11, n++)
      c.art(x, Math.round(sin((x / w) * 1.6) * (h - 12)) + (n % 2) * 6, ['...ff.f', 'fffff..', 'ff.ff.f'], {
        f: r(tone),
      })
  },
})
