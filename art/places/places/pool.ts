/** Three lanes, a paddling pool and loungers. The scene moves the swimmers, and counts on these measures. Still plain. */
import type { MapPose } from '@/game/scene/map/map-data'
import { ramps } from '../../tools/palette'
import { grass, slabs } from '../materials'
import { hedgeRow } from '../pieces/nature'
import { row } from '../pieces/roles'
import { basin, lounger } from '../pieces/sport'
import { terraceTable } from '../pieces/street'
import { glints } from '../pieces/water'
import type { Place } from '../place'

const LANES = [186, 320, 454]
const swimmers = LANES.flatMap((x, lane) =>
  Array.from({ length: 8 }, (_, slot): MapPose => ({
    class: 'pose',
    name: `swim_${lane}_${slot}`,
    x,
    y: 264 + slot * 36,
    direction: 'down',
    capabilities: ['swim'],
    approach: 'lanes_ladder',
    pool: { mode: 'swim', top: 260, bottom: 520, radius: 28, slot },
  })),
)
const players = Array.from({ length: 6 }, (_, i): MapPose => ({
  class: 'pose',
  name: `water_play_${i}`,
  x: 600 + (i % 3) * 48,
  y: 284 + Math.floor(i / 3) * 56,
  direction: 'down',
  capabilities: ['water_play'],
  approach: 'paddling_steps',
  pool: { mode: 'play' },
}))

export const pool: Place = {
  w: 800,
  h: 640,
  ground: [
    [grass(), 0, 0, 800, 640],
    [slabs(ramps.plaster, 32, 32), 32, 60, 736, 560],
  ],
  blocked: [
    [0, 0, 352, 60],
    [448, 0, 352, 60],
  ],
  spawn: { main: [400, 130] },
  exits: { courtyard: [400, 56] },
  targets: { lanes_ladder: [140, 216], paddling_steps: [648, 216] },
  poses: [...swimmers, ...players],
  pieces: [
    [hedgeRow(352), 0, 62],
    [hedgeRow(352, 2), 448, 62],
    [
      basin(
        416,
        344,
        LANES.map((x) => x - 104),
      ),
      104,
      572,
    ],
    [basin(176, 180), 560, 408],
    ...row(5, 52, (i) => [[lounger(i % 2 ? 'blue' : 'orange'), 70, 160]]),
    [terraceTable('blue'), 520, 170],
    [terraceTable('orange'), 620, 560],
    [glints(), 260, 400],
    [glints(), 620, 380],
  ],
}
