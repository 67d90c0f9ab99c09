/** Accessories: shapes and stamps that follow the head, the chest or the hands, on top of everything else. */
import { DEEP, LIGHT, SHADE } from './colours'
import { Layer, type Paint, type Piece, type Pixels } from './layer'
import { inFront, propOf } from './props'
import type { Figure, View } from './rig'
import { has, join, move, outline, strand, type Lens, type Mask, type Point } from './shape'
import { slotOf, stamp } from './stamp'

export interface Part {
  shape?: [letter: string, outline: string] // a filled outline in ramp a, b, c …; "" cuts a hole
  seams?: string[] // dark lines on the shape: knitting, stitches
  folds?: string[] // darker lines
  shine?: string[] // light lines
  tweed?: boolean // woven in checks
  pixels?: string[] // drawn by hand, in place of a shape
  at?: Point // upper left corner of `pixels`
  behind?: boolean // behind the body
  on?: 'head' | 'chest'
}

export interface Accessory extends Partial<Record<View, Part[]>> {
  colours: string[][]
  on: 'head' | 'chest' | 'hands'
  asleep?: boolean // stays on in bed
  closeUp?: Part[] // portraits show this instead of the `pixels` in `front`
}

const drawnIn = (lines: string[] = [], lens: Lens, x: number, y: number) =>
  lines.some((line) => has(strand(line, lens), x, y))

/** Paints a part's lines and pattern. `x` and `y` are where the pixel was before the head or chest moved. */
function print({ seams, folds, shine, tweed }: Part, lens: Lens): Paint {
  return (x, y, tone) => {
    if (tone < SHADE) return tone
    if (drawnIn(folds, lens, x, y)) return DEEP
    if (drawnIn(seams, lens, x, y)) return SHADE
    if (drawnIn(shine, lens, x, y)) return LIGHT
    if (!tweed) return tone
    const threads = [x + 1, y].filter((at) => at % (4 * lens.grain) < 2 * lens.grain).length
    return threads === 1 ? tone : Math.min(LIGHT, threads ? tone - 1 : tone + 1)
  }
}

function pieceOf(part: Part, { lens, head, chest }: Figure, wornOn: 'head' | 'chest'): Piece {
  const [dx, dy] = (part.on ?? wornOn) === 'head' ? head : chest
  const { shape, pixels = [], at = [0, 0] } = part
  if (!shape) return stamp(pixels, [at[0] + dx, at[1] + dy])
  const [letter, text] = shape
  const mask = move(outline(text, lens), dx, dy)
  if (!letter) return { mask, slot: 0, hidden: true }
  const paint = print(part, lens)
  return { mask, slot: slotOf(letter), dim: 2, casts: true, paint: (x, y, tone) => paint(x - dx, y - dy, tone) }
}

/** Draws gloves on the hands, except where the body or the held thing is in front of them. */
export function drawGloves(figure: Figure): Pixels {
  const layer = new Layer(figure.frame)
  const hands = (behind: boolean) => {
    for (const { hand, over, mask, hangs, outwards } of figure.arms) {
      if ((over === 'back') !== behind) continue
      layer.hide(mask)
      // A hanging hand is so small that nobody would see its glove without a cuff.
      const glove = hangs ? join(hand, move(hand, 0, -1), move(hand, outwards, 0), move(hand, outwards, -1)) : hand
      layer.lay({ mask: glove, slot: 0, lit: 0, dim: 0 })
    }
  }
  hands(true)
  layer.hide(join(figure.torso, figure.neck, figure.skull, ...figure.legs.map((leg) => leg.mask)))
  hands(false)
  const prop = propOf(figure)
  if (prop && !prop.behind) layer.hide(prop.mask)
  return layer.finish()
}

export function drawAccessory(figure: Figure, accessory: Accessory): Pixels {
  const layer = new Layer(figure.frame)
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
