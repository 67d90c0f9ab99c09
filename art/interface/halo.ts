import { Canvas } from '../tools/canvas'
import { stepped } from '../tools/dither'

/** A soft round light in steps of whole pixels; pages colour it. */
export function halo(size = 96): Canvas {
  const c = new Canvas(size, size)
  c.rect(0, 0, size, size, (x, y) => {
    const d = Math.hypot(x - size / 2 + 0.5, y - size / 2 + 0.5) / (size / 2)
    const share = d < 1 ? stepped((1 - d) ** 1.6, x, y, 8) : 0
    return share ? ((Math.round(share * 255) << 24) | 0xffffff) >>> 0 : 0
  })
  return c
}
