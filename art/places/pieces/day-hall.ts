// The prison's day hall: home-made weights, books, tomato plants and the visitors' booth.
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'
import { castors, glint, nth, spotInFront, trestle } from './indoor-parts'
import { block, board, books, foliage } from './parts'

const { steel, black, glass, red, blue, navy, orange, wood, leaf, stone, cream } = ramps

export const libraryTrolley = (): Piece => ({
  name: 'library-trolley',
  w: 58,
  h: 56,
  footprint: [2, 54, 14],
  spots: [{ does: 'use', x: 72, up: 2, face: 'down', can: ['read'] }],
  draw(c) {
    castors(c, 5, 47)
    c.rect(4, 14, 50, 34, wood(1))
    for (const y of [22, 45]) {
      books(c, 6, y - 18, 46, 18, y)
      c.lit(2, y, 54, 4, wood, 4)
    }
    for (const x of [2, 53]) c.lit(x, 10, 3, 39, wood, 3.5)
  },
})

/** A barbell made of a pipe and two paint tins full of concrete. */
export const homeMadeWeights = (): Piece => ({
  name: 'home-made-weights',
  w: 84,
  h: 44,
  layer: 'floor',
  spots: [{ does: 'use', x: 42, up: 24, face: 'down', can: ['weights'] }],
  draw(c) {
    block(c, 1, 1, 82, 39, 3, blue, 3)
    c.stamp(16, 31, 52, 2, (b) => b.rect(0, 0, 52, 2, steel(5)))
    for (const x of [8, 64])
      c.stamp(x, 24, 12, 15, (b) => {
        b.round(0, 0, 12, 15, 2, stone(4))
        b.rect(3, 0, 6, 15, red(3.5))
      })
  },
})

export const tomatoTins = (): Piece => ({
  name: 'tomato-tins',
  w: 84,
  h: 62,
  footprint: [2, 80, 16],
  spots: [spotInFront(42, 'work')],
  draw(c) {
    trestle(c, 34, 13, wood, steel)
    for (const [n, high] of [14, 26, 20, 30].entries()) {
      const x = 4 + n * 19
      foliage(c, x, 34 - high, 18, high, leaf, 3, n)
      for (let y = 40 - high; y < 28; y += 7) c.oval(x + 4 + ((y * 3) % 8), y, 4, 4, red(4))
      c.stamp(x + 3, 33, 12, 11, (b) => {
        b.lit(0, 0, 12, 11, steel, 4.5)
        b.rect(0, 3, 12, 5, nth([orange, blue, red], n)(4))
      })
    }
  },
})

/** A pane between two stools, and a telephone on either side of it. */
export const visitingBooth = (): Piece => ({
  name: 'visiting-booth',
  w: 104,
  h: 72,
  footprint: [4, 96, 18],
  sort: 14,
  spots: [
    { does: 'sit', x: 15, up: 11, face: 'right' },
    { does: 'sit', x: 89, up: 11, face: 'left' },
  ],
  draw(c) {
    for (const x of [4, 78]) {
      c.lit(x + 9, 58, 4, 13, steel, 3)
      block(c, x, 51, 22, 7, 3, x > 4 ? orange : blue)
    }
    block(c, 29, 32, 46, 18, 21, navy, 5)
    block(c, 28, 31, 48, 18, 3, cream)
    c.stamp(46, 2, 12, 46, (b) => {
      b.lit(0, 0, 12, 46, steel, 3)
      b.rect(2, 2, 8, 42, glass(4))
      glint(b, 0, 8, 12)
    })
    for (const x of [32, 62])
      c.art(x, 35, ['.oooooooo.', 'oooooooooo', 'ooo....ooo', '....o.....', '...o.o.o..', '......o.o.'], {
        o: x > 32 ? red(3) : black(3),
      })
  },
})

export const bagScanner = (): Piece => ({
  name: 'bag-scanner',
  w: 70,
  h: 62,
  footprint: [1, 68, 20],
  frames: 2,
  loop: 480,
  draw(c, frame) {
    trestle(c, 30, 16, black, steel)
    c.stamp(4 + frame, 28, 16, 14, (b) => board(b, 0, 0, 16, 14, red))
    c.stamp(24, 6, 44, 46, (b) => {
      block(b, 0, 0, 44, 18, 28, cream)
      b.rect(8, 23, 28, 17, navy(2))
      b.art(15, 28, ['.ooo..........', 'o...oooooooooo', 'o...o.....o.oo', '.ooo......o.o.'], {
        o: orange(3 + 2 * frame),
      })
    })
  },
})
