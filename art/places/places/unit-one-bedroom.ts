/** The flat with one bedroom: records, an unfinished painting, and a mat for exercises. */
import { ramps } from '../../tools/palette'
import { panelled, papered, planks, tiledWall, tiles } from '../materials'
import { bathMat, laundryBasket, towelRail } from '../pieces/bathroom'
import { nightstand, slippers } from '../pieces/bedroom'
import {
  clock,
  exerciseMat,
  floorLamp,
  hangingPlant,
  paintSheet,
  picture,
  plant,
  rug,
  windowWith,
} from '../pieces/decor'
import { bookPile, umbrellaStand } from '../pieces/household'
import { bin, island, stool, wallCupboards } from '../pieces/kitchen'
import { bookcase, coatStand, easel, pouf, shoeBench, sideArmchair, sideboard } from '../pieces/living'
import { clothesChair, teaTable } from '../pieces/old-flat'
import { moved, row } from '../pieces/adapted-pieces'
import { records } from '../pieces/signs-of-life'
import { dining, flat, sitting } from '../plans/flat'

export const unitOneBedroom = flat({
  w: 832,
  h: 672,
  doors: 'woodPale',
  bedrooms: [
    {
      cloth: 'blue',
      floor: planks(ramps.wood, 72),
      wall: papered(ramps.plasterBlue),
      pieces: [
        [nightstand(), 77, 124],
        [slippers(), 22, 198],
        [bookPile(), 240, 124],
        [laundryBasket(), 70, 278],
        [clothesChair('yellow'), 300, 216],
      ],
    },
  ],
  bathroom: {
    floor: tiles(ramps.tile, 16, ramps.plasterBlue),
    wall: tiledWall(ramps.teal, ramps.cream),
    pieces: [
      [towelRail(), 68, 66],
      [hangingPlant(), 120, 68],
      [bathMat('pink'), 112, 200],
      [plant('snake', 'blue'), -4, 200],
    ],
  },
  kitchen: {
    floor: tiles(ramps.plaza, 20, ramps.cream, 0.5),
    wall: tiledWall(ramps.cream, ramps.plaster),
    fronts: 'teal',
    pieces: [
      [wallCupboards(2), 46, 52],
      [clock(), 178, 46],
      [island(), 84, 234],
      ...row(3, 38, () => [[stool(), 99, 250]]),
      [bin(), 0, 200],
    ],
  },
  living: {
    floor: planks(ramps.woodPale),
    wall: panelled(ramps.plaster),
    windows: [[windowWith('teal', 84), 508]],
    hang: [
      [24, 64],
      [204, 72],
      [656, 128],
    ],
    pieces: [
      [rug(252, 138, 'red'), 20, 548],
      ...moved(16, 376, sitting('teal')),
      [sideArmchair('right'), 34, 492],
      [sideArmchair('left'), 208, 492],
      [teaTable(), 216, 536],
      [floorLamp(), 18, 404],
      [picture(34, 30, 'sea', 'yellow'), 345, 346],
      [bookcase(1), 442, 396],
      [sideboard(), 504, 398],
      [pouf('teal'), 566, 446],
      [records(), 596, 432],
      [hangingPlant(), 786, 352],
      [rug(208, 150, 'blue'), 602, 594],
      ...moved(620, 540, dining('red')),
      [plant('snake', 'red'), 14, 646],
      [paintSheet(), 52, 648],
      [easel(), 80, 634],
      [exerciseMat(), 166, 640],
      // Right of the front door
      [shoeBench(), 626, 654],
      [coatStand(), 578, 654],
      [umbrellaStand(), 696, 654],
      [plant('bush', 'cream'), 774, 654],
    ],
  },
})
