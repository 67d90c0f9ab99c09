import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog, coversHair, type LayerStyle, type NumberedLayer } from './appearance-catalogue'

export const characterSheetKeyPrefix = 'char_'

const joined = (...parts: (number | null | undefined)[]): string => parts.map((part) => part ?? 'X').join('-')

/** Looks that differ only in their `wardrobe` have the same key. */
export const appearanceKey = (look: Appearance): string =>
  joined(
    look.skin,
    look.eyes,
    look.hair_style,
    look.hair_variant,
    look.outfit_style,
    look.outfit_variant,
    look.accessory_style,
    look.accessory_variant,
  )

/**
 * Returns the key of a resident's main sprite sheet. The keys of the resident's other sheets and animations begin with
 * this key, except for those that are used on the farm.
 */
export const characterSheetKey = (look: Appearance): string => characterSheetKeyPrefix + appearanceKey(look)

/** Leaves out the clothes, because a portrait doesn't show them. */
export const portraitKey = (look: Appearance): string =>
  joined(look.skin, look.eyes, look.hair_style, look.hair_variant, look.accessory_style, look.accessory_variant)

export function catalogFile<Entry extends { file: string }>(
  list: readonly Entry[],
  what: string,
  matches: (entry: Entry) => boolean,
): string {
  const entry = list.find(matches)
  if (!entry) throw new Error(`${what} not found`)
  return entry.file
}

export const numberedFile = (list: readonly NumberedLayer[], id: number, layer: string): string =>
  catalogFile(list, `${layer} ${id}`, (entry) => entry.id === id)

export function styleVariantFile(
  list: readonly LayerStyle[],
  style: number,
  variant: number | null,
  layer: string,
): string {
  const entry = list.find((candidate) => candidate.style === style)
  if (!entry) throw new Error(`${layer} style ${style} not found`)
  return catalogFile(entry.variants, `${layer} ${style}_${variant}`, (candidate) => candidate.variant === variant)
}

type LayerFolder = 'Bodies' | 'Eyes' | 'Outfits' | 'Hairstyles' | 'Accessories'

/** Lists the picture files of a resident's sprite sheet, the lowest layer first. Farm sheets use other files. */
export function appearanceLayerFiles(look: Appearance): [LayerFolder, string][] {
  const { bodies, eyes, outfits, hairstyles, accessories } = appearanceCatalog
  const layers: [LayerFolder, string][] = [
    ['Bodies', numberedFile(bodies, look.skin, 'body')],
    ['Eyes', numberedFile(eyes, look.eyes, 'eyes')],
    ['Outfits', styleVariantFile(outfits, look.outfit_style, look.outfit_variant, 'outfit')],
  ]
  if (!coversHair(look.accessory_style))
    layers.push(['Hairstyles', styleVariantFile(hairstyles, look.hair_style, look.hair_variant, 'hair')])
  if (wearsAccessory(look))
    layers.push([
      'Accessories',
      styleVariantFile(accessories, look.accessory_style, look.accessory_variant, 'accessory'),
    ])
  return layers
}

/** Checks for a number, because the backend may send null or leave out `accessory_style`. */
const wearsAccessory = (look: Appearance): look is Appearance & { accessory_style: number } =>
  typeof look.accessory_style === 'number'

export function hashString(text: string): number {
  let hash = 0
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0
  return Math.abs(hash)
}
