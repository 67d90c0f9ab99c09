/** For tests: the real stores and the real runtime, on scenes and actors that only take their time. */
import { onTestFinished } from 'vitest'
import type { Beat, VisualState } from '@/game/core/playback/records'
import type { StagePoint, StageScene } from '@/game/core/playback/stage'
import { FakeActor, FakeScene } from '@/game/core/testing/fake-actor'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import type { WorldSnapshot } from '@/game/core/world/records'
import { type ActorLook, appearanceSheetKey } from '@/game/sprites/actor-look'
import { createActorRegistry } from '../actor-registry'
import { createCanvasSource } from '../canvas-source'
import type { CastActor, CastScene, NewActor } from '../cast'
import type { SceneSwitch } from '../scene-runtime'
import { createStageKeeper, type StageKeeper } from '../stage-keeper'

export const PICTURES_MS = 50
const SCENE_LOAD_MS = 500
export const CARD_MS = 2100

const ORIGIN: StagePoint = { x: 0, y: 0 }

class Place extends FakeScene implements CastScene {
  entryData = {}
  anchors = { resolveRoleEntryPoint: () => ORIGIN, resolveAnchorStaticPoint: () => ORIGIN, getSpawnPoint: () => ORIGIN }
}

class Puppet extends FakeActor implements CastActor {
  override appearance: ActorLook
  actorKind: string
  interactable = false
  name: string
  title: string | null = null
  shownLook = ''
  pose: string | null = null
  isBroken = false
  entrances = 0

  constructor(
    { actorId, name, actorKind, appearance }: NewActor,
    private readonly keeper: StageKeeper,
  ) {
    super(actorId)
    this.name = name
    this.actorKind = actorKind
    this.appearance = appearance
  }

  override dispatchBeat(beat: Beat): Promise<void> {
    return new Promise((resolve, fail) => {
      const timer = beat.beat_type ? undefined : setTimeout(() => end(), beat.duration_ms ?? 0)
      const end = () => {
        clearTimeout(timer)
        if (this.beat?.end === end) this.beat = null
        resolve()
      }
      this.beat = { end, fail }
      if (beat.beat_type) this.keeper.handleViewerTransition({ to_scene: beat.to_scene, actor: this, resolve: end })
    })
  }

  override enterScene(scene: StageScene): void {
    super.enterScene(scene)
    this.isBroken = false
    this.entrances++
  }

  override leaveScene({ settlePendingBeats = true } = {}): void {
    super.leaveScene()
    this.pose = null
    if (settlePendingBeats) this.beat?.end()
  }

  override applyTimelineEndState(state: VisualState): void {
    this.applyVisualState(state)
  }

  override syncTextureToAppearance(): void {
    this.shownLook = appearanceSheetKey(this.appearance)
  }

  applyVisualState(state: VisualState): void {
    this.interruptCurrentBeat()
    this.pose = state.body?.action ?? 'idle'
  }

  setAppearance(look: ActorLook): void {
    if (appearanceSheetKey(look) !== appearanceSheetKey(this.appearance)) this.appearance = look
  }

  setDisplayName = (name: string) => void (this.name = name)
  setTitle = (title: string | null) => void (this.title = title)
  resumeTextureOptions = () => ({})
  hardReset = () => this.interruptCurrentBeat()
}

/** Mei's street, shown and settled. `failing`: what loading a look's pictures ends with, by its sheet key. */
export async function openFakeEngine(snapshot: Partial<WorldSnapshot> = {}, failing = new Map<string, Error>()) {
  const world = await openScriptedWorld()
  await world.enter(snapshot)
  const source = createCanvasSource()
  const registry = createActorRegistry<Puppet>(() => {})
  const started: string[] = []
  const timers: ReturnType<typeof setTimeout>[] = []
  const after = (ms: number, run: () => void) => void timers.push(setTimeout(run, ms))
  let current: Place | null = null
  let isLoaded = false
  let endCard: (() => void) | null = null

  function visit(sceneKey: string): void {
    if (current) {
      registry.leaveScene(current)
      current.isShuttingDown = true
    }
    const place = (current = new Place(sceneKey))
    isLoaded = false
    started.push(sceneKey)
    after(SCENE_LOAD_MS, () => {
      if (current !== place) return
      isLoaded = true
      void keeper.onSceneReady(place)
    })
  }

  function dismissCard(): void {
    endCard?.()
    endCard = null
  }

  const scenes: SceneSwitch = {
    getActiveScene: () => (isLoaded ? current : null),
    startSceneImmediate(sceneKey) {
      if (current?.mapKey === sceneKey) return
      dismissCard()
      visit(sceneKey)
    },
    startScene(sceneKey, onComplete) {
      endCard = onComplete
      after(300, () => endCard === onComplete && visit(sceneKey))
      after(CARD_MS, () => endCard === onComplete && dismissCard())
    },
    cancelSceneLoad(sceneKey) {
      dismissCard()
      if (current?.mapKey === sceneKey) current = null
    },
    assetLoadState: () => null,
  }

  const keeper: StageKeeper = createStageKeeper({
    source,
    scenes,
    registry,
    puppetry: {
      createActor: (actor) => new Puppet(actor, keeper),
      async registerActorTexture(_scene, look) {
        await new Promise<void>((resolve) => after(PICTURES_MS, resolve))
        const failure = failing.get(appearanceSheetKey(look))
        if (failure) throw failure
      },
      needsTextureRepair: (scene, actor: Puppet) => actor.scene !== scene || actor.isBroken,
    },
    onRoleHiddenFromDisplay() {},
    beforeRepair() {},
  })
  onTestFinished(() => {
    keeper.stop()
    for (const timer of timers) clearTimeout(timer)
  })

  source.registerSegmentPlayer(keeper.segmentPlayer)
  scenes.startSceneImmediate(source.committedScene ?? '')
  await wait(1000)

  return {
    ...world,
    keeper,
    started,
    actor: (actorId: string) => registry.get(actorId)!,
    /** Who stands on the active scene, and how. */
    picture() {
      const shown = registry.values().filter(({ scene }) => scene && scene === scenes.getActiveScene())
      return Object.fromEntries(shown.map(({ actorId, pose }) => [actorId, pose]))
    },
  }
}
