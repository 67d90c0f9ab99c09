/*
 * Builds the market's monitoring rows, one per price entry, and the table of days for a single
 * item. Both draw on the same helpers for price changes, supply levels and stock summaries, so
 * list and detail agree. Histories run from oldest to newest, and the last entry is taken as the
 * latest. A null entry stays null throughout and is never turned into zero.
 */
import type { Tone } from '@/admin/state/status-tables'
import type { MarketCensus, MarketHoldingsDay, MarketPriceRow, SupermarketStockDay } from '@/app/api/admin-records'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { flagsOf, type MarketFlag } from './market-flags'
import { clothingLabel, percentChange, supplyLevelLabel } from './market-texts'

const priceStateLabels = { fixed: '供应期固定价', unpriced: '未定价', recipe: '配方定价' }

const supplyLevelTones = new Map<string, Tone>([
  ['scarce', 'warn'],
  ['normal', 'neutral'],
  ['glut', 'accent'],
])

interface Level {
  label: string
  tone: Tone
}

export type StockSummary = ReturnType<typeof stockSummary>
export type HoldingsSummary = ReturnType<typeof holdingsSummary>

interface DailyHistory<Summary> {
  latest: Summary | null
  series: (number | null)[]
}

export interface MarketMonitorRow {
  key: string
  label: string
  level: Level
  dayChange: number | null // percent, like `rangeChange`
  rangeChange: number | null
  stock: DailyHistory<StockSummary> | null // null if the supermarket does not sell it
  holdings: DailyHistory<HoldingsSummary> | null // null for clothes, which are not counted
  flags: MarketFlag[]
  source: MarketPriceRow
}

/**
 * `stock` is the closing figure, so the opening one is derived by undoing the day's change. With
 * stock 12, stocked 5, sold 3 and adjusted −1, the change is +1 and the start is 11.
 */
export function stockSummary({ stock, stocked_in, sold, adjusted }: SupermarketStockDay) {
  const change = adjusted + stocked_in - sold
  return { stock, stockedIn: stocked_in, sold, adjusted, change, start: stock - change }
}

/**
 * An unknown supermarket count makes the whole total null, because a partial sum would look like a
 * real one. Cover also needs a demand above zero, which rules out division by zero.
 */
function holdingsSummary({ daily_demand, ...parts }: MarketHoldingsDay) {
  const { carried, stall, kitchen, supermarket, other } = parts
  const total = supermarket == null ? null : carried + stall + kitchen + supermarket + other
  const coverDays = total === null || daily_demand <= 0 ? null : total / daily_demand
  return { total, parts, dailyDemand: daily_demand, coverDays }
}

/**
 * Searches strictly before `index` and skips gaps. A price of 0 is returned too, and
 * `percentChange` then gives null for it.
 */
function lastPriceBefore(history: (number | null)[], index: number): number | null {
  for (let at = index - 1; at >= 0; at -= 1) {
    const price = history[at]
    if (typeof price === 'number') return price
  }
  return null
}

const priceChange = (price: number | null, base: number | null) => (price == null ? null : percentChange(price, base))

/**
 * An unknown level is reported as a display gap and shown in neutral, so a new level does not
 * break the page.
 */
function supplyLevelTone(level: string): Tone {
  const tone = supplyLevelTones.get(level)
  if (!tone) reportDisplayGap('MarketSupplyLevel tone', level)
  return tone ?? 'neutral'
}

const supplyLevelInfo = (level: string): Level => ({ label: supplyLevelLabel(level), tone: supplyLevelTone(level) })

/**
 * Only floating prices have a supply level. A floating price without one throws, which stops the
 * building of all rows, not just this one.
 */
function priceLevelInfo({ price_state, supply_level, key }: MarketPriceRow): Level {
  if (price_state !== 'floating') return { label: priceStateLabels[price_state], tone: 'neutral' }
  if (!supply_level) throw new Error(`随供需走的品种缺行情标签: ${key}`)
  return supplyLevelInfo(supply_level)
}

/**
 * Null history means the item has no such record at all and gives null. An existing history keeps
 * its length, with gaps as null, so series positions still match the days. `latest` is null when
 * the last day is missing, even if earlier days have data.
 */
function courseOf<Day, Summary>(
  history: (Day | null)[] | null,
  summarize: (day: Day) => Summary,
  figure: (summary: Summary) => number | null,
): DailyHistory<Summary> | null {
  if (!history) return null
  const summaries = history.map((day) => (day ? summarize(day) : null))
  return { latest: summaries.at(-1) ?? null, series: summaries.map((summary) => (summary ? figure(summary) : null)) }
}

export const buildMarketRows = ({ prices }: MarketCensus, supermarketEnabled: boolean): MarketMonitorRow[] =>
  prices.map((row) => {
    const { unit_price, price_history: history } = row
    // The search starts before the last history entry, which stands for the current day; otherwise
    // the price would be compared with itself.
    const dayChange = priceChange(unit_price, lastPriceBefore(history, history.length - 1))
    return {
      key: row.key,
      label: clothingLabel(row.template_name, row),
      level: priceLevelInfo(row),
      dayChange,
      rangeChange: history.length > 1 ? priceChange(unit_price, history[0] ?? null) : null,
      stock: courseOf(row.supermarket_history, stockSummary, ({ stock }) => stock),
      holdings: courseOf(row.holdings_history, holdingsSummary, ({ total }) => total),
      flags: flagsOf(row, dayChange, supermarketEnabled),
      source: row,
    }
  })

/**
 * `days` and the row's histories are matched by index, so they must cover the same days in the
 * same order. Reversal comes last, after each price has been compared with its predecessor.
 */
export const marketDayRows = ({ days }: MarketCensus, row: MarketPriceRow) =>
  days
    .map((day, index) => {
      const price = row.price_history[index] ?? null
      const [supply, shelf] = [row.supply_level_history[index], row.supermarket_history?.[index]]
      // Without a supply level, only a stocked item that had a price that day is labelled as fixed
      // price; otherwise a dash is shown.
      const label = price !== null && row.kind === 'stocked' ? priceStateLabels.fixed : '—'
      const level: Level = supply ? supplyLevelInfo(supply) : { label, tone: 'neutral' }
      const change = priceChange(price, lastPriceBefore(row.price_history, index))
      return { day, price, change, level, stock: shelf ? stockSummary(shelf) : null }
    })
    .reverse()
