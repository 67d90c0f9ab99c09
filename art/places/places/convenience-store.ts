/** The supermarket on the corner: the offer of the week, a claw machine that has never lost, and one open till. */
import { ramps } from '../../tools/palette'
import { panelled, tiledWall, tiles } from '../materials'
import type { Place } from '../place'
import { clock, doormat, plant, rug } from '../pieces/decor'
import { tableForTwo } from '../pieces/dining'
import { streetDoor } from '../pieces/doors'
import { pinboard, umbrellaStand } from '../pieces/household'
import { bin } from '../pieces/kitchen'
import {
  arrows,
  bakery,
  baskets,
  checkout,
  clawMachine,
  coffeeBar,
  coldCase,
  delivery,
  freezer,
  greens,
  magazines,
  pyramid,
  shelf,
  wallSign,
} from '../pieces/shop'
import { cart, fruitStand, planter } from '../pieces/street'

const floor = tiles(ramps.plaster, 24, ramps.cream, 0.5)

export const convenienceStore: Place = {
  w: 864,
  h: 608,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 560, h: 576, floor, wall: tiledWall(ramps.green, ramps.cream, 36) },
    { x: 576, y: 16, w: 272, h: 576, floor, wall: panelled(ramps.orange, ramps.cream) },
    { x: 544, y: 592, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [576, 548] },
  pieces: [
    [wallSign('cold', 'blue'), 60, 44],
    [wallSign('offer', 'red'), 250, 44],
    [wallSign('fruit', 'green'), 412, 46],
    [coldCase(4, 1), 20, 122],
    [coldCase(4, 2), 198, 122],
    [greens(), 398, 122],
    [pinboard(), 508, 66],
    [wallSign('bread', 'woodDark'), 654, 44],
    [clock(), 790, 46],
    [bakery(), 624, 168],
    [coffeeBar(), 768, 122],
    // Rows of shelves
    [shelf('boxes', 124), 60, 240],
    [shelf('tins', 124, 'orange'), 214, 240],
    [shelf('bottles', 124, 'purple'), 368, 240],
    [shelf('soap', 124, 'blue'), 60, 344],
    [shelf('toys', 124, 'pink'), 214, 344],
    [shelf('boxes', 124, 'yellow'), 368, 344],
    [delivery(), 520, 172],
    [freezer(), 56, 426],
    [freezer(), 178, 426],
    [pyramid(), 312, 430],
    [fruitStand(), 400, 426],
    // Tills
    [checkout(1), 646, 300],
    [checkout(2), 646, 404],
    [magazines(), 782, 246],
    [clawMachine(), 798, 474],
    // A corner to eat what one has just bought
    [rug(270, 108, 'green', 'yellow'), 34, 570],
    [tableForTwo('yellow', ['coffee', 'soup']), 48, 544],
    [tableForTwo('yellow', ['empty', 'coffee']), 178, 552],
    [plant('bush', 'yellow'), 314, 582],
    [planter('blue', 'white'), 20, 584],
    // Way in
    [arrows(), 556, 520],
    [baskets(), 500, 580],
    [cart(), 434, 574],
    [cart(), 402, 574],
    [umbrellaStand(), 620, 584],
    [bin('green'), 654, 584],
    [planter('orange', 'yellow'), 700, 584],
    [planter('teal', 'pink'), 738, 586],
    [plant('palm', 'teal'), 798, 586],
    [doormat(), 552, 588],
    [streetDoor('green', 'street', 64), 544, 608],
  ],
}
