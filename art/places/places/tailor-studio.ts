/** The tailors' studio: six sewing machines for hire, shelves of cloth, and a corner where customers try on clothes. */
import { ramps } from '../../tools/palette'
import { papered, panelled, tiles } from '../materials'
import { roundRug } from '../pieces/bedroom'
import { doormat, floorLamp, inlay, plant, runner, sconce, windowWith } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import {
  dressForm,
  finishedOrders,
  fittingBooth,
  ragMat,
  sketches,
  tailorsCounter,
  threefoldMirror,
  weddingDress,
} from '../pieces/dressmaking'
import { chevrons } from '../pieces/home-surfaces'
import { hiddenLight } from '../pieces/lamps'
import { catBasket, sideArmchair } from '../pieces/living'
import { row } from '../pieces/adapted-pieces'
import {
  boltBasket,
  buttonDrawers,
  clothShelves,
  cuttingTable,
  dyeVat,
  ironingBoard,
  sewingMachine,
  spinningWheel,
  threadRack,
} from '../pieces/sewing'
import { wool } from '../pieces/signs-of-life'
import { sweepings } from '../pieces/work-rooms'
import { carpetTiles } from '../pieces/work-surfaces'
import type { Place, Placed } from '../place'

const floor = chevrons(ramps.woodPale, 4)
const machines = (first: number, y: number): Placed[] =>
  row(3, 126, (i) => [
    [ragMat(first + i + (first ? 1 : 0)), 34, y + 30],
    [sewingMachine(first + i), 40, y, `sewing_machine_${first + i}`],
  ])

export const tailorStudio: Place = {
  w: 768,
  h: 576,
  rooms: [
    { x: 16, y: 16, w: 496, h: 544, floor, wall: panelled(ramps.plaster, ramps.teal) },
    { x: 512, y: 16, w: 240, h: 544, floor, wall: papered(ramps.pink) },
    { x: 512, y: 102, w: 240, h: 194, floor: carpetTiles(ramps.pink, 3.5) },
    { x: 16, y: 440, w: 256, h: 120, floor: tiles(ramps.tile, 16, ramps.plasterBlue) },
    { x: 400, y: 560, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [424, 520] },
  pieces: [
    // Upper left: cloth and thread
    [clothShelves(1), 18, 118],
    [windowWith('yellow', 80), 128, 76],
    [boltBasket(2), 150, 122],
    [threadRack(), 214, 66],
    [buttonDrawers(), 214, 118],
    [clothShelves(6), 288, 118],
    [sketches(), 404, 64],
    [dressForm('jacket', 'navy'), 400, 130],
    [dressForm('frock', 'red'), 440, 134],
    [dressForm('frock', 'yellow'), 474, 126],
    // Left: the sewing machines
    ...machines(0, 222),
    ...machines(3, 350),
    [sweepings(130, 40, 'snippets', 'red', 'teal', 'purple'), 90, 296],
    [sweepings(130, 40, 'snippets', 'blue', 'pink', 'white'), 230, 424],
    [ironingBoard(), 416, 250],
    [boltBasket(5), 404, 350],
    // Upper right: where customers try on clothes
    [inlay(240, 200), 512, 298],
    [threefoldMirror(), 548, 114],
    [sconce(), 526, 56],
    [sconce(), 652, 56],
    [fittingBooth(), 682, 120],
    [roundRug('purple', 150), 530, 284],
    [weddingDress(), 564, 252],
    [sideArmchair('left', 'teal'), 694, 262],
    [floorLamp('yellow'), 720, 216],
    // Right: the cutting table
    [cuttingTable(), 474, 392],
    [sweepings(150, 36, 'snippets', 'red', 'cream'), 480, 424],
    [finishedOrders(), 640, 376],
    // Lower left: spinning and dyeing
    [inlay(256, 120), 16, 560],
    [dyeVat(), 20, 510],
    [spinningWheel(), 172, 518],
    [catBasket(), 280, 554],
    [wool('blue'), 280, 476],
    // Lower middle and right: the entrance and the counter
    [tailorsCounter(), 578, 492],
    [dressForm('frock', 'teal'), 346, 554],
    [dressForm('jacket', 'green'), 462, 554],
    [plant('bush', 'pink'), 500, 556],
    [boltBasket(0), 712, 556],
    [runner(48, 96, 'purple'), 400, 534],
    [hiddenLight(440), 230, 290],
    [hiddenLight(320), 630, 230],
    [hiddenLight(360), 600, 450],
    [hiddenLight(240), 120, 520],
    [doormat(), 400, 556],
    [streetDoor('purple', 'street'), 400, 576],
  ],
}
