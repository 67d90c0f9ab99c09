/** A value that rises and falls over time. It is computed from a seed and the time, so its history needs no storing. */
import { numberOf } from './chance'

const WAVES: [days: number, weight: number][] = [
  [97, 0.4],
  [11.3, 0.3],
  [3.7, 0.25],
  [0.23, 0.05],
]

/** The value on a day, from -1 to 1. The seed decides the curve. */
export function drift(seed: string, days: number): number {
  const phase = numberOf(seed)
  return WAVES.reduce(
    (sum, [length, weight]) => sum + weight * Math.sin((days / length + phase / length) * 2 * Math.PI),
    0,
  )
}

export const rounded = (value: number, digits: number) => Number(value.toFixed(digits)) + 0 // never -0
