/** Four people share this flat: a long table, a rota nobody keeps, and everybody's shoes. */
import { ramps } from '../../tools/palette'
import { panelled, papered, planks, tiledWall, tiles } from '../materials'
import type { Place } from '../place'
import { bathMat, bathShelf, bathtub, laundryBasket, mirror, toilet, washbasin } from '../pieces/bathroom'
import { roundRug } from '../pieces/bedroom'
import { clock, doormat, floorLamp, paintSheet, picture, plant, rug, windowWith } from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import {
  beanBag,
  coatHooks,
  crates,
  dryingRack,
  fairyLights,
  guitar,
  longTable,
  pinboard,
  roomDoor,
  shoes,
  tableFootball,
  umbrellaStand,
  wallShelfOfJars,
} from '../pieces/household'
import { bin, counter, fridge, hood, island, stool, stove, wallCupboards } from '../pieces/kitchen'
import {
  bookcase,
  catBasket,
  chair,
  coffeeTable,
  easel,
  shoeBench,
  sideArmchair,
  sideboard,
  sofa,
  television,
} from '../pieces/living'

const floor = planks(ramps.woodPale, 96)
const hallWall = panelled(ramps.yellow, ramps.cream)
const bathTiles = tiles(ramps.tile, 16, ramps.cream)
const kitchenTiles = tiles(ramps.plaster, 20, ramps.woodPale, -0.5)

export const homePublic: Place = {
  w: 960,
  h: 640,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 400, h: 352, floor, wall: papered(ramps.plaster) },
    { x: 432, y: 16, w: 176, h: 200, floor: bathTiles, wall: tiledWall(ramps.pink, ramps.cream) },
    { x: 624, y: 16, w: 320, h: 352, floor: kitchenTiles, wall: tiledWall(ramps.teal, ramps.cream, 46) },
    { x: 416, y: 232, w: 208, h: 136, floor, wall: hallWall },
    { x: 16, y: 384, w: 336, h: 240, floor, wall: hallWall },
    { x: 352, y: 368, w: 592, h: 256, floor },
    { x: 456, y: 624, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  doorways: [{ x: 472, y: 312, floor: bathTiles, leaf: innerDoor('white'), name: 'bathroom' }],
  spawn: { main: [480, 560] },
  pieces: [
    // Living room
    [windowWith('orange', 80), 20, 76],
    [windowWith('orange', 80), 208, 76],
    [fairyLights(240), 100, 30],
    [rug(268, 150, 'teal'), 24, 326],
    [television(), 102, 118],
    [sideboard(), 208, 116],
    [guitar(), 308, 120],
    [bookcase(1), 346, 116],
    [plant('palm', 'orange'), 44, 118],
    [beanBag('yellow'), 34, 198],
    [beanBag('purple', 'left'), 214, 200],
    [coffeeTable(), 112, 206],
    [sofa('red', 'up'), 92, 276],
    [sideArmchair('right', 'green'), 30, 270],
    [catBasket(), 222, 262],
    [floorLamp('pink'), 296, 250],
    [plant('bush', 'blue'), 18, 362],
    [paintSheet(), 316, 346],
    [easel(), 344, 332],
    // Bathroom
    [mirror(), 440, 66],
    [washbasin(), 436, 120],
    [toilet(), 498, 124],
    [bathShelf(), 544, 58],
    [laundryBasket(), 570, 120],
    [bathtub(), 496, 212],
    [bathMat('yellow'), 436, 168],
    // Kitchen
    [wallShelfOfJars(), 676, 60],
    [hood(), 738, 60],
    [wallCupboards(3, 'orange'), 784, 52],
    [clock(), 900, 46],
    [fridge(), 626, 126],
    [counter(['drawers', 'cupboard'], ['bread', 'kettle'], 'orange'), 672, 128],
    [stove(), 738, 128],
    [counter(['sink', 'cupboard', 'drawers'], [, 'board', 'toaster'], 'orange'), 780, 128],
    [fridge(), 878, 126],
    [island('orange'), 700, 244],
    [stool('yellow'), 716, 266],
    [stool('yellow'), 754, 266],
    [stool('yellow'), 792, 266],
    [bin(), 912, 200],
    [crates(), 896, 330],
    // Hall
    [pinboard(), 534, 288],
    [plant('snake', 'yellow'), 420, 332],
    // Bedroom doors
    [roomDoor('blue', 'star', 'bedroom_door'), 28, 464],
    [picture(28, 28, 'cat', 'yellow'), 83, 428],
    [roomDoor('red', 'heart'), 114, 464],
    [roomDoor('green', 'moon'), 184, 464],
    [coatHooks(), 252, 456],
    [tableFootball(), 432, 470],
    [roundRug('pink', 110), 50, 590],
    [dryingRack(), 190, 576],
    [plant('bush', 'red'), 18, 618],
    [shoeBench(), 284, 614],
    // Way in
    [doormat(), 456, 620],
    [shoes(), 510, 616],
    [umbrellaStand(), 424, 620],
    [streetDoor('red', 'street'), 456, 640],
    // Long table
    [rug(270, 176, 'navy', 'yellow'), 628, 588],
    [longTable(), 678, 514],
    [chair('down', 'yellow'), 696, 478],
    [chair('down', 'yellow'), 748, 478],
    [chair('down', 'yellow'), 800, 478],
    [chair('up', 'yellow'), 696, 540],
    [chair('up', 'yellow'), 748, 540],
    [chair('up', 'yellow'), 800, 540],
    [chair('right', 'yellow'), 650, 512],
    [chair('left', 'yellow'), 848, 512],
    [plant('palm', 'teal'), 902, 616],
  ],
}
