/** Every animation as a list of poses, and the place of each frame on a layer's sheet. */
import {
  cityCharacterAnims,
  sheetDirections,
  isAnimGroup,
  type AnimationEntry,
  type AnimationGroup,
  type CityAnimation,
  type Direction,
} from '../../src/game/sprites/animations/city-animations'
import { sourceFramesOf } from '../../src/game/sprites/sheets/sheet-layout'
import { figure, type Figure, type Pose, type View } from './rig'

const breath: Pose[] = [
  {},
  {},
  { head: [0, -1] },
  { head: [0, -1], chest: [0, -1] },
  { head: [0, -1], chest: [0, -1], eyes: 'half' }, // a full blink would come too often
  { chest: [0, -1] },
]
/** Adds the breathing of a standing resident to another pose. */
const breathing = (pose: Pose): Pose[] =>
  breath.map(({ head = [0, 0], chest = [0, 0], eyes }) => ({
    ...pose,
    head: [pose.head?.[0] ?? 0, (pose.head?.[1] ?? 0) + head[1]],
    chest: [pose.chest?.[0] ?? 0, (pose.chest?.[1] ?? 0) + chest[1]],
    eyes: pose.eyes ?? eyes,
  }))

/** One foot's path through a stride: touch, carry, push, leave the ground, pass, reach. */
const STRIDE = [
  [5, 0],
  [2, 0],
  [-2, 0],
  [-5, 1],
  [-5, 3],
  [3, 2],
] as const
/** The path of the hand on the same side, high enough to keep the legs in view. */
const SWING = [
  [-7, 2],
  [-5, 2],
  [3, 1],
  [7, 3],
  [5, 2],
  [-3, 1],
] as const
/** Legs this short have no room to bend: a walker rises over the leg that carries, and never sinks. */
const RISE = [1, 1, 2]
const walk = STRIDE.map((foot, i): Pose => {
  const other = (i + 3) % 6
  const [ahead, up] = STRIDE[other]!
  const endOn = (step: number) => [Math.trunc(SWING[step]![0] / 3), 0] as const // more would make arms look short
  const ends: Pose = { right: endOn(i), left: endOn(other), rightFoot: [0, 2 * foot[1]], leftFoot: [0, 2 * up] }
  return {
    head: [0, RISE[i % 3]!],
    chest: [0, RISE[i % 3]!],
    // At rest, the far foot stands 2 pixels ahead. The +1 and -1 undo that, or the resident would limp.
    rightFoot: [foot[0] + 1, foot[1]],
    leftFoot: [ahead - 1, up],
    right: SWING[i],
    left: SWING[other],
    fromFront: ends,
    fromBehind: ends,
    sway: [0, 1, 1, 0, -1, -1][i],
  }
})
const both = (grasp: Pose['right']): Pose => ({ right: grasp, left: grasp })
const push = walk.map((pose): Pose => ({
  ...pose,
  ...both([10, 4]),
  head: [2, pose.head![1]],
  chest: [1, pose.chest![1]],
  fromFront: { ...pose.fromFront, ...both([6, 3, 3]) },
  fromBehind: { ...pose.fromBehind, ...both([3, 3, -1]) },
}))

/*
 * The head is wider than the shoulders, so hands work below the chin or beyond the face: anything nearer can't be told
 * from the body.
 */

/** Crouches: at `depth` 0 the resident stands, at 1 its hands touch the ground. */
const crouch = (depth: number, more: Pose = {}): Pose => ({
  head: [Math.round(2 * depth), Math.round(-5 * depth)],
  chest: [Math.round(1.4 * depth), Math.round(-3 * depth)],
  fromSide: { rightFoot: [Math.round(-3 * depth), 0], leftFoot: [Math.round(4 * depth), 0] },
  right: [Math.round(7 * depth), Math.round(-depth), Math.round(2 * depth)],
  left: [Math.round(7 * depth), Math.round(-depth), Math.round(2 * depth)],
  ...more,
})

/** Where the scene shows a ball or a bar in somebody's hands: pixels ahead of the feet and above them. */
const BALL = [
  [12, 18],
  [12, 18],
  [14, 17],
  [18, 16],
  [18, 19],
  [16, 24],
  [14, 28],
  [12, 34],
  [12, 34],
] as const
const BAR = [17, 16, 17, 19, 22, 25, 29, 32, 29, 25, 22, 19, 17, 16]
const RESTING_HAND = 7.5 // pixels above the feet

/** Returns the pose with both hands on a ball: at its near side, or below it if the ball is above the chin. */
function catching([ahead, above]: readonly [number, number], pose: Pose = {}): Pose {
  const [lean, rise] = pose.chest ?? [0, 0]
  const high = above > 24
  const [forward, up] = [ahead - (high ? 1 : 5) - lean, above - (high ? 6 : 2) - RESTING_HAND - rise]
  return {
    ...pose,
    ...both([forward, up]),
    fromFront: both([6, up, high ? -4 : 1]),
    fromBehind: both([2, high ? up : up - 4, high ? -4 : -1]), // beside the body, which would hide them
  }
}

const pickUp: Pose[] = [
  crouch(0.3),
  crouch(0.7),
  crouch(1),
  catching([18, 12], crouch(1)),
  catching([18, 12], crouch(1, { eyes: 'lowered' })),
  catching([18, 12], crouch(0.9)),
  catching([17, 13], crouch(0.7)),
  catching([16, 15], crouch(0.5)),
  catching([14, 16], crouch(0.2)),
  catching([13, 17]),
  catching([12, 18], { head: [0, -1] }),
  catching([12, 18]),
]

const offer = (forward: number, up: number, more: Pose = {}): Pose => ({
  right: [forward, up, 4],
  left: [forward, up, 4],
  prop: 'gift',
  mouth: 'laugh',
  fromFront: both([forward, up + 3, 2]),
  fromBehind: { right: [1, up + 2, -3] },
  ...more,
})
const bow: Pose = { head: [1, -1], eyes: 'glad' }
const gift: Pose[] = [
  { right: [-2, 1], left: [-2, 1] },
  offer(4, 0),
  offer(6, 1),
  offer(8, 1),
  offer(9, 2),
  offer(9, 2, bow),
  offer(9, 2, bow),
  offer(9, 2),
  offer(9, 2),
  offer(9, 1),
]

/** The bar rests on the shoulders and is pressed up behind the head. */
const lift = BAR.map((height): Pose => {
  const strain = (height - 16) / 16
  const dip = height < 18 ? -1 : 0
  const hand = [0, height - RESTING_HAND - dip, -4] as const
  return {
    head: [0, dip],
    chest: [0, dip],
    right: hand,
    left: hand,
    eyes: strain > 0.3 ? 'pained' : 'keen',
    mouth: strain > 0.7 ? 'open' : 'straight',
    prop: 'barbell',
  }
})

const jump = (height: number, lean: number): Pose => ({
  head: [lean, height],
  chest: [0, height],
  rightFoot: [-1, height],
  leftFoot: [1, height],
})
const stances = [{}, {}, crouch(0.2), crouch(0.5), crouch(0.5), crouch(0.2), {}, jump(2, -2), jump(3, -2)]
const toss: Pose[] = [
  ...BALL.map((at, i) => catching(at, stances[i])),
  { ...jump(3, -1), right: [12, 16, -3], left: [10, 14, -3], mouth: 'open' },
  { ...jump(1, 0), right: [12, 12, -3], left: [10, 10, -3], mouth: 'open' },
  { ...crouch(0.2), right: [9, 7], left: [7, 6] },
  { right: [6, 3], left: [4, 2] },
  { right: [2, 0], left: [2, 0] },
]

const strike = (right: Pose['right'], more: Pose = {}): Pose => ({
  right,
  left: [5, 2, 2],
  prop: 'hammer',
  mouth: 'straight',
  fromFront: { right: [0, right![1] - 1, right![2]], left: [0, 1] },
  fromBehind: { right: [1, right![1], -3], left: [0, 1] },
  ...more,
})
const hammer: Pose[] = [
  strike([11, 6, -2]),
  strike([12, 10, -3], { head: [-1, 0] }),
  strike([12, 12, -3], { head: [-2, 1], eyes: 'keen' }),
  strike([7, 3, 1], { head: [1, -1], chest: [1, 0], prop: 'blow', eyes: 'keen' }),
  strike([7, 2, 1], { head: [1, -2], chest: [1, -1], prop: 'blow', eyes: 'shut' }),
  strike([11, 3, -1], { head: [0, -1] }),
]

/** Fists under the chin. The client also uses these frames for washing at a basin, so the face stays calm. */
const guard: Pose = {
  right: [5, 6],
  left: [9, 7],
  leftFoot: [2, 0],
  rightFoot: [-2, 0],
  eyes: 'keen',
  mouth: 'straight',
  fromFront: { ...both([0, 6, 3]), leftFoot: [0, 0], rightFoot: [0, 0] },
  fromBehind: { ...both([1, 3, -1]), leftFoot: [0, 0], rightFoot: [0, 0] },
}
/** Stretches out a hand. `out` is 1 at the arm's full length. */
const jab = (hand: 'right' | 'left', out: number, reach = 12): Pose => ({
  ...guard,
  [hand]: [Math.round(reach * out), 6],
  head: [Math.round(2 * out), -1],
  chest: [1, 0],
  leftFoot: [4, 0],
  rightFoot: [-4, 0],
  fromFront: { ...guard.fromFront, [hand]: [Math.round(reach * out), 8, 4] },
  fromBehind: { ...guard.fromBehind, [hand]: [1, Math.round(13 * out), -2] },
})
const punch: Pose[] = [guard, jab('right', 0.8), jab('right', 1), guard, jab('left', 0.9), jab('left', 1)]

const lunge = (right: Pose['right'], lean: number): Pose => ({
  ...guard,
  right,
  left: [-4, 3],
  head: [lean, lean > 0 ? -1 : 0],
  leftFoot: [2 + lean, 0],
  rightFoot: [-2 - lean, 0],
  prop: 'blade',
  fromFront: { ...guard.fromFront, right: [0, 7 - right![0] / 2, lean], left: [0, 4, -1] },
  fromBehind: { ...guard.fromBehind, right: [1, 3 + right![0], -4] },
})
const stab: Pose[] = [
  lunge([4, 4], 0),
  lunge([0, 4], -1),
  lunge([7, 5], 1),
  lunge([9, 5], 2),
  lunge([8, 5], 2),
  lunge([6, 4], 1),
]

/** The resident is thrown back, then lies on the ground. Whoever faints stays in the last frame. */
const hurt: Pose[] = [
  { ...both([5, 5, -2]), head: [-2, 1], chest: [-1, 0], eyes: 'pained', mouth: 'open' },
  { ...both([8, 9, -3]), head: [-3, 0], chest: [-2, 0], leftFoot: [3, 2], eyes: 'pained', mouth: 'open' },
  {
    ...both([0, 1, -2]),
    head: [0, -7],
    chest: [0, -5],
    eyes: 'pained',
    mouth: 'open',
    fromSide: {
      ...both([-4, 1]),
      head: [-1, -7],
      chest: [-2, -5],
      rightFoot: [8, 0],
      leftFoot: [9, 0],
      sprawled: true,
    },
  },
]

const texting = (more: Pose = {}): Pose => ({
  right: [0, 2, 6],
  head: [0, -1],
  eyes: 'lowered',
  prop: 'phone',
  ...more,
})
const tap = (up: number): Pose => ({ left: [0, up, 3] })
const pocket: Pose[] = [
  { right: [0, 1, 1] },
  { right: [0, 0, 1], prop: 'phone' },
  { right: [0, 2, 4], prop: 'phone', eyes: 'lowered' },
]
const phone: Pose[] = [
  ...pocket,
  texting(tap(3)),
  texting(tap(5)),
  texting(tap(3)),
  texting(tap(5)),
  texting(tap(3)),
  texting({ ...tap(2), head: [0, 0], mouth: 'laugh' }),
  ...pocket.toReversed(),
]

/** Slow breaths: the head stays on its pillow, the hands rise and sink with the chest. */
const sleep = [0, 0, 1, 1, 1, 0].map((breathed): Pose => ({
  right: [0, 5, 7],
  left: [0, 4, 6],
  head: [0, -1],
  chest: [0, breathed - 1],
  eyes: 'shut',
  mouth: breathed ? 'open' : 'straight',
  lying: true,
}))

/** The seat is seven pixels above the feet. */
const sitting = (lean: number, more: Pose): Pose[] =>
  breathing({ head: [lean, 0], chest: [lean, 0], knees: [7, 1], rightFoot: [7, 0], leftFoot: [6, 0], ...more })

const reading: Pose = { ...both([3, 3, 2]), eyes: 'lowered', mouth: 'straight' }

const book = breathing({ ...reading, alone: true }).map((pose, i): Pose => ({
  ...pose,
  prop: i === 4 ? 'page' : 'book',
}))

/** Animations that share their frames, such as picking up and playing, are drawn once. */
const POSES: [CityAnimation, Pose[]][] = [
  ['idle', breath],
  ['walk', walk],
  ['sleep', sleep],
  ['sit', sitting(0, { right: [7, 5], left: [9, 6] })],
  ['sit2', sitting(-1, { head: [-2, 0], rightFoot: [9, 1], right: [3, 2], left: [7, 3] })],
  ['phone', phone],
  ['read', [...breathing(reading), ...book]],
  ['push_cart', push],
  ['pick_up', pickUp],
  ['gift', gift],
  ['lift', lift],
  ['throw', toss],
  ['renovation', hammer],
  ['punch', punch],
  ['stab', stab],
  ['hurt', hurt],
]

export interface Posed {
  source: number // the frame's number on the source sheet
  figure: Figure
}
interface Frame extends Posed {
  name: string // the animation's name, or "book" for the book that is drawn over its reader
}

export const VIEWS: Record<Direction, View> = { right: 'side', up: 'back', left: 'side', down: 'front' }
const isDirection = (word: string): word is Direction => sheetDirections.some((direction) => direction === word)

/** Equal frames share one figure, so that they are drawn once. */
const figures = new Map<string, Figure>()
function figureOf(view: View, pose: Pose, mirrored: boolean): Figure {
  const key = JSON.stringify([view, mirrored, pose])
  const known = figures.get(key) ?? figure(view, pose, mirrored)
  figures.set(key, known)
  return known
}

function framesOf(animation: CityAnimation, poses: Pose[]): Frame[] {
  const entry: AnimationEntry | AnimationGroup = cityCharacterAnims[animation]
  let used = 0 // poses used so far, if the animation has several parts instead of directions
  return Object.entries(isAnimGroup(entry) ? entry.animFrames : entry).flatMap(([key, spec]) => {
    const direction = isDirection(key) ? key : undefined
    const shown = direction ? poses : poses.slice(used, (used += spec.frames))
    if (shown.length !== spec.frames)
      throw new Error(`${animation} has ${shown.length} poses for ${spec.frames} frames`)
    return sourceFramesOf(spec).map((source, i) => ({
      name: shown[i]!.alone ? 'book' : animation,
      source,
      figure: figureOf(VIEWS[direction ?? 'down'], shown[i]!, direction === 'left'),
    }))
  })
}

export const FRAMES: Frame[] = POSES.flatMap(([animation, poses]) => framesOf(animation, poses))
