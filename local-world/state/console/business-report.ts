/** The takings of each kind of business, including the city's own shops, and the costs of the residents' shops. */
import type { BusinessKindAmount, BusinessReport, BusinessReportDay, BusinessWindow } from '@/app/api/admin-records'
import type { BusinessKind } from '@/app/api/business-records'
import { SHOPS } from '../../catalogue/businesses/shops'
import { BAR, BARBER, GYM, RESTAURANT, TAILOR, WORKSHOP } from '../../catalogue/places/places'
import { dayOf } from '../../ground/game-time'
import type { World } from '../../memory'
import { onDay } from '../money/ledger-lines'
import { shopParty } from '../money/payment-labels'
import type { MoneyLine } from '../records'
import { sellerOf } from './meals'
import { daysFrom, during, volumeOf } from './sums'

/**
 * `Object.hasOwn` keeps inherited names such as `toString` from passing as a kind. The filter
 * below uses this guard to give the keys of `SHOPS` their narrower type.
 */
const isKind = (kind: string): kind is BusinessKind => Object.hasOwn(SHOPS, kind)
export const BUSINESS_KINDS = Object.keys(SHOPS).filter(isKind)

const CITY_SHOPS: Partial<Record<BusinessKind, string>> = {
  restaurant: RESTAURANT,
  bar: BAR,
  gym: GYM,
  barbershop: BARBER,
  tailor_studio: TAILOR,
  workshop: WORKSHOP,
}

/**
 * Payments are negative lines, so income is left out. Each line that remains counts as one order
 * in `dayOfBusiness`.
 */
const atCityShop = (lines: MoneyLine[], kind: BusinessKind) =>
  lines.filter((line) => line.amount < 0 && sellerOf(line) === CITY_SHOPS[kind])

/**
 * The party depends on the kind alone, so the lines of all residents' shops of that kind are added
 * together.
 */
const booked = (lines: MoneyLine[], kind: BusinessKind, what: MoneyLine['kind']) =>
  volumeOf(lines.filter((line) => line.party === shopParty(kind) && line.kind === what))

/**
 * Joins two sources: the sales booked for residents' shops, and what was paid at the city's own
 * shop.
 */
const receiptsOf = (lines: MoneyLine[], kind: BusinessKind) =>
  booked(lines, kind, 'business_sales') + volumeOf(atCityShop(lines, kind))

const amountOf = (lines: MoneyLine[], kind: BusinessKind): BusinessKindAmount => ({
  kind,
  receipts: receiptsOf(lines, kind),
  refunds: booked(lines, kind, 'business_refund'),
  rent: booked(lines, kind, 'shop_rent'),
  payroll: booked(lines, kind, 'business_wages_paid'),
  purchases: booked(lines, kind, 'business_stock'),
  equipment: booked(lines, kind, 'equipment_purchase'),
})

/**
 * For residents' shops the orders are estimated from the day's sales and the usual ticket: sales
 * of 300 at a ticket of 30 count as 10 orders. The city's shops need no estimate, because each
 * payment is a line of its own.
 */
function dayOfBusiness(day_number: number, lines: MoneyLine[]): BusinessReportDay {
  const orders = BUSINESS_KINDS.map((kind) => {
    const paid = atCityShop(lines, kind)
    const served = Math.round(booked(lines, kind, 'business_sales') / SHOPS[kind].ticket)
    return [kind, { orders: served + paid.length, system_orders: paid.length, system_revenue: volumeOf(paid) }]
  })
  const of = (kind: BusinessKind) => receiptsOf(lines, kind)
  const receipts = {
    restaurant: of('restaurant'),
    gym: of('gym'),
    tailor_studio: of('tailor_studio'),
    barbershop: of('barbershop'),
    workshop: of('workshop'),
    grocery: of('grocery'),
    bar: of('bar'),
    furniture_workshop: of('furniture_workshop'),
  }
  return { day_number, receipts, business_orders: Object.fromEntries(orders) }
}

/** Reports on whole days only, so the last one is yesterday. */
export function businessReport({ id, time, ledger }: World, days: number): BusinessReport {
  const last = dayOf(time) - 1
  // Both ends are included: 7 days ending on day 20 start on day 14. If the ledger begins on day
  // 17, `covered_days` is 4 while `expected_days` stays 7, which tells the reader that the sums
  // are partial.
  function windowTo(end_day: number): BusinessWindow {
    const start_day = end_day - days + 1
    const lines = during(ledger.money, start_day, end_day)
    const covered_days = daysFrom(Math.max(start_day, ledger.firstDay), end_day).length
    const amounts = BUSINESS_KINDS.map((kind) => amountOf(lines, kind))
    return { start_day, end_day, covered_days, expected_days: days, amounts }
  }
  // The two windows adjoin without overlapping, and `daily` spans both. With 7 days and yesterday
  // being day 20, they are days 14 to 20 and 7 to 13. Days before the ledger began get null
  // receipts, so they can't be mistaken for days without sales.
  return {
    world_id: id,
    current: windowTo(last),
    previous: windowTo(last - days),
    daily: daysFrom(last - 2 * days + 1, last).map((day) =>
      day < ledger.firstDay ? { day_number: day, receipts: null } : dayOfBusiness(day, onDay(ledger.money, day)),
    ),
  }
}
