/** Switches a map's textures from hard pixels to smooth scaling when the map is zoomed out far. */
import * as Phaser from 'phaser'

/** Below this zoom, hard pixels would skip whole rows of a picture, and other rows whenever the camera moves. */
const smoothBelowZoom = 0.85

export function setSmoothing(textures: Phaser.Textures.TextureManager, keys: string[], zoom: number): void {
  const { LINEAR, NEAREST } = Phaser.Textures.FilterMode
  const filter = zoom < smoothBelowZoom ? LINEAR : NEAREST
  for (const key of keys) {
    const source = textures.exists(key) ? textures.get(key).source[0] : undefined
    if (source && source.scaleMode !== filter) source.setFilter(filter)
  }
}
