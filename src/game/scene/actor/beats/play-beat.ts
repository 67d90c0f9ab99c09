/** Plays one beat: a change of scene, or else its speech, toast and floating text, and then the body's action. */
import type { ActionBeat, Beat, BeatBody, TransitionBeat } from '@/game/core/playback/beats'
import { resolveSystemText } from '@/game/core/world/texts-in-two-languages'
import { syncCompanion } from '../../farm/led-animal'
import { actorTransitionEvent, type ActorTransitionEvent } from '../../runtime/transition-beats'
import type { Bodies } from '../body-types'
import { clearBubble, showBubble } from '../decorations/emote-or-item'
import { spawnFloatText } from '../decorations/float-text'
import { releaseBody } from '../interruption'
import type { SceneActor } from '../scene-actor'
import { speakLine } from '../speech/who-hears'
import { skipsForOtherScene } from '../wrong-scene'
import { finishAfter, type BeatPlay } from './beat-end'
import { beatBodyHandlers } from './body-actions'
import { showToast } from './toast'

/**
 * Settles once the beat has ended: resolved by `finish`, rejected by `fail`. Beats that belong to
 * another scene count as done immediately.
 */
export function dispatchBeat(actor: SceneActor, beat: Beat): Promise<void> {
  if (skipsForOtherScene(actor, beat, 'timeline')) return Promise.resolve()
  return new Promise((resolve, reject) => {
    const finish = () => {
      actor.pendingBeats.delete(finish)
      resolve()
    }
    const fail = (error: unknown) => {
      // Deletes by `finish`, not `fail`, because `finish` is the key under which the beat was
      // registered.
      actor.pendingBeats.delete(finish)
      reject(error)
    }
    // Has to precede playing: an emote without a duration calls `finish` before `playAction`
    // returns, and its entry must exist by then to be deleted.
    actor.pendingBeats.set(finish, beat)
    try {
      if (beat.beat_type === 'transition') playTransition(actor, beat, finish)
      else
        playAction(actor, beat, { icon: beat.bubble?.icon ?? null, durationMs: beat.duration_ms ?? null, finish, fail })
    } catch (error) {
      // A rejected promise alone would not be enough, since the entry in `pendingBeats` must go as
      // well.
      fail(error)
    }
  })
}

function playTransition(actor: SceneActor, { from_scene, to_scene }: TransitionBeat, resolve: () => void): void {
  releaseBody(actor)
  clearBubble(actor)
  syncCompanion(actor, null)
  // With no scene, there is no game to emit the event on, so the beat ends at once. Otherwise it
  // lasts until the event's receiver calls `resolve`.
  if (!actor.scene) return resolve()
  const event: ActorTransitionEvent = { from_scene, to_scene, actor, resolve }
  actor.scene.game.events.emit(actorTransitionEvent, event)
}

function playAction(actor: SceneActor, beat: ActionBeat, play: BeatPlay): void {
  const { body, bubble, dialogue, toast } = beat
  if (dialogue) speakLine(actor, dialogue)
  if (toast) showToast(actor, toast)
  // An actor without a sprite has still spoken and raised its toast by now; the rest of the beat
  // is skipped and counts as over.
  if (!actor.sprite) return play.finish()
  if (body) syncCompanion(actor, body)
  actor.scene?.setObjectStates(beat.scene_anim)
  if (bubble?.text && bubble.float_up) spawnFloatText(actor, resolveSystemText(bubble.text))
  if (body) playBody(actor, body.action, body, play)
  else playEmote(actor, play)
}

/** Plays a beat that has no `body`: shows its emote, while the actor goes on with what it was doing. */
function playEmote(actor: SceneActor, play: BeatPlay): void {
  if (play.icon) {
    showBubble(actor, play.icon, { transient: true })
    // A duration of 0 counts as none: the emote is tied to the step and the beat finishes
    // immediately, leaving the emote on show.
    actor.endBubbleWithStep(!play.durationMs)
  }
  if (play.durationMs) finishAfter(actor, play, play.durationMs, () => clearBubble(actor, { fade: true }))
  else play.finish()
}

/**
 * Being generic over `Action` lets the compiler match the body's type to its handler.
 */
function playBody<Action extends BeatBody['action']>(
  actor: SceneActor,
  action: Action,
  body: Bodies[Action],
  play: BeatPlay,
): void {
  // Refuses names that are merely inherited, such as "constructor", before the actor's current
  // action is ended.
  if (!Object.hasOwn(beatBodyHandlers, action)) throw new Error(`[SceneActor] unknown body.action: ${action}`)
  // The old action is released before the new body is set, so the handler starts from an actor
  // that is free.
  releaseBody(actor)
  actor.setBody(body)
  beatBodyHandlers[action](actor, body, play)
}
