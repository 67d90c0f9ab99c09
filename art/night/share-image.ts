/** Draws the preview picture of shared links, and the icon for a phone's home screen. */
import { ICONS } from '../icons/catalogue'
import { sketch } from '../icons/sketch'
import { resident } from '../places/resident'
import { CAST } from '../residents/cast'
import { Canvas } from '../tools/canvas'
import { mix, pack, unpack } from '../tools/colour'
import { ramps } from '../tools/palette'
import { banner } from './banner'
import { sky } from './sky'

const NEIGHBOURS = [
  ['Milo', 'walk', 'right', 40, 250],
  ['Inés', 'walk', 'right', 66, 258],
  ['Pepe', 'idle', 'down', 104, 204],
  ['Zola', 'idle', 'right', 366, 256],
  ['Otis', 'idle', 'left', 396, 256],
  ['Freya', 'walk', 'left', 470, 258],
] as const

/** 1200 x 630, without words: the page's title stands beside it in the reader's language. */
export function shareImage(): Canvas {
  const c = banner().scaled(1, 220, 0, 600, 315)
  for (const [who, does, facing, x, foot] of NEIGHBOURS) {
    c.oval(x + 6, foot - 4, 20, 6, (i, j) => pack(mix(unpack(c.get(i, j)), [9, 17, 41], 0.35)))
    c.draw(resident(CAST[who], does, facing, 1), x, foot - 64)
  }
  return c.scaled(2)
}

/** 180 x 180: a house under the moon. */
export function appIcon(): Canvas {
  const c = new Canvas(45, 45)
  sky(c, 70)
  c.oval(-14, 35, 73, 26, ramps.leaf(1.5))
  for (const [x, y] of [
    [6, 6],
    [14, 10],
    [22, 4],
    [4, 17],
    [41, 23],
  ] as const)
    c.dot(x, y, ramps.cream(3))
  c.draw(sketch(ICONS.moon, 12, 32), 31, 2)
  c.draw(sketch(ICONS.housing, 32), 6, 10)
  return c.scaled(4)
}
