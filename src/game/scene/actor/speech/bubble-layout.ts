/** Keeps bubbles near their speakers, and out of the way of each other and of people, if there is room. */
import { uiPixels } from '../../engine/ui-pixels'
import type { BaseScene } from '../../scenes/base-scene'
import { OFF_THE_HALF } from '../decorations/outlined-text'
import type { SceneActor } from '../scene-actor'
import { speechBubbleTones } from './bubble-picture'
import { stackBubbles, type BubbleToPlace, type StackingView } from './bubble-stacking'
import { isWatched, placeName, wholePixels } from './speaker-name'
import type { SpeechBubbleState } from './speech-bubbles'
import type { BubbleBox } from './taken-places'

interface Speaking extends BubbleToPlace {
  bubble: SpeechBubbleState
  speaker: SceneActor
  x: number // where the speaker stands
  y: number
  own: Pick<BubbleBox, 'left' | 'bottom'> // the bubble's place when nothing is in the way
}

const LIFT = 60 // from the feet to the tip of the bubble's tail, in map pixels
const PLACING_MS = 100
const GLIDE_MS = 60
const BODY = { width: 24, height: 46 } // in map pixels
/** The tail's place. `inset`: minimum UI px from the bubble's corners. `reach`: maximum map px from the speaker. */
const TAIL = { inset: 12, reach: 30 }

export class BubbleLayout {
  private placedFor: number[] = []
  private placedAt = -Infinity

  constructor(private readonly scene: BaseScene) {}

  /** Call once a frame, after camera and names have been placed: it moves speakers' names onto their bubbles. */
  layOut(deltaMs: number): void {
    const { scene } = this
    const actors = scene.actors()
    // Computes the visible part of the map, because the camera's `worldView` is still that of the previous frame.
    const { scrollX, scrollY, width, height, zoom } = scene.cameras.main
    const scale = 1 / zoom // bubbles keep their size on the screen
    const left = scrollX + (width - width * scale) / 2
    const top = scrollY + (height - height * scale) / 2
    const view = {
      left,
      top,
      right: left + width * scale,
      bottom: top + height * scale,
      gap: uiPixels(scene, 2) * scale,
    }
    const unit = (uiPixels(scene, TAIL.inset) / TAIL.inset) * scale // map px for one pixel of the tail's picture

    const shown = actors.flatMap((speaker) =>
      [speaker.speechBubble, speaker.thoughtBubble].flatMap((bubble) => {
        const speaking = bubble && speakingOf(speaker, bubble, scale, unit)
        const isInView = !!speaking && canBeSeen(speaking, view)
        bubble?.image.setVisible(isInView)
        bubble?.tail.setVisible(false)
        return isInView ? [speaking] : []
      }),
    )
    // The bubbles of speakers in front are placed first, so they stay closest to their speakers.
    shown.sort((a, b) => b.y - a.y || a.speaker.actorId.localeCompare(b.speaker.actorId))
    this.findPlaces(shown, shown.length ? actors.flatMap(placesToSee) : [], view)
    for (const speaking of shown) {
      glide(speaking.bubble, deltaMs)
      place(speaking, scale, unit)
    }
    const inTheWay = shown.filter(({ bubble }) => bubble.image.alpha > 0.2) // a nearly invisible bubble hides no names
    for (const actor of actors) placeName(actor, inTheWay, scale, unit)
  }

  /** Finds places for all bubbles: at once for a new bubble; for other changes, at most every `PLACING_MS`. */
  private findPlaces(shown: Speaking[], bodies: BubbleBox[], view: StackingView): void {
    const { now } = this.scene.time
    const isNew = shown.some(({ bubble }) => !bubble.targetOffset)
    if (!isNew && now < this.placedAt + PLACING_MS) return
    const boxes = [...shown, ...bodies].flatMap(({ left, bottom, width, height }) => [left, bottom, width, height])
    const placedFor = [view.left, view.top, view.right, view.bottom, ...boxes]
    const isSame = placedFor.length === this.placedFor.length && placedFor.every((at, i) => at === this.placedFor[i])
    if (!isNew && isSame) return
    this.placedFor = placedFor
    this.placedAt = now
    stackBubbles(shown, bodies, view)
    for (const { bubble, left, bottom, own } of shown)
      bubble.targetOffset = { x: left - own.left, y: bottom - own.bottom }
  }
}

function speakingOf(speaker: SceneActor, bubble: SpeechBubbleState, scale: number, unit: number): Speaking | null {
  if (!speaker.sprite) return null
  const { x, y } = speaker.sprite
  const { image, tone, targetOffset } = bubble
  const [width, height] = [image.width * scale, image.height * scale]
  const own = { left: x - width / 2, bottom: y - LIFT - speechBubbleTones[tone].tail.below * unit }
  const before = targetOffset && { left: own.left + targetOffset.x, bottom: own.bottom + targetOffset.y }
  return { bubble, speaker, x, y, own, ...own, width, height, before }
}

/** Whether to show a bubble. Bubbles of speakers outside the view would pile up at the view's edge. */
const canBeSeen = ({ left, bottom, width, height, y }: Speaking, view: StackingView): boolean =>
  left + width > view.left && left < view.right && y > view.top && bottom - height < view.bottom

/** Returns what bubbles must not cover: actors that speak or have a visible name, and the followed resident's name. */
function placesToSee(actor: SceneActor): BubbleBox[] {
  const { sprite, nameLabel, speechBubble, thoughtBubble } = actor
  const speaks = speechBubble || thoughtBubble
  if (!sprite || !(nameLabel?.visible || speaks)) return []
  const body = { left: sprite.x - BODY.width / 2, bottom: sprite.y, ...BODY }
  if (!nameLabel || speaks || !isWatched(actor)) return [body]
  const { x, y, displayWidth: width, displayHeight: height } = nameLabel
  return [body, { left: x - width / 2, bottom: y + height / 2, width, height }]
}

function glide(bubble: SpeechBubbleState, deltaMs: number): void {
  const { targetOffset, currentOffset } = bubble
  if (!targetOffset || !currentOffset) return void (bubble.currentOffset = targetOffset)
  const share = Math.exp(-deltaMs / GLIDE_MS)
  const [x, y] = [(targetOffset.x - currentOffset.x) * share, (targetOffset.y - currentOffset.y) * share]
  bubble.currentOffset = Math.hypot(x, y) < 0.5 ? targetOffset : { x: targetOffset.x - x, y: targetOffset.y - y }
}

function place({ bubble: { tone, image, tail, currentOffset }, x, own, width }: Speaking, scale: number, unit: number) {
  const nudge = OFF_THE_HALF * scale
  const left = own.left + (currentOffset?.x ?? 0)
  image.setScale(scale).setPosition(left + nudge, own.bottom + (currentOffset?.y ?? 0) + nudge)
  if (currentOffset?.y) return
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
