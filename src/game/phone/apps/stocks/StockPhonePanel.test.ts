import { expect, test } from 'vitest'
import { wait } from '@/game/core/testing/scripted-world'
import type { StockQuote } from '@/game/core/world/records'
import type { StockPortfolio } from '@/game/core/world/role-details'
import { openPhone } from '../../testing/open-phone'

const quotes = [...'HGFEDCBA'].map((symbol): StockQuote => ({
  symbol,
  name: { zh: symbol, en: `Firm ${symbol}` },
  sector: '',
  category: 'growth',
  current_price: 10,
  change_1m_pct: 2,
  change_6m_pct: Number.NaN,
  current_datetime: '0001-01-02T08:00:00',
}))

const portfolio = (symbols: string, hours: number[]): StockPortfolio => ({
  positions: Object.fromEntries([...symbols].map((symbol) => [symbol, { symbol, quantity: 2, avg_cost: 8 }])),
  trades: hours.map((hour) => ({ timestamp: `0001-01-01T${hour}:00:00`, symbol: 'G', side: 'BUY', notional: 16 })),
})

test('the stocks app shows personal and firm holdings in its overview, trades, market and stock details', async () => {
  const trading_account = { cash: 50, principal: 100, portfolio: portfolio('GE', [14]) }
  const role = { stock_portfolio: portfolio('G', [10, 11, 12, 13, 15]), trading_account }
  const { ui, phone, textsOf, press } = await openPhone('stocks', { role, quotes })
  expect(textsOf('.px-hero')).toEqual([expect.stringMatching(/\$1,220▲ \+\$41 position$/)])
  expect(phone.text()).toContain('Net value$90Account P/L▼ -$10 · ▼ -10.0%')
  expect(textsOf('time')).toEqual(['15:00', '14:00', '13:00', '12:00'])

  const listed = () => phone.findAll('[data-opens]').map((row) => row.attributes('data-opens'))
  await press('Market')
  await press('Show 2 more')
  expect(listed().join('')).toBe('EGABCDFH')
  await press('Held')
  expect(listed().join('')).toBe('EG')
  await press('All')
  expect(listed()).toHaveLength(6)

  await press('Firm G')
  await press('Your holdings')
  expect(phone.text()).toMatch(/6-month■ 0\.0%.*Uncategorized.*Day 2 08:00.*Personal2 shares.*Firm2 shares/)
  expect(phone.vm).toMatchObject({ navigationTitle: 'Firm G', navigationSubtitle: 'stocks app' })

  ui.openScreen('phone.stocks.detail', { symbol: 'constructor' })
  await wait()
  expect(phone.text()).toContain('does not exist')
})

test.each([
  [quotes, 'No matching stocks'],
  [[], 'No market quotes are available'],
])('without holdings, the "Held" filter of the stock market shows the message $1', async (given, empty) => {
  const { phone, press } = await openPhone('stocks', { quotes: given })
  expect(phone.text()).toContain('no stock exposure')
  expect(phone.text()).not.toContain('firm account')
  await press('Market')
  await press('Held')
  expect(phone.text()).toContain(empty)
})
