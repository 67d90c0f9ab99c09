/** What an actor does while no beat plays: it holds a pose or runs a loop until the next beat or state. */
import type { StandingBody, VisualState } from '@/game/core/playback/beats'
import { syncCompanion } from '../farm/led-animal'
import { sheetAnimKey, shownWardrobe } from './animation-keys'
import type { Bodies, BodyAction } from './body-types'
import { setBodyEmote } from './decorations/activity-emote'
import { supersede } from './interruption'
import { startBasketballLoop } from './loops/basketball'
import { startCombatLoop } from './loops/combat'
import { startJogLoop } from './loops/jog'
import { noteCatRest, startCatRoaming, startFarmDogRoaming } from './loops/pet-roaming'
import { startPoolMotion } from './loops/swimming-pool'
import { startTraveling } from './loops/traveling'
import { applyPose, type Placement } from './pose'
import type { SceneActor } from './scene-actor'
import { applyFarmWorkPose, applyFishingPose, applyWorkoutPose, applyWorkPose } from './work-poses'
import { skipsForOtherScene } from './wrong-scene'

/** The actions that need more than a plain pose. */
const endStates: { [Action in BodyAction]?: (actor: SceneActor, body: Bodies[Action]) => void } = {
  work: applyWorkPose,
  farm_work: applyFarmWorkPose,
  workout: applyWorkoutPose,
  // The loop's stop function goes to the actor, and `releaseBody` later clears it with
  // `setLoop(null)`.
  basketball: (actor, body) => actor.setLoop(startBasketballLoop(actor, body)),
  jog: (actor, body) => actor.setLoop(startJogLoop(actor, body)),
  combat: (actor, body) => actor.setLoop(startCombatLoop(actor, body)),
  // Only a scene that can resolve points for travellers gets the moving loop. Elsewhere the actor
  // takes a plain pose without a placement.
  traveling(actor, body) {
    if (actor.scene?.resolveTravelingPosePoint) actor.setLoop(startTraveling(actor, body))
    else applyPose(actor, body.action, {})
  },
  // A state has no end of its own, so only the lasting phase is accepted; any other phase throws
  // before a loop starts.
  pool(actor, body) {
    if (body.phase !== 'stay') throw new Error('pool end state must use stay phase')
    actor.setLoop(startPoolMotion(actor, body))
  },
  fishing(actor, body) {
    if (body.phase !== 'wait')
      throw new Error(`[SceneActor] ${actor.actorId} fishing end state 只允许 wait phase: ${body.phase}`)
    applyFishingPose(actor, body)
  },
  phone(actor, { phone_phase: phase }) {
    if (phase !== 'loop') throw new Error(`[SceneActor] ${actor.actorId} phone end state 只允许 loop phase: ${phase}`)
    actor.playAnim(sheetAnimKey(actor, 'phone_loop'))
  },
  // The pose with its placement is applied first, and a cat or dog then gets a roaming loop on top
  // of it. Other wardrobes just keep the pose.
  idle(actor, body) {
    applyPose(actor, 'idle', body)
    if (shownWardrobe(actor) === 'cat') actor.setLoop(startCatRoaming(actor))
    if (shownWardrobe(actor) === 'dog') actor.setLoop(startFarmDogRoaming(actor))
  },
}

/**
 * Replaces what the actor was doing with a lasting state. `supersede` must come before `takeUp`:
 * called later, it would end the loop that `takeUp` has just set. A null body gives a plain idle
 * pose.
 */
export function applyVisualState(actor: SceneActor, state: VisualState, { keepCatRest = false } = {}): void {
  // Returning before `supersede` means that a skipped state leaves the current action and its
  // pending beats untouched.
  if (!actor.sprite || skipsForOtherScene(actor, state, 'end_state')) return
  supersede(actor)
  // The steps below use the body returned here, not `state.body`.
  const body = noteCatRest(actor, state.body ?? null, keepCatRest)
  actor.setBody(body)
  syncCompanion(actor, body)
  if (body) takeUp(actor, body.action, body)
  else applyPose(actor, 'idle', {})
  setBodyEmote(actor, body, state.bubble?.icon, 'state')
  actor.scene?.setObjectStates(state.scene_anim)
}

/**
 * The type parameter ties the handler to the body it accepts, which TypeScript cannot do for a
 * plain union of actions.
 */
function takeUp<Action extends BodyAction>(actor: SceneActor, action: Action, body: Bodies[Action]): void {
  const special = endStates[action]
  if (special) special(actor, body)
  else applyPose(actor, action, placementOf(body))
}

/**
 * A body with `to_anchor`, a jog or a journey describes a way and not one spot, so it yields an
 * empty placement.
 */
const placementOf = (body: StandingBody): Placement =>
  'to_anchor' in body || body.action === 'jog' || body.action === 'traveling' ? {} : body
