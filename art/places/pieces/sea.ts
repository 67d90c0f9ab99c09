// The sea, from the horizon to the beach, with a lighthouse, a boat, gulls and a pier.
import type { Material } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { makeRamp, ramps } from '../../tools/palette'
import { chance, planks } from '../materials'
import type { Piece } from '../place'
import { cloud, sky } from './hillside'
import { beam, boulder, pairs, rounded, shape, underfoot } from './outdoor-parts'
import { foliage } from './parts'

const { white, red, yellow, black, stone, wood, woodPale, steel, orange, navy, cream } = ramps

/**
 * The sand pieces in seaside.ts use this ramp and the next one too, so a change here also
 * recolours the castle's moat and the rock pool.
 */
export const brine = makeRamp(['#24598c', '#2a72a4', '#2f8eb4', '#3eaabc', '#68c6c0', '#a6e0cc'])
export const gold = makeRamp(['#9a7648', '#b8935c', '#d2b072', '#e6c88a', '#f2daa0', '#fcecc0'])

/**
 * The clouds piece is 44 px high to match this row, and its distant hills stand on it.
 */
const HORIZON = 44
/**
 * Gives the row where water meets sand at x, between 250 and 286. Both the shore and the surf call
 * it, which keeps the waves on the painted edge.
 */
export const waterline = (x: number): number => 268 + sin(x / 120 + 0.6) * 14 + sin(x / 41) * 4

/** Sky, water that pales towards the shore, wet sand, and dry sand that the wind has ribbed. */
export const seashore: Material = (x, y) => {
  if (y < HORIZON) return sky(2 + Math.floor(y / 9) / 2)
  // Rows left until the water's edge: above 0 is sea, and 0 or less is sand.
  const out = waterline(x) - y
  if (out > 0) {
    // Runs from 0 at the horizon to 1 at the water's edge, whatever the edge's row is here. With
    // the edge at 268, row 156 gives 112 / 224 = 0.5.
    const near = (y - HORIZON) / (y - HORIZON + out)
    // Near the middle (0.5) the sum is 1 + 2 = 3, so the tone is 1 + 3 / 2 = 2.5 before the
    // ripple. Flooring makes half-tone bands, and the small sine and chance terms fray their
    // borders.
    const tone = 1 + Math.floor(near * near * 4 + near * 4 + sin(x / 9 + y) * 0.12 + chance(x >> 3, y, 161) * 0.3) / 2
    // Crests get longer towards the viewer: 14 px just below the horizon, and 8 px more for every
    // 64 rows. Rows are 8 px high and the next line shifts them by 13 px, so crests do not line up
    // in columns.
    const [long, row] = [14 + (y >> 6) * 8, Math.floor(y / 8)]
    const along = x + row * 13
    // About one cell in five carries a crest. It is a line one pixel thick that follows a full
    // sine wave (6.3 is about two pi) between rows 2 and 4 of its band.
    const isCrest =
      chance(Math.floor(along / long), row, 162) < 0.2 && y % 8 === 3 + Math.round(sin(((along % long) / long) * 6.3))
    return brine(tone + (isCrest ? 1 : 0))
  }
  // Distance below the water's edge, made uneven by up to 2 px. The sand is darkest up to 16, a
  // little paler up to 30, and reaches its dry tones from 38.
  const wet = -out + sin(x / 17) * 2
  if (wet < 30) return gold(wet < 16 ? 2 : 2.5)
  if (chance(x >> 1, y, 163) < 0.012) return gold(chance(x >> 1, y, 164) < 0.5 ? 2.5 : 5)
  const rib = Math.floor(y + sin(x / 13 + (y >> 3)) * 1.6) % 8
  const isRibbed = sin(x / 70 + y / 31) + sin(y / 47 - x / 110) > 0.7
  // Inside a ribbed patch the first row of eight is lit (4.5) and the second is shaded (3.5),
  // which makes a ridge; the other six stay at 4.
  return gold(wet < 38 ? 3.5 : isRibbed && rib < 2 ? 4.5 - rib : 4)
}

/**
 * The surf counts its rows from `top`. With the edge between 250 and 286, its lines fall on rows
 * 46 to 82, which leaves room for the wash within 104.
 */
export const SURF = { top: 204, h: 104 }

/** Waves that come in and run up the sand, for the stretch of shore that begins at `from`. */
export const surf = (from: number, w: number): Piece =>
  underfoot({
    name: `surf-${from}`,
    w,
    h: SURF.h,
    frames: 8,
    loop: 380,
    bare: true,
    draw(c, frame) {
      for (let i = 0; i < w; i++) {
        // Waves are worked out from the position on the whole shore, not in the piece, so
        // neighbouring stretches join without a seam. `from` must not be negative, or the table
        // lookup by age fails.
        const x = from + i
        const line = Math.round(waterline(x)) - SURF.top
        const scallop = Math.abs(sin(x / 11)) * 3
        // The wash runs 0 to 17 px past the edge. Eight frames of a quarter of pi make one full
        // turn, so the loop closes without a jump.
        const reach = line + Math.round(7 + sin((frame * Math.PI) / 4 + x / 150) * 7 + scallop)
        c.rect(i, line - 1, 1, reach - line + 1, brine(5))
        c.rect(i, reach - 11, 1, 9, (_, y) => (chance((x + y * 2) >> 2, (y - reach) >> 1, 165) < 0.25 ? white(4) : 0))
        c.rect(i, reach - 2 - (x % 7 < 3 ? 1 : 0), 1, 4, white(5))
        c.dot(i, reach + 2, gold(1.5))
        // Breakers are 130 px wide and each is three frames ahead of its left neighbour, so they
        // do not arrive together.
        const age = (frame + Math.floor(x / 130) * 3) % 8
        // A breaker is thickest in its middle and swells from 1 to 4 px and back as it ages.
        // Taking off 0.3 lets its ends vanish.
        const thick = Math.round(sin(((x % 130) / 130) * Math.PI) * [1, 2, 3, 4, 4, 3, 2, 1][age]! - 0.3)
        // The breaker moves 4 px a frame, from 42 px to 14 px above the edge, and then starts
        // again far out.
        const crest = line - 42 + age * 4 + Math.round(scallop / 2)
        c.rect(i, crest, 1, thick, white(4))
        if (thick > 1) c.rect(i, crest + thick, 1, 2, brine(3))
      }
    },
  })

export const clouds = (): Piece => ({
  name: 'clouds',
  w: 760,
  h: 44,
  layer: 'floor',
  bare: true,
  draw(c) {
    // The cloud's width comes from its height in the sky: y % 3 gives 40, 48 or 56 px.
    for (const [x, y] of pairs(10, 8, 40, 14, 200, 22, 350, 4, 380, 9, 560, 18, 690, 6))
      cloud(c, x, y, 40 + (y % 3) * 8)
    shape(c, ramps.teal(4.5), 440, 44, 462, 35, 480, 38, 500, 31, 536, 44)
  },
})

export const lighthouse = (): Piece => ({
  name: 'lighthouse',
  w: 168,
  h: 196,
  frames: 2,
  loop: 1100,
  glow: 220,
  bare: true,
  lit: true,
  draw(c, frame) {
    // In the second frame the foam shrinks by 2 px on both sides, and the frame number also seeds
    // its holes, so the pattern changes.
    c.oval(frame * 2, 164, 168 - frame * 4, 31 - frame, (x, y) =>
      chance(x >> 2, y >> 1, frame) < 0.7 ? white(4) : brine(5),
    )
    for (const [x, y] of pairs(22, 128, 108, 130)) boulder(c, x, y, 40, 36, stone)
    c.stamp(56, 4, 54, 148, (b) => {
      // The tower is drawn row by row, because it widens from 28 px at the top to 46 px at the
      // foot.
      for (let y = 42; y < 148; y++) {
        const half = 14 + Math.round((y - 42) / 12)
        // The red and white bands are 22 rows high. The distance from the middle is added to the
        // row, so they bend around the tower, and the shading uses the width of the current row.
        b.rect(
          27 - half,
          y,
          2 * half,
          1,
          rounded(
            (x) => (Math.floor((y + Math.abs(x - 27) / 9 - 42) / 22) % 2 ? red(3) : white(3)),
            27 - half,
            2 * half,
          ),
        )
      }
      for (const y of [52, 94]) b.round(24, y, 6, 10, 2, yellow(5))
      b.round(21, 126, 12, 24, 5, wood(2))
      b.rect(16, 16, 22, 20, yellow(frame ? 5 : 4))
      b.oval(22, 20, 10, 12, frame ? white(5) : yellow(4.5))
      for (const x of [16, 37]) b.rect(x, 16, 1, 20, navy(3))
      b.slant(
        4,
        13,
        [25, 29],
        [12, 42],
        rounded(() => red(3), 12, 30),
      )
      b.rect(26, 0, 2, 5, navy(4))
      b.lit(6, 37, 42, 5, navy, 4)
      // Just the top rail and a post every 5 px are painted; the 0 keeps the gaps clear.
      b.rect(7, 29, 40, 8, (x, y) => (y === 29 || x % 5 === 2 ? navy(4) : 0))
    })
    foliage(c, 40, 136, 28, 18, ramps.hedge, 4, 1)
    // The second group of rocks comes last so that it covers the foot of the tower.
    for (const [x, y] of pairs(8, 154, 126, 156, 36, 154, 96, 150, 66, 158)) boulder(c, x, y, 35, 27, stone)
  },
})

export const sailingBoat = (): Piece => ({
  name: 'sailing-boat',
  w: 56,
  h: 62,
  frames: 2,
  loop: 800,
  bare: true,
  draw(c, frame) {
    // The whole boat sits in one stamp that drops by 1 px in the second frame. The wavelets are
    // drawn outside it, so they slide sideways without bobbing.
    c.stamp(4, 1 + frame, 48, 56, (b) => {
      shape(b, (_, y) => (y > 26 && y < 33 ? orange(4) : cream(4)), 24, 3, 24, 43, 3, 43, 12, 20)
      shape(b, white(3), 27, 9, 45, 43, 27, 41)
      b.rect(24, 0, 2, 48, wood(3))
      b.rect(26, 0, 6 + frame, 3, red(4))
      b.slant(46, 10, [0, 48], [7, 40], (_, y) => (y < 49 ? white(4) : red(3)))
    })
    for (let x = 4 + frame * 3; x < 50; x += 9) c.rect(x, 57 + (x % 2), 7, 2, white(4))
  },
})

export const buoy = (): Piece => ({
  name: 'buoy',
  w: 26,
  h: 32,
  frames: 4,
  loop: 420,
  bare: true,
  lit: true,
  draw(c, frame) {
    // One entry per frame, passing through upright on the way back. The lean moves the top corners
    // and the lamp while the base stays put, so the buoy tilts rather than slides.
    const lean = [0, 2, 0, -2][frame]!
    c.oval(frame % 2, 23, 26 - (frame % 2) * 2, 8, brine(5))
    c.stamp(4, 2, 18, 25, (b) => {
      b.slant(4, 16, [7 + lean, 11 + lean], [3, 15], (_, y) => (y > 9 && y < 14 ? white(4) : red(4)))
      b.oval(0, 17, 18, 8, red(3))
      b.oval(6 + lean, 0, 6, 5, yellow(5))
    })
  },
})

export const flyingGulls = (): Piece => ({
  name: 'flying-gulls',
  w: 90,
  h: 44,
  sort: -400,
  frames: 4,
  loop: 240,
  bare: true,
  draw(c, frame) {
    for (const [i, [x, y]] of pairs(14, 26, 46, 8, 74, 32).entries()) {
      // Adding the bird's index puts the three gulls out of step. A positive lift raises the wing
      // tips and -2 drops them below the body.
      const lift = [5, 2, -2, 2][(frame + i) % 4]!
      for (const side of [-1, 1]) {
        beam(c, x, y, x + side * 5, y - 3, white, 2)
        beam(c, x + side * 5, y - 3, x + side * 10, y - lift, white, 2)
        c.dot(x + side * 11, y - lift, black(4))
      }
      c.rect(x - 1, y, 3, 3, white(5))
    }
  },
})

export const gullOnAPost = (): Piece => ({
  name: 'gull-on-a-post',
  w: 26,
  h: 42,
  frames: 5,
  loop: 600,
  draw(c, frame) {
    c.round(
      7,
      20,
      12,
      21,
      2,
      rounded((_, y) => (y > 27 && y < 33 ? cream(y % 2 ? 1.5 : 3) : wood(3)), 7, 12),
    )
    c.oval(7, 18, 12, 5, woodPale(4))
    for (const x of [11, 14]) c.rect(x, 16, 1, 5, orange(4))
    c.oval(5, 8, 15, 9, white(4))
    shape(c, steel(4.5), 9, 9, 18, 9, 25, 14, 12, 15)
    c.rect(22, 12, 3, 2, black(3))
    c.oval(5, 2, 7, 9, white(5))
    // In frame 2 the beak and the eye move to the other side, so the gull looks round; in frame 4
    // the beak is one pixel deeper.
    c.rect(frame === 2 ? 11 : 2, 5, 4, frame === 4 ? 3 : 2, yellow(4))
    c.dot(frame === 2 ? 9 : 7, 4, black(0))
  },
})

/** A pier: a walkway 64 px wide that ends in a platform of 208 x 64 px. */
export const pier = (): Piece => ({
  name: 'pier',
  w: 220,
  h: 220,
  layer: 'floor',
  bare: true,
  draw(c) {
    const deck = planks(woodPale, 150, 8)
    c.rect(8, 70, 210, 14, brine(2))
    for (const x of [4, 40, 160, 196]) {
      c.oval(x - 4, 84, 17, 6, brine(5))
      c.stamp(x, 66, 8, 20, (b) => b.lit(0, 0, 8, 20, wood, 2))
    }
    c.stamp(1, 4, 208, 214, (b) => {
      b.rect(0, 0, 208, 64, deck)
      b.lit(0, 64, 208, 5, wood, 2.5)
      // The walkway is centred under the platform: 72 + 64 + 72 = 208. The later posts repeat
      // these positions moved by the stamp's offset.
      b.rect(72, 64, 64, 146, deck)
      b.lit(72, 210, 64, 4, wood, 2.5)
      for (const x of [72, 133]) b.lit(x, 64, 3, 146, wood, 3.5)
      for (let y = 67; y < 208; y += 8) for (const x of [79, 128]) b.dot(x, y, wood(1))
    })
    for (const [x, y] of pairs(1, 1, 201, 1, 1, 56, 201, 56, 71, 100, 131, 100, 71, 150, 131, 150, 71, 200, 131, 200))
      c.stamp(x, y, 8, 13, (b) => {
        b.lit(0, 0, 8, 13, wood, 3)
        b.rect(0, 0, 8, 4, woodPale(5))
      })
  },
})

export const fishBucket = (): Piece => ({
  name: 'fish-bucket',
  w: 22,
  h: 26,
  frames: 4,
  loop: 300,
  draw(c, frame) {
    // Only frame 1 moves the tail, by 3 px. The two points at row 14 stay fixed, so the fish bends
    // out of the water.
    const flap = frame === 1 ? 3 : 0
    c.slant(
      12,
      13,
      [2, 20],
      [4, 18],
      rounded(() => red(3), 2, 18),
    )
    c.oval(2, 9, 18, 7, red(5))
    c.oval(4, 10, 14, 5, brine(2))
    shape(c, steel(5), 8, 14, 9 + flap, 6, 5 + flap, 1, 16 + flap, 2, 12 + flap, 6, 14, 14)
  },
})
