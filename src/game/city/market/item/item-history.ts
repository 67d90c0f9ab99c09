import type { MarketRow, MarketSnapshot, MarketSupplyDay } from '@/app/api/goods-market'
import {
  lastPriceChange,
  marketRangeShortDays,
  rangeStartDay,
  recorded,
  seriesChangePercent,
  seriesFromDay,
} from '../price-changes'

export function itemHistory({ days, day_number }: MarketSnapshot, row: MarketRow, range: number) {
  const start = rangeStartDay(day_number, range)
  const prices = seriesFromDay(days, row.price_history, start)
  return {
    days: seriesFromDay(days, days, start),
    prices,
    supply: seriesFromDay(days, row.supermarket_history ?? [], start),
    windowChange: seriesChangePercent(prices),
    todayChange: days.at(-1) === day_number ? lastPriceChange(row.price_history) : null,
  }
}

interface DailyLine {
  day: number
  price: number
  change: number | null
  supply: MarketSupplyDay
}

/** The latest days with both a price and a record of the supermarket, newest first. */
export const dailyTable = (days: number[], { price_history, supermarket_history }: MarketRow): DailyLine[] =>
  days
    .flatMap((day, index) => {
      const [price = null, supply] = [price_history[index], supermarket_history?.[index]]
      if (price === null || !supply) return []
      return { day, price, supply, change: lastPriceChange(price_history.slice(0, index + 1)) }
    })
    .slice(-marketRangeShortDays)
    .reverse()

/** Units that the supermarket sold per day, on average over the past week. Days without a record don't count. */
export function averageDailySold(row: MarketRow, realStock: boolean | null): number | null {
  const days = realStock ? recorded((row.supermarket_history ?? []).slice(-marketRangeShortDays)) : []
  return days.length ? days.reduce((sum, { sold }) => sum + sold, 0) / days.length : null
}
