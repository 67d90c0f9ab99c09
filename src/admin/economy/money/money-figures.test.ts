/*
 * Checks the money texts in the Chinese locale: signs and shortening in the tiles, the scale of
 * the bars, and dashes or words for missing wealth figures.
 */
import { beforeEach, expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { cashKindBars, moneyTiles, wealthFacts } from './money-figures'

beforeEach(() => setLocale('zh'))

test('money tiles show short signed amounts, and the full amount in the tooltip', () => {
  const cash = { cash_volume: 0, system_injection: 0, system_absorption: 0, role_to_role_volume: 0, rows: 0 }
  // The debt change is 100 incurred − 300 settled = −200.
  const tiles = moneyTiles({ ...cash, system_net_injection: 123_456, debt_incurred: 100, debt_settled: 300 })
  expect(tiles[3]).toMatchObject({ value: '+12.3万元', title: '+123,456元', tone: 'warn' })
  expect(tiles[5]).toEqual({ label: '债务变动', value: '-200元', title: '-200元', sub: '新增 100元 · 减少 300元' })
})

test('money bars are scaled by amount; missing stock holdings are not shown as zero', () => {
  // Rows run opposite to quantity, 20 against 5, so scaling by rows would give 100 and 25. By
  // quantity, 50 of 200 is 25 percent.
  const kinds = [50, 200].map((quantity) => ({ kind: `${quantity}`, label: '', rows: 1000 / quantity, quantity }))
  expect(cashKindBars(kinds).map(({ percent }) => percent)).toEqual([25, 100])
  // One value is null and another 0, to show that only the null reads as not collected.
  const stocks = { role_cash_total: 5, stock_holdings_total: null, liquid_assets_total: 5, trading_account_total: 0 }
  const facts = wealthFacts({ day_number: 3, sealed: true, ...stocks })
  expect(facts.map(({ value }) => value)).toEqual(['5元', '未采集', '5元', '0元'])
})
