/** A stamp: a few pixels drawn by hand, one letter each. */
import { BASE, LINE } from './colours'
import type { Piece } from './layer'
import { PLAIN, enlarged, spots, type Point } from './shape'

/** a, b, c … are the ramps of a layer, in order. */
export const slotOf = (letter: string): number => letter.toLowerCase().charCodeAt(0) - 97

/** Small letters are a ramp's base tone, capitals its outline; a digit is a tone of the first ramp. */
export function stamp(picture: string[], [left, top]: Point, lens = PLAIN): Piece {
  const drawn = picture.flatMap((row, j) =>
    [...row].flatMap((letter, i): Point[] => (letter === '.' || letter === ' ' ? [] : [[left + i, top + j]])),
  )
  return {
    mask: enlarged(spots(drawn), lens),
    slot: 0,
    flat: true,
    paint(x, y) {
      const [column, row] = lens.find(x + 0.5, y + 0.5)
      const letter = picture[Math.floor(row) - top]![Math.floor(column) - left]!
      if (letter < 'A') return Number(letter)
      return { slot: slotOf(letter), tone: letter < 'a' ? LINE : BASE }
    },
  }
}
