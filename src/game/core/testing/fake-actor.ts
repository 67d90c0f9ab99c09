/** Replaces the city scene in tests: actors that record what they are told, on a stage without Phaser. */
import type { MountResult } from '../playback/actor-mounts'
import { createTimelinePlayer, type TimelinePlayerOptions } from '../playback/timeline-player'
import type { Beat, VisualState } from '../playback/beats'
import { createVisualPlaybackController } from '../playback/playback-controller'
import type { CastRuntime, PlaybackWorld, Stage, StageActor, StageScene } from '../playback/stage'
import { inTime, LATE } from '../playback/waiting-for-pictures'
import type { ActorState, RolePresence } from '../world/records'
import { samplePresence } from './sample-snapshot'

/**
 * Code below tells scenes apart by object identity, so a second FakeScene with the same mapKey
 * counts as another scene.
 */
export class FakeScene implements StageScene {
  isShuttingDown = false
  constructor(readonly mapKey: string) {}
  resetSceneAnimations(): void {}
}

export class FakeActor implements StageActor {
  scene: StageScene | null = null
  appearance: object | null = {}
  readonly told: string[] = [] // the calls so far: 'walk', 'interrupt', 'stand idle', 'leave street' …
  beat: { end(): void; fail(error: Error): void } | null = null // lets the test end the running beat

  constructor(
    readonly actorId: string,
    public endsAtOnce = true, // otherwise a beat plays until the test ends it, or until it is interrupted
  ) {}

  /**
   * Null while the actor is off stage; otherwise a new object on each read, so only its presence
   * can be tested, not its identity.
   */
  get sprite(): object | null {
    return this.scene && {}
  }

  /**
   * Records the body's action, else the beat type, else 'bubble'. With endsAtOnce, `beat` stays
   * null, so a later interrupt leaves no trace in `told`.
   */
  dispatchBeat(beat: Beat): Promise<void> {
    this.told.push(beat.body?.action ?? beat.beat_type ?? 'bubble')
    if (this.endsAtOnce) return Promise.resolve()
    return new Promise((resolve, reject) => {
      this.beat = { end: resolve, fail: reject }
    })
  }

  /**
   * Resolves the beat's promise instead of rejecting it, so whoever awaits the beat sees an
   * ordinary end.
   */
  interruptCurrentBeat(): void {
    if (!this.beat) return
    this.told.push('interrupt')
    this.beat.end()
    this.beat = null
  }

  applyTimelineEndState(state: VisualState): void {
    this.told.push(`stand ${state.body?.action ?? 'idle'}`)
  }

  clearStepScopedTransient(): void {}
  syncTextureToAppearance(): void {}

  enterScene(scene: StageScene): void {
    this.told.push(`enter ${scene.mapKey}`)
    this.scene = scene
  }

  leaveScene(): void {
    this.told.push(`leave ${this.scene?.mapKey}`)
    this.scene = null
  }
}

/** A stage that shows the scene `street`. Tests control it through the fields of `fake`. */
export function createFakeStage(player: Partial<TimelinePlayerOptions> = {}) {
  const street = new FakeScene('street')
  const fake = {
    scene: street as FakeScene | null,
    viewerId: 'viewer' as string | null,
    presences: {} as Record<string, RolePresence>,
    actors: {} as Record<string, ActorState>,
    cast: new Map<string, FakeActor>(),
    capped: new Set<string>(),
    stalled: new Map<string, Promise<void>>(), // by actor: resolves when its pictures have loaded
    mountResult: null as MountResult | null, // returned instead of mounting an actor
    isHardReset: false,
    revision: 0,
    lanes: 'paused' as 'paused' | 'running',
    log: [] as string[],
  }

  // Creates an actor at first need, one whose beats end at once. To hold beats open, a test puts
  // its own FakeActor(id, false) into `fake.cast` beforehand.
  const actorOf = (actorId: string): FakeActor => {
    const actor = fake.cast.get(actorId) ?? new FakeActor(actorId)
    fake.cast.set(actorId, actor)
    return actor
  }
  // A presence wins over an actor record even when its scene is null: null means known but in no
  // scene, while undefined makes mountForPlayback answer null.
  const sceneOf = (actorId: string) =>
    fake.presences[actorId] ? fake.presences[actorId].scene : fake.actors[actorId]?.visual_state.scene
  const pictures = (actorId: string) => fake.stalled.get(actorId) ?? Promise.resolve()

  // The scene is compared only after the pictures have loaded, so a change made during the wait
  // counts. A newcomer gets 'enter street' and then 'pose' in any mode; an actor already there is
  // posed only if `poses` is set.
  async function place(actorId: string, poses: boolean): Promise<void> {
    await pictures(actorId)
    if (!fake.scene || sceneOf(actorId) !== fake.scene.mapKey) return
    const actor = actorOf(actorId)
    if (actor.scene !== fake.scene) actor.enterScene(fake.scene)
    else if (!poses) return
    actor.told.push('pose')
  }

  /** Handles all actors. The real stage has one cast for residents and another for everybody else. */
  const cast: CastRuntime = {
    // The default ids go through a Set, so someone listed in both presences and actors is placed
    // once. The scene passed in is ignored in favour of `fake.scene`.
    async sync(_scene, mode, only = new Set([...Object.keys(fake.presences), ...Object.keys(fake.actors)])) {
      await Promise.all([...only].map((id) => place(id, mode !== 'keep' && mode !== 'reference')))
    },
    async mountArrivals() {},
    async mountForPlayback(actorId) {
      if (fake.mountResult) return fake.mountResult
      if (sceneOf(actorId) === undefined) return null
      const actor = actorOf(actorId)
      // A late mount leaves the actor in the cast but does not let it enter the scene.
      if ((await inTime(pictures(actorId))) === LATE)
        return { cancelled: true, alreadyMounted: false, cancellationReason: 'late' }
      const alreadyMounted = actor.scene === fake.scene
      if (!alreadyMounted && fake.scene) actor.enterScene(fake.scene)
      return { cancelled: false, alreadyMounted }
    },
    hardReset: () => fake.log.push('reset actors'),
    cancelPendingMounts() {},
  }

  // prettier-ignore
  const world: PlaybackWorld = {
    // These are getters so that a change to `fake` during a test is seen at the next read; plain
    // properties would keep the values from creation.
    get currentRoleId() { return fake.viewerId },
    get committedScene() { return fake.presences[fake.viewerId ?? '']?.scene ?? null },
    get allRolePresences() { return fake.presences },
    get allActors() { return fake.actors },
    get justHardReset() { return fake.isHardReset },
    get hardResetRevision() { return fake.revision },
    clearJustHardReset: () => (fake.isHardReset = false),
    resumePacketPlayback: () => (fake.lanes = 'running'),
    pausePacketPlayback: () => (fake.lanes = 'paused'),
    lastResyncAtMs: null,
    resyncForeground: () => fake.log.push('resync'),
  }

  const stage: Stage = {
    world,
    // Stage, controller and timeline need one another. This closure breaks the circle: `timeline`
    // is declared further down, and reading it before then would throw.
    getTimelinePlayer: () => timeline,
    getCast: () => [cast],
    getActor: (id) => fake.cast.get(id) ?? null,
    getActiveScene: () => fake.scene,
    displayCap: {
      admit: (_scene, id) => !fake.capped.has(id),
      // Lifts the cap for this id, so the next `admit` lets it in.
      pin: (_scene, id) => fake.capped.delete(id),
      isCapped: (id) => fake.capped.has(id),
    },
    leaveSceneActors: (scene) => {
      // The actors stay in the cast with their scene set to null, so getActor still finds them and
      // `told` keeps its history.
      for (const actor of fake.cast.values()) if (actor.scene === scene) actor.leaveScene()
    },
    startSceneImmediate: (sceneKey) => fake.log.push(`start ${sceneKey}`),
    cancelSceneLoad: (sceneKey) => fake.log.push(`cancel ${sceneKey}`),
  }
  const controller = createVisualPlaybackController(stage)
  // Comes after the controller, whose functions it takes directly. `player` is spread last, so a
  // test can override any of these options.
  const timeline = createTimelinePlayer({
    getActor: stage.getActor,
    getActors: () => fake.cast.values(),
    getRunId: () => controller.runId,
    prepareBeatReferences: controller.prepareBeatReferences,
    getBeatSkipReason: controller.getBeatSkipReason,
    ...player,
  })
  return { fake, street, stage, controller, timeline }
}

/**
 * Sets the scene in both places that hold it. The visual state given here replaces the sample's
 * whole, so there is no body, while the location remains the sample street.
 */
export const presence = (scene: string | null): RolePresence =>
  samplePresence('Lin', { scene, visual_state: { scene } })
