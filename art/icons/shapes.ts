/** Finds the pixels that a shape covers. */
import { cos, hypot, sin } from '../tools/maths'
export type Point = readonly [x: number, y: number]
/** What a shape is drawn on: a picture of `size` pixels whose coordinates run from 0 to `grid`. */
export interface DrawingSurface {
  size: number
  grid: number
  /** Moves a point to its place in the picture: mirrored, turned, at another size. */
  place: (point: Point) => Point
}
type Knot = { at: Point; sharp: boolean }

const pointOf = (coordinate: (axis: 0 | 1) => number): Point => [coordinate(0), coordinate(1)]

/** Pixels from `left` and `top` up to, but without, `right` and `bottom`. */
type Bounds = readonly [left: number, top: number, right: number, bottom: number]

function boundsOf(points: Point[], margin: number): Bounds {
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)]
  const [from, to] = [
    (all: number[]) => Math.floor(Math.min(...all) - margin),
    (all: number[]) => Math.ceil(Math.max(...all) + margin),
  ]
  return [from(xs), from(ys), to(xs), to(ys)]
}

export class Mask {
  readonly pixels: Point[] = []
  private readonly on: Uint8Array
  /** Calls `covers` only for pixels within the bounds, because most shapes are small. */
  constructor(
    readonly size: number,
    covers: (x: number, y: number) => boolean,
    [left, top, right, bottom]: Bounds = [0, 0, size, size],
  ) {
    this.on = new Uint8Array(size * size)
    for (let y = Math.max(0, top); y < Math.min(size, bottom); y++)
      for (let x = Math.max(0, left); x < Math.min(size, right); x++) {
        if (!covers(x, y)) continue
        this.on[y * size + x] = 1
        this.pixels.push([x, y])
      }
  }
  has(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.size && y < this.size && this.on[y * this.size + x] === 1
  }
  /** The pixels that touch the mask from outside. */
  edge(): Mask {
    const touches = (x: number, y: number) =>
      this.has(x - 1, y) || this.has(x + 1, y) || this.has(x, y - 1) || this.has(x, y + 1)
    return new Mask(this.size, (x, y) => !this.has(x, y) && touches(x, y), boundsOf(this.pixels, 2))
  }
}

const scattered = (pixels: Point[], size: number): Mask =>
  new Mask(size, (x, y) => pixels.some(([px, py]) => px === x && py === y), boundsOf(pixels, 1))

const inside = (outline: Point[], px: number, py: number): boolean => {
  let odd = false
  let from = outline.at(-1)!
  for (const to of outline) {
    if (to[1] > py !== from[1] > py && px < ((from[0] - to[0]) * (py - to[1])) / (from[1] - to[1]) + to[0]) odd = !odd
    from = to
  }
  return odd
}

/** Returns points on an elliptical arc. `from` and `to` are angles in degrees. */
const arc = (x: number, y: number, rx: number, ry: number, from: number, to: number): Point[] =>
  Array.from({ length: 17 }, (_, i) => {
    const angle = ((from + ((to - from) * i) / 16) * Math.PI) / 180
    return [x + rx * cos(angle), y + ry * sin(angle)]
  })

/** Returns a line through the knots that is curved at all but the sharp ones. */
const bend = (knots: Knot[], closed: boolean): Point[] => {
  const n = knots.length
  const knot = (i: number): Knot => knots[closed ? (i + n) % n : Math.min(n - 1, Math.max(0, i))]!
  const line: Point[] = []
  for (let i = 0; i < (closed ? n : n - 1); i++) {
    const [before, a, b, after] = [knot(i - 1), knot(i), knot(i + 1), knot(i + 2)]
    for (let t = 0; t < 1; t += 1 / 12) {
      const s = 1 - t
      line.push(
        pointOf((k) => {
          const out = a.sharp ? (b.at[k]! - a.at[k]!) / 3 : (b.at[k]! - before.at[k]!) / 6
          const back = b.sharp ? (b.at[k]! - a.at[k]!) / 3 : (after.at[k]! - a.at[k]!) / 6
          return (
            s * s * s * a.at[k]! +
            3 * s * s * t * (a.at[k]! + out) +
            3 * s * t * t * (b.at[k]! - back) +
            t * t * t * b.at[k]!
          )
        }),
      )
    }
  }
  return closed ? line : [...line, knots.at(-1)!.at]
}

/** Reads points, such as "4,30 6,18! 16,14". "!" marks a sharp one. After "=", only the left half is given. */
const knots = (words: string[], grid: number): Knot[] => {
  const half = words[0]!.startsWith('=')
  const left = words.map((word): Knot => {
    const [x, y] = word.replace(/[=!]/g, '').split(',').map(Number)
    if (!Number.isFinite(x) || !Number.isFinite(y)) throw new Error(`"${word}" is no point`)
    return { at: [x!, y!], sharp: word.endsWith('!') }
  })
  const right = left
    .filter(({ at }) => at[0] !== grid / 2)
    .toReversed()
    .map(({ at: [x, y], sharp }): Knot => ({ at: [grid - x, y], sharp }))
  return half ? [...left, ...right] : left
}

/** A line one pixel wide. It leaves out the corner pixel where it would turn in an L. */
const thread = (line: Point[], size: number): Mask => {
  const pixels: Point[] = []
  line.forEach((to, i) => {
    const from = line[Math.max(0, i - 1)]!
    const steps = Math.ceil(Math.max(Math.abs(to[0] - from[0]), Math.abs(to[1] - from[1])) * 2) || 1
    for (let k = 0; k <= steps; k++) {
      const at: Point = pointOf((c) => Math.floor(from[c]! + ((to[c]! - from[c]!) * k) / steps))
      const [last, before] = [pixels.at(-1), pixels.at(-2)]
      if (last && last[0] === at[0] && last[1] === at[1]) continue
      if (before && Math.abs(before[0] - at[0]) === 1 && Math.abs(before[1] - at[1]) === 1) pixels.pop()
      pixels.push(at)
    }
  })
  return scattered(pixels, size)
}

const stroke = (line: Point[], width: number, size: number): Mask => {
  const near = (px: number, py: number): boolean =>
    line.some(([x1, y1], i) => {
      const [x2, y2] = line[Math.min(line.length - 1, i + 1)]!
      const long = (x2 - x1) ** 2 + (y2 - y1) ** 2
      const t = long ? Math.min(1, Math.max(0, ((px - x1) * (x2 - x1) + (py - y1) * (y2 - y1)) / long)) : 0
      return hypot(px - x1 - (x2 - x1) * t, py - y1 - (y2 - y1) * t) <= width / 2
    })
  return new Mask(size, (x, y) => near(x + 0.5, y + 0.5), boundsOf(line, width))
}

/** The pixels of a shape that is given as words, such as "box 3 4 20 10 2". */
export const shape = ([kind, ...words]: string[], { size, grid, place }: DrawingSurface): Mask => {
  const area = (outline: Point[]): Mask => {
    const placed = outline.map(place)
    return new Mask(size, (x, y) => inside(placed, x + 0.5, y + 0.5), boundsOf(placed, 1))
  }
  const open = (line: Point[], width: number): Mask =>
    width < 1.6 ? thread(line.map(place), size) : stroke(line.map(place), width, size)
  const points = (from = 0): Knot[] => knots(words.slice(from), grid)
  const [x = 0, y = 0, w = 0, h = 0, r = 0] = words.map(Number)
  switch (kind) {
    case 'box':
      return area([
        ...arc(x + r, y + r, r, r, 180, 270),
        ...arc(x + w - r, y + r, r, r, 270, 360),
        ...arc(x + w - r, y + h - r, r, r, 0, 90),
        ...arc(x + r, y + h - r, r, r, 90, 180),
      ])
    case 'oval':
      return area(
        [0, 90, 180, 270].flatMap((from) => arc(x + w / 2, y + h / 2, w / 2 + 0.01, h / 2 + 0.01, from, from + 90)),
      )
    case 'poly':
      return area(points().map(({ at }) => at))
    case 'blob':
      return area(bend(points(), true))
    case 'line':
      return open(
        points(1).map(({ at }) => at),
        (x * size) / grid,
      )
    case 'bow':
      return open(bend(points(1), false), (x * size) / grid)
    case 'dots': {
      const middles = points().map(({ at }) => place([at[0] + 0.5, at[1] + 0.5]))
      return scattered(
        middles.map((middle) => pointOf((axis) => Math.floor(middle[axis]))),
        size,
      )
    }
    default:
      throw new Error(`no shape "${kind}"`)
  }
}
