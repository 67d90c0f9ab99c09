// Ice cream, and what it is made and sold with.
import type { Canvas, Material } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { makeRamp, ramps, type Ramp } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Spot } from '../place'
import { block, board } from './parts'
import { bottle, counterSpots, till, turned } from './shop-parts'

const { pink, cream, white, steel, yellow, woodPale, wood, red, glass, black, blue, purple, orange } = ramps

/**
 * Six colours from dark to light, like the other ramp made in this file. It colours the furniture
 * here and is also one of the flavours.
 */
export const mint = makeRamp(['#2c6a62', '#478c7c', '#68ac96', '#8ccab0', '#aee0c6', '#d2f2dc'])

/**
 * The pieces below pick from this list with % 8, so its length has to stay 8. A shorter list would
 * give undefined, which the `!` after each lookup hides from the type checker. The order counts
 * too: flavourBoard shows the first six.
 */
export const FLAVOURS = [pink, cream, wood, mint, yellow, purple, orange, blue]

/**
 * The lighter ball is 1 px narrower and 2 px lower than the darker one, so shade stays at the
 * right and below. The glint grows with the size: at d = 12 it is 3 by 1, at d = 16 it is 4 by 2.
 */
export function scoop(c: Canvas, x: number, y: number, d: number, r: Ramp): void {
  c.oval(x, y, d, d, r(3.5))
  c.oval(x, y, d - 1, d - 2, r(4.5))
  c.rect(x + (d >> 2), y + (d >> 2) - 1, d >> 2, 1 + (d >> 4), white(5))
}

/**
 * Two sets of diagonal lines, 5 px apart, cross to form the lattice. Adding 500 doesn't move the
 * pattern, since it is a multiple of 5. At 7, 2 the difference is 5, so the dot is on a dark line;
 * at 7, 1 neither sum nor difference divides by 5 and it stays light.
 */
export const wafer: Material = (x, y) => woodPale((x + y) % 5 && (x - y + 500) % 5 ? 4 : 2.5)

/** Sixteen tubs of ice cream behind curved glass. One of them is nearly empty. */
export const gelatoCase = (): Piece => ({
  name: 'gelato-case',
  w: 196,
  h: 66,
  footprint: [1, 194, 30],
  spots: [
    { does: 'use', x: 98, up: 57, face: 'down', can: ['work'], baseName: 'scooping' },
    ...[36, 150].map((x): Spot => ({ does: 'use', x, up: -14, face: 'up', can: ['shop', 'order'] })),
  ],
  draw(c) {
    c.rect(2, 42, 192, 23, (x) => ((x - 2) % 16 < 8 ? pink(3.5) : cream(4)))
    // `shift` changes tones that are already painted, so this shadow under the case has to follow
    // the stripes.
    c.shift(2, 44, 192, 3, -1)
    c.lit(2, 61, 192, 4, mint, 2)
    c.round(1, 2, 194, 42, 4, white(3.5))
    c.rect(4, 8, 188, 32, glass(2))
    for (let i = 0; i < 16; i++) {
      // Two rows of eight tubs. The second row starts three flavours further on, so no tub has the
      // same flavour as the one above it: tub 0 is pink, and tub 8 below it takes index 11 % 8 =
      // 3, mint.
      const [x, y, r] = [7 + (i % 8) * 23, 10 + (i >> 3) * 15, FLAVOURS[(i + (i >> 3) * 3) % 8]!]
      c.lit(x, y + 2, 21, 12, steel, 4.5)
      // Tub 5 shows its steel bottom with a few scraps left. The others get a darker line every
      // four rows, bent by the sine into waves.
      if (i === 5) c.rect(x + 2, y + 4, 17, 8, (u, v) => ((u + v * 2) % 9 < 3 ? r(4) : steel(2)))
      else c.round(x + 1, y, 19, 12, 4, (u, v) => r((v + Math.round(sin(u / 2) * 1.5)) % 4 ? 4.5 : 3))
      c.rect(x + 8, y + 2, 3, 3, FLAVOURS[(i + 2) % 8]!(2.5))
    }
    // The streaks of light come after the tubs, because they lie on the glass in front of them.
    for (const x of [34, 128]) c.slant(8, 32, [x + 14, x + 16], [x, x + 2], glass(5))
    c.lit(1, 40, 194, 4, mint, 3.5)
  },
})

/** Cones in a stand, a bell, and the till. */
export const coneCounter = (): Piece => ({
  name: 'cone-counter',
  w: 92,
  h: 72,
  footprint: [1, 90, 30],
  spots: counterSpots(46, 58, ['checkout', 'work'], ['order']).slice(0, 3),
  draw(c) {
    c.rect(1, 44, 90, 27, (x) => ((x - 1) % 16 < 8 ? pink(3.5) : cream(4)))
    c.shift(1, 48, 90, 3, -1)
    c.lit(1, 67, 90, 4, mint, 2)
    block(c, 1, 14, 90, 31, 4, mint)
    till(c, 63, 10, pink)
    // The column also sets the height: the stacks start at rows 7 and 13. Each has one cone on
    // top, point up, and below it a dark line every four rows for the rims of the others.
    for (const x of [6, 18])
      c.stamp(x, 4 + (x >> 1), 10, 26, (b) => {
        b.slant(0, 10, [4, 6], [0, 10], wafer)
        b.rect(0, 10, 10, 16, (_, y) => woodPale(y % 4 ? 4 : 2))
      })
    c.stamp(38, 30, 14, 9, (b) => {
      b.slant(3, 6, [0, 14], [2, 12], white(4))
      for (const x of [1, 5, 9]) b.oval(x, 0, 4, 4, red(3.5))
    })
  },
})

/** A machine that fills a cone with soft ice cream, again and again. */
export const softServe = (): Piece => ({
  name: 'soft-serve',
  w: 60,
  h: 96,
  footprint: [1, 58, 22],
  frames: 4,
  loop: 420,
  spots: [{ does: 'use', x: 30, up: -10, face: 'up', can: ['operate', 'work'] }],
  // Frame by frame the ice cream grows by one layer, and then the loop begins again with a single
  // one.
  draw(c, frame) {
    block(c, 1, 58, 58, 12, 25, mint)
    for (const x of [3, 30]) board(c, x, 73, 27, 19, mint)
    c.round(7, 6, 46, 60, 5, turned(steel, 7, 46, 4))
    c.round(7, 6, 46, 16, 5, pink(4))
    c.rect(12, 32, 36, 29, steel(1.5))
    // The third button is pink on a pink panel of tone 4, so it takes tone 2 to stand out.
    for (const [i, r] of [wood, cream, pink].entries()) {
      c.oval(13 + i * 13, 10, 8, 8, r(i > 1 ? 2 : 4.5))
      c.lit(15 + i * 13, 23, 4, 12, white, 3.5)
    }
    c.slant(51, 10, [25, 35], [29, 31], wafer)
    // Every layer starts 1 px further in and is 2 px narrower, so all stay centred on column 30.
    // In frame 3 they are 12, 10, 8 and 6 px wide.
    for (let i = 0; i <= frame; i++) c.round(24 + i, 48 - i * 3, 12 - 2 * i, 4, 2, cream(i % 2 ? 3 : 5))
    // The stream ends where the newest layer begins: 35 + 13 = 48 in frame 0, 45 in frame 1 and 42
    // in frame 2. In the last frame it has stopped.
    if (frame < 3) c.rect(29, 35, 2, 13 - frame * 3, cream(5))
  },
})

/** Jars of toppings, and bottles of syrup. */
export const toppings = (): Piece => ({
  name: 'toppings',
  w: 124,
  h: 88,
  footprint: [1, 122, 22],
  draw(c) {
    block(c, 1, 50, 122, 12, 25, mint)
    for (let x = 3; x < 110; x += 30) board(c, x, 65, 28, 19, mint)
    c.lit(6, 25, 112, 4, white, 4)
    for (let i = 0; i < 6; i++) {
      // Two flavours are mixed in each jar. For jar 2 both lookups give index 6, so there the
      // crumbs differ in tone alone.
      const [r, other] = [FLAVOURS[(i * 3) % 8]!, FLAVOURS[(i + 4) % 8]!]
      c.stamp(10 + i * 18, 7, 14, 18, (b) => {
        b.round(0, 3, 14, 15, 3, glass(5))
        // The jars are filled to three heights, but the bottom stays at row 17, because what is
        // added to the start is taken off the height. Halving x and y gives crumbs of 2 by 2 px.
        b.round(1, 6 + (i % 3) * 2, 12, 11 - (i % 3) * 2, 2, (x, y) =>
          chance(x >> 1, y >> 1, i) < 0.6 ? r(3.5) : other(5),
        )
        b.lit(2, 0, 10, 3, red, 4)
      })
      // The first three are bottles of syrup and the last three empty glasses. The extra 40 px
      // leave a gap in the middle for the bowl of wafers painted afterwards.
      c.stamp(10 + i * 11 + (i > 2 ? 40 : 0), 40, 7, 17, (b) => {
        if (i > 2) {
          b.slant(2, 10, [0, 7], [2, 5], glass(5))
          b.rect(3, 12, 1, 4, glass(4))
          return b.rect(1, 16, 5, 1, glass(4))
        }
        b.round(0, 5, 7, 12, 2, turned([red, wood, yellow][i]!, 0, 7))
        b.slant(0, 5, [3, 4], [1, 6], white(4))
      })
    }
    c.stamp(50, 44, 22, 13, (b) => {
      b.round(0, 3, 22, 10, 3, steel(3))
      b.oval(2, 0, 18, 9, wafer)
    })
  },
})

/** A board with today's flavours and a walrus. */
export const flavourBoard = (): Piece => ({
  name: 'flavour-board',
  w: 108,
  h: 54,
  layer: 'wall',
  draw(c) {
    c.round(1, 1, 106, 52, 4, white(4))
    c.round(4, 4, 100, 46, 2, black(2.5))
    // Six samples in two columns, each with a scoop, a cone and two lines that stand for the name
    // and price.
    for (let i = 0; i < 6; i++) {
      const [x, y] = [8 + (i % 2) * 30, 8 + (i >> 1) * 14]
      c.oval(x, y, 7, 6, FLAVOURS[i]!(5))
      c.slant(y + 6, 5, [x + 1, x + 6], [x + 3, x + 4], woodPale(4))
      c.rect(x + 10, y + 3, 15 - (i % 3) * 2, 1, white(4))
      c.rect(x + 10, y + 6, 7, 1, white(1))
    }
    c.oval(70, 22, 31, 24, ramps.plasterBlue(3))
    c.oval(75, 10, 21, 20, ramps.plasterBlue(4))
    // For each side of the face the tusk is painted before the cheek, so the cheek covers its
    // root.
    for (const x of [79, 86]) {
      c.rect(x + 2, 25, 2, 11, white(5))
      c.oval(x - 1, 20, 9, 7, ramps.plasterBlue(1.5))
      c.rect(x + 2, 16, 2, 2, black(1))
    }
    c.rect(84, 19, 4, 2, black(1))
  },
})

/** Lollies to take away, guarded by a penguin that waves. */
export const lollyChest = (): Piece => ({
  name: 'lolly-chest',
  w: 112,
  h: 62,
  footprint: [1, 110, 26],
  frames: 2,
  loop: 560,
  spots: [{ does: 'use', x: 38, up: -12, face: 'up', can: ['shop'] }],
  draw(c, frame) {
    block(c, 1, 10, 78, 26, 25, white)
    c.rect(5, 13, 70, 19, glass(3))
    for (let i = 0; i < 8; i++) {
      c.rect(10 + i * 8, 26, 2, 5, woodPale(5))
      // Lollies have two flavours: rows down to 20 use one, and the rows below use the one four
      // places on. Lolly 5 has index 5 above and 9 % 8 = 1 below.
      c.round(8 + i * 8, 15, 6, 12, 2, (_, y) => FLAVOURS[(i + (y > 20 ? 4 : 0)) % 8]!(4))
    }
    // The sine makes a wavy edge between rows 45 and 49. Where the result is 0 nothing is painted,
    // so the white chest stays visible above the wave.
    c.rect(1, 44, 78, 13, (x, y) => (y > 47 + sin(x / 3) * 2 ? blue(5) : 0))
    c.stamp(82, 18, 28, 43, (b) => {
      for (const x of [5, 14]) b.oval(x, 39, 8, 4, orange(4))
      b.oval(2, 10, 23, 31, black(4))
      b.oval(4, 0, 19, 18, black(4))
      b.oval(6, 16, 15, 24, white(4))
      b.oval(7, 5, 13, 10, white(4))
      b.art(9, 7, ['k.......k', 'k.......k', '...ooo...', '....o....'], { k: black(1), o: orange(4) })
      b.rect(5, 15, 17, 3, red(4))
      b.rect(8, 18, 3, 8, red(3))
      // The flipper is the only thing that moves: low in frame 0, 7 px higher in frame 1.
      b.oval(23, frame ? 10 : 17, 5, 13, black(3))
    })
  },
})

export const cocoa = makeRamp(['#4a2a26', '#643a30', '#7d4d3c', '#946049', '#aa765a', '#bf8f70'])

/** A chocolate fountain with strawberries round the rim. */
export const chocolateFountain = (): Piece => ({
  name: 'chocolate-fountain',
  w: 80,
  h: 88,
  footprint: [4, 72, 26],
  shadow: 'round',
  frames: 3,
  loop: 200,
  spots: [
    { does: 'use', x: -10, up: 10, face: 'right', can: ['shop'] },
    { does: 'use', x: 90, up: 10, face: 'left', can: ['shop'] },
  ],
  draw(c, frame) {
    c.round(2, 56, 76, 31, 14, (x) => ((x - 2) % 12 < 6 ? pink(3.5) : cream(4)))
    c.oval(1, 42, 78, 31, mint(2.5))
    c.oval(1, 40, 78, 30, mint(4.5))
    c.oval(17, 44, 46, 18, yellow(4))
    c.oval(19, 45, 42, 14, cocoa(1))
    // The tiers go from the lowest and widest up to the highest, each as width and top row. A tier
    // is 20 rows high and ends on the disc of the one below, so it must be painted after that
    // disc.
    for (const [w, y] of [
      [34, 34],
      [24, 20],
      [14, 7],
    ] as const) {
      const left = 40 - w / 2
      // Every fourth column carries light streaks that repeat after 9 rows and move down 3 rows
      // per frame. Three frames make 9, so the loop has no jump; keep frames times step a multiple
      // of 9. In column 25 a light dot at row 40 in frame 0 is at row 43 in frame 1. The right
      // quarter of a tier is darker.
      c.round(left, y, w, 20, 5, (x, j) =>
        cocoa(x % 4 === 1 && (j - frame * 3 + x * 5) % 9 < 4 ? 4 : x > 40 + w / 4 ? 0.5 : 1.5),
      )
      c.oval(left, y - 3, w, 8, cocoa(3))
    }
    c.oval(37, 1, 6, 6, yellow(5))
    for (const [x, y] of [
      [6, 51],
      [15, 59],
      [30, 63],
      [45, 63],
      [59, 59],
      [68, 51],
    ] as const)
      c.art(x, y, ['.ggg.', 'rrrrr', 'rwrrr', '.rrw.', '..r..'], { g: ramps.green(3), r: red(3.5), w: yellow(5) })
  },
})

/** Ice-cream cakes that go round and round behind glass. */
export const cakeTower = (): Piece => ({
  name: 'cake-tower',
  w: 52,
  h: 96,
  footprint: [2, 48, 18],
  glow: 110,
  frames: 3,
  loop: 500,
  spots: [{ does: 'use', x: 26, up: -12, face: 'up', can: ['shop'] }],
  draw(c, frame) {
    c.round(2, 74, 48, 21, 6, turned(mint, 2, 48))
    c.rect(4, 10, 44, 68, turned(glass, 4, 44, 3.5))
    for (const [i, r] of [purple, wood, yellow].entries()) {
      const y = 18 + i * 20
      c.oval(6, y + 10, 40, 8, white(4))
      c.stamp(13, y, 26, 15, (b) => {
        b.round(0, 3, 26, 12, 3, (_, j) => (j === 10 ? cream(5) : r(3.5)))
        b.oval(0, 0, 26, 8, i > 1 ? pink(5) : cream(5))
        // The berries are 6 px apart and move 2 px per frame, so after three frames each stands
        // where its neighbour was and the cake seems to turn without a jump.
        for (let x = 1 + frame * 2; x < 24; x += 6) b.rect(x, 3, 2, 2, red(3.5))
      })
    }
    c.round(1, 1, 50, 13, 6, turned(pink, 1, 50, 3.5))
  },
})

/** A counter with a mixer for three milkshakes, and bottles of milk. */
export const milkBar = (): Piece => ({
  name: 'milk-bar',
  w: 140,
  h: 56,
  footprint: [1, 138, 22],
  spots: [{ does: 'use', x: 40, up: -10, face: 'up', can: ['work'] }],
  draw(c) {
    block(c, 1, 18, 138, 12, 25, mint)
    for (let x = 3; x < 130; x += 34) board(c, x, 33, 32, 19, mint)
    c.stamp(10, 12, 34, 15, (b) => {
      b.round(0, 0, 34, 6, 2, red(4))
      // `turned` gets the left edge and width of the beaker it fills, so each beaker is shaded on
      // its own.
      for (const x of [3, 14, 25]) b.slant(6, 9, [x, x + 7], [x + 1, x + 6], turned(steel, x, 7, 4))
    })
    for (const x of [62, 71, 80]) c.stamp(x, 14, 5, 12, (b) => bottle(b, 0, 0, white, 1))
    c.stamp(104, 15, 24, 12, (b) => {
      // The middle scoop is higher and red. The glass bowl comes next and covers the lower part of
      // all three.
      for (const x of [1, 8, 15]) b.oval(x, x === 8 ? 0 : 2, 8, 8, (x === 8 ? red : yellow)(4.5))
      b.slant(7, 5, [0, 24], [4, 20], glass(4))
    })
  },
})
