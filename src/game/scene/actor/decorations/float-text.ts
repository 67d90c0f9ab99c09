/** A few words that rise from an actor and fade: a sum paid, a level gained. */
import { decorationDepths } from '../../engine/depths'
import type { SceneActor } from '../scene-actor'
import { addLabel } from './label-style'

const LIFT = 84
const RISE = 26
const LIFE_MS = 1500

export function spawnFloatText(actor: SceneActor, text: string): void {
  if (!text) return
  const { scene, sprite } = actor
  if (!scene || !sprite) throw new Error(`[SceneActor] ${actor.actorId} 尚未挂载，无法显示 float text`)
  const label = addLabel(scene, text, '--px-accent').setPosition(sprite.x, sprite.y - LIFT)
  label.setDisplayOrigin(label.displayOriginX, label.height).setDepth(decorationDepths.FLOAT_TEXT).setAlpha(0)
  actor.floatTexts.add(label)
  label.once('destroy', () => {
    actor.floatTexts.delete(label)
    scene.tweens.killTweensOf(label)
  })
  scene.tweens.add({ targets: label, alpha: 1, duration: 150 })
  scene.tweens.add({ targets: label, alpha: 0, delay: LIFE_MS - 350, duration: 350 })
  scene.tweens.add({ targets: label, y: label.y - RISE, duration: LIFE_MS, onComplete: () => label.destroy() })
}

export function clearFloatTexts({ floatTexts }: SceneActor): void {
  for (const label of floatTexts) label.destroy()
}
