/** Texts about the resident's health, prison or hospital stay, and today's bath, exercise and time outdoors. */
import { bodyPartLabel, discomfortLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { BodyState } from '@/game/core/world/role-details'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { bodyTroubles } from '@/game/shared/health/body-troubles'
import { confinementText } from '../role-condition'

type Role = Pick<ViewerRole, 'body_state' | 'prison_state' | 'hospital_state'>

/**
 * Gives an empty string when the body state or the sickness is absent, so callers can test the
 * result for truth.
 */
export function sicknessText({ body_state }: Role): string {
  const sick = body_state?.sick_state
  if (!sick) return ''
  const [part, discomfort] = [bodyPartLabel(sick.body_part), discomfortLevelLabel(sick.discomfort)]
  return translate('dossier.role.feeling_unwell', { part, discomfort })
}

/**
 * Body troubles come first, confinement last. The filter removes empty texts, so a healthy
 * resident who is not confined gets an empty list and not a blank warning.
 */
export const bodyWarnings = (role: Role): string[] =>
  [...bodyTroubles(role.body_state), confinementText(role)].filter(Boolean)

/**
 * The order is bath, exercise, outdoors, and the tests depend on it. The day counters are used
 * only while today's item is undone: four days without exercise are ignored once exercised_today
 * is true. The outdoors item has no counter.
 */
export const upkeepOf = (body: BodyState) => [
  {
    icon: 'water',
    label: translate('dossier.role.upkeep_bath_label'),
    isDone: body.bathed_today,
    text: body.bathed_today
      ? translate('dossier.role.upkeep_bathed')
      : translate('dossier.role.upkeep_no_bath', { n: body.days_without_bath }),
  },
  {
    icon: 'gym',
    label: translate('dossier.role.upkeep_exercise_label'),
    isDone: body.exercised_today,
    text: body.exercised_today
      ? translate('dossier.role.upkeep_exercised')
      : translate('dossier.role.upkeep_no_exercise', { n: body.days_without_exercise }),
  },
  {
    icon: 'park',
    label: translate('dossier.role.upkeep_outdoors_label'),
    isDone: body.went_outdoors_today,
    text: body.went_outdoors_today
      ? translate('dossier.role.upkeep_outdoors')
      : translate('dossier.role.upkeep_no_outdoors'),
  },
]
