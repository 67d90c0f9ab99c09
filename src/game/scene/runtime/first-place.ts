/** While the engine starts, the pictures of the place that it will show first are fetched, and its people drawn. */
import type * as Phaser from 'phaser'
import { resolveSceneAsset } from '@/game/core/world/scene-registry'
import { assetAddress } from '@/game/sprites/asset-images'
import { composeCharacterSheet } from '@/game/sprites/character-sheets'
import { baseBundle } from '@/game/sprites/sheet-keys'
import { commonPictures, commonSheets } from '../scenes/common-pictures'
import { mapPictures } from '../scenes/map-pictures'
import type { MapShelf } from './map-shelf'
import type { SceneCanvasSource } from './scene-deps'

const PATIENCE_MS = 10_000

export interface FirstPlace {
  /** The pictures have come, or take too long. */
  arrival: Promise<unknown>
  /** The scene's own loader, which knows what to do about trouble, sees to those that are missing. */
  handTo(game: Phaser.Game): void
}

/** Resolves when the place's map is there. */
export async function fetchFirstPlace(
  { allRolePresences }: SceneCanvasSource,
  shelf: MapShelf,
  sceneKey: string,
): Promise<FirstPlace> {
  await shelf.fetchFor(sceneKey)
  const assetKey = resolveSceneAsset(sceneKey)
  const map = shelf.maps[assetKey]
  const files = [
    ...commonPictures,
    ...(map ? mapPictures(assetKey, map) : []),
    ...[...commonSheets].map(([key, { file }]) => [key, file] as const),
  ]
  const pictures = files.map(([key, file]) => {
    const image = new Image()
    image.crossOrigin = 'anonymous' // else the engine may not take one that another server sends
    image.src = assetAddress(file)
    return { key, image, sheet: commonSheets.get(key) }
  })
  // Whoever appears asks for the same sheet, and meets what went wrong.
  for (const { scene, appearance } of Object.values(allRolePresences))
    if (scene === sceneKey && appearance.wardrobe !== 'farm')
      composeCharacterSheet(appearance, baseBundle).catch(() => {})

  const tooLong = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))
  const arrivals = pictures.map(
    ({ image }) => new Promise((resolve) => Object.assign(image, { onload: resolve, onerror: resolve })),
  )

  return {
    arrival: Promise.race([Promise.all(arrivals), tooLong]),
    handTo({ textures }) {
      for (const { key, image, sheet } of pictures) {
        if (!image.complete || !image.naturalWidth) image.src = ''
        else if (sheet) textures.addSpriteSheet(key, image, sheet)
        else textures.addImage(key, image)
      }
    },
  }
}
