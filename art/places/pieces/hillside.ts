// The top of a hill: a waterfall with its lake, and the view over the valley.
import type { Canvas, Material } from '../../tools/canvas'
import { cos, hypot, sin } from '../../tools/maths'
import { makeRamp, ramps } from '../../tools/palette'
import { chance, lawn, planks } from '../materials'
import type { Piece, Placed } from '../place'
import { moss } from './forest'
import { beam, boulder, log, pairs, shape } from './outdoor-parts'
import { block, foliage } from './parts'
import { ripples } from './water'

/**
 * Landscape shapes here come from formulas: a material is asked for a colour at x and y, and
 * answers from distances and sines. Irregular spots use chance with fixed numbers, so the same
 * place gives the same result at every drawing. Where a formula includes the frame, the picture
 * moves.
 */
const { stone, water, white, wood, woodPale, leaf, hedge, pink, yellow, red, steel, black, plaza, plasterBlue } = ramps

export const sky = makeRamp(['#5f93b8', '#79add0', '#93c4e0', '#aed8ea', '#c9e7f0', '#e4f4f4'])

/**
 * The puffs scale with w and overlap the flat base, whose lower rows stay visible as the cloud's
 * underside. For w 36 they are 18 and 12 wide.
 */
export function cloud(c: Canvas, x: number, y: number, w: number): void {
  c.round(x, y + 5, w, 6, 3, sky(5))
  c.oval(x + (w >> 3), y + 1, w >> 1, 8, white(5))
  c.oval(x + (w >> 1) - 2, y + 3, Math.round(w / 3), 6, white(5))
}

export const crag = (): Piece => ({
  name: 'crag',
  w: 280,
  h: 140,
  layer: 'wall',
  bare: true,
  draw(c) {
    c.slant(30, 94, [60, 210], [12, 244], stone(0.5))
    // Each lower tier starts 15 further left and may run 13 further right, and it is drawn over
    // the one above. The dark slant behind them fills the gaps.
    for (let tier = 0; tier < 4; tier++)
      for (let x = 46 - tier * 15, n = 0; x < 200 + tier * 13; n++) {
        const w = 32 + Math.floor(chance(n, tier, 121) * 16)
        const y = 8 + tier * 27 + Math.floor(chance(n, tier, 122) * 10)
        // The lowest tier skips boulders whose middle is within 40 of x 140, which keeps an
        // opening at the foot of the rocks.
        if (tier < 3 || Math.abs(x + w / 2 - 140) > 40) boulder(c, x, y, w, 40, stone, n)
        if (chance(n, tier, 123) < 0.5) foliage(c, x + 2, y - 3, 26, 13, moss, 3, n)
        x += w - 5
      }
    for (const x of [102, 126, 148]) foliage(c, x, 0, 30, 18, moss, 4, x)
  },
})

export const waterfall = (): Piece => ({
  name: 'waterfall',
  w: 76,
  h: 142,
  frames: 4,
  loop: 130,
  bare: true,
  draw(c, frame) {
    const falling: Material = (x, y) => {
      // Four frames of 6 pixels make one period of 24, so the fall loops without a jump. Adding 32
      // keeps the sum above zero, since frame 3 takes away 18. Columns share their random shift in
      // pairs.
      const streak = (y + 32 - frame * 6 + Math.floor(chance(x >> 1, 0, 124) * 24)) % 24
      return streak < 5 ? white(4) : water(streak < 12 ? 5 : x > 44 ? 3 : 4)
    }
    const foam = (from: number, to: number, y: number) => {
      for (let x = from; x < to; x += 6) {
        const d = 8 + Math.floor(chance(x, frame, 125) * 6)
        c.oval(x, y - (d >> 1) + 2, d, d - 1, water(5))
        c.oval(x, y - (d >> 1), d - 1, d - 2, white(4))
      }
    }
    c.round(26, 0, 24, 12, 5, stone(0))
    c.slant(6, 50, [28, 48], [23, 53], falling)
    c.slant(56, 72, [19, 57], [15, 61], falling)
    // This foam hides the step at row 56, where the narrow upper fall meets the wider lower one.
    foam(17, 52, 55)
    foam(8, 60, 128)
    for (let i = 0; i < 8; i++) c.rect(4 + i * 9, 112 + Math.floor(chance(i, frame, 126) * 28), 2, 1, white(5))
  },
})

/** The pool below the waterfall, its brook, and the lake that the brook ends in. Only the lake blocks people. */
export const lake = (): Piece => ({
  name: 'lake',
  w: 290,
  h: 340,
  layer: 'floor',
  bare: true,
  footprintPolygon: [
    ...Array.from({ length: 11 }, (_, i): [number, number] => {
      // The arc runs from -1.15 to 4.15 and leaves the top of the ellipse open. It ends on the
      // upper left, near 74, 167, so the two points added after it go left to right across the
      // brook and close the outline without crossing. Centre and radii match the lake in inside.
      const angle = (i / 10) * 5.3 - 1.15
      return [145 + cos(angle) * 134, 238 + sin(angle) * 84]
    }),
    ...pairs(96, 128, 166, 128),
  ],
  draw(c) {
    // Gives roughly how many pixels a point lies inside the shore, negative on land. The largest
    // of pool, brook and lake wins, which joins them into one water. At 130, 100 the brook gives
    // 27 and the others are below zero, so the result is near 27. The sine makes the shore uneven.
    const inside = (x: number, y: number): number =>
      Math.max(
        (1 - hypot((x - 130) / 84, (y - 30) / 36)) * 36,
        y > 30 && y < 200 ? 27 + Math.max(0, y - 128) * 0.7 - Math.abs(x - 130) : -9,
        (1 - hypot((x - 145) / 134, (y - 238) / 84)) * 84,
      ) +
      sin(x / 13 + y / 17) * 2.5
    // Built once here, not again for each pixel.
    const tones = [2, 2.5, 3, 3.5].map((tone) => ripples(tone))
    c.rect(0, 0, c.w, c.h, (x, y) => {
      const deep = inside(x, y)
      if (deep < 2) return deep < -3 ? 0 : deep < -1 ? moss(1.5) : ramps.soil(1.5)
      // Water with the bank 6 rows above it takes the darkest tone, like a shadow under the edge.
      // Otherwise it is palest near the shore and darker with depth.
      return tones[inside(x, y - 6) < 2 ? 0 : deep < 12 ? 3 : deep < 34 + sin(x / 5) * 2 ? 2 : 1]!(x, y)
    })
    const stones = pairs(84, 150, 166, 140, 182, 152, 18, 200, 8, 214, 252, 186, 236, 288, 218, 300, 44, 290, 196, 44)
    for (const [i, [x, y]] of stones.entries()) boulder(c, x, y, 15 + (i % 3) * 4, 12 + (i % 2) * 3, stone, i)
    for (const [i, [x, y]] of pairs(40, 240, 56, 254, 38, 262, 76, 284, 226, 214, 242, 228, 222, 234).entries())
      c.stamp(x, y, 14, 9, (b) => {
        b.oval(0, 1, 14, 8, hedge(3.5))
        // The notch is cut before the flower is drawn, so it takes nothing from the petals.
        b.clear(8, 5, 2, 4)
        if (i % 3 === 1) b.art(2, 0, ['p.w.p', 'pwywp', '.ppp.'], { p: pink(4.5), w: white(5), y: yellow(4) })
      })
  },
})

export const heron = (): Piece => ({
  name: 'heron',
  w: 34,
  h: 46,
  frames: 5,
  loop: 900,
  draw(c, frame) {
    // Frame 4 dips the head; the others bob it by one pixel. The neck starts from this point. The
    // beak reaches 6 further left, so x must not go below 6.
    const [x, y] = frame === 4 ? [7, 20] : [10, 3 + (frame % 2)]
    c.rect(21, 30, 1, 14, yellow(3))
    shape(c, plasterBlue(3.5), 14, 20, 22, 17, 28, 22, 33, 32, 20, 31, 15, 27)
    c.line(20, 22, 29, 29, plasterBlue(1.5))
    beam(c, x + 3, y + 3, 15, 23, white, 3, 3)
    c.oval(x, y, 8, 6, white(4))
    c.rect(x + 4, y, 6, 1, black(3))
    c.rect(x - 6, y + 3, 7, 1, yellow(4))
    c.dot(x + 2, y + 2, black(0))
  },
})

/** A fence of posts and two rails, with their bark left on. */
export const rusticRail = (w: number): Piece => ({
  name: `rustic-rail-${w}`,
  w,
  h: 32,
  footprint: [0, w, 6],
  shadow: 'none',
  draw(c) {
    for (const y of [8, 18]) c.lit(2, y, w - 4, 4, wood, 3.5)
    // At least one bay, because the post positions divide by this number. A width of 104 gives two
    // bays, with posts at x 1, 49 and 97.
    const bays = Math.max(1, Math.round(w / 44))
    for (let i = 0; i <= bays; i++)
      c.stamp(1 + Math.round((i * (w - 8)) / bays), 2, 6, 29, (b) => {
        b.lit(0, 0, 6, 29, wood, 3)
        b.rect(0, 0, 6, 3, woodPale(4.5))
      })
  },
})

export const boardwalk = (w: number, h: number): Piece => ({
  name: 'boardwalk',
  w,
  h,
  layer: 'floor',
  draw(c) {
    const boards = planks(woodPale, 120, 9)
    // Swapping x and y turns the plank pattern by a quarter.
    c.rect(1, 1, w - 2, h - 8, (x, y) => boards(y, x))
    log(c, 1, h - 8, w - 2, 7)
  },
})

/** `x`, `y` is the lower left corner of the boards. */
export const footbridge = (x: number, y: number): Placed[] => [
  [boardwalk(104, 66), x, y],
  [rusticRail(104), x, y - 60],
  [rusticRail(104), x, y - 4],
]

const FIELDS = [lawn(4), yellow(4.5), lawn(5), hedge(4), ramps.sand(3.5), lawn(3.5)]

/** The view into a valley: fields, a village, and a viaduct between two hills. */
export const valley = (): Piece => ({
  name: 'valley',
  w: 380,
  h: 150,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.rect(0, 0, 380, 150, (x, y) => {
      // A zigzag with a period of 96 pixels. Its lowest point is near row 36, above the foot of
      // the hills at row 37 or lower, so sky never touches the strip below them.
      const peak = 14 + Math.abs(((x + 20) % 96) - 48) * 0.42 + sin(x / 7) * 1.5
      if (y < peak) return sky(2.5 + Math.floor(y / 9) / 2)
      if (y < 42 + sin(x / 31) * 5)
        return y < 21 + sin(x) * 1.5 ? white(4) : plasterBlue((x + 20) % 96 < 48 + sin(y) * 2 ? 3.5 : 2.5)
      if (y < 51 + sin(x / 23 + 2) * 3) return ramps.teal(4.5)
      const down = y + sin(x / 47) * 5
      // Fields are cells of 13 by 46. Adding down * 1.4 slants their side hedges, and 17 per row
      // keeps those from lining up.
      const [row, along] = [Math.floor(down / 13), x + down * 1.4 + Math.floor(down / 13) * 17]
      if (down % 13 < 1 || along % 46 < 1.5) return hedge(3)
      return FIELDS[Math.floor(chance(Math.floor(along / 46), row, 127) * FIELDS.length)]!
    })
    for (const [x, y] of pairs(60, 3, 200, 8, 290, 1)) cloud(c, x, y, 36)
    // The river widens from 3 pixels at row 56 to 9 at the bottom, as if coming nearer.
    for (let y = 56; y < 150; y++) c.rect(186 + Math.round(sin(y / 11) * 12), y, y >> 4, 1, water(5))
    for (const [x, y] of pairs(72, 62, 84, 66, 62, 70, 96, 60, 78, 74, 290, 64, 302, 68)) {
      c.rect(x, y + 3, 8, 4, white(4))
      c.slant(y, 3, [x + 1, x + 7], [x - 1, x + 9], red(4))
      c.dot(x + 2, y + 5, steel(2))
    }
    c.rect(140, 80, 104, 18, (x, y) =>
      hypot(((x - 140) % 13) - 6, Math.min(0, y - 88)) < 4.5 ? 0 : plaza(y < 82 ? 4.5 : 2),
    )
    // These two clumps cover the ends of the viaduct.
    for (const x of [110, 238]) foliage(c, x, 64, 34, 36, hedge, 3, x)
    for (let x = -8; x < 380; x += 22) foliage(c, x, 108 + ((x * 7) % 9), 34, 40, x % 3 ? leaf : ramps.orange, 3, x)
  },
})

/** A distant train that runs from one tunnel to the other. */
export const farTrain = (): Piece => ({
  name: 'far-train',
  w: 98,
  h: 12,
  frames: 20,
  loop: 320,
  bare: true,
  draw(c, frame) {
    // At front 0 the engine and wagons start left of the piece, which hides the jump back from
    // 133. The 11 makes frame 0 begin with the train in the middle.
    const front = ((frame + 11) % 20) * 7
    for (let n = 0; n < 4; n++) {
      const x = front - 10 - n * 11
      c.rect(x, 6, 10, 5, n ? red(3) : black(4))
      // The material gets canvas positions, so x is taken off to keep the windows fixed to their
      // wagon.
      c.rect(x + 1, 7, n ? 8 : 3, 2, (i) => ((i - x) % 3 ? yellow(5) : 0))
      c.rect(x, 11, 11, 1, black(3))
      c.oval(front - 6 - n * 6, 3 - Math.min(n, 2), 3 + n, 3, white(5))
    }
  },
})

export const telescope = (): Piece => ({
  name: 'telescope',
  w: 34,
  h: 54,
  footprint: [8, 18, 8],
  shadow: 'round',
  spots: [{ does: 'use', x: -6, up: 2, face: 'right', can: ['operate'] }],
  // The lens and the joint come last because they lie over the tube.
  draw(c) {
    block(c, 8, 45, 18, 4, 4, ramps.teal)
    c.lit(15, 20, 5, 26, ramps.teal, 3)
    beam(c, 3, 20, 14, 14, yellow, 5)
    beam(c, 12, 13, 29, 4, yellow, 9, 3.5)
    c.oval(27, 3, 5, 11, ramps.glass(5))
    c.oval(14, 17, 7, 7, ramps.teal(4))
  },
})
