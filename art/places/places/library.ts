/** The city's library: green lamps, an owl in the window, a fire, and a tortoise that somebody has lost. */
import { ramps } from '../../tools/palette'
import { cabochons, panelled, parquet, tiles } from '../materials'
import { doormat, floorLamp, inlay, plant, rug, runner } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import { beanBag, bookPile, umbrellaStand } from '../pieces/household'
import { chair, sideArmchair } from '../pieces/living'
import {
  bookwormRug,
  fireplace,
  longcaseClock,
  paperRack,
  pictureBooks,
  readingTable,
  storyTent,
  teaTable,
  toadstoolSeat,
} from '../pieces/reading-room'
import { goodFor, moved, row } from '../pieces/adapted-pieces'
import {
  bookTrolley,
  cardCatalogue,
  colouredLight,
  globe,
  ladder,
  lendingDesk,
  lostProperty,
  newBooks,
  owlWindow,
  stack,
  tortoise,
  wallOfBooks,
} from '../pieces/stacks'
import type { Facing, Place, Placed } from '../place'

const seat = (face: Facing) => goodFor(chair(face, 'green'), 'read', 'rest')

const desk = (cover: 'red' | 'teal'): Placed[] => [
  [readingTable(cover), 0, 0],
  ...row(2, 62, () => [[seat('up'), 28, 26]]),
  [seat('right'), -28, -4],
  [seat('left'), 146, -4],
]

const floor = parquet(ramps.wood)

export const library: Place = {
  w: 864,
  h: 608,
  rooms: [
    {
      x: 16,
      y: 16,
      w: 832,
      h: 576,
      floor,
      wall: panelled(ramps.teal, ramps.woodDark),
    },
    { x: 288, y: 432, w: 560, h: 160, floor: cabochons(ramps.plaza, ramps.teal, 32) },
    { x: 408, y: 592, w: 48, h: 16, floor: tiles(ramps.stone) },
  ],
  spawn: { main: [432, 540] },
  pieces: [
    // Upper left: bookshelves
    [wallOfBooks(7, 1), 14, 118],
    [ladder(), 268, 128],
    [owlWindow(), 384, 94],
    colouredLight(floor, 392, 104),
    [wallOfBooks(2, 2), 480, 118],
    [stack('bust', 3), 16, 232],
    [stack('fern', 4), 16, 330],
    [stack('ship', 5), 16, 428],
    [bookTrolley(), 218, 214],
    [bookPile(), 182, 334],
    [globe(), 516, 200],
    // Upper right: armchairs by the fire
    [longcaseClock(), 596, 116],
    [fireplace(), 660, 124],
    [wallOfBooks(1, 6), 790, 118],
    [rug(252, 150, 'teal', 'yellow'), 586, 296],
    [sideArmchair('right', 'red'), 622, 204],
    [teaTable(), 690, 204],
    [sideArmchair('left', 'red'), 750, 204],
    [sideArmchair('right', 'yellow'), 622, 280],
    [sideArmchair('left', 'yellow'), 750, 280],
    [floorLamp('cream'), 812, 214],
    [bookPile(), 698, 274],
    // Middle: reading tables
    [rug(300, 212, 'roof', 'sand'), 256, 424],
    ...moved(332, 288, desk('red')),
    ...moved(332, 384, desk('teal')),
    [paperRack(), 580, 396],
    [stack('fern', 7), 686, 396],
    // Lower left: the children's corner
    [bookwormRug(), 36, 586],
    [storyTent(), 20, 546],
    [pictureBooks(), 200, 480],
    [toadstoolSeat('right'), 112, 512],
    [toadstoolSeat('left'), 162, 516],
    [beanBag('orange', 'left'), 232, 540],
    // Lower middle and right: the entrance and the lending desk
    [inlay(560, 160), 288, 592],
    [runner(48, 130, 'red'), 408, 570],
    [newBooks(), 304, 512],
    [lendingDesk(), 540, 526],
    [cardCatalogue(), 770, 490],
    [lostProperty(), 792, 584],
    [tortoise(), 740, 576],
    [umbrellaStand(), 370, 586],
    [plant('palm', 'teal'), 292, 590],
    [plant('bush', 'teal'), 464, 588],
    [doormat(), 408, 588],
    [streetDoor('green', 'street'), 408, 608],
  ],
}
