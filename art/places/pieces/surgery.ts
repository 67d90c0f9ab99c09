// The doctor's room and the dispensary.
import { ramps } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import {
  castors,
  emblem,
  EMBLEMS,
  glint,
  monitor,
  mug,
  nth,
  servedAt,
  sheet,
  spotInFront,
  trestle,
} from './indoor-parts'
import { block, board, cushion } from './parts'
import { mint } from './work-surfaces'

const { white, cream, steel, black, glass, yellow, red, blue, navy, green, pink, teal, orange, woodPale, purple } =
  ramps

/** X-ray pictures. One of them shows a swallowed key. */
export const xRays = (): Piece => ({
  name: 'x-rays',
  w: 72,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 70, 40, white, 3.5)
    for (const x of [4, 37]) c.rect(x, 4, 31, 34, navy(2))
    c.rect(18, 6, 3, 30, (_, y) => glass(y % 3 ? 5 : 2))
    for (let n = 0; n < 5; n++) {
      const reach = nth([7, 10, 11, 10, 8], n)
      for (const side of [-1, 1]) c.line(19 + side * 3, 8 + n * 4, 19 + side * reach, 10 + n * 4, glass(4.5))
    }
    c.art(22, 31, ['ooo......', 'o.ooooooo', 'ooo...o.o'], { o: yellow(5) })
    for (const [x, y] of [
      [42, 20],
      [46, 10],
      [52, 7],
      [58, 9],
      [63, 14],
    ] as const)
      c.line(53, 32, x, y, (_, j) => (j % 6 ? glass(5) : 0))
    c.round(49, 29, 9, 8, 2, glass(4))
  },
})

export const eyeChart = (): Piece => ({
  name: 'eye-chart',
  w: 28,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 26, 40, white, 4)
    const shapes = [
      ['#####', '#....', '#####', '#....', '#####'],
      ['#.#.#', '#.#.#', '#.#.#', '#.#.#', '#####'],
    ]
    emblem(c, 9, 4, shapes[0]!, black(2), 2)
    for (let n = 0; n < 3; n++) emblem(c, 4 + n * 7, 17, nth(shapes, n + 1), black(2))
    c.rect(4, 25, 20, 1, red(4))
    for (const [y, size] of [
      [28, 3],
      [34, 2],
      [38, 1],
    ] as const)
      for (let x = 5; x < 23; x += size + 2) c.rect(x, y, size, size, black(4))
  },
})

/** A skeleton that waves. */
export const skeleton = (): Piece => ({
  name: 'skeleton',
  w: 34,
  h: 72,
  footprint: [6, 22, 8],
  shadow: 'round',
  frames: 2,
  loop: 700,
  draw(c, frame) {
    c.oval(6, 64, 22, 7, steel(3))
    const bone = cream(4.5)
    c.rect(16, 14, 2, 28, bone)
    c.round(10, 2, 14, 12, 4, bone)
    c.rect(13, 13, 8, 3, (x) => (x % 2 ? bone : cream(1)))
    for (const x of [12, 18]) c.rect(x + (x >> 4), 7, 3, 3, black(2))
    for (const [n, half] of [7, 7, 6, 4].entries()) c.rect(17 - half, 20 + n * 3, 2 * half, 2, bone)
    c.round(11, 37, 12, 6, 2, bone)
    for (const x of [12, 20]) c.rect(x, 43, 2, 22, (_, y) => (y === 53 ? cream(1) : bone))
    c.rect(7, 21, 2, 20, bone)
    c.line(24, 21, 29, 25, bone)
    c.line(29, 25, 29 + frame * 2, 15, bone)
    c.rect(28 + frame * 2, 12, 3, 4, bone)
    c.art(13, 16, ['oo...oo.', 'oooxooo.', 'oo...oo.'], { o: red(3.5), x: red(2) })
  },
})

export const doctorsDesk = (): Piece => ({
  name: 'doctors-desk',
  w: 136,
  h: 66,
  footprint: [4, 128, 22],
  sort: 16,
  spots: [
    { does: 'sit', x: 17, up: 13, face: 'right', baseName: 'patient' },
    { does: 'sit', x: 117, up: 13, face: 'left', can: ['work', 'computer'], baseName: 'desk_chair' },
  ],
  draw(c) {
    for (const [x, r] of [
      [5, pink],
      [107, teal],
    ] as const) {
      c.lit(x + 10, 50, 3, 12, steel, 4)
      c.lit(x + 2, 61, 19, 3, steel, 3)
      cushion(c, x, 42, 23, 10, r)
    }
    cushion(c, 127, 18, 7, 32, teal)
    c.stamp(32, 20, 72, 44, (b) => {
      trestle(b, 0, 22, woodPale, white, 4.5)
      for (const y of [27, 35]) board(b, 44, y, 24, 8, white, 3)
    })
    monitor(c, 72, 8, 28, 20, (b) => {
      b.rect(0, 0, 24, 16, glass(5))
      emblem(b, 2, 2, EMBLEMS.cross, teal(3))
      for (const y of [3, 7, 11]) b.rect(11, y, 11, 1, blue(3))
    })
    sheet(c, 56, 27, 12, 12)
    c.art(36, 28, ['.oooo.......', 'o....o......', 'o....o..ooo.', '.o..o..o...o', '..oo..o...ss', '...ooo....ss'], {
      o: black(3),
      s: white(5),
    })
    c.stamp(50, 15, 7, 7, (b) => b.oval(0, 0, 7, 7, red(4)))
  },
})

export const examinationCouch = (): Piece => ({
  name: 'examination-couch',
  w: 92,
  h: 50,
  footprint: [2, 88, 22],
  sort: 26,
  spots: [{ does: 'sit', x: 44, up: 22, face: 'right' }],
  draw(c) {
    block(c, 6, 26, 80, 4, 19, white)
    for (const x of [10, 47]) board(c, x, 34, 35, 12, white, 3)
    cushion(c, 24, 12, 67, 21, teal)
    c.slant(4, 28, [1, 20], [6, 26], teal(4))
    c.slant(7, 18, [4, 22], [8, 26], white(3))
    c.rect(24, 15, 64, 12, white(4))
    c.rect(86, 15, 4, 22, white(3))
  },
})

export const medicineShelves = (): Piece => ({
  name: 'medicine-shelves',
  w: 150,
  h: 100,
  footprint: [1, 148, 20],
  spots: [spotInFront(120, 'work')],
  draw(c) {
    block(c, 1, 1, 148, 8, 90, white)
    for (let row = 0; row < 3; row++) {
      const y = 28 + row * 19
      c.rect(5, y - 16, 140, 16, mint(1.5))
      for (let n = 0; n < 15; n++) {
        const kind = Math.floor(chance(Math.floor(n / 3), row, 2) * 12)
        const [x, r] = [7 + n * 9 + (n > 7 ? 2 : 0), nth([orange, blue, pink, green, yellow, purple, red], kind + row)]
        if (chance(n, row) < 0.1) continue
        c.lit(x, y - 10, 7, 10, kind % 2 ? r : white, 3.5)
        c.rect(x, y - 6, 7, 3, kind % 2 ? white(5) : r(3.5))
        if (kind % 2) c.rect(x + 1, y - 13, 5, 3, white(4))
      }
    }
    for (let n = 0; n < 14; n++) {
      const [x, y] = [5 + (n % 7) * 20, 70 + Math.floor(n / 7) * 13]
      board(c, x, y, 20, 13, mint, 3.5)
      c.rect(x + 6, y + 4, 8, 4, white(5))
    }
  },
})

export const dispensary = (): Piece => ({
  name: 'dispensary',
  w: 128,
  h: 64,
  footprint: [1, 126, 28],
  spots: servedAt(76, 'checkout', 'work'),
  draw(c) {
    block(c, 2, 20, 124, 18, 25, green, 4.5)
    block(c, 1, 18, 126, 18, 3, white)
    c.rect(8, 43, 80, 16, glass(4))
    for (let n = 0; n < 8; n++)
      c.lit(11 + n * 9, 49 + (n % 2) * 2, 7, 9 - (n % 2) * 2, nth([pink, white, orange], n), 4)
    glint(c, 20, 43, 16)
    emblem(c, 100, 44, EMBLEMS.cross, white(5), 2)
    for (const x of [8, 24])
      c.stamp(x, 13, 13, 17, (b) => {
        block(b, 0, 0, 13, 3, 14, cream, 5)
        emblem(b, 3, 7, EMBLEMS.cross, green(3))
      })
    c.stamp(102, 13, 17, 18, (b) => {
      b.line(8, 9, 15, 0, woodPale(4))
      b.line(9, 9, 16, 0, woodPale(3))
      b.slant(8, 10, [0, 17], [4, 13], blue(4.5))
    })
    mug(c, 45, 24, red)
  },
})

export const weighingScales = (): Piece => ({
  name: 'weighing-scales',
  w: 30,
  h: 66,
  footprint: [2, 26, 12],
  draw(c) {
    castors(c, 3, 21)
    c.rect(13, 2, 4, 50, (_, y) => (y % 4 ? white(4) : steel(2)))
    block(c, 2, 50, 26, 9, 3, steel, 3)
    c.oval(6, 12, 18, 18, steel(4))
    c.oval(8, 14, 14, 14, white(5))
    c.line(15, 21, 11, 17, red(3))
  },
})

/** A scanner: patients lie on a couch that slides into its ring. */
export const scanner = (): Piece => ({
  name: 'scanner',
  w: 132,
  h: 82,
  footprint: [2, 128, 24],
  frames: 4,
  loop: 260,
  spots: [spotInFront(26, 'work', 'operate')],
  draw(c, frame) {
    block(c, 62, 64, 66, 6, 11, steel, 4.5)
    c.stamp(58, 2, 72, 72, (b) => {
      b.round(0, 0, 72, 72, 24, white(2))
      b.round(0, 3, 67, 69, 23, white(4))
      b.oval(9, 13, 48, 48, teal(4))
      b.oval(13, 17, 40, 40, white(2.5))
      b.oval(17, 21, 32, 32, navy(3))
      b.oval(nth([31, 52, 31, 9], frame), nth([13, 35, 56, 35], frame), 5, 5, yellow(5))
      b.rect(26, 6, 14, 4, blue(4))
    })
    c.stamp(18, 54, 34, 26, (b) => block(b, 0, 0, 34, 0, 26, white, 3.5))
    c.stamp(2, 40, 96, 18, (b) => {
      block(b, 0, 0, 96, 13, 5, white)
      cushion(b, 3, 1, 90, 11, blue, 4.5)
      cushion(b, 76, 2, 14, 9, white)
    })
  },
})
