/**
 * The rig: where every part of a resident is in one frame. All layers draw from the same figure, so hair, clothes and
 * hats follow the body by themselves.
 */
import { hypot } from '../tools/maths'
import type { FrameSpec } from './layer'
import {
  PLAIN,
  HEIGHT,
  WIDTH,
  boxOf,
  fill,
  join,
  limb,
  move,
  points,
  rows,
  type Box,
  type Lens,
  type Mask,
  type Point,
  type Reach,
} from './shape'

export type View = 'side' | 'back' | 'front' // `side` faces right; to face left, it is mirrored

type Shift = readonly [forward: number, up: number]
type Grasp = readonly [forward: number, up: number, inwards?: number]

/**
 * How far each part of the body moves from standing at rest, in pixels: forward and up, and for hands also inwards.
 * The directions are the resident's own, so that one pose serves all views.
 */
export interface Pose {
  head?: Shift
  chest?: Shift
  right?: Grasp
  left?: Grasp
  rightFoot?: Shift
  leftFoot?: Shift
  knees?: Shift // from the hips to both knees; if missing, they bend when the chest sinks
  eyes?: Eyes
  mouth?: Mouth
  sway?: number // how far loose hair and skirts trail, in pixels
  prop?: Prop
  alone?: boolean // draw only the thing in the hands
  lying?: boolean
  sprawled?: boolean // on the ground with the legs stretched out, seen from the side
  fromSide?: Pose // changes for the side view, where legs have room
  fromBehind?: Pose // for the back view, where the body would hide busy hands
  fromFront?: Pose // for the front view, where reaching forward hardly shows
}
export type Eyes = 'open' | 'lowered' | 'half' | 'shut' | 'glad' | 'keen' | 'pained'
export type Mouth = 'smile' | 'straight' | 'open' | 'laugh'
export type Prop = 'phone' | 'gift' | 'book' | 'page' | 'hammer' | 'blow' | 'blade' | 'barbell'

export interface Limb {
  path: Point[]
  mask: Mask
  along: Reach
  width: number // half the width of the sleeve or trouser leg over it
  outwards: -1 | 0 | 1 // away from the body on the picture: -1 left, 1 right; 0 in the side view
}
export interface Arm extends Limb {
  hand: Mask
  hangs: boolean // idle; a busy hand is larger, and drawn in front of sleeve and hair
  over: 'back' | 'body' | 'head'
}

export interface Figure {
  frame: FrameSpec
  lens: Lens
  view: View
  mirrored: boolean
  head: Point // how far it has moved on the picture
  chest: Point
  skull: Mask
  neck: Mask
  torso: Mask
  arms: Arm[] // from the left of the picture; seen from the side, the far one first
  legs: Limb[]
  feet: Mask[]
  eyes: Eyes
  mouth: Mouth
  sway: number
  posture: 'standing' | 'seated' | 'lying'
  prop?: Prop
  alone: boolean
}

interface Build {
  skull: Mask
  neck: Mask
  torso: Mask
  feet: Mask[]
  shoulders: Point[]
  hips: Point[]
  sleeve: number // half the width of a sleeve
  leg: number // half the width of a leg
}
const front: Build = {
  skull: rows(
    19,
    '11-20 9-22 8-23 8-23 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 6-25 6-25 6-25 6-25 7-24 7-24 7-24 7-24 8-23 9-22 11-20',
  ),
  neck: rows(43, '13-18 13-18 13-18 13-18'),
  torso: rows(46, '12-19 10-21 9-22 9-22 9-22 9-22 9-22 9-22 9-22 9-22'),
  feet: [rows(61, '9-14 9-14 9-14'), rows(61, '17-22 17-22 17-22')],
  shoulders: points('9,50.5 23,50.5'),
  hips: points('12,56 20,56'),
  sleeve: 2,
  leg: 3,
}
const BUILD: Record<View, Build> = {
  front,
  back: {
    ...front,
    skull: rows(
      19,
      '11-20 9-22 8-23 8-23 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 7-24 6-25 6-25 6-25 6-25 7-24 8-23 9-22 10-21 11-20 12-19 13-18',
    ),
  },
  side: {
    skull: rows(
      19,
      '11-19 9-20 8-21 7-22 7-23 6-23 6-24 6-24 6-24 6-24 6-24 6-24 6-24 6-24 6-24 6-24 6-24 6-25 6-25 7-24 7-24 8-24 9-23 10-22 12-20',
    ),
    neck: rows(43, '12-18 12-18 12-18 12-18'),
    torso: rows(45, '12-18 11-19 10-20 9-21 9-21 9-21 9-21 9-21 9-21 9-21 10-21'),
    feet: [rows(61, '14-19 14-20 14-20'), rows(61, '12-17 12-18 12-18')],
    shoulders: points('16.5,50.5 15.5,50.5'),
    hips: points('16.5,56 14.5,56'),
    sleeve: 2.5, // broader from the side
    leg: 2.5, // slimmer from the side, to leave a gap between the legs of a stride
  },
}
/** The feet of a resident who lies on its back. */
const TOES_UP = [rows(60, '10-13 9-13 9-13'), rows(60, '18-21 18-22 18-22')]
const ON_HEELS = [
  rows(57, '18-19 17-19 16-19 16-19 16-19 16-19 16-18'),
  rows(58, '16-17 15-17 14-17 14-17 14-17 14-17'),
]
/** A foot that leaves the ground heel first. */
const ON_TOES = [rows(61, '14-18 14-19 15-20 17-20'), rows(61, '12-16 12-17 13-18 15-18')]
/** The row where the arms begin, at rest. */
export const SHOULDER = 50.5
const ARM = 2
const HAND = 2.5
export const ARM_LENGTH = 6
const ANKLE = 61

/** Where the elbow or knee of a limb is, from the limb's ends and length. It bends towards `side`. */
function joint(from: Point, to: Point, length: number, side: Point): Point {
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]]
  const distance = hypot(dx, dy) || 1
  const bulge = Math.sqrt(Math.max(0, length * length - distance * distance)) / 2
  const across: Point = [-dy / distance, dx / distance]
  const turn = across[0] * side[0] + across[1] * side[1] < 0 ? -bulge : bulge
  return [from[0] + dx / 2 + across[0] * turn, from[1] + dy / 2 + across[1] * turn]
}

/** Cloth over a limb. `loose` 1 hangs straight where the limb slants; 2 and 3 are wider than the limb. */
function clothOver(limbed: Limb, loose: number): { box: Box; along: Reach } {
  const { path, width, outwards } = limbed
  const close = limb(path, width)
  const fall = loose
    ? path.map(([x, y], i): Point => (i ? [x + outwards * (loose - 1), y] : [x + outwards, y + 1]))
    : path
  const wide = limb(fall, outwards ? width : width + Math.max(0, loose - 1) / 2)
  const along: Reach = (x, y) => {
    const own = close.along(x, y)
    const beside = wide.along(x, y)
    if (own !== undefined || beside === undefined) return own
    // Cloth beside the limb counts as equally far along as the limb in the same row, so that hems are horizontal.
    return close.along(x - outwards, y) ?? close.along(x - 2 * outwards, y) ?? beside
  }
  return { box: boxOf(join(close.mask, wide.mask)), along }
}

/** Caches, because every outfit asks for the same few cloths. */
const cloths = new WeakMap<Limb, Map<number, ReturnType<typeof clothOver>>>()
const coverings = new WeakMap<Limb, Map<string, Mask>>()

function keptFor<Key, T>(store: WeakMap<Limb, Map<Key, T>>, limbed: Limb, key: Key, make: () => T): T {
  const known = store.get(limbed) ?? new Map<Key, T>()
  const made = known.get(key) ?? make()
  store.set(limbed, known.set(key, made))
  return made
}

/** Cloth over a part of a limb: from `from` to `share` of its length. */
export const covering = (limbed: Limb, share: number, loose = 0, from = 0): Mask =>
  keptFor(coverings, limbed, `${share} ${loose} ${from}`, () => {
    const { box, along } = keptFor(cloths, limbed, loose, () => clothOver(limbed, loose))
    return fill(box, (x, y) => {
      const at = along(x, y) ?? 2
      return at >= from && at <= share
    })
  })

/** How many pixels a shoe is longer than the foot, and higher. */
const FOOTWEAR = { slim: [0, 0], plain: [1, 0], stout: [2, 1], plush: [3, 1] } as const
export type Footwear = keyof typeof FOOTWEAR

/** Draws a shoe over a foot. From the side, toes point ahead; in the other views, outwards. */
export const shoeOn = (foot: Mask, leg: Limb, footwear: Footwear = 'plain'): Mask =>
  keptFor(coverings, leg, footwear, () => {
    const [longer, higher] = FOOTWEAR[footwear]
    const ahead = leg.outwards || 1
    const upper = move(foot, ahead * Math.max(0, longer - 2), -higher)
    return join(foot, move(foot, 0, -higher), upper, move(foot, ahead * longer, 0))
  })

const plus = (a: Point, b: Point): Point => [a[0] + b[0], a[1] + b[1]]

export function figure(view: View, givenPose: Pose = {}, mirrored = false): Figure {
  const pose = {
    ...givenPose,
    ...{ side: givenPose.fromSide, back: givenPose.fromBehind, front: givenPose.fromFront }[view],
  }
  const { right = [0, 0], left = [0, 0], rightFoot = [0, 0], leftFoot = [0, 0], knees, sway = 0 } = pose
  const build = BUILD[view]
  /** Converts a shift to the picture's axes. Forward is right in `side`, a bit down in `front`, a bit up in `back`. */
  const seen = ([forward, up]: readonly [number, number, number?]): Point =>
    view === 'side' ? [forward, -up] : [0, Math.round((view === 'front' ? 0.4 : -0.4) * forward) - up]
  const chest = seen(pose.chest ?? [0, 0])
  const nod = seen(pose.head ?? [0, 0])
  const head: Point = [nod[0], Math.max(nod[1], chest[1] - 1)] // the neck stretches by one pixel at most
  // From the left of the picture. In the side view, the far arm and leg come first.
  const order = view === 'front' ? (['right', 'left'] as const) : (['left', 'right'] as const)

  const outwards = (place: number) => (view === 'side' ? 0 : place ? 1 : -1)

  const arms = order.map((side, place): Arm => {
    const grasp = side === 'right' ? right : left
    const shoulder = plus(build.shoulders[place]!, chest)
    const [dx, dy] = seen(grasp)
    const across = view === 'side' ? place : (grasp[2] ?? 0)
    const hand = plus(shoulder, [dx + (place ? 1 - across : across - 1), dy + ARM_LENGTH]) // arms hang a bit outwards
    // An arm that points towards or away from the viewer looks shorter. A hand held inwards bends the elbow instead.
    const depth = view === 'side' || across > 1 ? 0 : Math.min(ARM_LENGTH, Math.abs(grasp[0]))
    const seenLength = Math.sqrt(ARM_LENGTH ** 2 - depth ** 2)
    const elbow = joint(shoulder, hand, seenLength, view === 'side' ? [-1, 1] : [place ? 1 : -1, 1.6])
    const path = [shoulder, elbow, hand]
    const behind = view === 'side' ? place === 0 : view === 'back' && grasp[0] > 1
    const { mask, along } = limb(path, ARM)
    // The tiny shift towards the body makes `limb` round both hands symmetrically.
    const palm = plus(hand, [-0.01 * outwards(place), 0])
    const hangs = hand[1] - shoulder[1] >= 5
    const size = hangs && view !== 'side' ? ARM : HAND
    // A hand that reaches far towards the viewer looks larger.
    const fist = limb([palm, palm], view === 'front' && grasp[0] > 10 ? HAND + 1 : size).mask
    return {
      path,
      width: build.sleeve,
      outwards: outwards(place),
      mask: join(mask, fist),
      along,
      hand: fist,
      hangs,
      over: behind ? 'back' : hand[1] < 47 ? 'head' : 'body',
    }
  })
  const steps = order.map((side): Point => {
    const [forward, up] = side === 'right' ? rightFoot : leftFoot
    const [x, y] = seen([forward, view === 'side' ? up : Math.floor(up / 2)])
    return [x, Math.min(0, y)] // never below the ground line
  })
  const legs = steps.map((step, place): Limb => {
    const drop = chest[1] < 0 ? chest[1] : Math.max(0, chest[1] - 1) // breathing lowers the chest by 1 px, not the hips
    const swing = knees ? 0 : Math.trunc(step[0] / 2.5) // moves the hip with the foot, so that strides look natural
    const hip = plus(build.hips[place]!, [chest[0] + swing, drop])
    const ankle = plus([build.hips[place]![0], ANKLE], step)
    const give: Point = view === 'side' ? [4, 1] : [place ? 1 : -1, 1]
    const bend = knees ? seen(knees) : drop < 2 ? undefined : give
    const path = bend ? [hip, plus(hip, bend), ankle] : [hip, ankle]
    return { path, width: build.leg, outwards: outwards(place), ...limb(path, build.leg) }
  })
  return {
    frame: { width: WIDTH, height: HEIGHT, mirrored },
    lens: PLAIN,
    view,
    mirrored,
    head,
    chest,
    arms,
    legs,
    eyes: pose.eyes ?? 'open',
    mouth: pose.mouth ?? 'smile',
    prop: pose.prop,
    alone: pose.alone ?? false,
    posture: pose.lying ? 'lying' : knees ? 'seated' : 'standing',
    sway: view === 'side' ? -Math.abs(sway) : sway,
    skull: move(build.skull, ...head),
    neck: move(build.neck, ...chest),
    torso: move(build.torso, ...chest),
    feet: steps.map((step, place) => {
      const rolling = view === 'side' && step[0] < 0 && step[1] < 0
      const raised = pose.lying ? TOES_UP : pose.sprawled ? ON_HEELS : undefined
      return move((raised ?? (rolling ? ON_TOES : build.feet))[place]!, ...step)
    }),
  }
}
