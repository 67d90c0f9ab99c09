import type { MarketRow, MarketSnapshot } from '@/app/api/goods-market'
import { marketStockState, type MarketStockState } from './supermarket-stock'

export const marketRangeShortDays = 7
export const marketRangeLongDays = 30

export type Prices = readonly (number | null)[] // one price for each day; null if none was recorded

export interface MarketSeries {
  row: MarketRow
  series: Prices
  change: number | null // from the first to the last price of `series`, in percent
  stock: MarketStockState
}

export const rangeStartDay = (day: number, count: number): number => day - count + 1

export function seriesFromDay<Value>(days: readonly number[], values: readonly Value[], startDay: number): Value[] {
  const start = days.findIndex((day) => day >= startDay)
  return start < 0 ? [] : values.slice(start)
}

export const recorded = <Value>(values: readonly (Value | null)[]): Value[] => values.filter((value) => value !== null)

export function seriesChangePercent(prices: Prices): number | null {
  const [first = 0, ...later] = recorded(prices)
  const last = later.at(-1)
  return last === undefined || first <= 0 ? null : ((last - first) / first) * 100
}

/** The last day's change in percent, compared with the latest price recorded before that day. */
export const lastPriceChange = (prices: Prices): number | null =>
  prices.at(-1) === null ? null : seriesChangePercent(recorded(prices).slice(-2))

export const marketSeries = (market: MarketSnapshot, startDay: number): MarketSeries[] =>
  market.rows
    .filter(({ category }) => category !== 'dish')
    .map((row) => {
      const series = seriesFromDay(market.days, row.price_history, startDay)
      const stock = marketStockState(row, market.real_stock, market.system_supermarket_enabled)
      const stands = stock === 'unlimited' || row.pricing === 'fixed'
      return { row, series, stock, change: stands ? null : seriesChangePercent(series) }
    })

/** Sorts the largest rise first. Goods whose `change` is null come last. */
export function compareMarketSeriesByChange(a: MarketSeries, b: MarketSeries): number {
  if (a.change === b.change) return a.row.name.localeCompare(b.row.name)
  if (a.change === null) return 1
  return b.change === null ? -1 : b.change - a.change
}
