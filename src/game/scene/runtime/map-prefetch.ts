/** The maps of the city's places. A visit waits for its own; the others come while the player looks at the first. */
import { createRetryTimer } from '@/app/http/retry'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import { isTiledScene, listSceneKeys, resolveSceneAsset } from '@/game/core/world/scene-registry'
import { loadMapData } from '../map/load-map'
import type { MapData } from '../map/map-data'

export type MapShelf = ReturnType<typeof createMapShelf>

export function createMapShelf(signal: AbortSignal) {
  const maps: Record<string, MapData> = {} // by asset key
  const retry = createRetryTimer()
  signal.addEventListener('abort', retry.cancel)

  const fetchMaps = async (assetKeys: string[]) => void Object.assign(maps, await loadMapData(assetKeys))

  /** One that can't be had is nobody's trouble until it is visited; trouble of the line is waited out. */
  async function fetchOthers(): Promise<void> {
    const others = listSceneKeys().filter((key) => isTiledScene(key) && !(key in maps))
    try {
      await fetchMaps(others)
    } catch (error) {
      if (environmentKind(error) && !signal.aborted) retry.later(fetchOthers)
    }
  }

  return {
    maps,

    /** Null when nothing has to come before that scene can start. */
    fetchFor(sceneKey: string): Promise<void> | null {
      const assetKey = resolveSceneAsset(sceneKey)
      return isTiledScene(assetKey) && !(assetKey in maps) ? fetchMaps([assetKey]) : null
    },

    fetchOthers,
  }
}
