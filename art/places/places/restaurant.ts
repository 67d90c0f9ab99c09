/** A family restaurant with checked tablecloths, a pizza oven and a birthday party. */
import { ramps } from '../../tools/palette'
import { brickAndPanels, cabochons, planks, tiledWall, tiles } from '../materials'
import { clock, doormat, inlay, plant, rug, runner, sconce, windowWith } from '../pieces/decor'
import {
  barCounter,
  birthdayTable,
  booth,
  byCandlelight,
  cakeTrolley,
  divider,
  fern,
  highChair,
  hostDesk,
  panRail,
  piano,
  pizzaOven,
  platesCounter,
  settle,
  specials,
  tableForTwo,
  wineRack,
} from '../pieces/dining'
import { streetDoor } from '../pieces/doors'
import { photoWall, umbrellaStand } from '../pieces/household'
import { bin, counter, fridge, hood, stool, stove } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import { aquarium, chair, coatStand } from '../pieces/living'
import { row } from '../pieces/adapted-pieces'
import { balloons, wetFloor } from '../pieces/signs-of-life'
import type { Place } from '../place'

const floor = planks(ramps.wood, 96)
const terracotta = cabochons(ramps.plaster, ramps.brick, 24, 3.5)
const kitchenTiles = tiles(ramps.tile, 20, ramps.white, 0.5)

export const restaurant: Place = {
  w: 880,
  h: 640,
  rooms: [
    { x: 16, y: 16, w: 480, h: 608, floor, wall: brickAndPanels(ramps.woodDark) },
    { x: 512, y: 16, w: 352, h: 232, floor: kitchenTiles, wall: tiledWall(ramps.white, ramps.plaster, 60) },
    { x: 496, y: 248, w: 368, h: 376, floor },
    { x: 496, y: 248, w: 368, h: 96, floor: terracotta },
    { x: 352, y: 480, w: 200, h: 144, floor: terracotta },
    { x: 400, y: 624, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [424, 500] },
  pieces: [
    // Upper left: booths under the windows
    ...row(2, 140, () => [
      [windowWith('green', 88), 42, 74],
      [sconce(), 148, 56],
    ]),
    [booth('green', ['pasta', 'wine', 'soup', 'pasta']), 20, 166],
    [booth('green', ['wine', 'soup', 'pasta', 'empty']), 160, 166],
    [photoWall(), 310, 66],
    [piano(), 304, 128],
    [specials(), 400, 74],
    [plant('snake', 'red'), 456, 124],
    // Upper right: the kitchen
    [panRail(), 562, 58],
    [fridge(), 514, 126],
    [counter(['sink', 'drawers'], [null, 'board'], 'white'), 562, 128],
    [pizzaOven(), 632, 132],
    ...row(2, 44, () => [
      [hood(), 744, 60],
      [stove(), 745, 128],
    ]),
    [clock(), 838, 50],
    [bin(), 836, 126],
    [platesCounter(140), 512, 256],
    [barCounter(166), 698, 256],
    ...row(3, 34, () => [[stool('green'), 707, 272]]),
    // Left and lower right: the dining room
    ...row(3, 150, (i) => [
      [byCandlelight(tableForTwo('red', i === 1 ? ['coffee', 'coffee'] : ['wine', 'pasta'])), 34, 276 + (i % 2) * 14],
    ]),
    [divider(118), 16, 386],
    [wineRack(86), 196, 386],
    [divider(62), 282, 386],
    [cakeTrolley(), 410, 388],
    [rug(280, 168, 'navy', 'yellow'), 36, 588],
    [birthdayTable(), 100, 524],
    ...row(3, 44, () => [
      [chair('down', 'red'), 116, 488],
      [chair('up', 'red'), 116, 550],
    ]),
    [chair('right', 'red'), 72, 520],
    [chair('left', 'red'), 248, 520],
    [balloons(), 52, 502],
    [balloons(), 264, 504],
    [rug(284, 240, 'red', 'yellow'), 568, 610],
    [byCandlelight(tableForTwo('green', ['pasta', 'pasta'])), 580, 446],
    [byCandlelight(tableForTwo('green', ['soup', 'empty'])), 728, 446],
    [booth('green', ['soup', 'wine', 'empty', 'coffee']), 574, 592],
    [booth('green', ['coffee', 'pasta', 'wine', 'soup']), 714, 592],
    [highChair(), 692, 446],
    [wetFloor(), 520, 330],
    // Lower middle: the entrance
    [inlay(200, 144), 352, 624],
    [inlay(368, 96), 496, 344],
    [runner(48, 116, 'red'), 400, 600],
    [settle('green'), 470, 470],
    [{ ...aquarium(), spots: [] }, 322, 470],
    [hostDesk(), 490, 568],
    [coatStand(), 354, 620],
    [umbrellaStand(), 362, 530],
    [fern(), 506, 624],
    [hiddenLight(360), 688, 190],
    [hiddenLight(320), 176, 530],
    [doormat(), 400, 620],
    [streetDoor('red', 'street_exit'), 400, 640],
  ],
}
