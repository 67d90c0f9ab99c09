/** One job as the job board shows it. */
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/format'
import {
  employmentTierLabel,
  jobModePresentation,
  jobPayText,
  jobScheduleText,
  jobStatusTones,
  jobWorkStatus,
  jobWorkStatusLabel,
  postingMode,
  uncovered,
} from '@/app/jobs/job-presentation'
import { settlementMatchesJob, summarizeSettlements } from '@/app/jobs/job-settlements'
import type { WorkMode } from '@/app/jobs/work-modes'
import { jobLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'
import { todaysFocus } from './job-focus'
import { jobMetrics } from './job-metrics'

/**
 * Taken from what jobTicket returns, so a field added there becomes part of the type by itself.
 */
export type JobTicket = ReturnType<typeof jobTicket>
type Status = { label: string; tone: 'good' | 'info' | 'warn' | 'muted' }

/**
 * Expects a message key, not a finished text. The unit_work case below builds its object directly
 * because its label is already worked out.
 */
const status = (label: string, tone: Status['tone']): Status => ({ label: translate(label), tone })

/**
 * Decides by the job's engagement, not by its work mode. The first two engagements have a fixed
 * status; the others depend on how far the work has come.
 */
function statusOf(job: ResolvedJob, currentDay: number): Status {
  const { engagement } = job.terms
  switch (engagement) {
    case 'event_driven':
      return status('dossier.role.status_coach_flexible', 'good')
    case 'self_employed':
      return status('dossier.role.status_self_employed', 'good')
    case 'claimed_task':
      return job.task_in_progress
        ? status('dossier.role.status_delivering', 'info')
        : status('dossier.role.status_can_take_orders', 'good')
    // The task counts as done once the last settlement is from the current day. On day 12, a last
    // settlement on day 12 gives "settled", and one on day 11 gives "pending".
    case 'daily_task':
      return job.last_settlement_day === currentDay
        ? status('dossier.role.status_settled', 'muted')
        : status('dossier.role.status_task_pending', 'warn')
    case 'unit_work': {
      // A missing can_work_now counts as "cannot work now". The spread makes a copy, so the job
      // itself stays unchanged. Label and tone both come from the same resulting status and so
      // cannot disagree.
      const now = jobWorkStatus({ ...job, can_work_now: job.can_work_now ?? false })
      return { label: jobWorkStatusLabel(now), tone: jobStatusTones[now] }
    }
    default:
      return uncovered('参与方式', engagement)
  }
}

/**
 * The compensation kind must be checked before base_daily_amount is read, as other kinds need not
 * have that field. A trader without a base wage and profit share falls through to jobPayText, like
 * the jobs that have no special text.
 */
function payOf(job: ResolvedJob, mode: WorkMode): string {
  const { compensation } = job.terms
  if (mode === 'trader' && compensation?.kind === 'base_profit_share')
    return translate('dossier.role.trader_base_pay', { amount: formatMoney(compensation.base_daily_amount) })
  return mode === 'coach' || mode === 'farmer' ? jobModePresentation(mode).pay : jobPayText(job)
}

/**
 * Gives an empty list for a job without promotion data, so the caller needs no check of its own.
 * Missing days_worked count as 0 days of progress. The progress row is the one marked strong.
 */
function promotionFacts({ promotion, days_worked }: ResolvedJob): FactItem[] {
  if (!promotion) return []
  const { next_level, days_required, min_avg_performance_pct, avg_performance_pct } = promotion
  return [
    { label: translate('dossier.role.promotion_next'), value: jobLevelLabel(next_level) },
    {
      label: translate('dossier.role.promotion_requirement'),
      value: translate('dossier.role.promotion_requirement_value', {
        days: days_required,
        pct: min_avg_performance_pct,
      }),
    },
    {
      label: translate('dossier.role.promotion_progress'),
      value: translate('dossier.role.promotion_progress_value', { days: days_worked ?? 0, pct: avg_performance_pct }),
      strong: true,
    },
  ]
}

/**
 * The work mode is settled first, since the pay, focus and metrics all depend on it. The status
 * must be ready before the focus, which may repeat its label as the detail.
 */
export function jobTicket(
  job: ResolvedJob,
  { work_settlements = [], trading_account: account }: Pick<ViewerRole, 'work_settlements' | 'trading_account'>,
  currentDay: number,
) {
  const { posting_id, staff_posting_id, days_worked = null, unpaid_wage_day = null, level, terms } = job
  const mode = postingMode(posting_id)
  // The name "mode" is already taken by the work mode, so the text of the same name is renamed to
  // modeText.
  const { kicker, mode: modeText } = jobModePresentation(mode)
  // Keeps the resident's other jobs out of the summary behind the metrics.
  const settlements = work_settlements.filter((settlement) => settlementMatchesJob(settlement, job))
  const today = settlements.filter(({ day_number }) => day_number === currentDay).at(-1) ?? null
  const now = statusOf(job, currentDay)
  // This is false, not a text, if the number of days is unknown. Zero days still give a text.
  const days = days_worked !== null && translate('dossier.role.work_meta_days', { n: days_worked })
  // The key contains the staff posting id where there is one, so that two staff jobs under the
  // same posting stay distinct. An empty "unpaid" means there is no warning; the test is against
  // null, so an unpaid day 0 would still be shown.
  return {
    key: staff_posting_id ? `${posting_id}:${staff_posting_id}` : posting_id,
    mode,
    title: job.title,
    duties: job.description ?? '',
    meta: dotted(days, level && jobLevelLabel(level)),
    kicker: dotted(terms.tier && employmentTierLabel(terms.tier), kicker),
    status: now,
    modeText,
    pay: payOf(job, mode),
    schedule: jobScheduleText(job),
    focus: todaysFocus(mode, { job, today, account, status: now.label }),
    metrics: jobMetrics(mode, job, summarizeSettlements(settlements, currentDay)),
    unpaid: unpaid_wage_day === null ? '' : translate('dossier.role.unpaid_wage_warning', { n: unpaid_wage_day }),
    promotion: promotionFacts(job),
  }
}
