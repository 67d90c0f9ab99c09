/** The job report's figures as texts. A figure that was not collected is shown as a dash. */
import type { JobReportRow, JobsReport } from '@/app/api/admin-records'
import { oneDecimal, sumOrNull } from '../report/numbers'

type Figure = number | null | undefined

/**
 * The limit itself counts as good: a ratio of 0.6 gets 'good', 0.59 gets 'warn'.
 */
const GOOD_PERFORMANCE = 0.6

/**
 * Testing the type instead of truthiness keeps a real 0 visible; only null and undefined become a
 * dash.
 */
export const countText = (count: Figure): string => (typeof count === 'number' ? oneDecimal(count) : '—')
export const moneyText = (amount: Figure): string => (typeof amount === 'number' ? `${oneDecimal(amount)} 元` : '—')

export function performanceTone(ratio: Figure) {
  if (typeof ratio !== 'number') return undefined
  return ratio < GOOD_PERFORMANCE ? 'warn' : 'good'
}

/**
 * Jobs without amounts are left out of both sums, so the totals cover the collected jobs only. If
 * no job has amounts, the two money tiles show a dash. The job count in the last tile still
 * includes the uncollected ones.
 */
export function jobTiles({ jobs, employed_roles, resident_roles }: JobsReport) {
  const collected = jobs.flatMap(({ amounts }) => amounts ?? [])
  const [income, owed] = [sumOrNull(collected, (one) => one.income), sumOrNull(collected, (one) => one.wages_owed)]
  return [
    {
      label: '当前受雇居民',
      value: countText(employed_roles),
      sub: `共 ${countText(resident_roles)} 名居民 · 一人多职只计一人`,
    },
    { label: '本期结算实收', value: moneyText(income), sub: '系统发薪 + 雇主实付 · 不含欠薪偿还' },
    {
      label: '本期新增欠薪',
      value: moneyText(owed),
      sub: '发生额，不是尚未偿还的欠款余额',
      tone: owed ? ('warn' as const) : undefined,
    },
    { label: '职业覆盖', value: `${jobs.length} 类`, sub: '含无人任职的职业 · 逐项列出数据缺口' },
  ]
}

/**
 * Returns null once the full days reach the requested days, which means there is nothing to warn
 * about. A window of one day gets its own wording, because there the gap is the current day still
 * running, not history that was never collected.
 */
export function coverageWarning({ days, full_days, covered_days }: JobsReport) {
  if (full_days >= days) return null
  const meaning = days === 1 ? '今天仍在推进，以下为截至快照的小计。' : '只汇总已采集部分；上线前的历史留空，不补零。'
  return {
    title: covered_days > 0 ? '采集范围尚不完整' : '等待首批职业数据',
    detail: `${covered_days}/${days} 日有记录，${full_days} 日完整。 ${meaning}`,
  }
}

/**
 * A settlement count of 0 is falsy and falls through, so it reads as no sample yet, or as not
 * applicable when performance does not apply to the job.
 */
export function settlementsText({ amounts, performance_applicable }: JobReportRow): string {
  if (amounts?.settlement_count) return `${amounts.settlement_count} 次结算`
  return performance_applicable ? '尚无结算样本' : '不适用'
}

export function customersNote({ service_applicable, demand }: JobReportRow): string {
  if (!service_applicable) return '不适用'
  return demand ? '周期内去重' : '尚未采集'
}

/**
 * The start is clamped to day 1, since a window can reach back before the first day: start −5 and
 * end 1 give 第 1—1 游戏日.
 */
export const windowText = ({ start_day, end_day }: JobsReport): string =>
  end_day < 1 ? '尚无完整游戏日' : `第 ${Math.max(1, start_day)}—${end_day} 游戏日`

export function dayNote({ day_number, income, complete }: JobsReport['daily'][number], posting: string): string {
  const amount = income?.[posting]
  // The missing amount is tested before `complete`, so a complete day without a figure for this
  // posting is still labelled as not collected.
  const kind = typeof amount !== 'number' ? '尚未采集' : complete ? '完整游戏日' : '部分日小计'
  return `第 ${day_number} 日 · ${moneyText(amount)} · ${kind}`
}

/**
 * Without demand data the list is empty, not a row of dashes. The platform's deliveries are added
 * only when their count is above zero, so callers must not rely on a fixed length.
 */
export function demandFacts({ demand, posting_id, employee_services, other_services }: JobReportRow) {
  if (!demand) return []
  // Nobody requests lessons: coaches offer them. So there is no figure.
  const requested = posting_id === 'job:fitness.coach' ? null : demand.requested
  return [
    { label: '发起需求', value: countText(requested) },
    { label: '员工完成', value: countText(employee_services) },
    { label: '店主等其他服务', value: countText(other_services) },
    ...(demand.system_fallback ? [{ label: '平台代送', value: countText(demand.system_fallback) }] : []),
  ]
}

/** Whether a posting's details link to the business report. */
export const isShopPosting = (posting: string): boolean =>
  ['job:player.chef', 'job:player.barber', 'job:fitness.coach'].includes(posting)

/**
 * Optional chaining turns missing amounts into undefined, which `moneyText` writes as a dash. The
 * hours need their own check, or the unit would follow the dash.
 */
export const payFacts = ({ amounts }: JobReportRow) => [
  { label: '系统支付', value: moneyText(amounts?.system_paid) },
  { label: '雇主实付', value: moneyText(amounts?.employer_paid) },
  { label: '出勤时间', value: amounts ? `${countText(amounts.attendance_hours)} 小时` : '—' },
]
