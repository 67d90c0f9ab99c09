/** Starts and ends the live view of the city: the game engine, its scenes and the actors in them. */
import type * as Phaser from 'phaser'
import { shallowRef, watch } from 'vue'
import { registerDiagnostics, reportError } from '@/app/telemetry/crash-reports'
import { releaseAllSheets } from '@/game/sprites/sheets/sheet-compositor'
import { resolveTokenColor } from '@/ui-kit/tokens/read-tokens'
import type { SceneActor } from '../actor/scene-actor'
import type { CameraFollowState } from '../camera/camera-director'
import type { Size } from '../engine/canvas-sizing'
import { engineDiagnostics } from '../engine/crash-report'
import { createGameHost, type GameHost } from '../engine/game-host'
import { waitForWebFont } from '../engine/late-font'
import { createSheetSweeper } from '../engine/memory/actor-sheets'
import { forgetFontMetrics } from '../engine/pixel-text'
import { waitUntilVisible } from '../engine/wait-until-visible'
import type { BaseScene } from '../scenes/base-scene'
import { createActorRegistry } from './cast/actor-registry'
import { createEnginePuppetry } from './cast/engine-puppetry'
import { createFirstFrame, fetchFirstPlace } from './first-place'
import { createMapShelf } from './map-prefetch'
import type { SceneCanvasSource } from './scene-deps'
import { createSceneSwitch, type SceneStatus } from './scene-switch'
import { createStageKeeper, type StageKeeper } from './stage-keeper'
import { actorTransitionEvent } from './transition-beats'

interface LiveCanvasOptions {
  source: SceneCanvasSource
  designSize(): Size
  onCameraFollowStateChange(state: CameraFollowState): void
  /** Called when a place is drawn with its actors. */
  onDrawn(): void
}

export type LiveCanvas = ReturnType<typeof createLiveCanvas>

export function createLiveCanvas({ source, designSize, onCameraFollowStateChange, onDrawn }: LiveCanvasOptions) {
  const status = shallowRef<SceneStatus | 'failed'>('loading')
  const life = new AbortController()
  const shelf = createMapShelf(life.signal)
  const firstFrame = createFirstFrame()
  let host: GameHost | null = null

  // Sweeper, registry, scenes and keeper call each other, so none may call another before all are created.
  const sweeper = createSheetSweeper({
    getGame: () => host?.game ?? null,
    getActors: () => registry.values(),
    isCapped: (roleId): boolean => keeper.runtime.displayCap.isCapped(roleId),
  })
  const registry = createActorRegistry<SceneActor>(sweeper.request)
  const scenes = createSceneSwitch({
    source,
    shelf,
    leaveSceneActors: registry.leaveScene,
    pendingTransition: () => keeper.runtime.controller.pendingTransition(),
    onStatusChange(now) {
      if (!life.signal.aborted) status.value = now
    },
    onUnavailable: () => keeper.runtime.controller.onSceneUnavailable(),
  })
  const { getActiveScene } = scenes
  const keeper: StageKeeper = createStageKeeper({
    source,
    scenes,
    registry,
    puppetry: createEnginePuppetry(source),
    onRoleHiddenFromDisplay: sweeper.request,
    beforeRepair: () => host?.resize(),
  })

  const city = { source, registry, runtime: keeper.runtime, getActiveScene }
  const diagnostics = (): Record<string, unknown> => engineDiagnostics(host, city)

  // Tells the scene when places, the farm or the choice of shown names change. The keeper handles changes of actors.
  const endings = [
    watch(
      () => source.places,
      () => getActiveScene()?.syncPlaces(),
    ),
    watch(
      () => source.nameLabelPriorityRoleIds,
      () => getActiveScene()?.nameLabels.refreshVisibility(),
    ),
    watch(
      () => source.sceneFarmState,
      (farm) => farm && getActiveScene()?.mapKey === farm.farm_place_id && getActiveScene()?.farm?.apply(farm),
    ),
    registerDiagnostics('engine', diagnostics),
  ]

  async function boot(parent: HTMLElement): Promise<void> {
    const { committedScene } = source
    try {
      const [game, handOverFirstPlace] = await Promise.all([
        waitUntilVisible(life.signal).then(() => startEngine(parent)),
        committedScene ? fetchFirstPlace(source, shelf, committedScene) : null,
        waitForWebFont(onLateFont),
      ])
      if (life.signal.aborted) return
      // If the place has changed meanwhile, the textures of the first one aren't added: they would never be freed.
      if (source.committedScene === committedScene) handOverFirstPlace?.(game)
      openScenes(game)
    } catch (error) {
      if (life.signal.aborted) return
      reportError(error, { stage: 'engine_boot', errorClass: 'bug', extra: { visibility: document.visibilityState } })
      fail()
    }
  }

  /** Starts the engine; resolves when scenes can be added. If the start fails, the host calls `onBootError` instead. */
  const startEngine = (parent: HTMLElement): Promise<Phaser.Game> =>
    new Promise((onReady) => {
      if (life.signal.aborted) return
      host = createGameHost({
        parent,
        backgroundColor: resolveTokenColor('--px-border'),
        designSize,
        isStageHeld: firstFrame.isHeld,
        onReady,
        onContextRestored: () => keeper.scheduleRepair('restorewebgl'),
        onRepeatedStepFailure: () => keeper.scheduleRepair('engine-step-failed'),
        onPurged: (textureKeys) => scenes.restartIfMapLost(textureKeys) || keeper.scheduleRepair('objects-purged'),
        onBootError: fail,
      })
      host.game.events.on(actorTransitionEvent, keeper.handleViewerTransition)
    })

  function openScenes(game: Phaser.Game): void {
    scenes.open(game, {
      world: source,
      mapData: shelf.maps,
      getActor: registry.get,
      getSceneRoleIds: keeper.runtime.roleRuntime.getSceneRoleIds,
      getSceneActorIds: registry.getSceneActorIds,
      onCameraFollowStateChange,
      // Deferred, because the handler may stop this scene, which must not happen inside the engine's own call.
      onSceneReady: (scene) => queueMicrotask(() => onSceneReady(scene)),
      onSceneLoadError: scenes.onSceneLoadError,
    })
    source.registerSegmentPlayer(keeper.segmentPlayer)
    keeper.runtime.controller.open()
    // Shows an empty flat until the scene of the player's resident is known, which may take long.
    if (!source.committedScene) scenes.startSceneImmediate('home_public')
  }

  function onSceneReady(scene: BaseScene): void {
    if (scene !== getActiveScene()) return
    scenes.onSceneReady(scene)
    sweeper.request() // frees the sheets that no actor needs any more, such as those of an earlier look
    const cast = keeper.onSceneReady(scene)
    firstFrame.waitFor(cast)
    // Waits for `cast` first, because the engine emits 'postrender' even while it draws nothing. The timer lets the
    // browser show the first frame with actors before anything else begins.
    void cast.then(() => host?.game.events.once('postrender', () => setTimeout(afterFirstFrame)))
  }

  function afterFirstFrame(): void {
    if (life.signal.aborted) return
    shelf.fetchOthers()
    onDrawn()
  }

  function onLateFont(): void {
    forgetFontMetrics()
    host?.resize() // resizing also restyles the labels
  }

  /** Called when the engine can't run. The rest of the game goes on. */
  function fail(): void {
    if (life.signal.aborted) return
    destroy()
    status.value = 'failed'
  }

  function destroy(): void {
    if (life.signal.aborted) return
    life.abort()
    source.registerSegmentPlayer(null)
    for (const end of endings) end()
    keeper.stop()
    sweeper.stop()
    scenes.close()
    host?.destroy()
    host = null
    releaseAllSheets()
  }

  return { ...city, status, tryAgain: scenes.tryAgain, diagnostics, boot, destroy }
}
