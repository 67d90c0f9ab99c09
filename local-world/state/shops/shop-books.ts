/** Adds up a shop's income and costs. They are stored as payments of the shop's owner, with the shop as `party`. */
import type { BusinessKind, BusinessTotals, LossStatus } from '@/app/api/business-records'
import { DAYS_OF_LOSS_ALLOWED, SHOPS } from '../../catalogue/businesses/shops'
import type { Resident, World } from '../../memory'
import { linesOf, onDay, sumOf } from '../money/ledger-lines'
import { shopParty } from '../money/payment-labels'
import type { MoneyLine, Shop } from '../records'

/** Sums up `lines`, which must all belong to one shop. */
export function takingsOf(kind: BusinessKind, lines: MoneyLine[]) {
  // Costs are negative in the ledger, so the plain sum of all lines is the profit. The number of
  // customers is derived from the revenue, so a new `ticket` price also changes the count for days
  // already booked.
  const revenue = sumOf(lines, 'business_sales')
  return {
    revenue,
    supplies: Math.abs(sumOf(lines, 'business_stock')),
    wages: Math.abs(sumOf(lines, 'business_wages_paid')),
    rent: Math.abs(sumOf(lines, 'shop_rent')),
    profit: sumOf(lines),
    served: revenue / SHOPS[kind].ticket,
  }
}

/**
 * Returns null for a day without any payments, and `shopBooks` then leaves that day out.
 */
export function shopDay(world: World, me: Resident, { kind }: Shop, day: number) {
  const lines = onDay(linesOf(world, me), day).filter(({ party }) => party === shopParty(kind))
  return lines.length ? { day, ...takingsOf(kind, lines) } : null
}

export function shopBooks(world: World, me: Resident, shop: Shop) {
  const days = [6, 5, 4, 3, 2, 1, 0].flatMap((ago) => shopDay(world, me, shop, shop.bookedDay - ago) ?? [])
  const total = (key: keyof (typeof days)[number]) => days.reduce((sum, day) => sum + day[key], 0)
  const totals_7d: BusinessTotals = {
    revenue: total('revenue'),
    refund_amount: 0,
    supply_cost: total('supplies'),
    payroll_paid: total('wages'),
    rent_paid: total('rent'),
    equipment_spend: 0,
    net_profit: total('profit'),
  }
  // Counts the days of loss at the end of the list. Profits of 5, -1 and -2 give 3 - 1 - 0 = 2. A
  // day with a profit of zero ends the run, and an empty list gives 0.
  const losses = days.length - 1 - days.findLastIndex(({ profit }) => profit >= 0)
  // The stricter limit is tested first, because such a run also passes the test for a warning.
  const loss_status: LossStatus = losses >= DAYS_OF_LOSS_ALLOWED - 2 ? 'imminent' : losses >= 2 ? 'warning' : 'normal'
  return { days, totals_7d, consecutive_loss_days: losses, loss_status }
}
