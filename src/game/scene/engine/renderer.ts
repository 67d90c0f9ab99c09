/**
 * The engine draws with WebGL where it can, else on a plain canvas. This file, culling.ts and main-loop.ts replace
 * internals of the engine. package.json pins its exact version: check all three after an upgrade.
 */
import * as Phaser from 'phaser'

type WebGLRenderer = Phaser.Renderer.WebGL.WebGLRenderer

export const webglOf = ({ renderer }: Phaser.Game): WebGLRenderer | null =>
  renderer instanceof Phaser.Renderer.WebGL.WebGLRenderer ? renderer : null

export const rendererName = (game: Phaser.Game): 'webgl' | 'canvas' => (webglOf(game) ? 'webgl' : 'canvas')

/** Turns on two blend modes for the plain canvas. The engine leaves them off: it doesn't wait for its browser test. */
export function mixColours({ renderer }: Phaser.Game): void {
  if (!(renderer instanceof Phaser.Renderer.Canvas.CanvasRenderer)) return
  const { MULTIPLY, COLOR_DODGE } = Phaser.BlendModes
  Object.assign(renderer.blendModes, { [MULTIPLY]: 'multiply', [COLOR_DODGE]: 'color-dodge' })
}

/**
 * Lets browsers keep the canvases of texts in main memory, from where they are copied into textures faster. To turn off
 * smoothing, which texts don't need, the engine would first request a context on the GPU. Its browser test would then
 * block the page until the GPU has answered.
 */
export const keepTextsInMemory = (): void => Phaser.Display.Canvas.CanvasPool.enableSmoothing()

/** The scenes use no compressed pictures. To find out which ones it could use, the engine would wait for the GPU. */
export const skipCompressedPictures = (): void =>
  void Object.assign(Phaser.Renderer.WebGL.WebGLRenderer.prototype, { getCompressedTextures: () => ({}) })

/** Replaces the engine's method, which would upload every new picture a second time to set its filter. */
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
 * Reduces the tint shader to multiplying, the only one of the engine's eight tint modes that the scenes use. Without a
 * graphics card, a large window is drawn much faster this way.
 */
export function tintByMultiplying(renderer: WebGLRenderer): void {
  const pictures = renderer.renderNodes.getNode(
    'BatchHandlerQuad',
  ) as Phaser.Renderer.WebGL.RenderNodes.BatchHandlerQuad
  Object.assign(pictures.programManager.getAddition('Tint')!.additions, {
    fragmentHeader: 'vec4 applyTint(vec4 colour) { return colour * vec4(outTint.bgr * outTint.a, outTint.a); }',
  })
  pictures.programManager.getCurrentProgramSuite() // compiles the shader now, before there is anything to draw
}
