/*
 * Derives the current draw prices and the rest of the daily limits from the rules, clock and role
 * passed in, without keeping any state. The clock decides both whether happy hour applies and
 * whether the role's counters belong to today.
 */
import type { GachaConfig } from '@/game/core/stores/game-config'
import type { GameTime } from '@/game/core/world/records'
import type { RoleDetails } from '@/game/core/world/role-details'

type Clock = Pick<GameTime, 'modern_time' | 'day_of_week' | 'day_number'>

function isHappyHour({ happy_hour: hour }: GachaConfig, clock: Clock | null): boolean {
  if (!clock || !hour.active_weekdays.includes(clock.day_of_week)) return false
  const [hours = 0, minutes = 0] = clock.modern_time.split(':').map(Number)
  const minute = hours * 60 + minutes
  // The end is exclusive: with 1170 to 1260, 19:30 is inside and 21:00 is not.
  return hour.start_minute <= minute && minute < hour.end_minute
}

/** Returns what a draw costs now, and what is left of today's limits. */
export function drawTerms(rules: GachaConfig, clock: Clock | null, role: RoleDetails | null) {
  const { base_price_by_count: prices, happy_hour: hour } = rules
  const happyHour = isHappyHour(rules, clock)
  const priceOf = (count: number) => {
    const regular = prices[count] ?? 0
    // Rounds down after multiplying, so 15 at 1/2 costs 7.
    return happyHour ? Math.floor((regular * hour.price_numerator) / hour.price_denominator) : regular
  }
  // A counter saved under another day counts as 0, so nothing has to clear it at midnight. A
  // missing role also gives 0.
  const today = (day: number | undefined, used = 0) => (day === clock?.day_number ? used : 0)
  // Object keys are strings and need converting before the largest count can be picked.
  const multiCount = Math.max(...Object.keys(prices).map(Number))
  const spent = today(role?.gacha_spend_day_number, role?.gacha_spend_used)
  const drawn = today(role?.gacha_draw_quota_day_number, role?.gacha_draw_quota_used)
  return {
    happyHour,
    singlePrice: priceOf(1),
    multiCount,
    multiPrice: priceOf(multiCount),
    spent,
    spendingLeft: Math.max(0, rules.daily_spend_limit - spent),
    drawsLeft: Math.max(0, rules.daily_draw_limit - drawn),
  }
}
