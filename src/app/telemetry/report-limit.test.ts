import { expect, test } from 'vitest'
import { createReportRateLimiter } from './report-limit'

test('crash reports are limited to one a minute for each key, and to 20 a minute in total', () => {
  const limiter = createReportRateLimiter()
  expect([0, 30_000, 59_999, 60_000].map((now) => limiter.shouldSend('same', now))).toEqual([true, false, false, true])
  const keys = Array.from({ length: 21 }, (_, index) => `key ${index}`)
  expect(keys.filter((key) => limiter.shouldSend(key, 60_001))).toHaveLength(19)
  expect(limiter.shouldSend('key 20', 120_000)).toBe(true)
})
