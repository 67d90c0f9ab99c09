/** What stands in the gardens, streets and fields of the city map. */
import { ramps, type Ramp } from '../tools/palette'
import { pixels, rows } from '../tools/pixels'
import type { Prop } from './kit'

const { wood, woodDark, woodPale, hedge, stone, steel, black, yellow, red, orange, white, cream } = ramps
const { glass, water, pink, blue, teal, plaza, green } = ramps

export const rock: Prop = {
  w: 40,
  h: 28,
  draw(c) {
    // Four planes make the stone: the top is the lightest, the front is in between, and the side
    // and a crack are dark. The light comes from the upper left.
    c.slant(3, 9, [11, 24], [3, 30], stone(5))
    c.slant(12, 15, [3, 22], [1, 20], stone(3.5))
    c.slant(9, 18, [24, 29], [20, 33], stone(2))
    c.slant(12, 9, [12, 14], [8, 10], stone(2))
    c.stamp(27, 17, 12, 10, (b) => {
      // The shape is two rows taller than its stamp, which cuts off the lower corners and gives
      // the small stone a flat foot.
      b.round(0, 0, 12, 12, 4, stone(2.5))
      b.round(0, 0, 9, 6, 3, stone(4.5))
    })
    c.round(1, 22, 12, 5, 2, hedge(4))
    c.round(10, 3, 9, 3, 1, hedge(4))
  },
}

export const lily: Prop = {
  w: 26,
  h: 16,
  draw(c) {
    c.oval(1, 4, 24, 11, hedge(2.5))
    c.oval(2, 4, 20, 8, hedge(4))
    // The notch in the leaf is painted in a tone of water and not cleared, so it looks right only
    // where the picture lies on water.
    c.slant(4, 6, [11, 15], [12, 13], water(2))
    c.stamp(12, 2, 8, 6, (b) => {
      b.slant(0, 6, [0, 8], [2, 6], pink(4))
      b.rect(1, 0, 2, 2, white(4))
      b.rect(3, 1, 2, 3, yellow(4.5))
    })
  },
}

const plant = (text: string, ...colours: Ramp[]): Prop => ({
  w: 14,
  h: 16,
  // The text is a grid of 12 by 12. Placing it at 1, 2 leaves a free margin on all sides of the 14
  // by 16 picture, which the outline needs.
  draw: (c) => c.draw(pixels(rows(text), ...colours), 1, 2),
})

export const crop = plant(
  `
............
............
....3443....
..33cdddc3..
.34cefffdc2.
345cffefec32
344dfeedec32
.34cededdc2.
4543cddcc343
344332223332
.2333443221.
...223321...
`,
  green,
  hedge,
)

export const carrot = plant(
  `
.....54.....
.54..54..43.
.554.43.433.
..54.43.43..
4..44433..3.
544.4433.332
.4444433332.
....3322....
...deffed...
...effedc...
...deeddc...
....ddcc....
`,
  hedge,
  orange,
)

// ---- in the streets -----------------------------------------------------------------------------------------

export const lamp: Prop = {
  w: 22,
  h: 78,
  draw(c) {
    c.rect(9, 20, 4, 52, black(3.5))
    c.rect(9, 20, 2, 52, black(5))
    c.round(6, 68, 10, 9, 2, black(3.5))
    // The glass narrows towards the post and overlaps its top. The cap and the collar come later
    // and hide both ends of the glass.
    c.slant(8, 14, [3, 19], [7, 15], yellow(4.5))
    c.slant(9, 11, [5, 9], [8, 10], white(5))
    c.rect(2, 6, 18, 3, black(4))
    c.slant(1, 5, [9, 13], [4, 18], black(3))
    c.rect(6, 21, 10, 3, black(4))
  },
}

export const bench: Prop = {
  w: 50,
  h: 32,
  draw(c) {
    // The legs go first, so that the slats run across them.
    for (const x of [5, 41]) c.rect(x, 4, 4, 27, black(3.5))
    for (const [y, tone] of [
      [2, 4],
      [8, 3.5],
      [16, 4],
      [20, 3.5],
    ] as const) {
      c.rect(2, y, 46, 4, wood(tone))
      c.rect(2, y, 46, 1, wood(5))
      // The dark row lies just below the slat, outside its four rows. Under the slat at 16 it
      // falls on row 20, where the next slat covers it, so the two seat boards touch. Between the
      // back boards it stays visible.
      c.rect(2, y + 4, 46, 1, wood(1.5))
    }
  },
}

/** A parked car, seen from the front: the map has only a narrow space for it. */
const car = (r: Ramp): Prop => ({
  w: 40,
  h: 60,
  shadow: 'below',
  draw(c) {
    // Wheels and mirrors come before the body, which hides their inner parts. The wheels end at
    // row 57 and the body at 53, so four rows of tyre show.
    for (const x of [3, 29]) c.round(x, 46, 8, 11, 2, black(3))
    for (const x of [1, 35]) c.rect(x, 25, 4, 4, r(3))
    c.round(3, 2, 34, 51, 8, r(2.5))
    // The lighter shell is smaller than the body but shares its upper left corner. What remains of
    // the body at the right and below serves as the shaded side.
    c.round(3, 2, 31, 41, 7, r(3.5))
    c.round(8, 5, 24, 6, 2, glass(1.5))
    c.round(7, 9, 26, 13, 3, r(4.5))
    c.rect(10, 11, 12, 2, r(5))
    // The windscreen gets wider downwards, which makes the roof seem to lie further back than the
    // bonnet.
    c.slant(21, 10, [8, 32], [6, 34], glass(3))
    c.slant(21, 10, [20, 24], [14, 18], glass(5))
    c.rect(7, 31, 26, 1, r(1))
    c.rect(8, 34, 3, 6, r(5))
    for (const x of [5, 28]) c.round(x, 43, 7, 6, 2, yellow(5))
    c.rect(14, 44, 12, 4, black(3))
    c.round(3, 50, 34, 4, 1, steel(5))
  },
})
/**
 * Both cars share one drawing and differ only in the ramp of the paint.
 */
export const carBlue = car(blue)
export const carRed = car(red)

export const scarecrow: Prop = {
  w: 48,
  h: 62,
  draw(c) {
    c.rect(22, 22, 4, 39, wood(3))
    c.rect(3, 26, 42, 4, wood(3.5))
    c.rect(3, 26, 42, 1, wood(5))
    // The shirt follows the poles and covers the middle of the crossbar. The ends stay visible for
    // the straw.
    c.stamp(8, 24, 32, 24, (b) => {
      b.rect(0, 0, 32, 8, teal(3.5))
      b.rect(7, 0, 18, 22, teal(3.5))
      b.rect(7, 0, 3, 22, teal(4.5))
      b.rect(14, 12, 7, 6, red(3.5))
      b.rect(7, 20, 18, 2, woodPale(3))
    })
    // Three straws stick out at each end of the bar. The middle one starts two rows higher, at 28
    // instead of 30, so the tips are uneven.
    for (const x of [4, 39]) for (let i = 0; i < 5; i += 2) c.rect(x + i, 30 - (i % 4), 2, 6, yellow(4))
    c.stamp(16, 10, 16, 15, (b) => {
      b.round(0, 0, 16, 15, 4, cream(3.5))
      b.rect(4, 6, 2, 3, black(1))
      b.rect(10, 6, 2, 3, black(1))
      b.rect(5, 11, 7, 1, woodDark(1.5))
      b.rect(7, 9, 2, 2, orange(3))
    })
    // The hat comes after the head, since its brim covers the forehead.
    c.stamp(10, 1, 28, 13, (b) => {
      b.round(7, 0, 14, 10, 4, yellow(3.5))
      b.oval(0, 7, 28, 6, yellow(4))
      b.rect(7, 6, 14, 2, red(3))
    })
    // A crow, which the scarecrow should frighten.
    c.stamp(37, 18, 9, 8, (b) => {
      b.oval(0, 2, 7, 6, black(2.5))
      b.rect(5, 0, 4, 4, black(2.5))
      b.rect(7, 1, 1, 1, white(4))
    })
  },
}

export const well: Prop = {
  w: 48,
  h: 58,
  draw(c) {
    for (const x of [6, 38]) c.lit(x, 16, 4, 26, wood, 3)
    // The roof covers the tops of the posts. A row of tiles takes five rows, with a light first
    // row and a dark last one.
    c.slant(2, 16, [10, 38], [1, 47], (_, y) => (y % 5 === 4 ? red(1.5) : red(y % 5 === 0 ? 4.5 : 3.5)))
    c.rect(10, 24, 28, 3, woodPale(3.5))
    c.rect(23, 27, 2, 9, cream(3))
    // The rim comes after the posts and hides their feet.
    c.oval(3, 34, 42, 14, stone(4.5))
    c.oval(8, 37, 32, 8, water(1))
    c.stamp(19, 32, 10, 9, (b) => {
      b.slant(0, 9, [0, 10], [1, 9], steel(3.5))
      b.rect(0, 0, 10, 2, steel(5))
    })
    // The front wall starts at row 42 and covers the lower part of the rim and the water. It must
    // therefore come after them, or the well would look like a flat ring.
    c.rect(3, 42, 42, 12, stone(3))
    // The oval rounds off the foot of the straight wall.
    c.oval(3, 46, 42, 11, stone(3))
    for (const [x, y] of [
      [6, 46],
      [16, 49],
      [27, 48],
      [36, 46],
      [11, 52],
      [31, 53],
    ] as const) {
      c.rect(x, y, 7, 3, stone(4))
      c.rect(x, y + 3, 7, 1, stone(1.5))
    }
  },
}

/** Large slabs, seen from above; the map lays them side by side without a seam. */
export const paving: Prop = {
  w: 32,
  h: 32,
  bare: true,
  draw(c) {
    for (const [x, y, w, tone] of [
      [0, 0, 20, 3.5],
      [20, 0, 12, 4],
      [0, 16, 12, 4],
      [12, 16, 20, 3.5],
    ] as const) {
      // The slabs are 20 and 12 wide in the upper row, and 12 and 20 in the lower one, so the
      // upright joints do not meet inside the tile.
      c.rect(x, y, w, 16, plaza(tone))
      // Joints are painted only at the right and lower edges of a slab. When tiles lie side by
      // side, a single line then separates them, where joints on all sides would double it. For
      // the same reason the picture has no outline.
      c.rect(x, y + 15, w, 1, plaza(3))
      c.rect(x + w - 1, y, 1, 16, plaza(3))
    }
    for (const [x, y] of [
      [5, 6],
      [26, 22],
    ] as const)
      c.rect(x, y, 2, 1, plaza(3))
  },
}
