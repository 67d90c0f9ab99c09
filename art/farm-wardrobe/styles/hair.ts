/** Hair on the farm: five cuts stand for all styles of the city. Only `tuft` is drawn for the farm. */
import { eyeColours } from '../../residents/residents'
import { hairRamp, inks, mix, type Ramp } from '../../residents/colours'
import type { HairStyle } from '../../residents/hair'
import { HAIR_STYLES } from '../../residents/styles/hair/all'

const CLOSE = '=16,17.4 11,18 7.2,21 5.4,25.6 5.6,31 6.8,35! 8.2,31.4 9,28 12,26.8 16,27'
const tuft: HairStyle = {
  front: {
    locks: [
      CLOSE,
      '16.6,30.4! 12.4,26 11,21 12,16.6 10.6,13.6! 14.6,14.6 17,12.4! 18.4,15.6 22,14.6! 21,19 21,24 19.6,27.4',
    ],
    strands: ['16,27 15,22 15,17', '8,29 8,26 9,23'],
    brows: true,
  },
  back: {
    locks: [
      '11,19 10,14.6! 13.6,15.6 15,12.4! 17.4,14.6 21.4,13.6! 20.6,19',
      '=16,17.4 11,18 7.2,21 5.4,25.6 5.6,32 7,36.6 9.6,40.6! 11.6,40 14,42.4! 16,41',
    ],
    strands: ['10,38 9,33 10,28', '16,39 16,35 16,30', '21,38 22,33 21,28'],
  },
  side: {
    locks: [
      '15,17.4 10.4,18.2 6.8,21.4 4.8,26.6 5,33 7,38 9.6,40! 10,33.4 12.6,32 14.4,35! 16,31 17,28 24,26.6! 24.2,23.4 21.4,19',
      '14,21 14.6,17 13.4,14! 17.4,15 20,12.4! 21.4,15.4 25,15! 24.6,19 26.4,24 25.4,29! 22,26 17,24.6',
    ],
    strands: ['22,24 20,21 19,17', '8,36 7,31 8,26'],
    brows: true,
  },
}

/** The farm's hairstyles. Each resembles the city styles it stands for, so that residents stay recognisable. */
export const FARM_HAIR: Record<string, HairStyle> = {
  balding: HAIR_STYLES['Straight fringe crop']!,
  long: HAIR_STYLES['Smooth side part']!, // for bobs as well
  short: HAIR_STYLES['Tousled crop']!,
  tuft,
  unkept: HAIR_STYLES['Messy fringe']!,
}

const natural = (colour: number) => hairRamp(colour, false)
const vivid = (colour: number) => hairRamp(colour, true)
const between = (one: Ramp, other: Ramp, share: number): Ramp => one.map((tone, i) => mix(tone, other[i]!, share))

/** The farm has fewer hair colours than the city. Each resembles the city's colours that it stands for. */
const COLOURS: Record<string, Ramp> = {
  blonde: between(vivid(5), natural(1), 0.35),
  blonde_ash: natural(6),
  blue: between(natural(7), vivid(4), 0.45),
  brown_ash: natural(2),
  brown_dark: natural(4),
  brown_hazel: natural(3),
  brown_light: natural(1),
  gray: natural(5),
  orange: between(vivid(5), vivid(6), 0.08), // mostly stands for the city's bright yellow
}

export const farmHairColours = (colour: string): string[] => inks([COLOURS[colour]!])

const EYES = ['brown', 'green', '', 'gray', 'orange', 'blue'] // in the order of the city's eye numbers
export const farmEyeColours = (colour: string): string[] => eyeColours(EYES.indexOf(colour) + 1)
