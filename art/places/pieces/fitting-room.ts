// A clothes shop's fitting rooms, and the seats of those who wait.
import type { Material } from '../../tools/canvas'
import { makeRamp, ramps, shade, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { shoppingBag } from './fashion'
import { block, folds, mirrored } from './parts'
import { arch, silvered } from './shop-parts'

/**
 * Paints the cubicles, mirrors and seats where customers try things on, along with a carpet
 * pattern for the floor. The cubicle is the most involved: one function paints both its states,
 * and the taken one is animated by frame number, with legs, curtain and a moving shadow laid over
 * one another in a strict order. The shopping bags come from the shop's stock, so their shape is
 * shared with the wrapping desk.
 */
const { yellow, cream, purple, red, teal, pink, wood, white, blue } = ramps

/** A fitting cubicle. Behind the curtain of a taken one, somebody is putting on trousers. */
export const cubicle = (state: 'free' | 'taken'): Piece => ({
  name: `cubicle-${state}`,
  w: 62,
  h: 112,
  footprint: [0, 62, 22],
  ...(state === 'taken' && { frames: 4, loop: 320 }),
  draw(c, frame) {
    block(c, 1, 1, 60, 8, 102, cream)
    c.rect(6, 18, 50, 72, purple(1.5))
    c.rect(6, 90, 50, 21, purple(3))
    if (state === 'free') {
      arch(c, 27, 28, 24, 56, yellow(3))
      arch(c, 29, 30, 20, 52, silvered)
      c.stamp(36, 91, 16, 12, (b) => block(b, 0, 0, 16, 6, 6, pink))
      // The two slants narrow to 8 px at y 66 and widen again, which gives a curtain gathered by
      // the red tie.
      c.slant(20, 46, [6, 28], [6, 14], yellow(3.5))
      c.slant(66, 34, [6, 14], [6, 20], yellow(3.5))
      for (const x of [8, 12]) c.rect(x, 20, 1, 80, yellow(2))
      c.rect(6, 64, 9, 3, red(3))
    } else {
      // One foot stays down while the other rises by 0, 4, 6 and 2 px over the four frames. The
      // legs precede the curtain, which covers them down to y 96.
      for (const [x, lift] of [
        [22, 0],
        [33, [0, 4, 6, 2][frame]!],
      ] as const) {
        // The leg shortens by the lift, and adding the lift to y moves the stripes up with the
        // foot, so the sock does not seem to slide.
        c.rect(x, 94, 5, 13 - lift, (_, y) => ((y + lift) % 4 < 2 ? red(4) : white(4)))
        c.rect(x, 105 - lift, 8, 3, red(4))
      }
      c.rect(6, 20, 50, 76, yellow(3.5))
      folds(c, 6, 20, 50, 76, 8)
      // Darkens the pixels already there, so it has to follow the curtain and its folds. It reads
      // them with canvas coordinates and so is painted straight on c, not on a stamp.
      c.oval(16 + frame * 5, 52 + (frame % 2) * 8, 16, 20, (x, y) => shade(c.get(x, y), 0.5))
      c.stamp(38, 14, 12, 26, (b) => {
        b.rect(0, 0, 12, 26, blue(3))
        b.clear(5, 8, 2, 18)
        b.rect(0, 23, 12, 1, blue(5))
      })
    }
    // With the cubicle taken the rail stops at x 37, just short of the trousers at 38, as it is
    // painted after them and would cross them.
    c.lit(3, 18, state === 'free' ? 56 : 34, 2, wood, 2)
    c.rect(28, 12, 6, 3, state === 'free' ? ramps.green(4) : red(4))
  },
})

export const tripleMirror = (): Piece => ({
  name: 'dresser/triple-mirror',
  w: 104,
  h: 92,
  footprint: [2, 100, 14],
  glow: 170,
  spots: [{ does: 'use', x: 52, up: -20, face: 'up', can: ['shop'] }],
  draw(c) {
    // The side mirror is described once, for the left, and painted a second time flipped. The
    // middle one follows and overlaps the inner edges of both.
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        arch(d, 2, 14, 29, 77, yellow(3))
        arch(d, 5, 17, 23, 70, silvered)
        d.shift(5, 17, 23, 70, -0.5)
      })
    arch(c, 30, 4, 44, 81, yellow(4))
    arch(c, 33, 7, 38, 75, silvered)
    c.oval(47, 1, 10, 7, yellow(5))
    c.stamp(82, 14, 7, 36, (b) => b.rect(0, 0, 7, 36, (x, y) => pink((x * 2 + y) % 3 ? 4.5 : 3)))
  },
})

/** A low platform on which customers turn round to look at themselves. */
export const podium = (): Piece => ({
  name: 'podium',
  w: 76,
  h: 40,
  layer: 'floor',
  draw(c) {
    c.oval(1, 6, 74, 33, pink(2))
    c.oval(1, 1, 74, 33, yellow(4))
    c.oval(4, 3, 68, 29, pink(4))
    c.oval(16, 8, 44, 18, pink(4.5))
  },
})

/** An upholstered seat without a back, for two people who wait. */
export const ottoman = (cloth: RampName): Piece => ({
  name: `ottoman-${cloth}`,
  w: 92,
  h: 38,
  footprint: [2, 88, 18],
  sort: 16,
  spots: [
    { does: 'sit', x: 20, up: 13, face: 'left' },
    { does: 'sit', x: 72, up: 13, face: 'right' },
  ],
  draw(c) {
    const r = ramps[cloth]
    c.round(1, 12, 90, 21, 6, r(2.5))
    c.rect(4, 31, 84, 5, (x) => yellow(x % 2 ? 4 : 2))
    // Two sets of slanting lines, 16 px apart, cross to form quilted diamonds. The 160 keeps the
    // second sum positive and, as a multiple of 16, does not move the lines.
    c.round(1, 5, 90, 20, 8, (x, y) => r((x + y * 2) % 16 && (x - y * 2 + 160) % 16 ? 4 : 3))
  },
})

export const bags = (): Piece => ({
  name: 'bags',
  w: 46,
  h: 32,
  footprint: [2, 42, 10],
  draw(c) {
    // The bag at the back is painted first and the box last, in front of all three.
    shoppingBag(c, 15, 2, yellow)
    shoppingBag(c, 2, 10, teal)
    shoppingBag(c, 29, 8, pink)
    c.stamp(16, 20, 18, 10, (b) => block(b, 0, 0, 18, 5, 5, purple))
  },
})

/** Clothes that somebody tried on and left on the floor. */
export const rejects = (): Piece => ({
  name: 'rejects',
  w: 44,
  h: 24,
  layer: 'floor',
  draw(c) {
    for (const [i, r] of [teal, red, yellow].entries())
      c.stamp(2 + i * 8, 8 - (i % 2) * 6 + i, 22, 11, (b) => {
        b.slant(0, 5, [5, 17], [0, 22], r(4))
        b.rect(5, 3, 12, 8, r(3.5))
        b.rect(9, 0, 4, 2, r(1.5))
      })
  },
})

const heather = makeRamp(['#4c3552', '#624568', '#7a587e', '#916d93', '#a785a6', '#bda0ba'])

export const trellisCarpet: Material = (x, y) => {
  // Distance from the centre of a 32 x 24 px tile. The factor 4/3 stretches 12 rows to 16, so the
  // line at 16 is a diamond that touches all four edges and joins the next tile. At 16, 12 the
  // distance is 0, a light dot; at 0, 12 it is 16, the line; at 0, 0 it is 32, plain ground.
  const far = Math.abs((x % 32) - 16) + Math.abs((y % 24) - 12) * (4 / 3)
  return heather(far < 3 ? 5 : Math.abs(far - 16) < 1 ? 4 : 3)
}
