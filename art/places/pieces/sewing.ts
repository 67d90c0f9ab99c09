// Where clothes are made: machines, cloth, thread, the cutting table and the iron.
import type { Canvas } from '../../tools/canvas'
import { ramps, type Ramp } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { emblem, EMBLEMS, mug, nth, spotInFront, steam, trestle, wheel } from './indoor-parts'
import { block, board, folds, grain, knob } from './parts'

const {
  wood,
  woodPale,
  woodDark,
  white,
  cream,
  steel,
  black,
  yellow,
  red,
  pink,
  teal,
  blue,
  navy,
  purple,
  green,
  orange,
} = ramps
/**
 * The order matters, since cloths, spools and buttons pick by index. The shelves multiply a chance
 * by 10, the length of this list, so a colour added here would not turn up there.
 */
const CLOTHS = [pink, teal, yellow, blue, red, purple, cream, green, orange, navy]

/** Draws the n-th kind of cloth: dotted, plain, striped or checked. */
export function cloth(c: Canvas, x: number, y: number, w: number, h: number, n: number): void {
  // Callers pass numbers beyond the ten colours, such as 14, so the lookup must cope with an index
  // past the end of the list. The same n also chooses the pattern.
  const r = nth(CLOTHS, n)
  c.lit(x, y, w, h, r, 3.5)
  // The pattern stays 1 px inside the lit edge. It counts from the canvas it is given, so cloth
  // drawn in a stamp keeps its pattern wherever the stamp is put.
  c.rect(x + 1, y + 1, w - 2, h - 2, (i, j) => {
    // j & 4 moves every second row of dots by 2 px: row 1 has them at 1, 5 and 9, row 5 at 3, 7
    // and 11.
    const dotted = j % 4 === 1 && (i + (j & 4) / 2) % 4 === 1
    const isMarked = nth([dotted, false, j % 4 === 0, i % 4 === 0 || j % 4 === 0], n)
    // Dotted cloth, where n % 4 is 0, gets white marks; the others use a lighter tone of their own
    // colour. 0 lets the plain cloth show.
    return isMarked ? (n % 4 ? r(5) : white(4)) : 0
  })
}

/**
 * The thread fills rows 1 to 6, and the pale ends go on rows 0 and 7, so a spool is 8 px high.
 */
function spool(c: Canvas, x: number, y: number, r: Ramp): void {
  c.lit(x, y + 1, 5, 6, r, 3.5)
  for (const j of [0, 7]) c.rect(x, y + j, 5, 1, woodPale(5))
}

const stoolSeat = (c: Canvas): void => {
  c.round(1, 1, 26, 11, 4, purple(2.5))
  c.round(1, 1, 26, 7, 4, purple(4))
  for (let x = 4; x < 25; x += 4) c.dot(x, 9, yellow(5))
}

/** A sewing machine, shown while the studio has it set up, and its stool, which hides the legs of whoever sews. */
export function sewingMachine(n: number): Piece {
  // This one string is the required workstation, the seat pose and the exact name of the sitting
  // spot, so the three stay equal. The piece's own name is spelt with hyphens instead.
  const name = `sewing_machine_${n}`
  const objectFields = { requires_workstation: name }
  const enamel = nth([black, teal, cream, red, black, blue], n)
  const stool: Piece = {
    name: 'sewing-stool',
    w: 28,
    h: 24,
    objectFields,
    draw(c) {
      for (const x of [4, 21]) c.lit(x, 10, 3, 13, woodDark, 3.5)
      c.rect(7, 17, 14, 2, woodDark(3))
      stoolSeat(c)
    },
  }
  // A copy of the stool, drawing included, with its own name, its own sort value and the seat pose
  // added. Both are placed at the same offset below, so they cover each other exactly.
  const seat: Piece = {
    ...stool,
    name: 'sewing-stool-seat',
    sort: 0,
    objectFields: { ...objectFields, seat_pose: name },
  }
  return {
    name: `sewing-machine-${n}`,
    w: 92,
    h: 70,
    footprint: [1, 90, 22],
    objectFields,
    frames: 3,
    states: { running: [1, 2] },
    spots: [{ does: 'sit', x: 28, up: -6, face: 'up', can: ['sew', 'work'], exactName: name, anim: { self: '' } }],
    parts: [
      [stool, 14, -22],
      [seat, 14, -22],
    ],
    draw(c, frame) {
      for (const x of [5, 83]) {
        c.lit(x, 44, 4, 23, black, 3.5)
        c.lit(x - 3, 66, 10, 3, black, 3.5)
      }
      c.rect(9, 62, 74, 2, black(3))
      wheel(c, 69, 57, 11, black, frame / 2)
      block(c, 1, 24, 90, 20, 6, wood)
      grain(c, 2, 25, 88, 18, n)
      for (const x of [8, 80]) knob(c, x, 46)
      // The cloth creeps 1 px to the left per frame, as if fed through. Its lower 11 rows are
      // darkened and folded after it is drawn, so they seem to hang over the table's edge.
      c.stamp(14 - frame, 30, 36, 24, (b) => {
        cloth(b, 0, 0, 36, 24, n)
        b.shift(0, 13, 36, 11, -0.5)
        folds(b, 0, 14, 36, 10, 9)
      })
      c.stamp(38, 3, 44, 34, (b) => {
        b.lit(8, 29, 34, 5, enamel, 3)
        b.round(26, 10, 11, 21, 2, enamel(3))
        b.round(2, 8, 36, 10, 4, enamel(3.5))
        b.round(0, 7, 9, 16, 2, enamel(3.5))
        b.rect(3, 9, 30, 1, enamel(5))
        b.rect(12, 13, 14, 1, yellow(4.5))
        b.oval(29, 20, 5, 5, yellow(4.5))
        // The needle reaches 8 px down in frame 1 and 4 px otherwise, so the running state, frames
        // 1 and 2, makes it stab. The dark mark two lines below moves with the frame to show the
        // wheel turning.
        b.rect(3, 23, 2, frame === 1 ? 8 : 4, steel(5))
        b.lit(38, 7, 4, 14, steel, 4)
        b.rect(38, 9 + frame * 3, 4, 2, steel(1))
        spool(b, 24, 0, nth(CLOTHS, n))
      })
      if (n % 2) mug(c, 5, 20, nth(CLOTHS, n + 3))
      else c.stamp(5, 22, 9, 7, (b) => b.oval(0, 0, 9, 7, (x, y) => ((x * 2 + y) % 5 ? red(3.5) : white(5))))
    },
  }
}

/**
 * Offsets of the rolls in one compartment: two on top, lying over the gaps between the three
 * beneath.
 */
const ROLLS = [
  [5, 2],
  [15, 2],
  [0, 11],
  [10, 11],
  [19, 11],
] as const

/** Shelves up to the ceiling: rolls of cloth seen from their ends, and lengths of cloth on a rod below. */
export const clothShelves = (salt: number): Piece => ({
  name: `cloth-shelves-${salt}`,
  w: 104,
  h: 102,
  footprint: [1, 102, 20],
  spots: [spotInFront(52, 'shop')],
  draw(c) {
    block(c, 1, 1, 102, 8, 92, woodDark, 5)
    for (const y of [12, 36]) {
      c.rect(4, y, 96, 21, woodDark(1))
      for (let i = 0; i < 3; i++) {
        for (const [n, [dx, dy]] of ROLLS.entries()) {
          // The salt is added to the compartment number, so raising it by 1 moves the same rolls
          // one compartment to the left. Adding y gives the two shelves different rolls.
          const r = nth(CLOTHS, Math.floor(chance(i + salt, n + y) * 10))
          c.oval(5 + i * 32 + dx, y + dy, 10, 10, r(4))
          c.art(7 + i * 32 + dx, y + dy + 2, ['.ooo..', 'o...o.', 'o.o..o', 'o.oo.o', '.o...o', '..ooo.'], { o: r(2) })
        }
        // Skipping compartment 0 leaves dividers only between compartments.
        if (i) c.rect(2 + i * 32, y, 2, 21, woodDark(4))
      }
    }
    c.rect(4, 60, 96, 37, woodDark(1))
    c.rect(4, 65, 96, 2, yellow(3))
    for (let i = 0; i < 4; i++) {
      // The lengths go through 28, 32 and 36 px, and the salt decides which comes first.
      const long = 28 + ((i + salt) % 3) * 4
      c.stamp(7 + i * 23, 62, 20, long, (b) => {
        // Steps of 3 run through all four patterns, since 3 and 4 share no factor; steps of 4
        // would repeat one.
        cloth(b, 0, 0, 20, long, i * 3 + salt)
        b.shift(0, 7, 20, 2, -1.5)
        folds(b, 0, 12, 20, long - 12, 9)
      })
    }
  },
})

export const threadRack = (): Piece => ({
  name: 'thread-rack',
  w: 68,
  h: 46,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 66, 44, wood, 3.5)
    c.rect(4, 4, 60, 38, woodDark(2))
    for (let j = 0; j < 3; j++) {
      // One spool, the sixth of the middle row, is left out. The ramp is wrapped so that its tone
      // depends on the row: one step lighter on top, unchanged in the middle and one darker at the
      // bottom.
      for (const [i, r] of [red, orange, yellow, green, teal, blue, purple, pink].entries())
        if (i !== 5 || j !== 1) spool(c, 7 + i * 7, 7 + j * 12, (step) => r(step + 1 - j))
      c.rect(4, 15 + j * 12, 60, 2, wood(4))
    }
  },
})

/** The cutting table, with shears, and a coat's paper pattern on the cloth. */
export const cuttingTable = (): Piece => ({
  name: 'cutting-table',
  w: 164,
  h: 78,
  footprint: [2, 160, 44],
  spots: [spotInFront(46, 'work'), { does: 'use', x: 110, up: 60, face: 'down', can: ['work'] }],
  draw(c) {
    c.rect(8, 52, 148, 20, woodDark(1.5))
    for (let i = 0; i < 4; i++) cloth(c, 12 + i * 36, 61, 32, 9, i * 3 + 1)
    c.lit(6, 70, 152, 3, wood, 3)
    trestle(c, 8, 42, woodPale, wood, 4.5)
    // Grid lines are 8 px apart. The remainders 6 and 4 match the mat's corner at x = 6, y = 12,
    // so the first lines run along its edges; move the mat and they must change.
    c.rect(6, 12, 152, 34, (x, y) => teal(x % 8 === 6 || y % 8 === 4 ? 3.5 : 2.5))
    // The spread cloth and the roll at its end share the number 14, so that they look like one
    // piece.
    c.stamp(22, 15, 76, 28, (b) => cloth(b, 0, 0, 76, 28, 14))
    c.stamp(12, 9, 12, 37, (b) => cloth(b, 0, 0, 12, 37, 14))
    // The pattern is made of sloping shoulders and a body that widens below. The neck is cleared
    // in the middle (11 + 6 + 11 px), so the cloth shows through, and the dashes mark the centre
    // line.
    c.stamp(32, 18, 28, 22, (b) => {
      b.slant(0, 7, [6, 22], [0, 28], cream(4))
      b.slant(7, 15, [6, 22], [4, 24], cream(4))
      b.clear(11, 0, 6, 3)
      for (let y = 5; y < 21; y += 3) b.rect(14, y, 1, 2, navy(4))
    })
    c.stamp(68, 19, 18, 19, (b) => b.slant(0, 19, [0, 18], [5, 14], cream(4)))
    c.stamp(104, 26, 14, 14, (b) => emblem(b, 0, 0, EMBLEMS.scissors, steel(5), 2))
    c.rect(124, 38, 30, 3, (x) => (x % 3 ? yellow(4.5) : yellow(1)))
    // The hanging end of the tape. Its right edge is at 154, where the flat part ends, so the tape
    // seems to bend over the table.
    c.rect(151, 41, 3, 22, (_, y) => (y % 3 ? yellow(4.5) : yellow(1)))
    c.stamp(132, 13, 18, 14, (b) => {
      b.oval(0, 2, 18, 12, blue(2.5))
      b.oval(0, 0, 18, 10, blue(5))
      // n * 3 % 5 gives the rows 0, 3, 1, 4, 2, 0, which scatters the pins without using chance.
      for (let n = 0; n < 6; n++) b.rect(3 + n * 2, 2 + ((n * 3) % 5), 2, 2, nth(CLOTHS, n * 2)(4))
    })
  },
})

export const ironingBoard = (): Piece => ({
  name: 'ironing-board',
  w: 84,
  h: 72,
  footprint: [8, 68, 14],
  frames: 4,
  loop: 230,
  spots: [spotInFront(30, 'work')],
  draw(c, frame) {
    // The crossed legs are drawn twice, the second time 1 px to the right and a tone darker, which
    // gives them thickness.
    for (const d of [0, 1]) {
      c.line(18 + d, 46, 62 + d, 70, steel(4 - d))
      c.line(62 + d, 46, 18 + d, 70, steel(4 - d))
    }
    c.round(1, 32, 82, 17, 8, blue(2.5))
    c.round(1, 31, 82, 15, 7, (x) => (x % 6 < 3 ? blue(5) : white(4)))
    c.stamp(16, 32, 28, 28, (b) => {
      b.lit(0, 0, 28, 20, pink, 4.5)
      for (const x of [0, 21]) b.lit(x, 18, 7, 10, pink, 4)
      for (let y = 3; y < 18; y += 4) b.dot(14, y, white(5))
    })
    c.stamp(54, 26, 20, 14, (b) => {
      b.round(6, 0, 13, 8, 3, black(3))
      // Opens the hole under the iron's handle. It happens inside the stamp, so the board behind
      // is not erased.
      b.clear(9, 2, 7, 3)
      b.slant(6, 6, [5, 20], [0, 20], red(4))
      b.rect(0, 12, 20, 2, steel(5))
    })
    steam(c, 55, 27, frame)
  },
})

/** A spinning wheel, with cotton on its left. */
export const spinningWheel = (): Piece => ({
  name: 'spinning-wheel',
  w: 84,
  h: 68,
  footprint: [2, 78, 16],
  frames: 3,
  loop: 200,
  spots: [spotInFront(28, 'work')],
  draw(c, frame) {
    for (const x of [34, 72]) c.lit(x, 52, 4, 15, wood, 2.5)
    c.lit(56, 24, 4, 28, wood, 2.5)
    // The wheel gets 0, 1/3 and 2/3 for its turn, so the step back to frame 0 is as large as the
    // others.
    wheel(c, 58, 24, 21, wood, frame / 3, 8)
    block(c, 28, 47, 52, 5, 4, wood)
    c.lit(30, 24, 3, 24, wood, 3)
    // The dark rows of thread are 3 apart and move up by one per frame, so three frames bring the
    // pattern round to its start.
    c.stamp(26, 16, 11, 12, (b) => b.round(0, 0, 11, 12, 4, (_, y) => cream((y + frame) % 3 ? 4.5 : 2.5)))
    // The cotton is drawn before the basket, whose front then hides the bottom of the heap.
    for (const [x, y] of [
      [3, 41],
      [13, 39],
      [8, 35],
    ] as const)
      c.stamp(x, y, 11, 10, (b) => b.oval(0, 0, 11, 10, white(4)))
    c.stamp(2, 47, 24, 19, (b) =>
      b.slant(0, 19, [0, 24], [3, 21], (x, y) => woodPale(((x >> 2) + (y >> 1)) % 2 ? 4 : 2.5)),
    )
  },
})

/** A vat of indigo dye. The cloths on the pole were dipped once, twice and three times. */
export const dyeVat = (): Piece => ({
  name: 'dye-vat',
  w: 120,
  h: 84,
  footprint: [2, 116, 20],
  frames: 3,
  loop: 380,
  spots: [spotInFront(94, 'work')],
  draw(c, frame) {
    for (const x of [3, 70]) c.lit(x, 3, 4, 78, wood, 3)
    c.lit(1, 6, 76, 3, woodPale, 3.5)
    // The ramps go from pale to dark, one for each further dip. The middle cloth is 8 px longer
    // than its neighbours.
    for (const [n, r] of [ramps.glass, blue, navy].entries()) {
      const [x, long] = [10 + n * 20, 52 + (n % 2) * 8]
      c.stamp(x, 5, 17, long, (b) => {
        b.lit(0, 0, 17, long, r, 4)
        for (let y = 8; y < long - 8; y += 13)
          b.art(5, y, ['..oo..', '.o..o.', 'o.oo.o', '.o..o.', '..oo..'], { o: white(4) })
      })
      // Drops fall 4 px a frame, starting 3 px under the hem. Adding n lets the three cloths drip
      // out of step.
      c.rect(x + 8, long + 8 + ((frame + n) % 3) * 4, 1, 2, blue(4))
    }
    c.stamp(76, 44, 41, 38, (b) => {
      b.round(0, 6, 41, 32, 7, (x) => wood(x % 7 === 6 ? 1.5 : x < 14 ? 4 : 3))
      for (const y of [20, 31]) b.rect(0, y, 41, 2, steel(2))
      b.oval(0, 0, 41, 18, wood(4.5))
      b.oval(3, 2, 35, 13, navy(3))
      // The ripple grows by 1 px on both sides per frame, so its centre stays still.
      b.oval(9 - frame, 6, 9 + 2 * frame, 4, blue(4))
    })
    // The last nine rows of the stick are blue. They start at row 44, level with the top of the
    // vat, so the dyed end is the part that dips in.
    c.stamp(103, 24, 3, 29, (b) => b.rect(0, 0, 3, 29, (_, y) => (y > 19 ? blue(2) : woodPale(4))))
  },
})

export const buttonDrawers = (): Piece => ({
  name: 'button-drawers',
  w: 68,
  h: 56,
  footprint: [1, 66, 18],
  spots: [spotInFront(34, 'shop')],
  draw(c) {
    block(c, 1, 10, 66, 11, 34, wood)
    for (let n = 0; n < 15; n++) {
      const [x, y] = [4 + (n % 5) * 12, 23 + Math.floor(n / 5) * 10]
      board(c, x, y, 12, 10, wood, 3.5)
      c.oval(x + 4, y + 3, 4, 4, nth(CLOTHS, n)(4.5))
    }
    for (const n of [0, 1, 2])
      c.stamp(7 + n * 12, 4, 9, 13, (b) => {
        // The contents begin below row 5. Every third diagonal is left as glass, which gives the
        // jar its glints.
        b.round(0, 2, 9, 11, 2, (x, y) => (y > 5 && (x + y) % 3 ? nth(CLOTHS, n)(4) : ramps.glass(5)))
        b.rect(1, 0, 7, 2, yellow(3))
      })
    c.stamp(46, 10, 16, 7, (b) => cloth(b, 0, 0, 16, 7, 4))
  },
})

export const boltBasket = (salt: number): Piece => ({
  name: `bolt-basket-${salt}`,
  w: 38,
  h: 62,
  footprint: [3, 32, 14],
  shadow: 'round',
  draw(c) {
    // The rolls are equally long but start at different heights, so their tops are uneven. The
    // shortest drop ends at row 38, still below the basket's rim at 36, so the basket, drawn
    // afterwards, hides the ends of all four.
    for (let n = 0; n < 4; n++)
      c.stamp(5 + n * 7, nth([10, 2, 14, 6], n), 7, 36, (b) => cloth(b, 0, 0, 7, 36, n * 3 + salt))
    c.stamp(3, 36, 32, 24, (b) => {
      // The weave is a checker of cells 4 px wide and 2 px high, made from the parity of the
      // shifted coordinates.
      b.slant(0, 24, [0, 32], [3, 29], (x, y) => woodPale(((x >> 2) + (y >> 1)) % 2 ? 4 : 2.5))
      b.lit(0, 0, 32, 3, woodPale, 4)
    })
  },
})
