/**
 * Portraits: the head alone on 64 × 64 pixels. Hair and hats are the resident's own shapes, enlarged by a lens. The
 * face and everything drawn pixel by pixel are drawn anew. Portraits are also shown at 24 pixels, without smoothing, so
 * nothing that matters may be thinner than two pixels.
 */
import { drawAccessory, type Accessory } from './accessories'
import { BASE, DEEP, SHADE } from './colours'
import { drawHair, type HairStyle } from './hair'
import { Layer, type Pixels } from './layer'
import type { Figure } from './rig'
import { interpolate, join, outline, points, type Lens, type Point } from './shape'
import { flipped, stamp, withMirror } from './stamp'

export const PORTRAIT = 64
const ZOOM = 1.6
/** Rows of the drawing, and their rows in the portrait. The face is enlarged more than what is above the brows. */
const ROWS = points('0,0 12,13.6 30,38.8 46,64.4')

const LENS: Lens = {
  grain: 2,
  see: (x, y) => [32 + ZOOM * (x - 16), interpolate(ROWS, y)],
  find: (x, y) => [
    16 + (x - 32) / ZOOM,
    interpolate(
      ROWS.map(([row, seen]) => [seen, row]),
      y,
    ),
  ],
}

const face = outline('=16,18.6 10.6,19.4 7.2,22.6 6.4,32 6.4,38 7.8,41.6 11,44 16,44.8', LENS)
// The ears reach up under the shortest hair: through a slit between hair and ear, the page would show.
const ears = outline('=16,32 6,31.7 5,32.8 5,36.6 6,38.4 16,38', LENS)

const head: Figure = {
  frame: { width: PORTRAIT, height: PORTRAIT, grain: LENS.grain },
  lens: LENS,
  view: 'front',
  mirrored: false,
  head: [0, 0],
  chest: [0, 0],
  skull: join(face, ears),
  neck: join(),
  torso: join(),
  arms: [],
  legs: [],
  feet: [],
  eyes: 'open',
  mouth: 'smile',
  sway: 0,
  posture: 'standing',
  alone: false,
}

export const drawPortraitHair = (style: HairStyle): Pixels => drawHair(head, style)

export function drawPortraitAccessory(accessory: Accessory): Pixels {
  const { on, front = [], closeUp = [] } = accessory
  const shapes = on === 'head' ? front.filter((part) => part.shape) : []
  return drawAccessory(head, { ...accessory, on: 'head', front: [...shapes, ...closeUp] })
}

const CHEEK = ['.bbbb.', 'bbbbbb', '.bbbb.']
const SMILE = withMirror(['bb..', 'bbbb', '..bb'])

export function drawFace(): Pixels {
  const layer = new Layer(head.frame)
  layer.lay({ mask: ears, slot: 0 })
  layer.lay({ mask: face, slot: 0, lit: 0 })
  const mark = (rows: string[], at: Point, slot: number, tone: number) =>
    layer.lay({ ...stamp(rows, at), seamless: true, slot, paint: () => tone })
  mark(CHEEK, [19, 52], 1, BASE)
  mark(CHEEK, [39, 52], 1, BASE)
  mark(SMILE, [28, 54], 1, DEEP)
  mark(['aa'], [31, 51], 0, SHADE)
  return layer.finish()
}

const LASHES = ['...0000.', '.0000000', '..0.....']
const IRIS = ['055100', '055110', '111111', '121121', '222222', '233332', '234432', '.3443.']

export function drawPortraitEyes(): Pixels {
  const layer = new Layer(head.frame)
  layer.lay(stamp(LASHES, [20, 42]))
  layer.lay(stamp(LASHES.map(flipped), [36, 42]))
  for (const left of [22, 36]) layer.lay(stamp(IRIS, [left, 44]))
  return layer.finish()
}
