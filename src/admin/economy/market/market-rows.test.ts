/*
 * Exercises the path from a market report to rows, flags, tiles, sorted and filtered lists and the
 * day table of one item. Rows are built by the real builder from fixture prices, so a change in a
 * calculation shows up in these results too. The locale is set before each test because the
 * expected labels are Chinese.
 */
import { beforeEach, expect, test } from 'vitest'
import type { MarketPriceRow } from '@/app/api/admin-records'
import { setLocale } from '@/app/messages/catalogue'
import { aMarket, aPriceRow } from '../testing/report-fixtures'
import { buildMarketRows, marketDayRows } from './market-rows'
import { signedCount } from './market-texts'
import { goodsTiles, overviewTiles, summarizeMonitorRows } from './market-tiles'
import { filterMonitorRows, sortMarketRows, type MarketOrder } from './sorting-and-filters'

beforeEach(() => setLocale('zh'))

const rowOf = (price: MarketPriceRow, supermarket = true) => buildMarketRows(aMarket(price), supermarket)[0]!
const shelf = (stock: number, real_stock = true) => ({ stock, stocked_in: 4, sold: 7, adjusted: -2, real_stock })
/**
 * The four fixed places hold 1 + 2 + 3 + 4 = 10 pieces, and the supermarket's stock comes on top.
 */
const held = (supermarket: number | null, daily_demand: number) => [
  { carried: 1, stall: 2, kitchen: 3, other: 4, supermarket, daily_demand },
]

// The first case compares 12 with 10, skipping the gap, and has no range change because the range
// starts with null. In the second, 2 to 2.4 is a rise of 20 percent that floating point puts just
// below 20, yet it must be flagged. A base of 0 gives no percentage at all.
test.each<[(number | null)[], number | null, number | null, boolean]>([
  [[null, 10, null, 12], 20, null, true],
  [[4, 2, 2.4], 20, -40, true],
  [[1, 0.8], -20, -20, true],
  [[100, 80.01], -19.99, -19.99, false],
  [[0, 5], null, null, false],
  [[5, null], null, null, false],
  [[5], null, null, false],
])('for the price history %j, dayChange is %s and rangeChange is %s percent', (history, day, range, isBig) => {
  const { dayChange, rangeChange, flags } = rowOf(aPriceRow(history))
  // Percentages are floating point results, so they are compared approximately, while null must
  // match exactly.
  const about = (percent: number | null) => (percent === null ? null : expect.closeTo(percent))
  expect([dayChange, rangeChange, flags]).toEqual([about(day), about(range), isBig ? ['big_move'] : []])
})

// Yesterday's shelf is empty in every case, which proves that only the last entry counts: a null
// record today must not fall back to the earlier zero.
test.each([
  ['no stock left', shelf(0), true, ['sold_out', 'floor']],
  ['one item left', shelf(1), true, ['floor']],
  ['unlimited stock', shelf(0, false), true, ['floor']],
  ['a closed supermarket', shelf(0), false, ['floor']],
  ['a day without a record', null, true, ['floor']],
])('an item is flagged as sold out only if the supermarket has none left: %s', (_, today, supermarket, flags) => {
  const price = aPriceRow([2, 2], { at_minimum_price: true, supermarket_history: [shelf(0), today] })
  expect(rowOf(price, supermarket).flags).toEqual(flags)
})

test.each([null, undefined])('a floating price whose supply level is %s throws an error', (supply_level) => {
  expect(() => rowOf(Object.assign(aPriceRow([2]), { supply_level }))).toThrow('随供需走的品种缺行情标签: egg')
})

/**
 * The goods differ in which figures they lack. Day changes are +10, −30, 0 and none. Cover is 20 /
 * 2 = 10 days for 米 and 10 / 5 = 2 for 豆; 葱 has no demand and 饼 no supermarket count, so neither
 * has a cover figure.
 */
const goods = buildMarketRows(
  aMarket(
    aPriceRow([10, 10, 11], { template_name: '葱', supply_days: 3, holdings_history: held(10, 0) }),
    aPriceRow([null, 10, 7], { template_name: '米', supply_days: 0, holdings_history: held(10, 2) }),
    aPriceRow([5, 10, 10], { template_name: '豆', holdings_history: held(0, 5) }),
    aPriceRow([null, null, 9], { template_name: '饼', kind: 'dish', holdings_history: held(null, 1) }),
  ),
  true,
)
const labels = (rows: typeof goods) => rows.map(({ label }) => label).join('')

// By range, 豆 (+100) comes before 葱 (+10); 饼 and 米 start with null, so they follow in name order.
test.each<[MarketOrder, string]>([
  ['day', '米葱豆饼'],
  ['range', '豆葱饼米'],
  ['cover_days', '豆米饼葱'],
  ['supply_days', '米葱饼豆'],
])('sorting the market by %s puts items without a figure last, ordered by name', (order, expected) => {
  expect(labels(sortMarketRows(goods, order))).toBe(expected)
  // The original order must survive, since sorting works on a copy.
  expect(labels(goods)).toBe('葱米豆饼')
})

test('filters shorten the list of goods, but the key figures above it count all goods', () => {
  const all = { kind: 'all', anomaliesOnly: false, query: '' } as const
  expect(labels(filterMonitorRows(goods, { ...all, kind: 'dish' }))).toBe('饼')
  expect(labels(filterMonitorRows(goods, { ...all, anomaliesOnly: true }))).toBe('米')
  expect(labels(filterMonitorRows(goods, { ...all, query: ' 豆 ' }))).toBe('豆')

  const said = (...asked: Parameters<typeof overviewTiles>) =>
    overviewTiles(...asked).map((one) => [one.value, one.sub])
  // Only 葱 rose and only 米 fell, as 豆 is unchanged and 饼 has no earlier price. The stock change is
  // 4 stocked − 7 sold − 2 adjusted = −5.
  expect(said(summarizeMonitorRows(goods, shelf(30)), true)).toEqual([
    ['1 / 1', undefined],
    [1, '售罄 0 · 触底 0 · 单日大动 1'],
    ['30', '当日 −5'],
    ['4 / 7', '系统调整 −2'],
  ])
  expect(said(summarizeMonitorRows(goods, null), false).slice(2).flat()).toEqual([
    '—',
    '系统超市已关闭',
    '—',
    '系统超市已关闭',
  ])
  expect([0, 1200].map(signedCount)).toEqual(['±0', '+1,200'])
})

test('the market days of an item are listed newest first; a missing day does not count as zero', () => {
  const price = aPriceRow([2, null, 3], {
    supply_level_history: [null, null, 'scarce'],
    supermarket_history: [shelf(9), null, shelf(4)],
  })
  const days = marketDayRows(aMarket(price), price)
  // Day 9 is compared with day 7 across the gap: 2 to 3 is +50 percent. Opening stock is worked
  // back from the closing stock, so 4 − (−5) = 9 and 9 − (−5) = 14.
  expect(days.map(({ day, change, level, stock }) => [day, change, level.label, level.tone, stock?.start])).toEqual([
    [9, 50, '紧俏', 'warn', 9],
    [8, null, '—', 'neutral', undefined],
    [7, null, '供应期固定价', 'neutral', 14],
  ])
  // The day without a record is left out of the mean: (7 + 7) / 2 = 7, where counting it as zero
  // would give about 4.7.
  expect(goodsTiles(rowOf(price), true).at(-1)).toMatchObject({ label: '超市日均卖出', value: '7 件' })
})
