/**
 * Keeps the scene in step with the world copy apart from single segments: when a scene is ready, when the viewer
 * changes scenes, and when the world copy starts over. It alone decides when the lanes rest.
 */
import { createViewerTransition } from './change-of-place'
import type { Stage, StageScene, SyncMode } from './stage'
import { inTime } from './waiting-for-pictures'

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

  /** Whether a scene is the one that the viewer is in, or goes to. */
  function isWanted({ mapKey }: StageScene): boolean {
    const wanted = viewerScene()
    return !wanted || wanted === mapKey || transition.isTarget(mapKey)
  }

  /** A scene has got ready for nothing. The viewer's own is started, unless it is shown or on its way. */
  function passOver(scene: StageScene): void {
    const wanted = viewerScene()
    const active = stage.getActiveScene()
    console.warn(`[playback] 场景与角色不符: ready=${scene.mapKey}, viewer=${wanted}, active=${active?.mapKey}`)
    // A hard reset starts the viewer's scene itself, but a scene snapshot may have moved the viewer since.
    const isOnItsWay = world.justHardReset && (awaited === null || awaited === wanted)
    if (wanted && active?.mapKey !== wanted && !isOnItsWay) start(wanted)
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
    if (!isWanted(scene)) return passOver(scene)
    if (lanes !== 'drawn') setLanes('awaiting actors')
    awaited = world.justHardReset ? scene.mapKey : null
    const run = ++syncRun
    const startedIn = runId
    const revision = world.hardResetRevision
    const isHardReset = world.justHardReset

    await inTime(bringEverybody(scene, isHardReset ? 'take-over' : 'keep'))
    if (syncRun !== run || world.hardResetRevision !== revision) return
    if (!isWanted(scene)) return passOver(scene)
    transition.markSceneReady(scene.mapKey)
    if (isHardReset && runId === startedIn) world.clearJustHardReset()
    setLanes('drawn')
  }

  async function bringEverybody(scene: StageScene, mode: SyncMode): Promise<void> {
    await Promise.all(stage.getCast().flatMap((cast) => [cast.sync(scene, mode), cast.mountArrivals(scene)]))
  }

  /** The world copy has started over: everybody is put where it says. */
  async function handleHardReset(): Promise<void> {
    if (!world.justHardReset) return
    setLanes('awaiting actors')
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
    await inTime(bringEverybody(scene, 'take-over'))
    if (!isCurrent()) return
    // A scene snapshot may have moved the viewer meanwhile, and nobody else looks while this is under way.
    if (world.committedScene !== wanted) return handleHardReset()
    world.clearJustHardReset()
    setLanes('drawn')
  }

  /** The viewer could not follow into another scene: everything stops until the world is loaded again. */
  function abortPlayback(): void {
    setLanes('awaiting world')
    runId++
    syncRun++
    for (const cast of stage.getCast()) cast.hardReset()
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
    for (const cast of stage.getCast()) cast.cancelPendingMounts()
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
