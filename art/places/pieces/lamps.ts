// Small lamps, for places where a street lamp would be too large.
import { ramps } from '../../tools/palette'
import type { Piece } from '../place'
import { lantern } from './buildings'
import { flames } from './shop-parts'

const { black, steel, white, wood, woodPale, yellow } = ramps

/** A ball of milk glass on a white post. */
export const globeLamp = (): Piece => ({
  name: 'globe-lamp',
  w: 22,
  h: 72,
  footprint: [6, 10, 6],
  shadow: 'round',
  glow: 160,
  lit: true,
  draw(c) {
    c.lit(9, 20, 4, 46, white, 3.5)
    c.lit(6, 64, 10, 7, white, 3)
    c.oval(2, 1, 18, 18, yellow(4.5))
    c.oval(3, 2, 14, 14, yellow(5))
    c.oval(6, 4, 5, 4, white(5))
    c.lit(7, 18, 8, 4, steel, 4)
  },
})

export const pathLight = (): Piece => ({
  name: 'path-light',
  w: 14,
  h: 30,
  footprint: [3, 8, 4],
  shadow: 'round',
  glow: 110,
  lit: true,
  draw(c) {
    c.lit(4, 13, 6, 16, black, 3.5)
    c.rect(3, 6, 8, 7, (x) => yellow(x < 8 ? 5 : 4))
    c.slant(2, 4, [4, 10], [1, 13], black(4))
  },
})

/** A bamboo torch stuck into the sand. */
export const torch = (): Piece => ({
  name: 'torch',
  w: 20,
  h: 70,
  footprint: [6, 8, 4],
  shadow: 'round',
  frames: 4,
  loop: 170,
  glow: 160,
  lit: true,
  draw(c, frame) {
    c.rect(8, 30, 4, 39, (x, y) => woodPale(y % 11 ? (x < 10 ? 4 : 3) : 1.5))
    flames(c, 10, 22, 1, 32, frame)
    c.slant(21, 11, [4, 16], [7, 13], (x, y) => wood((x + y) % 3 ? 3.5 : 2))
  },
})

export const stormLantern = (): Piece => ({
  name: 'storm-lantern',
  w: 11,
  h: 20,
  shadow: 'round',
  glow: 120,
  lit: true,
  draw(c) {
    c.art(2, 1, ['.ooooo.', 'o.....o', 'o.....o', 'o.....o', 'o.....o'], { o: steel(3) })
    lantern(c, 1, 5)
  },
})

/** A lamp on the ceiling or under water, of which only the light is seen. */
export const hiddenLight = (glow: number): Piece => ({
  name: 'hidden-light',
  w: 2,
  h: 2,
  layer: 'light',
  glow,
  draw() {},
})
