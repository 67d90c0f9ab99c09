/** Rails of clothes and a till. Still plain. */
import { ramps } from '../../tools/palette'
import { papered, planks } from '../materials'
import { mirror } from '../pieces/bathroom'
import { dresser } from '../pieces/bedroom'
import { sofa } from '../pieces/living'
import { forSale, row } from '../pieces/roles'
import { clothesRail, serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const clothingStore = hall({
  foreground: true,
  floor: planks(ramps.woodPale),
  wall: papered(ramps.pink),
  pieces: [
    ...row(3, 130, (i) => [
      [clothesRail(i), 32, 124],
      [clothesRail(i + 3), 32, 250],
    ]),
    [forSale(dresser()), 440, 118],
    [mirror(), 540, 72],
    [serviceCounter('purple', ['checkout', 'work']), 470, 260],
    [sofa('purple'), 90, 400],
  ],
})
