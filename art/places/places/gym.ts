/** Treadmills, bags and mats. Still plain. */
import { ramps } from '../../tools/palette'
import { panelled, planks } from '../materials'
import { mirror } from '../pieces/bathroom'
import { exerciseMat } from '../pieces/decor'
import { row } from '../pieces/roles'
import { punchBag, treadmill } from '../pieces/sport'
import { bench } from '../pieces/street'
import { serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const gym = hall({
  w: 704,
  floor: planks(ramps.woodPale, 120),
  wall: panelled(ramps.plasterBlue, ramps.white),
  pieces: [
    ...row(6, 110, () => [
      [mirror(90), 30, 70],
      [treadmill(), 36, 160],
    ]),
    ...row(3, 120, () => [[exerciseMat(), 36, 270]]),
    ...row(3, 84, () => [[punchBag(), 460, 280]]),
    [serviceCounter('navy', ['checkout', 'work']), 100, 380],
    [bench(), 470, 410],
  ],
})
