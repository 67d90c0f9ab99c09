/*
 * Picks the direction of the longer axis; ties are vertical, and no movement gives `up`.
 */
import type { Direction } from '../map/map-data'

export function directionOf(dx: number, dy: number): Direction {
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'right' : 'left'
  return dy > 0 ? 'down' : 'up'
}
