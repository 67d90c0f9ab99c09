/*
 * Picks the scene class for a scene key. The key is resolved to an asset key, and the definition
 * registered for that asset decides between the city map, a tiled room and a placeholder.
 */
import { resolveSceneAsset, sceneDefinitions } from '@/game/core/world/scene-registry'
import type { SceneDeps } from '../runtime/scene-deps'
import type { BaseScene } from './base-scene'
import { PlaceholderScene } from './placeholder/placeholder-scene'
import { RoomScene } from './room-scene'
import { WorldMapScene } from './world-map/world-map-scene'

export function sceneFactory(sceneKey: string, deps: SceneDeps, { tolerateUnknownScene = false } = {}): BaseScene {
  const assetKey = resolveSceneAsset(sceneKey)
  const definition = sceneDefinitions[assetKey]
  // A tolerated unknown key falls through to a placeholder that has the key as its name.
  if (!definition && !tolerateUnknownScene) throw new Error(`[sceneFactory] 未注册的 scene key: ${sceneKey}`)
  if (definition?.worldMap) return new WorldMapScene(sceneKey, assetKey, definition, deps)
  if (definition?.tiled) return new RoomScene(sceneKey, assetKey, definition, deps)
  return new PlaceholderScene(sceneKey, definition?.name ?? sceneKey, deps)
}
