// Shop signs. They show things instead of words, so that nobody has to read them.
import type { Canvas } from '../../tools/canvas'
import { ramps, type RampName } from '../../tools/palette'

const { red, steel, wood, woodPale, yellow, white, black, glass } = ramps

/** Three emblems side by side, on a board of 104 x 30 px. */
type Sign = [left: Emblem, middle: Emblem, right: Emblem]
type Emblem = (c: Canvas) => void // draws 22 x 22 px

const shirt =
  (cloth: RampName): Emblem =>
  (c) => {
    const r = ramps[cloth]
    c.slant(2, 7, [5, 17], [0, 22], r(4))
    c.rect(5, 4, 12, 16, r(3.5))
    c.rect(15, 9, 2, 11, r(2.5))
    c.rect(5, 11, 12, 2, white(4))
    c.clear(9, 2, 4, 2)
  }
const dress: Emblem = (c) => {
  for (const x of [7, 13]) c.rect(x, 0, 2, 4, red(3))
  c.slant(3, 7, [6, 16], [8, 14], red(4))
  c.slant(10, 12, [8, 14], [1, 21], red(3.5))
  c.rect(8, 9, 6, 2, yellow(5))
  for (const x of [7, 14]) c.rect(x, 16, 1, 6, red(2))
}
const cone =
  (flavour: RampName): Emblem =>
  (c) => {
    c.slant(10, 12, [6, 16], [10, 12], (x, y) => woodPale((x + y) % 3 ? 4 : 2))
    c.oval(4, 1, 14, 11, ramps[flavour](4))
    c.rect(7, 3, 3, 2, ramps[flavour](5))
    c.rect(10, 0, 3, 2, red(3))
  }
const screen: Emblem = (c) => {
  c.lit(0, 3, 22, 15, black, 4)
  c.rect(2, 5, 18, 11, ramps.blue(5))
  c.slant(10, 6, [7, 9], [2, 16], ramps.green(4))
  c.rect(6, 18, 10, 2, black(3))
}
const bulb: Emblem = (c) => {
  c.lit(8, 14, 6, 7, steel, 3.5)
  c.oval(4, 0, 14, 16, yellow(4.5))
  c.rect(7, 3, 2, 4, white(5))
}
const washer: Emblem = (c) => {
  c.lit(3, 1, 17, 20, white, 3)
  c.oval(5, 7, 13, 12, steel(3))
  c.oval(7, 9, 9, 8, glass(4))
  c.rect(15, 3, 3, 2, red(4))
}
const scissors: Emblem = (c) => {
  for (const d of [0, 1]) {
    c.line(4 + d, 0, 14 + d, 15, steel(4 + d))
    c.line(16 + d, 0, 6 + d, 15, steel(3 + d))
  }
  for (const x of [2, 12]) {
    c.oval(x, 14, 8, 8, red(3.5))
    c.clear(x + 3, 17, 2, 2)
  }
}
const spool =
  (thread: RampName): Emblem =>
  (c) => {
    c.rect(6, 4, 10, 14, (_, y) => ramps[thread](y % 2 ? 3 : 4.5))
    for (const y of [1, 18]) c.lit(4, y, 14, 3, woodPale, 3.5)
  }
const hammer: Emblem = (c) => {
  c.lit(9, 6, 4, 16, wood, 4)
  c.lit(3, 1, 16, 7, steel, 3.5)
}
const saw: Emblem = (c) => {
  c.slant(7, 8, [6, 22], [6, 16], steel(4.5))
  for (let x = 6; x < 16; x += 3) c.dot(x, 15, steel(3))
  c.round(0, 5, 8, 12, 2, red(3.5))
  c.clear(3, 9, 2, 4)
}
const chair: Emblem = (c) => {
  c.lit(5, 0, 3, 22, wood, 4)
  c.lit(5, 11, 13, 3, wood, 4)
  c.lit(15, 13, 3, 9, wood, 3)
}
const comb: Emblem = (c) => {
  c.lit(1, 6, 20, 4, ramps.teal, 3.5)
  for (let x = 1; x < 21; x += 3) c.rect(x, 10, 2, 6, ramps.teal(4))
}
const handMirror: Emblem = (c) => {
  c.lit(9, 13, 4, 9, yellow, 3)
  c.oval(4, 0, 14, 15, yellow(4))
  c.oval(6, 2, 10, 11, glass(5))
}

export const SIGNS = {
  clothes: [shirt('teal'), dress, shirt('yellow')],
  ice: [cone('yellow'), cone('pink'), cone('teal')],
  appliances: [screen, bulb, washer],
  sewing: [spool('purple'), scissors, spool('teal')],
  tools: [saw, chair, hammer],
  hair: [comb, scissors, handMirror],
} satisfies Record<string, Sign>
