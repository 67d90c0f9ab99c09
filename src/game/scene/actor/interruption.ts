/** Ends what an actor does. `interrupt` also removes the emote over its head. Speech bubbles stay. */
import type { Beat } from '@/game/core/playback/beats'
import { clearOverlay } from './decorations/carried-thing'
import { clearBubble, clearItemIcon } from './decorations/emote-or-item'
import type { SceneActor } from './scene-actor'
import { stopWalking } from './start-and-stop-walking'
import { holdObjects } from './taken-seats-and-beds'

export function releaseBody(actor: SceneActor): void {
  actor.setLoop(null)
  actor.restoreRecoil?.()
  stopWalking(actor)
  actor.stopRenovationMotion?.()
  clearOverlay(actor)
  clearItemIcon(actor)
  holdObjects(actor, {})
}

/** Ends the actor's beats and cancels delayed steps. The beats' promises resolve unless `staysPending` returns true. */
export function supersede(actor: SceneActor, staysPending: (beat: Beat) => boolean = () => false): void {
  actor.actionId++
  actor.endBubbleWithStep(false)
  for (const [finish, beat] of actor.pendingBeats) if (!staysPending(beat)) finish()
  actor.farmAnimalCompanion?.halt()
  releaseBody(actor)
}

export function interrupt(actor: SceneActor, staysPending?: (beat: Beat) => boolean): void {
  supersede(actor, staysPending)
  clearBubble(actor)
}
