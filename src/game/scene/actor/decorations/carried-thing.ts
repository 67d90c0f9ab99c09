/** The one thing that an actor carries: a book, a cart, a tool. */
import type Phaser from 'phaser'
import { cartOverlayOffsets } from '@/game/sprites/animations/bubbles-and-cart'
import { currentDirection } from '../animation-keys'
import type { SceneActor } from '../scene-actor'

export type Hold =
  | { rule: 'plain' } // drawn over the body
  | { rule: 'cart' } // pushed ahead of the body
  | { rule: 'tool'; offsetY: number } // drawn over the body, or behind it if the actor faces away

export interface CarriedOverlay {
  sprite: Phaser.GameObjects.Sprite
  hold: Hold
}

/** Replaces what the actor carries. Returns the new thing's sprite, whose origin is the middle of its lower edge. */
export function carry(actor: SceneActor, textureKey: string, hold: Hold): Phaser.GameObjects.Sprite {
  if (!actor.scene) throw new Error(`[SceneActor] ${actor.actorId} 尚未挂载，无法绑定 overlay`)
  clearOverlay(actor)
  const sprite = actor.scene.add.sprite(0, 0, textureKey).setOrigin(0.5, 1)
  actor.carriedOverlay = { sprite, hold }
  placeOverlay(actor)
  return sprite
}

export function clearOverlay(actor: SceneActor): void {
  actor.carriedOverlay?.sprite.destroy()
  actor.carriedOverlay = null
}

export function placeOverlay(actor: SceneActor): void {
  if (!actor.carriedOverlay || !actor.sprite) return
  const { sprite, hold } = actor.carriedOverlay
  const { x, y, depth } = actor.sprite
  if (hold.rule === 'cart') {
    const offset = cartOverlayOffsets[currentDirection(actor)]
    sprite.setPosition(x + offset.x, y + offset.y).setDepth(depth + (offset.inFront ? 1 : -1))
  } else if (hold.rule === 'tool') {
    sprite.setPosition(x, y + hold.offsetY).setDepth(depth + (currentDirection(actor) === 'up' ? -0.1 : 0.1))
  } else {
    sprite.setPosition(x, y).setDepth(depth + 1)
  }
}
