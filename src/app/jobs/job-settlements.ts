/** Settlements: what a resident did and earned on each day of work. */
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { uncovered } from '../labels/display-gaps'
import { type RoleJob } from './job-presentation'
import { postingMode } from './work-modes'

/**
 * Pass these through number() before doing sums: '30' + 50 would join into the text '3050', and a
 * missing amount has to count as 0.
 */
type Amount = number | string | null | undefined // the backend may write numbers as texts

/**
 * One shape serves all kinds, so most fields are optional. The kind decides which of them are
 * read: a courier day uses completed_orders, a staff day worked_hours and window_hours.
 */
export interface WorkSettlement {
  kind: 'performance' | 'police' | 'trader' | 'courier' | 'renovation' | 'staff'
  day_number: number
  posting_id: string
  staff_posting_id?: string | null
  job_title?: string | { zh: string; en: string } | null
  income: Amount
  units?: Amount
  full_units?: Amount
  performance_ratio?: Amount // 0 to 1
  arrest_count?: Amount
  wrongful_arrest_count?: Amount
  profit_share_pay?: Amount
  base_pay?: Amount
  net_value?: Amount
  completed_orders?: Amount
  worked_hours?: Amount
  window_hours?: Amount
  piece_count?: Amount
  wage_paid?: boolean
  handovers?: Amount
}

interface SettlementRail {
  label: string
  value: number // whole percent
  tone: 'performance'
}

export interface PresentedSettlement extends WorkSettlement {
  headline: string
  detail: string
  rails: SettlementRail[]
  incomeText: string
}

/**
 * With no settlements in the window the totals are 0, but both averages are null, so that "nothing
 * known" differs from "0 percent".
 */
export interface SettlementSummary {
  recent: PresentedSettlement[] // newest day first
  days: number
  income: number
  orders: number
  staffPieces: number
  renovationHours: number
  profitShare: number
  averageCompletion: number | null
  averagePerformance: number | null
}

/**
 * The current day counts as one of them: on day 10 the window is days 7 to 10.
 */
export const settlementWindowDays = 4

const sum = <Item>(items: Item[], valueOf: (item: Item) => number): number =>
  items.reduce((total, item) => total + valueOf(item), 0)

/**
 * Nulls are left out of the count as well as the sum: [0.75, null] gives 0.75, not 0.375.
 */
const mean = (values: (number | null)[]): number | null => {
  const known = values.filter((value) => value !== null)
  return known.length ? sum(known, Number) / known.length : null
}

/**
 * Null and undefined become 0. A text that is not a number becomes NaN, and so does each total it
 * enters.
 */
const number = (amount: Amount) => Number(amount ?? 0)
/**
 * Limits the ratio before scaling, so 1.2 gives 100, a missing ratio gives 0 and '0.5' gives 50.
 */
const percent = (ratio: Amount) => Math.round(Math.min(1, Math.max(0, number(ratio))) * 100)

/**
 * Keeps one decimal at most and no trailing zero: 7.25 becomes '7.3' and 8 stays '8'.
 */
export const formatUnits = (units: Amount): string => String(Math.round(number(units) * 10) / 10)
export const percentText = (ratio: Amount): string => `${percent(ratio)}%`
export const moneyText = (amount: Amount): string => formatMoney(amount)
export const compactMoneyText = (amount: Amount): string => formatMoney(amount, { compact: true })

/** The state and the pay of today's work, as texts, for a job with one task a day. */
export function dailyWorkState(settlement: WorkSettlement | null): { state: string; paymentText: string } {
  const show = (state: string, payment = 'dossier.job.daily_income') => ({
    state: translate(state),
    paymentText: translate(payment, { amount: formatMoney(settlement?.income ?? 0) }),
  })
  if (!settlement) return show('dossier.job.daily_state_pending')
  // Comparing as text matches both 0 and '0' but not a missing count. number() would turn a
  // missing count into 0 and show the day as failed.
  if (String(settlement.piece_count) === '0') return show('dossier.job.daily_state_failed')
  // A missing wage_paid counts as unpaid.
  return settlement.wage_paid
    ? show('dossier.job.daily_state_done')
    : show('dossier.job.daily_state_done_owed', 'dossier.job.daily_received')
}

/**
 * The posting id settles the match for ordinary jobs. Staff jobs in different shops can share a
 * posting id, so those also compare staff_posting_id.
 */
export function settlementMatchesJob(settlement: WorkSettlement, job: RoleJob): boolean {
  if (settlement.posting_id !== job.posting_id) return false
  if (postingMode(job.posting_id) !== 'staff') return true
  // Both ids are required, because two missing ones would compare as equal. The posting id is
  // checked first, so settlements of other jobs never get here.
  if (!job.staff_posting_id) throw new Error(`角色店岗位缺少实例 ID: ${job.posting_id}`)
  if (!settlement.staff_posting_id) throw new Error(`角色店结算缺少实例 ID: ${settlement.day_number}`)
  return settlement.staff_posting_id === job.staff_posting_id
}

/** How much of a full day's work was done; null if there is nothing to compare with. */
function settlementCompletion(settlement: WorkSettlement): number | null {
  // For police the performance ratio itself is the completion, and a missing one counts as 0, not
  // null.
  if (settlement.kind === 'police') return number(settlement.performance_ratio)
  const isStaff = settlement.kind === 'staff'
  const full = number(isStaff ? settlement.window_hours : settlement.full_units)
  // Null for a full amount of 0 avoids dividing by zero and keeps the day out of the average. The
  // ratio can exceed 1 here; percent() limits it when a rail is drawn.
  return full > 0 ? number(isStaff ? settlement.worked_hours : settlement.units) / full : null
}

type Presentation = [headline: string, detail: string, rails?: SettlementRail[]]

/**
 * The Record type makes a new kind fail to compile until it has a presenter. The entries use rail
 * and workedUnits, declared further down, which works because they run only after the module has
 * loaded.
 */
const PRESENTERS: Record<WorkSettlement['kind'], (day: WorkSettlement) => Presentation> = {
  performance: (day) => [
    translate('dossier.job.settle_perf_headline', { ...workedUnits(day), perf: percentText(day.performance_ratio) }),
    translate('dossier.job.settle_perf_detail'),
    rail('dossier.job.rail_perf', day.performance_ratio),
  ],
  police: (day) => [
    translate('dossier.job.settle_police_headline', {
      n: number(day.arrest_count),
      perf: percentText(day.performance_ratio),
    }),
    number(day.wrongful_arrest_count)
      ? translate('dossier.job.settle_police_wrongful', { n: number(day.wrongful_arrest_count) })
      : translate('dossier.job.settle_police_detail'),
    rail('dossier.job.rail_perf', day.performance_ratio),
  ],
  trader: (day) => [
    translate('dossier.job.settle_trader_headline', {
      ...workedUnits(day),
      share: moneyText(number(day.profit_share_pay)),
    }),
    translate('dossier.job.settle_trader_detail', {
      base: moneyText(number(day.base_pay)),
      net: compactMoneyText(number(day.net_value)),
    }),
    rail('dossier.job.rail_units', settlementCompletion(day)),
  ],
  courier: (day) => {
    const orders = number(day.completed_orders)
    // A day without orders shows an average of 0 instead of dividing by zero; 30 earned on 4
    // orders gives 7.5.
    const average = orders ? number(day.income) / orders : 0
    return [
      translate('dossier.job.settle_courier_headline', { n: orders }),
      translate('dossier.job.settle_courier_detail', { avg: moneyText(average) }),
    ]
  },
  // Returns no rails; presentSettlement fills in an empty list.
  renovation: (day) => [
    translate('dossier.job.settle_renovation_headline', { hours: formatUnits(day.worked_hours) }),
    number(day.handovers)
      ? translate('dossier.job.settle_renovation_handover', { n: number(day.handovers) })
      : translate('dossier.job.settle_renovation_detail'),
  ],
  staff: (day) => [
    translate('dossier.job.settle_staff_headline', {
      hours: formatUnits(day.worked_hours),
      window: formatUnits(day.window_hours),
      n: number(day.piece_count),
    }),
    translate(day.wage_paid ? 'dossier.job.wage_paid' : 'dossier.job.wage_owed'),
    rail('dossier.job.rail_units', settlementCompletion(day)),
  ],
}

/**
 * Returns a list because it fills the third place of a Presentation. A null ratio draws as 0
 * percent.
 */
const rail = (label: string, ratio: Amount): SettlementRail[] => [
  { label: translate(label), value: percent(ratio), tone: 'performance' },
]

const workedUnits = ({ units, full_units }: WorkSettlement) => ({
  units: formatUnits(units),
  full: formatUnits(full_units),
})

function presentSettlement(settlement: WorkSettlement): PresentedSettlement {
  // The types promise a presenter for each kind, but the value arrives at run time, so an unknown
  // kind goes to uncovered().
  const present = PRESENTERS[settlement.kind] ?? uncovered('工作结算类型', settlement.kind)
  const [headline, detail, rails = []] = present(settlement)
  return { ...settlement, headline, detail, rails, incomeText: `+${moneyText(settlement.income)}` }
}

export function summarizeSettlements(settlements: WorkSettlement[], currentDay: number): SettlementSummary {
  // With NaN or undefined both comparisons below would be false, and the summary would be empty
  // without any error.
  if (!Number.isInteger(currentDay)) throw new Error('工作结算汇总必须提供当前游戏日')
  // filter() makes a new array, so sorting in place leaves the caller's list alone. Later days are
  // dropped too, and settlements of the same day keep their given order.
  const recent = settlements
    .filter(({ day_number }) => day_number > currentDay - settlementWindowDays && day_number <= currentDay)
    .sort((one, other) => other.day_number - one.day_number)
  // Some fields are shared between kinds: staff and renovation days both have worked_hours.
  // Passing a kind keeps the others out of the total; without one, all settlements count.
  const total = (
    field: 'income' | 'completed_orders' | 'piece_count' | 'worked_hours' | 'profit_share_pay',
    kind?: string,
  ) => sum(recent, (settlement) => (!kind || settlement.kind === kind ? number(settlement[field]) : 0))
  // Two settlements on one day count as one day. A missing performance_ratio stays null here, so
  // it does not pull the average down as a 0 would.
  return {
    recent: recent.map(presentSettlement),
    days: new Set(recent.map(({ day_number }) => day_number)).size,
    income: total('income'),
    orders: total('completed_orders', 'courier'),
    staffPieces: total('piece_count', 'staff'),
    renovationHours: total('worked_hours', 'renovation'),
    profitShare: total('profit_share_pay', 'trader'),
    averageCompletion: mean(recent.map(settlementCompletion)),
    averagePerformance: mean(
      recent.map(({ performance_ratio }) => (performance_ratio == null ? null : Number(performance_ratio))),
    ),
  }
}
