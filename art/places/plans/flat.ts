/**
 * A flat: bedrooms, bathroom and kitchen in a row, one long living room below them. Only what a flat is let with stands
 * here, and the floor is left free: residents bring furniture of their own.
 */
import { ramps, type RampName } from '../../tools/palette'
import { CAP } from '../layout/geometry'
import { panelled, papered, planks, screed, tiledWall, tiles, WALL, bareWall } from '../materials'
import { bathMat, bathShelf, bathtub, mirror, toilet, towelRail, washbasin, washingMachine } from '../pieces/bathroom'
import { deskChair, doubleBed, nightstand, writingTable } from '../pieces/bedroom'
import {
  bareBulb,
  ladder,
  mortarTub,
  newWindow,
  paintPots,
  pipeStubs,
  sawHorse,
  tileStack,
} from '../pieces/building-site'
import { airConditioner, clock, doormat, windowWith } from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import { counter, fridge, hood, stove, wallCupboards } from '../pieces/kitchen'
import { chair, coffeeTable, diningTable, sofa, television, tvFromBehind } from '../pieces/living'
import { bought, moved } from '../pieces/roles'
import type { Box, Doorway, Place, Placed, Room } from '../place'

interface Flat {
  w: number
  h: number
  bedrooms: RampName[] // the colour of each one's cloth
  sofa?: number // the left edge of the corner with the television, clear of the doors
  pieces?: Placed[] // what makes it somebody's own
}

const TOP = { y: 16, h: 264 } // the upper row of rooms
const LIVING = TOP.y + TOP.h + CAP + WALL // the living room's floor line
const [BATH, KITCHEN] = [208, 224] // their widths

const oak = planks(ramps.woodPale)
const walnut = planks(ramps.wood, 72)
const bathTiles = tiles(ramps.tile, 16, ramps.plasterBlue)
const kitchenTiles = tiles(ramps.plaza, 20, ramps.cream, 0.5)

// Each group stands from its room's left edge.
const bedroom = (cloth: RampName, w: number): Placed[] => [
  [{ ...windowWith(cloth, 76), light: false }, 1, 74],
  [doubleBed(cloth), 2, 178, 'bed'],
  [nightstand(), 77, 116],
  [airConditioner(), 92, 44],
  [writingTable(), w - 70, 122, 'desk'],
  [deskChair(cloth), w - 53, 156, 'desk_seat'],
  [tvFromBehind(), 16, 276, 'tv'],
]

const bathroom: Placed[] = [
  [mirror(), 10, 68],
  [towelRail(), 68, 66],
  [bathShelf(), 146, 52],
  [washbasin(), 6, 120],
  [toilet(), 84, 124],
  [bought(washingMachine(), 'washing_machine'), 148, 120],
  [bathtub(), 94, 270],
  [bathMat('pink'), 112, 200],
  [tileStack(), 20, 176],
]

const kitchen: Placed[] = [
  [wallCupboards(2), 46, 52],
  [hood(), 112, 60],
  [clock(), 178, 46],
  [fridge(), 2, 126],
  [counter(['drawers', 'cupboard'], ['toaster', 'jars']), 46, 128],
  [stove(), 112, 128],
  [counter(['sink', 'cupboard'], [null, 'board']), 154, 128],
  [mortarTub(), 60, 180],
]

const sitting: Placed[] = [
  [television(true), 78, 22],
  [coffeeTable(), 96, 90],
  [sofa('teal', 'up'), 76, 154],
]

const dining: Placed[] = [
  [diningTable(), 26, 164],
  ...[40, 80].flatMap((x): Placed[] => [
    [chair('down'), x, 128],
    [chair('up'), x, 190],
  ]),
  [chair('right'), 0, 162],
  [chair('left'), 120, 162],
]

export function flat({ w, h, bedrooms, sofa: corner = CAP, pieces = [] }: Flat): Place {
  const kitchenX = w - CAP - KITCHEN
  const bathX = kitchenX - CAP - BATH
  const step = Math.floor((bathX - CAP) / bedrooms.length)
  const own = bedrooms.map((cloth, i) => ({ cloth, name: `bedroom_0${i + 1}`, x: CAP + i * step, w: step - CAP }))
  const doorOf = (room: { x: number; w: number }) => room.x + room.w - 64
  const [door, livingWindow] = [bathX + 80, bathX + 136]
  return {
    w,
    h,
    rooms: [
      ...own.map(({ x, w, name }): Room => ({
        x,
        w,
        ...TOP,
        floor: walnut,
        wall: papered(ramps.plasterBlue),
        home: name,
      })),
      { x: bathX, w: BATH, ...TOP, floor: bathTiles, wall: tiledWall(ramps.teal, ramps.cream) },
      { x: kitchenX, w: KITCHEN, ...TOP, floor: kitchenTiles, wall: tiledWall(ramps.cream, ramps.plaster) },
      {
        x: CAP,
        y: LIVING - WALL,
        w: w - 2 * CAP,
        h: h - CAP - LIVING + WALL,
        floor: oak,
        wall: panelled(ramps.plaster),
        home: 'main',
      },
      { x: door, y: h - CAP, w: 48, h: CAP, floor: tiles(ramps.stone) },
    ],
    doorways: [
      ...own.map((room): Doorway => ({
        x: doorOf(room),
        y: LIVING,
        floor: walnut,
        leaf: innerDoor(),
        name: room.name.replace('bedroom', 'room'),
      })),
      { x: bathX + 28, y: LIVING, floor: bathTiles, leaf: innerDoor('white'), name: 'bathroom' },
      { x: kitchenX + 12, y: LIVING, floor: kitchenTiles, leaf: innerDoor('cream'), name: 'kitchen' },
    ],
    spawn: {
      main: [door + 24, h - 72],
      ...Object.fromEntries(own.map((room) => [room.name, [doorOf(room) + 20, 232]])),
    },
    apart: Object.fromEntries(own.map(({ name, x, w }): [string, Box[]] => [name, [[x, TOP.y, w, TOP.h + CAP / 2]]])),
    hang: [
      ...own.map(({ name, x, w }): [string, number, number, number] => [
        name,
        x + 134,
        TOP.y + WALL,
        Math.max(44, w - 208),
      ]),
      ['main', 24, LIVING, 64],
      ['main', kitchenX + 64, LIVING, 80],
    ],
    shell: {
      floor: screed(),
      wall: bareWall(),
      pieces: [
        ...own.flatMap(({ x, w }) =>
          moved(x, 0, [
            [newWindow(76), 1, 74],
            [bareBulb(), w - 70, 50],
          ]),
        ),
        [pipeStubs(), bathX + 18, 96],
        [pipeStubs(), kitchenX + 156, 96],
        [newWindow(84), livingWindow, LIVING - 22],
        [bareBulb(), 130, LIVING - 46],
      ],
    },
    pieces: [
      ...own.flatMap(({ cloth, x, w }) => moved(x, 0, [...bedroom(cloth, w), [ladder(), 100, 196]])),
      ...moved(bathX, 0, bathroom),
      ...moved(kitchenX, 0, kitchen),
      ...moved(corner, LIVING, sitting),
      ...moved(w - 212, LIVING, dining),
      [windowWith('teal', 84), livingWindow, LIVING - 22],
      [paintPots(), door - 110, LIVING + 84],
      [sawHorse(), door + 40, LIVING + 110],
      [doormat(), door, h - 20],
      [streetDoor('red', 'street'), door, h],
      ...pieces,
    ],
  }
}
