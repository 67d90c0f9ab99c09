/** Adds two steps to a path for each door on it: one before the door to open it, and one behind it to let it close. */
import type { MapPoint } from '../map/map-data'
import type { Doorway } from '../map/map-points'
import type { Ground } from './ground'

export interface WalkStep extends MapPoint {
  distance: number // px from the start of the path
  door?: { name: string; state: 'opening' | 'closing' }
}

const between = (a: MapPoint, b: MapPoint, part: number) => ({
  x: a.x + (b.x - a.x) * part,
  y: a.y + (b.y - a.y) * part,
})

function measured(points: MapPoint[]): WalkStep[] {
  let distance = 0
  return points.map(({ x, y }, index) => {
    const before = points[index - 1]
    if (before) distance += Math.hypot(x - before.x, y - before.y)
    return { x, y, distance }
  })
}

function stepAt(path: WalkStep[], wanted: number): WalkStep {
  const distance = Math.max(0, Math.min(path.at(-1)!.distance, wanted))
  const index = path.findIndex((point) => point.distance >= distance)
  const [from, to] = [path[index - 1], path[index]!]
  if (!from) return { ...to }
  return { ...between(from, to, (distance - from.distance) / (to.distance - from.distance)), distance }
}

/** The line that a door stands on, midway between its two sides. */
interface DoorLine {
  middle: MapPoint
  reach: number // px from the line to each of the two `Doorway` points
  beyond(point: MapPoint): number // px from the line, negative on one side of it
}

function doorLine(side: Doorway, otherSide: Doorway): DoorLine {
  const [dx, dy] = [otherSide.x - side.x, otherSide.y - side.y]
  const spacing = Math.hypot(dx, dy)
  if (!spacing) throw new Error(`[doorway] coincident pair: ${side.pair}`)
  const middle = between(side, otherSide, 0.5)
  return { middle, reach: spacing / 2, beyond: ({ x, y }) => ((x - middle.x) * dx + (y - middle.y) * dy) / spacing }
}

/** Returns the distances along the path at which it passes through the door. */
function crossings(path: WalkStep[], { middle, beyond }: DoorLine, ground: Ground): number[] {
  const found: number[] = []
  for (let index = 1; index < path.length; index++) {
    const [from, to] = [path[index - 1]!, path[index]!]
    const [before, after] = [beyond(from), beyond(to)]
    if (before === after || before * after > 0) continue
    const part = before / (before - after)
    // The door's line has no ends, so a path may also cross it in another room, behind a wall.
    if (ground.isLineBlocked(middle, between(from, to, part))) continue
    const distance = from.distance + (to.distance - from.distance) * part
    if (distance - (found.at(-1) ?? -Infinity) >= 1) found.push(distance)
  }
  return found
}

/** Returns the path's nearest point that, if possible, doesn't block the door. `way`: -1 before it, 1 behind it. */
function clearOf(path: WalkStep[], { reach, beyond }: DoorLine, crossing: number, way: -1 | 1): WalkStep {
  for (let off = reach; ; off++) {
    const step = stepAt(path, crossing + way * off)
    if (Math.abs(beyond(step)) > reach - 0.5 || off >= reach * Math.SQRT2) return step
  }
}

/** Returns a path's steps, including those for doors. `points` begins with the walker's position, which is no step. */
export function doorPathSteps(points: MapPoint[], doorways: ReadonlyMap<string, Doorway>, ground: Ground): WalkStep[] {
  const path = measured(points)
  const steps = path.slice(1)
  const handled = new Set<string>()
  for (const side of doorways.values()) {
    const name = side.animated_obj
    if (!name || handled.has(name)) continue
    handled.add(name)
    const otherSide = doorways.get(side.pair)
    if (otherSide?.animated_obj !== name) throw new Error(`[doorway] invalid pair: ${side.pair}`)
    const line = doorLine(side, otherSide)
    for (const crossing of crossings(path, line, ground))
      steps.push(
        { ...clearOf(path, line, crossing, -1), door: { name, state: 'opening' } },
        { ...clearOf(path, line, crossing, 1), door: { name, state: 'closing' } },
      )
  }
  return steps.sort((a, b) => a.distance - b.distance)
}
