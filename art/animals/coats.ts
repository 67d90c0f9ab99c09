/** The coats of cats: a colour for the fur, and marks of other colours on it. */
import { oval } from './animal'

export type Part =
  | 'face'
  | 'nape' // the head from behind
  | 'body' // the trunk, from the side
  | 'chest'
  | 'rump' // a curled-up body; seen from the front, what shows behind the chest
  | 'back'
  | 'leg'
  | 'paw'
  | 'tail'

/** Whether a mark covers a pixel of a part at rest; `along` is 0 at the root of a leg or a tail, 1 at its tip. */
type Mark = (part: Part, x: number, y: number, along: number) => boolean

export const MARKS = {
  stripes(part, x, y, along) {
    const aside = Math.abs(x - 15.5)
    if (part === 'face')
      return (y > 22 && y < (aside < 1 ? 27 : 26) && (aside < 1 || aside === 2.5)) || (y === 29 && aside > 6)
    if (part === 'nape') return y > 22 && y < 29 && (aside < 1 || aside === 3.5)
    if (part === 'body') return x % 4 < 2 && y < 38 + (x % 2)
    if (part === 'rump') return x % 4 < 2 && y < 40 + (x % 2)
    if (part === 'back') return y % 3 === 0 && aside < 5 && y < 42
    if (part === 'chest') return y % 3 === 1 && aside > 4
    return part === 'tail' && Math.floor(along * 5.9) % 2 === 1
  },
  muzzle: (part, x, y) => part === 'face' && oval(x, y, 16, 33, 5.4, 3.6),
  blaze: (part, x, y) => part === 'face' && y > 23 && Math.abs(x - 15.5) < 1 + (y - 24) / 4,
  bib: (part, x, y) =>
    (part === 'chest' && oval(x, y, 16, 37, 3.6, 6)) || (part === 'body' && oval(x, y, 23, 39, 4.4, 5)),
  belly: (part, x, y) =>
    (part === 'body' && oval(x, y, 16, 45, 7, 4)) || (part === 'chest' && oval(x, y, 16, 42, 3, 8)),
  socks: (part, _, __, along) => part === 'paw' || (part === 'leg' && along > 0.7),
  tip: (part, _, __, along) => part === 'tail' && along > 0.75,
  /** Dark where the body is coolest: face, ears, paws and tail. */
  points: (part, x, y, along) =>
    part === 'paw' ||
    part === 'tail' ||
    (part === 'leg' && along > 0.7) ||
    ((part === 'face' || part === 'nape') && y < 25 && Math.abs(x - 15.5) > 3 + Math.max(0, y - 22)) ||
    (part === 'face' && oval(x, y, 16, 31, 4.4, 4.4)),
  /** Large patches. `patch` and `spill` keep to different places, so that one coat can have both. */
  patch(part, x, y, along) {
    if (part === 'face') return oval(x, y, 23, 24, 6, 6.6)
    if (part === 'nape') return oval(x, y, 9, 24, 6, 6.6)
    if (part === 'body') return oval(x, y, 6, 36, 4.4, 5)
    if (part === 'rump') return oval(x, y, 26, 39, 5, 5)
    if (part === 'back' || part === 'chest') return oval(x, y, 10, 40, 4, 4)
    return part === 'tail' && along < 0.5
  },
  spill(part, x, y, along) {
    if (part === 'face') return oval(x, y, 9, 22, 5, 5)
    if (part === 'nape') return oval(x, y, 23, 22, 5, 5)
    if (part === 'body') return oval(x, y, 13, 34, 3.4, 5)
    if (part === 'rump') return oval(x, y, 19, 35, 3.4, 4)
    if (part === 'back') return oval(x, y, 21, 37, 4, 4)
    return part === 'tail' && along >= 0.5
  },
} satisfies Record<string, Mark>

export interface Coat {
  fur: string
  eyes: number // the number of an eye colour, as for residents
  marks: [name: keyof typeof MARKS, ramp: string][] // later ones lie over earlier ones
  fluffy?: boolean
  plump?: boolean
  winks?: boolean // one eye stays shut
  cap?: boolean
  dark?: boolean // a dark face: open eyes are bright, shut ones are light lines
}

const balu: Coat = {
  dark: true,
  fur: 'woodDark',
  eyes: 5,
  marks: [
    ['muzzle', 'wood'],
    ['bib', 'wood'],
  ],
  fluffy: true,
}
const truffle: Coat = {
  fur: 'cream',
  eyes: 6,
  marks: [['points', 'taupe']],
}

export const COATS: Record<string, Coat> = {
  angel: { fur: 'white', eyes: 6, marks: [], fluffy: true },
  balu: { ...balu, winks: true },
  balu_both_eyes: balu,
  hugo: {
    fur: 'steel',
    eyes: 5,
    marks: [
      ['blaze', 'white'],
      ['muzzle', 'white'],
      ['bib', 'white'],
      ['socks', 'white'],
    ],
  },
  kira: { fur: 'black', eyes: 2, marks: [], dark: true },
  kitkat: {
    fur: 'wood',
    eyes: 2,
    marks: [
      ['stripes', 'woodDark'],
      ['belly', 'cream'],
      ['muzzle', 'cream'],
      ['tip', 'woodDark'],
    ],
  },
  rengy: {
    fur: 'orange',
    eyes: 2,
    marks: [
      ['stripes', 'brick'],
      ['muzzle', 'cream'],
      ['bib', 'cream'],
      ['socks', 'cream'],
    ],
  },
  roxy: {
    fur: 'white',
    eyes: 5,
    marks: [
      ['patch', 'orange'],
      ['spill', 'black'],
    ],
  },
  snacks: {
    plump: true,
    fur: 'beige',
    eyes: 1,
    marks: [
      ['patch', 'ochre'],
      ['tip', 'ochre'],
    ],
  },
  summer: {
    fur: 'yellow',
    eyes: 7,
    marks: [
      ['belly', 'white'],
      ['muzzle', 'white'],
      ['bib', 'white'],
      ['tip', 'white'],
    ],
  },
  truffle: { ...truffle, cap: true },
  truffle_no_cap: truffle,
}
