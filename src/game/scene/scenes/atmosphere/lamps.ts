/** When lamps burn, and what they shine on. */
import * as Phaser from 'phaser'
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

/** A map's lamps and windows, over the night. Returns what turns them up or down; without WebGL they stay dark. */
export function createLamps(scene: Phaser.Scene, map: Size, texture: string): (tint: Tint) => void {
  const { renderer } = scene
  if (!(renderer instanceof Phaser.Renderer.WebGL.WebGLRenderer) || !scene.textures.exists(texture)) return () => {}
  const lamps = scene.add.image(0, 0, texture).setOrigin(0).setDisplaySize(map.width, map.height)
  lamps.setDepth(depths.lamps).setBlendMode(relighting(renderer)).setAlpha(0)
  return (tint) => void lamps.setAlpha(lampBrightness(tint))
}
