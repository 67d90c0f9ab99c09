/** The badge beside a resident's head: an icon for what it is busy with, and a progress bar. */
import type Phaser from 'phaser'
import { activityBadgeFor, badgeFrame, pickBadgeRoles } from '@/game/core/playback/activity-badges'
import { activityProgressAt } from '@/game/core/world/activity-progress'
import { decorationDepths } from '../../engine/depths'
import type { MapPoint } from '../../map/map-data'
import type { BaseScene } from '../../scenes/base-scene'
import type { SceneActor } from '../scene-actor'

export interface StatusBadge {
  iconId: string
  icon: Phaser.GameObjects.Image
  bar: Phaser.GameObjects.Image // hidden while the progress is unknown
}

export const badgeSyncMs = 1000
const BAR_STEPS = 16

/**
 * Chooses which residents of the scene's map may show a badge and hands each actor its icon and
 * progress. A resident that was not picked gets null, which removes a badge it had before.
 */
export function syncStatusBadges(scene: BaseScene): void {
  const { deps } = scene
  const { world } = deps
  const roleIds = deps.getSceneRoleIds(scene.mapKey)
  const picked = pickBadgeRoles(roleIds, world.currentRoleId, world.nameLabelPriorityRoleIds)
  for (const roleId of roleIds) {
    const actor = deps.getActor(roleId)
    // An actor mounted in another scene is passed over, so its badge stays as it is.
    if (!actor?.sprite || actor.scene !== scene) continue
    const status = picked.has(roleId) ? (world.rolePublicStatuses[roleId] ?? null) : null
    let badge = activityBadgeFor(status)
    if (badge === 'renovation_hammer' && !actor.hasRenovationVisual) badge = null
    actor.syncStatusBadge(badge, badge ? activityProgressAt(status, world.gameTime?.current_datetime) : null)
  }
}

/**
 * With an unchanged icon the two images are kept, and only the bar's frame and the position are
 * updated. Another icon, or null, destroys them first.
 */
export function syncStatusBadge(actor: SceneActor, iconId: string | null, progress: number | null): void {
  const { scene, sprite } = actor
  if (actor.statusBadge && actor.statusBadge.iconId !== iconId) {
    actor.statusBadge.icon.destroy()
    actor.statusBadge.bar.destroy()
    actor.statusBadge = null
  }
  // The outdated badge is already gone here, so a null icon ends with nothing shown. Both textures
  // must be loaded before a badge is made.
  if (!iconId || !sprite || !scene?.textures.exists('badges') || !scene.textures.exists('badge_bar')) return
  actor.statusBadge ??= {
    iconId,
    icon: scene.add.image(0, 0, 'badges', badgeFrame(iconId)).setDepth(decorationDepths.STATUS_BADGE_ICON),
    bar: scene.add.image(0, 0, 'badge_bar').setDepth(decorationDepths.STATUS_BADGE),
  }
  // Rounds to one of the frames 0 to 16: a progress of 0.4 gives 6.4 and so frame 6. Values
  // outside 0 to 1 end at the first or last frame.
  const step = Math.max(0, Math.min(BAR_STEPS, Math.round((progress ?? 0) * BAR_STEPS)))
  actor.statusBadge.bar.setFrame(step).setVisible(progress !== null)
  placeStatusBadge(actor, sprite)
}

export function placeStatusBadge({ statusBadge }: SceneActor, { x, y }: MapPoint): void {
  statusBadge?.icon.setPosition(x + 20, y - 54)
  statusBadge?.bar.setPosition(x + 20, y - 39)
}
