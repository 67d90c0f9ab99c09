/** Hair on the farm: the cuts that many city styles come down to, and one that is seen here alone. */
import { eyeColours } from '../residents/residents'
import { hairRamp, inks, mix, type Ramp } from '../residents/colours'
import type { HairStyle } from '../residents/hair'
import { HAIR_STYLES } from '../residents/styles/hair/all'

const balding: HairStyle = {
  front: {
    locks: [
      '6.4,35.4! 5,31 5,26.4 6.4,23! 8.6,25 9,28.6 8,32',
      '25.6,35.4! 27,31 27,26.4 25.6,23! 23.4,25 23,28.6 24,32',
    ],
    brows: true,
  },
  back: {
    locks: ['=16,41.4 13,42.4! 10.4,41 7.4,38.4 5.2,33 5,26.4 6.4,23! 9,27.4 12.6,30 16,30.6'],
    strands: ['10,39 9,34 9,30', '16,40 16,36 16,33', '21,39 22,34 22,30'],
  },
  side: {
    locks: ['9,40.4! 6,36.4 4.8,31 5,26 6.4,23! 10,25.4 14,26.4 17.4,29 17.4,33! 14.4,35! 13,32.4 10,33 10,37.4'],
    strands: ['8,37 7,32 7,28', '15,32 14,30 13,28'],
    brows: true,
  },
}

/**
 * The keys are the style names that the farm's catalogue uses to look up a cut. Four cuts are
 * borrowed from the city by name, so renaming one there leaves an undefined entry here that the
 * `!` hides from the type checker.
 */
export const FARM_HAIR: Record<string, HairStyle> = {
  balding,
  long: HAIR_STYLES['Straight drape']!,
  short: HAIR_STYLES['Tousled crop']!,
  tuft: HAIR_STYLES['Lifted side sweep']!,
  unkept: HAIR_STYLES['Messy fringe']!,
}

const natural = (colour: number) => hairRamp(colour, false)
const vivid = (colour: number) => hairRamp(colour, true)
/**
 * Mixes two ramps tone by tone, so `other` needs at least as many tones as `one`.
 */
const between = (one: Ramp, other: Ramp, share: number): Ramp => one.map((tone, i) => mix(tone, other[i]!, share))

/** Close to what each resident has in the city. */
const COLOURS: Record<string, Ramp> = {
  blonde: between(vivid(5), natural(1), 0.35),
  blonde_ash: between(natural(6), vivid(5), 0.3),
  blue: between(natural(7), vivid(4), 0.45),
  brown_ash: natural(2),
  brown_dark: natural(4),
  brown_hazel: natural(3),
  brown_light: natural(1),
  gray: natural(5),
  orange: between(vivid(6), vivid(5), 0.4),
}

/**
 * Expects a name listed in COLOURS; there is no fallback for others.
 */
export const farmHairColours = (colour: string): string[] => inks([COLOURS[colour]!])

const EYES = ['brown', 'green', '', 'gray', 'orange', 'blue'] // as the city counts them
/**
 * The city counts from 1, so 'brown' becomes 1 and 'blue' 6. The gap in EYES keeps 'gray' at 4;
 * without it, the colours after it would move down by one. An unlisted name gives 0.
 */
export const farmEyeColours = (colour: string): string[] => eyeColours(EYES.indexOf(colour) + 1)
