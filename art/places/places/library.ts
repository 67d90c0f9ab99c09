/** Shelves along the wall and two tables to read at. Still plain. */
import { ramps } from '../../tools/palette'
import { panelled, planks } from '../materials'
import { rug } from '../pieces/decor'
import { bookcase, coffeeTable, sideArmchair } from '../pieces/living'
import { goodFor, row } from '../pieces/roles'
import { serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const library = hall({
  w: 704,
  floor: planks(ramps.wood),
  wall: panelled(ramps.plaster, ramps.woodDark),
  pieces: [
    ...row(9, 72, (i) => [[bookcase(i % 3), 32, 116]]),
    [rug(380, 150, 'green'), 40, 340],
    ...row(2, 170, () => [
      [goodFor(sideArmchair('right', 'red'), 'read', 'rest'), 56, 290],
      [coffeeTable(), 106, 286],
      [goodFor(sideArmchair('left', 'red'), 'read', 'rest'), 174, 290],
    ]),
    [serviceCounter('wood', ['work', 'checkout']), 520, 290],
  ],
})
