/** Turns the text of a drawing into pixels. Each line of text is one detail; art/README.md explains the words. */
import { Canvas } from '../tools/canvas'
import { pack, rgbOf } from '../tools/colour'
import { cos, sin } from '../tools/maths'
import { colour, rampOf } from './colours'
import { Mask, shape, type DrawingSurface, type Point } from './shapes'

const BASE = 3,
  SEAM = 0.5
const RIM = rgbOf('#fff4dc')
const SIDES = [
  [-1, 0],
  [0, -1],
  [1, 0],
  [0, 1],
] as const

class SketchCanvas {
  private readonly ramps: Int8Array
  private readonly tones: Float32Array
  constructor(private readonly size: number) {
    this.ramps = new Int8Array(size * size).fill(-1)
    this.tones = new Float32Array(size * size)
  }

  ramp(x: number, y: number): number {
    return x >= 0 && y >= 0 && x < this.size && y < this.size ? this.ramps[y * this.size + x]! : -1
  }
  tone(x: number, y: number): number {
    return this.tones[y * this.size + x]!
  }

  dot(x: number, y: number, ramp: number, tone: number): void {
    this.ramps[y * this.size + x] = ramp
    this.tones[y * this.size + x] = Math.min(5, Math.max(0, tone))
  }

  each(mask: Mask, paint: (x: number, y: number) => void): void {
    for (const [x, y] of mask.pixels) paint(x, y)
  }

  /** Draws a shape, lit from the upper left. Unless `soft`, it gets a dark seam where it lies on earlier shapes. */
  solid(mask: Mask, ramp: number, base: number, flat: boolean, soft: boolean): void {
    const depth = (x: number, y: number, step: number): number => {
      let k = 1
      while (mask.has(x + k * step, y + k * step)) k++
      return k
    }
    let girth = 0
    this.each(mask, (x, y) => {
      girth = Math.max(girth, depth(x, y, 1) + depth(x, y, -1) - 1)
    })
    const lit = flat || girth < 14 ? 1 : 2
    const dim = flat || girth < 5 ? 1 : girth < 10 ? 2 : girth < 16 ? 3 : 4
    if (!soft) {
      this.each(mask.edge(), (x, y) => {
        if (this.ramp(x, y) >= 0) this.dot(x, y, ramp, SEAM)
      })
    }
    this.each(mask, (x, y) => {
      const dark = depth(x, y, 1),
        light = depth(x, y, -1)
      const shade = dark > dim ? 0 : dim > 2 && dark === 1 ? -1.5 : -1
      const shine = light > lit ? 0 : 1
      this.dot(x, y, ramp, base + shade + shine)
    })
  }

  /** Outline and rim come last, so that cut-out holes get them too. */
  finish(rim: number): Canvas {
    const { size } = this
    const c = new Canvas(size, size)
    const filled = (x: number, y: number): boolean => this.ramp(x, y) >= 0
    const edge = new Mask(size, filled).edge()
    for (let y = 0; y < size; y++)
      for (let x = 0; x < size; x++) {
        if (filled(x, y)) c.dot(x, y, pack(colour(this.ramp(x, y), this.tone(x, y))))
        else if (edge.has(x, y)) {
          const [dx, dy] = [SIDES[3], SIDES[1], SIDES[2], SIDES[0]].find(([sx, sy]) => filled(x + sx, y + sy))!
          c.dot(x, y, pack(colour(this.ramp(x + dx, y + dy), 0)))
        } else if (rim && SIDES.some(([dx, dy]) => edge.has(x + dx, y + dy))) c.dot(x, y, pack(RIM, rim))
      }
    return c
  }
}

const PREFIXES = ['both', 'soft', 'tint', 'fine']

/**
 * Draws `text` on a canvas of `size` x `size` pixels. The coordinates in the text run from 0 to `grid`. `rim` is the
 * opacity of a pale edge round the drawing.
 */
export function sketch(text: string, size: number, grid = size, rim = 0): Canvas {
  const picture = new SketchCanvas(size)
  let angle = 0

  const surface = (mirrored: boolean): DrawingSurface => {
    const [mid, along, across] = [grid / 2, cos(angle), sin(angle)]
    return {
      size,
      grid,
      place: ([x, y]) => {
        const [dx, dy] = [x - mid, y - mid]
        const [tx, ty]: Point = [mid + dx * along - dy * across, mid + dx * across + dy * along]
        return [((mirrored ? grid - tx : tx) * size) / grid, (ty * size) / grid]
      },
    }
  }

  const paint = ([brush = '', ...rest]: string[], prefixes: string[], mirrored: boolean): void => {
    const mask = shape(rest, surface(mirrored))
    const change = (repaint: (x: number, y: number) => void): void =>
      picture.each(mask, (x, y) => {
        if (picture.ramp(x, y) >= 0) repaint(x, y)
      })

    if (brush === 'cut') return picture.each(mask, (x, y) => picture.dot(x, y, -1, 0))
    if (/^[+-]/.test(brush))
      return change((x, y) => picture.dot(x, y, picture.ramp(x, y), picture.tone(x, y) + Number(brush)))
    const [, name = brush, sign = '+', tone = '0'] = /^(\w+)([=+-])([\d.]+)$/.exec(brush) ?? []
    const ramp = rampOf(name),
      shift = Number(sign + tone)
    if (sign === '=') picture.each(mask, (x, y) => picture.dot(x, y, ramp, Number(tone)))
    else if (prefixes.includes('tint')) change((x, y) => picture.dot(x, y, ramp, picture.tone(x, y) + shift))
    else picture.solid(mask, ramp, BASE + shift, /box|poly/.test(rest[0]!), prefixes.includes('soft'))
  }

  for (const line of text
    .split(/[\n;]/)
    .map((each) => each.trim())
    .filter(Boolean)) {
    const all = line.split(/\s+/)
    const words = all.slice(all.findIndex((word) => !PREFIXES.includes(word)))
    const prefixes = all.slice(0, all.length - words.length)
    if (size < grid * 0.7 && (prefixes.includes('fine') || words.includes('dots'))) continue // too small to recognise
    try {
      if (words[0] === 'grid') grid = Number(words[1])
      else if (words[0] === 'turn') angle = (Number(words[1]) * Math.PI) / 180
      else for (const mirrored of prefixes.includes('both') ? [false, true] : [false]) paint(words, prefixes, mirrored)
    } catch (error) {
      throw new Error(`${error instanceof Error ? error.message : error} in "${line}"`, { cause: error })
    }
  }
  return picture.finish(rim)
}
