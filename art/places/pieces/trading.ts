// The traders' side of an office: prices on every screen, a bull, a gong.
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { figures, nth, screen } from './indoor-parts'
import { block } from './parts'

/**
 * Builds the furniture of a dealing room as `Piece` records: plain data on size and timing, plus a
 * `draw` that paints one frame. Nothing is kept between frames, so what moves is worked out from
 * the frame number and `chance`. `priceWall` hands its frame to `candles`, which paints into the
 * small canvas that `screen` supplies.
 */
const { black, navy, green, red, yellow, white, woodDark, stone } = ramps

/** A chart of a day's prices. When `salt` grows by 1, the chart moves one step to the left. */
export function candles(b: Canvas, salt: number): void {
  // The wave adds 0.2 and the jitter 0.15 either way, so prices keep between 0.15 and 0.85 of the
  // height as long as `chance` stays within 0 to 1.
  const price = (n: number) => Math.round(b.h * (0.5 + sin(n / 2.6) * 0.2 + (chance(n, 7) - 0.5) * 0.3))
  b.rect(0, 0, b.w, b.h, (x, y) => navy(y % 8 === 7 && x % 2 ? 2.5 : 1))
  for (let n = 0; n * 4 < b.w; n++) {
    // Each close is the next candle's open, so the bodies join up. As y grows downwards, a smaller
    // close is a rise: open 20 and close 14 give top 14, length 7 and green. The extra 1 keeps a
    // flat day visible.
    const [open, close] = [price(n + salt), price(n + salt + 1)]
    const [top, long, colour] = [Math.min(open, close), Math.abs(open - close) + 1, (close < open ? green : red)(4.5)]
    b.rect(n * 4 + 2, top - 2, 1, long + 4, colour)
    b.rect(n * 4 + 1, top, 3, long, colour)
  }
}

export const priceWall = (): Piece => ({
  name: 'price-wall',
  w: 196,
  h: 62,
  frames: 8,
  loop: 450,
  draw(c, frame) {
    c.lit(1, 1, 194, 60, black, 3)
    screen(c, 4, 4, 124, 42, (b) => candles(b, frame))
    c.rect(131, 4, 61, 42, navy(1))
    for (let n = 0; n < 5; n++) {
      // Halving the frame holds each change for two frames. The row number serves as the decimal,
      // so -3 in row 2 reads -3.2%.
      const change = Math.floor(chance(n, frame >> 1) * 18) - 8
      c.rect(134, 7 + n * 8, 5, 5, nth([yellow, ramps.teal, ramps.pink, ramps.blue, ramps.orange], n)(4))
      figures(c, 142, 7 + n * 8, `${312 + n * 137}`, white(3))
      figures(c, 166, 7 + n * 8, `${change < 0 ? '' : '+'}${change}.${n}%`, (change < 0 ? red : green)(5))
    }
    screen(c, 4, 49, 188, 9, (b) => {
      b.rect(0, 0, 188, 9, black(0))
      // Two texts 32 px apart repeat every 64 px, which is also 8 frames of 8 px, so the ticker
      // loops without a jump.
      for (let n = 0; n < 8; n++)
        figures(b, n * 32 - frame * 8, 2, nth(['+2.41%', '-0.87%'], n), nth([yellow, red], n)(5))
    })
  },
})

/** A statue of a bull. Its nose is bright, because people rub it for luck. */
export const bull = (): Piece => ({
  name: 'bull',
  w: 66,
  h: 62,
  footprint: [3, 60, 18],
  draw(c) {
    block(c, 3, 34, 60, 12, 15, stone, 2.5)
    c.lit(24, 50, 18, 6, yellow, 3.5)
    c.stamp(5, 3, 56, 39, (b) => {
      for (const [from, to] of [
        [18, 13],
        [25, 26],
        [39, 37],
        [45, 50],
      ] as const)
        b.slant(24, 15, [from, from + 6], [to, to + 4], yellow(from % 3 ? 2 : 3))
      b.round(22, 10, 29, 18, 7, yellow(3))
      b.oval(12, 5, 26, 25, yellow(3.5))
      b.oval(18, 7, 12, 5, yellow(5))
      b.line(50, 13, 54, 4, yellow(3))
      b.rect(52, 1, 3, 4, yellow(4))
      b.stamp(3, 15, 14, 16, (head) => {
        head.round(0, 0, 14, 12, 4, yellow(3.5))
        head.round(2, 9, 10, 7, 3, yellow(5))
        for (const x of [3, 9]) head.rect(x, 5, 2, 2, yellow(0))
      })
      b.art(
        0,
        9,
        [
          'o..................o',
          'o..................o',
          'oo................oo',
          'ooo..............ooo',
          '.oooo..........oooo.',
          '..oooo........oooo..',
        ],
        { o: ramps.cream(5) },
      )
    })
  },
})

export const gong = (): Piece => ({
  name: 'gong',
  w: 52,
  h: 62,
  footprint: [2, 48, 10],
  draw(c) {
    for (const x of [4, 44]) c.lit(x, 4, 4, 54, red, 2.5)
    for (const x of [1, 40]) c.lit(x, 56, 11, 5, woodDark, 4)
    c.lit(1, 2, 50, 5, red, 3)
    for (const x of [19, 32]) c.rect(x, 7, 1, 8, white(3))
    // Each disc is 4 px further in on every side, so all four share the centre 26, 29.
    for (const [n, tone] of [2.5, 4, 3, 4.5].entries())
      c.oval(10 + n * 4, 13 + n * 4, 32 - n * 8, 32 - n * 8, yellow(tone))
  },
})
