/** A stamp: a few pixels drawn by hand, one letter each. */
import { BASE, LINE } from './colours'
import type { Piece } from './layer'
import { fill, type Mask, type Point } from './shape'

/** a, b, c … are the ramps of a layer, in order. */
export const slotOf = (letter: string): number => letter.toLowerCase().charCodeAt(0) - 97

/** The pixels that a picture drawn by hand covers: all but dots and spaces. */
export const maskOf = (picture: string[], [left, top]: Point): Mask =>
  fill([left, top, left + Math.max(0, ...picture.map((row) => row.length)) - 1, top + picture.length - 1], (x, y) =>
    /[^. ]/.test(picture[y - top]![x - left] ?? ''),
  )

export const flipped = (row: string): string => [...row].toReversed().join('')

export const withMirror = (half: string[]): string[] => half.map((row) => row + flipped(row))

/** Small letters are a ramp's base tone, capitals its outline; a digit is a tone of the first ramp. */
export function stamp(picture: string[], [left, top]: Point): Piece {
  return {
    mask: maskOf(picture, [left, top]),
    slot: 0,
    flat: true,
    paint(x, y) {
      const letter = picture[y - top]![x - left]!
      if (letter < 'A') return Number(letter)
      return { slot: slotOf(letter), tone: letter < 'a' ? LINE : BASE }
    },
  }
}
