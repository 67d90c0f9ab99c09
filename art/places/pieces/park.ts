// Parks, yards and playgrounds.
import { Canvas } from '../../tools/canvas'
import { atan2, hypot, power, sin } from '../../tools/maths'
import { ramps, shade, type RampName } from '../../tools/palette'
import { bricks, chance, planks, roofTiles } from '../materials'
import type { Piece, Placed } from '../place'
import { awning } from './buildings'
import { block, foliage, folds, grain } from './parts'

const { wood, woodPale, woodDark, stone, white, yellow, leaf, steel, black, red, cream, sand, plaza } = ramps

/** Paving laid in rings. */
export const roundPlaza = (w: number, h: number): Piece => ({
  name: `round-plaza-${w}`,
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.rect(0, 0, w, h, (x, y) => {
      const [dx, dy] = [(x + 0.5 - w / 2) / (w / 2), (y + 0.5 - h / 2) / (h / 2)]
      const d = hypot(dx, dy)
      if (d > 1) return 0
      if (d > 0.97) return plaza(1)
      const ring = Math.floor(d * 7)
      if (d * 7 - ring < 0.1) return plaza(2)
      const stones = 6 + ring * 5
      const along = ((atan2(dy, dx) / Math.PI + 1) / 2) * stones
      if (ring && along % 1 < 0.09) return plaza(2)
      return plaza(3.5 + [0, 0, 0.5, -0.5][Math.floor(chance(ring, Math.floor(along), 85) * 4)]!)
    })
  },
})

// ---- playground ---------------------------------------------------------------------------------------------

export const sandpit = (): Piece => ({
  name: 'sandpit',
  w: 112,
  h: 72,
  layer: 'floor',
  spots: [
    { does: 'sit', x: 14, up: 18, face: 'right' },
    { does: 'sit', x: 98, up: 24, face: 'left', lounging: true },
  ],
  draw(c) {
    c.round(1, 1, 110, 70, 4, woodPale(2))
    c.round(1, 1, 110, 67, 4, woodPale(4))
    c.rect(6, 6, 100, 57, sand(1.5))
    c.rect(6, 9, 100, 54, (x, y) =>
      chance(x >> 1, y, 83) < 0.05 ? sand(2.5) : chance(x, y, 84) < 0.03 ? sand(5) : sand(4),
    )
    for (const [x, y] of [
      [38, 20],
      [48, 16],
    ] as const)
      c.stamp(x, y, 14, 13, (b) => {
        b.slant(2, 11, [3, 11], [0, 14], sand(3.5))
        b.rect(3, 0, 8, 3, sand(5))
        b.rect(6, 8, 3, 5, sand(1))
      })
    c.stamp(70, 14, 10, 10, (b) => {
      b.slant(1, 9, [0, 10], [2, 8], red(3.5))
      b.rect(0, 0, 10, 2, red(5))
    })
    c.stamp(56, 44, 14, 4, (b) => {
      b.rect(0, 1, 8, 2, yellow(4))
      b.rect(8, 0, 6, 4, ramps.blue(4))
    })
    for (const y of [36, 39]) c.rect(34, y, 26, 1, sand(2.5))
    for (const x of [1, 95]) {
      block(c, x, 1, 16, 64, 6, wood) // a board to sit on at each side
      grain(c, x + 1, 3, 14, 60, x)
    }
  },
})

/** Two swings; the wind keeps them going. */
export const swings = (): Piece => ({
  name: 'swings',
  w: 124,
  h: 96,
  footprint: [2, 120, 10],
  shadow: 'none',
  sort: 14,
  frames: 3,
  loop: 420,
  spots: [
    { does: 'sit', x: 40, up: 13, face: 'right' },
    { does: 'sit', x: 84, up: 13, face: 'left' },
  ],
  draw(c, frame) {
    for (const [x, d] of [
      [12, -8],
      [108, 8],
    ] as const) {
      c.slant(6, 88, [x, x + 4], [x + d, x + d + 4], red(3.5))
      c.slant(6, 88, [x, x + 4], [x - d, x - d + 4], red(2.5))
    }
    c.lit(8, 3, 108, 5, red, 3.5)
    for (const [i, x] of [34, 78].entries()) {
      const sway = [-1, 0, 1][(frame + i) % 3]!
      for (const dx of [0, 13]) c.line(x + dx, 8, x + dx + sway * 2, 72, steel(4))
      c.rect(x - 2 + sway * 2, 72, 18, 4, woodDark(3))
      c.rect(x - 2 + sway * 2, 72, 18, 1, woodDark(5))
    }
  },
})

export const slide = (): Piece => ({
  name: 'slide',
  w: 104,
  h: 88,
  footprint: [4, 92, 22],
  draw(c) {
    for (const x of [8, 30]) {
      c.lit(x, 14, 3, 72, steel, 3.5)
    }
    for (let y = 34; y < 84; y += 9) c.rect(10, y, 20, 2, steel(4))
    c.lit(6, 28, 30, 5, yellow, 3.5)
    for (const x of [6, 33]) c.lit(x, 10, 2, 20, red, 3.5)
    c.rect(6, 9, 29, 2, red(4.5))
    for (let i = 0; i < 62; i++) {
      const y = 30 + Math.round(44 * power(sin((i / 62) * (Math.PI / 2)), 1.25))
      c.rect(35 + i, y, 1, 12, yellow(4))
      c.rect(35 + i, y, 1, 3, yellow(5))
      c.rect(35 + i, y + 9, 1, 3, yellow(2))
    }
    c.rect(94, 74, 6, 12, yellow(3))
    c.rect(94, 74, 6, 2, yellow(5))
  },
})

// ---- places to sit ------------------------------------------------------------------------------------------

/** A stone table with two seats and an unfinished game of chess. */
export const chessTable = (): Piece => ({
  name: 'chess-table',
  w: 88,
  h: 48,
  footprint: [4, 80, 18],
  sort: 14,
  spots: [
    { does: 'sit', x: 14, up: 12, face: 'right' },
    { does: 'sit', x: 74, up: 12, face: 'left' },
  ],
  draw(c) {
    for (const x of [4, 64]) {
      c.round(x, 28, 20, 18, 3, stone(2.5))
      c.round(x, 28, 20, 8, 3, stone(4.5))
    }
    c.rect(38, 26, 12, 20, stone(3))
    c.rect(38, 26, 3, 20, stone(4.5))
    c.round(25, 4, 38, 28, 3, stone(2.5))
    c.round(25, 4, 38, 24, 3, stone(4.5))
    for (let j = 0; j < 6; j++)
      for (let i = 0; i < 8; i++) c.rect(32 + i * 3, 7 + j * 3, 3, 3, (i + j) % 2 ? woodDark(4) : cream(4))
    for (const [x, y, dark] of [
      [33, 4, 1],
      [39, 7, 1],
      [48, 5, 1],
      [36, 17, 0],
      [45, 19, 0],
      [51, 16, 0],
      [42, 12, 0],
    ] as const) {
      c.rect(x, y, 2, 5, dark ? black(2) : white(5))
      c.rect(x, y + 4, 3, 1, black(0))
    }
  },
})

/** A checked cloth on the grass with a basket and half a cake. */
export const picnicBlanket = (colour: RampName = 'red'): Piece => ({
  name: `picnic-blanket-${colour}`,
  w: 96,
  h: 58,
  layer: 'floor',
  spots: [
    { does: 'sit', x: 22, up: 19, face: 'right', lounging: true, can: ['eat', 'rest'] },
    { does: 'sit', x: 76, up: 23, face: 'left', lounging: true, can: ['eat', 'rest'] },
  ],
  draw(c) {
    c.slant(1, 56, [6, 90], [1, 95], (x, y) => {
      const [i, j] = [Math.floor(x / 7) % 2, Math.floor(y / 6) % 2]
      return i && j ? ramps[colour](3) : i || j ? ramps[colour](5) : white(4)
    })
    // The sitting poses need a raised seat, so there are cushions.
    for (const [x, y, cloth] of [
      [7, 27, 'yellow'],
      [68, 23, 'teal'],
    ] as const)
      c.stamp(x, y, 23, 14, (b) => {
        b.round(0, 3, 23, 11, 4, ramps[cloth](2.5))
        b.round(0, 0, 23, 9, 4, ramps[cloth](4))
        b.rect(4, 1, 12, 1, ramps[cloth](5))
      })
    c.stamp(40, 12, 20, 15, (b) => {
      b.lit(0, 5, 20, 10, woodPale, 3)
      for (let x = 2; x < 19; x += 4) b.rect(x, 7, 2, 7, woodPale(1.5))
      b.rect(3, 0, 14, 2, woodPale(2))
      b.rect(3, 2, 2, 4, woodPale(2))
      b.rect(15, 2, 2, 4, woodPale(2))
    })
    c.stamp(36, 34, 16, 10, (b) => {
      b.oval(0, 0, 16, 10, white(4))
      b.slant(1, 6, [4, 12], [4, 12], ramps.pink(4))
      b.rect(4, 1, 8, 2, ramps.pink(5))
      b.rect(7, 0, 2, 2, red(4))
    })
  },
})

/** An open book in the grass, with a spot for somebody who reads. */
export const readingSpot = (): Piece => ({
  name: 'book-in-the-grass',
  w: 22,
  h: 14,
  layer: 'floor',
  spots: [{ does: 'use', x: -14, up: 2, face: 'down', can: ['read'] }],
  draw(c) {
    c.slant(2, 9, [3, 11], [1, 10], cream(4))
    c.slant(2, 9, [11, 19], [10, 20], cream(3.5))
    for (const y of [4, 6, 8]) c.rect(4, y, 12, 1, cream(1.5))
    c.rect(1, 11, 19, 1, red(3))
  },
})

/** A bandstand whose floor lies at x, y (its lower left corner): people walk in under its roof. */
export function bandstand(x: number, y: number, colour: RampName = 'teal'): Placed[] {
  const floor: Piece = {
    name: 'bandstand-floor',
    w: 168,
    h: 84,
    layer: 'floor',
    spots: [
      { does: 'use', x: 66, up: 30, face: 'down', can: ['perform'], baseName: 'bandstand' },
      { does: 'use', x: 102, up: 30, face: 'down', can: ['perform'], baseName: 'bandstand' },
    ],
    glow: 190,
    draw(c) {
      c.round(1, 6, 166, 70, 8, bricks(plaza, 2.5))
      c.round(1, 1, 166, 66, 8, plaza(4.5))
      c.round(5, 4, 158, 59, 6, planks(woodPale, 56, 8))
      c.shift(5, 4, 158, 26, -1)
      for (const step of [0, 1]) block(c, 52 - step * 4, 67 + step * 8, 64 + step * 8, 5, 3, plaza)
    },
  }
  const post: Piece = {
    name: 'bandstand-post',
    w: 12,
    h: 84,
    footprint: [1, 10, 8],
    draw(c) {
      c.lit(3, 2, 6, 78, white, 3)
      for (const top of [1, 74]) c.lit(1, top, 10, 9, white, 3.5)
    },
  }
  const railing: Piece = {
    name: 'bandstand-railing',
    w: 148,
    h: 28,
    footprint: [0, 148, 6],
    shadow: 'none',
    draw(c) {
      for (let left = 4; left < 146; left += 8) c.lit(left, 4, 3, 22, white, 2.5)
      for (const top of [1, 23]) c.lit(1, top, 146, 4, white, 3.5)
    },
  }
  const roof: Piece = {
    name: `bandstand-roof-${colour}`,
    w: 188,
    h: 84,
    sort: -80,
    draw(c) {
      const tiles = roofTiles(ramps[colour], 3)
      for (let j = 0; j < 58; j++) {
        const half = Math.round(8 + j * 0.9 + (j * j) / 102)
        c.rect(94 - half, 14 + j, 2 * half, 1, (i, k) =>
          shade(tiles(i, k), i < 94 - half / 2 ? 1 : i > 94 + half / 2 ? -1 : 0),
        )
      }
      for (let left = 4; left < 182; left += 10) c.round(left, 72, 10, 11, 4, white(3))
      c.lit(2, 71, 184, 6, white, 4)
      c.lit(92, 6, 4, 9, yellow, 3)
      c.oval(90, 1, 8, 8, yellow(4.5))
    },
  }
  return [
    [floor, x, y],
    [railing, x + 10, y - 72],
    [post, x + 4, y - 20],
    [post, x + 152, y - 20],
    [roof, x - 10, y - 96],
  ]
}

// ---- yards --------------------------------------------------------------------------------------------------

export const clothesLine = (w = 150): Piece => ({
  name: `clothes-line-${w}`,
  w,
  h: 84,
  footprint: [0, w, 6],
  shadow: 'none',
  frames: 2,
  loop: 640,
  draw(c, frame) {
    for (const x of [3, w - 7]) {
      c.lit(x, 4, 4, 79, wood, 3)
      c.lit(x - 2, 4, 8, 3, wood, 3.5)
    }
    for (let x = 5; x < w - 5; x++) c.dot(x, 8 + Math.round(sin(((x - 5) / (w - 10)) * Math.PI) * 5), steel(4))
    const wash: [number, number, RampName, boolean?][] = [
      [15, 34, 'white'],
      [18, 22, 'pink', true],
      [10, 18, 'navy'],
      [22, 38, 'blue', true],
      [13, 20, 'yellow'],
      [8, 14, 'red'],
    ]
    let x = 14
    for (const [i, [ww, h, name, stripes]] of wash.entries()) {
      if (x + ww > w - 12) break
      const y = 9 + Math.round(sin(((x - 5) / (w - 10)) * Math.PI) * 5)
      const lean = (i + frame) % 2 ? 2 : 0
      c.stamp(x, y, ww + 2, h, (b) => {
        b.slant(0, h, [0, ww], [lean, ww + lean], ramps[name](3.5))
        folds(b, 0, 2, ww, h - 2, 7)
        if (stripes) for (let j = 4; j < h - 1; j += 5) b.rect(0, j, ww + 2, 2, white(4))
        b.clear(0, h - 1, lean, 1)
      })
      c.rect(x + 2, y - 2, 1, 4, woodPale(5))
      c.rect(x + ww - 3, y - 2, 1, 4, woodPale(5))
      x += ww + 7
    }
  },
})

/** A box of earth with tomatoes, lettuce and a name tag on a stick. */
export const raisedBed = (salt = 1): Piece => ({
  name: `raised-bed-${salt}`,
  w: 76,
  h: 52,
  footprint: [1, 74, 28],
  spots: [{ does: 'use', x: 38, up: -9, face: 'up', can: ['work'] }],
  draw(c) {
    block(c, 1, 16, 74, 22, 13, woodPale, 4)
    grain(c, 2, 39, 72, 11, salt)
    c.rect(4, 19, 68, 17, ramps.soil(1))
    for (let x = 6; x < 70; x += 10) c.rect(x, 22 + (x % 3), 6, 1, ramps.soil(2))
    for (let i = 0; i < 5; i++) {
      const x = 5 + i * 13
      if ((i + salt) % 3) foliage(c, x, 20, 13, 12, (i + salt) % 2 ? leaf : ramps.green, 4, i + salt)
      else {
        c.rect(x + 6, 3, 1, 27, woodPale(4))
        foliage(c, x + 1, 5, 11, 24, leaf, 4, i)
        for (const [dx, dy] of [
          [3, 10],
          [8, 15],
          [4, 21],
        ] as const)
          c.rect(x + dx, dy, 3, 3, red(4))
      }
    }
    c.rect(66, 22, 1, 9, woodPale(5))
    c.lit(62, 18, 9, 6, white, 4)
  },
})

/** An old tree with a bench all the way round. */
export function treeBench(tree: Piece): Piece {
  const [cx, seat, h] = [tree.w >> 1, 100, tree.h + 28]
  const left = cx - seat / 2
  return {
    name: `${tree.name}-bench`,
    w: tree.w,
    h,
    footprint: [left + 4, seat - 8, 38],
    shadow: 'crown',
    sort: 30,
    spots: [
      { does: 'sit', x: cx - 41, up: 19, face: 'left' },
      { does: 'sit', x: cx - 18, up: 7, face: 'left', can: ['rest', 'read'] },
      { does: 'sit', x: cx + 18, up: 7, face: 'right' },
      { does: 'sit', x: cx + 41, up: 19, face: 'right', can: ['rest', 'read'] },
    ],
    draw(c, frame) {
      for (const [x, y] of [
        [4, 22],
        [26, 13],
        [70, 13],
        [92, 22],
      ] as const)
        c.lit(left + x, h - y - 1, 4, 13, woodDark, 3)
      c.stamp(left, h - 50, seat, 42, (b) => {
        b.oval(0, 4, seat, 38, wood(2))
        for (const inset of [0, 7, 14]) {
          b.oval(inset, inset >> 1, seat - 2 * inset, 38 - Math.round(inset * 1.3), wood(inset ? 2.5 : 5))
          b.oval(inset + 1, (inset >> 1) + 1, seat - 2 * inset - 2, 36 - Math.round(inset * 1.3), wood(4))
        }
        b.oval(26, 10, 48, 15, ramps.soil(0.5))
      })
      const crown = new Canvas(tree.w, tree.h)
      tree.draw(crown, frame)
      c.draw(crown, 0, 0)
    },
  }
}

export const butterflies = (salt = 1): Piece => ({
  name: `butterflies-${salt}`,
  w: 60,
  h: 44,
  frames: 8,
  loop: 150,
  sort: -50,
  bare: true,
  draw(c, frame) {
    for (let i = 0; i < 2; i++) {
      const step = (frame + i * 3 + salt) % 8
      const x = 4 + i * 26 + [0, 4, 10, 16, 19, 15, 9, 3][step]!
      const y = 4 + i * 16 + [8, 2, 5, 11, 7, 1, 6, 12][step]!
      const r = ramps[(['yellow', 'white', 'orange', 'blue'] as const)[(i + salt) % 4]!]
      const wings = step % 2 ? ['.lkl.', '.lkl.', '.dkd.'] : ['ll...ll', 'lllklll', '.llkll.', '.dd.dd.']
      c.art(x + (step % 2), y, wings, { l: r(5), d: r(3), k: black(2) })
    }
  },
})

/** Roses on an arch that people walk through. */
export const roseArch = (): Piece => ({
  name: 'rose-arch',
  w: 96,
  h: 96,
  draw(c) {
    for (const x of [8, 82]) c.lit(x, 26, 5, 69, white, 3)
    const along: [number, number][] = [
      [1, 68],
      [74, 66],
      [2, 50],
      [74, 48],
      [2, 32],
      [73, 30],
      [8, 16],
      [66, 15],
      [22, 5],
      [53, 5],
      [38, 2],
    ]
    for (const [i, [x, y]] of along.entries()) foliage(c, x, y, 21, 21, leaf, 4, i)
    for (const [i, [x, y]] of along.entries())
      for (const [dx, dy] of [
        [3, 3],
        [12, 10],
      ] as const) {
        const r = (i + dx) % 3 ? ramps.pink : red
        c.art(x + dx + (i % 3), y + dy, ['.lll.', 'lmdmm', 'lmmdm', '.mmm.'], { l: r(5), m: r(4), d: r(2) })
      }
  },
})

/** A wheelbarrow with flowers and earth in it. */
export const wheelbarrow = (): Piece => ({
  name: 'wheelbarrow',
  w: 62,
  h: 42,
  footprint: [10, 46, 10],
  draw(c) {
    for (const y of [17, 18]) c.line(1, y, 48, y + 15, wood(y - 14))
    c.lit(17, 27, 3, 13, steel, 2.5)
    c.oval(45, 27, 14, 14, black(3))
    c.oval(49, 31, 6, 6, steel(4))
    c.oval(16, 8, 34, 14, ramps.soil(1.5))
    foliage(c, 20, 2, 14, 13, ramps.hedge, 4, 2)
    foliage(c, 33, 4, 13, 12, ramps.pink, 4, 3)
    c.slant(16, 14, [10, 56], [18, 44], red(3))
    c.lit(9, 15, 48, 3, red, 4)
  },
})

/** An ice-cream cart with three flavours. */
export const iceCart = (): Piece => ({
  name: 'ice-cart',
  w: 84,
  h: 104,
  footprint: [6, 70, 18],
  spots: [
    { does: 'use', x: -10, up: 6, face: 'right', can: ['work', 'checkout'], baseName: 'ice_seller' },
    { does: 'use', x: 56, up: -12, face: 'up', can: ['order', 'shop'] },
  ],
  draw(c) {
    for (const x of [8, 72]) c.lit(x, 20, 3, 44, white, 3)
    c.lit(68, 92, 4, 11, steel, 3)
    block(c, 5, 56, 72, 14, 25, ramps.glass, 4.5)
    for (const [i, name] of (['yellow', 'pink', 'blue', 'wood'] as const).entries())
      c.stamp(13 + i * 15, 54, 11, 11, (b) => {
        b.lit(0, 6, 11, 5, steel, 4)
        b.oval(0, 0, 11, 9, ramps[name](4.5))
        b.rect(3, 2, 3, 1, white(5))
      })
    c.art(
      50,
      74,
      ['..ppp..', '.ppppp.', 'ppppppp', 'ppppppp', '.wwwww.', '.wvwvw.', '..wvw..', '..wvw..', '...w...', '...w...'],
      { p: ramps.pink(3.5), w: woodPale(3), v: woodPale(1) },
    )
    c.stamp(14, 79, 24, 24, (b) => {
      b.oval(0, 0, 24, 24, red(3))
      b.oval(3, 3, 18, 18, cream(3))
      for (const [x0, y0] of [
        [3, 12],
        [12, 3],
        [6, 6],
        [6, 18],
      ] as const)
        b.line(x0, y0, 23 - x0, 23 - y0, red(2))
    })
    awning(c, 2, 3, 80, 20, ramps.pink)
  },
})

/** An iron gate standing open between two posts. */
export const ironGate = (w = 64): Piece => ({
  name: `iron-gate-${w}`,
  w,
  h: 62,
  shadow: 'none',
  sort: 2,
  draw(c) {
    for (let x = 2; x < w - 2; x++) {
      const y = 12 - Math.round(sin(((x - 2) / (w - 4)) * Math.PI) * 10)
      c.rect(x, y, 1, 3, black(4))
      if (x % 7 === 2) c.rect(x, y, 1, 12, black(3))
    }
    c.rect(1, 14, w - 2, 2, black(4))
    for (const x of [2, w - 6]) for (let i = 0; i < 2; i++) c.lit(x + i * 3, 16, 1, 45, black, 3)
    c.stamp((w >> 1) - 5, 1, 10, 10, (b) => {
      b.oval(0, 0, 10, 10, yellow(4))
      b.rect(3, 2, 2, 2, yellow(5))
    })
  },
})
