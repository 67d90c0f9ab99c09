// A stage and its lamps. The scene draws the beams, and takes their colours from the lamps' lenses.
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { makeRamp, ramps } from '../../tools/palette'
import { chance, planks } from '../materials'
import type { Piece } from '../place'
import { block, folds, mirrored } from './parts'

const { black, steel, wood, woodPale, woodDark, yellow, navy, cream, white, red, teal } = ramps

export const velvet = makeRamp(['#2e0d2c', '#4d1640', '#6f2152', '#932f62', '#b24672', '#cf6a87'])

/** People climb the stage by the steps in the middle of its front. */
export const stageDeck = (): Piece => ({
  name: 'stage-deck',
  w: 256,
  h: 96,
  named: true,
  sort: 96,
  glow: 170,
  spots: [68, 128, 188].map((x, i) => ({
    does: 'use',
    x,
    up: i === 1 ? 30 : 36,
    face: 'down',
    can: ['perform'],
    exactName: `stage_${i}`,
  })),
  draw(c) {
    c.rect(1, 1, 254, 80, planks(woodPale, 64, 8))
    c.shift(1, 1, 254, 14, -1)
    c.shift(1, 15, 254, 4, -0.5)
    c.stamp(46, 36, 164, 36, (b) => {
      b.lit(0, 0, 164, 36, velvet, 2.5)
      b.rect(4, 3, 156, 30, yellow(3))
      b.rect(5, 4, 154, 28, (x, y) => (Math.abs((x % 12) - 6) + Math.abs((y % 12) - 6) === 3 ? velvet(4.5) : velvet(3)))
    })
    for (let x = 18; x < 50; x++) c.dot(x, 52 + Math.round(sin(x / 4) * 4), black(2))
    c.lit(1, 79, 254, 3, woodPale, 4)
    c.rect(1, 82, 254, 13, velvet(2.5))
    folds(c, 1, 82, 254, 13, 7)
    c.rect(1, 82, 254, 1, yellow(3))
    for (const x of [14, 42, 70, 176, 204, 232])
      c.stamp(x, 73, 10, 7, (b) => {
        b.oval(1, 0, 8, 6, cream(5))
        b.slant(3, 4, [0, 10], [2, 8], yellow(3))
      })
    for (const y of [80, 87]) c.stamp(104, y, 48, 8, (b) => block(b, 0, 0, 48, 4, 4, woodPale))
  },
})

/** The bar's emblem: a neon firefly whose tail glows in three steps. */
function neonFirefly(c: Canvas, x: number, y: number, glow: number): void {
  const halo = 40 + glow * 4
  c.oval(x - (halo >> 1), y + 14 - (halo >> 1), halo, halo, navy(3))
  c.oval(x - 15, y - 1, 30, 30, teal(1 + glow / 2))
  c.oval(x - 9, y + 2, 18, 23, yellow(4 + glow / 2))
  c.oval(x - 5, y + 9, 10, 13, cream(glow ? 5 : 3))
  for (const side of [-1, 1]) {
    for (const [inset, colour] of [
      [0, ramps.glass(5)],
      [2, teal(2)],
    ] as const)
      for (let i = 0; i < 6; i++) {
        const d = 8 + (i < 4 ? i * 2 : 6) - 2 * inset
        c.oval(x + side * (8 + i * 4) - (d >> 1), y - 3 + i * 2 - (d >> 1), d, d, colour)
      }
    c.line(x + side * 2, y - 17, x + side * 8, y - 24, ramps.pink(5))
    c.rect(x + side * 9 - 1, y - 26, 3, 3, yellow(5))
  }
  c.round(x - 6, y - 9, 12, 16, 4, ramps.pink(4))
  c.rect(x - 6, y + 1, 12, 1, ramps.pink(2))
  c.oval(x - 6, y - 18, 12, 11, ramps.pink(5))
  for (const dx of [-3, 1]) c.rect(x + dx, y - 14, 2, 2, navy(1))
}

/** The stage's back wall: a painted night sky between velvet curtains, under a row of bulbs. */
export const proscenium = (): Piece => ({
  name: 'proscenium',
  w: 272,
  h: 144,
  frames: 4,
  loop: 420,
  lit: true,
  draw(c, frame) {
    c.rect(8, 30, 256, 113, navy(2))
    for (let i = 0; i < 46; i++) {
      const [x, y] = [40 + Math.floor(chance(i, 1) * 190), 44 + Math.floor(chance(i, 2) * 78)]
      if (i % 5) c.dot(x, y, navy(5))
      else c.art(x, y, (i + frame) % 4 ? ['.o.', 'ooo', '.o.'] : ['', '.o.'], { o: yellow(5) })
    }
    for (let x = 8; x < 264; x += 13) c.slant(116 + (x % 3) * 4, 27 - (x % 3) * 4, [x + 6, x + 7], [x, x + 14], navy(1))
    neonFirefly(c, 136, 84, [0, 1, 2, 1][frame]!)
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        for (let y = 30; y < 143; y++) {
          const w = y < 104 ? 62 - Math.round((y - 30) ** 2 / 150) : 26 + ((y - 104) >> 2)
          d.rect(6, y, w, 1, (x) => velvet([3, 4, 3.5, 3, 2, 1.5][Math.floor(((x - 6) / w) * 30) % 6]!))
          d.dot(6 + w, y, velvet(0))
        }
        d.lit(6, 102, 28, 4, yellow, 2)
        d.slant(106, 12, [30, 32], [28, 35], yellow(3.5))
        d.lit(1, 26, 8, 117, woodDark, 4)
      })
    for (let x = 8; x < 260; x += 32) {
      c.oval(x, 22, 32, 26, yellow(3.5))
      c.oval(x, 20, 32, 26, velvet(2.5))
      c.oval(x + 4, 20, 24, 21, velvet(3.5))
      c.oval(x + 8, 20, 16, 17, velvet(2.5))
    }
    const rise = (x: number) => 18 - Math.round(sin((x / 272) * Math.PI) * 16)
    for (let x = 1; x < 271; x++) {
      c.rect(x, rise(x), 1, 33 - rise(x), teal(x % 12 ? 2 : 1.5))
      c.rect(x, rise(x), 1, 2, yellow(4))
      c.rect(x, 31, 1, 2, yellow(2.5))
    }
    for (let i = 0, x = 8; x < 264; i++, x += 12)
      c.stamp(x + 1, rise(x) + 5, 4, 4, (b) => b.round(0, 0, 4, 4, 1, (i + frame) % 4 ? yellow(4.5) : white(5)))
  },
})

/** A lamp on a lattice mast. */
export const stageLamp = (side: 'left' | 'right'): Piece => ({
  name: `stage-lamp-${side}`,
  w: 31,
  h: 168,
  lit: true,
  named: true,
  footprint: [side === 'left' ? 1 : 13, 17, 10],
  draw: (c) =>
    mirrored(c, side === 'right', (d) => {
      const lens = side === 'left' ? yellow : ramps.pink
      for (let y = 22; y < 156; y += 12) {
        d.line(5, y, 12, y + 6, steel(4))
        d.line(12, y + 6, 5, y + 12, steel(3))
      }
      for (const x of [3, 12]) d.lit(x, 16, 2, 146, steel, 3.5)
      block(d, 1, 158, 17, 4, 5, black)
      d.round(2, 3, 22, 18, 4, black(3))
      d.rect(5, 4, 14, 2, black(5))
      for (const x of [6, 9, 12]) d.rect(x, 9, 1, 8, black(1))
      d.oval(16, 2, 14, 21, steel(3))
      d.oval(18, 4, 11, 17, lens(4))
      d.oval(20, 8, 5, 9, lens(5))
    }),
})

/** Two loudspeakers, one on the other, whose cones vibrate. */
export const speakers = (): Piece => ({
  name: 'speakers',
  w: 34,
  h: 62,
  footprint: [1, 32, 16],
  frames: 2,
  loop: 260,
  draw(c, frame) {
    for (const [x, y, w, h] of [
      [1, 24, 32, 37],
      [5, 2, 24, 27],
    ] as const)
      c.stamp(x, y, w, h, (b) => {
        block(b, 0, 0, w, 6, h - 6, black)
        const [d, top] = [w - 8, h - w + 6]
        b.oval(4, top, d, d, steel(2))
        b.oval(5, top + 1, d - 2, d - 2, black(1))
        b.oval((w >> 1) - 3 - frame, top + (d >> 1) - 3 - frame, 6 + 2 * frame, 6 + 2 * frame, black(5))
      })
    c.rect(4, 56, 4, 3, yellow(4))
  },
})

export const doubleBass = (): Piece => ({
  name: 'double-bass',
  w: 32,
  h: 70,
  footprint: [4, 24, 8],
  draw(c) {
    c.rect(15, 64, 2, 5, steel(4))
    for (const [inset, tone] of [
      [0, 1.5],
      [1, 3],
    ] as const) {
      c.oval(2 + inset, 40 + inset, 28 - 2 * inset, 26 - 2 * inset, ramps.orange(tone))
      c.oval(5 + inset, 23 + inset, 22 - 2 * inset, 21 - inset, ramps.orange(tone))
    }
    c.rect(8, 28, 2, 7, ramps.orange(5))
    c.rect(5, 48, 2, 9, ramps.orange(5))
    for (const x of [9, 21]) c.art(x, 44, ['.o', 'o.', 'o.', '.o', '.o', 'o.'], { o: woodDark(0) })
    c.rect(14, 6, 4, 38, black(2))
    c.round(13, 1, 6, 8, 2, wood(3))
    c.slant(53, 10, [13, 19], [15, 17], black(2))
    c.rect(15, 8, 1, 46, cream(3))
    c.rect(12, 49, 8, 2, woodPale(5))
  },
})

/** An amplifier with a list of songs taped to it and a glass of beer on top. */
export const amplifier = (): Piece => ({
  name: 'amplifier',
  w: 36,
  h: 40,
  footprint: [1, 34, 12],
  draw(c) {
    block(c, 1, 9, 34, 7, 23, red, 3.5)
    c.rect(4, 18, 28, 4, cream(4))
    for (let x = 6; x < 30; x += 5) c.rect(x, 19, 2, 2, black(2))
    c.rect(4, 23, 28, 13, (x, y) => ramps.sand((x + y) % 2 ? 1 : 2.5))
    c.rect(22, 25, 8, 10, (_, y) => white(y % 2 ? 4 : 2))
    c.stamp(7, 3, 6, 10, (b) => {
      b.lit(0, 0, 6, 10, yellow, 3.5)
      b.rect(0, 0, 6, 3, white(5))
    })
  },
})

export const tipHat = (): Piece => ({
  name: 'tip-hat',
  w: 24,
  h: 20,
  draw(c) {
    c.round(5, 6, 14, 13, 2, black(3))
    c.rect(5, 11, 14, 2, red(3))
    c.oval(1, 1, 22, 9, black(4.5))
    c.oval(6, 3, 12, 5, black(0))
    c.art(8, 3, ['.gg..yy.', 'yggyyoyy', 'oyyoyyo.'], { y: yellow(5), o: yellow(3), g: ramps.green(4) })
  },
})

/** Rays painted on the boards, worn thin by dancing. */
export const danceFloor = (): Piece => ({
  name: 'dance-floor',
  w: 204,
  h: 104,
  layer: 'floor',
  glow: 200,
  draw(c) {
    c.oval(1, 1, 202, 102, yellow(3))
    c.oval(3, 3, 198, 98, teal(1.5))
    c.oval(11, 8, 182, 88, (x, y) => {
      const [across, down] = [Math.abs(x - 101.5), Math.abs(y - 51.5) * 2]
      const ray = Math.floor((across / (across + down)) * 4 + 0.5) % 2
      return woodPale((ray ? 3.5 : 2) - (y % 8 === 7 ? 0.5 : 0))
    })
    for (let i = 0; i < 24; i++)
      c.rect(
        101 + Math.round(cos((i * Math.PI) / 12) * 95),
        51 + Math.round(sin((i * Math.PI) / 12) * 46),
        3,
        2,
        yellow(5),
      )
    c.oval(72, 35, 60, 34, yellow(4))
    c.oval(75, 37, 54, 30, teal(1.5))
    c.oval(89, 42, 26, 20, yellow(4.5))
    c.oval(97, 41, 22, 16, teal(1.5))
    for (let i = 0; i < 40; i++)
      c.shift(30 + Math.floor(chance(i, 3) * 140), 18 + Math.floor(chance(i, 4) * 68), 5, 1, 1)
  },
})
