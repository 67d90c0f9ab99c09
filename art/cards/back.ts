/** The back of every collectible card: the city above a river, and its reflection in the water. */
import { Canvas } from '../tools/canvas'
import { hypot } from '../tools/maths'
import { ramps } from '../tools/palette'
import { VIEW } from './backdrops'
import { framed } from './card'

const { w: W, h: H } = VIEW
const { navy, teal, cream, yellow, blue, water, orange } = ramps

/** The houses of the city: left edge from the middle, height, width. */
const ROOFS = [
  [-26, 7, 9],
  [-17, 12, 9],
  [-8, 16, 7],
  [-1, 9, 9],
  [8, 13, 8],
  [16, 8, 10],
] as const

function city(c: Canvas, mid: number, shore: number, mirrored: boolean): void {
  // Gives the top row of a block that is h high and whose upper edge is y above the shore. A
  // window with y 13 and h 2 starts at row 14 when the shore is 27; its reflection, with the shore
  // at 28, starts at row 39. Rows 14 and 15 thus answer to rows 40 and 39, on either side of row
  // 27.
  const up = (y: number, h: number) => (mirrored ? shore + y - h : shore - y)
  for (const [x, high, wide] of ROOFS) {
    const [wall, window] = mirrored ? [navy(4), water(4)] : [navy(1), yellow(4.5)]
    c.rect(mid + x, up(high, high), wide, high, wall)
    if (!mirrored) c.rect(mid + x, up(high, high), 1, high, navy(3.5))
    // Which windows stay dark depends only on the house and the place in it, so the reflection has
    // the same ones lit.
    for (let y = high - 3; y > 2; y -= 5)
      for (let i = 2; i < wide - 2; i += 3) if ((x + y * 3 + i) % 4) c.rect(mid + x + i, up(y, 2), 2, 2, window)
  }
  // The highest house has a pointed roof.
  for (let i = 0; i < 4; i++) c.rect(mid - 8 + i, up(17 + i, 1), 7 - 2 * i, 1, mirrored ? teal(2.5) : teal(4))
}

function medallion(c: Canvas, x: number, y: number, size: number): void {
  c.oval(x, y, size, size, yellow(1))
  c.oval(x + 1, y + 1, size - 2, size - 2, yellow(3))
  c.oval(x + 1, y + 1, size - 4, size - 4, yellow(4.5))
  c.oval(x + 3, y + 3, size - 6, size - 6, yellow(1))
  // This disc is both the sky and water behind the city and the mask for the finished scene. Its
  // size must be even, or half would not be a whole row.
  const inner = new Canvas(size - 8, size - 8)
  const half = inner.h / 2
  inner.oval(0, 0, inner.w, inner.h, (_, at) => {
    if (at < half) return blue(at < 7 ? 0 : at < 14 ? 0.5 : at < 20 ? 1 : 1.5)
    return water(at < half + 5 ? 1.5 : at < half + 13 ? 1 : 0.5)
  })
  const scene = new Canvas(inner.w, inner.h)
  scene.draw(inner, 0, 0)
  // The moon is a disc of radius 5.4 with a smaller one, 2.6 to the left and 1.4 higher, cut out
  // of it.
  scene.rect(half, 0, 20, 16, (px, py) =>
    hypot(px - half - 9, py - 8) < 5.4 && hypot(px - half - 6.4, py - 6.6) > 4.6 ? cream(4) : 0,
  )
  for (const [sx, sy] of [
    [12, 9],
    [19, 4],
    [44, 15],
    [8, 15],
  ] as const)
    scene.rect(sx, sy, 1, 1, cream(5))
  city(scene, half, half, false)
  // The shore is one row lower here, which leaves row 27 free between the houses and their
  // reflection for the cream waterline.
  city(scene, half, half + 1, true)
  for (const [at, from, to] of [
    [2, 6, 18],
    [5, 26, 40],
    [9, 12, 24],
    [13, 22, 34],
    [17, 16, 26],
  ] as const)
    scene.rect(from, half + at, to - from, 1, water(4))
  scene.rect(0, half, inner.w, 1, cream(3))
  // Houses, ripples and waterline may run past the circle, so only pixels that the disc covers are
  // copied.
  for (let j = 0; j < inner.h; j++)
    for (let i = 0; i < inner.w; i++) if (inner.get(i, j)) c.dot(x + 4 + i, y + 4 + j, scene.get(i, j))
}

/** A curl for the upper left corner; the others are its mirror images. */
const CORNER = [
  'gggggggggggggg',
  'g.............',
  'g.ggggggg...g.',
  'g.gg....gg.ggg',
  'g.g......g..g.',
  'g.g..gg..g....',
  'g.g..g..gg....',
  'g.g..gggg.....',
  'g.gg..........',
  'g..gg.........',
  'g.............',
  'g..g..........',
  'g.ggg.........',
  'g..g..........',
]

export function cardBack(): Canvas {
  const c = new Canvas(W, H)
  c.rect(0, 0, W, H, (x, y) => {
    // Rows of overlapping scales, as on a fish.
    const row = Math.floor(y / 6)
    // Every second row is moved by 6, half a scale. At x 0, y 0 the distance is 5.5, which falls
    // on the light rim; at y 3 it is about 6.3, in the dark gap.
    const dx = Math.abs(((x + (row % 2) * 6) % 12) - 5.5)
    const far = hypot(dx, y % 6)
    return far > 6.2 ? teal(1) : far > 5.1 ? teal(2) : teal(1.5)
  })
  for (const [right, low] of [
    [0, 0],
    [1, 0],
    [0, 1],
    [1, 1],
  ] as const)
    CORNER.forEach((row, j) =>
      [...row].forEach((k, i) => {
        // All four corners keep the same margin of 3 pixels.
        const [x, y] = [right ? W - 4 - i : 3 + i, low ? H - 4 - j : 3 + j]
        if (k === 'g') c.dot(x, y, low ? yellow(3) : yellow(4))
      }),
    )
  // Centred in the view: 11 columns are left on each side and 27 rows above and below.
  medallion(c, 11, 27, 62)
  // An orange diamond above and below the medallion.
  for (const y of [19, 93])
    c.stamp(39, y, 6, 4, (b) => {
      b.slant(0, 2, [2, 4], [0, 6], orange(4.5))
      b.slant(2, 2, [0, 6], [2, 4], orange(3))
    })
  return framed(c)
}
