// Thin walls inside a room, and the colour of all wall tops.
import type { Material } from '../../tools/canvas'
import { makeRamp, ramps } from '../../tools/palette'
import { WALL } from '../materials'
import type { Piece } from '../place'

/** The colour of wall tops: a purple that is darker than any furniture, so that the rooms stand out. */
export const capColour = makeRamp(['#1f1626', '#33273c', '#46374f', '#594862', '#6f5c76', '#88748c'])

const THICK = 8

/** A thin wall 64 px high. The last argument is its door opening: left edge, width and height. */
export const partition = (w: number, face: Material, [left, wide, high]: [number, number, number]): Piece => ({
  name: `partition-${w}`,
  w,
  h: 64 + THICK,
  footprint: [left ? 0 : wide, left ? left : w - wide, 32],
  shadow: 'none',
  bare: true,
  draw(c) {
    c.rect(0, THICK, w, 64, (x, y) => face(x, y < THICK + 6 ? y - THICK : y + WALL - c.h))
    c.rect(0, 0, w, THICK, (_, y) => capColour([0, 4.5, 3, 3, 3, 3, 2, 0][y]!))
    const top = c.h - high
    const trim = ramps.cream
    for (const [x, fw] of [
      [left - 4, 4],
      [left + wide, 4],
    ] as const) {
      c.rect(x, top - 4, fw, high + 4, trim(4))
      c.rect(x + fw - 1, top - 4, 1, high + 4, trim(1))
    }
    c.rect(left - 4, top - 4, wide + 8, 4, trim(4))
    c.rect(left - 4, top - 1, wide + 8, 1, trim(1))
    c.clear(left, top, wide, high)
  },
})
