/*
 * Turns a resident's record into texts for display: a status label with its tone, and one line of
 * details. Both leave out what the record lacks, and times are shown in the time zone of the
 * device.
 */
import type { RetirementReason, RoleStatus } from '@/app/api/roles'
import { parseServerTime } from '@/app/format/server-time'
import { formatLastActive } from '@/app/format/times'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ListedRole, RoleRecord } from './world-roles'

type Tone = 'muted' | 'danger' | 'info' | 'good'

const RETIRED: Record<RetirementReason, [key: string, tone: Tone]> = {
  inactive: ['pregame.role_select.status_dormant', 'muted'],
  banned: ['pregame.role_select.status_banned', 'danger'],
  account_deleted: ['pregame.role_select.status_account_deleted', 'danger'],
  player_deleted: ['pregame.role_select.status_player_deleted', 'danger'],
}
const ACTIVE: Record<RoleStatus, [key: string, tone: Tone]> = {
  initializing: ['pregame.role_select.status_initializing', 'info'],
  reactivating: ['pregame.role_select.status_reactivating', 'info'],
  online: ['pregame.role_select.status_online', 'good'],
  offline: ['pregame.role_select.status_offline', 'muted'],
}

/**
 * A retirement reason takes precedence over the status. A value that neither table knows is
 * reported and shown as offline; without a status there is no label, even if a reason is set.
 */
export function roleStatusPresentation(role: RoleRecord): { label: string; tone: Tone } | null {
  const { status, retirement_reason: reason } = role
  if (!status) return null
  // A `Map` finds own entries alone, so an unexpected value such as `constructor` counts as
  // unknown.
  const known = new Map(Object.entries(reason ? RETIRED : ACTIVE)).get(reason ?? status)
  if (!known) reportDisplayGap(reason ? 'role.retirement_reason' : 'role.status', reason ?? status)
  const [key, tone] = known ?? ACTIVE.offline
  return { label: translate(key), tone }
}

function formatRoleTime(date: Date): string {
  const now = new Date()
  const clock = [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':')
  if (date.toDateString() === now.toDateString()) return translate('pregame.role_select.today_time', { time: clock })
  const day = `${date.getMonth() + 1}/${date.getDate()} ${clock}`
  // 7 March, 9:05 becomes `3/7 09:05` in the current year, and `2023/3/7 09:05` once that year is
  // over.
  return date.getFullYear() === now.getFullYear() ? day : `${date.getFullYear()}/${day}`
}

export function roleMetaLine(role: ListedRole): string {
  const seen = parseServerTime(role.last_active_at)
  const cardEnds = parseServerTime(role.month_card_expires_at)
  // Conditions that fail leave `false` or `null` here, which the filter removes. An expired month
  // card is left out like a missing one.
  const parts = [
    role.home_name,
    !role.can_operate && role.is_player_owned && translate('pregame.role_select.meta_other_player'),
    (role.last_active_at || role.status) &&
      translate('pregame.role_select.meta_last_active', {
        time: seen
          ? `${formatRoleTime(seen)} · ${formatLastActive(seen)}`
          : translate('pregame.role_select.never_active'),
      }),
    cardEnds &&
      cardEnds > new Date() &&
      translate('pregame.role_select.meta_month_card_until', { time: formatRoleTime(cardEnds) }),
  ].filter(Boolean)
  // Reached if all parts were dropped, so the line is not empty.
  return (
    parts.join(' · ') ||
    translate(role.can_operate ? 'pregame.role_select.meta_operable' : 'pregame.role_select.meta_observe')
  )
}
