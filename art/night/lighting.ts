/** Turns a day picture into a night one: dims it, and lights it again around the lamps. */
import { Canvas } from '../tools/canvas'
import { mix, pack, unpack, type Colour, type Rgb } from '../tools/colour'
import { stepped } from '../tools/dither'
import { hypot, power } from '../tools/maths'

export interface Light {
  x: number
  y: number
  reach: number
  tint: Rgb // what it multiplies the day's colours by
  strength: number
  flat?: number // for light that lies on the ground: how many times wider than high it is
}

export const LAMPLIGHT: Rgb = [1.05, 0.92, 0.66]
export const SHOPLIGHT: Rgb = [1.08, 0.86, 0.58]

type Area = readonly [x: number, y: number, w: number, h: number]

export const isWarm = ([r, g, b]: Rgb): boolean => r > 200 && g > 160 && b < 190

/** A street by day, the things in it that glow (`glow`), and its lamps. */
export class Street {
  readonly day: Canvas
  readonly glow: Canvas
  readonly lights: Light[] = []

  constructor(w: number, h: number) {
    this.day = new Canvas(w, h)
    this.glow = new Canvas(w, h)
  }

  /** Draws a thing in front of the others, and removes the glow behind it. */
  put(thing: Canvas, x: number, foot: number): void {
    const top = foot - thing.h
    this.day.draw(thing, x, top)
    for (let j = 0; j < thing.h; j++)
      for (let i = 0; i < thing.w; i++) if (thing.get(i, j)) this.glow.clear(x + i, top + j, 1, 1)
  }

  /** Makes an area glow: at night it keeps its day colours, or those of them that `pick` accepts. */
  shine(area: Area, pick: (colour: Rgb) => boolean = () => true): void {
    this.glow.rect(...area, (x, y) => (pick(unpack(this.day.get(x, y))) ? this.day.get(x, y) : 0))
  }

  atNight(behind: Canvas): Canvas {
    const night = new Canvas(this.day.w, this.day.h)
    night.rect(0, 0, night.w, night.h, (x, y) =>
      this.day.get(x, y) ? this.glow.get(x, y) || this.dimmed(x, y) : behind.get(x, y),
    )
    return night
  }

  private dimmed(x: number, y: number): Colour {
    const [r, g, b] = unpack(this.day.get(x, y))
    let seen: Rgb = [r * 0.24 + 8, g * 0.28 + 14, b * 0.44 + 34]
    for (const light of this.lights) {
      const { reach, tint, strength, flat = 1 } = light
      if (Math.abs(x - light.x) >= reach) continue
      const near = 1 - hypot(x - light.x, (y - light.y) * flat) / reach
      if (near <= 0) continue
      const share = Math.min(1, stepped(power(near, 1.3) * strength, x, y, 7))
      seen = mix(seen, [r * tint[0], g * tint[1], b * tint[2]], share)
    }
    return pack(seen)
  }
}
