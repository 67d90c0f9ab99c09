/** A flat of one's own: bedroom, bathroom and kitchen above, one long living room below. */
import { ramps } from '../../tools/palette'
import { papered, panelled, planks, render, tiledWall, tiles } from '../materials'
import type { Place } from '../place'
import { bathMat, bathShelf, bathtub, laundryBasket, mirror, toilet, towelRail, washbasin } from '../pieces/bathroom'
import { washingMachine } from '../pieces/bathroom'
import { bed, desk, deskChair, nightstand, roundRug, slippers, wallShelf, wardrobe } from '../pieces/bedroom'
import { ladder, newWindow, paintPots } from '../pieces/building-site'
import { clock, doormat, floorLamp, picture, plant, rug, runner, windowWith } from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import { bin, counter, fridge, hood, island, stool, stove, wallCupboards } from '../pieces/kitchen'
import {
  aquarium,
  bookcase,
  bought,
  catBasket,
  chair,
  coatStand,
  coffeeTable,
  diningTable,
  shoeBench,
  sideArmchair,
  sideboard,
  sofa,
  television,
} from '../pieces/living'

const oak = planks(ramps.woodPale)
const bedroomFloor = planks(ramps.wood, 72)
const bathTiles = tiles(ramps.tile, 16, ramps.plasterBlue)
const kitchenTiles = tiles(ramps.plaza, 20, ramps.cream, 0.5)

export const unitOneBedroom: Place = {
  w: 832,
  h: 672,
  rooms: [
    { x: 16, y: 16, w: 336, h: 264, floor: bedroomFloor, wall: papered(ramps.plasterBlue), home: 'bedroom_01' },
    { x: 368, y: 16, w: 208, h: 264, floor: bathTiles, wall: tiledWall(ramps.teal, ramps.cream) },
    { x: 592, y: 16, w: 224, h: 264, floor: kitchenTiles, wall: tiledWall(ramps.cream, ramps.plaster) },
    { x: 16, y: 296, w: 800, h: 360, floor: oak, wall: panelled(ramps.plaster), home: 'main' },
    { x: 448, y: 656, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  doorways: [
    { x: 288, y: 376, floor: bedroomFloor, leaf: innerDoor(), name: 'bedroom' },
    { x: 396, y: 376, floor: bathTiles, leaf: innerDoor('white'), name: 'bathroom' },
    { x: 604, y: 376, floor: kitchenTiles, leaf: innerDoor('cream'), name: 'kitchen' },
  ],
  spawn: { main: [472, 600], bedroom_01: [270, 210] },
  apart: { bedroom_01: [[16, 16, 336, 272]] },
  hang: [
    ['bedroom_01', 252, 96, 96],
    ['main', 40, 376, 44],
    ['main', 236, 376, 46],
    ['main', 660, 376, 80],
  ],
  shell: {
    floor: render(ramps.stone, 3.5),
    wall: render(ramps.plaster, 2.5),
    pieces: [
      [newWindow(84), 52, 76],
      [newWindow(84), 504, 354],
    ],
  },
  pieces: [
    [ladder(), 246, 168],
    [paintPots(), 330, 600],
    // Bedroom
    [{ ...windowWith('blue', 84), light: false }, 52, 76],
    [roundRug('pink', 150), 46, 222],
    [slippers(), 142, 196],
    [nightstand(), 22, 116],
    [bed('blue'), 58, 178, 'bed'],
    [nightstand(), 134, 116],
    [wardrobe(), 170, 122],
    [desk(true), 30, 246],
    [deskChair(), 56, 266],
    [plant('bush', 'orange'), 304, 276],
    // Bathroom
    [mirror(), 378, 68],
    [towelRail(), 436, 66],
    [bathShelf(), 506, 56],
    [washbasin(), 374, 120],
    [toilet(), 450, 124],
    [bought(washingMachine(), 'washing_machine'), 500, 120],
    [bathtub(), 462, 274],
    [bathMat('pink'), 480, 196],
    [laundryBasket(), 540, 176],
    // Kitchen
    [wallCupboards(2), 638, 52],
    [hood(), 704, 60],
    [clock(), 770, 46],
    [fridge(), 594, 126],
    [counter(['drawers', 'cupboard'], ['toaster', 'jars']), 638, 128],
    [stove(), 704, 128],
    [counter(['sink', 'cupboard'], [, 'board']), 746, 128],
    [island(), 664, 226],
    [stool(), 680, 248],
    [stool(), 718, 248],
    [stool(), 756, 248],
    [bin(), 788, 180],
    // Living room
    [picture(34, 30, 'sea', 'yellow'), 350, 346],
    [windowWith('teal', 84), 504, 354],
    [rug(252, 138, 'red'), 20, 548],
    [plant('palm'), 22, 396],
    [television(true), 94, 398],
    [sideArmchair('right'), 34, 492],
    [sideArmchair('left'), 208, 492],
    [coffeeTable(), 112, 466],
    [sofa('teal', 'up'), 92, 530],
    [floorLamp(), 268, 476],
    [sideboard(), 500, 398],
    [aquarium(), 742, 398],
    [catBasket(), 664, 432],
    [runner(56, 150, 'teal'), 444, 620],
    [doormat(), 448, 652],
    [streetDoor('red', 'street'), 448, 672],
    [coatStand(), 518, 648],
    [shoeBench(), 360, 648],
    [plant('snake', 'red'), 20, 646],
    [rug(190, 140, 'blue'), 600, 598],
    [diningTable(), 646, 540],
    [chair('down'), 660, 504],
    [chair('down'), 700, 504],
    [chair('up'), 660, 566],
    [chair('up'), 700, 566],
    [chair('right'), 620, 538],
    [chair('left'), 740, 538],
    [plant('bush', 'cream'), 770, 646],
    [{ ...bookcase(1), spots: [] }, 444, 396],
    [wallShelf(), 668, 346],
  ],
}
