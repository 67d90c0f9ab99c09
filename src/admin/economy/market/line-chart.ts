/** Where a line chart's points lie in its box of 100 by 100. */
const TOP = 18 // room for the highest value's label
const HEIGHT = 74

/**
 * Null days yield no point but keep their slot on the x axis, so the line runs straight across a
 * gap.
 */
export function placeLine(series: (number | null)[], reference: number | null) {
  const known = series.flatMap((value, index) => (value === null ? [] : [{ index, value }]))
  const values = known.map(({ value }) => value)
  const range = reference === null ? values : [...values, reference]
  const least = Math.min(...range)
  // If all values are equal the span is 0; using 1 avoids dividing by zero and puts the points at
  // y = 92.
  const span = Math.max(...range) - least || 1
  const heightOf = (value: number) => TOP + (1 - (value - least) / span) * HEIGHT
  // These are positions in `known`, not in `series`. Ties label the first lowest and the last
  // highest point.
  const [lowest, highest] = [values.indexOf(Math.min(...values)), values.lastIndexOf(Math.max(...values))]
  const points = known.map(({ index, value }, at) => ({
    index,
    value,
    x: ((index + 0.5) / series.length) * 100,
    y: heightOf(value),
    labelled: [0, known.length - 1, lowest, highest].includes(at),
  }))
  return {
    points,
    line: points.map(({ x, y }) => `${x.toFixed(2)},${y.toFixed(2)}`).join(' '),
    referenceY: reference === null ? null : heightOf(reference),
  }
}
