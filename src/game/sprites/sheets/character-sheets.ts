/** The sheets of a city resident: one for each bundle of animations, and those of musicians and bathers. */
import type { Appearance } from '@/game/core/world/records'
import { characterGeneratorRoot } from '@/ui-kit/asset-roots'
import { performerTemplates, soakTemplate, type PerformerTemplate } from '../animations/musicians-and-bathers'
import { assetAddress } from '../asset-images'
import { appearanceLayerFiles, characterSheetKey, characterSheetKeyPrefix } from '../looks/appearance-layers'
import { composeSheet, releaseSheet, type Sheet, type ComposeInterest } from './sheet-compositor'
import { baseBundle, bundleSheetKey, isPerformer, type PerformerName, type SheetName } from './sheet-keys'
import { bundleFramePosition, bundleSheetLayout, sheetFrameHeight, sheetFrameWidth, type Bundle } from './sheet-layout'

interface Point {
  x: number
  y: number
}

const layerUrls = (look: Appearance, bundle: Bundle, withClothes: boolean): string[] =>
  appearanceLayerFiles(look)
    .filter(([folder]) => withClothes || folder !== 'Outfits')
    .map(([folder, file]) => `${characterGeneratorRoot}/bundles/${bundle}/${folder}/${file}`)

export const bundleLayerUrls = (look: Appearance, bundle: Bundle): string[] => layerUrls(look, bundle, true)

/** Body, eyes, hair and accessory: the clothes come with the musician's body, or stay off. */
const headLayerUrls = (look: Appearance): string[] => layerUrls(look, baseBundle, false)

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
  const request = {
    urls: [...performerAssetUrls(template), ...headLayerUrls(look)],
    width: template.frameWidth * template.frameCount,
    height: template.frameHeight,
    draw: (context: CanvasRenderingContext2D, layers: ImageBitmap[]) => drawPerformerSheet(context, layers, template),
  }
  return composeSheet(bundleSheetKey(characterSheetKey(look), performer), request, requester)
}

export function composeSoakSheet(look: Appearance, requester?: ComposeInterest): Promise<Sheet | null> {
  const { frameWidth, frameCount, frameHeight } = soakTemplate
  const request = {
    urls: [soakSheetUrl, ...headLayerUrls(look)],
    width: frameWidth * frameCount,
    height: frameHeight,
    draw: drawSoakSheet,
  }
  return composeSheet(bundleSheetKey(characterSheetKey(look), 'soak'), request, requester)
}

/** Once the engine has removed the sheet's texture. */
export function releaseCharacterSheet(key: string): void {
  if (!key.startsWith(characterSheetKeyPrefix)) throw new Error(`not a character sheet key: ${key}`)
  releaseSheet(key)
}

/** The resident's own head, as it looks to the front, moves with the musician's body. */
function drawPerformerSheet(
  context: CanvasRenderingContext2D,
  [body, foreground, skin, ...head]: CanvasImageSource[],
  { frameWidth, headOffsets }: PerformerTemplate,
): void {
  if (!body || !foreground || !skin) throw new Error('performer sheet lacks a layer')
  const { x, y } = bundleFramePosition(baseBundle, soakTemplate.headStartFrame)
  const copy = (layer: CanvasImageSource, left: number, top: number, width: number, height: number, at: Point) =>
    context.drawImage(layer, x + left, y + top, width, height, at.x + left, at.y + top, width, height)

  context.drawImage(body, 0, 0)
  headOffsets.forEach((offset, frame) => {
    const at = { x: frame * frameWidth + offset.x, y: offset.y }
    copy(skin, 0, 0, sheetFrameWidth, 46, at)
    copy(skin, 8, 46, 16, 2, at) // the neck
    for (const layer of head) copy(layer, 0, 0, sheetFrameWidth, sheetFrameHeight, at)
  })
  context.drawImage(foreground, 0, 0)
}

function drawSoakSheet(context: CanvasRenderingContext2D, [water, ...layers]: CanvasImageSource[]): void {
  if (!water) throw new Error('soak sheet lacks its water')
  const { frameCount, frameWidth, headStartFrame, headHeight, headOffsetY } = soakTemplate
  for (let frame = 0; frame < frameCount; frame++) {
    const { x, y } = bundleFramePosition(baseBundle, headStartFrame + frame)
    for (const layer of layers)
      context.drawImage(layer, x, y, frameWidth, headHeight, frame * frameWidth, headOffsetY, frameWidth, headHeight)
  }
  context.drawImage(water, 0, 0)
}
