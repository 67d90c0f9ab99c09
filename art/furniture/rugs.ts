/** Carpets: seen from above, calm enough to stand furniture on. */
import { chance } from '../places/materials'
import { Canvas, type Material } from '../tools/canvas'
import { atan2, cos, power, sin } from '../tools/maths'
import { ramps, type Colour, type Ramp } from '../tools/palette'
import { pixels } from '../tools/pixels'

const {
  cream,
  white,
  pink,
  wood,
  woodPale,
  woodDark,
  soil,
  sand,
  teal,
  orange,
  yellow,
  red,
  navy,
  brick,
  blue,
  glass,
} = ramps

function fringe(c: Canvas, r: Ramp, every = 3): void {
  for (let y = 4; y < c.h - 3; y += every) {
    c.rect(1, y, 3, 1, r(4.5))
    c.rect(c.w - 4, y, 3, 1, r(3))
  }
}

/** Darkens single pixels in a regular pattern, so that the rug looks woven. */
function weave(c: Canvas, inset: number): void {
  for (let y = inset; y < c.h - inset; y += 2)
    for (let x = inset + (y % 4 ? 2 : 0); x < c.w - inset; x += 4) c.shift(x, y, 1, 1, -0.5)
}

/** Thick and soft, with a scalloped edge and a ring of daisies. */
function bedroomRug(): Canvas {
  const [w, h] = [160, 112]
  const c = new Canvas(w, h)
  const [cx, cy] = [w / 2, h / 2]
  /** Below 1 inside a rounded shape that is `inset` pixels smaller than the picture, above 1 outside. */
  const far = (x: number, y: number, inset: number) =>
    power(Math.abs((x + 0.5 - cx) / (cx - inset)), 2.6) + power(Math.abs((y + 0.5 - cy) / (cy - inset)), 2.6)
  const ring = (inset: number, what: Material) =>
    c.rect(0, 0, w, h, (x, y) => (far(x, y, inset) < 1 ? what(x, y) : c.get(x, y)))
  const pile =
    (r: Ramp, tone: number): Material =>
    (x, y) =>
      r(tone + (chance(x >> 1, y >> 1, 7) < 0.08 ? 0.5 : chance(x >> 1, y >> 1, 8) < 0.08 ? -0.5 : 0))
  const scallop = (x: number, y: number) => 3 - Math.abs(sin(atan2((y - cy) * 1.4, x - cx) * 18)) * 3
  c.rect(0, 0, w, h, (x, y) => (far(x, y, 1 + scallop(x, y)) < 1 ? white(3) : 0))
  ring(6, pile(pink, 3))
  ring(7, pile(pink, 4))
  ring(16, pile(cream, 4))
  ring(18, pile(pink, 3.5))
  ring(34, pile(cream, 3.5))
  for (let i = 0; i < 16; i++) {
    const turn = (i / 16) * Math.PI * 2
    const [x, y] = [Math.round(cx + cos(turn) * 53), Math.round(cy + sin(turn) * 30)]
    c.art(x - 3, y - 3, ['..ww...', '.wwww..', 'wwyyww.', 'wwyywws', '.wwwws.', '..wws..'], {
      w: white(4),
      s: white(2),
      y: yellow(4),
    })
  }
  c.outline()
  return c
}

/** Stripes of many widths, as if somebody had used up old wool. */
function narrowRug(): Canvas {
  const [w, h] = [144, 112]
  const c = new Canvas(w, h)
  fringe(c, cream)
  c.rect(4, 1, w - 8, h - 2, teal(3))
  const stripes: [Ramp, number, number][] = [
    [teal, 2.5, 4],
    [cream, 3.5, 6],
    [orange, 3.5, 4],
    [teal, 3.5, 12],
    [yellow, 3.5, 3],
    [teal, 2, 3],
    [cream, 3.5, 8],
    [teal, 3, 10],
  ]
  let x = 4
  for (let i = 0; x < w / 2; i++) {
    const [r, tone, wide] = stripes[i % stripes.length]!
    const cut = Math.min(wide, w / 2 - x)
    for (const left of [x, w - x - cut]) {
      c.rect(left, 1, cut, h - 2, r(tone))
      if (wide > 7)
        for (let y = 6; y < h - 6; y += 8)
          c.art(left + (cut >> 1) - 2, y, ['..o..', '.ooo.', 'ooooo', '.ooo.', '..o..'], {
            o: r === cream ? red(3.5) : r(tone + 1),
          })
    }
    x += wide
  }
  c.rect(4, 1, w - 8, 1, cream(4.5))
  c.rect(4, h - 3, w - 8, 2, teal(1.5))
  return finished(c)
}

/** Rings of plaited straw. */
function brownRug(): Canvas {
  const [w, h] = [160, 112]
  const c = new Canvas(w, h)
  const band = 7
  c.rect(1, 1, w - 2, h - 2, (x, y) => {
    const deep = Math.min(x - 1, w - 2 - x, y - 1, h - 2 - y)
    const coil = Math.floor(deep / band)
    const inside = deep % band
    const along = Math.min(x - 1, w - 2 - x) < Math.min(y - 1, h - 2 - y) ? y : x
    const r = coil === 0 || coil === 5 ? wood : coil === 2 ? soil : woodPale
    if (inside === band - 1) return r(1.5)
    const strand = (along + (coil % 2 ? inside : -inside) + 700) % 8
    if (strand === 0) return r(2)
    return r(inside === 0 || strand === 1 ? 4.5 : strand > 5 ? 3 : 3.5)
  })
  for (const [x, y] of [
    [0, 0],
    [w - 3, 0],
    [0, h - 3],
    [w - 3, h - 3],
  ] as const)
    c.clear(x, y, 3, 3)
  c.outline()
  return c
}

/** A knot pattern, given as its upper left quarter and mirrored about its last row and column. */
function motif(quarter: string[], ...colours: Ramp[]): Canvas {
  const mirrored = <T>(half: T[]) => [...half, ...half.slice(0, -1).toReversed()]
  return pixels(mirrored(quarter.map((row) => mirrored([...row]).join(''))), ...colours)
}
const ROSE = ['......4', '..44.44', '.4dd4.4', '.4ddd4.', '..4dd4t', '.4.44tt', '444.ttt']
const SPRIG = ['....d', '...dd', '.4..d', '..4..', 'dd..t']
const HOOK = ['.......4', '......44', '...44.4d', '..4..4dd', '..4.4dd4', '...4dd44', '.44dd44t', '44dd44tt']

const centred = (c: Canvas, what: Canvas, x: number, y: number): void =>
  c.draw(what, Math.round(x - what.w / 2), Math.round(y - what.h / 2))

/** Bands from the edge inwards, each `wide` pixels; the last one fills the rest. */
function bands(c: Canvas, list: [wide: number, paint: Colour | Material][]): void {
  let inset = 0
  for (const [wide, paint] of list) {
    c.rect(4 + inset, 1 + inset, c.w - 8 - 2 * inset, c.h - 2 - 2 * inset, paint)
    inset += wide
  }
}

/** Draws the motifs in turn along the four sides, with one in each corner. */
function border(c: Canvas, inset: number, every: number, motifs: Canvas[]): void {
  const [left, top, w, h] = [4 + inset, 1 + inset, c.w - 8 - 2 * inset, c.h - 2 - 2 * inset]
  const [across, down] = [2 * Math.round(w / every / 2), 2 * Math.round(h / every / 2)]
  for (let j = 0; j <= down; j++)
    for (let i = 0; i <= across; i++)
      if (i % across === 0 || j % down === 0)
        centred(c, motifs[(i + j) % motifs.length]!, left + (i * w) / across, top + (j * h) / down)
}

const teeth =
  (a: Colour, b: Colour): Material =>
  (x, y) =>
    ((x >> 1) + (y >> 1)) % 2 ? a : b

/** A lozenge whose sides go in steps, as a loom makes them. */
function lozenge(c: Canvas, x: number, y: number, steps: number, [dx, dy]: [number, number], paint: Colour): void {
  for (let i = 1; i <= steps; i++)
    c.rect(x - i * dx, y - (steps + 1 - i) * dy, 2 * i * dx, 2 * (steps + 1 - i) * dy, paint)
}

function finished(c: Canvas): Canvas {
  weave(c, 5)
  c.outline()
  return c
}

/** A large, quiet carpet: a border of roses round a field of sprigs, and a medallion. */
function largeBrownRug(): Canvas {
  const c = new Canvas(288, 224)
  const [cx, cy] = [c.w / 2, c.h / 2]
  const field = new Canvas(c.w, c.h)
  field.rect(0, 0, c.w, c.h, wood(2.5))
  const sprig = motif(
    SPRIG,
    (tone) => wood(tone - 0.5),
    (tone) => wood(tone - 1.5),
    orange,
  )
  for (let j = -6; j <= 6; j++)
    for (let i = -8; i <= 8; i++) if ((i + j) % 2) centred(field, sprig, cx + i * 14, cy + j * 14)
  for (const x of [38, c.w - 38])
    for (const y of [35, c.h - 35]) {
      for (const [steps, colour] of [
        [9, sand(3)],
        [8, woodDark(3)],
        [5, brick(2)],
      ] as const)
        lozenge(field, x, y, steps, [5, 4], colour)
      centred(field, motif(SPRIG, sand, sand, yellow), x + Math.sign(cx - x) * 8, y + Math.sign(cy - y) * 7)
    }
  const rings = [
    [13, woodDark(2)],
    [12, sand(3)],
    [11, brick(2)],
    [7, sand(3)],
    [6, woodDark(3)],
    [3, teal(2)],
  ] as const
  for (const [steps, colour] of rings) lozenge(field, cx, cy, steps, [6, 4], colour)
  centred(field, motif(HOOK, sand, brick, yellow), cx, cy)
  for (const side of [-1, 1]) {
    centred(field, motif(ROSE, sand, teal, yellow), cx + side * 90, cy)
    for (const [dx, dy] of [
      [52, 0],
      [0, 35],
      [26, 18],
      [26, -18],
    ] as const)
      centred(field, motif(SPRIG, sand, orange, yellow), cx + side * dx, cy + side * dy)
  }
  fringe(c, sand)
  const guard = teeth(sand(3), brick(2))
  bands(c, [
    [3, woodDark(2.5)],
    [4, guard],
    [1, sand(3)],
    [21, woodDark(3)],
    [1, sand(3)],
    [4, guard],
    [1, woodDark(2)],
    [0, (x, y) => field.get(x, y)],
  ])
  border(c, 18.5, 16, [motif(ROSE, (tone) => sand(tone - 1), brick, yellow), motif(SPRIG, teal, wood, sand)])
  return finished(c)
}

/** Flat woven, with three lozenges in a row. */
function redRug(): Canvas {
  const c = new Canvas(160, 112)
  fringe(c, cream)
  bands(c, [
    [2, red(1.5)],
    [1, cream(2.5)],
    [13, navy(3)],
    [1, cream(2.5)],
    [2, teeth(yellow(3), red(1))],
    [0, red(2.5)],
  ])
  border(c, 9.5, 12, [motif(SPRIG, cream, red, yellow), motif(SPRIG, red, yellow, cream)])
  for (const x of [44, 80, 116]) {
    const inner = x === 80 ? navy(3) : orange(3)
    for (const [steps, colour] of [
      [9, red(1)],
      [8, cream(2.5)],
      [7, inner],
    ] as const)
      lozenge(c, x, 56, steps, [2, 3], colour)
    centred(c, motif(HOOK, cream, red, yellow), x, 56)
  }
  for (const x of [30, 62, 98, 130]) for (const y of [30, 82]) centred(c, motif(SPRIG, yellow, navy, cream), x, y)
  return finished(c)
}

/** Night blue, with a trellis that holds a flower in every second field. */
function blueRug(): Canvas {
  const c = new Canvas(224, 176)
  const [cx, cy] = [c.w / 2, c.h / 2]
  const trellis: Material = (x, y) => {
    const [u, v] = [Math.abs(x - cx), Math.abs(y - cy)]
    return (u + v) % 28 === 14 || Math.abs(u - v) % 28 === 14 ? blue(2.5) : navy(3.5)
  }
  fringe(c, cream)
  bands(c, [
    [3, navy(2)],
    [2, teeth(cream(2.5), navy(4))],
    [17, cream(2.5)],
    [2, teeth(cream(2.5), navy(4))],
    [2, navy(2)],
    [0, trellis],
  ])
  border(c, 13.5, 15, [motif(ROSE, (tone) => blue(tone - 2), glass, yellow), motif(SPRIG, teal, brick, yellow)])
  for (let j = -3; j <= 3; j++)
    for (let i = -5; i <= 5; i++)
      if ((i + j) % 2 === 0)
        centred(
          c,
          i % 2 ? motif(SPRIG, navy, blue, glass) : motif(SPRIG, glass, cream, yellow),
          cx + i * 14,
          cy + j * 14,
        )
  return finished(c)
}

export const RUGS: Record<string, () => Canvas> = {
  bedroom_rug: bedroomRug,
  rug: blueRug,
  narrow_rug: narrowRug,
  red_rug: redRug,
  brown_rug: brownRug,
  large_brown_rug: largeBrownRug,
}
