/** Builds a resident's sprite sheet for the farm: one large image with all the farm animations. */
import { registerFarmAnims, type SpriteScene } from '../animations/engine-animations'
import { assetAddress } from '../asset-images'
import { addSheet } from '../engine-textures'
import { catalogFile } from '../looks/appearance-layers'
import { composeSheet, releaseSheet, type Sheet, type ComposeInterest } from '../sheets/sheet-compositor'
import { sheetFrameHeight, sheetFrameWidth } from '../sheets/sheet-layout'
import { farmGeneratorCatalog, farmSheetHeight, farmSheetWidth, type FarmStyle } from './farm-catalogue'
import { farmAppearanceKey, farmSheetPrefix, type FarmAppearance } from './farm-look'

/**
 * Finds the style first, then the variant, and throws if either is unknown. A null variant matches
 * only an entry whose variant is null, such as gas_mask.
 */
function farmFile(styles: FarmStyle[], style: string, variant: string | null, layer: string): string {
  const entry = styles.find((candidate) => candidate.style === style)
  if (!entry) throw new Error(`farm ${layer} style ${style} not found`)
  return catalogFile(entry.variants, `farm ${layer} ${style}_${variant}`, (candidate) => candidate.variant === variant)
}

/**
 * Keeps the order of appearanceLayerFiles: body, eyes, clothes, hair, accessory. An unknown part
 * throws, so a partial list is never returned.
 */
export function farmLayerUrls(look: FarmAppearance): string[] {
  const { bodies, eyes, outfits, hairstyles, accessories } = farmGeneratorCatalog
  const layers = [
    `Bodies/${catalogFile(bodies, `farm body ${look.skin}`, ({ id }) => id === look.skin)}`,
    `Eyes/${catalogFile(eyes, `farm eyes ${look.eyes}`, ({ id }) => id === look.eyes)}`,
    `Outfits/${farmFile(outfits, look.outfit_style, look.outfit_variant, 'outfit')}`,
    `Hairstyles/${farmFile(hairstyles, look.hair_style, look.hair_variant, 'hair')}`,
  ]
  // The hair stays in the list even with a hat, so there are four layers without an accessory and
  // five with one.
  if (look.accessory_style)
    layers.push(`Accessories/${farmFile(accessories, look.accessory_style, look.accessory_variant, 'accessory')}`)
  return layers.map((layer) => assetAddress(`farm_generator/${layer}`))
}

/**
 * This one key names the composed sheet and the engine's texture, so residents with equal farm
 * looks share both.
 */
export const farmSheetKey = (look: FarmAppearance): string => farmSheetPrefix + farmAppearanceKey(look)

/**
 * An unknown part throws here at once; inside the async ensureFarmSheet that becomes a rejected
 * promise.
 */
function composeFarmSheet(look: FarmAppearance, requester?: ComposeInterest): Promise<Sheet | null> {
  const request = { urls: farmLayerUrls(look), width: farmSheetWidth, height: farmSheetHeight, largeLayers: true }
  return composeSheet(farmSheetKey(look), request, requester)
}

/** Loads the sheet into the engine and returns its texture's key, or null if it is no longer wanted. */
export async function ensureFarmSheet(
  scene: SpriteScene,
  look: FarmAppearance,
  requester: ComposeInterest = {},
): Promise<string | null> {
  // A requester without isActive counts as interested until the end.
  const { isActive = () => true } = requester
  if (!isActive()) return null
  const key = farmSheetKey(look)
  // An existing texture skips the composing, but still goes on to the registration of its
  // animations below.
  if (!scene.textures.exists(key)) {
    const sheet = await composeFarmSheet(look, requester)
    // Interest may have ended during the wait, so it is checked again before a texture is added
    // that nobody would use.
    if (!sheet || !isActive()) return null
    addSheet(scene, key, sheet, { frameWidth: sheetFrameWidth, frameHeight: sheetFrameHeight })
  }
  registerFarmAnims(scene, key)
  return key
}

/** Frees the sheet's memory. Call this after the engine has removed the sheet's texture. */
export function forgetFarmSheet(textureKey: string): void {
  // Refuses keys of other sheets, such as those beginning with char_, before anything is released.
  if (!textureKey.startsWith(farmSheetPrefix)) throw new Error(`not a farm sheet key: ${textureKey}`)
  releaseSheet(textureKey)
}
