/**
 * The bubble above a resident's head, in two cells that meet edge to edge. The upper one holds the emote. The lower one
 * shows how the bubble grows, and then the tip that points at the head.
 */
import { sketch } from '../icons/sketch'
import { Canvas } from '../tools/canvas'
import { ramps } from '../tools/palette'
import { EMOTES } from './emotes'

const CELL = 32
const COLUMNS = 10
const POP_IN = 10 // the cell of the first frame in `GROWING`
const EDGE = ramps.navy(0)
const paper = ramps.cream

/** Cream paper with a dark edge; light along its upper left, two darker rows at its foot. */
function blob(c: Canvas, x: number, y: number, w: number, h: number, r: number): void {
  c.round(x, y, w, h, r, EDGE)
  c.round(x + 1, y + 1, w - 2, h - 2, r - 1, paper(2))
  c.round(x + 1, y + 1, w - 2, h - 4, r - 1, paper(3.5))
  c.round(x + 2, y + 2, w - 4, h - 6, r - 2, paper(3))
}

/**
 * The bubble round an emote. It is open at the bottom, because its tip is in the cell below. Its upper left corner must
 * stay at (2, 2): the client cuts out the bubble with the envelope from there, and shows it on text messages.
 */
function bubble(c: Canvas): void {
  blob(c, 2, 2, 28, 29, 7)
  c.rect(11, 30, 10, 2, EDGE)
  c.rect(12, 28, 8, 3, paper(3))
  c.rect(13, 31, 6, 1, paper(3))
  c.rect(18, 29, 1, 3, paper(2))
}

/** The tip that points down at the head, and leans a little to the right. */
function tip(c: Canvas, y: number): void {
  const rows = [6, 5, 4, 3, 2, 1]
  rows.forEach((width, i) => {
    const x = 13 + (i >> 1)
    c.rect(x - 1, y + i, width + 2, 1, EDGE)
    c.rect(x, y + i, width, 1, paper(3))
    if (width > 2) c.rect(x + width - 1, y + i, 1, 1, paper(2))
  })
  c.rect(15, y + rows.length, 2, 1, EDGE)
}

/** Frames of the lower cell: the bubble grows from a dot in four steps, then only the tip of the full one is left. */
const GROWING: ((c: Canvas) => void)[] = [
  (c) => blob(c, 14, 4, 4, 4, 1),
  (c) => {
    blob(c, 12, 0, 8, 7, 3)
  },
  (c) => {
    blob(c, 8, 0, 16, 8, 4)
    tip(c, 5)
  },
  (c) => {
    blob(c, 5, 0, 22, 9, 4)
    tip(c, 6)
  },
  (c) => tip(c, 0),
]

export function bubbleSheet(): Canvas {
  const sheet = new Canvas(COLUMNS * CELL, 10 * CELL)
  const put = (frame: number, paint: (c: Canvas) => void) => {
    const cell = new Canvas(CELL, CELL)
    paint(cell)
    sheet.draw(cell, (frame % COLUMNS) * CELL, Math.floor(frame / COLUMNS) * CELL)
  }
  GROWING.forEach((grow, i) => put(POP_IN + i, grow))
  for (const { frame, drawings } of Object.values(EMOTES))
    drawings.forEach((drawing, i) =>
      put(frame + i, (c) => {
        bubble(c)
        c.draw(typeof drawing === 'string' ? sketch(drawing, 22) : drawing, 5, 5)
      }),
    )
  return sheet
}
