import { expect, test } from 'vitest'
import { ApiError } from './http'
import { isClientError } from './kept-request'

test.each([
  [{ status: 400 }, true],
  [{ status: 499 }, true],
  [{ status: 401 }, false],
  [{ status: 429 }, false],
  [{ status: 500 }, false],
  [{ code: 'ERR_NETWORK' }, false],
])('%o is an answer for good: %s', (facts, final) => {
  const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
  expect(isClientError(new ApiError('failed', sent, facts))).toBe(final)
})
