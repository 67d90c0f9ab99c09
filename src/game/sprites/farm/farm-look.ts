/** What a resident wears on the farm, derived from how it looks in the city. */
import type { Appearance } from '@/game/core/world/records'
import { appearanceKey, hashString } from '../looks/appearance-layers'
import { farmGeneratorCatalog } from './farm-catalogue'

/**
 * The names are those of the farm catalogue, because farmLayerUrls looks them up there. The
 * accessory's style and variant are either both set or both null.
 */
export interface FarmAppearance {
  skin: number
  eyes: string
  hair_style: string
  hair_variant: string
  outfit_style: string
  outfit_variant: string
  accessory_style: 'straw_hat' | null
  accessory_variant: string | null
}

export const farmSheetPrefix = 'farmchar_'

/**
 * The order of the parts is fixed, and X fills an empty place, as in
 * 1-brown-short-brown_light-vest-yellow-X-X. Names contain underscores but no hyphens, so the
 * parts can't run together.
 */
export const farmAppearanceKey = (look: FarmAppearance): string =>
  [
    look.skin,
    look.eyes,
    look.hair_style,
    look.hair_variant,
    look.outfit_style,
    look.outfit_variant,
    look.accessory_style ?? 'X',
    look.accessory_variant ?? 'X',
  ].join('-')

/** Farm hair style → the matching city hair styles. All that reach the chin in the city are `long` on the farm. */
const farmHairStyles: Record<string, number[]> = {
  short: [1, 2, 5, 6, 10, 12, 14, 19, 22],
  long: [3, 4, 7, 9, 15, 18, 21, 24, 25, 27, 28, 29],
  unkept: [8, 13, 17],
  tuft: [11, 16, 26],
  balding: [20, 23],
}
/**
 * These city styles get a straw hat. Style 5 is short on the farm, the others are long.
 */
const stylesUnderAHat = [5, 27, 28, 29]

/**
 * A city hair variant counts from 1, so variant 1 is index 0.
 */
const farmHairColors = ['brown_light', 'brown_ash', 'brown_hazel', 'brown_dark', 'gray', 'blonde_ash', 'blue']
/** City hair style → its farm hair colours. Styles and colours that are missing here use `farmHairColors`. */
const farmHairColorOverrides: Partial<Record<number, string[]>> = {
  3: ['blonde', 'blonde'],
  6: ['blonde', 'blonde'],
  27: ['gray', 'blonde_ash', 'gray', 'blue', 'orange', 'brown_light'],
  28: ['gray', 'blonde_ash', 'gray', 'blue', 'orange', 'brown_light'],
  29: ['gray', 'blonde_ash', 'gray', 'gray', 'orange', 'orange'],
}
/**
 * Seven city eye numbers share five farm colours: 2 and 3 are both green, 6 and 7 both blue.
 */
const farmEyeColors = ['brown', 'green', 'green', 'gray', 'orange', 'blue', 'blue']

/**
 * A flat list of 13 pairs, indexed by a hash. Adding or reordering outfits in the catalogue
 * changes what existing residents wear.
 */
const farmOutfitVariants = farmGeneratorCatalog.outfits.flatMap(({ style, variants }) =>
  variants.map(({ variant }) => ({ style, variant: variant! })),
)
/**
 * Must stay within the catalogue's straw_hat variants, or farmFile throws.
 */
const strawHatVariants = ['black', 'cyan', 'green', 'red', 'violet']

function farmMappingValue(found: string | undefined, field: string, value: number): string {
  if (found === undefined) throw new Error(`farm 映射缺 ${field}: ${value}`)
  return found
}

export function farmAppearanceFromCity(look: Appearance): FarmAppearance {
  const { hair_style: style, hair_variant: variant, eyes } = look
  // The key ignores the wardrobe, so the same city look gets the same farm clothes each time.
  const hash = hashString(appearanceKey(look))
  // The hash is never negative, so the index is valid. For example, 96354 % 13 is 11, which picks
  // the vest in brown_light.
  const outfit = farmOutfitVariants[hash % farmOutfitVariants.length]!
  const hasHat = stylesUnderAHat.includes(style)
  // Each city style must stand in one of the lists; otherwise this is undefined and
  // farmMappingValue throws.
  const hairStyle = Object.keys(farmHairStyles).find((name) => farmHairStyles[name]!.includes(style))
  return {
    skin: look.skin,
    hair_style: farmMappingValue(hairStyle, 'hair_style', style),
    hair_variant: farmMappingValue(
      farmHairColorOverrides[style]?.[variant - 1] ?? farmHairColors[variant - 1],
      'hair_variant',
      variant,
    ),
    eyes: farmMappingValue(farmEyeColors[eyes - 1], 'eyes', eyes),
    outfit_style: outfit.style,
    outfit_variant: outfit.variant,
    accessory_style: hasHat ? 'straw_hat' : null,
    accessory_variant: hasHat ? strawHatVariants[hash % strawHatVariants.length]! : null,
  }
}
