/** What people do on the farm: every frame's body and, in step with it, the tool in its hands. */
import { farmCharacterAnims, farmPhoneAnims, type FarmAction } from '../../src/game/sprites/farm-catalogue'
import { keysOf } from '../../src/game/sprites/keys-of'
import { directions, sourceFramesOf, type AnimationSpec, type Direction } from '../../src/game/sprites/sheet-layout'
import { FRAMES } from '../residents/animations'
import { figure, type Figure, type Pose, type View } from '../residents/rig'
import type { Point } from '../residents/shape'

/**
 * Where both hands hold a tool, in pixels ahead of the feet and above them, and how it is turned: 90 points up, 0 ahead.
 * Told once for all directions, as poses are.
 */
export type Hold = readonly [ahead: number, above: number, turn: number]
export interface Move {
  hold?: Hold
  body?: Pose
}

/** A tool on the picture. */
export interface Grip {
  at: Point
  turn: number
  flipped: boolean // it points to the left
}

export interface FarmFrame {
  source: number // its place on the sheet
  figure: Figure
}
export interface ToolFrame extends FarmFrame {
  direction: Direction
  step: number // within the movement
  grip: Grip
}

/** Seen from the front, tools swing on the left of the picture, where the right hand is; from behind on the right. */
export function gripOf(view: View, [ahead, above, turn]: Hold): Grip {
  const [x, y] = [16, 63]
  if (view === 'side') return { at: [x + ahead, y - above], turn, flipped: false }
  const aside = 0.6 * ahead + Math.max(0, turn - 30) / 8 // raised, it passes beside the head
  const flat = Math.min(turn, 76)
  if (view === 'front') return { at: [x - aside, y - above + 1], turn: turn < 0 ? 1.6 * turn : flat, flipped: true }
  return { at: [x + aside + 1, y - above - 1], turn: turn < 0 ? 0.4 * turn : flat, flipped: false }
}

/** A place on a tool: so far along it, so far towards the edge that strikes. */
export function onTool({ at: [x, y], turn, flipped }: Grip, along: number, aside = 0): Point {
  const [cos, sin] = [Math.cos((turn * Math.PI) / 180), Math.sin((turn * Math.PI) / 180)]
  return [x + (flipped ? -1 : 1) * (along * cos + aside * sin), y - along * sin + aside * cos]
}

/** Arms that reach two places on the picture, whatever the body does meanwhile. */
function reaching(view: View, [ahead, behind]: [Point, Point], body: Pose): Pose {
  const [lean, rise] = body.chest ?? [0, 0]
  const sunk = Math.round({ side: 0, front: 0.4, back: -0.4 }[view] * lean) - rise
  if (view === 'side') {
    const reach = ([x, y]: Point) => [x - 15.5 - lean, 56.5 + sunk - y] as const
    return { ...body, left: reach(ahead), right: reach(behind) }
  }
  const [onLeft, onRight] = ahead[0] < behind[0] ? [ahead, behind] : [behind, ahead]
  const [forward, shoulder] = view === 'front' ? [0, 56.5] : [2, 55.5]
  const left = [forward, shoulder + sunk - onLeft[1], onLeft[0] - 8] as const
  const right = [forward, shoulder + sunk - onRight[1], 24 - onRight[0]] as const
  return view === 'front' ? { ...body, right: left, left: right } : { ...body, left, right }
}

const moves = (holds: Hold[], bodies: Pose[] = []): Move[] => holds.map((hold, i) => ({ hold, body: bodies[i] }))

const up: Pose = { head: [-1, 1], chest: [0, 1] }
const bent: Pose = { head: [2, -2], chest: [1, -1], leftFoot: [2, 0], rightFoot: [-2, 0] }
const struck: Pose = { ...bent, head: [3, -3], eyes: 'shut' }

const dig = moves(
  [
    [9, 16, 46],
    [10, 18, 62],
    [10, 20, 78],
    [10, 20, 82],
    [11, 17, 40],
    [10, 13, -8],
    [9, 11, -32],
    [7, 11, -30],
    [8, 14, 12],
  ],
  [{}, {}, up, up, {}, bent, struck, bent, {}],
)

const chop = moves(
  [
    [9, 16, 42],
    [10, 18, 60],
    [10, 20, 76],
    [10, 21, 86],
    [10, 21, 88],
    [11, 19, 48],
    [11, 15, 4],
    [10, 14, -12],
    [10, 14, -10],
    [9, 15, 18],
  ],
  [{}, {}, up, up, up, {}, bent, struck, bent, {}],
)

const pour: Pose = { head: [1, -1], chest: [1, 0] }
const water = moves(
  [
    [7, 13, 0],
    [8, 14, 0],
    [9, 16, -6],
    [10, 17, -18],
    [10, 17, -32],
    [10, 17, -36],
    [10, 17, -34],
    [10, 17, -36],
    [10, 17, -34],
    [10, 17, -36],
    [10, 17, -32],
    [10, 17, -18],
    [9, 15, -6],
    [8, 14, 0],
  ],
  [{}, {}, {}, pour, pour, pour, pour, { ...pour, eyes: 'shut' }, pour, pour, pour, {}, {}, {}],
)

const cast = moves(
  [
    [9, 14, 46],
    [10, 16, 64],
    [10, 18, 80],
    [10, 19, 86],
    [11, 18, 60],
    [11, 16, 26],
    [11, 15, 20],
    [10, 14, 30],
    [9, 13, 40],
  ],
  [{}, {}, up, up, {}, bent, bent, {}, {}],
)
const wait = moves(
  [
    [9, 13, 40],
    [9, 13, 40],
    [9, 13, 41],
    [9, 14, 42],
    [9, 14, 42],
    [9, 13, 41],
  ],
  [{}, {}, { head: [0, -1] }, { head: [0, -1], chest: [0, -1] }, { head: [0, -1], chest: [0, -1], eyes: 'shut' }, {}],
)
const braced: Pose = { head: [-3, -1], chest: [-2, -1], leftFoot: [4, 0], rightFoot: [-1, 0] }
const pull = moves(
  [
    [8, 15, 58],
    [7, 15, 62],
  ],
  [braced, { ...braced, head: [-4, -1], eyes: 'shut' }],
)
const glad: Pose = { eyes: 'shut', head: [0, 1] }
const land = moves(
  [
    [8, 15, 62],
    [9, 17, 70],
    [10, 18, 76],
    [10, 18, 78],
    [10, 17, 72],
    [10, 16, 66],
    [10, 16, 64],
    [10, 16, 64],
    [10, 16, 64],
  ],
  [braced, braced, up, up, {}, {}, glad, glad, {}],
)

/** Down to the ground, a tug, and up again with what the hands have found. */
const stoop = (depth: number, reach: number, more: Pose = {}): Move => ({
  body: {
    head: [Math.round(3 * depth), Math.round(-6 * depth)],
    chest: [Math.round(2 * depth), Math.round(-4 * depth)],
    right: [reach, Math.round(-depth), 3],
    left: [reach - 1, Math.round(-depth), 3],
    fromBehind: { right: [2, 1, 3], left: [2, 1, 3] },
    ...more,
  },
})
const pick: Move[] = [
  stoop(0.2, 3),
  stoop(0.6, 6),
  stoop(1, 8),
  stoop(1, 9, { eyes: 'half' }),
  stoop(1, 8, { eyes: 'shut' }),
  stoop(0.9, 8),
  stoop(0.6, 7, { right: [7, 2, 4], left: [7, 2, 4] }),
  stoop(0.2, 6, { right: [7, 4, 4], left: [7, 4, 4] }),
  stoop(0, 6, { right: [6, 3, 4], left: [6, 3, 4] }),
]

/** Movements that share their frames, such as playing and harvesting, are told once. */
const MOVES: Partial<Record<FarmAction, Move[]>> = {
  farm_play: pick,
  farm_dig: dig,
  farm_watering: water,
  farm_chopping: chop,
  farm_fishing_throw: cast,
  farm_fishing_idle: wait,
  farm_fishing_pull: pull,
  farm_fishing_caught: land,
}

const VIEWS: Record<Direction, View> = { right: 'side', up: 'back', left: 'side', down: 'front' }

/** Standing, walking and telephoning are the same in the city. */
const asInTheCity = (name: string, specs: AnimationSpec[]): FarmFrame[] => {
  const city = FRAMES.filter((frame) => frame.name === name)
  return specs.flatMap(sourceFramesOf).map((source, i) => ({ source, figure: city[i]!.figure }))
}

function framesOf(action: FarmAction): (FarmFrame | ToolFrame)[] {
  const told = MOVES[action] ?? []
  return directions.flatMap((direction) => {
    const view = VIEWS[direction]
    return sourceFramesOf(farmCharacterAnims[action][direction]).map((source, step) => {
      const { hold, body = {} } = told[step]!
      const mirrored = direction === 'left'
      if (!hold) return { source, figure: figure(view, body, mirrored) }
      const grip = gripOf(view, hold)
      const hands: [Point, Point] = [onTool(grip, 2.5), onTool(grip, -2.5)]
      return { source, figure: figure(view, reaching(view, hands, body), mirrored), direction, step, grip }
    })
  })
}

/** In the order of the directions, each from its first step to its last. */
export const toolFrames = (action: FarmAction): ToolFrame[] => framesOf(action).filter((frame) => 'grip' in frame)

export const FARM_FRAMES: FarmFrame[] = [
  ...asInTheCity('idle', Object.values(farmCharacterAnims.farm_idle)),
  ...asInTheCity('walk', Object.values(farmCharacterAnims.farm_walk)),
  ...asInTheCity('phone', Object.values(farmPhoneAnims)),
  ...keysOf(MOVES).flatMap(framesOf),
]
