/** Adds pictures to the engine as textures. If the same picture is loaded twice at once, it is added only once. */
import type { SpriteScene } from './animations/engine-animations'
import { assetAddress, evictAssetImages, loadAssetImage } from './asset-images'
import { REDRAWN } from './sheets/late-hair-and-hats'
import type { ComposeInterest, Sheet } from './sheets/sheet-compositor'

export interface FrameSize {
  frameWidth: number
  frameHeight: number
}

export function addTexture({ textures }: SpriteScene, key: string, picture: object, frame?: FrameSize): void {
  if (textures.exists(key)) return
  if (frame) textures.addSpriteSheet(key, picture, frame)
  else textures.addImage(key, picture)
}

/** Adds a composed sheet, and updates its texture whenever a layer that loaded late is drawn onto the sheet. */
export function addSheet(scene: SpriteScene, key: string, sheet: Sheet, frame: FrameSize): void {
  if (scene.textures.exists(key)) return
  addTexture(scene, key, sheet, frame)
  const { source } = scene.textures.get(key)
  sheet.addEventListener(REDRAWN, () => source.forEach((part) => part.update()))
}

export async function ensureFileTexture(
  scene: SpriteScene,
  key: string,
  file: string,
  { isActive = () => true }: ComposeInterest,
  frame?: FrameSize,
): Promise<boolean> {
  if (!isActive()) return false
  if (scene.textures.exists(key)) return true
  const url = assetAddress(file)
  const picture = await loadAssetImage(url)
  evictAssetImages([url])
  if (!isActive()) return false
  addTexture(scene, key, picture, frame)
  return true
}
