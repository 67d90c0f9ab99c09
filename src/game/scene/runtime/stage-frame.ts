/** From a point of the map to where it lies in the game screen's stage, for what the page draws over the canvas. */
import type { MapPoint } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'
import type { PeekAnchor } from './scene-deps'

/** Null for a canvas outside any stage. */
export function toStageFrame(scene: BaseScene, { x, y }: MapPoint, stageSelector: string): PeekAnchor | null {
  const { canvas, scale } = scene.game
  const stage = canvas.closest(stageSelector)?.getBoundingClientRect()
  if (!stage) return null
  const box = canvas.getBoundingClientRect()
  const onCanvas = scene.cameraDirector.worldToScreen(x, y)
  return {
    x: box.left - stage.left + (onCanvas.x * box.width) / scale.width,
    y: box.top - stage.top + (onCanvas.y * box.height) / scale.height,
    frameWidth: stage.width,
    frameHeight: stage.height,
  }
}
