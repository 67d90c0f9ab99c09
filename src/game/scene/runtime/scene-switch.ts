/**
 * The engine holds one place at a time, and every visit gets a scene object of its own: whatever still waits for an
 * earlier visit finds that one shut down, and a day's walk through the city leaves nothing behind.
 */
import type * as Phaser from 'phaser'
import { createRetryTimer } from '@/app/api/retry-timer'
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
import type { SceneCanvasSource, SceneDeps } from './scene-deps'
import { createMapTextureRecycler } from './texture-budget'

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

/** Shown is a place, or the card. Failed: trying again is unlikely to help; the next place may still be there. */
export type SceneStatus = 'loading' | 'shown' | 'failed'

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
  let missing: { sceneKey: string; load: SceneAssetLoadState } | null = null // wanted, without a scene so far
  let givenUp: string | null = null // a scene that failed, and not for the line

  const getActiveScene = () => (current?.sys.isActive() && current.isPlaybackRenderable() ? current : null)
  const currentIf = (sceneKey: string) => (current?.mapKey === sceneKey ? current : null)

  /** As the rest of the game calls it: the street that the city has once has a name of its own, beside its map's. */
  function placeName(sceneKey: string): string {
    const place = source.places[sceneKey] ?? Object.values(source.places).find(({ scene }) => scene === sceneKey)
    return place?.name || sceneDisplayName(sceneKey)
  }

  function tellStatus(): void {
    if (engine?.overlay.isShowing || getActiveScene()) options.onStatusChange('shown')
    else options.onStatusChange(givenUp === null ? 'loading' : 'failed')
  }

  function endVisit(): void {
    retry.cancel()
    missing = null
    if (!engine || !current) return
    const left = current
    current = null
    options.leaveSceneActors(left)
    engine.game.scene.stop(left).remove(left.mapKey)
  }

  function visit(sceneKey: string, from = getActiveScene()?.mapKey ?? null): void {
    if (!engine) return options.onUnavailable()
    const { game, deps, overlay } = engine
    if (givenUp !== sceneKey) givenUp = null
    try {
      endVisit()
      const map = shelf.fetchFor(sceneKey)
      if (map) return awaitMap(sceneKey, from, map)
      current = sceneFactory(sceneKey, deps, { tolerateUnknownScene: source.tolerateUnknownScene })
      game.scene.add(sceneKey, current, true, { from })
      game.scene.bringToTop(overlay)
      mapTextureKeys.set(current.assetKey, current.mapTextureKeys())
      tellStatus()
    } catch (error) {
      failToStart(sceneKey, error)
    }
  }

  function awaitMap(sceneKey: string, from: string | null, map: Promise<void>): void {
    const mine = (missing = { sceneKey, load: { status: 'loading' } })
    tellStatus()
    map.then(
      () => missing === mine && visit(sceneKey, from),
      (error) => missing === mine && failToStart(sceneKey, error),
    )
  }

  function failToStart(sceneKey: string, error: unknown): void {
    reportError(error, { stage: 'scene_start', errorClass: 'bug', tags: { scene: sceneKey } })
    missing = { sceneKey, load: { status: 'failed', error } }
    goWithout(sceneKey, error)
  }

  function goWithout(sceneKey: string, error: unknown): void {
    // On the viewer's way there, the transition beat fails by it, and the world is loaded again.
    if (options.pendingTransition()?.target === sceneKey) return
    if (environmentKind(error)) retry.later(() => visit(sceneKey, null))
    else givenUp = sceneKey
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
    assetLoadState: (sceneKey: string): SceneAssetLoadState | null =>
      missing?.sceneKey === sceneKey ? missing.load : sceneAssetLoadState(currentIf(sceneKey)),

    open(game: Phaser.Game, deps: SceneDeps): void {
      engine = { game, deps, overlay: new TransitionOverlayScene(deps) }
      game.scene.add(transitionOverlayKey, engine.overlay)
    },

    close(): void {
      retry.reset()
      engine = current = missing = null
    },

    startSceneImmediate(sceneKey: string): void {
      const isMapOnItsWay = missing?.sceneKey === sceneKey && missing.load.status === 'loading'
      if (isMapOnItsWay || currentIf(sceneKey)?.sys.settings.active) return
      engine?.overlay.dismiss()
      visit(sceneKey)
    },

    startScene(sceneKey: string, onComplete: () => void): void {
      const to = placeName(sceneKey)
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
      if (missing?.sceneKey === sceneKey || currentIf(sceneKey)) endVisit()
      tellStatus()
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
      givenUp = null
      tellStatus()
      if (engine) sweepMapTextures(engine, scene)
    },

    onSceneLoadError(scene: BaseScene, error: unknown): void {
      if (scene === current) goWithout(scene.mapKey, error)
    },
  }
}
