/** An office floor for two firms: programmers work on the left, traders on the right. */
import { ramps } from '../../tools/palette'
import { panelled, planks, tiles } from '../materials'
import { deskChair, roundRug } from '../pieces/bedroom'
import { clock, doormat, inlay, plant, runner } from '../pieces/decor'
import { divider } from '../pieces/dining'
import { streetDoor } from '../pieces/doors'
import { beanBag, pizzaBoxes, tableFootball } from '../pieces/household'
import { hiddenLight } from '../pieces/lamps'
import { coatStand } from '../pieces/living'
import {
  campBed,
  copier,
  frontDesk,
  glassWall,
  meetingTable,
  officeDesk,
  serverRack,
  skylineWindow,
  strayPapers,
  taskBoard,
  timeClock,
} from '../pieces/office'
import { row } from '../pieces/adapted-pieces'
import { coffeeBar } from '../pieces/shop'
import { scooter } from '../pieces/signs-of-life'
import { bicycle } from '../pieces/street'
import { bull, candles, gong, priceWall } from '../pieces/trading'
import { swingDoor, waterCooler } from '../pieces/work-rooms'
import { carpetTiles, terrazzo } from '../pieces/work-surfaces'
import type { Place, Placed } from '../place'

const floor = terrazzo(ramps.plaza, 64, 4.5)

const programmers = (first: number, y: number): Placed[] =>
  row(3, 92, (i) => [
    [officeDesk('teal', first + i), 24, y],
    [deskChair(i % 2 ? 'yellow' : 'orange'), 46, y + 32],
  ])

const traders = (first: number, y: number): Placed[] =>
  row(3, 92, (i) => [
    [officeDesk('navy', first + i, candles), 582, y],
    [deskChair('red'), 604, y + 32],
  ])

export const company: Place = {
  w: 880,
  h: 640,
  rooms: [
    { x: 16, y: 16, w: 528, h: 608, floor, wall: panelled(ramps.white, ramps.teal, 22) },
    { x: 544, y: 16, w: 320, h: 608, floor, wall: panelled(ramps.navy, ramps.woodDark, 26) },
    { x: 16, y: 102, w: 336, h: 298, floor: carpetTiles(ramps.plasterBlue, 2) },
    { x: 544, y: 102, w: 320, h: 298, floor: carpetTiles(ramps.blue, 2) },
    { x: 16, y: 432, w: 288, h: 192, floor: planks(ramps.woodPale) },
    { x: 608, y: 456, w: 256, h: 168, floor: carpetTiles(ramps.teal, 3) },
    { x: 416, y: 624, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [448, 580] },
  pieces: [
    // Upper left: the programmers
    [inlay(336, 304), 16, 400],
    [skylineWindow(244), 108, 82],
    [serverRack(0), 18, 118],
    [serverRack(1), 60, 118],
    [campBed(), 120, 124],
    [pizzaBoxes(), 204, 122],
    [plant('palm', 'white'), 306, 122],
    ...programmers(0, 216),
    ...programmers(3, 340),
    // Upper middle: the way to the canteen
    [waterCooler(), 358, 114],
    [swingDoor('orange', 'bowl', 'canteen'), 416, 96],
    [clock(), 500, 48],
    [plant('snake', 'orange'), 500, 122],
    [taskBoard(), 354, 250],
    [copier(), 358, 366],
    [strayPapers(), 430, 388],
    // Upper right: the traders
    [inlay(320, 304), 544, 400],
    [priceWall(), 612, 82],
    [gong(), 554, 116],
    [plant('bush', 'yellow'), 818, 122],
    ...traders(6, 216),
    ...traders(9, 340),
    // Lower left: coffee and games
    [inlay(288, 192), 16, 624],
    [coffeeBar(), 20, 484],
    [divider(110), 96, 456],
    [tableFootball(), 186, 560],
    [roundRug('navy', 140), 22, 612],
    [beanBag('orange'), 34, 574],
    [beanBag('teal', 'left'), 94, 600],
    [scooter('yellow'), 260, 618],
    // Lower right: the meeting room
    [inlay(256, 168), 608, 624],
    [glassWall(180), 684, 464],
    [meetingTable(), 700, 600],
    [bull(), 476, 300],
    [plant('bush', 'white'), 614, 618],
    // Lower middle: the entrance
    [frontDesk(), 462, 496],
    [timeClock(), 324, 500],
    [runner(48, 90, 'navy'), 424, 598],
    [coatStand(), 360, 620],
    [plant('snake', 'white'), 494, 620],
    [bicycle('red'), 538, 620],
    [hiddenLight(300), 150, 540],
    [hiddenLight(280), 510, 500],
    [doormat(), 424, 620],
    [streetDoor('glass', 'street', 64), 416, 640],
  ],
}
