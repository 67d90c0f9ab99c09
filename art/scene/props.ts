/** Things that stand or move in any street: the market stall, the basketball, the plates of a barbell. */
import { ITEMS } from '../icons/drawings/items'
import { sketch } from '../icons/sketch'
import { Canvas } from '../tools/canvas'
import { ramps, type RampName } from '../tools/palette'
import { pixels, rows } from '../tools/pixels'
import { block, knob } from '../places/pieces/parts'

const { wood, woodPale, cream, white, steel, black, orange, yellow, red, leaf } = ramps

const BALL = `
....4413....
..44551333..
.1455413331.
.4154413312.
444144131322
344143131322
111111111111
333133131221
333133121221
.3133212211.
..33221221..
....2211....
`

/** The ball alone: the scene draws its shadow. */
export function basketball(): Canvas {
  const c = new Canvas(14, 14)
  c.draw(pixels(rows(BALL), orange), 1, 1)
  c.outline()
  return c
}

/** The plates at both ends of a bar that somebody lifts, seen edge on. */
export function weightPlates(): Canvas {
  const c = new Canvas(32, 32)
  for (const [x, inner] of [
    [1, 5],
    [27, 25],
  ] as const) {
    c.round(x, 7, 4, 18, 1, red(3))
    c.rect(x, 8, 1, 16, red(5))
    c.rect(x + 3, 8, 1, 16, red(1.5))
    c.rect(x, 15, 4, 2, steel(4))
    c.round(inner, 10, 2, 12, 1, black(4))
    c.rect(inner, 15, 2, 2, steel(3))
  }
  c.outline()
  return c
}

function crate(c: Canvas, x: number, y: number, goods: RampName, salt: number): void {
  c.stamp(x, y, 22, 17, (b) => {
    b.rect(0, 2, 22, 15, woodPale(3))
    b.rect(2, 3, 18, 8, woodPale(0.5))
    for (const [row, at] of [0, 4].entries())
      for (let i = 0; i < 4 - row; i++)
        b.stamp(2 + row * 2 + i * 5, at, 5, 5, (f) => {
          f.round(0, 0, 5, 5, 2, ramps[goods](3.5))
          f.rect(1, 1, 2, 1, ramps[goods](5))
          if ((i + salt) % 3 === 0) f.dot(3, 0, leaf(5))
        })
    b.lit(0, 10, 22, 7, woodPale, 3.5)
    b.rect(1, 13, 20, 1, woodPale(1.5))
  })
}

/**
 * A trader's cloth on the pavement. People walk over its picture, so everything on it is low, and the middle of its
 * upper half is free for the seller.
 */
export function streetStall(): Canvas {
  const c = new Canvas(96, 80)
  // The cloth: woven stripes and a fringe at both ends.
  c.rect(3, 14, 90, 62, ramps.teal(3))
  c.rect(3, 14, 1, 62, ramps.teal(4.5))
  c.rect(92, 14, 1, 62, ramps.teal(1.5))
  for (const y of [17, 70]) {
    c.rect(3, y, 90, 3, cream(3.5))
    c.rect(3, y + (y < 40 ? 4 : -2), 90, 1, orange(4))
  }
  for (let y = 26; y < 66; y += 8)
    for (let x = 10 + (y % 16 ? 6 : 0); x < 86; x += 12) c.art(x, y, [' o ', 'ooo', ' o '], { o: ramps.teal(4) })
  for (let x = 4; x < 92; x += 3) for (const y of [12, 76]) c.rect(x, y, 1, 2, cream(3))
  c.outline()
  const shadow = (x: number, y: number, w: number): void => c.shift(x + 2, y - 2, w, 4, -1)
  for (const [x, y, w] of [
    [9, 37, 24],
    [7, 59, 24],
    [31, 67, 24],
    [38, 43, 22],
    [40, 29, 16],
    [67, 40, 21],
    [58, 65, 18],
    [77, 63, 13],
  ] as const)
    shadow(x, y, w)

  // A cushion for the seller.
  c.stamp(38, 33, 20, 11, (b) => {
    b.round(0, 0, 20, 11, 4, red(2.5))
    b.round(0, 0, 20, 9, 4, red(3.5))
    b.rect(4, 1, 11, 1, red(5))
    b.rect(9, 4, 2, 2, yellow(4))
  })
  crate(c, 9, 20, 'orange', 1)
  crate(c, 7, 42, 'red', 2)
  crate(c, 30, 50, 'green', 0)
  // Second-hand books, a teddy bear and a lamp.
  c.stamp(67, 24, 19, 16, (b) => {
    const books = [
      ['navy', 0, 19],
      ['cream', 2, 16],
      ['purple', 1, 17],
      ['yellow', 4, 13],
    ] as const
    for (const [i, [name, x, w]] of books.entries()) {
      b.rect(x, 12 - i * 4, w, 4, ramps[name](3))
      b.rect(x, 12 - i * 4, w, 1, ramps[name](4.5))
      b.rect(x + w - 3, 13 - i * 4, 2, 2, white(4))
    }
  })
  c.draw(sketch(ITEMS.collectible, 20, 32), 56, 46)
  c.stamp(77, 44, 12, 20, (b) => {
    b.rect(5, 9, 2, 8, yellow(3))
    b.oval(2, 16, 8, 4, yellow(3))
    b.slant(0, 10, [3, 9], [0, 12], ramps.pink(3.5))
    b.slant(1, 8, [4, 5], [2, 3], ramps.pink(5))
    b.slant(1, 8, [8, 9], [9, 11], ramps.pink(2.5))
  })
  c.stamp(40, 20, 14, 9, (b) => {
    block(b, 0, 0, 14, 4, 5, steel, 4)
    knob(b, 6, 5, yellow)
  })
  // A board with the prices.
  c.stamp(76, 66, 15, 11, (b) => {
    b.rect(0, 0, 15, 11, wood(3.5))
    b.rect(1, 1, 13, 9, black(2))
    b.rect(3, 3, 6, 1, white(4))
    b.rect(3, 5, 8, 1, yellow(4))
    b.rect(3, 7, 5, 1, white(4))
  })
  return c
}
