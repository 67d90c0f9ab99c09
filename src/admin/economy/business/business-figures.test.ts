/*
 * Checks the business page's figures, its CSV export and the ledger totals of a shop against small
 * reports built from daily takings. Each pair holds a day's restaurant and gym receipts, and null
 * is a day without a record. The first half of the list forms the previous window and the second
 * half the current one, with days counted from 1 unless a start day is given.
 */
import { expect, test } from 'vitest'
import type { BusinessShopRow } from '@/app/api/admin-records'
import { aBusinessReport } from '../testing/report-fixtures'
import { buildBusinessCsv } from './business-csv'
import { businessTiles, cityShopRows, kindRows, outflowLines, trendSeries } from './business-figures'
import { timeText } from './business-texts'
import { shopLedgerInWindow } from './shop-figures'

type Takings = Parameters<typeof aBusinessReport>[0]

// prettier-ignore
test.each<[string, Takings, string[], string]>([
  ['more receipts than in the previous window', [[50, 0], [40, 10], [60, 0], [30, 30]], ['¥120', '+20.0%', '¥60', '¥60'], '第 3 日'],
  ['fewer receipts than in the previous window', [[50, 0], [50, 0], [30, 0], [50, 0]], ['¥80', '-20.0%', '¥40', '¥50'], '第 4 日'],
  ['equal receipts with decimals', [[0.1, 0], [0.2, 0], [0.3, 0], [0, 0]], ['¥0.3', '0.0%', '¥0.15', '¥0.3'], '第 3 日'],
  ['no receipts in the previous window', [[0, 0], [0, 0], [1, 0], [2, 0]], ['¥3', '—', '¥1.5', '¥2'], '第 4 日'],
  ['a missing day in the previous window', [null, [5, 0], [1, 0], [2, 0]], ['¥3', '—', '¥1.5', '¥2'], '第 4 日'],
  ['a missing day in the current window', [[5, 0], [5, 0], [9, 0], null], ['¥9', '—', '—', '¥9'], '第 3 日 · 已覆盖日期中'],
  ['no recorded day in the current window', [[5, 0], [5, 0], null, null], ['—', '—', '—', '—'], '尚无已封日记录'],
])('the business page shows the right key figures for %s', (_, takings, values, peak) => {
  // In the first case, 50 + 50 before and 60 + 60 now give 120, +20% and an average of 60. Days 3
  // and 4 tie for the peak, and the earlier one is shown.
  const tiles = businessTiles(aBusinessReport(takings), 'all')
  expect(tiles.map(({ value }) => value)).toEqual(values)
  expect(tiles[3]!.sub).toBe(peak)
})

// prettier-ignore
const report = aBusinessReport([[0, 10], [0, 10], [60, 5], [30, 5]])

test('business kinds are sorted by receipts or growth; those without a growth figure come last', () => {
  // The restaurant took 60 + 30 = 90 of 100. The gym fell from 20 to 10, hence -50. The
  // restaurant's growth is null because it took nothing in the previous window.
  expect(kindRows(report, 'receipts')).toMatchObject([
    { kind: 'restaurant', proportion: 90, growth: null, average: 45 },
    { kind: 'gym', proportion: 10, growth: -50, average: 5 },
  ])
  // Even a negative growth ranks above an unknown one.
  expect(kindRows(report, 'growth')[0]!.kind).toBe('gym')
})

test('the trend chart compares either the window with the previous window, or the selected business kinds', () => {
  const lines = (...asked: Parameters<typeof trendSeries>) =>
    trendSeries(...asked).map((one) => `${one.label} ${one.values}`)
  // With nothing selected for comparison, the tab's kind is drawn for both windows; the second
  // call ignores its tab and draws the selected kinds.
  expect(lines(report, 'gym', [])).toEqual(['本期收款 5,5', '上期同期 10,10'])
  expect(lines(report, 'all', ['gym', 'restaurant'])).toEqual(['健身 5,5', '餐饮 60,30'])
})

test("a business kind's orders are unknown on a day without a record, and zero if the record omits the kind", () => {
  const day = { day_number: 3, receipts: null }
  const counted = { ...day, business_orders: { bar: { orders: 8, system_orders: 2, system_revenue: 30 } } }
  expect(cityShopRows(day, 'gym')).toMatchObject([{ orders: null, system_revenue: null, share: null }])
  // The record names only the bar, so the gym had zero orders. Its share stays null, because there
  // is no total to divide by.
  expect(cityShopRows(counted, 'gym')).toMatchObject([{ orders: 0, system_revenue: 0, share: null }])
  // The bar is second in the order of city-run kinds, and 2 of its 8 orders are 25 percent.
  expect(cityShopRows(counted, 'all')[1]).toMatchObject({ label: '酒吧', share: 25 })
  // Groceries have no city-run shops, and day 0 lies before the city began, so neither gives a
  // row.
  expect([cityShopRows(counted, 'grocery'), cityShopRows({ ...counted, day_number: 0 }, 'all')]).toEqual([[], []])
})

test('the business CSV export leaves missing days empty, and escapes formulas', () => {
  // The report starts at day -1, which makes day 0 the whole current window. The world id is set
  // after the spread, or the report's own id would replace it.
  const csv = buildBusinessCsv({ ...aBusinessReport([null, [10.1, 20.2]], -1), world_id: '=a"b' })
  expect(csv.split('\r\n')).toEqual([
    `\uFEFF"世界","'=a""b"`,
    '"口径","游戏日现金收款，含系统餐厅，不是GDP；缺失日留空"',
    '"本期覆盖天数","1","请求天数","1"',
    '"上期覆盖天数","0","请求天数","1"',
    '"游戏日","期间","数据状态","餐饮","健身","裁缝","造型","加工","零售","酒吧","家具","总收款"',
    '"-1","上期","缺失或未封日","","","","","","","","",""',
    '"0","本期","已覆盖","10.1","20.2","0","0","0","0","0","0","30.3"',
  ])
})

test.each(['+1', '-1', '@a', '\ta', '\ra'])('the CSV export escapes %j, which would run as a formula', (world_id) => {
  expect(buildBusinessCsv({ ...report, world_id })).toContain(`"世界","'${world_id}"`)
})

test('the expenses of a business kind are left out, not zero, if no day has a record', () => {
  expect(outflowLines(report.current, 'gym')).toHaveLength(5)
  // The amounts are still in the window here; the missing coverage alone must suppress the lines.
  expect(outflowLines({ ...report.current, covered_days: 0 }, 'gym')).toEqual([])
})

test("a shop's totals cover only those days of the window that had ended when the city was saved", () => {
  const costs = { supply_cost: 1, payroll_paid: 2, rent_paid: 4, refund_amount: 8, equipment_spend: 100 }
  // The current window is days 3 and 4. Days 2 and 5 are there to be left out.
  const daily_summaries = [2, 3, 4, 5].map((day_number) => ({ day_number, revenue: 10, net_profit: -5, ...costs }))
  const names = { instance_id: 's', owner_role_id: 'r', owner_name: '', place_id: '', name: '' }
  const shop: BusinessShopRow = { ...names, opened_day: 1, daily_summaries }
  const savedOn = (day: number) => shopLedgerInWindow(shop, report.current, day)
  // Costs are 1 + 2 + 4 + 8 = 15 a day, so 30 for two days. The equipment spending of 100 is not
  // part of them.
  expect(savedOn(9)).toMatchObject({ revenue: 20, costs: 30, profit: -10 })
  expect(savedOn(4).revenue).toBe(10)
  // A city saved on day 3 has completed no day of the window, so the totals are unknown rather
  // than zero.
  expect(savedOn(3)).toEqual({ entries: [], revenue: null, costs: null, profit: null })
  // A server time without a zone counts as UTC, and Beijing is eight hours ahead, so 16:05 falls
  // on the next day.
  expect(timeText('2026-03-07T16:05:00')).toBe('2026/3/8 00:05:00')
})
