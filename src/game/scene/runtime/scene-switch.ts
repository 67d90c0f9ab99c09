/**
 * Starts and ends the engine's scenes, one at a time. Every visit gets a new scene object, for two reasons: code that
 * still waits when a visit ends can see that its scene has ended, and memory use doesn't grow with each visit.
 */
import type * as Phaser from 'phaser'
import { createRetryTimer } from '@/app/http/retry'
import { reportError } from '@/app/telemetry/crash-reports'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import type { SceneAssetLoadState } from '@/game/core/playback/stage'
import { worldMapScene } from '@/game/core/world/scene-registry'
import { displayedTextureKeys } from '../engine/display-objects'
import { sceneAssetLoadState } from '../engine/load-watchdog'
import { createMapTextureRecycler } from '../engine/memory/map-textures'
import { cardTexts } from '../engine/transition-card'
import { transitionOverlayKey, TransitionOverlayScene } from '../engine/transition-overlay'
import type { BaseScene } from '../scenes/base-scene'
import { sceneFactory } from '../scenes/scene-factory'
import type { MapShelf } from './map-prefetch'
import type { SceneCanvasSource, SceneDeps } from './scene-deps'

interface SceneSwitchOptions {
  source: SceneCanvasSource
  shelf: MapShelf
  leaveSceneActors(scene: BaseScene): void
  pendingTransition(): { target: string; isSceneReady: boolean } | null
  onStatusChange(status: SceneStatus): void
  /** Called when the viewer's scene can't be loaded. If the network or the device is the cause, a retry follows. */
  onUnavailable(): void
}

/** 'shown': the player sees a place or the transition card. 'unavailable': the viewer's place could not be loaded. */
export type SceneStatus = 'loading' | 'shown' | 'unavailable'

/** The viewer's latest change of place, and what has become of it. */
interface Visit {
  sceneKey: string
  scene: BaseScene | null // null until the map's data is loaded
  /** 'failed' if the scene could not start. Else it stays 'loading': ask the scene whether it has loaded. */
  mapLoad: SceneAssetLoadState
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
  /** The texture keys of every map that was shown, each list stored under the map's `assetKey`. */
  const mapTextureKeys = new Map<string, readonly string[]>()
  let engine: Engine | null = null
  let visit: Visit | null = null
  let unavailableScene: string | null = null

  function getActiveScene(): BaseScene | null {
    const scene = visit?.scene
    return scene?.sys.isActive() && scene.isPlaybackRenderable() ? scene : null
  }

  function tellStatus(): void {
    if (engine?.overlay.isShowing || getActiveScene()) options.onStatusChange('shown')
    else options.onStatusChange(visit?.sceneKey === unavailableScene ? 'unavailable' : 'loading')
  }

  function endVisit(): void {
    retry.cancel()
    const left = visit?.scene
    visit = null
    if (!engine || !left) return
    options.leaveSceneActors(left)
    engine.game.scene.stop(left).remove(left.mapKey)
  }

  function go(sceneKey: string, from = getActiveScene()?.mapKey ?? null): void {
    if (!engine) return options.onUnavailable()
    const mine: Visit = { sceneKey, scene: null, mapLoad: { status: 'loading' } }
    try {
      endVisit()
      visit = mine
      const map = shelf.fetchFor(sceneKey)
      if (!map) return openPlace(mine, engine, from)
      tellStatus()
      map.then(
        () => visit === mine && go(sceneKey, from),
        (error) => visit === mine && failToStart(mine, error),
      )
    } catch (error) {
      failToStart(mine, error)
    }
  }

  function openPlace(mine: Visit, { game, deps, overlay }: Engine, from: string | null): void {
    const scene = sceneFactory(mine.sceneKey, deps, { tolerateUnknownScene: source.tolerateUnknownScene })
    mine.scene = scene
    game.scene.add(mine.sceneKey, scene, true, { from })
    game.scene.bringToTop(overlay)
    mapTextureKeys.set(scene.assetKey, scene.mapTextureKeys())
    tellStatus()
  }

  function failToStart(failed: Visit, error: unknown): void {
    reportError(error, { stage: 'scene_start', errorClass: 'bug', tags: { scene: failed.sceneKey } })
    failed.mapLoad = { status: 'failed', error }
    visit = failed
    onLoadFailed(failed, error)
  }

  function onLoadFailed(failed: Visit, error: unknown): void {
    const { sceneKey } = failed
    unavailableScene = sceneKey
    // During a transition to this scene, `timeline-player.ts` notices the failure, and the world is loaded again.
    if (options.pendingTransition()?.target === sceneKey) return
    if (environmentKind(error)) retry.later(() => go(sceneKey, null))
    tellStatus()
    options.onUnavailable()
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
    assetLoadState(sceneKey: string): SceneAssetLoadState | null {
      if (visit?.sceneKey !== sceneKey) return null
      return visit.mapLoad.status === 'loading' && visit.scene ? sceneAssetLoadState(visit.scene) : visit.mapLoad
    },

    open(game: Phaser.Game, deps: SceneDeps): void {
      engine = { game, deps, overlay: new TransitionOverlayScene(deps) }
      game.scene.add(transitionOverlayKey, engine.overlay)
    },

    close(): void {
      retry.reset()
      engine = visit = null
    },

    startSceneImmediate(sceneKey: string): void {
      const { scene, mapLoad } = visit?.sceneKey === sceneKey ? visit : {}
      if (scene ? !scene.sys.settings.active : mapLoad?.status !== 'loading') {
        engine?.overlay.dismiss()
        go(sceneKey)
      }
      // If the scene's last load failed, playback doesn't wait for the new load, but continues without pictures.
      if (sceneKey === unavailableScene) options.onUnavailable()
    },

    startScene(sceneKey: string, onComplete: () => void): void {
      const texts = cardTexts(source, sceneKey)
      if (sceneKey !== worldMapScene) source.recordSceneArrival(texts.to)
      engine?.overlay.play({
        ...texts,
        onCovered: () => go(sceneKey),
        isTargetReady: () => options.pendingTransition()?.isSceneReady ?? true,
        onComplete,
      })
    },

    cancelSceneLoad(sceneKey: string): void {
      engine?.overlay.dismiss()
      if (visit?.sceneKey === sceneKey) endVisit()
      tellStatus()
    },

    /** Called when the player presses "Retry" for a place that could not be loaded. */
    tryAgain(): void {
      unavailableScene = null
      if (visit) go(visit.sceneKey, null)
    },

    restartIfMapLost(textureKeys: string[]): boolean {
      const scene = getActiveScene()
      if (!scene?.mapTextureKeys().some((key) => textureKeys.includes(key))) return false
      go(scene.mapKey, null)
      return true
    },

    onSceneReady(scene: BaseScene): void {
      retry.reset()
      unavailableScene = null
      tellStatus()
      if (engine) sweepMapTextures(engine, scene)
    },

    onSceneLoadError(scene: BaseScene, error: unknown): void {
      if (visit && scene === visit.scene) onLoadFailed(visit, error)
    },
  }
}
