/** Offices, and the restaurant that feeds them. Still plain. */
import { ramps, type RampName } from '../../tools/palette'
import { render } from '../materials'
import { apartments, restaurant } from '../pieces/buildings'
import type { Piece } from '../place'
import { streetOf } from '../plans/street'

const offices = (wall: RampName, exit?: string): Piece =>
  apartments({
    name: `offices-${wall}`,
    w: 368,
    bays: 7,
    door: 3,
    wall: render(ramps[wall], 3.5),
    doorColour: 'navy',
    exit,
  })

export const officeStreet = streetOf([
  offices('plasterBlue', 'company'),
  restaurant(256, 'restaurant'),
  offices('plaster'),
])
