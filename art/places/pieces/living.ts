// Furniture for living rooms, dining rooms and hallways, as a fixed part of the maps. The furniture that residents buy
// is in `art/furniture/`.
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Facing, Piece } from '../place'
import { block, board, books, cushion, foliage, folds, grain, knob, mirrored } from './parts'
import { bought } from './adapted-pieces'

const { wood, woodPale, woodDark, cream, white, steel, glass, yellow } = ramps

/** A sofa. With `face` 'up' it is seen from behind, for rooms whose television stands at the back wall. */
export function sofa(cloth: RampName = 'teal', face: 'up' | 'down' = 'down'): Piece {
  const r = ramps[cloth]
  const arm = (c: Canvas, x: number, y: number, h: number): void => {
    c.round(x, y, 14, h, 4, r(3))
    c.round(x, y, 14, 14, 4, r(4))
    c.rect(x + 3, y + 1, 8, 1, r(5))
    c.rect(x + 1, y + 4, 1, 8, r(5))
    c.rect(x + 2, y + 14, 10, 1, r(2))
    c.rect(x + 12, y + 8, 1, h - 10, r(2))
  }
  const back = (c: Canvas): void => {
    arm(c, 1, 2, 50)
    arm(c, 93, 2, 50)
    c.round(8, 17, 92, 37, 4, r(2.5))
    c.round(8, 17, 92, 10, 4, r(4))
    c.rect(12, 18, 84, 1, r(5))
    c.rect(9, 26, 90, 1, r(1.5))
    for (const x of [38, 69]) {
      c.rect(x, 28, 1, 24, r(1.5))
      c.rect(x + 1, 28, 1, 24, r(3.5))
    }
    c.rect(10, 51, 88, 2, r(1.5))
    // A knitted blanket thrown over the back.
    c.stamp(64, 16, 22, 27, (b) => {
      b.rect(0, 0, 22, 25, cream(3.5))
      b.rect(0, 10, 22, 1, cream(2))
      for (let y = 3; y < 25; y += 6) b.rect(0, y, 22, 2, ramps.orange(y < 10 ? 4 : 3))
      for (let x = 1; x < 22; x += 3) b.rect(x, 25, 1, 2, cream(3))
      folds(b, 0, 0, 22, 25, 11)
    })
  }
  const up = face === 'up'
  return {
    name: `sofa-${cloth}-${face}`,
    w: 108,
    h: up ? 58 : 60,
    footprint: [2, 104, up ? 32 : 30],
    sort: up ? 31 : 20,
    spots: [24, 54, 84].map((x) => ({ does: 'sit', x, up: up ? 30 : 18, face: up ? 'up' : x < 80 ? 'right' : 'left' })),
    ...(up ? { front: back } : {}),
    draw(c) {
      for (const x of [5, 97]) c.rect(x, c.h - 5, 5, 4, woodDark(3))
      if (up) {
        for (let i = 0; i < 3; i++) cushion(c, 14 + i * 27, 4, 26, 20, r, 3.5)
        back(c)
        return
      }
      c.round(6, 1, 96, 34, 5, r(3))
      c.round(6, 1, 96, 9, 4, r(4))
      c.rect(11, 2, 86, 1, r(5))
      for (let i = 0; i < 3; i++) cushion(c, 14 + i * 27, 9, 26, 20, r, 3.5)
      for (let i = 0; i < 3; i++) cushion(c, 14 + i * 27, 27, 26, 16, r, 4)
      c.rect(12, 42, 84, 14, r(3))
      c.rect(12, 42, 84, 2, r(1.5))
      c.rect(12, 54, 84, 2, r(2))
      arm(c, 1, 16, 40)
      arm(c, 93, 16, 40)
      for (const [x, name] of [
        [16, 'yellow'],
        [76, 'cream'],
      ] as const)
        c.stamp(x, 15, 17, 15, (b) => {
          cushion(b, 0, 0, 17, 15, ramps[name], 3.5)
          for (let i = 4; i < 15; i += 4) b.rect(i, 4, 1, 8, ramps[name](2.5))
        })
    },
  }
}

/** An armchair from the side, for the ends of a seating group. */
export const sideArmchair = (face: 'left' | 'right', cloth: RampName = 'orange'): Piece => ({
  name: `armchair-${face}-${cloth}`,
  w: 50,
  h: 58,
  footprint: [2, 46, 26],
  spots: [{ does: 'sit', x: face === 'right' ? 24 : 26, up: 20, face, lounging: true, can: ['rest', 'read'] }],
  sort: 22,
  draw(c) {
    mirrored(c, face === 'left', (d) => {
      sideSeat(d, ramps[cloth])
      sideArm(d, ramps[cloth])
    })
  },
  front(c) {
    mirrored(c, face === 'left', (d) => sideArm(d, ramps[cloth]))
  },
})

function sideSeat(c: Canvas, r: Ramp): void {
  for (const x of [6, 39]) c.rect(x, 52, 4, 5, wood(3))
  c.round(10, 18, 38, 20, 4, r(3))
  c.round(12, 17, 36, 14, 4, r(4))
  c.rect(18, 18, 27, 1, r(5))
  c.round(1, 1, 17, 48, 6, r(3))
  c.round(1, 1, 17, 10, 5, r(4))
  c.rect(5, 2, 9, 1, r(5))
  c.rect(2, 6, 1, 36, r(4.5))
  c.rect(16, 10, 2, 20, r(2))
}

function sideArm(c: Canvas, r: Ramp): void {
  c.round(6, 32, 41, 22, 5, r(3))
  c.round(6, 32, 41, 8, 4, r(4))
  c.rect(10, 33, 33, 1, r(5))
  c.rect(7, 40, 39, 1, r(2))
  c.rect(45, 41, 1, 10, r(2))
  c.rect(8, 51, 37, 2, r(2))
  c.rect(12, 44, 28, 1, r(3.5))
}

/** A television set. It is off in frame 0, and shows a film in the others. */
const screen: Piece = {
  name: 'tv-set',
  w: 76,
  h: 44,
  frames: 3,
  states: { running: [1, 2] },
  draw(c, frame) {
    c.rect(26, 39, 24, 4, ramps.black(3))
    c.round(1, 1, 74, 40, 2, ramps.black(2))
    c.rect(2, 1, 72, 1, ramps.black(5))
    c.rect(4, 4, 68, 33, ramps.navy(1))
    if (frame === 0) {
      for (let i = 0; i < 3; i++) c.slant(4, 33, [15 + i * 18, 21 + i * 21], [4 + i * 18, 10 + i * 21], ramps.navy(2))
      c.rect(69, 38, 2, 1, ramps.red(4))
      return
    }
    c.rect(4, 4, 68, 18, ramps.glass(4))
    c.rect(4, 10, 68, 6, ramps.glass(5))
    c.oval(frame === 1 ? 49 : 51, 6, 10, 10, yellow(5))
    c.slant(11, 11, [19, 23], [7, 41], ramps.teal(3))
    c.slant(15, 7, [39, 43], [29, 57], ramps.teal(2))
    c.rect(4, 22, 68, 15, ramps.blue(4))
    for (let i = 0; i < 6; i++) c.rect(7 + i * 11 + frame * 2, 25 + (i % 3) * 4, 6, 1, ramps.blue(5))
    c.slant(19, 8, [29 + frame * 3, 31 + frame * 3], [25 + frame * 3, 37 + frame * 3], white(4))
    c.rect(25 + frame * 3, 28, 13, 2, ramps.red(3))
  },
}

export const television = (own = false): Piece => ({
  name: 'television',
  w: 104,
  h: 46,
  footprint: [2, 100, 20],
  parts: [[own ? bought(screen, 'tv') : screen, 14, 33, 'set']],
  draw(c) {
    for (const x of [6, 92]) c.rect(x, 41, 5, 4, woodDark(3))
    block(c, 1, 6, 102, 14, 22, wood)
    grain(c, 2, 7, 100, 12, 3)
    for (let i = 0; i < 3; i++) board(c, 4 + i * 33, 23, 30, 16, wood, 3)
    for (const x of [18, 84]) knob(c, x, 29)
    c.rect(38, 24, 28, 14, woodDark(1))
    books(c, 40, 26, 14, 12, 4)
    c.rect(56, 32, 9, 5, steel(2))
    c.rect(57, 33, 3, 1, ramps.green(5))
    c.stamp(5, 1, 7, 10, (b) => {
      b.lit(1, 3, 5, 7, ramps.pink, 3)
      b.rect(2, 0, 3, 3, ramps.leaf(4))
    })
  },
})

export const coffeeTable = (): Piece => ({
  name: 'coffee-table',
  w: 68,
  h: 38,
  footprint: [2, 64, 22],
  draw(c) {
    for (const x of [5, 58]) {
      c.lit(x, 28, 5, 9, woodPale, 2)
    }
    c.round(1, 1, 66, 28, 4, woodPale(2))
    c.round(1, 1, 66, 24, 4, woodPale(4))
    c.rect(5, 2, 58, 1, woodPale(5))
    c.rect(3, 24, 62, 1, woodPale(5))
    grain(c, 5, 3, 58, 20, 2)
    c.stamp(10, 8, 18, 11, (b) => {
      b.rect(0, 0, 18, 11, white(3))
      b.rect(1, 1, 8, 9, ramps.blue(4))
      b.rect(11, 2, 5, 1, white(1))
      b.rect(11, 4, 5, 1, white(1))
      b.rect(11, 6, 3, 1, white(1))
      b.rect(9, 0, 1, 11, white(1.5))
    })
    c.stamp(49, 8, 8, 9, (b) => {
      b.rect(0, 0, 6, 9, ramps.red(3))
      b.rect(0, 0, 6, 3, white(4))
      b.rect(1, 1, 4, 1, woodDark(3))
      b.rect(0, 3, 1, 5, ramps.red(5))
      b.rect(6, 4, 2, 3, ramps.red(2))
    })
    c.stamp(34, 5, 9, 12, (b) => {
      b.lit(2, 6, 5, 6, glass, 4)
      foliage(b, 0, 0, 9, 7, ramps.pink, 4, 2)
    })
  },
})

/** A chair that faces its table: 'down' belongs above the table on the map, 'up' below it, 'right' at its left end. */
export function chair(face: Facing = 'down', seat: RampName = 'red'): Piece {
  const r = ramps[seat]
  const side = face === 'left' || face === 'right'
  const back = (c: Canvas): void => {
    c.round(2, 13, 26, 25, 3, wood(3))
    c.rect(4, 13, 22, 3, wood(4.5))
    c.rect(4, 16, 22, 1, wood(1.5))
    for (const x of [7, 13, 19]) {
      c.rect(x, 20, 4, 13, wood(1))
      c.rect(x + 3, 20, 1, 13, wood(4))
    }
    c.rect(4, 36, 22, 1, wood(2))
  }
  return {
    name: `chair-${face}-${seat}`,
    w: 30,
    h: 46,
    footprint: [3, 24, 18],
    spots: [
      {
        does: 'sit',
        x: { up: 15, down: 15, left: 17, right: 13 }[face],
        up: { up: 13, down: 16, left: 10, right: 10 }[face],
        face,
        can: ['eat', 'rest'],
      },
    ],
    sort: face === 'down' ? 18 : 15,
    draw(c) {
      const leg = (x: number, y: number, h: number): void => {
        c.lit(x, y, 3, h, wood, 2.5)
      }
      if (side) {
        mirrored(c, face === 'left', (d) => {
          for (const x of [4, 23]) {
            d.lit(x, 30, 3, 15, wood, 2.5)
          }
          d.rect(3, 30, 24, 4, wood(3))
          d.round(3, 19, 24, 12, 2, r(4))
          d.rect(5, 20, 20, 1, r(5))
          d.rect(4, 30, 22, 1, r(2))
          d.round(2, 3, 5, 30, 2, wood(3.5))
          d.rect(3, 3, 2, 27, wood(5))
          d.rect(6, 8, 1, 22, wood(2))
        })
        return
      }
      if (face === 'down') {
        leg(4, 33, 12)
        leg(23, 33, 12)
        c.round(3, 2, 24, 24, 3, wood(3))
        c.rect(5, 2, 20, 2, wood(5))
        for (const x of [8, 14, 20]) {
          c.clear(x, 8, 3, 12)
        }
        c.rect(5, 7, 20, 1, wood(1.5))
        c.rect(3, 20, 24, 12, r(4))
        c.rect(4, 20, 22, 1, r(5))
        c.rect(3, 31, 24, 4, wood(3))
        c.rect(3, 31, 24, 1, r(2))
        return
      }
      leg(4, 33, 12)
      leg(23, 33, 12)
      c.round(3, 6, 24, 14, 3, r(4))
      c.rect(6, 7, 18, 1, r(5))
      back(c)
    },
    ...(face === 'up' ? { front: back } : {}),
  }
}

export const diningTable = (): Piece => ({
  name: 'dining-table',
  table: true,
  w: 98,
  h: 62,
  footprint: [3, 92, 36],
  draw(c) {
    for (const x of [6, 86]) {
      c.rect(x, 46, 6, 15, wood(2))
      c.rect(x, 46, 2, 15, wood(3.5))
    }
    c.round(1, 1, 96, 50, 4, wood(2))
    c.round(1, 1, 96, 45, 4, wood(4))
    c.rect(5, 2, 88, 1, wood(5))
    c.rect(3, 45, 92, 1, wood(5))
    grain(c, 5, 3, 88, 41, 5)
    // A strip of cloth across the middle, full plates and a bowl of fruit.
    c.rect(36, 1, 26, 45, cream(3.5))
    c.rect(36, 46, 26, 7, cream(2.5))
    for (const x of [38, 59]) c.rect(x, 1, 1, 52, ramps.red(3.5))
    c.rect(36, 1, 1, 52, cream(2))
    c.rect(61, 1, 1, 52, cream(2))
    for (const [x, y, food, garnish] of [
      [12, 6, 'yellow', 'green'],
      [12, 27, 'orange', 'red'],
      [70, 6, 'orange', 'green'],
      [70, 27, 'yellow', 'red'],
    ] as const)
      c.stamp(x, y, 16, 12, (b) => {
        b.oval(0, 0, 16, 12, white(3))
        b.oval(0, 0, 16, 11, white(4))
        b.oval(3, 2, 10, 7, white(3))
        b.oval(4, 2, 8, 6, ramps[food](3.5))
        b.oval(5, 2, 5, 4, ramps[food](4.5))
        b.rect(6, 4, 3, 1, ramps[garnish](3.5))
      })
    c.stamp(39, 14, 20, 17, (b) => {
      b.oval(2, 1, 8, 8, ramps.red(3.5))
      b.oval(9, 0, 9, 9, ramps.orange(4))
      b.oval(6, 4, 9, 8, ramps.green(4))
      b.rect(4, 2, 2, 1, ramps.red(5))
      b.rect(11, 2, 2, 1, ramps.orange(5))
      b.rect(8, 6, 2, 1, ramps.green(5))
      b.slant(8, 8, [0, 20], [5, 15], ramps.plasterBlue(3.5))
      b.rect(1, 8, 18, 1, ramps.plasterBlue(5))
      b.rect(5, 15, 10, 1, ramps.plasterBlue(2))
    })
  },
})

export const bookcase = (salt = 1): Piece => ({
  name: `bookcase-${salt}`,
  w: 64,
  h: 98,
  footprint: [1, 62, 18],
  spots: [{ does: 'use', x: 32, up: -12, face: 'down', can: ['read'] }],
  draw(c) {
    block(c, 1, 1, 62, 12, 84, wood)
    grain(c, 2, 2, 60, 11, 4)
    for (let i = 0; i < 3; i++) {
      const y = 16 + i * 22
      c.rect(5, y, 54, 18, woodDark(1.5))
      c.rect(5, y, 54, 2, woodDark(0.5))
      const cut = [30, 54, 24][(i + salt) % 3]!
      books(c, 6, y + 3, cut - 2, 15, salt * 7 + i)
      c.rect(5, y + 18, 54, 1, wood(4.5))
      if (cut === 30)
        c.stamp(42, y + 4, 11, 13, (b) => {
          foliage(b, 0, 0, 11, 9, ramps.leaf, 4, 1)
          b.rect(2, 8, 7, 5, cream(3))
          b.rect(2, 8, 2, 5, cream(5))
        })
      if (cut === 24) {
        c.stamp(34, y + 7, 9, 10, (b) => {
          b.round(0, 2, 9, 8, 2, ramps.blue(3))
          b.rect(3, 0, 3, 2, ramps.blue(4))
          b.rect(2, 4, 1, 3, ramps.blue(5))
        })
        c.stamp(47, y + 5, 10, 12, (b) => {
          b.rect(0, 0, 10, 12, yellow(3))
          b.rect(2, 2, 6, 8, glass(5))
          b.rect(3, 6, 4, 4, ramps.teal(3))
        })
      }
    }
    board(c, 4, 82, 28, 12, wood)
    board(c, 32, 82, 28, 12, wood)
    knob(c, 27, 87)
    knob(c, 35, 87)
  },
})

export const aquarium = (): Piece => ({
  name: 'aquarium',
  w: 70,
  h: 76,
  footprint: [1, 68, 18],
  frames: 4,
  loop: 450,
  spots: [{ does: 'use', x: 35, up: -10, face: 'up', can: ['rest'] }],
  draw(c, frame) {
    for (const x of [4, 61]) c.rect(x, 71, 5, 4, woodDark(3))
    block(c, 1, 34, 68, 12, 26, woodDark, 4)
    grain(c, 2, 35, 66, 10, 3)
    for (const x of [4, 35]) {
      board(c, x, 49, 31, 20, woodDark, 3.5)
      knob(c, x === 4 ? 30 : 37, 57)
    }
    c.stamp(5, 3, 60, 38, (b) => {
      b.lit(0, 0, 60, 38, ramps.black, 3)
      b.rect(1, 5, 58, 31, ramps.water(3.5))
      b.rect(1, 5, 58, 3, ramps.water(5))
      b.rect(1, 8, 58, 1, ramps.water(4.5))
      b.rect(1, 31, 58, 5, ramps.sand(3))
      for (let x = 3; x < 56; x += 6) b.rect(x, 32 + (x % 4), 3, 1, ramps.sand(1.5))
      for (const [x, h] of [
        [6, 18],
        [10, 13],
        [47, 16],
        [52, 21],
      ] as const)
        for (let j = 0; j < h; j++)
          b.rect(x + Math.round(sin((j + frame * 2) / 3)), 31 - j, 2, 1, ramps.leaf(j % 4 ? 4 : 5))
      b.round(27, 24, 14, 8, 3, ramps.stone(3))
      b.rect(29, 24, 8, 1, ramps.stone(5))
      b.oval(31, 27, 5, 5, ramps.stone(0.5))
      const fish = (x: number, y: number, r: typeof wood): void => {
        b.oval(x, y, 8, 5, r(3.5))
        b.rect(x + 2, y + 1, 3, 1, r(5))
        b.rect(x - 2, y, 2, 1, r(3))
        b.rect(x - 1, y + 1, 2, 3, r(3))
        b.rect(x - 2, y + 4, 2, 1, r(3))
        b.dot(x + 6, y + 1, ramps.black(0))
      }
      const drift = [0, 1, 2, 1][frame]! // there and back, so that no fish jumps
      fish(14 + drift * 2, 13, ramps.orange)
      fish(35 - drift, 18, yellow)
      fish(24 + drift, 21 - (drift >> 1), ramps.pink)
      for (const [x, y] of [
        [43, 12],
        [44, 17],
        [42, 22],
      ] as const)
        b.rect(x, y - frame, 2, 2, white(5))
      b.slant(6, 20, [6, 9], [2, 4], glass(5))
    })
  },
})

/** A low cabinet with a record player, records and a lamp. */
export const sideboard = (): Piece => ({
  name: 'sideboard',
  w: 92,
  h: 68,
  footprint: [1, 90, 18],
  frames: 2,
  loop: 400,
  glow: 110,
  spots: [{ does: 'use', x: 30, up: -10, face: 'up', can: ['operate'] }],
  draw(c, frame) {
    for (const x of [6, 80]) {
      c.lit(x, 60, 4, 7, wood, 2)
    }
    block(c, 1, 24, 90, 14, 24, woodPale)
    grain(c, 2, 25, 88, 12, 8)
    board(c, 4, 41, 27, 19, woodPale, 3.5)
    board(c, 61, 41, 27, 19, woodPale, 3.5)
    knob(c, 26, 49, wood)
    knob(c, 64, 49, wood)
    c.rect(33, 41, 26, 19, woodPale(0.5))
    for (let x = 34, i = 0; x < 57; x += 2, i++)
      c.rect(x, 44 + (i % 3), 1, 16 - (i % 3), ramps[(['red', 'cream', 'blue', 'yellow', 'teal'] as const)[i % 5]!](4))
    c.stamp(10, 20, 32, 15, (b) => {
      b.rect(0, 0, 32, 15, wood(3))
      b.rect(0, 0, 32, 11, wood(4))
      b.oval(3, 1, 20, 9, ramps.black(1.5))
      b.oval(6, 2, 14, 6, ramps.black(3))
      b.oval(10, 3, 6, 4, ramps.red(4))
      b.dot(12 + frame * 2, 4, white(5))
      // The reflection moves round the record.
      for (const x of [6, 17]) b.rect(x, x > 6 === !frame ? 3 : 7, 3, 1, ramps.black(5))
      b.line(27, 2, 21, 6, steel(5))
      b.rect(26, 1, 3, 3, steel(3))
    })
    c.stamp(56, 5, 18, 28, (b) => {
      b.rect(8, 16, 2, 8, wood(3))
      b.oval(4, 22, 10, 5, wood(3.5))
      b.slant(0, 17, [4, 14], [0, 18], yellow(4.5))
      b.slant(1, 15, [5, 6], [2, 4], white(5))
      b.slant(1, 15, [12, 14], [15, 18], cream(2.5))
    })
    c.stamp(79, 20, 8, 13, (b) => {
      b.oval(0, 4, 8, 9, ramps.teal(3))
      b.rect(2, 0, 4, 6, ramps.teal(4))
      b.rect(1, 6, 2, 4, ramps.teal(5))
    })
  },
})

export const coatStand = (): Piece => ({
  name: 'coat-stand',
  w: 40,
  h: 84,
  footprint: [12, 16, 10],
  shadow: 'round',
  draw(c) {
    c.lit(19, 4, 3, 76, wood, 2.5)
    c.rect(12, 78, 17, 3, wood(3))
    c.rect(10, 80, 4, 3, wood(2))
    c.rect(27, 80, 4, 3, wood(2))
    c.rect(10, 10, 21, 2, wood(4))
    c.rect(8, 7, 3, 4, wood(3))
    c.rect(30, 7, 3, 4, wood(3))
    c.stamp(3, 12, 17, 42, (b) => {
      b.slant(0, 10, [7, 11], [0, 16], ramps.blue(3.5))
      b.rect(0, 10, 16, 32, ramps.blue(3.5))
      folds(b, 0, 8, 16, 33, 8)
      b.rect(3, 26, 5, 1, ramps.blue(1))
      b.rect(15, 4, 1, 38, ramps.blue(2))
    })
    c.stamp(21, 12, 14, 33, (b) => {
      b.slant(0, 8, [3, 6], [0, 14], ramps.yellow(4))
      b.rect(0, 8, 14, 25, ramps.yellow(3.5))
      folds(b, 0, 8, 14, 25, 7)
    })
    c.stamp(14, 1, 16, 9, (b) => {
      b.oval(0, 4, 16, 5, ramps.red(3))
      b.round(4, 0, 9, 6, 2, ramps.red(4))
      b.rect(4, 4, 9, 1, cream(4))
    })
  },
})

/** A bench to sit on while putting on shoes, with a shelf for the shoes. */
export const shoeBench = (): Piece => ({
  name: 'shoe-bench',
  w: 68,
  h: 42,
  footprint: [1, 66, 18],
  sort: 18,
  spots: [{ does: 'sit', x: 30, up: 17, face: 'right' }],
  draw(c) {
    block(c, 1, 8, 66, 12, 21, woodPale)
    c.rect(5, 22, 58, 17, woodPale(0.5))
    c.rect(5, 30, 58, 2, woodPale(3.5))
    c.round(2, 4, 64, 15, 3, ramps.teal(2))
    c.round(2, 3, 64, 13, 3, ramps.teal(4))
    c.rect(5, 4, 58, 1, ramps.teal(5))
    for (const x of [18, 34, 50]) c.rect(x, 8, 1, 3, ramps.teal(2))
    const names = ['red', 'white', 'navy', 'orange', 'black', 'green'] as const
    names.forEach((n, i) => {
      const x = 8 + (i % 3) * 19
      const y = i < 3 ? 25 : 34
      for (const d of [0, 7]) {
        c.round(x + d, y, 6, 5, 1, ramps[n](3.5))
        c.rect(x + d, y + 4, 6, 1, ramps[n](1))
        c.rect(x + d + 1, y, 2, 1, ramps[n](5))
      }
    })
  },
})

export const pouf = (cloth: RampName = 'pink'): Piece => ({
  name: `pouf-${cloth}`,
  w: 34,
  h: 30,
  footprint: [3, 28, 16],
  shadow: 'round',
  sort: 14,
  spots: [{ does: 'sit', x: 15, up: 13, face: 'right' }],
  draw(c) {
    const r = ramps[cloth]
    c.round(1, 4, 32, 25, 8, r(3))
    c.oval(1, 1, 32, 18, r(4))
    c.oval(5, 2, 18, 8, r(4.5))
    for (const x of [7, 16, 25]) c.line(17, 9, x - 1, 17, r(3))
    for (const x of [8, 16, 24]) c.rect(x, 18, 1, 9, r(2))
    c.oval(15, 8, 4, 3, r(2))
  },
})

/** A cat asleep in its basket. */
export const catBasket = (): Piece => ({
  name: 'cat-basket',
  w: 42,
  h: 28,
  footprint: [3, 36, 16],
  shadow: 'round',
  frames: 2,
  loop: 1100,
  draw(c, frame) {
    c.round(1, 6, 40, 21, 8, woodPale(3))
    for (let x = 4; x < 38; x += 4) c.rect(x, 17, 2, 8, woodPale(4.5))
    c.oval(1, 4, 40, 17, woodPale(4.5))
    c.oval(4, 6, 34, 13, ramps.red(2.5))
    c.stamp(8, 3 - frame, 26, 13 + frame, (b) => {
      b.oval(0, 2, 26, 11 + frame, ramps.orange(4))
      b.rect(6, 3, 12, 1, ramps.orange(5))
      for (const x of [12, 16, 20]) b.rect(x, 3, 2, 4, ramps.orange(2))
      b.oval(0, 3 + frame, 11, 9, ramps.orange(4.5))
      b.rect(1, 2 + frame, 3, 3, ramps.orange(3))
      b.rect(7, 2 + frame, 3, 3, ramps.orange(3))
      b.rect(2, 8 + frame, 2, 1, ramps.orange(0))
      b.rect(7, 8 + frame, 2, 1, ramps.orange(0))
      b.rect(12, 11 + frame, 12, 2, ramps.orange(3))
    })
  },
})

export const easel = (): Piece => ({
  name: 'easel',
  w: 48,
  h: 78,
  footprint: [6, 36, 12],
  spots: [{ does: 'use', x: 24, up: -8, face: 'up', can: ['work'] }],
  draw(c) {
    c.rect(23, 1, 3, 66, wood(2))
    for (const [x, d] of [
      [9, -4],
      [35, 4],
    ] as const)
      c.slant(44, 33, [x, x + 4], [x + d, x + d + 4], wood(3.5))
    c.stamp(5, 8, 38, 42, (b) => {
      b.rect(0, 0, 38, 42, cream(4))
      b.rect(36, 0, 2, 42, cream(2))
      b.rect(2, 2, 33, 18, glass(5))
      b.oval(24, 4, 8, 8, yellow(5))
      b.slant(12, 14, [11, 14], [2, 26], ramps.purple(4))
      b.slant(16, 10, [26, 28], [16, 35], ramps.purple(3))
      b.rect(2, 24, 33, 13, ramps.green(4))
      for (const [x, y, n] of [
        [5, 28, 'red'],
        [11, 32, 'yellow'],
        [18, 27, 'red'],
        [24, 31, 'pink'],
        [30, 28, 'yellow'],
      ] as const) {
        b.rect(x, y, 3, 3, ramps[n](4))
        b.dot(x + 1, y + 3, ramps.green(2))
      }
      b.rect(2, 36, 12, 2, cream(4))
    })
    c.lit(4, 51, 40, 4, wood, 3.5)
    c.rect(4, 55, 40, 1, wood(1))
    for (const [x, n] of [
      [8, 'red'],
      [13, 'blue'],
      [18, 'yellow'],
    ] as const)
      c.rect(x, 49, 4, 2, ramps[n](4))
  },
})

/** A television seen from behind, on a cabinet. It faces the bed above it on the map. */
export const tvFromBehind = (): Piece => ({
  name: 'tv-cabinet',
  w: 60,
  h: 34,
  footprint: [1, 58, 14],
  parts: [
    [
      {
        name: 'tv-back',
        w: 52,
        h: 36,
        objectFields: { requires_appliance: 'tpl:appl.tv' },
        draw(c) {
          c.rect(18, 29, 16, 6, ramps.black(1))
          c.round(1, 1, 50, 29, 2, ramps.black(3))
          c.rect(3, 1, 46, 1, ramps.black(5))
          c.round(12, 8, 28, 16, 2, ramps.black(2))
          for (let x = 15; x < 37; x += 3) c.rect(x, 11, 1, 6, ramps.black(4))
          c.rect(34, 20, 4, 2, ramps.yellow(4))
        },
      },
      4,
      18,
      'set',
    ],
  ],
  draw(c) {
    block(c, 1, 6, 58, 12, 15, woodPale)
    grain(c, 2, 7, 56, 10, 5)
    c.rect(4, 21, 52, 9, woodPale(2))
    c.stamp(47, 3, 8, 9, (b) => {
      b.lit(0, 2, 8, 7, ramps.pink, 3.5)
      b.rect(2, 0, 4, 3, ramps.leaf(4))
    })
  },
})
