/** The workshop in an old mill: flour is ground on the left, furniture is made on the right. */
import { ramps } from '../../tools/palette'
import { clay, pavers, planks, tiles } from '../materials'
import { doormat, inlay } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import {
  chairInClamps,
  joinersBench,
  lathe,
  logStack,
  offcutStove,
  rockingHorse,
  sawTable,
  timberRack,
  toolBoard,
  unfinishedWardrobe,
} from '../pieces/joinery'
import { hiddenLight } from '../pieces/lamps'
import { catBasket } from '../pieces/living'
import {
  grainBins,
  greatWheel,
  leakingSack,
  lineShaft,
  mill,
  millBed,
  millCounter,
  oilPress,
  orderSlate,
  sackBarrow,
  sackPile,
  sackScales,
  sheaves,
} from '../pieces/milling'
import { row } from '../pieces/adapted-pieces'
import { sweepings } from '../pieces/work-rooms'
import { halfTimbered } from '../pieces/work-surfaces'
import type { Place, Placed } from '../place'

const mills = (first: number, y: number): Placed[] =>
  row(3, 136, (i) => [
    [sweepings(48 + ((first + i * 2) % 5) * 8, 30, 'dust', 'plaster'), 94, y + 20],
    [millBed(), 36, y + 6],
    [mill(first + i), 40, y, `mill_${first + i}`],
  ])

export const workshop: Place = {
  w: 800,
  h: 592,
  rooms: [
    { x: 16, y: 16, w: 768, h: 560, floor: pavers(clay), wall: halfTimbered() },
    { x: 472, y: 102, w: 312, h: 306, floor: planks(ramps.wood, 120, 14) },
    { x: 400, y: 576, w: 64, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [432, 530] },
  pieces: [
    // Left: the mill
    [greatWheel(), 18, 122],
    [lineShaft(200), 150, 56],
    [grainBins(), 160, 124],
    [sackPile('sand', 'green'), 290, 124],
    [orderSlate(), 366, 66],
    [sheaves(), 368, 122],
    ...mills(0, 260),
    ...mills(3, 400),
    // Lower left: weighed sacks, ready for sale
    [sweepings(100, 44, 'dust', 'plaster'), 84, 556],
    [sackPile('cream', 'blue'), 18, 510],
    [sackPile('cream', 'red'), 20, 570],
    [sackScales(), 112, 524],
    [sackPile('cream', 'blue'), 172, 570],
    [leakingSack(), 190, 492],
    [oilPress(), 296, 530],
    [catBasket(), 252, 570],
    [sackBarrow(), 486, 570],
    // Right: the joinery
    [inlay(312, 310), 472, 408],
    [offcutStove(), 424, 122],
    [toolBoard(), 490, 72],
    [sweepings(150, 44, 'curls', 'woodPale'), 484, 168],
    [joinersBench(), 488, 128],
    [timberRack(), 626, 120],
    [logStack(), 708, 126],
    [sweepings(130, 50, 'dust', 'woodPale'), 520, 282],
    [sawTable(), 500, 256],
    [unfinishedWardrobe(), 694, 260],
    [sweepings(150, 44, 'curls', 'woodPale'), 490, 402],
    [lathe(), 496, 364],
    [chairInClamps(), 654, 384],
    [rockingHorse(), 714, 370],
    // Lower middle and right: the entrance and the counter
    [millCounter(), 580, 506],
    [sackPile('sand', 'red'), 706, 572],
    [sheaves(), 726, 486],
    [hiddenLight(440), 230, 330],
    [hiddenLight(400), 620, 280],
    [hiddenLight(260), 240, 530],
    [hiddenLight(280), 640, 520],
    [doormat(), 408, 572],
    [streetDoor('wood', 'street', 64), 400, 592],
  ],
}
