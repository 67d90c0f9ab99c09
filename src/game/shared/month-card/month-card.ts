/** Loads a resident's month card: a purchase with benefits for 30 days, such as more interactions and energy. */
import { getMonthCard } from '@/app/api/shop'
import { parseServerTime } from '@/app/format/server-time'

export interface MonthCardState {
  until: string | null
  unused: number
}

export const DAY_MS = 86_400_000
const monthCardAttentionDays = 3
const FRESH_MS = 300_000

const cache = new Map<string, { state: MonthCardState; fetchedAt: number }>()
const changes = new Map<string, number>() // role → number of changes; an answer requested before a change is outdated

/**
 * Answers from the cache for up to five minutes. If the state is invalidated while a request is
 * under way, its answer is dropped and the load starts over. A failed request rejects and stores
 * nothing, so the next call asks again.
 */
export async function fetchMonthCardState(roleId: string): Promise<MonthCardState> {
  const held = cache.get(roleId)
  if (held && Date.now() - held.fetchedAt < FRESH_MS) return held.state
  const askedAt = changes.get(roleId)
  const answer = await getMonthCard(roleId)
  if (askedAt !== changes.get(roleId)) return fetchMonthCardState(roleId)
  const state = { until: answer.month_card_expires_at ?? null, unused: answer.unused_month_cards ?? 0 }
  cache.set(roleId, { state, fetchedAt: Date.now() })
  return state
}

export function invalidateMonthCardState(roleId: string): void {
  // Deleting alone isn't enough: a request under way would store its old answer afterwards. The
  // raised count tells it to ask again.
  cache.delete(roleId)
  changes.set(roleId, (changes.get(roleId) ?? 0) + 1)
}

/**
 * A day that has begun counts in full: 1.5 days give 2. A past end gives 0, as does a missing
 * date, which counts as 1970.
 */
export function monthCardDaysLeft(until: string | null, now: number = Date.now()): number {
  const end = parseServerTime(until)?.getTime() ?? 0
  return Math.max(0, Math.ceil((end - now) / DAY_MS))
}

export function monthCardNeedsAttention({ until, unused }: MonthCardState, now: number = Date.now()): boolean {
  const daysLeft = monthCardDaysLeft(until, now)
  return unused > 0 || (daysLeft > 0 && daysLeft <= monthCardAttentionDays)
}
