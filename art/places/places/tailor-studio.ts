/** Six sewing machines, as many as the studio has set up. Still plain. */
import { ramps } from '../../tools/palette'
import { papered, planks } from '../materials'
import { windowWith } from '../pieces/decor'
import { tableForTwo } from '../pieces/dining'
import { row } from '../pieces/roles'
import { clothesRail, serviceCounter, sewingMachine } from '../pieces/trades'
import { hall } from '../plans/hall'

export const tailorStudio = hall({
  floor: planks(ramps.woodPale),
  wall: papered(ramps.plaster),
  pieces: [
    ...row(3, 120, (i) => [
      [windowWith('teal'), 50, 76],
      [sewingMachine(i), 50, 170, `sewing_machine_${i}`],
      [sewingMachine(i + 3), 50, 300, `sewing_machine_${i + 3}`],
    ]),
    [tableForTwo('teal', ['coffee', 'soup']), 100, 430],
    [clothesRail(), 490, 124],
    [serviceCounter('teal', ['checkout', 'work']), 470, 290],
  ],
})
