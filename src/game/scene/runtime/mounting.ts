/** What the runtimes of residents and of everybody else do alike: putting an actor on a scene, and changing its look. */
import { type MountPriority, type MountResult, mountActorWithPriority } from '@/game/core/playback/actor-mounts'
import { isTransitionBeat } from '@/game/core/playback/beats'
import type { Beat, StandingBody, TransitionBeat } from '@/game/core/playback/records'
import type { StagePoint, StageScene } from '@/game/core/playback/stage'
import type { ActorRegistry } from './actor-registry'
import { type CastActor, isShownOn, type Puppetry } from './cast'
import type { SceneCanvasSource } from './scene-deps'

export interface RuntimeOptions {
  source: SceneCanvasSource
  registry: ActorRegistry
  puppetry: Puppetry
  activeBeats: ReadonlyMap<string, Beat>
  /** A change was left undone, because the actor's lane is busy. */
  onActorDeferred(actorId: string): void
  /** Somebody can't be shown; the others go on. */
  onActorFailed(actorId: string, error: unknown): void
}

interface MountRequest {
  priority: MountPriority
  body?: StandingBody | null // what the actor will show first
  resolveEntry(): StagePoint
  isWanted?(): boolean
}

export function createMounting({ registry, puppetry, activeBeats, onActorFailed }: RuntimeOptions) {
  let generation = 0 // raised when all that waits for pictures becomes void
  let mountsUnderWay = 0
  const latestLook = new WeakMap<CastActor, object>()

  /** Asked after a wait: whether the actor is still the one, in the same generation. */
  function stillCounts(actor: CastActor): () => boolean {
    const mine = generation
    return () => generation === mine && registry.get(actor.actorId) === actor
  }

  return {
    generation: () => generation,
    isMounting: (): boolean => mountsUnderWay > 0,
    cancelPending: (): void => void generation++,

    async mount(actor: CastActor, scene: StageScene, request: MountRequest): Promise<MountResult> {
      const { priority, body = null, resolveEntry, isWanted = () => true } = request
      const counts = stillCounts(actor)
      mountsUnderWay++
      try {
        return await mountActorWithPriority(actor, scene, {
          registerActorTexture: puppetry.registerActorTexture,
          textureOptions: { body },
          resolveEntry,
          priority,
          isActive: () => counts() && isWanted(),
        })
      } finally {
        mountsUnderWay--
      }
    },

    /** Shows the actor's present look where it stands, without disturbing what it does. */
    async refreshLook(actor: CastActor, scene: StageScene | null): Promise<void> {
      if (!scene || !isShownOn(actor, scene)) return
      const { appearance } = actor
      const counts = stillCounts(actor)
      const mine = {}
      latestLook.set(actor, mine)
      const isActive = () =>
        counts() && latestLook.get(actor) === mine && actor.scene === scene && actor.appearance === appearance
      const options = { ...actor.resumeTextureOptions(), isActive, priority: 'playback' as const }
      await puppetry.registerActorTexture(scene, appearance, options)
      if (isActive()) actor.syncTextureToAppearance()
    },

    /** Side by side, and over when all are. One that fails is left out. */
    async forEach(actorIds: Iterable<string>, work: (actorId: string) => unknown): Promise<void> {
      const guarded = async (actorId: string) => {
        try {
          await work(actorId)
        } catch (error) {
          onActorFailed(actorId, error)
        }
      }
      await Promise.all([...actorIds].map(guarded))
    },

    /** The beat by which the actor is on its way into a scene. */
    arrivalOf(actorId: string, sceneKey: string): TransitionBeat | null {
      const beat = activeBeats.get(actorId)
      return beat && isTransitionBeat(beat) && beat.to_scene === sceneKey ? beat : null
    },
  }
}
