/**
 * A city scene without an engine, joined to the game store as the real one is. Controller, timeline player and mounts
 * are the real ones; loading and playing only take their time, and go wrong when told to.
 */
import { watch } from 'vue'
import { detachActor, type MountPriority, mountActorWithPriority } from '@/game/core/playback/actor-mounts'
import { isTransitionBeat } from '@/game/core/playback/beats'
import { FakeActor, FakeScene } from '@/game/core/testing/fake-actor'
import { createVisualPlaybackController } from '@/game/core/playback/playback-controller'
import type { Beat, TransitionBeat, VisualState } from '@/game/core/playback/records'
import type { PlaybackWorld, StageScene, SyncMode } from '@/game/core/playback/stage'
import { createTimelinePlayer } from '@/game/core/playback/timeline-player'
import type { GameStore } from '@/game/core/stores/game-store'
import type { Chance } from './seeded-chance'

/** What goes wrong next: a beat fails or never ends, or the pictures for one can't be loaded. */
export type Mishap = 'failed beat' | 'endless beat' | 'lost pictures'

export type FakeCanvas = ReturnType<typeof mountFakeCanvas>

/** `lostPlace`: a scene whose pictures never come. */
export function mountFakeCanvas(game: GameStore, chance: Chance, lostPlace?: string | null) {
  const cast = new Map<string, TimedActor>()
  const mishaps = new Set<Mishap>()
  let active: FakeScene | null = null
  let loading: FakeScene | null = null
  let mounts = 0 // raised when those under way are no longer wanted

  const timers = new Set<ReturnType<typeof setTimeout>>() // of beats and scenes: they end with the canvas

  const after = (ms: number, run: () => void): void => void timers.add(setTimeout(run, ms))
  const loadPictures = () => new Promise<void>((resolve) => setTimeout(resolve, chance.below(80)))

  class TimedActor extends FakeActor {
    pose: VisualState | null = null

    override dispatchBeat(beat: Beat): Promise<void> {
      return new Promise((end, fail) => {
        this.beat = { end, fail }
        if (mishaps.delete('failed beat')) fail(new Error('stumbled'))
        else if (mishaps.delete('endless beat')) return
        else if (isTransitionBeat(beat)) changeScene(this, beat, end)
        else after(chance.below(beat.duration_ms ?? 3000), end)
      })
    }

    override applyTimelineEndState(state: VisualState): void {
      this.pose = state
    }
  }

  function changeScene(actor: TimedActor, { to_scene }: TransitionBeat, end: () => void): void {
    const isThere = actor.scene?.mapKey === to_scene
    if (isThere || actor.actorId !== game.currentRoleId) {
      if (!isThere) actor.leaveScene()
      return end()
    }
    actor.leaveScene() // its beat goes on until the other scene is there
    after(chance.below(800), controller.beginPendingTransition(to_scene, end))
    start(to_scene)
  }

  function clear(scene: StageScene): void {
    for (const actor of cast.values()) if (actor.scene === scene) detachActor(actor)
  }

  function start(sceneKey: string): void {
    if (active) {
      active.isShuttingDown = true
      clear(active)
    }
    const scene = new FakeScene(sceneKey)
    active = null
    loading = scene
    after(chance.below(1500), () => {
      if (loading !== scene) return
      if (sceneKey === lostPlace) {
        controller.onSceneUnavailable()
        return after(10_000, () => loading === scene && start(viewerScene() ?? sceneKey))
      }
      active = scene
      loading = null
      void controller.onSceneReady(scene)
    })
  }

  const viewerScene = () => game.allRolePresences[game.currentRoleId ?? '']?.scene ?? null
  const stateOf = (id: string) => (game.allRolePresences[id] ?? game.allActors[id])?.visual_state ?? null
  const sceneOf = (id: string) => game.allRolePresences[id]?.scene ?? stateOf(id)?.scene

  function mount(id: string, scene: StageScene, priority: MountPriority) {
    const actor = cast.get(id) ?? new TimedActor(id)
    cast.set(id, actor)
    const mine = mounts
    return mountActorWithPriority(actor, scene, {
      registerActorTexture: loadPictures,
      textureOptions: {},
      resolveEntry: () => ({ x: 0, y: 0 }),
      isActive: () => mounts === mine,
      priority,
    })
  }

  async function place(id: string, scene: StageScene): Promise<void> {
    if (!(await mount(id, scene, 'committed')).cancelled) cast.get(id)!.pose = stateOf(id)
  }

  async function sync(scene: StageScene, mode: SyncMode, only?: ReadonlySet<string>): Promise<void> {
    const everybody = [...cast.keys(), ...Object.keys(game.allRolePresences), ...Object.keys(game.allActors)]
    const settle = async (id: string) => {
      const actor = cast.get(id)
      if (mode !== 'take-over' && timeline.activeBeats.has(id)) return
      if (sceneOf(id) !== scene.mapKey) return actor?.scene === scene ? detachActor(actor) : undefined
      if (mode !== 'keep' || actor?.scene !== scene) await place(id, scene)
    }
    await Promise.all([...(only ?? new Set(everybody))].map(settle))
  }

  async function mountArrivals(scene: StageScene): Promise<void> {
    const arriving = [...timeline.activeBeats].filter(
      ([, beat]) => isTransitionBeat(beat) && beat.to_scene === scene.mapKey,
    )
    await Promise.all(arriving.map(([id]) => mount(id, scene, 'playback')))
  }

  function resetActors(): void {
    mounts += 1
    for (const actor of cast.values()) actor.interruptCurrentBeat()
  }

  // prettier-ignore
  const world: PlaybackWorld = {
    get currentRoleId() { return game.currentRoleId },
    get committedScene() { return viewerScene() },
    get allRolePresences() { return game.allRolePresences },
    get allActors() { return game.allActors },
    get justHardReset() { return game.justHardReset },
    get hardResetRevision() { return game.hardResetRevision },
    clearJustHardReset: game.clearJustHardReset,
    resumePacketPlayback: game.resumePacketPlayback,
    pausePacketPlayback: game.pausePacketPlayback,
    get lastResyncAtMs() { return game.realtimeDebugState.lastResyncAtMs },
    resyncForeground: (trigger) => void game.resyncForeground(trigger),
  }

  const controller = createVisualPlaybackController({
    world,
    getTimelinePlayer: () => timeline,
    getRoleRuntime: () => ({
      syncRoleActors: (_, scene, mode, only) => sync(scene, mode, only),
      mountTransitionRoleActors: mountArrivals,
      async ensureCurrentRoleMountedOnScene() {}, // those two have brought the viewer in
      mountRoleActorForPlaybackOnScene: (id, scene) => mount(id, scene, 'playback'),
      mountRoleActorOnScene: place,
      hardResetRoleActors: resetActors,
      cancelPendingMounts: resetActors,
      getSceneRoleIds: () => [],
    }),
    // Residents and others are all the same here, and were seen to above.
    getActorRuntime: () => ({
      ensureActors() {},
      async syncSceneActors() {},
      async mountTransitionActors() {},
      mountActorForPlaybackOnSceneResult: ({ actor_id }, scene) => mount(actor_id, scene, 'playback'),
      hardResetActors() {},
      cancelPendingMounts() {},
    }),
    getActor: (id) => cast.get(id) ?? null,
    getActiveScene: () => active,
    displayCap: { admit: () => true, pin() {}, isCapped: () => false },
    leaveSceneActors: clear,
    startSceneImmediate: start,
    cancelSceneLoad(sceneKey) {
      if (loading?.mapKey === sceneKey) loading = null
    },
  })

  const timeline = createTimelinePlayer({
    getActor: (id) => cast.get(id) ?? null,
    getActors: () => cast.values(),
    getRunId: () => controller.runId,
    prepareBeatReferences: controller.prepareBeatReferences,
    getBeatSkipReason: controller.getBeatSkipReason,
    async prepareActorBeat() {
      if (mishaps.delete('lost pictures')) throw new Error('no pictures')
      return undefined
    },
  })

  /** The world copy has moved the viewer, and no beat has brought it there. */
  function followViewer(): void {
    const wanted = viewerScene()
    if (wanted && (loading ?? active)?.mapKey !== wanted) start(wanted)
  }

  const watchers = [watch(() => game.hardResetRevision, controller.handleHardReset), watch(viewerScene, followViewer)]

  game.registerSegmentPlayer({
    playSegment: controller.playSegment,
    playGroup: controller.playGroup,
    commitSegment: controller.commitSegment,
    commitGroup: controller.commitGroup,
    syncSceneSnapshot: async () => void (active && (await sync(active, 'pose'))),
    onLaneIdle: (id) => void (active && sync(active, 'keep', new Set([id]))),
  })
  controller.open()

  return {
    mishaps,

    /** The scene, and how everybody stands on it. */
    picture() {
      const shown = [...cast.values()].filter(({ scene }) => scene === active)
      return { scene: active?.mapKey, poses: Object.fromEntries(shown.map(({ actorId, pose }) => [actorId, pose])) }
    },

    /** Loads that are under way end by themselves, as they do in a browser. */
    unmount(): void {
      for (const stop of watchers) stop()
      controller.reset()
      for (const timer of timers) clearTimeout(timer)
      game.registerSegmentPlayer(null)
      active = loading = null
    },
  }
}
