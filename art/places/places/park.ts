/** A round to jog, a pond and a hoop; the beach lies to the left, the bar to the right. Still plain. */
import { ramps } from '../../tools/palette'
import { earth, grass, slabs, trail } from '../materials'
import { conifer, tree } from '../pieces/nature'
import { picnicBlanket, readingSpot } from '../pieces/park'
import { behind, row } from '../pieces/roles'
import { hoop } from '../pieces/sport'
import { bench } from '../pieces/street'
import { duck, pond } from '../pieces/water'
import type { Place } from '../place'

const round: [number, number][] = [
  [480, 590],
  [220, 540],
  [150, 360],
  [260, 190],
  [480, 150],
  [700, 190],
  [810, 360],
  [740, 540],
]

export const park: Place = {
  w: 960,
  h: 704,
  ground: [
    [grass(), 0, 0, 960, 704],
    [
      trail(
        earth(),
        52,
        [...round, round[0]!],
        [
          [0, 360],
          [150, 360],
        ],
        [
          [810, 360],
          [960, 360],
        ],
        [
          [480, 590],
          [480, 720],
        ],
      ),
      0,
      0,
      960,
      704,
    ],
    [slabs(ramps.brick, 200, 100, 4), 500, 400, 200, 100],
  ],
  blocked: [[0, 0, 960, 100]],
  spawn: { main: [480, 640] },
  exits: { world_map_exit: [480, 688], beach: [16, 360], bar: [944, 360] },
  targets: Object.fromEntries(round.map((point, i) => [`jog_${i}`, point])),
  pieces: [
    ...row(10, 96, (i) => [[behind(i % 3 ? conifer(i) : tree('leaf', 1, i)), 4, 104 + (i % 2) * 12]]),
    [pond(), 240, 400],
    [duck(), 340, 340],
    [hoop(), 650, 456],
    [bench(), 520, 260],
    [bench(), 620, 290],
    [picnicBlanket(), 300, 500],
    [readingSpot(), 130, 640],
    [tree('hedge', 1, 2), 20, 630],
    [tree('pink', 1, 3), 830, 640],
  ],
}
