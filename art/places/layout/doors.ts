/** The points on both sides of every inner door. */
import type { InteractionPoint } from '@/game/scene/map/map-data'
import { WALL } from '../materials'
import type { Gate, Place } from '../place'
import { CAP, DOOR_W } from './geometry'
import type { Namer } from './names'
import type { Standing } from './things'

export function doorwaysOf(
  { doorways = [], gates = [] }: Place,
  standing: Standing[],
  fullName: Namer,
): InteractionPoint[] {
  const throughWalls = doorways.map(({ name, x, y }): Gate => ({
    name,
    sides: [
      [x + DOOR_W / 2, y + 4],
      [x + DOOR_W / 2, y - WALL - CAP - 4],
    ],
  }))
  return [...throughWalls, ...gates].flatMap(({ name, sides }) => {
    const door = standing.find((each) => each.name === `${name}_door`)
    const names = sides.map(([x, y], i) => fullName(`${name}_door_${'ab'[i]}`, x, y))
    return sides.map(([x, y], i): InteractionPoint => ({
      class: 'doorway',
      name: names[i]!,
      x,
      y,
      pair: names[1 - i]!,
      ...(door && { animated_obj: fullName(door.name, door.x, door.y - 1) }),
    }))
  })
}
