/** The downtown street: gym, hospital, clock tower, library and prison beside a square, and a tram. */
import { ramps } from '../../tools/palette'
import { clay, cobbles, grass, pavers, slabs } from '../materials'
import { clockTower, gymHall, hospitalBlock, libraryHall, prisonGate } from '../pieces/civic-buildings'
import { pathLight } from '../pieces/lamps'
import { conifer, flowerBed, tree } from '../pieces/nature'
import { chessTable, roundPlaza, treeBench } from '../pieces/park'
import { drain, kerb, manhole, treePit } from '../pieces/road'
import { behind, row } from '../pieces/adapted-pieces'
import { bookCart, busStop, flowerStall } from '../pieces/shopfronts'
import { balloons, fallen, falling, forgottenUmbrella, pigeons, puddle, waitingDog } from '../pieces/signs-of-life'
import { bench, bicycle, buskersCorner, car, hydrant, litterBin, mailbox, streetLamp } from '../pieces/street'
import { ambulance, flag, founder, posterColumn, rails, tram } from '../pieces/town-squares'
import type { Place } from '../place'

export const downtownStreet: Place = {
  w: 1232,
  h: 784,
  ground: [
    [grass(), 0, 0, 1232, 296],
    [pavers(clay, ramps.sand), 0, 340, 1232, 250],
    [slabs(), 0, 292, 1232, 60],
    [slabs(), 0, 576, 1232, 84],
    [cobbles(), 0, 660, 1232, 124],
  ],
  blocked: [
    [0, 0, 1232, 296],
    [0, 660, 1232, 124],
  ],
  spawn: { main: [624, 600] },
  areas: { busking_area: [760, 500, 112, 56] },
  pieces: [
    ...row(14, 92, (i) => [[behind(i > 10 ? conifer(i) : tree(i % 3 ? 'leaf' : 'yellow', 1, i)), -20, 110]]),
    [gymHall('gym'), 0, 296],
    [hospitalBlock('hospital'), 256, 296],
    [clockTower(), 576, 296],
    [libraryHall('library'), 672, 296],
    [prisonGate('prison'), 976, 296],
    // In front of the buildings
    [bicycle('orange'), 6, 324],
    [waitingDog(), 190, 326],
    [ambulance(), 226, 400],
    [bench('white'), 484, 336],
    [balloons(), 552, 334],
    [flag('blue'), 960, 330],
    [bookCart(), 684, 334],
    [car('navy', 'left'), 1088, 430],
    // Middle: the square
    [roundPlaza(280, 150), 484, 540],
    [founder(), 590, 484],
    [pathLight(), 560, 470],
    [pathLight(), 674, 470],
    [pigeons(), 530, 500],
    [pigeons(), 660, 520],
    [flowerStall(), 330, 510],
    [fallen('yellow'), 30, 530],
    [treeBench(tree('yellow', 1.15, 3)), 36, 504],
    [falling('yellow'), 44, 460],
    [flowerBed(110, ['red', 'white', 'red'], 2), 180, 520],
    [chessTable(), 770, 450],
    [buskersCorner(), 768, 548],
    [treeBench(tree('orange', 1.15, 2)), 930, 524],
    [bench('green'), 1100, 520],
    [forgottenUmbrella('red'), 1172, 522],
    [streetLamp(), 456, 450],
    [streetLamp(), 880, 420],
    // Lower edge: the pavement and the tram
    [busStop('world_map_exit'), 420, 620],
    [posterColumn(), 700, 636],
    [mailbox(), 30, 636],
    [bench('green'), 130, 620],
    [litterBin(), 212, 618],
    [streetLamp(), 300, 646],
    [streetLamp(), 1090, 646],
    [streetLamp(), 1180, 350],
    [streetLamp(), 150, 400],
    [hydrant(), 350, 646],
    [treePit(), 1160, 650],
    [tree('yellow', 0.8, 5), 1145, 642],
    [kerb(1232, 'up'), 0, 664],
    [rails(1232), 0, 752],
    [tram(), 790, 752],
    [drain(), 250, 672],
    [puddle(), 270, 696],
    [manhole(), 600, 706],
  ],
}
