/**
 * The engine holds one place at a time, and every visit gets a scene object of its own: whatever still waits for an
 * earlier visit finds that one shut down, and a day's walk through the city leaves nothing behind.
 */
import type * as Phaser from 'phaser'
import { reportError } from '@/app/telemetry/crash-reports'
import { environmentKind } from '@/app/telemetry/failures'
import type { SceneAssetLoadState } from '@/game/core/playback/stage'
import { sceneDisplayName, worldMapScene } from '@/game/core/world/scene-registry'
import { displayedTextureKeys } from '../engine/display-objects'
import { sceneAssetLoadState } from '../engine/load-watchdog'
import { transitionOverlayKey, TransitionOverlayScene } from '../engine/transition-overlay'
import type { BaseScene } from '../scenes/base-scene'
import { sceneFactory } from '../scenes/scene-factory'
import type { MapShelf } from './map-shelf'
import { createRetryTimer } from './retry-timer'
import type { SceneCanvasSource, SceneDeps } from './scene-deps'
import { createMapTextureRecycler } from './texture-budget'

interface SceneSwitchOptions {
  source: SceneCanvasSource
  shelf: MapShelf
  leaveSceneActors(scene: BaseScene): void
  /** The viewer's way into another scene, while it is under way. */
  pendingTransition(): { target: string; isSceneReady: boolean } | null
  /** Whether there is anything to see: a place, or the card. */
  onShownChange(isShown: boolean): void
  /** A scene can't be had, and trying again won't help. */
  onFailure(): void
}

interface Engine {
  game: Phaser.Game
  deps: SceneDeps
  overlay: TransitionOverlayScene
}

export function createSceneSwitch(options: SceneSwitchOptions) {
  const { source, shelf } = options
  const retry = createRetryTimer()
  const recycleMapTextures = createMapTextureRecycler()
  const mapTextureKeys = new Map<string, readonly string[]>() // by asset, of every map that was started
  let engine: Engine | null = null
  let current: BaseScene | null = null // shown, loading, or stopped by a failure
  let awaited: string | null = null // in its place: the scene whose map is still to come

  const getActiveScene = () => (current?.sys.isActive() && current.isPlaybackRenderable() ? current : null)
  const currentIf = (sceneKey: string) => (current?.mapKey === sceneKey ? current : null)
  const tellShown = () => options.onShownChange(Boolean(engine?.overlay.isShowing || getActiveScene()))

  function endVisit(): void {
    retry.cancel()
    awaited = null
    if (!engine || !current) return
    const left = current
    current = null
    options.leaveSceneActors(left)
    engine.game.scene.stop(left).remove(left.mapKey)
  }

  function visit(sceneKey: string, from = getActiveScene()?.mapKey ?? null): void {
    if (!engine) return
    const { game, deps, overlay } = engine
    try {
      endVisit()
      const map = shelf.fetchFor(sceneKey)
      if (map) return awaitMap(sceneKey, from, map)
      current = sceneFactory(sceneKey, deps, { tolerateUnknownScene: source.tolerateUnknownScene })
      game.scene.add(sceneKey, current, true, { from })
      game.scene.bringToTop(overlay)
      mapTextureKeys.set(current.assetKey, current.mapTextureKeys())
      tellShown()
    } catch (error) {
      failToStart(sceneKey, error)
    }
  }

  function awaitMap(sceneKey: string, from: string | null, map: Promise<void>): void {
    awaited = sceneKey
    tellShown()
    const ifAwaited = (next: (error?: unknown) => void) => (error: unknown) =>
      void (awaited === sceneKey && next(error))
    map.then(
      ifAwaited(() => visit(sceneKey, from)),
      ifAwaited((error) => failToStart(sceneKey, error)),
    )
  }

  function failToStart(sceneKey: string, error: unknown): void {
    reportError(error, { stage: 'scene_start', errorClass: 'bug', tags: { scene: sceneKey } })
    options.onFailure()
  }

  function sweepMapTextures({ game }: Engine, shown: BaseScene): void {
    try {
      const maps = [...mapTextureKeys].map(([assetKey, textureKeys]) => ({
        assetKey,
        textureKeys,
        isInUse: assetKey === shown.assetKey,
      }))
      recycleMapTextures(game.textures, maps, displayedTextureKeys(game))
    } catch (error) {
      reportError(error, { stage: 'map_texture_sweep', errorClass: 'bug', tags: { scene: shown.mapKey } })
    }
  }

  return {
    getActiveScene,
    assetLoadState: (sceneKey: string): SceneAssetLoadState | null =>
      sceneKey === awaited ? { status: 'loading' } : sceneAssetLoadState(currentIf(sceneKey)),

    open(game: Phaser.Game, deps: SceneDeps): void {
      engine = { game, deps, overlay: new TransitionOverlayScene(deps) }
      game.scene.add(transitionOverlayKey, engine.overlay)
    },

    close(): void {
      retry.reset()
      engine = current = awaited = null
    },

    startSceneImmediate(sceneKey: string): void {
      if (sceneKey === awaited || currentIf(sceneKey)?.sys.settings.active) return
      engine?.overlay.dismiss()
      visit(sceneKey)
    },

    startScene(sceneKey: string, onComplete: () => void): void {
      const to = sceneDisplayName(sceneKey, source.places)
      if (sceneKey !== worldMapScene) source.recordSceneArrival(to)
      engine?.overlay.play({
        to,
        time: source.gameTime?.modern_time ?? '',
        character: source.viewerName,
        onCovered: () => visit(sceneKey),
        isTargetReady: () => options.pendingTransition()?.isSceneReady ?? true,
        onComplete,
      })
    },

    cancelSceneLoad(sceneKey: string): void {
      engine?.overlay.dismiss()
      if (sceneKey === awaited || currentIf(sceneKey)) endVisit()
      tellShown()
    },

    /** Builds the place anew when one of these lost textures was its map's. Answers whether it did. */
    restartIfMapLost(textureKeys: string[]): boolean {
      const scene = getActiveScene()
      if (!scene?.mapTextureKeys().some((key) => textureKeys.includes(key))) return false
      visit(scene.mapKey, null)
      return true
    },

    onSceneReady(scene: BaseScene): void {
      retry.reset()
      tellShown()
      if (engine) sweepMapTextures(engine, scene)
    },

    onSceneLoadError(scene: BaseScene, error: unknown): void {
      // On the viewer's way there, the transition beat fails by it, and the world is loaded again.
      if (scene !== current || options.pendingTransition()?.target === scene.mapKey) return
      tellShown()
      if (environmentKind(error)) retry.later(() => visit(scene.mapKey, null))
      else options.onFailure()
    },
  }
}
