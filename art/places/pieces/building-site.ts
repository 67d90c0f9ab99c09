// What stands about while a home is being renovated. None of it blocks the way.
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'
import { block, board, cushion, folds, grain, stars } from './parts'

const { wood, woodPale, steel, stone, cream, white, glass } = ramps
const onlyNow = { fitout_stage: 'renovating' as const }

export const ladder = (): Piece => ({
  name: 'ladder',
  w: 40,
  h: 84,
  objectFields: onlyNow,
  spots: [{ does: 'use', x: 20, up: -12, face: 'up', can: ['renovate'] }],
  draw(c) {
    for (const [x, d] of [
      [8, -5],
      [29, 5],
    ] as const) {
      c.slant(3, 78, [x, x + 4], [x + d, x + d + 4], woodPale(3.5))
      c.slant(3, 78, [x, x + 1], [x + d, x + d + 1], woodPale(5))
    }
    for (let y = 12; y < 78; y += 11) {
      const reach = Math.round((y / 84) * 5)
      c.rect(12 - reach, y, 17 + 2 * reach, 3, woodPale(4))
      c.rect(12 - reach, y + 3, 17 + 2 * reach, 1, woodPale(1.5))
    }
    c.stamp(13, 5, 14, 8, (b) => {
      b.lit(0, 1, 14, 7, steel, 3.5)
      b.rect(1, 1, 12, 3, ramps.teal(4))
    })
  },
})

/** Buckets of paint, a roller, sacks and a dust sheet. */
export const paintPots = (): Piece => ({
  name: 'paint-pots',
  w: 74,
  h: 44,
  objectFields: onlyNow,
  spots: [{ does: 'use', x: 37, up: -12, face: 'up', can: ['renovate'] }],
  draw(c) {
    c.slant(26, 17, [5, 70], [1, 73], cream(3.5))
    folds(c, 4, 28, 64, 14, 15)
    for (const [x, y, name] of [
      [8, 14, 'teal'],
      [24, 18, 'yellow'],
    ] as const)
      c.stamp(x, y, 15, 18, (b) => {
        b.rect(0, 4, 15, 13, steel(4))
        b.rect(12, 4, 3, 13, steel(2.5))
        b.oval(0, 0, 15, 8, steel(5))
        b.oval(2, 1, 11, 6, ramps[name](3.5))
        b.rect(3, 9, 4, 6, ramps[name](3.5))
      })
    c.stamp(44, 6, 24, 28, (b) => {
      b.round(0, 6, 24, 22, 4, stone(4.5))
      b.rect(2, 4, 20, 5, stone(4))
      b.rect(4, 13, 16, 8, ramps.blue(3.5))
      b.rect(6, 16, 12, 1, white(5))
      folds(b, 0, 8, 24, 20, 12)
    })
    c.line(38, 36, 52, 30, wood(3))
    c.lit(30, 35, 9, 4, white, 3.5)
  },
})

/** A new window without curtains. Foil still protects its frame. */
export const newWindow = (w = 76): Piece => ({
  name: `new-window-${w}`,
  w,
  h: 50,
  layer: 'wall',
  light: true,
  night: true,
  draw(c, night) {
    const [sky, tone] = night ? [ramps.navy, 2] : [glass, 4.5]
    board(c, 4, 4, w - 8, 42, white, 3.5)
    c.rect(8, 8, w - 16, 33, sky(tone))
    c.slant(9, 31, [w * 0.6, w * 0.75], [w * 0.35, w * 0.5], sky(tone + 0.5))
    if (night) stars(c, 9, 10, w - 18, 24)
    c.rect((w >> 1) - 1, 8, 3, 33, white(4))
    for (const x of [12, w - 22]) c.line(x, 14, x + 8, 14, ramps.blue(4))
    c.lit(2, 42, w - 4, 5, white, 4)
  },
})

/** A half-sawn board on a saw horse, with sawdust below. */
export const sawHorse = (): Piece => ({
  name: 'saw-horse',
  w: 92,
  h: 48,
  objectFields: onlyNow,
  spots: [{ does: 'use', x: -10, up: 6, face: 'right', can: ['renovate'] }],
  draw(c) {
    c.oval(32, 39, 30, 8, ramps.sand(4))
    for (const x of [14, 70]) {
      c.slant(20, 26, [x, x + 4], [x - 7, x - 3], wood(3))
      c.slant(20, 26, [x + 3, x + 7], [x + 10, x + 14], wood(2))
    }
    block(c, 1, 12, 90, 9, 3, woodPale)
    grain(c, 2, 12, 88, 9, 1)
    c.stamp(44, 2, 8, 20, (b) => {
      b.slant(6, 14, [1, 8], [4, 7], steel(5))
      b.lit(0, 0, 8, 7, ramps.red, 3)
    })
  },
})

/** Boxes of tiles, and the first few laid. */
export const tileStack = (): Piece => ({
  name: 'tile-stack',
  w: 84,
  h: 40,
  objectFields: onlyNow,
  sort: 12,
  spots: [{ does: 'use', x: 92, up: 6, face: 'left', can: ['renovate'] }],
  draw(c) {
    for (let i = 0; i < 5; i++)
      c.lit(36 + (i % 3) * 15, 12 + Math.floor(i / 3) * 13, 15, 13, i % 2 ? ramps.plasterBlue : ramps.tile, 4)
    for (const [x, y] of [
      [2, 18],
      [5, 4],
    ] as const)
      c.stamp(x, y, 26, 19, (b) => {
        block(b, 0, 0, 26, 9, 10, woodPale, 3.5)
        b.lit(8, 1, 10, 7, ramps.teal, 4)
        b.rect(4, 13, 12, 1, woodPale(1))
      })
  },
})

/** Sacks of plaster and a tub to stir it in. */
export const mortarTub = (): Piece => ({
  name: 'mortar-tub',
  w: 78,
  h: 46,
  objectFields: onlyNow,
  spots: [{ does: 'use', x: -8, up: 4, face: 'right', can: ['renovate'] }],
  draw(c) {
    for (const [i, y] of [30, 21, 12].entries())
      c.stamp(42 + (i % 2) * 2, y, 32, 14, (b) => {
        cushion(b, 0, 0, 32, 14, ramps.sand, 4)
        b.rect(11, 1, 9, 11, ramps.red(3.5))
        b.rect(13, 5, 5, 2, white(5))
      })
    c.stamp(3, 20, 34, 24, (b) => {
      b.slant(7, 17, [0, 34], [4, 30], ramps.black(3))
      b.slant(13, 10, [3, 6], [6, 8], ramps.black(5))
      b.oval(0, 0, 34, 15, ramps.black(4))
      b.oval(3, 3, 28, 10, stone(3.5))
      b.oval(9, 5, 10, 4, stone(5))
    })
    c.slant(3, 25, [29, 32], [19, 22], wood(3.5))
  },
})

/** Pipes for hot water, cold water and the drain, before the basin is fitted. */
export const pipeStubs = (): Piece => ({
  name: 'pipe-stubs',
  w: 36,
  h: 46,
  layer: 'wall',
  draw(c) {
    for (const [x, tap] of [
      [4, ramps.red],
      [27, ramps.blue],
    ] as const) {
      c.lit(x + 1, 6, 3, 39, ramps.orange, 3)
      c.lit(x - 1, 2, 7, 6, tap, 3.5)
    }
    c.lit(14, 22, 8, 23, stone, 4)
    c.oval(13, 17, 10, 10, stone(5))
    c.oval(15, 19, 6, 6, ramps.black(1))
  },
})

/** For an unfurnished home. */
export const bareBulb = (): Piece => ({
  name: 'bare-bulb',
  w: 14,
  h: 34,
  layer: 'wall',
  draw(c) {
    c.rect(6, 0, 1, 18, ramps.black(3))
    c.lit(4, 17, 5, 5, steel, 3)
    c.oval(2, 21, 9, 11, ramps.yellow(5))
    c.rect(4, 24, 2, 3, white(5))
  },
})
