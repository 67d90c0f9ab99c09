// An office: desks with their owners' things, the copier, the time clock, the reception.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Spot } from '../place'
import {
  castors,
  emblem,
  EMBLEMS,
  figures,
  glint,
  keyboard,
  monitor,
  mug,
  nth,
  sheet,
  spotInFront,
  trestle,
  writing,
} from './indoor-parts'
import { block, board, folds, grain, mirrored, nightWindow } from './parts'

const {
  white,
  cream,
  steel,
  black,
  glass,
  yellow,
  red,
  blue,
  navy,
  teal,
  green,
  orange,
  pink,
  purple,
  wood,
  woodPale,
  plasterBlue,
} = ramps

/** A window with other office buildings behind it, its blinds let down to different heights. */
export const skylineWindow = (w: number): Piece => ({
  name: 'skyline-window',
  w,
  h: 62,
  layer: 'wall',
  night: true,
  draw(c, night) {
    c.rect(1, 1, w - 2, 58, (_, y) => (night ? navy : glass)((night ? 1.5 : 4) + (y < 22 ? 0 : y < 36 ? 0.5 : 1)))
    for (let x = 14; x < w - 34; x += 73) c.round(x, 18 + (x % 7), 26, 6, 3, night ? navy(2.5) : white(5))
    for (const [r, tone, step, tall] of [
      [night ? navy : plasterBlue, night ? 1 : 4, 15, 18],
      [night ? navy : blue, night ? 0.5 : 4, 27, 8],
    ] as const)
      for (let x = 2; x < w - 20; x += step) {
        const high = tall + Math.floor(chance(x, step, w) * 20)
        c.lit(x, 58 - high, 17, high, r, tone)
        c.rect(x + 2, 61 - high, 13, high - 4, (i, j) =>
          (i - x) % 4 < 2 || j % 4 ? 0 : night ? nightWindow(i >> 2, j) : r(tone + 1),
        )
      }
    for (let x = 0; x < w - 8; x += 48) {
      c.lit(x + 1, 1, 3, 58, white, 3)
      const down = nth([6, 15, 4, 10], x / 48)
      c.rect(x + 4, 2, 45, down, (_, y) => cream(y % 3 ? 4 : 2))
    }
    c.lit(w - 4, 1, 3, 58, white, 3)
    c.lit(1, 57, w - 2, 4, white, 3.5)
  },
})

function code(b: Canvas, scrolled: number): void {
  b.rect(0, 0, b.w, b.h, navy(1.5))
  for (let j = 0; j < 7; j++) {
    const n = j + scrolled
    const [indent, long] = [2 + nth([0, 2, 4, 4, 2], n), 3 + Math.floor(chance(n, 1) * 5)]
    b.rect(indent, 1 + 2 * j, long, 1, nth([pink, teal, yellow], n)(5))
    b.rect(indent + long + 1, 1 + 2 * j, 2 + Math.floor(chance(n, 2) * 8), 1, glass(4))
  }
}

// A personal thing for the right end of each desk.
const KEEPSAKES: ((c: Canvas) => void)[] = [
  (c) =>
    c.stamp(72, 27, 13, 11, (b) => {
      b.oval(0, 4, 11, 7, yellow(4))
      b.oval(5, 0, 6, 6, yellow(4.5))
      b.rect(11, 3, 2, 2, orange(4))
      b.dot(8, 2, black(1))
    }),
  (c) =>
    c.stamp(73, 21, 11, 18, (b) => {
      b.round(3, 0, 5, 12, 2, green(4))
      for (const x of [0, 9]) b.rect(x, 3 + (x >> 2), 2, 5, green(3.5))
      b.rect(0, 7, 11, 2, green(3.5))
      b.lit(1, 11, 9, 7, orange, 3.5)
    }),
  (c) => [red, white, teal].forEach((r, n) => mug(c, 68 + n * 5, 29 + (n % 2) * 6, r)),
  (c) => [0, 1, 2, 3].forEach((n) => sheet(c, 69 + (n % 2) * 2, 32 - n * 3, 15, 9)),
  (c) =>
    c.stamp(73, 25, 12, 14, (b) => {
      b.slant(3, 11, [0, 12], [2, 10], white(4))
      b.rect(1, 7, 10, 3, red(3.5))
      b.oval(0, 1, 12, 5, yellow(5))
      b.line(6, 3, 11, 0, wood(2))
    }),
]

/** `charts` paints a trader's screens. Without it, the screens show program code. */
export const officeDesk = (felt: RampName, owner: number, charts?: (b: Canvas, salt: number) => void): Piece => ({
  name: `office-desk-${felt}-${owner}`,
  w: 92,
  h: 66,
  footprint: [1, 90, 26],
  ...(owner % 3 === 1 && { glow: 130 }), // in every row, one desk is lit at night
  frames: 3,
  loop: 600 + owner * 70,
  draw(c, frame) {
    c.lit(1, 3, 90, 21, ramps[felt], 3.5)
    trestle(c, 23, 21, charts ? ramps.woodDark : woodPale, white, 5)
    c.stamp(64, 49, 20, 15, (b) => [0, 7].forEach((y) => board(b, 0, y, 20, 8, charts ? steel : white, 3)))
    for (const [i, x] of [4, 35].entries())
      monitor(c, x, 7, 30, 19, (b) =>
        charts ? charts(b, owner * 9 + i * 4 + frame) : code(b, owner * 5 + (i ? frame : 9)),
      )
    for (const [n, r] of [yellow, pink, glass].entries()) c.rect(69 + n * 7, 7 + ((n + owner) % 2) * 6, 5, 5, r(5))
    keyboard(c, 8, 35)
    mug(c, 54, 34, nth([orange, blue, pink], owner))
    nth(KEEPSAKES, owner)(c)
  },
})

export const taskBoard = (): Piece => ({
  name: 'task-board',
  w: 100,
  h: 76,
  footprint: [4, 92, 10],
  spots: [spotInFront(22, 'work')],
  draw(c) {
    for (const x of [6, 91]) c.lit(x, 50, 3, 21, steel, 4)
    castors(c, 4, 89)
    c.lit(1, 1, 98, 54, steel, 4)
    c.rect(4, 4, 92, 47, white(4))
    for (const [column, [count, r]] of (
      [
        [9, yellow],
        [5, pink],
        [1, green],
      ] as const
    ).entries()) {
      const x = 7 + column * 30
      c.rect(x, 7, 16, 2, navy(4))
      if (column) c.rect(x - 3, 6, 1, 42, steel(4))
      for (let n = 0; n < count; n++) c.lit(x + (n % 3) * 8, 13 + Math.floor(n / 3) * 10 + (n % 2), 7, 7, r, 4)
    }
    emblem(c, 74, 32, EMBLEMS.growth, red(3.5), 2)
    for (const [n, r] of [red, blue].entries()) c.rect(20 + n * 12, 52, 8, 2, r(3))
  },
})

export const serverRack = (salt: number): Piece => ({
  name: `server-rack-${salt}`,
  w: 42,
  h: 98,
  footprint: [1, 40, 22],
  frames: 4,
  loop: 230,
  spots: salt ? [] : [spotInFront(21, 'work')],
  draw(c, frame) {
    block(c, 1, 1, 40, 10, 86, black, 4.5)
    for (let n = 0; n < 8; n++) {
      const y = 14 + n * 10
      c.lit(4, y, 34, 8, steel, (n + salt) % 3 ? 1 : 2.5)
      c.rect(7, y + 3, 14, 3, (x) => black(x % 2 ? 1 : 4))
      for (let i = 0; i < 3; i++)
        c.rect(
          25 + i * 4,
          y + 3,
          2,
          2,
          chance(n * 3 + i, frame, salt) < 0.6 ? nth([green, teal, orange], i)(5) : black(2),
        )
    }
    for (const [n, r] of [yellow, blue].entries()) {
      const [x, y] = [9 + n * 6, 28 + n * 20 + salt * 10]
      c.line(x, y, x - 3, y + 14, r(4))
      c.line(x - 3, y + 14, x + 4, y + 21, r(4))
    }
  },
})

/** A copier that prints without end; the sheets pile up on the floor. */
export const copier = (): Piece => ({
  name: 'copier',
  w: 78,
  h: 62,
  footprint: [2, 74, 20],
  frames: 4,
  loop: 240,
  spots: [spotInFront(22, 'operate', 'work')],
  draw(c, frame) {
    castors(c, 5, 39)
    block(c, 2, 8, 46, 16, 33, ramps.plaster, 4.5)
    block(c, 5, 3, 32, 12, 3, steel, 3)
    c.rect(6 + frame * 7, 18, 9, 2, green(5))
    c.lit(38, 12, 8, 9, teal, 4)
    for (const y of [34, 45]) {
      board(c, 5, y, 40, 10, ramps.plaster, 3.5)
      c.rect(19, y + 4, 12, 2, steel(2))
    }
    c.lit(48, 28, 14, 3, steel, 3)
    for (const n of [0, 1, 2]) sheet(c, 54 + (n % 2) * 6, 52 - n * 3, 15, 8)
    sheet(c, nth([46, 52, 58, 60], frame), nth([21, 21, 27, 37], frame), 14, 7)
  },
})

export const strayPapers = (): Piece => ({
  name: 'stray-papers',
  w: 60,
  h: 30,
  layer: 'floor',
  bare: true,
  draw(c) {
    for (const [x, y] of [
      [2, 4],
      [22, 17],
      [42, 7],
    ] as const)
      sheet(c, x, y, 14, 10)
  },
})

/** A time clock with a rack of cards on either side. */
export const timeClock = (): Piece => ({
  name: 'time-clock',
  w: 58,
  h: 68,
  footprint: [3, 52, 10],
  frames: 2,
  loop: 1000,
  spots: [spotInFront(29, 'clock')],
  draw(c, frame) {
    for (const x of [2, 43]) {
      block(c, x, 18, 13, 3, 46, steel, 3.5)
      for (let n = 0; n < 5; n++) if (x > 2 || n === 1) c.lit(x + 2, 24 + n * 8, 9, 5, nth([cream, pink, yellow], n), 4)
    }
    block(c, 15, 2, 28, 6, 59, orange, 4.5)
    c.rect(17, 11, 24, 11, black(1))
    figures(c, 20, 14, frame ? '09 01' : '09:01', green(5))
    c.rect(21, 31, 16, 2, black(1))
    c.rect(24, 26, 10, 6, cream(5))
    board(c, 19, 40, 20, 22, orange)
  },
})

export const frontDesk = (): Piece => ({
  name: 'front-desk',
  w: 132,
  h: 64,
  footprint: [1, 130, 28],
  spots: [{ does: 'use', x: 62, up: 36, face: 'down', can: ['work'] }, spotInFront(100, 'queue')],
  draw(c) {
    c.round(2, 30, 128, 33, 8, (x) => woodPale(x % 5 === 0 ? 1.5 : x > 118 ? 2.5 : 3.5))
    c.round(1, 21, 130, 21, 8, white(2))
    c.round(1, 19, 130, 20, 8, white(4))
    c.round(44, 44, 36, 17, 4, orange(3.5))
    emblem(c, 55, 45, EMBLEMS.growth, white(5), 2)
    c.stamp(14, 10, 28, 21, (b) => {
      b.lit(0, 0, 28, 17, steel, 4.5)
      b.lit(11, 8, 6, 13, steel, 3)
    })
    sheet(c, 84, 25, 14, 9)
    c.stamp(107, 5, 16, 27, (b) => {
      b.line(7, 20, 9, 3, green(3))
      for (const [x, y] of [
        [8, 0],
        [2, 4],
        [10, 7],
      ] as const)
        b.oval(x, y, 6, 6, purple(5))
      b.lit(3, 18, 10, 9, teal, 4)
    })
  },
})

/** A meeting table with papers, and one last doughnut in its box. */
export const meetingTable = (): Piece => ({
  name: 'meeting-table',
  w: 128,
  h: 104,
  footprint: [3, 122, 76],
  sort: 76,
  spots: [54, 18].flatMap((up): Spot[] => [
    { does: 'sit', x: 19, up, face: 'right', can: ['work'] },
    { does: 'sit', x: 109, up, face: 'left', can: ['work'] },
  ]),
  draw(c) {
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        for (const y of [22, 58])
          d.stamp(3, y, 26, 42, (b) => {
            b.lit(12, 28, 3, 10, steel, 3)
            b.lit(4, 38, 19, 3, steel, 2)
            b.round(2, 19, 24, 11, 3, orange(3))
            b.round(2, 19, 24, 8, 3, orange(4))
            b.round(0, 0, 6, 27, 2, orange(3.5))
          })
      })
    for (const x of [40, 83]) c.lit(x, 88, 5, 15, steel, 3)
    c.round(32, 16, 64, 76, 12, wood(2.5))
    c.round(32, 12, 64, 75, 12, wood(4.5))
    grain(c, 38, 16, 52, 66)
    for (const [x, y] of [
      [37, 26],
      [78, 30],
      [38, 64],
    ] as const)
      sheet(c, x, y, 12, 14)
    mug(c, 81, 66, teal)
    mug(c, 56, 20, red)
    c.stamp(53, 44, 22, 20, (b) => {
      b.lit(0, 0, 22, 20, pink, 4.5)
      b.rect(2, 8, 18, 10, cream(4))
      b.oval(10, 9, 8, 8, wood(2))
      b.rect(13, 12, 2, 2, cream(4))
      writing(b, 5, 4, 12, 1, white(5))
    })
  },
})

export const glassWall = (w: number): Piece => ({
  name: `glass-wall-${w}`,
  w,
  h: 56,
  footprint: [0, w, 10],
  bare: true,
  draw(c) {
    c.rect(1, 26, w - 2, 25, glass(4))
    c.rect(1, 32, w - 2, 8, (x) => white(x % 4 < 3 ? 4 : 2.5))
    for (let x = 1; x < w - 20; x += 44) {
      glint(c, x + 12, 26, 24)
      for (const d of [0, 4]) c.line(x + 26 + d, 9, x + 21 + d, 18, glass(5))
      c.lit(x, 2, 3, 52, steel, 2.5)
    }
    c.lit(w - 4, 2, 3, 52, steel, 2.5)
    for (const y of [1, 51]) c.lit(0, y, w, 4, steel, 2.5)
  },
})

/** A camp bed with a sleeping bag. */
export const campBed = (): Piece => ({
  name: 'camp-bed',
  w: 78,
  h: 34,
  footprint: [1, 76, 22],
  draw(c) {
    trestle(c, 3, 19, green, steel, 2.5)
    c.stamp(5, 5, 15, 14, (b) => b.round(0, 0, 15, 14, 3, white(4)))
    c.stamp(22, 4, 52, 18, (b) => {
      b.round(0, 0, 52, 18, 6, purple(4))
      folds(b, 0, 0, 50, 18, 8)
      b.slant(0, 12, [0, 16], [0, 2], yellow(4.5))
    })
  },
})
