/** The park: an autumn wood on a hill, with a lake, a camp site and a basketball court. */
import { makeRamp, ramps } from '../../tools/palette'
import { curve, earth, grass, trail } from '../materials'
import { campfire, fingerpost, lanternPost, logGate, rucksack, stumpSeat, tent, trailMap } from '../pieces/camp'
import { halfCourt, hoop, kitBag } from '../pieces/court'
import {
  birch,
  deer,
  fallenTrunk,
  fern,
  fireflies,
  moss,
  mossyRocks,
  squirrelStump,
  strewn,
  toadstools,
} from '../pieces/forest'
import {
  boardwalk,
  crag,
  farTrain,
  footbridge,
  heron,
  lake,
  rusticRail,
  telescope,
  valley,
  waterfall,
} from '../pieces/hillside'
import { stormLantern } from '../pieces/lamps'
import { conifer, overhang, shrub, tree } from '../pieces/nature'
import { pairs, patch } from '../pieces/outdoor-parts'
import { picnicBlanket, readingSpot } from '../pieces/park'
import { behind } from '../pieces/adapted-pieces'
import { fallen, falling, forgottenUmbrella } from '../pieces/signs-of-life'
import { bench, bicycle, litterBin, picnicTable } from '../pieces/street'
import { duck, glints, reeds } from '../pieces/water'
import type { Piece, Place, Placed } from '../place'

const cinder = makeRamp(['#6e4234', '#8c5640', '#aa6e4e', '#c4895f', '#d5a176', '#e3ba92'])

/** The corners of the joggers' route. Joggers run straight from corner to corner, and the path follows them. */
const round = pairs(250, 590, 134, 500, 128, 330, 214, 240, 750, 244, 846, 330, 850, 500, 740, 592)
const bends = round.flatMap(([x, y], i): [number, number][] => {
  const [toX, toY] = round[(i + 1) % round.length]!
  return [0, 0.25, 0.75].map((t) => [x + (toX - x) * t, y + (toY - y) * t])
})
const paths = [
  curve(...bends.slice(2), ...bends.slice(0, 3)),
  curve([-10, 396], [60, 420], [130, 410]),
  curve([850, 420], [910, 430], [970, 404]),
  curve([490, 594], [470, 660], [482, 780]),
]

const KINDS = [conifer(1), tree('orange', 1, 2), conifer(2), birch(), tree('leaf', 1, 3), tree('red', 0.9, 4)]
/** Trees of all kinds in turn, their trunks at x, y, x, y … */
const wood = (first: number, role: (piece: Piece) => Piece, ...trunks: number[]): Placed[] =>
  pairs(...trunks).map(([x, y], i) => {
    const kind = KINDS[(first + i) % KINDS.length]!
    return [role(kind), x - (kind.w >> 1), y]
  })
const near = (piece: Piece) => piece

export const park: Place = {
  w: 960,
  h: 768,
  ground: [
    [strewn(), 0, 0, 960, 768],
    [grass((tone) => moss(tone - 1.5)), 0, 0, 960, 130],
    [trail(strewn(earth(cinder, 3.5)), 50, ...paths), 0, 200, 960, 568],
  ],
  blocked: [
    [0, 0, 560, 208],
    [560, 0, 280, 146],
    [840, 0, 120, 208],
    [0, 208, 40, 164],
    [920, 208, 40, 164],
    [0, 716, 432, 52],
    [528, 716, 432, 52],
  ],
  noStanding: [
    [490, 392, 220, 100],
    [200, 216, 560, 12],
    [240, 580, 500, 12],
  ],
  spawn: { main: [478, 632] },
  exits: { world_map_exit: [480, 752], beach: [16, 404], bar: [944, 414] },
  targets: Object.fromEntries(round.map((point, i) => [`jog_${i}`, point])),
  pieces: [
    // Upper left: the waterfall in the wood
    [valley(), 510, 150],
    ...wood(0, behind, 10, 70, 60, 60, 120, 76, 170, 60, 226, 70, 290, 56, 350, 72, 400, 66, 450, 76, 496, 70),
    ...wood(3, behind, 30, 130, 90, 136, 150, 124, 420, 130, 474, 140, 520, 128, 900, 76, 950, 80, 880, 140, 940, 150),
    [lake(), 170, 480],
    [crag(), 160, 178],
    [waterfall(), 262, 190],
    ...wood(4, near, 4, 216, 62, 206, 124, 196),
    ...wood(1, near, 486, 196, 536, 204),
    ...wood(2, near, 868, 204, 926, 222),
    [fern(), 160, 204],
    [fern(), 404, 202],
    [toadstools(), 440, 212],
    [stormLantern(), 356, 212],
    ...footbridge(248, 274),
    // Upper right: the lookout
    [farTrain(), 653, 80],
    [boardwalk(280, 74), 560, 214],
    [rusticRail(280), 560, 148],
    [telescope(), 610, 178],
    [lanternPost(), 690, 168],
    [fallen('orange'), 640, 212],
    [forgottenUmbrella('yellow'), 804, 188],
    // Left of the middle: the lake
    [glints(), 260, 400],
    [duck('wood'), 300, 440],
    [duck('white', true), 338, 424],
    [duck('wood', true), 268, 356],
    [heron(), 372, 350],
    [reeds(), 182, 400],
    [reeds(), 196, 344],
    [reeds(), 420, 416],
    [bench(), 276, 514],
    [bench(), 730, 186],
    [litterBin(), 358, 510],
    [lanternPost(), 240, 520],
    [fallen('yellow', 2), 160, 530],
    [birch(), 176, 510],
    [fern(), 212, 540],
    [readingSpot(), 420, 530],
    // Middle: the camp site
    [patch(earth(ramps.soil, 3.5), 170, 76), 506, 376],
    [tent(), 704, 346],
    [rucksack(), 780, 362],
    [stumpSeat('right'), 524, 348],
    [campfire(), 562, 352],
    [stumpSeat('left'), 624, 344],
    [fallen('red'), 420, 366],
    [tree('red', 0.9, 4), 432, 336],
    [falling('red'), 436, 356],
    // Below the camp site: the basketball court
    [halfCourt(), 488, 522],
    [hoop(), 650, 456],
    [fallenTrunk(), 560, 558],
    [kitBag(), 658, 552],
    [lanternPost(), 468, 420],
    [birch('hedge'), 736, 492],
    [mossyRocks(), 730, 530],
    [toadstools(), 456, 492],
    // Left and right edges: the signposts to the beach and to the bar
    [fingerpost('sea', 'left'), 50, 384],
    [lanternPost(), 58, 476],
    ...wood(0, near, 20, 300, 40, 350),
    ...wood(2, near, 16, 570, 60, 600),
    [fern(), 84, 250],
    [fallen('orange', 4), 10, 376],
    [fingerpost('bar', 'right'), 880, 396],
    [lanternPost(), 922, 386],
    [lanternPost(), 886, 510],
    [fireflies(1), 860, 370],
    [fireflies(2), 860, 580],
    ...wood(5, near, 948, 310),
    ...wood(0, near, 944, 580, 930, 660),
    [squirrelStump(), 868, 276],
    // Lower edge: the glade and the gate
    [deer(), 110, 650],
    [fern(), 60, 668],
    [toadstools(), 180, 676],
    [picnicBlanket('orange'), 226, 690],
    [stormLantern(), 212, 668],
    [trailMap(), 340, 690],
    [shrub('orange'), 386, 734],
    ...logGate(422, 736),
    [lanternPost(), 560, 656],
    [bicycle('red'), 536, 706],
    [picnicTable(), 620, 688],
    [fallen('orange', 3), 740, 700],
    [mossyRocks(), 810, 640],
    [fern(), 856, 664],
    [fallenTrunk(), 740, 680],
    ...wood(0, overhang, 10, 790, 70, 800, 130, 816, 180, 820, 240, 826, 310, 822, 366, 836),
    ...wood(3, overhang, 570, 846, 630, 830, 696, 820, 750, 826, 806, 816, 870, 800, 930, 800),
  ],
}
