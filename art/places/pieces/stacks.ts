// A library's bookcases, catalogue and lending desk.
import type { Canvas, Material } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, shade, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Placed, Spot } from '../place'
import { block, board, foliage, grain, pot } from './parts'
import { arch, counterSpots, turned } from './shop-parts'

const { wood, woodDark, woodPale, yellow, cream, white, green, red, black, steel, stone } = ramps

const BINDINGS: RampName[] = ['red', 'navy', 'green', 'sand', 'roof', 'teal', 'blue', 'yellow', 'purple', 'orange']

/** A row of books in sets, 16 px high. Here and there some lie flat, or one is missing. */
function volumes(c: Canvas, x: number, y: number, w: number, salt: number): void {
  for (let at = 0, set = 0; at < w - 3; set++) {
    const pick = (n: number, of: number) => Math.floor(chance(set, salt, n) * of)
    const [r, high, thick] = [ramps[BINDINGS[pick(1, 10)]!], 11 + pick(2, 5), 3 + pick(3, 2)]
    if (!pick(4, 8) && at + 13 < w) {
      for (let i = 0; i < 3; i++) c.lit(x + at + (i % 2), y + 13 - i * 3, 11, 3, i % 2 ? cream : r, 3)
      at += 13
      continue
    }
    for (let i = pick(5, 4); i >= 0 && at + thick <= w; i--, at += thick) {
      c.rect(x + at, y + 16 - high, thick, high, r(3.5))
      c.rect(x + at + thick - 1, y + 16 - high, 1, high, r(1))
      c.rect(x + at, y + 18 - high, thick - 1, 1, yellow(5))
      c.rect(x + at, y + 12, thick - 1, 2, cream(3))
    }
    if (!pick(6, 6)) at += 3
  }
}

function bays(c: Canvas, y: number, count: number, boards: number, salt: number): void {
  for (let bay = 0; bay < count; bay++)
    for (let i = 0; i < boards; i++) {
      const [x, top] = [5 + bay * 52, y + i * 19]
      c.rect(x, top, 48, 16, woodDark(0.5))
      volumes(c, x, top, 48, salt * 40 + bay * 5 + i)
      c.rect(x, top + 16, 48, 1, wood(4.5))
    }
}

const browsers = (count: number): Spot[] =>
  Array.from({ length: count >> 1 }, (_, i) => ({ does: 'use', x: 40 + i * 92, up: -14, face: 'down', can: ['read'] }))

/** `count` bookcases side by side, up to the ceiling. */
export const wallOfBooks = (count: number, salt: number): Piece => ({
  name: `bookcase/tall-${salt}`,
  w: count * 52 + 6,
  h: 108,
  footprint: [1, count * 52 + 4, 18],
  spots: browsers(count),
  draw(c) {
    c.lit(1, 8, c.w - 2, 99, woodDark, 4)
    block(c, 1, 1, c.w - 2, 5, 7, wood, 3.5)
    for (let x = 4; x < c.w - 4; x += 4) c.rect(x, 9, 2, 2, woodDark(2))
    bays(c, 15, count, 4, salt)
    for (let bay = 0; bay < count; bay++) board(c, 5 + bay * 52, 92, 48, 12, woodDark, 4)
    c.rect(2, 32, c.w - 4, 1, yellow(4))
  },
})

/** A low bookcase that people can look over, with a bust, a fern or a ship on top. */
export const stack = (top: 'bust' | 'fern' | 'ship', salt: number): Piece => ({
  name: `bookcase/${top}-${salt}`,
  w: 162,
  h: 76,
  footprint: [1, 160, 20],
  glow: 150,
  spots: browsers(2),
  draw(c) {
    block(c, 1, 17, 160, 12, 46, woodDark, 5)
    block(c, 1, 16, 160, 11, 3, wood)
    grain(c, 2, 17, 158, 9, salt)
    bays(c, 32, 3, 2, salt)
    c.lit(72, 27, 18, 5, cream, 4)
    c.stamp(20 + salt * 3, 14, 18, 10, (b) => {
      block(b, 0, 3, 18, 4, 3, red)
      block(b, 2, 0, 14, 4, 2, ramps.teal)
    })
    c.stamp(112, 1, 26, 23, (b) => {
      if (top === 'fern') {
        pot(b, 7, 12, 13, 11, ramps.brick)
        foliage(b, 0, 0, 26, 16, ramps.leaf, 4, salt)
      } else if (top === 'ship') {
        b.slant(1, 15, [11, 12], [3, 12], cream(4))
        b.slant(0, 16, [14, 15], [14, 24], cream(3))
        b.slant(17, 6, [0, 26], [5, 21], red(3))
      } else {
        b.slant(13, 7, [5, 21], [8, 18], white(2.5))
        b.lit(8, 20, 10, 3, black, 4)
        b.oval(7, 0, 12, 11, white(2))
        b.oval(9, 3, 9, 11, white(4))
        b.art(10, 6, ['o...o', '..o..', '', '.ooo.'], { o: white(0.5) })
      }
    })
  },
})

export const ladder = (): Piece => ({
  name: 'library-ladder',
  w: 36,
  h: 96,
  footprint: [9, 26, 14],
  shadow: 'none',
  draw(c) {
    for (let y = 10; y < 90; y += 11) c.lit(4 + Math.round(y / 11), y, 20, 3, woodPale, 3)
    for (const x of [2, 22]) {
      c.slant(1, 90, [x, x + 3], [x + 8, x + 11], woodPale(x > 2 ? 3 : 4.5))
      c.oval(x + 7, 90, 5, 5, yellow(4))
    }
  },
})

const PANES: RampName[] = ['blue', 'teal', 'purple', 'blue', 'glass', 'blue']

/** An owl on a book, in coloured glass. */
export const owlWindow = (): Piece => ({
  name: 'owl-window',
  w: 96,
  h: 78,
  layer: 'wall',
  night: true,
  draw(c, night) {
    arch(c, 1, 1, 94, 74, (x, y) => ramps.plaza((x + y) % 14 ? 3.5 : 2))
    arch(c, 6, 5, 84, 68, (x, y) => (((x >> 3) + (y >> 3)) % 2 ? red(4) : yellow(4)))
    arch(c, 10, 9, 76, 64, ramps.navy(2))
    arch(c, 11, 10, 74, 63, (x, y) => {
      const [u, v] = [x + y, x - y + 100]
      return u % 12 && v % 12
        ? ramps[PANES[Math.floor(chance(Math.floor(u / 12), Math.floor(v / 12)) * 6)]!](4.5)
        : ramps.navy(3)
    })
    c.stamp(32, 20, 32, 42, (b) => {
      for (const x of [4, 22]) b.slant(0, 8, [x + (x > 4 ? 5 : 0), x + (x > 4 ? 6 : 1)], [x, x + 6], ramps.orange(3))
      b.oval(0, 12, 32, 28, ramps.orange(2))
      b.round(3, 4, 26, 20, 8, ramps.orange(4))
      b.oval(8, 21, 16, 18, (x, y) => (y % 4 === 1 && (x + y) % 4 < 2 ? yellow(2) : yellow(5)))
      for (const x of [5, 17]) {
        b.oval(x, 8, 10, 10, cream(5))
        b.oval(x + 3, 11, 4, 4, black(2))
      }
      b.slant(16, 5, [14, 18], [15, 17], red(3))
    })
    c.stamp(26, 60, 44, 9, (b) => {
      b.rect(0, 6, 44, 3, red(3.5))
      for (const x of [1, 22]) b.round(x, 0, 21, 7, 2, (_, y) => cream(y % 2 ? 3 : 5))
    })
    if (night) c.shift(10, 9, 76, 63, -2)
    c.lit(1, 72, 94, 5, ramps.plaza, 3.5)
  },
})

/** The coloured light that falls through `owlWindow` onto the floor. */
export const colouredLight = (floor: Material, left: number, top: number): Placed => [
  {
    name: 'coloured-light',
    w: 106,
    h: 59,
    layer: 'floor',
    bare: true,
    night: true,
    draw(c, night) {
      if (night) return
      c.rect(0, 0, 106, 59, (x, j) => {
        const i = x - (j >> 1)
        if (i < 0 || i > 76 || (j > 24 && ((i - 38) / 38) ** 2 + ((j - 24) / 34) ** 2 > 1)) return 0
        const [u, v] = [i + j, i - j + 96]
        if (u % 16 < 2 || v % 16 < 2) return 0
        const tint = [ramps.pink(4.5), yellow(5), ramps.glass(4), 0, 0, 0][Math.floor(chance(u >> 4, v >> 4) * 6)]
        return tint && (x + j) % 2 ? tint : shade(floor(left + x, top + j), 1.5)
      })
    },
  },
  left,
  top + 59,
]

/** A cabinet of index cards with one drawer open. */
export const cardCatalogue = (): Piece => ({
  name: 'card-catalogue',
  w: 74,
  h: 66,
  footprint: [1, 72, 18],
  spots: [{ does: 'use', x: 22, up: -12, face: 'up', can: ['work'] }],
  draw(c) {
    for (const x of [4, 66]) c.lit(x, 56, 4, 9, wood, 2.5)
    block(c, 1, 4, 72, 11, 43, woodPale, 3.5)
    for (let i = 0; i < 20; i++) {
      const [x, y] = [4 + (i % 5) * 13, 17 + Math.floor(i / 5) * 10]
      board(c, x, y, 14, 10, woodPale)
      c.rect(x + 4, y + 3, 6, 2, cream(5))
      c.rect(x + 6, y + 6, 2, 2, woodDark(3))
    }
    c.stamp(44, 28, 12, 17, (b) => {
      b.rect(0, 0, 12, 9, (_, y) => cream(y % 2 ? 2 : 5))
      b.lit(0, 9, 12, 8, woodPale, 3.5)
    })
  },
})

export const bookTrolley = (): Piece => ({
  name: 'book-trolley',
  w: 56,
  h: 52,
  footprint: [3, 50, 12],
  spots: [{ does: 'use', x: -10, up: 4, face: 'right', can: ['work'] }],
  draw(c) {
    for (const y of [4, 25]) {
      c.rect(5, y + 6, 46, 10, green(0))
      volumes(c, 6, y, 44, y + 300)
      c.lit(4, y + 16, 48, 4, green, 3)
    }
    for (const x of [3, 50]) {
      c.lit(x, 6, 3, 40, green, 3)
      c.oval(x - 2, 44, 7, 7, black(3))
    }
  },
})

export const globe = (): Piece => ({
  name: 'globe',
  w: 42,
  h: 58,
  footprint: [7, 28, 10],
  shadow: 'round',
  frames: 8,
  loop: 420,
  draw(c, frame) {
    for (const x of [7, 31]) c.slant(42, 15, [19, 23], [x, x + 4], woodDark(4))
    c.lit(19, 36, 4, 20, woodDark, 4.5)
    c.oval(2, 1, 38, 38, yellow(3.5))
    c.oval(4, 3, 34, 34, woodDark(1))
    c.oval(5, 4, 32, 32, (x, y) => {
      const east = (x - 21) / 13 + (frame * Math.PI) / 4
      const isLand = sin(east * 2 + y / 5) + cos(east - y / 3) * 0.8 > 0.45
      return (isLand ? ramps.hedge : ramps.water)(x + y < 30 ? 5 : x + y < 50 ? 4 : 2.5)
    })
  },
})

/** The lending desk, with a stamp, a bell, a lamp and a pile of returned books. */
export const lendingDesk = (): Piece => ({
  name: 'lending-desk',
  w: 164,
  h: 68,
  footprint: [1, 162, 28],
  glow: 200,
  spots: counterSpots(86, 52, ['work', 'checkout']),
  draw(c) {
    block(c, 3, 18, 158, 16, 33, woodDark, 5)
    for (let x = 8; x < 150; x += 30) {
      arch(c, x, 41, 27, 21, woodDark(2))
      arch(c, x + 2, 43, 23, 19, wood(2.5))
    }
    block(c, 1, 16, 162, 19, 3, wood)
    c.rect(6, 19, 152, 12, green(2))
    for (const [i, name] of (['navy', 'red', 'sand', 'teal', 'purple'] as const).entries())
      c.stamp(10 + ((i * 2) % 3), 22 - i * 4, 20, 8, (b) => {
        block(b, 0, 0, 20, 4, 4, ramps[name], 3.5)
        b.rect(2, 5, 18, 2, cream(4))
      })
    c.stamp(44, 20, 18, 9, (b) => {
      b.lit(0, 4, 9, 5, ramps.purple, 3)
      b.rect(13, 0, 3, 6, red(4))
      b.rect(11, 6, 7, 3, woodPale(4))
    })
    c.stamp(108, 21, 9, 7, (b) => {
      b.oval(0, 1, 9, 10, steel(5))
      b.rect(4, 0, 1, 2, steel(3))
    })
    readingLamp(c, 130, 7)
  },
})

export function readingLamp(c: Canvas, x: number, y: number): void {
  c.stamp(x, y, 22, 22, (b) => {
    b.oval(5, 17, 12, 5, yellow(3.5))
    b.rect(10, 8, 2, 11, yellow(4))
    b.round(0, 0, 22, 9, 3, green(3))
    b.rect(3, 2, 12, 1, green(5))
    b.rect(1, 8, 20, 2, cream(5))
    b.rect(17, 10, 1, 5, yellow(4))
  })
}

/** Lost property: one glove and a tuba. */
export const lostProperty = (): Piece => ({
  name: 'lost-property',
  w: 50,
  h: 60,
  footprint: [2, 46, 16],
  draw(c) {
    block(c, 2, 30, 46, 10, 19, woodPale, 3.5)
    c.rect(5, 32, 40, 6, woodPale(0.5))
    c.stamp(6, 2, 32, 36, (b) => {
      b.round(12, 17, 19, 22, 8, yellow(3))
      b.clear(17, 22, 9, 14)
      for (const x of [18, 21, 24]) b.rect(x, 13, 2, 23, x % 2 ? yellow(5) : steel(5))
      b.slant(6, 12, [1, 23], [7, 17], turned(yellow, 3, 18))
      b.rect(7, 18, 10, 18, turned(yellow, 7, 10))
      b.oval(0, 0, 24, 10, yellow(5))
      b.oval(3, 2, 18, 6, yellow(1))
    })
    c.stamp(36, 36, 9, 13, (b) => {
      b.round(0, 0, 7, 13, 2, red(4))
      b.rect(6, 5, 3, 4, red(3))
      b.rect(0, 0, 7, 3, white(4))
    })
    c.lit(12, 43, 14, 13, cream, 4)
    c.art(17, 45, ['.oo.', 'o..o', '...o', '..o.', '.o..', '', '.o..'], { o: stone(0) })
  },
})

export const tortoise = (): Piece => ({
  name: 'tortoise',
  w: 34,
  h: 20,
  footprint: [3, 24, 8],
  shadow: 'round',
  frames: 4,
  loop: 600,
  draw(c, frame) {
    const nod = [0, 0, 2, 1][frame]!
    for (const x of [12, 25]) c.rect(x, 14, 5, 5, ramps.hedge(3.5))
    c.rect(6, 11, 6, 3, ramps.hedge(3.5))
    c.round(1, 6 + nod, 8, 7, 2, ramps.hedge(4.5))
    c.dot(3, 8 + nod, black(1))
    c.oval(9, 2, 23, 22, (x, y) =>
      y > 14 ? 0 : y > 12 ? wood(2) : y === 7 || (x + (y > 7 ? 3 : 0)) % 6 === 0 ? wood(1) : wood(4),
    )
  },
})

export const newBooks = (): Piece => ({
  name: 'new-books',
  w: 76,
  h: 70,
  footprint: [4, 68, 24],
  shadow: 'round',
  spots: [{ does: 'use', x: 84, up: 6, face: 'down', can: ['read'] }],
  draw(c) {
    c.round(2, 42, 72, 27, 12, (x) => red([2, 2.5, 2, 1][(x >> 1) % 4]!))
    c.oval(2, 28, 72, 28, red(3))
    for (const [i, [x, y]] of (
      [
        [31, 2],
        [23, 17],
        [39, 17],
        [13, 31],
        [31, 35],
        [49, 31],
      ] as const
    ).entries())
      c.stamp(x, y, 13, 16, (b) => {
        b.lit(0, 0, 13, 16, ramps[BINDINGS[(i * 3 + 2) % 10]!], 3.5)
        b.rect(3, 3, 8, 1, cream(5))
        b.round(4, 6, 6, 6, (i % 3) + 1, i % 2 ? yellow(5) : white(4))
      })
  },
})
