/** Fetches the data of all maps. A visit waits only for its own map; the others are fetched in the background. */
import { createRetryTimer } from '@/app/http/retry'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import { isTiledScene, listSceneKeys, resolveSceneAsset } from '@/game/core/world/scene-registry'
import { loadMapAssets } from '../map/load-map'
import type { MapData } from '../map/map-data'

export type MapShelf = ReturnType<typeof createMapShelf>

export function createMapShelf(signal: AbortSignal) {
  const maps: Record<string, MapData> = {}
  const others = listSceneKeys().filter(isTiledScene)
  const pause = createRetryTimer()
  signal.addEventListener('abort', pause.cancel)
  let rest: Promise<void> | undefined

  const fetchMap = async (assetKey: string) => void (maps[assetKey] = await loadMapAssets(assetKey))

  /** Fetches one map after another. Pauses while the connection fails. A missing map is skipped until it is visited. */
  async function fetchRest(): Promise<void> {
    for (let key = others.shift(); key && !signal.aborted; key = others.shift()) {
      try {
        if (!(key in maps)) await fetchMap(key)
      } catch (error) {
        if (!environmentKind(error) || signal.aborted) continue
        others.push(key)
        return pause.later(fetchRest)
      }
    }
  }

  return {
    maps,

    /** Fetches a scene's map; returns null if the scene needn't wait for one. */
    fetchFor(sceneKey: string): Promise<void> | null {
      const assetKey = resolveSceneAsset(sceneKey)
      return isTiledScene(assetKey) && !(assetKey in maps) ? fetchMap(assetKey) : null
    },

    fetchOthers: (): void => void (rest ??= fetchRest()),
  }
}
