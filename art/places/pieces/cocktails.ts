// A bar under a shingle roof: its bottles, its counter, and the tables that drinks are carried to.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import { boards, chance, roofTiles } from '../materials'
import type { Piece } from '../place'
import { block, board, foliage, grain, mirrored } from './parts'
import { arch, bottle, facingSeats, till, turned } from './shop-parts'
import { velvet } from './stage'

const { wood, woodPale, woodDark, yellow, teal, glass, cream, white, steel, black, red, orange, leaf } = ramps

/**
 * `backBar` picks from this list with `% 8`, so that number has to change along with its length.
 */
const SPIRITS: RampName[] = ['green', 'red', 'blue', 'white', 'purple', 'teal', 'pink', 'yellow']

/** A cocktail of 8 x 10 px, with a little umbrella or a slice of fruit. */
function cocktail(c: Canvas, x: number, y: number, colour: RampName): void {
  // Letters used by the drawings below: glass, the drink, a darker shade of the drink, pink for
  // umbrella or straw, and yellow for fruit.
  const key = { g: glass(5), d: ramps[colour](4), e: ramps[colour](3), u: ramps.pink(5), y: yellow(5) }
  const shapes = [
    [
      '.....uu.',
      '....uuuu',
      '.....g..',
      'gggggggg',
      'gdddddeg',
      '.gdddeg.',
      '..gdeg..',
      '...gg...',
      '...gg...',
      '..gggg..',
    ],
    [
      '..u.....',
      '..u..yy.',
      '.gugyyyy',
      '.gdddyy.',
      '.gdgdeg.',
      '.gdddeg.',
      '.gddgeg.',
      '.gdddeg.',
      '.geeeeg.',
      '.gggggg.',
    ],
  ]
  // The length of the colour's name chooses the glass: 'blue' has 4 letters and gets the umbrella,
  // 'red' and 'green' have an odd number and get the fruit. The remainder is 0 or 1, so there is a
  // shape for every name.
  c.stamp(x, y, 8, 10, (b) => b.art(0, 0, shapes[colour.length % 2]!, key))
}

/** The bar's lamp: a jar with three fireflies in it. */
export const fireflyJar: Piece = {
  name: 'firefly-jar',
  w: 12,
  h: 16,
  frames: 3,
  loop: 330,
  lit: true,
  draw(c, frame) {
    c.round(1, 4, 10, 11, 2, yellow(3.5))
    c.round(3, 6, 6, 7, 2, yellow(5))
    c.lit(3, 1, 6, 3, steel, 4)
    // Each firefly keeps its own row and moves one column per frame, wrapping after the third. In
    // frame 1 they are at x 5, 8 and 2, so no two ever share a column.
    for (let i = 0; i < 3; i++) c.rect(2 + ((i + frame) % 3) * 3, 5 + i * 3, 2, 2, white(5))
  },
}

/** Three lit niches full of bottles, a slate of drinks and two kegs, under moss and shingles. */
export const backBar = (): Piece => ({
  name: 'back-bar',
  w: 300,
  h: 160,
  footprint: [10, 280, 30],
  glow: 260,
  lit: true,
  draw(c) {
    c.rect(10, 44, 280, 112, boards(teal, 1.5, 10))
    // The larger arch goes first and leaves a 2 px wooden frame around the niche.
    for (const x of [66, 124, 182]) {
      arch(c, x - 2, 60, 56, 62, woodDark(3))
      // The glow repeats every 17 px, the distance between shelves, and brightens towards each
      // board. Row 70 gives step 0 and row 86 gives 16 / 4.25, rounded down to 3, so the index
      // stays within the four tones. Above row 70 the niche is dark.
      arch(c, x, 62, 52, 60, (_, y) =>
        y < 70 ? orange(0) : orange([0.5, 1, 2, 3.5][Math.floor(((y - 53) % 17) / 4.25)]!),
      )
      for (const y of [72, 89, 106]) {
        // The top shelf sits in the curve of the arch, so it has five bottles, 1 to 5; the other
        // two have seven.
        for (let i = y === 72 ? 1 : 0; i < (y === 72 ? 6 : 7); i++) {
          // The number depends on the place of the bottle. Its remainder chooses the colour, while
          // `bottle` gets the whole number: 13 gives entry 5, teal.
          const pick = Math.floor(chance(x + i, y) * 24)
          bottle(c, x + 2 + i * 7, y, ramps[SPIRITS[pick % 8]!], pick)
        }
        c.lit(x, y + 12, 52, 3, woodDark, 3.5)
        c.rect(x, y + 12, 52, 2, yellow(5))
      }
    }
    c.stamp(22, 68, 34, 44, (b) => {
      b.lit(0, 0, 34, 44, woodPale, 3)
      b.rect(2, 2, 30, 40, black(2))
      for (const [i, name] of (['pink', 'blue', 'yellow'] as const).entries()) {
        b.art(5, 6 + i * 12, ['ooooooo', '.ooooo.', '..ooo..', '...w...', '...w...', '..www..'], {
          o: ramps[name](5),
          w: white(4),
        })
        // A line of chalk for each drink, 2 px shorter each time.
        b.rect(15, 7 + i * 12, 14 - i * 2, 1, white(4))
        b.rect(15, 10 + i * 12, 6, 1, white(1))
      }
    })
    block(c, 10, 120, 280, 12, 27, woodDark, 4.5)
    for (let x = 14; x < 280; x += 34) board(c, x, 135, 32, 21, woodDark, 3.5)
    for (const x of [70, 80, 90, 190, 200, 210])
      c.art(x, 121, ['ggggg', 'ggggg', '.ggg.', '..g..', '..g..', '.ggg.'], { g: glass(5) })
    // Two kegs of 26 px stacked without a gap. The lower one overlaps the counter top, so this has
    // to come after the counter.
    for (const y of [100, 74])
      c.stamp(247, y, 28, 26, (b) => {
        b.oval(0, 0, 28, 26, steel(2))
        b.oval(2, 2, 24, 22, boards(wood, 4, 5))
        b.lit(12, 13, 4, 9, yellow, 3.5)
        b.rect(10, 12, 8, 2, yellow(5))
      })
    for (const x of [8, 285]) c.lit(x, 44, 7, 115, wood, 3)
    // The shadow under the roof. It comes after the wall, niches and posts that it darkens, and
    // before the fringe and bulbs, which stay bright.
    c.shift(15, 52, 270, 8, -1)
    c.slant(6, 38, [22, 278], [1, 299], roofTiles(ramps.roof, 3))
    c.lit(20, 3, 260, 5, woodDark, 4)
    // 27 scallops of 11 px run from x 2 to x 299, the right edge of the roof. A different width
    // would need a new start or limit to end there.
    for (let x = 2, i = 0; x < 292; x += 11, i++) {
      const r = i % 2 ? cream : teal
      c.round(x, 44, 11, 13, 4, r(3.5))
      c.rect(x, 44, 11, 4, r(2.5))
    }
    // Bulbs are 22 px apart, twice the width of a scallop, so each hangs below the middle of a
    // teal one.
    for (let x = 27; x < 280; x += 22) c.stamp(x, 57, 4, 4, (b) => b.round(0, 0, 4, 4, 1, yellow(5)))
    // Covers the seam where the roof meets the fringe.
    c.lit(1, 41, 298, 4, woodDark, 4)
    for (const [x, y, w] of [
      [4, 20, 40],
      [18, 2, 46],
      [2, 40, 22],
      [250, 4, 34],
      [268, 24, 28],
    ] as const) {
      foliage(c, x, y, w, 26, leaf, 4, x)
      // Four blossoms, a quarter of the clump's width apart, at uneven heights of 0, 7, 2 and 9
      // px. In a clump 40 px wide they start at 4, 13, 22 and 31.
      for (let i = 0; i < 4; i++)
        c.art(x + 4 + ((i * w) >> 2) - i, y + 8 + ((i * 7) % 12), ['ooo', 'oop', '.p.', '.p.'], {
          o: ramps.purple(5),
          p: ramps.purple(4),
        })
    }
  },
})

/** The bar's counter, in copper and green tiles, with a forgotten hat on it. */
export const copperCounter = (): Piece => ({
  name: 'copper-counter',
  w: 280,
  h: 68,
  footprint: [1, 278, 28],
  glow: 260,
  table: true,
  parts: [[fireflyJar, 96, 40]],
  spots: [
    { does: 'use', x: 70, up: 49, face: 'down', can: ['bartend', 'work'], baseName: 'behind_bar' },
    { does: 'use', x: 196, up: 49, face: 'down', can: ['bartend', 'work'], baseName: 'behind_bar' },
    { does: 'use', x: 256, up: -12, face: 'up', can: ['order'], baseName: 'order' },
  ],
  // The counter itself does not move. The jar with the fireflies is a separate part that brings
  // its own frames.
  draw(c) {
    // Tiles are 8 px wide, with a dark joint where `x % 8` is 3. The `+ 4` makes the tile number
    // change right after a joint: column 11 is still in tile 1, column 12 in tile 2. So a lighter
    // tile begins at its joint and not halfway.
    c.rect(4, 34, 272, 33, (x, y) =>
      teal(x % 8 === 3 || y % 14 === 7 ? 1 : 2.5 + (chance((x + 4) >> 3, (y + 7) >> 4) > 0.6 ? 0.5 : 0)),
    )
    c.shift(4, 35, 272, 4, -1)
    c.lit(4, 62, 272, 5, woodDark, 3)
    c.lit(2, 58, 276, 2, yellow, 3)
    // The dark shape is 3 px higher than the bright one painted over it, and what remains visible
    // is the edge of the counter top.
    c.round(1, 12, 278, 23, 3, orange(1.5))
    c.round(1, 12, 278, 20, 3, orange(3.5))
    grain(c, 4, 13, 272, 17, 4, 0.5)
    c.rect(3, 30, 274, 1, orange(5))
    c.stamp(8, 13, 24, 14, (b) => {
      b.oval(0, 6, 24, 8, ramps.sand(3))
      b.round(5, 0, 14, 10, 3, ramps.sand(4))
      b.rect(5, 7, 14, 2, velvet(3))
      b.line(17, 7, 21, 1, red(4))
    })
    c.stamp(122, 3, 30, 22, (b) => {
      b.lit(0, 18, 30, 4, steel, 3)
      b.lit(13, 9, 4, 10, yellow, 3)
      b.lit(1, 8, 28, 4, yellow, 3.5)
      for (const [i, r] of [red, cream, ramps.green].entries()) b.lit(3 + i * 10, 0, 4, 8, r, 3.5)
    })
    // The third fruit lies higher and is painted over the other two; the bowl then covers the
    // bottom of all three.
    c.stamp(160, 15, 18, 11, (b) => {
      for (const [i, x] of [1, 10, 5].entries()) b.oval(x, i > 1 ? 0 : 2, 7, 6, i === 1 ? ramps.green(4.5) : yellow(5))
      b.slant(6, 5, [0, 18], [3, 15], white(3.5))
    })
    c.stamp(214, 9, 7, 16, (b) => {
      // `turned` gets the left edge and the width of the shape it shades, here 0 and 7. Keep these
      // equal to the shape's own, so that the shading spans it.
      b.slant(5, 11, [0, 7], [1, 6], turned(steel, 0, 7, 4))
      b.slant(0, 5, [2, 5], [0, 7], steel(5))
    })
    cocktail(c, 42, 17, 'blue')
    cocktail(c, 110, 19, 'red')
    cocktail(c, 228, 18, 'green')
    till(c, 246, 3, yellow)
  },
})

/** A cable drum as a table, between two kegs with cushions. */
export const drumTable = (left: RampName, right: RampName): Piece => ({
  name: `table-for-two/drum-${left}-${right}`,
  w: 112,
  h: 52,
  footprint: [4, 104, 20],
  glow: 170,
  sort: 14,
  table: true,
  spots: facingSeats(112, ['eat', 'rest']),
  parts: [[fireflyJar, 50, 29]],
  draw(c) {
    // The seat is described once, for the left side, and repeated mirrored, so the two cannot
    // drift apart.
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        d.round(5, 33, 22, 18, 4, turned(wood, 5, 22))
        for (const y of [41, 47]) d.rect(5, y, 22, 1, steel(2))
        d.oval(4, 30, 24, 10, velvet(2))
        d.oval(4, 28, 24, 9, velvet(4))
        d.rect(9, 30, 8, 1, velvet(5))
      })
    // The drum is built from the ground up: lower disc, core, upper disc. Each covers part of the
    // one before it.
    c.oval(36, 38, 40, 13, woodPale(1.5))
    c.oval(36, 37, 40, 11, woodPale(3))
    // Rope around the core: every third row is dark, and the pattern moves by one row per 8
    // columns, so the windings look slanted.
    c.round(45, 28, 22, 17, 3, (x, y) => ramps.sand((y + (x >> 3)) % 3 ? 2.5 : 0.5))
    c.oval(28, 12, 56, 24, woodPale(1.5))
    c.oval(28, 9, 56, 23, (_, y) => woodPale(y % 6 === 2 ? 3 : 4.5))
    cocktail(c, 36, 13, left)
    cocktail(c, 68, 14, right)
  },
})

export const barrelTable = (drink: RampName): Piece => ({
  name: `barrel-table-${drink}`,
  w: 40,
  h: 52,
  footprint: [3, 34, 16],
  glow: 120,
  shadow: 'round',
  table: true,
  parts: [[fireflyJar, 21, 33]],
  spots: [
    { does: 'use', x: -12, up: 6, face: 'right', can: ['eat'] },
    { does: 'use', x: 52, up: 6, face: 'left', can: ['eat'] },
  ],
  // The barrel comes first, then the seams between its staves, then the hoops, which cross those
  // seams. The two guests stand 12 px outside the piece on either side.
  draw(c) {
    c.round(2, 13, 36, 38, 9, turned(wood, 2, 36))
    for (const x of [9, 16, 23, 30]) c.shift(x, 20, 1, 31, -1)
    for (const y of [27, 41]) c.rect(2, y, 36, 3, turned(steel, 2, 36, 2))
    c.oval(2, 8, 36, 16, wood(2))
    c.oval(4, 9, 32, 12, woodPale(4))
    cocktail(c, 9, 7, drink)
  },
})

/** A tin bath of ice with tonight's bottles in it. */
export const iceTub = (): Piece => ({
  name: 'ice-tub',
  w: 46,
  h: 36,
  footprint: [3, 40, 14],
  shadow: 'round',
  draw(c) {
    c.slant(16, 19, [1, 45], [5, 41], turned(steel, 1, 44, 3.5))
    c.shift(3, 28, 40, 1, -1)
    c.oval(1, 8, 44, 16, steel(5))
    // Halving both coordinates gives blocks of 2 x 2 px the same colour, so the ice looks like
    // cubes instead of noise.
    c.oval(3, 10, 40, 12, (x, y) => (chance(x >> 1, y >> 1) < 0.5 ? white(5) : glass(4)))
    // Bottles are 8 px apart, and every second one stands 3 px lower. They follow the ice, because
    // they stick out above it.
    for (const [i, name] of (['green', 'wood', 'green', 'red'] as const).entries())
      c.stamp(8 + i * 8, 3 + (i % 2) * 3, 5, 12, (b) => bottle(b, 0, 0, ramps[name], 0))
  },
})
