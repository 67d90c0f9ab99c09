/** A resident's layers from back to front, each with its drawing and its colours. */
import { appearanceCatalog } from '../../src/game/sprites/looks/appearance-catalogue'
import { hairstyleDescriptions } from '../../src/game/sprites/looks/hairstyle-names'
import { drawAccessory, type Accessory } from './accessories'
import { drawBody } from './body'
import { blush, clothRamp, eyeRamp, hairRamp, inks, skinRamp } from './colours'
import { drawEyes } from './eyes'
import { drawHair, type HairStyle } from './hair'
import type { Pixels } from './layer'
import { drawOutfit, type Outfit } from './outfits'
import { PROP_RAMPS } from './props'
import type { Figure } from './rig'
import { ACCESSORIES } from './styles/accessories/all'
import { HAIR_STYLES } from './styles/hair/all'
import { OUTFIT_ORDER, OUTFITS } from './styles/outfits/all'

/**
 * `draw` returns palette indexes rather than colours, and `colours` is the palette they point
 * into, so the two must be changed together.
 */
interface Art {
  draw: (figure: Figure) => Pixels
  colours: string[]
}

/** A resident's appearance. Styles are given by name, and their colours by number, from 1. */
export interface Look {
  skin: number
  eyes: number
  hair: [style: string, colour: number]
  outfit: [style: string, colour: number]
  accessory?: [style: string, colour: number]
}

/**
 * The record's type promises a drawing for any string, so the check at run time is what turns an
 * unknown name into an error.
 */
export function found<T>(styles: Record<string, T>, name: string): T {
  const style = styles[name]
  if (!style) throw new Error(`There is no drawing of "${name}"`)
  return style
}

/**
 * Numbers count from 1. One outside the list becomes a name such as "hair style 99", so that the
 * error from `found` shows the number.
 */
export const hairStyle = (style: number): HairStyle =>
  found(HAIR_STYLES, hairstyleDescriptions[style - 1]?.name.en ?? `hair style ${style}`)
export const outfitStyle = (style: number): Outfit => found(OUTFITS, OUTFIT_ORDER[style - 1] ?? `outfit ${style}`)
export const accessoryStyle = (style: number): Accessory =>
  found(ACCESSORIES, appearanceCatalog.accessories[style - 1]?.name ?? `accessory ${style}`)

/**
 * The order is fixed by the drawings: slot 0 is skin, 1 the cheeks, and the props follow from 2 in
 * the order of `PROP_RAMPS`.
 */
export const bodyColours = (skin: number): string[] =>
  inks([skinRamp(skin), blush(skinRamp(skin)), ...PROP_RAMPS.map(clothRamp)])
export const eyeColours = (eyes: number): string[] => inks([eyeRamp(eyes)])
export const hairColours = (style: number, colour: number): string[] =>
  inks([hairRamp(colour, hairstyleDescriptions[style - 1]?.group.en === 'Vivid')])
/**
 * A colour number without an entry arrives as undefined and gives a palette of no ramps instead of
 * an error here.
 */
export const clothColours = (names: string[] = []): string[] => inks(names.map(clothRamp))

export function layersOf({ skin, eyes, hair, outfit, accessory }: Look): Art[] {
  // The third description has index 2 and so number 3. An unknown name gives 0, which fails only
  // once `draw` calls `hairStyle`, whereas an unknown outfit throws at once.
  const hairNumber = hairstyleDescriptions.findIndex(({ name }) => name.en === hair[0]) + 1
  const clothes = found(OUTFITS, outfit[0])
  const layers: Art[] = [
    { draw: drawBody, colours: bodyColours(skin) },
    { draw: drawEyes, colours: eyeColours(eyes) },
    { draw: (figure) => drawOutfit(figure, clothes), colours: clothColours(clothes.colours[outfit[1] - 1]) },
    { draw: (figure) => drawHair(figure, hairStyle(hairNumber)), colours: hairColours(hairNumber, hair[1]) },
  ]
  // Added last, because later layers lie in front.
  if (accessory) {
    const worn = found(ACCESSORIES, accessory[0])
    layers.push({
      draw: (figure) => drawAccessory(figure, worn),
      colours: clothColours(worn.colours[accessory[1] - 1]),
    })
  }
  return layers
}
