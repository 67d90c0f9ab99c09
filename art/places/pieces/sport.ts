// Gyms, courts and pools.
import { ramps, type RampName } from '../../tools/palette'
import { tiles } from '../materials'
import type { Piece } from '../place'
import { ripples } from './water'

const { steel, black, red, white, water, orange, cream } = ramps

export const treadmill = (): Piece => ({
  name: 'treadmill',
  w: 76,
  h: 62,
  foot: [2, 72, 18],
  sort: 18,
  frames: 3,
  states: { running: [1, 2, 0] },
  spots: [{ does: 'use', x: 32, up: 12, face: 'right', can: ['treadmill'], anim: { self: '' } }],
  draw(c, frame) {
    c.round(1, 40, 72, 21, 3, steel(2))
    c.rect(4, 42, 58, 13, black(3))
    for (let x = 10 - frame * 3; x < 62; x += 9) c.rect(x, 42, 1, 13, black(5))
    c.slant(14, 36, [62, 67], [66, 71], steel(4))
    c.lit(44, 22, 20, 3, steel, 4)
    c.lit(56, 4, 18, 12, black, 4)
    c.rect(59, 7, 12, 5, ramps.green(4))
  },
})

export const punchBag = (): Piece => ({
  name: 'punch-bag',
  w: 36,
  h: 76,
  foot: [6, 24, 10],
  shadow: 'round',
  frames: 3,
  states: { running: [1, 2, 1, 0] },
  spots: [{ does: 'use', x: -10, up: 4, face: 'right', can: ['punch'], anim: { self: '' } }],
  draw(c, frame) {
    c.oval(4, 64, 28, 11, black(3))
    c.lit(16, 52, 4, 16, steel, 3)
    const x = 6 + frame * 2
    c.round(x, 4, 22, 52, 6, red(3))
    c.rect(x + 3, 9, 3, 42, red(5))
    for (const y of [12, 44]) c.rect(x, y, 22, 3, black(3))
  },
})

/** The ring hangs 84 px above the ground and 90 px from whoever throws. */
export const hoop = (): Piece => ({
  name: 'hoop',
  w: 48,
  h: 122,
  foot: [34, 12, 8],
  shadow: 'round',
  spots: [{ does: 'use', x: -78, up: 0, face: 'right', can: ['basketball'] }],
  draw(c) {
    c.lit(38, 20, 5, 101, steel, 3.5)
    c.lit(26, 24, 14, 4, steel, 3)
    c.lit(23, 4, 5, 44, white, 4)
    for (let i = 0; i < 4; i++) c.line(3 + i * 6, 40, 7 + i * 3, 54, white(4))
    c.lit(1, 37, 23, 3, orange, 3.5)
  },
})

/** Water in a tiled rim; `lanes` are the lines on its floor, from its left edge. */
export const basin = (w: number, h: number, lanes: number[] = []): Piece => ({
  name: `basin-${w}`,
  w,
  h,
  layer: 'floor',
  foot: [0, w, h],
  draw(c) {
    c.round(1, 1, w - 2, h - 2, 4, tiles(white, 12))
    c.rect(8, 8, w - 16, h - 16, ripples(lanes.length ? 3.5 : 4))
    c.rect(8, 8, w - 16, 8, tiles(water, 8))
    c.shift(8, 16, w - 16, 4, -1)
    for (const x of lanes) c.shift(x - 3, 36, 6, h - 64, -1)
  },
})

export const lounger = (cloth: RampName): Piece => ({
  name: `lounger-${cloth}`,
  w: 36,
  h: 68,
  foot: [2, 32, 52],
  sort: 56,
  spots: [{ does: 'use', x: 18, up: 8, face: 'down', can: ['rest'], pose: { pool: { mode: 'lounge' } } }],
  draw(c) {
    for (const x of [3, 29]) c.lit(x, 58, 4, 9, white, 2.5)
    c.round(1, 1, 34, 61, 3, white(3.5))
    c.rect(4, 4, 28, 54, (x) => ((x >> 2) % 2 ? cream(4) : ramps[cloth](4)))
    c.shift(4, 24, 28, 2, -1)
  },
})
