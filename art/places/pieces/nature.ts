// Trees, hedges and flowers.
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { chance, lawn } from '../materials'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Piece, Placed } from '../place'
import { foliage } from './parts'

const { wood, woodDark, leaf, hedge, soil, stone, yellow } = ramps

function trunk(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp = wood): void {
  c.rect(x, y, w, h, r(2.5))
  c.rect(x + 1, y, 2, h, r(4))
  c.rect(x + w - 3, y, 3, h, r(1.5))
  c.slant(y + h - 7, 7, [x, x + w], [x - 4, x + w + 4], r(2.5))
  c.slant(y + h - 6, 6, [x + 1, x + 3], [x - 3, x], r(4))
  c.slant(y + h - 6, 6, [x + w - 3, x + w], [x + w, x + w + 4], r(1.5))
  for (let j = 3; j < h - 6; j += 5) c.rect(x + 3 + (j % 3), y + j, 2, 3, r(1.5))
}

/** People can walk behind the crown: only the trunk blocks the way. */
export const tree = (crown: RampName = 'leaf', size = 1, salt = 1): Piece => {
  const w = Math.round(92 * size)
  const h = Math.round(124 * size)
  return {
    name: `tree-${crown}-${salt}${size === 1 ? '' : `-${Math.round(size * 100)}`}`,
    w,
    h,
    footprint: [(w >> 1) - 9, 18, 10],
    shadow: 'crown',
    draw(c) {
      trunk(c, (w >> 1) - 6, Math.round(h * 0.6), 12, h - Math.round(h * 0.6) - 1)
      c.slant(Math.round(h * 0.62), 12, [(w >> 1) - 20, (w >> 1) - 16], [(w >> 1) - 5, w >> 1], wood(2))
      c.slant(Math.round(h * 0.62), 12, [(w >> 1) + 16, (w >> 1) + 20], [w >> 1, (w >> 1) + 5], wood(1.5))
      c.shift((w >> 1) - 6, Math.round(h * 0.7), 12, 7, -1)
      foliage(c, 2, 2, w - 4, Math.round(h * 0.72), ramps[crown], 5, salt)
      if (crown === 'hedge' || crown === 'leaf') return
      for (let i = 0; i < 26; i++) {
        const [px, py] = [10 + chance(i, salt, 1) * (w - 22), 8 + chance(i, salt, 2) * h * 0.55]
        if (c.get(Math.round(px), Math.round(py))) c.rect(Math.round(px), Math.round(py), 2, 2, ramps[crown](5))
      }
    },
  }
}

export const conifer = (salt = 1): Piece => ({
  name: `conifer-${salt}`,
  w: 62,
  h: 128,
  footprint: [23, 16, 10],
  shadow: 'crown',
  draw(c) {
    trunk(c, 26, 106, 10, 21, woodDark)
    for (let k = 4; k >= 0; k--) {
      const [top, half, h] = [4 + k * 20, 11 + k * 4.4, 34]
      for (let j = 0; j < h; j++) {
        const reach = Math.round((half * (j + 2)) / h + (j % 5 === 4 ? 2 : 0))
        for (let i = -reach; i <= reach; i++) {
          const lit = -i / half - (j / h) * 0.8 + (chance((i + 40) >> 2, j >> 1, salt + k) - 0.5) * 0.9
          c.dot(31 + i, top + j, leaf(j > h - 4 ? 1 : lit > 0.35 ? 4 : lit > -0.25 ? 3 : lit > -0.9 ? 2 : 1))
        }
      }
    }
  },
})

/** A hedge: leafy top, darker front, and here and there in flower. */
export const hedgeRow = (w: number, salt = 1): Piece => ({
  name: `hedge-${w}-${salt}`,
  w,
  h: 46,
  footprint: [1, w - 2, 20],
  draw(c) {
    c.round(2, 12, w - 4, 33, 5, hedge(1))
    const count = Math.max(2, Math.round(w / 17))
    const left = (i: number) => 2 + Math.round((i * (w - 33)) / (count - 1))
    for (let i = 0; i < count; i++)
      foliage(c, left(i), 19 + Math.round(chance(i, salt) * 2), 29, 24, hedge, 4, i + salt)
    c.shift(0, 0, w, 46, -1)
    for (let i = 0; i < count; i++)
      foliage(c, left(i), 2 + Math.round(chance(i, salt, 1) * 3), 29, 24, hedge, 4, i * salt)
    for (let x = 20; x < w - 30; x += 9)
      if (sin(x / 47 + salt) > 0.8)
        c.art(x, 7 + Math.floor(chance(x, salt, 2) * 20), ['.o.', 'oyo', '.o.'], { o: ramps.white(4), y: yellow(4) })
  },
})

export const shrub = (colour: RampName = 'hedge', blossom?: RampName): Piece => ({
  name: `shrub-${colour}-${blossom ?? 'plain'}`,
  w: 46,
  h: 40,
  footprint: [6, 34, 14],
  shadow: 'round',
  draw(c) {
    foliage(c, 1, 2, 44, 37, ramps[colour], 4, 6)
    if (blossom)
      for (const [x, y] of [
        [10, 13],
        [18, 7],
        [27, 11],
        [35, 17],
        [15, 22],
        [25, 22],
        [8, 27],
        [33, 28],
        [21, 31],
      ] as const) {
        c.rect(x, y, 4, 3, ramps[blossom](4))
        c.rect(x + 1, y - 1, 2, 5, ramps[blossom](4))
        c.rect(x + 1, y + 1, 2, 1, yellow(5))
        c.rect(x + 1, y + 4, 2, 1, ramps[blossom](2))
      }
  },
})

const blossom = ['.ll..', 'lmmm.', 'lmymd', '.mmmd', '..dd.']

function flower(c: Canvas, x: number, y: number, r: Ramp): void {
  c.art(x, y, blossom, { l: r(5), m: r(4), d: r(2.5), y: r === yellow ? ramps.orange(3.5) : yellow(4.5) })
}

export const flowerBed = (w: number, flowers: RampName[] = ['red', 'yellow', 'pink'], salt = 1): Piece => ({
  name: `flower-bed-${flowers.join('-')}-${w}-${salt}`,
  w,
  h: 48,
  footprint: [1, w - 2, 28],
  draw(c) {
    c.round(1, 14, w - 2, 33, 3, stone(3))
    c.round(1, 14, w - 2, 27, 3, stone(4.5))
    c.round(5, 18, w - 10, 19, 2, soil(1.5))
    c.rect(6, 18, w - 12, 2, soil(0.5))
    for (let x = 14; x < w - 6; x += 18) {
      c.rect(x, 37, 1, 9, stone(1.5))
      c.rect(x, 14, 1, 4, stone(2.5))
    }
    for (const [row, y] of [12, 19, 26].entries())
      for (let x = 5 + (row % 2) * 6; x < w - 17; x += 12) {
        foliage(c, x, y - 1, 13, 11, leaf, 4, x + row)
        const r = ramps[flowers[Math.floor(chance(x, row, salt) * flowers.length)]!]
        flower(c, x + 1, y - 4 + (x % 3), r)
        flower(c, x + 7, y - 2 - (x % 3), r)
      }
  },
})

/** Nine wild flowers, scattered over the grass. */
export const meadow = (salt = 1): Piece => ({
  name: `meadow-${salt}`,
  w: 64,
  h: 40,
  layer: 'floor',
  bare: true,
  draw(c) {
    const kinds = ['white', 'yellow', 'pink', 'purple'] as const
    const r = ramps[kinds[salt % 4]!]
    for (let i = 0; i < 9; i++) {
      const [x, y] = [2 + Math.floor(chance(i, salt) * 54), 2 + Math.floor(chance(i, salt, 1) * 26)]
      c.rect(x + 2, y + 4, 1, 5, leaf(3))
      c.dot(x + 1, y + 7, leaf(4))
      c.dot(x + 3, y + 6, leaf(4))
      c.rect(x, y + 9, 5, 1, leaf(2.5))
      if (i % 3) flower(c, x, y, r)
      else c.art(x + 1, y + 1, ['.o.', 'oyo', '.o.'], { o: r(4), y: yellow(4) })
    }
  },
})

export const fence = (w: number, colour: RampName = 'white'): Piece => ({
  name: `fence-${colour}-${w}`,
  w,
  h: 36,
  footprint: [0, w, 6],
  draw(c) {
    const r = ramps[colour]
    for (const y of [13, 25]) {
      c.lit(1, y, w - 2, 3, r, 3)
    }
    for (let x = 2; x + 6 < w; x += 9) {
      c.rect(x, 4, 6, 31, r(3.5))
      c.rect(x + 1, 2, 4, 2, r(4.5))
      c.rect(x, 4, 1, 31, r(5))
      c.rect(x + 5, 4, 1, 31, r(1.5))
    }
  },
})

export const rock = (): Piece => ({
  name: 'rock',
  w: 36,
  h: 26,
  footprint: [4, 28, 10],
  shadow: 'round',
  draw(c) {
    c.round(2, 6, 32, 19, 7, stone(2))
    c.round(3, 4, 27, 16, 6, stone(3))
    c.round(6, 3, 18, 9, 4, stone(4.5))
    c.rect(9, 4, 10, 1, stone(5))
    c.line(22, 12, 27, 18, stone(1.5))
    c.rect(4, 21, 8, 3, ramps.hedge(3))
    c.rect(5, 20, 5, 1, ramps.hedge(4))
  },
})

/** For trees at the map's lower edge, of which only the top is seen: draws them in front of everybody. */
export const overhang = (piece: Piece): Piece => ({ ...piece, layer: 'over', footprint: undefined })

export const wildFlowers = (first: RampName, second: RampName = first): Piece => ({
  name: `wild-flowers-${first}-${second}`,
  w: 52,
  h: 34,
  draw(c) {
    for (const [i, x] of [2, 30, 15].entries()) foliage(c, x, 12 + i, 20, 18, i % 2 ? leaf : hedge, 4, i)
    for (const [i, [x, y]] of (
      [
        [4, 9],
        [13, 4],
        [22, 8],
        [31, 3],
        [41, 9],
        [9, 17],
        [19, 19],
        [29, 14],
        [39, 19],
      ] as const
    ).entries()) {
      c.rect(x + 2, y + 4, 1, 7, leaf(4))
      flower(c, x, y, ramps[i % 3 ? first : second])
    }
  },
})

export const tended = (bed: Piece): Piece => ({
  ...bed,
  spots: [{ does: 'use', x: bed.w >> 1, up: -10, face: 'up', can: ['work'], baseName: 'flower_bed' }],
})

export const ivy = (w: number, h: number, blossom?: RampName): Piece => ({
  name: `ivy-${w}`,
  w,
  h,
  layer: 'wall',
  draw(c) {
    const stem = (y: number) => (w >> 1) + Math.round(sin(y / 17) * 5)
    for (let y = 8; y < h - 1; y++) c.rect(stem(y), y, 2, 1, wood(1.5))
    for (let i = 0; i < h * 1.1; i++) {
      const y = 2 + Math.floor(chance(i, w, 72) * (h - 14))
      const reach = (w / 2 - 9) * (0.6 + 0.4 * sin(y / 11))
      const x = stem(y) - 2 + Math.round((chance(i, h, 73) * 2 - 1) * reach)
      const tone = 2.5 + (i % 4) * 0.5
      if (blossom && i % 8 === 7) flower(c, x, y, ramps[blossom])
      else
        c.art(x, y, ['.l.l.', 'lllmm', 'lmmmd', '.mmd.', '..d..'], { l: hedge(tone + 1), m: hedge(tone), d: hedge(1) })
    }
  },
})

export const steppingStones = (...stones: [x: number, y: number][]): Placed[] =>
  stones.map(([x, y]) => [
    {
      name: 'stepping-stone',
      w: 22,
      h: 14,
      layer: 'floor',
      bare: true,
      draw(c) {
        c.round(0, 2, 22, 12, 5, lawn(2))
        c.round(1, 1, 20, 11, 5, ramps.plaza(2))
        c.round(1, 0, 19, 10, 4, ramps.plaza(4))
      },
    },
    x,
    y,
  ])
