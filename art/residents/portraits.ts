/**
 * Portraits: the head alone on 64 × 64 pixels. Hair and hats are the resident's own, seen through a lens that doubles the
 * face and presses the crown together, so that tall hats fit. They are also shown at 24 pixels, without smoothing:
 * nothing that matters may be thinner than two.
 */
import { drawAccessory, type Accessory } from './accessories'
import { BASE, DEEP, SHADE } from './colours'
import { drawHair, type HairStyle } from './hair'
import { Layer, type Pixels } from './layer'
import type { Figure } from './rig'
import { join, outline, type Lens, type Point } from './shape'
import { stamp } from './stamp'

export const PORTRAIT = 64
const BROW = 22 // above this row of the drawing the picture narrows
const CROWN = 17 // pixels that are left for it
const TALLEST = 4
const PRESS = 2.3

const LENS: Lens = {
  grain: 2,
  see: (x, y) => [
    2 * x,
    y >= BROW ? CROWN + 2 * (y - BROW) : CROWN * Math.max(0, (y - TALLEST) / (BROW - TALLEST)) ** PRESS,
  ],
  find: (x, y) => [
    x / 2,
    y >= CROWN ? BROW + (y - CROWN) / 2 : TALLEST + (BROW - TALLEST) * Math.max(0, y / CROWN) ** (1 / PRESS),
  ],
}

const face = outline('=16,18.6 10.6,19.4 7.4,22.6 6.8,32 6.8,37.6 8,41 10.8,43.4 16,44', LENS)
const ears = outline('=16,33 6.6,32.6 5,33.6 4.8,36 6.4,38 16,38', LENS)
const neck = outline('=16,41 12.6,41 12.6,48 16,48', LENS)

const head: Figure = {
  stage: { width: PORTRAIT, height: PORTRAIT, grain: LENS.grain },
  lens: LENS,
  view: 'front',
  mirrored: false,
  head: [0, 0],
  chest: [0, 0],
  skull: join(face, ears),
  neck,
  torso: neck,
  arms: [],
  legs: [],
  feet: [],
  eyes: 'open',
  sway: 0,
  posture: 'standing',
  alone: false,
}

export const drawPortraitHair = (style: HairStyle): Pixels => drawHair(head, style)

const TWICE: Lens = { grain: 2, see: (x, y) => [2 * x, 2 * y], find: (x, y) => [x / 2, y / 2] }

export function drawPortraitAccessory(accessory: Accessory): Pixels {
  const { portrait } = accessory
  return portrait
    ? drawAccessory({ ...head, lens: TWICE }, { ...accessory, on: 'head', front: portrait })
    : drawAccessory(head, accessory)
}

const CHEEK = ['.bbbbb.', 'bbbbbbb', '.bbbbb.']
const SMILE = ['BB......BB', 'BBB....BBB', '.BBBBBBBB.', '..BBBBBB..']

export function drawFace(): Pixels {
  const layer = new Layer(head.stage)
  layer.lay({ mask: neck, slot: 0, paint: (_, __, tone) => Math.min(tone, SHADE) })
  layer.lay({ mask: ears, slot: 0, dim: 0 })
  layer.lay({ mask: face, slot: 0, lit: 0 })
  const print = (rows: string[], at: Point, slot: number, tone: number) =>
    layer.lay({ ...stamp(rows, at), printed: true, slot, paint: () => tone })
  print(CHEEK, [15, 51], 1, BASE)
  print(CHEEK, [42, 51], 1, BASE)
  print(SMILE, [27, 53], 1, DEEP)
  print(['aa', 'aa'], [31, 49], 0, SHADE)
  return layer.finish()
}

const EYE = [
  '.00000.',
  '0000000',
  '0055000',
  '0055200',
  '0055220',
  '1222221',
  '1222221',
  '1322231',
  '1333331',
  '2334332',
  '2344432',
  '.34443.',
]

export function drawPortraitEyes(): Pixels {
  const layer = new Layer(head.stage)
  layer.lay(stamp(EYE, [19, 39]))
  layer.lay(stamp(EYE, [38, 39]))
  return layer.finish()
}
