/**
 * Animates on the scene what the backend reports of each actor. While an actor has nothing to play, its place and pose
 * follow the client's copy of the world.
 */
import { watch } from 'vue'
import { currentLocale } from '@/app/messages/catalogue'
import { reportError } from '@/app/telemetry/crash-reports'
import type { SyncMode, SegmentPlayer } from '@/game/core/playback/stage'
import { inTime } from '@/game/core/playback/waiting-for-pictures'
import type { ActorRegistry } from './cast/actor-registry'
import type { CastScene, Puppetry } from './cast/cast-types'
import { createActorMetadataWatcher } from './cast/actor-metadata-watcher'
import { createVisualRepairScheduler, type RepairReason } from './repairs/repair-scheduler'
import { createSecondTries } from './repairs/second-tries'
import { createVisualRepair } from './repairs/visual-repair'
import type { SceneCanvasSource } from './scene-deps'
import { createSceneRuntime, type SceneSwitch } from './scene-runtime'
import { createViewerTransitionHandler } from './transition-beats'

interface StageKeeperOptions {
  source: SceneCanvasSource
  scenes: SceneSwitch
  registry: ActorRegistry
  puppetry: Puppetry
  onRoleHiddenFromDisplay(): void
  beforeRepair(): void
}

const reported =
  (stage: string, tags = {}) =>
  (error: unknown): void =>
    reportError(error, { stage, errorClass: 'bug', tags })

export type StageKeeper = ReturnType<typeof createStageKeeper>

export function createStageKeeper(options: StageKeeperOptions) {
  const { source, scenes, registry } = options
  let sceneLeft: string | null = null // the scene that the player's resident has just left
  let heldRepair: { reason: RepairReason; force: boolean } | null = null
  let isStopped = false

  /**
   * Whether the player's resident has left a scene, but the client's copy of the world still places the resident there.
   * That copy is then outdated, so the actors on the scene are not adjusted to it.
   */
  const isViewerAhead = () => sceneLeft !== null && sceneLeft === source.committedScene

  function getCommittedScene(): CastScene | null {
    const scene = isStopped || isViewerAhead() || source.justHardReset ? null : scenes.getActiveScene()
    return scene?.mapKey === source.committedScene ? scene : null
  }

  function onActorFailed(actorId: string, error: unknown): void {
    reported('scene_actor_sync', { scene: source.committedScene })(error)
    secondTries.addAfter(error, [actorId])
  }

  function onActorDeferred(actorId: string, wasToPose = false): void {
    watcher.deferActor(actorId)
    if (wasToPose) secondTries.add(actorId)
  }

  const runtime = createSceneRuntime({ ...options, onActorFailed, onActorDeferred })
  const { controller, roleRuntime, actorRuntime } = runtime

  /** Adjusts the actors on the active scene to the world copy: all of them, or only `actorIds`. */
  async function sync(mode: SyncMode, actorIds?: ReadonlySet<string>): Promise<void> {
    const scene = getCommittedScene()
    if (scene) await Promise.all(runtime.cast.map((cast) => cast.sync(scene, mode, actorIds)))
  }
  const syncGently = (actorIds?: ReadonlySet<string>) =>
    void sync('keep', actorIds).catch(reported('committed_scene_sync'))

  const secondTries = createSecondTries({
    isBusy: (actorId) => source.isVisualLaneBusyFor(actorId),
    tryAgain(actorIds) {
      sync('pose', actorIds).catch(reported('second_try'))
      return getCommittedScene() !== null
    },
  })

  const { findNeed, repairCommittedScene } = createVisualRepair({
    ...options,
    runtime,
    sync,
    isAwaited: secondTries.has,
  })

  const watcher = createActorMetadataWatcher({
    source,
    getCommittedScene,
    needsRepair: (scene) => findNeed(scene) !== null,
    actorMountKey: actorRuntime.actorMountKey,
    syncActorMetadata: (scene, actorIds) => void actorRuntime.syncMetadata(scene, actorIds),
    sync: syncGently,
  })

  async function repair(reason: RepairReason, force: boolean): Promise<void> {
    if (isViewerAhead()) heldRepair = { reason, force: force || Boolean(heldRepair?.force) }
    else await repairCommittedScene(reason, force)
  }

  const scheduler = createVisualRepairScheduler({
    repair(reason, force) {
      options.beforeRepair()
      return repair(reason, force)
    },
    onError: reported('visual_repair'),
  })

  function onWorldCaughtUp(): void {
    sceneLeft = null
    if (heldRepair) scheduler.schedule(heldRepair.reason, heldRepair)
    heldRepair = null
  }

  function followCommit(): void {
    onWorldCaughtUp()
    repair('store-commit', false).catch(reported('committed_scene_repair', { reason: 'store-commit' }))
  }

  /** Shows the outcome of a segment or a group. If pictures fail to load, the poses are tried again later. */
  async function commit(actorIds: string[], show: () => Promise<void>): Promise<void> {
    try {
      await show()
    } catch (error) {
      secondTries.addAfter(error, actorIds)
      throw error
    }
  }

  const segmentPlayer: SegmentPlayer = {
    playSegment: controller.playSegment,
    playGroup: controller.playGroup,
    commitSegment: (segment) => commit([segment.actorId], () => controller.commitSegment(segment)),
    commitGroup: (group) => commit(group.participants, () => controller.commitGroup(group)),
    syncSceneSnapshot: async () => void (await inTime(sync('pose'))),
    syncRoleMetadata: async (ids) => void (await inTime(roleRuntime.syncMetadata(scenes.getActiveScene(), ids))),
    onLaneIdle(actorId) {
      // Once the player's resident has no more beats to play, the world copy decides again which scene is shown.
      if (actorId === source.currentRoleId && isViewerAhead()) followCommit()
      watcher.onLaneIdle(actorId)
    },
  }

  async function followHardReset(): Promise<void> {
    if (!source.justHardReset) return
    onWorldCaughtUp()
    watcher.resetDeferred()
    await controller.handleHardReset()
    scheduler.schedule('hard-reset', { delayMs: 0 })
  }

  const watches = [
    watch(
      () => source.hardResetRevision,
      () => followHardReset().catch(reported('hard_reset')),
    ),
    // Shows the scene that the world copy has changed to, unless the player's resident has already left that scene.
    watch(
      () => source.committedScene,
      () => isViewerAhead() || followCommit(),
    ),
    watch(
      () => source.nameLabelPriorityRoleIds.join(),
      () => syncGently(),
    ),
    watch([() => source.allRolePresences, currentLocale], () => roleRuntime.syncNamesAndTitles()),
  ]

  return {
    runtime,
    segmentPlayer,
    scheduleRepair: scheduler.schedule,

    handleViewerTransition: createViewerTransitionHandler({
      registry,
      getCurrentRoleId: () => source.currentRoleId,
      getActiveScene: scenes.getActiveScene,
      beginPendingTransition(sceneKey, resolve) {
        sceneLeft = source.committedScene
        return controller.beginPendingTransition(sceneKey, resolve)
      },
      startScene: scenes.startScene,
    }),

    onSceneReady: (scene: CastScene): Promise<void> =>
      controller.onSceneReady(scene).catch(reported('scene_ready', { scene: scene.mapKey })),

    stop(): void {
      isStopped = true
      for (const stopWatching of watches) stopWatching()
      watcher.stop()
      scheduler.stop()
      secondTries.stop()
      controller.reset()
      registry.clear()
    },
  }
}
