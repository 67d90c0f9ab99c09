/** Objects that have lost their pictures, and would stop the engine. */
import * as Phaser from 'phaser'
import { displayObjects, textureKeyOf } from './display-objects'

type GameObject = Phaser.GameObjects.GameObject

interface PurgedObject {
  type: string
  texture_key: string | null
}

const hasLostItsTexture = (object: GameObject): boolean =>
  'frame' in object && object.frame instanceof Phaser.Textures.Frame && !object.frame.source

/** One object whose texture was freed makes every frame throw. */
export function purgeBrokenDisplayObjects(game: Phaser.Game): PurgedObject[] {
  const broken = displayObjects(game).filter(hasLostItsTexture)
  const purged = broken.map((object) => ({ type: object.type || 'unknown', texture_key: textureKeyOf(object) }))
  for (const object of broken) object.destroy()
  // The texture's animations would break whatever takes the object's place, also where the sheet is there again.
  for (const { key } of game.anims.toJSON().anims)
    if (game.anims.get(key)?.frames.some(({ frame }) => !frame.source)) game.anims.remove(key)
  return purged
}
