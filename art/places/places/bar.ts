/** A bar in a clearing of the forest: an open stage, lamps in jam jars, and somebody is dancing barefoot. */
import { makeRamp, ramps } from '../../tools/palette'
import { curve, earth, grass, planks, trail } from '../materials'
import {
  dancingShoes,
  darts,
  deckEdge,
  festoon,
  festoonPole,
  firePit,
  firewood,
  lampLit,
  lanternPost,
  logSeat,
  porchSwing,
  ropeRail,
} from '../pieces/beer-garden'
import { backBar, barrelTable, copperCounter, drumTable, iceTub } from '../pieces/cocktails'
import { fireflies, toadstools } from '../pieces/forest'
import { crates } from '../pieces/household'
import { stool } from '../pieces/kitchen'
import { conifer, meadow, overhang, shrub, steppingStones, tree, wildFlowers } from '../pieces/nature'
import { behind, raised, row } from '../pieces/adapted-pieces'
import { watchingCat } from '../pieces/signs-of-life'
import { amplifier, danceFloor, doubleBass, proscenium, speakers, stageDeck, stageLamp, tipHat } from '../pieces/stage'
import type { Place, Placed } from '../place'

/**
 * Builds an outdoor place from painted ground, blocked rectangles and placed pieces, without the
 * room list that the indoor places use. The materials are mixed first, then laid over each other
 * in the order of `ground`: grass across the whole map, the two gravel trails, and the deck last.
 * Light is painted into the deck and the gravel at fixed map positions, so the lamps' glow and the
 * tables that carry it are tied together only by their numbers. The limits for walkers are listed
 * separately in `blocked` and follow the deck, the stage and the path by hand.
 */
const moss = makeRamp(['#173f3a', '#225442', '#31694a', '#437f52', '#5a955c', '#7bae6c'])
const weathered = makeRamp(['#3a2430', '#52343a', '#6b4644', '#835a4e', '#9e7258', '#bd8f66'])

/**
 * Each triple is a pool of light: x and y on the map, then its size. The first six belong to
 * tables and must move with them: the drum table placed at 366, 344 has its light at 422, 334,
 * which is 56 px right and 10 px up. The large one at 680, 230 lights the bar counter.
 */
const deck = lampLit(planks(weathered, 104), [
  [422, 334, 78],
  [116, 424, 78],
  [346, 424, 78],
  [576, 364, 78],
  [728, 364, 78],
  [656, 428, 60],
  [680, 230, 130],
])
/**
 * Both trails share this gravel, so the path and the clearing round the fire match.
 */
const gravel = earth(ramps.sand, 1.5)
/**
 * Starts at y 440, 16 px above the deck's lower edge at 456, so the deck covers the beginning and
 * no grass shows between them. It ends at y 660, below the map's height of 640, so the path runs
 * out of the picture instead of stopping short.
 */
const path = curve([448, 440], [448, 540], [432, 660])
/**
 * A short line is enough, because the trail laid along it is 112 wide against 52 for the path. The
 * fire pit and its two log seats stand on it.
 */
const clearing = curve([150, 556], [230, 556])

/**
 * The two lower blocks leave x 400 to 472 open, where the path and the exit to the park are. On
 * the stage front, the blocks end at x 200 and begin again at 248, so the 48 px of steps are the
 * way up. The performance area, y 170 to 242, stops just short of that front at 244. The treetops
 * at the lower edge are placed at y 690 to 732, beyond the map, so only their upper parts show.
 */
export const bar: Place = {
  w: 864,
  h: 640,
  ground: [
    [grass(moss), 0, 0, 864, 640],
    [trail(gravel, 52, path), 390, 440, 100, 200],
    [lampLit(trail(gravel, 112, clearing), [[190, 558, 74]]), 80, 480, 220, 140],
    [deck, 40, 150, 784, 306],
  ],
  blocked: [
    [0, 0, 864, 168],
    [0, 168, 40, 472],
    [824, 168, 40, 472],
    [40, 616, 360, 24],
    [472, 616, 352, 24],
    // The stage's sides, and its front except for the steps
    [40, 168, 64, 88],
    [344, 168, 40, 88],
    [104, 244, 96, 12],
    [248, 244, 96, 12],
  ],
  spawn: { main: [444, 560] },
  exits: { park: [436, 624] },
  areas: { stage_performance_area: [104, 170, 240, 72] },
  pieces: [
    // Upper edge: the forest
    ...row(15, 60, (i) => [[behind(conifer(i % 4)), -20, 76 + (i % 2) * 12]]),
    ...row(11, 84, (i) => [[behind(tree(i % 3 ? 'leaf' : 'grass', 1, i % 4)), -30, 140 + (i % 3) * 6]]),
    // Upper left: the stage and the dance floor
    [stageDeck(), 96, 256, 'stage_deck'],
    [proscenium(), 88, 168],
    [stageLamp('left'), 74, 250, 'upper_light_left'],
    [stageLamp('right'), 343, 250, 'upper_light_right'],
    [doubleBass(), 106, 196],
    [amplifier(), 302, 192],
    [speakers(), 44, 268],
    [speakers(), 368, 268],
    [tipHat(), 256, 270],
    [danceFloor(), 122, 384],
    [dancingShoes(), 96, 310],
    // Upper right: the bar
    [backBar(), 520, 178],
    [raised(watchingCat(), 140), 700, 42],
    [copperCounter(), 544, 272],
    ...row(5, 40, () => [[stool('yellow'), 582, 288]]),
    [darts(), 420, 180],
    [crates(), 480, 184],
    [iceTub(), 772, 446],
    // Middle: tables, and the deck's railing
    [drumTable('pink', 'green'), 366, 344],
    [drumTable('blue', 'orange'), 60, 434],
    [drumTable('red', 'yellow'), 290, 434],
    [drumTable('green', 'blue'), 520, 376],
    [drumTable('purple', 'red'), 672, 376],
    [barrelTable('orange'), 634, 432],
    [deckEdge(786), 39, 466],
    [ropeRail(364), 40, 462],
    [ropeRail(330), 494, 462],
    [lanternPost('left'), 38, 372],
    [lanternPost('right'), 792, 386],
    ...[24, 386, 480, 810].map((x): Placed => [festoonPole(), x, 560]),
    [festoon(362), 39, 497],
    [festoon(330), 495, 497],
    [festoon(170), 362, 92],
    // Lower left: seats round the fire
    [firePit(), 158, 570],
    [logSeat('right'), 108, 582],
    [logSeat('left'), 242, 582],
    [firewood(), 52, 604],
    [toadstools(), 340, 608],
    [wildFlowers('purple', 'white'), 316, 530],
    // Lower right: the lawn. Along the edges: shrubs and treetops
    [porchSwing(), 664, 588],
    [barrelTable('pink'), 570, 572],
    [meadow(2), 604, 612],
    [toadstools(), 520, 528],
    ...steppingStones([296, 566], [328, 574], [360, 570], [388, 580]),
    [wildFlowers('yellow', 'white'), 500, 618],
    ...[250, 330, 440, 540].flatMap((y, i) => row(2, 846, () => [[shrub(i % 2 ? 'leaf' : 'grass'), -16, y]])),
    [overhang(tree('leaf', 1, 3)), -48, 690],
    [overhang(tree('grass', 1, 2)), 60, 728],
    [overhang(tree('leaf', 1, 1)), 270, 730],
    [overhang(tree('grass', 1, 1)), 560, 732],
    [overhang(tree('leaf', 1, 2)), 800, 690],
    [fireflies(1), 300, 590],
    [fireflies(2), 520, 600],
    [fireflies(3), 400, 110],
    [fireflies(2), 20, 600],
    [fireflies(1), 760, 540],
  ],
}
