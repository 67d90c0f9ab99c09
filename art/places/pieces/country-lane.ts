// What stands along a country lane: fields, walls, animals, a farm stall and a bus shelter.
import type { Material } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import { boards, chance, roofTiles } from '../materials'
import type { Piece, Placed } from '../place'
import { awning, lantern } from './buildings'
import { crate, pumpkin } from './farmyard'
import { moss } from './forest'
import { beam, boulder, pairs } from './outdoor-parts'
import { block, foliage, mirrored } from './parts'

const { yellow, plaza, wood, woodPale, woodDark, white, cream, black, red, purple, hedge, navy, orange, green } = ramps

/** Ripe wheat that bends in the wind, with a poppy here and there. */
export const wheat: Material = (x, y) => {
  const row = Math.floor((y + Math.floor(chance(x >> 2, 0, 211) * 12)) / 12)
  const [inX, inY] = [x % 4, (y + Math.floor(chance(x >> 2, 0, 211) * 12)) % 12]
  const tone = sin(x / 50 + row * 0.6) > 0.4 ? 4 : 3.5
  if (chance(x >> 2, row, 212) < 0.014 && inY < 4) return inY === 2 && inX === 2 ? black(2) : red(3.5)
  if (inY < 6) return yellow(inX === 3 ? tone - 1 : (inX + inY) % 2 ? tone + 1 : tone + 0.5)
  return yellow(inX === 1 ? tone : tone - 1)
}

export const lavender = (w: number): Piece => ({
  name: `lavender-${w}`,
  w,
  h: 30,
  footprint: [2, w - 4, 14],
  draw(c) {
    for (let x = 1; x < w - 26; x += 16) foliage(c, x, 11, 26, 18, hedge, 3, x)
    for (const y of [2, 7, 12])
      for (let x = 3 + (y % 3); x < w - 12; x += 3) {
        const top = y + Math.round(2 - Math.abs(sin(x / 7)) * 3 + chance(x, y, 213) * 3)
        c.rect(x, top, 2, 6, (_, j) => purple(j === top ? 5 : 4.5 - y / 8 - ((x + j) % 2) / 2))
      }
  },
})

/** A wall of stones laid without mortar. */
export const dryWall = (w: number): Piece => ({
  name: `dry-wall-${w}`,
  w,
  h: 34,
  footprint: [0, w, 14],
  bare: true,
  draw(c) {
    c.rect(3, 8, w - 6, 25, plaza(0))
    for (const y of [23, 14, 3])
      for (let x = 1; x < w - 8;) {
        const long = Math.min(w - 1 - x, (y > 3 ? 13 : 10) + Math.floor(chance(x, y, 214) * 9))
        boulder(c, x, y - (x % 2), long, y > 3 ? 10 : 13, chance(x, y, 215) < 0.25 ? ramps.stone : plaza)
        x += long + 1
      }
    for (let x = 30; x < w - 30; x += 83) foliage(c, x, 1 + (x % 3) * 9, 20, 13, moss, 3, x)
  },
})

/** The farm's gate: a sunflower sign on two posts. x, y is the foot of the left post. */
export function farmGate(x: number, y: number): Placed[] {
  const post: Piece = {
    name: 'farm-gate-post',
    w: 14,
    h: 92,
    footprint: [1, 12, 10],
    draw(c) {
      c.lit(3, 1, 8, 88, white, 3.5)
      block(c, 1, 78, 12, 3, 10, plaza)
    },
  }
  const sign: Piece = {
    name: 'farm-gate-sign',
    w: 120,
    h: 40,
    sort: -73,
    draw(c) {
      for (let i = 1; i < 119; i++) {
        const top = 22 - Math.round(sin((i / 120) * Math.PI) * 9)
        c.rect(i, top, 1, 15, (_, j) =>
          j < top + 2 || j > top + 12 ? white(4) : i % 10 < 4 && Math.abs(j - top - 7) < 2 ? yellow(4.5) : green(2),
        )
      }
      c.stamp(44, 2, 32, 32, (b) => {
        for (const [dx, dy] of pairs(12, 0, 19, 2, 24, 8, 24, 16, 19, 22, 12, 24, 5, 22, 0, 16, 0, 8, 5, 2))
          b.oval(dx, dy, 8, 8, yellow(dx + dy < 24 ? 5 : 4))
        b.oval(5, 5, 22, 22, yellow(3))
        b.oval(8, 8, 16, 16, (i, j) => ((i + j) % 3 ? woodDark(4) : wood(3)))
      })
    },
  }
  return [
    [post, x, y],
    [post, x + 96, y],
    [sign, x - 5, y - 72],
  ]
}

/** A stall without a seller: people put the money in a tin. */
export const honestyStall = (): Piece => ({
  name: 'honesty-stall',
  w: 132,
  h: 100,
  footprint: [4, 124, 24],
  spots: [34, 84].map((x) => ({ does: 'use', x, up: -12, face: 'up', can: ['shop'] })),
  draw(c) {
    for (const x of [6, 105]) c.lit(x, 20, 5, 79, wood, 3)
    c.lit(8, 44, 100, 3, woodPale, 3)
    for (let i = 0; i < 7; i++)
      c.stamp(16 + i * 12, 35, 8, 9, (b) => {
        b.lit(0, 2, 8, 7, [yellow, red, purple][i % 3]!, 3.5)
        b.rect(0, 0, 8, 3, (x) => (x % 2 ? white(4) : red(4)))
      })
    block(c, 3, 62, 110, 16, 14, wood)
    for (const [i, r] of [red, cream, green].entries()) crate(c, 9 + i * 33, 56, r)
    for (const x of [16, 49, 82]) {
      c.lit(x, 80, 16, 10, black, 3)
      c.rect(x + 4, 84, 8, 1, white(4))
    }
    c.stamp(107, 48, 12, 13, (b) => {
      b.lit(0, 0, 12, 13, red, 3)
      b.rect(3, 3, 6, 1, black(0))
      b.oval(4, 6, 4, 4, yellow(5))
    })
    pumpkin(c, 110, 82, 20)
    awning(c, 1, 3, 114, 24, green)
  },
})

/** A bus shelter with a bench; people leave the map there. */
export const busShelter = (exit: string): Piece => ({
  name: 'bus-shelter',
  w: 140,
  h: 104,
  footprint: [5, 130, 22],
  sort: 16,
  spots: [
    { does: 'sit', x: 32, up: 12, face: 'right' },
    { does: 'sit', x: 76, up: 12, face: 'left' },
    { does: 'exit', x: 56, up: -30, face: 'down', exactName: exit },
  ],
  glow: 160,
  lit: true,
  draw(c) {
    c.rect(8, 28, 94, 64, boards(wood, 2.5, 8))
    c.shift(8, 32, 94, 9, -1)
    for (const [x, y] of pairs(42, 44, 60, 47)) {
      c.lit(x, y, 14, 18, x > 50 ? ramps.pink : cream, 4)
      for (let j = 4; j < 15; j += 3) c.rect(x + 3, y + j, 8 - (j % 4), 1, navy(4))
    }
    lantern(c, 84, 38)
    for (const x of [18, 88]) c.rect(x, 86, 4, 15, woodDark(3))
    block(c, 11, 78, 88, 8, 4, woodPale)
    for (const x of [5, 99]) c.lit(x, 28, 6, 75, wood, 3.5)
    c.slant(3, 29, [9, 101], [1, 109], roofTiles(ramps.stone, 2.5))
    for (const [x, y] of pairs(12, 2, 28, 10, 78, 19)) foliage(c, x, y, 22, 13, moss, 3, x)
    c.lit(125, 36, 3, 67, white, 3)
    c.stamp(115, 18, 23, 23, (b) => {
      b.oval(0, 0, 23, 23, yellow(4))
      b.rect(5, 6, 13, 10, green(1))
      b.rect(6, 7, 11, 4, ramps.glass(5))
      for (const x of [6, 14]) b.rect(x, 16, 3, 2, black(2))
    })
  },
})

export const sheep = (fleece: RampName = 'cream', left = false): Piece => ({
  name: `sheep-${fleece}-${left ? 'left' : 'right'}`,
  w: 44,
  h: 34,
  footprint: [5, 30, 8],
  shadow: 'round',
  frames: 5,
  loop: left ? 620 : 540,
  draw: (c, frame) =>
    mirrored(c, left, (d) => {
      const r = ramps[fleece]
      for (const x of [8, 13, 23, 28]) d.rect(x, 24, 3, 9, black(x % 2 ? 2 : 4))
      d.round(3, 7, 31, 20, 8, r(2))
      for (const [x, y] of pairs(2, 14, 10, 16, 19, 16, 25, 13, 1, 9, 6, 5, 14, 4, 22, 5, 10, 10, 18, 10)) {
        d.oval(x, y + 1, 10, 9, r(2.5))
        d.oval(x, y, 9, 8, r(y > 12 ? 3.5 : 4.5))
      }
      const y = frame < 2 ? 5 : 18 + (frame % 2)
      d.round(31, y + 1, 11, 12, 4, black(4.5))
      d.oval(26, y + 4, 7, 4, black(3.5))
      d.oval(31, y - 2, 9, 6, r(4.5))
      d.rect(36, y + 5, 2, 2, white(5))
      d.dot(37, y + 6, black(0))
    }),
})

/** A goose with three goslings behind it. */
export const geese = (): Piece => ({
  name: 'geese',
  w: 70,
  h: 32,
  frames: 4,
  loop: 320,
  draw(c, frame) {
    const nod = frame % 2
    c.rect(53, 26, 2, 5, orange(4))
    c.oval(43, 15, 20, 12, white(3))
    c.oval(41, 14, 15, 8, white(4))
    beam(c, 58, 18, 59 + nod, 5, white, 4, 3.5)
    c.oval(58 + nod, 2, 7, 6, white(4))
    c.rect(64 + nod, 4, 4, 2, orange(4))
    c.dot(62 + nod, 4, black(0))
    for (let i = 0; i < 3; i++)
      c.art(
        2 + i * 13,
        22 - (frame === i ? 2 : 0),
        ['....lll..', '....lkloo', 'l.lllll..', 'lllddll..', '.lllll...', '..o.o....'],
        { l: yellow(5), d: yellow(3.5), k: black(1), o: orange(4) },
      )
  },
})

/** Two telegraph poles with swallows on the wires. It blocks no ground, so place it where nobody walks. */
export const telegraph = (w: number): Piece => ({
  name: 'telegraph',
  w,
  h: 124,
  frames: 3,
  loop: 700,
  bare: true,
  draw(c, frame) {
    const sag = (x: number) => Math.round(sin(((x - 18) / (w - 36)) * Math.PI) * 12)
    for (const y of [9, 17]) for (let x = 18; x < w - 18; x++) c.dot(x, y + sag(x), black(4))
    for (const x of [2, w - 34])
      c.stamp(x, 2, 32, 121, (b) => {
        b.lit(13, 0, 6, 121, wood, 2.5)
        for (const y of [8, 16]) {
          b.lit(0, y, 32, 3, wood, 3)
          for (const i of [2, 27]) b.rect(i, y - 3, 3, 3, white(4))
        }
      })
    for (const [i, x] of [70, 84, 95, 130, 142].entries())
      c.art(
        x,
        2 + sag(x) - (frame === i % 4 ? 1 : 0),
        ['.nnn.', '.nrro', 'nnww.', 'nnww.', 'nnww.', 'nnw..', 'nn...', 'n.n..', 'n.n..'],
        { n: navy(3), r: red(4), w: white(4), o: yellow(4) },
      )
  },
})
