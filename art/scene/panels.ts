/** Backgrounds for residents' speech, text messages and thoughts. The client stretches them as nine-part frames. */
import { frame, frames } from '../interface/skin'
import { Canvas } from '../tools/canvas'
import { colourOf } from '../tools/colour'

interface Panel {
  size: number // without the shadow below it
  fill: string
}

export const PANELS: Record<string, Panel> = {
  bubble_panel: { size: 52, fill: '#f4ead5' }, // light paper
  bubble_panel_sms: { size: 48, fill: '#cfe6e8' }, // a lit screen
  bubble_panel_thought: { size: 44, fill: '#dfcda6' }, // older paper
}

export function panel({ size, fill }: Panel): Canvas {
  const edge = frame({ ...frames.paper!, size })
  const picture = new Canvas(edge.w, edge.h)
  for (let y = 0; y < size; y++) {
    const row = edge.data.subarray(y * size, (y + 1) * size)
    const from = row.findIndex(Boolean)
    picture.rect(from, y, row.findLastIndex(Boolean) + 1 - from, 1, colourOf(fill))
  }
  edge.data.forEach((line, i) => line && picture.glaze(i % size, Math.floor(i / size), line))
  return picture
}

/** The panel's tail, which points down at the speaker. Its first five rows cover the panel's lower edge. */
export function tail({ fill }: Panel): Canvas {
  const picture = new Canvas(12, 11)
  const paper = colourOf(fill)
  for (let row = 2; row < 11; row++) {
    const inset = Math.min(5, Math.max(0, row - 4))
    picture.rect(inset, row, 12 - 2 * inset, 1, colourOf('#08192b'))
  }
  for (let row = 0; row < 7; row++) {
    const inset = Math.max(1, row - 1)
    picture.rect(inset, row, 12 - 2 * inset, 1, paper)
  }
  return picture
}

/** The dots from a thinking resident's head up to the thought. */
export function thoughtDots(): Canvas {
  const picture = new Canvas(12, 8)
  const dot = (x: number, y: number, w: number, h: number, r: number) => {
    picture.round(x, y, w, h, r, colourOf('#08192b'))
    picture.round(x + 1, y + 1, w - 2, h - 2, r - 1, colourOf(PANELS.bubble_panel_thought!.fill))
  }
  dot(0, 0, 7, 5, 2)
  dot(8, 4, 4, 4, 1)
  return picture
}

/** The frames of a progress bar, from empty to full. */
export function progressBar(): Canvas {
  const [steps, width] = [16, 16]
  const picture = new Canvas((steps + 1) * width, 2)
  for (let step = 0; step <= steps; step++) {
    picture.rect(step * width, 0, width, 2, colourOf('#08192b'))
    picture.rect(step * width, 0, step, 1, colourOf('#a8e6c0'))
    picture.rect(step * width, 1, step, 1, colourOf('#5fb98c'))
  }
  return picture
}
