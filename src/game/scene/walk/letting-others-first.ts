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

/** How many somebody lets go first on one way. Nobody stands waiting in a bed. */
export const patienceOf = ({ depthFloor }: WalkOptions): number => (depthFloor === undefined ? 3 : 0)

function goesAlong({ at, steps: [step] }: Walk, way: MapPoint): boolean {
  const [dx, dy] = step ? [step.x - at.x, step.y - at.y] : [0, 0]
  return dx * way.x + dy * way.y > sameWay * Math.hypot(dx, dy)
}

/** Whether the walk, about to go on that way, waits for one of the others first. */
export function letsPass(walk: Walk, way: MapPoint, walks: Iterable<Walk>): boolean {
  const { walker, at, patience } = walk
  const room = elbowRoom + (headRoom - elbowRoom) * Math.abs(way.y)
  const leadOf = (other: Walk) => (other.at.x - at.x) * way.x + (other.at.y - at.y) * way.y
  const asideOf = (other: Walk) => Math.abs((other.at.x - at.x) * way.y - (other.at.y - at.y) * way.x)
  const isInTheWay = (other: Walk) => {
    const lead = leadOf(other)
    const isAhead = lead > 0 || (lead === 0 && other.heading !== null)
    if (other === walk || other.letsGo === walk) return false
    return isAhead && lead < room && asideOf(other) < elbowRoom && goesAlong(other, way)
  }
  const other = patience > 0 && [...walks].find(isInTheWay)
  if (!other) return false
  walk.patience--
  walk.letsGo = other
  walk.waitsFor = ((room + headStart - leadOf(other)) / walkSpeed) * 1000
  walk.heading = null
  walker.standAndWait?.(directionOf(way.x, way.y))
  return true
}
