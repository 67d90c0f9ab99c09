/** Things in a resident's hands. The body layer draws them; the other layers leave room for them. */
import type { Piece } from './layer'
import type { Figure, Prop, View } from './rig'
import type { Mask, Point } from './shape'
import { stamp } from './stamp'

/** The drawings name these colour ramps by letter. Letter a is the skin, and b the cheeks. */
export const PROP_RAMPS = ['steel', 'red', 'yellow', 'wood', 'sky', 'cream', 'navy'] // c d e f g h i

interface PropDrawing {
  at: Point // its upper left corner, relative to the hand
  rows: string[]
}
const gift: PropDrawing = {
  at: [-5, -8],
  rows: [
    '..DD..DD..',
    '.DddDDddD.',
    'EEEDddDEEE',
    'EhhhddhheE',
    'EEEEddEEEE',
    '.EeeddeeE.',
    '.EeeddeeE.',
    '.EeeddeeE.',
    '.EEEEEEEE.',
  ],
}
const phone: PropDrawing = {
  at: [-2, -7],
  rows: ['IIIIII', 'IhhggI', 'IhgggI', 'IggggI', 'IggggI', '3IggII', '33IIII'],
}
/** This picture includes the fingers, because the book is drawn over its reader. */
const book: PropDrawing = {
  at: [-9, -6],
  rows: [
    '..HHHHH....HHHHH..',
    '.DhhhhhHHHHhhhhhD.',
    '.DDDDhhhhhhhhDDDD.',
    '.DdddDDDDDDDDdddD.',
    '.DdddddddDddeeddD.',
    '133ddddddDddeed331',
    '133ddddddDddddd331',
    '.11DDddddDdddDD11.',
    '.....DDDDDDDD.....',
  ],
}
/** The open book while a page is turned: the page stands up. */
const page: PropDrawing = {
  at: [-9, -8],
  rows: ['.........HHH......', '........HhhH......', '..HHHHH.HhhHHHHH..', '.DhhhhhHHhHhhhhhD.', ...book.rows.slice(2)],
}
const hammer: PropDrawing = {
  at: [-4, -10],
  rows: ['.CCCCCC.', 'ChhhcccC', 'CccccccC', 'CccccccC', '.CCFFCC.', '...fF...', '...fF...', '...fF...'],
}
const PICTURES: Record<Prop, Record<View, PropDrawing>> = {
  gift: { front: { ...gift, at: [-5, -6] }, side: { ...gift, at: [-3, -9] }, back: { ...gift, at: [-5, -10] } },
  phone: { front: phone, side: phone, back: phone },
  book: { front: book, side: book, back: book },
  page: { front: page, side: page, back: page },
  hammer: { front: hammer, back: hammer, side: hammer },
  // The hammer as it lands.
  blow: {
    side: {
      at: [1, -4],
      rows: ['...CCC.', '..ChccC', '..ChccC', 'ffFcccC', 'FFFcccC', '..CcccC', '..CcccC', '...CCC.'],
    },
    front: { at: [-3, 1], rows: ['..fF..', '.CCCC.', 'ChhccC', 'CccccC', 'CccccC', '.CCCC.'] },
    back: { at: [-3, -7], rows: ['.CCCC.', 'ChhccC', 'CccccC', '.CFFC.', '..fF..'] },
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
    side: { at: [2, -3], rows: ['F.....', 'FCCCCC', 'FhhhhC', 'FggCC.', 'FCC...'] },
    front: { at: [-3, 2], rows: ['FFFFFF', '.ChgC.', '.ChgC.', '.ChgC.', '.ChC..', '..C...'] },
    back: { at: [-3, -8], rows: ['..C...', '.ChC..', '.ChgC.', '.ChgC.', '.ChgC.', 'FFFFFF'] },
  },
}

const BETWEEN_HANDS: Prop[] = ['gift', 'book', 'page', 'barbell']

export function propOf({ view, prop, arms }: Figure): (Piece & { behind: boolean }) | undefined {
  if (!prop) return undefined
  const hands = arms.map(({ path }) => path.at(-1)!)
  const side = view === 'front' ? 0 : 1
  const [a, b] = [hands[0]!, hands[1]!]
  const [x, y] =
    BETWEEN_HANDS.includes(prop) && (prop !== 'gift' || view !== 'back')
      ? [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2]
      : hands[side]!
  const { at, rows } = PICTURES[prop][view]
  return {
    ...stamp(rows, [Math.round(x) + at[0], Math.round(y) + at[1]]),
    behind: prop === 'barbell' ? view !== 'side' : view === 'back' && arms[side]!.over === 'back',
  }
}

/** What hides hair and hats: raised arms, busy hands and whatever the hands hold. */
export function inFront(figure: Figure): Mask[] {
  const prop = propOf(figure)
  const raised = figure.arms.flatMap(({ over, hangs, mask, hand }) => {
    if (over === 'head') return [mask]
    return over === 'body' && !hangs && figure.view === 'front' ? [hand] : []
  })
  return prop && !prop.behind ? [...raised, prop.mask] : raised
}
