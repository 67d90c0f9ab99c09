/**
 * Brings the whole scene in line with the world copy: when a scene is ready, when the viewer changes scenes, and after
 * a hard reset, in which a snapshot has replaced the world copy. Only this file pauses and resumes the lanes. A lane is
 * the queue of what one actor does next.
 */
import type { Stage, StageScene, SyncMode } from './stage'
import { createViewerTransition } from './viewer-transition'
import { inTime } from './waiting-for-pictures'

/**
 * The lanes run with a scene ('drawn') or without one ('undrawn'), or are paused until something is ready. Pauses must
 * be short, because packets don't update the world copy during a pause.
 */
type LaneState = 'drawn' | 'undrawn' | 'awaiting scene' | 'awaiting actors' | 'awaiting world'

export function createSceneSync(stage: Stage) {
  const { world } = stage
  const transition = createViewerTransition(stage.cancelSceneLoad)
  let runId = 0 // incremented when all playback is cancelled
  let syncRun = 0 // incremented by every sync; only the latest sync continues
  let laneState: LaneState = 'undrawn'
  let awaited: string | null = null // a hard reset is over when this scene is ready

  function setLaneState(state: LaneState): void {
    laneState = state
    if (state === 'drawn' || state === 'undrawn') world.resumePacketPlayback()
    else world.pausePacketPlayback()
  }

  /**
   * Returns the viewer's scene. `world.committedScene` is null while some of the viewer's own data is missing, such as
   * its possessions. If `isWanted` used that value, it would accept any scene meanwhile.
   */
  const viewerScene = () => world.allRolePresences[world.currentRoleId ?? '']?.scene ?? null

  function isWanted({ mapKey }: StageScene): boolean {
    const wanted = viewerScene()
    return !wanted || wanted === mapKey || transition.isTarget(mapKey)
  }

  /** Ignores a scene that is ready but not the viewer's. Starts the viewer's scene, unless it is shown or loading. */
  function ignoreScene(scene: StageScene): void {
    const wanted = viewerScene()
    const active = stage.getActiveScene()
    console.warn(`[playback] 场景与角色不符: ready=${scene.mapKey}, viewer=${wanted}, active=${active?.mapKey}`)
    // During a hard reset, `handleHardReset` starts the viewer's scene. But if a scene snapshot has moved the viewer
    // since then, the reset waits for the wrong scene, and the viewer's new scene must be started here.
    const isOnItsWay = world.justHardReset && (awaited === null || awaited === wanted)
    if (wanted && active?.mapKey !== wanted && !isOnItsWay) start(wanted)
  }

  /** Once the scene has loaded or failed, `onSceneReady` or `onSceneUnavailable` is called. */
  function start(sceneKey: string): void {
    awaited = world.justHardReset ? sceneKey : null
    setLaneState('awaiting scene')
    stage.startSceneImmediate(sceneKey)
  }

  /** Called when the canvas can show scenes. */
  function open(): void {
    const wanted = world.committedScene
    if (wanted) start(wanted)
  }

  /** Called when the viewer's scene could not be loaded. Until a scene is ready, packets update only the world copy. */
  function onSceneUnavailable(): void {
    syncRun++
    setLaneState('undrawn')
  }

  async function onSceneReady(scene: StageScene): Promise<void> {
    if (!isWanted(scene)) return ignoreScene(scene)
    if (laneState !== 'drawn') setLaneState('awaiting actors')
    awaited = world.justHardReset ? scene.mapKey : null
    const run = ++syncRun
    const startedIn = runId
    const revision = world.hardResetRevision
    const isHardReset = world.justHardReset

    await inTime(bringEverybody(scene, isHardReset ? 'take-over' : 'keep'))
    if (syncRun !== run || world.hardResetRevision !== revision) return
    if (!isWanted(scene)) return ignoreScene(scene)
    transition.markSceneReady(scene.mapKey)
    if (isHardReset && runId === startedIn) world.clearJustHardReset()
    setLaneState('drawn')
  }

  async function bringEverybody(scene: StageScene, mode: SyncMode): Promise<void> {
    await Promise.all(stage.getCast().flatMap((cast) => [cast.sync(scene, mode), cast.mountArrivals(scene)]))
  }

  /** Called when a snapshot has replaced the world copy. Puts all actors where the snapshot has them. */
  async function handleHardReset(): Promise<void> {
    if (!world.justHardReset) return
    setLaneState('awaiting actors')
    const run = ++runId
    syncRun++
    transition.cancel()
    stage.getTimelinePlayer().interruptActiveBeats()
    for (const cast of stage.getCast()) cast.hardReset()

    const scene = stage.getActiveScene()
    const wanted = world.committedScene
    if (!wanted) {
      if (scene) stage.leaveSceneActors(scene)
      world.clearJustHardReset()
      return setLaneState(scene ? 'drawn' : 'undrawn')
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
    await inTime(bringEverybody(scene, 'take-over'))
    if (!isCurrent()) return
    // A scene snapshot may have moved the viewer meanwhile, and nothing else checks that during a hard reset.
    if (world.committedScene !== wanted) return handleHardReset()
    world.clearJustHardReset()
    setLaneState('drawn')
  }

  /** Called when the viewer's transition has failed. Stops all playback until the world is loaded again. */
  function abortPlayback(): void {
    setLaneState('awaiting world')
    runId++
    syncRun++
    for (const cast of stage.getCast()) cast.hardReset()
    transition.cancel()
    world.resyncForeground('playback-transition-failed')
  }

  /** Called when the canvas is closed. */
  function reset(): void {
    transition.cancel()
    runId++
    syncRun++
    setLaneState('undrawn')
    stage.getTimelinePlayer().reset()
    for (const cast of stage.getCast()) cast.cancelPendingMounts()
  }

  return {
    transition,
    runId: () => runId,
    laneState: () => laneState,
    open,
    onSceneReady,
    onSceneUnavailable,
    handleHardReset,
    abortPlayback,
    reset,
  }
}
