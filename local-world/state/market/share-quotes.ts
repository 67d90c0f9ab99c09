/*
 * Computes share prices from the world's id, the symbol and the time, so no price history is
 * stored. The market's state and the day's bars both end at the last whole hour of `keptUntil`,
 * which keeps the last bar equal to the current quote.
 */
import type { StockBar } from '@/app/api/share-prices'
import type { StockMarketState } from '@/game/core/world/records'
import { STOCKS, SWINGS } from '../../catalogue/businesses/stocks'
import { drift, rounded } from '../../ground/drift'
import { DAY, gameTime, HOUR, MINUTE } from '../../ground/game-time'
import type { World } from '../../memory'

export function quoteAt({ id }: World, symbol: string, time: number): number {
  // An unknown symbol throws here, so callers must pass a key of STOCKS.
  const { price, category } = STOCKS[symbol]!
  return rounded(price * (1 + SWINGS[category] * drift(`${id} ${symbol}`, time / DAY)), 2)
}

const BARS = 144 // price points in a day
const BAR = 10 * MINUTE

/** A share's prices during the last day. The last one is its current quote. */
export function barsOf(world: World, symbol: string): StockBar[] {
  // Goes back 143 steps of 10 minutes, or 23 hours and 50 minutes, so that bar 143 falls on the
  // cursor.
  const first = stockMarket(world).cursor * HOUR - (BARS - 1) * BAR
  return Array.from({ length: BARS }, (_, bar) => ({ price: quoteAt(world, symbol, first + bar * BAR) }))
}

export function stockMarket(world: World): StockMarketState {
  const cursor = Math.floor(world.keptUntil / HOUR)
  const time = cursor * HOUR
  const { current_datetime } = gameTime(time)
  const quotes = Object.entries(STOCKS).map(([symbol, { name, sector, category }]) => {
    const current_price = quoteAt(world, symbol, time)
    // Change in percent: from 100 to 110 it is 10.
    const since = (days: number) => rounded((current_price / quoteAt(world, symbol, time - days * DAY) - 1) * 100, 2)
    const changes = { change_1m_pct: since(30), change_6m_pct: since(180) }
    return { symbol, name, sector: sector[world.locale], category, current_price, ...changes, current_datetime }
  })
  return { cursor, series_origin_cursor: 0, quotes }
}
