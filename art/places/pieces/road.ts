// What lies flat on a road, and is painted into the background: kerbs, markings, manhole covers.
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'

const { white, asphalt, plaza } = ramps

const flat = (name: string, w: number, h: number, draw: (c: Canvas) => void): Piece => ({
  name,
  w,
  h,
  layer: 'floor',
  bare: true,
  draw,
})

/** Kerb stones along a road. `pavement` says on which side of them people walk: 'up' is above them on the map. */
export const kerb = (w: number, pavement: 'up' | 'down'): Piece =>
  flat(`kerb-${pavement}`, w, 10, (c) => {
    const [top, front] = pavement === 'up' ? [0, 6] : [3, 0]
    c.lit(0, top, w, 7, plaza, 4)
    for (let x = 0; x < w; x += 32) {
      c.rect(x, top, 1, 6, plaza(2))
      c.rect(x + 1, top, 1, 6, plaza(5))
    }
    if (pavement === 'up') {
      c.rect(0, front, w, 3, plaza(1.5))
      c.rect(0, 9, w, 1, asphalt(0))
    } else {
      c.rect(0, 0, w, 2, asphalt(1))
      c.rect(0, 2, w, 1, plaza(0.5))
      c.rect(0, 9, w, 1, plaza(2.5))
    }
  })

export const lane = (w: number): Piece =>
  flat('lane', w, 4, (c) => {
    for (let x = 8; x < w; x += 56) {
      c.rect(x, 0, 30, 4, white(3))
      c.rect(x, 0, 30, 1, white(4))
      c.rect(x + 9, 2, 8, 1, white(2))
    }
  })

export const crossing = (w: number, h: number): Piece =>
  flat('crossing', w, h, (c) => {
    for (let y = 4; y + 10 < h; y += 19) {
      c.lit(0, y, w, 10, white, 3)
      c.rect((y * 7) % (w - 20), y + 3, 12, 1, white(2))
      c.rect((y * 13) % (w - 16), y + 6, 7, 1, white(2))
    }
  })

/** A mended stretch of road. */
export const mend = (w: number, h: number): Piece =>
  flat('mend', w, h, (c) => {
    c.round(0, 0, w, h, 2, asphalt(1.5))
    c.round(1, 1, w - 2, h - 2, 2, (x, y) => asphalt((x * 7 + y * 13) % 41 === 0 ? 3 : 2.5))
  })

export const tyreMarks = (w: number): Piece =>
  flat('tyre-marks', w, 26, (c) => {
    for (const y of [0, 20])
      for (let x = 0; x < w; x++)
        if (x % 9 < 7 || x > w * 0.4) c.rect(x, y + Math.round(sin(x / 40) * 2 + 2), 1, 3, asphalt(1.5))
  })

export const manhole = (): Piece =>
  flat('manhole', 28, 20, (c) => {
    c.oval(0, 0, 28, 20, asphalt(0.5))
    c.oval(1, 1, 26, 17, asphalt(4))
    c.oval(3, 2, 22, 14, asphalt(1))
    for (let y = 4; y < 15; y += 3) for (let x = 6 + (y % 2) * 2; x < 22; x += 4) c.rect(x, y, 2, 1, asphalt(4))
  })

export const drain = (): Piece =>
  flat('drain', 30, 10, (c) => {
    c.rect(0, 0, 30, 10, asphalt(0))
    c.rect(1, 1, 28, 8, asphalt(4))
    for (let x = 3; x < 28; x += 4) c.rect(x, 2, 2, 6, asphalt(0))
  })

/** The square of earth a street tree grows in. */
export const treePit = (): Piece =>
  flat('tree-pit', 44, 30, (c) => {
    c.rect(0, 0, 44, 30, plaza(1))
    c.rect(1, 1, 42, 28, plaza(4.5))
    c.rect(4, 4, 36, 22, ramps.soil(2))
    c.rect(4, 4, 36, 3, ramps.soil(0.5))
    for (const [x, y] of [
      [8, 12],
      [14, 20],
      [30, 11],
      [34, 19],
      [22, 22],
    ] as const) {
      c.rect(x, y, 3, 2, ramps.leaf(4))
      c.rect(x + 1, y - 2, 1, 2, ramps.leaf(5))
    }
  })
