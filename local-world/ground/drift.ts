/** A course that rises and falls by itself. It is a function of the time, so its past never changes and needs no storing. */
import { numberOf } from './chance'

const WAVES: [days: number, weight: number][] = [
  [97, 0.4],
  [11.3, 0.3],
  [3.7, 0.25],
  [0.23, 0.05],
]

/** From -1 to 1, and another course for every seed. */
export function drift(seed: string, days: number): number {
  const phase = numberOf(seed)
  return WAVES.reduce(
    (sum, [length, weight]) => sum + weight * Math.sin((days / length + phase / length) * 2 * Math.PI),
    0,
  )
}

export const rounded = (value: number, digits: number) => Number(value.toFixed(digits)) + 0 // never -0
