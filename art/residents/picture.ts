/** A picture of its own colours, for what is more than one layer: performers, swimmers, contact sheets. */
import { encodePng } from '../tools/png'
import type { Pixels } from './layer'

const channels = (colour: string) => [...Buffer.from(colour.slice(1).padEnd(8, 'f'), 'hex')]

export class Picture {
  readonly bytes: Uint8Array

  constructor(
    readonly width: number,
    readonly height: number,
    ground = '#00000000',
  ) {
    this.bytes = new Uint8Array(width * height * 4)
    for (let i = 0; i < this.bytes.length; i += 4) this.bytes.set(channels(ground), i)
  }

  at(x: number, y: number): number[] {
    const at = (y * this.width + x) * 4
    return [...this.bytes.subarray(at, at + 4)]
  }

  /** Lays a colour over what is there; a see-through one lets it shine through. */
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

  /** A layer's pixels with their upper left corner at x, y; nothing beyond the frame. */
  lay(pixels: Pixels, colours: string[], x: number, y: number, width: number): void {
    const palette = colours.map(channels)
    pixels.forEach((ink, i) => ink && this.dot(x + (i % width), y + Math.floor(i / width), palette[ink]!))
  }

  draw(from: Picture, left: number, top: number): void {
    for (let y = 0; y < from.height; y++)
      for (let x = 0; x < from.width; x++) this.dot(left + x, top + y, from.at(x, y))
  }

  png(): Uint8Array {
    return encodePng(this.width, this.height, this.bytes)
  }

  enlarged(scale: number): Picture {
    const large = new Picture(this.width * scale, this.height * scale)
    for (let y = 0; y < large.height; y++)
      for (let x = 0; x < large.width; x++) {
        const from = (Math.floor(y / scale) * this.width + Math.floor(x / scale)) * 4
        large.bytes.set(this.bytes.subarray(from, from + 4), (y * large.width + x) * 4)
      }
    return large
  }
}
