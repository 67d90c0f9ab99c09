/** Composes a resident's sprite sheets: one for each bundle of animations, and others for making music and bathing. */
import type { Appearance } from '@/game/core/world/records'
import { assetUrl, characterGeneratorRoot } from '@/ui-kit/asset-roots'
import {
  drawPerformerSheet,
  drawSoakSheet,
  performerTemplates,
  soakTemplate,
  type PerformerTemplate,
} from '../animations/musicians-and-bathers'
import { assetAddress } from '../asset-images'
import { appearanceLayerFiles, characterSheetKey, characterSheetKeyPrefix } from '../looks/appearance-layers'
import { composeSheet, releaseSheet, type Sheet, type ComposeInterest } from './sheet-compositor'
import { baseBundle, bundleSheetKey, isPerformer, type PerformerName, type SheetName } from './sheet-keys'
import { bundleSheetLayout, type Bundle } from './sheet-layout'

/**
 * Keeps the order of `appearanceLayerFiles`, which is also the order in which `composeSheet`
 * stacks layers by default, the first at the bottom. Without clothes, only files in the folder
 * `Outfits` are left out.
 */
const layerUrls = (look: Appearance, bundle: Bundle, withClothes: boolean): string[] =>
  appearanceLayerFiles(look)
    .filter(([folder]) => withClothes || folder !== 'Outfits')
    .map(([folder, file]) => assetUrl(`${characterGeneratorRoot}/bundles/${bundle}/${folder}/${file}`))

export const bundleLayerUrls = (look: Appearance, bundle: Bundle): string[] => layerUrls(look, bundle, true)

/** All layers except the clothes: a musician's sheet already contains clothes, and bathers wear none. */
const headLayerUrls = (look: Appearance): string[] => layerUrls(look, baseBundle, false)

/**
 * The body comes before the foreground, and `drawPerformerSheet` receives the pictures in this
 * order, followed by the head layers. A new `assetVersion` changes the address, so a copy cached
 * under the old one is not used.
 */
const performerAssetUrls = ({ body, foreground, assetVersion }: PerformerTemplate): string[] =>
  [body, foreground].map((file) => assetAddress(`character_performers/${file}?template=${assetVersion}`))

const soakSheetUrl = assetAddress(`character_soak/${soakTemplate.file}?template=${soakTemplate.assetVersion}`)

export function composeActionSheet(
  look: Appearance,
  name: SheetName,
  requester?: ComposeInterest,
): Promise<Sheet | null> {
  if (name === 'soak') return composeSoakSheet(look, requester)
  if (isPerformer(name)) return composePerformerSheet(look, name, requester)
  return composeCharacterSheet(look, name, requester)
}

export function composeCharacterSheet(
  look: Appearance,
  bundle: Bundle,
  requester?: ComposeInterest,
): Promise<Sheet | null> {
  // The `base` bundle has 78 frames: 24 idle, 24 walking, 12 for each of the two ways to sit and 6
  // asleep. In 32 columns they fill 3 rows, so the sheet is 1024 by 192 pixels.
  const { width, height } = bundleSheetLayout(bundle)
  const urls = bundleLayerUrls(look, bundle)
  return composeSheet(bundleSheetKey(characterSheetKey(look), bundle), { urls, width, height }, requester)
}

export function composePerformerSheet(
  look: Appearance,
  performer: PerformerName,
  requester?: ComposeInterest,
): Promise<Sheet | null> {
  const template: PerformerTemplate = performerTemplates[performer]
  // All frames lie in one row: the guitar's 12 frames of 64 pixels make a sheet of 768 by 64.
  const request = {
    urls: [...performerAssetUrls(template), ...headLayerUrls(look)],
    width: template.frameWidth * template.frameCount,
    height: template.frameHeight,
    // The compositor passes only the context and the layers, so the template is bound here.
    draw: (context: CanvasRenderingContext2D, layers: ImageBitmap[]) => drawPerformerSheet(context, layers, template),
  }
  return composeSheet(bundleSheetKey(characterSheetKey(look), performer), request, requester)
}

export function composeSoakSheet(look: Appearance, requester?: ComposeInterest): Promise<Sheet | null> {
  const { frameWidth, frameCount, frameHeight } = soakTemplate
  // `drawSoakSheet` gets the water as its first picture, then the head layers. The sheet is 6 × 32
  // = 192 pixels wide.
  const request = {
    urls: [soakSheetUrl, ...headLayerUrls(look)],
    width: frameWidth * frameCount,
    height: frameHeight,
    draw: drawSoakSheet,
  }
  return composeSheet(bundleSheetKey(characterSheetKey(look), 'soak'), request, requester)
}

/** Frees a sheet's memory. Remove the sheet's texture from the engine first. */
export function releaseCharacterSheet(key: string): void {
  // The compositor keeps sheets of every kind in the same maps, and a release shrinks the canvas
  // to nothing. A wrong key must therefore stop here.
  if (!key.startsWith(characterSheetKeyPrefix)) throw new Error(`not a character sheet key: ${key}`)
  releaseSheet(key)
}
