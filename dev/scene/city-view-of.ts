/** Finds the scene's `LiveCanvas`. Its element has it as `cityView`, for the browser's console and tests. */
import type { LiveCanvas } from '@/game/scene/runtime/live-canvas'

export interface SceneCanvasElement extends HTMLElement {
  cityView: LiveCanvas
}

export function cityViewOf(page: ParentNode): LiveCanvas {
  const canvas = page.querySelector<SceneCanvasElement>('.scene-canvas')
  if (!canvas) throw new Error('No scene canvas is mounted')
  return canvas.cityView
}
