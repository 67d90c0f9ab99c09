/** Four-by-four pattern that turns smooth light into steps of whole pixels. */
const BAYER = [0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5]
export const stepped = (value: number, x: number, y: number, steps: number): number =>
  Math.floor(value * steps + (BAYER[(y & 3) * 4 + (x & 3)]! + 0.5) / 16) / steps
