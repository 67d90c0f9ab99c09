/** Outfits: sleeves, legs and shoes follow the limbs; the torso carries a small grid of marks. */
import { DEEP, LIGHT, LINE, SHADE } from './colours'
import { Layer, moved, type Paint, type Piece, type Pixels } from './layer'
import { propOf } from './props'
import { SHOULDER, covering, shoeOn, type Arm, type Figure, type Footwear, type Limb, type View } from './rig'
import {
  HEIGHT,
  WIDTH,
  boxOf,
  fill,
  has,
  join,
  limb,
  move,
  outline,
  trail,
  within,
  type Mask,
  type Point,
} from './shape'
import { flipped, slotOf, stamp } from './stamp'

// Outfits name their colour ramps by letter: a is the first ramp of a colour version, b the second.
/** Cloth on a limb: `share` 1 reaches the hand or foot, `loose` 2 or 3 stands off the limb, a cuff starts at `from`. */
type Cover = [letter: string, share: number, loose?: number, from?: number]
type Cloth = [letter: string, outline: string]
type Sides<T> = Partial<Record<View | 'round', T>> // `round` serves the front and the back
type Hanging = Sides<Cloth[]>
type Thing = [at: Point, rows: string[]]

export interface Outfit {
  colours: string[][] // each version's ramps
  torso: string
  cut?: Sides<string> // an outline that adds to the torso: square shoulders, a belly, a long jacket
  stripe?: string // down the outside of sleeves and legs
  sleeves?: Cover[] // what covers the arms and the legs, from the longest to the shortest; "" shows the skin again
  legs?: Cover[]
  shoes: string // "" is barefoot
  footwear?: Footwear
  gear?: Sides<Thing[]> // stamps of what is carried on the body, under the arms
  skirt?: Hanging // hangs from the torso, under the arms
  collar?: Hanging // lies round the neck and over the arms
  tails?: Hanging // hangs behind the legs
  stripes?: string // on torso and sleeves: one letter for each row, repeated
  dots?: string // small dots in this ramp all over torso and skirt
  checks?: string // crossing lines in this ramp on torso and sleeves
  pleats?: boolean
  /**
   * Marks on torso and skirt: 12 columns from x = 10, rows from y = 46. A letter changes the ramp and keeps light and
   * shade, a capital draws a dark line in that ramp, "+" and "-" lighten and darken, "S" leaves the skin free.
   */
  marks?: Partial<Record<View, string[]>>
}

const ABOVE_SEAT = fill([7, 0, 22, 58], () => true)

/** How much of each leg a skirt covers when its wearer sits, as a share of the leg. */
const lapOf = (skirt: Mask): number => (boxOf(skirt)[3] - 54) / 8

const seenFrom = <T>(view: View, sides: Sides<T> = {}): T | undefined =>
  sides[view] ?? (view === 'side' ? undefined : sides.round)

/** Things carried on the body. Seen from behind, they are mirrored, unless `gear` has a `back` of its own. */
function gearOf({ gear }: Outfit, view: View): Piece[] {
  const turned = view === 'back' && !gear?.back
  return (seenFrom(view, gear) ?? []).map(([[x, y], rows]) =>
    turned ? stamp(rows.map(flipped), [WIDTH - x - rows[0]!.length, y]) : stamp(rows, [x, y]),
  )
}

/** A sleeve's pattern turns with the arm, in quarter turns: anything between would make its lines ragged. */
function turnedWith({ path }: Arm, pattern: Paint): Paint {
  const [sx, sy] = path[0]!
  const [hx, hy] = path.at(-1)!
  const level = Math.abs(hx - sx) > 2.5 * Math.abs(hy - sy)
  return (x, y, tone) => {
    const [across, down] = level ? [y - sy, x - sx] : [x - sx, y - sy]
    return pattern(Math.floor(16 + across), Math.floor(SHOULDER + down), tone)
  }
}

export function drawOutfit(figure: Figure, outfit: Outfit): Pixels {
  const layer = new Layer(figure.frame)
  const { view, chest, sway } = figure
  const [cx, cy] = chest
  const { sleeves = [], legs = [], skirt = {}, collar = {}, tails = {}, stripes, dots, checks } = outfit
  const seated = figure.posture === 'seated'
  const lying = figure.posture === 'lying' // without shoes and tools
  const gloved = sleeves.some(([, share]) => share >= 1)
  const cut = seenFrom(view, outfit.cut)
  const marks = outfit.marks?.[view] ?? []

  /** Paints the cloth's stripes, dots or checks. The coordinates are those of a body at rest. */
  const pattern: Paint = (x, y, tone) => {
    if (tone === LINE) return tone
    if (stripes) return { slot: slotOf(stripes[(y + 62) % stripes.length]!), tone }
    if (dots && tone > DEEP && y % 3 === 0 && (x + y) % 4 === 0) return { slot: slotOf(dots), tone }
    if (checks && tone > DEEP && (x % 4 === 0 || y % 4 === 1)) return { slot: slotOf(checks), tone }
    return tone
  }
  /** Marks go over torso and skirt alike; the pattern only on cloth with the torso's letter. */
  const printed =
    (letter: string): Paint =>
    (px, py, tone) => {
      const [x, y] = [px - cx, py - cy]
      const mark = marks[y - 46]?.[x - 10] ?? ' '
      if (mark === ' ' || (tone === LINE && mark < 'a')) return letter === outfit.torso ? pattern(x, y, tone) : tone
      if (mark === 'S') return null
      if (mark === '+') return Math.min(LIGHT, tone + 1)
      if (mark === '-') return Math.max(DEEP, tone - 1)
      return { slot: slotOf(mark), tone: mark < 'a' ? DEEP : tone }
    }
  const pleated: Paint = (x, _, tone) => (tone > DEEP && (x - cx) % 3 === 0 ? SHADE : tone)

  function striped({ path, outwards }: Limb, paint: Paint = (_, __, tone) => tone): Paint {
    const { stripe } = outfit
    if (!stripe) return paint
    const line = limb(path, 0.5)
    return (x, y, tone) => (has(line.mask, x - outwards, y) ? { slot: slotOf(stripe), tone } : paint(x, y, tone))
  }

  const wear = (letter: string, mask: Mask, more: Partial<Piece> = {}) =>
    letter ? layer.lay({ mask, slot: slotOf(letter), ...more }) : layer.hide(mask)
  const far = (place: number) => view === 'side' && place === 0
  const arms = (when: Arm['over']) =>
    figure.arms.forEach((arm, place) => {
      if (arm.over !== when) return
      layer.hide(arm.mask)
      for (const [letter, share, loose, from] of sleeves) {
        const paint = letter === outfit.torso && share > 0.2 ? striped(arm, turnedWith(arm, pattern)) : undefined
        wear(letter, covering(arm, share, loose, from), { paint, lit: 1 - place, dim: place, far: far(place) })
      }
      // Only a sleeve that reaches the end of the arm covers the hand, like a glove.
      if (!gloved) layer.hide(arm.hangs ? within(arm.hand, move(arm.hand, 0, 1)) : arm.hand)
    })
  const hang = (cloth: Hanging, paint: (letter: string) => Paint | undefined = () => undefined, dy = cy) => {
    for (const [letter, text] of seenFrom(view, cloth) ?? []) {
      const mask = trail(move(outline(text), cx, dy), sway, 55)
      wear(letter, seated && cloth !== collar ? within(mask, ABOVE_SEAT) : mask, {
        dim: 2,
        seam: 'cast',
        casts: true,
        paint: paint(letter),
      })
    }
  }

  const hem = Math.min(cy, 1) // the hem never sinks into the ground
  hang(tails, undefined, hem)
  arms('back')
  figure.legs.forEach((leg, place) => {
    layer.hide(leg.mask)
    for (const [letter, share, loose, from] of legs)
      wear(letter, covering(leg, share, loose, from), { lit: 0, far: far(place), paint: striped(leg) })
    if (seated)
      for (const [letter, text] of skirt.side ?? [])
        wear(letter, covering(leg, lapOf(outline(text)), 1), { far: far(place) })
    const foot = figure.feet[place]!
    if (lying || !outfit.shoes) layer.hide(foot)
    else wear(outfit.shoes, shoeOn(foot, leg, outfit.footwear), { far: far(place) })
  })
  layer.hide(figure.neck)
  wear(outfit.torso, cut ? join(figure.torso, move(outline(cut), cx, cy)) : figure.torso, {
    paint: printed(outfit.torso),
    dim: 2,
  })
  hang(skirt, outfit.pleats ? () => pleated : printed, hem)
  for (const thing of lying ? [] : gearOf(outfit, view)) {
    const room = HEIGHT - 1 - boxOf(thing.mask)[3]
    layer.lay({ ...moved(thing, cx, Math.min(cy, room)), seamless: true })
  }
  arms('body')
  hang(collar)
  layer.hide(figure.skull)
  arms('head')
  const prop = propOf(figure)
  if (prop && !prop.behind) layer.hide(prop.mask)
  return layer.finish()
}
