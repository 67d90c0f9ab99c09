/**
 * Keeps the scene in step with the world copy apart from single segments: when a scene is ready, when the viewer
 * changes scenes, and when the world copy starts over. It alone decides when the lanes rest.
 */
import { reportError } from '@/app/telemetry/crash-reports'
import type { Stage, StageScene, SyncMode } from './stage'
import { createViewerTransition } from './viewer-transition'

/**
 * What the lanes do, and why they rest. They rest only for what is there in a moment: what happens never waits for what
 * can't be drawn.
 */
type LaneState = 'drawn' | 'undrawn' | 'awaiting scene' | 'awaiting actors' | 'awaiting world'

export function createSceneSync(stage: Stage) {
  const { world } = stage
  const transition = createViewerTransition(stage.cancelSceneLoad)
  let runId = 0 // raised when all that plays becomes void
  let syncRun = 0 // only the latest sync goes on
  let lanes: LaneState = 'undrawn'
  let awaited: string | null = null // the scene in which a hard reset is to end

  function setLanes(state: LaneState): void {
    lanes = state
    if (state === 'drawn' || state === 'undrawn') world.resumePacketPlayback()
    else world.pausePacketPlayback()
  }

  const viewerScene = () => world.allRolePresences[world.currentRoleId ?? '']?.scene ?? null

  /** Whether a scene matters now. If not, and the viewer's own isn't shown either, that one is started. */
  function isWanted(scene: StageScene): boolean {
    const wanted = viewerScene()
    if (!wanted || wanted === scene.mapKey || transition.isTarget(scene.mapKey)) return true
    const active = stage.getActiveScene()
    console.warn(`[playback] 场景与角色不符: ready=${scene.mapKey}, viewer=${wanted}, active=${active?.mapKey}`)
    // A hard reset starts the viewer's scene itself, but a scene snapshot may have moved the viewer since.
    const isOnItsWay = world.justHardReset && (awaited === null || awaited === wanted)
    if (active?.mapKey !== wanted && !isOnItsWay) start(wanted)
    return false
  }

  /** It will tell when it is ready, or that it can't be had. */
  function start(sceneKey: string): void {
    awaited = world.justHardReset ? sceneKey : null
    setLanes('awaiting scene')
    stage.startSceneImmediate(sceneKey)
  }

  /** The canvas can show scenes from now on. */
  function open(): void {
    const wanted = world.committedScene
    if (wanted) start(wanted)
  }

  /** The viewer's scene can't be had. Until one can, what happens reaches the world copy undrawn. */
  function onSceneUnavailable(): void {
    syncRun++
    setLanes('undrawn')
  }

  async function onSceneReady(scene: StageScene): Promise<void> {
    if (!isWanted(scene)) return
    if (lanes !== 'drawn') setLanes('awaiting actors')
    awaited = world.justHardReset ? scene.mapKey : null
    const run = ++syncRun
    const startedIn = runId
    const revision = world.hardResetRevision
    const isHardReset = world.justHardReset
    const isCurrent = () => syncRun === run && world.hardResetRevision === revision
    const roles = stage.getRoleRuntime()
    const actors = stage.getActorRuntime()

    const steps = [
      async () => actors.ensureActors(world.allActors),
      () => syncActors(scene, isHardReset ? 'take-over' : 'keep', isCurrent),
      () => roles.mountTransitionRoleActors(scene),
      () => actors.mountTransitionActors(scene),
    ]
    for (const step of steps) {
      await leaveOut(scene, step)
      if (!isCurrent() || !isWanted(scene)) return
    }

    const isTarget = transition.isTarget(scene.mapKey)
    const placeViewer = () => roles.ensureCurrentRoleMountedOnScene(scene, !isTarget, world.allRolePresences)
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
    if (isHardReset && runId === startedIn) world.clearJustHardReset()
    setLanes('drawn')
  }

  function failTransition(): void {
    const failed = transition.current()
    abortPlayback()
    failed?.complete()
  }

  /** The world copy has started over: everybody is put where it says. */
  async function handleHardReset(): Promise<void> {
    if (!world.justHardReset) return
    setLanes('awaiting actors')
    const run = ++runId
    syncRun++
    transition.cancel()
    stage.getTimelinePlayer().interruptActiveBeats()
    hardResetActors()

    const scene = stage.getActiveScene()
    const wanted = world.committedScene
    if (!wanted) {
      if (scene) stage.leaveSceneActors(scene)
      world.clearJustHardReset()
      return setLanes(scene ? 'drawn' : 'undrawn')
    }
    if (scene?.mapKey !== wanted) return start(wanted)

    const revision = world.hardResetRevision
    const viewerId = world.currentRoleId
    const isCurrent = () =>
      runId === run &&
      world.justHardReset &&
      world.hardResetRevision === revision &&
      stage.getActiveScene() === scene &&
      world.currentRoleId === viewerId

    scene.resetSceneAnimations()
    await syncActors(scene, 'take-over', isCurrent)
    const presence = world.allRolePresences[viewerId ?? '']
    if (isCurrent() && viewerId && presence) {
      const options = { state: presence, applyState: true, forceApplyOnAlreadyMounted: true }
      await leaveOut(scene, () => stage.getRoleRuntime().mountRoleActorOnScene(viewerId, scene, options))
    }
    if (!isCurrent()) return
    // A scene snapshot may have moved the viewer meanwhile, and nobody else looks while this is under way.
    if (world.committedScene !== wanted) return handleHardReset()
    world.clearJustHardReset()
    setLanes('drawn')
  }

  /** Brings everybody on a scene in line. */
  async function syncActors(scene: StageScene, mode: SyncMode, isCurrent: () => boolean): Promise<void> {
    const presences = world.allRolePresences
    await syncEach(scene, Object.keys(presences), isCurrent, (only) =>
      stage.getRoleRuntime().syncRoleActors(presences, scene, mode, only),
    )
    const states = world.allActors
    await syncEach(scene, Object.keys(states), isCurrent, (only) =>
      stage.getActorRuntime().syncSceneActors(scene, mode, states, only),
    )
  }

  function hardResetActors(): void {
    stage.getRoleRuntime().hardResetRoleActors()
    stage.getActorRuntime().hardResetActors()
  }

  /** The viewer could not follow into another scene: everything stops until the world is loaded again. */
  function abortPlayback(): void {
    setLanes('awaiting world')
    runId++
    syncRun++
    hardResetActors()
    transition.cancel()
    world.resyncForeground('playback-transition-failed')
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
  sync: (only?: ReadonlySet<string>) => Promise<void>,
): Promise<void> {
  if (!isCurrent()) return
  try {
    await sync()
  } catch {
    if (!isCurrent()) return
    await Promise.all(ids.map((id) => leaveOut(scene, () => sync(new Set([id])))))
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
