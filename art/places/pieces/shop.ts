// Inside shops: shelves, cold cases, tills.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Spot } from '../place'
import { block, board, foliage } from './parts'

const { wood, woodPale, woodDark, white, steel, glass, yellow, black, red, cream, stone } = ramps

const goods: RampName[] = ['red', 'yellow', 'green', 'blue', 'orange', 'white', 'purple', 'pink', 'teal', 'cream']

type Kind = 'tins' | 'bottles' | 'boxes' | 'toys' | 'soap'

/** Draws one product whose lower edge is at y. Returns the width that it takes up on the shelf. */
function product(c: Canvas, kind: Kind, x: number, y: number, n: number): number {
  const r = ramps[goods[Math.floor(chance(n, y, 5) * goods.length)]!]
  if (kind === 'bottles') {
    c.rect(x, y - 9, 4, 9, r(3))
    c.rect(x, y - 9, 1, 9, r(5))
    c.rect(x + 1, y - 12, 2, 3, r(2))
    c.rect(x, y - 6, 4, 3, white(4))
    return 5
  }
  if (kind === 'tins') {
    c.rect(x, y - 7, 5, 7, r(3.5))
    c.rect(x, y - 7, 5, 1, steel(5))
    c.rect(x + 4, y - 6, 1, 5, r(2))
    c.rect(x + 1, y - 4, 2, 2, white(5))
    return 6
  }
  if (kind === 'toys') {
    if (n % 3) {
      c.oval(x, y - 9, 8, 9, r(3.5))
      c.rect(x + 1, y - 11, 2, 3, r(3))
      c.rect(x + 5, y - 11, 2, 3, r(3))
      c.dot(x + 2, y - 6, black(0))
      c.dot(x + 5, y - 6, black(0))
    } else {
      c.oval(x, y - 8, 8, 8, r(3.5))
      c.rect(x + 1, y - 6, 3, 1, r(5))
      c.rect(x + 3, y - 8, 1, 8, white(5))
    }
    return 10
  }
  if (kind === 'soap') {
    c.round(x, y - 8, 5, 8, 1, r(4))
    c.rect(x + 1, y - 11, 3, 3, white(4))
    c.rect(x + 3, y - 12, 3, 1, white(3))
    return 7
  }
  const h = 9 + Math.floor(chance(n, y, 6) * 3)
  c.rect(x, y - h, 7, h, r(3.5))
  c.rect(x, y - h, 1, h, r(5))
  c.rect(x + 6, y - h, 1, h, r(1.5))
  c.rect(x + 2, y - h + 2, 4, 3, white(4.5))
  return 8
}

/** A free-standing shelf, full of one kind of product. */
export const shelf = (kind: Kind, w = 108, sign: RampName = 'green'): Piece => ({
  name: `shelf/${kind}-${sign}-${w}`,
  w,
  h: 74,
  footprint: [1, w - 2, 22],
  spots: [
    { does: 'use', x: Math.round(w * 0.27), up: -10, face: 'up', can: ['shop'] },
    { does: 'use', x: Math.round(w * 0.73), up: -10, face: 'up', can: ['shop'] },
  ],
  draw(c) {
    c.rect(2, 12, w - 4, 60, woodPale(3))
    c.rect(2, 12, 3, 60, woodPale(4.5))
    c.rect(w - 5, 12, 3, 60, woodPale(2))
    block(c, 1, 1, w - 2, 8, 8, ramps[sign], 4.5)
    for (const x of [-14, -4, 8]) c.rect((w >> 1) + x, 12, x === -4 ? 10 : 8, 2, white(4.5))
    for (const [row, y] of [32, 50, 68].entries()) {
      c.rect(5, y - 15, w - 10, 15, wood(1))
      c.rect(5, y - 15, w - 10, 2, wood(0))
      for (let x = 6, n = row * 31; x < w - 13; n++) {
        if (chance(n, row + w, kind.length) < 0.04) x += 8
        else x += product(c, kind, x, y, kind === 'toys' ? n : row * 7 + Math.floor(x / 24) + w)
      }
      c.rect(3, y, w - 6, 3, white(4))
      c.rect(3, y + 3, w - 6, 1, wood(0))
      for (let x = 10; x < w - 12; x += 22) c.rect(x, y, 7, 2, x % 44 === 10 ? yellow(4) : red(4))
    }
  },
})

/** Cooled shelves behind glass doors, lit from inside. */
export const coldCase = (doors = 3, salt = 1): Piece => {
  const w = doors * 42 + 6
  return {
    name: `cold-case-${doors}-${salt}`,
    w,
    h: 104,
    footprint: [1, w - 2, 22],
    spots: Array.from({ length: Math.ceil(doors / 2) }, (_, i): Spot => ({
      does: 'use',
      x: 24 + i * 84,
      up: -10,
      face: 'up',
      can: ['shop'],
    })),
    draw(c) {
      block(c, 1, 1, w - 2, 10, 92, white, 4)
      c.lit(4, 12, w - 8, 10, ramps.blue, 3.5)
      for (let x = 10; x < w - 10; x += 14) c.art(x, 14, ['.o.o.', '..o..', 'ooooo', '..o..', '.o.o.'], { o: white(5) })
      for (let i = 0; i < doors; i++) {
        const x = 4 + i * 42
        c.rect(x, 24, 40, 66, steel(1))
        c.rect(x + 2, 26, 36, 62, glass(5))
        c.rect(x + 2, 26, 36, 2, white(5))
        for (const [row, y] of [42, 57, 72, 87].entries()) {
          for (let px = x + 3; px < x + 32;)
            px += product(
              c,
              (['bottles', 'boxes', 'tins', 'bottles'] as const)[(row + salt) % 4]!,
              px,
              y,
              i * 9 + salt + Math.floor((px - x) / 18),
            )
          c.rect(x + 2, y, 36, 1, steel(3))
        }
        for (let j = 0; j < 50; j += 1) if (j % 9 < 5) c.shift(x + 26 - (j >> 1), 30 + j, 3, 1, 1)
        c.rect(x + 35, 50, 2, 16, steel(5))
      }
      c.rect(2, 94, w - 4, 8, steel(2))
      for (let x = 6; x < w - 6; x += 4) c.rect(x, 96, 2, 4, steel(0.5))
    },
  }
}

/** Ice cream and frozen peas under sliding glass. */
export const freezer = (): Piece => ({
  name: 'freezer',
  w: 104,
  h: 54,
  footprint: [1, 102, 30],
  spots: [{ does: 'use', x: 52, up: -10, face: 'up', can: ['shop'] }],
  draw(c) {
    block(c, 1, 4, 102, 28, 20, white, 4)
    for (const x of [4, 53]) {
      c.rect(x, 7, 47, 22, steel(1))
      c.rect(x + 1, 8, 45, 20, glass(3))
      for (let i = 0; i < 14; i++) {
        const [px, py] = [x + 3 + (i % 7) * 6, 11 + Math.floor(i / 7) * 8]
        c.lit(px, py, 5, 6, ramps[goods[(i * 3 + x) % 9]!], 4)
      }
      c.slant(8, 20, [x + 26, x + 32], [x + 12, x + 18], (i, j) => (i % 2 ? glass(5) : c.get(i, j)))
    }
    c.lit(4, 36, 98, 8, ramps.pink, 4)
    c.art(46, 36, ['.ooo.', 'ooooo', 'ooooo', '.yyy.', '..y..'], { o: white(5), y: woodPale(4) })
  },
})

/** A checkout with a belt, a till and sweets. The cashier stands behind it. */
export const checkout = (salt = 1): Piece => ({
  name: `checkout-${salt}`,
  w: 118,
  h: 62,
  footprint: [1, 116, 28],
  spots: [
    { does: 'use', x: 60, up: 36, face: 'down', can: ['checkout', 'work'], baseName: 'till' },
    { does: 'use', x: 84, up: -12, face: 'up', can: ['queue', 'shop'], baseName: 'pay' },
    { does: 'use', x: 52, up: -16, face: 'right', can: ['queue'], baseName: 'queue' },
    { does: 'use', x: 22, up: -16, face: 'right', can: ['queue'], baseName: 'queue' },
    { does: 'use', x: -8, up: -16, face: 'right', can: ['queue'], baseName: 'queue' },
  ],
  draw(c) {
    block(c, 1, 18, 116, 18, 25, ramps.teal, 4)
    c.lit(1, 18, 116, 18, steel, 4)
    c.rect(5, 21, 62, 12, black(3))
    for (let x = 8; x < 66; x += 6) c.rect(x, 21, 1, 12, black(2))
    const things: [number, Kind, number][] = [
      [12, 'boxes', 3],
      [24, 'bottles', 8],
      [34, 'tins', 5],
      [47, 'boxes', salt],
    ]
    for (const [x, kind, n] of things) c.stamp(x, 17, 9, 14, (b) => void product(b, kind, 0, 14, n))
    c.stamp(74, 4, 24, 24, (b) => {
      b.lit(0, 10, 24, 14, steel, 3)
      b.lit(3, 0, 18, 12, black, 3)
      b.rect(5, 2, 14, 7, ramps.green(4))
      b.rect(6, 4, 8, 1, white(5))
      for (let x = 3; x < 20; x += 4) for (const y of [14, 18]) b.rect(x, y, 3, 2, white(4))
    })
    c.stamp(104, 12, 10, 18, (b) => {
      b.lit(0, 0, 10, 18, wood, 4)
      for (let y = 2; y < 16; y += 5) for (let x = 1; x < 9; x += 3) b.rect(x, y, 2, 4, ramps[goods[(x + y) % 9]!](4))
    })
    for (let x = 6; x < 110; x += 27) board(c, x, 40, 24, 18, ramps.teal, 3.5)
    c.stamp(112, 0, 4, 20, (b) => {
      b.rect(1, 4, 2, 16, steel(3))
      b.rect(0, 0, 4, 5, ramps.green(5))
    })
  },
})

/** A stack of wire baskets for shopping. */
export const baskets = (): Piece => ({
  name: 'baskets',
  w: 40,
  h: 44,
  footprint: [4, 32, 14],
  draw(c) {
    for (let i = 0; i < 6; i++) {
      const y = 34 - i * 5
      c.slant(y - 2, 9, [3, 37], [6, 34], red(3.5))
      c.rect(3, y - 3, 34, 2, red(5))
      for (let x = 6; x < 34; x += 4) c.rect(x, y, 1, 5, red(1.5))
    }
    c.line(8, 6, 14, 1, black(3))
    c.line(31, 6, 25, 1, black(3))
    c.rect(14, 1, 12, 2, black(3))
  },
})

/** This week's offer: a pyramid of tins. */
export const pyramid = (name: RampName = 'orange'): Piece => ({
  name: `tin-pyramid-${name}`,
  w: 62,
  h: 62,
  footprint: [2, 58, 18],
  shadow: 'round',
  spots: [{ does: 'use', x: 31, up: -10, face: 'up', can: ['shop'] }],
  draw(c) {
    for (let row = 0; row < 5; row++)
      for (let i = 0; i < 6 - row; i++)
        c.stamp(2 + i * 10 + row * 5, 49 - row * 11, 8, 11, (b) => {
          b.rect(0, 0, 8, 11, ramps[name](3.5))
          b.rect(0, 0, 8, 2, steel(5))
          b.rect(0, 2, 1, 9, ramps[name](5))
          b.rect(6, 2, 2, 9, ramps[name](2))
          b.rect(1, 5, 5, 3, cream(5))
        })
  },
})

/** A counter with bread that is fresh from the oven. */
export const breadCounter = (): Piece => ({
  name: 'bakery',
  w: 132,
  h: 78,
  footprint: [1, 130, 30],
  spots: [
    { does: 'use', x: 62, up: 59, face: 'down', can: ['work'], baseName: 'bakery_till' },
    { does: 'use', x: 36, up: -10, face: 'up', can: ['order', 'shop'] },
    { does: 'use', x: 96, up: -10, face: 'up', can: ['order', 'shop'] },
  ],
  draw(c) {
    block(c, 1, 12, 130, 22, 42, wood, 4)
    c.rect(4, 34, 124, 28, woodDark(1))
    c.rect(5, 35, 122, 26, yellow(5))
    c.rect(5, 35, 122, 2, yellow(3))
    const loaf = (x: number, y: number, n: number): void => {
      const r = n % 3 === 1 ? ramps.orange : woodPale
      if (n % 2) {
        c.stamp(x, y + 2, 16, 7, (b) => {
          b.round(0, 0, 16, 7, 3, r(3.5))
          for (const i of [3, 7, 11]) b.line(i, 1, i + 1, 4, r(5))
        })
      } else
        c.stamp(x + 2, y, 11, 9, (b) => {
          b.oval(0, 0, 11, 9, r(3.5))
          b.rect(2, 2, 5, 1, r(5))
          b.rect(5, 3, 1, 4, r(2))
        })
    }
    for (const [row, y] of [38, 50].entries()) {
      for (let i = 0; i < 6; i++) loaf(10 + i * 19, y, i + row)
      c.rect(5, y + 10, 122, 1, wood(4))
    }
    c.slant(35, 26, [70, 78], [58, 66], (x, y) => (x % 2 ? white(5) : c.get(x, y)))
    c.stamp(12, 5, 30, 15, (b) => {
      for (let i = 0; i < 5; i++) {
        b.round(i * 6, i % 2, 5, 14, 2, woodPale(3.5))
        b.rect(i * 6 + 1, 3, 1, 8, woodPale(5))
      }
    })
    c.stamp(88, 4, 20, 20, (b) => {
      b.lit(0, 8, 20, 12, red, 3.5)
      b.lit(3, 0, 14, 9, black, 3)
      b.rect(5, 2, 10, 5, ramps.green(4))
    })
    board(c, 4, 63, 62, 12, wood, 3.5)
    board(c, 66, 63, 62, 12, wood, 3.5)
  },
})

export const clawMachine = (): Piece => ({
  name: 'claw-machine',
  w: 46,
  h: 94,
  footprint: [1, 44, 20],
  frames: 4,
  loop: 380,
  spots: [{ does: 'use', x: 23, up: -10, face: 'up', can: ['operate'] }],
  draw(c, frame) {
    block(c, 1, 1, 44, 8, 84, ramps.pink, 4)
    c.lit(3, 11, 40, 9, ramps.purple, 3.5)
    for (let i = 0; i < 8; i++) c.rect(5 + i * 5, 14, 3, 3, (i + frame) % 2 ? yellow(5) : white(4))
    c.rect(4, 22, 38, 36, black(1))
    c.rect(5, 23, 36, 34, ramps.navy(3))
    for (let i = 0; i < 12; i++) {
      const [x, y] = [6 + (i % 4) * 8 + (i % 3), 45 + Math.floor(i / 4) * 4]
      c.oval(x, y, 8, 7, ramps[goods[i % 9]!](4))
      c.dot(x + 2, y + 3, black(0))
      c.dot(x + 5, y + 3, black(0))
    }
    const x = [12, 18, 24, 18][frame]!
    c.rect(x + 3, 23, 1, 8 + frame * 2, steel(5))
    c.rect(x, 31 + frame * 2, 7, 2, steel(4))
    c.rect(x, 33 + frame * 2, 1, 4, steel(4))
    c.rect(x + 6, 33 + frame * 2, 1, 4, steel(4))
    c.slant(24, 32, [30, 33], [20, 23], (i, j) => (i % 2 ? glass(5) : c.get(i, j)))
    c.lit(4, 60, 38, 7, steel, 4)
    c.rect(12, 56, 2, 6, black(3))
    c.oval(10, 53, 6, 5, red(4))
    c.rect(28, 61, 5, 3, red(4))
    c.rect(8, 72, 20, 12, black(1))
  },
})

/** A counter with a coffee machine, steaming cups, and paper cups to take away. */
export const coffeeBar = (): Piece => ({
  name: 'coffee-bar',
  w: 74,
  h: 82,
  footprint: [1, 72, 24],
  frames: 3,
  loop: 420,
  spots: [{ does: 'use', x: 30, up: -10, face: 'up', can: ['order', 'shop'] }],
  draw(c, frame) {
    block(c, 1, 30, 72, 18, 32, woodDark, 4)
    c.stamp(8, 8, 40, 32, (b) => {
      b.lit(0, 0, 40, 32, steel, 3.5)
      b.rect(2, 2, 36, 8, red(3))
      b.rect(4, 4, 10, 3, red(5))
      b.rect(4, 13, 32, 15, black(2))
      for (const x of [9, 25]) {
        b.rect(x, 13, 5, 3, steel(5))
        b.lit(x - 1, 21, 7, 7, white, 4)
      }
      b.rect(11 + 0, 16, 1, 4, woodDark(4))
    })
    for (let i = 0; i < 2; i++) {
      const up = (frame * 3 + i * 4) % 9
      c.rect(19 + i * 16 + (up >> 2), 22 - up, 2, 3, white(4))
    }
    for (let i = 0; i < 4; i++)
      c.stamp(53, 34 - i * 5, 8, 7, (b) => {
        b.slant(0, 7, [0, 8], [1, 7], white(4))
        b.rect(1, 3, 6, 2, wood(4))
      })
    c.stamp(63, 30, 7, 9, (b) => b.lit(0, 0, 7, 9, cream, 4))
    for (const x of [4, 38]) board(c, x, 52, 32, 26, woodDark, 4)
    c.art(16, 60, ['o.o.o', '.....', 'ooooo.', 'oooooo', 'ooooo.', '.ooo.'], { o: cream(4) })
  },
})

export const magazines = (): Piece => ({
  name: 'magazines',
  w: 62,
  h: 80,
  footprint: [1, 60, 16],
  spots: [{ does: 'use', x: 31, up: -22, face: 'down', can: ['read'] }],
  draw(c) {
    block(c, 1, 1, 60, 6, 72, wood, 4)
    for (let row = 0; row < 4; row++) {
      const y = 10 + row * 16
      c.rect(4, y, 54, 14, woodDark(2))
      for (let i = 0; i < 4; i++) {
        const r = ramps[goods[(i * 3 + row * 2) % 9]!]
        c.rect(5 + i * 13, y + 1, 12, 12, r(4))
        c.rect(5 + i * 13, y + 1, 12, 3, r(2))
        c.oval(8 + i * 13, y + 5, 6, 6, (i + row) % 2 ? cream(4) : r(5))
      }
      c.lit(3, y + 11, 56, 3, wood, 4)
    }
  },
})

/** A sign on the wall that shows what is sold below it. */
export const wallSign = (what: 'bread' | 'fruit' | 'fish', colour: RampName): Piece => ({
  name: `wall-sign-${what}-${colour}`,
  w: 74,
  h: 26,
  layer: 'wall',
  draw(c) {
    const r = ramps[colour]
    c.round(1, 1, 72, 24, 3, r(2))
    c.round(1, 1, 72, 22, 3, r(3.5))
    c.rect(4, 2, 66, 1, r(5))
    const picture: Record<typeof what, string[]> = {
      bread: ['...ooooooooo...', '..ooo.oo.oo.oo.', '.ooo.oo.oo.oooo', 'ooooooooooooooo', '.ooooooooooooo.'],
      fruit: ['.....o..', '....o...', '.ooo.ooo', 'oooooooo', 'oooooooo', '.oooooo.', '..oooo..'],
      fish: ['...oooo...o', '.ooooooo.oo', 'oo.oooooooo', '.ooooooo.oo', '...oooo...o'],
    }
    const art = picture[what]
    for (const x of [12, 37 - (art[0]!.length >> 1), 74 - 12 - art[0]!.length])
      c.art(x, 12 - (art.length >> 1), art, { o: white(5) })
  },
})

/** Boxes of goods that are not on the shelves yet. */
export const delivery = (): Piece => ({
  name: 'delivery',
  w: 70,
  h: 64,
  footprint: [3, 62, 22],
  spots: [{ does: 'use', x: 80, up: 4, face: 'left', can: ['work'], baseName: 'stock' }],
  draw(c) {
    c.lit(2, 57, 64, 4, ramps.blue, 3)
    for (const x of [6, 56]) c.oval(x, 58, 6, 6, black(3))
    const box = (x: number, y: number, w: number, h: number): void => {
      block(c, x, y, w, 8, h, woodPale, 4)
      c.rect(x + (w >> 1) - 2, y, 4, 8 + (h >> 1), ramps.orange(5))
      c.rect(x + 3, y + 12, 6, 4, white(4))
    }
    box(4, 30, 30, 19)
    box(35, 32, 28, 17)
    box(14, 10, 32, 16)
    c.rect(66, 12, 2, 46, steel(4))
    c.rect(60, 10, 8, 2, steel(4))
  },
})

/** Green vegetables and fruit in black crates. */
export const greens = (): Piece => ({
  name: 'greens',
  w: 104,
  h: 58,
  footprint: [1, 102, 24],
  spots: [
    { does: 'use', x: 30, up: -10, face: 'up', can: ['shop'] },
    { does: 'use', x: 76, up: -10, face: 'up', can: ['shop'] },
  ],
  draw(c) {
    c.rect(3, 44, 98, 13, stone(1.5))
    c.slant(8, 38, [6, 98], [1, 103], black(3))
    for (let row = 0; row < 2; row++)
      for (let i = 0; i < 4; i++) {
        const [x, y] = [5 + i * 24, 8 + row * 18]
        c.rect(x, y, 22, 16, black(1))
        if ((i + row) % 2) foliage(c, x, y - 3, 22, 18, i % 2 ? ramps.leaf : ramps.green, 4, i + row)
        else
          for (let k = 0; k < 6; k++)
            c.stamp(x + 2 + (k % 3) * 7, y + 1 + Math.floor(k / 3) * 6, 6, 6, (b) => {
              const r = ramps[(['orange', 'purple', 'red', 'yellow'] as const)[(i + row * 2) % 4]!]
              b.round(0, 0, 6, 6, 2, r(3.5))
              b.rect(1, 1, 2, 1, r(5))
            })
        c.lit(x - 1, y + 14, 24, 4, black, 4)
        c.rect(x + 7, y + 14, 9, 4, white(4))
      }
  },
})

/** Worn arrows on the floor that show the way in. */
export const arrows = (): Piece => ({
  name: 'arrows',
  w: 40,
  h: 60,
  layer: 'floor',
  bare: true,
  draw(c) {
    for (const y of [4, 32])
      for (let j = 0; j < 14; j++)
        for (let i = -j; i <= j; i++)
          if (j - Math.abs(i) < 7 && chance(i + 20, j + y, 8) > 0.18) c.dot(20 + i, y + j, ramps.green(4.5))
  },
})

/** This morning's catch on ice, and a lobster that is not for sale. */
export const fishCounter = (): Piece => ({
  name: 'fish-counter',
  w: 124,
  h: 62,
  footprint: [1, 122, 28],
  spots: [
    { does: 'use', x: 50, up: 47, face: 'down', can: ['work'], baseName: 'fishmonger' },
    { does: 'use', x: 88, up: -12, face: 'up', can: ['shop', 'order'] },
  ],
  draw(c) {
    block(c, 1, 8, 122, 30, 23, steel, 4.5)
    c.rect(4, 11, 116, 24, (x, y) => (chance(x >> 1, y >> 1, 9) < 0.3 ? glass(5) : white(4)))
    c.rect(3, 42, 118, 15, (x, y) => ramps.blue(y < 47 + [0, 1, 2, 2, 1, 0, -1, -1][(x >> 1) % 8]! ? 5 : 3.5))
    for (let i = 0; i < 8; i++)
      c.stamp(8 + (i % 4) * 21, 14 + (i >> 2) * 11, 17, 7, (b) => {
        const r = [steel, ramps.pink, ramps.teal, ramps.orange][i % 4]!
        b.oval(0, 0, 13, 7, r(4))
        b.rect(3, 4, 8, 2, r(5))
        b.art(12, 0, ['...oo', '.oooo', 'oooo.', 'ooo..', 'oooo.', '.oooo', '...oo'], { o: r(3) })
        b.dot(2, 2, black(0))
      })
    c.stamp(96, 13, 17, 19, (b) => {
      b.round(5, 5, 7, 11, 3, red(3.5))
      for (const x of [0, 12]) b.oval(x, 0, 5, 8, red(4))
      b.slant(15, 4, [7, 10], [4, 13], red(3))
      for (const x of [7, 9]) b.dot(x, 6, black(0))
    })
  },
})

/** Crates on a table, each heaped with one kind of fruit. */
export const marketTable = (...fruits: RampName[]): Piece => ({
  name: `market-table-${fruits.join('-')}`,
  w: fruits.length * 34 + 4,
  h: 56,
  footprint: [1, fruits.length * 34 + 2, 26],
  spots: [{ does: 'use', x: fruits.length * 17, up: -12, face: 'up', can: ['shop'] }],
  draw(c) {
    for (const x of [4, c.w - 9]) c.lit(x, 40, 5, 15, wood, 2.5)
    for (const [i, fruit] of fruits.entries()) {
      const x = 2 + i * 34
      block(c, x, 8, 33, 24, 14, woodPale)
      c.rect(x + 2, 10, 29, 20, ramps[fruit](0.5))
      for (let k = 0; k < 14; k++) {
        const line = k < 4 ? 0 : k < 7 ? 1 : k < 11 ? 2 : 3
        c.stamp(x + 3 + (k - [0, 4, 7, 11][line]!) * 7 + (line % 2) * 3, 7 + line * 5, 6, 6, (b) => {
          b.round(0, 0, 6, 6, 2, ramps[fruit](3.5))
          b.rect(1, 1, 2, 2, ramps[fruit](5))
        })
      }
      c.rect(x, 39, 33, 1, woodPale(1.5))
      c.lit(x + 10, 35, 13, 8, black, 3)
      c.rect(x + 13, 38, 7, 2, white(4))
    }
  },
})
