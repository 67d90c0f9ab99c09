/** The canteen that hospital, prison and offices share. One dish is sold out, and somebody has dropped a tray. */
import { ramps } from '../../tools/palette'
import { tiledWall, tiles } from '../materials'
import { droppedTray, footprints, messTable, saladBar, teaUrns, trayReturn, trayTrolley } from '../pieces/canteen'
import {
  dinnerTill,
  menuLights,
  prepTable,
  servingLine,
  soupKettle,
  steamers,
  trayStand,
  wokRange,
} from '../pieces/canteen-kitchen'
import { clock, doormat, inlay, plant, runner } from '../pieces/decor'
import { divider, panRail } from '../pieces/dining'
import { streetDoor } from '../pieces/doors'
import { crates } from '../pieces/household'
import { bin } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import { nth } from '../pieces/indoor-parts'
import { row } from '../pieces/adapted-pieces'
import { wetFloor } from '../pieces/signs-of-life'
import { extinguisher, swingDoor, vendingMachine } from '../pieces/work-rooms'
import { terrazzo } from '../pieces/work-surfaces'
import type { Place } from '../place'

/**
 * Arranges a dining hall below three rooms that stand side by side: a kitchen between two
 * entrances. The upper rooms carry the walls and all end at y 232, where the hall begins without a
 * wall of its own, so they open straight into it. Two areas with another floor are laid over the
 * hall for the tables and leave an aisle between them that leads from the street door to the
 * serving line. Each of the three doors is given the name of a different destination.
 */
const floor = tiles(ramps.plaster, 24, ramps.sand, 0.5)
/**
 * Used for both table areas, x 16 to 344 and x 520 to 848, which leaves an aisle of 176 px in this
 * hall's lighter tiles.
 */
const lino = terrazzo(ramps.teal, 40, 4.5)
/**
 * Only the two side entrances use this wall; the kitchen between them has its own.
 */
const wall = tiledWall(ramps.orange, ramps.cream, 36)

/**
 * The last number of `messTable` differs for each table: the row gives 0 and 1, 2 and 3, then 4
 * and 5, and the single table takes 6. That one stands outside the row because the tray return
 * fills the place beside it. The rooms at the top are 16 px apart, which is the thickness of the
 * walls between them. The threshold, the street door and the spawn point share the middle line x
 * 432.
 */
export const canteen: Place = {
  w: 864,
  h: 624,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 128, h: 216, floor, wall },
    { x: 160, y: 16, w: 448, h: 216, floor: tiles(ramps.brick, 16), wall: tiledWall(ramps.white, ramps.yellow, 60) },
    { x: 624, y: 16, w: 224, h: 216, floor, wall },
    { x: 16, y: 232, w: 832, h: 376, floor },
    { x: 16, y: 320, w: 328, h: 288, floor: lino },
    { x: 520, y: 320, w: 328, h: 288, floor: lino },
    { x: 400, y: 608, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [432, 566] },
  pieces: [
    // Upper middle: the kitchen
    [panRail(), 176, 58],
    [soupKettle(5), 164, 126],
    [soupKettle(2), 224, 126],
    [wokRange(), 290, 124],
    [steamers(), 396, 124],
    [menuLights(), 474, 60],
    [prepTable(), 472, 124],
    [crates(), 563, 124],
    // Below the kitchen: where people are served
    [trayStand(), 160, 250],
    [servingLine(7, 'orange'), 230, 250],
    [dinnerTill(), 494, 250],
    [footprints(130), 70, 284],
    // Upper left and right: the entrances from the hospital and from the prison
    [swingDoor('teal', 'cross', 'hospital'), 48, 96],
    [extinguisher(), 118, 80],
    [swingDoor('navy', 'key', 'prison'), 650, 96],
    [clock(), 718, 46],
    [vendingMachine('red'), 742, 118],
    [vendingMachine('blue'), 794, 118],
    [teaUrns(), 752, 240],
    [plant('bush', 'orange'), 18, 230],
    [trayTrolley(), 102, 226],
    [wetFloor(), 676, 280],
    [droppedTray(), 620, 300],
    // Lower half: tables
    [inlay(328, 288), 16, 608],
    [inlay(328, 288), 520, 608],
    ...row(2, 156, (i) => [
      [messTable(nth(['orange', 'red'], i), 'cream', i), 44, 410],
      [messTable(nth(['yellow', 'orange'], i), 'cream', i + 2), 44, 530],
      [messTable(nth(['red', 'yellow'], i), 'cream', i + 4), 548, 410],
    ]),
    [saladBar(), 374, 430],
    [messTable('orange', 'cream', 6), 548, 530],
    [divider(150), 16, 606],
    [divider(150), 166, 606],
    // Lower right: where trays are returned
    [trayReturn(), 708, 530],
    [trayTrolley(), 806, 604],
    [bin('green'), 746, 604],
    [bin('orange'), 774, 604],
    [divider(150), 548, 606],
    // Lower middle: the entrance from the offices
    [runner(48, 100, 'orange'), 408, 582],
    [plant('palm', 'orange'), 350, 604],
    [plant('palm', 'orange'), 472, 604],
    [hiddenLight(380), 384, 170],
    [hiddenLight(380), 180, 470],
    [hiddenLight(380), 684, 470],
    [doormat(), 408, 604],
    [streetDoor('orange', 'company', 64), 400, 624],
  ],
}
