/** Converts CSS pixels to canvas pixels. The canvas usually has one pixel for each pixel of the device. */

interface SizedGame {
  registry: { get(key: string): unknown }
}

interface SizedScene {
  game: SizedGame
  deps?: { world: { readonly uiScale: number } }
}

export const pixelRatioKey = 'canvasPixelRatio'

function readCanvasPixelRatio({ registry }: SizedGame): number {
  const ratio = registry.get(pixelRatioKey)
  if (typeof ratio !== 'number' || !(ratio > 0)) throw new Error('[sceneCanvasSizing] 画布尚未设置尺寸，没有画布倍率')
  return ratio
}

export const scenePixelRatio = (scene: SizedScene): number => readCanvasPixelRatio(scene.game)

/** Converts UI pixels to whole canvas pixels. UI pixels are CSS pixels at a `uiScale` of 1. */
export const uiPixels = (scene: SizedScene, px: number): number =>
  Math.max(1, Math.round(px * scenePixelRatio(scene) * (scene.deps?.world.uiScale || 1)))

/** Returns the scale that keeps an object's size on the screen the same at any zoom. */
export const inverseCameraZoom = (scene: { cameras: { main: { zoom: number } } }): number => 1 / scene.cameras.main.zoom

/**
 * Like `uiPixels`, but for font sizes: returns the nearest size at which the pixel font is sharp. The letters of this
 * font are drawn on a grid of 12 pixels.
 */
export function pixelFontSize(scene: SizedScene, px: number): number {
  const wanted = uiPixels(scene, px)
  const grid = wanted > 15 && wanted < 21 ? 6 : 12 // also allows 18, though less sharp: 12 to 24 is too large a step
  return Math.max(12, grid * Math.round(wanted / grid))
}
