/** From how far out a map is drawn smooth, and no longer in hard pixels. */
import * as Phaser from 'phaser'

/** Farther out than this, whole lines of a picture would be left out, and which ones would change as it moves. */
const smoothBelowZoom = 0.85

export function setSmoothing(textures: Phaser.Textures.TextureManager, keys: string[], zoom: number): void {
  const { LINEAR, NEAREST } = Phaser.Textures.FilterMode
  const filter = zoom < smoothBelowZoom ? LINEAR : NEAREST
  for (const key of keys) {
    const source = textures.exists(key) ? textures.get(key).source[0] : undefined
    if (source && source.scaleMode !== filter) source.setFilter(filter)
  }
}
