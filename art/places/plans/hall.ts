/** The simplest place: one room, with the way out in the middle of its lower wall. */
import type { Material } from '../../tools/canvas'
import { ramps } from '../../tools/palette'
import { tiles } from '../materials'
import { doormat, plant } from '../pieces/decor'
import { streetDoor } from '../pieces/doors'
import type { Place } from '../place'

interface Hall extends Partial<Place> {
  floor: Material
  wall: Material
  exit?: string
}

/** Its floor reaches from x 16 and y 96 to 16 px before the map's edges. */
export function hall({ w = 640, h = 480, floor, wall, exit = 'street', pieces = [], ...rest }: Hall): Place {
  const door = w / 2 - 24
  return {
    w,
    h,
    rooms: [
      { x: 16, y: 16, w: w - 32, h: h - 32, floor, wall },
      { x: door, y: h - 16, w: 48, h: 16, floor: tiles(ramps.stone) },
    ],
    spawn: { main: [w / 2, h - 56] },
    pieces: [
      ...pieces,
      [plant('palm'), 20, h - 22],
      [plant('bush'), w - 62, h - 22],
      [doormat(), door, h - 20],
      [streetDoor('teal', exit), door, h],
    ],
    ...rest,
  }
}
