/** Cats: one set of shapes for each view, in any coat. Even a cat seen from the side turns its face to the viewer. */
import { BASE, DEEP, LIGHT, SHADE, clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { join, move, outline, points, rows, type Mask, type Point } from '../residents/shape'
import { Animal, eyeInks, pixelArt, plus, symmetric, type Inks, type Marks, type Pose, type Shift } from './animal'
import { MARKS, type Coat, type Part } from './coats'
import { allRound, resting, stooping, walking, type Shown } from './gaits'

type CatView = 'side' | 'front' | 'back' | 'sit' | 'curl'

/** Ramps of a cat: fur, nose, eyes, the two colours of a cap, then one for each mark. */
const [FUR, PINK, EYES, CAP, SPOTS, FIRST_MARK] = [0, 1, 2, 3, 4, 5]
/**
 * The order has to match the slot constants above, because paint refers to ramps by position. The
 * ramp of mark i lands in slot FIRST_MARK + i: for hugo, blaze is 5 and socks 8.
 */
export const coatColours = ({ fur, eyes, marks }: Coat): string[] =>
  inks([
    clothRamp(fur),
    clothRamp('pink'),
    eyeRamp(eyes),
    clothRamp('red'),
    clothRamp('cream'),
    ...marks.map(([, ramp]) => clothRamp(ramp)),
  ])

/**
 * Entries with a tone keep it wherever they are drawn. The cap's "r" has none, so the cap is
 * shaded like a solid shape.
 */
export const CAT_INKS: Inks = {
  ...eyeInks(EYES),
  p: [PINK, LIGHT],
  n: [PINK, BASE],
  m: [PINK, DEEP],
  r: [CAP],
  s: [SPOTS, BASE],
  l: [SPOTS, SHADE],
}

/**
 * Gives the slot for a pixel by asking the coat's marks in turn; pixels without a mark get the
 * fur.
 */
export const marksOf =
  ({ marks }: Coat): Marks<Part> =>
  (part, x, y, along) => {
    // The last match wins, which lets later marks lie on top. On kitkat's tail at along = 0.9 both
    // stripes (index 0) and tip (index 3) match, so the result is slot 5 + 3 = 8.
    const mark = marks.findLastIndex(([name]) => MARKS[name](part, x, y, along))
    return mark < 0 ? FUR : FIRST_MARK + mark
  }

const HEAD = symmetric(
  19,
  `..#......
   .###.....
   .####....
   .#####...
   .########
   .########
   .########
   .########
   #########
   #########
   #########
   #########
   #########
   .########
   ..#######
   ....#####`,
)
/**
 * One column wider than the head's cheeks on either side, so that it shows round them when the
 * head is laid over it.
 */
const RUFF = rows(27, '7-24 6-25 5-26 6-25 5-26 6-25 8-23')
const EARS = symmetric(21, 'p...... pp..... pp.....')
const NOSE = symmetric(30, '..n =.= .=.')
const EYE = { open: 'kk ok kk ij', shut: '... ... kkk' }
const NIGHT_EYE = { open: '.j. jok jkk .i.', shut: '... ... lll' }
const MUSHROOM = pixelArt(
  11,
  18,
  `...rrrr...
   .rrrrrrrr.
   rrssrrrrrr
   rrssrrssrr
   rrrrrrrrrr
   .rrrrrrrr.`,
)

type Cat = Animal<Part>

/**
 * Serves the face and the nape with the same pixels. `part` alone tells the marks which side is
 * seen: a patch round x = 23 on the face lies round x = 9 on the nape.
 */
function head(cat: Cat, coat: Coat, part: Part, by: Shift): void {
  if (coat.fluffy) cat.lay(part, RUFF, by)
  cat.draw(part, HEAD, by, { seamless: coat.fluffy, lit: coat.fluffy ? 0 : 1 })
  if (coat.cap) cat.draw(part, MUSHROOM, by)
}

/** `turn` moves eyes and nose towards where the cat is going. */
function face(cat: Cat, coat: Coat, place: Shift, turn = 0): void {
  // `cat.head` already contains the body's shift, so `place` must hold nothing but the view's own
  // offset.
  const by = plus(cat.head, place)
  head(cat, coat, 'face', by)
  if (!coat.cap) cat.drawFlat('face', EARS, by)
  const { open, shut } = coat.dark ? NIGHT_EYE : EYE
  for (const left of [true, false]) {
    const eye = cat.pose.shut || (left && coat.winks) ? shut : open
    // Eyes are two or three pixels wide, and the index of the first space is that width.
    // Subtracting it keeps the left eye's inner edge at column 12 (11 to 12, or 10 to 12), the
    // mirror image of column 19.
    const x = left ? 13 - eye.indexOf(' ') + turn : 19 + turn
    cat.drawFlat('face', pixelArt(x, 26, eye), by)
  }
  // Moves the art itself, not `by`: its "=" pixels then take the coat's colour from the place they
  // cover after the turn.
  cat.drawFlat('face', { ...NOSE, at: plus(NOSE.at, [turn, 0]) }, by)
}

/** The nearer to its tip, the more a tail swings. */
function tail(cat: Cat, coat: Coat, text: string): void {
  const swing = cat.pose.tail ?? 0
  // The weight is 0 up to the third point from the end, then 0.5 and 1. With five points and a
  // swing of 2, the first three stay, the fourth moves by 1 and the tip by 2.
  const path = points(text).map(([x, y], i, all): Point => [x + swing * Math.max(0, i - all.length + 3) * 0.5, y])
  cat.line('tail', path, coat.fluffy ? 2.5 : 2)
}

/**
 * Makes a plump cat a pixel wider on both sides and a pixel deeper, but no taller, so the back
 * keeps its height.
 */
const fed = (coat: Coat, mask: Mask): Mask =>
  coat.plump ? join(mask, move(mask, -1, 0), move(mask, 1, 0), move(mask, 0, 1)) : mask

/**
 * Each view paints from far to near, so the order of calls decides what covers what.
 */
const VIEWS: Record<CatView, (cat: Cat, coat: Coat) => void> = {
  side(cat, coat) {
    tail(cat, coat, '6,37 2,35 1,32 1,28 2,25')
    // Far legs come first, as `Pose.feet` expects: hind, fore, then the near hind and fore.
    cat.legs('leg', points('11,41 22,41 7,41 18,41'), 2)
    cat.trunk('body', fed(coat, outline('4,38 5.6,34.6 10,33.4 17,34 23,34 24.6,39 22.6,43.4 14,44 6,43.6')))
    face(cat, coat, [6, 4], 1)
  },
  front(cat, coat) {
    tail(cat, coat, '19,40 25,39 28,35 28,31 27,27')
    cat.lay('rump', fed(coat, outline('=16,29 11,30 8.6,35 8.6,42 11,45 16,45')), cat.body, { far: true })
    cat.legs('leg', points('13,41 19,41'), 2)
    cat.trunk('chest', fed(coat, rows(36, '10-21 10-21 10-21 10-21 10-21 10-21 11-20 11-20')))
    face(cat, coat, [0, 5])
  },
  back(cat, coat) {
    // From behind the head is the farthest part, so it comes first, and the tail last.
    head(cat, coat, 'nape', plus(cat.head, [0, 3]))
    cat.legs('leg', points('12,42 20,42'), 2)
    const haunches = rows(34, '13-18 11-20 10-21 10-21 9-22 9-22 9-22 9-22 9-22 9-22 10-21')
    cat.lay('back', fed(coat, haunches), cat.body, { dim: 2 })
    tail(cat, coat, '16,40 21,41 26,40 29,36 28,31')
  },
  sit(cat, coat) {
    tail(cat, coat, '21,45 25,45 28,43 28,40 27,38')
    const pear = outline('=16,33 11.6,34 10,39 7.6,42.4 7.6,46 9,48! 16,48')
    // Widens by two pixels on each side but not downwards, since the pear already reaches the
    // ground at 48.
    cat.lay('chest', coat.plump ? join(move(pear, -2, 0), move(pear, 2, 0)) : pear, cat.body, { dim: 2 })
    // `drawFlat` moves with the head unless told otherwise; creases and paws belong to the body.
    cat.drawFlat('chest', symmetric(42, '=... =... =..= =..= =..='), cat.body)
    cat.drawFlat('paw', symmetric(45, '##. ##.'), cat.body)
    face(cat, coat, [0, 3])
  },
  curl(cat, coat) {
    const hump = outline('6,47! 7,39 12,35.4 20,34.6 26.6,37.4 29,43 27.6,48! 8,48!')
    // The join holds the hump both at rest and lifted, so its foot stays on the ground. It is laid
    // at [0, 0] because the body's shift is already in the mask.
    cat.lay('rump', join(hump, move(hump, ...cat.body)), [0, 0], { dim: 2 }) // breathing lifts only the back
    face(cat, coat, [-5, 13])
    cat.line('tail', points('27,42 26,45 22,46 17,46'), 2, [0, 0])
  },
}

/**
 * Size 64 and foot 48 give an origin of [16, 0]: shapes move 16 pixels to the right and keep their
 * rows.
 */
export function drawCat(view: CatView, pose: Pose, coat: Coat, mirrored = false): Pixels {
  const cat = new Animal({ size: 64, foot: 48, marks: marksOf(coat), inks: CAT_INKS }, pose, mirrored)
  VIEWS[view](cat, coat)
  return cat.finish()
}

/** The rows of a cat's sheet, in the order of `catAnims` in the client. */
export const CAT_ROWS: Shown<CatView>[][] = [
  allRound(resting()),
  allRound(walking(3)),
  allRound(stooping([3, 8], [0, 7], [0, 4])),
  [0, 0, 1, 1, 1, 1, 0, 0].map((breath) => ['curl', { body: [0, -breath], head: [0, breath], shut: true }]),
  [0, 1, 2, 2, 1, 0, -1, -1].map((swing, i) => [
    'sit',
    { tail: swing, head: [i > 4 ? 1 : 0, i === 2 || i === 3 ? 1 : 0], shut: i === 3 },
  ]),
]
