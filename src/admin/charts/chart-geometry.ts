/** Calculates the charts' bars, points and labels. Bars and trends start at zero. Trends have gaps for missing days. */
import type { RouteLocationRaw } from 'vue-router'

export interface BarRow {
  key: string | number
  label: string
  title?: string
  to?: RouteLocationRaw
  value: string // the text beside the bar
  percent: number
  tone?: 'accent' | 'muted' | 'danger'
}

export interface ChartColumn<Key = string | number> {
  key: Key
  label: string
  values: readonly number[] // one for each series
}

export type Series = readonly (number | null)[]

export interface TrendSeries {
  label: string
  color: string
  dashed?: boolean
  values: Series
}

interface Point {
  x: number
  y: number
}

export const known = (values: Series): number[] => values.filter((value) => value !== null)
export const clampPercent = (percent: number): number => Math.min(100, Math.max(0, percent || 0))
export const pointList = (points: Point[]): string => points.map(({ x, y }) => `${x},${y}`).join(' ')

export function percentOfLargest(values: readonly number[]): (value: number) => number {
  const largest = Math.max(0, ...values)
  return (value) => (largest > 0 ? (value / largest) * 100 : 0)
}

export function columnTop(columns: readonly ChartColumn<unknown>[], mode: 'grouped' | 'stacked'): number {
  const heightOf = (values: readonly number[]) =>
    mode === 'stacked' ? values.reduce((sum, value) => sum + value, 0) : Math.max(0, ...values)
  return Math.max(1, ...columns.map(({ values }) => heightOf(values)))
}

/** Whether a label is shown. If there are too many, some are left out, but never the last one. */
export function showsLabel(index: number, count: number, maxLabels: number): boolean {
  if (maxLabels <= 0 || count <= maxLabels) return true
  const step = Math.ceil(count / maxLabels)
  const toLast = count - 1 - index
  return toLast === 0 || (index % step === 0 && toLast >= step)
}

export const showsTrendLabel = (index: number, count: number): boolean =>
  index === count - 1 || index % Math.ceil(count / 7) === 0

/** The points of a small chart, in a box of 100 by 28. Its scale begins at the lowest value, not at zero. */
export function sparklinePoints(series: Series): Point[] {
  const values = known(series)
  if (values.length < 2) return []
  const low = Math.min(...values)
  const range = Math.max(...values) - low || 1
  const step = 100 / (series.length - 1)
  const round = (value: number) => Math.round(value * 100) / 100
  return series.flatMap((value, index) =>
    value === null ? [] : [{ x: round(index * step), y: round(26 - ((value - low) / range) * 24) }],
  )
}

/** Splits a series where values are missing. Returns the points of each part, in a box of 100 by 100. */
export function splitTrendSeries(values: Series, top: number): Point[][] {
  const runs: Point[][] = [[]]
  values.forEach((value, index) => {
    if (value === null) runs.push([])
    else runs.at(-1)?.push({ x: ((index + 0.5) / values.length) * 100, y: 100 - (value / top) * 100 })
  })
  return runs.filter((run) => run.length > 0)
}

const LINE_TOP = 18 // room for the highest value's label
const LINE_HEIGHT = 74

/** Places a line's points in a box of 100 by 100. Only the first, the last, the lowest and the highest have labels. */
export function placeLine(series: Series, reference: number | null) {
  const placed = series.flatMap((value, index) => (value === null ? [] : [{ index, value }]))
  const values = placed.map(({ value }) => value)
  const range = reference === null ? values : [...values, reference]
  const least = Math.min(...range)
  const span = Math.max(...range) - least || 1
  const heightOf = (value: number) => LINE_TOP + (1 - (value - least) / span) * LINE_HEIGHT
  const [lowest, highest] = [values.indexOf(Math.min(...values)), values.lastIndexOf(Math.max(...values))]
  const points = placed.map(({ index, value }, at) => ({
    index,
    value,
    x: ((index + 0.5) / series.length) * 100,
    y: heightOf(value),
    labelled: [0, placed.length - 1, lowest, highest].includes(at),
  }))
  return {
    points,
    line: points.map(({ x, y }) => `${x.toFixed(2)},${y.toFixed(2)}`).join(' '),
    referenceY: reference === null ? null : heightOf(reference),
  }
}
