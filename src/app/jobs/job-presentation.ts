/** Jobs as the dossier and the phone show them: what kind of work they are, how they pay and when. */
import { formatMoney } from '@/app/format/money'
import { formatShifts, type WorkShift } from '@/app/format/times'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { enumLabel, type EnumValue } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import { WORK_MODES, type WorkMode } from './work-modes'

export type Compensation =
  | { kind: 'fixed_per_task'; task_amount: number }
  | { kind: 'base_profit_share'; base_daily_amount: number }
  | { kind: 'hourly'; hourly_amount: number }
  | { kind: 'performance_daily'; daily_amount: number }
  | { kind: 'order_hourly' | 'commission' | 'sales_revenue' | 'audience_support' } // their pay comes as a text

type WorkWindow =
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
  pay_text?: string | null // takes the place of the computed text
  window_text?: string | null
}

export interface JobPosting extends Job {
  id: string
  title: string
  description?: string
  level?: EnumValue<'JobLevel'>
  required_skills?: { skill_type: EnumValue<'SkillType'>; min_level: EnumValue<'ProficiencyLevel'> }[]
}

/** A job that a resident holds. */
export interface RoleJob extends Job {
  posting_id: string
  staff_posting_id?: string | null // of a job in a player's business
  work_place_id?: string | null
}

export interface JobOpening {
  opening_key?: string
  reapply_key?: string // into the resident's `job_reapply_available_days`
  place_id?: string | null
  place_name?: string | null
  max_openings: number | null // null: no cap
  filled: number
  staff_posting_id?: string | null
}

/** Nothing is guessed: a kind that this client does not know is a fault to report. */
export function uncovered(what: string, value: unknown): never {
  throw new Error(`未覆盖的${what}: ${String(value)}`)
}

// Modes and labels

const postingModes: Record<EnumValue<'JobPostingID'>, WorkMode> = {
  'job:service.cashier': 'performance',
  'job:service.pharmacist': 'performance',
  'job:service.waiter': 'performance',
  'job:service.chef_morning': 'performance',
  'job:service.chef_evening': 'performance',
  'job:service.chef_night': 'performance',
  'job:service.restaurant_buyer': 'performance',
  'job:service.restaurant_courier': 'courier',
  'job:service.police': 'police',
  'job:office.programmer': 'performance',
  'job:office.trader': 'trader',
  'job:medical.doctor': 'performance',
  'job:fitness.coach': 'coach',
  'job:agriculture.farmer': 'farmer',
  'job:creative.singer': 'singer',
  'job:media.reporter': 'reporter',
  'job:civil.renovator': 'renovator',
  'job:player.chef': 'staff',
  'job:player.bartender': 'staff',
  'job:player.furniture_maker': 'staff',
  'job:player.barber': 'staff',
  'job:player.buyer': 'staff',
}
const modes = new Map<string, WorkMode>(Object.entries(postingModes))

export function postingMode(postingId: string): WorkMode {
  const mode = modes.get(postingId)
  if (!mode) reportDisplayGap('job.posting_mode', postingId)
  return mode ?? 'performance'
}

export function jobModePresentation(workMode: WorkMode) {
  const { kicker, mode, pay, tone } = WORK_MODES[workMode]
  return { kicker: translate(kicker), mode: translate(mode), pay: translate(pay), tone }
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

// Pay and schedule

const pay = (key: string, amount: number) => translate(key, { amount: formatMoney(amount) })

export function jobPayText(job: JobPosting | RoleJob): string {
  if (job.pay_text) return job.pay_text
  const { compensation, window } = job.terms
  const kind: string | undefined = compensation?.kind
  switch (compensation?.kind) {
    case 'fixed_per_task':
      return pay('dossier.job.pay_per_order', compensation.task_amount)
    case 'base_profit_share':
      return pay('dossier.job.pay_base_profit_share', compensation.base_daily_amount)
    case 'hourly':
      return pay('dossier.job.pay_per_hour', compensation.hourly_amount)
    case 'performance_daily':
      return pay(
        window.kind === 'roster' ? 'dossier.job.pay_per_shift' : 'dossier.job.pay_per_day',
        compensation.daily_amount,
      )
    case 'order_hourly':
    case 'commission':
    case 'sales_revenue':
    case 'audience_support':
      throw new Error(`提成或自营岗位缺少薪酬文案: ${'id' in job ? job.id : job.posting_id}`)
    default:
      return uncovered('薪酬方式', kind)
  }
}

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

function postingDailyPay({ terms: { compensation, window } }: { terms: JobTerms }): number {
  const kind: string | undefined = compensation?.kind
  switch (compensation?.kind) {
    case 'performance_daily':
      return compensation.daily_amount
    case 'base_profit_share':
      return compensation.base_daily_amount
    case 'hourly':
      return compensation.hourly_amount * fixedShiftHours(window)
    case undefined:
    case 'fixed_per_task':
    case 'order_hourly':
    case 'commission':
    case 'sales_revenue':
    case 'audience_support':
      return 0
    default:
      return uncovered('薪酬方式', kind)
  }
}

function fixedShiftHours(window: WorkWindow): number {
  if (window.kind !== 'fixed') throw new Error(`时薪合同必须是固定班次: ${window.kind}`)
  return window.segments.reduce(
    (hours, { start_hour, end_hour, end_day_offset = 0 }) => hours + end_day_offset * 24 + end_hour - start_hour,
    0,
  )
}

const FULL_WEEK = 5 // working days
const FIXED_DAYS = { every_day: 7, weekdays: 5, weekends: 2 }
const OTHER_DAYS = { roster: 3.5, flexible: 5 }

/** The part of a full working week that the window leaves for work. */
function availabilityFactor(window: WorkWindow): number {
  const days =
    window.kind === 'fixed'
      ? (FIXED_DAYS[window.days] ?? uncovered('工作日模式', window.days))
      : (OTHER_DAYS[window.kind] ?? uncovered('可工作时段', window.kind))
  return Math.min(1, days / FULL_WEEK)
}

export function expectedDailyIncome(jobs: { terms: JobTerms }[]): number {
  const income = jobs.map((job) => {
    const pay = postingDailyPay(job)
    return pay && pay * availabilityFactor(job.terms.window) // unpaid jobs may have any window
  })
  return Math.round(income.reduce((total, pay) => total + pay, 0))
}

// Today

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
