/** Plays the beats in which an actor picks up an item or gives it away. The item is shown until the beat ends. */
import { mounted } from '../actor-sprite'
import { currentDirection, standIdle } from '../animation-keys'
import type { BodyOf } from '../body-types'
import { carry, clearOverlay } from '../decorations/carried-thing'
import { clearItemIcon, showBubble, showItemIcon } from '../decorations/emote-or-item'
import { directionTowards, moveToAnchor } from '../pose'
import type { SceneActor } from '../scene-actor'
import { finishAfter, type BeatPlay } from './beat-end'

export function playPickup(actor: SceneActor, body: BodyOf<'pickup'>, play: BeatPlay): void {
  // Comes before the item, which replaces the emote if the beat has both.
  if (play.icon) showBubble(actor, play.icon, { transient: true })
  const point = moveToAnchor(actor, 'pickup', body.at)
  // The anchor's direction wins over the body's, and the current one is the last resort.
  actor.playAnim(actor.animKey('pick_up', point?.direction ?? body.direction ?? currentDirection(actor)))
  // Meat takes precedence over an `item_id` in the same body.
  if (body.farm_animal?.phase === 'meat') carryMeat(actor)
  else if (body.item_id) showItemIcon(actor, body.item_id)
  finishAfter(actor, play, play.durationMs || 800, () => emptyHands(actor))
}

/**
 * Copies the picture of the scene's `butcher_meat` as it looks now, including its frame. If the
 * scene has none, the beat fails.
 */
function carryMeat(actor: SceneActor): void {
  const { scene } = mounted(actor, '播放 pickup')
  const meat = scene.animatedObjects.get('butcher_meat')
  if (!meat) throw new Error(`[SceneActor] ${actor.actorId} 找不到 butcher_meat（scene=${scene.mapKey}）`)
  const { texture, frame } = meat.sprite
  carry(actor, texture.key, { rule: 'tool', offsetY: -48 }).setFrame(frame.name)
}

export function playGift(actor: SceneActor, body: BodyOf<'gift'>, play: BeatPlay): void {
  // An explicit direction wins; otherwise the actor turns to the receiver, or keeps its direction
  // if none can be worked out.
  const direction = body.direction ?? directionTowards(actor, body.receiver_actor_id) ?? currentDirection(actor)
  actor.playAnim(actor.animKey('gift', direction))
  if (body.item_id) showItemIcon(actor, body.item_id)
  finishAfter(actor, play, play.durationMs || 1000, () => emptyHands(actor))
}

/**
 * Clears both kinds of display, because a pickup may have shown either an item icon or carried
 * meat.
 */
function emptyHands(actor: SceneActor): void {
  clearItemIcon(actor)
  clearOverlay(actor)
  standIdle(actor)
}
