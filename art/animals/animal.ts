/** What all animals share: body parts coloured by a coat with marks, and faces drawn pixel by pixel. */
import { BASE, DEEP, GLINT, LIGHT, LINE, SHADE } from '../residents/colours'
import { Layer, moved, type Paint, type Piece, type Pixels } from '../residents/layer'
import { limb, type Lens, type Mask, type Point } from '../residents/shape'
import { maskOf, withMirror } from '../residents/stamp'

export type Shift = readonly [x: number, y: number]
export const plus = (a: Shift, b: Shift): Shift => [a[0] + b[0], a[1] + b[1]]

/** How far each part has moved from its place when the animal stands at rest. */
export interface Pose {
  body?: Shift
  head?: Shift // in addition to the body's
  feet?: Shift[] // far hind, far fore, near hind, near fore; from the front and behind: left and right
  tail?: number // how far its tip has swung to the side, in pixels
  shut?: boolean // the eyes
  open?: boolean // the mouth
  beat?: number // the frame within the movement: some ears and muzzles move with it
}

/** Turns an adult's shapes into a young animal's: scales them about the point `from`, which moves to `to`. */
export const lens = (scale: number, from: Point = [16, 48], to = from): Lens => ({
  grain: 1,
  see: (x, y) => [to[0] + (x - from[0]) * scale, to[1] + (y - from[1]) * scale],
  find: (x, y) => [from[0] + (x - to[0]) / scale, from[1] + (y - to[1]) / scale],
})

/** The coat's colour ramp at a pixel of a part; `along` is 0 at the root of a leg or a tail, 1 at its tip. */
export type Marks<Part extends string> = (part: Part, x: number, y: number, along: number) => number

/** What the letters of pixel art mean: a colour ramp, and its tone. Without a tone, light and shade choose it. */
export type Inks = Record<string, readonly [slot: number, tone?: number]>

export interface Species<Part extends string> {
  size: number // frames are square
  foot: number // the row below the feet
  marks: Marks<Part>
  inks: Inks
}

/** Pixels drawn by hand. "#" is coat, "+", "-" and "=" are coat in light, shade and deep shade, letters are inks. */
export interface PixelArt {
  at: Point // its upper left corner
  rows: string[]
}
export const pixelArt = (x: number, y: number, picture: string): PixelArt => ({
  at: [x, y],
  rows: picture.trim().split(/\s+/),
})
/** `half` is the left half of the picture; the right half is its mirror image. */
export function symmetric(y: number, half: string): PixelArt {
  const { rows } = pixelArt(0, y, half)
  return { at: [16 - rows[0]!.length, y], rows: withMirror(rows) }
}
const COAT: Record<string, number> = { '+': LIGHT, '-': SHADE, '=': DEEP }

export const oval = (x: number, y: number, cx: number, cy: number, rx: number, ry: number): boolean =>
  ((x + 0.5 - cx) / rx) ** 2 + ((y + 0.5 - cy) / ry) ** 2 < 1

/** Shapes are drawn round x = 16 and stand on row 47, whatever the size of the frame. */
export class Animal<Part extends string> {
  private layer: Layer
  private origin: Shift
  readonly body: Shift
  readonly head: Shift

  constructor(
    private species: Species<Part>,
    readonly pose: Pose,
    mirrored = false,
  ) {
    const { size, foot } = species
    this.layer = new Layer({ width: size, height: size, mirrored })
    this.origin = [size / 2 - 16, foot - 48]
    this.body = pose.body ?? [0, 0]
    this.head = plus(this.body, pose.head ?? [0, 0])
  }

  /** Paints a piece at its resting place and then moves it, so that the coat's marks move along. */
  private put(mask: Mask, by: Shift, paint: Paint, more: Partial<Piece>): void {
    this.layer.lay(moved({ mask, slot: 0, paint, ...more }, ...plus(this.origin, by)))
  }

  lay(part: Part, mask: Mask, by: Shift = this.body, more: Partial<Piece> = {}): void {
    this.put(mask, by, (x, y, tone) => ({ slot: this.species.marks(part, x, y, 0), tone }), more)
  }

  trunk(part: Part, mask: Mask): void {
    this.lay(part, mask, this.body, { dim: 2, seamless: true })
  }

  line(part: Part, path: Point[], radius: number, by: Shift = this.body, more: Partial<Piece> = {}): void {
    const { mask, along } = limb(path, radius)
    const paint: Paint = (x, y, tone) => ({ slot: this.species.marks(part, x, y, along(x, y) ?? 0), tone })
    this.put(mask, by, paint, { lit: 0, dim: radius > 2 ? 1 : 0, ...more })
  }

  /** Draws legs from the hips, which move with the body, to the pose's feet. `hips` is in the order of `Pose.feet`. */
  legs(part: Part, hips: Point[], radius: number): void {
    hips.forEach((hip, i) => {
      const foot = plus([hip[0], 48 - radius - 0.01], this.pose.feet?.[i] ?? [0, 0])
      // The last pixel of the path is vertical, so that the foot stands flat.
      const path = [plus(hip, this.body), plus(foot, [0, -1]), foot, foot]
      this.line(part, path, radius, [0, 0], { far: hips.length > 2 && i < 2 })
    })
  }

  /** Draws pixel art with outline and light, like any other shape. */
  draw(part: Part, { at: [left, top], rows }: PixelArt, by: Shift = this.head, more: Partial<Piece> = {}): void {
    const { marks, inks } = this.species
    const paint: Paint = (x, y, lit) => {
      const letter = rows[y - top]![x - left]!
      const [slot, tone] = inks[letter] ?? [marks(part, x, y, 0), lit === LINE ? LINE : COAT[letter]]
      return { slot, tone: tone ?? lit }
    }
    this.put(maskOf(rows, [left, top]), by, paint, more)
  }

  /** Draws eyes, noses and the like exactly as given, without outline, light or shade. */
  drawFlat(part: Part, picture: PixelArt, by: Shift = this.head): void {
    this.draw(part, picture, by, { flat: true, seamless: true })
  }

  finish(): Pixels {
    return this.layer.finish()
  }
}

/** The letters for eyes in pixel art: black, glint, iris and light iris. `slot` is the colour ramp of the eyes. */
export const eyeInks = (slot: number): Inks => ({
  k: [slot, LINE],
  o: [slot, GLINT],
  i: [slot, BASE],
  j: [slot, LIGHT],
})
