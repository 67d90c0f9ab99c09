/** Freezers, a counter and a few tables. Still plain. */
import { ramps } from '../../tools/palette'
import { panelled, tiles } from '../materials'
import { specials, tableForTwo } from '../pieces/dining'
import { row } from '../pieces/roles'
import { coffeeBar, freezer } from '../pieces/shop'
import { serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const iceCreamShop = hall({
  foreground: true,
  floor: tiles(ramps.cream, 24, ramps.pink, -0.5),
  wall: panelled(ramps.teal),
  pieces: [
    [specials(), 282, 74],
    ...row(2, 108, () => [[freezer(), 24, 130]]),
    [serviceCounter('pink', ['checkout', 'work'], ['order']), 256, 180],
    [coffeeBar(), 520, 122],
    ...row(2, 400, () => [
      [tableForTwo('pink', ['coffee', 'empty']), 64, 260],
      [tableForTwo('teal', ['empty', 'coffee']), 64, 370],
    ]),
  ],
})
