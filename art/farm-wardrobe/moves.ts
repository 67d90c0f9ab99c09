/** The frames of people at farm work: the body's pose and the position of the tool in its hands. */
import { keysOf } from '../../src/app/labels/keys-of'
import { sheetDirections, type AnimationSpec, type Direction } from '../../src/game/sprites/animations/city-animations'
import { farmCharacterAnims, farmPhoneAnims, type FarmAction } from '../../src/game/sprites/farm/farm-catalogue'
import { sourceFramesOf } from '../../src/game/sprites/sheets/sheet-layout'
import { FRAMES, VIEWS, type Posed } from '../residents/animations'
import { ARM_LENGTH, SHOULDER, figure, type Pose, type View } from '../residents/rig'
import { interpolate, points, type Point } from '../residents/shape'
import { cos, sin } from '../tools/maths'

/**
 * Where a tool is held, in pixels ahead of the feet and above them, and its angle in degrees: 90 points up, 0 ahead.
 * All values are for the side view. `gripOf` converts them for the other views.
 */
type Hold = readonly [ahead: number, above: number, turn: number]
interface Move {
  body?: Pose
  hold?: Hold
  handling?: Handling
}

/**
 * Seen from the front, a raised tool leans over the shoulder and a lowered one points at the viewer. `front` maps the
 * tool's turn as seen from the side to its turn in the picture.
 */
interface Handling {
  front: Point[]
  oneHand?: boolean
}
const SWUNG: Handling = { front: points('-30,-90 22,-90 38,58 90,84') }
const POURED: Handling = { front: points('-40,-90 0,-90'), oneHand: true }
const CAST: Handling = { front: points('20,-74 42,-68 58,-50 63,62 90,84') }

/** How many pixels shorter a shaft looks from behind and from the front, for each turn of the tool. */
const SHORTER = { back: points('-14,10 12,7 45,2 80,0 95,0'), front: points('-14,3 20,9 38,0 95,0') }
const SHAFT = 12 // the stretch that looks shorter: the head of a tool keeps its size

/** Where a tool is in the picture, and how it lies there. */
export interface Grip {
  at: Point
  turn: number
  flipped: boolean // it points to the left
  pitch: number // its turn as seen from the side
  shorter: number
}

export interface ToolFrame extends Posed {
  direction: Direction
  step: number // within the movement
  grip: Grip
}

/**
 * Seen from the front, tools are on the left of the picture, where the right hand is. From behind they point straight
 * ahead, past the right ear: in the middle the head would hide them.
 */
function gripOf(view: View, [ahead, above, pitch]: Hold, { front, oneHand }: Handling): Grip {
  const [x, y] = [16, 63 - above]
  if (view === 'side') return { at: [x + ahead, y], turn: pitch, flipped: false, pitch, shorter: 0 }
  const shorter = interpolate(SHORTER[view], pitch)
  if (view === 'back') return { at: [x + 12.5, y + (oneHand ? 3 : 0)], turn: 90, flipped: false, pitch, shorter }
  // A raised tool passes beside the head; a lowered one comes to the middle.
  const turn = interpolate(front, pitch)
  const aside = oneHand ? 4 : interpolate(points('-90,0 0,4 50,7 90,11'), turn)
  return { at: [x - aside, y + (turn < -55 ? 4 : 1)], turn, flipped: true, pitch, shorter }
}

/** A point on a tool: `along` its shaft, and `aside` towards the edge that strikes. */
export function onTool({ at: [x, y], turn, flipped, shorter }: Grip, along: number, aside = 0): Point {
  const [across, upwards] = [cos((turn * Math.PI) / 180), sin((turn * Math.PI) / 180)]
  const seen = along - shorter * Math.min(1, Math.max(0, along / SHAFT))
  return [x + (flipped ? -1 : 1) * (seen * across + aside * upwards), y - seen * upwards + aside * across]
}

/** Returns `body` with its hands on the tool. If the tool is too far across the body, the left hand lets go. */
function reaching(view: View, grip: Grip, body: Pose, { oneHand }: Handling): Pose {
  const [dx, dy] = figure(view, body).chest
  const reach = ([x, y]: Point, hand: 'right' | 'left'): Pose['right'] => {
    const up = SHOULDER + ARM_LENGTH + dy - y
    if (view === 'side') return [x - 15.5 - dx, up]
    return [0, up, (view === 'front') === (hand === 'right') ? x - 8 : 24 - x]
  }
  const lower = onTool(grip, view === 'side' ? 2 : -3)
  const right = reach(oneHand ? grip.at : onTool(grip, view === 'side' ? -2 : 1), 'right')
  if (oneHand) return { ...body, right }
  if (view === 'back') return { ...body, right, left: [2, 4, 4] }
  return { ...body, right, left: view === 'front' && lower[0] < 10 ? [0, 4, 8] : reach(lower, 'left') }
}

const moves = (handling: Handling, holds: string, bodies: Pose[]): Move[] =>
  holds.split(' ').map((hold, i) => {
    const [ahead = 0, above = 0, turn = 0] = hold.split(',').map(Number)
    return { hold: [ahead, above, turn], handling, body: bodies[i] }
  })

const stance: Pose = { leftFoot: [2, 0], rightFoot: [-2, 0], fromBehind: { leftFoot: [0, 0] } }
const up: Pose = { ...stance, head: [-2, 1], chest: [-1, 1], eyes: 'keen', mouth: 'straight' }
const bent: Pose = { ...stance, head: [2, -2], chest: [1, -1], eyes: 'lowered', mouth: 'straight' }
const struck: Pose = { ...bent, head: [3, -3], chest: [1, -2], eyes: 'pained', mouth: 'open' }

const dig = moves(SWUNG, '9,13,40 11,15,62 12,17,80 12,18,88 12,15,44 11,12,-4 10,10,-14 7,10,-14 8,11,12', [
  stance,
  stance,
  up,
  up,
  stance,
  bent,
  struck,
  bent,
  stance,
])

const chop = moves(SWUNG, '9,13,42 11,15,60 12,17,78 12,18,88 12,19,92 12,16,50 11,13,8 10,12,-8 10,12,-6 9,12,20', [
  stance,
  stance,
  up,
  up,
  up,
  stance,
  bent,
  struck,
  bent,
  stance,
])

const pour: Pose = { head: [1, -1], chest: [1, 0], eyes: 'lowered' }
const water = moves(
  POURED,
  '7,11,0 9,13,0 10,15,-6 11,16,-18 11,17,-32 11,17,-38 12,17,-36 12,17,-38 11,17,-36 11,17,-38 11,17,-32 11,16,-18 10,14,-6 8,12,0',
  [{}, {}, {}, ...Array.from({ length: 9 }, () => pour), {}, {}],
)

const cast = moves(CAST, '9,12,42 11,15,66 12,17,84 12,18,94 12,16,63 12,14,26 11,13,20 10,12,30 9,12,40', [
  {},
  stance,
  up,
  up,
  stance,
  bent,
  bent,
  {},
  {},
])
const sunk: Pose = { head: [0, -1], chest: [0, -1] }
const wait = moves(CAST, '9,12,40 9,12,40 9,12,40 9,11,38 9,11,38 9,11,39', [
  {},
  {},
  { head: [0, -1] },
  sunk,
  { ...sunk, eyes: 'half' },
  { chest: [0, -1] },
])
const braced: Pose = { ...stance, head: [-3, -1], chest: [-2, -1], leftFoot: [4, 0], eyes: 'keen', mouth: 'straight' }
const pull = moves(CAST, '8,13,52 7,14,57', [braced, { ...braced, head: [-4, -1], eyes: 'pained', mouth: 'open' }])
const glad: Pose = { eyes: 'glad', mouth: 'laugh' }
const land = moves(CAST, '8,14,57 10,16,68 11,17,76 11,17,78 11,16,72 10,15,66 10,14,64 10,14,64 10,14,64', [
  braced,
  braced,
  up,
  up,
  { mouth: 'open' },
  glad,
  { ...glad, head: [0, 1] },
  glad,
  glad,
])

/** Bends down to the ground: `depth` is 0 for standing, 1 for the lowest point. */
const stoop = (depth: number, reach: number, more: Pose = {}): Move => ({
  body: {
    head: [Math.round(3 * depth), Math.round(-5 * depth)],
    chest: [Math.round(2 * depth), Math.round(-3 * depth)],
    fromSide: { rightFoot: [Math.round(-3 * depth), 0], leftFoot: [Math.round(4 * depth), 0] },
    right: [reach, Math.round(-depth), 3],
    left: [reach - 1, Math.round(-depth), 3],
    fromBehind: { right: [2, 2, reach > 8 ? -2 : -1], left: [2, 2, reach === 8 ? -2 : -1] },
    ...more,
  },
})
const pick: Move[] = [
  stoop(0.2, 3),
  stoop(0.6, 6),
  stoop(1, 8),
  stoop(1, 9, { eyes: 'lowered' }),
  stoop(1, 8, { eyes: 'pained', mouth: 'straight' }),
  stoop(0.9, 8),
  stoop(0.6, 7, { right: [7, 2, 4], left: [7, 2, 4] }),
  stoop(0.2, 6, { right: [7, 4, 4], left: [7, 4, 4] }),
  stoop(0, 6, { right: [6, 3, 4], left: [6, 3, 4] }),
]

/** Movements that share their frames, such as playing and harvesting, are listed once. */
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

/** Standing, walking and telephoning look the same as in the city. */
const asInTheCity = (name: string, specs: AnimationSpec[]): Posed[] => {
  const city = FRAMES.filter((frame) => frame.name === name)
  return specs.flatMap(sourceFramesOf).map((source, i) => ({ source, figure: city[i]!.figure }))
}

function framesOf(action: FarmAction): (Posed | ToolFrame)[] {
  const told = MOVES[action] ?? []
  return sheetDirections.flatMap((direction) => {
    const view = VIEWS[direction]
    return sourceFramesOf(farmCharacterAnims[action][direction]).map((source, step) => {
      const { hold, handling, body = {} } = told[step]!
      const mirrored = direction === 'left'
      if (!hold || !handling) return { source, figure: figure(view, body, mirrored) }
      const grip = gripOf(view, hold, handling)
      return { source, figure: figure(view, reaching(view, grip, body, handling), mirrored), direction, step, grip }
    })
  })
}

/** The frames that show a tool: by direction, then by step. */
export const toolFrames = (action: FarmAction): ToolFrame[] => framesOf(action).filter((frame) => 'grip' in frame)

export const FARM_FRAMES: Posed[] = [
  ...asInTheCity('idle', Object.values(farmCharacterAnims.farm_idle)),
  ...asInTheCity('walk', Object.values(farmCharacterAnims.farm_walk)),
  ...asInTheCity('phone', Object.values(farmPhoneAnims)),
  ...keysOf(MOVES).flatMap(framesOf),
]
