/** The small picture over an actor's head: either an item, or a bubble with an emote or a badge. */
import type Phaser from 'phaser'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { badgeFrame } from '@/game/core/playback/activity-badges'
import { bubbleBaseRestFrame, emoteBubbleFrames } from '@/game/sprites/animations/bubbles-and-cart'
import { decorationDepths } from '../../engine/depths'
import type { MapPoint } from '../../map/map-data'
import type { SceneActor } from '../scene-actor'
import { itemIconFrame } from './item-pictures'

export interface IconBubble {
  icon: string
  transient: boolean
  base: Phaser.GameObjects.Sprite
  pictures: Phaser.GameObjects.Sprite[] // one sprite for an emote; two for a badge: a blank bubble and the badge
}

const TRANSIENT_MS = 2200
const LIFTS = { base: 48, emote: 80, item: 90 } // px above the feet

/** `icon` is the name of an emote, or of a badge, which is shown in a blank bubble. */
export function showBubble(actor: SceneActor, icon: string, { transient = false } = {}): void {
  clearBubble(actor)
  clearItemIcon(actor)
  const { scene, sprite } = actor
  if (!scene || !sprite) throw new Error(`[SceneActor] ${actor.actorId} 尚未挂载，无法显示 bubble: ${icon}`)

  const isBadge = !Object.hasOwn(emoteBubbleFrames, icon)
  if (isBadge && badgeFrame(icon) < 0) return reportDisplayGap('bubble.icon', icon)
  const base = scene.add.sprite(0, 0, 'bubbles').setDepth(decorationDepths.BUBBLE_BASE)
  const addPicture = (key: string, frame?: number) =>
    scene.add.sprite(0, 0, key, frame).setDepth(decorationDepths.BUBBLE_ICON).setVisible(false)
  const emote = addPicture('bubbles')
  const bubble = {
    icon,
    transient,
    base,
    pictures: isBadge ? [emote, addPicture('badges', badgeFrame(icon))] : [emote],
  }
  actor.shownEmote = bubble
  placeIcons(actor, sprite)

  base.play('bubble_base_in').once('animationcomplete', () => {
    if (actor.shownEmote !== bubble) return
    base.setFrame(bubbleBaseRestFrame)
    for (const picture of bubble.pictures) picture.setVisible(true)
    emote.play(`bubble_hold_${isBadge ? 'blank' : icon}`)
  })
  if (transient)
    scene.time.delayedCall(TRANSIENT_MS, () => actor.shownEmote === bubble && clearBubble(actor, { fade: true }))
}

/** Shows the bubble again if its picture was not loaded the first time. */
export function showLateBubble(actor: SceneActor): void {
  const { shownEmote: bubble } = actor
  if (bubble && [bubble.base, ...bubble.pictures].some(({ texture }) => texture.key === '__MISSING'))
    showBubble(actor, bubble.icon, bubble)
}

/** Removes the bubble. While it fades it no longer belongs to the actor, so the next one can be shown at once. */
export function clearBubble(actor: SceneActor, { fade = false } = {}): void {
  if (!actor.shownEmote) return
  const parts = [actor.shownEmote.base, ...actor.shownEmote.pictures]
  actor.shownEmote = null
  const remove = () => parts.forEach((part) => part.destroy())
  if (fade && actor.scene)
    actor.scene.tweens.add({ targets: parts, alpha: 0, y: '-=6', duration: 250, onComplete: remove })
  else remove()
}

export function showItemIcon(actor: SceneActor, itemId: string): void {
  clearBubble(actor)
  clearItemIcon(actor)
  const { scene, sprite } = actor
  if (!scene || !sprite) throw new Error(`[SceneActor] ${actor.actorId} 尚未挂载，无法显示 item icon`)
  actor.itemIcon = scene.add.sprite(0, 0, 'pickup_items', itemIconFrame(itemId)).setDepth(decorationDepths.ITEM_ICON)
  placeIcons(actor, sprite)
}

export function clearItemIcon(actor: SceneActor): void {
  actor.itemIcon?.destroy()
  actor.itemIcon = null
}

export function placeIcons({ shownEmote, itemIcon }: SceneActor, { x, y }: MapPoint): void {
  shownEmote?.base.setPosition(x, y - LIFTS.base)
  shownEmote?.pictures.forEach((picture) => picture.setPosition(x, y - LIFTS.emote))
  itemIcon?.setPosition(x, y - LIFTS.item)
}
