/*
 * Checks the pure stock helpers with small hand-computed figures: valuation, recent trades, number
 * texts, labels and sparkline points. The position rows are built once and shared, so no test may
 * change them.
 */
import '@/app/testing/all-texts'
import { beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import type { StockTrade } from '@/game/core/world/role-details'
import { formatPercentChangeWithArrow, formatSignedChangeWithArrow, formatSignedPercent } from './change-texts'
import { formatLocalizedMoney, formatStockPrice } from './price-texts'
import { recentTradeRows } from './recent-trades'
import { sparklinePoints } from './sparkline'
import { stockCategoryLabel, tradeSideMeta } from './stock-labels'
import { accountSummary, indexBySymbol, portfolioSummary, stockPositionRows } from './valuation'

// The expected texts are in English with dollar amounts, and the formatters follow the current
// language.
beforeEach(() => setLocale('en'))

const quotes = indexBySymbol([{ symbol: 'A', name: 'Apples', current_price: 15 }])
const position = (symbol: string, quantity: number, avg_cost: number) => ({ symbol, quantity, avg_cost })
/**
 * The positions are listed from the least to the most valuable, so the sort has work to do.
 * `constructor` has no quote, but would find an inherited property if the index were an ordinary
 * object.
 */
const positions = { zero: position('Z', 0, 3), gone: position('constructor', 5, 4), a: position('A', 4, 10) }
const rows = stockPositionRows({ positions }, quotes)

test('stock positions are valued at the current price, or at cost if it is unknown, and sorted by value', () => {
  // Apples: 4 × 15 = 60 against a cost of 4 × 10 = 40, a profit of 50%. `constructor` falls back
  // to its cost, 5 × 4 = 20. Z costs nothing, and its percentage must be 0 rather than NaN.
  expect(rows).toMatchObject([
    { name: 'Apples', marketValue: 60, costValue: 40, pnl: 20, pnlPct: 50 },
    { name: 'constructor', marketValue: 20, pnl: 0, pnlPct: 0 },
    { name: 'Z', marketValue: 0, pnlPct: 0 },
  ])
})

test('the profit percentage of stocks is based on their cost, that of a trading account on its principal', () => {
  // The shares are worth 80 and cost 60, so the profit is 20 / 60. The cash of 100 counts towards
  // the net value only.
  expect(portfolioSummary(rows, 100)).toMatchObject({ netValue: 180, pnl: 20, pnlPct: expect.closeTo(33.33) })
  // Here cash counts towards the profit: 100 + 80 - 200 = -20, which is -10% of the principal.
  expect(accountSummary(rows, { cash: 100, principal: 200 })).toMatchObject({ netValue: 180, pnl: -20, pnlPct: -10 })
  expect(accountSummary(rows, null)).toMatchObject({ cash: 0, pnl: 80, pnlPct: 0 })
})

test('the last four stock trades are listed newest first, with unique keys', () => {
  // All six trades are alike except for `notional`, so only the index can tell their keys apart.
  const trades = [1, 2, 3, 4, 5, 6].map((notional): StockTrade => ({
    timestamp: 't',
    symbol: 'A',
    side: 'BUY',
    notional,
  }))
  const recent = recentTradeRows(trades, 'own', 'Personal', quotes)
  expect(recent.map(({ notional, key }) => `${notional} ${key}`)).toEqual([
    '6 own:t:A:BUY:0',
    '5 own:t:A:BUY:1',
    '4 own:t:A:BUY:2',
    '3 own:t:A:BUY:3',
  ])
})

test.each([
  [formatStockPrice, 123.4, '123'],
  [formatStockPrice, 100, '100'],
  [formatStockPrice, 99.999, '100'],
  [formatStockPrice, 12.5, '12.5'],
  [formatStockPrice, 0.0042, '0.0042'],
  [formatStockPrice, -0.5, '-0.5'],
  [formatStockPrice, undefined, '0'],
  [formatSignedPercent, 1.5, '+1.5%'],
  [formatSignedPercent, -2, '-2.0%'],
  [formatSignedPercent, -0.04, '0.0%'],
  [formatPercentChangeWithArrow, null, '■ 0.0%'],
  [formatSignedChangeWithArrow, -12_500, '▼ -$12.5k'],
  [formatSignedChangeWithArrow, 3, '▲ +$3'],
  [formatLocalizedMoney, 1234.567, '$1,234.57'],
])('%o formats %s as "%s"', (format, value, text) => expect(format(value)).toBe(text))

test('money is formatted for the language; unknown trade sides and stock categories get a generic label', () => {
  // The unknown side and category below are meant to be reported as display gaps; this keeps the
  // test output quiet.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(formatLocalizedMoney(12.5, 'zh')).toBe('12.5元')
  expect(tradeSideMeta('SHORT')).toEqual({ label: 'Trade', tone: 'flat' })
  // In order: a known category, an unknown one, a sector alone, and neither.
  const kinds = [{ category: 'growth' }, { category: 'meme' }, { sector: 'Food' }, {}]
  expect(kinds.map(stockCategoryLabel)).toEqual(['Growth', 'Other', 'Food', 'Stock'])
})

// Equal prices have no range, so they give the same middle line as a single price. In the last
// case, 6 lies a fifth of the way from 5 to 10: 30 - 0.2 × 28 = 24.4.
test.each([
  [[], ''],
  [[3], '0,16 100,16'],
  [[7, 7], '0,16 100,16'],
  [[5, 10, 6, 5], '0,30 33.33,2 66.67,24.4 100,30'],
])('the sparkline of the prices %o has the points "%s"', (prices, points) => {
  expect(sparklinePoints(prices.map((price) => ({ price })))).toBe(points)
})
