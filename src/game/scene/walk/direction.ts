import type { Direction } from '../map/map-data'

/** The way somebody faces who moves or looks along (dx, dy). A tie is vertical. */
export function directionOf(dx: number, dy: number): Direction {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
