/** Plays beats on the scene's actors: pictures first, then the beat, and never for ever. */
import { beatAnchorAt, beatAnchorTo, isMovementBeat, isTransitionBeat } from './beats'
import type { Beat, BeatAnchor, GroupStep, TransitionBeat, VisualState } from './records'
import type { SceneAssetLoadState, StageActor, StillFits } from './stage'
import { startVisibleDeadline } from './visible-deadline'

export const MOST_PREPARATIONS = 3 // of pictures that keep becoming outdated
const GRACE = 30_000 // ms beyond a beat's own duration
const WALKING_GRACE = 100_000

export interface TimelinePlayerOptions {
  getActor(actorId: string): StageActor | null
  getActors(): Iterable<StageActor>
  getRunId(): number // raised when all that plays becomes void
  /** For the viewer's own transition. */
  getTransitionAssetLoad?(actorId: string, beat: TransitionBeat): SceneAssetLoadState | null
  /** Loads the pictures for a beat or a state; answers nothing when there is nothing to prepare. */
  prepareActorBeat?(actorId: string, step: Beat | VisualState): Promise<StillFits | undefined>
  /** Brings in the actor that a beat goes to. */
  prepareBeatReferences(actorId: string, beat: Beat): Promise<void>
  getBeatSkipReason(actorId: string, beat: Beat): string | null
}

export class BeatTimeoutError extends Error {
  constructor(
    readonly actorId: string,
    readonly beat: Beat,
    readonly deadlineMs: number,
  ) {
    super(
      `[卡拍超时] actor=${actorId} 超 ${Math.round(deadlineMs / 1000)}s 未完成，已强制降级：` +
        `action=${beat.body?.action ?? beat.beat_type} to=${JSON.stringify(beatAnchorTo(beat.body))}`,
    )
  }
}

export type TimelinePlayer = ReturnType<typeof createTimelinePlayer>

export function createTimelinePlayer(options: TimelinePlayerOptions) {
  const { getActor, getRunId, prepareActorBeat = async () => undefined } = options
  const activeBeats = new Map<string, Beat>()
  let hiddenWaits = new AbortController()

  /** Waits while the page is hidden; false when the run is over. */
  async function whenShown(runId: number): Promise<boolean> {
    while (document.hidden && getRunId() === runId) await nextVisibilityChange(hiddenWaits.signal)
    return getRunId() === runId
  }

  /** Does something with an actor that is ready for it; what has become outdated meanwhile is prepared again. */
  async function withPrepared<Result>(
    actorId: string,
    step: Beat | VisualState,
    runId: number,
    act: (check: StillFits | undefined) => Result | Promise<Result>,
    check: StillFits | undefined,
  ): Promise<Result | undefined> {
    for (let attempt = 1; getRunId() === runId; attempt++) {
      if (!check || check()) return act(check)
      if (attempt === MOST_PREPARATIONS) {
        throw new Error(`actor beat preparation repeatedly superseded: actor=${actorId}`)
      }
      check = await prepareActorBeat(actorId, step)
    }
    return undefined
  }

  async function playSegmentBeats(actorId: string, beats: Beat[], runId: number): Promise<void> {
    for (const beat of beats) {
      if (!(await whenShown(runId))) return
      validateBeat(beat, `lane ${actorId}`)
      await playBeat(actorId, beat, runId)
    }
  }

  async function playBeat(actorId: string, beat: Beat, runId: number): Promise<void> {
    try {
      const check = await prepareActorBeat(actorId, beat)
      if (getRunId() !== runId) return
      await options.prepareBeatReferences(actorId, beat)
      const play = () => {
        const actor = getActor(actorId)
        if (!actor) throw new Error(`timeline beat 找不到 actor: ${actorId}`)
        activeBeats.set(actorId, beat)
        return dispatch(actor, beat)
      }
      await withPrepared(actorId, beat, runId, play, check)
    } finally {
      endBeat(actorId, beat)
    }
  }

  function endBeat(actorId: string, beat: Beat): void {
    getActor(actorId)?.clearStepScopedTransient()
    if (activeBeats.get(actorId) === beat) activeBeats.delete(actorId)
  }

  /** Ends with the beat, or fails with it when it takes too long. */
  async function dispatch(actor: StageActor, beat: Beat): Promise<void> {
    const { actorId } = actor
    if (options.getBeatSkipReason(actorId, beat)) return
    const ms = deadlineOf(beat)
    let callOff!: () => void
    const overdue = new Promise<never>((_, reject) => {
      const giveUp = (error: unknown) => {
        if (activeBeats.get(actorId) !== beat) return
        reject(error)
        actor.interruptCurrentBeat()
      }
      callOff = startVisibleDeadline({
        ms,
        isCounting: () => !isTransitionBeat(beat) || isTargetLoaded(actorId, beat),
        onExpired: () => giveUp(new BeatTimeoutError(actorId, beat, ms)),
        onFailed: giveUp,
      })
    })
    try {
      await Promise.race([actor.dispatchBeat(beat), overdue])
    } finally {
      callOff()
    }
  }

  function isTargetLoaded(actorId: string, beat: TransitionBeat): boolean {
    const load = options.getTransitionAssetLoad?.(actorId, beat)
    if (load?.status === 'failed') throw load.error
    if (load?.status === 'cancelled') throw new Error(`转场目标加载已取消: scene=${beat.to_scene}`)
    return load?.status !== 'loading'
  }

  /** Starts the beats of all tracks together, and ends when all have; the first failure ends it for everybody. */
  async function playGroupStep(step: GroupStep, runId: number): Promise<void> {
    if (!(await whenShown(runId))) return
    const tracks = Object.entries(step.tracks)
    for (const [actorId, beat] of tracks) validateBeat(beat, `group ${actorId}`)
    try {
      if (!(await prepareTogether(tracks, runId))) return
      const cast = tracks.map(([actorId, beat]) => {
        const actor = getActor(actorId)
        if (!actor) throw new Error(`group step 找不到 actor: ${actorId}`)
        return { actor, beat }
      })
      for (const { actor, beat } of cast) activeBeats.set(actor.actorId, beat)

      const failures: unknown[] = []
      const play = async ({ actor, beat }: (typeof cast)[number]) => {
        if (failures.length > 0 || getActor(actor.actorId) !== actor) return
        try {
          await dispatch(actor, beat)
        } catch (error) {
          failures.push(error)
          for (const { actor } of cast) actor.interruptCurrentBeat()
        }
      }
      await Promise.all(cast.map(play))
      if (failures.length > 0) throw failures[0]
    } finally {
      for (const [actorId, beat] of tracks) endBeat(actorId, beat)
    }
  }

  async function prepareTogether(tracks: [string, Beat][], runId: number): Promise<boolean> {
    const checks = new Map<string, StillFits | undefined>()
    let stale = tracks
    for (let attempt = 1; attempt <= MOST_PREPARATIONS; attempt++) {
      await Promise.all(stale.map(async ([id, beat]) => checks.set(id, await prepareActorBeat(id, beat))))
      if (getRunId() !== runId) return false
      await Promise.all(tracks.map(([id, beat]) => options.prepareBeatReferences(id, beat)))
      if (getRunId() !== runId) return false
      stale = tracks.filter(([id]) => checks.get(id)?.() === false)
      if (stale.length === 0) return true
    }
    throw new Error(`group beat preparation repeatedly superseded: actor=${stale[0]?.[0]}`)
  }

  function interruptActor(actorId: string): void {
    getActor(actorId)?.interruptCurrentBeat()
    activeBeats.delete(actorId)
  }

  function interruptActiveBeats(): void {
    for (const actor of options.getActors()) actor.interruptCurrentBeat()
    activeBeats.clear()
  }

  const playing: ReadonlyMap<string, Beat> = activeBeats

  return {
    activeBeats: playing,
    playSegmentBeats,
    playGroupStep,
    /** Prepares a standing state; the answer tells whether it may still be applied. */
    async prepareActorState(actorId: string, state: VisualState): Promise<StillFits | undefined> {
      const runId = getRunId()
      return withPrepared(actorId, state, runId, (check) => check, await prepareActorBeat(actorId, state))
    },
    interruptActor,
    interruptActiveBeats,
    reset(): void {
      activeBeats.clear()
      hiddenWaits.abort()
      hiddenWaits = new AbortController()
    },
  }
}

function deadlineOf(beat: Beat): number {
  if (isTransitionBeat(beat)) return GRACE
  const journey = beat.body?.action === 'traveling' ? beat.body.remaining_ms : 0
  return (beat.duration_ms || journey || 0) + (isMovementBeat(beat) ? WALKING_GRACE : GRACE)
}

const nextVisibilityChange = (signal: AbortSignal): Promise<void> =>
  new Promise((resolve) => {
    const stop = new AbortController()
    const wake = () => {
      stop.abort()
      resolve()
    }
    document.addEventListener('visibilitychange', wake, { signal: stop.signal })
    signal.addEventListener('abort', wake, { signal: stop.signal })
  })

const ANCHOR_FIELDS: Record<BeatAnchor['kind'], readonly string[]> = {
  current: [],
  target: ['id'],
  spawn: [],
  scene_door: ['scene'],
  pose: ['id'],
  actor: ['actor_id'],
  point: ['x', 'y'],
}

function validateBeat(beat: Beat, context: string): void {
  if (isTransitionBeat(beat)) return
  const duration = beat.duration_ms ?? 0
  if (!Number.isFinite(duration) || duration < 0) {
    throw new Error(`${context} duration_ms 非法: ${JSON.stringify(beat.duration_ms)}`)
  }
  validateAnchor(beatAnchorAt(beat.body), `${context}.body.at`)
  validateAnchor(beatAnchorTo(beat.body), `${context}.body.to_anchor`)
}

function validateAnchor(anchor: BeatAnchor | null, context: string): void {
  if (!anchor) return
  if (!Object.hasOwn(ANCHOR_FIELDS, anchor.kind)) throw new Error(`${context} anchor.kind 非法: ${anchor.kind}`)
  const allowed = ANCHOR_FIELDS[anchor.kind]
  const stray = Object.keys(anchor).find((key) => key !== 'kind' && !allowed.includes(key))
  if (stray) throw new Error(`${context} anchor 字段非法: ${stray}`)
}
