// Prison cells, and what the inmates have put in them.
import type { Canvas } from '../../tools/canvas'
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'
import { figures, mug, nth, spotInFront, trestle } from './indoor-parts'
import { block, books, cushion, foliage } from './parts'

const { white, cream, steel, black, glass, yellow, red, blue, navy, green, pink, orange, wood, soil, stone, teal } =
  ramps

/**
 * Shared by the fixed cell front and the sliding door. Under 7 px of width there is no room for a
 * bar, and just the rails are drawn.
 */
function bars(c: Canvas, w: number): void {
  // Bars are counted from the right edge, not the left. When the door gets narrower, they
  // therefore keep their distance to its moving edge and appear to slide along with it. The
  // callback receives canvas columns, so `i - x` is 0, 1 or 2 within a bar: light, middle, dark.
  for (let x = w - 7; x >= 0; x -= 10) c.rect(x, 2, 3, 66, (i) => nth([steel(5), steel(2.5), steel(0)], i - x))
  for (const [y, h] of [
    [0, 6],
    [44, 4],
    [66, 6],
  ] as const) {
    // The lit rail is 1 px lower than this dark one, which leaves a dark line beneath it. Rails
    // follow the bars, so they pass in front.
    c.rect(0, y, w, h, navy(1))
    c.lit(0, y, w, h - 1, navy, 4)
  }
}

/** The front of a cell, to one side of its door. */
export const cellBars = (w: number, number = 0): Piece => ({
  name: `cell-bars-${w}-${number}`,
  w,
  h: 72,
  footprint: [0, w, 12],
  bare: true,
  draw(c) {
    bars(c, w)
    for (const x of [0, w - 4]) c.lit(x, 0, 4, 72, navy, 3.5)
    // 0 stands for "no number plate", so a cell cannot be labelled 0.
    if (!number) return
    c.stamp(w - 24, 2, 16, 14, (b) => {
      b.lit(0, 0, 16, 14, yellow, 4)
      figures(b, 5, 2, String(number), black(2), 2)
    })
  },
})

/** A barred door that slides aside. */
export const cellDoor = (): Piece => ({
  name: 'cell-door',
  w: 40,
  h: 72,
  frames: 4,
  bare: true,
  states: { opening: [1, 2, 3], closing: [2, 1, 0] },
  // Frame 0 is shut and frame 3 is open. The visible widths are 40, 28, 16 and 4 px, and the
  // opening and closing states walk through them in opposite directions.
  draw(c, frame) {
    const w = 40 - frame * 12
    bars(c, w)
    // This rail keeps the full 40 px in every frame, so it stays in place as the track while the
    // door moves.
    c.lit(0, 0, 40, 5, navy, 4)
    c.lit(w - 3, 5, 3, 66, orange, 3.5)
    // Lock and keyhole are placed from the moving edge. With the door open they start at x -9 and
    // x -4, so the keyhole is entirely off the canvas and a 4 px strip of the lock remains.
    c.lit(w - 13, 36, 13, 15, orange, 3.5)
    c.art(w - 8, 40, ['ooo', 'ooo', '.o.', '.o.', '.o.'], { o: black(1) })
  },
})

/**
 * Painted twice, at the same coordinates: flat as part of the bed, and with a bulge as the overlay
 * for a sleeper. Change the shape here and both stay aligned.
 */
function stripedBlanket(c: Canvas, isSleptIn: boolean): void {
  c.round(4, 42, 36, 48, 2, (_, y) => (y % 10 < 5 ? orange(3.5) : cream(3.5)))
  c.shift(4, 82, 36, 8, -1)
  c.lit(4, 41, 36, 6, white, 3)
  if (isSleptIn) {
    // A lighter band on the left and a darker one on the right turn the flat stripes into the
    // shape of a body.
    c.shift(14, 50, 11, 28, 0.5)
    c.shift(30, 50, 3, 28, -1)
  }
  // The foot rail belongs to this function so that the overlay has it too; otherwise the raised
  // blanket would cover the rail.
  for (const x of [1, 40]) c.lit(x, 80, 3, 21, steel, 2.5)
  for (const y of [84, 93]) c.lit(1, y, 42, 3, steel, 2.5)
}

/**
 * The overlay has the bed's width and height and is attached at offset 0, 0, so its blanket lands
 * exactly on the one painted below. The sleeping spot asks for a 'whole' blanket.
 */
export function cellBed(): Piece {
  const blanket: Piece = {
    name: 'cell-blanket',
    w: 44,
    h: 102,
    sort: 0,
    objectFields: { class: 'sleep_overlay' },
    draw: (c) => stripedBlanket(c, true),
  }
  return {
    name: 'cell-bed',
    w: 44,
    h: 102,
    footprint: [1, 42, 78],
    sort: 78,
    spots: [{ does: 'sleep', x: 22, up: 43, face: 'down', blanket: 'whole' }],
    parts: [[blanket, 0, 0, 'blanket']],
    draw(c) {
      for (const x of [1, 14, 27, 40]) c.lit(x, 8, 3, 22, steel, 2.5)
      c.lit(1, 8, 42, 3, steel, 2.5)
      // Every fourth column is blue, which gives the striped ticking of a mattress.
      c.rect(3, 22, 38, 66, (x) => (x % 4 ? cream(3) : ramps.plasterBlue(3)))
      c.stamp(9, 22, 26, 16, (b) => cushion(b, 0, 0, 26, 16, white, 3))
      stripedBlanket(c, false)
    },
  }
}

export const steelToilet = (): Piece => ({
  name: 'steel-toilet',
  w: 30,
  h: 52,
  footprint: [2, 26, 22],
  draw(c) {
    block(c, 2, 3, 26, 11, 20, steel, 4.5)
    c.oval(6, 5, 18, 7, steel(2))
    c.rect(14, 1, 2, 6, white(4))
    c.round(8, 38, 14, 13, 3, steel(3))
    // The bowl is painted after the foot and covers its top 5 rows.
    c.stamp(5, 26, 20, 17, (b) => {
      b.oval(0, 0, 20, 17, steel(5))
      b.oval(4, 3, 12, 10, glass(2))
    })
    c.lit(21, 17, 6, 7, white, 4)
  },
})

export const barredWindow = (): Piece => ({
  name: 'barred-window',
  w: 46,
  h: 32,
  layer: 'wall',
  light: true,
  night: true,
  // The second argument is used as a day or night switch. Shapes stay where they are and just the
  // colours change, so the same disc is a yellow sun or a pale moon.
  draw(c, night) {
    c.lit(1, 1, 44, 30, stone, 3)
    c.rect(4, 4, 38, 22, night ? navy(2) : glass(4))
    c.round(9, 14, 20, 6, 3, night ? navy(3) : white(5))
    c.oval(31, 6, 7, 7, night ? cream(5) : yellow(5))
    for (let x = 9; x < 40; x += 8) c.rect(x, 4, 2, 22, steel(1))
  },
})

export const tally = (days: number): Piece => ({
  name: 'tally',
  w: 46,
  h: 30,
  layer: 'wall',
  bare: true,
  draw(c) {
    // `five` is the index of a group of five; four groups make a row. Day index 23 is in group 4,
    // so it starts the second row at y 11 and is its fourth upright, at x 7. Index 24 is the slash
    // across that group. Three rows fit the height, so 60 days fill the piece.
    for (let n = 0; n < days; n++) {
      const five = Math.floor(n / 5)
      const [x, y] = [1 + (five % 4) * 11, 1 + (five >> 2) * 10]
      if (n % 5 < 4) c.rect(x + (n % 5) * 2, y, 1, 7, black(4))
      else c.line(x - 1, y + 5, x + 8, y + 1, black(4))
    }
  },
})

/** A poster that has slipped and shows the hole in the wall behind it. */
export const beachPoster = (): Piece => ({
  name: 'beach-poster',
  w: 44,
  h: 46,
  layer: 'wall',
  // The hole is painted first and reaches further right and down than the poster, so that a
  // crescent of it stays in view.
  draw(c) {
    c.oval(12, 16, 30, 29, stone(1.5))
    c.oval(15, 19, 24, 23, black(1))
    c.stamp(2, 2, 28, 36, (b) => {
      b.rect(0, 0, 28, 36, white(4))
      b.rect(2, 2, 24, 32, (_, y) => (y < 18 ? orange(5) : y < 26 ? teal(4) : yellow(5)))
      b.oval(16, 10, 8, 8, red(4))
      b.line(7, 30, 10, 12, wood(1))
      b.art(4, 8, ['..ooo.ooo...', '.ooooooooo..', 'oo..ooo..oo.', 'o...o.o...o.'], { o: green(2) })
    })
  },
})

/** A heap of earth and a spoon, from digging a tunnel. */
export const spoil = (): Piece => ({
  name: 'spoil',
  w: 40,
  h: 22,
  layer: 'floor',
  draw(c) {
    c.oval(2, 8, 28, 12, soil(2.5))
    c.oval(7, 3, 16, 12, (x, y) => soil((x * 3 + y) % 7 ? 3.5 : 2))
    c.line(24, 12, 33, 4, white(4))
    c.oval(32, 1, 6, 5, white(4))
  },
})

export const cellShelf = (): Piece => ({
  name: 'cell-shelf',
  w: 48,
  h: 28,
  layer: 'wall',
  // Books and pot both end at y 22, where the board begins. The pot follows the plant, to cover
  // the bottom of its leaves.
  draw(c) {
    books(c, 3, 8, 26, 14, 4)
    foliage(c, 30, 2, 15, 14, ramps.leaf, 3)
    for (const [x, y] of [
      [33, 5],
      [40, 8],
    ] as const)
      c.rect(x, y, 3, 3, red(4))
    c.lit(33, 15, 9, 7, steel, 4)
    c.lit(1, 22, 46, 3, wood, 4)
  },
})

/** A house under a rainbow, drawn on the wall in chalk. */
export const chalkView = (): Piece => ({
  name: 'chalk-view',
  w: 60,
  h: 40,
  layer: 'wall',
  bare: true,
  draw(c) {
    // Each colour is a half ring around the point 30, 34. `y < 34` keeps the upper half, the
    // squared sum cuts out an ellipse 3 px smaller, and `% 5` leaves out diagonals for a chalky
    // look. Red has radii 28 and 32 and is hollow from 25 and 29, which is exactly where yellow
    // begins. A 0 stands for no paint.
    for (const [n, r] of [red, yellow, green, blue].entries())
      c.oval(2 + n * 3, 2 + n * 3, 56 - n * 6, 64 - n * 6, (x, y) =>
        y < 34 && (x + y) % 5 && ((x - 30) / (25 - n * 3)) ** 2 + ((y - 34) / (29 - n * 3)) ** 2 > 1 ? r(4) : 0,
      )
    c.slant(19, 7, [29, 31], [21, 39], pink(3))
    c.rect(24, 26, 12, 10, white(5))
    c.rect(28, 30, 4, 6, blue(4))
  },
})

export const laundryCart = (): Piece => ({
  name: 'laundry-cart',
  w: 56,
  h: 48,
  footprint: [2, 52, 18],
  spots: [spotInFront(28, 'work')],
  draw(c) {
    trestle(c, 12, 8, steel)
    for (const [n, [x, y]] of (
      [
        [5, 8],
        [32, 7],
        [17, 3],
        [22, 11],
      ] as const
    ).entries())
      c.stamp(x, y, 19, 12, (b) =>
        b.round(0, 0, 19, 12, 4, (_, j) => (n % 2 ? orange(4) : j % 4 < 2 ? white(4) : black(4))),
      )
    // The bag follows the bundles and covers their lower ends, so they seem to stick out of it.
    c.stamp(4, 21, 48, 20, (b) => {
      b.slant(0, 20, [0, 48], [3, 45], (x) => cream(x % 12 ? 3 : 2))
      figures(b, 17, 6, '07', navy(4), 2)
    })
  },
})

export const chessTable = (): Piece => ({
  name: 'chess-table',
  w: 104,
  h: 50,
  footprint: [4, 96, 18],
  sort: 14,
  spots: [
    { does: 'sit', x: 15, up: 11, face: 'right' },
    { does: 'sit', x: 89, up: 11, face: 'left' },
  ],
  draw(c) {
    for (const x of [4, 78]) {
      c.lit(x + 9, 36, 4, 13, steel, 3)
      cushion(c, x, 29, 22, 10, orange)
    }
    c.lit(47, 34, 10, 15, steel, 2.5)
    block(c, 29, 6, 46, 28, 4, steel, 4.5)
    // Squares are 4 px wide and 3 px high, so 32 x 24 px holds 8 x 8 of them. The 8 is subtracted
    // because rows must count from the board's top; 36 is a multiple of 4 already. The corner
    // gives 9 + 0, odd, so wood, and the next square 10, so cream.
    c.rect(36, 8, 32, 24, (x, y) => (((x >> 2) + Math.floor((y - 8) / 3)) % 2 ? wood(3) : cream(4)))
    // Each piece gets a column of its own, and `(n * 7) % 18` spreads the rows: 0, 7, 14, 3, 10,
    // 17, 6. The first three are white, the other four black.
    for (let n = 0; n < 7; n++)
      c.stamp(38 + n * 4, 7 + ((n * 7) % 18), 2, 5, (b) => b.rect(0, 0, 2, 5, n < 3 ? white(5) : black(3)))
    mug(c, 27, 8, steel)
  },
})
