/** The city from afar, shown while the client's first code loads. The page repeats the picture to both sides. */
import { chance } from '../places/materials'
import { Canvas } from '../tools/canvas'
import { colourOf } from '../tools/colour'
import { sky, skyline } from './sky'

const [W, H] = [288, 200]
const STARS = 40
// The first tone is the page's background colour, into which the picture fades.
const TONES = ['#10243c', '#13294a', '#182f56', '#203862', '#2b426e', '#3a4d7a'].map((hex) => colourOf(hex))

export function farCity(): Canvas {
  const c = new Canvas(W, H)
  sky(c, 130, TONES)
  for (let star = 0; star < STARS; star++)
    c.dot(Math.floor(chance(star, 1) * W), Math.floor(chance(star, 2) * 90), colourOf('#9db3d6'))
  skyline(c, H, '#1b3157', 4, 66, 118)
  skyline(c, H, '#0d1e35', 7, 33, 66)
  return c
}
