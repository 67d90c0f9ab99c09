/**
 * Keeps the scene in step with the world copy apart from single segments: when a scene is ready, when the viewer
 * changes scenes, and when the world copy starts over. It alone decides when the lanes rest.
 */
import { reportError } from '@/app/telemetry/crash-reports'
import type { Stage, StageScene, SyncOptions } from './stage'
import { createViewerTransition } from './viewer-transition'

/**
 * What the lanes do, and why they rest. They rest only for what is there in a moment: what happens never waits for what
 * can't be drawn.
 */
type LaneState = 'drawn' | 'undrawn' | 'awaiting scene' | 'awaiting actors' | 'awaiting world'

export function createSceneSync(stage: Stage) {
  const transition = createViewerTransition(stage.cancelSceneLoad)
  let runId = 0 // raised when all that plays becomes void
  let syncRun = 0 // only the latest sync goes on
  let lanes: LaneState = 'undrawn'
  let awaited: string | null = null // the scene in which a hard reset is to end

  function setLanes(state: LaneState): void {
    lanes = state
    if (state === 'drawn' || state === 'undrawn') stage.resumePacketPlayback()
    else stage.pausePacketPlayback()
  }

  const viewerScene = () => stage.getAllRoleStates()[stage.getCurrentRoleId() ?? '']?.scene ?? null

  /** Whether a scene matters now. If not, and the viewer's own isn't shown either, that one is started. */
  function isWanted(scene: StageScene): boolean {
    const wanted = viewerScene()
    if (!wanted || wanted === scene.mapKey || transition.isTarget(scene.mapKey)) return true
    const active = stage.getActiveScene()
    console.warn(`[playback] 场景与角色不符: ready=${scene.mapKey}, viewer=${wanted}, active=${active?.mapKey}`)
    // A hard reset starts the viewer's scene itself, but a scene snapshot may have moved the viewer since.
    const isOnItsWay = stage.isJustHardReset() && (awaited === null || awaited === wanted)
    if (active?.mapKey !== wanted && !isOnItsWay) start(active, wanted)
    return false
  }

  /** It will tell when it is ready, or that it can't be had. */
  function start(active: StageScene | null, sceneKey: string): void {
    awaited = stage.isJustHardReset() ? sceneKey : null
    setLanes('awaiting scene')
    stage.startSceneImmediate(active, sceneKey)
  }

  /** The canvas can show scenes from now on. */
  function open(): void {
    const wanted = stage.desiredSceneKeyForHardReset()
    if (wanted) start(null, wanted)
  }

  /** The viewer's scene can't be had. Until one can, what happens reaches the world copy undrawn. */
  function onSceneUnavailable(): void {
    syncRun++
    setLanes('undrawn')
  }

  async function onSceneReady(scene: StageScene): Promise<void> {
    if (!isWanted(scene)) return
    if (lanes !== 'drawn') setLanes('awaiting actors')
    awaited = stage.isJustHardReset() ? scene.mapKey : null
    const run = ++syncRun
    const startedIn = runId
    const revision = stage.getHardResetRevision()
    const isHardReset = stage.isJustHardReset()
    const isCurrent = () => syncRun === run && stage.getHardResetRevision() === revision
    const roles = stage.getRoleRuntime()
    const actors = stage.getActorRuntime()

    const steps = [
      async () => actors.ensureActors(stage.getAllActorStates()),
      () => syncActors(scene, isHardReset, isCurrent),
      () => roles.mountTransitionRoleActors(scene),
      () => actors.mountTransitionActors(scene),
    ]
    for (const step of steps) {
      await leaveOut(scene, step)
      if (!isCurrent() || !isWanted(scene)) return
    }

    const isTarget = transition.isTarget(scene.mapKey)
    const placeViewer = () => roles.ensureCurrentRoleMountedOnScene(scene, !isTarget, stage.getAllRoleStates())
    if (isTarget) {
      try {
        await placeViewer()
      } catch (error) {
        if (isCurrent()) failTransition()
        throw error
      }
    } else await leaveOut(scene, placeViewer)
    if (!isCurrent() || !isWanted(scene)) return

    transition.markSceneReady(scene.mapKey)
    if (isHardReset && runId === startedIn) stage.clearJustHardReset()
    setLanes('drawn')
  }

  function failTransition(): void {
    const failed = transition.current()
    abortPlayback()
    failed?.complete()
    stage.onOwnTransitionFailed()
  }

  /** The world copy has started over: everybody is put where it says. */
  async function handleHardReset(): Promise<void> {
    if (!stage.isJustHardReset()) return
    setLanes('awaiting actors')
    const run = ++runId
    syncRun++
    transition.cancel()
    stage.getTimelinePlayer().interruptActiveBeats()
    hardResetActors()

    const scene = stage.getActiveScene()
    const wanted = stage.desiredSceneKeyForHardReset()
    if (!wanted) {
      if (scene) stage.leaveSceneActors(scene)
      stage.clearJustHardReset()
      return setLanes(scene ? 'drawn' : 'undrawn')
    }
    if (scene?.mapKey !== wanted) return start(scene, wanted)

    const revision = stage.getHardResetRevision()
    const viewerId = stage.getCurrentRoleId()
    const isCurrent = () =>
      runId === run &&
      stage.isJustHardReset() &&
      stage.getHardResetRevision() === revision &&
      stage.getActiveScene() === scene &&
      stage.getCurrentRoleId() === viewerId

    scene.resetSceneAnimations()
    await syncActors(scene, true, isCurrent)
    const presence = stage.getAllRoleStates()[viewerId ?? '']
    if (isCurrent() && viewerId && presence) {
      const options = { state: presence, applyState: true, forceApplyOnAlreadyMounted: true }
      await leaveOut(scene, () => stage.getRoleRuntime().mountRoleActorOnScene(viewerId, scene, options))
    }
    if (!isCurrent()) return
    // A scene snapshot may have moved the viewer meanwhile, and nobody else looks while this is under way.
    if (stage.desiredSceneKeyForHardReset() !== wanted) return handleHardReset()
    stage.clearJustHardReset()
    setLanes('drawn')
  }

  /** Brings everybody on a scene in line. `force`: also those in place or busy. */
  async function syncActors(scene: StageScene, force: boolean, isCurrent: () => boolean): Promise<void> {
    const presences = stage.getAllRoleStates()
    await syncEach(scene, Object.keys(presences), isCurrent, (only) =>
      stage.getRoleRuntime().syncRoleActors(presences, scene, force, { takeoverBusyActors: force, ...only }),
    )
    const states = stage.getAllActorStates()
    await syncEach(scene, Object.keys(states), isCurrent, (only) =>
      stage.getActorRuntime().syncSceneActors(scene, force, states, { takeoverBusyActors: force, ...only }),
    )
  }

  function hardResetActors(): void {
    stage.getRoleRuntime().hardResetRoleActors()
    stage.getActorRuntime().hardResetActors()
  }

  /** Stops everything until the world is loaded again. */
  function abortPlayback(): void {
    setLanes('awaiting world')
    runId++
    syncRun++
    hardResetActors()
    transition.cancel()
  }

  /** The scene goes away. */
  function reset(): void {
    transition.cancel()
    runId++
    syncRun++
    setLanes('undrawn')
    stage.getTimelinePlayer().reset()
    stage.getRoleRuntime().cancelPendingMounts()
    stage.getActorRuntime().cancelPendingMounts()
  }

  return {
    transition,
    runId: () => runId,
    lanes: () => lanes,
    open,
    onSceneReady,
    onSceneUnavailable,
    handleHardReset,
    abortPlayback,
    reset,
  }
}

/** All at once; when that fails, one by one, so that only those are missing that can't be shown. */
async function syncEach(
  scene: StageScene,
  ids: string[],
  isCurrent: () => boolean,
  sync: (only: SyncOptions) => Promise<void>,
): Promise<void> {
  if (!isCurrent()) return
  try {
    await sync({})
  } catch {
    if (!isCurrent()) return
    await Promise.all(ids.map((id) => leaveOut(scene, () => sync({ actorIds: new Set([id]) }))))
  }
}

/** Somebody who can't be shown is reported and left out; the scene goes on without. */
async function leaveOut(scene: StageScene, step: () => Promise<unknown>): Promise<void> {
  try {
    await step()
  } catch (error) {
    reportError(error, { stage: 'scene_actor_sync', errorClass: 'bug', tags: { scene: scene.mapKey } })
  }
}
