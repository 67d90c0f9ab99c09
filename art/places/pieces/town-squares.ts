// What stands and drives on the town's squares and between the offices.
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { awning } from './buildings'
import { pane } from './civic-buildings'
import { blades, block } from './parts'
import { ripples } from './water'

const { white, cream, stone, steel, yellow, red, teal, black, blue, wood, green } = ramps

function wheel(c: Canvas, x: number, y: number): void {
  c.oval(x, y, 22, 22, black(2))
  c.oval(x + 5, y + 5, 12, 12, steel(4.5))
}

function van(c: Canvas, paint: Ramp, stripe: Ramp): void {
  c.round(70, 28, 76, 48, 12, paint(3))
  block(c, 1, 8, 108, 16, 52, paint, 4.5)
  for (let x = 14; x < 100; x += 14) c.rect(x, 11, 1, 10, paint(3))
  c.rect(1, 56, 144, 7, stripe(3.5))
  c.rect(1, 70, 144, 6, steel(2.5))
  c.rect(109, 30, 1, 40, paint(1))
  pane(c, 113, 34, 24, 18, paint)
  c.rect(141, 64, 5, 5, yellow(5))
  for (const x of [16, 108]) wheel(c, x, 65)
}

export const ambulance = (): Piece => ({
  name: 'ambulance',
  w: 148,
  h: 88,
  footprint: [2, 144, 32],
  frames: 2,
  loop: 500,
  draw(c, frame) {
    van(c, white, red)
    for (const x of [10, 72]) pane(c, x, 32, 24, 18, white)
    c.rect(48, 29, 8, 24, teal(3))
    c.rect(40, 37, 24, 8, teal(3))
    for (const i of [0, 1]) c.lit(86 + i * 10, 5, 9, 9, blue, i === frame ? 5 : 1.5)
  },
})

export const coffeeVan = (): Piece => ({
  name: 'coffee-van',
  w: 148,
  h: 88,
  footprint: [2, 144, 32],
  spots: [34, 76].map((x) => ({ does: 'use', x, up: -10, face: 'up', can: ['order', 'queue'] })),
  glow: 150,
  lit: true,
  draw(c) {
    van(c, ramps.orange, cream)
    c.rect(14, 30, 82, 26, (_, y) => yellow(y < 44 ? 5 : 4))
    c.lit(20, 39, 24, 16, steel, 4.5)
    for (let x = 52; x < 92; x += 10) c.lit(x, 47, 6, 8, white, 4)
    c.lit(10, 55, 90, 4, wood, 4.5)
    awning(c, 10, 20, 90, 14, teal)
  },
})

export const tram = (): Piece => ({
  name: 'tram',
  w: 268,
  h: 116,
  footprint: [4, 260, 34],
  lit: true,
  draw(c) {
    for (const x of [36, 62, 184, 210]) wheel(c, x, 93)
    c.round(2, 36, 264, 68, 8, cream(3.5))
    c.rect(2, 78, 264, 24, (x, y) => (y === 82 ? yellow(3.5) : green(x % 33 ? 2.5 : 1)))
    for (let x = 12; x < 250; x += 31) pane(c, x, 50, 25, 26, wood, true)
    c.round(1, 20, 266, 24, 10, red(2.5))
    c.round(4, 20, 260, 16, 8, red(4))
    block(c, 50, 16, 168, 8, 7, cream)
    for (let x = 56; x < 210; x += 16) c.rect(x, 26, 11, 3, teal(2))
    for (const x of [120, 148]) {
      c.line(134, 20, x, 11, black(4))
      c.line(134, 2, x, 11, black(4))
    }
  },
})

export const rails = (w: number): Piece => ({
  name: 'rails',
  w,
  h: 26,
  layer: 'floor',
  bare: true,
  draw(c) {
    for (const top of [0, 21]) c.rect(0, top, w, 5, (_, y) => steel([1, 5, 4, 0, 1][y - top]!))
  },
})

/** The statue of the town's founder, with her book and somebody's scarf. */
export const founder = (): Piece => ({
  name: 'founder',
  w: 68,
  h: 116,
  footprint: [2, 64, 28],
  spots: [{ does: 'use', x: 34, up: -14, face: 'up', can: ['read'] }],
  draw(c) {
    block(c, 1, 88, 66, 18, 9, stone, 4.5)
    block(c, 14, 56, 40, 14, 30, ramps.plaza, 4.5)
    c.lit(23, 78, 22, 12, yellow, 3)
    c.stamp(16, 2, 38, 63, (b) => {
      b.slant(20, 43, [11, 25], [4, 32], (x) => teal(x % 6 === 3 ? 2 : x < 18 ? 4.5 : 3))
      b.slant(10, 18, [32, 37], [22, 28], teal(3))
      b.oval(13, 0, 10, 8, teal(3))
      b.oval(9, 4, 18, 17, teal(4.5))
      for (const x of [14, 21]) b.rect(x, 12, 2, 3, teal(1))
      b.lit(3, 29, 11, 13, teal, 2)
      b.lit(10, 20, 16, 4, red, 3.5)
      b.lit(20, 23, 4, 13, red, 3.5)
    })
  },
})

export const posterColumn = (): Piece => ({
  name: 'poster-column',
  w: 44,
  h: 96,
  footprint: [5, 34, 16],
  shadow: 'round',
  spots: [{ does: 'use', x: -8, up: 2, face: 'right', can: ['read'] }],
  draw(c) {
    c.round(5, 18, 34, 77, 5, green(1.5))
    for (const [i, r] of [yellow, ramps.pink, blue, cream].entries()) {
      const [x, y] = [6 + (i % 2) * 16, 28 + (i >> 1) * 29]
      c.lit(x, y, 16, 28, r, 4)
      c.oval(x + 3, y + 3, 10, 11, i % 3 ? white(5) : red(3.5))
      for (const line of [18, 22]) c.rect(x + 3, y + line, 10, 2, r(1))
    }
    c.slant(1, 17, [21, 23], [6, 38], green(3))
    c.round(1, 16, 42, 9, 4, green(2))
  },
})

export const flag = (cloth: RampName): Piece => ({
  name: `flag-${cloth}`,
  w: 46,
  h: 120,
  footprint: [1, 10, 6],
  shadow: 'round',
  frames: 4,
  loop: 220,
  draw(c, frame) {
    c.lit(4, 2, 3, 112, white, 3)
    block(c, 1, 110, 10, 4, 5, steel)
    for (let x = 7; x < 44; x++) {
      const wave = sin(x / 5 - (frame * Math.PI) / 2)
      const y = 8 + Math.round((wave * x) / 16)
      c.rect(x, y, 1, 22, ramps[cloth](wave > 0 ? 3 : 4))
      const half = 7 - Math.abs(x - 24)
      c.rect(x, y + 11 - half, 1, 2 * half, white(4))
    }
  },
})

/** A long basin with fountains and a moving sculpture. */
export const mirrorPool = (): Piece => ({
  name: 'mirror-pool',
  w: 264,
  h: 124,
  footprint: [1, 262, 76],
  frames: 6,
  loop: 260,
  draw(c, frame) {
    block(c, 1, 44, 262, 68, 11, white, 3.5)
    for (let x = 23; x < 260; x += 22) c.shift(x, 44, 1, 79, -1)
    c.rect(9, 50, 246, 54, ripples(3.5, frame % 3))
    c.shift(9, 50, 246, 5, -1.5)
    for (const x of [34, 70, 192, 228]) {
      const high = 20 + ((frame + x) % 3) * 4
      c.oval(x - 9, 78, 20, 8, ramps.water(5))
      c.rect(x, 82 - high, 3, high, (_, y) => ((y + frame * 2) % 6 ? white(5) : ramps.glass(4)))
      for (const dx of [-4, 5]) c.rect(x + dx, 86 - high + (frame % 3) * 4, 2, 2, white(5))
    }
    c.stamp(118, 24, 28, 60, (b) => {
      for (const foot of [0, 22]) b.slant(0, 60, [12, 16], [foot, foot + 6], red(foot ? 2.5 : 4))
    })
    for (const [i, r] of [yellow, blue, red].entries()) {
      const turn = (frame / 6 + i / 3) * 2 * Math.PI
      const [x, y] = [132 + Math.round(cos(turn) * 34), 22 + Math.round(sin(turn) * 11)]
      c.line(132, 24, x, y, black(4))
      c.stamp(x - 7, y - 7, 14, 14, (b) => b.oval(0, 0, 14, 14, r(4)))
    }
  },
})

/** A concrete tub of grasses with a seat along its front, and somebody's cup. */
export const grassSeat = (): Piece => ({
  name: 'bench-with-grasses',
  w: 116,
  h: 66,
  footprint: [1, 114, 32],
  sort: 12,
  spots: [
    { does: 'sit', x: 26, up: 9, face: 'right', can: ['rest', 'eat'], baseName: 'bench' },
    { does: 'sit', x: 74, up: 9, face: 'left', can: ['rest', 'eat'], baseName: 'bench' },
  ],
  draw(c) {
    block(c, 1, 24, 114, 18, 14, white, 3.5)
    c.rect(5, 27, 106, 11, ramps.soil(1))
    for (let x = 14; x < 110; x += 15)
      for (const dx of [-9, -4, 1, 8])
        blades(c, x, 35, [[dx, Math.abs(dx) - 26]], x % 4 === 0 ? ramps.purple : ramps.hedge, 3)
    block(c, 3, 45, 110, 12, 8, wood)
    for (const y of [49, 53]) c.rect(4, y, 108, 1, wood(2.5))
    c.stamp(98, 43, 6, 9, (b) => b.rect(0, 0, 6, 9, (_, y) => (y > 2 && y < 6 ? teal(3) : white(5))))
  },
})
