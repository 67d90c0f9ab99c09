/** Which way a price has gone, and the tones in which a figure may be shown. */
export type MarketDirection = 'up' | 'down' | 'flat'
export type StatusTone = 'default' | 'good' | 'info' | 'warn' | 'danger'

export function marketDirection(change: number): MarketDirection {
  if (!Number.isFinite(change)) throw new Error(`行情方向只接受有限数字: ${change}`)
  return change > 0 ? 'up' : change < 0 ? 'down' : 'flat'
}
