import type {
  BusinessReport,
  BusinessWindow,
  MarketCensus,
  MarketPriceRow,
  RestaurantReportRow,
} from '@/app/api/admin-records'

export const aPriceRow = (history: (number | null)[], changes: Partial<MarketPriceRow> = {}): MarketPriceRow => ({
  key: changes.template_name ?? 'egg',
  kind: 'stocked',
  template_name: '鸡蛋',
  rarity: null,
  quality: null,
  unit_price: history.at(-1) ?? null,
  base_price: 2,
  price_state: 'floating',
  supply_level: 'normal',
  supply_days: null,
  at_minimum_price: false,
  price_history: history,
  supply_level_history: history.map(() => null),
  supermarket_history: null,
  holdings_history: null,
  ...changes,
})

export const aMarket = (...prices: MarketPriceRow[]): MarketCensus => ({
  day_number: 9,
  sealed: false,
  days: (prices[0]?.price_history ?? []).map((_, index, all) => 10 - all.length + index),
  prices,
  supermarket_totals: null,
})

const NOTHING_ELSE = { tailor_studio: 0, barbershop: 0, workshop: 0, grocery: 0, bar: 0, furniture_workshop: 0 }
const UNATTRIBUTED = { refunds: null, rent: null, payroll: null, purchases: null, equipment: null }

type Takings = [restaurant: number, gym: number] | null

/**
 * Makes a report from the receipts of each day. The first half of the days is the previous period, the second half is
 * the current one. Null means that a day has no record.
 */
export function aBusinessReport(takings: Takings[], firstDay = 1): BusinessReport {
  const length = takings.length / 2
  function windowFrom(index: number): BusinessWindow {
    const covered = takings.slice(index, index + length).filter((day) => day !== null)
    const amounts = (['restaurant', 'gym'] as const).map((kind, column) => ({
      kind,
      receipts: covered.reduce((sum, day) => sum + day[column]!, 0),
      ...UNATTRIBUTED,
    }))
    const start_day = firstDay + index
    return { start_day, end_day: start_day + length - 1, covered_days: covered.length, expected_days: length, amounts }
  }
  return {
    world_id: 'w1',
    previous: windowFrom(0),
    current: windowFrom(length),
    daily: takings.map((day, index) => ({
      day_number: firstDay + index,
      receipts: day && { restaurant: day[0], gym: day[1], ...NOTHING_ELSE },
    })),
  }
}

export const aRestaurant = (changes: Partial<RestaurantReportRow> = {}): RestaurantReportRow => ({
  restaurant_instance_id: 'r1',
  restaurant_name: '小厨',
  owner_kind: 'player',
  owner_role_id: 'mei',
  owner_name: null,
  opened_day: 3,
  is_closed: false,
  closure_reason: '',
  is_open_now: true,
  is_resting_now: false,
  inventory_mode: 'realistic',
  minimum_days_cover: null,
  inventory_value: 0,
  stockout_menu_items: 0,
  pending_orders: 0,
  orders: 0,
  dine_in_orders: 0,
  delivery_orders: 0,
  revenue: 0,
  refunds: 0,
  net_revenue: 0,
  reference_cogs: 0,
  procurement_cash: 0,
  wages_paid: 0,
  wages_owed: 0,
  rent_paid: 0,
  operating_profit: 10,
  cashflow: 10,
  operating_margin: null,
  employees: [],
  menu: [],
  inventory_items: [],
  ...changes,
})
