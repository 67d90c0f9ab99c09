/*
 * Tells whether a beat belongs to another scene than the actor's, and reports such a skip to
 * analytics.
 */
import { trackSampled } from '@/app/telemetry/analytics'
import type { VisualState } from '@/game/core/playback/beats'
import type { SceneActor } from './scene-actor'

export function skipsForOtherScene(
  actor: SceneActor,
  { scene, body }: Pick<VisualState, 'scene' | 'body'>,
  context: 'timeline' | 'end_state',
): boolean {
  // A beat that names no scene, or an actor without one, is no mismatch.
  if (!scene || !actor.scene || scene === actor.scene.mapKey) return false
  trackSampled('visual.beat_skipped_wrong_scene', {
    actor_kind: actor.actorKind,
    beat_scene: scene,
    actor_scene: actor.scene.mapKey,
    body_action: body?.action ?? null,
    context,
  })
  return true
}
