export type MarketDirection = 'up' | 'down' | 'flat'

export function marketDirection(change: number): MarketDirection {
  if (!Number.isFinite(change)) throw new Error(`行情方向只接受有限数字: ${change}`)
  return change > 0 ? 'up' : change < 0 ? 'down' : 'flat'
}

const FLAT_BELOW = 0.05 // percent; smaller changes are shown as 0.0

export const changeDirection = (percent: number | null): MarketDirection =>
  percent === null || Math.abs(percent) < FLAT_BELOW ? 'flat' : marketDirection(percent)
