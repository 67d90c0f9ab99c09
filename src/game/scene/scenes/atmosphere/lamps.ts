/** When lamps burn, and what they shine on. */
import * as Phaser from 'phaser'
import { setSmoothing } from '../../camera/hard-or-smooth-pixels'
import type { Size } from '../../camera/zoom'
import { depths } from '../../engine/depths'
import type { Tint } from './daylight'

/** They come on with dusk or a storm, not for a cloud. */
export const lampBrightness = ({ alpha }: Tint): number => Math.max(0, Math.min(1, (alpha - 0.1) / 0.32))

const blendModes = new WeakMap<object, number>() // by renderer

/** Brightens what is there in proportion, as light does; merely added, it would be a haze. */
function relighting(renderer: Phaser.Renderer.WebGL.WebGLRenderer): number {
  const { gl } = renderer
  const mode = blendModes.get(renderer) ?? renderer.addBlendMode([gl.DST_COLOR, gl.ONE], gl.FUNC_ADD)
  blendModes.set(renderer, mode)
  return mode
}

/**
 * A map's lamps and windows, over the night. Returns what turns them up or down; without WebGL they stay dark, and until
 * their picture has come.
 */
export function createLamps(scene: Phaser.Scene, map: Size, texture: string): (tint: Tint) => void {
  const { renderer } = scene
  if (!(renderer instanceof Phaser.Renderer.WebGL.WebGLRenderer)) return () => {}
  const blendMode = relighting(renderer)
  let lamps: Phaser.GameObjects.Image | undefined
  function hang(): Phaser.GameObjects.Image {
    setSmoothing(scene.textures, [texture], scene.cameras.main.zoom)
    const image = scene.add.image(0, 0, texture).setOrigin(0).setDisplaySize(map.width, map.height)
    return image.setDepth(depths.lamps).setBlendMode(blendMode)
  }
  return (tint) => {
    if (scene.textures.exists(texture)) lamps ??= hang()
    lamps?.setAlpha(lampBrightness(tint))
  }
}
