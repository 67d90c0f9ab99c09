/** A family restaurant: checked cloths, an oven older than the waiter, and a table that is always kept for somebody. */
import { ramps } from '../../tools/palette'
import { panelled, planks, tiledWall, tiles } from '../materials'
import type { Piece, Place, Placed } from '../place'
import { clock, doormat, picture, plant, rug, runner, windowWith } from '../pieces/decor'
import { bar, fern, hostDesk, pass, pendant, pizzaOven, specials, tableForTwo, wineWall } from '../pieces/dining'
import { streetDoor } from '../pieces/doors'
import { umbrellaStand } from '../pieces/household'
import { bin, counter, fridge, hood, stool, stove } from '../pieces/kitchen'
import { chair, coatStand, diningTable } from '../pieces/living'
import { bench } from '../pieces/street'

const floor = planks(ramps.wood, 96)
const kitchenTiles = tiles(ramps.tile, 20, ramps.white, 0.5)

/** A table with its lamp. */
const lit = (table: Piece, x: number, y: number, lamp = pendant()): Placed[] => [
  [table, x, y],
  [lamp, x + (table.w >> 1) - 17, y - 66],
]

export const restaurant: Place = {
  w: 928,
  h: 672,
  rooms: [
    { x: 16, y: 16, w: 528, h: 640, floor, wall: panelled(ramps.plaster, ramps.woodDark, 30) },
    { x: 560, y: 16, w: 352, h: 240, floor: kitchenTiles, wall: tiledWall(ramps.white, ramps.plaster, 60) },
    { x: 544, y: 256, w: 368, h: 400, floor },
    { x: 256, y: 656, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [280, 590] },
  pieces: [
    [windowWith('red', 92), 30, 76],
    [wineWall(), 136, 88],
    [windowWith('red', 92), 276, 76],
    [specials(), 384, 74],
    [picture(44, 34, 'hills', 'yellow'), 482, 62],
    [plant('palm', 'red'), 20, 120],
    [fern(), 490, 124],
    // Kitchen
    [fridge(), 562, 126],
    [counter(['sink', 'drawers'], [, 'board'], 'white'), 610, 128],
    [pizzaOven(), 680, 132],
    [hood(), 790, 60],
    [hood(), 834, 60],
    [stove(), 791, 128],
    [stove(), 835, 128],
    [clock(), 884, 50],
    [bin(), 884, 150],
    [pass(), 560, 264],
    [bar(158), 754, 264],
    [stool('red'), 772, 288],
    [stool('red'), 808, 288],
    // Dining room
    [rug(200, 170, 'red', 'yellow'), 66, 548],
    [runner(56, 170, 'red'), 252, 632],
    ...lit(tableForTwo(), 34, 216),
    ...lit(tableForTwo('green', ['soup', 'wine']), 206, 200),
    ...lit(tableForTwo('red', ['coffee', 'coffee']), 376, 222),
    ...lit(tableForTwo('green', ['wine', 'pasta']), 48, 336),
    ...lit(tableForTwo('red', ['empty', 'coffee']), 226, 322),
    ...lit(tableForTwo('red', ['wine', 'wine']), 396, 350),
    [diningTable(), 116, 496],
    [chair('down', 'green'), 130, 460],
    [chair('down', 'green'), 170, 460],
    [chair('up', 'green'), 130, 522],
    [chair('up', 'green'), 170, 522],
    [chair('right', 'green'), 90, 494],
    [chair('left', 'green'), 210, 494],
    ...lit(tableForTwo('green', ['pasta', 'pasta']), 590, 400),
    ...lit(tableForTwo('red', ['soup', 'empty']), 760, 412),
    ...lit(tableForTwo('red', ['wine', 'pasta']), 610, 516),
    ...lit(tableForTwo('green', ['coffee', 'empty']), 780, 528),
    // Way in
    [hostDesk(), 330, 584],
    [umbrellaStand(), 224, 648],
    [coatStand(), 36, 644],
    [bench(), 330, 644],
    [plant('bush', 'cream'), 420, 646],
    [fern(), 860, 644],
    [fern(), 556, 646],
    [doormat(), 256, 652],
    [streetDoor('red', 'street_exit'), 256, 672],
  ],
}
