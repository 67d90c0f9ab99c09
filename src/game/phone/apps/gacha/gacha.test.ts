/*
 * Checks the price and limit arithmetic of drawTerms directly, then the texts of the gacha app
 * under the same rules. The direct tests need only a clock and at most four role counters; the app
 * test adds one card set.
 */
import { expect, test } from 'vitest'
import type { GachaConfig } from '@/game/core/stores/game-config'
import { openPhone } from '../../testing/open-phone'
import { drawTerms } from './draw-terms'

/**
 * Happy hour runs from minute 1170 (19:30) to 1260 (21:00). The counts are listed out of order,
 * yet 10 must be chosen as the multi-draw.
 */
const rules: GachaConfig = {
  card_sets: [],
  base_price_by_count: { 1: 15, 10: 140, 5: 70 },
  daily_draw_limit: 5,
  daily_spend_limit: 100,
  happy_hour: {
    title: '',
    active_weekdays: [5],
    start_minute: 1170,
    end_minute: 1260,
    price_numerator: 1,
    price_denominator: 2,
  },
}

// The rows sit on both edges of the window, plus a time inside it on the wrong weekday. Half of 15
// is expected as 7, which fixes the rounding.
test.each([
  [5, '19:29', 15, 140],
  [5, '19:30', 7, 70],
  [5, '21:00', 15, 140],
  [4, '20:00', 15, 140],
])(
  'cards cost half on weekday 5 from 19:30 to 21:00: on weekday %i at %s, one costs %i and ten cost %i',
  (day_of_week, modern_time, singlePrice, multiPrice) => {
    const terms = drawTerms(rules, { day_of_week, modern_time, day_number: 1 }, null)
    expect(terms).toMatchObject({ singlePrice, multiCount: 10, multiPrice })
  },
)

test('the daily draw and spending limits reset each day, and what is left of them is never negative', () => {
  const role = {
    gacha_draw_quota_day_number: 3,
    gacha_draw_quota_used: 9,
    gacha_spend_day_number: 4,
    gacha_spend_used: 120,
  }
  // The two counters carry different days, so on either day one is current and the other stale. On
  // day 4 the spending of 120 is still reported in full, and only the remainder stops at 0.
  const on = (day_number: number) => drawTerms(rules, { day_of_week: 0, modern_time: '08:00', day_number }, role)
  expect(on(3)).toMatchObject({ drawsLeft: 0, spent: 0, spendingLeft: 100 })
  expect(on(4)).toMatchObject({ drawsLeft: 5, spent: 120, spendingLeft: 0 })
})

test('the card app shows prices, the spending limit and how many cards of a set are missing', async () => {
  const cards = ['a', 'b', 'c'].map((name) => ({ template_id: name, name, rarity: 'common', description: '' }))
  const phone_gacha = { ...rules, card_sets: [{ key: 'cats', name: 'Cats', cards }] }
  const { phone } = await openPhone('gacha', { config: { phone_gacha } })
  expect(phone.text()).toMatch(/Single \$15 · 10-pull \$140.*\$0\/\$100.*Cats3 missing0\/3/)
})
