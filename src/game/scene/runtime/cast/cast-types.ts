/** What the runtimes need of scenes and actors. None of it is the engine's, so that they run without one. */
import type { BeatAnchor, VisualState } from '@/game/core/playback/beats'
import type { StageActor, StagePoint, StageScene } from '@/game/core/playback/stage'
import type { ActorLook } from '@/game/sprites/looks/actor-look'
import type { ActorTextureOptions } from '@/game/sprites/pictures-an-actor-needs'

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
  actorKind: string // "role" for a resident
  interactable: boolean
  setDisplayName(name: string): void
  setTitle(title: string | null): void
  setAppearance(look: ActorLook): unknown
  /** What a new look must be able to show, for the actor to go on with what it does. */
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

/** The engine's part in showing somebody. */
export interface Puppetry<Actor extends CastActor = CastActor> {
  createActor(actor: NewActor): Actor
  registerActorTexture(scene: StageScene, look: ActorLook, options: ActorTextureOptions): Promise<unknown>
  needsTextureRepair(scene: StageScene, actor: Actor): boolean
}

export const isRole = (actor: CastActor): boolean => actor.actorKind === 'role'

export const isShownOn = (actor: StageActor | null, scene: StageScene): boolean =>
  actor?.scene === scene && Boolean(actor.sprite)
