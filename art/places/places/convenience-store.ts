/** The supermarket on the corner: fruit by the door, the offer of the week, and a claw machine that nobody beats. */
import { ramps } from '../../tools/palette'
import { brickAndPanels, cabochons, planks, tiledWall, tiles } from '../materials'
import { clock, doormat, inlay } from '../pieces/decor'
import { divider, tableForTwo } from '../pieces/dining'
import { streetDoor } from '../pieces/doors'
import { crates, pinboard, umbrellaStand, wallShelfOfJars } from '../pieces/household'
import { bin } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import {
  arrows,
  baskets,
  breadCounter,
  checkout,
  clawMachine,
  coffeeBar,
  coldCase,
  delivery,
  fishCounter,
  freezer,
  greens,
  magazines,
  marketTable,
  pyramid,
  shelf,
  wallSign,
} from '../pieces/shop'
import { wetFloor } from '../pieces/signs-of-life'
import { cart, planter } from '../pieces/street'
import type { Place } from '../place'

const floor = tiles(ramps.tile, 24, ramps.white, 0.5)
const boardsFloor = planks(ramps.woodPale, 72)

export const convenienceStore: Place = {
  w: 864,
  h: 608,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 552, h: 576, floor, wall: tiledWall(ramps.blue, ramps.cream, 36) },
    { x: 568, y: 16, w: 280, h: 576, floor, wall: brickAndPanels(ramps.cream) },
    { x: 568, y: 96, w: 280, h: 216, floor: cabochons(ramps.plaster, ramps.orange) },
    { x: 16, y: 408, w: 384, h: 184, floor: boardsFloor },
    { x: 448, y: 592, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [480, 540] },
  pieces: [
    // Upper left: cooled food
    [coldCase(4, 1), 18, 122],
    [coldCase(4, 2), 194, 122],
    [wallSign('fish', 'blue'), 418, 52],
    [fishCounter(), 394, 172],
    [pinboard(), 500, 68],
    // Upper right: the bakery, and tables where customers eat
    [inlay(280, 216), 568, 312],
    [wallSign('bread', 'woodDark'), 620, 52],
    [wallShelfOfJars(), 702, 62],
    [breadCounter(), 592, 176],
    [clock(), 796, 42],
    [coffeeBar(), 770, 122],
    [tableForTwo('yellow', ['coffee', 'soup']), 590, 286],
    [tableForTwo('yellow', ['empty', 'coffee']), 722, 262],
    [divider(110), 738, 326],
    // Middle: shelves
    [shelf('boxes', 150), 16, 252],
    [shelf('tins', 150, 'orange'), 216, 252],
    [shelf('soap', 150, 'blue'), 16, 368],
    [shelf('bottles', 150, 'purple'), 216, 368],
    [shelf('toys', 104, 'pink'), 416, 368],
    [freezer(), 416, 268],
    [wetFloor(), 500, 486],
    // Lower left: fruit and vegetables
    [inlay(384, 184), 16, 592],
    [greens(), 22, 480],
    [marketTable('red', 'yellow', 'green'), 158, 480],
    [marketTable('orange', 'purple'), 298, 480],
    [marketTable('green', 'orange', 'pink'), 74, 566],
    [crates(), 20, 584],
    [delivery(), 214, 580],
    [planter('orange', 'yellow'), 326, 586],
    [planter('teal', 'pink'), 360, 588],
    // Lower right: the tills
    [pyramid(), 416, 462],
    [checkout(1), 620, 392],
    [checkout(2), 620, 516],
    [magazines(), 784, 420],
    [clawMachine(), 798, 560],
    // Lower middle: the entrance
    [arrows(), 460, 560],
    [baskets(), 404, 586],
    [cart(), 560, 588],
    [cart(), 580, 588],
    [cart(), 600, 588],
    [umbrellaStand(), 520, 588],
    [bin('green'), 740, 588],
    [hiddenLight(420), 190, 310],
    [hiddenLight(340), 700, 240],
    [hiddenLight(340), 200, 540],
    [hiddenLight(340), 660, 460],
    [doormat(), 456, 588],
    [streetDoor('green', 'street', 64), 448, 608],
  ],
}
