/** A flat that three people share: a long table, a pinboard, and everybody's shoes. Residents can't furnish it. */
import { ramps } from '../../tools/palette'
import { brickAndPanels, cabochons, panelled, planks, tiledWall, tiles } from '../materials'
import {
  bathMat,
  bathShelf,
  bathtub,
  laundryBasket,
  mirror,
  toilet,
  towelRail,
  washbasin,
  washingMachine,
} from '../pieces/bathroom'
import { deskChair, roundRug, writingTable } from '../pieces/bedroom'
import {
  clock,
  doormat,
  floorLamp,
  paintSheet,
  picture,
  plant,
  rug,
  runner,
  threshold,
  windowWith,
} from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import {
  beanBag,
  boardGame,
  bookPile,
  coatHooks,
  crates,
  dryingRack,
  fairyLights,
  guitar,
  longTable,
  movingBoxes,
  pinboard,
  pizzaBoxes,
  roomDoor,
  shoes,
  tableFootball,
  umbrellaStand,
  wallShelfOfJars,
} from '../pieces/household'
import { bin, counter, fridge, hood, island, stool, stove, wallCupboards } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import {
  bookcase,
  chair,
  coffeeTable,
  easel,
  pouf,
  shoeBench,
  sideArmchair,
  sideboard,
  sofa,
  television,
} from '../pieces/living'
import { knitting, teaTable } from '../pieces/old-flat'
import { raised, row } from '../pieces/adapted-pieces'
import { bicycle } from '../pieces/street'
import type { Place } from '../place'

const floor = planks(ramps.woodPale, 96)
const hallWall = panelled(ramps.yellow, ramps.cream)
const bathTiles = tiles(ramps.tile, 16, ramps.cream)
const kitchenTiles = cabochons(ramps.plaster, ramps.teal)

export const homePublic: Place = {
  w: 928,
  h: 640,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 384, h: 336, floor, wall: brickAndPanels(ramps.cream) },
    { x: 416, y: 16, w: 192, h: 216, floor: bathTiles, wall: tiledWall(ramps.pink, ramps.cream) },
    { x: 624, y: 16, w: 288, h: 312, floor: kitchenTiles, wall: tiledWall(ramps.teal, ramps.cream, 46) },
    { x: 400, y: 248, w: 224, h: 104, floor, wall: hallWall },
    { x: 16, y: 368, w: 288, h: 256, floor, wall: hallWall },
    { x: 304, y: 352, w: 320, h: 272, floor },
    { x: 624, y: 328, w: 288, h: 296, floor },
    { x: 456, y: 624, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  doorways: [{ x: 436, y: 328, floor: bathTiles, leaf: innerDoor('white'), name: 'bathroom' }],
  spawn: { main: [480, 560] },
  pieces: [
    // Upper left: the living room
    [windowWith('teal', 80), 20, 78],
    [windowWith('teal', 80), 212, 78],
    [raised(fairyLights(300), 10), 20, 34],
    [rug(264, 150, 'teal'), 24, 288],
    [television(), 104, 118],
    [sideboard(), 212, 118],
    [guitar(), 304, 122],
    [bookcase(1), 334, 116],
    [plant('palm', 'orange'), 20, 124],
    [coffeeTable(), 122, 200],
    [pizzaBoxes(), 64, 130],
    [sideArmchair('right', 'yellow'), 38, 222],
    [beanBag('purple', 'left'), 222, 214],
    [sofa('red', 'up'), 102, 268],
    [teaTable(), 228, 270],
    [floorLamp('pink'), 278, 208],
    [bookPile(), 30, 262],
    [plant('bush', 'blue'), 18, 348],
    [pouf('orange'), 84, 336],
    [knitting(), 122, 338],
    [hiddenLight(400), 156, 220],
    // Upper middle: the bathroom
    [mirror(), 424, 66],
    [washbasin(), 420, 120],
    [toilet(), 486, 124],
    [bathShelf(), 480, 56],
    [towelRail('yellow', 'teal'), 540, 62],
    [washingMachine(), 526, 120],
    [laundryBasket(), 572, 122],
    [bathtub(), 496, 228],
    [bathMat('yellow'), 424, 180],
    [hiddenLight(380), 512, 150],
    // Upper right: the kitchen
    [wallShelfOfJars(), 674, 58],
    [hood(), 737, 60],
    [wallCupboards(3, 'orange'), 782, 52],
    [clock(), 886, 46],
    [fridge(), 626, 126],
    [counter(['drawers', 'cupboard'], ['bread', 'kettle'], 'orange'), 672, 128],
    [stove(), 738, 128],
    [counter(['sink', 'cupboard', 'drawers', 'cupboard'], [null, 'board', 'toaster', 'plant'], 'orange'), 780, 128],
    [island('orange'), 704, 250],
    ...row(3, 38, () => [[stool('teal'), 719, 268]]),
    [bin('teal'), 884, 196],
    [crates(), 864, 290],
    [threshold(288), 624, 332],
    [hiddenLight(420), 768, 170],
    // Middle: the hall
    [pinboard(), 552, 298],
    [writingTable(), 488, 350, 'desk'],
    [deskChair('red'), 504, 384, 'desk_seat'],
    [plant('snake', 'yellow'), 572, 352],
    [tableFootball(), 352, 470],
    [paintSheet(), 516, 548],
    [easel(), 544, 528],
    [hiddenLight(280), 440, 440],
    // Lower left: the doors of the three bedrooms
    [roomDoor('blue', 'star', 'bedroom_door'), 24, 448],
    [picture(28, 28, 'flower', 'yellow'), 78, 412],
    [roomDoor('red', 'heart'), 108, 448],
    [roomDoor('green', 'moon'), 164, 448],
    [coatHooks(), 212, 440],
    [movingBoxes(), 224, 476],
    [roundRug('pink', 170), 34, 606],
    [boardGame(), 58, 576],
    [plant('bush', 'red'), 14, 620],
    [dryingRack(), 222, 604],
    [hiddenLight(300), 118, 570],
    // Lower middle: the entrance
    [runner(56, 150, 'red'), 452, 594],
    [doormat(), 456, 620],
    [shoeBench(), 346, 618],
    [umbrellaStand(), 422, 620],
    [shoes(), 510, 620],
    [bicycle('yellow'), 556, 616],
    [streetDoor('red', 'street'), 456, 640],
    // Lower right: the table where everybody eats
    [rug(268, 170, 'blue', 'yellow'), 622, 556],
    [longTable(), 670, 488],
    ...row(3, 52, (i) => [
      [chair('down', (['yellow', 'red', 'teal'] as const)[i]), 688, 452],
      [chair('up', (['green', 'yellow', 'pink'] as const)[i]), 688, 514],
    ]),
    [chair('right', 'yellow'), 642, 486],
    [chair('left', 'red'), 840, 486],
    [hiddenLight(400), 756, 490],
    [floorLamp(), 880, 420],
    [plant('palm', 'teal'), 868, 618],
    [plant('snake', 'orange'), 836, 620],
  ],
}
