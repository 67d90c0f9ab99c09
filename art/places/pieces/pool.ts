// Swimming pools, and what floats in them.
import { Canvas, type Material } from '../../tools/canvas'
import { cos, hypot, sin } from '../../tools/maths'
import { makeRamp, ramps, shade, type RampName } from '../../tools/palette'
import { chance, tiles } from '../materials'
import type { Piece } from '../place'
import { beam, pairs, shape, underfoot } from './outdoor-parts'
import { block } from './parts'

const { white, steel, red, blue, yellow, pink, orange, black } = ramps

export const aqua = makeRamp(['#1c5f8c', '#2379a8', '#2c97c2', '#41b4d4', '#74d0e0', '#b9edee'])

const NET = { w: 120, h: 80, cell: 20 }
const WAVES = 4

/** The net of sunlight on a pool's floor, as a repeating tile. The lines run halfway between moving points. */
function netOfLight(frame: number): Canvas {
  const { w, h, cell } = NET
  const [across, down] = [w / cell, h / cell]
  const knots = Array.from({ length: (across + 2) * (down + 2) }, (_, n) => {
    const [i, j] = [(n % (across + 2)) - 1, Math.floor(n / (across + 2)) - 1]
    const own = (salt: number) => chance((i + across) % across, (j + down) % down, salt)
    const turn = (own(141) + frame / WAVES) * 2 * Math.PI
    return { x: (i + own(142) * 0.7) * cell + cos(turn) * 2, y: (j + own(143) * 0.7) * cell + sin(turn) * 2 }
  })
  const net = new Canvas(w, h)
  net.rect(0, 0, w, h, (x, y) => {
    let [nearest, second] = [Infinity, Infinity]
    for (const knot of knots) {
      const far = hypot(x - knot.x, y - knot.y)
      second = Math.min(second, Math.max(far, nearest))
      nearest = Math.min(nearest, far)
    }
    return second - nearest < 1.5 ? aqua(5) : 0
  })
  return net
}

function sunlit(c: Canvas, frame: number): void {
  const net = netOfLight(frame)
  c.rect(0, 0, c.w, c.h, (x, y) => (net.get((x >> 1) % NET.w, y % NET.h) ? shade(c.get(x, y), 0.5) : 0))
}

const mosaic: Material = (x, y) => aqua(x % 6 === 5 || y % 5 === 4 ? 1.5 : 2.5)

/** The tiled edge round a pool. */
export const coping = (w: number, h: number, r = 5): Piece => ({
  name: 'coping',
  w,
  h,
  layer: 'floor',
  footprint: [2, w - 4, h - 4],
  draw(c) {
    c.round(1, 1, w - 2, h - 2, r, tiles(blue, 5, white))
    c.round(6, 6, w - 12, h - 12, Math.max(2, r - 5), tiles(white, 14))
  },
})

/** A swimming pool. `lanes` holds the x of the line on each lane's floor; ropes float between the lanes. */
export const laneWater = (w: number, h: number, lanes: number[]): Piece =>
  underfoot({
    name: 'lane-water',
    w,
    h,
    frames: WAVES,
    loop: 360,
    bare: true,
    draw(c, frame) {
      const sway = (y: number) => Math.round(sin(y / 9 + (frame * Math.PI) / 2) * 0.8)
      c.rect(0, 0, w, h, (x, y) => aqua(3.5 - Math.floor(((y >> 4) + ((x >> 4) % 2)) / 8) / 2))
      for (const x of lanes)
        for (let y = 44; y < h - 30; y++) {
          const half = y < 50 || y > h - 37 ? 14 : 3
          c.shift(x - half + sway(y), y, 2 * half, 1, -1.5)
        }
      c.rect(0, 0, w, 11, mosaic)
      c.shift(0, 11, w, 6, -0.5)
      c.shift(0, 11, 7, h, -0.5)
      sunlit(c, frame)
      c.rect(0, 0, w, 2, aqua(0))
      c.rect(0, 0, 1, h, aqua(0.5))
      for (const [i, lane] of lanes.slice(1).entries()) {
        const x = (lane + lanes[i]!) >> 1
        c.shift(x + 6, 12, 3, h - 12, -0.5)
        for (let y = 3; y < h - 4; y += 6) {
          const r = y < 50 || y > h - 50 ? red : Math.floor(y / 24) % 2 ? white : yellow
          c.round(x - 3 + sway(y / 4), y + 1, 7, 6, 2, aqua(0.5))
          c.lit(x - 2 + sway(y / 4), y, 5, 5, r, 3.5)
        }
      }
    },
  })

/** A shallow pool with steps in the middle and fish on its tiles. */
export const shallowWater = (w: number, h: number, r: number): Piece =>
  underfoot({
    name: 'shallow-water',
    w,
    h,
    frames: WAVES,
    loop: 360,
    bare: true,
    draw(c, frame) {
      c.round(0, 0, w, h, r, aqua(0.5))
      c.round(1, 1, w - 2, h - 1, r, mosaic)
      c.round(1, 7, w - 2, h - 7, r, (x, y) => aqua(x % 12 && y % 12 ? 4 : 3.5))
      for (const step of [2, 1, 0]) {
        c.round(w / 2 - 24 - step * 8, -10, 48 + step * 16, 22 + step * 8, 10, aqua(3))
        c.round(w / 2 - 24 - step * 8, -10, 48 + step * 16, 20 + step * 8, 10, step ? aqua(5.5 - step / 2) : white(3))
      }
      sunlit(c, frame)
      for (const [i, [x, y]] of pairs(24, 84, 140, 90, 84, 148).entries()) {
        const colour = [orange, yellow, pink][i]!(5)
        c.oval(x, y, 16, 9, colour)
        shape(c, colour, x + 13, y + 4, x + 22, y - 1, x + 22, y + 10)
        c.rect(x + 3, y + 3, 2, 2, aqua(1))
      }
    },
  })

/** A toadstool with water running off its cap. */
export const rainToadstool = (): Piece => ({
  name: 'rain-toadstool',
  w: 64,
  h: 80,
  frames: 3,
  loop: 140,
  bare: true,
  draw(c, frame) {
    c.stamp(27, 20, 10, 50, (b) => b.lit(0, 0, 10, 50, white, 3))
    for (let x = 5; x < 60; x += 6) {
      const down = Math.round(sin(((x - 4) / 56) * Math.PI) * 9)
      c.rect(x, 22, 1, 44 + down, (_, y) => ((y + x - frame * 3 + 9) % 9 < 5 ? white(5) : 0))
      c.oval(x - 3, 65 + down, 6 + ((x + frame) % 3), 4, white(4))
    }
    c.stamp(3, 1, 58, 28, (b) => {
      b.oval(0, 12, 58, 16, red(2))
      b.round(0, 0, 58, 25, 12, red(3.5))
      b.rect(14, 2, 18, 2, red(5))
      for (const [x, y] of pairs(6, 10, 20, 14, 28, 4, 38, 15, 45, 7)) b.oval(x, y, 9, 6, white(4))
    })
  },
})

const bobbing = (name: string, w: number, h: number, paint: (c: Canvas) => void): Piece => ({
  name,
  w: w + 6,
  h: h + 6,
  frames: 2,
  loop: 700 + w * 4,
  bare: true,
  draw(c, frame) {
    c.oval(frame, h - 6, w + 6 - 2 * frame, 11, aqua(5))
    c.stamp(3, 1 + frame, w, h, paint)
  },
})

export const flamingo = (): Piece =>
  bobbing('flamingo', 42, 42, (c) => {
    shape(c, pink(4), 32, 28, 42, 19, 40, 33)
    c.oval(4, 24, 36, 18, pink(3))
    c.oval(4, 23, 36, 15, pink(4.5))
    c.oval(14, 27, 17, 7, aqua(2))
    beam(c, 8, 28, 13, 8, pink, 5, 4)
    c.oval(6, 0, 12, 11, pink(4.5))
    c.round(1, 5, 7, 4, 1, white(4))
    c.rect(0, 7, 3, 5, black(3))
    c.rect(10, 3, 2, 2, black(1))
  })

export const rubberDuck = (): Piece =>
  bobbing('rubber-duck', 16, 14, (c) => {
    c.oval(0, 6, 14, 8, yellow(4))
    c.oval(6, 0, 8, 8, yellow(5))
    c.rect(13, 4, 3, 2, orange(3))
    c.dot(11, 3, black(1))
  })

export const poolLadder = (): Piece =>
  underfoot({
    name: 'pool-ladder',
    w: 34,
    h: 46,
    draw(c) {
      for (const y of [28, 36]) c.lit(6, y, 22, 3, steel, 4.5)
      for (const x of [3, 27]) {
        c.lit(x, 3, 4, 41, white, 2.5)
        c.rect(x + 1, 2, 2, 5, white(5))
        c.rect(x - 1, 16, 6, 2, steel(3))
      }
    },
  })

const DIGITS = [
  ['.#.', '##.', '.#.', '.#.', '###'],
  ['##.', '..#', '.#.', '#..', '###'],
  ['##.', '..#', '.#.', '..#', '##.'],
]

export const startingBlock = (lane: number, colour: RampName): Piece => ({
  name: `starting-block-${lane}`,
  w: 28,
  h: 32,
  footprint: [2, 24, 14],
  draw(c) {
    c.lit(4, 14, 20, 17, white, 3)
    block(c, 1, 1, 26, 13, 3, ramps[colour])
    for (const y of [4, 7, 10]) c.shift(4, y, 20, 1, -1)
    const large = DIGITS[lane]!.flatMap((row) => Array<string>(2).fill(row.replace(/./g, '$&$&')))
    c.art(11, 19, large, { '#': ramps.navy(3) })
  },
})
