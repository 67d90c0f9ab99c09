/** How animals move, and the order of a sheet's frames. */
import { plus, type Pose, type Shift } from './animal'

const SWAY = [0, 1, 2, 2, 1, 0]
const turns = (feet: Shift[], i: number, late: number[]): Shift[] => late.map((by) => feet[(i + by) % 6]!)

/** One foot's place in each frame of a step, from the side: on the ground it goes back, in the air it comes forward. */
const pace = (reach: number, lift: number): Shift[] => [
  [reach, 0],
  [Math.round(reach / 3), 0],
  [-Math.round(reach / 3), 0],
  [-reach, 0],
  [-Math.round(reach / 2), -lift],
  [Math.round(reach / 2), -lift],
]
/** The same from the front and behind, where only the lifting can be seen. */
const tread = (lift: number): Shift[] => [0, 0, 0, 0, -lift, -lift].map((y) => [0, y])

interface Gait {
  side: Pose[]
  front: Pose[]
  back?: Pose[]
}

/** Standing: a breath, a swinging tail, a blink. */
export const resting = (swing = 1): Gait => {
  const side = SWAY.map((tail, i): Pose => ({ tail: tail * swing, head: [0, i > 2 ? 1 : 0], shut: i === 4, beat: i }))
  return { side, front: side }
}

export function walking(reach: number, lift = 2, swing = 1): Gait {
  const step = (feet: Shift[], late: number[]) =>
    SWAY.map((tail, i): Pose => ({
      tail: tail * swing,
      body: [0, i % 3 === 0 ? 0 : -1],
      feet: turns(feet, i, late),
      beat: i,
    }))
  // Two legs that are diagonally opposite move together.
  return { side: step(pace(reach, lift), [3, 0, 0, 3]), front: step(tread(lift), [0, 3, 0, 3]) }
}

/** A gallop: stretched out in the air, gathered on the ground. */
export function running(): Gait {
  const hind: Shift[] = [
    [-5, -1],
    [-7, -4],
    [-3, -4],
    [3, -2],
    [4, 0],
    [-1, 0],
  ]
  const fore: Shift[] = [
    [5, -5],
    [8, -4],
    [4, 0],
    [-2, 0],
    [-4, -2],
    [1, -4],
  ]
  const bound = [-2, -3, -1, 0, 0, -1].map((y, i): Pose => ({ body: [0, y], tail: -SWAY[i]!, open: true, beat: i }))
  const late = (feet: Shift[], i: number) => plus(feet[i]!, [-2, 0])
  return {
    side: bound.map((pose, i) => ({ ...pose, head: [1, 2], feet: [late(hind, i), late(fore, i), hind[i]!, fore[i]!] })),
    front: bound.map((pose, i) => ({ ...pose, feet: turns(fore, i, [0, 1]).map(([, y]) => [0, y]) })),
  }
}

/** Eating: the head is down at the bowl, and moves a little. */
export function stooping(side: Shift, front: Shift, back: Shift): Gait {
  const nibble = ([x, y]: Shift) => SWAY.map((tail, i): Pose => ({ tail, head: [x, y - (i % 2)], shut: true, beat: i }))
  return { side: nibble(side), front: nibble(front), back: nibble(back) }
}

export type RanchView = 'side' | 'front' | 'back'
export type AgeGroup = 'young' | 'adult'
export type Shown<View extends string> = readonly [view: View, pose: Pose, mirrored?: boolean]

/** One row of a sheet: the animal faces right, up, left, then down. */
export const allRound = ({ side, front, back = front }: Gait): Shown<RanchView>[] => [
  ...side.map((pose) => ['side', pose] as const),
  ...back.map((pose) => ['back', pose] as const),
  ...side.map((pose) => ['side', pose, true] as const),
  ...front.map((pose) => ['front', pose] as const),
]
