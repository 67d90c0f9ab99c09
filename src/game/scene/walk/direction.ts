import type { Direction } from '../map/map-data'

/** Returns the direction to face when moving or looking along (dx, dy); up or down if both are equal. */
export function directionOf(dx: number, dy: number): Direction {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
