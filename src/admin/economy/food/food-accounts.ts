/*
 * Turns a food report into display rows: summary tiles, the facts of one day, ledger lines for the
 * whole industry or one restaurant, and two one-line texts. Nothing is fetched or stored; each
 * function maps its argument to labels, formatted values and, where one is given, a tone, note or
 * daily series. The ledgers are assembled from a few small row builders, so a change to one of
 * those reaches the industry and the restaurant ledger alike.
 */
import { clockOfIso, formatBeijingTime } from '@/admin/admin-format'
import type { FoodReport, FoodTotals, RestaurantReportRow } from '@/app/api/admin-records'
import { formatMoney } from '@/app/format/money'
import { costText, lossTone, owedTone, signedMoney } from '../report/numbers'
import { countText, servingsTone } from './food-figures'
import { restaurantTotals } from './restaurant-signals'

type FoodDay = FoodReport['daily'][number]
/**
 * The cashflow row reads only fields that both shapes carry, so industry totals and a single
 * restaurant can share it.
 */
type Books = FoodTotals | RestaurantReportRow

export function foodTiles({ totals, daily, restaurants }: FoodReport) {
  // The stock tile is summed from the restaurant rows, while the other tiles read the report's
  // totals.
  const { stockouts, resting, pending } = restaurantTotals(restaurants)
  return [
    {
      label: '餐饮份数',
      value: countText(totals.servings),
      sub: `${countText(totals.transactions)} 次做饭、下单或领餐`,
      series: daily.map((day) => day.servings),
    },
    {
      label: '人均每日份数',
      value: totals.servings_per_role_day.toFixed(2),
      sub: `${countText(totals.role_days)} 个角色日`,
      tone: servingsTone(totals.servings_per_role_day),
      series: daily.map((day) => day.servings_per_role_day),
    },
    {
      label: '角色净支出',
      value: formatMoney(totals.role_net_spend),
      sub: '菜品与配送费减退款赔付',
      series: daily.map((day) => day.role_net_spend),
    },
    {
      label: '餐厅经营利润',
      value: signedMoney(totals.operating_profit),
      sub: `${totals.profitable_restaurants} 家盈利 / ${totals.losing_restaurants} 家亏损`,
      tone: lossTone(totals.operating_profit),
      series: daily.map((day) => day.restaurant_operating_profit),
    },
    { label: '系统净注入', value: signedMoney(totals.system_net_injection), sub: '补贴、工资与赔付减事故罚款' },
    {
      label: '库存预警',
      value: stockouts,
      unit: '项缺料',
      sub: `${resting} 家当前歇业 · ${pending} 单待处理`,
      tone: stockouts > 0 ? ('warn' as const) : undefined,
    },
  ]
}

/**
 * The body calls signedLine, a const declared further down. That works because it runs only when
 * called, after the module has loaded; a plain array here would fail on load.
 */
export const dayFacts = (day: FoodDay) => [
  { label: '餐饮份数', value: countText(day.servings) },
  { label: '人均份数', value: day.servings_per_role_day.toFixed(2), tone: servingsTone(day.servings_per_role_day) },
  { label: '角色净支出', value: signedMoney(day.role_net_spend) },
  { label: '系统注入', value: signedMoney(day.system_subsidy) },
  signedLine('行业利润', day.restaurant_operating_profit),
]

/**
 * One amount feeds both the text and the tone, so the two can't disagree about the sign.
 */
export const signedLine = (label: string, amount: number) => ({
  label,
  value: signedMoney(amount),
  tone: lossTone(amount),
})

const cost = (label: string, amount: number) => ({ label, value: costText(amount) })
/**
 * Extends the cost row with a tone, so unpaid wages can stand out among otherwise plain costs.
 */
const owed = (label: string, amount: number) => ({ ...cost(label, amount), tone: owedTone(amount) })

/**
 * A procurement_cash of 0 is falsy and selects the second note, so no zero payment is mentioned.
 */
const cashflow = (books: Books) => ({
  ...signedLine('同期现金流', books.cashflow),
  note: books.procurement_cash ? `含撤岗前采购付款 ${formatMoney(books.procurement_cash)}` : '老板自己买菜不经过餐厅',
})

export const spendingLines = (totals: FoodTotals) => [
  { label: '角色支付', note: '菜品与配送费', value: formatMoney(totals.role_gross_spend) },
  cost('退款与赔付', totals.role_refunds_and_compensation),
]

/**
 * Cashflow comes after the row marked as total because it is a separate measure, not a further
 * item in the profit sum.
 */
export const industryLines = (totals: FoodTotals) => [
  { label: '餐厅净收入', note: '含菜品补贴', value: signedMoney(totals.restaurant_net_revenue) },
  cost('参考耗材', totals.reference_cogs),
  cost('雇主工资实付', totals.wages_paid),
  owed('欠付工资', totals.wages_owed),
  cost('租金', totals.rent_paid),
  { ...signedLine('经营利润', totals.operating_profit), note: '欠薪也计入成本', total: true },
  cashflow(totals),
]

/**
 * Keeps the row order of industryLines, so one restaurant can be compared with the industry line
 * by line.
 */
export const restaurantLines = (restaurant: RestaurantReportRow) => [
  { label: '营业收入', value: formatMoney(restaurant.revenue) },
  cost('退款', restaurant.refunds),
  cost('参考耗材成本', restaurant.reference_cogs),
  cost('雇主工资实付', restaurant.wages_paid),
  owed('欠付工资发生', restaurant.wages_owed),
  cost('租金', restaurant.rent_paid),
  { ...signedLine('经营利润', restaurant.operating_profit), total: true },
  cashflow(restaurant),
]

export const subsidiesText = (totals: FoodTotals): string =>
  [
    `系统补贴：菜品补贴 ${signedMoney(totals.dish_subsidy)}`,
    `配送差额 ${signedMoney(totals.courier_subsidy)}`,
    `系统承担工资 ${signedMoney(totals.system_restaurant_wages)}`,
    `配送赔付 ${signedMoney(totals.delivery_compensation)}`,
  ].join(' · ')

export function freshnessText({ current_game_day, game_datetime, latest_snapshot_at }: FoodReport): string {
  // If the clock text is empty, trim removes the space left after the day.
  const gameTime = `第 ${current_game_day} 日 ${clockOfIso(game_datetime)}`.trim()
  return `游戏时间 ${gameTime} · 现实 ${latest_snapshot_at ? `${formatBeijingTime(latest_snapshot_at)} 更新` : '尚未写入'}`
}
