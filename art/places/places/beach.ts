/** The beach: a lighthouse, a pier with anglers, deck chairs, and a sandcastle that the tide will take. */
import type { Direction, MapPose } from '@/game/scene/map/map-data'
import { campfire, fingerpost } from '../pieces/camp'
import { boardwalk } from '../pieces/hillside'
import { stormLantern, torch } from '../pieces/lamps'
import { overhang } from '../pieces/nature'
import { flipFlops, footprints, lifeguardChair, parasol, spreadTowel } from '../pieces/poolside'
import { row } from '../pieces/adapted-pieces'
import {
  buoy,
  clouds,
  fishBucket,
  flyingGulls,
  gold,
  gullOnAPost,
  lighthouse,
  pier,
  sailingBoat,
  seashore,
  surf,
  SURF,
  waterline,
} from '../pieces/sea'
import {
  beachHut,
  coconutBar,
  crab,
  duneGrass,
  flotsam,
  messageInABottle,
  palm,
  rockPool,
  rowingBoat,
  sandcastle,
  sandFence,
  surfboards,
} from '../pieces/seaside'
import { ball } from '../pieces/signs-of-life'
import { picnicTable } from '../pieces/street'
import { glints } from '../pieces/water'
import { deckChair } from '../pieces/yard'
import type { Box, Place } from '../place'

const WALK = { from: 640, to: 704 } // x of the pier's walkway

/** Blocks the water, in strips of 32 px on both sides of the pier. */
const water = Array.from({ length: 30 }, (_, i) => i * 32)
  .filter((x) => x < WALK.from || x >= WALK.to)
  .map((x): Box => [x, 184, 32, Math.round(waterline(x + 16)) - 172])

/** The float lands 46 px to the side of an angler, or 66 px above, so there must be water. */
const angler = (n: number, x: number, y: number, direction: Direction): MapPose => ({
  class: 'pose',
  name: `fishing_${n}`,
  x,
  y,
  direction,
  capabilities: ['rest'],
})

export const beach: Place = {
  w: 960,
  h: 672,
  ground: [[seashore, 0, 0, 960, 672]],
  blocked: [[0, 0, 960, 128], [0, 128, 568, 56], [776, 128, 184, 56], ...water, [0, 640, 960, 32]],
  noStanding: [[560, 80, 220, 240]],
  spawn: { main: [850, 452] },
  exits: { park: [944, 456] },
  poses: [
    angler(0, 582, 166, 'left'),
    angler(1, 762, 166, 'right'),
    angler(2, 636, 140, 'up'),
    angler(3, 706, 140, 'up'),
  ],
  pieces: [
    // Upper edge: sea and sky
    [clouds(), 190, 44],
    [lighthouse(), 24, 200],
    [sailingBoat(), 350, 96],
    [buoy(), 290, 180],
    [buoy(), 880, 150],
    [flyingGulls(), 200, 90],
    [flyingGulls(), 810, 84],
    [glints(), 420, 170],
    [glints(), 800, 200],
    [glints(), 500, 110],
    [surf(0, WALK.from - 2), 0, SURF.top + SURF.h],
    [surf(WALK.to + 2, 254), WALK.to + 2, SURF.top + SURF.h],
    // Right of the middle: the pier
    [pier(), 567, 338],
    [fishBucket(), 598, 150],
    [stormLantern(), 666, 136],
    [torch(), 618, 346],
    [torch(), 706, 346],
    [gullOnAPost(), 724, 190],
    [rowingBoat(), 730, 372],
    // Along the water
    [rockPool(), 6, 356],
    [crab(), 128, 330],
    [sandcastle(), 250, 352],
    [flotsam(1), 160, 318],
    [flotsam(2), 380, 300],
    [flotsam(3), 530, 312],
    [flotsam(5), 862, 332],
    [messageInABottle(), 470, 300],
    [lifeguardChair(), 540, 396],
    [footprints(190, 80, gold, 2), 340, 400],
    // Middle: deck chairs and towels
    [parasol('red'), 96, 440],
    [deckChair('red'), 70, 462],
    [deckChair('blue'), 160, 452],
    [stormLantern(), 138, 470],
    [spreadTowel('teal', 'book'), 246, 430],
    [flipFlops('red'), 322, 424],
    [campfire(), 338, 402],
    [ball(), 226, 386],
    [parasol('teal'), 386, 468],
    [deckChair('teal'), 362, 488],
    [deckChair('orange'), 448, 482],
    [spreadTowel('pink'), 530, 452],
    [flipFlops('blue'), 606, 440],
    // Lower edge: huts and a bar. Right edge: the way to the park
    ...row(4, 80, (i) => [[beachHut((['red', 'teal', 'yellow', 'blue'] as const)[i]!), 40, 612]]),
    [surfboards(), 366, 606],
    [torch(), 440, 580],
    [picnicTable(), 470, 590],
    [coconutBar(), 600, 596],
    [palm(), 736, 626],
    [palm(true), 864, 410],
    [boardwalk(170, 60), 792, 484],
    [torch(), 786, 424],
    [fingerpost('wood', 'right'), 846, 424],
    [duneGrass(2), 896, 520],
    [duneGrass(), 830, 570],
    [duneGrass(3), -16, 520],
    [sandFence(300), 380, 652],
    [sandFence(200), 760, 644],
    ...row(22, 44, (i) => (i % 5 === 3 ? [] : [[duneGrass(i % 3), ((i * 13) % 20) - 20, 660 + ((i * 7) % 22)]])),
    [duneGrass(2), 800, 610],
    [duneGrass(), 856, 596],
    [overhang(palm()), -50, 720],
    [overhang(palm(true)), 870, 700],
  ],
}
