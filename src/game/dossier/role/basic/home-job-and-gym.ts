/*
 * Builds the label and value rows about home, housing, gym, drinking and job, for the player's own
 * resident or for another one. Each helper returns a list of zero or one row, and the results are
 * spread into the final list, so a missing fact leaves no gap. Text helpers therefore signal
 * "nothing to show" with null, undefined or an empty string.
 */
import type { RoleProfile } from '@/app/api/dossier'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import type { Appearance } from '@/game/core/world/records'
import type { RoleGameState, ViewerRole } from '@/game/core/world/viewer-state'
import { hairstyleLabel } from '@/game/sprites/looks/hairstyle-label'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'
import { drinkToleranceFact } from './drinking'

type GymGoer = Pick<ViewerRole, 'gym_membership' | 'gym_lesson_packs'>
type Role = Pick<ViewerRole, 'drinking'> & GymGoer
type Home = Pick<RoleGameState['housing'], 'address_label' | 'kind_display' | 'daily_rent'>

/**
 * Any falsy value drops the row; callers that want the row kept pass a dash instead.
 */
const fact = (label: string, value: string | null | undefined): FactItem[] =>
  value ? [{ label: translate(label), value }] : []

/**
 * Without an appearance there is no row; otherwise style and color share one value.
 */
export function hairFacts(appearance: Appearance | null | undefined): FactItem[] {
  if (!appearance) return []
  const { name, color } = hairstyleLabel(appearance.hair_style, appearance.hair_variant)
  return [{ label: translate('phone.barbershop.hair'), value: `${name} · ${color}` }]
}

/**
 * The rent suffix appears only above zero, so free housing shows just its kind.
 */
const housingText = ({ kind_display, daily_rent }: Home): string =>
  kind_display +
  (daily_rent > 0 ? translate('dossier.role.housing_rent_suffix', { rent: formatMoney(daily_rent) }) : '')

function gymMembershipText(
  membership: { expires_day: number } | null | undefined,
  currentDay: number | null,
): string | null {
  if (!membership) return null
  // With the current day unknown, the days left cannot be counted, so the text only says that the
  // membership is active.
  if (currentDay === null) return translate('dossier.role.gym_membership_active')
  // Counts today as well: expiry on day 10 leaves 1 day on day 10 and 0, so expired, on day 11.
  const n = membership.expires_day - currentDay + 1
  return n > 0 ? translate('dossier.role.gym_membership_days', { n }) : translate('dossier.role.gym_membership_expired')
}

function gymText({ gym_membership: membership }: GymGoer, currentDay: number | null): string | null {
  const [status, gym] = [gymMembershipText(membership, currentDay), membership?.gym_name]
  return gym ? translate('dossier.role.gym_membership_with_gym', { gym, status }) : status
}

/**
 * No packs give undefined and an empty list joins to an empty string; fact drops the row in both
 * cases.
 */
const lessonsText = ({ gym_lesson_packs: packs }: GymGoer): string | undefined =>
  packs
    ?.map(({ coach_name: coach, level_label: level, remaining: n }) =>
      translate('dossier.role.gym_lesson_pack', { coach, level, n }),
    )
    .join(translate('dossier.list_sep'))

/**
 * The home row is kept even without a home, with a dash as its value, while the housing row
 * disappears because home && … yields null. An empty address label falls back to the housing kind,
 * which is why || is used and not ??.
 */
export const ownIdentityFacts = (role: Role, home: Home | null, currentDay: number | null): FactItem[] => [
  ...fact('dossier.role.row_home', home?.address_label || home?.kind_display || '—'),
  ...drinkToleranceFact(role.drinking),
  ...fact('dossier.role.row_housing', home && housingText(home)),
  ...fact('dossier.role.row_gym_membership', gymText(role, currentDay)),
  ...fact('dossier.role.row_gym_lessons', lessonsText(role)),
]

/**
 * Both rows are always present: a missing job title gets its own text and a missing home name a
 * dash.
 */
export const otherIdentityFacts = ({ job_title: title, home_name }: RoleProfile): FactItem[] => [
  ...fact(
    'dossier.role.row_employment',
    title ? translate('dossier.role.employment_with_title', { title }) : translate('dossier.role.no_employment'),
  ),
  ...fact('dossier.role.row_home', home_name || '—'),
]
