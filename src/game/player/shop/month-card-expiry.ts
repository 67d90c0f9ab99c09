import type { MonthCardTerms } from '@/app/api/shop'
import { parseServerTime } from '@/app/format/server-time'
import { DAY_MS } from '@/game/shared/month-card/month-card'

export function monthCardExpiryAfterUse({ expires_at, duration_days }: MonthCardTerms, now: number): string {
  const from = Math.max(parseServerTime(expires_at)?.getTime() ?? 0, now)
  return new Date(from + duration_days * DAY_MS).toISOString()
}
