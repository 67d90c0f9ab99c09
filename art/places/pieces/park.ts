// Parks, yards and playgrounds.
import type { Canvas, Material } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { chance, slabs } from '../materials'
import type { Piece, Spot } from '../place'
import { block, foliage, folds, grain } from './parts'

const { wood, woodPale, woodDark, stone, water, white, yellow, leaf, steel, black, red, cream, sand, plaza } = ramps

// ---- water --------------------------------------------------------------------------------------------------

/** Calm water: level, with short bright lines where the light catches it. */
export const ripples =
  (tone = 3, drift = 0): Material =>
  (x, y) => {
    const [i, j] = [Math.floor((x + drift) / 18), Math.floor(y / 7)]
    const from = Math.floor(chance(i, j, 81) * 10)
    const inX = (((x + drift) % 18) + 18) % 18
    if (y % 7 === 3 && chance(i, j, 82) < 0.4 && inX >= from && inX < from + 7) return water(tone + 1.5)
    if (y % 7 === 4 && chance(i, j, 82) < 0.4 && inX > from && inX < from + 5) return water(tone - 0.5)
    return water(tone)
  }

/** Three basins, water from one into the next. People sit on its rim. */
export const fountain = (): Piece => {
  const rim = (c: Canvas): void => {
    for (let j = 0; j < 30; j++) {
      const half = Math.round(66 * Math.sqrt(1 - (j / 30) ** 2 * 0.75))
      c.rect(70 - half, 82 + j, 2 * half, 1, stone(j < 7 ? 4.5 : 3))
    }
    for (let x = 10; x < 130; x += 15) c.rect(x, 92, 1, 17, stone(2))
    c.rect(16, 88, 108, 1, stone(1.5))
  }
  return {
    name: 'fountain',
    w: 140,
    h: 116,
    foot: [6, 128, 56],
    shadow: 'round',
    sort: 20,
    frames: 4,
    loop: 160,
    spots: [
      { does: 'sit', x: 24, up: 13, face: 'left' },
      { does: 'sit', x: 54, up: 5, face: 'right' },
      { does: 'sit', x: 88, up: 5, face: 'left' },
      { does: 'sit', x: 116, up: 13, face: 'right' },
    ],
    draw(c, frame) {
      c.oval(3, 56, 134, 58, stone(2))
      c.oval(3, 54, 134, 56, stone(4.5))
      c.oval(11, 60, 118, 44, stone(1.5))
      c.oval(12, 63, 116, 41, water(3.5))
      for (let i = 0; i < 9; i++) {
        const wide = 10 + ((i * 7 + frame * 3) % 14)
        c.rect(24 + ((i * 29 + frame * 4) % 86), 70 + ((i * 11) % 28), wide > 18 ? 8 : 5, 1, water(5))
      }
      c.lit(60, 44, 20, 40, stone, 3.5)
      c.oval(36, 34, 68, 24, stone(2))
      c.oval(36, 31, 68, 22, stone(4.5))
      c.oval(41, 34, 58, 15, water(4))
      c.lit(65, 14, 10, 26, stone, 3.5)
      c.oval(54, 10, 32, 12, stone(2.5))
      c.oval(54, 8, 32, 11, stone(4.5))
      c.oval(58, 10, 24, 6, water(4.5))
      for (let i = 0; i < 5; i++) c.rect(66 + i * 2, 2 + ((i * 3 + frame * 2) % 5), 2, 7, i % 2 ? water(5) : white(5))
      const fall = (x: number, y: number, h: number): void => {
        for (let j = 0; j < h; j++) {
          const bright = (j + frame * 2) % 6 < 3
          c.rect(x, y + j, 3, 1, bright ? white(4) : water(5))
        }
        c.oval(x - 4, y + h - 1, 11, 4, white(4))
      }
      fall(56, 16, 22)
      fall(81, 16, 22)
      fall(69, 18, 22)
      fall(41, 46, 25)
      fall(96, 46, 25)
      fall(69, 51, 30)
      rim(c)
    },
  }
}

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
      const d = Math.hypot(dx, dy)
      if (d > 1) return 0
      if (d > 0.97) return plaza(1)
      const ring = Math.floor(d * 7)
      if (d * 7 - ring < 0.1) return plaza(2)
      const stones = 6 + ring * 5
      const along = ((Math.atan2(dy, dx) / Math.PI + 1) / 2) * stones
      if (ring && along % 1 < 0.09) return plaza(2)
      return plaza(3.5 + [0, 0, 0.5, -0.5][Math.floor(chance(ring, Math.floor(along), 85) * 4)]!)
    })
  },
})

/** A pond with reeds and lily pads. Its shore is what stops people. */
export const pond = (w = 250, h = 132): Piece => ({
  name: `pond-${w}`,
  w,
  h,
  layer: 'floor',
  bare: true,
  shore: Array.from({ length: 14 }, (_, i) => {
    const t = (i / 14) * Math.PI * 2
    return [w / 2 + Math.cos(t) * (w / 2 - 8), h / 2 + Math.sin(t) * (h / 2 - 8)]
  }),
  draw(c) {
    const edge = (x: number, y: number): number => {
      const [dx, dy] = [(x + 0.5 - w / 2) / (w / 2), (y + 0.5 - h / 2) / (h / 2)]
      const t = Math.atan2(dy, dx)
      return Math.hypot(dx, dy) + Math.sin(t * 3 + 1) * 0.035 + Math.sin(t * 7) * 0.018
    }
    c.rect(0, 0, w, h, (x, y) => {
      const d = edge(x, y)
      if (d > 0.97) return 0
      if (d > 0.93) return leaf(2)
      if (d > 0.86) return sand((x * 5 + y * 3) % 11 === 0 ? 4 : 3)
      if (d > 0.84) return sand(1)
      const north = edge(x, y - 6) > 0.84
      return ripples(north ? 2 : d > 0.66 ? 3.5 : 3)(x, y)
    })
    for (const [x, y, d] of [
      [0.2, 0.62, 15],
      [0.27, 0.7, 11],
      [0.72, 0.3, 14],
      [0.78, 0.42, 10],
      [0.6, 0.74, 13],
    ] as const)
      c.stamp(Math.round(w * x), Math.round(h * y), d, Math.round(d * 0.6), (b) => {
        b.oval(0, 0, d, Math.round(d * 0.6), leaf(4))
        b.rect(d >> 1, 0, 2, 3, water(3))
        b.rect(2, 2, 4, 1, leaf(5))
        if (d > 13) {
          b.oval(5, 1, 6, 5, ramps.pink(5))
          b.rect(7, 2, 2, 2, yellow(5))
        }
      })
    for (let i = 0; i < 9; i++) {
      const x = Math.round(w * (0.86 + (i % 3) * 0.022))
      const y = Math.round(h * (0.52 + i * 0.03))
      c.rect(x, y - 17 - (i % 4) * 3, 1, 18, leaf(i % 2 ? 3 : 4))
      if (i % 3 === 0) c.rect(x - 1, y - 19 - (i % 4) * 3, 3, 6, wood(2))
    }
  },
})

/** A duck that paddles on the spot and sometimes looks under water. */
export const duck = (colour: 'white' | 'wood' = 'white', left = false): Piece => ({
  name: `duck-${colour}${left ? '-back' : ''}`,
  w: 22,
  h: 18,
  frames: 4,
  loop: 520,
  bare: true,
  draw(c, frame) {
    const d = new Map([
      [0, 0],
      [1, 1],
      [2, 0],
      [3, 1],
    ]).get(frame)!
    const put = (x: number, y: number, w: number, h: number, colour: number): void =>
      c.rect(left ? 22 - x - w : x, y + d, w, h, colour)
    const r = ramps[colour]
    put(3, 8, 14, 6, r(0))
    put(4, 7, 12, 6, r(3.5))
    put(4, 7, 10, 2, r(5))
    put(2, 6, 3, 3, r(4))
    put(7, 9, 6, 2, r(2))
    if (frame === 3) {
      put(15, 8, 3, 4, r(3.5))
      put(16, 11, 3, 2, ramps.orange(4))
    } else {
      put(13, 2, 5, 7, colour === 'white' ? r(4) : leaf(2))
      put(14, 2, 3, 1, colour === 'white' ? r(5) : leaf(4))
      put(18, 4, 3, 2, ramps.orange(4))
      put(16, 4, 1, 1, black(0))
    }
    for (let x = 1 + frame; x < 20; x += 6) c.rect(x, 15 + (x % 2), 4, 1, water(5))
  },
})

// ---- playground ---------------------------------------------------------------------------------------------

export const sandpit = (): Piece => ({
  name: 'sandpit',
  w: 112,
  h: 72,
  layer: 'floor',
  spots: [
    { does: 'use', x: 36, up: 26, face: 'down' },
    { does: 'use', x: 78, up: 34, face: 'down' },
  ],
  draw(c) {
    c.round(1, 1, 110, 70, 4, woodPale(2))
    c.round(1, 1, 110, 67, 4, woodPale(4))
    c.rect(6, 6, 100, 57, sand(1.5))
    c.rect(6, 9, 100, 54, (x, y) =>
      chance(x >> 1, y, 83) < 0.05 ? sand(2.5) : chance(x, y, 84) < 0.03 ? sand(5) : sand(4),
    )
    for (const [x, y] of [
      [16, 18],
      [26, 14],
    ] as const)
      c.stamp(x, y, 14, 13, (b) => {
        b.slant(2, 11, [3, 11], [0, 14], sand(3.5))
        b.rect(3, 0, 8, 3, sand(5))
        b.rect(6, 8, 3, 5, sand(1))
      })
    c.stamp(84, 12, 10, 10, (b) => {
      b.slant(1, 9, [0, 10], [2, 8], red(3.5))
      b.rect(0, 0, 10, 2, red(5))
    })
    c.stamp(56, 44, 14, 4, (b) => {
      b.rect(0, 1, 8, 2, yellow(4))
      b.rect(8, 0, 6, 4, ramps.blue(4))
    })
    for (const y of [30, 36]) c.rect(40, y, 26, 1, sand(2.5))
  },
})

/** Two swings; they move while somebody plays. */
export const swings = (): Piece => ({
  name: 'swings',
  w: 124,
  h: 96,
  foot: [2, 120, 10],
  shadow: 'none',
  sort: 8,
  frames: 3,
  loop: 420,
  spots: [
    { does: 'sit', x: 40, up: 7, face: 'right' },
    { does: 'sit', x: 84, up: 7, face: 'left' },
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
  foot: [4, 92, 22],
  draw(c) {
    for (const x of [8, 30]) {
      c.lit(x, 14, 3, 72, steel, 3.5)
    }
    for (let y = 34; y < 84; y += 9) c.rect(10, y, 20, 2, steel(4))
    c.lit(6, 28, 30, 5, yellow, 3.5)
    for (const x of [6, 33]) c.lit(x, 10, 2, 20, red, 3.5)
    c.rect(6, 9, 29, 2, red(4.5))
    for (let i = 0; i < 62; i++) {
      const y = 30 + Math.round(44 * Math.sin((i / 62) * (Math.PI / 2)) ** 1.25)
      c.rect(35 + i, y, 1, 12, yellow(4))
      c.rect(35 + i, y, 1, 3, yellow(5))
      c.rect(35 + i, y + 9, 1, 3, yellow(2))
    }
    c.rect(94, 74, 6, 12, yellow(3))
    c.rect(94, 74, 6, 2, yellow(5))
  },
})

// ---- sitting about ------------------------------------------------------------------------------------------

/** Stone table with a chess board; the game has been going since Sunday. */
export const chessTable = (): Piece => ({
  name: 'chess-table',
  w: 88,
  h: 48,
  foot: [4, 80, 18],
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
    { does: 'sit', x: 22, up: 20, face: 'right', can: ['eat', 'rest'] },
    { does: 'sit', x: 76, up: 26, face: 'left', can: ['eat', 'rest'] },
  ],
  draw(c) {
    c.slant(1, 56, [6, 90], [1, 95], (x, y) => {
      const [i, j] = [Math.floor(x / 7) % 2, Math.floor(y / 6) % 2]
      return i && j ? ramps[colour](3) : i || j ? ramps[colour](5) : white(4)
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

/** Somebody put a mattress of moss and a book here: under this tree one reads well. */
export const readingSpot = (): Piece => ({
  name: 'book-in-the-grass',
  w: 22,
  h: 14,
  layer: 'floor',
  spots: [{ does: 'use', x: -6, up: 2, face: 'down', can: ['read'] }],
  draw(c) {
    c.slant(2, 9, [3, 11], [1, 10], cream(4))
    c.slant(2, 9, [11, 19], [10, 20], cream(3.5))
    for (const y of [4, 6, 8]) c.rect(4, y, 12, 1, cream(1.5))
    c.rect(1, 11, 19, 1, red(3))
  },
})

/** Six posts and a pointed roof; people walk through it. */
export const pavilion = (colour: RampName = 'teal'): Piece[] => {
  const r = ramps[colour]
  const floor: Piece = {
    name: 'pavilion-floor',
    w: 200,
    h: 104,
    layer: 'floor',
    draw(c) {
      c.round(1, 4, 198, 99, 8, stone(2))
      c.round(1, 1, 198, 97, 8, stone(4.5))
      c.round(6, 6, 188, 86, 6, (x, y) => slabs(plaza, 24, 12, 4)(x, y))
    },
  }
  const post: Piece = {
    name: 'pavilion-post',
    w: 12,
    h: 96,
    foot: [1, 10, 8],
    draw(c) {
      c.lit(3, 2, 6, 90, white, 3.5)
      c.lit(1, 86, 10, 9, white, 3)
      c.lit(1, 2, 10, 5, white, 3.5)
    },
  }
  const roof: Piece = {
    name: `pavilion-roof-${colour}`,
    w: 216,
    h: 92,
    sort: -74,
    draw(c) {
      for (let j = 0; j < 72; j++) {
        const half = Math.round(8 + (j / 72) ** 0.82 * 98)
        for (let i = -half; i < half; i++) {
          const panel = Math.floor(((i / half + 1) / 2) * 5.999)
          const tone = [4.5, 4, 4, 3.5, 3, 2.5][panel]!
          c.dot(108 + i, 12 + j, r(j % 9 === 8 ? tone - 1 : tone))
        }
      }
      c.lit(2, 83, 212, 7, white, 4)
      for (let x = 6; x < 210; x += 10) c.rect(x, 90, 5, 1, white(1))
      c.lit(104, 2, 8, 12, yellow, 3.5)
    },
  }
  return [floor, post, roof]
}

// ---- yards --------------------------------------------------------------------------------------------------

/** Washing in the wind. */
export const clothesLine = (w = 150): Piece => ({
  name: `clothes-line-${w}`,
  w,
  h: 84,
  foot: [0, w, 6],
  shadow: 'none',
  frames: 2,
  loop: 640,
  draw(c, frame) {
    for (const x of [3, w - 7]) {
      c.lit(x, 4, 4, 79, wood, 3)
      c.lit(x - 2, 4, 8, 3, wood, 3.5)
    }
    for (let x = 5; x < w - 5; x++) c.dot(x, 8 + Math.round(Math.sin(((x - 5) / (w - 10)) * Math.PI) * 5), steel(4))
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
      const y = 9 + Math.round(Math.sin(((x - 5) / (w - 10)) * Math.PI) * 5)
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

/** A box of earth with tomatoes, lettuce and a name on a stick. */
export const raisedBed = (salt = 1): Piece => ({
  name: `raised-bed-${salt}`,
  w: 76,
  h: 52,
  foot: [1, 74, 28],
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
export const treeBench = (tree: Piece): Piece => {
  const [cx, seat] = [tree.w >> 1, 96]
  const spots: Spot[] = [
    { does: 'sit', x: cx - 38, up: 6, face: 'left' },
    { does: 'sit', x: cx - 13, up: 1, face: 'right' },
    { does: 'sit', x: cx + 14, up: 1, face: 'left' },
    { does: 'sit', x: cx + 39, up: 6, face: 'right' },
  ]
  return {
    ...tree,
    name: `${tree.name}-bench`,
    foot: [cx - (seat >> 1), seat, 30],
    sort: 14,
    spots,
    draw(c, frame) {
      tree.draw(c, frame)
      c.stamp(cx - (seat >> 1), tree.h - 31, seat, 28, (b) => {
        for (const x of [8, 30, seat - 34, seat - 12]) b.rect(x, 14, 4, 14, woodDark(2))
        b.round(0, 2, seat, 18, 7, wood(2))
        b.round(0, 0, seat, 16, 7, wood(4))
        for (const y of [5, 10]) b.rect(2, y, seat - 4, 1, wood(2.5))
        b.rect(6, 1, seat - 12, 1, wood(5))
      })
    },
  }
}

/** Butterflies over the flowers, or leaves on the wind: small things that never rest. */
export const flutter = (kind: 'butterflies' | 'leaves', salt = 1): Piece => ({
  name: `${kind}-${salt}`,
  w: 60,
  h: 44,
  frames: 6,
  loop: 180,
  sort: -30,
  bare: true,
  draw(c, frame) {
    for (let i = 0; i < 3; i++) {
      const t = ((frame / 6) * Math.PI * 2 + i * 2.1 + salt) % (Math.PI * 2)
      const [x, y] = [
        Math.round(28 + Math.cos(t) * 16 + (chance(i, salt, 91) - 0.5) * 18),
        Math.round(20 + Math.sin(t * 2) * 8 + (i - 1) * 8),
      ]
      const r = ramps[(['yellow', 'pink', 'white', 'orange'] as const)[(i + salt) % 4]!]
      if (kind === 'leaves') {
        c.rect(x, y, frame % 2 ? 4 : 3, 2, leaf(i ? 4 : 5))
        c.dot(x + 1, y + 2, leaf(2))
        continue
      }
      const open = (frame + i) % 2
      c.rect(x - (open ? 3 : 1), y, open ? 3 : 1, 3, r(4))
      c.rect(x + 1, y, open ? 3 : 1, 3, r(4))
      c.rect(x, y, 1, 4, black(1))
    }
  },
})

/** Iron gate standing open between two posts. */
export const ironGate = (w = 64): Piece => ({
  name: `iron-gate-${w}`,
  w,
  h: 62,
  shadow: 'none',
  sort: 2,
  draw(c) {
    for (let x = 2; x < w - 2; x++) {
      const y = 12 - Math.round(Math.sin(((x - 2) / (w - 4)) * Math.PI) * 10)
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
