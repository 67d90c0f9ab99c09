/** Roofs and what stands on them. The map is seen from above, so they take up much of every building. */
import { roofTiles } from '../places/materials'
import type { Canvas, Material } from '../tools/canvas'
import { ramps, type Ramp } from '../tools/palette'

const { cream, stone, steel, white, black, navy, blue, wood, glass } = ramps

/** A tiled roof from ridge to gutter. Towards the ridge, each side leans inwards by `lean` pixels. */
export function roof(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp, lean = 10): void {
  c.stamp(x, y, w, h, (b) => {
    // A slant takes its left and right edges at the top and then at the bottom, so the ridge is
    // narrower than the gutter. With `w` 84 and `lean` 6, the tiles run from 6 to 78 at the ridge
    // and from 0 to 84 below. The light and dark edges that follow use the same slopes.
    b.slant(0, h, [lean, w - lean], [0, w], roofTiles(r))
    b.slant(0, h, [lean, lean + 3], [0, 3], r(5))
    b.slant(0, h, [w - lean - 3, w - lean], [w - 3, w], r(1.5))
    b.rect(lean, 0, w - 2 * lean, 3, r(5))
    b.rect(lean, 3, w - 2 * lean, 1, r(1.5))
    b.rect(0, h - 3, w, 3, cream(3.5))
    b.rect(0, h - 1, w, 1, cream(1.5))
  })
}

/** The pointed end of a house, under its own two slopes of roof. */
export function gable(c: Canvas, x: number, y: number, w: number, h: number, front: Material, tiles: Ramp): void {
  const mid = x + w / 2
  // Half the width of the front at a given row. The `+ 1` gives the tip some width and lets the
  // last row reach the full `w`: with `w` 48 and `h` 30, row 0 gives 1 and row 29 gives 24.
  const reach = (row: number) => Math.round(((row + 1) * w) / 2 / h)
  for (let row = 0; row < h; row++) {
    c.shift(mid + reach(row), y + row - 4, 6, 1, -1)
    c.rect(mid - reach(row), y + row, 2 * reach(row), 1, front)
  }
  // The roof edge in section: an offset from the slope, then the colours for the left and the
  // right side. Each layer reaches down to the offset of the next, and the last one ends at 2, so
  // the offsets must keep rising.
  const layers = [
    [-9, tiles(0), tiles(0)],
    [-8, tiles(5), tiles(2)],
    [-6, tiles(4), tiles(2.5)],
    [-2, cream(4.5), cream(2.5)],
    [1, cream(0), cream(0)],
  ] as const
  // The three extra columns carry the eaves past the wall on either side.
  for (let i = 0; i < w / 2 + 3; i++) {
    const top = y + Math.round((i * h * 2) / w)
    for (const [nth, [from, left, right]] of layers.entries()) {
      const deep = (layers[nth + 1]?.[0] ?? 2) - from
      c.rect(mid - 1 - i, top + from, 1, deep, left)
      c.rect(mid + i, top + from, 1, deep, right)
    }
    if (i < w / 2 - 3) for (const at of [mid - 1 - i, mid + i]) c.shift(at, top + 2, 1, 3, -1)
  }
}

/** A flat roof of felt sheets behind a parapet. */
export function flatRoof(c: Canvas, x: number, y: number, w: number, deep: number, trim: Ramp, felt = stone): void {
  c.stamp(x, y, w, deep, (b) => {
    b.lit(0, 0, w, deep, trim, 4)
    // The cross joints are 34 pixels apart and move by 17 from one sheet to the next. Adding 8 to
    // `j` makes that move happen at row 4, directly below the seam in row 3.
    b.rect(4, 4, w - 8, deep - 11, (i, j) =>
      felt(j % 12 === 3 || (i + Math.floor((j + 8) / 12) * 17) % 34 === 0 ? 2.5 : 3),
    )
    b.rect(4, 4, w - 8, 3, trim(1.5))
    b.shift(4, 7, w - 8, 2, -1)
    b.shift(4, 9, 3, deep - 16, -1)
    b.rect(0, deep - 4, w, 4, trim(2.5))
  })
}

/** Something that stands on a roof and throws its shadow there. */
function onRoof(c: Canvas, x: number, y: number, w: number, h: number, paint: (b: Canvas) => void): void {
  // The shadow comes first, because the object then covers the part that lies beneath it. What
  // remains sticks out by 4 pixels on the right and 3 below.
  c.shift(x + 3, y + 4, w + 1, h - 1, -1)
  c.stamp(x, y, w, h, paint)
}

export const cooler = (c: Canvas, x: number, y: number): void =>
  onRoof(c, x, y, 18, 17, (b) => {
    b.lit(0, 0, 18, 10, white, 3)
    b.rect(0, 10, 18, 7, steel(4))
    b.oval(3, 1, 12, 8, steel(1))
    b.rect(4, 4, 10, 2, steel(5))
    b.rect(8, 2, 2, 6, steel(5))
    for (const j of [12, 14]) b.rect(2, j, 10, 1, steel(1))
    b.rect(14, 12, 2, 2, ramps.green(4.5))
  })

export const sunPanels = (c: Canvas, x: number, y: number, count: number): void =>
  onRoof(c, x, y, count * 12 + 1, 19, (b) => {
    b.rect(0, 0, b.w, 17, steel(5))
    b.rect(0, 17, b.w, 2, steel(1))
    for (let i = 0; i < count * 2; i++) {
      // Panels are numbered down each column of two, 12 pixels apart across and 8 down. Number 3
      // lands at 13, 9.
      const [left, top] = [1 + (i >> 1) * 12, 1 + (i % 2) * 8]
      b.rect(left, top, 11, 7, i % 2 ? navy(4) : blue(2))
      b.rect(left + 1, top + 1, 4, 2, blue(4.5))
    }
  })

export const waterTank = (c: Canvas, x: number, y: number): void =>
  onRoof(c, x, y, 22, 32, (b) => {
    for (const leg of [2, 10, 17]) b.rect(leg, 24, 3, 8, black(4))
    b.rect(1, 7, 20, 19, (i) => wood(i % 4 ? 4.5 - Math.floor(i / 5) * 0.5 : 2))
    for (const hoop of [12, 21]) b.rect(1, hoop, 20, 2, steel(2))
    b.slant(0, 8, [9, 13], [0, 22], steel(3))
    b.slant(0, 8, [9, 11], [0, 9], steel(5))
  })

export const skylight = (c: Canvas, x: number, y: number, bays: number, h = 16): void =>
  onRoof(c, x, y, bays * 10 + 2, h, (b) => {
    b.rect(0, 0, b.w, h, white(3))
    for (let i = 0; i < bays; i++) {
      b.rect(2 + i * 10, 2, 8, (h >> 1) - 3, glass(4.5))
      b.rect(2 + i * 10, h >> 1, 8, (h >> 1) - 2, glass(2))
    }
  })

export const parasol = (c: Canvas, x: number, y: number, r: Ramp): void => {
  c.shift(x + 6, y + 17, 20, 5, -1)
  c.stamp(x + 6, y + 13, 12, 7, (b) => {
    b.oval(0, 1, 12, 6, white(3.5))
    b.rect(5, 0, 2, 4, wood(2))
  })
  c.stamp(x, y, 24, 11, (b) => {
    // The oval is 22 high on a canvas of 11, so just its upper half fits. Dividing by `j + 3`
    // makes the stripes fan out from the top, and the half in 20.5 centres one on the axis.
    b.oval(0, 0, 24, 22, (i, j) => (Math.floor(((i - 11.5) / (j + 3)) * 2.2 + 20.5) % 2 ? cream(3.5) : r(3.5)))
    b.shift(0, 9, 24, 2, -1)
  })
}

export function chimney(c: Canvas, x: number, y: number, h: number, r: Ramp = ramps.brick): void {
  onRoof(c, x, y, 12, h, (b) => {
    b.rect(0, 4, 12, h - 4, (i, j) => r(j % 4 === 3 ? 2 : i < 2 ? 4.5 : i > 8 ? 2.5 : 3.5))
    b.lit(0, 0, 12, 6, stone, 4)
    b.rect(3, 1, 6, 2, black(2))
  })
}
