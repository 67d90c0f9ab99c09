// The furniture of an outdoor bar: strings of lamps, a fire, seats and fences.
import type { Canvas, Material } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, shade, type RampName } from '../../tools/palette'
import { boards } from '../materials'
import type { Piece } from '../place'
import { fireflyJar } from './cocktails'
import { block, cushion, foliage, grain, mirrored } from './parts'
import { flames, turned } from './shop-parts'
import { velvet } from './stage'

const { wood, woodPale, woodDark, yellow, black, white, cream, red, stone, leaf, teal, steel } = ramps

/** Ground that is lighter round its lamps, in two steps. */
export const lampLit =
  (ground: Material, pools: [x: number, y: number, reach: number][]): Material =>
  (x, y) => {
    let least = 1
    for (const [px, py, reach] of pools) least = Math.min(least, ((x - px) ** 2 + 4 * (y - py) ** 2) / reach ** 2)
    return shade(ground(x, y), least < 0.45 ? 1 : least < 1 ? 0.5 : 0)
  }

function paperLantern(c: Canvas, x: number, y: number, colour: RampName): void {
  const r = ramps[colour]
  c.stamp(x, y, 12, 14, (b) => {
    b.oval(0, 1, 12, 12, (_, j) => r(j % 3 ? 4.5 : 3.5))
    b.oval(2, 3, 8, 8, yellow(5))
    for (const j of [0, 12]) b.rect(4, j, 4, 2, woodDark(3))
  })
}

/** Bulbs and paper lanterns on a wire, high above the heads. */
export const festoon = (w: number): Piece => ({
  name: `festoon-${w}`,
  w,
  h: 38,
  sort: -80,
  frames: 2,
  loop: 640,
  lit: true,
  bare: true,
  draw(c, frame) {
    const sag = (x: number) => Math.round((72 * x * (w - x)) / (w * w))
    for (let x = 0; x < w; x++) c.dot(x, sag(x), black(1))
    for (let x = 12, i = 0; x < w - 10; x += 17, i++)
      if (i % 3 === 1) paperLantern(c, x - 5 + ((i + frame) % 2), sag(x) + 2, i % 2 ? 'orange' : 'pink')
      else c.stamp(x, sag(x) + 2, 4, 5, (b) => b.round(0, 0, 4, 5, 1, yellow((i + frame) % 2 ? 5 : 4)))
  },
})

/** A pole for a string of lamps, set in a tub of flowers. */
export const festoonPole = (): Piece => ({
  name: 'festoon-pole',
  w: 30,
  h: 104,
  footprint: [4, 22, 10],
  glow: 110,
  shadow: 'round',
  draw(c) {
    c.lit(13, 3, 4, 84, wood, 3)
    c.round(12, 1, 6, 5, 2, yellow(4))
    c.slant(87, 16, [3, 27], [5, 25], turned(teal, 3, 24, 2.5))
    c.rect(4, 96, 22, 1, yellow(3))
    foliage(c, 2, 72, 26, 19, leaf, 4, 2)
    for (const [x, y] of [
      [6, 80],
      [13, 76],
      [20, 81],
      [12, 84],
    ] as const)
      c.art(x, y, ['.o.', 'oyo', '.o.'], { o: ramps.pink(5), y: yellow(5) })
  },
})

/** A fire in a ring of stones, with a marshmallow on a stick. */
export const firePit = (): Piece => ({
  name: 'fire-pit',
  w: 64,
  h: 60,
  footprint: [4, 56, 24],
  shadow: 'none',
  frames: 4,
  loop: 160,
  glow: 220,
  lit: true,
  draw(c, frame) {
    const stones = (from: number) => {
      for (let i = from; i < from + 6; i++) {
        const angle = ((i + 0.5) * Math.PI) / 6
        c.stamp(26 + Math.round(cos(angle) * 24), 39 + Math.round(sin(angle) * 11), 12, 9, (b) => {
          b.round(0, 0, 12, 9, 3, stone(2))
          b.round(0, 0, 11, 6, 3, stone(3.5 + (i % 2)))
        })
      }
    }
    c.oval(6, 32, 52, 24, red(1))
    stones(6)
    c.slant(38, 10, [38, 46], [16, 24], woodDark(4))
    c.slant(38, 10, [18, 26], [40, 48], woodDark(3))
    flames(c, 22, 46, 4, 36, frame)
    stones(0)
    c.rect(24 + frame * 4, 12 - frame * 3, 1, 2, yellow(5))
    c.line(61, 44, 48, 24, woodPale(4))
    c.lit(45, 20, 5, 5, cream, 4)
  },
})

/** Half a trunk, seen along its length, with a blanket. It seats two people, one behind the other. */
export const logSeat = (face: 'left' | 'right'): Piece => ({
  name: `log-seat-${face}`,
  w: 30,
  h: 72,
  footprint: [2, 26, 58],
  sort: 60,
  spots: [42, 12].map((up) => ({ does: 'sit', x: 15, up, face })),
  draw(c) {
    c.round(2, 2, 26, 62, 6, turned(wood, 2, 26, 2))
    c.round(5, 2, 20, 52, 3, woodPale(4))
    for (const x of [9, 15, 20]) c.shift(x, 5 + x, 1, 28, -1)
    c.stamp(2, face === 'left' ? 12 : 30, 26, 16, (b) =>
      b.rect(0, 0, 26, 16, (x, y) => (face === 'left' ? teal : red)(2 + (x % 8 < 3 ? 1 : 0) + (y % 8 < 3 ? 1 : 0))),
    )
    for (const [inset, colour] of [wood(1.5), woodPale(4), woodPale(2.5), woodPale(4), woodPale(2)].entries())
      c.oval(2 + inset * 2, 51 + inset * 2, 26 - inset * 4, 20 - inset * 4, colour)
  },
})

/** A dartboard on a post; one dart has missed it. */
export const darts = (): Piece => ({
  name: 'darts',
  w: 46,
  h: 76,
  footprint: [4, 38, 8],
  glow: 130,
  spots: [{ does: 'use', x: 23, up: -40, face: 'up', can: ['operate'] }],
  draw(c) {
    for (const x of [6, 36]) c.lit(x, 40, 4, 35, wood, 2.5)
    c.rect(2, 5, 42, 46, boards(woodPale, 3, 7))
    c.lit(1, 2, 44, 4, woodDark, 4)
    const wedges =
      (even: number, odd: number): Material =>
      (x, y) => {
        const [across, down] = [Math.abs(x - 22.5), Math.abs(y - 26.5)]
        return Math.floor((across / (across + down)) * 3 + 0.5) % 2 ? odd : even
      }
    c.oval(6, 10, 34, 34, black(2))
    c.oval(9, 13, 28, 28, wedges(red(3.5), ramps.green(3)))
    c.oval(11, 15, 24, 24, wedges(black(3), cream(4)))
    c.oval(20, 24, 6, 6, red(3.5))
    for (const [x, y] of [
      [26, 19],
      [36, 56],
    ] as const)
      c.art(x, y, ['...yy', '...yy', '..s..', '.s...', 's....'], { y: yellow(5), s: white(5) })
  },
})

/** A bench on ropes under a roof of vines. */
export const porchSwing = (): Piece => ({
  name: 'porch-swing',
  w: 128,
  h: 104,
  footprint: [4, 120, 20],
  glow: 120,
  parts: [[fireflyJar, 58, 62]],
  sort: 22,
  spots: [
    { does: 'sit', x: 44, up: 16, face: 'right' },
    { does: 'sit', x: 84, up: 16, face: 'left' },
  ],
  draw(c) {
    for (const flip of [false, true])
      mirrored(c, flip, (d) => {
        d.slant(14, 89, [11, 16], [3, 8], wood(3.5))
        d.slant(14, 78, [12, 16], [16, 20], wood(2))
        d.rect(27, 16, 1, 62, cream(3))
      })
    c.rect(26, 52, 76, 24, boards(woodPale, 3, 6))
    c.lit(25, 50, 78, 4, woodPale, 4)
    block(c, 25, 76, 78, 10, 4, woodPale)
    cushion(c, 28, 73, 72, 13, teal)
    for (const [x, r] of [
      [30, velvet],
      [80, yellow],
    ] as const)
      c.stamp(x, 60, 18, 16, (b) => cushion(b, 0, 0, 18, 16, r))
    c.lit(4, 13, 120, 6, wood, 3.5)
    for (const x of [2, 30, 60, 90]) foliage(c, x, 2 + (x % 4), 36, 22, leaf, 4, x)
    for (let x = 10; x < 120; x += 13)
      c.slant(16 + (x % 5), 10 + (x % 4), [x, x + 5], [x + 2, x + 3], (i, j) => ramps.purple((i + j) % 3 ? 5 : 3.5))
  },
})

/** The front edge of a wooden deck: a beam, with shade under it. */
export const deckEdge = (w: number): Piece => ({
  name: 'deck-edge',
  w,
  h: 12,
  layer: 'floor',
  draw(c) {
    block(c, 1, 1, w - 2, 4, 6, wood, 3)
    for (let x = 12; x < w; x += 48) c.rect(x, 7, 2, 2, steel(3))
  },
})

export const ropeRail = (w: number): Piece => ({
  name: `rope-rail-${w}`,
  w,
  h: 32,
  footprint: [1, w - 2, 10],
  shadow: 'none',
  draw(c) {
    const span = (w - 10) / Math.round(w / 56)
    for (let x = 4; x < w - 4; x++)
      c.rect(x, 8 + Math.round(Math.abs(sin(((x - 5) / span) * Math.PI)) * 7), 1, 2, ramps.sand(x % 3 ? 4 : 2))
    for (let x = 1; x < w - 8; x += span) {
      block(c, Math.round(x), 1, 8, 4, 26, wood)
      c.rect(Math.round(x), 8, 8, 3, ramps.sand(3))
    }
  },
})

export const lanternPost = (side: 'left' | 'right'): Piece => ({
  name: `lantern-post-${side}`,
  w: 36,
  h: 78,
  footprint: [side === 'left' ? 3 : 21, 12, 8],
  shadow: 'round',
  frames: 2,
  loop: 520,
  glow: 130,
  lit: true,
  draw: (c, frame) =>
    mirrored(c, side === 'right', (d) => {
      d.lit(6, 2, 6, 75, woodDark, 4)
      d.lit(3, 6, 28, 4, woodDark, 4)
      d.slant(10, 9, [18, 21], [11, 14], woodDark(3))
      d.rect(26, 10, 1, 5, black(3))
      paperLantern(d, 20 + frame, 15, 'orange')
      foliage(d, 2, 58, 18, 18, leaf, 4, 3)
    }),
})

/** Firewood, with an axe in the chopping block. */
export const firewood = (): Piece => ({
  name: 'firewood',
  w: 50,
  h: 40,
  footprint: [2, 46, 14],
  draw(c) {
    block(c, 6, 4, 38, 14, 16, wood, 2.5)
    grain(c, 6, 4, 38, 12)
    for (const [j, count] of [3, 4].entries())
      for (let i = 0; i < count; i++)
        c.stamp(8 - j * 6 + i * 12, 16 + j * 11, 11, 11, (b) => {
          b.oval(0, 0, 11, 11, woodPale(4))
          b.oval(3, 3, 5, 5, woodPale(2.5))
        })
    c.line(30, 9, 42, 2, woodPale(5))
    c.lit(26, 5, 6, 7, steel, 4)
  },
})

/** Shoes that somebody kicked off to dance. */
export const dancingShoes = (): Piece => ({
  name: 'dancing-shoes',
  w: 28,
  h: 14,
  layer: 'floor',
  draw(c) {
    const shoe = ['lm........', 'mmp.......', 'mmmpp.....', 'd.mmmppll.', 'd..mmmmmmm', 'd...dddddd']
    for (const i of [0, 1]) c.art(2 + i * 13, 2 + i * 4, shoe, { l: red(5), m: red(3.5), d: red(2), p: cream(3) })
  },
})
