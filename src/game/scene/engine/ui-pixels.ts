/** Converts sizes to canvas pixels. The canvas has one for each device pixel, so sizes in CSS pixels are scaled up. */

interface SizedGame {
  registry: { get(key: string): unknown }
}

interface SizedScene {
  game: SizedGame
  deps?: { world: { readonly uiScale: number } }
}

export const pixelRatioKey = 'canvasPixelRatio' // in the game's registry

/** Pixels of the drawing buffer per CSS pixel. */
function readCanvasPixelRatio({ registry }: SizedGame): number {
  const ratio = registry.get(pixelRatioKey)
  if (typeof ratio !== 'number' || !(ratio > 0)) throw new Error('[sceneCanvasSizing] 画布尚未设置尺寸，没有画布倍率')
  return ratio
}

export const scenePixelRatio = (scene: SizedScene): number => readCanvasPixelRatio(scene.game)

/** Converts UI pixels (CSS pixels before the interface's own scale) to whole pixels of the drawing buffer. */
export const uiPixels = (scene: SizedScene, px: number): number =>
  Math.max(1, Math.round(px * scenePixelRatio(scene) * (scene.deps?.world.uiScale || 1)))

/** Returns the scale at which an object of the world keeps its size on the screen. */
export const inverseCameraZoom = (scene: { cameras: { main: { zoom: number } } }): number => 1 / scene.cameras.main.zoom

/** Returns the size closest to `uiPixels` at which the pixel font is sharp. It is drawn on a grid of 12 pixels. */
export function pixelFontSize(scene: SizedScene, px: number): number {
  const wanted = uiPixels(scene, px)
  const grid = wanted > 15 && wanted < 21 ? 6 : 12 // also allows 18: the step from 12 to 24 would be too large
  return Math.max(12, grid * Math.round(wanted / grid))
}
