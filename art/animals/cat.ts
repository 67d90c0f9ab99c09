/** Cats: one set of shapes for every view, worn in any coat. */
import { clothRamp, eyeRamp, inks } from '../residents/colours'
import { Layer, type Paint, type Piece, type Pixels } from '../residents/layer'
import { join, limb, move, outline, rows, type Mask, type Point, type Reach } from '../residents/shape'
import { stamp } from '../residents/stamp'
import { MARKS, type Coat, type Part } from './coats'

export const SIZE = 64
const MIDDLE = 16 // shapes are drawn round x = 16 and stand on row 47

type Shift = readonly [x: number, y: number]

export interface CatPose {
  body?: Shift
  head?: Shift
  feet?: Shift[] // far hind, far fore, near hind, near fore: from where they stand at rest
  tail?: number // where its tip swings, in pixels
  eyes?: 'open' | 'shut'
}
export type CatView = 'side' | 'front' | 'back' | 'sit' | 'curl'

/** Ramps of a cat: fur, nose, eyes, cap, then one for each mark. */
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

const plus = (a: Shift, b: Shift): Shift => [a[0] + b[0], a[1] + b[1]]

const HEAD = {
  front: join(
    rows(24, '10-21 9-22 8-23 8-23 8-23 7-24 7-24 7-24 8-23 9-22 11-20'),
    rows(19, '9-10 9-11 9-12 9-13 9-14'),
    rows(19, '21-22 20-22 19-22 18-22 17-22'),
  ),
  side: join(
    rows(24, '17-26 16-27 15-28 15-28 15-28 14-29 14-30 14-30 15-29 16-28 18-26'),
    rows(19, '17-18 17-19 17-20 17-21 17-22'),
  ),
}
/** Dark above, its colour below. */
const EYE = ['00', '05', '23', '34']
const LID = ['..', '..', '00', '..']
/** A mushroom's cap; one letter for its red, one for its white. */
const CAP_FRONT = ['...AAAA...', '..AaaaaA..', '.AabbaaaA.', 'AaabbaabaA', 'AaaaaaabaA', '.AAAAAAAA.']

/** The letters of a stamp count from the cap's own ramp. */
const dyed =
  (paint: Paint): Paint =>
  (x, y, tone) => {
    const ink = paint(x, y, tone)
    return ink === null || typeof ink === 'number' ? ink : { ...ink, slot: ink.slot + CAP }
  }

export function drawCat(view: CatView, pose: CatPose, coat: Coat, mirrored = false): Pixels {
  const layer = new Layer({ width: SIZE, height: SIZE, mirrored })
  const { body = [0, 0], head = [0, 0], feet = [], tail = 0, eyes = 'open' } = pose
  const skull = plus(body, head)

  /** The last mark that covers a spot colours it; light and shade stay. */
  const worn =
    (part: Part, by: Shift, along?: Reach): Paint =>
    (px, py, tone) => {
      const [x, y] = [px - MIDDLE - by[0], py - by[1]]
      const share = along?.(px - MIDDLE, py) ?? 0
      const mark = coat.marks.findLastIndex(([name]) => MARKS[name]!(part, x, y, share))
      return mark < 0 ? tone : { slot: FIRST_MARK + mark, tone }
    }
  const lay = (part: Part, mask: Mask, by: Shift = [0, 0], more: Partial<Piece> = {}) =>
    layer.lay({ mask: move(mask, MIDDLE + by[0], by[1]), slot: FUR, paint: worn(part, by), ...more })
  const line = (part: Part, path: Point[], radius: number, more: Partial<Piece> = {}) => {
    const { mask, along } = limb(path, radius)
    layer.lay({ mask: move(mask, MIDDLE, 0), slot: FUR, lit: 0, paint: worn(part, [0, 0], along), ...more })
  }
  const print = (picture: string[], x: number, y: number, slot: number) =>
    layer.lay({ ...stamp(picture, [MIDDLE + skull[0] + x, skull[1] + y]), printed: true, slot })

  const girth = coat.fluffy ? 2.5 : 1.5
  const brush = (...path: Point[]) =>
    line(
      'tail',
      path.map(([x, y]): Point => [x + body[0], y + body[1]]),
      girth,
    )
  const leg = (hip: Point, foot: Point, i: number, more: Partial<Piece> & { toe?: number } = {}) => {
    const { toe = 0, ...rest } = more
    const step = feet[i] ?? [0, 0]
    const paw: Point = [foot[0] + step[0], foot[1] + step[1]]
    line('leg', [[hip[0] + body[0], hip[1] + body[1]], paw, [paw[0] + toe, paw[1]]], 2, rest)
  }
  const look = (...xs: number[]) => {
    xs.forEach((x, i) => {
      const shut = eyes === 'shut' || (coat.winks && i === 0)
      print(shut ? LID : EYE, x, 26, EYES)
    })
  }
  const hat = (x: number) => {
    const { paint, ...cap } = stamp(CAP_FRONT, [MIDDLE + skull[0] + x, skull[1] + 17])
    layer.lay({ ...cap, paint: dyed(paint!) })
  }
  const face = () => {
    if (coat.fluffy) lay('face', rows(29, '5-26 6-25 6-25 7-24'), skull)
    lay('face', HEAD.front, skull)
    look(11, 19)
    print(['33'], 15, 29, PINK)
    print(['1..1', '.11.'], 14, 30, PINK)
    print(['2', '2'], 10, 22, PINK)
    print(['2', '2'], 21, 22, PINK)
    if (coat.cap) hat(11)
  }

  if (view === 'side') {
    brush([5, 35], [1, 34], [-1, 30], [0.5 + tail / 2, 26], [2 + tail, 22])
    leg([9.5, 40], [9.5, 46], 0, { far: true })
    leg([19.5, 40], [19.5, 46], 1, { far: true })
    lay('body', outline('3.6,38 5,34 9,32.6 15,33.4 20,32 24,33 24,38 21,41.6 15,41 10,42.4 5.6,42'), body, { dim: 2 })
    leg([6.5, 40], [6, 46], 2, { toe: 1 })
    leg([22, 39], [22.5, 46], 3, { toe: 1 })
    lay('body', outline('3.6,39 5,35 8.6,34 11,37 10.6,41 8,43.4 4.6,42.4'), body, { seam: 'cast' })
    line(
      'throat',
      [
        [20 + body[0], 35 + body[1]],
        [21 + skull[0], 30 + skull[1]],
      ],
      3.5,
    )
    lay('ear', rows(19, '25-26 24-26 23-27 23-27 23-27'), skull, { far: true })
    lay('cheek', HEAD.side, skull)
    look(24)
    print(['3'], 29, 29, PINK)
    print(['1.', '.1'], 27, 31, PINK)
    if (coat.cap) hat(16)
  }
  if (view === 'front') {
    brush([20, 40], [24, 39], [26.5, 35], [25.5 + tail / 2, 31], [27 + tail, 27])
    const stooping = head[1] > 4 // then its back shows above its head
    if (stooping) lay('rump', rows(30, '13-18 11-20 10-21 9-22 9-22 8-23 8-23 8-23 8-23'), body, { dim: 2 })
    lay('rump', rows(35, '10-21 9-22 8-23 8-23 8-23 8-23 9-22 10-21'), body, { far: true })
    lay('chest', rows(34, '12-19 11-20 11-20 11-20 11-20 11-20 11-20 11-20 11-20 11-20 11-20'), body, { dim: 0 })
    leg([13, 40], [13, 46], 2)
    leg([19, 40], [19, 46], 3)
    face()
  }
  if (view === 'back') {
    if (coat.fluffy) lay('nape', rows(29, '5-26 6-25 6-25 7-24'), skull)
    lay('nape', HEAD.front, skull)
    if (coat.cap) hat(11)
    leg([12.5, 41], [12.5, 46], 2)
    leg([19.5, 41], [19.5, 46], 3)
    lay('back', rows(33, '12-19 11-20 11-20 10-21 10-21 9-22 9-22 9-22 9-22 9-22 10-21 11-20'), body, { dim: 2 })
    brush([18, 41], [21, 41], [25, 38], [26.5 + tail / 2, 33], [25 + tail, 28])
  }
  if (view === 'sit') {
    brush([22, 44], [26, 45], [28, 42 - Math.abs(tail)], [26 + tail, 39 - Math.abs(tail)])
    lay(
      'chest',
      rows(32, '12-19 11-20 11-20 10-21 10-21 9-22 9-22 8-23 8-23 8-23 7-24 7-24 7-24 7-24 8-23 9-22'),
      body,
      { dim: 2 },
    )
    leg([13.5, 39], [13.5, 46], 2)
    leg([18.5, 39], [18.5, 46], 3)
    face()
  }
  if (view === 'curl') {
    const hump = outline('4,46! 4,39 10,34 19,33.4 27,37 29.6,43 28,47.8! 6,47.8!')
    lay('rump', join(hump, move(hump, ...body)), [0, 0], { dim: 2 }) // it rises, but never leaves the ground
    line(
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
  }
  return layer.finish()
}

/** Four feet in turn: hind before fore, as cats walk. Each goes back on the ground and forward in the air. */
const STRIDE: Shift[] = [
  [3, 0],
  [1, 0],
  [-1, 0],
  [-3, 0],
  [-2, -2],
  [1, -2],
]
const TREAD: Shift[] = [
  [0, 0],
  [0, 0],
  [0, 0],
  [0, 0],
  [0, -2],
  [0, -2],
]
const inTurn = (steps: Shift[], i: number): Shift[] => [3, 5, 0, 2].map((late) => steps[(i + late) % 6]!)

const SWAY = [0, 1, 2, 2, 1, 0]
const idle = SWAY.map((tail, i): CatPose => ({ tail, head: [0, i > 2 ? 1 : 0], eyes: i === 4 ? 'shut' : 'open' }))
const bob = (i: number): Shift => [0, i % 3 === 0 ? 0 : -1]
const walk = (steps: Shift[]) => SWAY.map((tail, i): CatPose => ({ tail, body: bob(i), feet: inTurn(steps, i) }))
const eat = (reach: Shift) =>
  SWAY.map((tail, i): CatPose => ({ tail, head: [reach[0], reach[1] - (i % 2)], eyes: i > 3 ? 'shut' : 'open' }))

/** In the order of the sheet's rows; what is seen from all sides comes as right, up, left, down. */
export const CAT_ROWS: [CatView, CatPose, mirrored?: boolean][][] = [
  allRound(idle, idle),
  allRound(walk(STRIDE), walk(TREAD)),
  allRound(eat([3, 11]), eat([0, 9]), eat([0, 4])),
  [0, 0, -1, -1, -1, -1, 0, 0].map((y, i) => [
    'curl',
    { body: [0, y], head: [-5, 13 + (i === 5 ? 1 : 0)], eyes: 'shut' },
  ]),
  [0, 1, 2, 2, 1, 0, -1, -1].map((tail, i) => [
    'sit',
    { tail, head: [i > 4 ? 1 : 0, i === 2 || i === 3 ? 1 : 0], eyes: i === 3 ? 'shut' : 'open' },
  ]),
]

function allRound(side: CatPose[], front: CatPose[], back = front): [CatView, CatPose, mirrored?: boolean][] {
  return [
    ...side.map((pose): [CatView, CatPose] => ['side', pose]),
    ...back.map((pose): [CatView, CatPose] => ['back', pose]),
    ...side.map((pose): [CatView, CatPose, boolean] => ['side', pose, true]),
    ...front.map((pose): [CatView, CatPose] => ['front', pose]),
  ]
}
