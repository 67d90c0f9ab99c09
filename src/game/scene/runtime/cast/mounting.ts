/** What the runtimes of residents and of everybody else do alike: putting an actor on a scene, and changing its look. */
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
  /** A change was left undone, because the actor's lane is busy. */
  onActorDeferred(actorId: string, wasToPose?: boolean): void
  /** Somebody can't be shown; the others go on. */
  onActorFailed(actorId: string, error: unknown): void
}

/** What the world copy says of an actor. */
interface Told {
  visual_state: VisualState
}

export interface Placing {
  priority?: MountPriority
  poses?: boolean // also somebody who is there already
  isWanted?(): boolean
}

interface Standing<Entry extends Told> extends Placing {
  /** Null when the actor has no place on the scene any more. Asked anew after every wait. */
  read(): Entry | null
  resolveEntry(entry: Entry): StagePoint
}

export function createMounting(options: RuntimeOptions) {
  const { registry, puppetry, activeBeats, onActorDeferred, onActorFailed } = options
  let generation = 0 // raised when all that waits for pictures becomes void
  const latestLook = new WeakMap<CastActor, object>()
  const awaitingPose = new WeakMap<CastActor, number>() // how many pictures of a pose are under way

  /** Asked after a wait: whether the actor is still the one, in the same generation. */
  function stillCounts(actor: CastActor): () => boolean {
    const mine = generation
    return () => generation === mine && registry.get(actor.actorId) === actor
  }

  return {
    generation: () => generation,
    cancelPending: (): void => void generation++,

    /** For beats that are about to play, and give the actor its pose. */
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

    /** Has the actor stand as the world copy says once its pictures are there, and that may be other than before. */
    async place<Entry extends Told>(
      actor: CastActor,
      scene: StageScene,
      first: Entry,
      standing: Standing<Entry>,
    ): Promise<MountResult> {
      const { read, resolveEntry, isWanted = () => true, poses = false, priority } = standing
      const counts = stillCounts(actor)
      let entry = first
      async function loadPose(scene: StageScene, look: ActorLook, interest: ComposeInterest): Promise<void> {
        let loaded: Entry
        do {
          loaded = entry
          await puppetry.registerActorTexture(scene, look, { ...interest, body: loaded.visual_state.body })
          entry = read() ?? entry
        } while (entry.visual_state !== loaded.visual_state)
      }
      const count = (change: number) => void awaitingPose.set(actor, (awaitingPose.get(actor) ?? 0) + change)
      count(poses ? 1 : 0)
      const result = await mountActorWithPriority(actor, scene, {
        registerActorTexture: loadPose,
        textureOptions: {},
        resolveEntry: () => resolveEntry(entry),
        priority,
        isActive: () => counts() && isWanted() && read() !== null,
      }).finally(() => count(poses ? -1 : 0))
      if (result.cancelled) {
        const isOvertaken = ['lower_priority', 'superseded'].includes(result.cancellationReason)
        if (poses && isOvertaken) onActorDeferred(actor.actorId, poses) // a beat has brought its own pictures
        return result
      }
      const isPlaying = result.alreadyMounted && activeBeats.has(actor.actorId) // its outcome will pose the actor
      if (!isPlaying && (poses || !result.alreadyMounted)) actor.applyVisualState((read() ?? entry).visual_state)
      return result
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
      if (!isActive()) return
      actor.syncTextureToAppearance()
      if (awaitingPose.get(actor)) onActorDeferred(actor.actorId, true) // it waits for pictures of the look before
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
