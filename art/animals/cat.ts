/** Cats: one set of shapes for every view, worn in any coat. */
import { clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { join, move, outline, rows, type Mask, type Point } from '../residents/shape'
import { Animal, allRound, resting, stooping, walking, type Pose, type Shown } from './animal'
import { MARKS, type Coat, type Part } from './coats'

const FRAME = { size: 64, foot: 48 }
export type CatView = 'side' | 'front' | 'back' | 'sit' | 'curl'

/** Ramps of a cat: fur, nose, eyes, the two colours of a cap, then one for each mark. */
const [FUR, PINK, EYES, CAP, FIRST_MARK] = [0, 1, 2, 3, 5]
export const coatColours = ({ fur, eyes, marks }: Coat): string[] =>
  inks([
    clothRamp(fur),
    clothRamp('pink'),
    eyeRamp(eyes),
    clothRamp('red'),
    clothRamp('cream'),
    ...marks.map(([, ramp]) => clothRamp(ramp)),
  ])

/** The last mark that covers a spot colours it. */
const markOf =
  ({ marks }: Coat) =>
  (part: Part, x: number, y: number, along: number): number => {
    const mark = marks.findLastIndex(([name]) => MARKS[name](part, x, y, along))
    return mark < 0 ? FUR : FIRST_MARK + mark
  }

const HEAD = join(
  rows(24, '10-21 9-22 8-23 8-23 8-23 7-24 7-24 7-24 8-23 9-22 11-20'),
  rows(19, '9-10 9-11 9-12 9-13 9-14'),
  rows(19, '21-22 20-22 19-22 18-22 17-22'),
)
const PROFILE = join(
  rows(24, '17-26 16-27 15-28 15-28 15-28 14-29 14-30 14-30 15-29 16-28 18-26'),
  rows(19, '17-18 17-19 17-20 17-21 17-22'),
)
const WHISKERS = rows(29, '5-26 6-25 6-25 7-24')
/** Dark above, its colour below. */
const EYE = ['00', '05', '23', '34']
/** A mushroom's cap. */
const MUSHROOM = ['...AAAA...', '..AaaaaA..', '.AabbaaaA.', 'AaabbaabaA', 'AaaaaaabaA', '.AAAAAAAA.']

export function drawCat(view: CatView, pose: Pose, coat: Coat, mirrored = false): Pixels {
  const cat = new Animal({ ...FRAME, mirrored }, pose, markOf(coat))
  const { body, head } = cat
  const { tail = 0, shut } = pose
  const plump = (mask: Mask) => (coat.plump ? join(mask, move(mask, -1, 0), move(mask, 1, 0), move(mask, 0, 1)) : mask)
  const girth = coat.fluffy ? 2.5 : 1.5
  const brush = (path: Point[]) =>
    cat.line(
      'tail',
      path.map(([x, y]) => [x + body[0], y + body[1]]),
      girth,
    )
  const look = (...xs: number[]) =>
    xs.forEach((x, i) => {
      if (!shut && (i || !coat.winks)) cat.print(EYE, [x, 26], EYES)
      else if (coat.dark) cat.print(['55'], [x, 28], FUR)
      else cat.print(['00'], [x, 28], EYES)
    })
  const hat = (x: number) => {
    if (coat.cap) cat.print(MUSHROOM, [x, 17], CAP)
  }
  const face = () => {
    if (coat.fluffy) cat.lay('face', WHISKERS, head)
    cat.lay('face', HEAD, head)
    look(11, 19)
    cat.print(['.33.', '1..1', '.11.'], [14, 29], PINK)
    for (const ear of [10, 21]) cat.print(['2', '2'], [ear, 22], PINK)
    hat(11)
  }

  const VIEWS: Record<CatView, () => void> = {
    side() {
      brush([
        [5, 35],
        [1, 34],
        [-1, 30],
        [0.5 + tail / 2, 26],
        [2 + tail, 22],
      ])
      cat.leg('leg', [9.5, 40], [9.5, 46], 0, 2, 0, { far: true })
      cat.leg('leg', [19.5, 40], [19.5, 46], 1, 2, 0, { far: true })
      const flank = outline('3.6,38 5,34 9,32.6 15,33.4 20,32 24,33 24,38 21,41.6 15,41 10,42.4 5.6,42')
      cat.lay('body', plump(flank), body, { dim: 2 })
      cat.leg('leg', [6.5, 40], [6, 46], 2, 2, 1)
      cat.leg('leg', [22, 39], [22.5, 46], 3, 2, 1)
      const haunch = outline('3.6,39 5,35 8.6,34 11,37 10.6,41 8,43.4 4.6,42.4')
      cat.lay('body', haunch, body, { seam: 'cast' })
      cat.line(
        'throat',
        [
          [20 + body[0], 35 + body[1]],
          [21 + head[0], 30 + head[1]],
        ],
        3.5,
      )
      cat.lay('ear', rows(19, '25-26 24-26 23-27 23-27 23-27'), head, { far: true })
      cat.lay('cheek', PROFILE, head)
      look(24)
      cat.print(['..3', '...', '1..', '.1.'], [27, 29], PINK)
      hat(16)
    },
    front() {
      brush([
        [20, 40],
        [24, 39],
        [26.5, 35],
        [25.5 + tail / 2, 31],
        [27 + tail, 27],
      ])
      // When it stoops its back shows above its head.
      if (head[1] > 4) cat.lay('rump', rows(30, '13-18 11-20 10-21 9-22 9-22 8-23 8-23 8-23 8-23'), body, { dim: 2 })
      cat.lay('rump', plump(rows(35, '10-21 9-22 8-23 8-23 8-23 8-23 9-22 10-21')), body, { far: true })
      cat.lay('chest', rows(34, '12-19 11-20 11-20 11-20 11-20 11-20 11-20 11-20 11-20 11-20 11-20'), body, { dim: 0 })
      cat.leg('leg', [13, 40], [13, 46], 0, 2)
      cat.leg('leg', [19, 40], [19, 46], 1, 2)
      face()
    },
    back() {
      if (coat.fluffy) cat.lay('nape', WHISKERS, head)
      cat.lay('nape', HEAD, head)
      hat(11)
      cat.leg('leg', [12.5, 41], [12.5, 46], 0, 2)
      cat.leg('leg', [19.5, 41], [19.5, 46], 1, 2)
      const spine = rows(33, '12-19 11-20 11-20 10-21 10-21 9-22 9-22 9-22 9-22 9-22 10-21 11-20')
      cat.lay('back', plump(spine), body, { dim: 2 })
      brush([
        [18, 41],
        [21, 41],
        [25, 38],
        [26.5 + tail / 2, 33],
        [25 + tail, 28],
      ])
    },
    sit() {
      brush([
        [22, 44],
        [26, 45],
        [28, 42 - Math.abs(tail)],
        [26 + tail, 39 - Math.abs(tail)],
      ])
      const pear = rows(32, '12-19 11-20 11-20 10-21 10-21 9-22 9-22 8-23 8-23 8-23 7-24 7-24 7-24 7-24 8-23 9-22')
      const seat = outline('=16,35 10,35.4 5.6,39 4.4,43.4 6,47.8! 16,47.8!')
      cat.lay('chest', coat.plump ? join(pear, seat) : pear, body, { dim: 2 })
      for (const paw of ['8-12 7-12 7-12', '19-23 19-24 19-24']) cat.lay('paw', rows(45, paw), [0, 0], { lit: 0 })
      cat.leg('leg', [14, 42], [14, 46], 0, 2)
      cat.leg('leg', [18, 42], [18, 46], 1, 2)
      face()
    },
    curl() {
      const hump = outline('4,46! 4,39 10,34 19,33.4 27,37 29.6,43 28,47.8! 6,47.8!')
      cat.lay('rump', join(hump, move(hump, ...body)), [0, 0], { dim: 2 }) // it rises, but never leaves the ground
      cat.line(
        'tail',
        [
          [28, 42],
          [27, 45.6],
          [22, 46.4],
          [15, 46.4],
        ],
        girth,
      )
      face()
    },
  }
  VIEWS[view]()
  return cat.finish()
}

/** The rows of a cat's sheet. */
export const CAT_ROWS: Shown<CatView>[][] = [
  allRound(resting()),
  allRound(walking(3)),
  allRound(stooping([3, 11], [0, 9], [0, 4])),
  [0, 0, 1, 1, 1, 1, 0, 0].map((breath) => ['curl', { body: [0, -breath], head: [-5, 13 + breath], shut: true }]),
  [0, 1, 2, 2, 1, 0, -1, -1].map((tail, i) => [
    'sit',
    { tail, head: [i > 4 ? 1 : 0, i === 2 || i === 3 ? 1 : 0], shut: i === 3 },
  ]),
]

// ---- portraits ----------------------------------------------------------------------------------------------

const CHIN = 30
const ZOOM = [1.55, 1.7] as const // the marks of a small head, spread over a large one

const BUST = join(
  outline('=16,9.4 10.6,10 6.4,12.6 3.6,16.4 1.8,21 3.4,25.4 9,29 16,30'),
  outline('5.4,17! 3.6,2! 8.8,5 14.6,10.6! 9,16'),
  outline('26.6,17! 28.4,2! 23.2,5 17.4,10.6! 23,16'),
)
const CHEEKS = outline('=16,18 5,18 0.6,21! 3,23 1.4,26! 7.4,27.6 16,28')
/** The letter that every tabby wears on its brow. */
const TABBY = ['33..33..33', '33..33..33', '.33.33.33.', '.33.33.33.']
const CAP_LARGE = [
  '.....AAAAAA.....',
  '...AAaaaaaaAA...',
  '..AaabbbaaaaaA..',
  '.AaaabbbaaabbaA.',
  'AaaaabbbaaabbaaA',
  'AabbaaaaaaaaaaaA',
  '.AAAAAAAAAAAAAA.',
]
const PORTRAIT_EYE = ['.0000.', '055030', '055040', '030040', '044440', '.0440.']
const turned = (rows: string[]) => rows.map((row) => [...row].reverse().join(''))

export function drawCatPortrait(coat: Coat): Pixels {
  const marks = markOf({ ...coat, marks: coat.marks.map((mark) => (mark[0] === 'stripes' ? ['none', mark[1]] : mark)) })
  const cat = new Animal({ size: 32, foot: 48 }, {}, (part: Part, x, y) =>
    marks(part, Math.round((x - 15.5) / ZOOM[0] + 15.5), Math.round((y - CHIN) / ZOOM[1] + 34), 0),
  )
  if (coat.fluffy) cat.lay('face', CHEEKS)
  cat.lay('face', BUST, [0, 0], { lit: 2, dim: 2 })
  const tabby = coat.marks.findIndex(([name]) => name === 'stripes')
  if (tabby >= 0) cat.print(TABBY, [11, 9], FIRST_MARK + tabby)
  const ear = ['1....', '12...', '122..', '1222.', '12222', '1222.']
  cat.print(ear, [6, 5], PINK)
  cat.print(turned(ear), [21, 5], PINK)
  for (const x of [7, 19]) {
    if (x > 16 || !coat.winks) cat.print(PORTRAIT_EYE, [x, 15], EYES)
    else cat.print(['2....2', '.2222.'], [x, 18], CAP + 1)
  }
  cat.print(['..3333..', '...22...', '1..11..1', '.11..11.'], [12, 22], PINK)
  if (coat.cap) cat.print(CAP_LARGE, [8, 3], CAP)
  return cat.finish()
}
