/** Compares a job posting with the resident: which required skills they have, and which openings they can get. */
import { currentJobForOpening, jobForPosting, jobOfSameTier } from '@/app/jobs/job-listings'
import { employmentTierLabel, type JobOpening, type JobPosting, type RoleJob } from '@/app/jobs/job-presentation'
import { proficiencyLevelLabel, skillTypeLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { RoleDetails } from '@/game/core/world/role-details'

/**
 * Limited to the role fields used here, so a caller can pass a small object. Titles are added to
 * the jobs because the texts name the job that stands in the way.
 */
export interface Applicant extends Pick<RoleDetails, 'life_skill_proficiency' | 'job_reapply_available_days'> {
  jobs: (RoleJob & { title: string })[]
}

/**
 * Ordered from lowest to highest; the position is the rank, so a new level must go in at its
 * proper place.
 */
const LEVELS = ['apprentice', 'skilled', 'proficient', 'master']

function rankOf(level: string): number {
  // Without this check indexOf would give -1 and the rank would be 0, the same as having no skill
  // at all.
  if (!LEVELS.includes(level)) throw new Error(`未知熟练度等级: ${level}`)
  return LEVELS.indexOf(level) + 1
}

export const skillRequirements = ({ required_skills }: JobPosting, role: Applicant) =>
  (required_skills ?? []).map(({ skill_type, min_level }) => {
    const level = role.life_skill_proficiency?.[skill_type]?.level
    // No level counts as 0, below apprentice at 1. For a required skilled (2), apprentice fails
    // while master (4) passes. The required level is ranked too, so an unknown one throws as well.
    const isMet = (level ? rankOf(level) : 0) >= rankOf(min_level)
    const now = translate('dossier.job_posting.current_prefix', {
      level: level ? proficiencyLevelLabel(level) : translate('common.none'),
    })
    return {
      label: `${skillTypeLabel(skill_type)} · ${proficiencyLevelLabel(min_level)}`,
      value: `${now} · ${translate(isMet ? 'dossier.job_posting.met' : 'dossier.job_posting.unmet')}`,
      isMet,
    }
  })

type Tone = 'default' | 'info' | 'good' | 'warn' | 'muted'

const state = (tone: Tone, key: string, values?: Record<string, unknown>) => ({ tone, meta: translate(key, values) })

/**
 * The first matching case wins, so the order is part of the result: jobs already held come before
 * the cooldown, and the cooldown before the number of places. A resident with another main job who
 * is also barred until day 6 is told about the job.
 */
export function openingState(job: JobPosting, opening: JobOpening, role: Applicant, currentDay: number) {
  // Matches by identity, so it finds a title only for an object taken from role.jobs itself, not
  // for a copy.
  const titleOf = (held: RoleJob) => role.jobs.find((other) => other === held)?.title
  if (currentJobForOpening(role, job.id, opening)) return state('info', 'dossier.job_posting.current_here')

  const samePosting = jobForPosting(role, job)
  if (samePosting) return state('muted', 'dossier.job_posting.same_posting_taken', { title: titleOf(samePosting) })

  const sameTier = jobOfSameTier(role, job)
  if (sameTier) {
    const tier = employmentTierLabel(job.terms.tier ?? '')
    return state('muted', 'dossier.job_posting.slot_taken', { tier, title: titleOf(sameTier) })
  }

  const day = role.job_reapply_available_days?.[opening.reapply_key ?? ''] ?? 0
  // The stored day is the first one on which applying works again: on day 5, a value of 6 blocks
  // and a value of 5 does not. No entry gives 0.
  if (day > currentDay) return state('warn', 'dossier.job_posting.cooldown', { day })

  const { filled, max_openings: most } = opening
  // Has to come before the comparison below, where JavaScript would treat null as 0 and call the
  // opening full.
  if (most == null) return state('good', 'dossier.job_posting.unlimited', { n: filled })
  if (filled >= most) return state('default', 'dossier.job_posting.full')
  // At least 1 here, since full openings have returned already: 1 filled of 3 leaves 2.
  return state('good', 'dossier.job_posting.vacancies', { n: most - filled })
}
