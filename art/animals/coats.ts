/** What cats wear: a colour, and marks of other colours on it. */
export type Part =
  | 'face'
  | 'cheek' // the head from the side
  | 'nape' // the head from behind
  | 'ear'
  | 'throat'
  | 'body' // from the side
  | 'chest'
  | 'rump'
  | 'back'
  | 'leg'
  | 'paw'
  | 'tail'

/** Whether a mark covers a spot of a part at rest; `along` runs from the root of a leg or a tail to its tip. */
type Mark = (part: Part, x: number, y: number, along: number) => boolean

const oval = (x: number, y: number, cx: number, cy: number, rx: number, ry: number) =>
  ((x + 0.5 - cx) / rx) ** 2 + ((y + 0.5 - cy) / ry) ** 2 < 1

export const MARKS = {
  none: () => false,
  stripes(part, x, y, along) {
    if (part === 'face') return (y > 21 && y < 26 && [12, 15, 16, 19].includes(x)) || (y === 29 && (x < 10 || x > 21))
    if (part === 'nape') return y > 23 && y < 32 && [11, 15, 16, 20].includes(x)
    if (part === 'cheek') return (y < 26 && [18, 21, 24].includes(x)) || (y === 29 && x < 19)
    if (part === 'body') return y < 40 && (x + (y >> 2)) % 4 === 0
    if (part === 'rump') return y < 43 && (x + (y >> 2)) % 5 === 0
    if (part === 'back') return (x === 15 || x === 16 || y % 3 === 0) && y < 42
    if (part === 'leg') return along > 0.3 && along < 0.45
    return part === 'tail' && (Math.floor(along * 9) % 2 === 1 || along > 0.9)
  },
  muzzle: (part, x, y) =>
    (part === 'face' && oval(x, y, 16, 32, 5, 3.6)) || (part === 'cheek' && oval(x, y, 29, 32.4, 5, 3.4)),
  blaze: (part, x, y) =>
    (part === 'face' && y > 23 && Math.abs(x - 15.5) < 1 + (y - 24) / 6) || (part === 'cheek' && x > 26 && y < 31),
  bib: (part, x, y, along) =>
    (part === 'throat' && along < 0.45 && y > 35) ||
    (part === 'chest' && oval(x, y, 16, 36, 4.4, 7)) ||
    (part === 'body' && x > 19),
  belly: (part, x, y) => (part === 'body' && y > 38 && x > 9) || (part === 'chest' && oval(x, y, 16, 42, 5, 8)),
  socks: (part, _, __, along) => part === 'paw' || (part === 'leg' && along > 0.55),
  tip: (part, _, __, along) => part === 'tail' && along > 0.75,
  /** Dark where the body is coolest: face, ears, paws and tail. */
  points: (part, x, y, along) =>
    part === 'ear' ||
    part === 'paw' ||
    part === 'tail' ||
    (part === 'leg' && along > 0.35) ||
    ((part === 'face' || part === 'nape' || part === 'cheek') && y < 24) ||
    (part === 'face' && oval(x, y, 16, 30, 7, 6)) ||
    (part === 'cheek' && oval(x, y, 28, 30, 6, 6)),
  /** Large patches, as if two pots of paint had been spilt; each takes its own places. */
  patch(part, x, y, along) {
    if (part === 'face') return oval(x, y, 22, 24, 6, 6)
    if (part === 'nape') return oval(x, y, 10, 24, 6, 6)
    if (part === 'cheek') return oval(x, y, 20, 24, 6, 6)
    if (part === 'body' || part === 'rump') return oval(x, y, 7, 35, 5, 5) || oval(x, y, 19, 33, 3.6, 4)
    if (part === 'back') return oval(x, y, 12, 36, 4, 4)
    return part === 'tail' && along < 0.5
  },
  spill(part, x, y, along) {
    if (part === 'face') return oval(x, y, 10, 22, 5, 5)
    if (part === 'nape') return oval(x, y, 22, 22, 5, 5)
    if (part === 'body' || part === 'rump') return oval(x, y, 13, 34, 3.4, 5)
    if (part === 'back') return oval(x, y, 19, 39, 4, 4)
    return part === 'ear' || (part === 'tail' && along >= 0.5)
  },
  moustache: (part, x, y) =>
    (part === 'face' && y === 31 && Math.abs(x - 15.5) > 1 && Math.abs(x - 15.5) < 4) ||
    (part === 'cheek' && y === 31 && x > 25 && x < 29),
} satisfies Record<string, Mark>

export interface Coat {
  fur: string
  eyes: number // as residents number theirs
  marks: [name: keyof typeof MARKS, ramp: string][] // later ones lie over earlier ones
  fluffy?: boolean
  plump?: boolean
  winks?: boolean // one eye stays shut
  cap?: boolean
  dark?: boolean // shut eyes are light lines then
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
  dark: true,
  fur: 'beige',
  eyes: 6,
  marks: [['points', 'woodDark']],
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
      ['moustache', 'steel'],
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
    fur: 'cream',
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
