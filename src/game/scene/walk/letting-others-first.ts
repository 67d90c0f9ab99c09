/** Makes a walker wait for another one just ahead. All walk at one speed, so one would hide the other all the way. */
import type { MapPoint } from '../map/map-data'
import { directionOf } from './direction'
import { walkSpeed } from './walk-speed'
import type { WalkOptions } from './walker'
import type { Walk } from './walking'

const sameWay = 0.7 // cosine of the largest angle between two directions that count as the same
const walkingGap = 30 // px that two walkers in the same direction keep between them
const verticalGap = 40 // the same for walking up or down
const headStart = 12 // px; a walker waits until the other one is this much farther ahead than the gap
const farthest = walkingGap + verticalGap // px; nobody farther away in x or y can be in the way

/** Returns how often a walker may wait on one walk. `depthFloor` marks the step out of a pose: nobody waits there. */
export const patienceOf = ({ depthFloor }: WalkOptions): number => (depthFloor === undefined ? 3 : 0)

function goesAlong({ at, steps: [step] }: Walk, way: MapPoint): boolean {
  const [dx, dy] = step ? [step.x - at.x, step.y - at.y] : [0, 0]
  return dx * way.x + dy * way.y > sameWay * Math.hypot(dx, dy)
}

/**
 * Makes the walk wait if another walker is in the way, but only as often as its `patience` allows. Returns whether it
 * waits. Runs in each frame for each moving walker.
 */
export function waitsForOther(walk: Walk, way: MapPoint, walks: Iterable<Walk>): boolean {
  if (walk.patience <= 0) return false
  const room = walkingGap + (verticalGap - walkingGap) * Math.abs(way.y)
  for (const other of walks) {
    const dx = other.at.x - walk.at.x
    const dy = other.at.y - walk.at.y
    if (Math.abs(dx) > farthest || Math.abs(dy) > farthest) continue
    const lead = dx * way.x + dy * way.y
    if (lead < 0 || lead >= room || Math.abs(dx * way.y - dy * way.x) >= walkingGap) continue
    if (other === walk || other.waitsBehind === walk || (lead === 0 && other.heading === null)) continue
    if (!goesAlong(other, way)) continue
    walk.patience--
    walk.waitsBehind = other
    walk.waitsFor = ((room + headStart - lead) / walkSpeed) * 1000
    walk.heading = null
    walk.walker.standAndWait?.(directionOf(way.x, way.y))
    return true
  }
  return false
}
