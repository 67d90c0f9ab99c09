// Clothes for sale: on rails, on tables and on dummies.
import type { Canvas, Material } from '../../tools/canvas'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Spot } from '../place'
import { block, board, folds } from './parts'
import { arch, counterSpots, till } from './shop-parts'

/**
 * Paints a clothes shop's stock and furniture from a few shared helpers. One number, the salt or a
 * loop index, goes through clothOf to become a colour, so a piece looks the same whenever it is
 * drawn yet differs from its neighbours. Garments, hats, piles and bags are painted on stamps of
 * their own and then set on rails, shelves, tables and dummies, back to front. The helpers count
 * on fixed sizes, such as 24 x 36 px for a garment, so the spacing in the pieces depends on those
 * sizes.
 */
const { yellow, cream, white, black, woodPale, wood, red, navy, purple, pink, teal, steel } = ramps

/** Pale floorboards in a herringbone pattern. */
export const herringbone: Material = (x, y) => {
  const column = Math.floor(x / 24)
  // Boards fall 1 px for every 2 across, and the direction flips in every other column. The
  // offsets meet at the seams: x 23 and 24 both give 0, x 47 and 48 both give 11, so the boards
  // form an unbroken zigzag.
  const down = y + ((column % 2 ? x % 24 : 23 - (x % 24)) >> 1)
  if (x % 24 === 0 || down % 8 === 0) return woodPale(3.5)
  // The chance is seeded by column and board number, so a whole board takes one shade. Odd columns
  // are otherwise a little darker than even ones.
  return woodPale(chance(column, down >> 3, 71) < 0.3 ? 4 : column % 2 ? 4.5 : 5)
}

const CLOTHS: RampName[] = ['red', 'teal', 'yellow', 'navy', 'pink', 'green', 'purple', 'orange', 'blue']
/**
 * Wraps round after nine, so 9 is red again. It needs a whole number from 0 up: a negative one
 * would find no entry, and the exclamation mark quiets just the type checker.
 */
const clothOf = (n: number): Ramp => ramps[CLOTHS[n % CLOTHS.length]!]

type Garment = 'dress' | 'jumper' | 'coat' | 'trousers'

/** A garment seen from the front, 24 x 36 px. */
function garment(c: Canvas, kind: Garment, r: Ramp): void {
  if (kind === 'dress') {
    for (const x of [8, 14]) c.rect(x, 0, 2, 4, r(3))
    c.slant(3, 10, [6, 18], [8, 16], r(4))
    // Dots sit on every fourth row and shift by half a step each time: on row 16 at x 8, 12, 16,
    // on row 20 at x 10, 14, 18.
    c.slant(13, 20, [8, 16], [0, 24], (x, y) => (y % 4 === 0 && (x + y / 2) % 4 === 0 ? white(4) : r(x > 15 ? 3 : 3.5)))
    c.rect(8, 11, 8, 2, cream(5))
    c.rect(0, 32, 24, 2, (x) => white(x % 2 ? 4 : 2.5))
  } else if (kind === 'trousers') {
    c.rect(5, 2, 14, 32, r(3.5))
    // Cuts the gap between the legs. The callers paint garments on a separate stamp, so this opens
    // the trousers and leaves what is behind them alone.
    c.clear(11, 13, 2, 21)
    c.rect(5, 3, 14, 2, wood(2))
    c.rect(11, 3, 2, 2, yellow(5))
    for (const x of [5, 13]) c.rect(x, 31, 6, 3, r(5))
    for (const x of [7, 15]) c.rect(x, 9, 1, 20, r(4.5))
  } else {
    // Jumper and coat share this branch; the length is that of the body down to the hem.
    const long = kind === 'coat' ? 35 : 24
    c.slant(0, 5, [7, 17], [1, 23], r(4))
    c.rect(0, 5, 24, 17, r(3))
    // Two rows in six of a jumper, those where y % 6 is 4 or 5, are cream stripes.
    c.rect(5, 4, 14, long - 4, (_, y) => (kind === 'jumper' && y % 6 > 3 ? cream(4) : r(3.5)))
    for (const x of [4, 19]) c.rect(x, 8, 1, 14, r(1.5))
    c.slant(0, kind === 'coat' ? 9 : 3, [8, 16], [11, 13], cream(4.5))
    // The jumper ends here, as front seam, belt and buttons belong to the coat.
    if (kind === 'jumper') return
    c.rect(12, 9, 1, 26, r(1.5))
    c.rect(5, 19, 14, 2, r(1.5))
    for (const y of [11, 15, 24]) c.rect(9, y, 2, 2, yellow(5))
  }
}

/** A row of garments of one kind, each half hidden by the next. */
function hung(c: Canvas, x: number, y: number, count: number, kind: Garment, salt: number): void {
  // Garments are 24 px wide but 11 apart, so the next hides 13 px and the last stays whole. The
  // hook sits at the middle, 11 px in. Colours step by 2 through an odd number of cloths, so nine
  // in a row would pass before one repeats.
  for (let i = 0; i < count; i++) {
    c.rect(x + i * 11 + 11, y - 4, 2, 4, steel(2))
    c.stamp(x + i * 11, y, 24, 36, (b) => garment(b, kind, clothOf(salt + i * 2)))
  }
}

const lookers = (...xs: number[]): Spot[] => xs.map((x) => ({ does: 'use', x, up: -12, face: 'up', can: ['shop'] }))

export const brassRail = (kind: Garment, salt: number): Piece => ({
  name: `clothes-rail/${kind}-${salt}`,
  w: 112,
  h: 64,
  footprint: [2, 108, 12],
  spots: lookers(28, 84),
  draw(c) {
    c.lit(3, 55, 106, 2, yellow, 3)
    for (const x of [3, 106]) {
      c.lit(x, 3, 3, 56, yellow, 3.5)
      c.oval(x - 1, 58, 5, 5, black(3))
    }
    c.lit(3, 3, 106, 3, yellow, 3.5)
    // Seven garments from x 10 end at 10 + 66 + 24 = 100, inside the right post at 106. The y of
    // 10 puts their hooks, 4 px tall, directly under the rail.
    hung(c, 10, 10, 7, kind, salt)
  },
})

function folded(c: Canvas, x: number, y: number, count: number, salt: number): void {
  // Here y is the foot of the pile, unlike in the other helpers: the stamp's height is taken off
  // it, so a pile of any count rests on the y given.
  c.stamp(x, y - count * 3 - 7, 18, count * 3 + 7, (b) => {
    // Layers are laid from the bottom up in two colours by turns. The folded top, 7 px deep, then
    // takes the first of them.
    for (let i = 0; i < count; i++) b.lit(0, b.h - 3 - i * 3, 18, 3, clothOf(salt + (i % 2) * 4), 3)
    b.rect(0, 0, 18, 7, clothOf(salt)(4))
    b.slant(0, 3, [5, 13], [8, 10], cream(5))
  })
}

function hat(c: Canvas, x: number, y: number, r: Ramp): void {
  c.stamp(x, y, 20, 11, (b) => {
    b.oval(0, 5, 20, 6, r(3.5))
    b.round(5, 0, 10, 8, 3, r(4.5))
    b.rect(5, 5, 10, 2, black(3))
    b.rect(12, 4, 3, 3, white(4))
  })
}

/** An alcove in the wall: a hat above, a rail, and drawers below. */
export const alcove = (kind: Garment, salt: number): Piece => ({
  name: `clothes-rail/alcove-${kind}-${salt}`,
  w: 92,
  h: 108,
  footprint: [0, 92, 18],
  spots: lookers(46),
  draw(c) {
    block(c, 1, 1, 90, 5, 101, cream)
    arch(c, 6, 9, 80, 79, purple(1))
    // This arch shares the right and lower edges of the one before but starts 2 px further in and
    // 3 px lower, so a dark strip is left along the left and top as depth. It is lighter above the
    // shelf at y 36.
    arch(c, 8, 12, 78, 76, (_, y) => purple(y < 36 ? 3 : 2))
    hat(c, 24, 22, clothOf(salt + 2))
    // Hat (22 + 11) and pile both end at y 33, where the shelf begins.
    folded(c, 50, 33, 2, salt)
    c.lit(8, 33, 77, 3, cream, 4)
    c.lit(7, 41, 78, 2, yellow, 4)
    hung(c, 12, 46, 5, kind, salt)
    for (const x of [6, 47]) {
      board(c, x, 90, 39, 14, cream, 3.5)
      c.rect(x + 16, 96, 8, 2, yellow(3))
    }
  },
})

/** A table with stacks of folded jumpers, and one that somebody has unfolded. */
export const jumperTable = (): Piece => ({
  name: 'jumper-table',
  w: 108,
  h: 60,
  footprint: [2, 104, 28],
  spots: lookers(54),
  draw(c) {
    for (const x of [5, 98]) c.lit(x, 44, 5, 15, wood, 3)
    block(c, 1, 10, 106, 33, 4, wood)
    // Four piles behind and three in front. The counts come out as 2, 4, 3, 2 and then 3, 2, 1.
    // The eighth place is left free for the unfolded jumper, whose sleeve hangs over the table's
    // edge.
    for (let i = 0; i < 7; i++) folded(c, 7 + (i % 4) * 25, 24 + (i >> 2) * 16, 2 + ((i * 2) % 3) - (i >> 2), i)
    c.stamp(80, 29, 22, 27, (b) => {
      b.round(0, 0, 22, 13, 4, teal(4))
      b.rect(13, 10, 6, 17, teal(3))
      b.rect(13, 24, 6, 3, cream(4))
      folds(b, 0, 2, 20, 9, 7)
    })
  },
})

/** Three dressed shop dummies. */
export const dummies = (): Piece => ({
  name: 'dummies',
  w: 148,
  h: 100,
  footprintPolygon: [
    [2, 76],
    [28, 56],
    [120, 56],
    [146, 76],
    [120, 98],
    [28, 98],
  ],
  sort: 14,
  glow: 230,
  frames: 4,
  loop: 380,
  draw(c, frame) {
    c.oval(1, 57, 146, 42, purple(1.5))
    c.oval(1, 52, 146, 41, yellow(4))
    c.oval(4, 54, 140, 37, purple(4))
    // The const assertion keeps the kinds as literal types, without which they would widen to
    // string and not pass as a Garment.
    const worn = [
      [20, 16, 'coat', teal],
      [62, 6, 'dress', red],
      [104, 16, 'jumper', navy],
    ] as const
    for (const [x, y, kind, r] of worn) {
      c.oval(x + 3, y + 58, 18, 6, wood(2))
      c.lit(x + 11, y + 46, 3, 15, wood, 3)
      c.stamp(x + 6, y + 5, 12, 15, (b) => {
        b.rect(4, 11, 4, 4, cream(2.5))
        b.oval(0, 0, 12, 13, cream(4))
      })
      // A jumper ends at the hip, so this dummy also wears trousers. They go on first, so that the
      // jumper covers the waistband.
      if (kind === 'jumper') c.stamp(x, y + 32, 24, 26, (b) => garment(b, 'trousers', ramps.sand))
      c.stamp(x, y + 19, 24, 36, (b) => garment(b, kind, r))
      hat(c, x + 2, y - 2, kind === 'dress' ? yellow : r)
    }
    // One sparkle jumps between four places. Both lists need an entry for each of the four frames.
    c.art([48, 94, 12, 134][frame]!, [26, 12, 44, 36][frame]!, ['..o..', '..o..', 'ooooo', '..o..', '..o..'], {
      o: yellow(5),
    })
  },
})

/** A stepped shelf with pairs of shoes. One shoe is missing. */
export const shoeSteps = (): Piece => ({
  name: 'shoe-steps',
  w: 104,
  h: 68,
  footprint: [1, 102, 24],
  spots: lookers(52),
  draw(c) {
    const shapes = [
      ['lm......', 'mmp.....', 'mmmpp...', 'd.mmmpll', 'd..mmmmm', 'd...dddd'],
      ['', 'lmp.....', 'mmpmp...', 'mmmmmmll', 'mmmmmmmm', 'pppppppp'],
      ['llll....', 'mmmm....', 'mmmm....', 'mmmmmml.', 'mmmmmmmm', 'dd.ddddd'],
    ]
    for (const [j, shape] of shapes.entries()) {
      // The steps are painted from the top one at the back to the lowest, each 19 px further down
      // and 8 px wider, spread evenly to both sides.
      block(c, 9 - j * 4, 6 + j * 19, 86 + j * 8, 12, j > 1 ? 11 : 7, cream)
      for (let i = 0; i < 8; i++) {
        // Halving i gives both shoes of a pair one colour, and j * 4 moves on by four pairs per
        // step.
        const r = clothOf((i >> 1) + j * 4)
        // Leaves out the sixth shoe on the top step (j is 0); on the lower steps j is not 0 and
        // lets it through.
        if (i !== 5 || j)
          c.stamp(12 + i * 9 + (i >> 1) * 3, 7 + j * 19 + (i % 2) * 2, 8, 6, (b) =>
            b.art(0, 0, shape, { l: r(5), m: r(4), d: r(1.5), p: white(4) }),
          )
      }
    }
  },
})

/** Five hats and a scarf that moves in the draught. */
export const hatTree = (): Piece => ({
  name: 'hat-tree',
  w: 52,
  h: 80,
  footprint: [15, 22, 8],
  shadow: 'round',
  frames: 2,
  loop: 700,
  spots: [{ does: 'use', x: 62, up: 2, face: 'left', can: ['shop'] }],
  draw(c, frame) {
    c.oval(15, 72, 22, 7, yellow(3))
    c.lit(25, 10, 3, 65, yellow, 3.5)
    for (const y of [26, 44]) c.lit(12, y, 28, 2, yellow, 3)
    // Just the lower corners depend on the frame, so the scarf swings from a fixed knot.
    c.slant(45, 22, [33, 38], [33 + frame * 2, 39 + frame * 2], (_, y) => (y % 6 < 3 ? red(4) : cream(4)))
    hat(c, 16, 2, red)
    // Colours start at 1 because 0 is red, which the hat on top already wears.
    for (let i = 0; i < 4; i++) hat(c, 2 + (i % 2) * 28, 17 + (i >> 1) * 18, clothOf(i + 1))
  },
})

/** A bin of clothes at half price, all mixed up. */
export const bargainBin = (): Piece => ({
  name: 'bargain-bin',
  w: 60,
  h: 66,
  footprint: [2, 56, 20],
  spots: [{ does: 'use', x: -10, up: 6, face: 'right', can: ['shop'] }],
  draw(c) {
    c.rect(42, 16, 2, 18, wood(3))
    c.oval(33, 1, 20, 20, red(3.5))
    c.art(
      38,
      6,
      ['ooo.....oo', 'o.o....oo', 'ooo...oo', '.....oo', '....oo', '...oo', '..oo...ooo', '.oo....o.o', 'oo.....ooo'],
      { o: white(4) },
    )
    // Multiplying by 17 and wrapping at 38 scatters the pieces: x offsets run 0, 17, 34, 13, 30
    // and so on. Later ones lie lower and cover earlier ones, each in a different one of the nine
    // colours.
    for (let i = 0; i < 9; i++)
      c.stamp(4 + ((i * 17) % 38), 24 + i + (i >> 1), 16, 10, (b) =>
        b.round(0, 0, 16, 10, 4, (x, y) => clothOf(i)((x + y) % 7 ? 4 : 3)),
      )
    // The bin comes after the clothes, so it hides whatever reaches below y 43 and they seem to
    // lie inside.
    c.slant(43, 22, [2, 58], [6, 54], (x, y) => wood(((x >> 2) + (y >> 1)) % 2 ? 4.5 : 3))
    c.lit(1, 41, 58, 4, wood, 4)
    c.stamp(12, 39, 6, 19, (b) => b.rect(0, 0, 6, 19, (_, y) => (y % 4 < 2 ? pink(4) : white(4))))
  },
})

export function shoppingBag(c: Canvas, x: number, y: number, r: Ramp): void {
  c.stamp(x, y, 14, 19, (b) => {
    b.round(3, 0, 8, 8, 3, black(4))
    // Hollows out the black shape so that a handle remains. It must come before the bag's body,
    // and the stamp keeps it from erasing the background.
    b.clear(4, 1, 6, 5)
    b.lit(0, 5, 14, 14, r, 4)
    b.art(4, 9, ['oo.oo', 'ooooo', '.ooo.', '..o..'], { o: white(5) })
  })
}

/** The counter for wrapping and paying, with ribbon, tissue paper, and beads behind glass. */
export const wrappingDesk = (): Piece => ({
  name: 'wrapping-desk',
  w: 148,
  h: 66,
  footprint: [1, 146, 28],
  spots: counterSpots(72, 51, ['checkout', 'work']),
  draw(c) {
    // Four shades repeated across the front make it look fluted. The counter top comes later and
    // covers the upper 3 px.
    c.rect(3, 34, 142, 31, (x) => purple([3.5, 3, 2.5, 1.5][x % 4]!))
    c.lit(92, 40, 46, 19, yellow, 3)
    c.rect(94, 42, 42, 15, navy(2))
    for (const [i, r] of [white, red, teal].entries())
      c.art(
        97 + i * 13,
        45,
        ['o.......o', 'o.......o', '.o.....o.', '.o.....o.', '..o...o..', '...ooo...', '...ooo...'],
        { o: r(5) },
      )
    c.lit(3, 61, 142, 4, yellow, 3)
    block(c, 1, 15, 146, 18, 4, cream)
    till(c, 116, 4, yellow)
    shoppingBag(c, 8, 8, pink)
    c.stamp(30, 15, 22, 14, (b) => {
      block(b, 0, 2, 22, 7, 5, teal)
      b.rect(10, 2, 2, 12, yellow(5))
      b.art(7, 0, ['ooo..ooo', '.oooooo.'], { o: yellow(5) })
    })
    for (const [i, r] of [red, purple].entries())
      c.stamp(92 + i * 10, 20, 7, 8, (b) => b.rect(0, 0, 7, 8, (_, y) => (y % 7 ? r(4) : woodPale(4))))
  },
})

/** Handbags on a round table, each on a step of its own. */
export const handbags = (): Piece => ({
  name: 'handbags',
  w: 72,
  h: 62,
  footprint: [4, 64, 22],
  shadow: 'round',
  spots: [{ does: 'use', x: 82, up: 8, face: 'left', can: ['shop'] }],
  draw(c) {
    c.round(2, 36, 68, 25, 11, (x) => cream([3.5, 3, 2.5, 2][x % 4]!))
    c.oval(1, 22, 70, 27, yellow(3.5))
    c.oval(3, 23, 66, 23, cream(4.5))
    block(c, 25, 17, 22, 7, 9, pink)
    for (const [i, [x, y]] of (
      [
        [28, 3],
        [7, 20],
        [49, 20],
        [28, 29],
      ] as const
    ).entries())
      c.stamp(x, y, 16, 16, (b) => {
        b.round(4, 0, 8, 9, 3, yellow(3))
        b.clear(5, 1, 6, 6)
        // For the four bags the index works out at 0, 3, 7 and 10, which wraps to 1, so red, navy,
        // orange and teal: no colour twice. The flap below uses the same index and must keep to
        // it.
        b.slant(6, 10, [2, 14], [0, 16], clothOf(i * 3 + (i >> 1))(3))
        b.slant(6, 5, [2, 14], [3, 13], clothOf(i * 3 + (i >> 1))(4.5))
        b.rect(7, 10, 2, 2, yellow(5))
      })
  },
})

/** A board of socks, no two of them alike. */
export const sockBoard = (): Piece => ({
  name: 'sock-board',
  w: 62,
  h: 68,
  footprint: [2, 58, 10],
  spots: lookers(31),
  draw(c) {
    for (const x of [5, 53]) c.lit(x, 50, 4, 17, yellow, 3)
    c.round(1, 1, 60, 58, 5, yellow(3.5))
    c.round(3, 3, 56, 54, 4, cream(4))
    for (let i = 0; i < 12; i++)
      c.stamp(7 + (i % 4) * 13, 6 + (i >> 2) * 17, 9, 14, (b) => {
        // Odd socks have stripes, even ones a white cuff alone. Twelve socks share nine colours,
        // but 9 is odd, so a repeated colour changes pattern: sock 0 is plain red, sock 9 striped
        // red. Leg and foot share the material, so the stripes run on.
        const knit: Material = (_, y) => (y < 2 || (i % 2 && y % 4 < 2) ? white(4) : clothOf(i)(4))
        b.rect(0, 0, 5, 13, knit)
        b.round(0, 10, 9, 4, 1, knit)
      })
  },
})
