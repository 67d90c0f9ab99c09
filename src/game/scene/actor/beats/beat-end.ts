/** How a function that plays a beat reports its end. A beat is one step of what an actor visibly does. */
import { mounted } from '../actor-sprite'
import type { SceneActor } from '../scene-actor'

export interface BeatPlay {
  icon: string | null
  durationMs: number | null
  finish(): void
  fail(error: unknown): void
}

/** After `ms`, runs `last` and ends the beat, unless the actor was interrupted meanwhile. */
export function finishAfter(actor: SceneActor, play: BeatPlay, ms: number, last?: () => void): void {
  const { scene } = mounted(actor, '结束 beat')
  const { actionId } = actor
  scene.time.delayedCall(ms, () => {
    if (actor.actionId !== actionId) return
    try {
      last?.()
      play.finish()
    } catch (error) {
      play.fail(error)
    }
  })
}
