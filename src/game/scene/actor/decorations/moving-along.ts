/**
 * Decorations are separate objects of the scene, so they must be moved along whenever the actor moves. Names and speech
 * also depend on the camera: the scene places them in each frame.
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
