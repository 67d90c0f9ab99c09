/** What lies behind the street: the sky, the moon and far towers. */
import { chance } from '../places/materials'
import type { Canvas } from '../tools/canvas'
import { colourOf, mix, pack, rgbOf, type Rgb } from '../tools/colour'
import { stepped } from '../tools/dither'
import { hypot } from '../tools/maths'

const SKY = ['#0b1730', '#10203f', '#172c50', '#223a62', '#33497a', '#4d5a8c', '#74698f'].map((hex) => colourOf(hex))
const HAZE: Rgb = [150, 170, 210]
const [WARM_WINDOW, COLD_WINDOW] = [rgbOf('#ffd98a'), rgbOf('#8fd8e0')]

/** Lighter towards `horizon`, where the city's lamps reach it. */
export function sky(c: Canvas, horizon: number, tones = SKY): void {
  c.rect(0, 0, c.w, c.h, (x, y) => {
    const band = Math.min(tones.length - 1.001, (y / horizon) * (tones.length - 1))
    return tones[Math.floor(band) + stepped(band % 1, x, y, 1)]!
  })
}

export function moon(c: Canvas, x: number, y: number): void {
  c.rect(x - 17, y - 17, 34, 34, (i, j) => {
    const bite = hypot(i - x - 7, j - y + 5)
    if (hypot(i - x + 0.5, j - y + 0.5) > 16.7 || bite < 15) return 0
    return colourOf(bite < 17 ? '#dccab9' : '#f4ead5')
  })
}

/** Far towers: one flat colour, a lit edge, a few windows. They are between `low` and `high` tall. */
export function skyline(c: Canvas, ground: number, hex: string, salt: number, low: number, high: number): void {
  const colour = rgbOf(hex)
  for (let x = -6, n = 0; x < c.w; n++) {
    const w = 22 + Math.floor(chance(n, salt, 1) * 22)
    const top = ground - low - Math.floor(chance(n, salt, 2) * (high - low))
    c.rect(x, top, w, ground - top, pack(colour))
    c.rect(x, top, 1, ground - top, pack(mix(colour, HAZE, 0.18)))
    c.rect(x, top, w, 1, pack(mix(colour, HAZE, 0.25)))
    if (chance(n, salt, 3) < 0.4) c.rect(x + (w >> 1), top - 9, 1, 9, pack(colour))
    for (let j = top + 6; j < ground; j += 7)
      for (let i = x + 4; i < x + w - 4; i += 6)
        if (chance(i, j, salt) < 0.3)
          c.rect(i, j, 2, 3, pack(mix(colour, chance(i, j, 9) < 0.7 ? WARM_WINDOW : COLD_WINDOW, 0.75)))
    x += w + (chance(n, salt, 4) < 0.3 ? 3 : 0)
  }
}
