/** The amounts of money that are shown for every kind of business, such as its profit and its rent. */
import type { Business, BusinessKind, BusinessOf } from '@/app/api/business-records'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { type Fact, fact, type Row } from '../rows/rows'
import { businessDayMeta } from './business-kinds'
import { profitTone } from './profit-tone'

/**
 * Keyed by the tones that `profitTone` returns, so one tone picks both the status of the tile and
 * its wording.
 */
const OUTCOMES = { good: 'phone.business.profit', danger: 'phone.business.loss', default: 'phone.business.breakeven' }

/**
 * Leaves the verdict to `profitTone` rather than testing the sign here, so that the tile, the
 * ledger and the daily rows agree on what counts as a loss.
 */
export function netProfitTile({ totals_7d: { net_profit } }: Business) {
  const status = profitTone(net_profit)
  return { ...fact('phone.business.net_profit', formatMoney(net_profit)), status, sub: translate(OUTCOMES[status]) }
}

/**
 * Support ends at the start of `support_until_day`: with 8, day 7 still reads as supported and day
 * 8 as ended.
 */
export const rentFacts = (business: Business, currentDay: number): Fact[] => [
  fact('phone.business.current_rent', formatMoney(business.daily_rent)),
  fact('phone.business.standard_rent', formatMoney(business.standard_daily_rent)),
  fact(
    'phone.business.startup_support',
    currentDay < business.support_until_day
      ? translate('phone.business.support_until', { day: business.support_until_day })
      : translate('phone.business.support_ended'),
  ),
]

/**
 * Costs are listed as the amounts spent, without a minus sign; their `warn` status marks them as
 * outgoings. The net line is red only for a loss, so breaking even counts as good here.
 */
export function businessLedgerLines({ totals_7d: totals }: Business) {
  const lines = [
    ['phone.business.ledger_revenue', totals.revenue, 'good'],
    ['phone.business.ledger_refund', totals.refund_amount, 'warn'],
    ['phone.business.ledger_supply', totals.supply_cost, 'warn'],
    ['phone.business.ledger_payroll', totals.payroll_paid, 'warn'],
    ['phone.business.ledger_rent', totals.rent_paid, 'warn'],
    ['phone.business.ledger_equipment', totals.equipment_spend, 'warn'],
    ['phone.business.ledger_net', totals.net_profit, profitTone(totals.net_profit) === 'danger' ? 'danger' : 'good'],
  ] as const
  // The floor of 1 prevents a division by zero when all amounts are zero. Absolute values let a
  // loss set the scale too: with revenue 200 and net -400, the bars are 50 and 100.
  const largest = Math.max(1, ...lines.map(([, amount]) => Math.abs(amount)))
  return lines.map(([key, amount, status]) => ({
    ...fact(key, formatMoney(amount)),
    strong: key === 'phone.business.ledger_net',
    bar: { value: Math.round((Math.abs(amount) / largest) * 100), status },
  }))
}

export const equipmentFacts = ({ equipment_investment, closure_refund }: Business): Fact[] => [
  fact('phone.business.equipment_invested', formatMoney(equipment_investment)),
  fact('phone.business.closure_refund', formatMoney(closure_refund)),
]

export function dailySummaryRows<Kind extends BusinessKind>({ kind, daily_summaries: days }: BusinessOf<Kind>): Row[] {
  // With no recorded days the spread adds nothing and this is 1; days without revenue don't divide
  // by zero either.
  const best = Math.max(1, ...days.map(({ revenue }) => revenue))
  const label = translate('phone.business.ledger_revenue')
  // Sorts a copy, newest day first, because `sort` would reorder the business's own array.
  return [...days]
    .sort((a, b) => b.day_number - a.day_number)
    .map((day) => {
      const sideTone = profitTone(day.net_profit)
      const lost = sideTone === 'danger'
      // The bar's length shows revenue, but its status follows the net profit, so a day with high
      // sales can still have a long red bar.
      return {
        key: day.day_number,
        title: translate('phone.business.day_n', { n: day.day_number }),
        lines: [businessDayMeta(kind, day)],
        bar: { value: Math.round((day.revenue / best) * 100), label, status: lost ? 'danger' : 'good' },
        side: formatMoney(day.net_profit),
        sideTone,
        tone: lost ? 'danger' : 'default',
      }
    })
}
