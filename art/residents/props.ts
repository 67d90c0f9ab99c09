/** Things in a resident's hands. The body layer draws them; the other layers leave room for them. */
import type { Piece } from './layer'
import type { Figure, Prop, View } from './rig'
import type { Mask, Point } from './shape'
import { stamp } from './stamp'

/** Ramps of the body layer after skin (a) and cheeks (b). */
export const PROP_RAMPS = ['steel', 'red', 'yellow', 'wood', 'plasterBlue', 'cream'] // c d e f g h

interface Picture {
  at: Point // of its upper left corner, from the hand
  rows: string[]
}
const gift: Picture = {
  at: [-4, -7],
  rows: ['..DD.DD.', '..DdDdD.', 'EEEddEEE', 'EeeddeeE', 'EddddddE', 'EeeddeeE', 'EEEEEEEE'],
}
const phone: Picture = { at: [-2, -6], rows: ['CCCC', 'ChgC', 'CggC', 'CggC', 'AggA', 'aCCa', 'AaaA'] }
/** The fingers belong to the book, which is drawn over its reader. */
const book: Picture = {
  at: [-8, -5],
  rows: [
    '..HhhhhhHhhhhhH..',
    '.DHhhhhhHhhhhhHD.',
    '.DddddddDddddddD.',
    'AaaddeedDdddddaaA',
    'AaaddeedDdddddaaA',
    '.AADddddDddddDAA.',
    '..DDDDDDDDDDDDD..',
  ],
}
const hammer: Picture = { at: [-3, -7], rows: ['CCCCCC', 'CccccC', 'CCCCCC', '..FF..', '..FF..', '..FF..', '..FF..'] }
const PICTURES: Record<Prop, Record<View, Picture>> = {
  gift: { front: gift, side: { ...gift, at: [-2, -6] }, back: gift },
  phone: { front: phone, side: phone, back: phone },
  book: { front: book, side: book, back: book },
  hammer: {
    front: hammer,
    back: hammer,
    side: { at: [-1, -7], rows: ['.CCCCC', '.CcccC', '.CCCCC', '..FF..', '..FF..', '..FF..', '..FF..'] },
  },
  barbell: {
    front: { at: [-14, -1], rows: ['cccccccccccccccccccccccccccc', 'CCCCCCCCCCCCCCCCCCCCCCCCCCCC'] },
    back: { at: [-14, -1], rows: ['cccccccccccccccccccccccccccc', 'CCCCCCCCCCCCCCCCCCCCCCCCCCCC'] },
    side: {
      at: [-4, -5],
      rows: [
        '..CCCCC..',
        '.CcccccC.',
        'CcccccccC',
        'CccCCCccC',
        'CccCcCccC',
        'CccCCCccC',
        'CcccccccC',
        '.CcccccC.',
        '..CCCCC..',
      ],
    },
  },
  blade: {
    side: { at: [1, -2], rows: ['FCCCC.', 'FhhhhC', 'FCCCC.'] },
    front: { at: [-2, 1], rows: ['FFF', 'ChC', 'ChC', 'ChC', '.C.'] },
    back: { at: [-2, -6], rows: ['.C.', 'ChC', 'ChC', 'ChC', 'FFF'] },
  },
}

export function propOf({ view, prop, arms }: Figure): (Piece & { behind: boolean }) | undefined {
  if (!prop) return undefined
  const hands = arms.map(({ path }) => path.at(-1)!)
  const side = view === 'front' ? 0 : 1
  const [a, b] = [hands[0]!, hands[1]!]
  const [x, y] =
    (prop === 'gift' && view !== 'back') || prop === 'book' || prop === 'barbell'
      ? [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2]
      : hands[side]!
  const { at, rows } = PICTURES[prop][view]
  return {
    ...stamp(rows, [Math.round(x) + at[0], Math.round(y) + at[1]]),
    behind: prop === 'barbell' ? view !== 'side' : view === 'back' && arms[side]!.over === 'back',
  }
}

/** What hides hair and hats: raised arms and whatever the hands hold. */
export function inFront(figure: Figure): Mask[] {
  const prop = propOf(figure)
  const raised = figure.arms.filter(({ over }) => over === 'head').map(({ mask }) => mask)
  return prop && !prop.behind ? [...raised, prop.mask] : raised
}
