// The yard between houses, where neighbours meet.
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import { boards, bricks, chance, grass, render } from '../materials'
import type { Piece } from '../place'
import { awning, hallway, lantern, slidingDoor } from './buildings'
import { ripples } from './water'
import { block, foliage, folds } from './parts'

const { wood, woodDark, stone, white, yellow, steel, black, red, cream, plaza } = ramps

/** Chalk on the paving: the squares of a game and a sun. */
export const chalk = (): Piece => ({
  name: 'chalk',
  w: 132,
  h: 66,
  layer: 'floor',
  bare: true,
  draw(c) {
    const line = (x0: number, y0: number, x1: number, y1: number, name: RampName): void =>
      c.line(x0, y0, x1, y1, (x, y) => ((x * 3 + y * 5) % 11 ? ramps[name](4) : 0))
    const square = (x: number, y: number, name: RampName): void => {
      line(x, y, x + 15, y, name)
      line(x, y + 15, x + 15, y + 15, name)
      line(x, y, x, y + 15, name)
      line(x + 15, y, x + 15, y + 15, name)
    }
    for (const [i, [x, y]] of (
      [
        [2, 26],
        [17, 26],
        [32, 18],
        [32, 34],
        [48, 26],
        [64, 18],
        [64, 34],
        [80, 26],
      ] as const
    ).entries()) {
      square(x, y, i % 2 ? 'pink' : 'blue')
      line(x + 7, y + 5, x + 7, y + 10, 'yellow')
    }
    for (let i = 0; i < 8; i++) {
      const t = (i / 8) * Math.PI * 2
      line(
        Math.round(114 + cos(t) * 9),
        Math.round(16 + sin(t) * 9),
        Math.round(114 + cos(t) * 14),
        Math.round(16 + sin(t) * 14),
        'yellow',
      )
    }
    c.oval(107, 10, 14, 13, (x, y) => ((x + y) % 3 ? yellow(3.5) : 0))
  },
})

export const tableTennis = (): Piece => ({
  name: 'table-tennis',
  w: 116,
  h: 56,
  footprint: [10, 96, 26],
  spots: [
    { does: 'use', x: -14, up: 14, face: 'right', can: ['operate'] },
    { does: 'use', x: 130, up: 14, face: 'left', can: ['operate'] },
  ],
  draw(c) {
    for (const x of [16, 94]) c.lit(x, 36, 5, 19, steel, 3)
    block(c, 1, 4, 114, 32, 4, ramps.teal, 3)
    c.rect(2, 5, 112, 1, white(4))
    c.rect(2, 19, 112, 1, white(4))
    c.rect(2, 34, 112, 1, white(4))
    c.rect(56, 0, 2, 42, steel(1))
    c.rect(58, 0, 1, 41, white(4))
    for (let y = 2; y < 40; y += 3) c.rect(57, y, 1, 2, white(3))
    c.stamp(16, 12, 11, 8, (b) => {
      b.oval(0, 0, 8, 8, red(3.5))
      b.rect(7, 3, 4, 2, wood(4))
    })
    c.rect(80, 15, 2, 2, white(5))
  },
})

export const grill = (): Piece => ({
  name: 'grill',
  w: 44,
  h: 66,
  footprint: [6, 32, 12],
  shadow: 'round',
  frames: 4,
  loop: 240,
  spots: [{ does: 'use', x: 22, up: -9, face: 'up', can: ['cook'] }],
  draw(c, frame) {
    for (const x of [10, 30]) c.lit(x, 42, 3, 23, steel, 2.5)
    c.slant(34, 13, [4, 40], [10, 34], black(3))
    c.rect(6, 35, 3, 8, black(5))
    c.oval(3, 26, 38, 14, black(2))
    c.oval(5, 27, 34, 11, red(frame % 2 ? 2.5 : 3))
    for (let x = 7; x < 38; x += 4) c.rect(x, 28, 1, 9, steel(3))
    for (const [x, y] of [
      [10, 29],
      [20, 31],
      [28, 28],
    ] as const)
      c.lit(x, y, 8, 3, ramps.brick, 3)
    for (let i = 0; i < 3; i++) {
      const up = (frame * 5 + i * 7) % 20
      c.rect(13 + i * 8 + ((up >> 2) % 3), 24 - up, 3, 3, white(up > 12 ? 2.5 : 3.5))
    }
  },
})

export const letterBoxes = (): Piece => ({
  name: 'letter-boxes',
  w: 62,
  h: 54,
  footprint: [4, 54, 8],
  spots: [{ does: 'use', x: 31, up: -10, face: 'up', can: ['operate'] }],
  draw(c) {
    for (const x of [8, 50]) c.lit(x, 36, 3, 17, steel, 2.5)
    block(c, 2, 2, 58, 5, 31, ramps.teal, 4)
    for (let i = 0; i < 6; i++) {
      const [x, y] = [5 + (i % 3) * 18, 9 + Math.floor(i / 3) * 14]
      c.lit(x, y, 16, 12, steel, 4)
      c.rect(x + 3, y + 3, 10, 1, black(2))
      c.rect(x + 5, y + 7, 6, 2, cream(4))
      if (i === 1 || i === 4) c.rect(x + 4, y + 1, 8, 3, i === 1 ? white(5) : yellow(5))
    }
  },
})

export const deckChair = (colour: RampName = 'red'): Piece => ({
  name: `deck-chair-${colour}`,
  w: 52,
  h: 50,
  footprint: [4, 44, 16],
  shadow: 'round',
  sort: 16,
  spots: [{ does: 'sit', x: 29, up: 13, face: 'right', lounging: true }],
  draw(c) {
    c.slant(26, 14, [16, 19], [39, 42], wood(2)) // the far leg
    for (let i = 0; i < 45; i++) {
      const y = 2 + Math.round(i * 0.44 + sin((i / 44) * Math.PI) * 12)
      c.rect(3 + i, y, 1, 12, (_, j) => (Math.floor((j - y) / 3) % 2 ? cream : ramps[colour])(i < 16 ? 4.5 : 3.5))
    }
    c.slant(13, 22, [2, 4], [16, 18], wood(4))
    c.slant(34, 15, [16, 19], [39, 42], wood(4))
    c.slant(32, 17, [46, 49], [10, 13], wood(3.5))
  },
})

/** The way to the pool: a cabin with a wave on its sign and towels over the rail. */
export const poolHouse = (exit?: string): Piece => ({
  name: 'pool-house',
  w: 240,
  h: 188,
  layer: 'wall',
  footprint: [0, 240, 188],
  parts: [[slidingDoor(exit), 90, 0]],
  lit: true,
  draw(c) {
    c.lit(1, 1, 238, 62, white, 3)
    c.rect(7, 7, 226, 50, grass())
    c.shift(7, 7, 226, 5, -1.5)
    for (const x of [120, 150, 192]) foliage(c, x, 14 + (x % 16), 28, 22, x % 20 ? ramps.hedge : ramps.pink, 4, x)
    c.stamp(24, 16, 72, 34, (b) => {
      b.rect(0, 0, 72, 34, steel(3))
      for (let i = 0; i < 3; i++) {
        b.rect(3 + i * 23, 3, 20, 28, ramps.navy(3))
        b.slant(3, 28, [14 + i * 23, 18 + i * 23], [5 + i * 23, 9 + i * 23], ramps.blue(4))
      }
    })
    c.rect(1, 62, 238, 125, render(ramps.white, 3))
    c.rect(1, 62, 238, 34, boards(ramps.teal, 3.5, 10))
    c.rect(1, 62, 238, 2, ramps.teal(5))
    c.rect(1, 95, 238, 2, ramps.teal(1))
    c.stamp(76, 64, 88, 30, (b) => {
      b.round(0, 0, 88, 30, 4, white(4))
      b.round(3, 3, 82, 24, 3, (x, y) => ripples(3.5)(x * 2, y))
      for (let x = 8; x < 80; x++) {
        b.rect(x, 9 + Math.round(sin(x / 4) * 2), 1, 3, white(5))
        b.rect(x, 17 + Math.round(sin(x / 4 + 2) * 2), 1, 3, white(4))
      }
    })
    for (const x of [16, 176]) {
      c.stamp(x, 112, 50, 40, (b) => {
        b.lit(0, 0, 50, 40, white, 4)
        b.rect(4, 4, 42, 31, ramps.glass(4))
        b.slant(4, 31, [28, 36], [12, 20], ramps.glass(5))
        b.rect(24, 4, 2, 31, white(4))
      })
      for (const [i, name] of (['red', 'yellow', 'blue'] as const).entries())
        c.stamp(x + 3 + i * 15, 152, 13, 22, (b) => {
          b.lit(0, 0, 13, 22, ramps[name], 3.5)
          folds(b, 0, 1, 13, 20, 7)
          b.rect(0, 15, 13, 2, white(4))
        })
      c.lit(x - 2, 151, 54, 3, steel, 4)
    }
    c.rect(84, 112, 72, 76, steel(1))
    c.lit(85, 113, 70, 75, white, 3.5)
    hallway(c, 90, 60, 68)
    c.lit(1, 178, 88, 9, stone, 3.5)
    c.lit(151, 178, 88, 9, stone, 3.5)
    lantern(c, 72, 128)
    lantern(c, 159, 128)
    awning(c, 82, 100, 76, 16, ramps.blue)
  },
})

export const yardWall = (w: number): Piece => ({
  name: `yard-wall-${w}`,
  w,
  h: 44,
  footprint: [0, w, 14],
  draw(c) {
    c.rect(1, 12, w - 2, 31, bricks(ramps.brick, 3.5))
    c.shift(1, 14, w - 2, 3, -1)
    c.shift(1, 40, w - 2, 3, -1)
    block(c, 1, 2, w - 2, 9, 4, plaza)
    for (let x = 24; x < w - 4; x += 32) c.rect(x, 2, 1, 13, plaza(2))
    for (let x = 14; x < w - 40; x += 50 + Math.floor(chance(x, w) * 90)) {
      foliage(c, x, 24, 22, 19, ramps.leaf, 4, x)
      foliage(c, x + 14, 12 + (x % 18), 15, 14, ramps.hedge, 4, x)
    }
  },
})

/** A row of stones set on edge, where two kinds of ground meet. */
export const edging = (w: number, h: number): Piece => ({
  name: `edging-${w}x${h}`,
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c: Canvas) {
    const stones = (x: number, y: number, long: number, down: boolean): void => {
      for (let i = 0; i < long; i += 12) {
        const size = Math.min(11, long - i)
        if (down) c.lit(x, y + i, 6, size, plaza, 4)
        else c.lit(x + i, y, size, 6, plaza, 4)
      }
    }
    stones(0, 0, w, false)
    stones(0, h - 6, w, false)
    stones(0, 6, h - 12, true)
    stones(w - 6, 6, h - 12, true)
  },
})

export const sunflowers = (): Piece => ({
  name: 'sunflowers',
  w: 62,
  h: 74,
  footprint: [6, 50, 8],
  shadow: 'round',
  draw(c) {
    for (const [i, [x, y]] of (
      [
        [8, 14],
        [22, 4],
        [36, 12],
        [49, 20],
      ] as const
    ).entries()) {
      c.rect(x + 3, y + 6, 2, 66 - y, ramps.leaf(2))
      for (let j = y + 20; j < 66; j += 13) {
        c.oval(x - 5, j, 9, 5, ramps.leaf(4))
        c.oval(x + 4, j + 5, 9, 5, ramps.leaf(3))
      }
      c.oval(x - 3, y - 2, 14, 13, yellow(i % 2 ? 4 : 4.5))
      c.oval(x - 1, y, 10, 9, yellow(3))
      c.oval(x, y + 1, 8, 7, woodDark(3))
      c.rect(x + 2, y + 2, 2, 1, woodDark(5))
    }
  },
})

/** Tomatoes press against the panes; one pane is propped open. */
export const greenhouse = (): Piece => ({
  name: 'greenhouse',
  w: 148,
  h: 112,
  footprint: [3, 142, 56],
  spots: [{ does: 'use', x: 74, up: -12, face: 'up', can: ['work'] }],
  draw(c) {
    const { glass } = ramps
    c.rect(3, 44, 142, 54, glass(3))
    for (let x = 4; x < 120; x += 23) {
      foliage(c, x, 56 + (x % 9), 27, 40, x % 2 ? ramps.hedge : ramps.leaf, 4, x)
      for (const [dx, dy] of [
        [7, 70],
        [16, 78],
        [9, 85],
      ] as const)
        c.round(x + dx, dy + (x % 5), 4, 4, 1, red(4))
    }
    c.slant(3, 42, [14, 134], [1, 147], (x, y) => glass((x + y) % 46 < 9 ? 5 : 4))
    for (let i = 0; i <= 6; i++) {
      c.slant(3, 42, [14 + i * 20 - (i >> 2) * 2, 16 + i * 20 - (i >> 2) * 2], [1 + i * 24, 3 + i * 24], white(4))
      c.lit(3 + Math.round(i * 23.2), 44, 3, 54, white, 3)
    }
    c.lit(13, 1, 122, 4, white, 3.5)
    c.lit(1, 43, 146, 4, white, 3.5)
    c.slant(12, 16, [95, 113], [97, 117], glass(1))
    c.rect(3, 96, 142, 15, bricks())
    c.lit(3, 94, 142, 3, white, 3.5)
    c.lit(56, 47, 36, 64, ramps.teal, 3.5)
    c.rect(60, 51, 28, 36, glass(4))
    c.slant(51, 36, [78, 84], [62, 68], glass(5))
    c.rect(86, 90, 3, 2, yellow(5))
  },
})
