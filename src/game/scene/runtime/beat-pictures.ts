/** Loads an actor's pictures before it plays a beat (one step of what it visibly does) or takes a pose. */
import type { Beat, VisualState } from '@/game/core/playback/beats'
import type { StillFits } from '@/game/core/playback/stage'
import type { ActorRegistry } from './cast/actor-registry'
import type { Puppetry } from './cast/cast-types'

interface BeatPicturesOptions {
  registry: ActorRegistry
  puppetry: Puppetry
  getRunId(): number
}

/**
 * The result tells the caller how to go on: `undefined` means that there was nothing to prepare,
 * and a function tells whether the loaded pictures still suit the actor.
 */
export function createBeatPictures({ registry, puppetry, getRunId }: BeatPicturesOptions) {
  return async function prepareActorBeat(actorId: string, step: Beat | VisualState): Promise<StillFits | undefined> {
    const actor = registry.get(actorId)
    if (!actor?.scene || ('beat_type' in step && step.beat_type)) return undefined
    const { scene, appearance } = actor
    const runId = getRunId()
    // Loading takes time, in which a new run may start or the actor may be replaced, change scene
    // or get another look.
    const stillFits = () =>
      getRunId() === runId &&
      registry.get(actorId) === actor &&
      actor.scene === scene &&
      actor.appearance === appearance
    try {
      const body = step.body ?? null
      await puppetry.registerActorTexture(scene, appearance, { body, priority: 'playback', isActive: stillFits })
    } catch (error) {
      // An error matters only while the pictures are still wanted; otherwise it is dropped and the
      // next check returns a refusal.
      if (stillFits()) throw error
    }
    if (!stillFits()) return () => false
    actor.syncTextureToAppearance()
    // Handed on live, so the caller can ask again just before it plays.
    return stillFits
  }
}
