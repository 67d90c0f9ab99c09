// Where patients arrive and wait.
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { castors, emblem, EMBLEMS, figures, mug, nth, servedAt, sheet } from './indoor-parts'
import { block, cushion, folds } from './parts'

/**
 * The furniture below is built from the floor up: legs or body first, then the top, then the
 * things lying on it. A second shape in a darker tone, drawn a few rows lower and before the top,
 * gives a round surface its thickness.
 */
const { white, cream, steel, black, yellow, red, blue, green, pink, teal, orange, wood, woodPale } = ramps

export const admissions = (): Piece => ({
  name: 'admissions',
  w: 164,
  h: 66,
  footprint: [1, 162, 28],
  frames: 2,
  loop: 500,
  spots: [
    ...servedAt(112, 'work', 'checkout'),
    { does: 'use', x: 54, up: 36, face: 'down', can: ['work'], baseName: 'counter' },
  ],
  // The front starts at row 32, well under the counter top, so no gap shows along the curved edge.
  // The yellow marks appear only in frame 1, when the red shape at the right is one pixel higher.
  draw(c, frame) {
    c.round(2, 32, 160, 33, 9, (x) => white(x > 150 || x % 32 === 0 ? 2 : 3))
    c.rect(2, 54, 160, 4, teal(4))
    c.round(1, 23, 162, 21, 9, teal(2))
    c.round(1, 21, 162, 20, 9, teal(4.5))
    c.oval(14, 44, 20, 20, teal(3))
    emblem(c, 17, 47, EMBLEMS.cross, white(5), 2)
    c.stamp(72, 12, 24, 21, (b) => {
      b.lit(0, 0, 24, 17, white, 3)
      b.lit(9, 8, 6, 13, steel, 4)
    })
    for (const [n, r] of [blue, yellow, pink, green].entries())
      c.stamp(11 + n * 6, 17, 5, 16, (b) => b.lit(0, 0, 5, 16, r, 4))
    c.stamp(136, 23 - frame, 18, 12, (b) => {
      b.slant(4, 8, [4, 14], [1, 17], red(3.5))
      b.round(0, 0, 18, 4, 1, red(4.5))
      b.oval(7, 6, 5, 5, white(4))
    })
    if (frame) for (const x of [133, 144, 155]) c.rect(x, x === 144 ? 15 : 18, 2, 3, yellow(5))
  },
})

/** Three seats on a beam. `left` is what somebody has left on the middle one. */
export const waitingSeats = (colour: RampName, left: 'coat' | 'paper' | 'bear'): Piece => ({
  name: `waiting-seats/${colour}-${left}`,
  w: 104,
  h: 46,
  footprint: [2, 100, 18],
  sort: 16,
  spots: [
    { does: 'sit', x: 19, up: 12, face: 'right' },
    { does: 'sit', x: 85, up: 12, face: 'left' },
  ],
  // The two places to sit are the middles of the outer seats, x 19 and 85. The middle seat offers
  // none because the coat, paper or bear lies there.
  draw(c) {
    for (const x of [10, 90]) c.lit(x, 34, 4, 11, steel, 4)
    c.lit(2, 34, 100, 3, steel, 3)
    for (const x of [4, 37, 70]) {
      c.stamp(x + 1, 3, 28, 18, (b) => cushion(b, 0, 0, 28, 18, ramps[colour], 3.5))
      c.stamp(x, 21, 30, 13, (b) => cushion(b, 0, 0, 30, 13, ramps[colour], 4.5))
    }
    if (left === 'paper') sheet(c, 43, 20, 17, 11)
    if (left === 'coat')
      c.stamp(42, 2, 20, 28, (b) => {
        b.round(0, 0, 20, 28, 4, red(3.5))
        folds(b, 0, 5, 20, 23, 7)
        b.slant(0, 6, [4, 16], [9, 11], cream(4))
      })
    if (left === 'bear')
      c.stamp(43, 8, 18, 23, (b) => {
        // Ears, arms and feet go first so that body and head overlap them and only their outer
        // parts show.
        for (const [x, y] of [
          [2, 0],
          [11, 0],
          [0, 12],
          [13, 12],
          [1, 18],
          [12, 18],
        ] as const)
          b.oval(x, y, 5, 5, wood(3))
        b.oval(3, 10, 12, 12, wood(4))
        b.oval(3, 1, 12, 11, wood(4.5))
        b.rect(3, 3, 12, 2, white(5))
        for (const [x, y] of [
          [6, 6],
          [11, 6],
          [8, 8],
          [9, 8],
        ] as const)
          b.dot(x, y, black(1))
      })
  },
})

/** A screen that shows which number is served, and the machine that gives out numbers. */
export const numberCaller = (): Piece => ({
  name: 'number-caller',
  w: 38,
  h: 76,
  footprint: [8, 22, 10],
  shadow: 'round',
  frames: 2,
  loop: 800,
  draw(c, frame) {
    c.oval(8, 68, 22, 7, steel(3))
    c.lit(17, 22, 4, 48, steel, 4)
    block(c, 1, 1, 36, 4, 20, white)
    c.rect(4, 7, 30, 15, black(1))
    // The number itself stays the same; it only dims in frame 1.
    figures(c, 8, 10, '041', red(frame ? 3 : 5), 2)
    c.oval(11, 36, 16, 16, red(3.5))
    c.oval(14, 38, 6, 5, red(5))
    c.rect(16, 50, 6, 8, cream(5))
  },
})

export const stretcher = (): Piece => ({
  name: 'stretcher',
  w: 100,
  h: 52,
  footprint: [4, 92, 20],
  draw(c) {
    castors(c, 14, 80)
    // Three lines side by side, each half a tone darker, make one thick bar of the crossed legs.
    // The frame drawn afterwards covers their upper ends.
    for (const d of [0, 1, 2]) {
      c.line(16 + d, 45, 80 + d, 27, yellow(4 - d / 2))
      c.line(80 + d, 45, 16 + d, 27, yellow(4 - d / 2))
    }
    c.lit(1, 24, 98, 4, yellow, 4)
    cushion(c, 5, 5, 90, 21, orange)
    c.stamp(9, 6, 16, 15, (b) => cushion(b, 0, 0, 16, 15, white))
    // Rows 13 to 16 of each strap are white, like a buckle.
    for (const x of [38, 58]) c.rect(x, 5, 3, 21, (_, y) => (y > 12 && y < 17 ? white(4) : black(3)))
    c.stamp(70, 6, 20, 15, (b) => cushion(b, 0, 0, 20, 15, blue))
  },
})

export const playMat = (): Piece => ({
  name: 'play-mat',
  w: 146,
  h: 98,
  layer: 'floor',
  draw(c) {
    for (let n = 0; n < 24; n++) {
      const [x, y] = [1 + (n % 6) * 24, 1 + Math.floor(n / 6) * 24]
      // Adding the row number moves the colours along by one in each row. A tile is then one
      // colour on from its left neighbour and two on from the one above, so tiles that share an
      // edge differ.
      const r = nth([yellow, blue, pink, green, orange], n + Math.floor(n / 6))
      c.rect(x, y, 24, 24, r(4.5))
      // The tab lies on the neighbour to the left, which is already painted because tiles go left
      // to right and top to bottom. The first column has no neighbour there, and the first row
      // none above, so they skip their tabs.
      if (n % 6) c.rect(x - 3, y + 9, 3, 6, r(4.5))
      if (n > 5) c.rect(x + 9, y - 3, 6, 3, r(4.5))
      // Tiles 2, 7, 12, 17 and 22 carry the figures 1 to 5.
      if (n % 5 === 2) figures(c, x + 8, y + 6, String(1 + (n - 2) / 5), r(3), 2)
    }
  },
})

export const toyAmbulance = (): Piece => ({
  name: 'toy-ambulance',
  w: 46,
  h: 34,
  footprint: [2, 42, 12],
  frames: 2,
  loop: 400,
  draw(c, frame) {
    block(c, 2, 5, 28, 7, 16, white, 4.5)
    block(c, 30, 11, 14, 4, 13, white, 4.5)
    c.rect(33, 16, 8, 5, ramps.glass(3))
    c.rect(2, 23, 42, 2, red(4))
    emblem(c, 12, 14, EMBLEMS.cross, teal(3))
    // The lamp switches between red and blue with each frame.
    c.lit(22, 2, 6, 5, frame ? blue : red, 4)
    castors(c, 8, 32)
  },
})

export const toyBricks = (): Piece => ({
  name: 'toy-bricks',
  w: 40,
  h: 36,
  footprint: [2, 24, 8],
  draw(c) {
    // Bricks are 11 high but stacked 9 apart, so each upper one, drawn later, overlaps the one
    // below by two rows. The last brick lies loose at x 29, beyond the footprint that ends at 26.
    for (const [n, [x, y]] of (
      [
        [3, 22],
        [14, 22],
        [8, 13],
        [9, 4],
        [29, 23],
      ] as const
    ).entries())
      c.stamp(x, y, 9, 11, (b) => block(b, 0, 0, 9, 4, 7, nth([red, blue, yellow, green, pink], n), 4.5))
  },
})

export const magazineTable = (): Piece => ({
  name: 'magazine-table',
  w: 44,
  h: 38,
  footprint: [3, 38, 16],
  shadow: 'round',
  // The legs reach up behind the table top, which is drawn over them.
  draw(c) {
    for (const x of [8, 33]) c.lit(x, 20, 3, 17, wood, 3)
    c.oval(1, 5, 42, 22, woodPale(2.5))
    c.oval(1, 2, 42, 22, woodPale(4.5))
    sheet(c, 8, 6, 11, 13, pink)
    sheet(c, 16, 8, 11, 12, teal)
    mug(c, 30, 8, white)
  },
})
