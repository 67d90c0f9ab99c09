/*
 * Offers the choices for narrowing and ordering the goods list and applies them. The order type is
 * derived from the table of sort keys, so a new order starts there and then needs an option for
 * the menu. Filtering and sorting both return new arrays and leave the given rows alone, so the
 * two can be combined freely.
 */
import type { MarketPriceRow } from '@/app/api/admin-records'
import type { MarketMonitorRow } from './market-rows'

export type MarketKind = MarketPriceRow['kind'] | 'all'
export type MarketOrder = keyof typeof SORT_KEYS

export const marketKindOptions: { value: MarketKind; label: string }[] = [
  { value: 'all', label: '全部' },
  { value: 'stocked', label: '超市货' },
  { value: 'dish', label: '菜品' },
  { value: 'tailored', label: '裁缝衣' },
  { value: 'other', label: '其他' },
]

export const marketKindLabel = (kind: MarketKind): string =>
  marketKindOptions.find(({ value }) => value === kind)?.label ?? kind

export const marketSortOptions: { value: MarketOrder; label: string }[] = [
  { value: 'day', label: '日涨跌' },
  { value: 'range', label: '区间涨跌' },
  { value: 'cover_days', label: '存量天数' },
  { value: 'supply_days', label: '货架天数' },
]

/**
 * All three conditions must hold. The search ignores spaces around the query but is case
 * sensitive, and it looks at the displayed label, not the key.
 */
export const filterMonitorRows = (
  rows: MarketMonitorRow[],
  { kind, anomaliesOnly, query }: { kind: MarketKind; anomaliesOnly: boolean; query: string },
) =>
  rows.filter(
    ({ source, flags, label }) =>
      (kind === 'all' || kind === source.kind) && (!anomaliesOnly || flags.length > 0) && label.includes(query.trim()),
  )

/**
 * Sorting is ascending, so the size is negated to bring big moves first: −30 becomes −30 and +10
 * becomes −10.
 */
const widestFirst = (change: number | null) => (change === null ? null : -Math.abs(change))

const SORT_KEYS = {
  day: (row) => widestFirst(row.dayChange),
  range: (row) => widestFirst(row.rangeChange),
  cover_days: (row) => row.holdings?.latest?.coverDays ?? null,
  supply_days: (row) => row.source.supply_days,
} satisfies Record<string, (row: MarketMonitorRow) => number | null>

export function sortMarketRows(rows: MarketMonitorRow[], order: MarketOrder): MarketMonitorRow[] {
  // A missing figure gets the largest number and so goes last. Two of them subtract to 0, which
  // leaves the order to the name.
  const keyOf = (row: MarketMonitorRow) => SORT_KEYS[order](row) ?? Number.MAX_VALUE
  return [...rows].sort((a, b) => keyOf(a) - keyOf(b) || a.label.localeCompare(b.label, 'zh-CN'))
}
