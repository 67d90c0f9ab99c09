/*
 * Does the geometry of moving between map points, and draws random values within a range or until
 * one suits. It keeps no state: callers hold the position and pass it in again.
 */
import type { MapPoint } from '../map/map-data'

export const lerp = (a: number, b: number, t: number): number => a + (b - a) * t

export const distance = (a: MapPoint, b: MapPoint): number => Math.hypot(b.x - a.x, b.y - a.y)

export const between = (a: MapPoint, b: MapPoint, t: number): MapPoint => ({
  x: lerp(a.x, b.x, t),
  y: lerp(a.y, b.y, t),
})

/** Returns a point one step nearer to the target. The last step returns `target` itself: callers compare by `===`. */
export function stepTowards(from: MapPoint, target: MapPoint, step: number): MapPoint {
  const left = distance(from, target)
  // With `<=`, a target already reached is returned before a division by zero.
  return left <= step ? target : between(from, target, step / left)
}

export function allAlong(from: MapPoint, to: MapPoint, steps: number, holds: (point: MapPoint) => boolean): boolean {
  // Tests both ends too: 12 steps mean 13 points, from t = 0 to t = 1.
  for (let i = 0; i <= steps; i++) if (!holds(between(from, to, i / steps))) return false
  return true
}

export const randomBetween = (least: number, most: number): number => lerp(least, most, Math.random())

export function firstGood<Thing>(tries: number, draw: () => Thing, isGood: (thing: Thing) => boolean): Thing | null {
  for (let i = 0; i < tries; i++) {
    const thing = draw()
    if (isGood(thing)) return thing
  }
  return null
}
