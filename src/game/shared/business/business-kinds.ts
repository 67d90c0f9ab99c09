/** What differs between the eight kinds of business, such as their key figure. Their detail views are in `kinds`. */
import type { BusinessKind, BusinessOf, DayCounters } from '@/app/api/business-records'
import { capitalized } from '@/app/format/capitalized'
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/money'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import { type Fact, fact } from '../rows/rows'
import { groceryStockCount } from './kinds/grocery'
import { isLosing } from './loss-warning'

/**
 * Counts the current day as well: on day 10, days 4 to 10 are in the window.
 */
const WINDOW_DAYS = 7

/**
 * The type parameter ties each rule to the counters and the detail of its own kind, so a rule
 * can't read a field that belongs to another kind of business.
 */
interface KindRules<Kind extends BusinessKind> {
  hasWageSupport: boolean
  metric: [labelKey: string, valueKey: string] // a figure that only this kind has, beside profit, revenue and rent
  /**
   * `inWindow` adds up the picked counter over the recent days. Kinds whose detail already holds
   * the figure ignore it and read the detail instead.
   */
  count(business: BusinessOf<Kind>, inWindow: (pick: (day: DayCounters[Kind]) => number) => number): number
  /**
   * `revenue` arrives already formatted as money; a kind may leave it out of its text.
   */
  dayMeta(day: DayCounters[Kind], revenue: string): string
  summary(detail: BusinessOf<Kind>['detail']): string
  /**
   * A kind without this rule is always shown as open.
   */
  isResting?(detail: BusinessOf<Kind>['detail']): boolean
}

/**
 * The mapped type demands an entry for each kind, so a newly added kind doesn't compile until its
 * rules are written here.
 */
const KINDS: { [Kind in BusinessKind]: KindRules<Kind> } = {
  restaurant: {
    hasWageSupport: true,
    metric: ['phone.restaurant.ledger_orders', 'phone.restaurant.orders_n'],
    // Read from the ready-made weekly totals, so neither the daily summaries nor the current day
    // affect this figure.
    count: ({ detail }) => detail.totals_7d.orders_served,
    // The count is passed twice: once to fill the text, and once as the last argument, which
    // selects the singular or plural wording, as in "1 order".
    dayMeta: ({ orders_served: orders }, revenue) =>
      translate('phone.restaurant.day_meta', { revenue, orders }, orders),
    summary: ({ menu, employees }) =>
      translate('assets.business.meta_restaurant', { menu: menu.length, staff: employees.length }),
    isResting: ({ resting }) => resting,
  },
  gym: {
    hasWageSupport: false,
    metric: ['phone.gym.members', 'phone.gym.people_n'],
    // The present number of members, not a sum over the window.
    count: ({ detail }) => detail.member_count,
    dayMeta: ({ entries_count: entries, memberships_sold: cards, lessons_taught: lessons }) =>
      translate('phone.gym.day_meta', { entries, cards, lessons }),
    summary: ({ member_count: members, coaches }) =>
      translate('assets.business.meta_gym', { members, coaches: coaches.length }),
  },
  tailor_studio: {
    hasWageSupport: false,
    metric: ['phone.tailor_studio.garments', 'phone.tailor_studio.garments_n'],
    // Has no total to read in the detail, so it is summed from the daily summaries.
    count: (_, inWindow) => inWindow((day) => day.garments_made),
    // The money passed in is the day's revenue; this kind merely presents it as fees.
    dayMeta: ({ garments_made: garments }, fees) => translate('phone.tailor_studio.day_meta', { fees, garments }),
    summary: ({ workstations_in_use: in_use, workstation_count: total }) =>
      translate('assets.business.meta_tailor_studio', { in_use, total }),
  },
  barbershop: {
    hasWageSupport: true,
    metric: ['phone.barbershop.visits', 'phone.barbershop.visits_n'],
    count: (_, inWindow) => inWindow((day) => day.haircuts),
    dayMeta: ({ haircuts: n }, revenue) => translate('phone.barbershop.day_meta', { n, revenue }),
    summary: ({ waiting_count: n }) => translate('phone.barbershop.queue', { n }),
  },
  furniture_workshop: {
    hasWageSupport: true,
    metric: ['phone.furniture.pieces', 'phone.furniture.pieces_n'],
    count: (_, inWindow) => inWindow((day) => day.pieces_made),
    dayMeta: ({ pieces_made: n }, revenue) => translate('phone.furniture.day_meta', { n, revenue }),
    summary: ({ free_bench_count: free, bench_count: total, pending_order_count: pending }) =>
      translate('phone.furniture.summary', { free, total, pending }),
  },
  workshop: {
    hasWageSupport: false,
    metric: ['phone.workshop.batches', 'phone.workshop.batches_n'],
    count: (_, inWindow) => inWindow((day) => day.batches_done),
    dayMeta: ({ batches_done: batches }, fees) => translate('phone.workshop.day_meta', { fees, batches }, batches),
    summary: ({ workstations_in_use: in_use, workstation_count: total }) =>
      translate('assets.business.meta_workshop', { in_use, total }),
  },
  grocery: {
    hasWageSupport: false,
    metric: ['phone.grocery.sold', 'phone.grocery.items_n'],
    count: (_, inWindow) => inWindow((day) => day.items_sold),
    dayMeta: ({ items_sold: sold, items_bought: bought }, revenue) =>
      translate('phone.grocery.day_meta', { sold, bought, revenue }),
    // Kinds are the entries in stock, items come from `groceryStockCount`. The wording follows the
    // number of kinds, hence "1 product" beside "7 items".
    summary: (detail) =>
      translate(
        'assets.business.meta_grocery',
        { kinds: detail.stock.length, items: groceryStockCount(detail) },
        detail.stock.length,
      ),
  },
  bar: {
    hasWageSupport: true,
    metric: ['phone.bar.drinks_served', 'phone.bar.glasses_n'],
    count: ({ detail }) => detail.totals_7d.drinks_served,
    dayMeta: ({ drinks_served: glasses }, revenue) => translate('phone.bar.day_meta', { revenue, glasses }, glasses),
    // Counts only the drinks that are on the menu, and that same number selects the wording.
    summary({ drinks, employees }) {
      const listed = drinks.filter((drink) => drink.listed).length
      return translate('assets.business.meta_bar', { listed, staff: employees.length }, listed)
    },
  },
}

/**
 * All lookups go through here, so an unknown kind fails with its name in the message instead of as
 * a missing property later. `Object.hasOwn` also rejects inherited names such as `toString`, which
 * a plain lookup would find.
 */
export function rulesOf<Kind extends BusinessKind>(kind: Kind): KindRules<Kind> {
  if (!Object.hasOwn(KINDS, kind)) throw new Error(`Unknown business kind: ${kind}`)
  return KINDS[kind]
}

export const businessKindLabel = (kind: BusinessKind): string => enumLabel('BusinessKind', kind)

export const businessKindTitle = (kind: BusinessKind): string => capitalized(businessKindLabel(kind))

/**
 * Gives `count` a function that sums one counter over the window. On day 10, garments of 2 on day
 * 4, 100 on day 3 and 1 on day 10 give 3, since day 3 is just outside. A business with no days in
 * the window gets 0.
 */
export function businessKindMetric<Kind extends BusinessKind>(business: BusinessOf<Kind>, currentDay: number): Fact {
  const { metric, count } = rulesOf(business.kind)
  const days = business.daily_summaries.filter(({ day_number }) => day_number > currentDay - WINDOW_DAYS)
  const n = count(business, (pick) => days.reduce((sum, { detail }) => sum + pick(detail), 0))
  return fact(metric[0], translate(metric[1], { n }))
}

/**
 * Formats the revenue once for all kinds, so that their `dayMeta` rules only place it in a text.
 */
export const businessDayMeta = <Kind extends BusinessKind>(
  kind: Kind,
  { detail, revenue }: BusinessOf<Kind>['daily_summaries'][number],
): string => rulesOf(kind).dayMeta(detail, formatMoney(revenue))

/**
 * Joins kind, status, summary and, while the business is losing money, the number of loss days.
 * When `isLosing` is false, that last part is left out of the line rather than shown empty.
 */
export function businessSummaryLine<Kind extends BusinessKind>(business: BusinessOf<Kind>): string {
  const { kind, detail, consecutive_loss_days: n } = business
  const { summary, isResting } = rulesOf(kind)
  return dotted(
    businessKindTitle(kind),
    isResting?.(detail) ? translate('assets.business.status_resting') : translate('assets.business.status_open'),
    summary(detail),
    isLosing(business) && translate('assets.business.loss_days', { n }),
  )
}
