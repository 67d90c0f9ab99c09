/** Where the player's resident and its company are on the page, so that panels that cover them can fade out. */
import type { SceneActor } from '../actor/scene-actor'
import type { LiveCanvas } from './live-canvas'

const BESIDE = 96 // map px; residents this near are company even if they don't speak

/** Returns the boxes of bodies, names, and speech and thought bubbles, in CSS pixels. */
export function viewerOnPage({ getActiveScene }: Pick<LiveCanvas, 'getActiveScene'>): DOMRect[] {
  const scene = getActiveScene()
  const actors = scene?.actors().filter((actor) => actor.scene === scene) ?? []
  const viewer = actors.find(({ actorId }) => actorId === scene?.deps.world.currentRoleId)
  if (!scene || !viewer) return []
  const { canvas, scale } = scene.game
  const page = canvas.getBoundingClientRect()
  const [perX, perY] = [page.width / scale.width, page.height / scale.height]
  const watched = actors.filter((actor) => actor === viewer || isCompany(actor, viewer))
  const parts = watched.flatMap(({ sprite, nameLabel, speechBubble, thoughtBubble }) => [
    sprite,
    nameLabel,
    speechBubble?.image,
    thoughtBubble?.image,
  ])
  return parts.flatMap((part) => {
    if (!part?.visible || !part.alpha) return [] // a new bubble is transparent until it is placed
    const { x, y, right, bottom } = part.getBounds()
    const [from, to] = [scene.cameraDirector.worldToScreen(x, y), scene.cameraDirector.worldToScreen(right, bottom)]
    return new DOMRect(page.x + from.x * perX, page.y + from.y * perY, (to.x - from.x) * perX, (to.y - from.y) * perY)
  })
}

/**
 * Whether an actor speaks, or stands near the player's resident. Actors without a visible name don't count, because a
 * crowd's talk would keep the panels faded.
 */
function isCompany({ sprite, nameLabel, speechBubble }: SceneActor, viewer: SceneActor): boolean {
  if (!sprite || !viewer.sprite || !nameLabel?.visible) return false
  return speechBubble !== null || Math.hypot(sprite.x - viewer.sprite.x, sprite.y - viewer.sprite.y) < BESIDE
}
