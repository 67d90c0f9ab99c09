/*
 * Checks the count of days and the mark on the shop button at their limits, then the cache, with a
 * fake backend and a shifted clock.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { FakeBackend } from '@/app/testing/fake-backend'
import {
  DAY_MS,
  fetchMonthCardState,
  invalidateMonthCardState,
  monthCardDaysLeft,
  monthCardNeedsAttention,
} from './month-card'

const PATH = '/shop/month-card'
const readUntil = async () => (await fetchMonthCardState('mei')).until
const until = (month_card_expires_at: string) => ({ month_card_expires_at, unused_month_cards: 0 })

afterEach(() => void vi.useRealTimers())

test.each([
  [1.5, 0, 2, true],
  [3, 0, 3, true],
  [3.001, 0, 4, false],
  [-1, 0, 0, false],
  [-1, 1, 0, true],
])(
  'a month card that ends in %d days, with %i unused cards, has %i days left; the shop button is marked: %s',
  (days, unused, left, attention) => {
    // With 0 as the present, 3.001 days round up to 4 and so fall outside the three days that call
    // for attention.
    const end = new Date(days * DAY_MS).toISOString()
    expect([monthCardDaysLeft(end, 0), monthCardNeedsAttention({ until: end, unused }, 0)]).toEqual([left, attention])
  },
)

test('the month card state is cached for five minutes; a response requested before a change is ignored', async () => {
  const backend = new FakeBackend()
  const read = readUntil()
  invalidateMonthCardState('mei')
  // Answers the request made before the change. It is dropped, and the same read asks a second
  // time.
  await backend.answer(PATH, 200, until('before'))
  await backend.answer(PATH, 200, until('after'))
  expect(await read).toBe('after')

  // 290 seconds are still fresh, so there are 2 requests as before; ten more reach the limit of
  // 300.
  vi.setSystemTime(Date.now() + 290_000)
  expect([await readUntil(), backend.requests.length]).toEqual(['after', 2])
  vi.setSystemTime(Date.now() + 10_000)
  const failed = readUntil().catch(() => 'failed')
  await backend.answer(PATH, 503)
  expect(await failed).toBe('failed')
})
