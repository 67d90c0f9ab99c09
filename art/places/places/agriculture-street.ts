/** A lane between hedges, with the way to a farm. Still plain. */
import { curve, earth, grass, trail } from '../materials'
import { fence, hedgeRow, tree } from '../pieces/nature'
import { row } from '../pieces/roles'
import { busStop } from '../pieces/shopfronts'
import { bench, picnicTable } from '../pieces/street'
import { sunflowers } from '../pieces/yard'
import type { Place } from '../place'

export const agricultureStreet: Place = {
  w: 896,
  h: 512,
  ground: [
    [grass(), 0, 0, 896, 512],
    [
      trail(earth(), 72, curve([-20, 320], [300, 300], [600, 330], [920, 300]), [
        [448, 0],
        [448, 310],
      ]),
      0,
      0,
      896,
      512,
    ],
  ],
  blocked: [
    [0, 0, 396, 180],
    [500, 0, 396, 180],
  ],
  spawn: { main: [448, 310] },
  exits: { farm: [448, 70] },
  pieces: [
    [fence(396, 'woodPale'), 0, 184],
    [fence(396, 'woodPale'), 500, 184],
    ...row(3, 120, (i) => [
      [tree('leaf', 1, i), 20, 140],
      [sunflowers(), 540, 150],
    ]),
    [busStop('world_map_exit'), 60, 268],
    [bench(), 580, 270],
    [picnicTable(), 380, 440],
    [tree('hedge', 1, 5), 720, 450],
    [hedgeRow(896), 0, 512],
  ],
}
