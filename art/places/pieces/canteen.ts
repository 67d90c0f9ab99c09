// A canteen's dining hall: tables with fixed benches, trays, and the tray return.
import type { Canvas } from '../../tools/canvas'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Piece, Spot } from '../place'
import { dish } from './canteen-kitchen'
import { castors, mug, nth, screen, sheet, spotInFront, steam, trestle } from './indoor-parts'
import { block, board } from './parts'

const { white, steel, black, yellow, red, teal, orange, blue, woodPale } = ramps

/**
 * Leaving out `meal` draws bare plates. The tests compare with undefined and not for truth, so
 * meal 0 still counts as food. The small plate takes `meal + 2`, which gives it another dish than
 * the big one.
 */
function tray(c: Canvas, x: number, y: number, r: Ramp, meal?: number): void {
  c.stamp(x, y, 20, 16, (b) => {
    b.lit(0, 0, 20, 16, r, 4)
    b.oval(2, 2, 12, 11, white(4))
    b.oval(4, 4, 8, 7, meal === undefined ? white(2.5) : dish(meal))
    b.oval(13, 1, 6, 6, meal === undefined ? white(3) : dish(meal + 2))
    for (const i of [15, 17]) b.rect(i, 8, 1, 7, woodPale(5))
  })
}

/** A table for four. `salt` varies which places are laid, and what was left at the others. */
export const messTable = (seats: RampName, top: RampName, salt: number): Piece => ({
  name: `mess-table-${seats}-${top}-${salt}`,
  w: 116,
  h: 84,
  footprint: [3, 110, 66],
  sort: 66,
  table: true,
  spots: [46, 14].flatMap((up): Spot[] => [
    { does: 'sit', x: 16, up, face: 'right', can: ['eat', 'rest'] },
    { does: 'sit', x: 100, up, face: 'left', can: ['eat', 'rest'] },
  ]),
  // Paint order does the layering here: crossbar and legs come first, then the benches and the
  // table hide the upper ends of the legs, and what stands on the table comes last.
  draw(c) {
    c.lit(12, 78, 92, 3, steel, 2.5)
    for (const x of [12, 36, 76, 100]) c.lit(x, 66, 4, 17, steel, 3)
    for (const x of [3, 91])
      c.stamp(x, 20, 22, 54, (b) => {
        block(b, 0, 0, 22, 50, 4, ramps[seats])
        for (const i of [7, 14]) b.rect(i, 1, 1, 48, ramps[seats](3))
      })
    // The top is inset by 2 px on all sides of the 56 x 59 surface, so a rim in the bench colour
    // stays visible around it.
    c.stamp(30, 6, 56, 64, (b) => {
      block(b, 0, 0, 56, 59, 5, ramps[seats])
      b.rect(2, 2, 52, 55, ramps[top](4.5))
    })
    // Places run left, right, then the lower pair. Where `(n + salt) % 3` is 0 there is no tray,
    // but a mug for odd salt or a sheet of paper for even salt. Salt 0 leaves sheets at places 0
    // and 3; salt 1 leaves a single mug, at place 2.
    for (let n = 0; n < 4; n++) {
      const [x, y] = [n % 2 ? 63 : 33, n < 2 ? 12 : 44]
      // On a steel top the trays are stone-coloured; otherwise teal and orange take turns. The
      // index can pass the end of that two-item list, so this relies on `nth` accepting it.
      if ((n + salt) % 3) tray(c, x, y, top === 'steel' ? ramps.stone : nth([teal, orange], n + salt), n + salt)
      else if (salt % 2) mug(c, x + 6, y + 4, nth([red, blue], n))
      else sheet(c, x + 2, y + 1, 16, 13)
    }
    // The tray columns end at x 53 and start again at x 63. The two bottles fill exactly that 10
    // px gap, so they never cover a tray.
    for (const [n, r] of [red, yellow].entries())
      c.stamp(53 + n * 6, 28, 4, 11, (b) => {
        b.lit(0, 3, 4, 8, r, 3.5)
        b.rect(1, 0, 2, 3, white(4))
      })
  },
})

/** A belt that carries used trays away through a hatch. */
export const trayReturn = (): Piece => ({
  name: 'tray-return',
  w: 138,
  h: 68,
  footprint: [1, 136, 26],
  frames: 6,
  loop: 220,
  spots: [spotInFront(24, 'operate')],
  // The six frames move the belt by 6 px each, 36 px in all. That equals the distance between
  // trays and is a multiple of the 4 px slats, so the last frame runs into the first without a
  // jump. Change the step, the spacing or the frame count only together.
  draw(c, frame) {
    block(c, 1, 20, 104, 24, 23, steel, 4.5)
    for (let x = 4; x < 96; x += 32) board(c, x, 47, 30, 17, teal, 3.5)
    screen(c, 4, 22, 102, 20, (b) => {
      b.rect(0, 0, 102, 20, (x) => black((x + 36 - frame * 6) % 4 ? 4 : 2))
      // Starting at -1 gives a tray that enters from the left. It is fully outside at frame 0 (x
      // -36) and at x -6 in frame 5, after which tray 0 takes over at x 0. No meal is passed, so
      // the plates are empty.
      for (let n = -1; n < 3; n++) tray(b, n * 36 + frame * 6, 2, orange)
    })
    // The housing starts at x 100 while the belt runs on to x 106. It has to be painted after the
    // belt, so that trays disappear behind its dark flaps.
    c.stamp(100, 2, 36, 64, (b) => {
      block(b, 0, 0, 36, 22, 42, teal)
      b.rect(0, 18, 9, 24, (x) => black(x % 3 ? 3 : 1))
      // The lamp is bright for frames 0 to 2 and dull for 3 to 5, so it blinks once per loop.
      b.oval(17, 28, 9, 9, yellow(frame < 3 ? 5 : 2))
      for (let y = 46; y < 60; y += 3) b.rect(8, y, 22, 1, teal(1))
    })
  },
})

export const trayTrolley = (): Piece => ({
  name: 'tray-trolley',
  w: 40,
  h: 74,
  footprint: [2, 36, 16],
  draw(c) {
    castors(c, 3, 31)
    c.rect(4, 10, 32, 56, steel(1))
    // There are six slots, 8 px apart. Slot 3 is skipped and shows the dark back of the trolley.
    for (let n = 0; n < 6; n++) {
      if (n === 3) continue
      c.rect(5, 20 + n * 8, 30, 2, nth([orange, teal], n)(4))
      // The multiplication scatters the plates without randomness. The shifts are 0, 7, 2, 4 and
      // 11 px for the slots in use, so the rightmost plate ends at x 31, still on its tray.
      c.round(9 + ((n * 7) % 12), 16 + n * 8, 11, 4, 1, white(4))
    }
    for (const x of [2, 35]) c.lit(x, 8, 3, 60, steel, 4.5)
    block(c, 2, 2, 36, 10, 2, steel, 4.5)
  },
})

export const teaUrns = (): Piece => ({
  name: 'tea-urns',
  w: 92,
  h: 78,
  footprint: [2, 88, 20],
  frames: 4,
  loop: 300,
  spots: [spotInFront(32, 'order')],
  draw(c, frame) {
    trestle(c, 42, 18, yellow, steel)
    for (const [x, r] of [
      [6, red],
      [33, teal],
    ] as const)
      c.stamp(x, 22, 22, 34, (b) => {
        // The tone depends on the column alone: a bright streak in columns 3 to 6 and shade from
        // column 16 make the urn look round.
        b.round(0, 4, 22, 30, 4, (i) => white(i > 2 && i < 7 ? 5 : i < 16 ? 2.5 : 1.5))
        b.oval(0, 1, 22, 8, white(3.5))
        b.rect(9, 0, 4, 3, black(3))
        b.rect(0, 13, 22, 6, r(3.5))
        b.rect(9, 23, 4, 7, black(3))
      })
    // The mugs form a pyramid of three, two and one. The bottom row is listed first, so that
    // higher mugs are painted over lower ones.
    for (const [x, y] of [
      [61, 49],
      [70, 49],
      [79, 49],
      [65, 42],
      [74, 42],
      [70, 35],
    ] as const)
      mug(c, x, y, white)
    // Steam is the one thing here that changes with the frame. It rises at x 17, the middle of the
    // red urn.
    steam(c, 17, 24, frame)
  },
})

/** Footprints on the floor that show where to queue. */
export const footprints = (w: number): Piece => ({
  name: 'footprints',
  w,
  h: 14,
  layer: 'floor',
  bare: true,
  draw(c) {
    // A print is 12 px long, and the condition stops before one would reach past `w`. A width of
    // 50 gives prints at 0, 18 and 36; a width of 12 or less gives none. `x % 36` is 0 for every
    // second print, which puts left and right feet on separate rows.
    for (let x = 0; x + 12 < w; x += 18) {
      const y = x % 36 ? 8 : 0
      c.round(x + 4, y, 8, 5, 2, orange(4))
      c.rect(x, y + 1, 3, 3, orange(4))
    }
  },
})

export const droppedTray = (): Piece => ({
  name: 'dropped-tray',
  w: 62,
  h: 28,
  layer: 'floor',
  draw(c) {
    c.oval(20, 10, 28, 13, dish(1))
    c.oval(42, 18, 10, 6, dish(1))
    // Both edges are 20 px long, but the lower one lies 6 px further left, so the tray looks
    // askew.
    c.slant(3, 14, [8, 28], [2, 22], teal(4))
    // The shape is 14 px high in a box of 9, so its lower rounded corners fall outside and the
    // bottom looks cut off straight.
    c.stamp(34, 4, 13, 9, (b) => b.round(0, 0, 13, 14, 6, white(4)))
    c.stamp(54, 8, 6, 6, (b) => b.oval(0, 0, 6, 6, ramps.green(4.5)))
  },
})

/** A self-service counter with salads and small cakes. */
export const saladBar = (): Piece => ({
  name: 'salad-bar',
  w: 116,
  h: 92,
  footprint: [2, 112, 34],
  spots: [spotInFront(30, 'order'), spotInFront(86, 'order')],
  draw(c) {
    block(c, 2, 34, 112, 32, 25, woodPale, 4.5)
    for (let x = 6; x < 104; x += 26) board(c, x, 70, 25, 17, ramps.green, 3.5)
    // One pixel in seven is darker, and each row moves the pattern by 3 columns, which reads as
    // crushed ice and not as stripes.
    c.rect(6, 37, 104, 26, (x, y) => ramps.glass((x * 3 + y * 5) % 7 ? 5 : 3.5))
    for (let n = 0; n < 5; n++) {
      c.stamp(9 + n * 20, 38, 17, 12, (b) => {
        b.oval(0, 1, 17, 11, white(4))
        b.oval(1, 0, 15, 9, dish(nth([2, 1, 4, 2, 5], n)))
      })
      if (n > 2) c.stamp(12 + n * 20, 53, 10, 8, (b) => block(b, 0, 0, 10, 4, 4, ramps.pink, 5))
      else c.oval(11 + n * 20, 54, 12, 7, white(3))
    }
    for (const x of [3, 110]) c.lit(x, 16, 3, 36, steel, 4.5)
    // The `+ 2` lines these 10 px stripes up with the scallops below, which start at `n * 10 - 2`.
    // Columns 8 to 17 give stripe 1, which is white, just like scallop 1.
    c.slant(2, 16, [8, 108], [1, 115], (x) => (Math.floor((x + 2) / 10) % 2 ? white(4) : ramps.green(4)))
    // The first and last scallop are 7 px wide instead of 10, and the first is held at x 1. That
    // way the fringe runs from 1 to 115, the same as the lower edge of the awning.
    for (let n = 0; n < 12; n++)
      c.round(Math.max(1, n * 10 - 2), 16, n % 11 ? 10 : 7, 8, 3, n % 2 ? white(3) : ramps.green(3))
  },
})

export const potatoHeap = (): Piece => ({
  name: 'potato-heap',
  w: 78,
  h: 42,
  footprint: [2, 74, 16],
  spots: [spotInFront(60, 'work')],
  draw(c) {
    // Row `row` holds `row + 1` potatoes and starts 5 px further left than the one above, which
    // makes a triangle of 15. Odd ones sit 1 px lower, to break up the straight rows.
    for (let row = 0; row < 5; row++)
      for (let n = 0; n <= row; n++)
        c.stamp(22 - row * 5 + n * 10, 4 + row * 7 + (n % 2), 9, 7, (b) => {
          b.oval(0, 0, 9, 7, ramps.soil(4))
          b.rect(2, 1, 3, 1, ramps.soil(5))
        })
    // The bucket's side is painted first, then its dark opening, then the peeled potato inside it.
    c.stamp(56, 22, 19, 18, (b) => {
      b.slant(4, 14, [0, 19], [3, 16], steel(4))
      b.oval(0, 0, 19, 8, steel(1.5))
      b.oval(6, 2, 7, 5, yellow(5))
    })
  },
})
