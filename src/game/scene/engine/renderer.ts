/**
 * The engine draws with WebGL where it can, else on a plain canvas. Here, in culling.ts, decoded-pictures.ts and
 * main-loop.ts its inner workings are replaced: package.json pins its exact version, and a new one needs a look at all four.
 */
import * as Phaser from 'phaser'

type WebGLRenderer = Phaser.Renderer.WebGL.WebGLRenderer

export const webglOf = ({ renderer }: Phaser.Game): WebGLRenderer | null =>
  renderer instanceof Phaser.Renderer.WebGL.WebGLRenderer ? renderer : null

export const rendererName = (game: Phaser.Game): 'webgl' | 'canvas' => (webglOf(game) ? 'webgl' : 'canvas')

/** The engine asks too early whether the browser can mix colours, and would paint one over the other. */
export function mixColours({ renderer }: Phaser.Game): void {
  if (!(renderer instanceof Phaser.Renderer.Canvas.CanvasRenderer)) return
  const { MULTIPLY, COLOR_DODGE } = Phaser.BlendModes
  Object.assign(renderer.blendModes, { [MULTIPLY]: 'multiply', [COLOR_DODGE]: 'color-dodge' })
}

/** The engine would send a picture to the graphics card again to change its filter, and does that with every new one. */
export function filterInPlace(renderer: WebGLRenderer): void {
  renderer.setTextureFilter = (texture, mode) => {
    const { gl, glTextureUnits } = renderer
    const filter = mode === Phaser.Textures.FilterMode.LINEAR ? gl.LINEAR : gl.NEAREST
    if (texture.minFilter === filter && texture.magFilter === filter) return renderer
    Object.assign(texture, { minFilter: filter, magFilter: filter })
    const bound = glTextureUnits.units[0]
    glTextureUnits.bind(texture, 0)
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, filter)
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, filter)
    if (bound) glTextureUnits.bind(bound, 0)
    return renderer
  }
}

/**
 * The scenes tint by multiplying, which is one of nine ways that the engine knows. Where there is no graphics card, all
 * nine would be worked out for every pixel, and take half of the time.
 */
export function tintByMultiplying(renderer: WebGLRenderer): void {
  const pictures = renderer.renderNodes.getNode(
    'BatchHandlerQuad',
  ) as Phaser.Renderer.WebGL.RenderNodes.BatchHandlerQuad
  Object.assign(pictures.programManager.getAddition('Tint')!.additions, {
    fragmentHeader: 'vec4 applyTint(vec4 colour) { return colour * vec4(outTint.bgr * outTint.a, outTint.a); }',
  })
}
