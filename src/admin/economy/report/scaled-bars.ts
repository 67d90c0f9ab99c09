import { percentOfLargest, type BarRow } from '@/admin/charts/chart-geometry'

export function scaledBars<Row>(rows: Row[], size: (row: Row) => number, bar: (row: Row) => Omit<BarRow, 'percent'>) {
  const percentOf = percentOfLargest([1, ...rows.map(size)])
  return rows.map((row): BarRow => ({ ...bar(row), percent: percentOf(size(row)) }))
}
