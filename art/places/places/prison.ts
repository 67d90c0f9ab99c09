/** The prison. Above the day hall: three cells, washroom, laundry. Below it: the gatehouse and the canteen. */
import { ramps } from '../../tools/palette'
import { slabs, tiledWall, tiles } from '../materials'
import { shower, washbasin, washingMachine } from '../pieces/bathroom'
import { roundRug } from '../pieces/bedroom'
import { messTable, potatoHeap, trayTrolley } from '../pieces/canteen'
import { servingLine, soupKettle } from '../pieces/canteen-kitchen'
import {
  barredWindow,
  beachPoster,
  cellBars,
  cellBed,
  cellDoor,
  cellShelf,
  chalkView,
  chessTable,
  laundryCart,
  spoil,
  steelToilet,
  tally,
} from '../pieces/cells'
import { bagScanner, homeMadeWeights, libraryTrolley, tomatoTins, visitingBooth } from '../pieces/day-hall'
import { clock } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import {
  chargeDesk,
  detectorArch,
  drain,
  hazardStripes,
  heightChart,
  keyBoard,
  lockers,
  wantedPosters,
  watchDesk,
  watchingCamera,
} from '../pieces/guards'
import { bookPile } from '../pieces/household'
import { bin } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import { easel } from '../pieces/living'
import { row } from '../pieces/adapted-pieces'
import { ball, waitingDog, wetFloor } from '../pieces/signs-of-life'
import { bench } from '../pieces/street'
import { extinguisher, floorEmblem, floorLine } from '../pieces/work-rooms'
import { mint, paintedBlocks, terrazzo } from '../pieces/work-surfaces'
import { tableTennis } from '../pieces/yard'
import type { Box, Gate, Place, Placed, Room } from '../place'

const BARS = 264 // y of the floor line on which the cells' bars stand
const concrete = slabs(ramps.plaza, 48, 32, 2.5)
const wet = { floor: tiles(ramps.tile, 12, ramps.plasterBlue), wall: tiledWall(mint, ramps.plaster) }
const dry = { floor: terrazzo(ramps.plaza, 88, 3.5), wall: paintedBlocks(ramps.teal, ramps.plaster, ramps.orange) }
const upper = ['cell_1', 'cell_2', 'cell_3', 'washroom', 'laundry'].map((name, i) => ({ name, x: 16 + i * 192 }))

export const prison: Place = {
  w: 976,
  h: 784,
  rooms: [
    ...upper.map(({ x }, i): Room => ({ x, y: 16, w: 176, h: BARS - 16, ...(i < 3 ? dry : wet) })),
    { x: 16, y: BARS, w: 944, h: 168, floor: concrete },
    {
      x: 16,
      y: 448,
      w: 400,
      h: 320,
      floor: tiles(ramps.plasterBlue, 24),
      wall: paintedBlocks(ramps.blue, ramps.plaster, ramps.yellow),
    },
    { x: 432, y: 448, w: 528, h: 320, floor: tiles(ramps.plaza, 24, ramps.plaster, 1), wall: dry.wall },
    { x: 288, y: 768, w: 48, h: 16, floor: concrete },
  ],
  gates: upper.map(({ name, x }): Gate => ({
    name,
    sides: [
      [x + 116, BARS + 14],
      [x + 116, BARS - 26],
    ],
  })),
  doorways: [
    { name: 'entry', x: 292, y: 528, floor: concrete, leaf: cellDoor() },
    { name: 'canteen', x: 472, y: 528, floor: concrete, leaf: cellDoor() },
  ],
  separateRooms: { prison_canteen: [[424, 440, 552, 344]] },
  spawn: { main: [312, 736], prison_canteen: [492, 580] },
  areas: Object.fromEntries(upper.slice(0, 3).map(({ name, x }): [string, Box] => [`${name}_area`, [x, 96, 176, 136]])),
  pieces: [
    ...upper.flatMap(({ name, x }, i): Placed[] => [
      [cellBars(96, i < 3 ? i + 1 : 0), x, BARS],
      [cellDoor(), x + 96, BARS, `${name}_door`],
      [cellBars(40), x + 136, BARS],
      [hazardStripes(40), x + 96, BARS + 9],
    ]),
    // Upper left: the cells
    ...row(3, 192, (i) => [
      [cellBed(), 22, 178, `cell_${i + 1}_bed`],
      [barredWindow(), 70, 54],
      [steelToilet(), 160, 120],
    ]),
    [tally(58), 24, 58],
    [beachPoster(), 117, 90],
    [spoil(), 116, 124],
    [cellShelf(), 214, 62],
    [tally(13), 326, 58],
    [roundRug('red', 76), 270, 184],
    [bookPile(), 262, 124],
    [tally(4), 410, 60],
    [chalkView(), 510, 64],
    [{ ...easel(), spots: [] }, 458, 140],
    [ball(), 556, 170],
    // Upper right: the washroom and the laundry
    [washbasin(), 596, 120],
    [shower(), 666, 122],
    [shower(), 718, 122],
    [drain(), 690, 166],
    ...row(3, 46, () => [[washingMachine(), 788, 120]]),
    [barredWindow(), 908, 56],
    [laundryCart(), 790, 196],
    // Middle: the day hall
    [floorLine(944, 3, 'yellow'), 16, 300],
    [chessTable(), 30, 372],
    [libraryTrolley(), 186, 366],
    [bench('orange'), 120, 430],
    [homeMadeWeights(), 362, 392],
    [drain(), 500, 350],
    [tableTennis(), 580, 396],
    [tomatoTins(), 752, 388],
    [wetFloor(), 896, 350],
    [bench('orange'), 876, 428],
    [hazardStripes(40), 292, 430],
    [hazardStripes(40), 472, 430],
    // Lower left: the gatehouse
    [watchDesk(), 20, 554],
    [keyBoard(), 124, 492],
    [wantedPosters(), 174, 492],
    [heightChart(), 232, 524],
    [watchingCamera(), 18, 468],
    [lockers(), 339, 546],
    [chargeDesk(), 84, 650],
    [floorEmblem('key', 'navy', 'yellow'), 270, 630],
    [detectorArch(), 278, 712],
    [hazardStripes(48), 288, 766],
    [bagScanner(), 346, 712],
    [waitingDog(), 232, 716],
    [visitingBooth(), 40, 740],
    [hiddenLight(400), 690, 650],
    [hiddenLight(320), 150, 640],
    [hiddenLight(300), 250, 380],
    [hiddenLight(300), 680, 380],
    [streetDoor('steel', 'street'), 288, 784],
    // Lower right: the canteen
    [watchingCamera(), 436, 468],
    [extinguisher(), 526, 510],
    [barredWindow(), 566, 488],
    [clock(), 632, 480],
    [barredWindow(), 670, 488],
    [potatoHeap(), 716, 552],
    [soupKettle(4), 796, 556],
    [soupKettle(3), 856, 556],
    [trayTrolley(), 918, 552],
    [servingLine(4, 'steel'), 802, 676],
    [messTable('orange', 'steel', 1), 572, 640],
    [messTable('orange', 'steel', 3), 464, 760],
    [messTable('orange', 'steel', 5), 650, 760],
    [bin(), 932, 764],
  ],
}
