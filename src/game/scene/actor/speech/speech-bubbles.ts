/** What is said, texted and thought, above the speaker for as long as it takes to read. */
import type Phaser from 'phaser'
import { addTexture } from '@/game/sprites/engine-textures'
import { decorationDepths } from '../../engine/depths'
import { onLateLetters } from '../../engine/pixel-text'
import { uiPixels } from '../../engine/ui-pixels'
import type { MapPoint } from '../../map/map-data'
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
  tail: Image
  moved: MapPoint | null // out of the way of others, in map pixels; null until it has been placed
}

const LIFT = 60 // from the feet to the bubble, in map pixels
const GLIDE_MS = 60
const BODY = { width: 24, height: 46 } // in map pixels
const TAIL = { inset: 12, reach: 30 } // it keeps clear of the panel's corners, and near its speaker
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
  const tail = addPart(scene, speechBubbleTones[tone].tail.picture)
  actor[slot] = { tone, image, tail, moved: null }

  onLateLetters(text, () => {
    if (actor[slot]?.image === image) showSpeechBubble(actor, text, tone)
  })

  const targets = [image, tail]
  scene.tweens.add({ targets, alpha: 1, duration: 120 })
  const hideTimer = scene.time.delayedCall(readingTime(text), () =>
    scene.tweens.add({ targets, alpha: 0, duration: 250, onComplete: () => image.destroy() }),
  )
  const { textures, tweens } = scene
  image.once('destroy', () => {
    actor[slot] = null
    hideTimer.remove()
    tweens.killTweensOf(image)
    tail.destroy()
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
  own: Pick<BubbleBox, 'left' | 'bottom'> // where it is when nothing is in the way
}

/** Once a frame, after the camera has moved. Bubbles keep their size on the screen at any zoom. */
export function layoutSpeechBubbles(scene: BaseScene): void {
  const actors = scene.actors()
  // The camera's own `worldView` is that of the frame before.
  const { scrollX, scrollY, width, height, zoom } = scene.cameras.main
  const scale = 1 / zoom
  const left = scrollX + (width - width * scale) / 2
  const top = scrollY + (height - height * scale) / 2
  const [right, lowest] = [left + width * scale, top + height * scale]
  const view = { left, top, right, bottom: lowest, gap: uiPixels(scene, 2) * scale }
  const unit = (uiPixels(scene, TAIL.inset) / TAIL.inset) * scale // of the tail's picture

  const shown: Speaking[] = []
  function collect(speaker: SceneActor, bubble: SpeechBubbleState | null): void {
    if (!bubble || !speaker.sprite) return
    const { x, y } = speaker.sprite
    const [width, height] = [bubble.image.width * scale, bubble.image.height * scale]
    // Whoever has left over the upper edge would pile up words there.
    const isInView = x + width / 2 > view.left && x - width / 2 < view.right && y > view.top
    bubble.image.setVisible(isInView)
    bubble.tail.setVisible(false)
    const bottom = y - LIFT - speechBubbleTones[bubble.tone].tail.below * unit
    const own = { left: x - width / 2, bottom }
    if (isInView) shown.push({ bubble, speaker, x, y, own, ...own, width, height })
  }
  for (const actor of actors) {
    collect(actor, actor.speechBubble)
    collect(actor, actor.thoughtBubble)
  }
  // Whoever stands in front keeps the bubble close.
  shown.sort((a, b) => b.y - a.y || a.speaker.actorId.localeCompare(b.speaker.actorId))
  stackBubbles(shown, shown.length ? actors.flatMap(bodyToSee) : [], view)
  for (const box of shown) {
    glide(box, scene.game.loop.delta)
    place(box, scale, unit)
  }
  const inTheWay = shown.filter(({ bubble }) => bubble.image.alpha > 0.2) // no name moves for one that is hardly seen
  for (const actor of actors) placeName(actor, inTheWay, scale, unit)
}

/** Of whoever speaks, and of those whom the player knows by name. */
function bodyToSee({ sprite, nameLabel, speechBubble, thoughtBubble }: SceneActor): BubbleBox[] {
  if (!sprite || !(nameLabel?.visible || speechBubble || thoughtBubble)) return []
  return [{ left: sprite.x - BODY.width / 2, bottom: sprite.y, ...BODY }]
}

/** A speaker's name sits on the bubble's upper edge. Others that are covered go, or scraps of them would stick out. */
function placeName(actor: SceneActor, inTheWay: readonly Speaking[], scale: number, unit: number): void {
  const { nameLabel, titleLabel } = actor
  const own = inTheWay.find(({ speaker }) => speaker === actor)?.bubble.image
  const isCovered = ({ x, y, displayWidth, displayHeight }: Text) =>
    inTheWay.some(({ bubble: { image } }) => {
      const [across, down] = [image.x + image.displayWidth / 2 - x, image.y - image.displayHeight / 2 - y]
      return (
        2 * Math.abs(across) < image.displayWidth + displayWidth &&
        2 * Math.abs(down) < image.displayHeight + displayHeight
      )
    })
  const isNameless = !own && !!nameLabel && isCovered(nameLabel)
  titleLabel?.setAlpha(own || isNameless || isCovered(titleLabel) ? 0 : 1) // alone, it would be nobody's
  if (!nameLabel) return
  if (own) {
    const middle = Math.min(own.displayWidth, nameLabel.displayWidth + 2 * NAME.inset * unit) / 2
    const nudge = OFF_THE_HALF * scale
    nameLabel.x = own.x + wholePixels(middle, scale) + nudge
    nameLabel.y = own.y - own.displayHeight + wholePixels(NAME.middle * unit, scale) + nudge
  }
  nameLabel.setAlpha(isNameless ? 0 : 1)
  const depth = own ? decorationDepths.SPEAKER_NAME : decorationDepths.NAME_LABEL
  if (nameLabel.depth !== depth) nameLabel.setDepth(depth)
}

/** When people pass one another, their bubbles glide to their new places. */
function glide({ bubble, left, bottom, own }: Speaking, deltaMs: number): void {
  const wanted = { x: left - own.left, y: bottom - own.bottom }
  const from = bubble.moved ?? wanted
  const share = Math.exp(-deltaMs / GLIDE_MS)
  const [x, y] = [(wanted.x - from.x) * share, (wanted.y - from.y) * share]
  bubble.moved = Math.hypot(x, y) < 0.5 ? wanted : { x: wanted.x - x, y: wanted.y - y }
}

/** So far from the panel's corner, a part of the bubble rounds as the panel does. */
const wholePixels = (length: number, scale: number): number => Math.round(length / scale) * scale

function place({ bubble: { tone, image, tail, moved }, x, own, width }: Speaking, scale: number, unit: number) {
  const nudge = OFF_THE_HALF * scale
  const left = own.left + (moved?.x ?? 0)
  image.setScale(scale).setPosition(left + nudge, own.bottom + (moved?.y ?? 0) + nudge)
  if (moved?.y) return
  const { below, tip } = speechBubbleTones[tone].tail
  const inset = TAIL.inset * unit
  const along = Math.max(inset, Math.min(width - inset, x - left))
  if (Math.abs(left + along - x) > TAIL.reach) return
  tail.setVisible(true).setScale(unit)
  tail.setPosition(
    image.x + wholePixels(along - tip * tail.width * unit, scale),
    image.y + wholePixels(below * unit, scale),
  )
}
