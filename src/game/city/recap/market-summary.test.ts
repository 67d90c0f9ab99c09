/*
 * Checks the market recap from sample rows to finished English sentences. The rows go through the
 * movers and the summary in one step, so the expected texts cover sorting, cutting and wording
 * together.
 */
import '@/app/testing/all-texts'
import { beforeEach, expect, test } from 'vitest'
import type { MarketRow } from '@/app/api/goods-market'
import { setLocale } from '@/app/messages/catalogue'
import { sampleMarket, sampleRow } from '../market/testing/sample-market'
import { marketMovers, marketSummary, marketWindowStart } from './market-summary'

beforeEach(() => setLocale('en'))

/**
 * Start day 1 lies before the sample days, so no price is cut off.
 */
const told = (rows: MarketRow[], changes = {}) =>
  marketSummary(marketMovers(sampleMarket(rows, changes), 1)).map(({ text }) => text)
const held = { hand_quantity: 1 }
const gone = { supermarket_stock: 0 }

test('the market summary covers the days since the last visit, but at most 30, and 7 if that visit was today', () => {
  // The window from day 12 starts at 12 - 7 + 1 = 6, the visit on day 10 stands as it is, and day
  // 1 is raised to 40 - 30 + 1 = 11.
  expect([marketWindowStart(12, 12), marketWindowStart(10, 12), marketWindowStart(1, 40)]).toEqual([6, 10, 11])
})

test('the market summary names two rising and two falling items, and counts those that are owned', () => {
  const rows = [
    sampleRow('B', [10, 11], held),
    sampleRow('A', [10, 11], { ...held, ...gone }),
    sampleRow('C', [10, 15], { ...held, ...gone }),
    sampleRow('D', [10, 9], gone),
    sampleRow('E', [10, 9], held),
    sampleRow('F', [10, 10], gone),
    sampleRow('Soup', [10, 30], { ...gone, category: 'dish' }),
  ]
  // A and B tie at 10%, so the name decides and B is cut, yet B still counts among the three
  // rising goods in the bag. Reversing the falls puts E before D. Soup is left out as a dish.
  expect(told(rows)).toEqual([
    'Up C +50.0%, A +10.0%',
    'Down E -10.0%, D -10.0%',
    'System supermarket sold out: A, C, D and 4 in all',
    'In their bag: 3 rising, 1 falling',
  ])
  // With exactly three sold out, each is named and no total follows.
  expect(told(rows.slice(0, 4))).toContain('System supermarket sold out: A, C, D')
})

test('the market summary ignores fixed prices, unlimited stock, tiny changes and rises from zero', () => {
  const quiet = ['Prices have barely moved lately.']
  const still = [
    sampleRow('A', [1, 2], { pricing: 'fixed' }),
    sampleRow('B', [250, 249.9], held),
    sampleRow('C', [0, 4]),
  ]
  expect(told(still)).toEqual(quiet)
  expect(told([sampleRow('A', [1, 2])], { real_stock: false })).toEqual(quiet)
})
