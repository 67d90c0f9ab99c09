/** The maps of the city's places. A visit waits for its own alone; the others come while the player looks at the first. */
import { createRetryTimer } from '@/app/http/retry'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import { isTiledScene, listSceneKeys, resolveSceneAsset } from '@/game/core/world/scene-registry'
import { loadMapAssets } from '../map/load-map'
import type { MapData } from '../map/map-data'

export type MapShelf = ReturnType<typeof createMapShelf>

export function createMapShelf(signal: AbortSignal) {
  const maps: Record<string, MapData> = {} // by asset key
  const others = listSceneKeys().filter(isTiledScene)
  const pause = createRetryTimer()
  signal.addEventListener('abort', pause.cancel)
  let rest: Promise<void> | undefined

  const fetchMap = async (assetKey: string) => void (maps[assetKey] = await loadMapAssets(assetKey))

  /** One after the other. When the line is in trouble they pause; one that isn't there is nobody's until it is visited. */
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

    /** Null when nothing has to come before that scene can start. */
    fetchFor(sceneKey: string): Promise<void> | null {
      const assetKey = resolveSceneAsset(sceneKey)
      return isTiledScene(assetKey) && !(assetKey in maps) ? fetchMap(assetKey) : null
    },

    fetchOthers: (): void => void (rest ??= fetchRest()),
  }
}
