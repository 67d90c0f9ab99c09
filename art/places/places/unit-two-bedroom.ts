/** The flat with two bedrooms, in an old house: a tiled stove, fresh pies, and an unfinished jigsaw. */
import { ramps } from '../../tools/palette'
import { clay, planks, tiledWall, tiles } from '../materials'
import { bathMat, laundryBasket, towelRail } from '../pieces/bathroom'
import { roundRug, slippers } from '../pieces/bedroom'
import { floorLamp, picture, plant, rug, windowWith } from '../pieces/decor'
import { chevrons, mosaic, paintedTiles, printed, sage } from '../pieces/home-surfaces'
import { bookPile, crates, dryingRack, shoes, umbrellaStand, wallShelfOfJars } from '../pieces/household'
import { bin } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import { bookcase, coatStand, pouf, shoeBench, sideArmchair, sideboard } from '../pieces/living'
import {
  bakingTable,
  bedsideStool,
  clothesChair,
  herbs,
  jigsawTable,
  knitting,
  logBasket,
  longcaseClock,
  openSuitcase,
  plantSteps,
  plateDresser,
  radiator,
  teaTable,
  tiledStove,
} from '../pieces/old-flat'
import { moved } from '../pieces/adapted-pieces'
import { wateringCan } from '../pieces/signs-of-life'
import { dining, flat, sitting } from '../plans/flat'

export const unitTwoBedroom = flat({
  w: 1152,
  h: 672,
  doors: 'wood',
  bedrooms: [
    {
      cloth: 'pink',
      floor: planks(ramps.woodPale, 72),
      wall: printed(ramps.cream, 'sprig', sage),
      pieces: [
        [bedsideStool('red'), 78, 118],
        [slippers(), 24, 198],
        [plantSteps(), 176, 116],
        [wateringCan(), 152, 124],
        [clothesChair('green'), 284, 214],
        [laundryBasket(), 70, 278],
      ],
    },
    {
      cloth: 'orange',
      floor: planks(ramps.woodPale, 72),
      wall: printed(ramps.blue, 'star'),
      pieces: [
        [bedsideStool('teal'), 78, 118],
        [bookPile(), 224, 122],
        [openSuitcase('red'), 100, 280],
        [clothesChair('red'), 284, 214],
        [plant('snake', 'yellow'), 62, 280],
      ],
    },
  ],
  bathroom: {
    floor: mosaic(ramps.tile, ramps.glass),
    wall: tiledWall(ramps.yellow, ramps.cream),
    pieces: [
      [towelRail('blue', 'white'), 68, 66],
      [bathMat('blue'), 116, 198],
      [laundryBasket(), 0, 196],
      [plant('snake', 'blue'), 174, 190],
    ],
  },
  kitchen: {
    floor: tiles(clay, 20),
    wall: paintedTiles(),
    fronts: 'blue',
    pieces: [
      [wallShelfOfJars(), 48, 54],
      [herbs(), 158, 52],
      [bakingTable(), 96, 238],
      [crates(), 178, 280],
      [bin('blue'), 0, 196],
    ],
  },
  living: {
    floor: chevrons(ramps.wood),
    wall: printed(sage, 'lily', ramps.cream, 30),
    windows: [
      [windowWith('yellow', 80), 456],
      [windowWith('yellow', 80), 836],
    ],
    hang: [
      [204, 58],
      [324, 128],
      [976, 72],
    ],
    pieces: [
      // Left: round the television
      [rug(252, 138, 'yellow', 'red'), 20, 548],
      ...moved(16, 376, sitting('green')),
      [picture(34, 30, 'hills', 'yellow'), 22, 340],
      [picture(22, 26, 'flower'), 62, 334],
      [plant('palm', 'blue'), 16, 402],
      [sideArmchair('right', 'red'), 34, 492],
      [pouf('red'), 216, 488],
      [floorLamp('cream'), 246, 470],
      [jigsawTable(), 60, 646],
      [plant('bush', 'orange'), 14, 652],
      [sideboard(), 160, 626],
      // Middle: along the wall
      [radiator(), 466, 377],
      [bookcase(2), 538, 396],
      [longcaseClock(), 668, 392],
      // Right of the middle: armchairs by the stove
      [tiledStove(), 766, 402],
      [logBasket(), 830, 398],
      [roundRug('red', 200), 690, 556],
      [sideArmchair('right', 'yellow'), 712, 508],
      [teaTable(), 772, 510],
      [sideArmchair('left', 'teal'), 820, 508],
      [knitting(), 806, 540],
      [hiddenLight(300), 790, 510],
      // Right: the dining table
      [plateDresser(), 1052, 396],
      [rug(208, 150, 'blue'), 922, 594],
      ...moved(950, 540, dining('yellow')),
      [plant('palm', 'cream'), 1094, 654],
      // On both sides of the front door
      [shoeBench(), 690, 652],
      [umbrellaStand(), 660, 652],
      [coatStand(), 826, 652],
      [shoes(), 866, 652],
      [dryingRack(), 990, 654],
    ],
  },
})
