/** Accessories: shapes and stamps that follow the head, the chest or the hands, on top of everything else. */
import { DEEP, LIGHT, SHADE } from './colours'
import { Layer, type Paint, type Piece, type Pixels } from './layer'
import { inFront } from './props'
import type { Figure, View } from './rig'
import { boxOf, fill, has, join, move, outline, strand, type Lens, type Mask, type Point } from './shape'
import { slotOf, stamp } from './stamp'

export interface Part {
  shape?: [letter: string, outline: string] // a filled outline in ramp a, b, c …; "" cuts a hole
  seams?: string[] // dark lines on the shape: knitting, stitches
  folds?: string[] // darker ones
  shine?: string[] // light ones
  checks?: string // crossing lines in this ramp
  dots?: string
  pixels?: string[] // or pixels drawn by hand,
  at?: Point // with the place of their upper left corner
  behind?: boolean // behind the body
  on?: 'head' | 'chest'
}

export interface Accessory extends Partial<Record<View, Part[]>> {
  colours: string[][]
  on: 'head' | 'chest' | 'hands'
  asleep?: boolean // what people keep on in bed
  portrait?: Part[] // for a portrait's 32 rows, where tall hats have little room
}

const drawnIn = (lines: string[] = [], lens: Lens, x: number, y: number) =>
  lines.some((line) => has(strand(line, lens), x, y))

/** A part's own lines and pattern, for a resident at rest. */
function print({ seams, folds, shine, checks, dots }: Part, lens: Lens): Paint {
  return (x, y, tone) => {
    if (tone < SHADE) return tone
    if (drawnIn(folds, lens, x, y)) return DEEP
    if (drawnIn(seams, lens, x, y)) return SHADE
    if (drawnIn(shine, lens, x, y)) return LIGHT
    const [column, row] = lens.find(x, y).map(Math.floor)
    if (checks && (column! % 4 === 0 || row! % 4 === 1)) return { slot: slotOf(checks), tone }
    if (dots && (column! + 2 * Math.floor(row! / 3)) % 5 < 2 && row! % 3 < 2) return { slot: slotOf(dots), tone }
    return tone
  }
}

function pieceOf(part: Part, { lens, head, chest }: Figure, wornOn: 'head' | 'chest'): Piece {
  const [dx, dy] = (part.on ?? wornOn) === 'head' ? head : chest
  const { shape, pixels = [], at = [0, 0] } = part
  if (!shape) return stamp(pixels, [at[0] + dx, at[1] + dy], lens)
  const [letter, text] = shape
  const mask = move(outline(text, lens), dx, dy)
  if (!letter) return { mask, slot: 0, hidden: true }
  const paint = print(part, lens)
  return { mask, slot: slotOf(letter), dim: 2, casts: true, paint: (x, y, tone) => paint(x - dx, y - dy, tone) }
}

export function drawGloves({ stage, view, torso, arms }: Figure): Pixels {
  const layer = new Layer(stage)
  if (view === 'side') layer.hide(torso)
  arms.forEach((arm, place) => {
    if (arm.over === 'back' && view === 'back') return
    const mask = fill(boxOf(arm.mask), (x, y) => (arm.along(x, y) ?? 0) > 0.6)
    const further = view === 'side' && !place
    layer.lay({ mask, slot: 0, dim: place, hidden: further, paint: (_, __, tone) => (tone === DEEP ? SHADE : tone) })
  })
  return layer.finish()
}

export function drawAccessory(figure: Figure, accessory: Accessory): Pixels {
  const layer = new Layer(figure.stage)
  const { on, asleep } = accessory
  if (figure.posture === 'lying' && !asleep) return layer.finish()
  if (on === 'hands') return drawGloves(figure)
  const parts = accessory[figure.view] ?? []
  for (const part of parts) if (part.behind) layer.lay(pieceOf(part, figure, on))
  const body: Mask[] = [figure.torso, figure.neck, figure.skull, ...figure.legs.map((leg) => leg.mask)]
  if (on === 'chest') body.push(...figure.arms.map((arm) => arm.mask))
  layer.hide(join(...body))
  for (const part of parts) if (!part.behind) layer.lay(pieceOf(part, figure, on))
  inFront(figure).forEach((mask) => layer.hide(mask))
  return layer.finish()
}
