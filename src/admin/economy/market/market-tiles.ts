/*
 * Condenses market rows into the tiles above the goods list and the tiles for one item. The
 * overview takes two steps: the rows are first reduced to counts, then the counts are worded. Rows
 * should be passed in unfiltered if the tiles are to describe the whole market. Missing stock
 * records and a closed supermarket get different texts.
 */
import { formatCount } from '@/admin/admin-format'
import type { SupermarketStockDay } from '@/app/api/admin-records'
import { sumOf } from '../report/numbers'
import type { MarketFlag } from './market-flags'
import { stockSummary, type MarketMonitorRow } from './market-rows'
import { daysText, formatPercentChange, piecesText, priceText, signedCount } from './market-texts'

interface Tile {
  label: string
  value: string | number
  unit?: string
  sub?: string
  tone?: 'danger'
}

const CLOSED = '系统超市已关闭'

/**
 * Undefined means there is no stock record; a change of 0 is a real result and reads 当日 ±0.
 */
const stockChange = (change: number | undefined, supermarketEnabled: boolean) =>
  change === undefined ? (supermarketEnabled ? '普查还没记库存' : CLOSED) : `当日 ${signedCount(change)}`

/**
 * Items without a day change count as neither up nor down. An item that is both sold out and at
 * the floor adds to two flag counts but only once to `anomalies`, so the flag counts can add up to
 * more.
 */
export function summarizeMonitorRows(rows: MarketMonitorRow[], totals: SupermarketStockDay | null) {
  const count = (holds: (row: MarketMonitorRow) => boolean) => rows.filter(holds).length
  const flagged = (flag: MarketFlag) => count(({ flags }) => flags.includes(flag))
  return {
    up: count(({ dayChange }) => (dayChange ?? 0) > 0),
    down: count(({ dayChange }) => (dayChange ?? 0) < 0),
    anomalies: count(({ flags }) => flags.length > 0),
    flagCounts: { sold_out: flagged('sold_out'), floor: flagged('floor'), big_move: flagged('big_move') },
    totals: totals && stockSummary(totals),
  }
}

export function overviewTiles(summary: ReturnType<typeof summarizeMonitorRows>, supermarketEnabled: boolean): Tile[] {
  const { up, down, anomalies, flagCounts, totals } = summary
  // Shown when there is no adjustment to report, whether it is zero or the record is missing.
  const counted = supermarketEnabled ? '只算超市库存的进出' : CLOSED
  return [
    { label: '较前日上涨 / 下跌', value: `${up} / ${down}`, unit: '种' },
    {
      label: '异常品种',
      value: anomalies,
      unit: '种',
      sub: `售罄 ${flagCounts.sold_out} · 触底 ${flagCounts.floor} · 单日大动 ${flagCounts.big_move}`,
      tone: anomalies ? 'danger' : undefined,
    },
    { label: '超市总库存', value: formatCount(totals?.stock), sub: stockChange(totals?.change, supermarketEnabled) },
    {
      label: '当日卖进 / 卖出',
      value: totals ? `${formatCount(totals.stockedIn)} / ${formatCount(totals.sold)}` : '—',
      sub: totals?.adjusted ? `系统调整 ${signedCount(totals.adjusted)}` : counted,
    },
  ]
}

/**
 * The list grows with what the item has: two tiles are fixed, and holdings and stock add two each.
 * Callers should not expect a set number.
 */
export function goodsTiles(row: MarketMonitorRow, supermarketEnabled: boolean): Tile[] {
  const { source, holdings, stock } = row
  const tiles: Tile[] = [
    {
      label: '行情价',
      value: priceText(source.unit_price),
      sub: `较上个有价的日子 ${formatPercentChange(row.dayChange)}`,
    },
    { label: '标签 · 货架天数', value: row.level.label, sub: daysText(source.supply_days) },
  ]
  // Null holdings drop the tiles altogether, whereas a history without a latest summary keeps them
  // and says that nothing has been recorded yet.
  if (holdings) {
    const { latest } = holdings
    const cover = latest ? `够 ${daysText(latest.coverDays)}` : '普查还没记存量'
    tiles.push(
      { label: '城里存量', value: formatCount(latest?.total), sub: cover },
      { label: '日需求', value: piecesText(latest?.dailyDemand), sub: '近 7 个完整游戏日日均' },
    )
  }
  if (stock) {
    const { latest } = stock
    // Days without a record are removed before averaging, so they lower neither the sum nor the
    // divisor. With no recorded day the mean is null, shown as a dash, instead of 0 / 0.
    const days = source.supermarket_history?.filter((day) => day !== null) ?? []
    const mean = days.length ? sumOf(days, ({ sold }) => sold) / days.length : null
    tiles.push(
      { label: '超市库存', value: formatCount(latest?.stock), sub: stockChange(latest?.change, supermarketEnabled) },
      { label: '超市日均卖出', value: piecesText(mean), sub: '范围内有库存记录的日子' },
    )
  }
  return tiles
}
