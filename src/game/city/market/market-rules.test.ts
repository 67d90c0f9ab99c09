import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test } from 'vitest'
import type { MarketRow } from '@/app/api/goods-market'
import { changeDirection } from '@/app/format/market-direction'
import { setLocale } from '@/app/messages/catalogue'
import { filterMarketRows } from './board/market-filters'
import { mergeBasicClothingRows, mergeClothingTiers } from './clothing-merge'
import { averageDailySold, dailyTable, itemHistory } from './item/item-history'
import MarketPriceChart from './item/MarketPriceChart.vue'
import MarketStockChart from './item/MarketStockChart.vue'
import { changeText } from './market-wording'
import { marketSeries, seriesChangePercent } from './price-changes'
import { marketStockState } from './supermarket-stock'
import { sampleListing, sampleMarket, sampleOffer, sampleRow } from './testing/sample-market'

beforeEach(() => setLocale('en'))

test.each([
  [[10, null, 12], '▲ +20.0%', 'up'],
  [[null, 10, 9, null], '▼ -10.0%', 'down'],
  [[250, 249.9], '■ Flat', 'flat'],
  [[null, 4], '—', 'flat'],
  [[0, 4], '—', 'flat'],
  [[0, 0], '—', 'flat'],
])('the price change over %j is shown as "%s"', (prices, text, direction) => {
  const change = seriesChangePercent(prices)
  expect([changeText(change), changeDirection(change)]).toEqual([text, direction])
})

test.each<[Partial<MarketRow>, boolean | null, boolean, string]>([
  [{}, true, false, 'closed'],
  [{ stocked: false }, false, true, 'not_sold'],
  [{ supermarket_stock: 0 }, false, true, 'unlimited'],
  [{ supermarket_stock: 0 }, null, true, 'unknown'],
  [{ supermarket_stock: null }, true, true, 'unknown'],
  [{ supermarket_stock: 0 }, true, true, 'sold_out'],
  [{}, true, true, 'in_stock'],
])(
  'a market row with %j, real stock: %s, supermarket enabled: %s, has the stock state "%s"',
  (row, real, enabled, state) => {
    expect(marketStockState(sampleRow('Rice', [1], row), real, enabled)).toBe(state)
  },
)

test.each([
  [{}, ['Tomato', 'Rice', 'Soap']],
  [{ query: '  BARROW ' }, ['Rice']],
  [{ query: 'fine' }, ['Tomato']],
  [{ query: 'o', mineOnly: true }, ['Soap']],
  [{ category: 'crop' as const }, ['Tomato']],
])('the market board filtered by %j lists %j', (filters, names) => {
  const market = sampleMarket([
    sampleRow('Soap', [3, 3], { pricing: 'fixed', category: 'other', hand_quantity: 1 }),
    sampleRow('Rice', [2, 1], { stall_offers: [sampleOffer('The Barrow', 1, 1)] }),
    sampleRow('Tomato', [2, 3], { category: 'crop', quality: 'fine' }),
  ])
  const listed = filterMarketRows(marketSeries(market, 1), { category: 'all', mineOnly: false, query: '', ...filters })
  expect(listed.map(({ row }) => row.name)).toEqual(names)
})

test('basic clothes are merged into one market row, and clothes on a stall into one row per rarity', () => {
  const basic = { category: 'clothing', pricing: 'fixed', hand_quantity: 1, stall_quantity: 2 } as const
  const rows = [
    sampleRow('Hoodie', [40], { ...basic, stall_offers: [sampleOffer('b', 2, 46)] }),
    sampleRow('Rice', [2]),
    sampleRow('Kit', [40], { ...basic, stall_offers: [sampleOffer('b', 1, 46), sampleOffer('a', 1, 36)] }),
  ]
  const clothes = { item_type: 'clothing' } as const
  const listings = [
    sampleListing('A', clothes),
    sampleListing('B', { ...clothes, garment_rarity: 'rare', unit_price: 90 }),
    sampleListing('C', { ...clothes, garment_rarity: null }),
  ]
  const before = JSON.stringify([rows, listings])

  expect(mergeBasicClothingRows(rows)).toMatchObject([
    {
      key: 'hoodie',
      name: 'Basic clothes',
      hand_quantity: 2,
      stall_quantity: 4,
      stall_offers: [sampleOffer('a', 1, 36), sampleOffer('b', 3, 46)],
    },
    { key: 'rice' },
  ])
  expect(mergeClothingTiers(listings)).toMatchObject([
    { name: 'Basic clothes', variant_key: 'a', remaining_quantity: 2 },
    { name: 'Rare-tier clothes', remaining_quantity: 1 },
  ])
  expect(JSON.stringify([rows, listings])).toBe(before)
  expect(() => mergeBasicClothingRows([...rows, sampleRow('Cap', [9], basic)])).toThrow('must agree')
  expect(() => mergeClothingTiers([...listings, sampleListing('D', { ...clothes, unit_price: 9 })])).toThrow(
    'must agree',
  )
})

test("an item's price history skips unrecorded days; today's change needs a record of today", () => {
  const day = (sold: number) => ({ stocked_in: 1, sold, stock: 1 })
  const row = sampleRow('Rice', [1, 1, 1, 1, 1, 1, 4, null, 8, 10, 5], {
    supermarket_history: [...[90, 90, 90, 90, 2, 2, 2, 2].map(day), null, day(2), day(8)],
  })
  const market = sampleMarket([row])
  const table = dailyTable(market.days, row)
  expect(table.map((line) => line.day)).toEqual([12, 11, 8, 7, 6, 5, 4])
  expect(table.slice(0, 3).map(({ change }) => change)).toEqual([-50, 25, 300])
  expect(averageDailySold(row, true)).toBe(3)
  expect(itemHistory(market, row, 7)).toMatchObject({
    todayChange: -50,
    windowChange: 400,
    days: [6, 7, 8, 9, 10, 11, 12],
  })
  expect(itemHistory({ ...market, day_number: 13 }, row, 7).todayChange).toBeNull()
  expect(itemHistory(market, sampleRow('Egg', [1, 2, null]), 7).todayChange).toBeNull()
})

test.each([
  ['no prices', [null, null], null, [], 0, '', 'Nothing recorded'],
  ['one price', [5], null, [], 1, '$5', 'One record only: $5 on Day 1.'],
  ['equal prices', [5, 5], null, ['0,50 300,50'], 1, '$5', 'lowest $5, highest $5'],
  ['a missing day', [5, null, 6, 7], null, ['200,50 300,14'], 2, '$7 $5', 'From $5 on Day 1 to $7 on Day 4'],
  ['a base price below all others', [6, 8], 4, ['0,50 300,14'], 1, '$8 $4', 'lowest $6, highest $8'],
])('the price chart has the right lines and scale for %s', (_, series, basePrice, lines, dots, scale, words) => {
  const chart = mount(MarketPriceChart, { props: { series, basePrice, days: series.map((_, index) => index + 1) } })
  expect(chart.findAll('polyline').map((line) => line.attributes('points'))).toEqual(lines)
  expect(chart.findAll('.dot')).toHaveLength(dots)
  expect(
    chart
      .findAll('.scale')
      .map((end) => end.text())
      .join(' '),
  ).toBe(scale)
  expect(chart.get('[role=img]').attributes('aria-label')).toContain(words)
  expect(chart.html()).not.toMatch(/NaN|Infinity/)
})

test('the stock chart shows a day without stock differently from a day without a record', () => {
  const history = [{ stocked_in: 0, sold: 0, stock: 0, adjusted: -2 }, null, { stocked_in: 8, sold: 2, stock: 6 }]
  const chart = mount(MarketStockChart, { props: { history, days: [1, 2, 3] } })
  const heights = (bars: string) =>
    chart
      .findAll<HTMLElement>(`.bars ${bars}`)
      .map(({ element }) => element.style.height)
      .join(' ')
  expect(['.stock', '.in', '.out'].map(heights)).toEqual(['3% 0% 100%', '0% 0% 100%', '0% 0% 25%'])
  expect(chart.findAll('.is-flow > span').map((pair) => pair.attributes('title'))).toEqual([
    'Day 1 In 0 · Out 0 · Left 0',
    'Day 2',
    'Day 3 In 8 · Out 2 · Left 6',
  ])
  expect(chart.html()).not.toContain('NaN')
})
