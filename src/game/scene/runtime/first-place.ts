/** The place that the engine shows first: its pictures are fetched and its people drawn while it starts. */
import type * as Phaser from 'phaser'
import { withinLimit } from '@/app/start/time-limit'
import { isTiledScene, resolveSceneAsset } from '@/game/core/world/scene-registry'
import { assetAddress } from '@/game/sprites/asset-images'
import { composeCharacterSheet } from '@/game/sprites/sheets/character-sheets'
import { baseBundle } from '@/game/sprites/sheets/sheet-keys'
import { decodeAhead } from '../engine/decoded-pictures'
import { loadMapAssets } from '../map/load-map'
import type { MapData } from '../map/map-data'
import { commonPictures, commonSheets } from '../scenes/common-pictures'
import { mapPictures, picturesOfEveryMap } from '../scenes/map-pictures'
import type { MapShelf } from './map-prefetch'
import type { SceneCanvasSource } from './scene-deps'

const PATIENCE_MS = 10_000

export interface FirstPlace {
  /** The pictures have come, or take too long. */
  arrival: Promise<unknown>
  /** The scene's own loader, which knows what to do about trouble, sees to those that are missing. */
  handTo(game: Phaser.Game): void
}

type Presences = SceneCanvasSource['allRolePresences']

/** Asked for once more, as the view itself will, they come from the browser's memory. */
export async function fetchPlaceAhead(sceneKey: string, presences: Presences): Promise<void> {
  const assetKey = resolveSceneAsset(sceneKey)
  if (!isTiledScene(assetKey)) return
  decodeAhead([...picturesOfEveryMap(assetKey).values()])
  startPictures(sceneKey, await loadMapAssets(assetKey), presences)
}

/** Resolves when the place's map is there. */
export async function fetchFirstPlace(
  { allRolePresences }: SceneCanvasSource,
  shelf: MapShelf,
  sceneKey: string,
): Promise<FirstPlace> {
  await shelf.fetchFor(sceneKey)
  const pictures = startPictures(sceneKey, shelf.maps[resolveSceneAsset(sceneKey)], allRolePresences)
  const arrivals = pictures.map(
    ({ image }) => new Promise((resolve) => Object.assign(image, { onload: resolve, onerror: resolve })),
  )

  return {
    arrival: withinLimit(PATIENCE_MS, () => Promise.all(arrivals)).catch(() => {}),
    handTo({ textures }) {
      for (const { key, image, sheet } of pictures) {
        if (!image.complete || !image.naturalWidth) image.src = ''
        else if (sheet) textures.addSpriteSheet(key, image, sheet)
        else textures.addImage(key, image)
      }
    },
  }
}

/** The first frame shows everybody; one without them would only hold it up. */
export function createFirstFrame() {
  let hasWaited = false
  let isHeld = false
  return {
    isHeld: (): boolean => isHeld,
    waitFor(cast: Promise<void>): void {
      if (hasWaited) return
      hasWaited = isHeld = true
      void cast.then(() => (isHeld = false))
    },
  }
}

function startPictures(sceneKey: string, map: MapData | undefined, presences: Presences) {
  const files = [
    ...commonPictures,
    ...(map ? mapPictures(resolveSceneAsset(sceneKey), map) : []),
    ...[...commonSheets].map(([key, { file }]) => [key, file] as const),
  ]
  // Whoever appears asks for the same sheet, and meets what went wrong.
  for (const { scene, appearance } of Object.values(presences))
    if (scene === sceneKey && appearance.wardrobe !== 'farm')
      composeCharacterSheet(appearance, baseBundle).catch(() => {})

  return files.map(([key, file]) => {
    const image = new Image()
    image.crossOrigin = 'anonymous' // else the engine may not take one that another server sends
    image.src = assetAddress(file)
    return { key, image, sheet: commonSheets.get(key) }
  })
}
