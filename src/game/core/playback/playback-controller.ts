/**
 * Plays segments on the scene: decides whether a segment can be seen, mounts the actors that it needs, and shows its
 * outcome. The result says whether the segment was played, skipped or cancelled; a failure throws. Errors and
 * unexpected skips are reported by playback-reports.ts, not here.
 */
import { awaitPendingMount, markActorLeft, type MountResult, VisualActorMountError } from './actor-mounts'
import { BeatTimeoutError } from './beat-time-limit'
import {
  beatAnchorTo,
  filterGroupStepForScene,
  isBeatOfScene,
  isTransitionBeat,
  type Beat,
  type GroupStep,
  type TransitionBeat,
  type VisualState,
} from './beats'
import type { GroupSegment, IndependentSegment } from './packets'
import { createSceneSync } from './pause-until-ready'
import type { Stage, StageScene, PlaybackResult, SkipReason } from './stage'
import { withTransitionFailure } from './viewer-transition'

const PLAYED: PlaybackResult = { status: 'played' }
const CANCELLED: PlaybackResult = { status: 'cancelled', reason: 'timeline_replaced' }
const skipped = (reason: SkipReason, unexpected = false): PlaybackResult => ({ status: 'skipped', reason, unexpected })

/** Thrown to leave a step of playback after all playback was cancelled. */
class RunOver extends Error {}

export function createVisualPlaybackController(stage: Stage) {
  const { world } = stage
  const sync = createSceneSync(stage)

  const isViewer = (actorId: string) => actorId === world.currentRoleId
  const isResident = (actorId: string) => Object.hasOwn(world.allRolePresences, actorId)
  const isKnown = (actorId: string) => isResident(actorId) || Object.hasOwn(world.allActors, actorId)
  const isShown = (actorId: string, scene: StageScene) => {
    const actor = stage.getActor(actorId)
    return actor?.scene === scene && Boolean(actor.sprite)
  }

  /** The number of shown residents is limited, but those who interact with the viewer are always shown. */
  function mayShow(actorId: string, { mapKey }: StageScene, isForViewer: boolean): boolean {
    if (!isResident(actorId) || isViewer(actorId)) return true
    if (isForViewer) stage.displayCap.pin(mapKey, actorId)
    return isForViewer || stage.displayCap.admit(mapKey, actorId)
  }

  /**
   * Adds actors to the scene, or poses those that are there already. Each is shown once its pictures have loaded, in
   * the state that the world copy has at that moment.
   */
  function bringIn(actorIds: string[]): void {
    const scene = stage.getActiveScene()
    if (!scene || !isReady() || actorIds.length === 0) return
    for (const runtime of stage.getCast()) void runtime.sync(scene, 'take-over', new Set(actorIds))
  }

  const isReady = () => sync.laneState() === 'drawn'
  const notReady = () => skipped('not_ready', sync.laneState() !== 'undrawn')

  /** Awaits a step of playback. Throws if all playback was cancelled meanwhile, so that the caller stops, too. */
  async function during<Result>(runId: number, step: Promise<Result>): Promise<Result> {
    const result = await step
    if (sync.runId() !== runId) throw new RunOver()
    return result
  }

  async function playSegment(segment: IndependentSegment): Promise<PlaybackResult> {
    if (!isReady()) return notReady()
    const runId = sync.runId()
    try {
      await during(runId, sync.transition.whenOver())
      return isReady() ? await during(runId, playOnScene(segment, runId)) : CANCELLED
    } catch (error) {
      if (error instanceof RunOver) return CANCELLED
      if (sync.runId() === runId) stage.getTimelinePlayer().interruptActor(segment.actorId)
      throw error
    }
  }

  /** Plays a segment, or skips it if it can't be seen. In both cases, the packet queue then calls `commitSegment`. */
  async function playOnScene(segment: IndependentSegment, runId: number): Promise<PlaybackResult> {
    const { actorId, beats } = segment
    const timeline = stage.getTimelinePlayer()
    const scene = stage.getActiveScene()
    const transition = beats.find(isTransitionBeat)
    const isOwnTransition = isViewer(actorId) && transition !== undefined
    const isOnScene = scene !== null && concernsScene(segment, scene.mapKey)
    if (takesOver(segment)) timeline.interruptActor(actorId)

    if (scene && (isOnScene || isOwnTransition)) {
      if (!mayShow(actorId, scene, false)) return skipped('display_capped')
      if (isResident(actorId) || stage.getActor(actorId)?.scene !== scene) {
        const mount = await during(runId, mountForPlayback(actorId, scene, transition?.from_scene))
        if (mount?.cancelled && stage.getActor(actorId)?.scene !== scene) {
          const { cancellationReason } = mount
          if (cancellationReason === 'scene_closed') return skipped('off_scene')
          if (cancellationReason === 'late') return playUnseen(segment, runId, isOwnTransition)
          throw new VisualActorMountError('segment', cancellationReason, actorId, scene.mapKey, segment.packetSeq)
        }
      }
    }
    if (!scene) return skipped('off_scene') // while a scene is loading, there is no active scene
    if (stage.getActor(actorId)?.scene !== scene) {
      if (isOwnTransition) throw new Error(`当前角色 transition 开播前未挂载: actor=${actorId}, scene=${scene.mapKey}`)
      warnUnseen(segment, scene)
      if (!isOnScene) return skipped('off_scene')
      return isKnown(actorId) ? skipped('actor_not_mounted', true) : skipped('actor_not_known')
    }
    if (!isOnScene && !transition) {
      warnUnseen(segment, scene)
      return skipped('off_scene')
    }

    try {
      await during(runId, timeline.playSegmentBeats(actorId, beats, runId))
    } catch (error) {
      if (!isOwnTransition || sync.runId() !== runId) throw error
      throw failOwnTransition(error, transition, segment, actorId)
    }
    return PLAYED
  }

  /** Waits as long as the beats last. If the actor's pictures arrive meanwhile, the remaining beats are drawn. */
  async function playUnseen(
    { actorId, beats }: IndependentSegment,
    runId: number,
    isOwnTransition: boolean,
  ): Promise<PlaybackResult> {
    bringIn([actorId])
    // Without pictures, the viewer's transition is not played. The scene changes when the world copy has the viewer in
    // the new scene.
    if (!isOwnTransition) await during(runId, stage.getTimelinePlayer().playSegmentBeats(actorId, beats, runId))
    return skipped('pictures_late')
  }

  async function mountForPlayback(actorId: string, scene: StageScene, fromScene?: string): Promise<MountResult | null> {
    for (const runtime of stage.getCast()) {
      const result = await runtime.mountForPlayback(actorId, scene, fromScene)
      if (result) return result
    }
    return null
  }

  /** Stops all playback until the next snapshot. Returns the error to throw. */
  function failOwnTransition(
    error: unknown,
    beat: TransitionBeat,
    { kind, packetSeq }: IndependentSegment | GroupSegment,
    actorId: string,
  ): Error {
    const pending = sync.transition.isTarget(beat.to_scene) ? sync.transition.current() : null
    const isTimeout = error instanceof BeatTimeoutError
    const failure = withTransitionFailure(error, {
      fromScene: beat.from_scene,
      toScene: beat.to_scene,
      waitingFor: pending && (pending.isSceneReady ? 'overlay' : pending.isOverlayDone ? 'scene_ready' : 'both'),
      sceneReadyComplete: pending && pending.isSceneReady,
      overlayComplete: pending && pending.isOverlayDone,
      activeScene: stage.getActiveScene()?.mapKey ?? null,
      committedScene: world.committedScene,
      packetSeq,
      playbackKind: kind === 'group' ? 'group' : 'segment',
      playbackActorId: isTimeout ? error.actorId : actorId,
      timeoutMs: isTimeout ? error.deadlineMs : null,
      msSinceForegroundResyncBeforeRecovery:
        world.lastResyncAtMs === null ? null : Math.round(performance.now() - world.lastResyncAtMs),
    })
    sync.abortPlayback()
    return failure
  }

  async function playGroup(segment: GroupSegment): Promise<PlaybackResult> {
    if (!isReady()) return notReady()
    const runId = sync.runId()
    for (const actorId of segment.participants) stage.getTimelinePlayer().interruptActor(actorId)
    let hasPlayed = false
    try {
      for (const step of segment.steps) {
        await during(runId, sync.transition.whenOver())
        if (await during(runId, playStep(step, segment, runId))) hasPlayed = true
      }
    } catch (error) {
      if (error instanceof RunOver) return CANCELLED
      throw error
    }
    return hasPlayed ? PLAYED : skipped('off_scene')
  }

  /** Plays one step of a group. False if the active scene shows nothing of the step. */
  async function playStep(step: GroupStep, segment: GroupSegment, runId: number): Promise<boolean> {
    const timeline = stage.getTimelinePlayer()
    try {
      const shown = await during(runId, prepareStep(step, segment, runId))
      if (shown) await during(runId, timeline.playGroupStep(shown, runId))
      return shown !== null
    } catch (error) {
      if (sync.runId() !== runId) throw error
      for (const actorId of segment.participants) timeline.interruptActor(actorId)
      const viewerId = world.currentRoleId ?? ''
      const beat = step.tracks[viewerId]
      const isOthersTimeout = error instanceof BeatTimeoutError && error.beat !== beat
      if (!beat || !isTransitionBeat(beat) || isOthersTimeout) throw error
      throw failOwnTransition(error, beat, segment, viewerId)
    }
  }

  /** Mounts the actors of a step. Returns the part of the step that the active scene shows; null if there is none. */
  async function prepareStep(step: GroupStep, segment: GroupSegment, runId: number): Promise<GroupStep | null> {
    const { packetSeq } = segment
    const scene = stage.getActiveScene()
    const here = scene && filterGroupStepForScene(step, scene.mapKey)
    if (!here) return null
    const viewerId = world.currentRoleId ?? ''
    const viewerPlays = Object.hasOwn(here.tracks, viewerId)
    const tracks = Object.entries(here.tracks).filter(([actorId]) => mayShow(actorId, scene, viewerPlays))
    if (tracks.length === 0) return null
    const viewerBeat = step.tracks[viewerId]
    if (viewerBeat && !viewerPlays && isTransitionBeat(viewerBeat)) {
      throw new Error(`group viewer transition 与当前 scene 不相交: actor=${viewerId}, scene=${scene.mapKey}`)
    }

    const mounting = tracks.map(async ([actorId, beat]) => {
      if (!isResident(actorId) && isShown(actorId, scene)) return null
      return mountForPlayback(actorId, scene, isTransitionBeat(beat) ? beat.from_scene : undefined)
    })
    const mounts = await during(runId, Promise.allSettled(mounting))
    const results = mounts.map((mount) => {
      if (mount.status === 'rejected') throw mount.reason
      return mount.value
    })
    if (results.some((mount) => mount?.cancellationReason === 'scene_closed')) return null
    for (const [index, [actorId]] of tracks.entries()) {
      if (isShown(actorId, scene)) continue
      const reason = results[index]?.cancellationReason ?? (isKnown(actorId) ? 'missing_sprite' : 'actor_not_known')
      if (reason === 'late') bringIn([actorId])
      else throw new VisualActorMountError('group_step', reason, actorId, scene.mapKey, packetSeq)
    }
    return { tracks: Object.fromEntries(tracks) }
  }

  async function commitSegment(segment: IndependentSegment): Promise<void> {
    const { actorId, endState, exit, roleIntros } = segment
    if (takesOver(segment)) stage.getTimelinePlayer().interruptActor(actorId)
    await applyOutcome(endState && !exit ? { [actorId]: endState } : {}, exit ? [actorId] : [])
    // A packet may introduce a resident without a pose. Then nothing else would put this resident on the scene.
    if (roleIntros[actorId] && !endState && isMissing(actorId)) bringIn([actorId])
  }

  async function commitGroup({ participants, endStates, exits }: GroupSegment): Promise<void> {
    for (const actorId of participants) stage.getTimelinePlayer().interruptActor(actorId)
    const staying = Object.entries(endStates).filter(([actorId]) => !exits.has(actorId))
    await applyOutcome(Object.fromEntries(staying), [...exits])
  }

  /** Poses all actors at once. If one of them fails or is late, the others are still posed. */
  async function applyOutcome(endStates: Record<string, VisualState>, exits: string[]): Promise<void> {
    const runId = sync.runId()
    const scenes = new Map(Object.keys(endStates).map((actorId) => [actorId, stage.getActor(actorId)?.scene]))
    const shown = Object.entries(endStates).filter(([actorId, state]) => canPose(actorId, state))
    const readiness = await stage.getTimelinePlayer().preparePoses(Object.fromEntries(shown))
    if (sync.runId() !== runId) return
    for (const actorId of exits) leave(actorId)

    const failures: unknown[] = []
    for (const [actorId, state] of shown) {
      const actor = stage.getActor(actorId)
      const outcome = readiness.get(actorId)
      if (!actor?.sprite || actor.scene !== scenes.get(actorId)) continue
      try {
        if (typeof outcome === 'object') throw outcome.error
        if (outcome === 'ready') actor.applyTimelineEndState(state)
      } catch (error) {
        failures.push(error)
      }
    }
    const late = Object.keys(endStates).filter((actorId) => readiness.get(actorId) === 'late' || isMissing(actorId))
    // Late actors are added or posed later, in the state that the world copy has then.
    if (late.length > 0) setTimeout(() => sync.runId() === runId && bringIn(late))
    if (failures.length > 0) throw failures[0]
  }

  function canPose(actorId: string, { scene }: VisualState): boolean {
    const actor = stage.getActor(actorId)
    return Boolean(actor?.sprite && actor.scene && (!scene || scene === actor.scene.mapKey))
  }

  function isMissing(actorId: string): boolean {
    const scene = stage.getActiveScene()
    return scene !== null && whereabouts(actorId) === scene.mapKey && !isShown(actorId, scene)
  }

  /** The actor's scene according to the world copy; undefined if unknown. */
  function whereabouts(actorId: string): string | null | undefined {
    const presence = world.allRolePresences[actorId]
    return presence ? presence.scene : (world.allActors[actorId]?.visual_state.scene ?? undefined)
  }

  function leave(actorId: string): void {
    const actor = stage.getActor(actorId)
    if (!actor || isViewer(actorId)) return // the world copy never removes the viewer, so the scene doesn't, either
    markActorLeft(actor)
    if (actor.scene) actor.leaveScene()
  }

  /** Returns whom the actor walks up to in this beat, and in which scene. */
  function targetOf(actorId: string, beat: Beat) {
    const anchor = beatAnchorTo(beat.body)
    const scene = stage.getActor(actorId)?.scene
    if (!scene || anchor?.kind !== 'actor') return null
    return isBeatOfScene(beat, scene.mapKey) ? { targetId: anchor.actor_id, scene } : null
  }

  async function prepareBeatReferences(actorId: string, beat: Beat): Promise<void> {
    const found = targetOf(actorId, beat)
    if (!found) return
    const { targetId, scene } = found
    if (!mayShow(targetId, scene, isViewer(actorId))) return

    const waitForMount = async () => {
      const target = stage.getActor(targetId)
      if (target && !isShown(targetId, scene)) await awaitPendingMount(target, scene)
    }
    await waitForMount()
    if (isShown(targetId, scene) || stage.getTimelinePlayer().activeBeats.has(targetId)) return
    if (whereabouts(targetId) !== scene.mapKey) return
    await Promise.all(stage.getCast().map((runtime) => runtime.sync(scene, 'reference', new Set([targetId]))))
    await waitForMount()
  }

  function getBeatSkipReason(actorId: string, beat: Beat): string | null {
    const found = targetOf(actorId, beat)
    if (!found || isShown(found.targetId, found.scene)) return null
    const { targetId, scene } = found
    const playing = stage.getTimelinePlayer().activeBeats.get(targetId)
    const isLeaving = playing !== undefined && isTransitionBeat(playing) && playing.to_scene !== scene.mapKey
    const at = whereabouts(targetId)
    if (isLeaving || !isKnown(targetId) || (at !== undefined && at !== scene.mapKey)) {
      return `actor_anchor_left:${targetId}`
    }
    return stage.displayCap.isCapped(targetId) ? `actor_anchor_capped:${targetId}` : `actor_anchor_late:${targetId}`
  }

  return {
    /** Incremented whenever all playback is cancelled. */
    get runId(): number {
      return sync.runId()
    },
    playSegment,
    playGroup,
    commitSegment,
    commitGroup,
    prepareBeatReferences,
    getBeatSkipReason,
    laneState: sync.laneState,
    open: sync.open,
    onSceneReady: sync.onSceneReady,
    onSceneUnavailable: sync.onSceneUnavailable,
    handleHardReset: sync.handleHardReset,
    reset: sync.reset,
    beginPendingTransition: sync.transition.begin,
    pendingTransition: sync.transition.current,
  }
}

function warnUnseen({ actorId, packetSeq }: IndependentSegment, { mapKey }: StageScene): void {
  console.warn(`[playback] 跳过不在场的段: actor=${actorId}, scene=${mapKey}, seq=${packetSeq}`)
}

function concernsScene({ beats, endState, commitState }: IndependentSegment, sceneKey: string): boolean {
  if (beats.length > 0) return beats.some((beat) => isBeatOfScene(beat, sceneKey))
  const scene = endState?.scene ?? commitState?.scene
  return !scene || scene === sceneKey
}

/** Whether a segment ends what the actor is doing; a bubble alone doesn't. */
const takesOver = ({ exit, endState, beats }: IndependentSegment): boolean =>
  exit || endState !== null || beats.some((beat) => isTransitionBeat(beat) || beat.body)
