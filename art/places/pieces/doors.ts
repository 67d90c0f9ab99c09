// Doors of homes. An inner door's four frames show it from closed to open.
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { board, knob } from './parts'

export const innerDoor = (colour: RampName = 'woodPale', wide = 40, h = 72): Piece => ({
  name: `door-${colour}${wide === 40 ? '' : `-${wide}`}`,
  w: wide,
  h,
  frames: 4,
  bare: true,
  states: { opening: [1, 2, 3], closing: [2, 1, 0] },
  draw(c, frame) {
    const r = ramps[colour]
    const w = [wide, wide * 0.75, wide * 0.45, 7].map(Math.round)[frame]!
    c.rect(0, 0, w, h, r(3.5))
    c.rect(0, 0, w, 1, r(0))
    c.rect(w - 1, 0, 1, h, r(frame ? 1 : 0))
    c.rect(0, 0, 1, h, r(0))
    c.rect(1, 1, 1, h - 2, r(5))
    c.rect(0, h - 1, w, 1, r(0))
    if (frame === 3) {
      c.rect(3, 1, 3, h - 2, r(2.5))
      return
    }
    const pw = w - 10
    const upper = Math.round(h * 0.36)
    board(c, 4, 5, pw, upper, r, 3.5)
    board(c, 4, upper + 10, pw, h - upper - 16, r, 3.5)
    if (!frame) {
      board(c, 8, 9, pw - 8, upper - 8, r, 4)
      board(c, 8, upper + 14, pw - 8, h - upper - 24, r, 4)
    }
    knob(c, w - 5, Math.round(h * 0.47), ramps.yellow, 3)
  },
})

/** The street door in the wall at the lower edge of a home: only its top edge can be seen. */
export const streetDoor = (colour: RampName = 'red', exit?: string, wide = 48): Piece => ({
  name: `street-door-${colour}${wide === 48 ? '' : `-${wide}`}`,
  w: wide,
  h: 14,
  bare: true,
  spots: [{ does: 'exit', x: wide >> 1, up: 8, face: 'down', exactName: exit }],
  draw(c) {
    const r = ramps[colour]
    c.rect(0, 0, wide, 9, r(0))
    c.lit(1, 1, wide - 2, 7, r, 3.5)
    knob(c, wide - 8, 3)
  },
})
