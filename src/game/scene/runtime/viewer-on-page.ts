/** Where the page shows the viewer's resident, so that nothing of the page's has to lie over it. */
import type { CityView } from './city-view'

/** The resident, its name and its bubbles, in CSS pixels of the window. Empty while it is not on stage. */
export function viewerOnPage({ source, registry, getActiveScene }: CityView): DOMRect[] {
  const scene = getActiveScene()
  const viewer = registry.get(source.currentRoleId ?? '')
  if (!scene || viewer?.scene !== scene) return []
  const { canvas, scale } = scene.game
  const page = canvas.getBoundingClientRect()
  const [perX, perY] = [page.width / scale.width, page.height / scale.height]
  const { sprite, nameLabel, speechBubble, thoughtBubble } = viewer
  return [sprite, nameLabel, speechBubble?.image, thoughtBubble?.image].flatMap((part) => {
    if (!part?.visible || !part.alpha) return [] // a new bubble has no place yet
    const { x, y, right, bottom } = part.getBounds()
    const [from, to] = [scene.cameraDirector.worldToScreen(x, y), scene.cameraDirector.worldToScreen(right, bottom)]
    return new DOMRect(page.x + from.x * perX, page.y + from.y * perY, (to.x - from.x) * perX, (to.y - from.y) * perY)
  })
}
