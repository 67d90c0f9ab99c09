// A small pixel canvas. Everything is drawn in whole pixels, without anti-aliasing.
import { mix, pack, unpack } from './colour'
import { encodePng } from './png'
import { darkest, shade, type Colour, type Ramp } from './palette'

/** Returns the colour of each pixel, for surfaces with a pattern such as walls and floors. */
export type Material = (x: number, y: number) => Colour
type Paint = Colour | Material

export class Canvas {
  readonly data: Uint32Array
  constructor(
    readonly w: number,
    readonly h: number,
  ) {
    this.data = new Uint32Array(w * h)
  }

  get(x: number, y: number): Colour {
    return x >= 0 && y >= 0 && x < this.w && y < this.h ? this.data[y * this.w + x]! : 0
  }

  dot(x: number, y: number, paint: Paint): void {
    if (x < 0 || y < 0 || x >= this.w || y >= this.h) return
    const colour = typeof paint === 'number' ? paint : paint(x, y)
    if (colour) this.data[y * this.w + x] = colour
  }

  rect(x: number, y: number, w: number, h: number, paint: Paint): void {
    for (let j = y; j < y + h; j++) for (let i = x; i < x + w; i++) this.dot(i, j, paint)
  }

  /** A raised surface: lit along its upper and left edge, shaded along the others. */
  lit(x: number, y: number, w: number, h: number, ramp: Ramp, tone = 3): void {
    this.rect(x, y, w, h, ramp(tone))
    if (w > 3) this.rect(x + w - 1, y, 1, h, ramp(tone - 1))
    if (h > 3) this.rect(x, y + h - 1, w, 1, ramp(tone - 1))
    if (w > 1) this.rect(x, y, 1, h, ramp(tone + 1))
    if (h > 1) this.rect(x, y, w, 1, ramp(tone + 1.5))
  }

  clear(x: number, y: number, w: number, h: number): void {
    for (let j = y; j < y + h; j++) for (let i = x; i < x + w; i++) if (this.get(i, j)) this.data[j * this.w + i] = 0
  }

  /** A rectangle with corners rounded by r pixels. */
  round(x: number, y: number, w: number, h: number, r: number, paint: Paint): void {
    for (let j = 0; j < h; j++) {
      const edge = r - Math.min(j, h - 1 - j) - 0.5
      const cut = edge > 0 ? Math.round(r - Math.sqrt(Math.max(0, r * r - edge * edge))) : 0
      this.rect(x + cut, y + j, w - 2 * cut, 1, paint)
    }
  }

  oval(x: number, y: number, w: number, h: number, paint: Paint): void {
    for (let j = 0; j < h; j++) {
      const t = (j + 0.5 - h / 2) / (h / 2)
      const reach = Math.round((w / 2) * Math.sqrt(1 - t * t))
      this.rect(Math.ceil(x + w / 2 - reach), y + j, Math.max(1, 2 * reach - (w % 2)), 1, paint)
    }
  }

  line(x0: number, y0: number, x1: number, y1: number, paint: Paint): void {
    const n = Math.max(Math.abs(x1 - x0), Math.abs(y1 - y0), 1)
    for (let i = 0; i <= n; i++)
      this.dot(Math.round(x0 + ((x1 - x0) * i) / n), Math.round(y0 + ((y1 - y0) * i) / n), paint)
  }

  /** A four-sided shape with level top and bottom edges. */
  slant(y: number, h: number, top: [number, number], bottom: [number, number], paint: Paint): void {
    for (let j = 0; j < h; j++) {
      const t = h > 1 ? j / (h - 1) : 0
      const from = Math.round(top[0] + (bottom[0] - top[0]) * t)
      const to = Math.round(top[1] + (bottom[1] - top[1]) * t)
      this.rect(from, y + j, to - from, 1, paint)
    }
  }

  /** Small things drawn pixel by pixel: one letter per colour, a space or dot for nothing. */
  art(x: number, y: number, rows: string[], key: Record<string, Colour>): void {
    rows.forEach((row, j) =>
      [...row].forEach((k, i) => {
        if (key[k]) this.dot(x + i, y + j, key[k]!)
      }),
    )
  }

  draw(from: Canvas, x: number, y: number, mirrored = false): void {
    for (let j = 0; j < from.h; j++)
      for (let i = 0; i < from.w; i++) {
        const colour = from.get(mirrored ? from.w - 1 - i : i, j)
        if (colour) this.dot(x + i, y + j, colour)
      }
  }

  /** Mixes a transparent colour with what is there. */
  glaze(x: number, y: number, colour: Colour): void {
    const under = this.get(x, y)
    this.dot(x, y, under ? pack(mix(unpack(under), unpack(colour), (colour >>> 24) / 255)) : colour)
  }

  /** Draws a part with an outline of its own, such as a cup on a table. */
  stamp(x: number, y: number, w: number, h: number, paint: (c: Canvas) => void): void {
    const part = new Canvas(w + 2, h + 2)
    const inner = new Canvas(w, h)
    paint(inner)
    part.draw(inner, 1, 1)
    part.outline()
    this.draw(part, x - 1, y - 1)
  }

  /** Makes every pixel lighter (+) or darker (-) within its own colour ramp. */
  shift(x: number, y: number, w: number, h: number, steps: number): void {
    this.rect(x, y, w, h, (i, j) => shade(this.get(i, j), steps))
  }

  /** Surrounds the drawing with one pixel of the darkest shade of whatever it touches. */
  outline(): void {
    const from = this.data.slice()
    const at = (x: number, y: number): Colour =>
      x >= 0 && y >= 0 && x < this.w && y < this.h ? from[y * this.w + x]! : 0
    for (let y = 0; y < this.h; y++)
      for (let x = 0; x < this.w; x++) {
        if (at(x, y)) continue
        const next = at(x, y + 1) || at(x, y - 1) || at(x + 1, y) || at(x - 1, y)
        if (next) this.data[y * this.w + x] = darkest(next)
      }
  }

  /** Outlines a drawing with stamped parts, which already have an outline. */
  outlineOnce(): void {
    const bare = new Canvas(this.w, this.h)
    bare.data.set(this.data.map((colour) => (colour === darkest(colour) ? 0 : colour)))
    bare.outline()
    this.data.set(this.data.map((colour, i) => colour || bare.data[i]!))
  }

  scaled(n: number, x = 0, y = 0, w = this.w, h = this.h): Canvas {
    const big = new Canvas(w * n, h * n)
    for (let j = 0; j < h; j++) for (let i = 0; i < w; i++) big.rect(i * n, j * n, n, n, this.get(x + i, y + j))
    return big
  }

  png(): Uint8Array {
    return encodePng(this.w, this.h, new Uint8Array(this.data.buffer))
  }
}
