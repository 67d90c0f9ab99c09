/*
 * Gathers what a job card shows about one job of a resident into a plain object. The posting id
 * gives the work mode, and the mode then steers the texts, the pay line, the focus and the
 * metrics. The resident's settlements are first narrowed to this job; that one list feeds both the
 * focus, through today's entry, and the metrics, through a summary.
 */
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/money'
import { jobPayText } from '@/app/jobs/job-pay'
import { employmentTierLabel, jobScheduleText } from '@/app/jobs/job-presentation'
import { settlementMatchesJob, summarizeSettlements } from '@/app/jobs/job-settlements'
import { jobModePresentation, postingMode, type WorkMode } from '@/app/jobs/work-modes'
import { jobLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { jobStatus } from '../../../shared/jobs/job-status'
import { todaysFocus } from './job-focus'
import { jobMetrics } from './job-metrics'
import { promotionFacts } from './promotion'

export type JobCardData = ReturnType<typeof jobCardData>

/**
 * A trader with a base wage and profit share gets a text built from the base daily amount. Coach
 * and farmer take a fixed text from their mode. Other jobs, including traders paid in another way,
 * go through jobPayText.
 */
function payOf(job: ResolvedJob, mode: WorkMode): string {
  const { compensation } = job.terms
  if (mode === 'trader' && compensation?.kind === 'base_profit_share')
    return translate('dossier.role.trader_base_pay', { amount: formatMoney(compensation.base_daily_amount) })
  return mode === 'coach' || mode === 'farmer' ? jobModePresentation(mode).pay : jobPayText(job)
}

export function jobCardData(
  job: ResolvedJob,
  { work_settlements = [], trading_account: account }: Pick<ViewerRole, 'work_settlements' | 'trading_account'>,
  currentDay: number,
) {
  // The null defaults turn a missing field into null, so the checks below need to test for null
  // only.
  const { posting_id, staff_posting_id, days_worked = null, unpaid_wage_day = null, level, terms } = job
  const mode = postingMode(posting_id)
  const { kicker, mode: modeText } = jobModePresentation(mode)
  // Without this filter, settlements of the resident's other jobs would end up in the focus and
  // metrics. If several entries carry the current day, the last in list order counts.
  const settlements = work_settlements.filter((settlement) => settlementMatchesJob(settlement, job))
  // The backend may send the day as a string, like any figure of a settlement.
  const today = settlements.filter(({ day_number }) => Number(day_number) === currentDay).at(-1) ?? null
  const now = jobStatus(job, currentDay)
  // Testing against null keeps a job with 0 days worked in the meta line; a truthiness test would
  // drop it.
  const days = days_worked !== null && translate('dossier.role.work_meta_days', { n: days_worked })
  // Staff jobs can share a posting id, so the staff posting id is appended to tell their keys
  // apart: "a" and "b" give "a:b".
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
