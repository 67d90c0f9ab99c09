/** What playback needs of the city scene. The scene implements it; the core knows no engine. */
import type { ActorState, RolePresence } from '../world/records'
import type { MountResult } from './actor-mounts'
import type { TimelinePlayer } from './beat-player'
import type { Beat, VisualState } from './beats'
import type { GroupSegment, IndependentSegment } from './packets'

export interface StageScene {
  readonly mapKey: string // the scene's key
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
  readonly sprite: object | null // while it is shown
  readonly appearance: object | null // another object means another look
  /** Settles when the beat ended or was interrupted, fails when it can't be played. */
  dispatchBeat(beat: Beat): Promise<void>
  interruptCurrentBeat(): void
  applyTimelineEndState(state: VisualState): void
  /** Fades out what a beat without a duration left for the rest of its step. */
  clearStepScopedTransient(): void
  syncTextureToAppearance(): void
  enterScene(scene: StageScene, point: StagePoint): void
  leaveScene(): void
}

/** Whether what was prepared still fits: same run, actor, scene and look. */
export type StillFits = () => boolean

/** How loading the scene that the viewer travels to stands. */
export type SceneAssetLoadState = { status: 'failed'; error: unknown } | { status: 'loading' | 'cancelled' | 'ready' }

/** What a sync does with those who are on the scene already. It always brings in who is missing. */
export type SyncMode =
  | 'keep' // they stay as they are
  | 'pose' // they are made to stand as the world copy says, unless their lanes are busy
  | 'take-over' // busy ones, too
  | 'remount' // the same, but everybody comes in anew
  | 'reference' // as 'keep', but brings in somebody busy, too, for a beat that walks up to them

/**
 * Keeps actors of one kind in line with the world copy: residents, or everybody else. It leaves alone whom it doesn't
 * know. Nothing here fails for one actor's trouble: that is reported, and the others go on.
 */
export interface CastRuntime {
  /** Over when everybody's pictures have come, which may take minutes. Whoever comes late stands as the world says by then. */
  sync(scene: StageScene, mode: SyncMode, actorIds?: ReadonlySet<string>): Promise<void>
  /** Brings in those whose beats lead into the scene. */
  mountArrivals(scene: StageScene): Promise<void>
  /** Null for somebody of the other kind, or unknown. */
  mountForPlayback(actorId: string, scene: StageScene, fromScene?: string): Promise<MountResult | null>
  hardReset(): void
  cancelPendingMounts(): void
}

/** How many residents a scene shows at once. */
export interface DisplayCap {
  admit(sceneKey: string, roleId: string): boolean
  pin(sceneKey: string, roleId: string): void // shown in any case
  isCapped(roleId: string): boolean
}

/** The live world as playback sees it. Every read is of this moment. */
export interface PlaybackWorld {
  readonly currentRoleId: string | null // the viewer
  readonly committedScene: string | null // where the world copy says that the viewer is
  readonly allRolePresences: Record<string, RolePresence>
  readonly allActors: Record<string, ActorState>
  /** The world copy has started over, and the scene hasn't caught up with it yet. */
  readonly justHardReset: boolean
  readonly hardResetRevision: number
  clearJustHardReset(): void
  resumePacketPlayback(): void
  pausePacketPlayback(): void
  readonly lastResyncAtMs: number | null // on the page's clock
  resyncForeground(trigger: string): void // loads the world anew, however short ago that was done
}

/** What the playback controller is given. */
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
  | { status: 'skipped'; reason: SkipReason; unexpected: boolean } // the unexpected ones are reported
  | { status: 'cancelled'; reason: 'timeline_replaced' }

/** The city scene, as the game store drives it. Segments of one actor never overlap; those of different actors may. */
export interface SegmentPlayer {
  playSegment(segment: IndependentSegment): Promise<PlaybackResult>
  playGroup(segment: GroupSegment): Promise<PlaybackResult>
  /** The world copy holds the segment's outcome; show it. Follows every play, also a failed or skipped one. */
  commitSegment(segment: IndependentSegment): Promise<void>
  commitGroup(segment: GroupSegment): Promise<void>
  syncSceneSnapshot?(): Promise<void>
  syncRoleMetadata?(roleIds: ReadonlySet<string>): Promise<void>
  onLaneIdle?(actorId: string): void
}
