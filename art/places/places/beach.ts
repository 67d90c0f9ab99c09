/** Sand, the sea, and places to fish from. Still plain. */
import { ramps } from '../../tools/palette'
import { earth } from '../materials'
import { hedgeRow, rock } from '../pieces/nature'
import { picnicBlanket } from '../pieces/park'
import { row } from '../pieces/roles'
import { terraceTable } from '../pieces/street'
import { glints, ripples } from '../pieces/water'
import { deckChair } from '../pieces/yard'
import type { Place } from '../place'

export const beach: Place = {
  w: 896,
  h: 576,
  ground: [
    [earth(ramps.sand, 4), 0, 0, 896, 576],
    [ripples(), 0, 0, 896, 170],
    [ripples(4.5), 0, 170, 896, 22],
    [earth(ramps.sand, 2.5), 0, 192, 896, 18],
  ],
  blocked: [[0, 0, 896, 196]],
  spawn: { main: [790, 400] },
  exits: { park: [880, 400] },
  poses: [0, 1, 2, 3].map((i) => ({
    class: 'pose',
    name: `fishing_${i}`,
    x: 140 + i * 190,
    y: 212,
    direction: 'up',
    capabilities: ['rest'],
  })),
  pieces: [
    ...row(3, 280, () => [[glints(), 100, 130]]),
    ...row(4, 120, (i) => [[deckChair(i % 2 ? 'red' : 'blue'), 120, 330]]),
    [picnicBlanket('blue'), 160, 470],
    [terraceTable('yellow'), 420, 480],
    [rock(), 700, 260],
    [hedgeRow(896), 0, 576],
  ],
}
