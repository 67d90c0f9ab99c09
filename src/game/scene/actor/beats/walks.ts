/** Plays beats that last until the actor has arrived: walking, and pushing a cart. */
import type { Direction } from '@/game/core/playback/beats'
import type { MapPoint } from '../../map/map-data'
import { mounted } from '../actor-sprite'
import { currentDirection } from '../animation-keys'
import type { BodyOf } from '../body-types'
import { carry, clearOverlay } from '../decorations/carried-thing'
import { missingPoint } from '../pose'
import type { SceneActor } from '../scene-actor'
import { walkTo } from '../start-and-stop-walking'
import type { BeatPlay } from './beat-end'

/**
 * Throws if the anchor cannot be resolved, which fails the beat before the actor moves.
 */
function goalOf(actor: SceneActor, { action, to_anchor: anchor }: BodyOf<'walk' | 'push_cart'>): MapPoint {
  const goal = mounted(actor, `播放 ${action}`).scene.anchors.resolveAnchorWalkPoint(anchor, actor.actorId)
  if (!goal) throw missingPoint(actor, `${action} 目标点`, anchor)
  return goal
}

/**
 * The beat ends on arrival, so its duration plays no part. An actor leading a farm animal sets off
 * only when the companion calls `setOff`.
 */
export function playWalk(actor: SceneActor, body: BodyOf<'walk'>, { finish, fail }: BeatPlay): void {
  const goal = goalOf(actor, body)
  const setOff = () => walkTo(actor, goal, finish, { onError: fail })
  if (body.farm_animal?.phase === 'follow' && actor.farmAnimalCompanion)
    actor.farmAnimalCompanion.joinLeader(setOff, fail)
  else setOff()
}

export function playPushCart(actor: SceneActor, body: BodyOf<'push_cart'>, { finish, fail }: BeatPlay): void {
  // Found before the cart appears, so a missing goal leaves no cart behind.
  const goal = goalOf(actor, body)
  const cart = carry(actor, 'cart', { rule: 'cart' })
  function turnCart(direction: Direction): void {
    // A destroyed sprite is no longer active and cannot play. `true` keeps an animation that is
    // already running from starting over.
    if (cart.active) cart.play(`cart_${direction}`, true)
    actor.updateDecorations()
  }
  function arrive(): void {
    clearOverlay(actor)
    finish()
  }
  // The cart is already shown if no path is found, so it must be removed here too.
  function onError(error: unknown): void {
    clearOverlay(actor)
    fail(error)
  }
  // Gives the cart its first animation before the walk reports any turn.
  turnCart(currentDirection(actor))
  walkTo(actor, goal, arrive, { animPrefix: 'push_cart', onDirectionChange: turnCart, onError })
}
