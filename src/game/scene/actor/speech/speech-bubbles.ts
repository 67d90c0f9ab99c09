/** Shows speech, text messages and thoughts above the speaker, for as long as it takes to read them. */
import type Phaser from 'phaser'
import { addTexture } from '@/game/sprites/engine-textures'
import { decorationDepths } from '../../engine/depths'
import { onLateLetters } from '../../engine/late-font'
import type { MapPoint } from '../../map/map-data'
import type { BaseScene } from '../../scenes/base-scene'
import type { SceneActor } from '../scene-actor'
import { paintBubble, speechBubbleTones, type SpeechTone } from './bubble-picture'

type Image = Phaser.GameObjects.Image

export interface SpeechBubbleState {
  tone: SpeechTone
  image: Image // destroying it removes the bubble's other parts, too
  tail: Image
  /** Offset from the bubble's usual place, in map px, to avoid other bubbles and people. Null until it is placed. */
  targetOffset: MapPoint | null
  currentOffset: MapPoint | null // glides towards `targetOffset`
}

/**
 * In milliseconds: 10 characters give 2400, and from 40 characters on the cap of 6000 applies.
 */
const readingTime = (text: string): number => Math.min(1200 + 120 * text.length, 6000)

/**
 * Shared by all actors, so that no two bubbles get the same texture key.
 */
let painted = 0

export function showSpeechBubble(actor: SceneActor, text: string, tone: SpeechTone = 'speech'): void {
  const { scene, actorId } = actor
  if (!text) throw new Error(`[SpeechBubble] ${actorId} 泡内容为空`)
  if (!Object.hasOwn(speechBubbleTones, tone)) throw new Error(`[SpeechBubble] 未知 tone: ${tone}`)
  if (!scene) throw new Error(`[SpeechBubble] ${actorId} 尚未挂载，无法显示说话泡`)
  // Speech and text messages share a slot and replace each other; a thought can stay beside
  // either.
  const slot = tone === 'thought' ? 'thoughtBubble' : 'speechBubble'
  // Must come before the slot is filled again: the old image's destroy handler sets the slot to
  // null.
  actor[slot]?.image.destroy()

  const textureKey = `speech_bubble_${++painted}`
  addTexture(scene, textureKey, paintBubble(scene, text, tone))
  const image = addPart(scene, textureKey)
  const tail = addPart(scene, speechBubbleTones[tone].tail.picture)
  // Without a `targetOffset`, the layout finds a place at its next run instead of waiting, and the
  // bubble starts there without gliding.
  actor[slot] = { tone, image, tail, targetOffset: null, currentOffset: null }

  // Paints the bubble again only if it is still the one shown. Its reading time then starts
  // afresh.
  onLateLetters(text, () => {
    if (actor[slot]?.image === image) showSpeechBubble(actor, text, tone)
  })

  const targets = [image, tail]
  scene.tweens.add({ targets, alpha: 1, duration: 120 })
  const hideTimer = scene.time.delayedCall(readingTime(text), () =>
    scene.tweens.add({ targets, alpha: 0, duration: 250, onComplete: () => image.destroy() }),
  )
  const { textures, tweens } = scene
  // Every way of ending a bubble goes through here, whether it fades out, is replaced or is
  // dismissed.
  image.once('destroy', () => {
    actor[slot] = null
    hideTimer.remove()
    tweens.killTweensOf(image)
    tail.destroy()
    // The painted texture belongs to this bubble alone; the tail's picture is shared and stays.
    if (textures.exists(textureKey)) textures.remove(textureKey)
  })
}

/**
 * With its origin at the lower left, a part grows upwards and to the right from the corner that
 * the layout positions.
 */
const addPart = (scene: BaseScene, textureKey: string): Image =>
  scene.add
    .image(0, 0, textureKey)
    .setOrigin(0, 1)
    .setVertexRoundMode('full')
    .setDepth(decorationDepths.SPEECH_BUBBLE)
    .setAlpha(0)

export function dismissSpeechBubbles(actor: SceneActor): void {
  actor.speechBubble?.image.destroy()
  actor.thoughtBubble?.image.destroy()
}
