// Where hair is washed, cut and dried.
import type { Material } from '../../tools/canvas'
import { hairs, makeRamp, ramps } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { block, board, cushion } from './parts'
import { arch, bottle, silvered, turned } from './shop-parts'

const { red, white, steel, black, yellow, woodDark, woodPale, teal, pink, blue, cream, glass, purple } = ramps

/**
 * The six colours run from dark to light. The floor below asks for tones 3.5 and 4.5, so a ramp
 * has to accept half steps.
 */
const slate = makeRamp(['#5d6c76', '#73848c', '#8a9ba0', '#a1b2b2', '#b5c4c0', '#c8d4cd'])

/** Grey and white tiles in a diamond pattern. */
export const harlequin: Material = (x, y) => {
  // u and v change along the two diagonals, so bands of 96 in both cut the floor into diamonds 48
  // px wide and 32 px high. The added 9600 is exactly 100 bands: it keeps v from going negative
  // down to y = 3200 without swapping dark and light.
  const [u, v] = [x * 2 + y * 3, x * 2 - y * 3 + 9600]
  // The parity of the two band numbers decides the tile. At x = 30, y = 20, u is 120 (band 1) and
  // v is 9600 (band 100); the sum 101 is odd, so the tile is dark.
  const isDark = (Math.floor(u / 96) + Math.floor(v / 96)) % 2
  // The first 4 units of a u band are drawn lighter, which gives the tiles a bright edge along one
  // diagonal but not along the other.
  return isDark ? slate(u % 96 < 4 ? 4.5 : 3.5) : ramps.plaza(u % 96 < 4 ? 5 : 4.5)
}

/** A mirror in a ring of bulbs, over a marble top with combs in blue water. */
export const station = (salt: number): Piece => ({
  name: `station-${salt}`,
  w: 100,
  h: 104,
  footprint: [2, 96, 22],
  glow: 130,
  lit: true,
  draw(c) {
    arch(c, 17, 1, 66, 66, woodDark(4))
    // The salt moves the reflection sideways by 13 px a step, so mirrors standing side by side do
    // not show the same streaks.
    arch(c, 24, 8, 52, 58, (x, y) => silvered(x + salt * 13, y))
    // These are the bulbs of the left half. The inner loop adds the twin at 95 - x, as a bulb is 5
    // px wide: one at 18 gets a partner at 77 that ends at 82, leaving the same 18 px to the right
    // edge.
    for (const [x, y] of [
      [18, 52],
      [18, 38],
      [19, 23],
      [27, 10],
      [40, 3],
    ] as const)
      for (const left of [x, 95 - x]) c.stamp(left, y, 5, 5, (b) => b.round(0, 0, 5, 5, 2, yellow(5)))
    c.stamp(62, 40, 9, 11, (b) => {
      b.rect(0, 0, 9, 11, white(4))
      b.rect(1, 1, 7, 7, [pink, blue, yellow][salt % 3]!(4))
    })
    block(c, 3, 66, 94, 10, 27, woodDark, 5)
    // Six drawer fronts in three columns and two rows. The yellow handle is centred: 11 + 6 + 11
    // px across and 4 + 2 + 4 px down.
    for (const x of [6, 36, 66])
      for (const y of [80, 90]) {
        board(c, x, y, 28, 10, woodDark, 4)
        c.rect(x + 11, y + 4, 6, 2, yellow(4))
      }
    // The marble starts 2 px further out than the chest on both sides, and is drawn after it so
    // that it covers the chest's upper edge.
    block(c, 1, 62, 98, 13, 3, white, 3.5)
    for (const x of [20, 52, 80]) c.line(x, 64, x + 7, 72, white(2.5))
    // The combs go in before the blue water, which starts at row 5 of the stamp. One comb
    // therefore stands out by five rows and the other by two.
    c.stamp(6, 53, 9, 17, (b) => {
      for (const x of [2, 5]) b.rect(x, x - 2, 2, 8, black(3))
      b.lit(0, 5, 9, 12, blue, 4.5)
    })
    // i + salt picks from four colours, so salt has to be 0, 1 or 2. With 2, the second bottle
    // takes the last entry, red.
    for (const i of [0, 1])
      c.stamp(80 + i * 8, 58, 5, 12, (b) => bottle(b, 0, 0, [teal, pink, purple, red][i + salt]!, i + salt))
    if (salt % 2)
      c.stamp(38, 61, 19, 12, (b) => {
        b.round(0, 0, 13, 7, 3, red(4))
        b.rect(12, 1, 7, 5, black(4))
        b.rect(4, 7, 4, 5, red(2.5))
      })
    else
      c.art(38, 65, ['rrr......ss', 'r.r...sss..', 'rrrsss.....', 'r.r...sss..', 'rrr......ss'], {
        r: red(3),
        s: steel(1),
      })
  },
})

/** A red leather chair on a chrome foot. */
export const barberChair = (): Piece => ({
  name: 'barber-chair',
  w: 52,
  h: 64,
  footprint: [6, 34, 14],
  shadow: 'round',
  sort: 22,
  spots: [
    { does: 'sit', x: 25, up: 19, face: 'right', can: ['haircut'] },
    { does: 'use', x: -9, up: 8, face: 'right', can: ['work'], baseName: 'barber' },
  ],
  draw(c) {
    // Two equal ovals, the lower one darker: the 2 px that stay visible underneath read as the
    // thickness of the foot.
    c.oval(6, 54, 36, 9, steel(2))
    c.oval(6, 52, 36, 9, white(3.5))
    // The shading is given the same left edge and width (19 and 9) as the rectangle, because it
    // works in canvas positions. Move one and the other must follow.
    c.rect(19, 44, 9, 13, turned(steel, 19, 9, 3.5))
    c.line(18, 52, 8, 48, steel(5))
    // A slant takes its top row and height, then the left and right edges at the top and at the
    // bottom. This one drifts 4 px to the right over 12 rows.
    c.slant(42, 12, [35, 40], [39, 44], red(2))
    c.lit(39, 53, 12, 3, steel, 4.5)
    c.round(6, 39, 34, 8, 3, white(3))
    c.lit(31, 26, 2, 8, steel, 4.5)
    c.round(12, 23, 24, 4, 2, cream(4))
    cushion(c, 7, 32, 33, 11, red)
    c.slant(12, 28, [2, 13], [6, 16], red(3))
    c.slant(12, 28, [1, 3], [5, 7], white(4))
    c.slant(13, 22, [5, 7], [8, 10], red(5))
    // The buttons follow the lean of the back: y >> 3 gives 2, 3 and 4, so they sit at x = 10, 11
    // and 12.
    for (const y of [18, 25, 32]) c.rect(8 + (y >> 3), y, 2, 1, red(0.5))
    c.rect(5, 8, 2, 4, steel(5))
    c.round(1, 2, 12, 7, 3, red(4))
  },
})

/** A dark mat that lies under the chair, with cut hair on it. */
export const clippings = (hair: string): Piece => ({
  name: `clippings-${hair}`,
  w: 96,
  h: 46,
  layer: 'floor',
  draw(c) {
    c.oval(1, 1, 94, 44, teal(1))
    c.oval(4, 3, 88, 40, teal(2))
    // The offsets keep the tufts on the mat, with x from 14 to 77 and y from 20 to 34. The length
    // of the hair's name seeds x, so two names of equal length scatter alike; `hair` must be a key
    // of `hairs`.
    for (let i = 0; i < 22; i++)
      c.art(
        14 + Math.floor(chance(i, hair.length) * 64),
        20 + Math.floor(chance(i, 9) * 15),
        i % 2 ? ['o..o', '.oo.'] : ['.oo', 'o..', '.o.'],
        {
          o: hairs[hair]!(4),
        },
      )
  },
})

/** A chair under a large hair dryer, whose lamp blinks while it runs. */
export const hoodDryer = (): Piece => ({
  name: 'hood-dryer',
  w: 54,
  h: 84,
  footprint: [4, 48, 20],
  sort: 22,
  frames: 3,
  states: { running: [1, 2] },
  spots: [{ does: 'sit', x: 25, up: 14, face: 'left', can: ['operate', 'rest'], anim: { self: '' } }],
  draw(c, frame) {
    for (const x of [10, 44]) c.lit(x, 74, 3, 9, yellow, 3.5)
    c.lit(46, 14, 4, 34, steel, 4.5)
    c.round(38, 38, 14, 36, 4, pink(3))
    c.rect(41, 41, 2, 22, pink(5))
    c.round(5, 64, 46, 12, 3, pink(2.5))
    cushion(c, 5, 57, 37, 12, pink, 4)
    // Frame 0 is the idle picture with the lamp out. The running state alternates frames 1 and 2,
    // which turns the lamp yellow and then red.
    c.rect(44, 66, 4, 3, frame === 1 ? yellow(5) : frame ? red(4) : pink(1))
  },
  front(c) {
    // The oval is 50 px high but is cut off flat, as 0 leaves a pixel unpainted. Rows 32 to 35
    // become the steel rim, and what lies above is the dome.
    c.oval(9, 8, 36, 50, (x, y) => (y > 35 ? 0 : y > 31 ? steel(5) : turned(teal, 9, 36, 4)(x, y)))
    c.rect(42, 17, 6, 5, steel(4))
    for (let x = 17; x < 40; x += 5) c.rect(x, 26, 2, 2, teal(1.5))
  },
})

/** A chair with a basin behind it, for washing hair. */
export const backwash = (): Piece => ({
  name: 'backwash',
  w: 76,
  h: 60,
  footprint: [3, 70, 18],
  sort: 20,
  frames: 4,
  loop: 340,
  spots: [{ does: 'sit', x: 28, up: 14, face: 'left', lounging: true }],
  draw(c, frame) {
    c.rect(52, 34, 14, 25, turned(white, 52, 14))
    c.round(8, 46, 44, 13, 2, black(3))
    c.slant(42, 12, [5, 14], [1, 10], red(2.5))
    cushion(c, 8, 36, 36, 12, red)
    c.slant(22, 22, [41, 50], [35, 46], red(3))
    c.slant(24, 16, [42, 44], [38, 40], red(5))
    c.round(44, 23, 31, 15, 6, white(2.5))
    c.oval(44, 17, 31, 14, white(4))
    // The water is inset by 3 px on the left and right of the rim drawn before it, so a white edge
    // remains.
    c.oval(47, 19, 25, 9, glass(4))
    c.lit(69, 10, 2, 11, steel, 4)
    c.lit(63, 9, 8, 2, steel, 4)
    for (const x of [50, 55, 60]) c.oval(x, 18 + (x % 2) * 2, 7, 6, white(5))
    // The bubble climbs 4 px a frame, through y = 13, 9, 5 and 1, while it sways by 2 px. A fifth
    // frame would carry it past the top of the piece.
    c.oval(53 + (frame % 2) * 2, 13 - frame * 4, 4, 4, glass(5))
  },
})

/** A shelf of rolled towels and hair dyes. */
export const dyeShelf = (): Piece => ({
  name: 'dye-shelf',
  w: 84,
  h: 96,
  footprint: [1, 82, 16],
  spots: [{ does: 'use', x: 42, up: -12, face: 'up', can: ['shop'] }],
  draw(c) {
    block(c, 1, 1, 82, 7, 87, white)
    for (let j = 0; j < 4; j++) {
      const y = 11 + j * 20
      c.rect(5, y, 74, 17, teal(1.5))
      // The upper two shelves hold bottles and the lower two hold towels. i >> 1 puts the nine
      // bottles in pairs of one colour, with a single red one at the end.
      if (j < 2)
        for (let i = 0; i < 9; i++) bottle(c, 8 + i * 8, y + 5, [pink, purple, blue, yellow, red][(i >> 1) % 5]!, j * 2)
      else
        for (let i = 0; i < 11; i++) {
          // Rolls 0 to 5 form the lower row. Rolls 6 to 10 lie 7 px higher and half a step to the
          // right, so that they rest in the gaps.
          const [x, top, r] = [6 + (i % 6) * 12 + (i > 5 ? 6 : 0), y + (i > 5 ? 1 : 8), j > 2 ? pink : cream]
          c.oval(x, top, 11, 9, r(4))
          c.art(x + 3, top + 2, ['.ooo', 'o...o', 'o.o.o', '..oo'], { o: r(2) })
        }
    }
  },
})

export const curlerTrolley = (): Piece => ({
  name: 'curler-trolley',
  w: 30,
  h: 44,
  footprint: [2, 26, 10],
  draw(c) {
    for (const x of [3, 22]) c.oval(x, 38, 5, 5, black(3))
    block(c, 2, 3, 26, 12, 24, steel, 4.5)
    for (const y of [17, 24, 31]) board(c, 4, y, 22, 7, pink, 4)
    // Two rows of three curlers. The second row starts one colour later, so no curler has the same
    // colour as the one behind it.
    for (let i = 0; i < 6; i++)
      c.lit(4 + (i % 3) * 8, 5 + Math.floor(i / 3) * 4, 6, 3, [pink, yellow, blue][(i + (i > 2 ? 1 : 0)) % 3]!, 3.5)
  },
})

/** A broom beside a heap of cut hair in many colours. */
export const broomAndHair = (): Piece => ({
  name: 'broom-and-hair',
  w: 44,
  h: 60,
  footprint: [2, 40, 8],
  shadow: 'none',
  draw(c) {
    const colours = ['chestnut', 'bright yellow', 'blue black', 'red', 'silver']
    // Shifting x by 2 and y by 1 gives clumps of 4 x 2 px that share a hair colour, and (x + y) %
    // 3 adds a lighter diagonal strand. The names listed above must exist in `hairs`.
    c.oval(20, 48, 22, 11, (x, y) => hairs[colours[Math.floor(chance(x >> 2, y >> 1) * 5)]!]!((x + y) % 3 ? 2 : 3))
    c.slant(1, 46, [4, 6], [11, 13], woodPale(4))
    c.lit(2, 46, 20, 4, red, 3.5)
    c.rect(2, 50, 20, 8, (x) => yellow(x % 2 ? 4.5 : 2.5))
  },
})

/** A racing car in which children sit to have their hair cut. */
export const kiddyCar = (): Piece => ({
  name: 'kiddy-car',
  w: 64,
  h: 50,
  footprint: [12, 40, 14],
  shadow: 'round',
  draw(c) {
    c.oval(14, 40, 36, 9, white(3))
    c.rect(28, 30, 8, 14, turned(steel, 28, 8, 3.5))
    c.round(10, 3, 8, 16, 3, black(4))
    c.slant(5, 10, [38, 41], [41, 45], glass(5))
    c.line(33, 8, 37, 15, black(3))
    // The body comes after the post, the windscreen and the black part at the back, so it hides
    // their lower ends.
    c.round(1, 14, 62, 16, 7, yellow(3.5))
    c.rect(7, 16, 50, 2, yellow(5))
    c.round(18, 13, 20, 5, 2, black(2))
    c.oval(27, 19, 10, 10, white(4))
    c.rect(31, 21, 2, 6, red(3))
    for (const x of [8, 44]) {
      c.oval(x, 22, 13, 13, black(3))
      c.oval(x + 4, 26, 5, 5, steel(5))
    }
  },
})
