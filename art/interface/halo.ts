import { hypot, power } from '../tools/maths'
import { Canvas } from '../tools/canvas'
import { colourOf } from '../tools/colour'
import { stepped } from '../tools/dither'

/** A soft round glow, dithered instead of smooth. Pages use it as a mask over a colour. */
export function halo(size = 96): Canvas {
  const c = new Canvas(size, size)
  c.rect(0, 0, size, size, (x, y) => {
    const d = hypot(x - size / 2 + 0.5, y - size / 2 + 0.5) / (size / 2)
    const share = d < 1 ? stepped(power(1 - d, 1.6), x, y, 8) : 0
    return share ? colourOf('#ffffff', share) : 0
  })
  return c
}
