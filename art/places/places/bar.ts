/** A bar under the open sky, with a stage. Still plain. */
import { ramps } from '../../tools/palette'
import { grass, planks } from '../materials'
import { barCounter, tableForTwo, wineWall } from '../pieces/dining'
import { fairyLights } from '../pieces/household'
import { stool } from '../pieces/kitchen'
import { tree } from '../pieces/nature'
import { behind, raised, row } from '../pieces/roles'
import { stageDeck, stageLamp } from '../pieces/stage'
import type { Place } from '../place'

export const bar: Place = {
  w: 832,
  h: 576,
  ground: [
    [grass(), 0, 0, 832, 576],
    [planks(ramps.woodDark, 96), 48, 130, 736, 400],
  ],
  blocked: [[0, 0, 832, 128]],
  spawn: { main: [416, 500] },
  exits: { park: [416, 560] },
  areas: { stage_performance_area: [96, 140, 256, 84] },
  pieces: [
    ...row(9, 92, (i) => [[behind(tree(i % 2 ? 'leaf' : 'hedge', 1, i)), 0, 124]]),
    [stageDeck(), 96, 236, 'stage_deck'],
    [stageLamp('left'), 66, 200, 'upper_light_left'],
    [stageLamp('right'), 351, 200, 'upper_light_right'],
    [raised(fairyLights(256), 20), 96, 110],
    [wineWall(), 570, 150],
    [barCounter(), 540, 240],
    ...row(3, 40, () => [[stool(), 560, 266]]),
    ...row(4, 170, (i) => [[tableForTwo('purple', ['wine', 'wine']), 96, i % 2 ? 420 : 380]]),
  ],
}
