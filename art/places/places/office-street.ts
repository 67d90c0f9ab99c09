/** The office street: glass towers, and places for the lunch break: a diner, a coffee van, a basin to sit beside. */
import { ramps } from '../../tools/palette'
import { asphalt, grass, planks, slabs } from '../materials'
import { globeLamp, pathLight } from '../pieces/lamps'
import { flowerBed, tree } from '../pieces/nature'
import { diner, exchange, glassTower, terracedOffices } from '../pieces/office-buildings'
import { crossing, drain, kerb, lane, manhole, treePit } from '../pieces/road'
import { behind, row } from '../pieces/adapted-pieces'
import { busStop } from '../pieces/shopfronts'
import { forgottenUmbrella, lostKite, pigeons, scooter } from '../pieces/signs-of-life'
import { bicycle, buskersCorner, car, litterBin, menuBoard, streetLamp, terraceTable } from '../pieces/street'
import { coffeeVan, flag, grassSeat, mirrorPool } from '../pieces/town-squares'
import { edging, tableTennis } from '../pieces/yard'
import type { Place, Placed } from '../place'

export const officeStreet: Place = {
  w: 1104,
  h: 768,
  ground: [
    [grass(), 0, 0, 1104, 296],
    [slabs(ramps.tile, 48, 24, 3), 0, 292, 1104, 290],
    [slabs(ramps.plasterBlue, 24, 12), 384, 292, 96, 290],
    [planks(ramps.woodPale), 700, 372, 290, 100],
    [grass(), 16, 440, 190, 110],
    [slabs(), 0, 576, 1104, 76],
    [asphalt(), 0, 652, 1104, 116],
  ],
  blocked: [
    [0, 0, 1104, 296],
    [0, 652, 1104, 116],
  ],
  spawn: { main: [620, 590] },
  areas: { busking_area: [690, 500, 112, 56] },
  pieces: [
    ...[70, 130].flatMap((y) => row(3, 76, (i) => [[behind(tree(i % 2 ? 'hedge' : 'leaf', 1, i + y)), 610, y + 50]])),
    ...[90, 160, 230].map((y): Placed => [behind(tree('leaf', 1, y)), 160, y]),
    [terracedOffices(), 0, 296],
    [glassTower('company'), 240, 296],
    [diner('restaurant'), 624, 296],
    [exchange(), 848, 296],
    [lostKite(), 770, 84],
    // In front of the buildings
    ...row(3, 50, (i) => [[bicycle((['teal', 'red', 'yellow'] as const)[i]), 20, 326]]),
    ...(['red', 'yellow', 'teal'] as const).map((cloth, i): Placed => [flag(cloth), 236 + i * 40, 372]),
    [flowerBed(110, ['white', 'purple', 'white'], 4), 496, 340],
    [menuBoard(), 730, 322],
    [grassSeat(), 970, 350],
    // Middle: the square
    [mirrorPool(), 300, 520],
    [pathLight(), 282, 470],
    [pathLight(), 568, 470],
    [edging(198, 118), 12, 554],
    [tree('hedge', 1, 2), 14, 490],
    [tableTennis(), 76, 530],
    [grassSeat(), 110, 420],
    [globeLamp(), 186, 470],
    [edging(298, 108), 696, 476],
    [globeLamp(), 676, 400],
    [globeLamp(), 996, 440],
    ...row(3, 96, (i) => [[terraceTable((['yellow', 'teal', 'yellow'] as const)[i]), 706, 446]]),
    [pigeons(), 610, 450],
    [buskersCorner(), 698, 548],
    [coffeeVan(), 930, 560],
    [litterBin('steel'), 896, 556],
    // Lower edge: the pavement and the road
    [busStop('world_map_exit'), 420, 614],
    [grassSeat(), 170, 622],
    [forgottenUmbrella('navy'), 284, 622],
    [scooter('teal'), 750, 626],
    [scooter('green'), 784, 632],
    [treePit(), 840, 642],
    [tree('hedge', 0.8, 5), 825, 634],
    [streetLamp(), 350, 646],
    [streetLamp(), 650, 640],
    [kerb(1104, 'up'), 0, 656],
    [lane(560), 0, 740],
    [lane(440), 664, 740],
    [crossing(72, 110), 580, 768],
    [drain(), 380, 664],
    [manhole(), 760, 710],
    [car('yellow'), 60, 724],
    [car('yellow'), 210, 724],
    [car('white', 'left'), 920, 724],
  ],
}
