/**
 * Parts for the fronts of buildings on the city map. The map shows most buildings a little smaller than they are drawn,
 * without smoothing, so nothing that matters may be a single pixel wide.
 */
import { sketch } from '../icons/sketch'
import { foliage } from '../places/pieces/parts'
import type { Canvas, Material } from '../tools/canvas'
import { ramps, type Ramp, type RampName } from '../tools/palette'

/**
 * A ramp is called with a tone, where a higher number is lighter. Fractions are allowed, and the
 * parts here use tones from 0 to 5.
 */
const { cream, glass, yellow, stone, steel, wood, woodDark, leaf, black, blue } = ramps

/**
 * The draw function gets an empty canvas of w by h. The outline and shadow are added afterwards,
 * so it must paint neither, and should leave room for them inside this size.
 */
export interface Prop {
  w: number
  h: number
  draw(c: Canvas): void
  /**
   * The shadow beside a prop falls five pixels right and down, and only from columns that are
   * painted in row h - 3. A building therefore has to reach the last rows, and needs five free
   * columns at its right.
   */
  shadow?: 'beside' | 'below' // `beside` for buildings, `below` for trees and cars
  bare?: boolean // without the automatic outline
}

/** A wall: lighter at its left edge, and darker at the top, in the shadow of the roof. */
export function wall(c: Canvas, x: number, y: number, w: number, h: number, material: Material): void {
  c.rect(x, y, w, h, material)
  // The shifts work on the material just painted, and they add up: the top three rows become 1.5
  // darker, and the next two 0.5.
  c.shift(x, y, 2, h, 0.5)
  c.shift(x + w - 3, y, 3, h, -1)
  c.shift(x, y, w, 3, -1)
  c.shift(x, y, w, 5, -0.5)
}

/** A horizontal band that stands out from a wall. */
export function ledge(c: Canvas, x: number, y: number, w: number, r: Ramp, h = 5): void {
  // The shade falls on the two rows below the band, so the wall must be painted before its ledges.
  c.shift(x + 1, y + h, w - 1, 2, -1)
  c.lit(x, y, w, h, r, 3.5)
  c.rect(x, y + h - 1, w, 1, r(1))
}

/** Cut stones up both corners of a wall, wide and narrow in turn. */
export function quoins(c: Canvas, left: number, right: number, y: number, h: number, r: Ramp): void {
  // Only whole stones are laid: a height of 91 gives 13, and less than 7 gives none. The right
  // edge is exclusive, so stones on that side are placed at right minus their width.
  for (let j = 0; j + 7 <= h; j += 7) {
    const w = j % 14 ? 6 : 9
    for (const x of [left, right - w]) c.lit(x, y + j, w, 7, r, x === left ? 3.5 : 2.5)
  }
}

/**
 * The foot is the first row below the plinth, which fills the rows from foot - h to foot - 1.
 * Doors, steps, bushes and tubs use the same convention, so one number puts them on the same
 * ground.
 */
export function plinth(c: Canvas, x: number, foot: number, w: number, h = 8): void {
  // A material receives canvas coordinates. Subtracting x makes the joints start from the plinth's
  // own left end.
  c.rect(x, foot - h, w, h, (i) => stone((i - x) % 14 === 13 ? 2 : 3.5))
  c.rect(x, foot - h, w, 2, stone(5))
  c.rect(x, foot - 2, w, 2, stone(2))
}

/** A pane that mirrors the sky, or shows the lamp behind it. */
export function glazing(c: Canvas, x: number, y: number, w: number, h: number, lit = false): void {
  const [r, tone] = lit ? [yellow, 4.5] : [glass, 2.5]
  c.rect(x, y, w, h, r(tone))
  c.rect(x, y + (h >> 1), w, h - (h >> 1), r(tone + 0.5))
  // One slanting streak, four pixels wide, starts at the middle of the top edge: with w = 12 it
  // takes columns 6 to 9 there. Returning 0 leaves the glass below as it was.
  if (!lit) c.rect(x, y, w, h, (i, j) => ((i - x + j - y + 30 - (w >> 1)) % 34 > 29 ? glass(4.5) : 0))
  // The shade of the frame comes last, since it has to cover the start of the streak.
  c.rect(x, y, w, 2, lit ? yellow(2.5) : glass(0.5))
}

interface Pane {
  w?: number
  h?: number
  trim?: Ramp
  lit?: boolean
  flowers?: RampName
  shutters?: RampName
  curtains?: RampName
}

export function pane(c: Canvas, x: number, y: number, o: Pane = {}): void {
  const { w = 16, h = 20, trim = cream, flowers, shutters, curtains } = o
  // The shade reaches three columns right and six rows down. It goes first so that the shutters
  // and frame stay unshaded.
  c.shift(x, y, w + 3, h + 6, -1)
  if (shutters)
    for (const left of [x - 7, x + w + 1])
      c.stamp(left, y, 6, h, (b) => b.rect(0, 0, 6, h, (_, j) => ramps[shutters](j % 4 === 3 ? 2 : 3.5)))
  c.rect(x - 1, y - 1, w + 2, h + 2, trim(0))
  c.rect(x, y, w, h, trim(4))
  glazing(c, x + 2, y + 2, w - 4, h - 4, o.lit)
  // Curtains lie over the glass but under the bars, and are drawn back towards the sides at the
  // foot.
  if (curtains) {
    c.slant(y + 2, h - 7, [x + 2, x + 7], [x + 2, x + 4], ramps[curtains](3.5))
    c.slant(y + 2, h - 7, [x + w - 7, x + w - 2], [x + w - 4, x + w - 2], ramps[curtains](3))
  }
  c.rect(x + (w >> 1) - 1, y + 2, 2, h - 4, trim(4))
  if (h > 22) c.rect(x + 2, y + 8, w - 4, 2, trim(4))
  c.stamp(x - 1, y + h, w + 2, 2, (b) => b.rect(0, 0, w + 2, 2, trim(4)))
  // The box covers the sill and hangs five rows below the window.
  if (flowers) windowBox(c, x - 1, y + h - 3, w + 2, flowers)
}

export function windowBox(c: Canvas, x: number, y: number, w: number, flowers: RampName): void {
  c.stamp(x, y, w, 8, (b) => {
    b.rect(0, 1, w, 4, leaf(3.5))
    b.lit(0, 4, w, 4, wood, 3.5)
    for (let i = 1; i < w - 2; i += 4) b.rect(i, i % 8 === 1 ? 0 : 1, 3, 2, ramps[flowers](4.5))
  })
}

/** A window under a round arch. */
export function arch(c: Canvas, x: number, y: number, w: number, h: number, trim: Ramp, lit = false): void {
  c.stamp(x, y, w, h, (b) => {
    // The shape is taller than the stamp by w, so its lower rounded corners fall outside and the
    // foot of the window stays square.
    b.round(0, 0, w, h + w, w >> 1, trim(4))
    // The glass is painted as a rectangle on a canvas of its own, then read back pixel by pixel as
    // the material of a rounded shape. That cuts it to the arch.
    const pane = b.scaled(1)
    glazing(pane, 0, 1, w, h, lit)
    b.round(2, 2, w - 4, h + w, (w >> 1) - 2, (i, j) => pane.get(i, j))
    b.rect((w >> 1) - 1, 2, 2, h, trim(4))
    for (const j of [w >> 1, h - 2]) b.rect(0, j, w, 2, trim(4))
  })
}

export function door(c: Canvas, x: number, foot: number, w: number, h: number, r: Ramp, trim: Ramp = cream): void {
  // The width and height are those of the door leaf. The frame and its dark edge add four pixels
  // at both sides and the top.
  const top = foot - h
  c.rect(x - 4, top - 4, w + 8, h + 4, trim(0))
  c.lit(x - 3, top - 3, w + 6, h + 3, trim, 4)
  c.rect(x, top, w, h, r(0.5))
  c.lit(x + 1, top + 1, w - 2, h - 1, r, 3)
  glazing(c, x + 4, top + 4, w - 8, Math.round(h * 0.35))
  c.rect(x + 4, foot - Math.round(h * 0.38), w - 8, Math.round(h * 0.2), r(2))
  c.rect(x + w - 5, foot - Math.round(h * 0.5), 2, 3, yellow(5))
  steps(c, x - 5, foot, w + 10, 1)
}

export function steps(c: Canvas, x: number, foot: number, w: number, count: number): void {
  // The lowest step is the widest. Each further one is four rows higher and three pixels shorter
  // at both ends: a width of 64 is followed by 58.
  for (let i = 0; i < count; i++) {
    const y = foot - 4 * (i + 1)
    c.rect(x + 3 * i, y, w - 6 * i, 2, stone(5))
    c.rect(x + 3 * i, y + 2, w - 6 * i, 2, stone(2.5))
  }
}

/** A double glass door with a lit hall behind it. */
export function glassDoors(c: Canvas, x: number, foot: number, w: number, h: number, frame: Ramp = steel): void {
  c.stamp(x, foot - h, w, h, (b) => {
    b.lit(0, 0, w, h, frame, 3)
    // The width should be even, because its half is used unrounded. At 48, the panes take columns
    // 3 to 22 and 25 to 44, with equal frames outside.
    for (const left of [3, w / 2 + 1]) {
      glazing(b, left, 3, w / 2 - 4, h - 6, true)
      b.slant(h - 12, 9, [left + 2, left + w / 2 - 6], [left, left + w / 2 - 4], yellow(3.5))
    }
    for (const left of [w / 2 - 5, w / 2 + 3]) b.rect(left, h >> 1, 2, 7, frame(1))
    b.rect(3, 9, w - 6, 2, frame(3))
  })
}

export function awning(c: Canvas, x: number, y: number, w: number, h: number, stripe: Ramp, other = cream): void {
  c.shift(x + 1, y + h, w, 5, -1)
  c.stamp(x, y, w, h + 3, (b) => {
    for (let i = 0; i < w; i += 6) {
      const r = i % 12 ? other : stripe
      b.rect(i, 0, 6, h, r(3.5))
      b.rect(i, 0, 6, 2, r(2.5))
      b.rect(i, h - 3, 6, 1, r(5))
      // The scallops hang three rows below the cloth, which is why the stamp is h + 3 tall.
      b.round(i, h - 2, 6, 5, 1, r(2.5))
    }
  })
}

/** One of the interface's icons, as a sign or as something for sale. */
export const emblem = (c: Canvas, icon: string, x: number, y: number, size: number): void =>
  c.draw(sketch(icon, size, 32), x, y)

/** A lit shop window with a row of goods in it. */
export function display(
  c: Canvas,
  x: number,
  y: number,
  w: number,
  h: number,
  goods: string[],
  frame = woodDark,
): void {
  c.stamp(x, y, w, h, (b) => {
    b.lit(0, 0, w, h, frame, 3.5)
    glazing(b, 2, 2, w - 4, h - 4, true)
    b.rect(2, h - 7, w - 4, 5, wood(4))
    // Goods are centred in equal shares of the shelf. Two in a width of 60 get 28 each, so their
    // icons start at 7 and 35. An empty list leaves a bare shelf.
    const room = (w - 4) / goods.length
    goods.forEach((icon, i) => emblem(b, icon, Math.round(2 + room * (i + 0.5)) - 9, h - 21, 18))
  })
}

export function signboard(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, edge: Ramp = cream): void {
  c.shift(x + 2, y + 2, w + 1, h + 1, -1)
  c.stamp(x, y, w, h, (b) => {
    b.round(0, 0, w, h, 3, edge(4))
    b.round(2, 2, w - 4, h - 4, 2, r(2))
  })
}

export function lantern(c: Canvas, x: number, y: number, light: Ramp = yellow): void {
  c.stamp(x, y, 6, 11, (b) => {
    b.rect(0, 0, 6, 11, black(4))
    b.rect(0, 2, 6, 7, light(light === blue ? 5 : 4.5))
    b.rect(1, 3, 2, 4, cream(4))
  })
}

export const bush = (c: Canvas, x: number, foot: number, w: number, blossom?: RampName): void => {
  const h = Math.round(w * 0.7)
  c.stamp(x, foot - h, w, h, (b) => {
    foliage(b, 0, 0, w, h, ramps.hedge, 4, x)
    if (!blossom) return
    for (const [i, j] of [
      [0.25, 0.3],
      [0.55, 0.2],
      [0.4, 0.6],
      [0.75, 0.5],
    ] as const)
      b.rect(Math.round(w * i), Math.round(h * j), 3, 3, ramps[blossom](4.5))
  })
}

/** A clipped shrub in a tub. */
export function tub(c: Canvas, x: number, foot: number, r: Ramp = ramps.orange): void {
  // The tub is centred under a crown of 14, and together they stand 23 rows high.
  c.stamp(x + 2, foot - 9, 10, 9, (b) => {
    b.slant(0, 9, [0, 10], [1, 9], r(3))
    b.rect(0, 0, 10, 3, r(4.5))
  })
  c.stamp(x, foot - 23, 14, 14, (b) => {
    b.oval(0, 0, 14, 14, leaf(2.5))
    b.oval(0, 0, 11, 11, leaf(4))
    b.oval(2, 2, 5, 4, ramps.hedge(4.5))
  })
}
