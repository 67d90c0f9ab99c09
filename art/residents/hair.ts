/** Hair: shapes laid from back to front, strands that part them, a shine that runs across the strands. */
import { BASE, DEEP, GLINT, LIGHT, LINE, SHADE } from './colours'
import { Layer, type Pixels } from './layer'
import { inFront } from './props'
import { covering, type Figure, type View } from './rig'
import { has, join, move, outline, strand, trail, type Lens } from './shape'

export interface HairView {
  behind?: string[] // hair that hangs behind the head and the body
  locks: string[] // hair on the head, from back to front
  strands?: string[] // dark lines between strands
  brows?: boolean // in the colour of the hair, for styles that leave the forehead free
}
export interface HairStyle extends Record<View, HairView> {
  left?: HairView // the side view of a resident who looks to the left, if the two sides of the hair differ
  shine?: number // rows by which the shine is moved down
}

/** Returns the tone of each point on a dark line between strands, and 0 beside the line. */
function parting(text: string, lens: Lens): (x: number, y: number) => number {
  const mask = strand(text, lens)
  const middle = mask.top + (mask.height - 1) / 2
  return (x, y) => (has(mask, x, y) ? (y > middle ? DEEP : SHADE) : 0)
}

/** The hair's shine: an arc of pointed strokes, brightest at the upper left. Each digit is the height of a column. */
const STROKES = [...'...1121.1233321.122321.1121.'].map(Number)
function shining(x: number, y: number): number {
  const length = STROKES[Math.floor(x) - 2] || 0
  const row = y - Math.round(20.5 + ((x - 14) / 6) ** 2)
  if (row < 0 || row >= length) return 0
  return x < 17 && length > 2 && row > 0 && row < length - 1 ? GLINT : LIGHT
}

const BROWS: Record<View, string[]> = {
  front: ['9,31! 10,30! 12,30!', '19,30! 21,30! 22,31!'],
  side: ['18,31! 19,30! 21,30!'],
  back: [],
}

export function drawHair(figure: Figure, style: HairStyle): Pixels {
  const layer = new Layer(figure.frame)
  const { view, mirrored, head, sway, lens } = figure
  const [hx, hy] = head
  const { behind = [], locks, strands = [], brows } = (mirrored && style.left) || style[view]
  const partings = strands.map((text) => parting(text, lens))
  const lay = (text: string, far: boolean) =>
    layer.lay({
      mask: trail(move(outline(text, lens), ...head), sway, 47 + hy),
      slot: 0,
      seam: 'cast',
      lit: 0,
      dim: 2,
      far,
      casts: true,
      paint(x, y, tone) {
        if (tone === LINE || tone === DEEP) return tone
        for (const parted of partings) if (parted(x - hx, y - hy)) return parted(x - hx, y - hy)
        if (tone !== BASE) return tone
        const [column, row] = lens.find(x - hx, y - hy)
        return shining(mirrored ? 31 - column : column, row - (style.shine ?? 0)) || tone
      },
    })
  behind.forEach((text) => lay(text, true))
  layer.hide(join(figure.torso, figure.neck, ...figure.arms.map((arm) => arm.mask)))
  layer.hide(figure.skull)
  for (const brow of brows ? BROWS[view] : [])
    layer.lay({ mask: move(strand(brow, lens), hx, hy + 1 - lens.grain), slot: 0, paint: () => DEEP })
  locks.forEach((text) => lay(text, false))
  if (view === 'side') layer.hide(covering(figure.arms[1]!, 1)) // long hair falls down the back, behind the arm
  inFront(figure).forEach((mask) => layer.hide(mask))
  return layer.finish()
}
