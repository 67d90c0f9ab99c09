/** The interface between the city scene and the rest of the client. Nothing is cached: every read is up to date. */
import type { SceneDialogue } from '@/game/core/playback/beats'
import type { PlaybackWorld, SegmentPlayer } from '@/game/core/playback/stage'
import type { FarmState, GameTime, RolePublicStatus, WorldPlace } from '@/game/core/world/records'
import type { SceneActor } from '../actor/scene-actor'
import type { CameraFollowState } from '../camera/camera-director'
import type { MapData } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'

export type DialogueLine = Omit<SceneDialogue, 'audience'>

/** Where a resident's card points to: a point in the game screen's stage element, in CSS pixels. */
export interface PeekAnchor {
  x: number
  y: number
  height: number // of the resident
  frameWidth: number
  frameHeight: number
}

export interface SceneWorld {
  readonly currentRoleId: string | null
  readonly nameLabelPriorityRoleIds: readonly string[]
  readonly rolePublicStatuses: Readonly<Record<string, RolePublicStatus>>
  readonly places: Record<string, WorldPlace>
  readonly sceneFarmState: FarmState | null
  readonly gameTime: GameTime | null
  readonly weather: string | null

  placeToScene(placeId: string): string
  sceneToPlaceIds(sceneKey: string): string[]
  getActorPlaceId(actorId: string): string | null
  recordSceneDialogue(line: DialogueLine): void
  isRoleBlocked(roleId: string): boolean

  readonly uiScale: number
  readonly isWideLayout: boolean
  readonly allowCameraZoom: boolean
}

/** What the canvas needs of the running game. The values are reactive. */
export interface SceneCanvasSource extends PlaybackWorld, SceneWorld {
  readonly viewerName: string
  isVisualLaneBusyFor(actorId: string): boolean
  registerSegmentPlayer(player: SegmentPlayer | null): void
  readonly realtimeStatus: string

  recordSceneArrival(place: string): void
  readonly stageSelector: string // CSS selector of the element that `PeekAnchor` points are relative to
  readonly tolerateUnknownScene?: boolean // draws a placeholder for an unknown scene, instead of throwing
  readonly canOpenPeek: boolean
  readonly peekRoleId: string | null
  openPeek(roleId: string, anchor: PeekAnchor): void
  openPet(actorId: string): void
  closePeek(): void
}

/** All scenes share this object. They and their parts access the world only through it. */
export interface SceneDeps {
  world: SceneWorld
  mapData: Readonly<Record<string, MapData>> // by asset key
  getActor(actorId: string): SceneActor | null
  getSceneRoleIds(sceneKey: string): string[] // residents that the scene shows or is about to show, sorted
  getSceneActorIds(sceneKey: string): string[] // everybody who has a sprite there
  onCameraFollowStateChange(state: CameraFollowState): void
  onSceneReady(scene: BaseScene): void
  onSceneLoadError(scene: BaseScene, error: unknown): void
}
