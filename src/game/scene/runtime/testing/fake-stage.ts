/** The real stage keeper without an engine. Its fake scenes and actors draw nothing, but take time, as real ones do. */
import type { Beat, VisualState } from '@/game/core/playback/beats'
import type { SceneAssetLoadState, StagePoint, StageScene } from '@/game/core/playback/stage'
import { FakeActor, FakeScene } from '@/game/core/testing/fake-actor'
import { type ActorLook, appearanceSheetKey } from '@/game/sprites/looks/actor-look'
import { createCanvasSource } from '../canvas-source'
import { createActorRegistry } from '../cast/actor-registry'
import type { CastActor, CastScene, NewActor } from '../cast/cast-types'
import type { SceneSwitch } from '../scene-runtime'
import { createStageKeeper, type StageKeeper } from '../stage-keeper'

const ORIGIN: StagePoint = { x: 0, y: 0 }

class Place extends FakeScene implements CastScene {
  entryData = {}
  anchors = { resolveRoleEntryPoint: () => ORIGIN, resolveAnchorStaticPoint: () => ORIGIN, getSpawnPoint: () => ORIGIN }
}

export class Puppet extends FakeActor implements CastActor {
  override appearance: ActorLook
  actorKind: string
  interactable = false
  name: string
  title: string | null = null
  shownLook = ''
  stands: VisualState | null = null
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
    this.stands = null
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
    this.stands = state
  }

  setAppearance(look: ActorLook): void {
    if (appearanceSheetKey(look) !== appearanceSheetKey(this.appearance)) this.appearance = look
  }

  setDisplayName = (name: string) => void (this.name = name)
  setTitle = (title: string | null) => void (this.title = title)
  resumeTextureOptions = () => ({})
  hardReset = () => this.interruptCurrentBeat()
}

interface FakeStageOptions {
  createActor(actor: NewActor, keeper: StageKeeper): Puppet
  /** Called to load the pictures of a look. `sheet` is what `appearanceSheetKey` returns for the look. */
  loadPictures(sheet: string): Promise<void>
  /** Returns how long a place takes to load, in ms. */
  placeLoads(): number
  cardLasts(): number
  isLost?(sceneKey: string): boolean // whether the scene's pictures never load
}

const RETRY_MS = 10_000

export type FakeStage = ReturnType<typeof mountFakeStage>

export function mountFakeStage(options: FakeStageOptions) {
  const source = createCanvasSource()
  const registry = createActorRegistry<Puppet>(() => {})
  const started: string[] = []
  const timers = new Set<ReturnType<typeof setTimeout>>()
  const after = (ms: number, run: () => void) => void timers.add(setTimeout(run, ms))
  let current: Place | null = null
  let load: SceneAssetLoadState = { status: 'loading' }
  let endCard: (() => void) | null = null

  function visit(sceneKey: string): void {
    if (current) {
      registry.leaveScene(current)
      current.isShuttingDown = true
    }
    const place = (current = new Place(sceneKey))
    load = { status: 'loading' }
    started.push(sceneKey)
    after(options.placeLoads(), () => {
      if (current !== place) return
      if (options.isLost?.(sceneKey)) return onLoadFailed(place)
      load = { status: 'ready' }
      void keeper.onSceneReady(place)
    })
  }

  function onLoadFailed(place: Place): void {
    load = { status: 'failed', error: new Error(`no pictures: ${place.mapKey}`) }
    const { controller } = keeper.runtime
    if (controller.pendingTransition()?.target === place.mapKey) return // the transition's beat notices the failure
    controller.onSceneUnavailable()
    after(RETRY_MS, () => current === place && visit(place.mapKey))
  }

  function dismissCard(): void {
    endCard?.()
    endCard = null
  }

  const scenes: SceneSwitch = {
    getActiveScene: () => (load.status === 'ready' ? current : null),
    startSceneImmediate(sceneKey) {
      if (current?.mapKey === sceneKey) return
      dismissCard()
      visit(sceneKey)
    },
    startScene(sceneKey, onComplete) {
      const cardMs = options.cardLasts()
      endCard = onComplete
      after(cardMs / 7, () => endCard === onComplete && visit(sceneKey))
      after(cardMs, () => endCard === onComplete && dismissCard())
    },
    cancelSceneLoad(sceneKey) {
      dismissCard()
      if (current?.mapKey === sceneKey) current = null
    },
    assetLoadState: (sceneKey) => (current?.mapKey === sceneKey ? load : null),
  }

  const keeper: StageKeeper = createStageKeeper({
    source,
    scenes,
    registry,
    puppetry: {
      createActor: (actor) => options.createActor(actor, keeper),
      registerActorTexture: (_scene, look) => options.loadPictures(appearanceSheetKey(look)),
      needsTextureRepair: (scene, actor: Puppet) => actor.scene !== scene || actor.isBroken,
    },
    onRoleHiddenFromDisplay() {},
    beforeRepair() {},
  })

  source.registerSegmentPlayer(keeper.segmentPlayer)
  keeper.runtime.controller.open()

  return {
    keeper,
    started,
    actor: (actorId: string) => registry.get(actorId)!,
    activeScene: () => scenes.getActiveScene()?.mapKey ?? null,

    shown(): Puppet[] {
      return registry.values().filter(({ scene }) => scene && scene === scenes.getActiveScene())
    },

    /** Ends the stage and its timers. Pictures that are being loaded may still arrive later, as in a browser. */
    unmount(): void {
      source.registerSegmentPlayer(null)
      keeper.stop()
      for (const timer of timers) clearTimeout(timer)
      current = null
    },
  }
}
