/** What playback needs from the city scene, which implements these interfaces. The core doesn't depend on Phaser. */
import type { ActorState, RolePresence } from '../world/records'
import type { MountResult } from './actor-mounts'
import type { TimelinePlayer } from './timeline-player'
import type { Beat, VisualState } from './beats'
import type { GroupSegment, IndependentSegment } from './packets'

export interface StageScene {
  readonly mapKey: string // the scene's key, such as 'world_map'
  readonly isShuttingDown: boolean
  resetSceneAnimations(): void
}

export interface StagePoint {
  x: number
  y: number
}

export interface StageActor {
  readonly actorId: string
  readonly scene: StageScene | null
  readonly sprite: object | null // null while the actor isn't shown
  readonly appearance: object | null // replaced by another object when the look changes
  /** Plays a beat. Resolves when the beat has ended or was interrupted; rejects if it can't be played. */
  dispatchBeat(beat: Beat): Promise<void>
  interruptCurrentBeat(): void
  applyTimelineEndState(state: VisualState): void
  /** Fades out the emote of a beat that has no duration. Called after every beat. */
  clearStepScopedTransient(): void
  syncTextureToAppearance(): void
  enterScene(scene: StageScene, point: StagePoint): void
  leaveScene(): void
}

/**
 * Returns false if the prepared pictures of an actor have become useless, because playback was cancelled, or because
 * the actor's scene or look has changed.
 */
export type StillFits = () => boolean

export type SceneAssetLoadState = { status: 'failed'; error: unknown } | { status: 'loading' | 'cancelled' | 'ready' }

/**
 * What a sync does with actors that are on the scene and belong there. Every mode also adds missing actors. 'keep' and
 * 'pose' add an actor only when its lane (the queue of its segments) is idle. The player's resident is added at once.
 */
export type SyncMode =
  | 'keep' // they go on with what they are doing
  | 'pose' // they take their pose from the client's copy of the world, unless their lanes are busy
  | 'take-over' // like 'pose', but also if their lanes are busy, though not in the middle of a beat
  | 'remount' // like 'take-over', but all actors are mounted again
  | 'reference' // like 'keep', but adds an actor even if its lane is busy, because another actor will walk up to it

/**
 * Keeps one kind of actors in line with the world copy: residents, or all others. Ignores actors it doesn't know. The
 * failure of one actor is reported and doesn't affect the others.
 */
export interface CastRuntime {
  /**
   * Adds and updates actors. Each actor appears when its pictures have loaded, in the state that the world copy has at
   * that moment. Resolves when the pictures of all actors have loaded, which may take minutes.
   */
  sync(scene: StageScene, mode: SyncMode, actorIds?: ReadonlySet<string>): Promise<void>
  /** Mounts the actors whose transition beats lead into the scene. */
  mountArrivals(scene: StageScene): Promise<void>
  /** Resolves to null for unknown actors, and for actors of the other kind. */
  mountForPlayback(actorId: string, scene: StageScene, fromScene?: string): Promise<MountResult | null>
  hardReset(): void
  cancelPendingMounts(): void
}

/** Limits how many residents a scene shows at once. */
export interface DisplayCap {
  admit(sceneKey: string, roleId: string): boolean
  pin(sceneKey: string, roleId: string): void // shows the resident even if the limit is reached
  isCapped(roleId: string): boolean
}

/** The live world, for playback. Its fields always have the current values. */
export interface PlaybackWorld {
  readonly currentRoleId: string | null // the viewer: the resident that the scene follows
  readonly committedScene: string | null // the viewer's scene in the world copy
  readonly allRolePresences: Record<string, RolePresence>
  readonly allActors: Record<string, ActorState> // everybody but residents
  /** True after a snapshot has replaced the world copy, until the scene shows it. */
  readonly justHardReset: boolean
  readonly hardResetRevision: number
  clearJustHardReset(): void
  resumePacketPlayback(): void
  pausePacketPlayback(): void
  readonly lastResyncAtMs: number | null // from `performance.now()`
  resyncForeground(trigger: string): void // loads the world again, even if it was loaded just before
}

export interface Stage {
  world: PlaybackWorld
  getTimelinePlayer(): TimelinePlayer
  getCast(): readonly CastRuntime[]
  getActor(actorId: string): StageActor | null
  getActiveScene(): StageScene | null
  displayCap: DisplayCap
  leaveSceneActors(scene: StageScene): void
  startSceneImmediate(sceneKey: string): void
  cancelSceneLoad(sceneKey: string): void
}

export type SkipReason =
  | 'not_ready'
  | 'display_capped'
  | 'off_scene'
  | 'pictures_late'
  | 'actor_not_mounted'
  | 'actor_not_known'
  | 'player_unavailable'

export type PlaybackResult =
  | { status: 'played' }
  | { status: 'skipped'; reason: SkipReason; unexpected: boolean } // only unexpected skips are reported
  | { status: 'cancelled'; reason: 'timeline_replaced' }

/**
 * Plays segments on the city scene. Segments of the same actor never overlap; segments of different actors may.
 * Implemented in `scene/runtime/stage-keeper.ts`. The canvas registers the implementation with the game store.
 */
export interface SegmentPlayer {
  playSegment(segment: IndependentSegment): Promise<PlaybackResult>
  playGroup(segment: GroupSegment): Promise<PlaybackResult>
  /**
   * Shows the segment's outcome on the scene, once the client's copy of the world contains it. Called after every play,
   * even after a failed one, unless the packet queue was cleared meanwhile.
   */
  commitSegment(segment: IndependentSegment): Promise<void>
  commitGroup(segment: GroupSegment): Promise<void>
  syncSceneSnapshot?(): Promise<void>
  syncRoleMetadata?(roleIds: ReadonlySet<string>): Promise<void>
  onLaneIdle?(actorId: string): void
}
