/** What the runtimes need of scenes and actors. Has no engine types, so that the runtimes run without the engine. */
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
  actorKind: string // "role" for a resident
  interactable: boolean
  setDisplayName(name: string): void
  setTitle(title: string | null): void
  setAppearance(look: ActorLook): unknown
  /** Returns which pose and animation a new look's sheets must contain, so that the actor can go on. */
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

/** What the engine does for showing actors. Tests replace it. */
export interface Puppetry<Actor extends CastActor = CastActor> {
  createActor(actor: NewActor): Actor
  registerActorTexture(scene: StageScene, look: ActorLook, options: ActorTextureOptions): Promise<unknown>
  needsTextureRepair(scene: StageScene, actor: Actor): boolean
}

export const isRole = (actor: CastActor): boolean => actor.actorKind === 'role'

export const isShownOn = (actor: StageActor | null, scene: StageScene): boolean =>
  actor?.scene === scene && Boolean(actor.sprite)
