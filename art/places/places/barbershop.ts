/** Three chairs, two dryers and a sofa to wait on. Still plain. */
import { ramps } from '../../tools/palette'
import { panelled, tiles } from '../materials'
import { mirror, washbasin } from '../pieces/bathroom'
import { sofa } from '../pieces/living'
import { row } from '../pieces/roles'
import { barberChair, hoodDryer, serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const barbershop = hall({
  foreground: true,
  floor: tiles(ramps.white, 24, ramps.steel),
  wall: panelled(ramps.plaster, ramps.woodDark),
  pieces: [
    ...row(3, 140, () => [
      [mirror(), 70, 68],
      [washbasin(), 66, 120],
      [barberChair(), 84, 210],
    ]),
    ...row(2, 60, () => [[hoodDryer(), 490, 124]]),
    [serviceCounter('red', ['checkout', 'work']), 460, 300],
    [sofa('red'), 80, 380],
  ],
})
