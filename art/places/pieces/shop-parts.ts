// Small things that the fittings of shops and venues share.
import type { Canvas, Material } from '../../tools/canvas'
import { ramps, type Colour, type Ramp } from '../../tools/palette'
import type { Capability, Spot } from '../place'

const { glass, cream, black, white } = ramps

/** Mirror glass: pale, with slanting streaks of light. */
export const silvered: Material = (x, y) => {
  const along = (x + y) % 46
  return glass(along < 7 || along === 10 || along === 11 ? 5 : along > 30 ? 3.5 : 4)
}

/** A shape with a round head, like a church window. */
export function arch(c: Canvas, x: number, y: number, w: number, h: number, paint: Colour | Material): void {
  const rise = Math.min(w >> 1, h >> 1)
  c.oval(x, y, w, 2 * rise, paint)
  c.rect(x, y + rise, w, h - rise, paint)
}

/** An upright cylinder's side: bright near its left edge, dark at its right. */
export const turned =
  (r: Ramp, left: number, w: number, tone = 3): Material =>
  (x) => {
    const across = (x - left) / w
    return r(tone + (across < 0.1 ? 0.5 : across < 0.28 ? 1.5 : across < 0.66 ? 0 : across < 0.86 ? -0.5 : -1))
  }

const BOTTLES = [
  ['..c..', '..m..', '..m..', '.lmd.', 'lmmmd', 'lmmmd', 'lpppd', 'lpppd', 'lpppd', 'lmmmd', 'lmmmd', 'mdddd'],
  ['.....', '.....', '.ccc.', '..m..', 'llmmd', 'lmmmd', 'lpppd', 'lpdpd', 'lpppd', 'lmmmd', 'lmmmd', 'mdddd'],
  ['.....', '..c..', '..m..', '..m..', '..m..', '.lmd.', '.lmd.', 'llmmd', 'lpppd', 'lmmmd', 'lmmmd', '.ddd.'],
]

/** A bottle of 5 x 12 px, in one of three shapes. */
export function bottle(c: Canvas, x: number, y: number, r: Ramp, shape: number): void {
  c.art(x, y, BOTTLES[shape % 3]!, { l: r(5), m: r(3.5), d: r(2), p: cream(4), c: ramps.yellow(4) })
}

/** An old till with round keys, 24 x 24 px. */
export function till(c: Canvas, x: number, y: number, r: Ramp): void {
  c.stamp(x, y, 24, 24, (b) => {
    b.round(5, 0, 14, 8, 2, r(3))
    b.rect(7, 2, 10, 3, white(4))
    for (const i of [8, 11, 14]) b.rect(i, 3, 2, 1, black(2))
    b.slant(7, 11, [3, 21], [0, 24], r(4))
    for (const j of [9, 12, 15]) for (let i = 5; i < 19; i += 4) b.rect(i, j, 2, 2, i > 16 ? ramps.red(3) : black(3))
    b.lit(0, 18, 24, 6, r, 2.5)
    b.rect(10, 20, 4, 2, r(5))
  })
}

/** The spots of a counter whose top begins `high` px up: one to serve, one to be served, and two to queue. */
export const counterSpots = (x: number, high: number, serves: Capability[], asks: Capability[] = ['queue']): Spot[] => [
  { does: 'use', x, up: high - 7, face: 'down', can: serves, baseName: 'counter' },
  { does: 'use', x, up: -14, face: 'up', can: asks, baseName: 'served' },
  ...[30, 58].map((back): Spot => ({
    does: 'use',
    x: x - back,
    up: -26,
    face: 'right',
    can: ['queue'],
    baseName: 'queue',
  })),
]

/** The spots of two seats at the ends of a table `w` px wide. Their cushions must lie 15 to 22 px above the ground. */
export const facingSeats = (w: number, can: Capability[], baseName?: string): Spot[] => [
  { does: 'sit', x: 17, up: 11, face: 'right', can, baseName },
  { does: 'sit', x: w - 17, up: 11, face: 'left', can, baseName },
]

/** A row of `count` flames, 7 px apart, that rise from y. */
export function flames(c: Canvas, x: number, y: number, count: number, high: number, frame: number): void {
  for (const [tone, share] of [
    [ramps.red(3.5), 1],
    [ramps.orange(4), 0.76],
    [ramps.yellow(5), 0.44],
  ] as const)
    for (let i = 0; i < count; i++) {
      const inner = i > 0 && i < count - 1 ? 1 : 0.6
      const tall = Math.round(high * inner * share * [1, 0.7, 0.9, 0.6][(i * 3 + frame) % 4]!)
      const [mid, half] = [x + i * 7, Math.round(6 * share)]
      const tip = mid + ((i + frame) % 3) - 1
      c.slant(y - tall, tall, [tip, tip + 1], [mid - half, mid + half], tone)
    }
}
