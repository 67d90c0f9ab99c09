/**
 * Draws a frame around a map that doesn't fill the view. The frame also hides what reaches over the map's edge, except
 * for the names, bubbles and icons of actors.
 */
import type * as Phaser from 'phaser'
import { colorTokenToInt } from '@/ui-kit/tokens/read-tokens'
import type { Size } from '../camera/zoom'
import { depths } from '../engine/depths'

const FAR = 20_000 // px; more than any view shows around a map

/**
 * Returns a function that shows or hides the frame. Call it when the zoom or the view's size has changed. A mask would
 * hide the same parts, but it needs a buffer as large as the canvas.
 */
export function frameMap(scene: Phaser.Scene, { width, height }: Size): (zoom: number) => void {
  const draw = () =>
    scene.add
      .graphics()
      .setDepth(depths.mapFrame)
      .fillStyle(colorTokenToInt('--px-border'))
      .fillRect(-FAR, -FAR, width + 2 * FAR, FAR)
      .fillRect(-FAR, height, width + 2 * FAR, FAR)
      .fillRect(-FAR, 0, FAR, height)
      .fillRect(width, 0, FAR, height)
  let frame: Phaser.GameObjects.Graphics | undefined
  // Only if the map doesn't fill the view: else nobody could see the frame, but drawing it costs a change of shader.
  return (zoom) => {
    const view = scene.cameras.main
    const isInView = width * zoom < view.width - 0.5 || height * zoom < view.height - 0.5
    if (isInView) frame ??= draw()
    frame?.setVisible(isInView)
  }
}
