/** Machines in rows and a till. Still plain. */
import { ramps } from '../../tools/palette'
import { panelled, tiles } from '../materials'
import { washingMachine } from '../pieces/bathroom'
import { desk } from '../pieces/bedroom'
import { fridge } from '../pieces/kitchen'
import { television } from '../pieces/living'
import { forSale, row } from '../pieces/roles'
import { serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const applianceStore = hall({
  foreground: true,
  floor: tiles(ramps.tile, 24),
  wall: panelled(ramps.plasterBlue, ramps.white),
  pieces: [
    ...row(4, 56, () => [[forSale(fridge()), 28, 126]]),
    ...row(3, 116, () => [[forSale(television()), 268, 120]]),
    ...row(4, 60, () => [[forSale(washingMachine()), 60, 260]]),
    ...row(2, 110, () => [[forSale(desk()), 70, 380]]),
    [serviceCounter('blue', ['checkout', 'work']), 440, 270],
  ],
})
