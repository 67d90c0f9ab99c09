/**
 * Furniture that residents buy. The client's catalogue gives each piece's footprint and free tabletop in pixels: draw
 * the piece on that footprint, and leave the tabletop empty.
 */
import { sketch } from '../icons/sketch'
import { block, board, cushion, foliage, folds, grain, knob, pot } from '../places/pieces/parts'
import { Canvas } from '../tools/canvas'
import { hypot, sin } from '../tools/maths'
import { ramps, shade, type Ramp } from '../tools/palette'

const { wood, woodPale, woodDark, steel, stone, white, cream, glass, yellow, red, orange, teal, blue, navy } = ramps
const { leaf, hedge, purple, black, pink, water, sand } = ramps

/**
 * A piece's picture size in pixels and how to paint it. paint in family.ts passes a new canvas of
 * that size and calls outlineOnce after draw.
 */
export interface Piece {
  w: number
  h: number
  draw(c: Canvas): void
}

/**
 * Each leg gets a light left column and a dark right one over its middle tone. With a `wide` of 2,
 * as at the back of the side table, no middle tone is left.
 */
const legs = (c: Canvas, xs: number[], y: number, h: number, r: Ramp, wide = 3): void => {
  for (const x of xs) {
    c.rect(x, y, wide, h, r(2.5))
    c.rect(x, y, 1, h, r(4))
    c.rect(x + wide - 1, y, 1, h, r(1.5))
  }
}

/** Glass in front of things: a slanting band where everything is lighter. */
function gleam(c: Canvas, x: number, y: number, h: number, wide = 4): void {
  // The top edge lies half the height farther right than the bottom one: at x 11 with a height of
  // 15, the band runs from columns 18 to 22 down to 11 to 15.
  const lean = h >> 1
  // It lightens the pixels it finds, so it has to come after the things behind the glass; where
  // two gleams overlap, both count.
  c.slant(y, h, [x + lean, x + lean + wide], [x, x + wide], (i, j) => shade(c.get(i, j), 1))
}

// ---- chests and cupboards -----------------------------------------------------------------------------------

const nightstand: Piece = {
  w: 32,
  h: 48,
  draw(c) {
    // The legs go first, so that the body, which reaches a row further down than their tops,
    // covers where they begin.
    legs(c, [3, 26], 33, 4, woodDark)
    block(c, 2, 1, 28, 14, 19, wood)
    grain(c, 3, 2, 26, 12, 3)
    for (const y of [17, 25]) {
      board(c, 4, y, 24, 8, wood, 3.5)
      knob(c, 15, y + 3)
    }
  },
}

/** Painted grey, with a book on its open shelf. */
const grayNightstand: Piece = {
  w: 32,
  h: 48,
  draw(c) {
    legs(c, [3, 26], 34, 3, stone)
    block(c, 2, 1, 28, 14, 20, stone, 4.5)
    c.rect(4, 3, 24, 10, stone(4.5))
    board(c, 4, 16, 24, 7, stone, 4)
    knob(c, 14, 18, woodPale, 4)
    // The dark inside of the shelf. Row 33 is its lit floor, and the things on it end right above:
    // 29 + 4 and 27 + 6 are 33.
    c.rect(4, 24, 24, 10, stone(0.5))
    c.rect(4, 33, 24, 1, stone(4))
    c.stamp(6, 29, 12, 4, (b) => {
      b.rect(0, 2, 12, 2, navy(4))
      b.rect(1, 0, 10, 2, orange(4))
    })
    c.stamp(21, 27, 4, 6, (b) => b.lit(0, 0, 4, 6, teal, 3.5))
  },
}

const displayCabinet: Piece = {
  w: 64,
  h: 96,
  draw(c) {
    legs(c, [4, 54], 74, 4, woodDark, 5)
    block(c, 1, 2, 61, 12, 62, wood)
    grain(c, 2, 3, 59, 10, 5)
    c.rect(1, 14, 61, 3, wood(4.5))
    c.rect(1, 17, 61, 1, wood(1.5))
    // The shelves, with trophies, a plate, cups and a teapot.
    c.rect(5, 20, 53, 38, woodDark(1.5))
    c.rect(5, 20, 53, 2, woodDark(0.5))
    // The boards of two shelves, each with a shadow beneath. They belong before the things, and
    // the trophies and the plate end at row 37, just above the first board.
    for (const y of [38, 57]) {
      c.rect(5, y, 53, 2, wood(4))
      c.rect(5, y + 2, 53, 1, wood(1.5))
    }
    for (const [x, r] of [
      [9, yellow],
      [43, steel],
    ] as const)
      c.stamp(x, 26, 10, 12, (b) => {
        b.rect(0, 0, 10, 3, r(4.5))
        b.rect(2, 3, 6, 3, r(3.5))
        b.rect(4, 6, 2, 3, r(2.5))
        b.rect(2, 9, 6, 3, r(3.5))
        b.rect(2, 1, 1, 4, r(5))
      })
    c.stamp(25, 25, 13, 13, (b) => {
      b.oval(0, 0, 13, 13, white(4))
      b.oval(2, 2, 9, 9, blue(4))
      b.oval(4, 4, 5, 5, white(4))
    })
    for (const [i, r] of [pink, teal, pink].entries())
      c.stamp(9 + i * 9, 50, 6, 6, (b) => {
        b.rect(0, 0, 6, 5, r(4))
        b.rect(0, 0, 6, 1, r(5))
        b.rect(1, 5, 4, 1, r(2))
      })
    c.stamp(41, 45, 12, 11, (b) => {
      b.oval(1, 2, 9, 9, cream(4))
      b.rect(9, 5, 3, 2, cream(3))
      b.rect(4, 0, 3, 2, cream(3))
      b.rect(2, 6, 7, 1, pink(3))
    })
    // The doors' glass: two bars and a streak of light.
    for (const x of [5, 32]) {
      c.rect(x - 1, 19, 1, 40, wood(4))
      for (const y of [22, 41]) gleam(c, x + 6, y, 15)
    }
    c.rect(30, 19, 3, 40, wood(3.5))
    c.rect(32, 19, 1, 40, wood(1.5))
    knob(c, 28, 41)
    knob(c, 34, 41)
    for (const x of [4, 32]) {
      board(c, x, 61, 27, 12, wood, 3.5)
      knob(c, x + 12, 65)
    }
  },
}

const wardrobe: Piece = {
  w: 64,
  h: 96,
  draw(c) {
    legs(c, [4, 54], 82, 4, woodDark, 5)
    block(c, 1, 1, 61, 14, 68, woodDark, 4)
    grain(c, 2, 2, 59, 12, 9)
    c.rect(1, 15, 61, 3, woodDark(4.5))
    c.rect(1, 18, 61, 1, woodDark(1))
    board(c, 4, 20, 27, 48, woodDark, 3.5)
    board(c, 8, 24, 19, 18, woodDark, 4)
    board(c, 8, 45, 19, 19, woodDark, 4)
    // A long mirror in the other door.
    board(c, 31, 20, 27, 48, woodDark, 3.5)
    c.rect(35, 24, 19, 40, woodDark(1))
    c.rect(36, 25, 17, 38, glass(3.5))
    // Both streaks lean left on their way down and stay inside the glass, columns 36 to 52; move
    // them along if the mirror moves.
    c.slant(26, 36, [46, 50], [37, 41], glass(5))
    c.slant(40, 22, [51, 53], [45, 47], glass(4.5))
    c.rect(36, 25, 17, 1, glass(1.5))
    knob(c, 27, 43)
    knob(c, 32, 43)
    board(c, 4, 70, 54, 11, woodDark, 3.5)
    knob(c, 16, 74, yellow, 4)
    knob(c, 42, 74, yellow, 4)
    c.stamp(36, 3, 20, 11, (b) => {
      b.round(0, 1, 20, 10, 3, cream(3))
      b.round(1, 0, 18, 7, 3, cream(4))
      b.rect(8, 0, 4, 7, red(4))
      b.rect(8, 7, 4, 4, red(3))
    })
  },
}

const glassWardrobe: Piece = {
  w: 64,
  h: 96,
  draw(c) {
    legs(c, [6, 54], 81, 3, steel, 3)
    block(c, 4, 3, 54, 14, 65, white, 4.5)
    // A basket and a hat box on top.
    c.stamp(9, 5, 21, 9, (b) => {
      // Steps of 3 alternate between even and odd, so `x % 2` changes the tone from one strip to
      // the next: 0 light, 3 darker, 6 light.
      for (let x = 0; x < 21; x += 3) b.rect(x, 0, 3, 9, woodPale(x % 2 ? 3 : 3.5))
      for (let y = 3; y < 9; y += 3) b.rect(0, y, 21, 1, woodPale(2))
      b.rect(0, 0, 21, 2, woodPale(4.5))
    })
    c.stamp(37, 5, 15, 9, (b) => {
      b.round(0, 0, 15, 9, 3, pink(3))
      b.round(0, 0, 15, 5, 2, pink(4))
      b.rect(6, 0, 3, 9, white(4))
    })
    c.rect(7, 20, 48, 44, glass(2))
    c.rect(7, 20, 48, 2, glass(0.5))
    c.rect(8, 24, 46, 1, steel(4))
    const clothes: [Ramp, number, number][] = [
      [red, 8, 26],
      [cream, 7, 22],
      [teal, 8, 30],
      [yellow, 7, 20],
      [navy, 9, 28],
    ]
    // Each garment is followed by one free column: the five start at 8, 17, 25, 34 and 42, and the
    // last ends at 50, inside the glass, which ends at 54. Much wider clothes would run into the
    // frame.
    let x = 8
    for (const [r, w, h] of clothes) {
      c.rect(x + (w >> 1), 23, 1, 3, steel(5))
      c.stamp(x, 26, w, h, (b) => {
        b.slant(0, 3, [(w >> 1) - 1, (w >> 1) + 2], [0, w], r(4))
        b.rect(0, 3, w, h - 3, r(3.5))
        folds(b, 0, 3, w, h - 3, 5)
      })
      x += w + 1
    }
    for (const shoe of [10, 17, 40, 47])
      c.stamp(shoe, 60, 5, 3, (b) => b.lit(0, 0, 5, 3, shoe < 30 ? orange : black, 3.5))
    for (const door of [7, 31]) {
      gleam(c, door + 2, 23, 26, 3)
      c.rect(door - 1, 19, 1, 46, white(4))
    }
    c.rect(29, 19, 4, 46, white(4))
    c.rect(32, 19, 1, 46, white(2))
    c.rect(29, 38, 1, 7, steel(2))
    c.rect(32, 38, 1, 7, steel(2))
    for (const drawer of [7, 32]) {
      board(c, drawer, 67, 24, 12, white, 4)
      c.rect(drawer + 8, 72, 8, 1, steel(2))
    }
  },
}

// ---- tables and a chair -------------------------------------------------------------------------------------

const sideTable: Piece = {
  w: 32,
  h: 64,
  draw(c) {
    legs(c, [3, 26], 24, 25, woodPale)
    // The back legs are thinner and end five rows higher, which places them behind.
    legs(c, [6, 24], 24, 20, woodPale, 2)
    c.rect(5, 37, 22, 5, woodPale(4))
    c.rect(5, 41, 22, 1, woodPale(5))
    c.rect(4, 42, 24, 2, woodPale(2))
    c.stamp(9, 34, 13, 6, (b) => {
      b.rect(0, 3, 13, 3, blue(3.5))
      b.rect(1, 0, 11, 3, cream(4))
      b.rect(1, 0, 11, 1, cream(5))
    })
    // The top goes over the upper ends of the legs. The dark shape is 3 rows taller than the light
    // one on it, and these rows are the front edge; the other tables are built alike, with 2 and 4
    // rows.
    c.round(2, 11, 28, 17, 3, woodPale(2))
    c.round(2, 11, 28, 14, 3, woodPale(4))
    c.rect(4, 12, 24, 1, woodPale(5))
    c.rect(3, 24, 26, 1, woodPale(5))
    grain(c, 5, 13, 22, 10, 1)
  },
}

const decorativeTable: Piece = {
  w: 64,
  h: 48,
  draw(c) {
    // Legs that bend towards each other.
    for (const [x, flip] of [
      [4, 1],
      [55, -1],
    ] as const)
      for (let i = 0; i < 17; i++) {
        // The sine makes the shift 0 at both ends and 2 in the middle; `flip` reverses it on the
        // right, so the legs go from columns 4 and 55 to 6 and 53 at i = 8.
        const bow = Math.round(sin((i / 16) * Math.PI) * 2) * flip
        c.rect(x + bow, 26 + i, 4, 1, wood(2.5))
        c.dot(x + bow, 26 + i, wood(4.5))
        c.dot(x + bow + 3, 26 + i, wood(1.5))
      }
    c.rect(3, 22, 58, 8, wood(3))
    c.rect(3, 22, 58, 1, wood(1.5))
    for (const x of [8, 44]) c.slant(30, 3, [x, x + 12], [x + 4, x + 8], wood(2.5))
    board(c, 20, 23, 24, 7, wood, 4)
    knob(c, 31, 26)
    c.round(1, 6, 62, 18, 3, wood(2))
    c.round(1, 6, 62, 16, 3, wood(4))
    c.rect(4, 7, 56, 1, wood(5))
    c.rect(2, 21, 60, 1, wood(5))
    c.rect(5, 9, 54, 11, wood(4.5))
    c.rect(6, 10, 52, 9, wood(4))
    grain(c, 7, 10, 50, 9, 6)
  },
}

/**
 * The tray comes first and the things on it after. The second cup has the shapes of the first, 7
 * to the right and 5 up, so move its two parts together.
 */
const TEA = `
  teal+0.6 box 3 18 35 13 3
  cream bow 2.4 8,16 4.4,17 4.6,21 8,22; cream poly 18,19 24,14 23,19 18,24
  cream+0.4 oval 7 13 13 13; tint red box 7 19 13 2; cream+0.6 oval 10 11.6 7 3.6; red box 12.6 9.6 2 2
  cream+0.4 box 23 23 6 5 2; wood=3 box 24 23 4 2
  cream+0.4 box 30 18 6 5 2; wood=3 box 31 18 4 2
  glass+1 oval 40 20 13 9; woodPale+0.4 oval 43 20 7 6; woodDark=2 dots 45,22 47,23 45,24
`

const coffeeTable: Piece = {
  w: 64,
  h: 64,
  draw(c) {
    legs(c, [5, 55], 46, 12, woodDark, 4)
    c.round(1, 26, 62, 26, 8, woodDark(2))
    c.round(1, 26, 62, 22, 8, woodDark(4))
    c.rect(8, 27, 48, 1, woodDark(5))
    c.rect(7, 47, 50, 1, woodDark(5))
    grain(c, 8, 29, 48, 17, 4)
    // A tray with a teapot and two cups, and a plate with a biscuit.
    c.draw(sketch(TEA, 56), 4, 14)
  },
}

/** Velvet, buttons and gilded feet. */
const decorativeChair: Piece = {
  w: 64,
  h: 64,
  draw(c) {
    const r = purple
    for (const x of [12, 45]) c.rect(x, 48, 5, 5, yellow(3))
    c.round(12, 3, 39, 34, 12, yellow(3))
    c.round(12, 3, 39, 30, 12, yellow(4))
    // Starts 2 pixels inside the gold shape on the left, right and top, which leaves a gilded rim
    // there.
    c.round(14, 5, 35, 34, 10, r(3))
    c.round(15, 6, 33, 12, 8, r(4))
    for (const [x, y] of [
      [22, 14],
      [31, 11],
      [40, 14],
      [26, 21],
      [36, 21],
    ] as const) {
      c.rect(x, y, 2, 2, r(1))
      c.dot(x, y + 2, r(5))
      c.line(x + 2, y + 2, x + 4, y + 5, r(2.5))
    }
    cushion(c, 17, 27, 30, 13, r, 4)
    c.rect(17, 40, 30, 9, r(3))
    c.rect(17, 40, 30, 1, r(1.5))
    c.rect(17, 47, 30, 2, yellow(3.5))
    // The armrests come after the seat because they overlap its ends: the left one takes columns
    // 11 to 20, and the cushion starts at 17.
    for (const x of [11, 43]) {
      c.round(x, 23, 10, 27, 4, r(3))
      c.round(x, 23, 10, 9, 4, r(4.5))
      c.rect(x + 1, 47, 8, 2, yellow(3.5))
      c.rect(x + 8, 32, 1, 14, r(2))
    }
  },
}

// ---- plants -------------------------------------------------------------------------------------------------

/** A broad leaf with slits. `turn` rotates it about the middle of the picture, where the stems meet. */
const splitLeaf = (turn: number, out: number, tone: string) => `
  turn ${turn}
  leaf line 2 36,36 36,${36 - out}
  ${tone} blob =36,${17 - out}! 30,${22 - out} 27.6,${30 - out} 30.6,${36 - out} 36,${34 - out}!
  +1.4 line 1 35.6,${21 - out} 35.6,${33 - out}
  -2.4 line 1 28,${26 - out} 33,${29 - out}; -2.4 line 1 43,${26 - out} 38.4,${29 - out}
  -2.4 line 1 30.6,${21.6 - out} 33.6,${25 - out}; -2.4 line 1 41,${21.6 - out} 38,${25 - out}
`
/**
 * Listed from back to front. `out` moves a leaf away from 36,36 before the turn: at 8 its stem
 * ends at 36,28 and its tip lies at 36,9. The last leaf, moved by just 2, sits closest to where
 * the stems meet.
 */
const LEAVES = [
  splitLeaf(-78, 8, 'leaf'),
  splitLeaf(80, 12, 'leaf'),
  splitLeaf(-38, 15, 'leaf+0.6'),
  splitLeaf(42, 17, 'leaf+0.4'),
  splitLeaf(2, 17, 'hedge'),
  splitLeaf(-8, 2, 'hedge+0.5'),
].join('')

const pottedPlant: Piece = {
  w: 64,
  h: 80,
  draw(c) {
    pot(c, 15, 40, 26, 22, orange)
    c.rect(17, 49, 21, 2, cream(4))
    // The shift puts the sketch's turning point 36,36 at 28,41, over the middle of the pot: 15 +
    // 26 / 2 is 28.
    c.draw(sketch(LEAVES, 72), -8, 5)
  },
}

/** A small tree, clipped into a ball. */
const roundPlant: Piece = {
  w: 32,
  h: 80,
  draw(c) {
    c.rect(14, 28, 3, 22, wood(2.5))
    c.rect(14, 28, 1, 22, wood(4))
    pot(c, 5, 47, 21, 19, white)
    foliage(c, 7, 41, 17, 9, hedge, 4, 3)
    // The foliage starts outside this helper canvas and reaches beyond it, so its own edge is cut
    // off and the circle test below alone shapes the ball.
    const crown = new Canvas(28, 28)
    foliage(crown, -5, -5, 38, 38, hedge, 4, 5)
    // Copies the pixels within 13.8 of 13.5,13.5, the middle of pixels 0 to 27. The sum of x and y
    // lights the ball from the upper left: 5,10 gives 15 and gets lighter, 20,20 gives 40 and gets
    // darker, and sums from 20 to 34 keep their tone.
    for (let y = 0; y < 28; y++)
      for (let x = 0; x < 28; x++)
        if (hypot(x - 13.5, y - 13.5) < 13.8)
          c.dot(x + 2, y + 3, shade(crown.get(x, y), x + y < 20 ? 0.5 : x + y > 34 ? -1 : 0))
  },
}

const bonsai: Piece = {
  w: 32,
  h: 48,
  draw(c) {
    c.round(7, 37, 18, 9, 2, blue(2.5))
    c.round(6, 36, 20, 4, 1, blue(4))
    c.rect(8, 37, 16, 1, leaf(3))
    for (const x of [9, 20]) c.rect(x, 45, 3, 1, blue(1))
    // A crooked trunk.
    for (const [x, y, w] of [
      [14, 33, 5],
      [13, 30, 4],
      [11, 27, 4],
      [10, 24, 4],
      [11, 21, 4],
      [14, 18, 3],
      [16, 15, 3],
    ] as const) {
      // The pieces are 4 rows high but start 3 rows apart, so neighbours share a row and the trunk
      // has no gaps where it shifts sideways.
      c.rect(x, y, w, 4, wood(2.5))
      c.rect(x, y, 1, 4, wood(4))
    }
    c.rect(15, 24, 6, 2, wood(2.5))
    foliage(c, 2, 15, 13, 9, leaf, 4, 2)
    foliage(c, 18, 19, 13, 8, leaf, 4, 4)
    foliage(c, 9, 5, 16, 12, leaf, 4, 1)
  },
}

// ---- lamps --------------------------------------------------------------------------------------------------

/** Three legs and a linen shade. */
const floorLamp: Piece = {
  w: 32,
  h: 96,
  draw(c) {
    // Each slanting leg is a light and a dark line side by side. The legs start at row 36, right
    // below the shade, whose 28 rows begin at 8.
    c.line(14, 36, 4, 79, wood(3))
    c.line(15, 36, 5, 79, wood(2))
    c.line(16, 36, 26, 79, wood(3))
    c.line(17, 36, 27, 79, wood(2))
    c.rect(14, 36, 3, 36, wood(3.5))
    c.rect(16, 36, 1, 36, wood(2))
    c.rect(9, 58, 13, 2, wood(4))
    c.slant(8, 28, [5, 27], [2, 30], cream(4))
    c.slant(9, 26, [6, 10], [4, 8], white(4.5))
    c.slant(8, 28, [22, 27], [24, 30], cream(3))
    c.rect(5, 8, 22, 2, yellow(3.5))
    c.rect(2, 34, 28, 2, yellow(3.5))
    for (const x of [10, 16, 21]) c.line(x, 11, x + (x > 15 ? 1 : -1), 33, cream(3))
  },
}

const tableLamp: Piece = {
  w: 32,
  h: 34,
  draw(c) {
    c.rect(14, 17, 4, 5, yellow(3))
    c.oval(10, 19, 12, 12, red(3))
    c.oval(11, 20, 6, 6, red(4.5))
    c.rect(12, 22, 1, 3, red(5))
    c.rect(10, 30, 12, 3, yellow(3))
    c.rect(10, 30, 12, 1, yellow(4.5))
    c.slant(1, 17, [10, 22], [5, 27], cream(4))
    c.slant(2, 15, [11, 13], [7, 10], white(5))
    c.slant(1, 17, [19, 22], [23, 27], cream(2.5))
    c.rect(5, 17, 22, 1, cream(2))
  },
}

/** The lamp fills only the lower half of its file. */
const jointedLamp: Piece = {
  w: 32,
  h: 68,
  draw(c) {
    // Rows are counted from the middle of the file, so the whole lamp can be moved by this number.
    const y = 34
    c.round(7, y + 28, 17, 5, 2, teal(3))
    c.rect(9, y + 28, 13, 1, teal(5))
    // The arm is drawn twice, light and then dark one column to the right: from the foot to the
    // elbow at 8,y+17, then to the head at 18,y+6.
    for (const [i, colour] of [steel(4), steel(2)].entries()) {
      c.line(14 + i, y + 28, 8 + i, y + 17, colour)
      c.line(8 + i, y + 17, 18 + i, y + 6, colour)
    }
    // Squares of 3 pixels centred on the elbow and the upper end, 8,17 and 18,6, hence one less in
    // both directions. They cover the ends of the lines.
    for (const [x, j] of [
      [7, 16],
      [17, 5],
    ] as const)
      c.stamp(x, y + j, 3, 3, (b) => b.rect(0, 0, 3, 3, yellow(4)))
    c.slant(y + 3, 10, [20, 24], [17, 29], teal(3.5))
    c.slant(y + 4, 8, [20, 22], [18, 21], teal(5))
    c.rect(18, y + 13, 10, 2, yellow(5))
  },
}

// ---- on the wall and on the table ---------------------------------------------------------------------------

/** Hills behind a lake. The picture's frame is smaller than its file. */
const wallPicture: Piece = {
  w: 64,
  h: 32,
  draw(c) {
    const [x, y, w, h] = [13, 5, 38, 18]
    c.lit(x, y, w, h, wood, 3.5)
    c.rect(x + 2, y + 2, w - 4, h - 4, glass(5))
    c.rect(x + 2, y + 2, w - 4, 4, orange(5))
    c.oval(x + 25, y + 3, 5, 5, yellow(5))
    c.slant(y + 5, 7, [x + 9, x + 11], [x + 3, x + 18], purple(3.5))
    c.slant(y + 7, 5, [x + 19, x + 21], [x + 12, x + 30], purple(2.5))
    // The lake comes after the hills and covers their lowest row, so that the shore is level.
    c.rect(x + 2, y + 11, w - 4, 5, blue(4))
    for (const [i, j] of [
      [5, 12],
      [15, 14],
      [26, 12],
    ] as const)
      c.rect(x + i, y + j, 6, 1, blue(5))
    c.slant(y + 9, 3, [x + 31, x + 32], [x + 29, x + 34], white(4))
    c.rect(x + 28, y + 12, 7, 1, red(3))
  },
}

const aquarium: Piece = {
  w: 64,
  h: 64,
  draw(c) {
    const [x, y] = [11, 11]
    c.rect(x, y, 42, 42, black(3))
    c.rect(x, y, 42, 7, black(4))
    c.rect(x, y, 42, 1, black(5))
    c.rect(x + 14, y + 2, 14, 2, glass(5))
    c.rect(x + 2, y + 7, 38, 31, water(3.5))
    c.rect(x + 2, y + 7, 38, 2, water(5))
    c.rect(x + 2, y + 33, 38, 6, sand(3))
    for (let i = 4; i < 38; i += 5) c.rect(x + i, y + 34 + (i % 3), 2, 1, sand(1.5))
    // Water plants, with column, height and colour, grow up from the sand. The rounded sine sways
    // them by one pixel at most, and every fourth pixel is lighter.
    for (const [i, h, r] of [
      [5, 18, leaf],
      [8, 12, hedge],
      [33, 21, leaf],
      [36, 13, hedge],
    ] as const)
      for (let j = 0; j < h; j++) c.rect(x + i + Math.round(sin(j / 3)), y + 33 - j, 2, 1, r(j % 4 ? 4 : 5))
    // A castle with a light in its gate.
    c.stamp(x + 16, y + 24, 12, 10, (b) => {
      b.rect(0, 2, 12, 8, stone(3.5))
      for (const i of [0, 5, 10]) b.rect(i, 0, 2, 2, stone(4.5))
      b.rect(0, 2, 1, 8, stone(5))
      b.rect(4, 5, 4, 5, stone(0.5))
      b.dot(5, 6, yellow(5))
    })
    // The fish faces right unless `left` is set, which swaps the sides of body, tail and eye
    // within the 9 columns. The notch can be cut out only once the tail is there.
    const fish = (i: number, j: number, r: Ramp, left = false) =>
      c.stamp(x + i, y + j, 9, 5, (b) => {
        b.oval(left ? 0 : 2, 0, 7, 5, r(4))
        b.rect(left ? 7 : 0, 0, 2, 5, r(3))
        b.clear(left ? 8 : 0, 2, 1, 1)
        b.rect(left ? 2 : 5, 0, 1, 5, white(4))
        b.dot(left ? 1 : 7, 1, black(0))
      })
    fish(11, 13, orange)
    fish(23, 18, yellow, true)
    for (const [i, j] of [
      [29, 11],
      [30, 15],
      [28, 22],
    ] as const)
      c.rect(x + i, y + j, 2, 2, white(5))
    // The reflection on the front glass comes this late so that it lies over the plants.
    c.slant(y + 10, 20, [x + 9, x + 12], [x + 4, x + 6], glass(5))
    c.rect(x, y + 39, 42, 3, black(2.5))
  },
}

/**
 * The keys become file names in family.ts, such as public/assets/furniture/gray_nightstand.png, so
 * renaming one moves its picture. A piece that is not listed here is not painted.
 */
export const PIECES: Record<string, Piece> = {
  nightstand,
  gray_nightstand: grayNightstand,
  side_table: sideTable,
  decorative_table: decorativeTable,
  coffee_table: coffeeTable,
  decorative_chair: decorativeChair,
  potted_plant: pottedPlant,
  round_plant: roundPlant,
  bonsai,
  display_cabinet: displayCabinet,
  wardrobe,
  glass_wardrobe: glassWardrobe,
  floor_lamp: floorLamp,
  wall_picture: wallPicture,
  table_lamp: tableLamp,
  jointed_lamp: jointedLamp,
  aquarium,
}
