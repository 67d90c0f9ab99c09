import * as Phaser from 'phaser'
import { setSmoothing } from '../../camera/hard-or-smooth-pixels'
import type { Size } from '../../camera/zoom'
import { depths } from '../../engine/depths'
import { webglOf } from '../../engine/renderer'
import type { Tint } from './daylight'

/** The lamps come on at dusk, and outdoors also in a storm, but not in ordinary rain. */
export const lampBrightness = ({ alpha }: Tint): number => Math.max(0, Math.min(1, (alpha - 0.1) / 0.32))

const blendModes = new WeakMap<object, number>()

/**
 * Returns a blend mode that brightens each pixel of the map in proportion to its own colour, as real light does. The
 * engine's `ADD` mode would brighten dark pixels just as much as bright ones, which looks like haze.
 */
function relighting(renderer: Phaser.Renderer.WebGL.WebGLRenderer): number {
  const { gl } = renderer
  const mode = blendModes.get(renderer) ?? renderer.addBlendMode([gl.DST_COLOR, gl.ONE], gl.FUNC_ADD)
  blendModes.set(renderer, mode)
  return mode
}

/**
 * The lamps' colour (255, 160, 0), converted for colour dodge. It must add 1, 0.63 and 0 times the red, green and blue
 * of the picture below. To add x times a colour, colour dodge needs the value x / (1 + x).
 */
const DODGING_LIGHT = 'rgb(128, 98, 0)'

/** Recolours the lights for colour dodge: without WebGL, only this blend mode brightens as light does. */
function dodgingLights({ textures }: Phaser.Scene, texture: string): Phaser.Textures.Texture {
  const { width, height } = textures.getFrame(texture)
  const picture = textures.addCanvas('', Object.assign(document.createElement('canvas'), { width, height }), true)!
  const { context } = picture.drawFrame(texture)
  context.globalCompositeOperation = 'source-in'
  context.fillStyle = DODGING_LIGHT
  context.fillRect(0, 0, width, height)
  return picture
}

/** Returns a function that sets how bright a map's lamps and windows are. They appear once their picture is loaded. */
export function createLamps(scene: Phaser.Scene, map: Size, texture: string): (tint: Tint) => void {
  const webgl = webglOf(scene.game)
  const blendMode = webgl ? relighting(webgl) : Phaser.BlendModes.COLOR_DODGE
  let lamps: Phaser.GameObjects.Image | undefined
  function hang(): Phaser.GameObjects.Image {
    setSmoothing(scene.textures, [texture], scene.cameras.main.zoom)
    const image = scene.add.image(0, 0, webgl ? texture : dodgingLights(scene, texture)).setOrigin(0)
    return image.setDisplaySize(map.width, map.height).setDepth(depths.lamps).setBlendMode(blendMode)
  }
  return (tint) => {
    if (scene.textures.exists(texture)) lamps ??= hang()
    lamps?.setAlpha(lampBrightness(tint))
  }
}
