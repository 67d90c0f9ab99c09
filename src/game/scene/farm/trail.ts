import { between, distance } from '../actor/movement-arithmetic'
import type { Direction, MapPoint } from '../map/map-data'

const BEHIND = 32 // px between the leader and the follower, measured along the trail

/** Adds the leader's position to the trail, drops the part behind the follower, and returns the follower's position. */
export function followTrail(trail: MapPoint[], leader: MapPoint): MapPoint {
  if (distance(trail.at(-1)!, leader) >= 2) trail.push({ x: leader.x, y: leader.y })
  let ahead = leader
  let left = BEHIND
  for (let i = trail.length - 1; i >= 0; i--) {
    const point = trail[i]!
    const length = distance(ahead, point)
    if (length >= left) {
      trail.splice(0, i)
      return between(ahead, point, left / length)
    }
    left -= length
    ahead = point
  }
  return ahead
}

/** Returns the direction to face. On a diagonal, keeps the previous axis, so that the sprite doesn't flicker. */
export function steadyDirection(dx: number, dy: number, before: Direction): Direction {
  const [across, along] = [Math.abs(dx), Math.abs(dy)]
  const isSideways = across > 1.35 * along || (along <= 1.35 * across && (before === 'left' || before === 'right'))
  if (isSideways) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
