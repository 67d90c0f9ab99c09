// Half a basketball court.
import { hypot } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { beam, shape } from './outdoor-parts'

const { steel, white, orange, blue, red, black, glass } = ramps

/** The floor of half a court. The hoop's ring belongs above (174, 66) of this picture. */
export const halfCourt = (): Piece => ({
  name: 'half-court',
  w: 224,
  h: 132,
  layer: 'floor',
  draw(c) {
    c.round(1, 1, 222, 130, 4, ramps.plaza(2))
    c.round(1, 1, 222, 127, 4, ramps.plaza(4))
    c.rect(5, 4, 214, 121, (x, y) => {
      const worn = chance(x >> 1, y, 131) < 0.03 ? 0.5 : 0
      if (x < 12 || x > 203 || y < 10 || y > 119) return blue(3 + worn)
      const off = Math.abs(y - 64.5)
      const arc = hypot(Math.min(0, x - 160) / 2.2, off)
      const [circle, centre] = [hypot((x - 112) / 1.4, off), hypot((x - 12) / 1.4, off)]
      const isInKey = x >= 112 && off < 20
      const isEdge = x < 14 || x > 201 || off > 53 || (isInKey && (off > 18 || x < 114))
      const isRing = Math.abs(arc - 46) < 0.8 || (x < 112 && Math.abs(circle - 19) < 0.9) || Math.abs(centre - 17) < 0.9
      if (isEdge || isRing) return white(worn ? 2 : 4)
      return isInKey || centre < 17 ? orange(3.5 + worn) : blue((arc < 46 ? 5 : 4) - worn)
    })
  },
})

/** The hoop's ring hangs 84 px above the ground and 90 px from whoever throws. */
export const hoop = (): Piece => ({
  name: 'hoop',
  w: 56,
  h: 128,
  footprint: [40, 14, 8],
  shadow: 'round',
  spots: [{ does: 'use', x: -78, up: 0, face: 'right', can: ['basketball'] }],
  draw(c) {
    c.lit(44, 34, 5, 92, steel, 3.5)
    beam(c, 30, 24, 46, 32, steel, 4)
    beam(c, 30, 42, 45, 54, steel, 3)
    c.round(41, 92, 11, 35, 2, red(3))
    c.rect(42, 94, 2, 31, red(5))
    c.rect(41, 102, 11, 3, white(4))
    c.stamp(16, 3, 19, 54, (b) => {
      shape(b, white(4), 0, 0, 19, 14, 19, 54, 0, 40)
      shape(b, glass(4.5), 2, 4, 17, 15, 17, 50, 2, 39)
      shape(b, red(3.5), 5, 22, 14, 28, 14, 45, 5, 39)
      shape(b, glass(5), 7, 26, 12, 29, 12, 41, 7, 38)
    })
    c.slant(46, 14, [3, 22], [7, 18], (x, y) => ((x + y) % 4 && (x - y + 80) % 4 ? white(1) : white(5)))
    c.oval(1, 40, 23, 8, orange(3.5))
    c.oval(4, 42, 17, 3, black(4))
  },
})

/** A towel, a bottle, and the bag they came in. */
export const kitBag = (): Piece => ({
  name: 'kit-bag',
  w: 44,
  h: 22,
  draw(c) {
    c.round(1, 6, 30, 15, 5, ramps.purple(3))
    c.rect(4, 7, 24, 2, ramps.purple(5))
    for (const x of [8, 22]) c.rect(x, 4, 2, 17, white(3))
    c.rect(8, 3, 16, 2, white(3))
    c.lit(12, 8, 8, 10, ramps.yellow, 4.5)
    c.lit(35, 8, 6, 13, glass, 4)
    c.rect(36, 5, 4, 3, red(4))
  },
})
