/** One kitchen for the hospital, the prison and the offices. Still plain. */
import { ramps } from '../../tools/palette'
import { tiledWall, tiles } from '../materials'
import { tableForTwo } from '../pieces/dining'
import { roomDoor } from '../pieces/household'
import { counter, fridge, hood, stove } from '../pieces/kitchen'
import { row } from '../pieces/roles'
import { serviceCounter } from '../pieces/trades'
import type { Placed } from '../place'
import { hall } from '../plans/hall'

export const canteen = hall({
  w: 768,
  h: 544,
  foreground: true,
  exit: 'company',
  floor: tiles(ramps.plaster, 24, ramps.cream, 0.5),
  wall: tiledWall(ramps.yellow, ramps.cream),
  pieces: [
    [roomDoor('green', 'heart', 'hospital'), 40, 96],
    [roomDoor('blue', 'star', 'prison'), 676, 96],
    [fridge(), 230, 126],
    ...row(3, 44, () => [
      [hood(), 280, 60],
      [stove(), 281, 128],
    ]),
    [counter(['sink', 'drawers', 'cupboard'], [null, 'board', 'bread'], 'white'), 414, 128],
    [serviceCounter('steel', ['work', 'checkout'], ['order']), 318, 250],
    ...[60, 560].flatMap((x) => [250, 340, 430].map((y): Placed => [tableForTwo('blue', ['soup', 'pasta']), x, y])),
  ],
})
