import { showsItsSheet } from '../../actor/actor-sprite'
import type { SceneActor } from '../../actor/scene-actor'
import type { BaseScene } from '../../scenes/base-scene'

/** Whether the actor isn't drawn as it should be on that scene. Waiting for a new look's sheets is no fault. */
export function actorNeedsTextureRepair(scene: BaseScene, actor: SceneActor): boolean {
  const { sprite, shownSheetKey } = actor
  if (!sprite || !shownSheetKey || actor.scene !== scene) return true
  if (!sprite.active || !sprite.visible || !sprite.willRender(scene.cameras.main)) return true
  return (
    ![shownSheetKey, sprite.texture.key].every((key) => scene.textures.exists(key)) || !showsItsSheet(actor, sprite)
  )
}
