/** The ice-cream parlour: sixteen flavours, a walrus on the board, and a cone that somebody has dropped. */
import { ramps } from '../../tools/palette'
import { tiles } from '../materials'
import { doormat, inlay, plant, windowWith } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import {
  cakeTower,
  chocolateFountain,
  coneCounter,
  flavourBoard,
  gelatoCase,
  lollyChest,
  milkBar,
  softServe,
  toppings,
} from '../pieces/ices'
import { hiddenLight } from '../pieces/lamps'
import {
  chocolate,
  doughnutTable,
  droppedCone,
  giantCone,
  gumballs,
  icedWall,
  jukebox,
  macaronSeat,
  parlourTable,
  sprinkles,
  swirlRug,
  windowSeat,
} from '../pieces/parlour'
import { balloons, scooter } from '../pieces/signs-of-life'
import type { Place } from '../place'

export const iceCreamShop: Place = {
  w: 704,
  h: 496,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 672, h: 464, floor: sprinkles, wall: icedWall },
    { x: 16, y: 96, w: 360, h: 112, floor: tiles(ramps.cream, 16, ramps.pink, -1) },
    { x: 416, y: 176, w: 272, h: 304, floor: chocolate },
    { x: 328, y: 480, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [352, 428] },
  pieces: [
    // Upper left: the counter, and what stands behind it
    [inlay(360, 112), 16, 208],
    [toppings(), 20, 118],
    [flavourBoard(), 158, 74],
    [milkBar(), 142, 118],
    [softServe(), 280, 118],
    [gelatoCase(), 16, 230],
    [coneCounter(), 210, 230],
    // Upper right: seats at the window
    [jukebox(), 392, 116],
    [windowWith('yellow', 96), 478, 74],
    [windowSeat(), 464, 124],
    [cakeTower(), 620, 128],
    // Lower right: tables
    [inlay(272, 304), 416, 480],
    [parlourTable(0), 432, 250],
    [parlourTable(1), 568, 276],
    [parlourTable(2), 432, 350],
    [parlourTable(3), 568, 376],
    [parlourTable(5), 432, 446],
    [gumballs(), 646, 472],
    [balloons(), 610, 474],
    // Lower left: the children's corner
    [swirlRug(), 26, 462],
    [doughnutTable(), 92, 424],
    [macaronSeat('pink', 'right'), 52, 420],
    [macaronSeat('yellow', 'left'), 158, 420],
    [macaronSeat('purple', 'right'), 96, 470],
    [lollyChest(), 18, 336],
    [droppedCone(), 340, 300],
    [chocolateFountain(), 206, 358],
    [scooter('teal'), 226, 474],
    [giantCone(), 274, 476],
    [plant('bush', 'pink'), 376, 476],
    [hiddenLight(220), 160, 240],
    [hiddenLight(250), 552, 340],
    [hiddenLight(150), 124, 424],
    [doormat(), 328, 476],
    [streetDoor('pink', 'street'), 328, 496],
  ],
}
