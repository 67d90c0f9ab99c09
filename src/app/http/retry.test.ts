import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { selectRoleWithRetry } from '@/app/api/select-role'
import { FakeBackend } from '../testing/fake-backend'
import { ApiError } from './request'
import { createRetryTimer, isAbortError, retryDelayFor } from './retry'

const sent = { method: 'POST', path: '/a', timeout: 1, startedAt: 0, retried: false } as const
const least = () => 0
const failure = (facts: ConstructorParameters<typeof ApiError>[2]) => new ApiError('failed', sent, facts)

test.each([
  ["follows the backend's Retry-After", { status: 503, retryAfter: '2' }, 0, 0, 2000],
  ['is 30 seconds at most, even if Retry-After is longer', { status: 503, retryAfter: '120' }, 0, 0, 30_000],
  ['never exceeds the time left for retries', { status: 503, retryAfter: '20' }, 0, 50_000, 5000],
  ['ignores a Retry-After of zero', { status: 503, retryAfter: '0' }, 0, 0, 700],
  ['ignores a blank Retry-After', { status: 503, retryAfter: ' ' }, 0, 0, 700],
  ['grows with the number of attempts', { status: 502 }, 4, 0, 11_200],
  ['stops growing after many attempts', { code: 'ERR_NETWORK' }, 9, 0, 21_000],
  ['is null for a 404, which is not retried', { status: 404 }, 0, 0, null],
  ['is null for an aborted request, which is not retried', { code: 'ERR_CANCELED' }, 0, 0, null],
  ['is null when too little time is left for another attempt', { status: 503 }, 0, 55_000, null],
])('the retry delay %s', (_, facts, attempt, now, delay) => {
  const clock = () => now
  expect(retryDelayFor(failure(facts), attempt, 0, clock, least)).toBe(delay)
})

let backend: FakeBackend
beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  backend = new FakeBackend()
})
afterEach(() => vi.useRealTimers())

test('selecting a role is retried after a 503, once its Retry-After has passed', async () => {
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

test('aborting the selection of a role ends its retries', async () => {
  const stop = new AbortController()
  const entry = selectRoleWithRetry('r1', { signal: stop.signal }).catch((error: unknown) => error)
  await backend.answer('/auth/select-role', 503)
  await vi.advanceTimersByTimeAsync(10)
  stop.abort()
  expect(isAbortError(await entry)).toBe(true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(backend.requests).toHaveLength(1)
})

test('selecting a role times out when the total time for retries is used up', async () => {
  const entry = expect(selectRoleWithRetry('r1', { retryStartedAtMs: -56_000 })).rejects.toThrow('timeout of 4000ms')
  await vi.advanceTimersByTimeAsync(4000)
  await entry
})

test('selecting a role sends nothing if no time for retries is left', async () => {
  await expect(selectRoleWithRetry('r1', { retryStartedAtMs: -60_000 })).rejects.toThrow('自动恢复时间已耗尽')
  expect(backend.requests).toEqual([])
})

test('a pending retry runs at once when the device is back online, and only once', async () => {
  const [timer, attempt] = [createRetryTimer(), vi.fn()]
  timer.later(attempt)
  window.dispatchEvent(new Event('online'))
  expect(attempt).toHaveBeenCalledOnce()
  window.dispatchEvent(new Event('online'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempt).toHaveBeenCalledOnce()
})
