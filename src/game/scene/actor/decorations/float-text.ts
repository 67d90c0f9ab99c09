/** A few words that rise from an actor and fade: a sum paid, the name of a caught fish. */
import { decorationDepths } from '../../engine/depths'
import type { SceneActor } from '../scene-actor'
import { addLabel } from './outlined-text'

// The text starts this many px above the feet, or at the upper edge of the name label if that edge is higher.
const LIFT = 84
const RISE = 26
const LIFE_MS = 1500

export function spawnFloatText(actor: SceneActor, text: string): void {
  if (!text) return
  const { scene, sprite } = actor
  if (!scene || !sprite) throw new Error(`[SceneActor] ${actor.actorId} 尚未挂载，无法显示 float text`)
  const { x, y } = sprite
  const label = addLabel(scene, text, '--px-accent')
  label.setDisplayOrigin(label.displayOriginX, label.height).setDepth(decorationDepths.FLOAT_TEXT).setAlpha(0)
  const way = { lift: LIFT, risen: 0 }
  const place = () => {
    way.lift = Math.max(way.lift, nameTop(actor)) // an emote or a bubble may have lifted the name meanwhile
    const highest = scene.cameras.main.worldView.top + label.displayHeight
    // Keeps the text below the view's upper edge, but never below the feet.
    label.setPosition(x, Math.min(y, Math.max(y - way.lift - way.risen, highest)))
  }
  scene.events.on('prerender', place) // runs after the scene has placed the names
  actor.floatTexts.add(label)
  label.once('destroy', () => {
    scene.events.off('prerender', place)
    actor.floatTexts.delete(label)
    scene.tweens.killTweensOf([label, way])
  })
  scene.tweens.add({ targets: label, alpha: 1, duration: 150 })
  scene.tweens.add({ targets: label, alpha: 0, delay: LIFE_MS - 350, duration: 350 })
  scene.tweens.add({ targets: way, risen: RISE, duration: LIFE_MS, onComplete: () => label.destroy() })
}

/** Returns how far the name label reaches above the feet. */
const nameTop = ({ sprite, nameLabel }: SceneActor): number =>
  sprite && nameLabel?.visible ? sprite.y - nameLabel.y + nameLabel.displayHeight / 2 : 0

export function clearFloatTexts({ floatTexts }: SceneActor): void {
  for (const label of floatTexts) label.destroy()
}
