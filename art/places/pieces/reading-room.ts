// Where books are read: at long tables, by the fire, and in a tent.
import { ramps, type RampName } from '../../tools/palette'
import { bricks } from '../materials'
import type { Canvas } from '../../tools/canvas'
import type { Piece } from '../place'
import { block, board, mirrored } from './parts'
import { arch, flames } from './shop-parts'
import { readingLamp } from './stacks'

const { wood, woodDark, woodPale, yellow, cream, white, green, red, black, plaza, blue } = ramps

function openBook(c: Canvas, x: number, y: number, cover: RampName): void {
  c.stamp(x, y, 20, 12, (b) => {
    b.rect(0, 1, 20, 11, ramps[cover](3))
    for (const left of [1, 10])
      b.rect(left, 0, 9, 10, (i, j) => cream(j % 2 && i > left && i < left + 7 ? 1.5 : left > 1 ? 3.5 : 5))
  })
}

/** A reading table with green leather, two lamps, and a student's notes. */
export const readingTable = (cover: RampName): Piece => ({
  name: `reading-table-${cover}`,
  w: 148,
  h: 66,
  footprint: [2, 144, 34],
  glow: 250,
  draw(c) {
    for (const x of [6, 135]) c.lit(x, 50, 7, 15, woodDark, 4)
    block(c, 1, 10, 146, 38, 6, wood, 3.5)
    c.rect(6, 14, 136, 29, yellow(2.5))
    c.rect(7, 15, 134, 27, green(1.5))
    for (const x of [38, 88]) {
      c.oval(x - 10, 18, 42, 20, green(2.5))
      readingLamp(c, x, 5)
    }
    openBook(c, 11, 24, cover)
    openBook(c, 116, 26, 'navy')
    if (cover === 'red') {
      for (const i of [0, 1, 2])
        c.stamp(60 + i * 7, 27 + (i % 2) * 3, 11, 12, (b) =>
          b.rect(0, 0, 11, 12, (x, y) => (y % 3 === 2 && x > 1 && x < 9 ? blue(4) : white(4))),
        )
      c.line(88, 38, 98, 35, yellow(5))
    } else {
      openBook(c, 64, 29, 'roof')
      c.art(96, 34, ['.ooo...ooo.', 'oggoooooggo', '.ooo...ooo.'], { o: yellow(5), g: ramps.glass(5) })
    }
  },
})

/** A burning fireplace with two candles and a portrait. */
export const fireplace = (): Piece => ({
  name: 'fireplace',
  w: 104,
  h: 112,
  footprint: [2, 100, 24],
  glow: 250,
  frames: 4,
  loop: 190,
  draw(c, frame) {
    c.rect(10, 1, 84, 50, bricks(ramps.brick, 2.5))
    c.stamp(32, 6, 40, 32, (b) => {
      b.lit(0, 0, 40, 32, yellow, 3)
      b.rect(3, 3, 34, 26, ramps.teal(1))
      b.round(10, 20, 20, 12, 4, black(3))
      b.oval(12, 6, 16, 12, white(2.5))
      b.oval(15, 8, 10, 12, woodPale(5))
      b.art(16, 12, ['oo..oo', '', '', '', 'wwwwww', 'wwwwww', '.wwww.', '..ww..'], { o: black(3), w: white(4) })
      b.lit(0, 29, 40, 3, yellow, 2.5)
    })
    c.rect(6, 50, 92, 52, (x, y) => plaza(y % 10 === 0 || (x + (Math.floor(y / 10) % 2) * 8) % 16 === 0 ? 1.5 : 3))
    arch(c, 22, 60, 60, 42, plaza(4.5))
    arch(c, 26, 64, 52, 38, (_, y) => (y < 82 ? black(1) : red(0)))
    flames(c, 38, 98, 5, 27, frame)
    for (const x of [33, 52]) c.lit(x, 96, 19, 5, woodDark, 3)
    block(c, 2, 101, 100, 6, 4, plaza, 3)
    block(c, 1, 43, 102, 6, 4, woodDark, 5)
    for (const x of [16, 85]) {
      c.lit(x, 32, 3, 10, cream, 4)
      c.rect(x - 2, 42, 7, 4, yellow(4))
      c.rect(x + (frame % 2), 28, 2, 4, yellow(5))
    }
  },
})

/** A tall clock with a swinging pendulum. */
export const longcaseClock = (): Piece => ({
  name: 'longcase-clock',
  w: 32,
  h: 96,
  footprint: [2, 28, 14],
  frames: 4,
  loop: 450,
  draw(c, frame) {
    c.lit(5, 30, 22, 48, wood, 2.5)
    block(c, 2, 74, 28, 3, 18, wood, 3.5)
    board(c, 7, 80, 18, 11, wood, 2.5)
    arch(c, 2, 1, 28, 31, wood(3))
    c.oval(5, 6, 22, 22, yellow(3.5))
    c.oval(7, 8, 18, 18, cream(5))
    c.rect(16, 10, 1, 8, black(2))
    c.line(16, 17, 11, 20, black(2))
    arch(c, 8, 35, 16, 37, woodDark(0.5))
    const x = 16 + [0, 3, 0, -3][frame]!
    c.line(16, 36, x, 62, yellow(3))
    c.oval(x - 4, 60, 8, 8, yellow(5))
  },
})

/** A small round table with a teapot and a cup. */
export const teaTable = (): Piece => ({
  name: 'tea-table',
  w: 42,
  h: 44,
  footprint: [6, 30, 12],
  shadow: 'round',
  draw(c) {
    for (const x of [8, 30]) c.slant(32, 11, [19, 23], [x, x + 4], woodDark(4))
    c.lit(19, 24, 4, 14, woodDark, 4)
    c.oval(1, 9, 40, 19, wood(2))
    c.oval(1, 7, 40, 18, wood(4.5))
    c.stamp(7, 3, 17, 13, (b) => {
      b.oval(3, 2, 12, 11, white(4))
      b.line(0, 4, 3, 8, white(3))
      b.rect(15, 5, 2, 5, white(3))
      b.rect(7, 0, 4, 2, blue(4))
      b.rect(4, 7, 10, 2, blue(4))
    })
    c.stamp(28, 13, 6, 5, (b) => {
      b.lit(0, 0, 6, 5, white, 3.5)
      b.rect(1, 1, 4, 1, wood(2))
    })
  },
})

/** A tent for children, with a bear in it. */
export const storyTent = (): Piece => ({
  name: 'story-tent',
  w: 84,
  h: 92,
  footprint: [3, 78, 26],
  glow: 130,
  draw(c) {
    for (const x of [34, 49]) c.line(x, 1, 83 - x, 26, woodPale(4))
    c.slant(14, 77, [38, 46], [1, 83], (x, y) => {
      const band = y + Math.abs((x % 8) - 4)
      return (band > 26 && band < 34 ? red : band > 76 && band < 84 ? ramps.teal : cream)(
        x > 42 + (y - 14) / 5 ? 2.5 : 4,
      )
    })
    c.slant(40, 51, [41, 43], [19, 65], cream(5))
    c.slant(44, 47, [41, 43], [24, 60], (_, y) => ramps.orange(y < 70 ? 0.5 : 1.5))
    c.stamp(32, 66, 20, 24, (b) => {
      for (const x of [2, 13]) b.oval(x, 0, 6, 6, woodPale(3))
      b.oval(3, 2, 15, 12, woodPale(4))
      b.oval(1, 12, 19, 14, woodPale(3))
      b.art(7, 6, ['o.....o', '..www..', '..wow..'], { o: black(1), w: cream(4) })
      b.lit(4, 15, 13, 8, blue, 4)
      b.rect(10, 15, 1, 8, blue(1))
    })
  },
})

/** A carpet with a bookworm. Each segment of its body has a different colour. */
export const bookwormRug = (): Piece => ({
  name: 'bookworm-rug',
  w: 232,
  h: 132,
  layer: 'floor',
  draw(c) {
    c.round(1, 1, 230, 130, 30, yellow(4))
    c.round(5, 4, 222, 123, 27, (x, y) => ramps.plasterBlue((x + y * 2) % 4 ? 4 : 3.5))
    const rings: RampName[] = ['purple', 'blue', 'teal', 'yellow', 'orange', 'pink', 'red', 'green']
    for (const [i, name] of rings.entries()) {
      const [x, y] = [34 + i * 19, 84 + [8, 2, -4, -2, 5, 8, 2, -10][i]!]
      c.oval(x, y, 28, 24, ramps[name](3))
      c.oval(x + 1, y + 1, 26, 21, ramps[name](4.5))
    }
    for (const x of [171, 182]) {
      c.oval(x, 78, 9, 9, black(3))
      c.oval(x + 1, 79, 7, 7, white(4))
      c.rect(x + 4, 82, 2, 2, black(2))
      c.rect(x + 4, 68, 1, 7, green(2))
    }
    c.art(177, 90, ['o.....o', '.ooooo.'], { o: green(0) })
  },
})

/** A low shelf for children: the picture books show their covers. */
export const pictureBooks = (): Piece => ({
  name: 'picture-books',
  w: 76,
  h: 48,
  footprint: [1, 74, 16],
  draw(c) {
    block(c, 1, 6, 74, 6, 35, woodPale)
    const covers: RampName[] = ['red', 'blue', 'yellow', 'green', 'teal', 'orange', 'purple', 'pink']
    for (const [i, name] of covers.entries())
      c.stamp(6 + (i % 4) * 17, 3 + (i >> 2) * 19, 13, 16, (b) => {
        b.lit(0, 0, 13, 16, ramps[name], 3.5)
        b.rect(3, 2, 8, 1, white(4))
        b.round(3, 5, 7, 7, (i % 3) + 1, ramps[covers[(i + 2) % 8]!](5))
      })
    for (const y of [17, 36]) c.lit(1, y, 74, 4, woodPale, 4)
  },
})

/** A seat for children in the shape of a toadstool. */
export const toadstoolSeat = (face: 'left' | 'right'): Piece => ({
  name: 'toadstool-seat',
  w: 32,
  h: 28,
  footprint: [4, 24, 12],
  shadow: 'round',
  sort: 14,
  spots: [{ does: 'sit', x: 16, up: 11, face, can: ['read', 'rest'] }],
  draw(c) {
    c.round(9, 12, 14, 15, 3, cream(3.5))
    c.oval(1, 4, 30, 14, red(2))
    c.oval(1, 1, 30, 15, red(4))
    for (const x of [5, 13, 22]) c.oval(x, 4 + (x % 2) * 3 + (x % 3), 5, 4, white(4))
  },
})

/** A rack of newspapers on wooden rods. */
export const paperRack = (): Piece => ({
  name: 'paper-rack',
  w: 52,
  h: 64,
  footprint: [2, 48, 12],
  spots: [{ does: 'use', x: 66, up: 0, face: 'down', can: ['read'] }],
  draw(c) {
    for (const flip of [false, true]) mirrored(c, flip, (d) => d.slant(1, 62, [6, 10], [2, 6], woodDark(4.5)))
    for (const [i, y] of [6, 20, 34].entries()) {
      c.stamp(11, y + 1, 30, 22, (b) => {
        b.rect(0, 0, 30, 22, (x, j) =>
          j > 7 && j % 2 && x % 10 > 1 ? white(1.5) : i === 1 ? ramps.pink(5) : white(3.5),
        )
        b.rect(3, 4, 24, 2, black(3))
        b.rect(19, 9, 9, 9, (x, j) => ((Math.floor((x - 1) / 3) + Math.floor(j / 3)) % 2 ? black(4) : white(5)))
      })
      c.lit(3, y, 46, 2, woodPale, 4)
    }
  },
})
