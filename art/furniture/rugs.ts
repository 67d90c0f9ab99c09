/** Carpets: seen from above, calm enough to stand furniture on. */
import { chance } from '../places/materials'
import { paint } from '../places/compose'
import { rug as woven } from '../places/pieces/decor'
import { Canvas, type Material } from '../tools/canvas'
import { ramps, type Ramp } from '../tools/palette'

const { cream, white, pink, wood, woodPale, woodDark, soil, sand, teal, orange, yellow, red, navy } = ramps

/** Threads at both ends. */
function fringe(c: Canvas, r: Ramp, every = 3): void {
  for (let y = 4; y < c.h - 3; y += every) {
    c.rect(1, y, 3, 1, r(4.5))
    c.rect(c.w - 4, y, 3, 1, r(3))
  }
}

/** Every second stitch is a little darker: cloth, not paint. */
function weave(c: Canvas, inset: number): void {
  for (let y = inset; y < c.h - inset; y += 2)
    for (let x = inset + (y % 4 ? 2 : 0); x < c.w - inset; x += 4) c.shift(x, y, 1, 1, -0.5)
}

/** Thick and soft, with a scalloped edge and a ring of daisies. */
function bedroomRug(): Canvas {
  const [w, h] = [160, 112]
  const c = new Canvas(w, h)
  const [cx, cy] = [w / 2, h / 2]
  /** 1 on the rim of a rounded shape that is `inset` pixels smaller than the picture. */
  const far = (x: number, y: number, inset: number) =>
    (Math.abs((x + 0.5 - cx) / (cx - inset)) ** 2.6 + Math.abs((y + 0.5 - cy) / (cy - inset)) ** 2.6) ** (1 / 2.6)
  const ring = (inset: number, what: Material) =>
    c.rect(0, 0, w, h, (x, y) => (far(x, y, inset) < 1 ? what(x, y) : c.get(x, y)))
  const pile =
    (r: Ramp, tone: number): Material =>
    (x, y) =>
      r(tone + (chance(x >> 1, y >> 1, 7) < 0.08 ? 0.5 : chance(x >> 1, y >> 1, 8) < 0.08 ? -0.5 : 0))
  const scallop = (x: number, y: number) => 3 - Math.abs(Math.sin(Math.atan2((y - cy) * 1.4, x - cx) * 18)) * 3
  c.rect(0, 0, w, h, (x, y) => (far(x, y, 1 + scallop(x, y)) < 1 ? white(3) : 0))
  ring(6, pile(pink, 3))
  ring(7, pile(pink, 4))
  ring(16, pile(cream, 4))
  ring(18, pile(pink, 3.5))
  ring(34, pile(cream, 3.5))
  for (let i = 0; i < 16; i++) {
    const turn = (i / 16) * Math.PI * 2
    const [x, y] = [Math.round(cx + Math.cos(turn) * 53), Math.round(cy + Math.sin(turn) * 30)]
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
  weave(c, 4)
  c.outline()
  return c
}

/** Plaited straw, coil beside coil. */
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

/** A large, quiet carpet: a border of leaves round a field with a medallion. */
function largeBrownRug(): Canvas {
  const [w, h] = [288, 224]
  const c = new Canvas(w, h)
  fringe(c, sand)
  c.rect(4, 1, w - 8, h - 2, woodDark(3))
  c.rect(8, 5, w - 16, h - 10, sand(3.5))
  c.rect(10, 7, w - 20, h - 14, wood(2.5))
  c.rect(34, 31, w - 68, h - 62, sand(3.5))
  c.rect(36, 33, w - 72, h - 66, woodDark(3.5))
  c.rect(38, 35, w - 76, h - 70, wood(3))
  const leaf = ['..o...', '.ooo..', 'ooood.', '.oood.', '..odd.', '...d..']
  const row = (from: number, to: number, put: (at: number, odd: boolean) => void) => {
    const n = Math.round((to - from) / 14)
    for (let i = 0; i <= n; i++) put(Math.round(from + ((to - from) * i) / n), i % 2 === 1)
  }
  const sprig = (x: number, y: number, odd: boolean) =>
    c.art(x - 3, y - 3, leaf, odd ? { o: orange(3), d: orange(1) } : { o: sand(4), d: sand(1.5) })
  for (const y of [19, h - 20]) row(24, w - 24, (x, odd) => sprig(x, y, odd))
  for (const x of [22, w - 22]) row(34, h - 34, (y, odd) => sprig(x, y, odd))
  const [cx, cy] = [w / 2, h / 2]
  const medal = (x: number, y: number) => Math.abs(x + 0.5 - cx) / 82 + Math.abs(y + 0.5 - cy) / 56
  c.rect(40, 37, w - 80, h - 74, (x, y) => {
    const d = medal(x, y) + Math.cos(Math.atan2((y - cy) * 1.46, x - cx) * 8) * 0.05
    if (d > 1) return (x + y * 2) % 24 === 0 && (x - y * 2 + 960) % 24 === 0 ? sand(3) : wood(3)
    if (d > 0.94) return sand(4)
    if (d > 0.86) return navy(4)
    if (d > 0.56) return red(2.5)
    if (d > 0.51) return sand(4)
    if (d > 0.22) return woodDark(3.5)
    if (d > 0.17) return sand(4)
    return orange(3)
  })
  for (const [x, y] of [
    [52, 48],
    [w - 52, 48],
    [52, h - 48],
    [w - 52, h - 48],
  ] as const)
    c.stamp(x - 9, y - 7, 18, 14, (b) => {
      b.oval(0, 0, 18, 14, red(2.5))
      b.oval(3, 2, 12, 10, sand(4))
      b.oval(5, 4, 8, 6, navy(4))
    })
  weave(c, 5)
  c.outline()
  return c
}

export const RUGS: Record<string, () => Canvas> = {
  bedroom_rug: bedroomRug,
  rug: () => paint(woven(224, 176, 'navy', 'cream')),
  narrow_rug: narrowRug,
  red_rug: () => paint(woven(160, 112, 'red', 'cream')),
  brown_rug: brownRug,
  large_brown_rug: largeBrownRug,
}
