/** A flat of one's own, shared with a cat: records, a painting that is nearly finished, and good intentions on a mat. */
import { laundryBasket } from '../pieces/bathroom'
import { roundRug, slippers, wallShelf } from '../pieces/bedroom'
import { exerciseMat, floorLamp, hangingPlant, paintSheet, picture, plant, rug, runner } from '../pieces/decor'
import { bookPile, catTree, umbrellaStand } from '../pieces/household'
import { bin, island, stool } from '../pieces/kitchen'
import {
  aquarium,
  bookcase,
  catBasket,
  coatStand,
  easel,
  pouf,
  shoeBench,
  sideArmchair,
  sideboard,
} from '../pieces/living'
import { row } from '../pieces/roles'
import { catBowls, records, wool } from '../pieces/signs-of-life'
import { flat } from '../plans/flat'

export const unitOneBedroom = flat({
  w: 832,
  h: 672,
  bedrooms: ['blue'],
  pieces: [
    // Bedroom
    [roundRug('pink', 170), 70, 240],
    [slippers(), 102, 172],
    [bookPile(), 128, 122],
    [laundryBasket(), 104, 276],
    [wallShelf(), 288, 48],
    [plant('bush', 'orange'), 236, 276],
    // Bathroom and kitchen
    [hangingPlant(), 488, 68],
    [plant('snake', 'blue'), 364, 200],
    [island(), 676, 234],
    ...row(3, 38, () => [[stool(), 691, 250]]),
    [bin(), 592, 200],
    // Living room
    [rug(252, 138, 'red'), 20, 548],
    [sideArmchair('right'), 34, 492],
    [sideArmchair('left'), 208, 492],
    [floorLamp(), 268, 476],
    [aquarium(), 206, 398],
    [picture(34, 30, 'sea', 'yellow'), 345, 346],
    [bookcase(1), 442, 396],
    [sideboard(), 504, 398],
    [roundRug('yellow', 176), 396, 512],
    [pouf('teal'), 424, 474],
    [records(), 470, 490],
    [catBasket(), 548, 444],
    [wool(), 296, 488],
    [catBowls(), 690, 402],
    [catTree(), 760, 400],
    [hangingPlant(), 740, 352],
    [rug(208, 150, 'blue'), 602, 594],
    [exerciseMat(), 296, 572],
    [paintSheet(), 66, 648],
    [easel(), 94, 634],
    [plant('snake', 'red'), 20, 646],
    [plant('palm'), 180, 648],
    // Way in
    [runner(56, 88, 'teal'), 444, 624],
    [shoeBench(), 360, 648],
    [coatStand(), 510, 648],
    [umbrellaStand(), 554, 650],
    [plant('bush', 'cream'), 770, 650],
  ],
})
