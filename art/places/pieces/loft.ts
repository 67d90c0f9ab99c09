// Fittings of an old warehouse, and the toys of those who live in it now.
import { cos, sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { block, foliage } from './parts'

const { wood, woodPale, white, cream, steel, glass, yellow, orange, black, red, navy, teal, pink, purple } = ramps

/** A window of many small panes, with a view of the town's roofs. */
export const factoryWindow = (w: number): Piece => ({
  name: 'factory-window',
  w,
  h: 50,
  layer: 'wall',
  light: true,
  night: true,
  draw(c, night) {
    c.round(2, 1, w - 4, 52, 9, black(3))
    c.round(4, 3, w - 8, 48, 8, (x, y) => {
      if ((x - (w >> 1) + 140) % 14 === 0 || y % 14 === 2) return black(3.5)
      const roof = 22 + Math.floor(chance(Math.floor(x / 11), w, 94) * 16)
      if (y > roof) return x % 4 === 1 && y % 5 === 1 ? yellow(5) : night ? navy(1) : ramps.plasterBlue(2.5)
      const glint = (x + y) % 40 < 7 ? 1 : 0
      return night ? navy(2 + glint / 2) : glass(4 + glint)
    })
    c.lit(1, 45, w - 2, 4, ramps.stone, 4)
  },
})

export const pillar = (): Piece => ({
  name: 'pillar',
  w: 26,
  h: 108,
  footprint: [3, 20, 12],
  draw(c) {
    c.lit(6, 8, 14, 90, teal, 1.5)
    c.rect(10, 12, 6, 84, teal(1))
    for (let y = 16; y < 94; y += 8) for (const x of [8, 17]) c.dot(x, y, teal(4))
    block(c, 1, 1, 24, 7, 5, teal, 2.5)
    c.rect(6, 80, 14, 14, (x, y) => ((x + y) % 8 < 4 ? yellow(4) : black(3)))
    block(c, 2, 94, 22, 6, 7, teal, 2.5)
    c.stamp(7, 40, 10, 12, (b) => {
      b.rect(0, 0, 10, 12, pink(5))
      for (const y of [3, 6, 9]) b.rect(2, y, 7 - (y >> 2), 1, pink(1))
    })
  },
})

/** A neon sign of three musical notes that go out in turn. */
export const neonNotes = (): Piece => ({
  name: 'neon-notes',
  w: 70,
  h: 30,
  frames: 3,
  loop: 480,
  draw(c, frame) {
    c.round(1, 1, 68, 28, 4, black(2))
    for (const [i, r] of [pink, yellow, glass].entries()) {
      const [x, y, tube] = [8 + i * 20, 5 + (i % 2) * 3, r(i === frame ? 1.5 : 5)]
      c.rect(x + 6, y, 2, 14, tube)
      c.slant(y, 4, [x + 6, x + 10], [x + 10, x + 14], tube)
      c.oval(x, y + 11, 8, 6, tube)
    }
  },
})

export const drumKit = (): Piece => ({
  name: 'drum-kit',
  w: 88,
  h: 58,
  footprint: [6, 76, 20],
  spots: [{ does: 'use', x: 44, up: 30, face: 'down', can: ['perform'] }],
  draw(c) {
    for (const [x, y] of [
      [12, 4],
      [75, 9],
    ] as const) {
      c.rect(x, y, 2, 52 - y, steel(4))
      c.slant(50, 6, [x, x + 2], [x - 5, x + 7], steel(3))
      c.oval(x - 10, y, 22, 7, yellow(3.5))
      c.oval(x - 6, y + 1, 9, 3, yellow(5))
    }
    const drum = (x: number, y: number, high: number) =>
      c.stamp(x, y, 19, high, (b) => {
        b.round(0, 3, 19, high - 3, 3, red(3))
        for (const i of [3, 9, 15]) b.rect(i, 8, 1, high - 10, steel(5))
        b.oval(0, 0, 19, 8, cream(4.5))
      })
    drum(12, 29, 16)
    drum(58, 29, 24)
    c.stamp(28, 25, 32, 31, (b) => {
      b.oval(0, 0, 32, 31, red(3))
      b.oval(3, 4, 26, 25, cream(4))
      b.art(11, 9, ['....oooo', '...oooo.', '..oooo..', '.ooooooo', 'ooooooo.', '...ooo..', '..ooo...', '.oo.....'], {
        o: navy(3),
      })
      b.rect(9, 21, 14, 2, red(4))
    })
  },
})

export const amplifier = (): Piece => ({
  name: 'amplifier',
  w: 36,
  h: 44,
  footprint: [1, 34, 14],
  draw(c) {
    block(c, 1, 4, 34, 9, 30, orange)
    c.rect(4, 15, 28, 5, cream(4))
    for (let x = 6; x < 30; x += 5) c.rect(x, 16, 2, 3, x > 24 ? red(4) : black(3))
    c.rect(4, 22, 28, 18, (x, y) => woodPale((x + y) % 2 ? 1.5 : 3))
    c.stamp(22, 1, 6, 8, (b) => b.lit(0, 0, 6, 8, teal, 4))
  },
})

export const pinball = (): Piece => ({
  name: 'pinball',
  w: 44,
  h: 92,
  footprint: [2, 40, 40],
  frames: 4,
  loop: 240,
  spots: [{ does: 'use', x: 22, up: -8, face: 'up', can: ['operate'] }],
  draw(c, frame) {
    for (const x of [3, 37]) c.lit(x, 76, 4, 15, steel, 3.5)
    c.lit(4, 1, 36, 32, purple, 2.5)
    c.rect(7, 4, 30, 19, navy(2))
    c.oval(15, 7, 14, 13, orange(4))
    c.line(11, 17, 33, 9, yellow(5))
    for (let i = 0; i < 6; i++) c.rect(8 + i * 5, 25, 3, 5, (i + frame) % 4 ? red(2) : yellow(5))
    c.slant(33, 36, [4, 40], [1, 43], purple(4))
    c.slant(35, 32, [7, 37], [4, 40], navy(3))
    for (const [i, x] of [11, 26, 18].entries()) c.oval(x, 38 + (i >> 1) * 9, 7, 6, i === frame ? yellow(5) : pink(3))
    c.line(12, 60, 18, 63, white(5))
    c.line(31, 60, 25, 63 - (frame & 1) * 5, white(5))
    c.rect([12, 24, 30, 21][frame]!, [47, 44, 52, 57][frame]!, 2, 2, white(5))
    c.lit(1, 69, 42, 11, purple, 2.5)
    c.rect(17, 72, 10, 5, steel(4))
  },
})

/** Two darts are stuck in the wall beside the board. */
export const dartboard = (): Piece => ({
  name: 'dartboard',
  w: 36,
  h: 30,
  layer: 'wall',
  draw(c) {
    const quarters = (a: number, b: number) => (x: number, y: number) =>
      (x < 14 !== y < 14) === Math.abs(x - 13.5) > Math.abs(y - 13.5) ? a : b
    c.oval(1, 1, 26, 26, black(3))
    c.oval(3, 3, 22, 22, quarters(red(4), ramps.green(4)))
    c.oval(5, 5, 18, 18, quarters(black(3), cream(4)))
    c.oval(12, 12, 4, 4, red(4))
    for (const y of [8, 21]) c.art(29, y, ['...yy', '..syy', '.s...'], { y: yellow(5), s: steel(5) })
  },
})

/** The train runs round a village and through a tunnel. */
export const modelRailway = (): Piece => ({
  name: 'model-railway',
  w: 140,
  h: 76,
  footprint: [2, 136, 46],
  frames: 12,
  loop: 280,
  spots: [36, 104].map((x) => ({ does: 'use', x, up: 64, face: 'down', can: ['operate'] })),
  draw(c, frame) {
    const on = (turn: number): [number, number] => [
      Math.round(70 + cos(turn * 2 * Math.PI) * 57),
      Math.round(31 + sin(turn * 2 * Math.PI) * 18),
    ]
    for (const x of [8, 124]) c.slant(58, 17, [x + 2, x + 6], [x - 2, x + 10], woodPale(2.5))
    block(c, 1, 6, 138, 50, 6, woodPale)
    c.rect(3, 8, 134, 46, (x, y) => ramps.hedge(chance(x >> 1, y, 95) < 0.1 ? 4.5 : 3.5))
    c.oval(10, 10, 121, 43, ramps.stone(2))
    c.oval(16, 16, 109, 31, ramps.hedge(3.5))
    for (let n = 0; n < 60; n++) c.rect(on(n / 60)[0] - 1, on(n / 60)[1] - 1, 2, 2, cream(3))
    c.oval(74, 29, 30, 12, ramps.water(4))
    for (const [i, x] of [34, 47, 60].entries())
      c.stamp(x, 25 + (i % 2) * 5, 9, 10, (b) => {
        b.rect(1, 4, 7, 6, cream(4.5))
        b.slant(0, 5, [3, 6], [0, 9], red(3.5))
        b.rect(4, 7, 2, 3, navy(3))
      })
    for (const x of [24, 82, 106]) c.stamp(x, x === 82 ? 18 : 24, 9, 9, (b) => foliage(b, 0, 0, 9, 9, ramps.leaf, 3, x))
    for (const [car, r] of [red, yellow, ramps.blue].entries()) {
      const [x, y] = on(frame / 12 - car / 28)
      c.stamp(x - 4, y - 5, 9, 7, (b) => {
        b.lit(0, 0, 9, 7, r, 3.5)
        b.rect(2, 2, 5, 2, car ? white(5) : black(3))
      })
    }
    c.stamp(102, 2, 34, 22, (b) => {
      b.slant(0, 22, [16, 19], [0, 34], (x, y) => (y < 6 + (x % 3) ? white(5) : ramps.stone(x < 17 ? 4 : 2.5)))
      b.round(7, 14, 9, 12, 4, black(1))
    })
  },
})

export const hammock = (): Piece => ({
  name: 'hammock',
  w: 120,
  h: 58,
  footprint: [14, 92, 14],
  sort: 20,
  spots: [{ does: 'sit', x: 56, up: 16, face: 'right', lounging: true, can: ['rest', 'read'] }],
  draw(c) {
    c.slant(3, 50, [1, 5], [18, 23], wood(4))
    c.slant(3, 50, [115, 119], [97, 102], wood(3))
    block(c, 14, 50, 92, 3, 4, wood)
    const stripes = [red, yellow, cream, teal, orange]
    for (let x = 5; x < 115; x++) {
      const sag = 1 - ((x - 59.5) / 55) ** 2
      const [top, deep] = [Math.round(6 + sag * 18), Math.max(1, Math.round(sag * 20))]
      for (let j = 0; j < deep; j++) c.dot(x, top + j, stripes[Math.floor((j * 5) / deep)]!(j > deep * 0.6 ? 3 : 4))
      if (x % 4 === 0 && sag > 0.5) c.rect(x, top + deep, 1, 3, cream(4))
    }
  },
})

/** A lava lamp on a fruit crate. */
export const lavaLamp = (wax: RampName): Piece => ({
  name: `lava-lamp-${wax}`,
  w: 28,
  h: 50,
  footprint: [1, 26, 14],
  frames: 4,
  loop: 700,
  draw(c, frame) {
    block(c, 1, 23, 26, 10, 16, woodPale)
    for (const y of [38, 43]) c.rect(2, y, 24, 1, woodPale(1))
    c.stamp(9, 2, 10, 27, (b) => {
      b.slant(0, 20, [3, 7], [0, 10], purple(2))
      b.oval(3, 13 - frame * 3, 4, 5, ramps[wax](5))
      b.oval(2, 16, 7, 4, ramps[wax](4))
      b.rect(3, 0, 4, 3, steel(5))
      b.slant(20, 7, [2, 8], [0, 10], steel(4))
    })
  },
})

export const telescope = (): Piece => ({
  name: 'telescope',
  w: 44,
  h: 62,
  footprint: [8, 26, 10],
  shadow: 'round',
  draw(c) {
    for (const x of [8, 20, 32]) c.slant(26, 35, [20, 22], [x, x + 3], wood(x > 20 ? 2.5 : 4))
    for (let i = 0; i < 36; i++) {
      const [thick, r] = i < 5 ? [11, yellow] : i < 26 ? [9, white] : [5, yellow]
      const y = 7 + Math.round(i * 0.55) - (thick >> 1)
      c.rect(3 + i, y, 1, thick, r(2.5))
      c.rect(3 + i, y, 1, thick - 3, r(4.5))
    }
    c.oval(18, 21, 7, 7, black(4))
  },
})

export const surfboard = (): Piece => ({
  name: 'surfboard',
  w: 24,
  h: 80,
  footprint: [3, 18, 8],
  draw(c) {
    c.oval(1, 1, 22, 88, (x, y) =>
      y > 78 ? 0 : (y > 30 && y < 44 ? (y % 7 < 4 ? orange : cream) : teal)(x > 16 ? 3 : 4.5),
    )
    c.rect(11, 4, 1, 74, cream(4))
  },
})

export const skateboard = (): Piece => ({
  name: 'skateboard',
  w: 42,
  h: 16,
  draw(c) {
    for (const x of [7, 30]) c.oval(x, 9, 6, 6, yellow(4.5))
    c.round(1, 2, 40, 9, 4, red(3.5))
    c.round(2, 1, 38, 8, 4, black(4))
    c.rect(18, 1, 5, 8, teal(4))
  },
})
