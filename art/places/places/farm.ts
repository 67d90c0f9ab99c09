/** Sunflower Farm: two plots, three pens, and a scarecrow that the crows like. */
import type { MapPose } from '@/game/scene/map/map-data'
import { curve, earth, grass, trail } from '../materials'
import { lanternPost } from '../pieces/camp'
import { dryWall, farmGate } from '../pieces/country-lane'
import { bareEarth, butchersBlock, pen, PEN, penBounds } from '../pieces/farm'
import { barn, farmhouse, silo } from '../pieces/farm-buildings'
import {
  appleTree,
  beehives,
  harvestCrates,
  hayBales,
  kennel,
  milkChurns,
  pumpkinPatch,
  scarecrow,
  sunflowerField,
  tractor,
  well,
  windPump,
} from '../pieces/farmyard'
import { stormLantern } from '../pieces/lamps'
import { meadow, wildFlowers } from '../pieces/nature'
import { butterflies, wheelbarrow } from '../pieces/park'
import { raised } from '../pieces/adapted-pieces'
import { puddle, smoke, wateringCan } from '../pieces/signs-of-life'
import { bench } from '../pieces/street'
import { sunflowers } from '../pieces/yard'
import type { Box, Place, Placed } from '../place'

const plots = [1, 2].map((id) => ({ name: `plot_${id}`, x: 216 + (id - 1) * 376, y: 384 }))
const pens = (['teal', 'pink', 'blue'] as const).map((colour, i) => ({ id: i + 1, colour, x: 328 + i * 232, y: 144 }))
const worker = (name: string, x: number, y: number): MapPose => ({
  class: 'pose',
  name,
  x,
  y,
  direction: 'up',
  capabilities: ['work'],
})
const tracks = [
  curve([532, 800], [528, 620], [536, 480], [530, 320]),
  curve([110, 236], [120, 320], [300, 322], [600, 316], [900, 320], [1070, 312]),
  curve([530, 620], [420, 660], [280, 716], [128, 706]),
]

export const farm: Place = {
  w: 1056,
  h: 768,
  ground: [
    [grass(), 0, 0, 1056, 768],
    [trail(earth(), 56, ...tracks), 0, 200, 1056, 568],
  ],
  blocked: [
    [0, 0, 1056, 144],
    [0, 144, 320, 70],
    ...pens.flatMap(({ x, y }): Box[] => [...penBounds(x, y), [x + PEN.w + 8, y, x > 700 ? 64 : 24, PEN.h + 8]]),
    [0, 750, 484, 18],
    [580, 750, 476, 18],
  ],
  spawn: { main: [530, 610] },
  exits: { street: [532, 752] },
  areas: Object.fromEntries([
    ...plots.map(({ name, x, y }): [string, Box] => [`${name}_area`, [x, y, 256, 96]]),
    ...pens.map(({ id, x, y }): [string, Box] => [`pen_${id}_area`, [x, y, PEN.w, PEN.h]]),
  ]),
  noStanding: [...plots.map(({ x, y }): Box => [x - 8, y - 8, 272, 112]), [320, 144, 736, 130]],
  poses: [
    ...plots.flatMap(({ name, x, y }) => [0, 1, 2, 3].map((i) => worker(`${name}_${i}`, x + 32 + i * 64, y + 108))),
    ...pens.map(({ id, x, y }) => worker(`pen_${id}`, x + PEN.w / 2, y + PEN.h + 16)),
  ],
  pieces: [
    // Upper edge: the barn and the pens, with sunflowers behind them
    [sunflowerField(1096, 150), -20, 122],
    [sunflowerField(68, 190), 994, 280],
    [barn(), 20, 232],
    [silo(), 230, 222],
    [milkChurns(), 24, 262],
    [hayBales(), 200, 296],
    ...pens.flatMap(({ id, x, y, colour }) => pen(id, x, y, colour)),
    [puddle(), 720, 336],
    [lanternPost(), 538, 284],
    [lanternPost(), 770, 284],
    // Middle: the two plots
    ...plots.map(({ x, y }): Placed => [bareEarth(280, 120, 'weeds'), x - 12, y + 108]),
    [tractor(), 30, 420],
    [scarecrow(), 148, 470],
    [pumpkinPatch(), 22, 504],
    [wateringCan(), 478, 500],
    [lanternPost(), 560, 520],
    [windPump(), 880, 486],
    [appleTree(2), 964, 450],
    [harvestCrates(), 596, 556],
    [wheelbarrow(), 672, 560],
    // Lower left: the house
    [farmhouse(), 20, 684],
    [raised(smoke(), 156), 180, 530],
    [bench('green'), 238, 668],
    [kennel(), 250, 590],
    [well(), 372, 618],
    [stormLantern(), 352, 622],
    [wildFlowers('red', 'white'), 24, 724],
    [meadow(1), 300, 550],
    [sunflowers(), 408, 738],
    // Lower right: the orchard and the butcher's block
    [butchersBlock(), 672, 664, 'butcher'],
    [sunflowers(), 588, 748],
    [appleTree(3), 796, 630],
    [appleTree(4), 950, 600],
    [appleTree(2), 870, 684],
    [beehives(), 950, 712],
    [stormLantern(), 934, 714],
    [wildFlowers('purple', 'white'), 790, 724],
    [butterflies(1), 790, 700],
    [meadow(3), 880, 550],
    [meadow(4), 850, 730],
    [dryWall(480), 0, 768],
    ...farmGate(477, 766),
    [lanternPost(), 572, 640],
    [dryWall(470), 586, 768],
  ],
}
