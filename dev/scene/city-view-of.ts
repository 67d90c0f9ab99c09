/** A canvas tells nothing of what it shows. For the console and browser tests, its element holds the view: `$0.cityView`. */
import type { CityView } from '@/game/scene/runtime/city-view'

export interface SceneCanvasElement extends HTMLElement {
  cityView: CityView
}

export function cityViewIn(page: ParentNode): CityView {
  const canvas = page.querySelector<SceneCanvasElement>('.scene-canvas')
  if (!canvas) throw new Error('No scene canvas is mounted')
  return canvas.cityView
}
