import * as Phaser from 'phaser'

/** Below this zoom, hard pixels would visibly leave out rows and columns of a picture. */
const smoothBelowZoom = 0.85

export function setSmoothing(textures: Phaser.Textures.TextureManager, keys: string[], zoom: number): void {
  const { LINEAR, NEAREST } = Phaser.Textures.FilterMode
  const filter = zoom < smoothBelowZoom ? LINEAR : NEAREST
  for (const key of keys) {
    const source = textures.exists(key) ? textures.get(key).source[0] : undefined
    if (source && source.scaleMode !== filter) source.setFilter(filter)
  }
}
