// Beds with their blankets, and the desk, lamp and rug beside them.
import type { MapObject } from '@/game/scene/map/map-data'
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import type { Part, Piece } from '../place'
import { block, board, cushion, folds, grain, knob } from './parts'
import { bought } from './adapted-pieces'

const { wood, woodPale, woodDark, white, cream, steel, yellow, black } = ramps

/** The quilt with its folded sheet, raised where somebody lies under it. */
function blanket(c: Canvas, cloth: RampName, sleepers: number[] = []): void {
  const r = ramps[cloth]
  const w = c.w
  c.round(4, 42, w - 8, 54, 3, r(3))
  c.rect(4, 44, w - 8, 36, r(3.5))
  // Quilted squares, each with one lit and one shaded edge.
  for (let y = 50; y < 82; y += 10)
    for (let x = 5; x < w - 6; x += 10) {
      const odd = ((x - 5) / 10 + (y - 50) / 10) % 2
      const qw = Math.min(10, w - 5 - x)
      c.rect(x, y, qw, 10, r(odd ? 4 : 3.5))
      c.rect(x, y, qw, 1, r(odd ? 4.5 : 4))
      c.rect(x, y + 9, qw, 1, r(2.5))
      c.rect(x, y, 1, 10, r(odd ? 4.5 : 4))
    }
  c.rect(4, 80, w - 8, 16, r(2.5))
  c.rect(5, 80, w - 10, 1, r(4.5))
  c.rect(5, 81, w - 10, 1, r(2))
  folds(c, 6, 83, w - 12, 11, 11)
  c.rect(5, 93, w - 10, 2, cream(3))
  c.rect(5, 95, w - 10, 1, r(1))
  // The sheet, folded back over the quilt.
  c.lit(4, 41, w - 8, 8, white, 3.5)
  c.rect(4, 48, w - 8, 1, white(1))
  c.rect(4, 49, w - 8, 1, r(1.5))
  for (let x = 9; x < w - 8; x += 7) c.rect(x, 45, 3, 1, r(4))
  for (const x of sleepers) {
    c.shift(x - 9, 52, 3, 24, 0.5)
    c.shift(x - 6, 51, 9, 27, 1)
    c.shift(x + 7, 52, 3, 26, -1)
    c.shift(x - 7, 78, 15, 2, 1)
    c.shift(x - 8, 82, 17, 2, -0.5)
  }
}

function bedstead(c: Canvas, double: boolean): void {
  const w = c.w
  c.round(1, 1, w - 2, 32, 4, wood(3))
  c.round(1, 1, w - 2, 6, 3, wood(4.5))
  c.rect(5, 2, w - 10, 1, wood(5))
  for (let x = 7; x < w - 12; x += 15) board(c, x, 9, 14, 20, wood, 3)
  for (const x of [3, w - 8]) c.rect(x, 94, 5, 7, wood(2.5))
  c.rect(3, 24, w - 6, 70, white(3))
  c.rect(3, 24, w - 6, 2, white(1.5))
  c.rect(3, 26, 1, 60, white(4))
  for (const x of double ? [6, 38] : [6])
    c.stamp(x, 15, 30, 25, (b) => {
      cushion(b, 0, 0, 30, 25, white, 3.5)
      b.rect(8, 10, 9, 1, white(2.5))
      b.rect(17, 12, 7, 1, white(2.5))
      b.rect(4, 19, 22, 1, white(2.5))
    })
}

/**
 * A double bed with its head at the wall. Its four blankets are parts: the scene shows one, depending on who is asleep.
 * `objectFields` says when the bed is shown, for a room that may show a single bed instead.
 */
export function doubleBed(cloth: RampName, objectFields?: Partial<MapObject>): Piece {
  const [left, right] = [21, 53]
  const cover = (name: string, sleepers: number[]): Part => [
    {
      name: `double-${name}-${cloth}`,
      w: 74,
      h: 102,
      sort: 0,
      objectFields: { ...objectFields, class: 'swappable' },
      draw: (c) => blanket(c, cloth, sleepers),
    },
    0,
    0,
    name,
  ]
  return {
    name: 'double-bed',
    w: 74,
    h: 102,
    footprint: [1, 72, 78],
    sort: 78,
    objectFields,
    spots: [
      { does: 'sleep', x: left, up: 43, face: 'down', exactName: 'bed', blanket: 'left' },
      { does: 'sleep', x: right, up: 43, face: 'down', exactName: 'bed_2', blanket: 'right' },
    ],
    parts: [
      cover('blanket', []),
      cover('blanket_sleep_left', [left]),
      cover('blanket_sleep_right', [right]),
      cover('blanket_sleep_both', [left, right]),
    ],
    draw: (c) => bedstead(c, true),
  }
}

export function singleBed(cloth: RampName, objectFields?: Partial<MapObject>): Piece {
  const raised: Piece = {
    name: `single-blanket-${cloth}`,
    w: 44,
    h: 102,
    sort: 0,
    objectFields: { ...objectFields, class: 'sleep_overlay' },
    draw: (c) => blanket(c, cloth, [22]),
  }
  return {
    name: `single-bed-${cloth}`,
    w: 44,
    h: 102,
    footprint: [1, 42, 78],
    sort: 78,
    objectFields,
    spots: [{ does: 'sleep', x: 22, up: 43, face: 'down', blanket: 'whole' }],
    parts: [[raised, 0, 0, 'blanket']],
    draw(c) {
      bedstead(c, false)
      blanket(c, cloth)
    },
  }
}

export const nightstand = (shadeOf: RampName = 'yellow'): Piece => ({
  name: `nightstand-${shadeOf}`,
  w: 34,
  h: 66,
  footprint: [2, 30, 16],
  glow: 90,
  draw(c) {
    for (const x of [4, 26]) c.rect(x, 61, 4, 4, woodDark(3))
    block(c, 2, 28, 30, 12, 22, wood)
    board(c, 5, 42, 24, 8, wood)
    board(c, 5, 51, 24, 8, wood)
    knob(c, 16, 45)
    knob(c, 16, 54)
    const r = ramps[shadeOf]
    c.stamp(6, 4, 20, 31, (b) => {
      b.rect(9, 15, 3, 10, ramps.teal(3))
      b.oval(5, 18, 11, 12, ramps.teal(3))
      b.oval(6, 19, 5, 6, ramps.teal(5))
      b.slant(0, 16, [5, 15], [0, 20], r(4))
      b.slant(1, 14, [6, 8], [2, 6], r(5))
      b.slant(1, 14, [13, 15], [17, 20], r(3))
      b.rect(0, 15, 20, 1, r(2))
    })
    c.stamp(24, 33, 6, 4, (b) => {
      b.lit(0, 0, 6, 4, ramps.red, 3)
    })
  },
})

const computer: Piece = {
  name: 'computer',
  w: 44,
  h: 46,
  frames: 3,
  states: { running: [1, 2] },
  draw(c, frame) {
    c.rect(17, 26, 10, 5, steel(2))
    c.round(12, 30, 20, 3, 1, steel(4))
    c.round(2, 2, 40, 25, 2, black(3))
    c.rect(4, 2, 36, 1, black(5))
    c.rect(4, 4, 36, 20, frame ? ramps.blue(3.5) : ramps.navy(1))
    c.rect(8, 40, 28, 5, white(3))
    for (let x = 9; x < 35; x += 3) c.rect(x, 41, 2, 2, white(5))
    if (!frame) return
    c.rect(6, 6, 15, 10, white(4))
    c.rect(6, 6, 15, 2, ramps.teal(4))
    for (const y of [10, 12, 14]) c.rect(8, y, 9 - ((y + frame) % 3) * 2, 1, white(1))
    c.rect(24, 10, 13, 11, yellow(4.5))
    c.rect(24, 10, 13, 2, ramps.orange(3))
    c.oval(27, 14, 6, 5, ramps.red(4))
  },
}

/** A wheeled chair seen from behind; its back hides whoever sits on it. */
export function deskChair(cloth: RampName = 'green'): Piece {
  const r = ramps[cloth]
  const back = (c: Canvas): void => {
    c.round(5, 13, 24, 18, 5, r(2.5))
    c.round(5, 13, 24, 5, 3, r(4))
    c.rect(9, 14, 16, 1, r(5))
    c.rect(9, 23, 16, 1, r(1.5))
    c.rect(15, 30, 4, 5, steel(2))
  }
  return {
    name: `desk-chair-${cloth}`,
    w: 34,
    h: 50,
    footprint: [6, 22, 14],
    shadow: 'round',
    sort: 28,
    spots: [{ does: 'sit', x: 17, up: 24, face: 'up', can: ['computer', 'work'] }],
    draw(c) {
      c.lit(15, 34, 4, 10, steel, 2)
      c.lit(6, 42, 22, 3, steel, 2)
      for (const x of [5, 15, 25]) c.round(x, 44, 4, 4, 1, black(3))
      c.round(4, 26, 26, 10, 3, r(3))
      c.round(5, 9, 24, 10, 4, r(4))
      back(c)
    },
    front(c) {
      back(c)
    },
  }
}

export const roundRug = (main: RampName = 'pink', w = 120): Piece => ({
  name: `round-rug-${main}`,
  w,
  h: Math.round(w * 0.62),
  layer: 'floor',
  draw(c) {
    const r = ramps[main]
    const h = c.h
    const ring = (d: number, tone: number, from = r): void =>
      c.oval(1 + d, 1 + Math.round(d * 0.7), w - 2 - 2 * d, h - 2 - Math.round(d * 1.4), from(tone))
    ring(0, 2.5)
    ring(1, 3.5)
    ring(7, 4.5, cream)
    ring(11, 3)
    ring(12, 4)
    ring(22, 3)
    ring(23, 3.5)
    ring(32, 4.5, cream)
    ring(36, 4)
    for (let a = 0; a < 28; a++) {
      const t = (a / 28) * Math.PI * 2
      c.rect(
        Math.round(w / 2 + cos(t) * (w / 2 - 18)) - 1,
        Math.round(h / 2 + sin(t) * (h / 2 - 12)) - 1,
        2,
        2,
        cream(4),
      )
    }
  },
})

export const slippers = (): Piece => ({
  name: 'slippers',
  w: 18,
  h: 14,
  layer: 'floor',
  draw(c) {
    for (const x of [2, 10]) {
      c.round(x, 1, 6, 11, 2, ramps.pink(3))
      c.rect(x + 1, 2, 4, 3, ramps.pink(1))
      c.rect(x, 6, 6, 2, ramps.pink(5))
    }
  },
})

export const writingTable = (): Piece => ({
  name: 'writing-table',
  w: 66,
  h: 48,
  footprint: [1, 64, 22],
  parts: [[bought(computer, 'computer'), 12, 18, 'computer']],
  draw(c) {
    for (const x of [3, 58]) {
      c.rect(x, 27, 5, 20, woodPale(2))
      c.rect(x, 27, 2, 20, woodPale(4))
    }
    block(c, 1, 6, 64, 18, 7, woodPale)
    grain(c, 2, 7, 62, 16, 4)
    board(c, 20, 26, 26, 5, woodPale, 3.5)
    c.stamp(50, 1, 8, 12, (b) => {
      b.lit(1, 6, 6, 6, ramps.red, 3)
      b.rect(2, 0, 1, 6, yellow(4))
      b.rect(4, 1, 1, 5, ramps.blue(3))
    })
    c.stamp(6, 10, 11, 8, (b) => {
      b.rect(0, 0, 11, 8, cream(4))
      b.rect(2, 2, 6, 1, cream(1))
      b.rect(2, 4, 5, 1, cream(1))
    })
  },
})
