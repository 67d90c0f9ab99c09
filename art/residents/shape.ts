/** Shapes: a mask marks the pixels that a shape covers. It stores its own place, so moving it copies no pixels. */
import { hypot } from '../tools/maths'

/** A resident's frame; the feet stand on its last row. */
export const WIDTH = 32
export const HEIGHT = 64

export interface Mask {
  left: number
  top: number
  width: number
  height: number
  cells: Uint8Array
}
export type Point = readonly [x: number, y: number]
export type Box = readonly [left: number, top: number, right: number, bottom: number]

export function has({ left, top, width, height, cells }: Mask, x: number, y: number): boolean {
  const [i, j] = [x - left, y - top]
  return i >= 0 && j >= 0 && i < width && j < height && cells[j * width + i] === 1
}

/** Every pixel within the box (its last row and column included) for which `covers` is true. */
export function fill([left, top, right, bottom]: Box, covers: (x: number, y: number) => boolean): Mask {
  const width = Math.max(0, right - left + 1)
  const height = Math.max(0, bottom - top + 1)
  const cells = new Uint8Array(width * height)
  for (let j = 0; j < height; j++)
    for (let i = 0; i < width; i++) if (covers(left + i, top + j)) cells[j * width + i] = 1
  return { left, top, width, height, cells }
}

export const boxOf = ({ left, top, width, height }: Mask): Box => [left, top, left + width - 1, top + height - 1]

function around(boxes: Box[]): Box {
  const edge = (side: 0 | 1 | 2 | 3, pick: (...all: number[]) => number) => pick(...boxes.map((box) => box[side]))
  return boxes.length ? [edge(0, Math.min), edge(1, Math.min), edge(2, Math.max), edge(3, Math.max)] : [0, 0, -1, -1]
}

export const join = (...masks: Mask[]): Mask =>
  fill(around(masks.map(boxOf)), (x, y) => masks.some((mask) => has(mask, x, y)))

export const within = (mask: Mask, allowed: Mask): Mask =>
  fill(boxOf(mask), (x, y) => has(mask, x, y) && has(allowed, x, y))

export const move = (mask: Mask, dx: number, dy: number): Mask =>
  dx || dy ? { ...mask, left: mask.left + dx, top: mask.top + dy } : mask

/** Shifts the part of a shape below a row, as loose hair and skirts move in a stride. */
export function trail(mask: Mask, sway: number, below: number): Mask {
  if (!sway || mask.top + mask.height <= below) return mask
  const [left, top, right, bottom] = boxOf(mask)
  return fill([left - Math.abs(sway), top, right + Math.abs(sway), bottom], (x, y) =>
    has(mask, y > below ? x - sway : x, y),
  )
}

export function spots(at: Point[]): Mask {
  const taken = new Set(at.map(String))
  return fill(around(at.map(([x, y]): Box => [x, y, x, y])), (x, y) => taken.has(`${x},${y}`))
}

/** Reads points, such as "4,30 6,18". */
export const points = (text: string): Point[] =>
  text.split(' ').map((word): Point => {
    const [x = NaN, y = NaN] = word.split(',').map(Number)
    return [x, y]
  })

/** Linear interpolation between points at `x`. The lines go on beyond the first and the last point. */
export function interpolate(through: readonly Point[], x: number): number {
  const next = through.findIndex(([at], i) => i > 0 && (at >= x || i === through.length - 1))
  const [[x1, y1], [x2, y2]] = [through[next - 1]!, through[next]!]
  return y1 + ((y2 - y1) * (x - x1)) / (x2 - x1)
}

/** Pixel-exact rows from `top` down, each as its first and last column: "5-9 4-10 4-10". */
export function rows(top: number, text: string): Mask {
  const spans = text.split(' ').map((span) => span.split('-').map(Number))
  const box: Box = [
    Math.min(...spans.map(([from = 0]) => from)),
    top,
    Math.max(...spans.map(([, to = 0]) => to)),
    top + spans.length - 1,
  ]
  return fill(box, (x, y) => {
    const [from = 0, to = 0] = spans[y - top]!
    return x >= from && x <= to
  })
}

/** Maps points of a drawing to points on the picture. Portraits enlarge a resident's shapes with it. */
export interface Lens {
  grain: number // how many pixels thick a line is
  see(x: number, y: number): Point
  find(x: number, y: number): Point // the reverse of `see`
}
export const PLAIN: Lens = { grain: 1, see: (x, y) => [x, y], find: (x, y) => [x, y] }

/** Caches drawn shapes: every frame uses the same ones, only moved. */
function kept(draw: (text: string, lens: Lens) => Mask): (text: string, lens?: Lens) => Mask {
  const drawn = new Map<Lens, Map<string, Mask>>()
  return (text, lens = PLAIN) => {
    const known = drawn.get(lens) ?? new Map<string, Mask>()
    drawn.set(lens, known)
    const mask = known.get(text) ?? draw(text, lens)
    known.set(text, mask)
    return mask
  }
}

/**
 * A closed outline through points: "4,30 6,18 16,14 …". It bends softly through each point; "!" marks a sharp
 * tip. After a leading "=", the points are the left half of a symmetric outline, whose middle is at x = 16.
 */
export const outline = kept((text, lens) => {
  const line = curve(knots(text), true, lens)
  const covers = (px: number, py: number): boolean => {
    let odd = false
    let [x2, y2] = line.at(-1)!
    for (const [x1, y1] of line) {
      if (y1 > py !== y2 > py && px < ((x2 - x1) * (py - y1)) / (y2 - y1) + x1) odd = !odd
      ;[x2, y2] = [x1, y1]
    }
    return odd
  }
  return tidy(
    fill(boxAround(line, 0), (x, y) => covers(x + 0.5, y + 0.5)),
    lens.grain + 1,
  )
})

/** Removes what is thinner than `size` pixels, such as thin tips and single pixels at edges. */
function tidy(mask: Mask, size: number): Mask {
  const steps = Array.from({ length: size }, (_, i) => i)
  const block = (x: number, y: number) => steps.every((j) => steps.every((i) => has(mask, x + i, y + j)))
  return fill(boxOf(mask), (x, y) => has(mask, x, y) && steps.some((j) => steps.some((i) => block(x - i, y - j))))
}

/** A thin line through the given points. It leaves out the corner pixel where it would turn in an L. */
export const strand = kept((text, lens) => {
  const pixels: Point[] = []
  for (const [x, y] of curve(knots(text), false, lens)) {
    const at: Point = [Math.round(x), Math.round(y)]
    const [last, before] = [pixels.at(-1), pixels.at(-2)]
    if (last && last[0] === at[0] && last[1] === at[1]) continue
    if (before && Math.abs(before[0] - at[0]) === 1 && Math.abs(before[1] - at[1]) === 1) pixels.pop()
    pixels.push(at)
  }
  const thick = Array.from({ length: lens.grain }, (_, i) => i)
  return spots(pixels.flatMap(([x, y]) => thick.flatMap((j) => thick.map((i): Point => [x + i, y + j]))))
})

interface Knot {
  x: number
  y: number
  sharp: boolean
}

function knots(text: string): Knot[] {
  const given = text
    .replace('=', '')
    .trim()
    .split(/\s+/)
    .map((word): Knot => {
      const [x = NaN, y = NaN] = word.replace('!', '').split(',').map(Number)
      if (Number.isNaN(x + y)) throw new Error(`"${word}" is no point, in the outline "${text}"`)
      return { x, y, sharp: word.endsWith('!') }
    })
  if (!text.startsWith('=')) return given
  const mirrored = given.filter(({ x }) => x !== 16).map((knot) => ({ ...knot, x: 32 - knot.x }))
  return [...given, ...mirrored.toReversed()]
}

/** Returns many points of a smooth curve through the knots. */
function curve(through: Knot[], closed: boolean, { see }: Lens): Point[] {
  const all = through.map((knot) => {
    const [x, y] = see(knot.x, knot.y)
    return { ...knot, x, y }
  })
  const n = all.length
  const knot = (i: number): Knot => all[closed ? (i + n) % n : Math.min(n - 1, Math.max(0, i))]!
  const line: Point[] = []
  for (let i = 0; i < (closed ? n : n - 1); i++) {
    const [before, a, b, after] = [knot(i - 1), knot(i), knot(i + 1), knot(i + 2)]
    const axis = (of: 'x' | 'y') => {
      const leave = a[of] + (a.sharp ? (b[of] - a[of]) / 3 : (b[of] - before[of]) / 6)
      const arrive = b[of] - (b.sharp ? (b[of] - a[of]) / 3 : (after[of] - a[of]) / 6)
      return (t: number) => {
        const s = 1 - t
        return s * s * s * a[of] + 3 * s * s * t * leave + 3 * s * t * t * arrive + t * t * t * b[of]
      }
    }
    const [x, y] = [axis('x'), axis('y')]
    const steps = Math.max(12, Math.ceil(2 * hypot(b.x - a.x, b.y - a.y)))
    for (let step = 0; step < steps; step++) line.push([x(step / steps), y(step / steps)])
  }
  if (!closed) line.push([knot(n - 1).x, knot(n - 1).y])
  return line
}

const boxAround = (points: readonly Point[], margin: number): Box => [
  Math.floor(Math.min(...points.map(([x]) => x)) - margin),
  Math.floor(Math.min(...points.map(([, y]) => y)) - margin),
  Math.ceil(Math.max(...points.map(([x]) => x)) + margin),
  Math.ceil(Math.max(...points.map(([, y]) => y)) + margin),
]

/** How far along a limb a pixel lies: 0 at the shoulder or hip, 1 at the hand or foot; undefined beside the limb. */
export type Reach = (x: number, y: number) => number | undefined

/** A limb: a round brush drawn through points. */
export function limb(path: readonly Point[], radius: number): { mask: Mask; along: Reach } {
  // The brush moves in whole pixels, so that a limb is equally wide everywhere. The picture's right half is rounded as
  // a mirror image of the left one, so that both arms and both legs look alike.
  const odd = Math.round(radius * 2) % 2 === 1
  const snap = (v: number) => (odd ? Math.floor(v) + 0.5 : Math.round(v))
  const bones = path.slice(1).map((to, i) => {
    const from = path[i]!
    return { from, to, length: hypot(to[0] - from[0], to[1] - from[1]) }
  })
  const total = bones.reduce((sum, { length }) => sum + length, 0) || 1
  const stops: { x: number; y: number; share: number }[] = []
  let done = 0
  for (const { from, to, length } of bones) {
    for (let at = 0; at <= length; at += 0.5) {
      const t = length ? at / length : 0
      const [x, y] = [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t]
      stops.push({ x: x > 16 && !odd ? 32 - snap(32 - x) : snap(x), y: snap(y), share: (done + at) / total })
    }
    done += length
  }
  const [left, top, right, bottom] = boxAround(
    stops.map(({ x, y }): Point => [x, y]),
    radius,
  )
  const width = right - left + 1
  const shares = new Float32Array(width * (bottom - top + 1)).fill(-1)
  const reach = (radius + 0.05) ** 2
  for (let i = 0; i < shares.length; i++) {
    const [px, py] = [left + (i % width) + 0.5, top + Math.floor(i / width) + 0.5]
    let nearest = reach
    for (const { x, y, share } of stops) {
      const distance = (px - x) * (px - x) + (py - y) * (py - y)
      if (distance < nearest) [nearest, shares[i]] = [distance, share]
    }
  }
  const along: Reach = (x, y) => {
    if (x < left || x > right || y < top || y > bottom) return undefined
    const share = shares[(y - top) * width + x - left]!
    return share < 0 ? undefined : share
  }
  return { mask: fill([left, top, right, bottom], (x, y) => along(x, y) !== undefined), along }
}
