/** Loads the pictures of the place that the player sees first, and of the residents there, while the engine starts. */
import type * as Phaser from 'phaser'
import { imageAt } from '@/app/waiting/files'
import { withinLimit } from '@/app/waiting/time-limit'
import { isTiledScene, resolveSceneAsset } from '@/game/core/world/scene-registry'
import { assetAddress } from '@/game/sprites/asset-images'
import { addTexture, type FrameSize } from '@/game/sprites/engine-textures'
import { composeCharacterSheet } from '@/game/sprites/sheets/character-sheets'
import { baseBundle } from '@/game/sprites/sheets/sheet-keys'
import { waitForWebFont } from '../engine/late-font'
import { loadMapAssets } from '../map/load-map'
import type { MapData } from '../map/map-data'
import { commonDecorations, type Decoration } from '../scenes/common-pictures'
import { lightsOf, mapPictures, picturesOfEveryMap } from '../scenes/map-pictures'
import type { MapShelf } from './map-prefetch'
import type { SceneCanvasSource } from './scene-deps'

const PATIENCE_MS = 5000
const DECORATION_MS = 1000 // extra time for decorations, after the map's own pictures have arrived

type Presences = SceneCanvasSource['allRolePresences']

/**
 * Prepares for the first place while the world is still loading. Returns a function that requests the place's files as
 * soon as the place is known, so that the view later gets them from the browser's cache.
 */
export function prepareFirstPlace(): (sceneKey: string, presences: Presences) => Promise<void> {
  void waitForWebFont(() => {}) // loads the font; the view later waits for it
  commonDecorations.forEach(start) // every place needs them
  return async (sceneKey, presences) => {
    if (isTiledScene(resolveSceneAsset(sceneKey))) await requestPlace(sceneKey, presences)
  }
}

/** Requests the map and the pictures of a place, so that the view later gets them from the browser's cache. */
export async function requestPlace(sceneKey: string, presences: Presences = {}): Promise<void> {
  const assetKey = resolveSceneAsset(sceneKey)
  startOwn(picturesOfEveryMap(assetKey)) // at once, because the map's data takes a round trip
  start(lightsOf(assetKey))
  startPictures(sceneKey, await loadMapAssets(assetKey), presences)
}

/**
 * Loads the place's map and pictures, but waits only a few seconds for them. Returns a function that gives the engine
 * the pictures that have arrived. The scene loads the rest and handles failures.
 */
export async function fetchFirstPlace(
  { allRolePresences }: SceneCanvasSource,
  shelf: MapShelf,
  sceneKey: string,
): Promise<(game: Phaser.Game) => void> {
  const here: ((game: Phaser.Game) => void)[] = []
  const arrive = ({ key, frame, image }: Picture) =>
    image.then((picture) => picture && here.push((game) => addTexture(game, key, picture, frame)))

  async function fetch(): Promise<void> {
    await shelf.fetchFor(sceneKey)
    const { own, decorations } = startPictures(sceneKey, shelf.maps[resolveSceneAsset(sceneKey)], allRolePresences)
    await Promise.all(own.map(arrive))
    await withinLimit(DECORATION_MS, () => Promise.all(decorations.map(arrive)))
  }
  await withinLimit(PATIENCE_MS, fetch).catch(() => {})
  return (game) => here.splice(0).forEach((add) => add(game))
}

/** Prevents drawing until the first actors are loaded: drawing a place without them would only delay them. */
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

interface Picture {
  key: string
  frame?: FrameSize
  image: Promise<HTMLImageElement | null>
}

const start = ([key, { file, frame }]: [string, Decoration]): Picture => ({
  key,
  frame,
  image: imageAt(assetAddress(file), PATIENCE_MS).catch(() => null),
})

const startOwn = (pictures: Map<string, string>) => [...pictures].map(([key, file]) => start([key, { file }]))

function startPictures(sceneKey: string, map: MapData | undefined, presences: Presences) {
  const assetKey = resolveSceneAsset(sceneKey)
  const own = map ? startOwn(mapPictures(assetKey, map)) : []
  const decorations = [...(map ? [lightsOf(assetKey)] : []), ...commonDecorations].map(start)
  // Errors are ignored here: the actor itself requests the same sheet later, and reports them.
  for (const { scene, appearance } of Object.values(presences))
    if (scene === sceneKey && appearance.wardrobe !== 'farm')
      composeCharacterSheet(appearance, baseBundle).catch(() => {})
  return { own, decorations }
}
