/** What must be there before the engine starts: the maps, the font, and somebody looking. */
import { environmentKind } from '@/app/telemetry/failures'
import { isTiledScene, listSceneKeys } from '@/game/core/world/scene-registry'
import { waitForWebFont, waitUntilVisible } from '../engine/page-waits'
import { loadMapData } from '../map/load-map'
import type { MapData } from '../map/map-data'
import { createRetryTimer } from './retry-timer'

/** Answers the maps. Trouble of the network is waited out; after an abort it may never answer. */
export async function awaitEngineNeeds(signal: AbortSignal, onLateFont: () => void): Promise<Record<string, MapData>> {
  const [mapData] = await Promise.all([loadAllMaps(signal), waitForWebFont(onLateFont)])
  await waitUntilVisible(signal)
  return mapData
}

async function loadAllMaps(signal: AbortSignal): Promise<Record<string, MapData>> {
  const retry = createRetryTimer()
  signal.addEventListener('abort', retry.cancel)
  for (;;) {
    try {
      return await loadMapData(listSceneKeys().filter(isTiledScene))
    } catch (error) {
      if (signal.aborted || !environmentKind(error)) throw error
      await new Promise<void>((resolve) => retry.later(resolve))
    }
  }
}
