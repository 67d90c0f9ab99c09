// Glass towers, cut off by the map's upper edge, and a small old diner between them.
import type { Material } from '../../tools/canvas'
import { ramps, type Ramp } from '../../tools/palette'
import { boards, chance, slabs } from '../materials'
import type { Piece } from '../place'
import { airUnit, awning, houseDoor, slidingDoor } from './buildings'
import { house, ledge, pane, portal } from './civic-buildings'
import { block, foliage } from './parts'

const { white, cream, steel, yellow, red, teal, navy, black, wood, blue, orange } = ramps

/** A glass front that reflects the sky. Some panes are lit, and show somebody's screen. */
const curtainWall =
  (tint: Ramp, frame: Ramp, wide: number): Material =>
  (x, y) => {
    const [inX, inY] = [x % wide, y % 44]
    if (inY > 35) return frame(inY === 36 ? 5 : inY === 43 ? 1 : 3)
    if (inX < 2) return frame(inX ? 2 : 4)
    if (chance(Math.floor(x / wide), Math.floor(y / 44), wide) > 0.17)
      return tint(inY < 3 ? 2 : (x + y) % 170 < 44 || (x + y + 110) % 170 < 9 ? 5 : 3.5)
    if (inY > 28) return wood(inY < 31 ? 4 : 2)
    return inY > 18 && inX > 6 && inX < 17 ? navy(4) : yellow(inY < 9 && inY % 2 ? 3 : 5)
  }

const ticker: Piece = {
  name: 'ticker',
  w: 242,
  h: 18,
  frames: 8,
  loop: 260,
  draw(c, frame) {
    c.rect(1, 1, 240, 16, (x, y) => {
      const along = (x + frame * 10) % 80
      const [rises, at] = [along < 40, along % 40]
      const isArrow = Math.abs(at - 5) < (rises ? y - 4 : 13 - y) / 2
      const isFigure = at > 12 && at < 34 && at % 4 && chance(along >> 1, y >> 1, 96) < 0.7
      return y > 4 && y < 13 && (isArrow || isFigure) ? (rises ? ramps.green : red)(5) : black(1.5)
    })
  },
}

/** The company's tower, with its emblem, a kite, over the door. */
export const glassTower = (exit: string): Piece =>
  house('glass-tower', 384, 296, [[slidingDoor(exit), 162, 0]], (c) => {
    c.rect(1, 0, 382, 190, curtainWall(ramps.glass, white, 24))
    c.rect(1, 190, 382, 105, boards(ramps.woodPale, 3.5, 6))
    for (const x of [14, 84, 236, 306]) {
      pane(c, x, 212, 64, 68, steel, x === 84 || x === 236)
      c.stamp(x + 8, 246, 20, 31, (b) => {
        foliage(b, 0, 0, 20, 22, ramps.leaf, 4, x)
        b.lit(5, 21, 10, 10, white, 3.5)
      })
      c.stamp(x + 35, 264, 24, 13, (b) => block(b, 0, 0, 24, 7, 6, x < 200 ? orange : teal))
    }
    c.shift(240, 0, 6, 190, -1)
    c.stamp(144, 0, 96, 190, (b) => {
      b.rect(0, 0, 96, 190, slabs(navy, 32, 32, 3.5))
      b.slant(44, 26, [48, 49], [22, 75], (x) => (x < 48 ? yellow(4.5) : red(4)))
      b.slant(70, 46, [22, 75], [48, 49], (x) => (x < 48 ? teal(4.5) : white(4)))
      for (let n = 0; n < 4; n++) {
        const [from, to] = n % 2 ? [40, 48] : [48, 40]
        b.line(from, 116 + n * 12, to, 128 + n * 12, white(4))
        b.rect(to - 4, 126 + n * 12, 9, 4, (n % 2 ? yellow : red)(4.5))
      }
    })
    ledge(c, 1, 186, 382, white)
    c.rect(1, 286, 382, 9, slabs(steel, 48, 9))
    portal(c, 162, 60, steel)
    c.stamp(140, 200, 104, 16, (b) => block(b, 0, 0, 104, 10, 6, blue))
  })

/** An office building that steps back storey by storey, with a garden on every step. */
export const terracedOffices = (): Piece =>
  house('terraced-offices', 240, 296, [], (c) => {
    for (let storey = 0; storey < 4; storey++) {
      const [y, w] = [storey * 70, 148 + storey * 30]
      c.stamp(1, y + 2, w, 84, (b) => {
        block(b, 0, 0, w, 22, 62, cream, 4)
        for (let x = 8; x + 26 < w; x += 30) pane(b, x, 32, 24, 34, wood, (x + storey) % 7 < 2)
        for (let x = 2; x + 20 < w; x += 22) {
          foliage(b, x, 1, 26, 18 + ((x + y) % 3) * 6, x % 3 ? ramps.hedge : ramps.leaf, 4, x + y)
          if (x % 4) b.rect(x + 9, 7, 3, 3, ramps.pink(5))
        }
      })
    }
  })

export const exchange = (): Piece =>
  house('exchange', 256, 296, [[ticker, 7, 92]], (c) => {
    c.rect(1, 0, 254, 180, curtainWall(blue, navy, 32))
    for (let top = 0; top < 176; top += 88)
      for (let d = 0; d < 20; d++) {
        const [x, way] = [2 + (d >> 2), d % 4]
        c.line(
          x + (way >> 1) * 124,
          top + (way & 1) * 88,
          x + (way >> 1) * 124 + 123,
          top + (1 - (way & 1)) * 88,
          white(d < 12 ? 4 : 2),
        )
      }
    c.rect(1, 180, 254, 115, slabs(navy, 32, 16, 4))
    ledge(c, 1, 176, 254, yellow, 2.5)
    for (const x of [14, 94, 174]) {
      pane(c, x, 218, 68, 62, steel, true)
      for (let n = 0; n < 6; n++) {
        const high = 10 + (x === 174 ? 5 - n : n) * 7
        c.lit(x + 6 + n * 10, 277 - high, 7, high, x === 174 ? red : ramps.green, 3.5)
      }
    }
  })

export const diner = (exit: string): Piece =>
  house('restaurant', 224, 190, [[houseDoor('red', exit), 24, 0]], (c) => {
    c.round(1, 40, 222, 80, 22, (x) => steel(x % 16 ? 5 : 3))
    airUnit(c, 170, 48)
    c.rect(1, 88, 222, 101, (_, y) => (y > 160 ? steel(y % 4 < 2 ? 5 : 3.5) : teal(4.5)))
    c.rect(1, 88, 222, 16, (x, y) => (((x >> 3) + (y >> 3)) % 2 ? red(3.5) : white(4)))
    for (const x of [82, 128, 174]) {
      pane(c, x, 120, 40, 40, steel, true)
      for (const seat of [3, 31]) c.lit(x + seat, 142, 6, 16, red, 3.5)
      c.rect(x + 12, 149, 16, 3, wood(3))
    }
    awning(c, 78, 106, 140, 16, yellow)
    portal(c, 24, 38, steel)
    c.stamp(62, 2, 84, 74, (b) => {
      b.oval(4, 16, 76, 24, yellow(5))
      for (const d of [0, 1, 2, 8, 9, 10]) b.line(44 + d, 26, 66 + d, 0, wood(4))
      b.slant(30, 36, [0, 84], [22, 62], (x, y) => (y > 38 && y < 46 && x % 8 < 5 ? cream(5) : red(x > 58 ? 2.5 : 3.5)))
      for (let x = 12; x < 70; x += 6) b.line(x, 29, x + 4, 21, yellow(3))
      b.oval(18, 18, 15, 10, white(5))
      b.oval(22, 20, 7, 6, orange(4))
      b.lit(24, 66, 36, 8, cream, 3.5)
    })
  })
