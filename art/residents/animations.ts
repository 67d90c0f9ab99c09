/** Every animation as a list of poses, and the place of each frame on a layer's sheet. */
import {
  cityCharacterAnims,
  directions,
  isAnimGroup,
  sourceFramesOf,
  type AnimationEntry,
  type AnimationGroup,
  type CityAnimation,
  type Direction,
} from '../../src/game/sprites/sheet-layout'
import { figure, type Figure, type Pose, type View } from './rig'

const breath: Pose[] = [
  {},
  {},
  { head: [0, -1] },
  { head: [0, -1], chest: [0, -1] },
  { head: [0, -1], chest: [0, -1], eyes: 'shut' },
  { chest: [0, -1] },
]
/** Lays the breath of standing over another pose. */
const breathing = (pose: Pose): Pose[] =>
  breath.map(({ head = [0, 0], chest = [0, 0], eyes }) => ({
    ...pose,
    head: [pose.head?.[0] ?? 0, (pose.head?.[1] ?? 0) + head[1]],
    chest: [pose.chest?.[0] ?? 0, (pose.chest?.[1] ?? 0) + chest[1]],
    eyes: eyes ?? pose.eyes,
  }))

/** One leg's way through a stride: touch, carry, push, leave the ground, pass, reach. */
const STRIDE = [
  [5, 0],
  [2, 0],
  [-2, 0],
  [-5, 1],
  [-2, 2],
  [3, 2],
] as const
const SWING = [-6, -3, 2, 6, 3, -2]
const swung = (step: number) => [SWING[step]!, Math.abs(SWING[step]!) >> 2] as const
const walk = STRIDE.map((foot, i): Pose => {
  const other = (i + 3) % 6
  const bob = i % 3 === 0 ? -1 : 0
  return {
    head: [0, bob],
    chest: [0, bob],
    rightFoot: foot,
    leftFoot: STRIDE[other],
    right: swung(i),
    left: swung(other),
    sway: [0, 1, 1, 0, -1, -1][i],
  }
})
const push = walk.map((pose): Pose => ({ ...pose, right: [9, 6, 2], left: [9, 6, 2], head: [1, pose.head![1]] }))

/*
 * The head is wider than the shoulders, so hands work below the chin or beyond the face: anything nearer is lost in front
 * of the body.
 */

/** Crouching: 0 stands, 1 touches the ground. The head leans forward and sinks, the arms reach down. */
const crouch = (depth: number, more: Pose = {}): Pose => ({
  head: [Math.round(2 * depth), Math.round(-6 * depth)],
  chest: [Math.round(1.4 * depth), Math.round(-4 * depth)],
  right: [Math.round(7 * depth), Math.round(-depth), Math.round(2 * depth)],
  left: [Math.round(7 * depth), Math.round(-depth), Math.round(2 * depth)],
  ...more,
})

/** Where the scene shows a ball or a bar in somebody's hands: pixels ahead of the feet and above them. */
export const BALL = [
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
export const BAR = [17, 16, 17, 19, 22, 25, 29, 32, 29, 25, 22, 19, 17, 16]
const RESTING_HAND = 7.5 // above the feet

/** Both hands on the near side of a ball, whatever the body does meanwhile. */
function catching([ahead, above]: readonly [number, number], pose: Pose = {}): Pose {
  const [lean, rise] = pose.chest ?? [0, 0]
  const hand = [ahead - 5 - lean, above - 2 - RESTING_HAND - rise, above > 24 ? -1 : 4] as const
  return { ...pose, right: hand, left: hand }
}

const pickUp: Pose[] = [
  crouch(0.3),
  crouch(0.7),
  crouch(1),
  catching([18, 12], crouch(1)),
  catching([18, 12], crouch(1, { eyes: 'half' })),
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
  fromBehind: { right: [1, up + 3, -5] },
  ...more,
})
const bow: Pose = { head: [1, -1], eyes: 'shut' }
const gift: Pose[] = [
  { right: [-2, 1], left: [-2, 1] },
  offer(4, 0),
  offer(6, 1),
  offer(8, 2),
  offer(9, 3),
  offer(9, 3, bow),
  offer(9, 3, bow),
  offer(9, 3),
  offer(9, 3),
  offer(9, 2),
]

/** The bar rests on the shoulders and is pressed up behind the head. */
const lift = BAR.map((height): Pose => {
  const strain = (height - 16) / 16
  const dip = height < 18 ? -1 : 0
  const hand = [0, height - RESTING_HAND - dip, -2] as const
  return {
    head: [0, dip],
    chest: [0, dip],
    right: hand,
    left: hand,
    eyes: strain > 0.2 && strain < 0.95 ? 'shut' : 'open',
    prop: 'barbell',
  }
})

/** A swing of the right hand; the other hand and the feet keep the balance. */
const jump = (height: number, lean: number): Pose => ({
  head: [lean, height],
  chest: [0, height],
  rightFoot: [-1, height],
  leftFoot: [1, height],
})
const stances = [{}, {}, crouch(0.2), crouch(0.5), crouch(0.5), crouch(0.2), {}, jump(2, -2), jump(3, -2)]
const toss: Pose[] = [
  ...BALL.map((at, i) => catching(at, stances[i])),
  { ...jump(3, -1), right: [10, 14], left: [8, 12] },
  { ...jump(1, 0), right: [11, 11], left: [9, 9] },
  { ...crouch(0.2), right: [9, 7], left: [7, 6] },
  { right: [6, 3], left: [4, 2] },
  { right: [2, 0], left: [2, 0] },
]

const strike = (right: Pose['right'], more: Pose = {}): Pose => ({ right, left: [6, 2, 3], prop: 'hammer', ...more })
const hammer: Pose[] = [
  strike([9, 7, -1]),
  strike([8, 10, -2]),
  strike([8, 11, -2], { head: [-1, 0] }),
  strike([10, 6], { head: [1, 0] }),
  strike([10, 1, 1], { head: [1, -1], eyes: 'shut' }),
  strike([10, 3], { head: [0, -1] }),
]

const guard: Pose = { right: [5, 4, 2], left: [7, 4, 2], fromBehind: { right: [1, 5, -1], left: [1, 5, -1] } }
const thrust = (forward: number, lean: number): Pose => ({
  right: [forward, 4, 3],
  left: [2, 4, 2],
  head: [lean, 0],
  chest: [1, 0],
  leftFoot: [4, 0],
  rightFoot: [-3, 0],
  fromBehind: { right: [1, forward + 2, -4], left: [1, 4, -1] },
})
const strikes = (reach: number): Pose[] => [
  guard,
  { ...guard, right: [-4, 4], head: [-1, 0] },
  thrust(reach - 3, 1),
  thrust(reach, 2),
  thrust(reach - 2, 1),
  guard,
]

const hurt: Pose[] = [
  { head: [-1, 0], right: [3, 3, -1], left: [3, 3, -1], eyes: 'shut' },
  { head: [-1, -1], right: [7, 6, -2], left: [7, 6, -2], eyes: 'shut', leftFoot: [3, 1] },
  { head: [-1, -2], chest: [0, -1], right: [5, 3, -1], left: [5, 3, -1], eyes: 'shut', leftFoot: [1, 0] },
]

const texting = (up: number, more: Pose = {}): Pose => ({ right: [3, up, 5], head: [0, -1], prop: 'phone', ...more })
const phone: Pose[] = [
  { right: [0, 1, 1] },
  { right: [1, 1, 2] },
  texting(3, { head: [0, 0] }),
  texting(4),
  texting(4),
  texting(4, { left: [3, 3, 4] }),
  texting(4, { left: [3, 4, 4] }),
  texting(4, { eyes: 'shut' }),
  texting(4),
  texting(3, { head: [0, 0] }),
  { right: [1, 1, 2] },
  { right: [0, 1, 1] },
]

/** The seat is seven pixels above the feet. */
const sitting = (lean: number, more: Pose): Pose[] =>
  breathing({ head: [lean, -1], chest: [lean, -1], knees: [6, 0], rightFoot: [7, 0], leftFoot: [6, 0], ...more })

const reading: Pose = { right: [3, 2, 2], left: [3, 2, 2] }

/** Animations that share their frames, such as picking up and playing, are drawn once. */
const POSES: [CityAnimation, Pose[]][] = [
  ['idle', breath],
  ['walk', walk],
  ['sleep', breathing({ eyes: 'shut', lying: true, right: [0, 3, 4], left: [0, 3, 4] })],
  ['sit', sitting(0, { right: [5, 1], left: [6, 1] })],
  ['sit2', sitting(-1, { rightFoot: [10, 1], leftFoot: [6, 0], right: [1, 1], left: [7, 2] })],
  ['phone', phone],
  ['read', [...breathing(reading), ...breathing({ ...reading, prop: 'book', alone: true })]],
  ['push_cart', push],
  ['pick_up', pickUp],
  ['gift', gift],
  ['lift', lift],
  ['throw', toss],
  ['renovation', hammer],
  ['punch', strikes(11)],
  ['stab', strikes(8).map((pose) => ({ ...pose, prop: 'blade' }))],
  ['hurt', hurt],
]

export interface Frame {
  name: string // of its animation; the book that is drawn over its reader is called "book"
  source: number // its place on the source sheet
  figure: Figure
}

const VIEWS: Record<Direction, View> = { right: 'side', up: 'back', left: 'side', down: 'front' }
const isDirection = (word: string): word is Direction => directions.some((direction) => direction === word)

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
  let used = 0 // what is seen from the front alone has a pose for every frame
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

export const FRAMES: Frame[] = []
for (const [animation, poses] of POSES) FRAMES.push(...framesOf(animation, poses))
