/*
 * Drives `createSseConnection` with fake timers, fake event sources and a mocked ticket request,
 * so that a test decides when a stream opens, fails or delivers a snapshot. `connect` starts a
 * connection and lets the ticket request finish; `source()` then sends events to the newest
 * stream. The assertions look at how many streams were opened and at the last failure that reached
 * `onError`. `sources` and the mocked ticket are set up afresh before each test. Afterwards the
 * connection is closed, and it must leave no timer behind.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getStreamTicket } from '@/app/api/game-state'
import { ApiError } from '@/app/http/request'
import { fakeEventSources } from '../testing/fake-event-source'
import { RealtimeFailure } from './connection-failure'
import { type StreamConnectionOptions, createSseConnection } from './stream-connection'

vi.mock('@/app/api/game-state', () => ({ getStreamTicket: vi.fn() }))

let sources: ReturnType<typeof fakeEventSources>

/**
 * Builds the error with which a ticket request rejects. `appVersionStale` is assigned to the
 * finished error, and is false unless the case sets it.
 */
const refused = (facts: { status?: number; code?: string; isBackends?: boolean; appVersionStale?: boolean }) => {
  const sent = { method: 'POST', path: '/game/stream-ticket', timeout: 10_000, startedAt: 0, retried: false } as const
  return Object.assign(new ApiError('no ticket', sent, facts), { appVersionStale: facts.appVersionStale ?? false })
}

let connection: { close(): void } | undefined

async function connect(options: Partial<StreamConnectionOptions> = {}) {
  const onError = vi.fn<(failure: RealtimeFailure) => void>()
  connection = createSseConnection({ worldId: 'w', roleId: 'mei', onError, ...options })
  // Advancing by 0 ms lets the pending promises run. Without it, the ticket would not have arrived
  // yet, and no stream would exist when `connect` returns.
  await vi.advanceTimersByTimeAsync(0)
  // `failure` is a function, so it reads the latest call at the time of the assertion. It returns
  // undefined if no error was reported.
  return { onError, failure: () => onError.mock.lastCall?.[0] }
}

const source = () => sources.at(-1)!

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(Math, 'random').mockReturnValue(0.5) // no jitter
  sources = fakeEventSources()
  localStorage.setItem('access_token', 'token')
  vi.mocked(getStreamTicket).mockReset().mockResolvedValue({ ticket: 't 1' })
})

afterEach(() => {
  connection?.close()
  // Checked after `close`, which clears the retry and snapshot timers, and before the real timers
  // return, because the count belongs to the fake ones.
  expect(vi.getTimerCount()).toBe(0)
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('a lost stream is reopened after growing delays, which a snapshot resets', async () => {
  const onReconnect = vi.fn()
  const { onError } = await connect({ onReconnect })
  // The mocked ticket contains a space, which shows that the ticket is encoded for the URL.
  expect(source().url).toBe('/api/game/stream?world_id=w&ticket=t%201')
  source().send('open')
  // The delays double although every stream opens again: opening doesn't reset `attempts`, so the
  // retries count 0, 1, 2.
  for (const delay of [1000, 2000, 4000]) {
    source().send('error')
    expect(source().isOpen).toBe(false)
    await vi.advanceTimersByTimeAsync(delay - 1)
    // Counted one millisecond before the delay ends. A stream that opened too early would already
    // be included here, and the check for one more would fail.
    const before = sources.length
    await vi.advanceTimersByTimeAsync(1)
    expect(sources.length).toBe(before + 1)
    source().send('open')
  }
  // The first `open` follows no failure, so it isn't a reconnect. The three failures in the loop
  // give three errors and three reconnects.
  expect([onReconnect, onError].map((call) => call.mock.calls.length)).toEqual([3, 3])
  source().send('resync', {})
  source().send('error')
  await vi.advanceTimersByTimeAsync(1000)
  // One stream at the start, three from the loop and one now make 5. Waiting 1000 ms is enough
  // because the resync set `attempts` back to 0.
  expect(sources.length).toBe(5)
})

test.each([
  ['a refusal by the backend is fatal', { status: 403 }, { fatal: true, disruption: 'server' }],
  ['a refusal by a proxy is not fatal', { status: 404, isBackends: false }, { fatal: false, disruption: 'server' }],
  [
    'an outdated client keeps retrying',
    { status: 426, appVersionStale: true },
    { fatal: false, appVersionStale: true },
  ],
  [
    'status 429 (too many requests) is not fatal',
    { status: 429 },
    { fatal: false, httpSnapshotFallbackAllowed: false },
  ],
  ['status 408 (request timeout) is not fatal', { status: 408 }, { fatal: false }],
  [
    'without a network, a snapshot may be fetched over HTTP instead',
    { code: 'ERR_NETWORK' },
    { httpSnapshotFallbackAllowed: true },
  ],
  [
    'after a timeout, no snapshot may be fetched over HTTP instead',
    { code: 'ECONNABORTED' },
    { httpSnapshotFallbackAllowed: false },
  ],
])('request for a stream ticket: %s', async (_, facts, expected) => {
  // Rejects the first request only. A retry gets the ticket from `beforeEach`, so it can open a
  // stream.
  vi.mocked(getStreamTicket).mockRejectedValueOnce(refused(facts))
  const { failure } = await connect()
  expect(failure()).toMatchObject(expected)
  await vi.advanceTimersByTimeAsync(1000)
  // The refusal came before any stream was created. A fatal failure therefore leaves none, and any
  // other leads to exactly one after the first delay.
  expect(sources.length).toBe(failure()?.fatal ? 0 : 1)
})

test('a response without the requested stream ticket is a fatal failure', async () => {
  vi.mocked(getStreamTicket).mockResolvedValueOnce({} as never)
  const { failure } = await connect()
  expect(failure()).toMatchObject({ fatal: true, message: 'SSE ticket 响应缺少 ticket' })
  expect(sources).toEqual([])
})

test('connecting without an access token is a fatal failure, and asks the player to sign in', async () => {
  localStorage.removeItem('access_token')
  const onExpired = vi.fn()
  // `once` removes the listener after the event, so that it doesn't stay on the window for later
  // tests.
  window.addEventListener('auth:session-expired', onExpired, { once: true })
  const { failure } = await connect()
  expect(failure()).toMatchObject({ fatal: true, sessionEnded: true })
  expect(onExpired).toHaveBeenCalledOnce()
})

/**
 * Makes a snapshot handler that throws the given error, as if the snapshot could not be applied.
 */
const refuse = (error: Error) => () => {
  throw error
}

test.each([
  ['that is not JSON is a fatal failure', {}, '{', 'SSE connected JSON 解析失败', true],
  [
    'that cannot be applied is a fatal failure',
    { onConnected: refuse(new Error('why')) },
    {},
    'SSE connected 处理失败: why',
    true,
  ],
  [
    'with a newer protocol is not a fatal failure',
    { onConnected: refuse(new RealtimeFailure('too old', { appVersionStale: true })) },
    {},
    'too old',
    false,
  ],
])('a snapshot %s', async (_, options, data, message, fatal) => {
  const { failure } = await connect(options)
  source().send('connected', data)
  // When JSON parsing fails, the message ends with the parser's own text, so the test looks for
  // the known part.
  expect(failure()).toMatchObject({ fatal, message: expect.stringContaining(message) })
  expect(source().isOpen).toBe(false)
})

test('a stream that opens but sends no snapshot is closed and reopened', async () => {
  const { failure } = await connect()
  source().send('open')
  // The `open` event doesn't stop the wait for the first snapshot, which began when the stream was
  // created.
  await vi.advanceTimersByTimeAsync(45_000)
  expect(failure()).toMatchObject({ fatal: false, disruption: 'server' })
  await vi.advanceTimersByTimeAsync(1000)
  source().send('connected', {})
  // Once a snapshot has landed, its timer is gone. Five minutes without events therefore don't
  // make this connection open a third stream.
  await vi.advanceTimersByTimeAsync(300_000)
  expect(sources.length).toBe(2)
})

test('a connection closed while it requests its ticket opens no stream and reports no error', async () => {
  // This request stays pending until its signal is aborted, so `close` surely comes while the
  // ticket is still awaited. The rejection then arrives at a connection that is already closed.
  vi.mocked(getStreamTicket).mockImplementation((_world, _role, signal) => {
    return new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(refused({}))))
  })
  const { onError } = await connect()
  connection?.close()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sources.length).toBe(0)
  expect(onError).not.toHaveBeenCalled()
})
