import { Canvas } from '../tools/canvas'
import { draw } from './drawing'

/** An icon's text as a part of a larger picture, without the pale edge unless that is asked for. */
export function sketch(text: string, size: number, grid = size, rim = 0): Canvas {
  const canvas = new Canvas(size, size)
  const pixels = new Uint32Array(draw(text, size, grid, rim).buffer)
  pixels.forEach((colour, i) => {
    if (colour >>> 24) canvas.data[i] = colour
  })
  return canvas
}
