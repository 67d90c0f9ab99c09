/**
 * Plays beats: the single steps of what the scene's actors visibly do. Each beat has a time limit, and waits only
 * briefly for its pictures. If the pictures are late, the beat is played without its animation.
 */
import { BeatTimeoutError, startVisibleDeadline, timeLimitOf } from './beat-time-limit'
import {
  isTransitionBeat,
  validateBeat,
  type Beat,
  type GroupStep,
  type TransitionBeat,
  type VisualState,
} from './beats'
import type { SceneAssetLoadState, StageActor, StillFits } from './stage'
import { prepareTogether, type Readiness } from './waiting-for-pictures'

export interface TimelinePlayerOptions {
  getActor(actorId: string): StageActor | null
  getActors(): Iterable<StageActor>
  getRunId(): number // incremented when all playback is cancelled
  /** Returns the load state of the scene that the viewer goes to; null before the load, and for other actors. */
  getTransitionAssetLoad?(actorId: string, beat: TransitionBeat): SceneAssetLoadState | null
  /** Loads the pictures for a beat or a state; resolves to undefined if there is nothing to load. */
  prepareActorBeat?(actorId: string, step: Beat | VisualState): Promise<StillFits | undefined>
  /** If the actor walks up to another actor in this beat, first puts the other actor on the scene. */
  prepareBeatReferences(actorId: string, beat: Beat): Promise<void>
  getBeatSkipReason(actorId: string, beat: Beat): string | null
}

export type TimelinePlayer = ReturnType<typeof createTimelinePlayer>

export function createTimelinePlayer(options: TimelinePlayerOptions) {
  const { getActor, getRunId, prepareActorBeat = async () => undefined } = options
  const activeBeats = new Map<string, Beat>()
  /** For each actor that plays a beat without having a sprite: a function that ends this beat early. */
  const passing = new Map<string, () => void>()
  let hiddenWaits = new AbortController()

  async function whenShown(runId: number): Promise<boolean> {
    while (document.hidden && getRunId() === runId) await nextVisibilityChange(hiddenWaits.signal)
    return getRunId() === runId
  }

  async function playSegmentBeats(actorId: string, beats: Beat[], runId: number): Promise<void> {
    for (const beat of beats) {
      if (!(await whenShown(runId))) return
      validateBeat(beat, `lane ${actorId}`)
      await playTogether([[actorId, beat]], runId)
    }
  }

  async function playGroupStep(step: GroupStep, runId: number): Promise<void> {
    if (!(await whenShown(runId))) return
    const tracks = Object.entries(step.tracks)
    for (const [actorId, beat] of tracks) validateBeat(beat, `group ${actorId}`)
    await playTogether(tracks, runId)
  }

  /** Starts the beats of all tracks at once, and waits until all have ended. The first failure interrupts them all. */
  async function playTogether(tracks: [actorId: string, beat: Beat][], runId: number): Promise<void> {
    const askedAt = performance.now()
    const beats = new Map(tracks)
    const prepare = async (actorId: string) => {
      const beat = beats.get(actorId)!
      const fits = await prepareActorBeat(actorId, beat)
      if (getRunId() === runId) await options.prepareBeatReferences(actorId, beat)
      return fits
    }
    try {
      const what = `${beats.size > 1 ? 'group' : 'actor'} beat preparation`
      const readiness = await prepareTogether([...beats.keys()], prepare, () => getRunId() === runId, what)
      if (getRunId() !== runId) return
      const cast = tracks.map(([actorId, beat]) => {
        const actor = getActor(actorId)
        if (!actor) throw new Error(`timeline beat 找不到 actor: ${actorId}`)
        return { actor, beat, act: actionOf(actor, beat, readiness.get(actorId), askedAt) }
      })
      for (const { actor, beat } of cast) activeBeats.set(actor.actorId, beat)

      const failures: unknown[] = []
      const play = async ({ actor, beat, act }: (typeof cast)[number]) => {
        if (failures.length > 0 || getActor(actor.actorId) !== actor) return
        try {
          await withDeadline(actor, beat, act)
        } catch (error) {
          failures.push(error)
          for (const { actor } of cast) interruptBeat(actor)
        }
      }
      await Promise.all(cast.map(play))
      if (failures.length > 0) throw failures[0]
    } finally {
      for (const [actorId, beat] of tracks) endBeat(actorId, beat)
    }
  }

  /**
   * Returns a function that plays the beat. If the pictures for the actor's animation are late, the function plays only
   * the rest of the beat, such as a speech bubble. If the actor isn't on the scene, the function just waits as long as
   * the beat would take.
   */
  function actionOf(
    actor: StageActor,
    beat: Beat,
    readiness: Readiness | undefined,
    askedAt: number,
  ): () => Promise<void> {
    if (typeof readiness === 'object') throw readiness.error
    const timeLeft = () => Math.max(0, (beat.duration_ms ?? 0) - (performance.now() - askedAt))
    if (!actor.sprite) return () => pass(actor.actorId, timeLeft())
    if (readiness !== 'late' || isTransitionBeat(beat)) return () => actor.dispatchBeat(beat)
    return () => actor.dispatchBeat({ ...beat, body: null, duration_ms: timeLeft() })
  }

  /** Waits for the duration of a beat that is not drawn. */
  function pass(actorId: string, ms: number): Promise<void> {
    if (ms === 0) return Promise.resolve()
    return new Promise((resolve) => {
      const end = () => {
        callOff()
        passing.delete(actorId)
        resolve()
      }
      const callOff = startVisibleDeadline({ ms, isCounting: () => true, onExpired: end, onFailed: end })
      passing.set(actorId, end)
    })
  }

  function interruptBeat(actor: StageActor): void {
    actor.interruptCurrentBeat()
    passing.get(actor.actorId)?.()
  }

  function endBeat(actorId: string, beat: Beat): void {
    getActor(actorId)?.clearStepScopedTransient()
    if (activeBeats.get(actorId) === beat) activeBeats.delete(actorId)
  }

  async function withDeadline(actor: StageActor, beat: Beat, act: () => Promise<void>): Promise<void> {
    const { actorId } = actor
    if (options.getBeatSkipReason(actorId, beat)) return
    const ms = timeLimitOf(beat)
    let callOff!: () => void
    const overdue = new Promise<never>((_, reject) => {
      const giveUp = (error: unknown) => {
        if (activeBeats.get(actorId) !== beat) return
        reject(error)
        interruptBeat(actor)
      }
      callOff = startVisibleDeadline({
        ms,
        isCounting: () => !isTransitionBeat(beat) || isTargetLoaded(actorId, beat),
        onExpired: () => giveUp(new BeatTimeoutError(actorId, beat, ms)),
        onFailed: giveUp,
      })
    })
    try {
      await Promise.race([act(), overdue])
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

  function interruptActor(actorId: string): void {
    const actor = getActor(actorId)
    if (actor) interruptBeat(actor)
    activeBeats.delete(actorId)
  }

  function interruptActiveBeats(): void {
    for (const actor of options.getActors()) interruptBeat(actor)
    activeBeats.clear()
  }

  const playing: ReadonlyMap<string, Beat> = activeBeats

  return {
    activeBeats: playing,
    playSegmentBeats,
    playGroupStep,
    preparePoses(states: Record<string, VisualState>): Promise<Map<string, Readiness>> {
      const runId = getRunId()
      const prepare = (actorId: string) => prepareActorBeat(actorId, states[actorId]!)
      return prepareTogether(Object.keys(states), prepare, () => getRunId() === runId, 'end state appearance')
    },
    interruptActor,
    interruptActiveBeats,
    reset(): void {
      activeBeats.clear()
      for (const end of passing.values()) end()
      hiddenWaits.abort()
      hiddenWaits = new AbortController()
    },
  }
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
