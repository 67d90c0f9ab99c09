// A hospital ward: beds, and what stands beside them.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { castors, emblem, EMBLEMS, figures, mug, nth, sheet, spotInFront } from './indoor-parts'
import { block, board, cushion, folds } from './parts'
import { mint } from './work-surfaces'

/**
 * Paints the things that stand in a sick room, each as a `Piece` that a factory returns, with
 * fixed pixel positions and no state of its own. Shapes are laid from back to front, so the order
 * of calls in a `draw` decides what covers what. The bed comes as two pieces that share
 * `bedclothes`: the bed itself, and an overlay with the same cloth for when somebody lies in it.
 * Moving parts take their place from the frame number alone.
 */
const { white, steel, black, glass, yellow, red, blue, green, pink, teal, orange, woodPale } = ramps

/** The bedclothes from the fold of the sheet down, with the foot of the bed and the chart that hangs there. */
function bedclothes(c: Canvas, cloth: RampName, isSleptIn: boolean): void {
  const r = ramps[cloth]
  c.round(5, 44, 46, 48, 3, (x) => r(x % 8 < 2 ? 5 : 4.5))
  c.lit(5, 41, 46, 8, white, 3.5)
  c.rect(5, 49, 46, 1, r(2))
  // Only the overlay takes these darker strips, as creases over a body; the empty bed stays
  // smooth. They must follow the cloth, because `shift` changes tones that are already painted.
  if (isSleptIn) {
    c.shift(18, 52, 2, 26, -1)
    c.shift(36, 52, 4, 27, -1.5)
    c.shift(20, 79, 18, 2, -1.5)
  }
  for (const x of [2, 51]) c.lit(x, 44, 3, 26, steel, 4.5)
  c.round(2, 84, 52, 16, 3, white(2))
  c.round(2, 84, 52, 14, 3, white(4))
  c.rect(5, 92, 46, 2, teal(4))
  c.stamp(21, 86, 14, 13, (b) => {
    b.lit(0, 0, 14, 13, woodPale, 3)
    b.rect(2, 2, 10, 10, white(5))
    b.art(2, 4, ['.o........', 'o.o..o....', '...oo.o...', '.......ooo'], { o: red(3) })
  })
}

export function wardBed(cloth: RampName): Piece {
  // The overlay has the bed's own size and sits at 0, 0 on it, so both calls of `bedclothes` land
  // on the same pixels. If `w` or `h` changes in one, the other has to follow, or the cloth jumps
  // when the overlay appears.
  const blanket: Piece = {
    name: `ward-blanket-${cloth}`,
    w: 56,
    h: 106,
    sort: 0,
    objectFields: { class: 'sleep_overlay' },
    draw: (c) => bedclothes(c, cloth, true),
  }
  return {
    name: `ward-bed-${cloth}`,
    w: 56,
    h: 106,
    footprint: [1, 54, 82],
    sort: 82,
    spots: [{ does: 'sleep', x: 28, up: 47, face: 'down', blanket: 'whole' }],
    parts: [[blanket, 0, 0, 'blanket']],
    draw(c) {
      castors(c, 5, 45)
      c.round(2, 3, 52, 26, 5, white(3))
      c.rect(8, 7, 40, 3, teal(4))
      c.rect(5, 18, 46, 70, mint(5))
      c.stamp(12, 16, 32, 23, (b) => cushion(b, 0, 0, 32, 23, white))
      bedclothes(c, cloth, false)
    },
  }
}

export const heartMonitor = (): Piece => ({
  name: 'heart-monitor',
  w: 38,
  h: 76,
  footprint: [6, 26, 12],
  glow: 70,
  shadow: 'round',
  frames: 4,
  loop: 220,
  draw(c, frame) {
    castors(c, 6, 26)
    c.lit(7, 67, 24, 3, steel, 4)
    c.lit(17, 28, 4, 40, steel, 4)
    c.lit(8, 42, 22, 10, white, 3)
    // `y` counts from the top of the piece, not of the shape. Each lead is 3 px wide down to y =
    // 48, then only the column whose x divides by 3 is painted, such as 12 out of 11 to 13. A 0
    // leaves the pixel alone.
    for (const [n, r] of [red, yellow, blue].entries())
      c.rect(11 + n * 6, 46, 3, 10 + n * 2, (x, y) => (y < 49 || x % 3 === 0 ? r(3.5) : 0))
    block(c, 1, 1, 36, 5, 27, white)
    c.rect(4, 9, 30, 21, black(1))
    // One heartbeat takes 16 steps and each frame moves on by 4, so 4 frames close the loop. `nth`
    // has to wrap round, since the index gets to 39. Negative values point up: -6 is the spike at
    // y = 11.
    const beat = [0, 0, 0, 0, -1, 0, 0, 2, -6, 4, 0, 0, 0, -1, 0, 0]
    for (let x = 0; x < 27; x++)
      c.line(5 + x, 17 + nth(beat, x + frame * 4), 6 + x, 17 + nth(beat, x + 1 + frame * 4), green(5))
    figures(c, 24, 24, '72', yellow(5))
    if (frame < 2) c.art(7, 24, ['oo.oo', 'ooooo', '.ooo.', '..o..'], { o: red(4) })
  },
})

export const dripStand = (): Piece => ({
  name: 'drip-stand',
  w: 26,
  h: 78,
  footprint: [5, 16, 8],
  shadow: 'round',
  frames: 3,
  loop: 420,
  draw(c, frame) {
    c.lit(4, 73, 19, 3, steel, 4)
    c.rect(14, 2, 2, 72, steel(4.5))
    c.rect(5, 2, 19, 2, steel(4.5))
    c.round(2, 6, 10, 17, 3, white(4))
    c.round(3, 12, 8, 10, 2, glass(4))
    c.rect(5, 24, 4, 8, white(4))
    // The drop falls from y = 24 to 26 and 28, inside the chamber, and the restart of the loop
    // serves as the next drop.
    c.rect(6, 24 + frame * 2, 2, 2, blue(4))
    c.line(7, 32, 3, 52, glass(5))
  },
})

export const bedsideLocker = (gift: 'flowers' | 'fruit'): Piece => ({
  name: `bedside-locker/${gift}`,
  w: 34,
  h: 62,
  footprint: [2, 30, 16],
  draw(c) {
    castors(c, 4, 24)
    block(c, 2, 22, 30, 13, 22, mint)
    for (const y of [37, 46]) {
      board(c, 4, y, 26, 9, mint, 3.5)
      c.rect(13, y + 4, 8, 1, steel(2))
    }
    if (gift === 'fruit') {
      for (const [x, y, r] of [
        [6, 18, orange],
        [13, 17, green],
        [10, 13, red],
      ] as const)
        c.stamp(x, y, 7, 7, (b) => b.oval(0, 0, 7, 7, r(4)))
      c.stamp(4, 24, 18, 7, (b) => b.slant(0, 7, [0, 18], [3, 15], woodPale(3.5)))
      // Leaving here keeps the vase and the card for the flowers.
      return mug(c, 24, 25, blue)
    }
    // All three stems start at 9, 18, a point that the vase hides because it is painted last.
    c.stamp(4, 3, 19, 28, (b) => {
      for (const [x, y, r] of [
        [0, 4, pink],
        [12, 3, red],
        [6, 0, yellow],
      ] as const) {
        b.line(9, 18, x + 3, y + 4, green(3))
        b.oval(x, y, 7, 7, r(4))
        b.dot(x + 3, y + 3, white(5))
      }
      b.round(5, 16, 9, 12, 3, blue(4.5))
    })
    sheet(c, 22, 23, 8, 9, pink)
  },
})

/** The panel above a hospital bed, with air, light, and the button for the nurse. */
export const bedPanel = (number: number): Piece => ({
  name: 'bed-panel',
  w: 76,
  h: 18,
  layer: 'wall',
  draw(c) {
    c.lit(1, 4, 74, 13, white, 3.5)
    c.lit(16, 1, 44, 4, yellow, 4.5)
    figures(c, 6, 8, String(number), teal(1))
    for (const [n, r] of [blue, green, black, red].entries()) c.oval(22 + n * 13, 8, 6, 6, r(4))
  },
})

export const wardScreen = (): Piece => ({
  name: 'ward-screen',
  w: 62,
  h: 72,
  footprint: [2, 58, 10],
  draw(c) {
    castors(c, 1, 55)
    c.rect(4, 6, 54, 52, (x, y) => (y % 9 === 3 && (x + y) % 8 < 2 ? white(5) : pink(5)))
    folds(c, 4, 6, 54, 52, 7)
    // The poles come after `folds` so that the pleats do not shade them.
    for (const x of [2, 20, 39, 57]) c.lit(x, 2, 3, 65, steel, 4.5)
    for (const y of [3, 58]) c.rect(2, y, 58, 2, steel(5))
  },
})

export const dressingTrolley = (): Piece => ({
  name: 'dressing-trolley',
  w: 54,
  h: 56,
  footprint: [2, 50, 18],
  spots: [spotInFront(27, 'work')],
  draw(c) {
    castors(c, 5, 43)
    block(c, 2, 8, 50, 15, 27, red, 4.5)
    c.lit(2, 8, 50, 15, white, 3.5)
    for (const y of [25, 33, 41]) {
      board(c, 5, y, 44, 8, red, 3.5)
      c.rect(20, y + 3, 14, 1, white(4))
    }
    c.stamp(6, 4, 15, 14, (b) => {
      block(b, 0, 0, 15, 4, 10, green)
      emblem(b, 4, 6, EMBLEMS.cross, white(5))
    })
    for (const [n, r] of [orange, blue, yellow].entries())
      c.stamp(27 + n * 8, 7 + (n % 2) * 3, 5, 10, (b) => {
        b.lit(0, 2, 5, 8, r, 3.5)
        b.rect(0, 0, 5, 2, white(5))
      })
  },
})

/** A cot with a sleeping newborn. */
export const cot = (cloth: RampName): Piece => ({
  name: `cot-${cloth}`,
  w: 46,
  h: 48,
  footprint: [3, 40, 16],
  frames: 2,
  loop: 900,
  draw(c, frame) {
    castors(c, 5, 35)
    for (const x of [7, 37]) c.lit(x, 26, 3, 16, steel, 4)
    c.round(1, 3, 44, 26, 5, glass(4))
    c.round(4, 5, 38, 16, 4, white(4))
    c.stamp(8, 8, 10, 10, (b) => {
      b.oval(0, 0, 10, 10, ramps.orange(5))
      b.round(0, 0, 4, 10, 2, ramps[cloth](4))
      for (const y of [2, 6]) b.rect(6, y, 1, 2, ramps.wood(1))
    })
    // In frame 1 the top edge rises by 1 px and the height grows by the same, so the lower edge
    // stays at y = 19: the cover swells like a breath and does not slide.
    c.stamp(18, 8 - frame, 19, 11 + frame, (b) => cushion(b, 0, 0, 19, 11 + frame, ramps[cloth], 4.5))
    c.rect(17, 23, 12, 4, white(5))
  },
})

export const wheelchair = (): Piece => ({
  name: 'wheelchair',
  w: 46,
  h: 50,
  footprint: [4, 38, 12],
  sort: 20,
  spots: [{ does: 'sit', x: 23, up: 17, face: 'right' }],
  draw(c) {
    castors(c, 34)
    c.rect(2, 3, 8, 2, black(3))
    c.lit(8, 3, 5, 28, blue, 3)
    cushion(c, 11, 24, 25, 8, blue)
    c.lit(35, 28, 3, 15, steel, 4)
    c.rect(36, 40, 8, 2, steel(4))
    c.oval(4, 24, 25, 25, black(3))
    c.oval(6, 26, 21, 21, white(3))
    // The spokes are the level, the upright and the two diagonal lines through 16, 36, the middle
    // that all three ovals share. These numbers count from the corner of the piece, so they must
    // change along with the ovals if the wheel moves.
    c.oval(8, 28, 17, 17, (x, y) =>
      x === 16 || y === 36 || x - 16 === y - 36 || x - 16 === 36 - y ? white(4) : steel(2),
    )
  },
})
