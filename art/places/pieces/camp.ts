// What people bring into a wood: signs, a tent, a fire.
import type { Canvas } from '../../tools/canvas'
import { ramps } from '../../tools/palette'
import type { Piece, Placed } from '../place'
import { beam, boulder, log, logEnd, pairs, rounded, shape } from './outdoor-parts'
import { grain } from './parts'

/**
 * Calling one of these ramps with a level gives one colour, and half steps such as 2.5 are in use.
 * Helpers like lit and beam take the bare ramp and the level as separate arguments.
 */
const { wood, woodPale, woodDark, orange, yellow, red, cream, black, stone, steel, white, leaf, blue, teal } = ramps

export const tent = (): Piece => ({
  name: 'tent',
  w: 108,
  h: 76,
  footprint: [8, 92, 30],
  lit: true,
  draw(c) {
    // A seam falls where x - (y >> 1) + 40 divides by 22, so it moves one column right for every
    // two rows down: at y 8 it is at x 52, at y 28 at x 62.
    shape(c, (x, y) => teal((x - (y >> 1) + 40) % 22 ? (y > 58 ? 2.5 : 3.5) : 2), 36, 8, 80, 4, 102, 62, 66, 73)
    shape(c, yellow(4.5), 36, 8, 67, 73, 7, 73)
    shape(c, woodDark(1), 36, 24, 52, 73, 22, 73)
    c.round(27, 64, 20, 9, 3, red(3))
    c.round(30, 61, 13, 6, 2, cream(3))
    // The two flaps go on after the dark opening and narrow it to a gap. At y 64 that gap runs
    // from about x 26 to 48, just enough for the red roll at 27 to 46.
    shape(c, yellow(3), 36, 22, 24, 73, 19, 58)
    shape(c, yellow(2.5), 36, 22, 56, 58, 51, 73)
    beam(c, 36, 7, 80, 3, teal, 2, 3.5)
    c.lit(35, 2, 2, 9, wood, 4)
    c.line(35, 8, 2, 66, cream(4))
    c.line(81, 5, 105, 52, cream(4))
    c.lit(76, 38, 9, 8, orange, 4) // a patch on the tent
  },
})

/** A campfire with a kettle over it. */
export const campfire = (): Piece => ({
  name: 'campfire',
  w: 52,
  h: 62,
  footprint: [4, 44, 16],
  shadow: 'round',
  frames: 4,
  loop: 140,
  glow: 220,
  lit: true,
  draw(c, frame) {
    // The far stones come first and the near ones last, so that the logs and flames stand inside
    // the ring.
    for (const [x, y] of pairs(8, 42, 20, 39, 32, 42)) boulder(c, x, y, 11, 8, stone)
    c.oval(9, 45, 34, 12, black(3))
    beam(c, 13, 52, 36, 45, wood, 4)
    beam(c, 16, 45, 38, 52, wood, 4)
    for (const [inset, colour] of [red(4), orange(4), yellow(5)].entries())
      for (let x = 16 + inset * 2; x < 36 - inset * 2; x++) {
        // Each inner colour starts 5 lower and is 2 columns narrower on both sides, so the outer
        // ones stay visible around it. The list adds flicker in steps two columns wide, and its
        // four entries match the four frames. At x 26 with inset 0, frame 0 adds 3 for a height of
        // 23, and frame 1 adds 5 for 25.
        const high = 20 - Math.abs(x - 26) * 1.4 - inset * 5 + [0, 3, 5, 2][((x >> 1) + frame) % 4]!
        c.rect(x, 51 - Math.round(high), 1, Math.round(high), colour)
      }
    // Both poles end at 25, 2. The rod below hangs from there and stops at row 17, right above the
    // kettle's stamp at row 18.
    for (const x of [4, 46]) beam(c, x, 50, 25, 2, wood, 2)
    c.rect(25, 6, 1, 12, steel(4))
    // Inside a stamp, coordinates count from the stamp's own corner, so the kettle moves as a
    // whole.
    c.stamp(19, 18, 17, 11, (b) => {
      b.round(
        0,
        1,
        13,
        10,
        3,
        rounded(() => blue(3.5), 0, 13),
      )
      b.rect(4, frame % 2, 5, 1, white(4))
      beam(b, 12, 5, 16, 2, blue, 2)
    })
    for (const [x, y] of pairs(2, 48, 39, 48, 10, 53, 21, 54, 32, 53)) boulder(c, x, y, 11, 7, stone)
  },
})

/**
 * The two sitting places mirror each other around the middle, x 13: 10 for left and 16 for right.
 */
export const stumpSeat = (face: 'left' | 'right'): Piece => ({
  name: 'stump-seat',
  w: 26,
  h: 24,
  footprint: [2, 22, 10],
  shadow: 'round',
  sort: 12,
  spots: [{ does: 'sit', x: face === 'left' ? 10 : 16, up: 6, face, can: ['rest', 'eat'] }],
  draw(c) {
    // The last two arguments of rounded repeat the left edge and width given to round, here 1 and
    // 24. Change them together.
    c.round(
      1,
      6,
      24,
      17,
      4,
      rounded((x) => wood(x % 4 ? 2.5 : 1.5), 1, 24),
    )
    logEnd(c, 1, 1, 24, 12)
  },
})

export const rucksack = (): Piece => ({
  name: 'rucksack',
  w: 26,
  h: 28,
  draw(c) {
    c.round(
      3,
      7,
      20,
      20,
      4,
      rounded(() => red(3), 3, 20),
    )
    c.lit(7, 17, 12, 8, red, 3.5)
    for (const x of [8, 16]) c.rect(x, 7, 2, 12, yellow(4))
    c.stamp(2, 2, 22, 6, (b) => b.lit(0, 0, 22, 6, ramps.green, 4))
  },
})

/**
 * Each emblem has 5 rows of 13 letters. A letter needs an entry in the colour map in arm; a dot
 * has none and stays bare.
 */
const EMBLEMS = {
  sea: ['.bb...bb...bb', 'b..bbb..bbb..', '.............', '.bb...bb...bb', 'b..bbb..bbb..'],
  bar: ['...rrrrrrr.y.', '....rrrrr....', '.....rrr.....', '......k......', '....kkkkk....'],
  wood: ['..g...g...g..', '.ggg.ggg.ggg.', '.ggg.ggg.ggg.', 'ggggggggggggg', '..k...k...k..'],
}

function arm(c: Canvas, y: number, to: keyof typeof EMBLEMS, left: boolean): void {
  c.stamp(2, y, 40, 15, (b) => {
    // The same six corners serve both directions: only the tip, neck and tail columns swap, with
    // 33 being 40 - 7.
    const [tip, neck, tail] = left ? [0, 7, 40] : [40, 33, 0]
    shape(b, (_, j) => cream(j > 12 ? 2 : 4), tip, 7, neck, 0, tail, 0, tail, 15, neck, 15)
    // Doubles each letter across and each row down, so 13 by 5 becomes 26 by 10. From x 10 or x 4
    // that fits the straight part of the board, clear of the tip.
    const small = EMBLEMS[to].flatMap((row) => Array<string>(2).fill(row.replace(/./g, '$&$&')))
    b.art(left ? 10 : 4, 2, small, { b: blue(4), g: leaf(3), r: red(3.5), y: yellow(3), k: woodDark(4) })
  })
}

export const fingerpost = (to: keyof typeof EMBLEMS, points: 'left' | 'right'): Piece => ({
  name: `fingerpost-${to}-${points}`,
  w: 44,
  h: 58,
  footprint: [17, 10, 6],
  shadow: 'round',
  draw(c) {
    c.lit(19, 1, 6, 56, wood, 3)
    arm(c, 7, to, points === 'left')
  },
})

export const trailMap = (): Piece => ({
  name: 'trail-map',
  w: 72,
  h: 72,
  footprint: [6, 60, 8],
  spots: [{ does: 'use', x: 36, up: -12, face: 'up', can: ['operate'] }],
  draw(c) {
    for (const x of [7, 60]) c.lit(x, 10, 5, 61, wood, 3)
    c.lit(9, 16, 54, 38, woodDark, 4)
    c.rect(12, 19, 48, 32, cream(4))
    c.round(17, 24, 38, 22, 8, orange(4))
    c.round(19, 26, 34, 18, 6, ramps.hedge(5))
    c.oval(22, 29, 14, 10, blue(5))
    for (const [x, y] of pairs(41, 29, 46, 34, 13, 20, 54, 44)) c.slant(y, 6, [x + 2, x + 3], [x, x + 5], leaf(3))
    c.oval(33, 43, 5, 5, red(3))
    // Every fourth row is a dark line, and the upright joints shift by half their spacing from one
    // band to the next: x 12, 20, 28 in rows 4 to 7, then x 8, 16, 24 in rows 8 to 11.
    c.slant(2, 12, [8, 64], [1, 71], (x, y) => leaf(y % 4 === 1 || (x + (y >> 2) * 4) % 8 === 0 ? 2 : 3.5))
    c.shift(9, 16, 54, 4, -1)
  },
})

/** A gate of three logs. x, y is the foot of its left post. */
export function logGate(x: number, y: number): Placed[] {
  const post: Piece = {
    name: 'log-gate-post',
    w: 26,
    h: 92,
    footprint: [2, 22, 10],
    draw(c) {
      c.round(
        7,
        1,
        12,
        84,
        2,
        rounded((i, j) => wood((i + (j >> 3)) % 4 ? 3 : 2), 7, 12),
      )
      boulder(c, 2, 72, 22, 18, stone)
    },
  }
  const lintel: Piece = {
    name: 'log-gate-lintel',
    w: 132,
    h: 34,
    sort: -65,
    draw(c) {
      log(c, 1, 12, 130, 11)
      c.stamp(38, 3, 56, 27, (b) => {
        b.round(0, 0, 56, 27, 5, woodPale(2))
        b.round(1, 1, 54, 24, 4, woodPale(4.5))
        grain(b, 2, 2, 52, 22)
        // Each tree stacks layers 7 high every 4 rows, so they overlap by 3 and alternate in
        // shade. With top 7 they start at rows 7, 11 and 15, and the last one covers the top of
        // the trunk, which is why the trunk is drawn first.
        for (const [left, top] of pairs(14, 7, 28, 2, 42, 7)) {
          b.rect(left - 1, 20, 2, 4, wood(1))
          for (let j = top; j < 16; j += 4)
            b.slant(j, 7, [left - 1, left + 1], [left - 6, left + 6], leaf(j % 8 < 4 ? 3 : 2))
        }
      })
    },
  }
  // Both posts share one Piece. They span x to x + 116, and the lintel, 132 wide from x - 8,
  // sticks out 8 on either side.
  return [
    [post, x, y],
    [post, x + 90, y],
    [lintel, x - 8, y - 64],
  ]
}

export const lanternPost = (): Piece => ({
  name: 'lantern-post',
  w: 34,
  h: 78,
  footprint: [3, 10, 6],
  shadow: 'round',
  glow: 150,
  lit: true,
  draw(c) {
    c.lit(5, 2, 5, 75, wood, 2.5)
    c.lit(2, 6, 27, 4, wood, 3)
    beam(c, 9, 20, 18, 10, wood, 2)
    // Hook, cap, lamp and base join up at rows 10, 14, 18 and 29, so moving one means moving the
    // rest.
    c.rect(24, 10, 1, 5, black(4))
    c.slant(14, 4, [22, 27], [18, 31], black(4))
    c.lit(20, 18, 9, 11, yellow, 4.5)
    c.rect(23, 21, 3, 5, yellow(5))
    c.rect(19, 29, 11, 2, black(4))
  },
})
