/** Stands in for the city scene in tests: actors that note what they are told, on a stage without an engine. */
import type { ActorState, RolePresence } from '../world/records'
import { samplePresence } from './sample-snapshot'
import type { MountResult } from '../playback/actor-mounts'
import { createVisualPlaybackController } from '../playback/playback-controller'
import type { Beat, VisualState } from '../playback/records'
import type { PlaybackWorld, Stage, StageActor, StageScene } from '../playback/stage'
import { createTimelinePlayer, type TimelinePlayerOptions } from '../playback/timeline-player'

export class FakeScene implements StageScene {
  isShuttingDown = false
  constructor(readonly mapKey: string) {}
  resetSceneAnimations(): void {}
}

export class FakeActor implements StageActor {
  scene: StageScene | null = null
  appearance: object | null = {}
  readonly told: string[] = [] // in order: 'walk', 'interrupt', 'stand idle', 'leave street' …
  beat: { end(): void; fail(error: Error): void } | null = null // the one that plays now

  constructor(
    readonly actorId: string,
    public endsAtOnce = true, // otherwise a beat plays until the test ends it
  ) {}

  get sprite(): object | null {
    return this.scene && {}
  }

  dispatchBeat(beat: Beat): Promise<void> {
    this.told.push(beat.body?.action ?? beat.beat_type ?? 'bubble')
    if (this.endsAtOnce) return Promise.resolve()
    return new Promise((resolve, reject) => {
      this.beat = { end: resolve, fail: reject }
    })
  }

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

const chosen = (ids: string[], only?: ReadonlySet<string>) => ids.filter((id) => only?.has(id) ?? true)

/** A stage that shows the scene `street` to its viewer. Tests change its fields and see what becomes of them. */
export function createFakeStage(player: Partial<TimelinePlayerOptions> = {}) {
  const street = new FakeScene('street')
  const fake = {
    scene: street as FakeScene | null,
    viewerId: 'viewer' as string | null,
    presences: {} as Record<string, RolePresence>,
    actors: {} as Record<string, ActorState>,
    cast: new Map<string, FakeActor>(),
    capped: new Set<string>(),
    undrawable: new Set<string>(), // actors whose pictures fail to load
    mountResult: null as MountResult | null, // answered in place of mounting
    isHardReset: false,
    revision: 0,
    lanes: 'paused' as 'paused' | 'running',
    log: [] as string[], // what the scene was asked for
  }

  const place = (actorId: string, sceneKey: string | null | undefined, poses: boolean) => {
    if (fake.undrawable.has(actorId)) throw new Error(`no pictures: ${actorId}`)
    const actor = fake.cast.get(actorId) ?? new FakeActor(actorId)
    fake.cast.set(actorId, actor)
    if (!fake.scene || sceneKey !== fake.scene.mapKey) return
    if (actor.scene !== fake.scene) actor.enterScene(fake.scene)
    else if (!poses) return
    actor.told.push('pose')
  }
  const mount = async (actorId: string): Promise<MountResult> => {
    if (fake.mountResult) return fake.mountResult
    const actor = fake.cast.get(actorId) ?? new FakeActor(actorId)
    fake.cast.set(actorId, actor)
    const alreadyMounted = actor.scene === fake.scene
    if (!alreadyMounted && fake.scene) actor.enterScene(fake.scene)
    return { cancelled: false, alreadyMounted }
  }

  // prettier-ignore
  const world: PlaybackWorld = {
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
    getTimelinePlayer: () => timeline,
    getRoleRuntime: () => ({
      async syncRoleActors(presences, _scene, mode, only) {
        for (const id of chosen(Object.keys(presences), only)) place(id, presences[id]?.scene, mode !== 'keep')
      },
      async mountTransitionRoleActors() {},
      async ensureCurrentRoleMountedOnScene() {
        if (fake.viewerId && !fake.cast.get(fake.viewerId)?.scene) place(fake.viewerId, fake.scene?.mapKey, true)
      },
      mountRoleActorForPlaybackOnScene: mount,
      async mountRoleActorOnScene(id, scene) {
        place(id, scene.mapKey, true)
      },
      hardResetRoleActors: () => fake.log.push('reset actors'),
      cancelPendingMounts() {},
      getSceneRoleIds: (sceneKey) => Object.keys(fake.presences).filter((id) => fake.presences[id]?.scene === sceneKey),
    }),
    getActorRuntime: () => ({
      ensureActors() {},
      async syncSceneActors(_scene, mode, actors, only) {
        const poses = mode !== 'keep' && mode !== 'reference'
        for (const id of chosen(Object.keys(actors), only)) place(id, actors[id]?.visual_state.scene, poses)
      },
      async mountTransitionActors() {},
      mountActorForPlaybackOnSceneResult: (state) => mount(state.actor_id),
      hardResetActors() {},
      cancelPendingMounts() {},
    }),
    getActor: (id) => fake.cast.get(id) ?? null,
    getActiveScene: () => fake.scene,
    displayCap: {
      admit: (_scene, id) => !fake.capped.has(id),
      pin: (_scene, id) => fake.capped.delete(id),
      isCapped: (id) => fake.capped.has(id),
    },
    leaveSceneActors: (scene) => {
      for (const actor of fake.cast.values()) if (actor.scene === scene) actor.leaveScene()
    },
    startSceneImmediate: (sceneKey) => fake.log.push(`start ${sceneKey}`),
    cancelSceneLoad: (sceneKey) => fake.log.push(`cancel ${sceneKey}`),
  }
  const controller = createVisualPlaybackController(stage)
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

export const presence = (scene: string | null): RolePresence =>
  samplePresence('Lin', { scene, visual_state: { scene } })
