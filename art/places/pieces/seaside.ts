// What stands and lies on the sand.
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import { boards, chance } from '../materials'
import type { Piece } from '../place'
import { beam, boulder, pairs, rounded, shape, straw, striped } from './outdoor-parts'
import { blades, block, board, knob, mirrored } from './parts'
import { lifebuoy } from './poolside'
import { brine, gold } from './sea'

const { white, red, yellow, black, wood, woodPale, woodDark, orange, hedge, leaf, cream, pink, teal, blue, glass } =
  ramps

/**
 * With `left` the picture is mirrored but the footprint is not, so it is given separately: 124 -
 * 40 - 16 = 68.
 */
export const palm = (left = false): Piece => ({
  name: `palm-${left ? 'left' : 'right'}`,
  w: 124,
  h: 152,
  footprint: [left ? 68 : 40, 16, 8],
  shadow: 'crown',
  frames: 2,
  loop: 840,
  // Everything is drawn as for the right-hand palm on `d`, which does the flipping; anything drawn
  // on `c` in here would miss it.
  draw: (c, frame) =>
    mirrored(c, left, (d) => {
      for (let y = 40; y < 151; y++) {
        // The trunk bends as a parabola: its left edge is at 42 at the foot and at 58 at row 40.
        // It also thins from 13 px to 8, which puts its top around x = 62, where the fronds start.
        const [x, w] = [42 + Math.round((151 - y) ** 2 / 760), 8 + Math.round((y - 40) / 24)]
        d.rect(
          x,
          y,
          w,
          1,
          rounded(() => woodPale(y % 7 ? 2.5 : 1), x, w),
        )
      }
      // Each pair is how far a frond reaches sideways and how far it rises. The first four use the
      // leaf ramp and lie behind; the last four hang lower and are drawn over them.
      for (const [n, [dx, rise]] of pairs(-24, 44, 22, 46, -48, 26, 48, 28, -56, 4, 56, 6, -36, -16, 34, -18).entries())
        for (let i = 0; i <= 40; i++) {
          const t = i / 40
          const x = Math.round(62 + dx * t)
          // A straight climb, an arch of up to 13 px in the middle and a droop that grows towards
          // the tip. The first frond ends at 42 - 44 + 14 = 12, or at 14 in the second frame, so
          // the tips sway while the root stays still.
          const y = Math.round(42 - rise * t - sin(t * Math.PI) * 13 + t * t * (14 + frame * 2))
          // Leaflets grow from about 4 px at the root to 12 px near the middle, and shrink to 2 at
          // the tip. Two steps in four are cut to 7 at most, which makes the edge ragged.
          const long = Math.round(sin(t * 2.7 + 0.3) * (i % 4 < 2 ? 12 : 7))
          d.rect(x, y, 2, long, (n < 4 ? leaf : hedge)(i % 4 < 2 ? 3 : 1.5))
          d.rect(x, y - 1, 2, 2, hedge(n < 4 ? 3.5 : 4.5))
        }
      for (const [x, y] of pairs(54, 43, 63, 44, 58, 49))
        d.stamp(x, y, 8, 8, (b) => {
          b.oval(0, 0, 8, 8, wood(2))
          b.rect(2, 2, 2, 2, wood(4))
        })
    }),
})

export const beachHut = (colour: RampName): Piece => ({
  name: `beach-hut-${colour}`,
  w: 76,
  h: 124,
  footprint: [0, 76, 88],
  draw(c) {
    const r = ramps[colour]
    const slats = striped(r, white, 6, 3.5)
    // The stripes are counted from x - 5 because the wall starts at 5, so the first stripe begins
    // at its corner.
    shape(c, (x, y) => slats(x - 5, y), 38, 24, 71, 46, 71, 116, 5, 116, 5, 46)
    // The two roof slopes meet on x = 38. This one is two tones lighter than the other, as if the
    // light came from the left.
    shape(c, (x) => r(x % 6 ? 4.5 : 3.5), 38, 1, 38, 26, 1, 50, 1, 25)
    shape(c, (x) => r(x % 6 ? 2.5 : 1.5), 38, 1, 75, 25, 75, 50, 38, 26)
    for (const x of [1, 74]) beam(c, x, 48, 38, 24, white, 4, 3.5)
    c.lit(21, 56, 34, 60, white, 4)
    board(c, 24, 59, 28, 57, r, 3.5)
    c.oval(31, 65, 14, 14, white(4))
    c.oval(33, 67, 10, 10, glass(2))
    c.rect(35, 69, 3, 2, glass(5))
    board(c, 28, 90, 20, 21, r, 4)
    knob(c, 48, 84)
    starfish(c, 34, 40)
    block(c, 3, 114, 70, 5, 4, woodPale)
  },
})

/**
 * Shared by the hut, the flotsam and the rock pool. The stamp's 9 x 8 px must match the eight rows
 * of nine characters.
 */
function starfish(c: Canvas, x: number, y: number): void {
  const star = ['....o....', '....o....', '...olo...', 'oooolooo.', '.oolloooo', '..ooooo..', '..oo.oo..', '.oo...oo.']
  c.stamp(x, y, 9, 8, (b) => b.art(0, 0, star, { o: orange(4), l: yellow(5) }))
}

/** Seaweed and shells that the tide has left, and sometimes a starfish. */
export const flotsam = (salt: number): Piece => ({
  name: `flotsam-${salt}`,
  w: 84,
  h: 28,
  layer: 'floor',
  bare: true,
  draw(c) {
    // A height from 2 to 17 chosen by n and the salt. Even the lowest result leaves room for the 8
    // px starfish inside the 28 px piece.
    const at = (n: number) => 2 + Math.floor(chance(n, salt, 171) * 16)
    for (let x = 0; x < 18; x++)
      c.rect(44 + x, at(0) + 3 + Math.round(sin(x / 2) * 1.5), 1, 1 + (x % 3), ramps.green(2))
    if (salt % 2) starfish(c, 24, at(1))
    // x serves as the place, as the seed of the height and as the choice of colour: the shell at
    // 72 is pink.
    for (const x of [4, 72])
      c.stamp(x, at(x), 7, 5, (b) =>
        b.art(0, 0, ['.lmlml.', 'lmlmlml', '.lmlml.', '..mmm..', '..lll..'], {
          l: cream(4),
          m: (x > 9 ? pink : woodPale)(5),
        }),
      )
  },
})

export const crab = (): Piece => ({
  name: 'crab',
  w: 44,
  h: 14,
  frames: 10,
  loop: 240,
  draw(c, frame) {
    // The crab walks 20 px to the right, waits for three frames and walks back, ending at its
    // starting place so that the loop joins. At the far end its 15 px picture still fits into the
    // 44 px.
    const x = 2 + [0, 5, 10, 15, 20, 20, 20, 13, 6, 0][frame]!
    // The claws go up in the middle of the wait. The other pose begins with an empty row, so that
    // both have two rows and the body keeps its height.
    const claws = frame === 5 ? ['r.r.........r.r', 'rrr..w...w..rrr'] : ['...............', 'rr...w...w...rr']
    const legs = frame % 2 ? '..r.r.....r.r..' : '.r.r.......r.r.'
    c.art(
      x,
      3,
      [...claws, 'rr...k...k...rr', '.r..lllllll..r.', '..rlllrrrrrrr..', '...rrrrrrrrr...', '..rr.ddddd.rr..', legs],
      { r: red(4), l: red(5), d: red(2), w: white(5), k: black(1) },
    )
  },
})

/** A sandcastle with a moat and a flag. */
export const sandcastle = (): Piece => ({
  name: 'sandcastle',
  w: 88,
  h: 68,
  footprint: [8, 60, 20],
  shadow: 'none',
  bare: true,
  spots: [{ does: 'use', x: -6, up: 12, face: 'right', can: ['work'] }],
  draw(c) {
    // Damp sand, water and inner sand are drawn as smaller and smaller ovals; the ring of water
    // left over is the moat.
    c.oval(0, 42, 76, 26, gold(2))
    c.oval(3, 45, 70, 21, brine(4.5))
    c.oval(9, 43, 58, 18, gold(3))
    // Draws one tower, a pixel wider at the foot on both sides. The shading is given the full
    // width w.
    const tower = (x: number, y: number, w: number, h: number) =>
      c.stamp(x, y, w, h, (b) => {
        b.slant(
          0,
          h,
          [1, w - 1],
          [0, w],
          rounded(() => gold(3.5), 0, w),
        )
        // Cuts the battlements: notches 2 px wide and 3 px deep, 5 px apart. A tower 20 px wide
        // gets them at 4, 9 and 14.
        for (let i = 4; i < w - 3; i += 5) b.clear(i, 0, 2, 3)
        b.shift(0, 6, w, 1, -1)
        b.rect((w >> 1) - 1, 10, 2, 4, gold(0.5))
      })
    // The pole ends at row 15 and the keep begins at row 14, so its foot stands in the middle
    // notch, which is cut at x = 37 and 38.
    c.rect(37, 2, 1, 14, wood(2))
    shape(c, red(4), 38, 2, 48, 5, 38, 9)
    // The keep is drawn first, then the front wall and the two side towers, so the nearer parts
    // overlap it.
    tower(28, 14, 20, 32)
    tower(22, 38, 32, 19)
    tower(11, 29, 15, 26)
    tower(50, 29, 15, 26)
    c.round(34, 47, 8, 11, 3, gold(0.5))
    c.stamp(74, 52, 12, 12, (b) => {
      b.slant(
        1,
        11,
        [0, 12],
        [2, 10],
        rounded(() => blue(4), 0, 12),
      )
      b.rect(0, 0, 12, 2, yellow(5))
    })
  },
})

/** A rowing boat pulled up on the beach, with its oars inside. */
export const rowingBoat = (): Piece => ({
  name: 'rowing-boat',
  w: 116,
  h: 52,
  footprint: [4, 104, 28],
  shadow: 'round',
  sort: 26,
  spots: [{ does: 'sit', x: 36, up: 16, face: 'right' }],
  draw(c) {
    // Gives the outline as seven corners, with x and y by turns. `down` lowers them all. `inset`
    // narrows the boat by moving y towards 16, and pulls in both ends; the bow at y = 16 keeps its
    // height.
    const hull = (down: number, inset: number) =>
      [4 + inset, 8, 40, 2, 80, 4, 114 - inset * 2, 16, 84, 31, 44, 35, 4 + inset, 30].map((value, i) =>
        i % 2 ? value + down + (value < 16 ? inset : value > 16 ? -inset : 0) : value,
      )
    // Fifteen copies of the outline are painted from the lowest up, so each leaves just a thin
    // strip of the one below in sight. The lower copies are narrower, the top four are white, and
    // every fourth blue one is darker, like a seam.
    for (let down = 15; down > 0; down--)
      shape(c, down < 5 ? white(3) : blue(down % 4 ? 3.5 : 2), ...hull(down, down >> 2))
    shape(c, woodPale(5), ...hull(0, 0))
    // With an inset of 3 the inside leaves a rim of the pale shape just drawn. Every ninth column
    // is dark for the ribs.
    shape(c, (x, y) => wood(x % 9 ? (y < 12 ? 1.5 : 2.5) : 1), ...hull(0, 3))
    for (const x of [26, 64]) c.lit(x, 5, 11, 27, woodPale, 3.5)
    beam(c, 42, 22, 96, 10, woodPale, 2, 4)
    beam(c, 84, 11, 100, 7, red, 5, 3.5)
  },
})

export const surfboards = (): Piece => ({
  name: 'surfboards',
  w: 60,
  h: 70,
  footprint: [2, 56, 8],
  bare: true,
  draw(c) {
    for (const [i, r] of [pink, teal, orange].entries())
      c.stamp(2 + i * 19, 2 + (i % 2) * 8, 17, 64 - (i % 2) * 8, (b) => {
        // The oval is 80 px high but the stamp is 64 or 56, so the lower end is cut off as if
        // stuck in the sand.
        b.oval(
          0,
          0,
          17,
          80,
          rounded((x, y) => ((i === 1 ? y % 22 > 16 : x === 7 || x === 8) ? cream(3) : r(3.5)), 0, 17),
        )
      })
    // The boards end on the same row, 66, because the middle one starts 8 px lower and is 8 px
    // shorter. These heaps cover the cut.
    for (const x of [0, 19, 38]) c.oval(x, 63, 22, 7, gold(3.5))
  },
})

/** A beach bar that sells coconuts with a straw in them. */
export const coconutBar = (): Piece => ({
  name: 'coconut-bar',
  w: 160,
  h: 136,
  footprint: [14, 132, 84],
  spots: [48, 112].map((x) => ({ does: 'use', x, up: -12, face: 'up', can: ['order', 'shop'] })),
  glow: 200,
  lit: true,
  draw(c) {
    const bamboo = boards(woodPale, 3.5, 5)
    c.rect(16, 50, 128, 48, boards(woodDark, 3, 5))
    c.rect(20, 60, 120, 20, yellow(5))
    c.lit(20, 80, 120, 2, woodPale)
    for (let i = 0; i < 9; i++) c.lit(28 + i * 12, 71, 5, 9, [teal, orange, pink, yellow][i % 4]!, 4)
    for (const x of [14, 140]) c.lit(x, 50, 6, 48, woodPale, 3)
    // Canes are 5 px wide and have a joint every 14 rows. Moving each cane's joints by 5 rows
    // keeps them from forming one line.
    c.rect(14, 102, 132, 33, (x, y) => ((y + Math.floor(x / 5) * 5) % 14 ? bamboo(x, y) : woodPale(1.5)))
    c.shift(14, 104, 132, 4, -1)
    block(c, 10, 92, 140, 9, 4, teal)
    lifebuoy(c, 70, 110)
    for (const x of [26, 74, 88, 124])
      c.stamp(x, 84, 10, 13, (b) => {
        b.oval(0, 4, 10, 9, wood(2))
        b.oval(1, 4, 8, 4, white(4))
        b.line(5, 5, 8, 0, pink(4))
      })
    // The lowest tier goes first, so that the tier above hangs over it: they are 18 px apart but
    // 28 px high. Lower tiers are also wider.
    for (const tier of [2, 1, 0])
      c.stamp(2, 2 + tier * 18, 156, 28, (b) => {
        b.slant(
          0,
          27,
          [46 - tier * 16, 110 + tier * 16],
          [32 - tier * 16, 124 + tier * 16],
          straw(ramps.sand, 3.5 - tier / 2),
        )
        // Bites up to 6 px deep are cleared out of the lower edge, giving the straw a fringe.
        for (let x = 0; x < 156; x += 2) b.clear(x, 22 + Math.floor(chance(x, tier, 172) * 6), 2, 6)
      })
  },
})

export const duneGrass = (salt = 1): Piece => ({
  name: `dune-grass-${salt}`,
  w: 64,
  h: 42,
  bare: true,
  draw(c) {
    c.oval(4, 31, 58, 11, gold(3))
    for (const [n, [x, y]] of pairs(20, 35, 44, 36, 31, 39).entries()) {
      // The middle blades are tallest: a tip 2 px off centre is at least 20 px up, and one 17 px
      // off about 8. Chance adds up to 8 px more.
      const tips = [-16, -11, -6, -2, 3, 8, 12, 17].map((dx): [number, number] => [
        dx,
        Math.round(Math.abs(dx) * 0.8 - 22 - chance(dx, n, salt) * 8),
      ])
      blades(c, x, y, tips, n === 2 ? hedge : ramps.green, 2)
    }
  },
})

/** Stakes and wire that hold a dune in place. */
export const sandFence = (w: number): Piece => ({
  name: `sand-fence-${w}`,
  w,
  h: 38,
  footprint: [0, w, 6],
  shadow: 'none',
  draw(c) {
    // Feet stand exactly 9 px apart, while the tops lean from 1 px left to 2 px right and vary in
    // height. The width is a seed too, so fences of different widths differ.
    for (let x = 3; x < w - 7; x += 9)
      beam(
        c,
        x + Math.floor(chance(x, w, 173) * 4) - 1,
        2 + Math.floor(chance(x, w, 174) * 7),
        x,
        36,
        ramps.plaster,
        4,
        2,
      )
    for (const y of [15, 28]) c.rect(2, y, w - 6, 1, wood(1.5))
  },
})

export const rockPool = (): Piece => ({
  name: 'rock-pool',
  w: 116,
  h: 70,
  footprint: [4, 108, 46],
  shadow: 'none',
  bare: true,
  draw(c) {
    c.oval(6, 20, 106, 48, gold(1.5))
    c.oval(12, 24, 92, 38, brine(3))
    c.oval(16, 32, 84, 29, brine(4))
    for (const [i, [x, y]] of pairs(22, 2, 54, 6, 2, 18, 84, 16).entries())
      boulder(c, x, y, 36 - i * 3, 28 - i, ramps.stone)
    // These smaller stones come after the water, so they overlap its front edge.
    for (const [x, y] of pairs(8, 48, 88, 48, 68, 55)) boulder(c, x, y, 19, 13, ramps.stone)
    starfish(c, 42, 44)
    blades(c, 66, 48, pairs(-5, -6, -2, -9, 2, -9, 5, -6), pink, 2)
  },
})

export const messageInABottle = (): Piece => ({
  name: 'message-in-a-bottle',
  w: 26,
  h: 12,
  draw(c) {
    c.round(1, 2, 16, 9, 2, teal(4.5))
    c.rect(17, 5, 5, 3, teal(4.5))
    c.rect(22, 5, 3, 3, woodPale(3))
    // The paper is painted over the glass, 3 px in from the left end, so a border of glass stays
    // round it.
    c.rect(4, 5, 11, 4, cream(4))
    c.rect(9, 5, 1, 4, red(3))
  },
})
