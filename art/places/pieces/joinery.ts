// Where furniture is made: timber, tools, and unfinished pieces.
import { cos, sin } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'
import { mug, nth, spotInFront, steam, trestle } from './indoor-parts'
import { block, board, grain, knob } from './parts'

const { wood, woodPale, woodDark, steel, black, yellow, red, green, blue, teal, orange, cream, white } = ramps

/** A board where every tool hangs on its painted outline. One hammer is missing. */
export const toolBoard = (): Piece => ({
  name: 'tool-board',
  w: 128,
  h: 50,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 126, 48, wood, 3)
    c.rect(4, 4, 120, 42, (x, y) => green(x % 5 === 2 && y % 5 === 2 ? 0.5 : 1.5))
    for (const y of [8, 27])
      c.stamp(7, y, 40, 13, (b) => {
        b.slant(1, 9, [0, 30], [14, 30], steel(5))
        b.round(28, 0, 12, 12, 3, y > 9 ? red(3.5) : woodPale(3.5))
        b.clear(32, 3, 4, 6)
      })
    c.stamp(52, 8, 13, 30, (b) => {
      b.lit(5, 4, 3, 26, woodPale, 4)
      b.lit(0, 0, 13, 6, steel, 4)
    })
    c.rect(68, 8, 11, 5, green(3))
    c.rect(72, 13, 3, 22, green(3))
    for (let n = 0; n < 4; n++)
      c.stamp(84 + n * 6, 8, 3, 16 + n * 2, (b) => {
        b.rect(0, 0, 3, b.h, steel(5))
        b.lit(0, 0, 3, 9, orange, 3.5)
      })
    c.stamp(110, 8, 11, 26, (b) => {
      b.lit(7, 0, 4, 26, yellow, 4)
      b.lit(0, 0, 11, 4, yellow, 4)
    })
    c.stamp(84, 37, 36, 5, (b) => {
      b.lit(0, 0, 36, 5, red, 3.5)
      b.rect(15, 1, 6, 3, green(5))
    })
  },
})

export const joinersBench = (): Piece => ({
  name: 'joiners-bench',
  w: 132,
  h: 62,
  footprint: [2, 128, 26],
  spots: [spotInFront(40, 'work'), spotInFront(98, 'work')],
  draw(c) {
    c.lit(6, 52, 120, 4, wood, 2.5)
    for (const [x, r] of [
      [16, red],
      [84, blue],
    ] as const)
      c.stamp(x, 42, 28, 10, (b) => board(b, 0, 0, 28, 10, r))
    trestle(c, 10, 24, woodPale, woodDark, 4)
    grain(c, 2, 11, 128, 22)
    c.stamp(14, 19, 66, 10, (b) => {
      block(b, 0, 0, 66, 7, 3, wood, 4)
      grain(b, 0, 0, 66, 7, 2)
    })
    c.stamp(54, 11, 22, 12, (b) => {
      b.lit(0, 6, 22, 6, woodDark, 4.5)
      b.slant(0, 7, [12, 15], [8, 11], steel(5))
      b.oval(1, 2, 5, 5, red(4))
    })
    c.stamp(88, 14, 24, 16, (b) => {
      b.rect(0, 0, 24, 16, blue(3))
      b.art(8, 3, ['o.....', 'o.....', 'o.....', 'o.....', 'oooooo', 'o....o', 'o....o', 'o....o', 'o....o'], {
        o: white(5),
      })
    })
    mug(c, 118, 14, cream)
    c.stamp(58, 33, 18, 12, (b) => {
      b.lit(0, 0, 18, 8, steel, 2.5)
      b.rect(3, 10, 12, 2, steel(5))
      b.rect(8, 4, 2, 7, steel(4))
    })
  },
})

export const timberRack = (): Piece => ({
  name: 'timber-rack',
  w: 78,
  h: 106,
  footprint: [1, 76, 20],
  spots: [spotInFront(39, 'work')],
  draw(c) {
    for (let n = 0; n < 7; n++) {
      const top = nth([10, 2, 22, 6, 30, 14, 38], n)
      c.stamp(4 + n * 10, top, 9, 100 - top, (b) => {
        b.lit(0, 0, 9, b.h, nth([woodPale, wood, woodPale, woodDark], n), 4)
        for (let y = 5; y < b.h - 16; y += 17) b.shift(2 + ((y + n) % 4), y, 1, 11, -1)
        b.rect(0, 0, 9, 2, nth([red, blue, yellow], n)(4))
      })
    }
    for (const y of [62, 96]) c.lit(1, y, 76, y > 90 ? 9 : 4, steel, 2)
  },
})

export const sawTable = (): Piece => ({
  name: 'saw-table',
  w: 124,
  h: 66,
  footprint: [18, 82, 26],
  frames: 3,
  states: { running: [1, 2] },
  spots: [{ ...spotInFront(30, 'work', 'operate'), anim: { self: '' } }],
  draw(c, frame) {
    block(c, 22, 34, 74, 4, 27, green)
    board(c, 48, 44, 42, 17, green)
    for (let y = 48; y < 58; y += 3) c.rect(54, y, 18, 1, green(0.5))
    c.oval(78, 48, 7, 7, red(4))
    block(c, 18, 14, 82, 22, 4, steel, 4.5)
    c.rect(18, 37, 82, 3, (x, y) => ((x + y) % 8 < 4 ? yellow(4) : black(2)))
    c.stamp(2, 22, 118, 10, (b) => {
      block(b, 0, 0, 118, 7, 3, woodPale, 5)
      grain(b, 0, 0, 118, 7, 5)
      b.rect(64, 3, 54, 1, woodDark(2))
    })
    c.stamp(52, 8, 32, 17, (b) => {
      b.oval(2, 2, 28, 28, white(2.5))
      for (let n = 0; n < 14; n++) {
        const angle = ((n + frame / 2) * Math.PI) / 7
        b.rect(15 + Math.round(cos(angle) * 14), 15 + Math.round(sin(angle) * 14), 2, 2, white(4))
      }
      b.oval(11, 11, 10, 10, steel(2))
    })
    if (frame) for (let n = 0; n < 5; n++) c.dot(48 - n * 4 - frame, 18 - ((n * 5 + frame * 4) % 12), woodPale(5))
  },
})

/** A half-painted wardrobe. */
export const unfinishedWardrobe = (): Piece => ({
  name: 'unfinished-wardrobe',
  w: 84,
  h: 92,
  footprint: [2, 80, 20],
  spots: [spotInFront(30, 'work')],
  draw(c) {
    for (const x of [5, 51]) c.lit(x, 85, 5, 6, woodPale, 3)
    block(c, 2, 2, 58, 10, 75, woodPale, 4.5)
    c.rect(32, 16, 25, 66, woodPale(1))
    for (const y of [36, 58]) c.lit(32, y, 25, 3, woodPale, 4)
    board(c, 5, 16, 26, 66, woodPale, 4)
    c.rect(6, 17, 24, 64, (x, y) => (y < 52 + ((x >> 2) % 3) * 5 ? teal(4) : 0))
    board(c, 9, 21, 18, 24, teal, 4)
    c.art(15, 28, ['..r..', '.ryr.', '..r..', 'g.g.g', '.ggg.', '..g..'], { r: red(4), y: yellow(5), g: green(1) })
    knob(c, 26, 49)
    c.stamp(64, 74, 16, 16, (b) => {
      b.round(0, 2, 16, 14, 2, steel(4))
      b.oval(0, 0, 16, 7, teal(4.5))
      b.rect(3, 5, 2, 7, teal(4))
    })
    c.stamp(73, 62, 3, 15, (b) => b.lit(0, 0, 3, 15, red, 3.5))
  },
})

/** A chair held by clamps while its glue dries. */
export const chairInClamps = (): Piece => ({
  name: 'chair-in-clamps',
  w: 46,
  h: 54,
  footprint: [6, 32, 14],
  spots: [{ does: 'use', x: -10, up: 4, face: 'right', can: ['work'] }],
  draw(c) {
    for (const x of [8, 32]) c.lit(x, 2, 4, x > 9 ? 40 : 51, woodPale, 4)
    for (const y of [4, 13]) c.lit(10, y, 24, 5, woodPale, 4.5)
    block(c, 6, 24, 32, 11, 4, woodPale, 5)
    for (const [n, r] of [red, blue, cream].entries()) c.lit(27 + (n % 2), 42 + n * 4, 14, 4, r, 3.5)
    c.rect(1, 20, 43, 2, steel(4))
    for (const x of [3, 37]) c.lit(x, 15, 4, 9, orange, 3.5)
  },
})

export const rockingHorse = (): Piece => ({
  name: 'rocking-horse',
  w: 60,
  h: 54,
  footprint: [6, 48, 12],
  frames: 4,
  loop: 360,
  draw(c, frame) {
    const tilt = nth([0, 1, 0, -1], frame)
    for (let x = 3; x < 57; x++) c.rect(x, 49 - Math.round((x - 30 - tilt * 3) ** 2 / 110), 1, 3, red(3.5))
    for (const [from, to] of [
      [16, 11],
      [37, 43],
    ] as const)
      c.slant(32, 15, [from + tilt, from + 5 + tilt], [to, to + 4], cream(3))
    c.round(6 + tilt, 21 - tilt, 7, 15, 3, wood(2))
    c.round(12 + tilt, 21, 32, 14, 6, cream(4))
    c.slant(7 + tilt, 18, [36 + tilt, 48 + tilt], [31, 42], wood(2))
    c.slant(8 + tilt, 18, [40 + tilt, 49 + tilt], [34, 44], cream(4))
    c.round(41 + tilt, 7 + tilt, 16, 9, 3, cream(4))
    c.rect(42 + tilt, 3 + tilt, 3, 5, cream(3))
    c.rect(47 + tilt, 9 + tilt, 2, 2, black(1))
    c.rect(52 + tilt, 7 + tilt, 1, 9, red(3))
    c.round(21 + tilt, 20, 12, 10, 3, blue(3.5))
  },
})

/** A stove heated with scraps of wood, with a steaming pot on top. */
export const offcutStove = (): Piece => ({
  name: 'offcut-stove',
  w: 48,
  h: 108,
  footprint: [4, 40, 18],
  glow: 130,
  lit: true,
  frames: 4,
  loop: 210,
  draw(c, frame) {
    c.lit(27, 1, 9, 62, black, 4)
    for (const y of [16, 40]) c.lit(26, y, 11, 3, black, 4.5)
    for (const x of [8, 35]) c.lit(x, 98, 5, 9, black, 3)
    c.round(5, 64, 38, 37, 8, black(3.5))
    block(c, 4, 58, 40, 9, 3, black, 4.5)
    c.round(12, 75, 24, 19, 3, red(1))
    for (let n = 0; n < 4; n++) {
      const high = 7 + ((n * 5 + frame * 3) % 8)
      c.slant(92 - high, high, [16 + n * 5, 17 + n * 5], [14 + n * 5, 19 + n * 5], (_, y) =>
        y > 87 ? yellow(5) : orange(4),
      )
    }
    c.stamp(9, 51, 14, 12, (b) => {
      b.round(0, 2, 14, 10, 4, orange(3.5))
      b.rect(5, 0, 4, 2, black(3))
      b.rect(3, 4, 2, 4, orange(5))
    })
    steam(c, 12, 50, frame)
  },
})

export const logStack = (): Piece => ({
  name: 'log-stack',
  w: 74,
  h: 54,
  footprint: [1, 72, 24],
  draw(c) {
    for (const [x, y] of [
      [2, 22],
      [25, 22],
      [48, 22],
      [13, 3],
      [37, 3],
    ] as const)
      c.stamp(x, y, 23, 30, (b) => {
        b.round(0, 0, 23, 30, 10, (i) => woodDark(i % 4 ? 4 : 2.5))
        for (const [n, tone] of [4.5, 3, 4.5, 2.5].entries())
          b.oval(
            2 + n * 2 + (n >> 1),
            10 + n * 2 + (n >> 1),
            19 - n * 4 - (n & 2),
            18 - n * 4 - (n & 2),
            woodPale(tone),
          )
      })
  },
})

/** A lathe that turns a chair leg. */
export const lathe = (): Piece => ({
  name: 'lathe',
  w: 116,
  h: 62,
  footprint: [3, 110, 18],
  frames: 3,
  states: { running: [1, 2] },
  spots: [{ ...spotInFront(70, 'work', 'operate'), anim: { self: '' } }],
  draw(c, frame) {
    for (const x of [8, 90]) c.slant(36, 25, [x + 4, x + 14], [x, x + 18], (i) => green(i < x + 7 ? 3.5 : 2.5))
    block(c, 3, 28, 110, 8, 6, green)
    c.rect(30, 31, 62, 2, steel(5))
    for (let x = 30; x < 94; x++) {
      const half = nth([5, 5, 4, 2, 2, 4, 6, 6, 5, 4, 4, 3, 3, 3, 2, 4], (x - 30) >> 2)
      c.rect(x, 19 - half, 1, 2 * half, (_, y) => woodPale(y === 17 + frame ? 5 : y > 19 ? 3 : 4))
    }
    for (const [x, y, w] of [
      [5, 4, 25],
      [93, 11, 14],
    ] as const)
      c.stamp(x, y, w, 32 - y, (b) => block(b, 0, 0, w, 6, b.h - 6, green))
    c.oval(13, 15, 8, 8, red(4))
    c.lit(108, 14, 4, 11, steel, 4)
  },
})
