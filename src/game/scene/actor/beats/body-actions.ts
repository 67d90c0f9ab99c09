/** The handlers that play each body action in a beat. The actor's previous action ends before a handler starts. */
import type { BeatBody, PlainAction } from '@/game/core/playback/beats'
import { sheetAnimKey, standIdle } from '../animation-keys'
import type { Bodies, BodyOf } from '../body-types'
import { setBodyEmote } from '../decorations/activity-emote'
import { carry, clearOverlay } from '../decorations/carried-thing'
import { clearBubble } from '../decorations/emote-or-item'
import type { Stop } from '../each-frame'
import { startBasketballLoop } from '../loops/basketball'
import { startJogLoop } from '../loops/jog'
import { startPoolMotion } from '../loops/swimming-pool'
import { placeTraveler, startTraveling } from '../loops/traveling'
import { applyPose, moveToAnchor } from '../pose'
import type { SceneActor } from '../scene-actor'
import { applyFarmWorkPose, applyFishingPose, applyWorkoutPose, applyWorkPose } from '../work-poses'
import { finishAfter, type BeatPlay } from './beat-end'
import { playHurt } from './hurt'
import { playGift, playPickup } from './pickup-and-gift'
import { playPushCart, playWalk } from './walks'

/**
 * A handler starts the action and returns at once; `play.finish` or `play.fail` must be called
 * later, or the beat stays pending. It may throw while starting, because the caller turns that
 * into a failed beat.
 */
type Handler<Body> = (actor: SceneActor, body: Body, play: BeatPlay) => void

/** Makes a handler for a pose that stays when the beat is over. */
const holdPose =
  (usualMs: number): Handler<BodyOf<PlainAction>> =>
  (actor, body, play) => {
    applyPose(actor, body.action, body)
    setBodyEmote(actor, body, play.icon, 'beat')
    // `??` lets an explicit 0 stand, so such a beat ends almost at once. There is no closing step,
    // which is why the pose stays.
    finishAfter(actor, play, play.durationMs ?? usualMs)
  }

/**
 * Leaves its pose in place like `holdPose`, but `||` replaces a duration of 0 with 1800 ms.
 */
const playEat: Handler<BodyOf<'eat'>> = (actor, body, play) => {
  applyPose(actor, body.action, body)
  setBodyEmote(actor, body, play.icon, 'beat')
  finishAfter(actor, play, play.durationMs || 1800)
}

/** Makes a handler that repeats a movement, such as jogging, until the beat's duration is over. */
const exercise =
  <Body>(start: (actor: SceneActor, body: Body) => Stop): Handler<Body> =>
  (actor, body, play) => {
    // The movement has no end of its own, so a missing duration and 0 are both refused.
    if (!play.durationMs)
      throw new Error('exercise lane beat requires duration_ms; persistent exercise belongs in end_state')
    clearBubble(actor)
    const stop = start(actor, body)
    // Both the actor and the timer get `stop`. After an interruption `finishAfter` skips its
    // closing step, so then only the actor's copy can end the loop.
    actor.setLoop(stop)
    finishAfter(actor, play, play.durationMs, stop)
  }

/**
 * Also works with empty hands, since clearing a missing overlay does nothing.
 */
function putDown(actor: SceneActor): void {
  clearOverlay(actor)
  standIdle(actor)
}

/**
 * Usual durations in ms. An unknown phase yields undefined, which the handler reports as an error.
 */
const PHONE_MS = new Map([
  ['out', 500],
  ['loop', 1500],
  ['away', 500],
])

/**
 * The mapped type demands a handler for each action, so a new action does not compile until it has
 * one here.
 */
export const beatBodyHandlers: { [Action in BeatBody['action']]: Handler<Bodies[Action]> } = {
  walk: playWalk,
  run: playWalk,
  push_cart: playPushCart,
  pickup: playPickup,
  gift: playGift,
  hurt: playHurt,
  eat: playEat,
  eat_drink: playEat,
  jog: exercise(startJogLoop),
  basketball: exercise(startBasketballLoop),
  idle: holdPose(1500),
  sit: holdPose(1500),
  sleep: holdPose(1500),
  bark: holdPose(1500),
  happy: holdPose(1500),
  wash: holdPose(1500),
  bathe: holdPose(1500),
  soak: holdPose(1500),
  attack: holdPose(600),
  faint: holdPose(600),
  punch: holdPose(600),
  stab: holdPose(600),

  phone(actor, body, play) {
    const { phone_phase: phase } = body
    if (!phase) throw new Error(`[SceneActor] phone body 缺少 phone_phase: ${actor.actorId}`)
    const usualMs = PHONE_MS.get(phase)
    if (!usualMs) throw new Error(`[SceneActor] unknown phone_phase: ${phase}`)
    actor.playAnim(sheetAnimKey(actor, `phone_${phase}`))
    setBodyEmote(actor, body, play.icon, 'beat')
    finishAfter(actor, play, play.durationMs ?? usualMs, () => {
      // Taking the phone out and using it leave the phone in the actor's hand and the emote in
      // place, so the next phase can follow on. Only `away` returns to idling.
      if (phase !== 'away') return
      clearBubble(actor)
      standIdle(actor, 'down')
    })
  },

  read(actor, body, play) {
    // Moves first, because `carry` places the book where the actor stands at that moment.
    moveToAnchor(actor, 'read', body.at)
    actor.playAnim(sheetAnimKey(actor, 'read_loop'))
    // The book is drawn from the character's own sheet, so the overlay gets that sheet's key and
    // plays a separate animation from it.
    carry(actor, actor.shownSheetKey ?? actor.sheetKey, { rule: 'plain' }).play(sheetAnimKey(actor, 'read_books'))
    finishAfter(actor, play, play.durationMs || 2500, () => putDown(actor))
  },

  work(actor, body, play) {
    applyWorkPose(actor, body)
    setBodyEmote(actor, body, play.icon, 'beat')
    // Without a closing step, the working pose outlasts the beat: a guitar player still shows
    // `guitar_down` afterwards.
    finishAfter(actor, play, play.durationMs || 2000)
  },

  farm_work(actor, body, play) {
    applyFarmWorkPose(actor, body)
    setBodyEmote(actor, body, play.icon, 'beat')
    finishAfter(actor, play, play.durationMs || 1500, () => {
      // An emote shown while watching an animal does not fade by itself, so it has to be removed
      // here.
      clearBubble(actor, { fade: true })
      putDown(actor)
    })
  },

  workout(actor, body, play) {
    applyWorkoutPose(actor, body)
    setBodyEmote(actor, body, play.icon, 'beat')
    // No emote is cleared here, because a workout's emote is always shown as transient.
    finishAfter(actor, play, play.durationMs || 2000, () => putDown(actor))
  },

  fishing(actor, body, play) {
    applyFishingPose(actor, body)
    setBodyEmote(actor, body, play.icon, 'beat')
    finishAfter(actor, play, play.durationMs || 1200, () => {
      // A fishing emote is never transient, so it would stay above the actor without this.
      clearBubble(actor)
      putDown(actor)
    })
  },

  pool(actor, body, play) {
    if (body.phase !== 'exit') throw new Error('pool lane beat must use exit phase')
    // No timer is started here: `play` goes to the motion, which has to end the beat itself.
    actor.setLoop(startPoolMotion(actor, body, play))
  },

  traveling(actor, body, play) {
    // The first value present wins: with no `duration_ms` and 900 ms remaining, the beat lasts 900
    // ms.
    const ms = play.durationMs ?? body.remaining_ms ?? 1500
    const stop = startTraveling(actor, body)
    actor.setLoop(stop)
    setBodyEmote(actor, body, play.icon, 'beat')
    finishAfter(actor, play, ms, () => {
      // Sets the position for the full duration, then ends the loop before the actor stands idle.
      placeTraveler(actor, body, ms)
      stop()
      standIdle(actor)
    })
  },
}
