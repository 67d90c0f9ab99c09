/** What is said, texted and thought, above the speaker for as long as it takes to read. */
import type Phaser from 'phaser'
import { addTexture } from '@/game/sprites/engine-textures'
import { decorationDepths } from '../../engine/depths'
import { onLateLetters } from '../../engine/pixel-text'
import { uiPixels } from '../../engine/ui-pixels'
import type { BaseScene } from '../../scenes/base-scene'
import { OFF_THE_HALF } from '../decorations/label-style'
import type { SceneActor } from '../scene-actor'
import { paintBubble, speechBubbleTones, type SpeechTone } from './bubble-picture'
import { stackBubbles, type BubbleBox } from './bubble-stacking'

type Image = Phaser.GameObjects.Image
type Text = Phaser.GameObjects.Text

export interface SpeechBubbleState {
  tone: SpeechTone
  image: Image // takes all else with it when it is destroyed
  tail: Image | null // from words down to whoever says or sends them
  climbed: number | null // over other bubbles, in map pixels; null until it has been placed
}

const LIFT = 60 // from the feet to the bubble, in map pixels
const CLIMB_MS = 60
const TAIL = { height: 11, overlap: 5, inset: 12 } // it begins within the panel, and keeps clear of the corners
const NAME = { inset: 5, middle: 4 } // from the picture's left and upper edge

const readingTime = (text: string): number => Math.min(1200 + 120 * text.length, 6000)

let painted = 0

export function showSpeechBubble(actor: SceneActor, text: string, tone: SpeechTone = 'speech'): void {
  const { scene, actorId } = actor
  if (!text) throw new Error(`[SpeechBubble] ${actorId} 泡内容为空`)
  if (!Object.hasOwn(speechBubbleTones, tone)) throw new Error(`[SpeechBubble] 未知 tone: ${tone}`)
  if (!scene) throw new Error(`[SpeechBubble] ${actorId} 尚未挂载，无法显示说话泡`)
  const slot = tone === 'thought' ? 'thoughtBubble' : 'speechBubble'
  actor[slot]?.image.destroy()

  const textureKey = `speech_bubble_${++painted}`
  addTexture(scene, textureKey, paintBubble(scene, text, tone))
  const image = addPart(scene, textureKey)
  const tailKey = speechBubbleTones[tone].tail
  const tail = tailKey ? addPart(scene, tailKey) : null
  actor[slot] = { tone, image, tail, climbed: null }

  onLateLetters(text, () => {
    if (actor[slot]?.image === image) showSpeechBubble(actor, text, tone)
  })

  const targets = tail ? [image, tail] : [image]
  scene.tweens.add({ targets, alpha: 1, duration: 120 })
  const hideTimer = scene.time.delayedCall(readingTime(text), () =>
    scene.tweens.add({ targets, alpha: 0, duration: 250, onComplete: () => image.destroy() }),
  )
  const { textures, tweens } = scene
  image.once('destroy', () => {
    actor[slot] = null
    hideTimer.remove()
    tweens.killTweensOf(image)
    tail?.destroy()
    if (textures.exists(textureKey)) textures.remove(textureKey)
  })
}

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

interface Speaking extends BubbleBox {
  bubble: SpeechBubbleState
  speaker: SceneActor
  x: number // of the speaker
  y: number
  ownBottom: number // where it is when nothing is in the way
}

/** Once a frame, after the camera has moved. Bubbles keep their size on the screen at any zoom. */
export function layoutSpeechBubbles(scene: BaseScene): void {
  const actors = scene.actors()
  // The camera's own `worldView` is that of the frame before.
  const { scrollX, scrollY, width, height, zoom } = scene.cameras.main
  const scale = 1 / zoom
  const left = scrollX + (width - width * scale) / 2
  const top = scrollY + (height - height * scale) / 2
  const view = { left, top, right: left + width * scale, gap: uiPixels(scene, 2) * scale }
  const unit = (uiPixels(scene, TAIL.height) / TAIL.height) * scale // of the tail's picture

  const shown: Speaking[] = []
  function collect(speaker: SceneActor, bubble: SpeechBubbleState | null): void {
    if (!bubble || !speaker.sprite) return
    const { x, y } = speaker.sprite
    const [width, height] = [bubble.image.width * scale, bubble.image.height * scale]
    // Whoever has left over the upper edge would pile up words there.
    const isInView = x + width / 2 > view.left && x - width / 2 < view.right && y > view.top
    bubble.image.setVisible(isInView)
    bubble.tail?.setVisible(false)
    const bottom = y - LIFT - (bubble.tail ? (TAIL.height - TAIL.overlap) * unit : 0)
    if (isInView) shown.push({ bubble, speaker, x, y, left: x - width / 2, bottom, ownBottom: bottom, width, height })
  }
  for (const actor of actors) {
    collect(actor, actor.speechBubble)
    collect(actor, actor.thoughtBubble)
  }
  // Whoever stands in front keeps the bubble close.
  shown.sort((a, b) => b.y - a.y || a.speaker.actorId.localeCompare(b.speaker.actorId))
  stackBubbles(shown, view)
  for (const box of shown) {
    climb(box, scene.game.loop.delta)
    place(box, scale, unit)
  }
  for (const actor of actors) placeName(actor, shown, scale, unit)
}

/** A speaker's name sits on the bubble's upper edge. Others that are covered go, or scraps of them would stick out. */
function placeName(actor: SceneActor, shown: readonly Speaking[], scale: number, unit: number): void {
  const { nameLabel, titleLabel, speechBubble, thoughtBubble } = actor
  const own = [speechBubble, thoughtBubble].find((bubble) => bubble?.image.visible)?.image
  const isCovered = ({ x, y, displayWidth, displayHeight }: Text) =>
    shown.some(({ bubble: { image } }) => {
      const [across, down] = [image.x + image.displayWidth / 2 - x, image.y - image.displayHeight / 2 - y]
      return (
        2 * Math.abs(across) < image.displayWidth + displayWidth &&
        2 * Math.abs(down) < image.displayHeight + displayHeight
      )
    })
  titleLabel?.setAlpha(own || isCovered(titleLabel) ? 0 : 1)
  if (!nameLabel) return
  if (own) {
    const middle = Math.min(own.displayWidth, nameLabel.displayWidth + 2 * NAME.inset * unit) / 2
    const nudge = OFF_THE_HALF * scale
    nameLabel.x = own.x + wholePixels(middle, scale) + nudge
    nameLabel.y = own.y - own.displayHeight + wholePixels(NAME.middle * unit, scale) + nudge
  }
  nameLabel.setAlpha(own || !isCovered(nameLabel) ? 1 : 0)
  const depth = own ? decorationDepths.SPEAKER_NAME : decorationDepths.NAME_LABEL
  if (nameLabel.depth !== depth) nameLabel.setDepth(depth)
}

/** When speakers pass one another, their bubbles glide to their new places. */
function climb({ bubble, bottom, ownBottom }: Speaking, deltaMs: number): void {
  const wanted = ownBottom - bottom
  const rest = (wanted - (bubble.climbed ?? wanted)) * Math.exp(-deltaMs / CLIMB_MS)
  bubble.climbed = Math.abs(rest) < 0.5 ? wanted : wanted - rest
}

/** So far from the panel's corner, a part of the bubble rounds as the panel does. */
const wholePixels = (length: number, scale: number): number => Math.round(length / scale) * scale

function place({ bubble: { image, tail, climbed }, x, left, ownBottom, width }: Speaking, scale: number, unit: number) {
  const nudge = OFF_THE_HALF * scale
  image.setScale(scale).setPosition(left + nudge, ownBottom - (climbed ?? 0) + nudge)
  if (!tail || climbed) return
  const inset = TAIL.inset * unit
  const along = Math.max(inset, Math.min(width - inset, x - left)) - (tail.width * unit) / 2
  tail.setVisible(true).setScale(unit)
  tail.setPosition(
    image.x + wholePixels(along, scale),
    image.y + wholePixels((TAIL.height - TAIL.overlap) * unit, scale),
  )
}
