/** The country road at the bus's last stop: a mill in the wheat, a cottage, a stall, sheep and geese. */
import { ramps } from '../../tools/palette'
import { curve, earth, grass, trail } from '../materials'
import { lanternPost } from '../pieces/camp'
import {
  busShelter,
  dryWall,
  farmGate,
  geese,
  honestyStall,
  lavender,
  sheep,
  telegraph,
  wheat,
} from '../pieces/country-lane'
import { thatchedCottage, windmill } from '../pieces/farm-buildings'
import { appleTree, hayBales, hayCart, milkChurns, sunflowerField } from '../pieces/farmyard'
import { rusticRail } from '../pieces/hillside'
import { stormLantern } from '../pieces/lamps'
import { meadow, overhang, steppingStones, tree, wildFlowers } from '../pieces/nature'
import { butterflies } from '../pieces/park'
import { behind, raised } from '../pieces/adapted-pieces'
import { puddle, smoke, watchingCat } from '../pieces/signs-of-life'
import { bench, bicycle, picnicTable } from '../pieces/street'
import type { Place, Placed } from '../place'

const lane = curve([-20, 350], [240, 330], [480, 340], [720, 366], [980, 340])
const toTheFarm = curve([486, -10], [474, 120], [482, 220], [480, 330])

export const agricultureStreet: Place = {
  w: 960,
  h: 608,
  ground: [
    [grass(), 0, 0, 960, 608],
    [wheat, 0, 0, 436, 214],
    [earth(ramps.soil, 3), 604, 476, 356, 132],
    [trail(earth(), 84, lane), 0, 270, 960, 150],
    [trail(earth(), 58, toTheFarm), 420, 0, 120, 306],
    [trail(grass(), 11, lane), 0, 300, 960, 90],
  ],
  blocked: [
    [0, 0, 440, 228],
    [524, 0, 436, 228],
    [0, 508, 600, 100],
    [600, 470, 360, 138],
  ],
  noStanding: [[0, 330, 960, 20]],
  spawn: { main: [480, 300] },
  exits: { farm: [478, 110] },
  pieces: [
    // Upper left: the mill in the wheat, and the bus stop
    [windmill(), 110, 192],
    [telegraph(200), 232, 214],
    [dryWall(430), 0, 232],
    ...farmGate(425, 236),
    [busShelter('world_map_exit'), 20, 290],
    [bicycle('teal'), 168, 266],
    [wildFlowers('red', 'white'), 230, 256],
    [honestyStall(), 286, 272],
    [lanternPost(), 418, 286],
    // Upper right: the cottage and its garden
    [sunflowerField(170, 236), 520, 208],
    [behind(tree('leaf', 1, 3)), 680, 90],
    [behind(tree('hedge', 1, 2)), 880, 96],
    [dryWall(160), 534, 232],
    [thatchedCottage(), 700, 226],
    [raised(smoke(), 168), 752, 60],
    [raised(watchingCat('orange'), 30), 640, 204],
    [milkChurns(), 544, 262],
    [bench('blue'), 610, 274],
    [wildFlowers('pink', 'purple'), 712, 250],
    [wildFlowers('white', 'pink'), 862, 250],
    ...steppingStones([804, 248], [810, 268], [802, 288], [808, 308]),
    [appleTree(3), 896, 290],
    // Middle: the lane, and the meadow below it
    [puddle(), 250, 368],
    [geese(), 620, 348],
    [hayCart(), 24, 470],
    [hayBales(), 180, 456],
    [meadow(1), 300, 424],
    [picnicTable(), 350, 466],
    [stormLantern(), 334, 470],
    [appleTree(2), 470, 474],
    [wildFlowers('blue', 'white'), 560, 430],
    [meadow(4), 760, 446],
    [lanternPost(), 690, 432],
    // Lower edge: sheep on the left, lavender on the right
    [rusticRail(600), 0, 512],
    [sheep(), 90, 562],
    [sheep('cream', true), 170, 590],
    [sheep('black'), 290, 556],
    [sheep('cream', true), 380, 574],
    [sheep(), 470, 596],
    [meadow(4), 220, 570],
    [meadow(1), 420, 556],
    ...[0, 1, 2, 3, 4].map((i): Placed => [lavender(370), 600, 486 + i * 30]),
    [butterflies(2), 700, 480],
    [butterflies(3), 850, 520],
    [overhang(tree('leaf', 1, 1)), -30, 660],
    [overhang(tree('hedge', 1, 6)), 540, 664],
  ],
}
