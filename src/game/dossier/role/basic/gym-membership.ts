/*
 * Words a resident's gym membership and lesson packs for display. The membership status is worked
 * out first and then wrapped with the gym's name if there is one.
 */
import { translate } from '@/app/messages/catalogue'
import type { ViewerRole } from '@/game/core/world/viewer-state'

export type GymGoer = Pick<ViewerRole, 'gym_membership' | 'gym_lesson_packs'>

function gymMembershipText(
  membership: { expires_day: number } | null | undefined,
  currentDay: number | null,
): string | null {
  if (!membership) return null
  if (currentDay === null) return translate('dossier.role.gym_membership_active')
  // The expiry day itself still counts, hence the + 1: with expiry on day 10, day 9 gives 2 and
  // day 11 gives 0, which reads as expired.
  const n = membership.expires_day - currentDay + 1
  return n > 0 ? translate('dossier.role.gym_membership_days', { n }) : translate('dossier.role.gym_membership_expired')
}

export function gymText({ gym_membership: membership }: GymGoer, currentDay: number | null): string | null {
  const [status, gym] = [gymMembershipText(membership, currentDay), membership?.gym_name]
  // Without a membership, gym is undefined and the null status passes through.
  return gym ? translate('dossier.role.gym_membership_with_gym', { gym, status }) : status
}

export const lessonsText = ({ gym_lesson_packs: packs }: GymGoer): string | undefined =>
  packs
    ?.map(({ coach_name: coach, level_label: level, remaining: n }) =>
      translate('dossier.role.gym_lesson_pack', { coach, level, n }),
    )
    .join(translate('dossier.list_sep'))
