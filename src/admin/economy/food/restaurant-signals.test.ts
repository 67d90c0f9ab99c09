/*
 * Pins down the rules that flag restaurants and stock, plus the errors thrown for unknown channels
 * and frequency groups. The table tests pass a few changed fields to aRestaurant, which supplies
 * the rest of the row, and compare the resulting labels, tones and texts. Many rows set several
 * problems at once, because the order in which the rules win is the main thing under test.
 */
import { beforeEach, expect, test } from 'vitest'
import type { RestaurantReportRow } from '@/app/api/admin-records'
import { setLocale } from '@/app/messages/catalogue'
import { aRestaurant } from '../testing/report-fixtures'
import { channelRows, dishChannelMix, frequencyRows } from './food-figures'
import {
  foodWindowSignal,
  ingredientCover,
  maximumServings,
  restaurantDiagnosis,
  restaurantNeedsAttention,
  restaurantStatusChip,
  stockCoverChip,
} from './restaurant-signals'

// The expected texts are Chinese, amounts such as 5元 included, so the locale is set before each
// test.
beforeEach(() => setLocale('zh'))

type Changes = Partial<RestaurantReportRow>

// Conflicting flags show which rule wins: a closed restaurant keeps the chip 已关店 although its
// diagnosis reports the wages owed. Pending orders of 8 and 7 sit on either side of the attention
// limit.
test.each<[Changes, string, string, boolean]>([
  [{ is_closed: true, wages_owed: 5, operating_profit: -1 }, '已关店', '窗口内欠薪 5元，同时现金流为 +10元。', true],
  [{ wages_owed: 5, is_resting_now: true }, '存在欠薪', '窗口内欠薪', true],
  [{ is_resting_now: true, stockout_menu_items: 2 }, '当前歇业', '2 个菜单项缺料', true],
  [{ stockout_menu_items: 2, operating_profit: -3 }, '菜单缺货', '经营利润为 -3元', true],
  [{ is_resting_now: true }, '当前歇业', '窗口经营利润 +10元', true],
  [{ pending_orders: 8 }, '营业中', '窗口经营利润', true],
  [{ pending_orders: 7, is_open_now: false, operating_profit: 0 }, '非营业时段', '窗口经营利润 0元', false],
])('a restaurant with %j has the status "%s"', (changes, status, diagnosis, needsAttention) => {
  const restaurant = aRestaurant(changes)
  expect(restaurantStatusChip(restaurant).label).toBe(status)
  // Only a fragment is compared, so the rest of the sentence may be reworded without touching the
  // table.
  expect(restaurantDiagnosis(restaurant)).toContain(diagnosis)
  expect(restaurantNeedsAttention(restaurant)).toBe(needsAttention)
})

// Cover of 1 and 3 days tests the exact limits, where the milder tone already applies. Rows
// without a tone pass because toEqual treats an undefined property as absent.
test.each<[Changes, string, string?]>([
  [{ inventory_mode: 'unlimited', stockout_menu_items: 2 }, '无限供应'],
  [{ inventory_mode: 'system_abundant', stockout_menu_items: 2 }, '系统保底'],
  [{ stockout_menu_items: 2, minimum_days_cover: 9 }, '2 项缺货', 'danger'],
  [{}, '暂无消耗'],
  [{ minimum_days_cover: 0 }, '最短 0.0 天', 'danger'],
  [{ minimum_days_cover: 1 }, '最短 1.0 天', 'warn'],
  [{ minimum_days_cover: 3 }, '最短 3.0 天', 'good'],
  [{ minimum_days_cover: 12.4 }, '最短 12 天', 'good'],
])('the stock of a restaurant with %j shows "%s"', (changes, label, tone?) =>
  expect(stockCoverChip(aRestaurant(changes))).toEqual({ label, tone }),
)

test('an ingredient shows for how many days and servings it lasts', () => {
  // 2.5 days out of a full bar of 5 make 50 percent; the 9 days on the next line would make 180
  // and are capped at 100.
  expect(ingredientCover('realistic', 2.5)).toEqual({ label: '2.5 天', tone: 'warn', percent: 50 })
  expect(ingredientCover('unlimited', 9)).toEqual({ label: '无限', tone: 'good', percent: 100 })
  const servings = (stock: number | null, quantity_per_serving: number) =>
    maximumServings({ template_id: '', name: '', stock, quantity_per_serving })
  // 7 / 2 is 3.5 and rounds down to 3. A quantity of 0 has no meaningful result and gives a dash,
  // while a stock of null counts as unlimited.
  expect([servings(7, 2), servings(0.6, 0.2), servings(5, 0), servings(null, 1)]).toEqual(['3', '3', '—', '无限'])
})

// Wages owed outrank a loss, and a loss outranks missing stock. Two restaurants tie at -9 and 甲 is
// expected, so ties must keep their input order.
test.each<[Changes[], string, string]>([
  [[{ operating_profit: -9 }, { wages_owed: 2 }, { wages_owed: 3 }], 'danger', '累计欠薪 5元'],
  [
    [
      { operating_profit: -1, stockout_menu_items: 1 },
      { operating_profit: -9, restaurant_name: '甲' },
      { operating_profit: -9 },
    ],
    'warn',
    '甲经营利润 -9元',
  ],
  [[{ stockout_menu_items: 1 }, { stockout_menu_items: 2 }], 'warn', '共有 3 个菜单项缺料'],
  [[], 'default', '可以继续观察'],
])('the food summary of the restaurants %j has the tone "%s" and contains "%s"', (restaurants, tone, detail) => {
  expect(foodWindowSignal(restaurants.map(aRestaurant))).toMatchObject({
    tone,
    detail: expect.stringContaining(detail),
  })
})

test('an unknown food channel or frequency group throws an error instead of getting a guessed label', () => {
  const dish = { template_id: '', name: '', servings: 0, role_spend: 0, channels: { delivery: 1, home_cooked: 4 } }
  expect(dishChannelMix(dish)).toBe('自制 / 外卖')
  // Object.assign adds the key at run time without a type error, imitating a report with a channel
  // this code doesn't know.
  Object.assign(dish.channels, { drone: 1 })
  expect(() => dishChannelMix(dish)).toThrow('未覆盖的餐饮渠道: drone')
  // With no shares at all, the first entry of foodChannels is the one reported.
  expect(() => channelRows([])).toThrow('餐饮汇总缺少渠道: home_cooked')

  const hungry = (roles: number) => ({ key: 'none' as const, label: '', roles, share: 0 })
  expect(frequencyRows([hungry(0), hungry(3)]).map(({ tone }) => tone)).toEqual(['accent', 'danger'])
  expect(() => frequencyRows([Object.assign(hungry(0), { key: 'odd' })])).toThrow('未覆盖的角色频率分档: odd')
})
