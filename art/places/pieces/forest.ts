// What grows and lives in a wood.
import type { Canvas, Material } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { makeRamp, ramps, type RampName } from '../../tools/palette'
import { chance, grass } from '../materials'
import type { Piece } from '../place'
import { beam, boulder, log, logEnd, pairs, rounded, shape } from './outdoor-parts'
import { foliage, mirrored } from './parts'

/**
 * Tones come from calling a ramp, as in wood(4), while helpers such as beam and boulder take the
 * whole ramp. The draw methods paint from back to front, so a later call covers an earlier one and
 * the order of calls is part of the picture. Animated pieces work everything out from the frame
 * number and keep no state between frames.
 */
const { wood, woodPale, white, cream, black, red, orange, yellow, hedge, stone } = ramps

export const moss = makeRamp(['#234d3a', '#35683f', '#4a8345', '#629b4c', '#7fb058', '#a3c671'])
/**
 * Cells side by side take different colours, because strewn picks by the sum of column and row.
 */
const LITTER = [orange(4), yellow(3.5), red(4), yellow(4.5)]

/** Covers a ground with drifts of fallen leaves. */
export const strewn =
  (what: Material = grass(moss)): Material =>
  (x, y) => {
    const [i, j] = [Math.floor(x / 7), Math.floor(y / 5)]
    const pick = chance(i, j, 111)
    // The two sines add up to 2 at most, so the threshold never passes 0.015 + 0.28 = 0.295. That
    // lets pick > 0.3 return early without the sines. Where their sum is low the threshold drops
    // below zero, which keeps the ground bare between drifts.
    if (pick > 0.3 || pick > 0.015 + (sin(i / 7) + sin(j / 9 + i / 13) - 1) * 0.28) return what(x, y)
    // A leaf is two rows of three pixels, the lower one shifted right by one. With shifts of at
    // most 3 across and 2 down it ends at column 6 and row 3, so it is never cut off by its 7 by 5
    // cell.
    const [dx, dy] = [(x % 7) - Math.floor(chance(i, j, 112) * 4), (y % 5) - Math.floor(chance(i, j, 113) * 3)]
    return dy >= 0 && dy < 2 && dx >= dy && dx < 3 + dy ? LITTER[(i + j) % 4]! : what(x, y)
  }

export const birch = (crown: RampName = 'yellow'): Piece => ({
  name: `birch-${crown}`,
  w: 72,
  h: 132,
  footprint: [28, 16, 8],
  shadow: 'crown',
  // Trunk and limbs come first so that the six clumps of the crown hide their upper ends.
  draw(c) {
    const bark = rounded((x, y) => (chance((x + y) >> 2, y >> 1, 114) < 0.2 ? black(4) : white(3)), 32, 8)
    c.slant(40, 91, [34, 39], [31, 41], bark)
    beam(c, 33, 92, 16, 66, white, 3, 2.5)
    beam(c, 37, 84, 54, 58, white, 3, 2)
    for (const [i, [x, y]] of pairs(18, 2, 33, 20, 4, 22, 19, 32, 37, 44, 2, 48).entries())
      foliage(c, x, y, 33, 32, ramps[crown], 4, i)
  },
})

export const fern = (): Piece => ({
  name: 'fern',
  w: 48,
  h: 32,
  draw(c) {
    for (const [dx, dy] of pairs(-8, 25, 7, 26, -17, 18, 17, 19, -21, 7, 21, 8, 0, 14))
      for (let i = 1; i <= 9; i++) {
        // The sine passes its peak at step 8, so each frond droops at the tip. The first one, -8
        // and 25, is at row 4 in step 8 and at row 5 in step 9.
        const [x, y] = [24 + Math.round((dx * i) / 9), 29 - Math.round(dy * sin(i * 0.2))]
        const half = [1, 2, 3, 3, 3, 2, 2, 1, 1][i - 1]!
        c.rect(x - half, y, 2 * half, 2, hedge(dy > 20 ? 2 : 2.5))
        c.rect(x - half, y, half + 1, 1, hedge(dx < 0 ? 5 : 4))
        c.rect(x, y + 1, 1, 3, hedge(1.5))
      }
  },
})

/**
 * The cap reaches one row below the top of the stem and must be drawn after it. Its last row is d
 * >> 1, so d has to be at least 8 for the spot on row 4 to land on the cap.
 */
function toadstool(c: Canvas, x: number, y: number, d: number): void {
  c.stamp(x, y, d, d, (b) => {
    b.lit((d >> 1) - 2, d >> 1, 4, d >> 1, cream, 3)
    b.slant(0, 3, [3, d - 3], [1, d - 1], red(4))
    b.rect(0, 3, d, (d >> 1) - 2, red(3))
    for (const [dx, dy] of pairs(3, 1, d - 4, 3, 1, 4)) b.rect(dx, dy, 2, 1, white(5))
  })
}

export const toadstools = (): Piece => ({
  name: 'toadstools',
  w: 32,
  h: 20,
  bare: true,
  draw(c) {
    toadstool(c, 8, 1, 14)
    toadstool(c, 1, 10, 8)
    toadstool(c, 20, 8, 10)
  },
})

export const mossyRocks = (): Piece => ({
  name: 'mossy-rocks',
  w: 60,
  h: 40,
  footprint: [3, 54, 14],
  shadow: 'round',
  bare: true,
  draw(c) {
    boulder(c, 4, 3, 40, 32, stone, 1)
    foliage(c, 8, 1, 20, 11, moss, 3, 2)
    boulder(c, 34, 21, 23, 17, stone, 2)
  },
})

export const fallenTrunk = (): Piece => ({
  name: 'fallen-trunk',
  w: 92,
  h: 34,
  footprint: [2, 88, 14],
  sort: 14,
  spots: [
    { does: 'sit', x: 26, up: 6, face: 'right', can: ['rest', 'read'] },
    { does: 'sit', x: 64, up: 6, face: 'left' },
  ],
  // The branch goes behind the log, which covers its foot.
  draw(c) {
    beam(c, 44, 14, 50, 3, wood, 4)
    log(c, 1, 12, 90, 21)
    foliage(c, 68, 9, 20, 10, moss, 3, 1)
    toadstool(c, 76, 24, 8)
  },
})

/** A tree stump with a squirrel that turns a nut over and over. */
export const squirrelStump = (): Piece => ({
  name: 'squirrel-stump',
  w: 40,
  h: 46,
  footprint: [5, 30, 12],
  shadow: 'round',
  frames: 4,
  loop: 280,
  draw(c, frame) {
    const bark = rounded((x) => wood(x % 4 ? 2.5 : 1.5), 6, 28)
    shape(c, bark, 7, 25, 33, 25, 34, 39, 39, 44, 26, 43, 20, 45, 12, 43, 1, 44, 6, 38)
    logEnd(c, 7, 19, 26, 13)
    c.stamp(9, 5, 22, 21, (b) => {
      b.oval(frame === 3 ? 1 : 0, 0, 9, 17, orange(3))
      b.oval(2, 2, 4, 10, orange(5))
      b.oval(7, 10, 10, 11, orange(2.5))
      b.rect(14, 13, 3, 6, cream(4))
      // Head, ear and eye share the same one-pixel bob and have to keep it in step.
      b.oval(11, 4 + (frame % 2), 9, 8, orange(3.5))
      b.rect(12, 1 + (frame % 2), 2, 4, orange(3))
      b.rect(16, 6 + (frame % 2), 1, 2, black(0))
      b.oval(17, 12, 4, 5, woodPale(2))
    })
  },
})

/** A grazing deer that looks up from time to time. */
export const deer = (left = false): Piece => ({
  name: `deer-${left ? 'left' : 'right'}`,
  w: 60,
  h: 60,
  footprint: [10, 38, 8],
  shadow: 'round',
  frames: 6,
  loop: 800,
  draw: (c, frame) =>
    mirrored(c, left, (d) => {
      for (const x of [14, 33]) d.rect(x, 42, 2, 15, wood(2))
      for (const x of [9, 29]) {
        d.slant(38, 19, [x - 1, x + 6], [x, x + 2], wood(4))
        d.rect(x, 57, 3, 2, black(3))
      }
      d.round(6, 28, 32, 16, 7, woodPale(4.5))
      d.round(6, 27, 32, 14, 6, wood(4))
      d.rect(11, 27, 21, 2, wood(5))
      for (const [x, y] of pairs(12, 31, 18, 33, 23, 30, 28, 34, 14, 36)) d.rect(x, y, 2, 1, cream(4))
      d.oval(3, 26 - (frame % 2) * 2, 5, 7, white(4))
      // Frames 0 to 2 hold the head up, frames 3 to 5 put it down to graze. Neck, antlers, ear and
      // muzzle are all placed from this x and y, so they follow.
      const [x, y] = frame < 3 ? [35, 14] : [40, 44 + (frame % 2)]
      shape(d, wood(4), 30, 29, x + 1, y + 2, x + 8, y + 6, 36, 40)
      d.art(x - 1, y - 10, ['a..a..a..a', 'a.a....a.a', '.aa....aa.', '..a....a..', '..aa..aa..', '...a..a...'], {
        a: cream(3),
      })
      // These two stalks carry on from the columns where the antler art ends, x + 2 and x + 5,
      // down to the head.
      for (const dx of [2, 5]) d.rect(x + dx, y - 5, 1, 6, cream(3))
      d.oval(x - 5, y - 1 - (frame === 1 ? 1 : 0), 7, 4, wood(4.5))
      d.round(x, y, 11, 10, 4, wood(4.5))
      d.round(x + 7, y + 4, 8, 6, 2, woodPale(4.5))
      d.rect(x + 13, y + 4, 2, 2, black(1))
      d.rect(x + 6, y + 3, 2, 2, black(1))
    }),
})

/** Fireflies that drift in small circles and light up in turn. */
export const fireflies = (salt: number): Piece => ({
  name: `fireflies-${salt}`,
  w: 96,
  h: 64,
  sort: -70,
  frames: 8,
  loop: 240,
  bare: true,
  draw(c, frame) {
    for (let i = 0; i < 6; i++) {
      // Six flies get six different steps. In frame 0 they are 0, 3, 6, 1, 4 and 7: two bright,
      // two dim and two dark. Eight steps of a quarter of pi close the circle, so the loop has no
      // jump.
      const step = (frame + i * 3) % 8
      const x = 8 + i * 15 + Math.round(cos((step * Math.PI) / 4) * 4)
      const y = 6 + Math.floor(chance(i, salt) * 48) + Math.round(sin((step * Math.PI) / 4) * 3)
      const spark = step < 3 ? ['.yy.', 'ywwy', 'ywwy', '.yy.'] : step < 6 ? ['', '.yy', '.yy'] : []
      c.art(x, y, spark, { y: yellow(5), w: cream(5) })
    }
  },
})
