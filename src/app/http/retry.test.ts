import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { selectRoleWithRetry } from '@/app/api/select-role'
import { FakeBackend } from '../testing/fake-backend'
import { ApiError } from './request'
import { createRetryTimer, isAbortError, retryDelayFor } from './retry'

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
const least = () => 0
const failure = (facts: ConstructorParameters<typeof ApiError>[2]) => new ApiError('failed', sent, facts)

test.each([
  ['the hint of the backend', { status: 503, retryAfter: '2' }, 0, 0, 2000],
  ['a long hint', { status: 503, retryAfter: '120' }, 0, 0, 30_000],
  ['a hint beyond the budget', { status: 503, retryAfter: '20' }, 0, 50_000, 5000],
  ['a hint of zero', { status: 503, retryAfter: '0' }, 0, 0, 700],
  ['a blank hint', { status: 503, retryAfter: ' ' }, 0, 0, 700],
  ['no hint', { status: 502 }, 4, 0, 11_200],
  ['many tries', { code: 'ERR_NETWORK' }, 9, 0, 21_000],
  ['a refusal', { status: 404 }, 0, 0, null],
  ['an abort', { code: 'ERR_CANCELED' }, 0, 0, null],
  ['no time for another try', { status: 503 }, 0, 55_000, null],
])('with %s', (_, facts, attempt, now, delay) => {
  const clock = () => now
  expect(retryDelayFor(failure(facts), attempt, 0, clock, least)).toBe(delay)
})

let backend: FakeBackend
beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  backend = new FakeBackend()
})
afterEach(() => vi.useRealTimers())

test('entering a role outlasts a redeploy', async () => {
  const onRetry = vi.fn<(delay: number, attempt: number, failure: unknown) => void>()
  const grant = selectRoleWithRetry('r1', { onRetry })
  await backend.answer('/auth/select-role', 503, undefined, { 'retry-after': '2' })
  await vi.advanceTimersByTimeAsync(1990)
  expect(backend.requests).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(10)
  await backend.answer('/auth/select-role', 200, { role_id: 'r1' })
  expect(await grant).toEqual({ role_id: 'r1' })
  expect(onRetry.mock.calls).toEqual([[2000, 0, expect.objectContaining({ status: 503 })]])
})

test('an abort ends the wait', async () => {
  const stop = new AbortController()
  const entry = selectRoleWithRetry('r1', { signal: stop.signal }).catch((error: unknown) => error)
  await backend.answer('/auth/select-role', 503)
  await vi.advanceTimersByTimeAsync(10)
  stop.abort()
  expect(isAbortError(await entry)).toBe(true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(backend.requests).toHaveLength(1)
})

test('no try outlasts the budget', async () => {
  const entry = expect(selectRoleWithRetry('r1', { retryStartedAtMs: -56_000 })).rejects.toThrow('timeout of 4000ms')
  await vi.advanceTimersByTimeAsync(4000)
  await entry
})

test('a spent budget sends nothing', async () => {
  await expect(selectRoleWithRetry('r1', { retryStartedAtMs: -60_000 })).rejects.toThrow('自动恢复时间已耗尽')
  expect(backend.requests).toEqual([])
})

test('what failed is tried again at once when the device is back online, and only once', async () => {
  const [timer, attempt] = [createRetryTimer(), vi.fn()]
  timer.later(attempt)
  window.dispatchEvent(new Event('online'))
  expect(attempt).toHaveBeenCalledOnce()
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempt).toHaveBeenCalledOnce()
})
