/** A picture that stores colours, for performers and bath water. Residents' layers store palette indexes instead. */
import { encodePng } from '../tools/png'
import type { Pixels } from './layer'

/** Returns red, green, blue and opacity, each from 0 to 255. */
export const channels = (colour: string) => [...Buffer.from(colour.slice(1).padEnd(8, 'f'), 'hex')]

export class RgbaCanvas {
  readonly bytes: Uint8Array

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this.bytes = new Uint8Array(width * height * 4)
  }

  /** Lays a colour over what is there, and mixes them if the colour is transparent. */
  dot(x: number, y: number, colour: number[]): void {
    if (x < 0 || y < 0 || x >= this.width || y >= this.height) return
    const at = (y * this.width + x) * 4
    const over = colour[3]! / 255
    const under = (this.bytes[at + 3]! / 255) * (1 - over)
    const all = over + under
    if (!all) return
    for (let c = 0; c < 3; c++) this.bytes[at + c] = Math.round((colour[c]! * over + this.bytes[at + c]! * under) / all)
    this.bytes[at + 3] = Math.round(all * 255)
  }

  /** Draws a layer's pixels in rows of `width`, with their upper left corner at (x, y). */
  lay(pixels: Pixels, colours: string[], x: number, y: number, width: number): void {
    const palette = colours.map(channels)
    pixels.forEach((ink, i) => ink && this.dot(x + (i % width), y + Math.floor(i / width), palette[ink]!))
  }

  png(): Uint8Array {
    return encodePng(this.width, this.height, this.bytes)
  }
}
