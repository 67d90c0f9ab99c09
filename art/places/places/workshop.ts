/** Six mills, as many as the workshop has set up. Still plain. */
import { ramps } from '../../tools/palette'
import { bareWall, slabs } from '../materials'
import { windowWith } from '../pieces/decor'
import { row } from '../pieces/roles'
import { delivery } from '../pieces/shop'
import { mill, serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const workshop = hall({
  floor: slabs(ramps.plaza),
  wall: bareWall(),
  pieces: [
    ...row(3, 120, (i) => [
      [mill(i), 50, 150, `mill_${i}`],
      [mill(i + 3), 50, 300, `mill_${i + 3}`],
    ]),
    [windowWith('green'), 420, 76],
    [delivery(), 500, 140],
    [serviceCounter('green', ['checkout', 'work']), 470, 290],
  ],
})
