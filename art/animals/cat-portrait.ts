/** A cat's face on 32 × 32 pixels, in the marks of its coat. */
import type { Pixels } from '../residents/layer'
import { outline } from '../residents/shape'
import { Animal, pixelArt, symmetric, type Marks } from './animal'
import { CAT_INKS, marksOf } from './cat'
import type { Coat, Part } from './coats'

/**
 * The 27 rows cover rows 2 to 28. When drawCatPortrait asks for marks, it maps them onto rows 20
 * to 34 of the small head, so a change of height needs a new scale there.
 */
const HEAD = symmetric(
  2,
  `...##..........
   ..####.........
   ..##p##........
   ..#ppp##.......
   ..#pppp##......
   ..#pppp###.####
   ..#nppp########
   ..#nnp#########
   ..#nn##########
   ..#############
   ..#############
   .##############
   .##############
   .##############
   ###############
   ###############
   ###############
   ###############
   ###############
   ###############
   .##############
   .##############
   ..#############
   ...############
   .....##########
   .......########
   ..........#####`,
)
const RUFF = outline('=16,15 3,15 0,19.6! 1.6,21 0,24! 3,25 2.6,28! 8,28.4 16,30.4')
const EYE = '.kkkk. kookkk kookkk kikkik kijjik .kjjk.'
const NIGHT_EYE = '.iiii. iookki jookkj jkkkkj jjkkjj .jjjj.'
const WINK = '...... ...... ...... l....l .llll.'
const NOSE = symmetric(21, '..np ...n m..m .mm.')
const WHISKERS = symmetric(21, '---.......... ............. .---.........')
const MUSHROOM = pixelArt(
  7,
  1,
  `......rrrrrr......
   ....rrrrrrrrrr....
   ..rrrsssrrrrrrrr..
   .rrrrsssrrrrssrrr.
   rrrrrsssrrrrssrrrr
   rrssrrrrrrrrrrrrrr
   rrssrrrrrssrrrrrrr
   rrrrrrrrrrrrrrrrrr
   .rrrrrrrrrrrrrrrr.`,
)

export function drawCatPortrait(coat: Coat): Pixels {
  // Pixel (6, 15) asks the small head for (10, 27): 15.5 - 9.5 / 1.7 is 9.9, and 20 + 13 / 1.85 is
  // 27.03. The rounding matters, because stripes compare coordinates for equality, as in y === 29.
  const small = marksOf(coat)
  // The marks of the small head, spread over the large one.
  const marks: Marks<Part> = (part, x, y) =>
    small(part, Math.round(15.5 + (x - 15.5) / 1.7), Math.round(20 + (y - 2) / 1.85), 0)
  // Size 32 and foot 48 make the origin [0, 0], so coordinates here are pixels of the picture.
  const cat = new Animal({ size: 32, foot: 48, marks, inks: CAT_INKS }, {})
  if (coat.fluffy) cat.lay('face', RUFF)
  cat.draw('face', HEAD, [0, 0], { dim: coat.fluffy ? 0 : 2, seamless: true })
  const eye = coat.dark ? NIGHT_EYE : EYE
  // A wink replaces the left eye alone; the right one stays open.
  cat.drawFlat('face', pixelArt(6, 15, coat.winks ? WINK : eye))
  cat.drawFlat('face', pixelArt(20, 15, eye))
  cat.drawFlat('face', NOSE)
  cat.drawFlat('face', WHISKERS, [0, 1])
  // Last, so that it lies over the head.
  if (coat.cap) cat.draw('face', MUSHROOM)
  return cat.finish()
}
