/** A collectible card: a subject in front of a backdrop, with the same cream edge as the card's back. */
import { sketch } from '../icons/sketch'
import { Canvas } from '../tools/canvas'
import { ramps, type RampName } from '../tools/palette'
import { BACKDROPS, FOOT, VIEW, type BackdropName } from './backdrops'

const { navy, cream } = ramps
const EDGE = 6
const SUBJECT = { size: 80, grid: 40 }

export interface Card {
  backdrop: BackdropName
  hue: RampName // of wall or sky
  subject: string // text as in art/README.md, on a grid of 40; the subject stands on row 38
}

export function framed(view: Canvas): Canvas {
  const [w, h] = [VIEW.w + 2 * EDGE, VIEW.h + 2 * EDGE]
  const c = new Canvas(w, h)
  c.round(0, 0, w, h, 6, navy(0))
  c.round(1, 1, w - 2, h - 2, 5, cream(4))
  c.round(2, 2, w - 3, h - 3, 5, cream(2.5))
  c.round(2, 2, w - 4, h - 4, 4, cream(3.5))
  c.round(EDGE - 1, EDGE - 1, VIEW.w + 2, VIEW.h + 2, 3, navy(0.5))
  c.round(EDGE, EDGE, VIEW.w, VIEW.h, 2, (x, y) => view.get(x - EDGE, y - EDGE))
  return c
}

export function cardFace({ backdrop, hue, subject }: Card): Canvas {
  const view = new Canvas(VIEW.w, VIEW.h)
  BACKDROPS[backdrop](view, ramps[hue])
  view.draw(sketch(subject, SUBJECT.size, SUBJECT.grid), (VIEW.w - SUBJECT.size) / 2, FOOT - 76)
  return framed(view)
}
