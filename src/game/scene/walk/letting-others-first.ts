/** At one pace on one path two would be drawn as one, so whoever sets off second, or comes up behind, waits a little. */
import type { MapPoint } from '../map/map-data'
import { directionOf } from './direction'
import { walkSpeed } from './walk-speed'
import type { WalkOptions } from './walker'
import type { Walk } from './walking'

const sameWay = 0.7 // the cosine of what two ways may differ by
const elbowRoom = 30 // px, of whoever goes the same way
const headRoom = 40 // the same, of whoever goes up or down
const headStart = 12 // more than that
const farthest = elbowRoom + headRoom // whoever is in the way is nearer, along it and aside

/** How many somebody lets go first on one way. Nobody stands waiting in a bed. */
export const patienceOf = ({ depthFloor }: WalkOptions): number => (depthFloor === undefined ? 3 : 0)

function goesAlong({ at, steps: [step] }: Walk, way: MapPoint): boolean {
  const [dx, dy] = step ? [step.x - at.x, step.y - at.y] : [0, 0]
  return dx * way.x + dy * way.y > sameWay * Math.hypot(dx, dy)
}

/** Whether the walk, about to go on that way, waits for one of the others first. Asked for everybody at every frame. */
export function letsPass(walk: Walk, way: MapPoint, walks: Iterable<Walk>): boolean {
  if (walk.patience <= 0) return false
  const room = elbowRoom + (headRoom - elbowRoom) * Math.abs(way.y)
  for (const other of walks) {
    const dx = other.at.x - walk.at.x
    const dy = other.at.y - walk.at.y
    if (Math.abs(dx) > farthest || Math.abs(dy) > farthest) continue
    const lead = dx * way.x + dy * way.y
    if (lead < 0 || lead >= room || Math.abs(dx * way.y - dy * way.x) >= elbowRoom) continue
    if (other === walk || other.letsGo === walk || (lead === 0 && other.heading === null)) continue
    if (!goesAlong(other, way)) continue
    walk.patience--
    walk.letsGo = other
    walk.waitsFor = ((room + headStart - lead) / walkSpeed) * 1000
    walk.heading = null
    walk.walker.standAndWait?.(directionOf(way.x, way.y))
    return true
  }
  return false
}
