/**
 * Small things drawn pixel by pixel. A digit is a tone of the first ramp, 0 (darkest) to 5 (lightest); a to f are the
 * same six tones of the second ramp, p to u of the third. Anything else is empty.
 */
import { Canvas } from './canvas'
import type { Ramp } from './palette'

const TONES = ['012345', 'abcdef', 'pqrstu']

export function pixels(rows: string[], ...ramps: Ramp[]): Canvas {
  const c = new Canvas(Math.max(...rows.map((row) => row.length)), rows.length)
  rows.forEach((row, y) =>
    [...row].forEach((mark, x) =>
      ramps.forEach((ramp, i) => {
        const tone = TONES[i]!.indexOf(mark)
        if (tone >= 0) c.dot(x, y, ramp(tone))
      }),
    ),
  )
  return c
}

/** Splits a drawing into its rows, without the empty first and last line of the text. */
export const rows = (text: string): string[] => text.split('\n').slice(1, -1)
