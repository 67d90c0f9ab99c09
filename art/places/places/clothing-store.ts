/** The clothes shop: dresses in the alcoves, three dummies, and somebody who has been in the cubicle since noon. */
import { ramps } from '../../tools/palette'
import { papered, tiles } from '../materials'
import { doormat, inlay, plant, runner, sconce } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import {
  alcove,
  bargainBin,
  brassRail,
  dummies,
  handbags,
  hatTree,
  herringbone,
  jumperTable,
  shoeSteps,
  sockBoard,
  wrappingDesk,
} from '../pieces/fashion'
import { bags, cubicle, ottoman, podium, rejects, trellisCarpet, tripleMirror } from '../pieces/fitting-room'
import { shoes } from '../pieces/household'
import { hiddenLight } from '../pieces/lamps'
import { row } from '../pieces/adapted-pieces'
import type { Place } from '../place'

/**
 * Sets out a shop as one hall with two carpeted zones, the fitting rooms at the upper right and
 * the shoes at the lower left, and leaves the middle for rails and tables. This list feeds the
 * alcoves along the back wall, one entry for each, in order from left to right. It must stay as
 * long as the row that reads it, since the `!` hides a missing entry from the type check. `as
 * const` keeps the entries as exact words instead of plain strings.
 */
const HUNG = ['dress', 'coat', 'jumper', 'dress'] as const

/**
 * The carpets come after the hall in `rooms` so that they lie on top, and each has an inlay of the
 * same size: 328 by 168 from y 96 puts its bottom at 264. The alcoves stand 90 px apart, at x 16,
 * 106, 196 and 286. Runner, doormat, threshold and street door all start at x 360 and belong in
 * one line.
 */
export const clothingStore: Place = {
  w: 768,
  h: 544,
  foreground: true,
  rooms: [
    { x: 16, y: 16, w: 736, h: 512, floor: herringbone, wall: papered(ramps.teal) },
    { x: 424, y: 96, w: 328, h: 168, floor: trellisCarpet },
    { x: 16, y: 384, w: 288, h: 144, floor: trellisCarpet },
    { x: 360, y: 528, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [384, 476] },
  pieces: [
    // Upper left: clothes along the wall
    ...row(4, 90, (i) => [[alcove(HUNG[i]!, i * 2), 16, 118]]),
    [sconce(), 392, 56],
    [plant('palm', 'yellow'), 378, 126],
    // Upper right: the fitting rooms
    [inlay(328, 168), 424, 264],
    [tripleMirror(), 440, 122],
    [podium(), 454, 164],
    [cubicle('free'), 568, 122],
    [cubicle('taken'), 629, 122],
    [cubicle('free'), 690, 122],
    [rejects(), 640, 152],
    [handbags(), 444, 248],
    [ottoman('teal'), 596, 232],
    [bags(), 694, 240],
    // Middle: clothes on rails and tables
    [brassRail('dress', 1), 24, 226],
    [brassRail('trousers', 3), 180, 226],
    [brassRail('jumper', 0), 24, 330],
    [brassRail('coat', 5), 512, 346],
    [jumperTable(), 170, 330],
    [dummies(), 310, 340],
    [hatTree(), 326, 222],
    [bargainBin(), 682, 346],
    // Lower left: shoes
    [inlay(288, 144), 16, 528],
    [shoeSteps(), 22, 446],
    [sockBoard(), 226, 446],
    [ottoman('pink'), 112, 504],
    [shoes(), 208, 516],
    [plant('snake', 'yellow'), 18, 524],
    // Lower middle and right: entrance and till
    [brassRail('dress', 4), 434, 440],
    [wrappingDesk(), 590, 456],
    [plant('palm', 'purple'), 708, 526],
    [runner(48, 140, 'purple'), 360, 506],
    [plant('bush', 'yellow'), 316, 524],
    [plant('bush', 'yellow'), 410, 524],
    [hiddenLight(240), 160, 260],
    [hiddenLight(170), 160, 490],
    [hiddenLight(170), 660, 470],
    [doormat(), 360, 524],
    [streetDoor('purple', 'street'), 360, 544],
  ],
}
