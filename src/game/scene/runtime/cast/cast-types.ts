/**
 * The parts of scenes and actors that the code in this folder uses. Tests have simple scenes and actors with just these
 * parts, so they need no engine.
 */
import type { BeatAnchor, VisualState } from '@/game/core/playback/beats'
import type { StageActor, StagePoint, StageScene } from '@/game/core/playback/stage'
import type { ActorLook } from '@/game/sprites/looks/actor-look'
import type { ActorTextureOptions } from '@/game/sprites/actor-textures'

export interface CastScene extends StageScene {
  readonly entryData: { from?: string | null }
  readonly anchors: {
    resolveRoleEntryPoint(fromScene: string | null, actorId: string, options: { room?: string }): StagePoint
    resolveAnchorStaticPoint(anchor: BeatAnchor, actorId: string): StagePoint | null
    getSpawnPoint(room: string): StagePoint
  }
}

export interface CastActor extends StageActor {
  readonly appearance: ActorLook
  actorKind: string
  interactable: boolean
  setDisplayName(name: string): void
  setTitle(title: string | null): void
  setAppearance(look: ActorLook): unknown
  /**
   * Called when the actor gets a new look. Returns the pose and the animation that the new pictures must contain, so
   * that the actor can continue what it is doing.
   */
  resumeTextureOptions(): ActorTextureOptions
  applyVisualState(state: VisualState): void
  leaveScene(options?: { settlePendingBeats: boolean }): void
  hardReset(): void
}

export interface NewActor {
  actorId: string
  name: string
  actorKind: string
  appearance: ActorLook
}

/** The engine's functions for creating actors and their pictures. Tests replace them. */
export interface Puppetry<Actor extends CastActor = CastActor> {
  createActor(actor: NewActor): Actor
  registerActorTexture(scene: StageScene, look: ActorLook, options: ActorTextureOptions): Promise<unknown>
  needsTextureRepair(scene: StageScene, actor: Actor): boolean
}

export const isRole = (actor: CastActor): boolean => actor.actorKind === 'role'

export const isShownOn = (actor: StageActor | null, scene: StageScene): boolean =>
  actor?.scene === scene && Boolean(actor.sprite)
