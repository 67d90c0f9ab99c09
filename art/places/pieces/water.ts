// Fountains, ponds, ducks, reeds and a jetty.
import { Canvas, type Material } from '../../tools/canvas'
import { atan2, cos, hypot, sin } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import { chance, lawn } from '../materials'
import type { Piece } from '../place'
import { blades } from './parts'

/**
 * Paints water and what stands or swims in it. `ripples` makes a colour function rather than a
 * picture, and both the fountain's basin and the pond fill their surface with it. The fountain
 * needs a fixed order: bench, then basin, and in the basin the pool, the lower bowl, the upper
 * bowl and the falling water. Motion comes from the frame number, while `chance` scatters what
 * should stay put.
 */
const { wood, stone, water, white, yellow, leaf, black, sand } = ramps

/** Calm water: level, with short bright lines where the light catches it. */
export const ripples =
  (tone = 3, drift = 0): Material =>
  (x, y) => {
    // Water is cut into cells of 18 by 7 px, and `chance` decides by cell, so a line is drawn as a
    // whole. Lines move to the left as `drift` grows.
    const [i, j] = [Math.floor((x + drift) / 18), Math.floor(y / 7)]
    const from = Math.floor(chance(i, j, 81) * 10)
    // The double remainder keeps the place in the cell between 0 and 17 when `x + drift` is
    // negative, where `%` alone would give a negative number.
    const inX = (((x + drift) % 18) + 18) % 18
    // About two cells in five get a line of 7 px; with `from` 4 it covers 4 to 10. The next row
    // repeats the same test, so the shorter shadow, 5 to 8, comes with a line or not at all.
    // `from` is at most 9, so no line leaves its cell.
    if (y % 7 === 3 && chance(i, j, 82) < 0.4 && inX >= from && inX < from + 7) return water(tone + 1.5)
    if (y % 7 === 4 && chance(i, j, 82) < 0.4 && inX > from && inX < from + 5) return water(tone - 0.5)
    return water(tone)
  }

/** Three basins, with water that falls from one into the next. People sit on the bench round the lowest. */
export const fountain = (): Piece => ({
  name: 'fountain',
  w: 204,
  h: 160,
  footprint: [10, 184, 86],
  footprintPolygon: [
    [2, 104],
    [36, 74],
    [168, 74],
    [202, 104],
    [202, 126],
    [156, 158],
    [48, 158],
    [2, 126],
  ],
  shadow: 'round',
  sort: 50,
  frames: 4,
  loop: 160,
  spots: [
    { does: 'sit', x: 10, up: 42, face: 'left' },
    { does: 'sit', x: 44, up: 13, face: 'left' },
    { does: 'sit', x: 160, up: 13, face: 'right' },
    { does: 'sit', x: 194, up: 42, face: 'right' },
  ],
  draw(c, frame) {
    ringSeat(c)
    // A canvas of its own lets `outline` follow the basin alone, without the bench behind it. At x
    // = 24 its 156 px are centred on the piece.
    const basin = new Canvas(156, 136)
    playingWater(basin, frame)
    basin.outline()
    c.draw(basin, 24, 0)
  },
})

/** A wooden bench all round the basin, on a stone footing: nobody has to sit on the wet rim. */
function ringSeat(c: Canvas): void {
  const { wood } = ramps
  c.oval(3, 70, 198, 89, (x) => stone(x % 22 === 13 ? 1.5 : x < 60 ? 3.5 : x > 160 ? 2 : 3))
  c.oval(1, 64, 202, 88, wood(2))
  // Each ring covers the middle of the one before and leaves a plank 8 px wide at the sides. The
  // height shrinks less than the width: 202 by 88, 186 by 78, 170 by 69.
  for (const inset of [0, 8, 16]) {
    const [w, h] = [202 - 2 * inset, 88 - Math.round(inset * 1.2)]
    c.oval(1 + inset, 61 + (inset >> 1), w, h, wood(inset ? 2.5 : 5))
    c.oval(2 + inset, 62 + (inset >> 1), w - 2, h - 2, wood(4))
  }
}

function playingWater(c: Canvas, frame: number): void {
  const masonry: Material = (x) => stone(x % 17 === 9 ? 1.5 : x < 40 ? 3.5 : x > 120 ? 2 : 3)
  c.oval(2, 65, 152, 70, masonry)
  c.rect(2, 87, 152, 13, masonry)
  c.oval(2, 53, 152, 70, stone(5))
  c.oval(2, 52, 152, 69, stone(4.5))
  // This oval and the two of water all end at y = 113 but start at 59, 65 and 68, so the dark
  // inner wall shows mainly at the back.
  c.oval(12, 59, 132, 54, stone(1))
  c.oval(13, 65, 130, 48, water(2.5))
  c.oval(15, 68, 126, 45, ripples(3.5, frame * 2))
  for (const [x, y] of [
    [30, 92],
    [58, 104],
    [112, 98],
    [124, 84],
  ] as const)
    c.rect(x, y, 3, 2, yellow(5)) // coins
  c.oval(62, 80, 32, 12, water(2))
  bowl(c, 42, 34, 72, 44)
  bowl(c, 60, 14, 36, 22)
  for (const [x, y, h] of [
    [60, 21, 22],
    [94, 21, 22],
    [42, 47, 38],
    [112, 47, 38],
    [58, 56, 42],
    [96, 56, 42],
  ] as const) {
    // Stripes repeat every 8 px and fall 2 px per frame, so 4 frames close the loop.
    c.rect(x, y, 2, h, (_, j) => ((j + 8 - frame * 2) % 8 < 4 ? white(4) : water(5)))
    const splash = (frame + x) % 2
    c.oval(x - 3 - splash, y + h - 1, 8 + 2 * splash, 4, white(4))
  }
  const jet = 4 + (frame % 2)
  c.slant(jet, 20 - jet, [77, 79], [75, 81], white(4))
  // The drops' y follows the square of the frame, 4, 5, 8 and 13, while they move out evenly by 2
  // px, which gives a curved fall.
  for (const side of [-1, 1]) c.rect(77 + side * (4 + frame * 2), 4 + frame * frame, 2, 2, water(5))
}

/** A dish of water on a column. */
function bowl(c: Canvas, x: number, y: number, w: number, high: number): void {
  const [deep, thick] = [Math.round(w / 3), Math.round(w / 5)]
  c.stamp(x, y, w, high + 8, (b) => {
    b.lit((w - thick) >> 1, deep, thick, high + 8 - deep, stone, 3.5)
    b.oval(3, 5, w - 6, deep + 2, stone(2))
    b.oval(0, 0, w, deep, stone(4.5))
    b.oval(4, 2, w - 8, deep - 5, water(4))
  })
}

export const pond = (w = 250, h = 132): Piece => ({
  name: `pond-${w}`,
  w,
  h,
  layer: 'floor',
  bare: true,
  footprintPolygon: Array.from({ length: 14 }, (_, i) => {
    const t = (i / 14) * Math.PI * 2
    return [w / 2 + cos(t) * (w / 2 - 8), h / 2 + sin(t) * (h / 2 - 8)]
  }),
  draw(c) {
    const edge = (x: number, y: number): number => {
      const [dx, dy] = [(x + 0.5 - w / 2) / (w / 2), (y + 0.5 - h / 2) / (h / 2)]
      const t = atan2(dy, dx)
      // Whole multiples of the angle make the wobble meet itself where `atan2` jumps from pi to
      // -pi; a fraction would leave a notch in the shore.
      return hypot(dx, dy) + sin(t * 3 + 1) * 0.035 + sin(t * 7) * 0.018
    }
    c.rect(0, 0, w, h, (x, y) => {
      const d = edge(x, y)
      if (d > 0.97) return 0
      if (d > 0.95) return lawn(2)
      if (d > 0.86) return sand((x * 5 + y * 3) % 11 === 0 ? 4 : 3)
      if (d > 0.84) return sand(1)
      // Where the point 6 px higher is already bank, the water lies in the bank's shade.
      const north = edge(x, y - 6) > 0.84
      return ripples(north ? 2 : d > 0.66 ? 3.5 : 3)(x, y)
    })
    for (const [x, y, d] of [
      [0.2, 0.62, 15],
      [0.27, 0.7, 11],
      [0.72, 0.3, 14],
      [0.78, 0.42, 10],
      [0.6, 0.74, 13],
    ] as const)
      c.stamp(Math.round(w * x), Math.round(h * y), d, Math.round(d * 0.6), (b) => {
        b.oval(0, 0, d, Math.round(d * 0.6), leaf(4))
        b.rect(d >> 1, 0, 2, 3, water(3))
        b.rect(2, 2, 4, 1, leaf(5))
        if (d > 13) {
          b.oval(5, 1, 6, 5, ramps.pink(5))
          b.rect(7, 2, 2, 2, yellow(5))
        }
      })
  },
})

/** A duck that paddles on the spot and sometimes looks under water. */
export const duck = (colour: 'white' | 'wood' = 'white', left = false): Piece => ({
  name: `duck-${colour}${left ? '-back' : ''}`,
  w: 22,
  h: 18,
  frames: 4,
  loop: 520,
  bare: true,
  draw(c, frame) {
    const d = frame % 2
    // Mirrors within the 22 px width: a beak at x = 18, 3 px wide, goes to 1. The ripples at the
    // end bypass it, so they neither turn nor bob.
    const put = (x: number, y: number, w: number, h: number, colour: number): void =>
      c.rect(left ? 22 - x - w : x, y + d, w, h, colour)
    const r = ramps[colour]
    put(3, 8, 14, 6, r(0))
    put(4, 7, 12, 6, r(3.5))
    put(4, 7, 10, 2, r(5))
    put(2, 6, 3, 3, r(4))
    put(7, 9, 6, 2, r(2))
    if (frame === 3) {
      put(15, 8, 3, 4, r(3.5))
      put(16, 11, 3, 2, ramps.orange(4))
    } else {
      put(13, 2, 5, 7, colour === 'white' ? r(4) : leaf(2))
      put(14, 2, 3, 1, colour === 'white' ? r(5) : leaf(4))
      put(18, 4, 3, 2, ramps.orange(4))
      put(16, 4, 1, 1, black(0))
    }
    for (let x = 1 + frame; x < 20; x += 6) c.rect(x, 15 + (x % 2), 4, 1, water(5))
  },
})

/** Light that comes and goes on open water. */
export const glints = (): Piece => ({
  name: 'glints',
  w: 96,
  h: 56,
  sort: 56,
  frames: 6,
  loop: 220,
  bare: true,
  draw(c, frame) {
    for (let i = 0; i < 9; i++) {
      // Six lengths for six frames: each line swells and fades, one step ahead of the line above
      // it.
      const long = [2, 4, 7, 4, 2, 0][(frame + i) % 6]!
      c.rect(6 + Math.floor(chance(i, 1, 86) * 84) - (long >> 1), 2 + i * 6, long, 1, long > 4 ? white(5) : water(5))
    }
  },
})

/** A jetty that reaches to the right, with a seat at its end. `target` names the point where people step on and off. */
export const jetty = (target: string): Piece => ({
  name: 'jetty',
  w: 78,
  h: 46,
  layer: 'floor',
  spots: [{ does: 'sit', x: 66, up: 18, face: 'right', pose: { approach: target, departure: target } }],
  draw(c) {
    for (const x of [36, 70]) c.lit(x, 30, 5, 14, wood, 2)
    for (let x = 1; x < 74; x += 11) c.lit(x, 5 + (x % 2), 10, 29, ramps.woodPale, x % 3 ? 3 : 3.5)
    c.rect(1, 34, 76, 2, wood(1.5))
    for (const x of [36, 70]) c.lit(x, 1, 5, 8, wood, 3.5)
  },
})

export const reeds = (): Piece => ({
  name: 'reeds',
  w: 36,
  h: 44,
  frames: 2,
  loop: 900,
  draw(c, frame) {
    blades(
      c,
      18,
      41,
      [
        [-14, -20],
        [-8, -28],
        [13, -18],
        [7, -26],
      ],
      ramps.hedge,
    )
    for (const [x, y] of [
      [11, 6],
      [18, 2],
      [25, 9],
    ] as const) {
      // Only the upper end moves with `frame`, so the stem leans from a fixed foot. The feet stand
      // at 14, 16 and 18, though the heads are 7 px apart.
      c.line(x + frame, y + 6, 12 + (x >> 2), 42, leaf(4))
      c.lit(x - 1 + frame, y, 3, 9, wood, 2.5)
    }
  },
})
