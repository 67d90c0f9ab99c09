/** The farm's dog: a small hound with a curled tail, chestnut and white, who never stands quite still. */
import { clothRamp, eyeRamp, inks } from '../residents/colours'
import type { Pixels } from '../residents/layer'
import { join, move, outline, rows, type Point } from '../residents/shape'
import { Animal, allRound, resting, stooping, walking, type Pose, type Shown } from './animal'

const FRAME = { size: 64, foot: 64 }
export type DogView = 'side' | 'front' | 'back' | 'happy' | 'curl'
type Part = 'face' | 'snout' | 'ear' | 'neck' | 'body' | 'chest' | 'back' | 'leg' | 'tail'

const [FUR, WHITE, TONGUE, EYES] = [0, 1, 2, 3]
export const DOG_COLOURS = inks([clothRamp('auburn'), clothRamp('white'), clothRamp('pink'), eyeRamp(1)])

const marks = (part: Part, x: number, y: number, along: number): number => {
  const white =
    (part === 'leg' && along > 0.62) ||
    (part === 'tail' && along > 0.8) ||
    (part === 'chest' && Math.abs(x - 15.5) < 4 - Math.max(0, y - 40) / 2) ||
    (part === 'body' && x > 22 && y > 30) ||
    (part === 'neck' && along < 0.5 && y < 35 && x > 26) ||
    (part === 'face' && Math.abs(x - 15.5) < (y < 21 ? 1 : 3 + (y - 21) / 4)) ||
    (part === 'snout' && (x > 36 || y > 23))
  return white ? WHITE : FUR
}

const FACE = join(
  rows(16, '11-20 9-22 8-23 8-23 8-23 8-23 8-23 8-23 8-23 9-22 10-21 11-20 12-19'),
  rows(9, '8-8 8-9 8-10 8-11 8-12 8-13 8-14 9-15'),
  rows(9, '23-23 22-23 21-23 20-23 19-23 18-23 17-23 16-22'),
)
const PROFILE = join(
  rows(15, '26-32 25-34 24-35 24-36 24-36 24-37 24-39 24-40 24-40 25-40 26-38 28-34'),
  rows(8, '25-25 25-26 25-27 25-28 25-29 25-30 25-31'),
)
const EYE = ['00', '05', '23', '34']
/** It is shorter on its legs than its shapes were drawn. */
const LOW = 3

export function drawDog(view: DogView, pose: Pose, mirrored = false): Pixels {
  const [x, y] = pose.body ?? [0, 0]
  const dog = new Animal<Part>({ ...FRAME, mirrored }, { ...pose, body: [x, y + (view === 'curl' ? 0 : LOW)] }, marks)
  const { body, head } = dog
  const { tail = 0, shut, beat = 0 } = pose
  const curl = (path: Point[]) =>
    dog.line(
      'tail',
      path.map(([x, y]) => [x + body[0], y + body[1]]),
      2,
    )
  const look = (...xs: number[]) => {
    for (const x of xs) dog.print(shut ? ['..', '00'] : EYE, [x, 18], EYES)
  }
  const face = () => {
    dog.lay('face', FACE, head)
    for (const x of [10, 20]) dog.print(['22', '22', '22'], [x, 13], TONGUE)
    look(11, 19)
    dog.print(['0000', '.00.'], [14, 22], EYES)
    dog.print(pose.open ? ['3333', '.33.'] : ['1..1', '.11.'], [14, 24], pose.open ? TONGUE : WHITE)
  }
  const VIEWS: Record<DogView, () => void> = {
    side() {
      curl([
        [4, 30],
        [0.5, 26],
        [1, 21],
        [5.5, 19.6],
        [8.4, 23],
        [5.6 + tail / 2, 26],
      ])
      dog.leg('leg', [8, 34], [9, 46], 0, 2, 0, { far: true })
      dog.leg('leg', [21, 35], [21, 46], 1, 2, 0, { far: true })
      const trunk = outline(
        '2.4,33 4,29 9,27.6 16,28.6 23,26.6 27.6,29.6 27.6,35 24,39.4 18,38.4 12,35.6 6,37.4 2.8,36.6',
      )
      dog.lay('body', trunk, body, { dim: 2 })
      dog.leg('leg', [5.5, 35], [4.5, 46], 2, 2, 1)
      dog.leg('leg', [24, 36], [24.5, 46], 3, 2, 1)
      dog.lay('body', outline('2.4,34 4,29.6 8,28.6 11,32 9.6,37 6,39.4 3,38'), body, { seam: 'cast' })
      dog.line(
        'neck',
        [
          [24 + body[0], 31 + body[1]],
          [28.5 + head[0], 21 + head[1]],
        ],
        4,
      )
      dog.lay('ear', rows(9, '32-32 31-32 31-33 30-33 30-34 30-34'), head, { far: true })
      if (pose.open) {
        dog.lay('snout', rows(25, '28-36 28-37 29-37 30-36'), head)
        dog.print(['333333', '.33333'], [31, 26], TONGUE)
      }
      dog.lay('snout', PROFILE, head)
      look(32)
      dog.print(['00', '00'], [39, 21], EYES)
    },
    front() {
      curl([
        [18, 34],
        [22, 30],
        [24 + tail, 26],
        [22 + tail, 22],
      ])
      if (head[1] > 9)
        dog.lay(
          'back',
          rows(21, '13-18 11-20 10-21 9-22 9-22 8-23 8-23 8-23 8-23 8-23 8-23 8-23 8-23 8-23 8-23'),
          body,
          { dim: 2 },
        )
      dog.lay('back', rows(31, '10-21 9-22 9-22 9-22 9-22 9-22 10-21'), body, { far: true })
      dog.lay('chest', rows(27, '12-19 11-20 10-21 10-21 10-21 10-21 10-21 10-21 10-21 11-20 11-20 12-19'), body)
      dog.leg('leg', [12.5, 36], [12.5, 46], 0, 2)
      dog.leg('leg', [19.5, 36], [19.5, 46], 1, 2)
      face()
    },
    back() {
      dog.lay('ear', FACE, head)
      dog.leg('leg', [12, 36], [12, 46], 0, 2)
      dog.leg('leg', [20, 36], [20, 46], 1, 2)
      dog.lay('back', rows(26, '12-19 11-20 10-21 10-21 9-22 9-22 9-22 9-22 9-22 9-22 9-22 9-22 10-21 11-20'), body, {
        dim: 2,
      })
      curl([
        [16, 35],
        [19, 32],
        [20 + tail / 2, 27],
        [16, 25],
        [13, 28],
        [15, 31],
      ])
    },
    happy() {
      curl([
        [21, 42],
        [26, 41],
        [27 + tail * 2, 37],
      ])
      dog.lay(
        'chest',
        rows(
          27,
          '12-19 11-20 10-21 10-21 10-21 9-22 9-22 9-22 8-23 8-23 8-23 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 8-23 8-23',
        ),
        body,
        { dim: 2 },
      )
      dog.leg('leg', [13, 38], [13, 46], 0, 2)
      dog.leg('leg', [19, 38], [19, 46], 1, 2)
      face()
      dog.print(beat % 2 ? ['33', '33', '33'] : ['33', '33'], [15, 27], TONGUE)
    },
    curl() {
      const hump = outline('1,46! 1,38 8,32 18,31 27,35 31,42 30,47.8! 4,47.8!')
      dog.lay('back', join(hump, move(hump, ...body)), [0, 0], { dim: 2 })
      dog.line(
        'tail',
        [
          [29, 40],
          [29, 45],
          [23, 46],
          [15, 46],
        ],
        2,
      )
      face()
    },
  }
  VIEWS[view]()
  return dog.finish()
}

const bark = [0, 1, 2].map((i): Pose => ({
  head: [i === 1 ? 1 : 0, i === 1 ? -2 : 0],
  body: [0, i === 1 ? -1 : 0],
  beat: i,
  tail: i,
}))

/** The rows of a dog's sheet. */
export const DOG_ROWS: Shown<DogView>[][] = [
  allRound(resting()),
  allRound(walking(4, 3)),
  allRound(walking(7, 4, 2)),
  allRound(stooping([4, 15], [0, 12], [0, 6])),
  allRound({ side: bark, front: bark }),
  [0, 1, 2, 2, 1, 0].map((tail, i) => ['happy', { tail: tail - 1, body: [0, i % 3 === 1 ? -2 : 0], beat: i }]),
  [0, 0, 1, 1, 1, 1, 0, 0].map((breath) => ['curl', { body: [0, -breath], head: [-6, 20 + breath], shut: true }]),
]
