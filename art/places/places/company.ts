/** Desks in two rows and the clock by the door. Still plain. */
import { ramps } from '../../tools/palette'
import { panelled, tiles } from '../materials'
import { desk, deskChair } from '../pieces/bedroom'
import { windowWith } from '../pieces/decor'
import { roomDoor } from '../pieces/household'
import { row } from '../pieces/roles'
import { coffeeBar } from '../pieces/shop'
import { timeClock } from '../pieces/trades'
import { hall } from '../plans/hall'

export const company = hall({
  w: 768,
  h: 512,
  floor: tiles(ramps.plasterBlue, 32),
  wall: panelled(ramps.white, ramps.white),
  pieces: [
    ...row(5, 116, () => [
      [windowWith('navy'), 44, 76],
      [desk(), 36, 190],
      [deskChair('navy'), 64, 226],
      [desk(), 36, 330],
      [deskChair('navy'), 64, 366],
    ]),
    [roomDoor('green', 'heart', 'canteen'), 676, 96],
    [coffeeBar(), 670, 260],
    [timeClock(), 460, 450],
  ],
})
