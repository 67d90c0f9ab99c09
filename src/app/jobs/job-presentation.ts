/** Jobs as players see them: the kind of work, its hours, and whether there is work now. */
import { formatShifts, type WorkShift } from '@/app/format/times'
import { uncovered } from '@/app/labels/display-gaps'
import { enumLabel, type EnumValue } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'

export type Compensation =
  | { kind: 'fixed_per_task'; task_amount: number }
  | { kind: 'base_profit_share'; base_daily_amount: number }
  | { kind: 'hourly'; hourly_amount: number }
  | { kind: 'performance_daily'; daily_amount: number }
  | { kind: 'order_hourly' | 'commission' | 'sales_revenue' | 'audience_support' } // their pay is only in `pay_text`

export type WorkWindow =
  { kind: 'fixed'; days: EnumValue<'WorkDayPattern'>; segments: WorkShift[] } | { kind: 'roster' | 'flexible' }

export type Engagement = 'unit_work' | 'claimed_task' | 'daily_task' | 'event_driven' | 'self_employed'

export interface JobTerms {
  compensation?: Compensation | null
  engagement: Engagement
  window: WorkWindow
  tier?: EnumValue<'EmploymentTier'>
}

interface Job {
  terms: JobTerms
  pay_text?: string | null // if given, shown instead of the computed text
  window_text?: string | null
}

export interface JobPosting extends Job {
  id: string
  title: string
  description?: string
  level?: EnumValue<'JobLevel'>
  required_skills?: { skill_type: EnumValue<'SkillType'>; min_level: EnumValue<'ProficiencyLevel'> }[]
}

export interface RoleJob extends Job {
  posting_id: string
  staff_posting_id?: string | null // only for a job in a resident's shop
  work_place_id?: string | null
}

export interface JobOpening {
  opening_key?: string
  reapply_key?: string // key in the resident's `job_reapply_available_days`
  place_id?: string | null
  place_name?: string | null
  max_openings: number | null // null: no cap
  filled: number
  staff_posting_id?: string | null
}

const ENGAGEMENTS = new Map([
  ['unit_work', 'dossier.job.engagement_unit_work'],
  ['claimed_task', 'dossier.job.engagement_claimed_task'],
  ['daily_task', 'dossier.job.engagement_daily_task'],
  ['event_driven', 'dossier.job.engagement_event_driven'],
  ['self_employed', 'dossier.job.engagement_self_employed'],
])
const SCHEDULES = new Map([
  ['claimed_task', 'dossier.job.schedule_claimed_task'],
  ['daily_task', 'dossier.job.schedule_daily_task'],
  ['event_driven', 'dossier.job.schedule_event_driven'],
  ['self_employed', 'dossier.job.schedule_self_employed'],
])

export const engagementLabel = (engagement: string): string =>
  translate(ENGAGEMENTS.get(engagement) ?? uncovered('参与方式', engagement))

export const postingEngagementLabel = (posting: JobPosting): string => engagementLabel(posting.terms.engagement)
export const employmentTierLabel = (tier: string): string => enumLabel('EmploymentTier', tier)

export function jobScheduleText(job: JobPosting | RoleJob): string {
  if (job.window_text) return job.window_text
  const { engagement, window } = job.terms
  if (engagement !== 'unit_work') {
    return translate(SCHEDULES.get(engagement) ?? uncovered('参与方式', engagement))
  }
  if (window.kind === 'roster') return translate('dossier.job.schedule_roster')
  if (window.kind !== 'fixed') throw new Error(`单位制岗位使用了不支持的时段方式: ${window.kind}`)
  const days = enumLabel('WorkDayPattern', window.days)
  return translate('dossier.job.schedule_fixed', { days, hours: formatShifts(window.segments) })
}

/**
 * Whether a resident can work now. `capped`: no, because today's work is done. `off_window`: no, for any other reason,
 * usually because it is outside the working hours.
 */
export type JobWorkStatus = keyof typeof jobStatusTones

export const jobStatusTones = { can_work: 'good', capped: 'muted', off_window: 'muted' } as const

const STATUS_TEXTS = {
  can_work: 'dossier.job.status_can_work',
  capped: 'dossier.job.status_capped',
  off_window: 'dossier.job.status_off_window',
}

interface WorkProgress {
  can_work_now: boolean
  full_units?: number | null
  today_units?: number | null
}

export function jobWorkStatus({ can_work_now, full_units, today_units }: WorkProgress): JobWorkStatus {
  if (can_work_now) return 'can_work'
  return typeof full_units === 'number' && typeof today_units === 'number' && today_units >= full_units
    ? 'capped'
    : 'off_window'
}

export const jobWorkStatusLabel = (status: JobWorkStatus): string => translate(STATUS_TEXTS[status])
