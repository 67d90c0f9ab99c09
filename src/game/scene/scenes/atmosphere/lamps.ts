/** When lamps burn, and what they shine on. */
import * as Phaser from 'phaser'
import { setSmoothing } from '../../camera/hard-or-smooth-pixels'
import type { Size } from '../../camera/zoom'
import { depths } from '../../engine/depths'
import { webglOf } from '../../engine/renderer'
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

/** Dodging by x / (1 + x) adds x times what is there. Each x is a channel of the lights' own (255, 160, 0). */
const DODGING_LIGHT = 'rgb(128, 98, 0)'

/** For a plain canvas, which knows no other way to brighten in proportion. */
function dodgingLights({ textures }: Phaser.Scene, texture: string): Phaser.Textures.Texture {
  const { width, height } = textures.getFrame(texture)
  const picture = textures.addCanvas('', Object.assign(document.createElement('canvas'), { width, height }), true)!
  const { context } = picture.drawFrame(texture)
  context.globalCompositeOperation = 'source-in'
  context.fillStyle = DODGING_LIGHT
  context.fillRect(0, 0, width, height)
  return picture
}

/** A map's lamps and windows, over the night; dark until their picture has come. Returns what turns them up or down. */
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
