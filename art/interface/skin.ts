// The skin's pictures: leather grain and the nine-part frames that the kit stretches round its components.
// Frames are transparent inside, so one picture serves every fill colour.
import { Canvas } from '../tools/canvas'
import { colourOf } from '../tools/colour'
import { chance } from '../places/materials'

/** Copies of the design tokens of the same names, in src/ui-kit/tokens/tokens.css. */
const TOKENS = {
  'art-border': '#08192b',
  'art-focus': '#79d6de',
  'art-pressed-fill': '#163f53',
  'frame-outline': '#354f69',
  'leather-seam': '#4c7391',
}
const token = (name: keyof typeof TOKENS, alpha = 1): number => colourOf(TOKENS[name], alpha)
const light = (alpha: number): number => colourOf('#ffffff', alpha)
const dark = (alpha: number): number => colourOf('#020a14', alpha)

/** For each radius: how many pixels are cut from the rows of a corner, from the top. */
const CORNERS: Record<number, number[]> = { 8: [5, 3, 2, 1, 1], 6: [4, 2, 1, 1], 4: [2, 1], 3: [1], 2: [1], 1: [] }

interface Frame {
  size: number
  radius: 8 | 6 | 4 | 3
  outline: number
  /** The edges' colours: one entry for each pixel inwards from the outline. */
  bevel: [top: number, right: number, bottom: number, left: number][]
  /** Height of the hard shadow below the frame. The picture is `size + drop` pixels high. */
  drop?: number
  thread?: boolean
}

export function frame({ size, radius, outline, bevel, drop = 0, thread }: Frame): Canvas {
  const c = new Canvas(size, size + drop)
  const cut = (inset: number): number[] => CORNERS[Math.max(1, Math.min(8, radius - inset))] ?? CORNERS[6]!
  const within = (x: number, y: number, inset: number): boolean => {
    const [i, j] = [Math.min(x, size - 1 - x) - inset, Math.min(y, size - 1 - y) - inset]
    return i >= 0 && j >= 0 && i >= (cut(inset)[j] ?? 0)
  }
  /** How many pixels deep inside the shape a pixel lies; -1 is outside. */
  const depth = (x: number, y: number): number => {
    let d = -1
    while (d < 8 && within(x, y, d + 1)) d++
    return d
  }
  for (let y = 0; y < size; y++)
    for (let x = 0; x < size; x++) {
      const d = depth(x, y)
      if (d < 0) continue
      if (drop)
        for (let j = 1; j <= drop; j++) if (!c.get(x, y + j) || y + j >= size) c.dot(x, y + j, token('art-border'))
    }
  const body = new Canvas(size, size)
  for (let y = 0; y < size; y++)
    for (let x = 0; x < size; x++) {
      const d = depth(x, y)
      if (d < 0) continue
      c.clear(x, y, 1, 1)
      if (d === 0) {
        body.dot(x, y, outline)
        continue
      }
      const [top, right, bottom, left] = bevel[d - 1] ?? [0, 0, 0, 0]
      const far = [y, size - 1 - x, size - 1 - y, x]
      const side = far.indexOf(Math.min(...far))
      body.dot(x, y, [top, right, bottom, left][side]!)
    }
  if (thread) {
    const [stitch, hole, under] = [token('leather-seam'), dark(0.5), dark(0.28)]
    const end = size - 12
    for (let i = 0; i < size; i++) {
      // Along the sides: a stitch of five pixels, a hole at either end, a gap.
      const k = (i - 12 + 8) % 8
      const along = i >= 12 && i < end ? (k === 0 || k === 6 ? hole : k < 6 ? stitch : 0) : 0
      for (const [x, y, low] of [
        [i, 5, 1],
        [i, size - 6, 1],
        [5, i, 0],
        [size - 6, i, 0],
      ] as const) {
        if (along) body.dot(x, y, along)
        if (along && low && k > 0 && k < 6) body.dot(x, y + 1, under)
      }
    }
    // Round each corner: one bent stitch.
    for (const [x, y] of [
      [9, 5],
      [8, 5],
      [7, 6],
      [6, 7],
      [5, 8],
      [5, 9],
    ] as const)
      for (const [i, j] of [
        [x, y],
        [size - 1 - x, y],
        [x, size - 1 - y],
        [size - 1 - x, size - 1 - y],
      ] as const)
        body.dot(i, j, stitch)
  }
  c.draw(body, 0, 0)
  return c
}

const edge = token('art-border')
const raised: Frame['bevel'] = [
  [light(0.2), dark(0.12), dark(0.42), light(0.09)],
  [0, 0, dark(0.42), 0],
]
const glow = token('art-focus')

export const frames: Record<string, Frame> = {
  panel: { size: 32, radius: 8, outline: edge, bevel: raised, drop: 3, thread: true },
  card: { size: 24, radius: 6, outline: edge, bevel: raised, drop: 2 },
  button: {
    size: 24,
    radius: 6,
    outline: edge,
    bevel: [
      [light(0.28), dark(0.1), dark(0.5), light(0.12)],
      [light(0.06), 0, dark(0.5), 0],
      [0, 0, dark(0.5), 0],
    ],
    drop: 2,
  },
  lit: {
    size: 24,
    radius: 6,
    outline: edge,
    bevel: [
      [glow, token('art-focus', 0.45), token('art-pressed-fill'), token('art-focus', 0.7)],
      [light(0.1), 0, token('art-pressed-fill'), 0],
      [0, 0, token('art-pressed-fill'), 0],
    ],
    drop: 2,
  },
  pressed: {
    size: 24,
    radius: 6,
    outline: edge,
    bevel: [
      [dark(0.45), dark(0.12), light(0.12), dark(0.28)],
      [dark(0.3), 0, 0, dark(0.12)],
    ],
  },
  well: {
    size: 24,
    radius: 6,
    outline: token('frame-outline'),
    bevel: [
      [dark(0.6), dark(0.2), 0, dark(0.45)],
      [dark(0.28), 0, 0, dark(0.12)],
    ],
  },
  focus: { size: 24, radius: 6, outline: glow, bevel: [[glow, glow, glow, glow]] },
  chip: { size: 16, radius: 3, outline: edge, bevel: [[light(0.24), 0, dark(0.3), 0]] },
  paper: {
    size: 24,
    radius: 6,
    outline: edge,
    bevel: [
      [light(0.6), 0, colourOf('#8a5a3a', 0.42), light(0.3)],
      [0, 0, colourOf('#8a5a3a', 0.22), 0],
    ],
    drop: 2,
  },
}
export const framePicture = (name: string): Canvas => frame(frames[name]!)

/** A speech bubble's tail, at its lower corner. `low`: the colours of the bubble's two darker bottom rows. */
export function tail(fill: string, low: [string, string], mirrored = false): Canvas {
  const c = new Canvas(12, 13)
  for (let y = 0; y < 10; y++) {
    const from = Math.max(0, 8 - y)
    c.rect(from, y, 12 - from, 1, colourOf(y < 8 ? fill : low[y - 8]!))
    if (from < 7) c.dot(from, y, edge)
  }
  c.rect(0, 10, 12, 1, edge)
  c.rect(1, 11, 11, 2, edge)
  const turned = new Canvas(12, 13)
  turned.draw(c, 0, 0, mirrored)
  return turned
}

/** Leather: small pebbles, each lit on its upper left, with a few creases. Repeats without a seam. */
export function grain(size = 64): Canvas {
  const c = new Canvas(size, size)
  const wrap = (v: number): number => ((v % size) + size) % size
  const seeds: [number, number][] = []
  for (let y = 0; y < size; y += 4)
    for (let x = 0; x < size; x += 4)
      seeds.push([x + Math.floor(chance(x, y, 71) * 4), y + Math.floor(chance(x, y, 72) * 4)])
  const gap = (a: number, b: number): number => Math.min(Math.abs(a - b), size - Math.abs(a - b))
  const owner = (x: number, y: number): number => {
    let [best, far] = [0, 1e9]
    seeds.forEach(([sx, sy], i) => {
      const d = gap(wrap(x), sx) ** 2 + gap(wrap(y), sy) ** 2
      if (d < far) [best, far] = [i, d]
    })
    return best
  }
  for (let y = 0; y < size; y++)
    for (let x = 0; x < size; x++) {
      const here = owner(x, y)
      if (owner(x + 1, y) !== here || owner(x, y + 1) !== here) c.dot(x, y, dark(0.11))
      else if (owner(x - 1, y) !== here && owner(x, y - 1) !== here) c.dot(x, y, light(0.045))
      else if (chance(here, 3) < 0.16) c.dot(x, y, dark(0.04))
    }
  return c
}
