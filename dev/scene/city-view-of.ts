/** Finds the scene's `LiveCanvas`. The page's `.scene-canvas` element holds it as `cityView`, for console and tests. */
import type { LiveCanvas } from '@/game/scene/runtime/live-canvas'

export interface SceneCanvasElement extends HTMLElement {
  cityView: LiveCanvas
}

export function cityViewOf(page: ParentNode): LiveCanvas {
  const canvas = page.querySelector<SceneCanvasElement>('.scene-canvas')
  if (!canvas) throw new Error('No scene canvas is mounted')
  return canvas.cityView
}
