/** What all animals share: parts in a coat with marks, the way they move, and the order of a sheet's frames. */
import { Layer, type Paint, type Piece, type Pixels } from '../residents/layer'
import { limb, move, type Lens, type Mask, type Point, type Reach } from '../residents/shape'
import { stamp } from '../residents/stamp'

export type Shift = readonly [x: number, y: number]
export const plus = (a: Shift, b: Shift): Shift => [a[0] + b[0], a[1] + b[1]]

/** Moves everything from where it is when the animal stands at rest. */
export interface Pose {
  body?: Shift
  head?: Shift // on top of the body's
  feet?: Shift[] // far hind, far fore, near hind, near fore; from the front and behind: left and right
  tail?: number // where its tip swings, in pixels
  shut?: boolean // the eyes
  open?: boolean // the mouth
  beat?: number // whatever else moves: a wing, a tongue, an ear
}

/** The young are the old seen through a lens: smaller from one point, which itself may have moved. */
export const lens = (scale: number, from: Point = [16, 48], to = from): Lens => ({
  grain: 1,
  see: (x, y) => [to[0] + (x - from[0]) * scale, to[1] + (y - from[1]) * scale],
  find: (x, y) => [from[0] + (x - to[0]) / scale, from[1] + (y - to[1]) / scale],
})

/** Which ramp of its coat a spot of a part has; `along` runs from the root of a leg or a tail to its tip. */
export type Marks<Part extends string> = (part: Part, x: number, y: number, along: number) => number

export interface Frame {
  size: number // frames are square
  foot: number // the row below the feet
  mirrored?: boolean
}

/** Shapes are drawn round x = 16 and stand on row 47, whatever the size of the frame. */
export class Animal<Part extends string> {
  private layer: Layer
  private origin: Shift
  readonly body: Shift
  readonly head: Shift

  constructor(
    { size, foot, mirrored }: Frame,
    private pose: Pose,
    private marks: Marks<Part>,
  ) {
    this.layer = new Layer({ width: size, height: size, mirrored })
    this.origin = [size / 2 - 16, foot - 48]
    this.body = pose.body ?? [0, 0]
    this.head = plus(this.body, pose.head ?? [0, 0])
  }

  private wearing(part: Part, by: Shift, along?: Reach): Paint {
    const [dx, dy] = plus(this.origin, by)
    return (px, py, tone) => {
      const [x, y] = [px - dx, py - dy]
      return { slot: this.marks(part, x, y, along?.(x, y) ?? 0), tone }
    }
  }

  lay(part: Part, mask: Mask, by: Shift = [0, 0], more: Partial<Piece> = {}): void {
    this.layer.lay({ mask: move(mask, ...plus(this.origin, by)), slot: 0, paint: this.wearing(part, by), ...more })
  }

  line(part: Part, path: Point[], radius: number, more: Partial<Piece> = {}): void {
    const { mask, along } = limb(path, radius)
    const paint = this.wearing(part, [0, 0], along)
    this.layer.lay({ mask: move(mask, ...this.origin), slot: 0, lit: 0, paint, ...more })
  }

  /** A leg from a hip that moves with the body to the foot's own place. */
  leg(part: Part, hip: Point, foot: Point, which: number, radius: number, toe = 0, more: Partial<Piece> = {}): void {
    const [x, y] = plus(foot, this.pose.feet?.[which] ?? [0, 0])
    const path: Point[] = [
      [hip[0] + this.body[0], hip[1] + this.body[1]],
      [x, y],
      [x + toe, y],
    ]
    this.line(part, path, radius, more)
  }

  /** Pixels drawn by hand: digits are tones of one ramp, letters count ramps from it. */
  print(picture: string[], [x, y]: Point, slot: number, by: Shift = this.head): void {
    const [dx, dy] = plus(this.origin, by)
    const piece = stamp(picture, [x + dx, y + dy])
    const paint: Paint = (px, py, tone) => {
      const ink = piece.paint!(px, py, tone)
      return ink === null || typeof ink === 'number' ? ink : { ...ink, slot: ink.slot + slot }
    }
    this.layer.lay({ ...piece, paint, slot, printed: true })
  }

  finish(): Pixels {
    return this.layer.finish()
  }
}

// ---- how they move ------------------------------------------------------------------------------------------

const SWAY = [0, 1, 2, 2, 1, 0]
const turns = (feet: Shift[], i: number, late: number[]): Shift[] => late.map((by) => feet[(i + by) % 6]!)

/** On the ground a foot goes back, in the air it comes forward; hind feet set the pace. */
const pace = (reach: number, lift: number): Shift[] => [
  [reach, 0],
  [Math.round(reach / 3), 0],
  [-Math.round(reach / 3), 0],
  [-reach, 0],
  [-Math.round(reach / 2), -lift],
  [Math.round(reach / 2), -lift],
]
/** From the front and behind only the lifting shows. */
const tread = (lift: number): Shift[] => [0, 0, 0, 0, -lift, -lift].map((y) => [0, y])

export interface Gait {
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
  return { side: step(pace(reach, lift), [3, 5, 0, 2]), front: step(tread(lift), [0, 3, 0, 3]) }
}

/** The head goes down to the bowl and stays busy there. */
export function stooping(side: Shift, front: Shift, back: Shift): Gait {
  const nibble = ([x, y]: Shift) =>
    SWAY.map((tail, i): Pose => ({ tail, head: [x, y - (i % 2)], shut: i > 3, beat: i }))
  return { side: nibble(side), front: nibble(front), back: nibble(back) }
}

export type RanchView = 'side' | 'front' | 'back'
export type Stage = 'young' | 'adult'
export type Shown<View extends string> = readonly [view: View, pose: Pose, mirrored?: boolean]

/** One row of a sheet: right, up, left, down. */
export const allRound = ({ side, front, back = front }: Gait): Shown<RanchView>[] => [
  ...side.map((pose) => ['side', pose] as const),
  ...back.map((pose) => ['back', pose] as const),
  ...side.map((pose) => ['side', pose, true] as const),
  ...front.map((pose) => ['front', pose] as const),
]
