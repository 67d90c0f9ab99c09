/** Which way a price has gone, and the tones in which a figure may be shown. */
const DIRECTIONS = ['up', 'down', 'flat'] as const
const STATUS_TONES = ['default', 'good', 'info', 'warn', 'danger'] as const

export type MarketDirection = (typeof DIRECTIONS)[number]
export type StatusTone = (typeof STATUS_TONES)[number]

export const isMarketDirection = (value: unknown): value is MarketDirection => DIRECTIONS.some((one) => one === value)
export const isStatusTone = (value: unknown): value is StatusTone => STATUS_TONES.some((one) => one === value)

export function marketDirection(change: number): MarketDirection {
  if (!Number.isFinite(change)) throw new Error(`行情方向只接受有限数字: ${change}`)
  return change > 0 ? 'up' : change < 0 ? 'down' : 'flat'
}
