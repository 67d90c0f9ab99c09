/** The maps of the city's places. A visit waits for its own; the others come while the player looks at the first. */
import { environmentKind } from '@/app/telemetry/failures'
import { isTiledScene, listSceneKeys, resolveSceneAsset } from '@/game/core/world/scene-registry'
import { loadMapData } from '../map/load-map'
import type { MapData } from '../map/map-data'
import { createRetryTimer } from './retry-timer'

export type MapShelf = ReturnType<typeof createMapShelf>

export function createMapShelf(signal: AbortSignal) {
  const maps: Record<string, MapData> = {} // by asset key

  /** Trouble of the network is waited out; after an abort it may never end. */
  async function fetchMaps(assetKeys: string[]): Promise<void> {
    const retry = createRetryTimer()
    signal.addEventListener('abort', retry.cancel)
    try {
      for (;;) {
        try {
          return void Object.assign(maps, await loadMapData(assetKeys))
        } catch (error) {
          if (signal.aborted || !environmentKind(error)) throw error
          await new Promise<void>((resolve) => retry.later(resolve))
        }
      }
    } finally {
      signal.removeEventListener('abort', retry.cancel)
    }
  }

  return {
    maps,

    /** Null when nothing has to come before that scene can start. */
    fetchFor(sceneKey: string): Promise<void> | null {
      const assetKey = resolveSceneAsset(sceneKey)
      return isTiledScene(assetKey) && !(assetKey in maps) ? fetchMaps([assetKey]) : null
    },

    /** One that can't be had is nobody's trouble until it is visited. */
    async fetchOthers(): Promise<void> {
      const others = listSceneKeys().filter((key) => isTiledScene(key) && !(key in maps))
      if (others.length && !signal.aborted) await fetchMaps(others).catch(() => {})
    },
  }
}
