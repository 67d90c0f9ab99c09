/** The hairdresser's: three red chairs, three drying hoods, a budgie in its cage, and cut hair on the floor. */
import { ramps } from '../../tools/palette'
import { cabochons, planks, tiledWall, tiles } from '../materials'
import { laundryBasket } from '../pieces/bathroom'
import { doormat, hangingPlant, inlay, plant, windowWith } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import { hiddenLight } from '../pieces/lamps'
import { coatStand } from '../pieces/living'
import { row } from '../pieces/adapted-pieces'
import {
  backwash,
  barberChair,
  broomAndHair,
  clippings,
  curlerTrolley,
  dyeShelf,
  harlequin,
  hoodDryer,
  kiddyCar,
  station,
} from '../pieces/salon'
import {
  barberPole,
  budgie,
  combTable,
  haircutPoster,
  moustacheRug,
  salonDesk,
  waitingSofa,
  wigTable,
} from '../pieces/salon-front'
import type { Place } from '../place'

/**
 * Lays out the salon as one large room with two floor zones over it, then fills it from the
 * working side at the top to the entrance at the bottom. The cutting places come from a single
 * `row` call that repeats a group of four pieces, and this list gives each group the colour of the
 * hair on its floor. The index i ties them together, so the list needs as many entries as the row
 * has groups; the `!` only silences the type check and would let undefined through for a fourth.
 */
const CUT_TODAY = ['bright yellow', 'red', 'silver']

/**
 * With a step of 142, the stations stand at x 30, 172 and 314, and their chairs at 62, 204 and
 * 346. Each inlay repeats the size of its zone and is placed by the bottom edge: the washing area
 * starts at y 96 and is 216 high, so its inlay sits at 312. The threshold is x 328 to 376, and the
 * spawn point at 352 is its middle.
 */
export const barbershop: Place = {
  w: 704,
  h: 496,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 672, h: 464, floor: harlequin, wall: tiledWall(ramps.teal, ramps.cream, 34) },
    { x: 464, y: 96, w: 224, h: 216, floor: cabochons(ramps.white, ramps.pink, 16, 3.5) },
    { x: 16, y: 280, w: 264, h: 200, floor: planks(ramps.woodPale) },
    { x: 328, y: 480, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [352, 428] },
  pieces: [
    // Upper left: where hair is cut
    ...row(3, 142, (i) => [
      [station(i), 30, 122],
      [haircutPoster(i), 136, 62],
      [clippings(CUT_TODAY[i]!), 30, 216],
      [barberChair(), 62, 200],
    ]),
    [curlerTrolley(), 274, 160],
    [broomAndHair(), 126, 136],
    // Upper right: where hair is washed and dried
    [inlay(224, 216), 464, 312],
    [dyeShelf(), 466, 116],
    [windowWith('pink', 84), 560, 74],
    [hangingPlant(), 652, 72],
    [backwash(), 608, 150],
    [backwash(), 608, 210],
    [hoodDryer(), 632, 302],
    [hoodDryer(), 554, 302],
    [hoodDryer(), 476, 302],
    [laundryBasket(), 566, 128],
    // Lower left: the waiting area
    [inlay(264, 200), 16, 480],
    [moustacheRug(), 42, 470],
    [waitingSofa(), 90, 352],
    [combTable(), 106, 420],
    [budgie(), 28, 352],
    [coatStand(), 232, 346],
    [plant('palm', 'red'), 18, 476],
    // Lower middle and right: entrance and till
    [wigTable(), 310, 308],
    [kiddyCar(), 414, 392],
    [salonDesk(), 544, 412],
    [plant('bush', 'red'), 644, 478],
    [barberPole(), 296, 474],
    [barberPole(), 384, 474],
    [hiddenLight(360), 240, 220],
    [hiddenLight(190), 148, 420],
    [hiddenLight(170), 590, 436],
    [hiddenLight(170), 560, 230],
    [doormat(), 328, 476],
    [streetDoor('red', 'street'), 328, 496],
  ],
}
