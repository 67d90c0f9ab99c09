/** A row of houses with a pavement, a road and a bus stop. */
import { asphalt, grass, slabs } from '../materials'
import { hedgeRow, tree } from '../pieces/nature'
import { kerb, lane, treePit } from '../pieces/road'
import { row } from '../pieces/roles'
import { busStop } from '../pieces/shopfronts'
import { bench, buskersCorner, streetLamp } from '../pieces/street'
import type { Piece, Place, Placed } from '../place'

export function streetOf(houses: Piece[]): Place {
  const leftOf = (i: number) => houses.slice(0, i).reduce((x, house) => x + house.w, 0)
  const w = leftOf(houses.length)
  return {
    w,
    h: 608,
    ground: [
      [grass(), 0, 0, w, 608],
      [slabs(), 0, 260, w, 180],
      [asphalt(), 0, 440, w, 124],
    ],
    blocked: [
      [0, 0, w, 264],
      [0, 440, w, 168],
    ],
    spawn: { main: [w >> 1, 320] },
    areas: { busking_area: [w - 150, 360, 110, 56] },
    pieces: [
      ...houses.map((house, i): Placed => [house, leftOf(i), 264]),
      [busStop('world_map_exit'), 24, 396],
      ...row(Math.floor((w - 320) / 270), 270, (i) => [
        [treePit(), 214, 424],
        [tree(i % 2 ? 'pink' : 'leaf', 1, i), 190, 416],
        [bench(), 296, 416],
        [streetLamp(), 390, 424],
      ]),
      [buskersCorner(), w - 144, 410],
      [kerb(w, 'up'), 0, 444],
      [lane(w), 0, 504],
      [hedgeRow(w), 0, 608],
    ],
  }
}
