/** Facts about a job, mostly figures for the past few days. The kind of work decides which facts are shown. */
import {
  compactMoneyText,
  formatUnits,
  moneyText,
  percentText,
  type SettlementSummary,
  settlementWindowDays,
} from '@/app/jobs/job-settlements'
import type { WorkMode } from '@/app/jobs/work-modes'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'

/**
 * Takes a message key as label but a finished text as value. The label receives the length of the
 * settlement window as n, so it can name the number of days.
 */
const fact = (label: string, value: string): FactItem => ({
  label: translate(label, { n: settlementWindowDays }),
  value,
})
/**
 * A missing count becomes null through the default and shows as a dash, while 0 is a real count
 * and shows as 0 days.
 */
const daysText = (n: number | null = null) => (n === null ? '—' : translate('dossier.role.metric_days_unit', { n }))
const ratioText = (ratio: number | null) => (ratio === null ? '—' : percentText(ratio))

/**
 * The facts used by several modes are built first; the switch then picks them and sets their
 * order.
 */
export function jobMetrics(mode: WorkMode, job: ResolvedJob, summary: SettlementSummary): FactItem[] {
  const { income, orders } = summary
  const anyTime = fact('dossier.role.metric_coach_schedule', translate('dossier.role.metric_coach_schedule_value'))
  const daysOut = fact('dossier.role.metric_recent_days_worked', daysText(summary.days))
  const earned = fact('dossier.role.metric_recent_income', compactMoneyText(income))
  // The days on the job come from the job itself. The other two figures come from the summary of
  // settlements passed in, so they cover a different stretch of time.
  const ofEmployee = [
    fact('dossier.role.metric_days_on_job', daysText(job.days_worked)),
    earned,
    fact('dossier.role.metric_avg_completion', ratioText(summary.averageCompletion)),
  ]

  switch (mode) {
    case 'coach':
      return [
        fact('dossier.role.metric_coach_sales', translate('dossier.role.metric_coach_sales_value')),
        fact('dossier.role.metric_coach_lessons', translate('dossier.role.metric_coach_lessons_value')),
        anyTime,
      ]
    case 'farmer':
      return [fact('dossier.role.metric_farmer_income', translate('dossier.role.metric_farmer_income_value')), anyTime]
    case 'renovator': {
      const hours = translate('dossier.role.metric_renovation_hours_value', {
        hours: formatUnits(summary.renovationHours),
      })
      return [daysOut, fact('dossier.role.metric_renovation_hours', hours), earned]
    }
    // The same income as in "earned" appears here under a label of its own. The average needs at
    // least one order, otherwise a dash avoids dividing by zero: an income of 120 from 8 orders
    // gives 15.
    case 'courier':
      return [
        daysOut,
        fact('dossier.role.metric_orders_done', translate('dossier.role.metric_orders_unit', { n: orders })),
        fact('dossier.role.metric_courier_income', compactMoneyText(income)),
        fact('dossier.role.metric_avg_order', orders ? moneyText(income / orders) : '—'),
      ]
    case 'trader':
      return [...ofEmployee, fact('dossier.role.metric_profit_share', compactMoneyText(summary.profitShare))]
    case 'staff':
      return [...ofEmployee, fact('dossier.role.metric_total_pieces', String(summary.staffPieces))]
    // Modes without a case of their own, such as police, get the employee facts plus the average
    // performance.
    default:
      return [...ofEmployee, fact('dossier.role.metric_avg_performance', ratioText(summary.averagePerformance))]
  }
}
