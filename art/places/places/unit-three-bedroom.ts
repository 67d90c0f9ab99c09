/** The flat with three bedrooms, in an old warehouse: a band's instruments and a model railway. */
import { ramps } from '../../tools/palette'
import { planks, tiledWall, tiles } from '../materials'
import { bathMat, laundryBasket, towelRail } from '../pieces/bathroom'
import { roundRug, slippers } from '../pieces/bedroom'
import { exerciseMat, floorLamp, plant, rug } from '../pieces/decor'
import { driftwood, girdered, mosaic } from '../pieces/home-surfaces'
import {
  beanBag,
  bookPile,
  crates,
  dryingRack,
  guitar,
  longTable,
  pizzaBoxes,
  shoes,
  tableFootball,
  wallShelfOfJars,
} from '../pieces/household'
import { bin, island, stool, wallCupboards } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import { bookcase, chair, coatStand, pouf, shoeBench, sideArmchair } from '../pieces/living'
import {
  amplifier,
  dartboard,
  drumKit,
  factoryWindow,
  hammock,
  lavaLamp,
  modelRailway,
  neonNotes,
  pillar,
  pinball,
  skateboard,
  surfboard,
  telescope,
} from '../pieces/loft'
import { bedsideStool, clothesChair } from '../pieces/old-flat'
import { moved, row } from '../pieces/adapted-pieces'
import { ball, records } from '../pieces/signs-of-life'
import { bicycle } from '../pieces/street'
import { flat, sitting } from '../plans/flat'

const boards = planks(ramps.woodPale, 120, 14)
const window = factoryWindow(76)

export const unitThreeBedroom = flat({
  w: 1152,
  h: 800,
  deep: 312,
  doors: 'teal',
  bedrooms: [
    {
      cloth: 'purple',
      floor: boards,
      wall: girdered(ramps.pink, 4),
      window,
      pieces: [
        [lavaLamp('orange'), 78, 122],
        [guitar(), 178, 236],
        [records(), 70, 328],
      ],
    },
    {
      cloth: 'orange',
      floor: boards,
      wall: girdered(ramps.teal, 4.5),
      window,
      pieces: [
        [bedsideStool('yellow'), 78, 118],
        [surfboard(), 182, 244],
        [laundryBasket(), 72, 326],
        [ball(), 110, 324],
      ],
    },
    {
      cloth: 'navy',
      floor: boards,
      wall: girdered(ramps.yellow, 4.5),
      window,
      pieces: [
        [bookPile(), 80, 118],
        [telescope(), 166, 236],
        [slippers(), 2, 200],
        [clothesChair('blue'), 72, 326],
      ],
    },
  ],
  bathroom: {
    floor: mosaic(ramps.tile, ramps.plasterBlue),
    wall: tiledWall(ramps.green, ramps.white, 60),
    pieces: [
      [towelRail('orange', 'purple'), 68, 66],
      [bathMat('orange'), 116, 248],
      [dryingRack(), 122, 204],
      [plant('palm', 'white'), -2, 224],
    ],
  },
  kitchen: {
    floor: tiles(ramps.steel, 20, ramps.white),
    wall: girdered(ramps.white, 3.5),
    fronts: 'red',
    pieces: [
      [wallShelfOfJars(), 48, 56],
      [wallCupboards(2, 'red'), 156, 58],
      [island('red'), 84, 244],
      ...row(3, 38, () => [[stool('yellow'), 99, 260]]),
      [bin('red'), 0, 200],
      [crates(), 178, 326],
      [pizzaBoxes(), 140, 326],
    ],
  },
  living: {
    floor: planks(driftwood, 120, 14),
    wall: girdered(ramps.brick),
    windows: [[factoryWindow(148), 766]],
    hang: [
      [212, 160],
      [1044, 88],
    ],
    pieces: [
      // Left: the band's instruments
      [neonNotes(), 48, 392],
      [roundRug('blue', 120), 18, 530],
      [drumKit(), 36, 506],
      [amplifier(), 16, 442],
      [guitar(), 124, 444],
      [floorLamp('orange'), 16, 680],
      [plant('palm', 'teal'), 12, 782],
      [hammock(), 24, 744],
      [bookPile(), 144, 750],
      [pillar(), 446, 716],
      [hiddenLight(340), 100, 500],
      [hiddenLight(320), 380, 730],
      // Left of the middle: television and games
      [rug(252, 138, 'teal', 'yellow'), 428, 596],
      ...moved(424, 424, sitting('orange')),
      [bookcase(3), 432, 444],
      [sideArmchair('right', 'navy'), 442, 540],
      [beanBag('yellow', 'left'), 620, 536],
      [pouf('purple'), 628, 584],
      [pinball(), 660, 468],
      [modelRailway(), 490, 764],
      [skateboard(), 200, 776],
      [tableFootball(), 290, 758],
      // Right of the middle: under the window
      [plant('bush', 'red'), 764, 446],
      [plant('snake', 'yellow'), 880, 446],
      [exerciseMat('teal'), 750, 580],
      [pillar(), 850, 716],
      // Right: the dining table
      [hiddenLight(400), 1010, 600],
      [dartboard(), 984, 396],
      [rug(244, 170, 'orange', 'navy'), 888, 668],
      [longTable(), 924, 600],
      ...row(3, 52, (i) => [
        [chair('down', (['teal', 'purple', 'yellow'] as const)[i]), 942, 564],
        [chair('up', (['navy', 'green', 'teal'] as const)[i]), 942, 626],
      ]),
      [plant('palm', 'orange'), 1094, 780],
      // On both sides of the front door
      [shoeBench(), 690, 780],
      [coatStand(), 650, 780],
      [shoes(), 826, 780],
      [bicycle('red'), 920, 764],
      [bicycle('teal'), 950, 780],
    ],
  },
})
