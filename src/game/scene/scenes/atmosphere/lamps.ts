/** What lamps shine on. When they go on, `daylight.ts` says. */
import * as Phaser from 'phaser'
import type { Size } from '../../camera/zoom'
import { depths } from '../../engine/depths'

const blendModes = new WeakMap<object, number>() // by renderer

/** Brightens what is there in proportion, as light does; merely added, it would be a haze. */
function relighting(renderer: Phaser.Renderer.WebGL.WebGLRenderer): number {
  const { gl } = renderer
  const mode = blendModes.get(renderer) ?? renderer.addBlendMode([gl.DST_COLOR, gl.ONE], gl.FUNC_ADD)
  blendModes.set(renderer, mode)
  return mode
}

/** A map's lamps and windows, over the night. Returns what turns them up, from 0 to 1; without WebGL they stay dark. */
export function createLamps(scene: Phaser.Scene, map: Size, texture: string): (brightness: number) => void {
  const { renderer } = scene
  if (!(renderer instanceof Phaser.Renderer.WebGL.WebGLRenderer) || !scene.textures.exists(texture)) return () => {}
  const lamps = scene.add.image(0, 0, texture).setOrigin(0).setDisplaySize(map.width, map.height)
  lamps.setDepth(depths.lamps).setBlendMode(relighting(renderer)).setAlpha(0)
  return (brightness) => void lamps.setAlpha(brightness)
}
