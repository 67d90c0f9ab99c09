/** Removes objects whose texture was freed: the engine throws in every frame that shows one of them. */
import * as Phaser from 'phaser'
import { displayObjects, textureKeyOf } from './display-objects'

type GameObject = Phaser.GameObjects.GameObject

interface PurgedObject {
  type: string
  texture_key: string | null
}

const hasLostItsTexture = (object: GameObject): boolean =>
  'frame' in object && object.frame instanceof Phaser.Textures.Frame && !object.frame.source

export function purgeBrokenDisplayObjects(game: Phaser.Game): PurgedObject[] {
  const broken = displayObjects(game).filter(hasLostItsTexture)
  const purged = broken.map((object) => ({ type: object.type || 'unknown', texture_key: textureKeyOf(object) }))
  for (const object of broken) object.destroy()
  // Also removes animations that use a freed texture: new objects would break, even after the texture is reloaded.
  for (const { key } of game.anims.toJSON().anims)
    if (game.anims.get(key)?.frames.some(({ frame }) => !frame.source)) game.anims.remove(key)
  return purged
}
