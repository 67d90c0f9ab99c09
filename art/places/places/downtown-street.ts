/** The gym, the hospital, the library and the prison. Still plain. */
import { ramps, type RampName } from '../../tools/palette'
import { bricks } from '../materials'
import { apartments } from '../pieces/buildings'
import type { Piece } from '../place'
import { streetOf } from '../plans/street'

const house = (exit: string, wall: RampName, doorColour: RampName): Piece =>
  apartments({ name: exit, w: 304, bays: 5, door: 2, wall: bricks(ramps[wall], 3.5), doorColour, exit })

export const downtownStreet = streetOf([
  house('gym', 'plasterBlue', 'orange'),
  house('hospital', 'white', 'teal'),
  house('library', 'brick', 'green'),
  house('prison', 'stone', 'navy'),
])
