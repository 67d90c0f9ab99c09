// Doors. Frames: closed, half open, open.
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { board, knob } from './parts'

export const innerDoor = (colour: RampName = 'woodPale'): Piece => ({
  name: `door-${colour}`,
  w: 40,
  h: 72,
  frames: 3,
  bare: true,
  spots: [
    { does: 'stand', x: 20, up: -14, face: 'up' },
    { does: 'stand', x: 20, up: 112, face: 'down' },
  ],
  draw(c, frame) {
    const r = ramps[colour]
    const w = [40, 22, 7][frame]!
    c.rect(0, 0, w, 72, r(3.5))
    c.rect(0, 0, w, 1, r(0))
    c.rect(w - 1, 0, 1, 72, r(frame ? 1 : 0))
    c.rect(0, 0, 1, 72, r(0))
    c.rect(1, 1, 1, 70, r(5))
    c.rect(0, 71, w, 1, r(0))
    if (frame === 2) {
      c.rect(3, 1, 3, 70, r(2.5))
      return
    }
    const pw = frame ? 14 : 30
    board(c, 4, 5, pw, 26, r, 3.5)
    board(c, 4, 36, pw, 30, r, 3.5)
    if (!frame) {
      board(c, 8, 9, 22, 18, r, 4)
      board(c, 8, 40, 22, 22, r, 4)
    }
    knob(c, w - 5, 34, ramps.yellow, 3)
  },
})

/** The street door in the wall at the lower edge of a home: only its top edge can be seen. */
export const streetDoor = (colour: RampName = 'red'): Piece => ({
  name: `street-door-${colour}`,
  w: 48,
  h: 58,
  frames: 2,
  bare: true,
  spots: [{ does: 'stand', x: 24, up: 34, face: 'up' }],
  draw(c, frame) {
    const r = ramps[colour]
    const [x, y, w, h] = frame ? [0, 0, 8, 50] : [0, 44, 48, 9]
    c.rect(x, y, w, h, r(0))
    c.lit(x + 1, y + 1, w - 2, h - 2, r, 3.5)
    if (!frame) knob(c, 40, 47)
  },
})
