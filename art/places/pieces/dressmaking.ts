// Where clothes are tried on and handed over.
import type { Canvas } from '../../tools/canvas'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { emblem, EMBLEMS, glint, nth, servedAt, sheet, spotInFront } from './indoor-parts'
import { block, board, folds, grain } from './parts'
import { cloth } from './sewing'

const { wood, woodPale, woodDark, white, cream, yellow, red, pink, teal, navy, purple, glass, green, blue, steel } =
  ramps

/** Neck, shoulders and waist of a tailor's dummy: 26 px high, from y down, with x in the middle. */
function bodice(c: Canvas, x: number, y: number, r: Ramp): void {
  c.round(x - 2, y, 4, 4, 1, wood(4))
  c.rect(x - 3, y + 4, 6, 4, cream(3))
  c.round(x - 11, y + 7, 22, 9, 4, r(4))
  c.slant(y + 14, 12, [x - 10, x + 10], [x - 6, x + 6], r(3.5))
  c.slant(y + 13, 13, [x + 6, x + 10], [x + 3, x + 6], r(2.5))
  c.slant(y + 7, 6, [x - 4, x + 4], [x - 1, x + 1], cream(3))
}

export const dressForm = (wears: 'frock' | 'jacket', colour: RampName): Piece => ({
  name: `dress-form/${wears}-${colour}`,
  w: 38,
  h: 70,
  footprint: [8, 22, 10],
  shadow: 'round',
  draw(c) {
    const r = ramps[colour]
    c.lit(17, 36, 4, 29, woodDark, 4)
    c.oval(8, 62, 22, 7, woodDark(4))
    bodice(c, 19, 1, r)
    if (wears === 'frock') {
      c.slant(27, 24, [13, 25], [2, 36], (x, y) => (y % 5 === 1 && (x + y) % 6 === 0 ? white(4) : r(3.5)))
      folds(c, 4, 32, 30, 19, 8)
      c.rect(12, 25, 14, 3, white(4))
      c.rect(2, 50, 34, 2, white(4))
      return
    }
    // An unfinished coat: it has one sleeve, and the basting stitches still show.
    c.lit(10, 22, 18, 18, r, 3.5)
    c.lit(4, 11, 6, 26, r, 3.5)
    for (let y = 16; y < 39; y += 3) for (const x of [13, 24]) c.rect(x, y, 1, 2, white(5))
    for (const x of [15, 21]) c.rect(x, 7, 2, x + 6, (_, y) => yellow(y % 3 ? 4.5 : 2))
  },
})

/** A wedding dress whose hem is still pinned up. */
export const weddingDress = (): Piece => ({
  name: 'wedding-dress',
  w: 84,
  h: 92,
  footprint: [4, 76, 26],
  shadow: 'round',
  frames: 4,
  loop: 420,
  spots: [{ does: 'use', x: -10, up: 10, face: 'right', can: ['work'] }],
  draw(c, frame) {
    c.oval(1, 64, 82, 27, purple(1.5))
    c.oval(1, 59, 82, 26, purple(3.5))
    c.stamp(10, 2, 64, 76, (b) => {
      for (let tier = 3; tier >= 0; tier--) {
        const [half, y] = [14 + tier * 6, 25 + tier * 11]
        b.slant(y, 14, [32 - half + 8, 32 + half - 8], [32 - half, 32 + half], (x, j) =>
          white(j < y + 5 && tier ? 2.5 : x > 28 + half / 2 ? 3 : 4),
        )
        for (let x = 32 - half; x < 30 + half; x += 4) b.oval(x, y + 12, 5, 5, cream(x % 8 ? 5 : 3.5))
      }
      bodice(b, 32, 0, white)
      b.rect(25, 24, 14, 3, pink(4))
      b.art(33, 22, ['oo.oo', 'ooxoo', 'oo.oo', '.o.o.', '.o..o', 'o...o'], { o: pink(4), x: pink(2) })
      for (let x = 6; x < 30; x += 5) b.dot(x, 70, red(3))
    })
    c.art(nth([30, 50, 24, 54], frame), nth([44, 58, 64, 40], frame), ['..o..', '..o..', 'oo.oo', '..o..', '..o..'], {
      o: yellow(4.5),
    })
  },
})

export const threefoldMirror = (): Piece => ({
  name: 'threefold-mirror',
  w: 92,
  h: 90,
  footprint: [1, 90, 14],
  spots: [spotInFront(46, 'shop')],
  draw(c) {
    for (const [x, y, w] of [
      [2, 12, 24],
      [66, 12, 24],
      [27, 2, 38],
    ] as const)
      c.stamp(x, y, w, w > 30 ? 80 : 76, (b) => {
        b.round(0, 0, w, 100, 11, yellow(3.5))
        b.round(1, 1, w - 3, 100, 10, yellow(4.5))
        b.round(3, 3, w - 6, 100, 9, (_, j) => glass(j > 54 ? 2.5 : 3.5))
        glint(b, 5, 16, w - 6)
        b.lit(0, b.h - 6, w, 6, yellow, 3)
      })
  },
})

/** A fitting booth with somebody's shoes in it. */
export const fittingBooth = (): Piece => ({
  name: 'fitting-booth',
  w: 68,
  h: 104,
  footprint: [1, 66, 24],
  frames: 2,
  loop: 900,
  draw(c, frame) {
    block(c, 1, 1, 66, 12, 90, woodDark, 5)
    c.rect(5, 18, 58, 85, (_, y) => (y > 84 ? woodPale(2) : purple(1)))
    for (const x of [24, 33]) c.round(x, 94, 7, 6, 2, red(4))
    c.stamp(5, 19, 58, 70, (b) => {
      b.slant(0, 70, [0, 54], [0, 46 + frame * 3], teal(3.5))
      folds(b, 0, 0, 54, 70, 8)
      b.rect(0, 65, 46 + frame * 3, 2, yellow(4))
    })
    c.lit(3, 16, 62, 3, yellow, 4)
    c.stamp(40, 12, 14, 26, (b) => cloth(b, 0, 0, 14, 26, 0))
  },
})

/** Pencil sketches of clothes, each with a scrap of cloth pinned to it. */
export const sketches = (): Piece => ({
  name: 'sketches',
  w: 84,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 82, 40, wood, 3.5)
    c.rect(4, 4, 76, 34, woodPale(3))
    for (const [n, r] of [red, teal, purple].entries()) {
      const [x, y] = [7 + n * 24, 6 + (n % 2) * 3]
      c.stamp(x, y, 19, 26, (b) => {
        b.rect(0, 0, 19, 26, cream(5))
        b.oval(7, 2, 5, 5, woodPale(4))
        b.slant(7, 6, [5, 14], [8, 11], r(3))
        b.slant(13, 6 + n * 2, [8, 11], [3 + n, 16 - n], r(4))
      })
      cloth(c, x + 14, y + 19, 8, 8, nth([4, 1, 5], n))
    }
  },
})

/** Finished clothes on a rail, each with a ticket. */
export const finishedOrders = (): Piece => ({
  name: 'finished-orders',
  w: 112,
  h: 72,
  footprint: [3, 106, 12],
  spots: [spotInFront(56, 'shop')],
  draw(c) {
    for (const x of [3, 106]) c.lit(x, 3, 3, 68, yellow, 3)
    c.lit(3, 3, 106, 3, yellow, 3.5)
    c.lit(3, 65, 106, 3, yellow, 2.5)
    for (const [n, r] of [navy, pink, green, red, blue].entries()) {
      const long = nth([34, 48, 38, 50, 32], n)
      c.rect(18 + n * 19, 5, 1, 5, steel(5))
      c.stamp(8 + n * 19, 10, 21, long, (b) => {
        b.slant(0, 5, [7, 14], [0, 21], r(4.5))
        b.slant(5, 12, [1, 20], n % 2 ? [6, 15] : [1, 20], r(3.5))
        b.slant(17, long - 17, n % 2 ? [6, 15] : [1, 20], [0, 21], r(3.5))
        folds(b, 0, 18, 21, long - 18, 7)
        b.slant(0, 7, [7, 14], [10, 11], white(4))
        b.rect(14, 6, 4, 6, cream(5))
      })
    }
  },
})

export const tailorsCounter = (): Piece => ({
  name: 'tailors-counter',
  w: 132,
  h: 66,
  footprint: [1, 130, 28],
  spots: servedAt(66, 'checkout', 'work'),
  draw(c) {
    block(c, 2, 22, 128, 18, 25, teal, 3.5)
    for (let x = 6; x < 120; x += 41) board(c, x, 44, 38, 17, teal, 3)
    for (const x of [21, 103]) emblem(c, x, 49, EMBLEMS.scissors, yellow(4.5))
    block(c, 1, 20, 130, 18, 3, wood)
    grain(c, 2, 21, 128, 16)
    c.rect(8, 35, 116, 2, (x) => yellow(x % 4 ? 4.5 : 2))
    for (const [x, y, r] of [
      [7, 19, cream],
      [10, 9, pink],
    ] as const)
      c.stamp(x, y, 26, 13, (b) => {
        block(b, 0, 0, 26, 7, 6, r, 4.5)
        b.rect(12, 0, 2, 13, red(3))
      })
    sheet(c, 39, 24, 13, 9)
    c.stamp(98, 5, 26, 27, (b) => {
      b.lit(5, 0, 16, 8, yellow, 3)
      b.rect(8, 2, 10, 4, cream(5))
      b.slant(8, 12, [3, 23], [0, 26], (x, y) => (x % 4 === 1 && y % 3 === 1 ? white(5) : yellow(3)))
      board(b, 0, 20, 26, 7, woodDark, 4)
    })
  },
})

/** A mat woven from rags. It marks where a sewing machine belongs. */
export const ragMat = (salt: number): Piece => ({
  name: 'rag-mat',
  w: 104,
  h: 58,
  layer: 'floor',
  bare: true,
  draw(c) {
    const rags = [cream, nth([pink, teal, purple], salt), cream, nth([yellow, blue, pink], salt)]
    c.rect(0, 1, 104, 56, (_, y) => (y % 2 ? cream(4) : 0))
    c.rect(3, 0, 98, 58, (x, y) => nth(rags, Math.floor((x - 3) / 11))(y === 57 ? 1.5 : (x + y) % 3 ? 3.5 : 3))
  },
})
