/** Finds the live canvas, which its element holds for the console (`$0.cityView`) and browser tests. */
import type { LiveCanvas } from '@/game/scene/runtime/live-canvas'

export interface SceneCanvasElement extends HTMLElement {
  cityView: LiveCanvas
}

export function cityViewIn(page: ParentNode): LiveCanvas {
  const canvas = page.querySelector<SceneCanvasElement>('.scene-canvas')
  if (!canvas) throw new Error('No scene canvas is mounted')
  return canvas.cityView
}
