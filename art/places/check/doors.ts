/** Checks that the two sides of each door belong together, and that the door can open and close. */
import type { MapObject, MapPoint } from '@/game/scene/map/map-data'
import { isInAnyShape } from '@/game/scene/map/walk-grid'
import { hypot } from '../../tools/maths'
import { objectCalled, pointsOf, type Shipped } from './rule'

const SPACING = { least: 36, most: 104 } // px between the two sides
const FRAME = 48 // px from a door's middle to the wall or post beside it, at most

export function* doors(place: Shipped) {
  const sides = pointsOf(place, 'doorway')
  for (const side of sides) {
    const pair = sides.find(({ name }) => name === side.pair)
    if (pair?.pair !== side.name || pair.animated_obj !== side.animated_obj) {
      yield `${side.name} and ${side.pair} are not the two sides of one door`
      continue
    }
    if (side.name > pair.name) continue // report each door once
    const far = hypot(side.x - pair.x, side.y - pair.y)
    if (far < SPACING.least || far > SPACING.most)
      yield `${side.name} and ${pair.name} are ${Math.round(far)} px apart, not ${SPACING.least} to ${SPACING.most}`
    if (!side.animated_obj) continue
    if (!isFramed(place, side, pair)) yield `${side.animated_obj} would open for people who only walk past`
    for (const state of ['opening', 'closing'])
      if (!playsOnce(objectCalled(place, side.animated_obj), state))
        yield `${side.animated_obj} needs "${state}", played once`
  }
}

/**
 * Whether something blocks both ends of the line that separates a door's two sides. The client opens the door for
 * everybody who crosses this line.
 */
function isFramed({ data, width, height }: Shipped, a: MapPoint, b: MapPoint): boolean {
  const blocked = isInAnyShape(data.collisions)
  const far = hypot(b.x - a.x, b.y - a.y)
  const endsAt = (px: number) => {
    const [x, y] = [(a.x + b.x) / 2 + (px * (b.y - a.y)) / far, (a.y + b.y) / 2 - (px * (b.x - a.x)) / far]
    return blocked(x, y) || x < 0 || y < 0 || x >= width || y >= height
  }
  return [-1, 1].every((hand) => Array.from({ length: FRAME }, (_, px) => hand * px).some(endsAt))
}

function playsOnce(door: MapObject | undefined, state: string): boolean {
  const spec = door?.class === 'animated' && door.animationStates?.[state]
  return !!spec && 'frames' in spec && spec.loop === false && spec.frames.length > 0
}
