// The guards' side of a prison: keys, screens, lockers, and the metal detector.
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'
import {
  emblem,
  EMBLEMS,
  figures,
  monitor,
  mug,
  nth,
  servedAt,
  sheet,
  spotInFront,
  trestle,
  writing,
} from './indoor-parts'
import { block, board } from './parts'

/**
 * The pieces below pass these ramps either whole, to helpers like block and board, or as a single
 * tone, to calls like rect and oval. Where one loop draws several similar things, its counter n
 * sets both place and looks, so changing a count also moves or recolours what is drawn.
 */
const { white, cream, steel, black, yellow, red, navy, green, pink, orange, wood, teal, woodPale } = ramps

/** A board of keys. One hook is empty. */
export const keyBoard = (): Piece => ({
  name: 'key-board',
  w: 48,
  h: 34,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 46, 32, wood, 3)
    c.rect(4, 4, 40, 26, ramps.woodDark(2))
    // Five hooks to a row, 8 pixels apart. Number 7 is the third hook of the second row and gets
    // only the hook, without the key art.
    for (let n = 0; n < 10; n++)
      c.art(
        6 + (n % 5) * 8,
        6 + Math.floor(n / 5) * 12,
        n === 7 ? ['.s.'] : ['.s.', 'ooo', 'o.o', 'ooo', '.o.', '.o.', '.oo', '.o.', '.oo'],
        { o: yellow(4.5), s: steel(5) },
      )
  },
})

export const heightChart = (): Piece => ({
  name: 'height-chart',
  w: 52,
  h: 66,
  layer: 'wall',
  draw(c) {
    c.rect(1, 1, 50, 64, white(4))
    // Ten rows stand for 20 units, so the labels run from 200 down to 100. The shorter pale line
    // five rows below each label marks the ten in between.
    for (let n = 0; n < 6; n++) {
      figures(c, 3, 4 + n * 10, String(200 - n * 20), black(3))
      c.rect(16, 6 + n * 10, 33, 1, black(3))
      c.rect(24, 11 + n * 10, 25, 1, white(1.5))
    }
  },
})

export const wantedPosters = (): Piece => ({
  name: 'wanted-posters',
  w: 56,
  h: 34,
  layer: 'wall',
  bare: true,
  draw(c) {
    for (const n of [0, 1])
      c.stamp(2 + n * 28, 2 + n * 2, 23, 28, (b) => {
        b.rect(0, 0, 23, 28, cream(4))
        b.rect(3, 2, 17, 2, red(3))
        b.oval(5, 7, 13, 12, n ? orange(4) : woodPale(4))
        // The else belongs to if (n), not to the loop: poster 1 gets two ears, poster 0 a black
        // band. The eyes come afterwards because the band would cover them.
        if (n) for (const x of [5, 15]) b.rect(x, 6, 3, 4, orange(3))
        else b.rect(5, 10, 13, 4, black(3))
        for (const x of [8, 13]) b.rect(x, 11, 2, 2, n ? black(2) : white(5))
        writing(b, 3, 22, 17, 4, wood(2))
      })
  },
})

export const watchDesk = (): Piece => ({
  name: 'watch-desk',
  w: 100,
  h: 76,
  footprint: [2, 96, 24],
  glow: 140,
  frames: 4,
  loop: 520,
  spots: [spotInFront(78, 'work', 'computer')],
  draw(c, frame) {
    trestle(c, 36, 20, steel, steel, 3.5)
    // Screens 0 to 2 stand in the lower row at x 5, 36 and 67. Screens 3 and 4 go above the gaps,
    // at x 20 and 51.
    for (let n = 0; n < 5; n++)
      monitor(c, n < 3 ? 5 + n * 31 : n * 31 - 73, n < 3 ? 21 : 2, 28, 18, (b) => {
        // One bright line jumps four rows per frame, and n shifts it so that the screens are not
        // in step.
        b.rect(0, 0, 24, 14, (x, y) => teal(y === (frame * 4 + n) % 14 ? 5 : x % 4 === 1 && y < 10 ? 4 : 1.5))
        // The factor n % 2 lets the figure move on screens 1 and 3 only. The remainder of 16 keeps
        // it between x 4 and 19, inside the 24 pixels of the picture.
        b.rect(4 + ((n * 5 + frame * (n % 2) * 3) % 16), 6, 3, 7, teal(5))
        if (frame % 2) b.rect(21, 1, 2, 2, red(4))
      })
    mug(c, 8, 47, white)
    c.stamp(24, 46, 10, 8, (b) => {
      b.oval(0, 0, 10, 8, pink(4))
      b.rect(4, 3, 2, 2, wood(2))
    })
  },
})

/** The guards' counter, with a cake that has a metal file hidden in it. */
export const chargeDesk = (): Piece => ({
  name: 'charge-desk',
  w: 124,
  h: 64,
  footprint: [1, 122, 28],
  spots: servedAt(70, 'work').slice(0, 3),
  // The wooden top is laid after the navy front and its panels, and the things on it come last.
  // The file is drawn over the finished cake, a dark line below a light one to give it thickness.
  draw(c) {
    block(c, 2, 20, 120, 18, 25, navy, 5)
    for (const x of [6, 44, 82]) board(c, x, 42, 36, 18, navy, 4)
    emblem(c, 93, 44, EMBLEMS.star, yellow(4.5), 2)
    block(c, 1, 18, 122, 18, 3, wood)
    c.stamp(9, 13, 30, 19, (b) => {
      b.oval(0, 10, 26, 9, white(4))
      b.round(3, 4, 20, 12, 3, pink(4))
      b.oval(3, 2, 20, 7, cream(5))
      b.line(16, 6, 24, 2, steel(2))
      b.line(16, 5, 24, 1, steel(4))
      b.rect(24, 0, 6, 3, red(3))
    })
    sheet(c, 44, 22, 14, 10)
    c.stamp(92, 18, 22, 13, (b) => {
      b.oval(0, 0, 22, 9, navy(5))
      b.round(3, 7, 16, 6, 2, black(3))
      b.rect(9, 4, 4, 4, yellow(5))
    })
  },
})

export const lockers = (): Piece => ({
  name: 'lockers',
  w: 76,
  h: 82,
  footprint: [1, 74, 18],
  spots: [spotInFront(38, 'clock')],
  draw(c) {
    block(c, 1, 1, 74, 9, 71, ramps.blue, 3.5)
    // The doors are 23 wide and start 23 apart, at x 3, 26 and 49, so they touch without a gap.
    for (let n = 0; n < 3; n++) {
      const x = 3 + n * 23
      board(c, x, 12, 23, 66, ramps.blue, 3)
      for (const y of [17, 20, 23, 68, 71]) c.rect(x + 5, y, 13, 1, navy(2))
      c.lit(x + 17, 42, 3, 8, steel, 4.5)
      c.lit(x + 6, 29, 9, 6, nth([white, pink, white], n), 4)
    }
  },
})

/** A metal detector. People walk through it, so only its two posts block the ground. */
export function detectorArch(): Piece {
  // The footprint sits on the post and the arch has none of its own, which leaves the way between
  // the posts open. At x 0 and 56, two posts of 12 fill the arch's width of 68 exactly.
  const post: Piece = {
    name: 'detector-post',
    w: 12,
    h: 62,
    footprint: [1, 10, 12],
    draw(c) {
      block(c, 1, 0, 10, 0, 61, navy, 5)
      for (let y = 6; y < 46; y += 7) c.rect(4, y, 4, 3, teal(5))
      c.rect(1, 50, 10, 10, (x, y) => ((x + y) % 8 < 4 ? yellow(4) : black(3)))
    },
  }
  return {
    name: 'detector-arch',
    w: 68,
    h: 80,
    frames: 2,
    loop: 650,
    parts: [
      [post, 0, 0, 'left'],
      [post, 56, 0, 'right'],
    ],
    draw(c, frame) {
      block(c, 1, 1, 66, 7, 11, navy, 5)
      c.rect(22, 11, 24, 5, black(2))
      // The lamp changes side as well as colour: red on the right in frame 0, green on the left in
      // frame 1.
      c.rect(frame ? 24 : 36, 12, 8, 3, (frame ? green : red)(5))
    },
  }
}

/** A camera that turns left and right. */
export const watchingCamera = (): Piece => ({
  name: 'watching-camera',
  w: 24,
  h: 18,
  frames: 4,
  loop: 900,
  draw(c, frame) {
    c.lit(10, 1, 4, 7, steel, 3)
    // The narrow front view is listed twice so that the loop runs left, middle, right, middle and
    // does not jump from right to left.
    const [x, w, lens] = nth(
      [
        [2, 16, 2],
        [7, 10, 9],
        [6, 16, 17],
        [7, 10, 9],
      ] as const,
      frame,
    )
    block(c, x, 6, w, 3, 7, white)
    c.oval(lens, 10, 5, 5, black(2))
    // Odd frames are the two front views, so the red light shows only then.
    if (frame % 2) c.dot(lens + 2, 12, red(4))
  },
})

export const hazardStripes = (w: number): Piece => ({
  name: 'hazard-stripes',
  w,
  h: 8,
  layer: 'floor',
  bare: true,
  // Stripes repeat every 12 pixels, so the pattern closes evenly when w is a multiple of 12.
  draw: (c) => c.rect(0, 0, w, 8, (x, y) => ((x + y) % 12 < 6 ? yellow(3.5) : black(4))),
})

export const drain = (): Piece => ({
  name: 'drain',
  w: 20,
  h: 14,
  layer: 'floor',
  draw(c) {
    c.lit(1, 1, 18, 12, steel, 3)
    for (let x = 4; x < 17; x += 3) c.rect(x, 3, 1, 8, black(2))
  },
})
