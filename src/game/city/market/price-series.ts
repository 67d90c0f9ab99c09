/** How prices have moved, and what the supermarket has left. */
import type { MarketRow, MarketSnapshot } from '@/app/api/city'
import { changeDirection, type MarketDirection } from '@/app/format/market-direction'

/**
 * Both spans count their last day, so rangeStartDay(12, 7) gives 6 and the window runs over days 6
 * to 12.
 */
export const marketRangeShortDays = 7
export const marketRangeLongDays = 30
const marketMoversPerSide = 2

export type Prices = readonly (number | null)[] // one a day; null where none was recorded
export type MarketStockState = 'closed' | 'not_sold' | 'unlimited' | 'unknown' | 'sold_out' | 'in_stock'

/**
 * `series` is already cut to the window, and `change` is measured over that cut, so the same row
 * can have another change with another start day.
 */
export interface MarketSeries {
  row: MarketRow
  series: Prices
  change: number | null // percent
  stock: MarketStockState
}

export interface MarketMovers {
  ups: MarketSeries[]
  downs: MarketSeries[]
  soldOut: MarketRow[]
  mine: { rising: number; falling: number }
}

/**
 * The order of the checks decides the result: a row that isn't stocked is 'not_sold' even when
 * `realStock` is false, and without a supermarket the row isn't looked at.
 */
export function marketStockState(row: MarketRow, realStock: boolean | null, hasSupermarket: boolean): MarketStockState {
  if (!hasSupermarket) return 'closed'
  if (!row.stocked) return 'not_sold'
  if (realStock === false) return 'unlimited'
  // This must come before the comparison with 0, since a null count would otherwise pass as
  // 'in_stock'.
  if (realStock === null || row.supermarket_stock === null) return 'unknown'
  return row.supermarket_stock === 0 ? 'sold_out' : 'in_stock'
}

export const rangeStartDay = (day: number, count: number): number => day - count + 1

/** A recap of today alone would show no movement, so it looks back a week. */
export const marketWindowStart = (anchorDay: number, today: number): number =>
  anchorDay >= today
    ? rangeStartDay(today, marketRangeShortDays)
    : Math.max(anchorDay, rangeStartDay(today, marketRangeLongDays))

export function seriesFromDay<Value>(days: readonly number[], values: readonly Value[], startDay: number): Value[] {
  // `days` must ascend and run parallel to `values`. If the start day itself is missing, the next
  // later day is taken.
  const start = days.findIndex((day) => day >= startDay)
  return start < 0 ? [] : values.slice(start)
}

export const recorded = <Value>(values: readonly (Value | null)[]): Value[] => values.filter((value) => value !== null)

/** From the first recorded price to the last. A rise from nothing has no percentage. */
export function seriesChangePercent(prices: Prices): number | null {
  // Gaps are dropped first, so [null, 2, 4, 3] compares 2 with 3 and gives 50. With fewer than two
  // prices `last` is undefined and the result is null.
  const [first = 0, ...later] = recorded(prices)
  const last = later.at(-1)
  return last === undefined || first <= 0 ? null : ((last - first) / first) * 100
}

/** Of the last day against the latest record before it. */
export const lastPriceChange = (prices: Prices): number | null =>
  prices.at(-1) === null ? null : seriesChangePercent(recorded(prices).slice(-2))

export const marketSeries = (market: MarketSnapshot, startDay: number): MarketSeries[] =>
  market.rows
    .filter(({ category }) => category !== 'dish')
    .map((row) => {
      const series = seriesFromDay(market.days, row.price_history, startDay)
      const stock = marketStockState(row, market.real_stock, market.system_supermarket_enabled)
      // Goods with a fixed price or unlimited stock get no change even if their history moves,
      // which keeps them out of the rising and falling lists.
      const stands = stock === 'unlimited' || row.pricing === 'fixed'
      return { row, series, stock, change: stands ? null : seriesChangePercent(series) }
    })

/** The largest rise first; what has no change comes last. */
export function compareMarketSeriesByChange(a: MarketSeries, b: MarketSeries): number {
  // This also catches two null changes, so below this line at most one side is null.
  if (a.change === b.change) return a.row.name.localeCompare(b.row.name)
  if (a.change === null) return 1
  return b.change === null ? -1 : b.change - a.change
}

export function marketMovers(market: MarketSnapshot, startDay: number): MarketMovers {
  const all = marketSeries(market, startDay)
  const going = (direction: MarketDirection) =>
    all.filter(({ change }) => changeDirection(change) === direction).sort(compareMarketSeriesByChange)
  // The sort puts the smallest fall first, as -5 is above -10, so the falls are reversed. `filter`
  // has made a new array, which leaves `all` in its order.
  const [ups, downs] = [going('up'), going('down').reverse()]
  // Counts over the full lists, before they are cut to two per side.
  const held = (moved: MarketSeries[]) => moved.filter(({ row }) => row.hand_quantity > 0).length
  return {
    ups: ups.slice(0, marketMoversPerSide),
    downs: downs.slice(0, marketMoversPerSide),
    soldOut: all.filter(({ stock }) => stock === 'sold_out').map(({ row }) => row),
    mine: { rising: held(ups), falling: held(downs) },
  }
}

/**
 * `mine` needs no check: its counts come from the same movers, so they are 0 when nothing rises or
 * falls.
 */
export const isQuietMarketMovers = ({ ups, downs, soldOut }: MarketMovers): boolean =>
  ups.length + downs.length + soldOut.length === 0

export function averageDailySold(row: MarketRow, realStock: boolean | null): number | null {
  // The cut to seven entries comes before the gaps are dropped, so older days don't fill in for
  // missing ones: sales of 3, null and 5 average 4.
  const days = realStock ? recorded((row.supermarket_history ?? []).slice(-marketRangeShortDays)) : []
  return days.length ? days.reduce((sum, { sold }) => sum + sold, 0) / days.length : null
}
