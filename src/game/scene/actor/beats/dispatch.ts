/** Plays one beat: first its words and signs, then its body. */
import type { ActionBeat, Beat, BeatBody, TransitionBeat } from '@/game/core/playback/records'
import { resolveSystemText } from '@/game/core/world/system-text'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { viewerTransitionEvent, type ViewerTransitionEvent } from '../../engine/game-events'
import { syncCompanion } from '../../farm/companion'
import type { Bodies } from '../bodies'
import { spawnFloatText } from '../decorations/float-text'
import { clearBubble, showBubble } from '../decorations/icon-bubble'
import { releaseBody } from '../interruption'
import type { SceneActor } from '../scene-actor'
import { applySceneAnims, skipsForOtherScene } from '../scene-cues'
import { speakLine } from '../speech/dialogue'
import { finishAfter, type BeatPlay } from './beat-play'
import { beatBodyHandlers } from './handlers'

/**
 * The promise resolves when the beat is over and rejects if it fails. A beat meant for another
 * scene resolves at once, so nobody waits for it.
 */
export function dispatchBeat(actor: SceneActor, beat: Beat): Promise<void> {
  if (skipsForOtherScene(actor, beat, 'timeline')) return Promise.resolve()
  return new Promise((resolve, reject) => {
    const finish = () => {
      // `finish` is its own key in `pendingBeats`, so whoever holds the map can end the beat by
      // calling the key. A second call is harmless: the entry is gone and a promise settles only
      // once.
      actor.pendingBeats.delete(finish)
      resolve()
    }
    const fail = (error: unknown) => {
      actor.pendingBeats.delete(finish)
      reject(error)
    }
    // Registered before playing, because a beat may finish synchronously; adding it afterwards
    // would leave an entry for a beat that is already over.
    actor.pendingBeats.set(finish, beat)
    try {
      if (beat.beat_type === 'transition') playTransition(actor, beat, finish)
      else
        playAction(actor, beat, { icon: beat.bubble?.icon ?? null, durationMs: beat.duration_ms ?? null, finish, fail })
    } catch (error) {
      // Catches what is thrown while the beat starts. Later errors arrive through `play.fail`.
      fail(error)
    }
  })
}

/**
 * Ends what the actor was doing and hands `resolve` over with the event. Whoever handles the event
 * must call it, or the beat stays pending. Without a scene there is no one to send it to, so the
 * beat ends here.
 */
function playTransition(actor: SceneActor, { from_scene, to_scene }: TransitionBeat, resolve: () => void): void {
  releaseBody(actor)
  clearBubble(actor)
  syncCompanion(actor, null)
  if (!actor.scene) return resolve()
  const event: ViewerTransitionEvent = { from_scene, to_scene, actor, resolve }
  actor.scene.game.events.emit(viewerTransitionEvent, event)
}

function playAction(actor: SceneActor, beat: ActionBeat, play: BeatPlay): void {
  const { body, bubble, dialogue, toast } = beat
  if (dialogue) speakLine(actor, dialogue)
  if (toast) showToast(actor, toast)
  // Speech and toasts come before this check, so they also work for an actor who is not in the
  // scene. What follows needs a sprite.
  if (!actor.sprite) return play.finish()
  if (body) syncCompanion(actor, body)
  applySceneAnims(actor, beat.scene_anim)
  if (bubble?.text && bubble.float_up) spawnFloatText(actor, resolveSystemText(bubble.text))
  if (body) playBody(actor, body.action, body, play)
  else playEmote(actor, play)
}

const TOAST_TONES = new Map([
  ['warn', 'red'],
  ['key', 'yellow'],
])

/** What happens to others is not the viewer's news. */
function showToast(actor: SceneActor, { text, importance }: NonNullable<ActionBeat['toast']>): void {
  // If no viewer is known, the toast is shown whoever the actor is.
  const viewerId = actor.deps?.world.currentRoleId
  if (viewerId && viewerId !== actor.actorId) return
  const tone = TOAST_TONES.get(importance ?? '') ?? 'neutral'
  useNotifyStore().pushToast({ text: resolveSystemText(text), tone, importance: importance ?? undefined })
}

/** Without a body, the actor carries on with whatever it does. */
function playEmote(actor: SceneActor, play: BeatPlay): void {
  if (play.icon) {
    showBubble(actor, play.icon, { transient: true })
    // Without a duration, or with 0, the emote ends with its step; otherwise the timer below
    // removes it.
    actor.endBubbleWithStep(!play.durationMs)
  }
  if (play.durationMs) finishAfter(actor, play, play.durationMs, () => clearBubble(actor, { fade: true }))
  else play.finish()
}

/**
 * The type parameter ties `body` to `action`, so the handler found in the table accepts exactly
 * this body.
 */
function playBody<Action extends BeatBody['action']>(
  actor: SceneActor,
  action: Action,
  body: Bodies[Action],
  play: BeatPlay,
): void {
  // Only the table's own keys count, so "constructor" is refused. Checking first leaves the
  // actor's current action undisturbed by an unknown one.
  if (!Object.hasOwn(beatBodyHandlers, action)) throw new Error(`[SceneActor] unknown body.action: ${action}`)
  releaseBody(actor)
  actor.setBody(body)
  beatBodyHandlers[action](actor, body, play)
}
