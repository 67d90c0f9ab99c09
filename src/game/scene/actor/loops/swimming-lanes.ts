/** Paths through the water. The numbers are coordinates of the pool's map. */
import type { Direction, MapPoint, PoolBehaviour } from '../../map/map-data'
import { directionOf } from '../../walk/direction'

type PoolPose = MapPoint & { pool: PoolBehaviour }

const CORRIDOR_X = 140 // beside the lanes, below the ladder
const PLAY_ENTRY_Y = 256
const PLAY_EXIT_Y = 240
const SWIM_SPEED = 0.032 // px per ms
const SLOTS = 8 // places in one lane

export const playSpot = ({ x, y }: MapPoint): MapPoint => ({ x, y: y + 16 })

/** Returns the first point on the way into the water. The next is the swimmer's place in its lane, or the play spot. */
export const poolEntryPoint = ({ pool }: PoolPose, approach: MapPoint): MapPoint =>
  pool.mode === 'swim' ? { x: CORRIDOR_X, y: approach.y } : { x: approach.x, y: PLAY_ENTRY_Y }

/** Returns the points on the way out of the water, or away from a lounger. */
export function poolWalkPath({ pool }: PoolPose, from: MapPoint, approach: MapPoint): MapPoint[] {
  if (pool.mode === 'lounge') return [approach]
  const [x, y] = pool.mode === 'swim' ? [CORRIDOR_X, approach.y] : [approach.x, PLAY_EXIT_Y]
  return [{ x, y: from.y }, { x, y }, approach]
}

/** Returns where a swimmer is at `timeMs`. Swimmers go down the lane's left side and up its right side. */
export function swimLanePoint({ x, pool }: PoolPose, timeMs: number): MapPoint & { direction: Direction } {
  const { top = 260, bottom = 520, radius = 28, slot = 0 } = pool
  const straight = bottom - top - 2 * radius
  const half = straight + Math.PI * radius
  const swum = (timeMs * SWIM_SPEED + (slot / SLOTS) * 2 * half) % (2 * half)
  // The way up is the way down, rotated by 180° about the lane's middle.
  const side = swum < half ? 1 : -1
  const along = swum % half
  const turn = Math.max(0, along - straight) / radius
  const down = Math.min(along, straight) - straight / 2 + Math.sin(turn) * radius
  return {
    x: x - side * Math.cos(turn) * radius,
    y: (top + bottom) / 2 + side * down,
    direction: directionOf(side * Math.sin(turn), side * Math.cos(turn)),
  }
}
