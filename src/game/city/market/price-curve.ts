/** Prices as points of a chart, measured from its upper left corner. */
import { recorded, type Prices } from './price-changes'

interface ChartPoint {
  index: number
  value: number
  x: number
  y: number
}

const twoDecimals = (value: number) => Math.round(value * 100) / 100

/** The y coordinate of a price. The chart's scale also includes the prices in `extras`. */
export function sparklineY(value: number, series: Prices, height: number, extras: number[] = []): number {
  const all = [...recorded(series), ...extras]
  const low = Math.min(...all)
  const span = Math.max(...all) - low
  return span > 0 ? height - ((value - low) / span) * height : height / 2
}

/** A day without a price still takes its place on the x axis, so that the curve has a gap there. */
export const priceChartPoints = (series: Prices, width: number, height: number, extras: number[] = []): ChartPoint[] =>
  series.flatMap((value, index) => {
    if (value === null) return []
    const x = series.length > 1 ? (index * width) / (series.length - 1) : width / 2
    return { index, value, x: twoDecimals(x), y: twoDecimals(sparklineY(value, series, height, extras)) }
  })

export function consecutiveRuns(points: ChartPoint[]): ChartPoint[][] {
  const runs: ChartPoint[][] = []
  for (const point of points) {
    const run = runs.at(-1)
    if (run && run.at(-1)?.index === point.index - 1) run.push(point)
    else runs.push([point])
  }
  return runs
}

/** The latest price gets a dot, and so does each price without a neighbour, because no line leads to it. */
export const dotsOf = (points: ChartPoint[]): Set<ChartPoint> =>
  new Set([...consecutiveRuns(points).filter((run) => run.length === 1), points.slice(-1)].flat())

export const polylines = (points: ChartPoint[]): string[] =>
  consecutiveRuns(points)
    .filter((run) => run.length > 1)
    .map((run) => run.map(({ x, y }) => `${x},${y}`).join(' '))
