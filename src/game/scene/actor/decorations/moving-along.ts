/**
 * Decorations are separate objects of the scene, so they must be moved along whenever the actor moves. Names and speech
 * depend on the camera, too; the scene places those once a frame.
 */
import type { SceneActor } from '../scene-actor'
import { placeOverlay } from './carried-thing'
import { placeIcons } from './emote-or-item'
import { placeStatusBadge } from './status-badge'

export function placeDecorations(actor: SceneActor): void {
  const { sprite } = actor
  if (!sprite) return
  placeIcons(actor, sprite)
  placeStatusBadge(actor, sprite)
  placeOverlay(actor)
}
