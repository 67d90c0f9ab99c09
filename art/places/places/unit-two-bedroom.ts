/** A flat for two households. Still plain. */
import { roundRug } from '../pieces/bedroom'
import { floorLamp, plant, rug } from '../pieces/decor'
import { island } from '../pieces/kitchen'
import { bookcase, coatStand, shoeBench, sideArmchair, sideboard } from '../pieces/living'
import { flat } from '../plans/flat'

export const unitTwoBedroom = flat({
  w: 1152,
  h: 672,
  bedrooms: ['blue', 'orange'],
  pieces: [
    [roundRug('pink', 150), 70, 240],
    [roundRug('yellow', 150), 410, 240],
    [rug(252, 138, 'teal'), 20, 548],
    [sideArmchair('right'), 34, 492],
    [sideArmchair('left'), 208, 492],
    [floorLamp(), 268, 476],
    [bookcase(2), 350, 396],
    [sideboard(), 424, 398],
    [plant('palm'), 530, 400],
    [island(), 996, 232],
    [rug(208, 150, 'red'), 922, 594],
    [shoeBench(), 690, 648],
    [coatStand(), 836, 648],
  ],
})
