/** The open-air pool. The scene moves the swimmers, and relies on the position and size of the basins. */
import type { MapPose } from '@/game/scene/map/map-data'
import { ramps } from '../../tools/palette'
import { grass, planks, tiles } from '../materials'
import { plant } from '../pieces/decor'
import { globeLamp, hiddenLight, stormLantern } from '../pieces/lamps'
import { hedgeRow, overhang, shrub } from '../pieces/nature'
import {
  aqua,
  coping,
  flamingo,
  laneWater,
  poolLadder,
  rainToadstool,
  rubberDuck,
  shallowWater,
  startingBlock,
} from '../pieces/pool'
import {
  bathHouse,
  flipFlops,
  floatCrate,
  footprints,
  lemonadeBar,
  lifeguardChair,
  lounger,
  openShower,
  parasol,
  spreadTowel,
  willow,
} from '../pieces/poolside'
import { behind, row } from '../pieces/adapted-pieces'
import { ball, puddle } from '../pieces/signs-of-life'
import { terraceTable } from '../pieces/street'
import { edging } from '../pieces/yard'
import type { Place, Placed } from '../place'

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
  x: 644 + (i % 3) * 44 + (i < 3 ? 0 : 8),
  y: 272 + Math.floor(i / 3) * 48 + (i % 2) * 10,
  direction: 'down',
  capabilities: ['water_play'],
  approach: 'paddling_steps',
  pool: { mode: 'play' },
}))

const hydrangeas = (x: number): Placed[] =>
  Array.from({ length: 17 }, (_, i) => [
    behind(shrub(i % 2 ? 'leaf' : 'hedge', (['blue', 'white', 'pink'] as const)[(i + x) % 3])),
    x + ((i * 5) % 8) - 4,
    196 + i * 26,
  ])

export const pool: Place = {
  w: 880,
  h: 720,
  ground: [
    [grass(), 0, 0, 880, 720],
    [tiles(ramps.plaster, 24, ramps.sand), 48, 136, 792, 444],
    [planks(ramps.woodPale), 48, 580, 496, 104],
  ],
  blocked: [
    [0, 0, 880, 136],
    [0, 136, 44, 584],
    [842, 136, 38, 584],
  ],
  spawn: { main: [440, 176] },
  targets: { lanes_ladder: [140, 212], paddling_steps: [692, 212] },
  poses: [...swimmers, ...players],
  pieces: [
    // Upper edge: the changing cabins
    [hedgeRow(140), 0, 60],
    [hedgeRow(140, 3), 740, 60],
    [bathHouse('courtyard'), 130, 136],
    [willow(), -22, 156],
    [willow(), 764, 156],
    [plant('palm', 'teal'), 316, 150],
    [plant('palm', 'teal'), 530, 150],
    [flipFlops('red'), 246, 158],
    [footprints(150, 50, aqua, 3.5), 270, 200],
    [openShower(), 44, 290],
    [puddle(), 48, 312],
    // Left: the lanes for swimmers
    [coping(432, 352), 104, 568],
    [
      laneWater(
        404,
        324,
        LANES.map((x) => x - 118),
      ),
      118,
      554,
    ],
    [poolLadder(), 123, 254],
    ...LANES.map((x, lane): Placed => [startingBlock(lane, 'blue'), x - 14, 230]),
    [lifeguardChair(), 536, 400],
    ...LANES.flatMap((x) => [310, 520].map((y): Placed => [hiddenLight(150), x, y])),
    [globeLamp(), 40, 410],
    [globeLamp(), 40, 560],
    // Right: the paddling pool
    [coping(212, 220, 44), 586, 436],
    [shallowWater(184, 192, 32), 600, 422],
    [rainToadstool(), 716, 420],
    [flamingo(), 614, 410],
    [rubberDuck(), 756, 290],
    [hiddenLight(170), 692, 340],
    [globeLamp(), 824, 300],
    [flipFlops('yellow'), 730, 210],
    [floatCrate(), 762, 216],
    [ball(), 566, 262],
    // Lower left: the sun deck
    [edging(792, 4), 48, 582],
    ...row(3, 150, (i) => [
      [lounger(i % 2 ? 'orange' : 'blue'), 96, 668],
      [lounger(i % 2 ? 'orange' : 'blue'), 172, 668],
    ]),
    [flipFlops('teal'), 294, 662],
    [stormLantern(), 222, 664],
    [stormLantern(), 372, 664],
    ...row(2, 300, () => [[parasol('blue'), 109, 644]]),
    [flipFlops('pink'), 520, 660],
    // Lower right: the lemonade bar
    [lemonadeBar(), 690, 560],
    [terraceTable('yellow'), 572, 566],
    [spreadTowel('pink'), 570, 634],
    [spreadTowel('teal', 'book'), 626, 672],
    [parasol('orange'), 676, 664],
    [stormLantern(), 650, 630],
    // Along the edges: plants
    ...hydrangeas(0),
    ...hydrangeas(836),
    [hedgeRow(880, 2), 0, 724],
    [overhang(willow()), -56, 750],
    [overhang(willow()), 780, 750],
  ],
}
