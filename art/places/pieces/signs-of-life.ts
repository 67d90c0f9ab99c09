// Small things that move, and small things that somebody left behind.
import { cos, sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { block } from './parts'

const { white, steel, black, orange, wood, woodPale, yellow, red, glass, cream, pink, teal } = ramps

const PIGEON = {
  upright: [
    '......hh..',
    '.....hhek.',
    '.....nn...',
    't.bbbnn...',
    'tbwwwbb...',
    '.bwwwbb...',
    '..bbbb....',
    '...f.f....',
  ],
  pecking: [
    '..........',
    '..........',
    't.........',
    'ttbbbb....',
    '.bwwwbnn..',
    '.bwwwbnhh.',
    '..bbbb.he.',
    '...f.f..k.',
  ],
}

/** Three pigeons that peck at the ground. */
export const pigeons = (): Piece => ({
  name: 'pigeons',
  w: 56,
  h: 30,
  frames: 6,
  loop: 260,
  sort: 12,
  draw(c, frame) {
    for (const [i, [x, y]] of (
      [
        [2, 8],
        [24, 2],
        [36, 19],
      ] as const
    ).entries()) {
      const r = i === 1 ? white : steel
      const rows = (frame + i * 2) % (i + 2) ? PIGEON.upright : PIGEON.pecking
      const key = {
        h: r(3),
        e: black(0),
        k: orange(4),
        n: i === 1 ? r(3) : teal(4),
        b: r(4.5),
        w: r(2.5),
        t: r(2),
        f: red(4),
      }
      c.art(x, y, i === 2 ? rows.map((line) => [...line].toReversed().join('')) : rows, key)
    }
  },
})

/** A cat that sits still and moves only its tail. */
export const watchingCat = (fur: RampName = 'black'): Piece => ({
  name: `watching-cat-${fur}`,
  w: 24,
  h: 24,
  frames: 6,
  loop: 380,
  draw(c, frame) {
    const r = ramps[fur]
    const tip = [0, 1, 3, 1, 0, 0][frame]!
    c.rect(13, 20, 6, 2, r(3))
    c.line(19, 20, 19 + tip, 13, r(3))
    c.line(18, 20, 18 + tip, 13, r(4))
    c.round(3, 10, 12, 13, 4, r(3.5))
    c.round(3, 3, 11, 9, 3, r(4))
    for (const x of [3, 11])
      c.art(x, 1, x === 3 ? ['o..', 'oo.', 'opo'] : ['..o', '.oo', 'opo'], { o: r(4), p: pink(3) })
    for (const x of [5, 10]) c.rect(x, frame === 4 ? 7 : 6, 2, frame === 4 ? 1 : 2, frame === 4 ? r(0) : ramps.green(5))
    c.dot(8, 8, pink(4))
    c.rect(7, 11, 3, 5, white(4))
    for (const x of [5, 10]) c.rect(x, 21, 3, 2, white(4))
  },
})

export const waitingDog = (): Piece => ({
  name: 'waiting-dog',
  w: 36,
  h: 32,
  footprint: [6, 22, 6],
  shadow: 'round',
  frames: 2,
  loop: 200,
  draw(c, frame) {
    c.line(8, 26, frame ? 2 : 4, frame ? 20 : 17, woodPale(5))
    c.line(9, 26, frame ? 3 : 5, frame ? 20 : 17, woodPale(3))
    c.round(7, 16, 15, 15, 6, woodPale(3))
    c.slant(11, 16, [17, 26], [13, 26], woodPale(3.5))
    c.rect(22, 14, 4, 9, cream(4))
    c.rect(21, 23, 3, 7, woodPale(4))
    for (const x of [12, 22]) c.rect(x, 29, 6, 2, cream(4))
    c.round(16, 2, 13, 11, 4, woodPale(4))
    c.round(25, 7, 8, 5, 2, cream(4))
    c.rect(31, 7, 2, 2, black(1))
    c.rect(24, 5, 2, 2, black(1))
    c.round(15, 3, 5, 9, 2, wood(2))
    c.rect(17, 13, 9, 2, red(3))
    c.rect(28, 12, 3, 2 + frame, pink(3))
  },
})

export const smoke = (): Piece => ({
  name: 'smoke',
  w: 44,
  h: 36,
  frames: 6,
  loop: 240,
  bare: true,
  draw(c, frame) {
    for (let i = 2; i >= 0; i--) {
      const age = frame + i * 6
      const [x, y, d] = [
        3 + Math.round((age * age) / 11),
        30 - Math.round(age * 1.7),
        age < 14 ? 6 + (age >> 1) : 40 - 2 * age,
      ]
      c.oval(x, y, d, d - 2, white(2.5))
      c.oval(x, y, d - 1, d - 3, white(4))
    }
  },
})

const FLAGS = ['red', 'yellow', 'teal', 'white', 'pink', 'blue'] as const

/** A string of flags that hangs `above` px over the ground. */
export const bunting = (w: number, above = 90): Piece => ({
  name: `bunting-${w}`,
  w,
  h: 34,
  sort: -above,
  frames: 3,
  loop: 300,
  bare: true,
  draw(c, frame) {
    const sag = (x: number) => Math.round((80 * x * (w - x)) / (w * w))
    for (let x = 0; x < w; x++) c.dot(x, sag(x), cream(0))
    for (let x = 6, i = 0; x < w - 12; x += 15, i++) {
      const r = ramps[FLAGS[i % FLAGS.length]!]
      const [y, tip] = [sag(x + 5) + 1, x + 4 + ((i + frame) % 3)]
      c.slant(y, 12, [x - 1, x + 11], [tip - 1, tip + 1], r(1))
      c.slant(y, 10, [x, x + 10], [tip - 1, tip + 1], r(4))
    }
  },
})

export const balloons = (): Piece => ({
  name: 'balloons',
  w: 36,
  h: 78,
  frames: 4,
  loop: 420,
  bare: true,
  draw(c, frame) {
    for (const [i, name] of (['yellow', 'blue', 'pink'] as const).entries()) {
      const sway = [0, 1, 0, -1][(frame + i) % 4]!
      const [x, y] = [[3, 19, 10][i]! + sway, [8, 5, 18][i]!]
      c.line(x + 7, y + 16, 18, 77, cream(4))
      c.stamp(x, y, 14, 18, (b) => {
        b.oval(0, 0, 14, 16, ramps[name](3))
        b.oval(0, 0, 12, 14, ramps[name](4))
        b.rect(3, 3, 2, 3, white(5))
        b.rect(6, 16, 2, 2, ramps[name](3))
      })
    }
  },
})

/** A kite that is caught high up, with its tail in the wind. */
export const lostKite = (): Piece => ({
  name: 'lost-kite',
  w: 40,
  h: 52,
  frames: 3,
  loop: 260,
  bare: true,
  draw(c, frame) {
    c.stamp(4, 2, 18, 24, (b) => {
      const cloth = (x: number, y: number) => (x < 9 === y < 9 ? red(4) : yellow(5))
      b.slant(0, 10, [8, 10], [0, 18], cloth)
      b.slant(9, 15, [0, 18], [8, 10], cloth)
    })
    for (let j = 0; j < 24; j++) {
      const x = 13 + (j >> 1) + [0, 1, 2, 2, 1, 0, -1, -2, -2, -1][(j + frame * 3) % 10]!
      c.dot(x, 26 + j, white(4))
      if (j % 8 === 6) c.rect(x - 2, 25 + j, 5, 3, j > 10 ? pink(4) : ramps.blue(4))
    }
  },
})

export const forgottenUmbrella = (cloth: RampName = 'yellow'): Piece => ({
  name: `forgotten-umbrella-${cloth}`,
  w: 18,
  h: 38,
  draw(c) {
    const r = ramps[cloth]
    c.art(2, 1, ['.ooo.', 'o...o', 'o...o', '....o', '....o', '....o', '....o'], { o: wood(3) })
    c.slant(8, 25, [3, 11], [12, 14], r(3.5))
    c.line(6, 8, 12, 30, r(5))
    c.line(9, 8, 13, 30, r(2))
    c.rect(13, 33, 1, 4, steel(4))
  },
})

export const puddle = (): Piece => ({
  name: 'puddle',
  w: 56,
  h: 22,
  layer: 'floor',
  bare: true,
  draw(c) {
    for (const [x, y, w, h] of [
      [0, 3, 38, 14],
      [20, 7, 30, 14],
      [48, 2, 8, 5],
    ] as const)
      c.oval(x, y, w, h, glass(1))
    for (const [x, y, w, h] of [
      [1, 5, 36, 11],
      [21, 9, 28, 11],
      [49, 3, 6, 3],
    ] as const)
      c.oval(x, y, w, h, glass(3))
    c.rect(9, 9, 12, 1, glass(5))
    c.rect(28, 14, 9, 1, glass(5))
  },
})

/** Leaves or petals under a tree. */
export const fallen = (colour: RampName, salt = 1): Piece => ({
  name: `fallen-${colour}`,
  w: 110,
  h: 44,
  layer: 'floor',
  bare: true,
  draw(c) {
    for (let i = 0; i < 26; i++) {
      const x = Math.floor((chance(i, salt, 1) + chance(i, salt, 2)) * 53)
      const y = Math.floor((chance(i, salt, 3) + chance(i, salt, 4)) * 20)
      c.art(x, y, i % 2 ? ['ll.', '.ld'] : ['.l', 'ld'], { l: ramps[colour](i % 3 ? 4 : 5), d: ramps[colour](2.5) })
    }
  },
})

/** Leaves or petals that are still falling. */
export const falling = (colour: RampName): Piece => ({
  name: `falling-${colour}`,
  w: 90,
  h: 60,
  frames: 8,
  loop: 200,
  sort: -12,
  bare: true,
  draw(c, frame) {
    for (let i = 0; i < 4; i++) {
      const age = (frame + i * 3) % 8
      const x = 4 + i * 22 + age + [0, 3, 4, 2, 0, 1, 4, 5][age]!
      c.art(x, age * 7, age % 2 ? ['ll.', '.ld'] : ['.ll', 'dl.'], { l: ramps[colour](5), d: ramps[colour](2.5) })
    }
  },
})

export const ball = (): Piece => ({
  name: 'ball',
  w: 15,
  h: 15,
  footprint: [3, 8, 3],
  shadow: 'round',
  draw(c) {
    c.oval(1, 1, 13, 13, (x, y) => (x + y > 18 ? red(2) : Math.abs(x - y) < 3 ? white(4) : red(3.5)))
  },
})

export const wateringCan = (): Piece => ({
  name: 'watering-can',
  w: 28,
  h: 20,
  draw(c) {
    c.art(1, 6, ['.ooo', 'o...', 'o...', 'o...', 'o...', '.o..', '..oo'], { o: teal(3) })
    block(c, 5, 4, 12, 4, 11, teal)
    c.rect(8, 5, 6, 2, teal(0.5))
    for (const y of [14, 15]) c.line(17, y, 23, y - 8, teal(4))
    c.rect(22, 4, 4, 4, steel(5))
  },
})

/** A sign that warns of a wet floor, with a mop in its bucket. */
export const wetFloor = (): Piece => ({
  name: 'wet-floor',
  w: 56,
  h: 56,
  footprint: [4, 48, 8],
  shadow: 'round',
  draw(c) {
    c.slant(22, 33, [6, 20], [2, 24], yellow(4))
    c.slant(22, 33, [6, 8], [2, 4], yellow(5))
    c.clear(7, 50, 12, 5)
    c.rect(10, 25, 6, 2, yellow(1))
    c.slant(31, 12, [12, 14], [7, 19], red(3))
    c.rect(12, 35, 2, 4, white(5))
    c.rect(12, 40, 2, 1, white(5))
    for (const x of [42, 43]) c.line(x + 7, 2, x, 40, wood(x - 38))
    c.stamp(32, 37, 21, 17, (b) => {
      b.slant(3, 14, [0, 21], [2, 19], ramps.blue(3.5))
      b.oval(0, 0, 21, 8, ramps.blue(5))
      b.oval(2, 1, 17, 5, glass(4))
      b.rect(7, 0, 7, 4, cream(4))
    })
  },
})

/** A child's scooter. */
export const scooter = (colour: RampName = 'pink'): Piece => ({
  name: `scooter-${colour}`,
  w: 36,
  h: 34,
  footprint: [4, 28, 4],
  draw(c) {
    for (const x of [2, 25]) {
      c.oval(x, 25, 8, 8, black(3))
      c.rect(x + 3, 28, 2, 2, white(4))
    }
    c.lit(7, 24, 18, 3, ramps[colour], 3.5)
    c.slant(4, 24, [23, 25], [27, 29], ramps[colour](4))
    c.lit(19, 2, 10, 2, black, 4)
  },
})

/** A ball of wool that has rolled away and left its thread on the floor. */
export const wool = (colour: RampName = 'red'): Piece => ({
  name: `wool-${colour}`,
  w: 96,
  h: 30,
  layer: 'floor',
  bare: true,
  draw(c) {
    const r = ramps[colour]
    const along = (t: number): [number, number] => [
      Math.round(4 + t * 0.76 + sin(t / 4) * 7),
      Math.round(15 + cos(t / 4) * (3 + t / 16) + sin(t / 17) * 4),
    ]
    for (let t = 0; t < 96; t++) c.line(...along(t), ...along(t + 1), r(2))
    c.stamp(76, 12, 13, 13, (b) => {
      b.oval(0, 0, 13, 13, r(3.5))
      for (const d of [0, 3, 6]) b.line(2 + d, 2, 2 + d + 3, 9, r(d ? 2 : 5))
    })
  },
})

/** Records and their sleeves, all over the floor. */
export const records = (): Piece => ({
  name: 'records',
  w: 60,
  h: 34,
  layer: 'floor',
  draw(c) {
    c.oval(38, 17, 20, 15, black(2))
    c.oval(42, 20, 12, 9, black(4))
    c.oval(45, 22, 6, 5, red(4))
    for (const [x, y, cover, sun] of [
      [2, 4, ramps.blue, yellow],
      [24, 2, cream, red],
      [16, 15, teal, cream],
    ] as const)
      c.stamp(x, y, 19, 16, (b) => {
        b.lit(0, 0, 19, 16, cover, 3.5)
        b.oval(8, 2, 8, 8, sun(4))
        b.rect(3, 12, 9, 1, cover(1))
      })
  },
})
