// Parts that the pieces of woods, shores and farms share.
import type { Canvas, Material } from '../../tools/canvas'
import { atan2, hypot, sin } from '../../tools/maths'
import { ramps, shade, type Colour, type Ramp } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'

/** Fills a polygon, given as x, y, x, y … */
export function shape(c: Canvas, paint: Colour | Material, ...outline: number[]): void {
  for (let y = 0; y < c.h; y++) {
    const crossings: number[] = []
    for (let i = 0; i < outline.length; i += 2) {
      const next = (i + 2) % outline.length
      const [ax, ay, bx, by] = [outline[i]!, outline[i + 1]!, outline[next]!, outline[next + 1]!]
      if (ay <= y !== by <= y) crossings.push(Math.round(ax + ((y + 0.5 - ay) * (bx - ax)) / (by - ay)))
    }
    crossings.sort((a, b) => a - b)
    for (let i = 0; i < crossings.length; i += 2) c.rect(crossings[i]!, y, crossings[i + 1]! - crossings[i]!, 1, paint)
  }
}

export const pairs = (...flat: number[]): [x: number, y: number][] =>
  Array.from({ length: flat.length / 2 }, (_, i) => [flat[2 * i]!, flat[2 * i + 1]!])

/** A pole or a plank at any angle, lit along one edge. */
export function beam(c: Canvas, x0: number, y0: number, x1: number, y1: number, r: Ramp, thick = 3, tone = 3): void {
  const [dx, dy] = Math.abs(y1 - y0) > Math.abs(x1 - x0) ? [1, 0] : [0, 1]
  for (let i = 0; i < thick; i++)
    c.line(x0 + i * dx, y0 + i * dy, x1 + i * dx, y1 + i * dy, r(i ? (i < thick - 1 ? tone : tone - 1) : tone + 1.5))
}

/** How much lighter or darker an upright, round thing is: `across` runs from its left (0) to its right (1). */
const roundness = (across: number): number =>
  across < 0.1 ? 0 : across < 0.32 ? 1 : across < 0.62 ? 0 : across < 0.85 ? -0.5 : -1.5

export const rounded =
  (what: Material, left: number, w: number): Material =>
  (x, y) =>
    shade(what(x, y), roundness((x - left) / w))

/** A horizontal tree trunk. Its left end shows the rings. */
export function log(c: Canvas, x: number, y: number, w: number, thick: number, r: Ramp = ramps.wood): void {
  c.round(x, y, w, thick, Math.min(4, thick >> 1), (i, j) =>
    r(3 + roundness((j - y + 1) / thick) - (chance((i + j * 5) >> 3, j, 101) < 0.2 ? 1 : 0)),
  )
  logEnd(c, x, y, Math.round(thick * 0.7), thick)
}

export function logEnd(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.oval(x, y, w, h, ramps.wood(1.5))
  for (let ring = 1; 2 * ring < Math.min(w, h); ring += 1.5) {
    const inset = Math.floor(ring)
    c.oval(x + inset, y + inset, w - 2 * inset, h - 2 * inset, ramps.woodPale(ring % 1 ? 3 : 4.5))
  }
}

/** A stone with a lit top, a front and a dark side, and an outline of its own. */
export function boulder(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, salt = 0): void {
  const off = (n: number) => (chance(x + n, y, salt) - 0.5) * 0.2
  const [ridge, brow] = [w * (0.66 + off(0)), h * (0.42 + off(1))]
  c.stamp(x, y, w, h, (b) => {
    const face: Material = (i, j) => {
      const edge = brow - Math.abs(i - ridge) * 0.22 - j
      if (edge > 0) return r(edge < 1.2 ? 5 : chance(i >> 2, j >> 1, salt) < 0.12 ? 3.5 : 4)
      return r((i > ridge + edge * 0.15 ? 1.5 : 2.5) + (chance(i >> 1, j >> 2, salt) < 0.12 ? -0.5 : 0))
    }
    const [left, right] = [w * (0.2 + off(2)), w * (0.74 + off(3))]
    shape(b, face, left, h * 0.08, w / 2, 0, right, 1, w - 1, h * 0.35, w, h - 3, w - 4, h, 3, h, 0, h - 4, 1, h * 0.34)
  })
}

export const striped =
  (a: Ramp, b: Ramp, wide: number, tone = 3.5): Material =>
  (x) =>
    (Math.floor(x / wide) % 2 ? b : a)(tone)

/** Horizontal boards on a wall, each overlapping the one below. */
export const clapboard =
  (r: Ramp, tone = 3.5): Material =>
  (x, y) =>
    r(y % 6 === 5 ? tone - 1.5 : y % 6 === 0 ? tone + 0.5 : chance((x + y * 7) >> 4, y, 102) < 0.1 ? tone - 0.5 : tone)

/** Straw, for roofs, bales and heaps. */
export const straw =
  (r: Ramp = ramps.yellow, tone = 3.5): Material =>
  (x, y) => {
    const pick = chance(x, (y + Math.floor(chance(x, 0, 103) * 5)) >> 2, 104)
    return r(tone + (pick < 0.16 ? -1 : pick < 0.34 ? -0.5 : pick > 0.82 ? 1 : 0))
  }

/** A patch of other ground with a ragged edge: mud, or worn grass. */
export const patch = (what: Material, w: number, h: number): Piece => ({
  name: 'patch',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw: (c) =>
    c.rect(0, 0, w, h, (x, y) => {
      const [dx, dy] = [(2 * x) / w - 1, (2 * y) / h - 1]
      const far = hypot(dx, dy) + sin(atan2(dy, dx) * 5 + w) * 0.04 + chance(x >> 2, y >> 1, 105) * 0.1
      return far > 0.98 ? 0 : shade(what(x, y), far > 0.9 ? -0.5 : 0)
    }),
})

/** For a piece that is animated but lies flat: it is drawn below everybody and everything else. */
export const underfoot = (piece: Piece): Piece => ({ ...piece, sort: piece.h + 24, shadow: 'none' })
