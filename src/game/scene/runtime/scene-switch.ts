/**
 * The engine holds one place at a time, and every visit gets a scene object of its own: whatever still waits for an
 * earlier visit finds that one shut down, and a day's walk through the city leaves nothing behind.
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
  /** The viewer's way into another scene, while it is under way. */
  pendingTransition(): { target: string; isSceneReady: boolean } | null
  onStatusChange(status: SceneStatus): void
  /** The viewer's scene can't be had. It is tried again, and so is the next one that the viewer goes to. */
  onUnavailable(): void
}

/** Shown is a place, or the card. Unavailable: its files can't be had; the next place may be there. */
export type SceneStatus = 'loading' | 'shown' | 'unavailable'

/** The viewer's latest change of place, and what has become of it. */
interface Visit {
  sceneKey: string
  scene: BaseScene | null // loading, shown, or stopped by a failure; none before its map is there
  mapLoad: SceneAssetLoadState // as long as there is no scene, which knows better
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
  let visit: Visit | null = null
  let lost: string | null = null // the place that could not be had at the last try

  function getActiveScene(): BaseScene | null {
    const scene = visit?.scene
    return scene?.sys.isActive() && scene.isPlaybackRenderable() ? scene : null
  }

  function tellStatus(): void {
    if (engine?.overlay.isShowing || getActiveScene()) options.onStatusChange('shown')
    else options.onStatusChange(visit?.sceneKey === lost ? 'unavailable' : 'loading')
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
    goWithout(failed, error)
  }

  function goWithout(failed: Visit, error: unknown): void {
    const { sceneKey } = failed
    lost = sceneKey
    // On the viewer's way there, the transition beat fails by it, and the world is loaded again.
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
      if (sceneKey === lost) options.onUnavailable() // nothing waits for it a second time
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

    /** The player asks for a place that could not be had. */
    tryAgain(): void {
      lost = null
      if (visit) go(visit.sceneKey, null)
    },

    /** Builds the place anew when one of these lost textures was its map's. Answers whether it did. */
    restartIfMapLost(textureKeys: string[]): boolean {
      const scene = getActiveScene()
      if (!scene?.mapTextureKeys().some((key) => textureKeys.includes(key))) return false
      go(scene.mapKey, null)
      return true
    },

    onSceneReady(scene: BaseScene): void {
      retry.reset()
      lost = null
      tellStatus()
      if (engine) sweepMapTextures(engine, scene)
    },

    onSceneLoadError(scene: BaseScene, error: unknown): void {
      if (visit && scene === visit.scene) goWithout(visit, error)
    },
  }
}
