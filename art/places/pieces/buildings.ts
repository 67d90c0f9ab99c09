// House fronts. They are painted into the background; their doors are pieces of their own.
import type { Canvas, Material } from '../../tools/canvas'
import { boards, bricks, chance, render, roofTiles } from '../materials'
import { ramps, type Ramp, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { board, foliage, folds, knob } from './parts'

const { cream, white, glass, stone, steel, wood, woodDark, black, yellow, leaf } = ramps

// ---- doors --------------------------------------------------------------------------------------------------

/** Frames: closed, half open, open. */
export const houseDoor = (colour: RampName = 'teal', exit?: string): Piece => ({
  name: `house-door-${colour}`,
  w: 38,
  h: 70,
  frames: 3,
  states: { opening: [1, 2], closing: [1, 0] },
  bare: true,
  spots: [{ does: 'exit', x: 19, up: -6, face: 'up', exactName: exit }],
  draw(c, frame) {
    const r = ramps[colour]
    const w = [38, 20, 7][frame]!
    c.rect(0, 0, w, 70, r(0))
    c.lit(1, 1, w - 2, 68, r, 3)
    if (frame === 2) return
    const pw = frame ? 11 : 28
    c.rect(5, 6, pw, 24, r(1))
    c.rect(6, 7, pw - 2, 22, glass(3.5))
    c.slant(7, 22, [5 + pw * 0.6, 5 + pw * 0.8], [6, 5 + pw * 0.35], glass(5))
    c.rect(5 + (pw >> 1), 7, 1, 22, r(2))
    c.rect(6, 17, pw - 2, 1, r(2))
    board(c, 5, 38, pw, 25, r, 3)
    if (!frame) board(c, 9, 42, 20, 17, r, 3.5)
    knob(c, w - 6, 34, yellow, 3)
  },
})

export const slidingDoor = (exit?: string): Piece => ({
  name: 'sliding-door',
  w: 60,
  h: 68,
  frames: 3,
  states: { opening: [1, 2], closing: [1, 0] },
  bare: true,
  spots: [{ does: 'exit', x: 30, up: -6, face: 'up', exactName: exit }],
  draw(c, frame) {
    const gone = [0, 12, 24][frame]!
    for (const side of [0, 1]) {
      const w = 30 - gone
      const x = side ? 60 - w : 0
      c.rect(x, 0, w, 68, steel(0))
      c.rect(x + 1, 1, w - 2, 66, steel(4))
      c.rect(x + 3, 3, w - 5, 56, glass(3.5))
      c.slant(4, 54, [x + w * 0.6, x + w * 0.85], [x + 3, x + w * 0.35], (i, j) =>
        i > x + 2 && i < x + w - 2 ? glass(5) : c.get(i, j),
      )
      c.rect(x + 1, 60, w - 2, 7, steel(3))
      if (!frame) c.rect(side ? x + 3 : x + w - 5, 30, 2, 12, yellow(4))
      c.rect(x + 3, 20, w - 5, 2, ramps.red(3.5))
    }
  },
})

// ---- parts of a front ---------------------------------------------------------------------------------------

type WindowStyle = { shutters?: RampName; flowers?: RampName; curtain?: RampName; lit?: boolean }

function frontWindow(c: Canvas, x: number, y: number, o: WindowStyle = {}): void {
  const [w, h] = [30, 42]
  if (o.shutters)
    for (const sx of [x - 13, x + w + 1]) {
      const r = ramps[o.shutters]
      c.rect(sx - 1, y, 13, h, r(0))
      c.lit(sx, y + 1, 11, h - 2, r, 3.5)
      for (let j = y + 4; j < y + h - 4; j += 3)
        if (Math.abs(j - y - 20) > 2) {
          c.rect(sx + 2, j, 7, 1, r(2))
          c.rect(sx + 2, j + 1, 7, 1, r(4.5))
        }
    }
  c.rect(x - 2, y - 3, w + 4, h + 3, cream(1))
  c.lit(x - 1, y - 2, w + 2, h + 2, cream, 4)
  c.rect(x + 2, y + 2, w - 4, h - 5, o.lit ? yellow(4) : glass(2.5))
  c.rect(x + 2, y + 2, w - 4, 3, o.lit ? yellow(2) : glass(0.5))
  c.rect(x + 2, y + 5, 2, h - 8, o.lit ? yellow(3) : glass(1))
  if (o.curtain) {
    const r = ramps[o.curtain]
    for (const [a, b, s] of [
      [x + 3, x + 11, -4],
      [x + w - 11, x + w - 3, 4],
    ] as const) {
      c.slant(y + 4, 26, [a, b], [s < 0 ? a : b - 4, s < 0 ? a + 4 : b], r(3.5))
      c.slant(y + 4, 26, [a + 3, a + 4], [s < 0 ? a + 1 : b - 3, s < 0 ? a + 2 : b - 2], r(2))
    }
  } else c.slant(y + 6, 30, [x + 19, x + 25], [x + 5, x + 11], o.lit ? yellow(5) : glass(4))
  c.rect(x + (w >> 1) - 1, y + 2, 2, h - 5, cream(4))
  c.rect(x + (w >> 1) + 1, y + 2, 1, h - 5, cream(1))
  c.rect(x + 2, y + 16, w - 4, 2, cream(4))
  c.rect(x + 2, y + 18, w - 4, 1, cream(1))
  c.lit(x - 4, y + h - 2, w + 8, 4, cream, 4)
  c.rect(x - 4, y + h + 2, w + 8, 1, cream(0))
  c.shift(x - 3, y + h + 3, w + 8, 3, -1)
  if (o.flowers) {
    c.stamp(x - 2, y + h - 12, w + 4, 16, (b) => {
      b.lit(0, 9, w + 4, 7, wood, 3)
      b.rect(0, 15, w + 4, 1, wood(1.5))
      foliage(b, 0, 1, 17, 10, leaf, 4, x)
      foliage(b, 16, 1, 18, 10, leaf, 4, x + 1)
      for (let i = 1; i < w + 1; i += 6) {
        const j = 2 + ((i * 5) % 6)
        b.rect(i, j, 3, 3, ramps[o.flowers!](4))
        b.dot(i + 1, j + 1, yellow(5))
        b.dot(i, j, ramps[o.flowers!](5))
      }
    })
  }
}

/** A dark doorway with frame and step; the door itself is a part placed in front of it. */
function doorway(c: Canvas, x: number, w: number, h: number, trim: Ramp = cream): void {
  const y = c.h - h
  c.rect(x - 6, y - 8, w + 12, h + 8, trim(0.5))
  c.lit(x - 5, y - 7, w + 10, h + 7, trim, 3.5)
  c.rect(x + w + 3, y - 5, 1, h + 5, trim(2))
  c.rect(x - 1, y - 1, w + 2, h + 1, trim(0.5))
  hallway(c, x, w, h)
}

/** The hallway that is seen through an open front door. */
export function hallway(c: Canvas, x: number, w: number, h: number): void {
  const y = c.h - h
  c.rect(x, y, w, h, woodDark(1.5))
  c.slant(y + h - 20, 20, [x + 6, x + w - 6], [x, x + w], wood(2))
  c.rect(x, y, w, 6, woodDark(0))
}

export function awning(c: Canvas, x: number, y: number, w: number, h: number, a: Ramp, b: Ramp = cream): void {
  c.shift(x + 4, y + h, w - 2, 9, -1)
  const stripe: Material = (i, j) => {
    const r = Math.floor((i - x) / 10) % 2 ? b : a
    const k = j - y
    const inX = (i - x) % 10
    if (k > h - 8) return r(k === h - 7 ? 2 : inX === 0 ? 3.5 : 3)
    return r(k === 0 ? 5 : k < h * 0.4 ? 4.5 : 4)
  }
  c.rect(x, y, w, h, stripe)
  for (let i = 0; i < w; i += 10)
    for (const [dx, wide] of [
      [0, 10],
      [1, 8],
      [3, 4],
    ] as const) {
      const j = y + h + (wide === 10 ? 0 : wide === 8 ? 1 : 2)
      c.rect(x + i + dx, j, Math.min(wide, w - i - dx), 1, (Math.floor(i / 10) % 2 ? b : a)(wide === 4 ? 1 : 2.5))
    }
  c.rect(x - 1, y, 1, h, a(0))
  c.rect(x + w, y, 1, h, a(0))
  c.rect(x - 1, y - 1, w + 2, 1, a(0))
}

export function lantern(c: Canvas, x: number, y: number): void {
  c.stamp(x, y, 9, 14, (b) => {
    b.rect(3, 0, 3, 2, black(3))
    b.rect(0, 2, 9, 2, black(4))
    b.rect(1, 4, 7, 8, yellow(5))
    b.rect(5, 4, 3, 8, yellow(4))
    b.rect(4, 4, 1, 8, black(3))
    b.rect(0, 12, 9, 2, black(3))
  })
}

/** A flat roof seen from above, with a low wall round it. */
function flatRoof(c: Canvas, x: number, y: number, w: number, h: number, trim: Ramp): void {
  c.lit(x, y, w, h, trim, 4)
  c.rect(x + 6, y + 6, w - 12, h - 8, (i, j) =>
    chance(i >> 1, j, 51) < 0.07 ? stone(2.5) : chance(i >> 1, j, 52) < 0.05 ? stone(4) : stone(3),
  )
  c.rect(x + 6, y + 6, w - 12, 5, stone(1.5))
  c.rect(x + 6, y + 6, 5, h - 8, stone(2))
  c.rect(x + 5, y + 5, w - 10, 1, trim(1))
  c.rect(x + 5, y + 5, 1, h - 7, trim(1))
}

export const airUnit = (c: Canvas, x: number, y: number): void => {
  c.shift(x + 4, y + 8, 36, 24, -1)
  c.stamp(x, y, 34, 30, (b) => {
    b.lit(0, 0, 34, 14, white, 4)
    b.rect(0, 14, 34, 16, white(2.5))
    b.rect(0, 14, 34, 1, white(1))
    b.oval(4, 2, 11, 10, steel(2))
    b.oval(6, 4, 7, 6, steel(4))
    b.oval(19, 2, 11, 10, steel(2))
    b.oval(21, 4, 7, 6, steel(4))
    for (let j = 18; j < 28; j += 3) b.rect(4, j, 26, 1, white(1))
  })
}

const solarPanels = (c: Canvas, x: number, y: number): void =>
  c.stamp(x, y, 92, 24, (b) => {
    b.lit(0, 0, 92, 24, steel, 4)
    for (let i = 0; i < 12; i++)
      b.lit(2 + (i % 6) * 15, 2 + Math.floor(i / 6) * 10, 13, 9, ramps.navy, i % 5 ? 3.5 : 4.5)
  })

// ---- whole buildings ----------------------------------------------------------------------------------------

interface Apartments {
  name: string
  w: number
  bays: number
  door: number
  wall?: Material
  trim?: RampName
  shutters?: RampName
  flowers?: RampName
  doorColour?: RampName
  balconies?: boolean
  exit?: string // where the door leads
}

/** Two storeys of flats; the door takes the place of one window. */
export function apartments(o: Apartments): Piece {
  const { w, bays } = o
  const bay = (i: number): number => Math.round(((i + 0.5) * w) / bays)
  const trim = ramps[o.trim ?? 'cream']
  const h = 264
  const curtains = ['cream', 'red', 'blue', 'yellow', 'white', 'pink'] as const
  return {
    name: o.name,
    lit: true,
    w,
    h,
    layer: 'wall',
    footprint: [0, w, h],
    parts: [[houseDoor(o.doorColour, o.exit), bay(o.door) - 19, 0]],
    draw(c) {
      c.rect(1, 40, w - 2, h - 40, o.wall ?? bricks())
      flatRoof(c, 1, 1, w - 2, 38, trim)
      const along = (share: number, salt: number) =>
        Math.round(w * (share + chance(o.name.length, w + bays, salt) * 0.2))
      if (o.balconies) solarPanels(c, along(0.45, 1), 9)
      else airUnit(c, along(0.55, 1), 5)
      c.stamp(along(0.08, 2), 2, 26, 30, (b) => {
        b.rect(0, 6, 26, 24, ramps.brick(3))
        b.lit(0, 0, 26, 8, ramps.brick, 4)
        b.rect(5, 1, 6, 5, black(2))
        b.rect(15, 1, 6, 5, black(2))
        b.rect(0, 8, 26, 1, ramps.brick(1))
      })
      // Cornice with little brackets, belt between the storeys, stone plinth.
      c.lit(1, 38, w - 2, 9, trim, 4)
      c.rect(1, 46, w - 2, 1, trim(0.5))
      for (let x = 6; x < w - 6; x += 12) {
        c.rect(x, 47, 5, 5, trim(3.5))
        c.rect(x + 4, 47, 1, 5, trim(1.5))
        c.rect(x, 52, 5, 1, trim(0.5))
      }
      c.shift(1, 47, w - 2, 9, -0.5)
      c.lit(1, 146, w - 2, 6, trim, 4)
      c.rect(1, 151, w - 2, 1, trim(0.5))
      c.shift(1, 152, w - 2, 3, -1)
      c.rect(1, h - 15, w - 2, 14, stone(3.5))
      c.rect(1, h - 15, w - 2, 2, stone(5))
      c.rect(1, h - 16, w - 2, 1, stone(0.5))
      for (let x = 24; x < w; x += 32) c.rect(x, h - 13, 1, 12, stone(2))
      c.rect(1, h - 3, w - 2, 2, stone(2))
      for (const x of [1, w - 9])
        for (let y = 56; y < h - 20; y += 14) {
          if (y > 136 && y < 156) continue
          c.lit(x, y, 8, 8, trim, 3.5)
          c.rect(x, y + 8, 8, 1, trim(1))
        }
      for (let i = 0; i < bays; i++) {
        const x = bay(i) - 15
        const style = { shutters: o.shutters, curtain: curtains[Math.floor(chance(i, w, 61) * 6)]! }
        const lit = chance(i, w, 63) < 0.2
        if (o.balconies && i % 2 === 1) balcony(c, x - 8, 76, i)
        else frontWindow(c, x, 76, { ...style, lit, flowers: (i + bays) % 2 ? undefined : o.flowers })
        if (i !== o.door) frontWindow(c, x, 178, { ...style, flowers: i % 2 ? o.flowers : undefined })
      }
      const d = bay(o.door)
      doorway(c, d - 19, 38, 70, trim)
      // A small roof over the door, lanterns beside it, a row of bells.
      c.shift(d - 30, 178, 64, 10, -1)
      c.stamp(d - 32, 164, 64, 14, (b) => {
        b.slant(0, 9, [6, 58], [0, 64], roofTiles(ramps.roof))
        b.lit(0, 9, 64, 4, trim, 4)
      })
      lantern(c, d - 38, 194)
      lantern(c, d + 29, 194)
      c.stamp(d + 30, 218, 7, 12, (b) => {
        b.rect(0, 0, 7, 12, steel(4))
        for (let j = 1; j < 12; j += 3) {
          b.rect(1, j, 2, 2, yellow(5))
          b.rect(4, j, 2, 2, white(4))
        }
      })
    },
  }
}

function balcony(c: Canvas, x: number, y: number, salt: number): void {
  c.rect(x + 5, y - 4, 36, 54, cream(1))
  c.rect(x + 6, y - 3, 34, 53, cream(4))
  c.rect(x + 9, y, 28, 50, glass(2.5))
  c.rect(x + 9, y, 28, 3, glass(0.5))
  c.slant(y + 5, 40, [x + 28, x + 34], [x + 11, x + 17], glass(4))
  c.rect(x + 22, y, 3, 50, cream(4))
  c.rect(x + 25, y, 1, 50, cream(1))
  c.shift(x - 4, y + 56, 58, 8, -1)
  c.stamp(x - 6, y + 24, 58, 32, (b) => {
    b.lit(0, 26, 58, 6, stone, 4)
    b.rect(0, 31, 58, 1, stone(2))
    b.lit(0, 4, 58, 2, black, 4)
    for (let i = 0; i < 58; i += 5) b.rect(i, 6, 2, 20, black(3))
    b.rect(0, 23, 58, 1, black(3))
    foliage(b, 2, 9, 16, 14, salt % 4 === 1 ? ramps.hedge : leaf, 4, salt)
    b.lit(5, 20, 10, 6, ramps.orange, 3)
    if (salt % 4 === 3) {
      b.rect(30, 6, 16, 15, ramps.red(3.5))
      folds(b, 30, 6, 16, 15, 8)
      b.rect(30, 10, 16, 2, cream(4))
    }
  })
}

/** The neighbourhood shop: full shelves behind glass, a striped awning, a basket on the sign. */
export function miniMarket(w = 272, exit?: string): Piece {
  const h = 204
  const door = w - 92
  return {
    name: 'mini market',
    lit: true,
    w,
    h,
    layer: 'wall',
    footprint: [0, w, h],
    parts: [[slidingDoor(exit), door, 0]],
    draw(c) {
      flatRoof(c, 1, 1, w - 2, 72, ramps.teal)
      airUnit(c, 26, 18)
      airUnit(c, 70, 26)
      c.stamp(160, 16, 68, 38, (b) => {
        b.rect(0, 0, 68, 38, steel(4))
        for (let i = 0; i < 3; i++) {
          b.rect(3 + i * 22, 3, 19, 26, glass(3))
          b.slant(3, 26, [15 + i * 22, 20 + i * 22], [5 + i * 22, 10 + i * 22], glass(5))
        }
        b.rect(0, 32, 68, 6, steel(2))
      })
      c.rect(1, 72, w - 2, h - 73, render(cream, 3))
      c.rect(1, 70, w - 2, 36, boards(ramps.teal, 3, 12))
      c.rect(1, 70, w - 2, 2, ramps.teal(5))
      c.rect(1, 104, w - 2, 2, ramps.teal(1))
      c.stamp(w / 2 - 62, 72, 124, 30, (b) => {
        b.round(0, 0, 124, 30, 4, cream(4))
        b.rect(3, 1, 118, 1, cream(5))
        b.round(3, 3, 118, 24, 3, ramps.green(3))
        b.round(4, 4, 116, 22, 3, ramps.green(3.5))
        b.stamp(50, 6, 24, 18, basket)
        b.stamp(20, 8, 14, 14, apple)
        b.stamp(90, 7, 13, 16, carrot)
      })
      for (const [x, ww] of [
        [10, 74],
        [92, 74],
      ] as const)
        shelves(c, x, 132, ww, 56)
      c.lit(1, h - 14, w - 2, 13, stone, 3.5)
      c.rect(1, h - 15, w - 2, 1, stone(0.5))
      doorway(c, door, 60, 68, steel)
      c.rect(w - 24, 140, 14, 20, steel(1))
      c.rect(w - 23, 141, 12, 18, yellow(4))
      c.rect(w - 21, 144, 8, 1, yellow(1))
      c.rect(w - 21, 147, 6, 1, yellow(1))
      c.oval(w - 20, 150, 6, 6, ramps.red(3))
      awning(c, 5, 108, 166, 24, ramps.green)
      awning(c, door - 6, 108, 72, 20, ramps.green)
    },
  }
}

const basket = (b: Canvas): void => {
  b.slant(8, 10, [0, 24], [4, 20], yellow(4))
  for (let i = 3; i < 22; i += 4) b.rect(i, 10, 1, 7, yellow(1.5))
  b.rect(0, 7, 24, 2, yellow(5))
  b.line(3, 7, 8, 0, yellow(4))
  b.line(20, 7, 15, 0, yellow(4))
  b.rect(8, 0, 8, 2, yellow(5))
}
const apple = (b: Canvas): void => {
  b.oval(0, 3, 14, 11, ramps.red(3.5))
  b.rect(2, 5, 3, 3, ramps.red(5))
  b.rect(6, 0, 2, 4, wood(2))
  b.rect(8, 1, 4, 2, leaf(5))
}
const carrot = (b: Canvas): void => {
  b.slant(4, 12, [2, 11], [5, 7], ramps.orange(4))
  b.rect(3, 7, 4, 1, ramps.orange(2))
  b.rect(6, 10, 3, 1, ramps.orange(2))
  b.rect(3, 0, 2, 5, leaf(5))
  b.rect(6, 0, 2, 5, leaf(4))
  b.rect(9, 1, 2, 4, leaf(5))
}

function shelves(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.rect(x - 3, y - 3, w + 6, h + 6, woodDark(1))
  c.rect(x - 2, y - 2, w + 4, h + 4, wood(3.5))
  c.rect(x, y, w, h, yellow(4.5))
  c.rect(x, y, w, 4, yellow(2.5))
  const goods = ['red', 'green', 'blue', 'orange', 'white', 'purple', 'yellow', 'pink', 'teal'] as const
  for (const [row, yy] of [y + 5, y + 23, y + 40].entries()) {
    for (let i = x + 2, n = 0; i < x + w - 6; n++) {
      const kind = chance(n, row, x)
      const r = ramps[goods[Math.floor(kind * 9)]!]
      const [gw, gh] = n % 3 ? [5, 9 + Math.floor(kind * 4)] : [7, 8]
      c.lit(i, yy + 14 - gh, gw, gh, r, 3.5)
      c.rect(i + gw - 1, yy + 14 - gh, 1, gh, r(1.5))
      c.rect(i + 1, yy + 18 - gh, gw - 2, 2, white(4))
      i += gw + 1
    }
    c.rect(x, yy + 14, w, 2, wood(4))
    c.rect(x, yy + 16, w, 1, wood(1))
  }
  c.rect(x + (w >> 1) - 1, y, 3, h, wood(3.5))
  c.rect(x + (w >> 1) + 2, y, 1, h, wood(1))
  c.rect(x - 3, y + h + 2, w + 6, 3, wood(4.5))
}

/** A small restaurant under a tiled roof, with fork and knife on its sign. */
export function restaurant(w = 256, exit?: string): Piece {
  const h = 236
  const door = 40
  return {
    name: 'restaurant',
    lit: true,
    w,
    h,
    layer: 'wall',
    footprint: [4, w - 8, h],
    parts: [[houseDoor('red', exit), door, 0]],
    draw(c) {
      c.rect(5, 108, w - 10, h - 109, render(ramps.plaster, 3.5))
      c.slant(14, 98, [16, w - 16], [1, w - 1], roofTiles(ramps.roof))
      c.lit(14, 12, w - 28, 5, ramps.roof, 4.5)
      for (let x = 22; x < w - 20; x += 12) c.rect(x, 13, 1, 4, ramps.roof(2))
      c.lit(1, 110, w - 2, 5, wood, 3)
      c.rect(1, 115, w - 2, 1, wood(0))
      c.shift(5, 116, w - 10, 7, -1)
      // Chimney and a dormer window.
      c.stamp(196, 1, 24, 40, (b) => {
        b.rect(0, 8, 24, 32, bricks())
        b.lit(0, 0, 24, 9, stone, 4)
        b.rect(5, 2, 14, 4, black(1))
        b.rect(20, 9, 4, 31, ramps.brick(2))
      })
      for (const x of [54, 130]) {
        c.shift(x + 6, 76, 46, 18, -1)
        c.stamp(x, 36, 44, 50, (b) => {
          b.rect(4, 16, 36, 34, render(ramps.plaster, 3.5))
          b.slant(0, 18, [17, 27], [0, 44], roofTiles(ramps.roof, 3.5))
          b.rect(0, 17, 44, 3, wood(3.5))
          b.rect(11, 24, 22, 22, cream(4))
          b.rect(13, 26, 18, 18, yellow(4.5))
          b.rect(13, 26, 18, 2, yellow(2.5))
          b.rect(21, 26, 2, 18, cream(4))
          b.rect(13, 34, 18, 2, cream(4))
          b.rect(9, 45, 26, 3, wood(4))
        })
      }
      // Timber, windows and the awning.
      for (const x of [5, 100, w - 13]) {
        c.lit(x, 116, 8, h - 117, wood, 2.5)
        c.rect(x + 7, 116, 1, h - 117, wood(0.5))
      }
      const [x, y, ww, hh] = [118, 158, 116, 52]
      c.rect(x - 4, y - 4, ww + 8, hh + 8, woodDark(1))
      c.lit(x - 3, y - 3, ww + 6, hh + 6, ramps.red, 3)
      c.rect(x, y, ww, hh, yellow(4.5))
      c.rect(x, y, ww, 5, yellow(2))
      for (const i of [0, 1, 2]) {
        const lx = x + 18 + i * 39
        c.rect(lx, y, 1, 10, black(2))
        c.slant(y + 10, 6, [lx - 2, lx + 3], [lx - 6, lx + 7], ramps.red(3))
        c.rect(lx - 3, y + 16, 7, 2, yellow(5))
        c.rect(lx - 13, y + 38, 27, 3, wood(4))
        c.rect(lx - 11, y + 41, 23, 11, white(4))
        folds(c, lx - 11, y + 41, 23, 11, 8)
        c.rect(lx - 2, y + 31, 5, 7, ramps.green(2))
        c.rect(lx - 1, y + 28, 2, 3, ramps.green(3))
        c.oval(lx - 11, y + 35, 8, 3, white(5))
      }
      for (const i of [1, 2]) {
        c.rect(x + i * 39 - 2, y, 3, hh, ramps.red(3))
        c.rect(x + i * 39 + 1, y, 1, hh, ramps.red(0))
      }
      c.rect(x - 5, y + hh + 2, ww + 10, 4, wood(4))
      c.rect(x - 5, y + hh + 6, ww + 10, 1, wood(0))
      c.lit(5, h - 13, w - 10, 12, stone, 3.5)
      c.rect(5, h - 14, w - 10, 1, stone(0.5))
      for (let i = 20; i < w - 10; i += 26) c.rect(i, h - 12, 1, 11, stone(2))
      doorway(c, door, 38, 70, wood)
      lantern(c, door - 20, 172)
      lantern(c, door + 47, 172)
      awning(c, 112, 126, 128, 28, ramps.red)
      c.stamp(22, 118, 76, 34, (b) => {
        b.round(0, 0, 76, 34, 6, woodDark(3))
        b.rect(6, 1, 64, 1, woodDark(5))
        b.round(3, 3, 70, 28, 5, woodDark(2))
        b.oval(25, 4, 26, 25, cream(3.5))
        b.oval(25, 4, 25, 24, cream(4))
        b.oval(30, 9, 16, 15, cream(3))
        b.rect(14, 6, 1, 7, white(5))
        b.rect(16, 6, 1, 7, white(5))
        b.rect(18, 6, 1, 7, white(5))
        b.rect(14, 12, 5, 2, white(5))
        b.rect(16, 14, 2, 14, white(5))
        b.round(58, 6, 4, 13, 1, white(5))
        b.rect(58, 18, 2, 10, white(5))
      })
    },
  }
}
