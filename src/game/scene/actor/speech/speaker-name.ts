import type Phaser from 'phaser'
import { decorationDepths } from '../../engine/depths'
import { OFF_THE_HALF } from '../decorations/outlined-text'
import type { SceneActor } from '../scene-actor'
import type { SpeechBubbleState } from './speech-bubbles'

type Text = Phaser.GameObjects.Text

interface Spoken {
  speaker: SceneActor
  bubble: SpeechBubbleState
}

const NAME = { inset: 5, middle: 4 } // UI px; inset: from the bubble's left; middle: from its top

/** Rounds a distance from a speech bubble's corner to whole screen pixels, so that the bubble's parts stay aligned. */
export const wholePixels = (length: number, scale: number): number => Math.round(length / scale) * scale

export const isWatched = ({ actorId, scene }: SceneActor): boolean => actorId === scene?.deps.world.currentRoleId

/** Moves a speaker's name onto its bubble. Hides names that a bubble covers, except the followed resident's. */
export function placeName(actor: SceneActor, inTheWay: readonly Spoken[], scale: number, unit: number): void {
  const { nameLabel, titleLabel } = actor
  const own = inTheWay.find(({ speaker }) => speaker === actor)?.bubble.image
  const isCovered = ({ visible, x, y, displayWidth, displayHeight }: Text) =>
    visible &&
    inTheWay.some(({ bubble: { image } }) => {
      const [across, down] = [image.x + image.displayWidth / 2 - x, image.y - image.displayHeight / 2 - y]
      return (
        2 * Math.abs(across) < image.displayWidth + displayWidth &&
        2 * Math.abs(down) < image.displayHeight + displayHeight
      )
    })
  const isOnTop = own || isWatched(actor)
  const isNameless = !isOnTop && !!nameLabel && isCovered(nameLabel)
  titleLabel?.setAlpha(own || isNameless || isCovered(titleLabel) ? 0 : 1) // no title without its name
  if (!nameLabel) return
  if (own) {
    const middle = Math.min(own.displayWidth, nameLabel.displayWidth + 2 * NAME.inset * unit) / 2
    const nudge = OFF_THE_HALF * scale
    nameLabel.x = own.x + wholePixels(middle, scale) + nudge
    nameLabel.y = own.y - own.displayHeight + wholePixels(NAME.middle * unit, scale) + nudge
  }
  nameLabel.setAlpha(isNameless ? 0 : 1)
  const depth = isOnTop ? decorationDepths.SPEAKER_NAME : decorationDepths.NAME_LABEL
  if (nameLabel.depth !== depth) nameLabel.setDepth(depth)
}
