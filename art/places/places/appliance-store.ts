/** The appliance shop, where everything is switched on: one fish swims through eight televisions. */
import { ramps } from '../../tools/palette'
import { planks, tiles } from '../materials'
import {
  fanPodium,
  gadgetStand,
  laptopTable,
  showAirConditioner,
  showCooker,
  showFridge,
  showWasher,
  televisionWall,
} from '../pieces/appliances'
import { laundryBasket } from '../pieces/bathroom'
import { doormat, floorLamp, plant } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import { hiddenLight } from '../pieces/lamps'
import { sofa } from '../pieces/living'
import { nth } from '../pieces/indoor-parts'
import { row } from '../pieces/adapted-pieces'
import {
  applianceTill,
  bargainBin,
  gameStand,
  phoneStand,
  boxedStock,
  loudspeaker,
  massageChair,
  repairBench,
  robotPen,
  saleSign,
  vacuumStand,
} from '../pieces/showroom'
import { balloons, forgottenUmbrella } from '../pieces/signs-of-life'
import { floorEmblem, floorLine } from '../pieces/work-rooms'
import { carpetTiles, slatWall, terrazzo } from '../pieces/work-surfaces'
import type { Place } from '../place'

/**
 * Furnishes a shop floor as data: a list of room rectangles, then a list of pieces that stand on
 * them. Ground rectangles are measured from their top left corner, while a piece is placed by its
 * left and bottom edge, so the two lists use different y values for the same spot. The first two
 * rooms join at x 288 to form one hall, 736 px wide, and share this floor; only their walls
 * differ. The smaller rooms after them have no wall and lie over the hall as zones, so they must
 * stay later in the list.
 */
const floor = terrazzo(ramps.tile, 40)

/**
 * The yellow lines trace the edges of the zones and have to move with them. The carpet covers x 16
 * to 288 and y 102 to 272, so its lower line is 272 px long, starts at x 16 and has its bottom at
 * y 274. The last room is the threshold: x 352 to 416, the same 64 px as the street door, whose
 * bottom sits on the map's height of 576. The spawn point at x 392 lies within that width, above
 * the doormat. In `row`, i picks the colour, while the step of 72 puts the air conditioners at x
 * 306, 378 and 450.
 */
export const applianceStore: Place = {
  w: 768,
  h: 576,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 272, h: 544, floor, wall: slatWall(ramps.navy, ramps.yellow) },
    { x: 288, y: 16, w: 464, h: 544, floor, wall: slatWall(ramps.blue, ramps.yellow, 4) },
    { x: 16, y: 102, w: 272, h: 170, floor: carpetTiles(ramps.navy, 4) },
    { x: 528, y: 102, w: 224, h: 250, floor: tiles(ramps.cream, 16, ramps.glass) },
    { x: 16, y: 392, w: 272, h: 168, floor: planks(ramps.woodPale, 72) },
    { x: 352, y: 560, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [392, 516] },
  pieces: [
    // Upper left: televisions, music and laptops
    [floorLine(272, 3, 'yellow'), 16, 274],
    [floorLine(3, 178, 'yellow'), 286, 274],
    [televisionWall(), 30, 126],
    [loudspeaker(), 22, 214],
    [sofa('yellow', 'up'), 70, 236],
    [loudspeaker(), 254, 198],
    [massageChair(), 196, 262],
    [laptopTable(), 18, 350],
    [floorLamp('pink'), 160, 346],
    [floorLamp('teal'), 184, 352],
    // Upper middle: washing machines, fans and vacuum cleaners
    ...row(3, 72, (i) => [[showAirConditioner(nth(['red', 'yellow', 'pink'], i)), 306, 64]]),
    [showWasher('white', 'red', '229'), 300, 126],
    [showWasher('steel', 'yellow', '349'), 346, 126],
    [showWasher('white', 'green', '299'), 392, 126],
    [showWasher('black', 'pink', '479'), 438, 126],
    [laundryBasket(), 486, 126],
    [fanPodium(), 346, 256],
    [robotPen(), 276, 362],
    [vacuumStand(), 414, 362],
    // Upper right: kitchen appliances
    [floorLine(3, 256, 'yellow'), 526, 352],
    [floorLine(226, 3, 'yellow'), 526, 354],
    [showFridge('teal', '549'), 544, 124],
    [showFridge('pink', '599', true), 594, 124],
    [showFridge('yellow', '649'), 644, 124],
    [showFridge('red', '749'), 694, 124],
    [gadgetStand('blender', 'kettle'), 634, 232],
    [showCooker(), 536, 232],
    [gadgetStand('radio', 'toaster'), 634, 338],
    [saleSign(), 560, 340],
    // Lower left: repairs and deliveries
    [floorLine(275, 3, 'yellow'), 16, 392],
    [floorLine(3, 168, 'yellow'), 288, 560],
    [repairBench(), 20, 456],
    [gadgetStand('riceCooker', 'microwave'), 160, 470],
    [boxedStock(), 18, 558],
    [saleSign(), 136, 556],
    [plant('snake', 'yellow'), 244, 556],
    // Lower middle and right: entrance and till
    [floorEmblem('bolt', 'navy', 'yellow'), 342, 534],
    [applianceTill(), 570, 466],
    [balloons(), 710, 464],
    [bargainBin(), 436, 556],
    [phoneStand(), 436, 462],
    [gameStand(), 292, 480],
    [forgottenUmbrella('red'), 692, 476],
    [plant('palm', 'navy'), 706, 556],
    [hiddenLight(360), 400, 270],
    [hiddenLight(300), 610, 470],
    [hiddenLight(260), 100, 470],
    [doormat(), 360, 556],
    [streetDoor('yellow', 'street', 64), 352, 576],
  ],
}
