/** Which way a price has gone. */
export type MarketDirection = 'up' | 'down' | 'flat'

export function marketDirection(change: number): MarketDirection {
  if (!Number.isFinite(change)) throw new Error(`行情方向只接受有限数字: ${change}`)
  return change > 0 ? 'up' : change < 0 ? 'down' : 'flat'
}
