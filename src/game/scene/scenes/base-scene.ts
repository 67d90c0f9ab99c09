/**
 * The base class of the city's scenes: the life cycle of a visit, and helpers for paths, points, objects and camera.
 * Every visit gets a new scene object.
 */
import * as Phaser from 'phaser'
import { addBreadcrumb, reportError } from '@/app/telemetry/crash-reports'
import type { BeatBody, SceneObjectState } from '@/game/core/playback/beats'
import type { StageScene } from '@/game/core/playback/stage'
import type { TravelPoint } from '@/game/core/world/map-travel'
import type { SceneDefinition } from '@/game/core/world/scene-registry'
import { registerSceneAnims } from '@/game/sprites/animations/engine-animations'
import { showLateBubble } from '../actor/decorations/emote-or-item'
import { badgeSyncMs, syncStatusBadges } from '../actor/decorations/status-badge'
import type { SceneActor } from '../actor/scene-actor'
import { BubbleLayout } from '../actor/speech/bubble-layout'
import { SceneCameraDirector } from '../camera/camera-director'
import { listenForGestures, placeCamera } from '../camera/engine-camera'
import { setSmoothing } from '../camera/hard-or-smooth-pixels'
import { drawOnlyWhatIsSeen } from '../engine/culling'
import { failSceneAssetLoad, sceneAssetsUsable, watchSceneAssetLoad } from '../engine/load-watchdog'
import { scenePixelRatio } from '../engine/ui-pixels'
import type { FarmProjection } from '../farm/live-farm'
import type { MapPoint } from '../map/map-data'
import { noMapPoints } from '../map/map-points'
import { NameLabels } from '../names/name-labels'
import type { SceneDeps } from '../runtime/scene-deps'
import { SceneAnchors } from '../walk/anchors'
import type { Ground } from '../walk/ground'
import { ScenePathfinder } from '../walk/walking'
import { startAtmosphere } from './atmosphere/atmosphere'
import { frameMap } from './beyond-the-map'
import { commonDecorations, decorate } from './common-pictures'
import { objectsKey } from './map-pictures'
import { MapObjects } from './objects/map-objects'
import type { Equipment } from './objects/which-objects-show'

interface SceneEntry {
  from?: string | null // the scene shown before
}

export type TravelingBody = Extract<BeatBody, { action: 'traveling' }>

const fadeInMs = 300

export abstract class BaseScene extends Phaser.Scene implements StageScene {
  readonly pathfinder: ScenePathfinder = new ScenePathfinder(this)
  readonly anchors: SceneAnchors = new SceneAnchors(this)
  readonly nameLabels: NameLabels = new NameLabels(this)
  readonly cameraDirector: SceneCameraDirector
  private readonly bubbleLayout = new BubbleLayout(this)
  private undrawnMs = 0

  entryData: SceneEntry = {}
  isShuttingDown = false
  points = noMapPoints()
  farm: FarmProjection | null = null
  nightPictures: Phaser.GameObjects.Image[] = [] // cover parts of the map after dark, such as windows
  protected readonly objects: MapObjects<Phaser.GameObjects.Image>
  private fitFrame: ((zoom: number) => void) | null = null
  private isBuilt = false

  constructor(
    readonly mapKey: string,
    readonly assetKey: string,
    readonly sceneDef: SceneDefinition,
    readonly deps: SceneDeps,
  ) {
    super({ key: mapKey })
    this.objects = new MapObjects({
      hasPicture: (file) => this.textures.get(objectsKey(assetKey)).has(file),
      equipmentOf: (room) => this.equipmentOf?.(room),
    })
    this.cameraDirector = new SceneCameraDirector({
      config: sceneDef.camera ?? { mode: 'follow' },
      zoomEnabled: deps.world.allowCameraZoom,
      viewSize: () => this.scale,
      mapSize: () => this.pathfinder.ground,
      pixelRatio: () => scenePixelRatio(this),
      isWideLayout: () => deps.world.isWideLayout,
      viewerPoint: () => this.viewerSprite(),
      show: ({ zoom }) => this.showView(zoom),
      onStateChange: (state) => deps.onCameraFollowStateChange(state),
    })
  }

  /** Adds the scene's own pictures to the engine's loading queue. */
  protected loadMap?(): void
  /** Draws the map and fills `points`; returns the map's size and what blocks the way. */
  protected abstract buildMap(): Ground
  protected equipmentOf?(room: string): Equipment | undefined
  /** Called when the interface's scale may have changed, or its font has arrived. */
  protected restyleMapLabels?(): void
  /** Called when the zoom has changed. */
  protected placeMapLabels?(): void

  // `WorldMapScene` implements the first two methods, and `RoomScene` the next two.
  arrivalPointFrom?(sceneKey: string): MapPoint | null
  resolveTravelingPosePoint?(body: TravelingBody, actorId: string): TravelPoint
  /** Switches the lamps over the bar's stage: they shine while a resident stands there. */
  syncStagePerformance(_actor: SceneActor, _present = true): void {}
  syncPlaces(): void {}
  /** Returns the keys of the textures that can be freed after the scene has ended. */
  mapTextureKeys(): string[] {
    return []
  }

  init(entry: SceneEntry = {}): void {
    this.entryData = entry
    this.untilShutdown(() => {
      this.isShuttingDown = true
      this.isBuilt = false
      this.pathfinder.reset()
      this.farm = null
    })
  }

  preload(): void {
    watchSceneAssetLoad(this, (error) => {
      this.reportFailure('engine_asset_load', error)
      this.deps.onSceneLoadError(this, error)
    })
    this.orGiveUp(() => {
      this.loadMap?.()
      decorate(this, commonDecorations, () => this.isBuilt && this.showLatePictures())
    })
  }

  create(): void {
    if (!sceneAssetsUsable(this)) return
    this.orGiveUp(() => {
      addBreadcrumb('scene', `enter ${this.mapKey}`)
      registerSceneAnims(this)
      this.pathfinder.ground = this.buildMap()
      this.openCamera()
      startAtmosphere(this, this.pathfinder.ground, this.sceneDef.outdoor, this.deps.world)
      this.time.addEvent({ delay: badgeSyncMs, loop: true, callback: () => this.everySecond() })
      this.isBuilt = true
      this.events.on(Phaser.Scenes.Events.PRE_RENDER, this.layOutTexts, this)
      this.untilShutdown(() => this.events.off(Phaser.Scenes.Events.PRE_RENDER, this.layOutTexts, this))
      // The engine counts the scene as running only after `create` has returned.
      this.events.once(Phaser.Scenes.Events.CREATE, () => this.deps.onSceneReady(this))
    })
  }

  override update(_time: number, delta: number): void {
    if (!this.isBuilt) return
    const ms = delta * this.time.timeScale
    this.objects.advance(ms)
    this.pathfinder.advance(ms)
    if (!this.isBuilt) return // the end of a walk may have closed this scene just now
    this.cameraDirector.updateFollowCamera(ms)
    this.undrawnMs += ms
  }

  /** Runs only in frames that are drawn. */
  private layOutTexts(): void {
    if (!this.isBuilt) return
    this.nameLabels.layOut(this.undrawnMs)
    this.bubbleLayout.layOut(this.undrawnMs) // after the names, because bubbles move speakers' names
    this.undrawnMs = 0
    this.children.depthSort() // again: speakers' names got a new depth after the engine had sorted
  }

  get mapWidth(): number {
    return this.pathfinder.ground.width
  }

  get mapHeight(): number {
    return this.pathfinder.ground.height
  }

  get animatedObjects() {
    return this.objects.animated
  }

  isPlaybackRenderable(): boolean {
    return this.isBuilt
  }

  actors(): SceneActor[] {
    const actors = this.deps.getSceneActorIds(this.mapKey).map((id) => this.deps.getActor(id))
    return actors.filter((actor) => actor !== null)
  }

  // Actors release doors, beds and seats even after the scene has ended. Then these methods do nothing.
  setObjectState(name: string, state: string): void {
    if (this.isBuilt) this.objects.setState(name, state)
  }

  setObjectStates(cues: SceneObjectState[] | null | undefined): void {
    for (const { target, state } of cues ?? []) this.setObjectState(target, state)
  }

  setSwappableSleep(base: string, slot: 'left' | 'right', occupied: boolean): void {
    if (this.isBuilt) this.objects.setSwappableSleep(base, slot, occupied)
  }

  setSleepOverlay(name: string, actorId: string, occupied: boolean): void {
    if (this.isBuilt) this.objects.setSleepOverlay(name, actorId, occupied)
  }

  setSeatPoseOccupied(pose: string, actorId: string, occupied: boolean): void {
    if (this.isBuilt) this.objects.setSeatPoseOccupied(pose, actorId, occupied)
  }

  resetSceneAnimations(): void {
    this.pathfinder.doors.reset()
    if (this.isBuilt) this.objects.resetToIdle()
  }

  resetCameraView(): void {
    if (!this.isBuilt) return
    this.cameraDirector.resetFollowCamera()
    this.fitCamera()
  }

  setCameraOverview(overview: boolean): void {
    this.cameraDirector.setOverview(overview)
  }

  snapToScreen(coordinate: number): number {
    return this.cameraDirector.snapToScreen(coordinate)
  }

  reportFailure(stage: string, error: unknown): void {
    reportError(error, { stage, errorClass: 'bug', tags: { scene: this.mapKey } })
  }

  protected viewerSprite(): MapPoint | null {
    const viewerId = this.deps.world.currentRoleId
    const viewer = viewerId ? this.deps.getActor(viewerId) : null
    return viewer?.scene === this ? viewer.sprite : null
  }

  /** Runs `end` once when the scene ends, whether the engine emits "shutdown" or only "destroy". */
  protected untilShutdown(end: () => void): void {
    const endOnce = () => {
      this.events.off('shutdown', endOnce).off('destroy', endOnce)
      end()
    }
    this.events.on('shutdown', endOnce).on('destroy', endOnce)
  }

  /** Treats an exception as a failed load. If it reached the engine, the scene could seem to be loading for ever. */
  private orGiveUp(step: () => void): void {
    try {
      step()
    } catch (error) {
      failSceneAssetLoad(this, error)
    }
  }

  private showLatePictures(): void {
    registerSceneAnims(this)
    this.syncPlaces() // draws the street stalls if their picture has arrived
    for (const actor of this.actors()) showLateBubble(actor)
  }

  private everySecond(): void {
    this.nameLabels.refreshVisibility()
    syncStatusBadges(this)
  }

  private openCamera(): void {
    // The engine rounds to whole pixels only at integer zooms. The camera director does it at any zoom instead.
    this.cameras.main.setRoundPixels(false)
    drawOnlyWhatIsSeen(this)
    this.fitFrame = frameMap(this, this.pathfinder.ground)
    const fit = () => this.fitCamera()
    this.scale.on('resize', fit)
    this.untilShutdown(() => this.scale.off('resize', fit))
    this.untilShutdown(listenForGestures(this.input, this.cameraDirector.gestures, this.deps.world.allowCameraZoom))
    fit()
    if (this.entryData.from) this.cameras.main.fadeIn(fadeInMs)
  }

  private fitCamera(): void {
    this.cameraDirector.fitCameraToMap()
    this.nameLabels.refreshStyles()
    this.restyleMapLabels?.()
  }

  private showView(zoom: number): void {
    if (this.isShuttingDown) return
    const camera = this.cameras.main
    const zoomed = !this.isBuilt || camera.zoom !== zoom
    placeCamera(camera, zoom, this.cameraDirector.worldToScreen(0, 0))
    this.fitFrame?.(zoom)
    if (!zoomed) return
    setSmoothing(this.textures, this.mapTextureKeys(), zoom)
    for (const actor of this.actors()) actor.updateDecorations()
    this.placeMapLabels?.()
  }
}
