import { formatMoney } from '@/app/format/money'
import { uncovered } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { JobPosting, JobTerms, RoleJob, WorkWindow } from './job-presentation'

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

/** How much of a full working week the job's working time covers, from 0 to 1. */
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
    // Jobs without daily pay need no factor, and `availabilityFactor` might throw for them.
    return pay && pay * availabilityFactor(job.terms.window)
  })
  return Math.round(income.reduce((total, pay) => total + pay, 0))
}
