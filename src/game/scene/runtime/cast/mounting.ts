/** Puts an actor on a scene and changes its look, for both runtimes: that of residents and that of all other actors. */
import { type MountPriority, type MountResult, mountActorWithPriority } from '@/game/core/playback/actor-mounts'
import { isTransitionBeat, type Beat, type TransitionBeat, type VisualState } from '@/game/core/playback/beats'
import type { StagePoint, StageScene } from '@/game/core/playback/stage'
import type { ActorLook } from '@/game/sprites/looks/actor-look'
import type { ComposeInterest } from '@/game/sprites/sheets/sheet-compositor'
import type { SceneCanvasSource } from '../scene-deps'
import type { ActorRegistry } from './actor-registry'
import { type CastActor, isShownOn, type Puppetry } from './cast-types'

export interface RuntimeOptions {
  source: SceneCanvasSource
  registry: ActorRegistry
  puppetry: Puppetry
  activeBeats: ReadonlyMap<string, Beat>
  /** Called when a change is postponed, for example because playback still has beats for the actor. */
  onActorDeferred(actorId: string, wasToPose?: boolean): void
  /** Called when an actor, or its new look, can't be shown. The other actors are shown nevertheless. */
  onActorFailed(actorId: string, error: unknown): void
}

/** An actor's state in the world copy. */
interface ActorRecord {
  visual_state: VisualState
}

export interface Placing {
  priority?: MountPriority
  poses?: boolean // also updates the pose of an actor that is on the scene already
  isWanted?(): boolean
}

interface Standing<Stored extends ActorRecord> extends Placing {
  /** Returns the actor's latest state; null if it no longer belongs on the scene. Called again after every wait. */
  read(): Stored | null
  resolveEntry(record: Stored): StagePoint
}

export function createMounting(options: RuntimeOptions) {
  const { registry, puppetry, activeBeats, onActorDeferred, onActorFailed } = options
  let generation = 0 // raised to cancel everything that waits for pictures
  const latestLook = new WeakMap<CastActor, object>()
  const awaitingPose = new WeakMap<CastActor, number>() // how many poses are waiting for their pictures

  /** Returns a check to call after a wait: is the actor still registered, and was nothing cancelled? */
  function stillCounts(actor: CastActor): () => boolean {
    const mine = generation
    return () => generation === mine && registry.get(actor.actorId) === actor
  }

  return {
    generation: () => generation,
    cancelPending: (): void => void generation++,

    /** Puts an actor on the scene for a beat that is about to play. The beat will pose it. */
    enter(
      actor: CastActor,
      scene: StageScene,
      resolveEntry: () => StagePoint,
      isWanted = () => true,
    ): Promise<MountResult> {
      const counts = stillCounts(actor)
      return mountActorWithPriority(actor, scene, {
        registerActorTexture: puppetry.registerActorTexture,
        textureOptions: {},
        resolveEntry,
        priority: 'playback',
        isActive: () => counts() && isWanted(),
      })
    },

    /** Puts an actor on the scene when its pictures are loaded, in the pose that it then has in the world copy. */
    async place<Stored extends ActorRecord>(
      actor: CastActor,
      scene: StageScene,
      first: Stored,
      standing: Standing<Stored>,
    ): Promise<MountResult> {
      const { read, resolveEntry, isWanted = () => true, poses = false, priority } = standing
      const counts = stillCounts(actor)
      let record = first
      async function loadPose(scene: StageScene, look: ActorLook, interest: ComposeInterest): Promise<void> {
        let loaded: Stored
        do {
          loaded = record
          await puppetry.registerActorTexture(scene, look, { ...interest, body: loaded.visual_state.body })
          record = read() ?? record
        } while (record.visual_state !== loaded.visual_state)
      }
      const count = (change: number) => void awaitingPose.set(actor, (awaitingPose.get(actor) ?? 0) + change)
      count(poses ? 1 : 0)
      const result = await mountActorWithPriority(actor, scene, {
        registerActorTexture: loadPose,
        textureOptions: {},
        resolveEntry: () => resolveEntry(record),
        priority,
        isActive: () => counts() && isWanted() && read() !== null,
      }).finally(() => count(poses ? -1 : 0))
      if (result.cancelled) {
        const isOvertaken = ['lower_priority', 'superseded'].includes(result.cancellationReason)
        if (poses && isOvertaken) onActorDeferred(actor.actorId, poses) // another mount or a new look took precedence
        return result
      }
      // An actor that is playing a beat keeps its pose for now. It gets the right pose when the beat has ended.
      const isPlaying = result.alreadyMounted && activeBeats.has(actor.actorId)
      if (!isPlaying && (poses || !result.alreadyMounted)) actor.applyVisualState((read() ?? record).visual_state)
      return result
    },

    /** Shows an actor's new look, without moving the actor or interrupting what it does. */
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
      if (!isActive()) return
      actor.syncTextureToAppearance()
      // The actor may be waiting for the pictures of its next pose. Those pictures show the old look, so the actor is
      // posed again later.
      if (awaitingPose.get(actor)) onActorDeferred(actor.actorId, true)
    },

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

    arrivalOf(actorId: string, sceneKey: string): TransitionBeat | null {
      const beat = activeBeats.get(actorId)
      return beat && isTransitionBeat(beat) && beat.to_scene === sceneKey ? beat : null
    },
  }
}
