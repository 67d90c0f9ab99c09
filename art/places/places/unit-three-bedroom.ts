/** A flat for three households. Still plain. */
import { plant, rug } from '../pieces/decor'
import { bookcase, coatStand, shoeBench } from '../pieces/living'
import { flat } from '../plans/flat'

export const unitThreeBedroom = flat({
  w: 1152,
  h: 800,
  bedrooms: ['blue', 'orange', 'green'],
  sofa: 156,
  pieces: [
    [rug(252, 138, 'blue'), 160, 558],
    [bookcase(2), 470, 396],
    [plant('palm'), 540, 400],
    [rug(208, 150, 'red'), 922, 594],
    [shoeBench(), 690, 776],
    [coatStand(), 836, 776],
  ],
})
