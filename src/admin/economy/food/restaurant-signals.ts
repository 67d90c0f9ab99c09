/** The rules by which restaurants, their stock and their staff are flagged. */
import type { Tone } from '@/admin/state/status-tables'
import type { RestaurantEmployee, RestaurantMenuItem, RestaurantReportRow } from '@/app/api/admin-records'
import { formatMoney } from '@/app/format/money'
import { largestFirst, signedMoney, sumOf } from '../report/numbers'
import { countText } from './food-figures'

type Restaurant = RestaurantReportRow

/**
 * A chip may have no tone, as the stock chips for unlimited or guaranteed supply do.
 */
interface Chip {
  label: string
  tone?: Tone
}

/**
 * Inclusive: 8 pending orders already call for attention, 7 don't.
 */
const MANY_PENDING = 8
/**
 * Cover at which the ingredient bar is full; longer cover doesn't extend it.
 */
const DAYS_OF_FULL_BAR = 5

export const restaurantOwnerKinds = {
  player: { short: '角色店', long: '角色经营' },
  npc: { short: '保底餐厅', long: '系统保底经营' },
}

export const inventoryModeLabels = { realistic: '真实库存', system_abundant: '系统保底库存', unlimited: '无限供应' }

/**
 * One sign is enough. is_closed isn't consulted, so a closed restaurant is flagged only if another
 * condition holds.
 */
export const restaurantNeedsAttention = (one: Restaurant): boolean =>
  one.operating_profit < 0 ||
  one.wages_owed > 0 ||
  one.stockout_menu_items > 0 ||
  one.is_resting_now ||
  one.pending_orders >= MANY_PENDING

/**
 * A profit of exactly 0 matches neither 盈利 nor 亏损, so those two groups needn't add up to 全部. The
 * as const keeps each value a literal, from which RestaurantFilter is derived.
 */
export const restaurantFilters = [
  { value: 'all', label: '全部', matches: () => true },
  { value: 'profit', label: '盈利', matches: (one: Restaurant) => one.operating_profit > 0 },
  { value: 'loss', label: '亏损', matches: (one: Restaurant) => one.operating_profit < 0 },
  { value: 'risk', label: '需关注', matches: restaurantNeedsAttention },
] as const

export type RestaurantFilter = (typeof restaurantFilters)[number]['value']

/**
 * The employees list can also hold people who have left, so its length would overcount.
 */
export const currentEmployees = ({ employees }: Restaurant) => employees.filter((one) => one.is_current_employee).length

/**
 * Negative when the reference cost exceeds the price.
 */
export const unitMargin = ({ price, unit_reference_cost }: RestaurantMenuItem) => price - unit_reference_cost

/**
 * The first match wins, so the order is the ranking: closed, wages owed, resting, missing stock,
 * and only then the opening hours. A resting restaurant with 2 items out of stock shows 当前歇业.
 */
export function restaurantStatusChip(one: Restaurant): Chip {
  if (one.is_closed) return { label: '已关店', tone: 'neutral' }
  if (one.wages_owed > 0) return { label: '存在欠薪', tone: 'danger' }
  if (one.is_resting_now) return { label: '当前歇业', tone: 'danger' }
  if (one.stockout_menu_items > 0) return { label: '菜单缺货', tone: 'warn' }
  return one.is_open_now ? { label: '营业中', tone: 'good' } : { label: '非营业时段', tone: 'neutral' }
}

/**
 * Ranks differently from the chip: a loss comes before missing stock, and closed or resting isn't
 * considered. With a profit of -3 and 2 items missing, the text is about the loss while the chip
 * says 菜单缺货.
 */
export function restaurantDiagnosis({ wages_owed, cashflow, operating_profit, stockout_menu_items }: Restaurant) {
  const profit = signedMoney(operating_profit)
  if (wages_owed > 0) return `窗口内欠薪 ${formatMoney(wages_owed)}，同时现金流为 ${signedMoney(cashflow)}。`
  if (operating_profit < 0) return `经营利润为 ${profit}，需要分别核对订单、耗材、工资和租金。`
  if (stockout_menu_items > 0) return `${stockout_menu_items} 个菜单项缺料，库存是当前最直接的限制。`
  return `窗口经营利润 ${profit}，当前没有明显的欠薪或缺货信号。`
}

/**
 * One decimal below 10 days, whole days from there on: 2.5 stays 2.5, 12.4 becomes 12.
 */
const daysFigure = (days: number) => `${days < 10 ? days.toFixed(1) : countText(days)} 天`
const coverTone = (days: number) => (days < 1 ? 'danger' : days < 3 ? 'warn' : 'good')

/**
 * The mode is checked first, so shortage counts matter only for realistic stock. There, a shortage
 * outranks the cover: 2 missing items show danger even with 9 days left.
 */
export function stockCoverChip({ inventory_mode, stockout_menu_items, minimum_days_cover: days }: Restaurant): Chip {
  if (inventory_mode === 'unlimited') return { label: '无限供应' }
  if (inventory_mode === 'system_abundant') return { label: '系统保底' }
  if (stockout_menu_items > 0) return { label: `${stockout_menu_items} 项缺货`, tone: 'danger' }
  // Null means no consumption to measure against, whereas 0 is a real figure and gives 最短 0.0 天 in
  // danger.
  return days == null ? { label: '暂无消耗' } : { label: `最短 ${daysFigure(days)}`, tone: coverTone(days) }
}

/**
 * The mode picks only the label; tone and percent follow from the days in every mode. Null days
 * give a muted tone and an empty bar.
 */
export function ingredientCover(mode: Restaurant['inventory_mode'], days: number | null) {
  const counted = days == null ? '暂无消耗' : daysFigure(days)
  return {
    label: { realistic: counted, system_abundant: '系统保底', unlimited: '无限' }[mode],
    tone: days == null ? 'muted' : coverTone(days),
    percent: Math.min(100, ((days ?? 0) * 100) / DAYS_OF_FULL_BAR),
  }
}

export function maximumServings({ stock, quantity_per_serving }: RestaurantMenuItem['ingredients'][number]): string {
  // Must come before the division, where null would count as 0 and unlimited stock would show no
  // servings.
  if (stock == null) return '无限'
  // Corrects rounding errors: 0.6 / 0.2 gives slightly less than 3.
  return quantity_per_serving ? countText(Math.floor(stock / quantity_per_serving + 1e-9)) : '—'
}

/**
 * Employment is checked first, so on_duty has no effect for someone who has left.
 */
export function employeeStatusChip({ is_current_employee, on_duty }: RestaurantEmployee): Chip {
  if (!is_current_employee) return { label: '已不在职', tone: 'neutral' }
  return on_duty ? { label: '当前在岗', tone: 'good' } : { label: '当前休息', tone: 'neutral' }
}

/**
 * Shared by the stock tile and foodWindowSignal, so both report the same number of missing items.
 */
export const restaurantTotals = (restaurants: RestaurantReportRow[]) => ({
  stockouts: sumOf(restaurants, (one) => one.stockout_menu_items),
  resting: restaurants.filter((one) => one.is_resting_now).length,
  pending: sumOf(restaurants, (one) => one.pending_orders),
  wagesOwed: sumOf(restaurants, (one) => one.wages_owed),
})

interface Signal {
  tone: 'danger' | 'warn' | 'default'
  title: string
  detail: string
}

/**
 * Reports just one finding, the most serious: wages owed anywhere, then the worst loss, then
 * missing stock. An empty list ends at the default message.
 */
export function foodWindowSignal(restaurants: RestaurantReportRow[]): Signal {
  const { wagesOwed, stockouts } = restaurantTotals(restaurants)
  // Negating the profit puts the biggest loss first: -1 and -9 rank as 1 and 9. With no
  // restaurants, worst is undefined, hence the check before its profit is read.
  const [worst] = largestFirst(restaurants, (one) => -one.operating_profit)
  if (wagesOwed > 0) {
    const detail = `累计欠薪 ${formatMoney(wagesOwed)}，建议先看员工明细和对应餐厅现金流。`
    return { tone: 'danger', title: '窗口内已经出现餐厅欠薪。', detail }
  }
  if (worst && worst.operating_profit < 0) {
    const detail = `${worst.restaurant_name}经营利润 ${signedMoney(worst.operating_profit)}，可继续核对订单、耗材、工资和租金。`
    return { tone: 'warn', title: '部分餐厅的经营利润为负。', detail }
  }
  if (stockouts > 0) {
    const detail = `共有 ${stockouts} 个菜单项缺料，可从单店库存查看瓶颈原料。`
    return { tone: 'warn', title: '真实库存餐厅出现菜单缺货。', detail }
  }
  const detail = '可以继续观察价格、订单量与参考耗材成本是否同步变化。'
  return { tone: 'default', title: '当前窗口没有明显的经营异常。', detail }
}
