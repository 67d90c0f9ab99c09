/** Whether doors pair up and can open and close. */
import type { MapObject } from '@/game/scene/map/map-data'
import { hypot } from '../../tools/maths'
import { objectCalled, pointsOf, type Shipped } from './rule'

const SPACING = { least: 36, most: 104 } // px between the two sides

export function* doors(place: Shipped) {
  const sides = pointsOf(place, 'doorway')
  for (const side of sides) {
    const pair = sides.find(({ name }) => name === side.pair)
    if (pair?.pair !== side.name || pair.animated_obj !== side.animated_obj) {
      yield `${side.name} and ${side.pair} are not the two sides of one door`
      continue
    }
    if (side.name > pair.name) continue // once a door
    const far = hypot(side.x - pair.x, side.y - pair.y)
    if (far < SPACING.least || far > SPACING.most)
      yield `${side.name} and ${pair.name} are ${Math.round(far)} px apart, not ${SPACING.least} to ${SPACING.most}`
    if (!side.animated_obj) continue
    for (const state of ['opening', 'closing'])
      if (!playsOnce(objectCalled(place, side.animated_obj), state))
        yield `${side.animated_obj} needs "${state}", played once`
  }
}

function playsOnce(door: MapObject | undefined, state: string): boolean {
  const spec = door?.class === 'animated' && door.animationStates?.[state]
  return !!spec && 'frames' in spec && spec.loop === false && spec.frames.length > 0
}
