/**
 * A flat: bedrooms, bathroom and kitchen in a row, one long living room below them. Every room that residents furnish
 * keeps bare floor for a rug and a stretch of wall for cabinets and pictures.
 */
import { ramps, type RampName } from '../../tools/palette'
import { CAP } from '../layout/geometry'
import { bareWall, screed, tiles, WALL } from '../materials'
import { bathShelf, bathtub, mirror, toilet, washbasin, washingMachine } from '../pieces/bathroom'
import { deskChair, doubleBed, writingTable } from '../pieces/bedroom'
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
import { airConditioner, doormat, windowWith } from '../pieces/decor'
import { innerDoor, streetDoor } from '../pieces/doors'
import { counter, fridge, hood, stove } from '../pieces/kitchen'
import { hiddenLight } from '../pieces/lamps'
import { chair, coffeeTable, diningTable, sofa, television, tvFromBehind } from '../pieces/living'
import { bought, moved } from '../pieces/adapted-pieces'
import type { Box, Doorway, Piece, Place, Placed, Room } from '../place'

/** A room's surfaces and pieces. x counts from the room's left edge, but in the living room from the map's. */
interface Fittings extends Required<Pick<Room, 'floor' | 'wall'>> {
  pieces: Placed[]
}

interface Flat {
  w: number
  h: number
  deep?: number // height of the upper row of rooms, including the wall
  doors: RampName
  bedrooms: (Fittings & { cloth: RampName; window?: Piece })[]
  bathroom: Fittings
  kitchen: Fittings & { fronts: RampName }
  living: Fittings & {
    windows: [window: Piece, x: number][]
    hang: [x: number, w: number][] // the stretches of wall where residents can hang pictures
  }
}

const TOP = 16
const [BATH, KITCHEN] = [208, 224] // their widths

/** A television at the wall and a sofa facing it. y counts from the floor line. */
export const sitting = (cloth: RampName): Placed[] => [
  [television(true), 78, 22],
  [coffeeTable(), 96, 90],
  [sofa(cloth, 'up'), 76, 154],
  [hiddenLight(400), 129, 112],
]

/** A table for six. x counts from its left chair, y from the table's lower edge. */
export const dining = (seats: RampName): Placed[] => [
  [diningTable(), 26, 0],
  ...[40, 80].flatMap((x): Placed[] => [
    [chair('down', seats), x, -36],
    [chair('up', seats), x, 26],
  ]),
  [chair('right', seats), 0, -2],
  [chair('left', seats), 120, -2],
  [hiddenLight(400), 74, 0],
]

const inBedroom = (cloth: RampName, window: Piece, w: number, end: number): Placed[] => [
  [{ ...window, light: false }, 1, 74],
  [doubleBed(cloth), 2, 178, 'bed'],
  [airConditioner(), w - 56, 42],
  [writingTable(), w - 70, 122, 'desk'],
  [deskChair(cloth), w - 53, 156, 'desk_seat'],
  [tvFromBehind(), 8, end - 4, 'tv'],
  [ladder(), 100, 196],
  [hiddenLight(440), w >> 1, 170],
]

const inBathroom = (end: number): Placed[] => [
  [mirror(), 10, 68],
  [bathShelf(), 146, 52],
  [washbasin(), 6, 120],
  [toilet(), 84, 124],
  [bought(washingMachine(), 'washing_machine'), 148, 120],
  [bathtub(), 94, end - 10],
  [tileStack(), 20, 176],
  [hiddenLight(400), BATH / 2, end - 90],
]

const inKitchen = (fronts: RampName): Placed[] => [
  [hood(), 112, 60],
  [fridge(), 2, 126],
  [counter(['drawers', 'cupboard'], ['toaster', 'jars'], fronts), 46, 128],
  [stove(), 112, 128],
  [counter(['sink', 'cupboard'], [null, 'board'], fronts), 154, 128],
  [mortarTub(), 60, 180],
  [hiddenLight(420), KITCHEN / 2, 180],
]

export function flat({ w, h, deep = 264, doors, bedrooms, bathroom, kitchen, living }: Flat): Place {
  const end = TOP + deep
  const line = end + CAP + WALL // y where the back wall of the living room meets the floor
  const kitchenX = w - CAP - KITCHEN
  const bathX = kitchenX - CAP - BATH
  const step = Math.floor((bathX - CAP) / bedrooms.length)
  const own = bedrooms.map((room, i) => ({ ...room, name: `bedroom_0${i + 1}`, x: CAP + i * step, w: step - CAP }))
  const upper = ({ floor, wall }: Fittings, x: number, w: number): Room => ({ x, y: TOP, w, h: deep, floor, wall })
  const doorTo = ({ floor }: Fittings, x: number, name: string, colour = doors): Doorway => ({
    x,
    y: line,
    floor,
    leaf: innerDoor(colour),
    name,
  })
  const doorOf = (room: { x: number; w: number }) => room.x + room.w - 64
  const door = bathX + 80
  return {
    w,
    h,
    rooms: [
      ...own.map((room): Room => ({ ...upper(room, room.x, room.w), home: room.name })),
      upper(bathroom, bathX, BATH),
      upper(kitchen, kitchenX, KITCHEN),
      { ...upper(living, CAP, w - 2 * CAP), y: end + CAP, h: h - end - 2 * CAP, home: 'main' },
      { x: door, y: h - CAP, w: 48, h: CAP, floor: tiles(ramps.stone) },
    ],
    doorways: [
      ...own.map((room) => doorTo(room, doorOf(room), room.name.replace('bedroom', 'room'))),
      doorTo(bathroom, bathX + 28, 'bathroom', 'white'),
      doorTo(kitchen, kitchenX + 12, 'kitchen', 'cream'),
    ],
    spawn: {
      main: [door + 24, h - 72],
      ...Object.fromEntries(own.map((room) => [room.name, [doorOf(room) + 20, end - 48]])),
    },
    separateRooms: Object.fromEntries(
      own.map(({ name, x, w }): [string, Box[]] => [name, [[x, TOP, w, deep + CAP / 2]]]),
    ),
    hang: [
      ...own.map(({ name, x, w }): [string, number, number, number] => [name, x + 82, TOP + WALL, w - 148]),
      ...living.hang.map(([x, w]): [string, number, number, number] => ['main', x, line, w]),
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
        ...living.windows.map(([window, x]): Placed => [newWindow(window.w), x, line - 22]),
        [bareBulb(), 130, line - 46],
      ],
    },
    pieces: [
      ...own.flatMap(({ cloth, window = windowWith(cloth), x, w, pieces }) =>
        moved(x, 0, [...inBedroom(cloth, window, w, end), ...pieces]),
      ),
      ...moved(bathX, 0, [...inBathroom(end), ...bathroom.pieces]),
      ...moved(kitchenX, 0, [...inKitchen(kitchen.fronts), ...kitchen.pieces]),
      ...living.windows.map(([window, x]): Placed => [window, x, line - 22]),
      ...living.pieces,
      [paintPots(), door - 110, line + 84],
      [sawHorse(), door + 40, line + 110],
      [doormat(), door, h - 20],
      [streetDoor('red', 'street'), door, h],
    ],
  }
}
