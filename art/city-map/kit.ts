/**
 * Parts of the small buildings on the city map. The map shows most of them a little reduced, without smoothing, so
 * nothing that matters is a single pixel wide.
 */
import { chance, roofTiles } from '../places/materials'
import { foliage } from '../places/pieces/parts'
import type { Canvas, Material } from '../tools/canvas'
import { ramps, type Ramp, type RampName } from '../tools/palette'

const { cream, glass, yellow, white, stone, steel, wood, leaf } = ramps

export interface Prop {
  w: number
  h: number
  draw(c: Canvas): void
  bare?: boolean // without the automatic outline
}

interface Pane {
  w?: number
  h?: number
  trim?: Ramp
  lit?: boolean
  flowers?: RampName
  shutters?: RampName
}

export function pane(c: Canvas, x: number, y: number, o: Pane = {}): void {
  const { w = 16, h = 20, trim = cream, lit = false } = o
  if (o.shutters)
    for (const sx of [x - 7, x + w + 1]) {
      c.lit(sx, y, 6, h, ramps[o.shutters], 3)
      c.rect(sx, y + (h >> 1), 6, 2, ramps[o.shutters](1.5))
    }
  c.rect(x - 1, y - 1, w + 2, h + 2, trim(0.5))
  c.lit(x, y, w, h, trim, 4)
  c.rect(x + 2, y + 2, w - 4, h - 4, lit ? yellow(4.5) : glass(3))
  c.rect(x + 2, y + 2, w - 4, 2, lit ? yellow(3) : glass(1.5))
  if (!lit) c.slant(y + 4, h - 7, [x + w - 6, x + w - 3], [x + 3, x + 6], glass(5))
  c.rect(x + (w >> 1) - 1, y + 2, 2, h - 4, trim(4))
  c.rect(x - 2, y + h, w + 4, 3, trim(4))
  c.rect(x - 2, y + h + 3, w + 4, 1, trim(1))
  if (o.flowers)
    c.stamp(x - 1, y + h - 4, w + 2, 8, (b) => {
      b.rect(0, 4, w + 2, 4, wood(3))
      foliage(b, 0, 0, w + 2, 6, leaf, 3, x)
      for (let i = 1; i < w; i += 5) b.rect(i, 1 + (i % 2), 3, 2, ramps[o.flowers!](4))
    })
}

export function door(c: Canvas, x: number, foot: number, w: number, h: number, r: Ramp, trim: Ramp = cream): void {
  c.rect(x - 4, foot - h - 4, w + 8, h + 4, trim(0.5))
  c.lit(x - 3, foot - h - 3, w + 6, h + 3, trim, 4)
  c.rect(x, foot - h, w, h, r(0.5))
  c.lit(x + 1, foot - h + 1, w - 2, h - 1, r, 3.5)
  c.rect(x + 4, foot - h + 4, w - 8, Math.round(h * 0.35), glass(3.5))
  c.rect(x + 4, foot - h + 4, w - 8, 2, glass(1.5))
  c.rect(x + 4, foot - Math.round(h * 0.42), w - 8, 2, r(2))
  c.rect(x + w - 5, foot - Math.round(h * 0.5), 2, 3, yellow(5))
  c.rect(x - 5, foot - 3, w + 10, 3, stone(4.5))
  c.rect(x - 5, foot - 1, w + 10, 1, stone(2))
}

/** A tiled roof, seen from the front: a slope with a ridge above and a gutter below. */
export function roof(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, lean = 10): void {
  c.slant(y, h, [x + lean, x + w - lean], [x, x + w], roofTiles(r))
  c.rect(x + lean - 2, y, w - 2 * lean + 4, 4, r(4.5))
  c.rect(x + lean - 2, y + 3, w - 2 * lean + 4, 1, r(1.5))
  c.rect(x - 2, y + h - 4, w + 4, 4, cream(4))
  c.rect(x - 2, y + h - 1, w + 4, 1, cream(1))
  c.shift(x, y + h, w, 4, -1)
}

/** The pointed end of a house, under pale boards. */
export function gable(c: Canvas, x: number, y: number, w: number, h: number, wall: Material): void {
  const mid = x + w / 2
  for (let i = 0; i < h; i++) {
    const reach = Math.round(((i + 1) * w) / 2 / h)
    c.rect(mid - reach, y + i, 2 * reach, 1, wall)
    for (const [at, tone] of [
      [mid - reach - 4, 4.5],
      [mid + reach - 1, 3],
    ] as const) {
      c.rect(at, y + i, 5, 1, cream(tone))
      c.rect(at < mid ? at - 1 : at + 5, y + i, 1, 1, cream(0))
    }
  }
  c.rect(mid - 3, y - 2, 6, 3, cream(4.5))
}

/** A flat roof with a low wall round it. */
export function terrace(c: Canvas, x: number, y: number, w: number, deep: number, trim: Ramp): void {
  c.lit(x, y, w, deep, trim, 4)
  c.rect(x + 5, y + 5, w - 10, deep - 8, stone(3))
  c.rect(x + 5, y + 5, w - 10, 3, stone(1.5))
  c.rect(x + 5, y + 5, 3, deep - 8, stone(2))
}

export function chimney(c: Canvas, x: number, y: number, h: number, r: Ramp = ramps.brick): void {
  c.stamp(x, y, 12, h, (b) => {
    b.rect(0, 4, 12, h - 4, r(3))
    b.rect(0, 4, 2, h - 4, r(4))
    b.rect(9, 4, 3, h - 4, r(2))
    b.lit(0, 0, 12, 5, stone, 4)
    b.rect(3, 1, 6, 2, ramps.black(2))
  })
}

/** Where the rounded masses of a crown lie in its box, nearer ones later: middle, then half width and half height. */
const MASSES = [
  [0.5, 0.28, 0.3, 0.27],
  [0.25, 0.42, 0.24, 0.24],
  [0.75, 0.43, 0.24, 0.24],
  [0.5, 0.55, 0.3, 0.27],
  [0.2, 0.66, 0.19, 0.19],
  [0.8, 0.67, 0.19, 0.19],
  [0.37, 0.78, 0.23, 0.21],
  [0.64, 0.79, 0.23, 0.2],
] as const
const BALL = [[0.5, 0.5, 0.5, 0.5]] as const

/** Foliage without gaps, which would flicker when the map shows it reduced. */
export function crown(
  c: Canvas,
  x: number,
  y: number,
  w: number,
  h: number,
  r: Ramp,
  salt: number,
  ball = false,
): void {
  c.rect(x, y, w, h, (px, py) => {
    let found = 0
    for (const [mx, my, rx, ry] of ball ? BALL : MASSES) {
      const wobble = ball ? 0 : (chance(px >> 2, py >> 2, salt) - 0.5) * 0.16
      const [dx, dy] = [((px + 0.5 - x) / w - mx) / rx, ((py + 0.5 - y) / h - my) / ry]
      const far = Math.hypot(dx, dy) + wobble
      if (far > 1) continue
      const leaf = chance((px + (Math.floor(py / 3) % 2) * 2) >> 2, Math.floor(py / 3), salt + 1) - 0.5
      const light = 3.1 - dx * 0.75 - dy * 1.1 - (mx - 0.5) * 1.2 - (my - 0.5) * 1.2 + leaf * 1.3
      found = r(Math.max(1, Math.min(5, far > 0.88 && dy > -0.3 ? light - 1 : light)))
    }
    return found
  })
}

export function shade(c: Canvas, x: number, y: number, w: number, h: number, stripe: Ramp, other: Ramp = cream): void {
  for (let i = 0; i < w; i += 8) {
    const r = (i / 8) % 2 ? other : stripe
    const wide = Math.min(8, w - i)
    c.rect(x + i, y, wide, h, r(3.5))
    c.rect(x + i, y, wide, 3, r(4.5))
    c.rect(x + i + 1, y + h, wide - 2, 2, r(2.5))
  }
  c.rect(x, y, w, 1, stripe(1))
  c.shift(x + 2, y + h + 2, w - 2, 4, -1)
}

export const bush = (c: Canvas, x: number, foot: number, w: number, blossom?: RampName): void =>
  c.stamp(x, foot - Math.round(w * 0.7), w, Math.round(w * 0.7), (b) => {
    foliage(b, 0, 0, w, Math.round(w * 0.7), ramps.hedge, 4, x)
    if (!blossom) return
    for (const [i, j] of [
      [0.25, 0.3],
      [0.55, 0.2],
      [0.4, 0.6],
      [0.75, 0.5],
    ] as const)
      b.rect(Math.round(w * i), Math.round(w * 0.7 * j), 3, 3, ramps[blossom](4))
  })

/** A board above a door; its picture is drawn in the middle. */
export function board(
  c: Canvas,
  x: number,
  y: number,
  w: number,
  h: number,
  r: Ramp,
  paint: (b: Canvas) => void,
): void {
  c.shift(x + 2, y + 2, w, h, -1)
  c.stamp(x, y, w, h, (b) => {
    b.lit(0, 0, w, h, r, 3.5)
    paint(b)
  })
}

export const plinth = (c: Canvas, x: number, foot: number, w: number, h = 8): void => {
  c.rect(x, foot - h, w, h, stone(3.5))
  c.rect(x, foot - h, w, 2, stone(5))
  c.rect(x, foot - 2, w, 2, stone(2))
}

export const metal = (c: Canvas, x: number, y: number, w: number, h: number): void => {
  c.stamp(x, y, w, h, (b) => {
    b.lit(0, 0, w, h >> 1, white, 4)
    b.rect(0, h >> 1, w, h - (h >> 1), white(2.5))
    b.oval(3, 1, w - 6, (h >> 1) - 2, steel(2.5))
  })
}
