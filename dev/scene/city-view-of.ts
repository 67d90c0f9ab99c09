/** A canvas tells nothing of what it shows. For the console and browser tests, its element holds the view: `$0.cityView`. */
import type { LiveCanvas } from '@/game/scene/runtime/live-canvas'

export interface SceneCanvasElement extends HTMLElement {
  cityView: LiveCanvas
}

export function cityViewIn(page: ParentNode): LiveCanvas {
  const canvas = page.querySelector<SceneCanvasElement>('.scene-canvas')
  if (!canvas) throw new Error('No scene canvas is mounted')
  return canvas.cityView
}
