import { roundToDecimals, toFiniteNumber } from '@/app/format/arithmetic'

/** The points of a polyline in a box of 100 by 32, with the highest price at the top. */
export function sparklinePoints(bars: readonly { price?: unknown }[]): string {
  if (bars.length === 1) return '0,16 100,16'
  const prices = bars.map(({ price }) => toFiniteNumber(price))
  const lowest = Math.min(...prices)
  const range = Math.max(...prices) - lowest
  return prices
    .map((price, index) => {
      const x = (index / (prices.length - 1)) * 100
      const y = range ? 30 - ((price - lowest) / range) * 28 : 16
      return `${roundToDecimals(x, 2)},${roundToDecimals(y, 2)}`
    })
    .join(' ')
}
