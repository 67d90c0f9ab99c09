/** Three cells, a washroom and a laundry above the corridor; the gatehouse and the canteen below it. Still plain. */
import { ramps } from '../../tools/palette'
import { slabs, tiledWall, tiles } from '../materials'
import { shower, toilet, washbasin, washingMachine } from '../pieces/bathroom'
import { singleBed } from '../pieces/bedroom'
import { tableForTwo } from '../pieces/dining'
import { barredDoor, streetDoor } from '../pieces/doors'
import { stove } from '../pieces/kitchen'
import { row } from '../pieces/roles'
import { bench } from '../pieces/street'
import { serviceCounter } from '../pieces/trades'
import type { Box, Doorway, Place, Room } from '../place'

const floor = slabs(ramps.stone, 32, 32)
const wall = tiledWall(ramps.stone, ramps.plaster)
const upper = ['cell_1', 'cell_2', 'cell_3', 'washroom', 'laundry'].map((name, i) => ({ name, x: 16 + i * 192 }))
const gate = (name: string, x: number, y: number): Doorway => ({ name, x, y, floor, leaf: barredDoor() })

export const prison: Place = {
  w: 976,
  h: 800,
  rooms: [
    ...upper.map(({ x }): Room => ({ x, y: 16, w: 176, h: 216, floor, wall })),
    { x: 16, y: 248, w: 944, h: 208, floor, wall },
    { x: 16, y: 472, w: 368, h: 312, floor, wall },
    { x: 400, y: 472, w: 560, h: 312, floor: tiles(ramps.plaster, 24), wall },
    { x: 176, y: 784, w: 48, h: 16, floor },
  ],
  doorways: [
    ...upper.map(({ name, x }) => gate(name, x + 112, 328)),
    gate('entry', 280, 552),
    gate('canteen', 440, 552),
  ],
  apart: { prison_canteen: [[392, 464, 584, 336]] },
  spawn: { main: [200, 740], prison_canteen: [460, 610] },
  areas: Object.fromEntries(upper.slice(0, 3).map(({ name, x }): [string, Box] => [`${name}_area`, [x, 96, 176, 136]])),
  pieces: [
    ...row(3, 192, (i) => [
      [singleBed('steel'), 22, 178, `cell_${i + 1}_bed`],
      [toilet(), 152, 124],
    ]),
    [washbasin(), 598, 120],
    [shower(), 712, 122],
    ...row(3, 54, () => [[washingMachine(), 794, 120]]),
    ...row(4, 192, () => [[bench('steel'), 28, 356]]),
    [serviceCounter('navy', ['work']), 40, 640],
    [streetDoor('steel', 'street'), 176, 800],
    [stove(), 860, 584],
    [serviceCounter('steel', ['work'], ['order']), 810, 680],
    ...row(2, 150, () => [
      [tableForTwo('steel', ['soup', 'soup']), 520, 640],
      [tableForTwo('steel', ['soup', 'soup']), 520, 740],
    ]),
  ],
}
