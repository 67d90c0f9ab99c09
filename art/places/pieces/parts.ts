// Parts that many pieces share.
import { Canvas } from '../../tools/canvas'
import { chance } from '../materials'
import { sin } from '../../tools/maths'
import { ramps, type Colour, type Ramp, type RampName } from '../../tools/palette'

/** A solid block: its top seen from above, its front below, lit from the upper left. */
export function block(c: Canvas, x: number, y: number, w: number, top: number, front: number, r: Ramp, tone = 4): void {
  c.rect(x, y, w, top, r(tone))
  c.rect(x, y, w, 1, r(tone + 1))
  c.rect(x, y, 1, top, r(tone + 0.5))
  if (front <= 0) return
  c.rect(x, y + top - 1, w, 1, r(tone + 1))
  c.rect(x, y + top, w, front, r(tone - 1))
  c.rect(x, y + top, w, 1, r(tone - 2))
  c.rect(x + w - 1, y + top, 1, front, r(tone - 1.5))
  c.rect(x, y + top + front - 1, w, 1, r(tone - 2))
}

/** A few long streaks of wood grain. */
export function grain(c: Canvas, x: number, y: number, w: number, h: number, salt = 0, steps = -0.5): void {
  for (let j = 1; j < h - 1; j += 2) {
    const from = Math.floor(chance(j, w, salt) * w * 0.8)
    const long = 5 + Math.floor(chance(j, w, salt + 1) * w * 0.4)
    c.shift(x + from, y + j, Math.min(long, w - 1 - from), 1, steps)
  }
}

/** A drawer or cupboard front: a fine gap round a slightly raised board. */
export function board(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, tone = 3): void {
  c.rect(x, y, w, h, r(tone - 1.5))
  c.rect(x + 1, y + 1, w - 2, h - 2, r(tone))
  c.rect(x + 1, y + 1, w - 2, 1, r(tone + 1))
  c.rect(x + 1, y + 1, 1, h - 2, r(tone + 0.5))
}

export function knob(c: Canvas, x: number, y: number, r: Ramp = ramps.yellow, wide = 2): void {
  c.rect(x, y, wide, 2, r(3))
  c.rect(x, y, wide, 1, r(5))
  c.rect(x, y + 2, wide, 1, r(0))
}

export function cushion(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, tone = 3.5): void {
  c.round(x, y, w, h, 2, r(tone - 1))
  c.round(x, y, w, h - 1, 2, r(tone))
  c.rect(x + 2, y + 1, w - 4, 1, r(tone + 1))
  c.rect(x + 1, y + 2, 1, h - 5, r(tone + 0.5))
}

const spines: RampName[] = ['red', 'blue', 'cream', 'green', 'yellow', 'teal', 'purple', 'orange', 'navy', 'pink']

/** A row of books in mixed colours and sizes, with a gap here and there. */
export function books(c: Canvas, x: number, y: number, w: number, h: number, salt = 0): void {
  for (let i = 0, n = 0; i < w - 2; n++) {
    const thick = 3 + Math.floor(chance(n, salt, 1) * 3)
    if (i + thick > w) break
    const r = ramps[spines[Math.floor(chance(n, salt, 2) * spines.length)]!]
    const high = h - Math.floor(chance(n, salt, 3) * 4)
    if (chance(n, salt, 4) < 0.1) {
      i += 3
      continue
    }
    c.rect(x + i, y + h - high, thick, high, r(3))
    c.rect(x + i, y + h - high, 1, high, r(4.5))
    c.rect(x + i + thick - 1, y + h - high, 1, high, r(1))
    c.rect(x + i + 1, y + h - high + 3, thick - 2, 1, r(5))
    i += thick
  }
}

// The rounded masses of a tree's crown, upper ones first: centre and half width, as fractions of the crown's box.
const masses: [x: number, y: number, r: number][] = [
  [0.5, 0.24, 0.27],
  [0.26, 0.36, 0.24],
  [0.74, 0.38, 0.24],
  [0.48, 0.5, 0.28],
  [0.19, 0.6, 0.19],
  [0.81, 0.62, 0.19],
  [0.34, 0.74, 0.23],
  [0.66, 0.75, 0.23],
]
const fewMasses: [x: number, y: number, r: number][] = [
  [0.5, 0.34, 0.34],
  [0.28, 0.62, 0.28],
  [0.72, 0.64, 0.28],
]

/** Fills a box with foliage: round masses of small leaves, lit from the upper left and dark where two of them meet. */
export function foliage(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, leaf = 4, salt = 0): void {
  const list = w < 30 ? fewMasses : masses
  const grow = w < 30 ? 1.05 : 1
  list.forEach(([mx, my, mr], n) => {
    const cx = x + w * (mx + (chance(n, salt) - 0.5) * 0.05)
    const cy = y + h * (my + (chance(n, salt, 1) - 0.5) * 0.05)
    const [rx, ry] = [w * mr * grow, h * mr * 1.02 * grow]
    c.oval(Math.round(cx - rx * 0.88), Math.round(cy - ry * 0.84), Math.round(rx * 1.76), Math.round(ry * 1.76), r(1))
    const high = Math.max(2, leaf - 1)
    for (let j = Math.floor(-ry / high) - 1; j * high <= ry; j++)
      for (let i = Math.floor(-rx / leaf) - 1; i * leaf <= rx; i++) {
        const px = (i + (j & 1 ? 0.5 : 0) + (chance(i, j, salt + n) - 0.5) * 0.4) * leaf
        const py = j * high
        const [dx, dy] = [px / rx, py / ry]
        if (dx * dx + dy * dy > 0.98) continue
        const light =
          -dx * 0.8 - dy * 1.35 - (mx - 0.5) * 1.4 - (my - 0.5) * 1.3 + (chance(i, j, salt + n + 9) - 0.5) * 0.9
        const tone = Math.max(1, Math.min(5, Math.round(2.7 + light)))
        const [lx, ly] = [Math.round(cx + px - leaf / 2), Math.round(cy + py - high / 2)]
        c.rect(lx, ly + 1, leaf, Math.max(1, high - 1), r(tone))
        c.rect(lx + 1, ly, Math.max(1, leaf - 2), 1, r(tone))
        c.rect(lx + 1, ly + high, Math.max(1, leaf - 2), 1, r(tone - 0.5))
      }
  })
}

/** Long single leaves fanning out of a point: palms, house plants, reeds. */
export function blades(c: Canvas, x: number, y: number, tips: [dx: number, dy: number][], r: Ramp, thick = 3): void {
  for (const [dx, dy] of tips) {
    const n = Math.max(Math.abs(dx), Math.abs(dy))
    for (let i = 0; i <= n; i++) {
      const t = i / n
      const px = Math.round(x + dx * t)
      const py = Math.round(y + dy * sin((t * Math.PI) / 2) * (1.15 - 0.15 * t))
      const fat = Math.max(1, Math.round(thick * sin(Math.PI * Math.min(0.92, t * 0.9 + 0.12))))
      c.rect(px - (fat >> 1), py, fat, fat > 1 ? 2 : 1, r(dx < 0 ? 3.5 : 3))
      c.dot(px - (fat >> 1), py, r(dx < 0 ? 4.5 : 4))
      if (fat > 2) c.dot(px + (fat >> 1), py + 1, r(1.5))
    }
  }
}

/** A round plant pot, `w` wide at its rim. */
export function pot(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp): void {
  c.slant(y + 4, h - 4, [x + 1, x + w - 1], [x + 3, x + w - 3], r(3))
  c.slant(y + 5, h - 6, [x + 2, x + 4], [x + 4, x + 5], r(4.5))
  c.slant(y + 4, h - 4, [x + w - 4, x + w - 1], [x + w - 5, x + w - 3], r(2))
  c.round(x, y, w, 5, 1, r(4))
  c.rect(x + 1, y, w - 2, 1, r(5))
  c.rect(x + 2, y + 1, w - 4, 2, ramps.soil(1))
  c.rect(x + 1, y + 5, w - 2, 1, r(1.5))
}

/** Folds in hanging or lying cloth: dark lines `every` px apart, each with a light one on its left. */
export function folds(c: Canvas, x: number, y: number, w: number, h: number, every: number): void {
  for (let i = every >> 1; i < w; i += every) {
    c.shift(x + i, y, 1, h, -1)
    c.shift(x + i + 1, y, 1, h, -0.5)
    c.shift(x + i - 2, y, 1, h, 0.5)
  }
}

/** Paints a thing that faces right; with `flip`, its mirror image faces left. */
export function mirrored(c: Canvas, flip: boolean, paint: (d: Canvas) => void): void {
  const d = new Canvas(c.w, c.h)
  paint(d)
  c.draw(d, 0, 0, flip)
}

export const nightLeaf: Ramp = (tone) => ramps.leaf(tone < 4 ? 0 : 0.5)

export function stars(c: Canvas, x: number, y: number, w: number, h: number): void {
  for (let i = 0; i < w; i += 9)
    c.dot(x + i + Math.floor(chance(i, w, 31) * 9), y + Math.floor(chance(i, w, 32) * h), ramps.cream(5))
}

/** One pixel of a distant house at night. Most windows are dark. */
export const nightWindow = (x: number, y: number): Colour =>
  chance(x, y, 33) < 0.35 ? ramps.yellow(4.5) : ramps.navy(1)
