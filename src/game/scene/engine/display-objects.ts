/** Everything that the engine's scenes show. */
import * as Phaser from 'phaser'

type GameObject = Phaser.GameObjects.GameObject

interface PurgedObject {
  type: string
  texture_key: string | null
}

/** A container's children come before it. */
const withChildren = (object: GameObject): GameObject[] =>
  object instanceof Phaser.GameObjects.Container ? [...object.list.flatMap(withChildren), object] : [object]

const displayObjects = (game: Phaser.Game): GameObject[] =>
  game.scene.getScenes(false).flatMap((scene) => scene.children.list.flatMap(withChildren))

const textureKeyOf = (object: GameObject): string | null =>
  'texture' in object && object.texture instanceof Phaser.Textures.Texture ? object.texture.key : null

const hasLostItsTexture = (object: GameObject): boolean =>
  'frame' in object && object.frame instanceof Phaser.Textures.Frame && !object.frame.source

export const displayedTextureKeys = (game: Phaser.Game): Set<string> =>
  new Set(displayObjects(game).flatMap((object) => textureKeyOf(object) ?? []))

/** One object whose texture was freed makes every frame throw. */
export function purgeBrokenDisplayObjects(game: Phaser.Game): PurgedObject[] {
  const broken = displayObjects(game).filter(hasLostItsTexture)
  const purged = broken.map((object) => ({ type: object.type || 'unknown', texture_key: textureKeyOf(object) }))
  for (const object of broken) object.destroy()
  // The texture's animations would break whatever takes the object's place.
  for (const { key, frames } of game.anims.toJSON().anims)
    if (frames.some((frame) => !game.textures.exists(frame.key))) game.anims.remove(key)
  return purged
}

/** For when the font has come after the texts. */
export function redrawTexts(game: Phaser.Game): void {
  for (const object of displayObjects(game)) if (object instanceof Phaser.GameObjects.Text) object.updateText()
}
