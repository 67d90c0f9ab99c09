/*
 * Lists what the game's scenes contain, including scenes that aren't running, and builds the
 * texture lookup and the redrawing of texts on that list.
 */
import * as Phaser from 'phaser'

type GameObject = Phaser.GameObjects.GameObject

const withChildren = (object: GameObject): GameObject[] =>
  object instanceof Phaser.GameObjects.Container ? [...object.list.flatMap(withChildren), object] : [object]

/**
 * Returns a new array, so callers can destroy objects while looping over it. Children come before
 * their container, at any nesting depth.
 */
export const displayObjects = (game: Phaser.Game): GameObject[] =>
  game.scene.getScenes(false).flatMap((scene) => scene.children.list.flatMap(withChildren))

export const textureKeyOf = (object: GameObject): string | null =>
  'texture' in object && object.texture instanceof Phaser.Textures.Texture ? object.texture.key : null

/**
 * The empty array makes `flatMap` drop objects without a texture.
 */
export const displayedTextureKeys = (game: Phaser.Game): Set<string> =>
  new Set(displayObjects(game).flatMap((object) => textureKeyOf(object) ?? []))

/** Redraws all texts, for a font that was loaded after they were drawn. */
export function redrawTexts(game: Phaser.Game): void {
  for (const object of displayObjects(game)) if (object instanceof Phaser.GameObjects.Text) object.updateText()
}
