/** Checks that people can take and leave each pose, and that the objects and targets it names exist. */
import type { MapPose } from '@/game/scene/map/map-data'
import { hypot } from '../../tools/maths'
import { at, objectCalled, pointsOf, type Shipped } from './rule'

const ELBOW = 16 // px between two poses, at least: both may be in use
const BLANKETS = ['', '_sleep_left', '_sleep_right', '_sleep_both']
const FROM_THE_FRONT = ['perform', 'weights', 'bathe'] // these actions are drawn only from the front

export function* poses(place: Shipped) {
  const all = pointsOf(place, 'pose')
  const targets = new Set(pointsOf(place, 'target').map(({ name }) => name))
  for (const [i, pose] of all.entries()) {
    const { name, approach, departure, direction = 'down', capabilities = [] } = pose
    for (const target of new Set([approach, departure]))
      if (target && !targets.has(target)) yield `${name} is entered or left by ${target}, which is missing`
    if (pose.pool && !approach) yield `${name} belongs to the pool and needs an approach`
    for (const what of capabilities)
      if (FROM_THE_FRONT.includes(what) && direction !== 'down') yield `${name} is for "${what}" and must face down`
    yield* objectsOf(pose, place)
    const close = all.slice(i + 1).find((other) => hypot(other.x - pose.x, other.y - pose.y) < ELBOW)
    if (close) yield `${name} and ${close.name} are too close together at ${at(pose)}`
  }
  for (const { seat_pose, file } of place.data.objects)
    if (seat_pose && !all.some(({ name }) => name === seat_pose))
      yield `${file} is shown while somebody uses ${seat_pose}, which is no pose`
}

function* objectsOf({ name, anim = {}, swap, swap_slot, sleep_overlay }: MapPose, place: Shipped) {
  const wanted = [
    ...Object.values(anim).map((object) => [object, 'animated'] as const),
    ...(swap ? BLANKETS.map((variant) => [swap + variant, 'swappable'] as const) : []),
    ...(sleep_overlay ? [[sleep_overlay, 'sleep_overlay'] as const] : []),
  ]
  for (const [object, kind] of wanted)
    if (objectCalled(place, object)?.class !== kind) yield `${name} needs the ${kind} object ${object}`
  if (swap && !swap_slot) yield `${name} has a blanket, but no side of the bed`
}
