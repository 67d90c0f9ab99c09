// A boxing ring, and punching bags.
import { Canvas } from '../../tools/canvas'
import { ramps, type Ramp } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Placed } from '../place'
import { block, folds } from './parts'
import { turned } from './shop-parts'

const { red, blue, white, steel, black, yellow, navy, cream, teal, orange } = ramps

const [WIDE, DEEP] = [232, 148]
const ROPES = [red, white, blue]

function gloves(c: Canvas, x: number, y: number): void {
  for (const i of [0, 1])
    c.stamp(x + i * 9, y + i * 3, 9, 14, (b) => {
      b.round(0, 3, 9, 11, 3, red(3.5))
      b.rect(2, 0, 6, 4, white(4))
      b.rect(2, 6, 2, 4, red(5))
    })
}

const canvasFloor: Piece = {
  name: 'ring-floor',
  w: WIDE,
  h: DEEP + 16,
  layer: 'floor',
  draw(c) {
    c.lit(1, 1, WIDE - 2, DEEP, blue, 3)
    c.rect(14, 12, WIDE - 28, DEEP - 24, (x, y) => cream(chance(x >> 2, y, 53) < 0.04 ? 2.5 : 3))
    c.oval(66, 42, 100, 64, teal(4))
    c.oval(70, 45, 92, 58, cream(3))
    c.oval(76, 49, 80, 50, orange(5))
    c.slant(56, 14, [115, 117], [108, 124], cream(4))
    c.slant(68, 11, [92, 140], [106, 126], cream(4))
    for (const [from, to] of [
      [104, 99],
      [116, 131],
    ] as const)
      c.slant(78, 13, [from, from + 12], [to, to + 2], cream(4))
    c.rect(1, DEEP, WIDE - 2, 15, navy(3))
    folds(c, 1, DEEP + 1, WIDE - 2, 14, 19)
    for (let x = 12; x < WIDE - 8; x += 19)
      c.art(x + 4, DEEP + 5, ['..o..', 'ooooo', '.ooo.', '.o.o.'], { o: yellow(5) })
  },
}

/** Three ropes between two padded posts. */
const ropes = (side: 'far' | 'near', left: Ramp, right: Ramp): Piece => ({
  name: `ring-ropes/${side}`,
  w: WIDE,
  h: 46,
  footprint: [0, WIDE, 12],
  shadow: 'none',
  draw(c) {
    for (const [i, r] of ROPES.entries()) c.lit(8, 11 + i * 9, WIDE - 16, 2, r, 3)
    for (const x of [78, 152]) c.rect(x, 11, 2, 20, white(3))
    for (const [x, r] of [
      [2, left],
      [WIDE - 13, right],
    ] as const) {
      c.lit(x + 3, 1, 5, 44, steel, 4)
      c.round(x, 5, 11, 32, 3, turned(r, x, 11))
    }
    if (side === 'far') gloves(c, 24, 14)
    else c.stamp(186, 9, 16, 22, (b) => b.rect(0, 0, 16, 22, (x, y) => (y === 17 ? red(4) : white(x % 5 ? 4 : 3))))
  },
})

/** The ropes of one side, seen along their length. */
const sideRopes = (long: number): Piece => ({
  name: `ring-side-${long}`,
  w: 11,
  h: long + 26,
  footprint: [0, 11, long],
  shadow: 'none',
  draw(c) {
    for (const [i, r] of ROPES.entries()) c.rect(1 + i * 3, 1 + i * 6, 2, long + 4, r(4))
  },
})

const steps: Piece = {
  name: 'ring-steps',
  w: 26,
  h: 56,
  layer: 'floor',
  draw(c) {
    block(c, 1, 9, 12, 40, 6, steel)
    block(c, 13, 2, 12, 40, 13, steel, 4.5)
    for (const [x, y] of [
      [2, 10],
      [14, 3],
    ] as const)
      c.rect(x, y, 2, 38, (_, j) => (j % 8 < 4 ? yellow(4) : black(3)))
  },
}

/** A boxing ring whose floor has its upper left corner at x, y. People climb in on its left. */
export const boxingRing = (x: number, y: number): Placed[] => [
  [canvasFloor, x, y + DEEP + 16],
  [steps, x - 24, y + 104],
  [ropes('far', red, white), x, y + 12],
  [sideRopes(36), x + 2, y + 46],
  [sideRopes(36), x + 2, y + DEEP - 12],
  [sideRopes(DEEP - 22), x + WIDE - 13, y + DEEP - 12],
  [ropes('near', white, blue), x, y + DEEP],
]

/** A punching bag on its own stand. One of the looks is a knitted jumper. */
export const punchBag = (look: 'leather' | 'taped' | 'jumper'): Piece => ({
  name: `punch-bag/${look}`,
  w: 46,
  h: 84,
  footprint: [8, 36, 10],
  shadow: 'round',
  frames: 3,
  states: { running: [1, 2, 1, 0] },
  spots: [{ does: 'use', x: -8, up: 4, face: 'right', can: ['punch'], anim: { self: '' } }],
  draw(c, frame) {
    block(c, 12, 76, 33, 4, 3, black)
    c.lit(39, 2, 4, 76, steel, 3.5)
    c.lit(13, 2, 28, 4, steel, 3.5)
    c.line(30, 6, 39, 15, steel(3))
    for (const x of [8, 22]) c.line(15, 6, x + frame, 19, steel(5))
    const bag = new Canvas(22, 50)
    bag.round(0, 0, 22, 50, 5, turned(look === 'taped' ? blue : red, 0, 22))
    bag.rect(1, 3, 20, 2, black(3))
    if (look === 'jumper') {
      bag.rect(0, 12, 22, 28, turned(ramps.green, 0, 22))
      for (const y of [10, 38]) bag.rect(0, y, 22, 4, (x) => cream(x % 2 ? 4 : 2))
      for (let x = 0; x < 22; x++) bag.rect(x, 21 + Math.abs((x % 6) - 3), 1, 3, yellow(5))
      for (let x = 2; x < 22; x += 4) bag.rect(x, 31, 2, 2, cream(4))
    } else if (look === 'taped') bag.rect(0, 22, 22, 9, turned(steel, 0, 22, 4))
    else bag.oval(6, 18, 10, 10, cream(4))
    for (let y = 0; y < 50; y++)
      for (let x = 0; x < 22; x++) c.dot(4 + x + Math.round((frame * (y + 14)) / 18), 18 + y, bag.get(x, y))
  },
})

/** The coach's stool and bucket, and the bell for the rounds. */
export const ringBell = (): Piece => ({
  name: 'ring-bell',
  w: 44,
  h: 46,
  footprint: [2, 40, 12],
  spots: [{ does: 'use', x: 16, up: 26, face: 'down', can: ['work'], baseName: 'coach' }],
  draw(c) {
    for (const x of [4, 24]) c.lit(x, 26, 3, 19, ramps.wood, 3)
    block(c, 1, 15, 29, 11, 3, ramps.woodPale)
    c.stamp(17, 13, 11, 10, (b) => {
      b.oval(0, 0, 11, 14, yellow(4))
      b.rect(2, 3, 2, 3, yellow(5))
    })
    c.lit(4, 18, 9, 6, white, 4)
    c.slant(32, 13, [30, 43], [32, 41], turned(steel, 30, 13, 4))
    c.oval(30, 29, 13, 6, ramps.water(4))
  },
})
