/*
 * Refreshes the activity badges of one scene. The residents to badge are picked first, then each
 * actor present in the scene gets its badge and progress.
 */
import { activityBadgeFor, activityProgressAt, pickBadgeRoles } from '@/game/core/playback/activity-badges'
import type { BaseScene } from './base-scene'

export const badgeSyncMs = 1000

/** Shows over a few residents what they are busy with, and over the others nothing. */
export function syncStatusBadges(scene: BaseScene): void {
  const { deps } = scene
  const { world } = deps
  const roleIds = deps.getSceneRoleIds(scene.mapKey)
  const picked = pickBadgeRoles(roleIds, world.currentRoleId, world.nameLabelPriorityRoleIds)
  for (const roleId of roleIds) {
    const actor = deps.getActor(roleId)
    // A listed resident may have no sprite yet, or an actor that is in another scene.
    if (!actor?.sprite || actor.scene !== scene) continue
    // Residents who aren't picked are synced with null instead of being skipped.
    const status = picked.has(roleId) ? (world.rolePublicStatuses[roleId] ?? null) : null
    let badge = activityBadgeFor(status)
    if (badge === 'renovation_hammer' && !actor.hasRenovationVisual) badge = null
    actor.syncStatusBadge(badge, badge ? activityProgressAt(status, world.gameTime?.current_datetime) : null)
  }
}
