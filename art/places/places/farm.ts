/** Two plots, three pens and the butcher's block. Still plain. */
import type { MapPose } from '@/game/scene/map/map-data'
import { earth, grass, trail } from '../materials'
import { bareEarth, butchersBlock, pen, PEN } from '../pieces/farm'
import { hedgeRow, tree } from '../pieces/nature'
import { bench } from '../pieces/street'
import type { Box, Place, Placed } from '../place'

const plots = [1, 2].map((id) => ({ name: `plot_${id}`, x: 64 + (id - 1) * 480, y: 384 }))
const pens = [1, 2, 3].map((id) => ({ id, name: `pen_${id}`, x: 64 + (id - 1) * 272, y: 128 }))
const worker = (name: string, x: number, y: number): MapPose => ({
  class: 'pose',
  name,
  x,
  y,
  direction: 'up',
  capabilities: ['work'],
})

export const farm: Place = {
  w: 864,
  h: 704,
  ground: [
    [grass(), 0, 0, 864, 704],
    [
      trail(
        earth(),
        52,
        [
          [432, 720],
          [432, 312],
        ],
        [
          [150, 312],
          [714, 312],
        ],
      ),
      0,
      270,
      864,
      434,
    ],
  ],
  blocked: [[0, 0, 864, 120]],
  spawn: { main: [432, 620] },
  exits: { street: [432, 688] },
  areas: Object.fromEntries([
    ...plots.map(({ name, x, y }): [string, Box] => [`${name}_area`, [x, y, 256, 96]]),
    ...pens.map(({ name, x, y }): [string, Box] => [`${name}_area`, [x, y, PEN.w, PEN.h]]),
  ]),
  hurry: [
    [32, 352, 320, 160],
    [512, 352, 320, 160],
    [0, 120, 864, 140],
  ],
  poses: [
    ...plots.flatMap(({ name, x, y }) => [0, 1, 2, 3].map((i) => worker(`${name}_${i}`, x + 32 + i * 64, y + 108))),
    ...pens.map(({ name, x, y }) => worker(name, x + PEN.w / 2, y + PEN.h + 16)),
  ],
  pieces: [
    ...plots.map(({ x, y }): Placed => [bareEarth(272, 112), x - 8, y + 104]),
    ...pens.flatMap(({ id, x, y }) => pen(id, x, y)),
    [butchersBlock(), 600, 610, 'butcher'],
    [bench(), 230, 610],
    [tree('leaf', 1, 2), 60, 640],
    [hedgeRow(390), 0, 704],
    [hedgeRow(390, 2), 474, 704],
  ],
}
