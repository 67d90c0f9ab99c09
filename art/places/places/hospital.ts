/** A ward of two beds, a desk and a waiting corner. Still plain. */
import { ramps } from '../../tools/palette'
import { tiledWall, tiles } from '../materials'
import { washbasin } from '../pieces/bathroom'
import { desk, deskChair, nightstand, singleBed } from '../pieces/bedroom'
import { windowWith } from '../pieces/decor'
import { roomDoor } from '../pieces/household'
import { row } from '../pieces/roles'
import { bench } from '../pieces/street'
import { serviceCounter } from '../pieces/trades'
import { hall } from '../plans/hall'

export const hospital = hall({
  foreground: true,
  floor: tiles(ramps.tile, 24),
  wall: tiledWall(ramps.teal, ramps.white, 36),
  pieces: [
    ...row(2, 130, (i) => [
      [windowWith('white'), 30, 76],
      [singleBed('teal'), 46, 178, `patient_bed_${i}`],
      [nightstand('white'), 96, 116],
    ]),
    [desk(), 310, 124],
    [deskChair('white'), 338, 160],
    [washbasin(), 430, 120],
    [roomDoor('green', 'heart', 'canteen'), 530, 96],
    [serviceCounter('white', ['work', 'checkout']), 440, 300],
    ...row(2, 96, () => [[bench('teal'), 70, 350]]),
  ],
})
