import { showsItsSheet } from '../../actor/actor-sprite'
import type { SceneActor } from '../../actor/scene-actor'
import type { BaseScene } from '../../scenes/base-scene'

/**
 * Whether the actor is missing or drawn wrongly on that scene. The old look counts as right until the new look's sheets
 * are loaded.
 */
export function actorNeedsTextureRepair(scene: BaseScene, actor: SceneActor): boolean {
  const { sprite, shownSheetKey } = actor
  if (!sprite || !shownSheetKey || actor.scene !== scene) return true
  if (!sprite.active || !sprite.visible || !sprite.willRender(scene.cameras.main)) return true
  return (
    ![shownSheetKey, sprite.texture.key].every((key) => scene.textures.exists(key)) || !showsItsSheet(actor, sprite)
  )
}
