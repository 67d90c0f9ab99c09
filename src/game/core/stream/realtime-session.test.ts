/*
 * Drives a realtime session through lost streams, silence, hidden pages and failed snapshots, with
 * fake timers and a fake connection in place of the network. Each test plays the server by calling
 * the callbacks that the session handed to its newest connection, moves the clock, then checks the
 * session's debug state, its promises and the number of connections opened. The page's visibility,
 * network state, world clock and role are plain variables that a test changes midway. Since those
 * variables and the mocks in `options` are shared, they are set anew before each test, and after
 * it the session must leave no timer and no open connection behind.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/app/http/request'
import { RealtimeFailure, isFatal } from './connection-failure'
import type { StreamConnectionOptions } from './stream-connection'
import { type RealtimeSession, type RealtimeSessionOptions, createRealtimeSession } from './realtime-session'

/**
 * `connectWithRetries` retries only failures with this flag that are not fatal, and returns the
 * last one so that the world is fetched over HTTP instead.
 */
const noNetwork = () => new RealtimeFailure('no network', { httpSnapshotFallbackAllowed: true })
const interrupted = () => new RealtimeFailure('interrupted', { snapshotMayBeInFlight: true })

/** The connections that the session has opened, the last one first. */
let connections: (StreamConnectionOptions & { closed: boolean })[]
let session: RealtimeSession
let visible: boolean
let online: boolean
let paused: boolean // the world's clock
let roleId: string | null

const options = {
  // The getters read the variables at the time of the call, so a test can change them while a
  // recovery is running.
  getWorldId: () => 'w',
  getRoleId: () => roleId,
  isProducerPaused: () => paused,
  isVisible: () => visible,
  isOnline: () => online,
  restoreSnapshot: vi.fn<RealtimeSessionOptions['restoreSnapshot']>(),
  consumeUpdate: vi.fn(),
  refreshAfterSnapshotRestore: vi.fn(async () => true),
  fetchWorldSnapshot: vi.fn(async (): Promise<unknown> => ({})),
  onForegroundRecovery: vi.fn(),
  onAppVersionStale: vi.fn(),
  setError: vi.fn(),
} satisfies RealtimeSessionOptions

/**
 * Looks up the newest connection on every call. After a retry or a repair, the same expression
 * therefore addresses the replacement, not the closed stream.
 */
const stream = () => connections[0]!
const state = () => session.debugState
/**
 * The async variant also runs promise callbacks between timers. The retries need that, because
 * each one awaits a failed connect and then a sleep.
 */
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** Connects, and waits until the first snapshot is 20 seconds old. */
async function connected() {
  const done = session.connect('w', 'mei', { quiet: true })
  stream().onConnected?.({})
  expect(await done).toBe(true)
  // An age of 20 seconds exceeds `lastingSnapshotMs` (10 seconds), so the first repair in a test
  // starts without a delay.
  await wait(20_000)
}

/** Lets every attempt to open the stream fail for lack of network, until the session fetches a snapshot instead. */
async function loseTheStream() {
  // The first two failures are followed by the delays of `foregroundRetryDelaysMs`. The third
  // finds no delay left, so `connectWithRetries` returns the failure; the pause of 0 lets the HTTP
  // request and the follow-up connect run.
  for (const pause of [500, 1500, 0]) {
    stream().onError?.(noNetwork())
    await wait(pause)
  }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Makes anything drawn with Math.random repeatable, so that tests can state delays to the
  // millisecond.
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  visible = online = true
  paused = false
  roleId = 'mei'
  connections = []
  session = createRealtimeSession({
    ...options,
    createConnection(of) {
      const connection = { ...of, closed: false }
      // Puts the newest connection first, where `stream()` expects it. Closing only sets a flag,
      // which `afterEach` checks.
      connections.unshift(connection)
      return { close: () => (connection.closed = true) }
    },
  })
})

afterEach(() => {
  session.reset()
  // Must run before the real timers return, as it counts fake ones. A timer that `reset` forgot,
  // such as a delayed repair, would fail here.
  expect(vi.getTimerCount()).toBe(0)
  expect(connections.every(({ closed }) => closed)).toBe(true)
  vi.useRealTimers()
})

test('a stream without updates is reopened, unless the game is paused', async () => {
  await connected()
  // Together with the 20 seconds in `connected()`, the stream has now been silent for 45 seconds.
  // It is reported as stale but not yet replaced, so an update can still revive it.
  await wait(25_000)
  expect(state()).toMatchObject({ status: 'stale', disruptionNotice: 'server' })
  stream().onUpdate?.('')
  expect(state()).toMatchObject({ status: 'connected', disruptionNotice: null })
  await wait(44_999)
  expect(connections.length).toBe(1)
  await wait(1 + 2500)
  expect(connections.length).toBe(2)
  stream().onConnected?.({})
  expect(state().status).toBe('connected')

  paused = true
  stream().onUpdate?.('')
  await wait(600_000)
  expect(connections.length).toBe(2)
})

test('returning to the page fetches the world only if updates may have been missed', async () => {
  await connected()
  // Focus is a weak trigger: without a stale mark, it fetches nothing, however old the copy is.
  expect(await session.resyncForeground('focus')).toBe(false)
  session.markTransportStale()
  const first = session.resyncForeground('focus')
  const second = session.resyncForeground('visibilitychange')
  expect(connections.length).toBe(2)
  stream().onConnected?.({})
  expect([await first, await second]).toEqual([true, true])
  // This trigger is not weak, but the last resync started less than 1500 ms ago and its snapshot
  // cleared the stale mark, so nothing is fetched.
  expect(await session.resyncForeground('visibilitychange')).toBe(false)
  expect(options.onForegroundRecovery).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ trigger: 'focus', outcome: 'sse-snapshot' }),
  )
})

test('if the stream is unreachable, a snapshot is fetched over HTTP while the stream keeps retrying', async () => {
  await connected()
  session.markTransportStale()
  const recovery = session.resyncForeground('online')
  await loseTheStream()
  expect(await recovery).toBe(true)
  expect(options.restoreSnapshot).toHaveBeenLastCalledWith({}, 'http-foreground-fallback')
  expect(options.refreshAfterSnapshotRestore).toHaveBeenLastCalledWith('mei', 'http-foreground-fallback')
  // This is the connection that `connectQuietly` opened after the HTTP snapshot was applied, not
  // one of the three that failed.
  expect(stream().closed).toBe(false)
  expect(state()).toMatchObject({ status: 'connecting', disruptionNotice: null })
  stream().onConnected?.({})
  expect(state().status).toBe('connected')

  options.fetchWorldSnapshot.mockResolvedValueOnce({ day: 2 })
  session.markTransportStale()
  void session.resyncForeground('online')
  await loseTheStream()
  expect(options.restoreSnapshot).toHaveBeenLastCalledWith({ day: 2 }, 'http-foreground-fallback')
})

test.each([
  ['causes a fatal failure if it cannot be applied', new Error('broken'), 'fatal'],
  [
    'does not stop the stream from retrying if it needs a newer client',
    new RealtimeFailure('old page', { appVersionStale: true }),
    'connecting',
  ],
])('a snapshot fetched over HTTP %s', async (_, refusal, status) => {
  await connected()
  session.markTransportStale()
  const recovery = session.resyncForeground()
  // Set only after `connected()`, whose first snapshot would otherwise use up the refusal. A plain
  // error is wrapped as fatal by `landFetched`, which ends the retrying; a stale version is passed
  // on as it is, and the stream is opened again.
  options.restoreSnapshot.mockImplementationOnce(() => {
    throw refusal
  })
  await loseTheStream()
  expect(await recovery).toBe(false)
  expect([state().status, options.onAppVersionStale.mock.calls.length]).toEqual([status, status === 'fatal' ? 0 : 1])
})

test('a snapshot that was requested before the page was hidden is applied when it is visible again', async () => {
  await connected()
  options.restoreSnapshot.mockClear()
  let answer!: (snapshot: unknown) => void
  options.fetchWorldSnapshot.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)))
  session.markTransportStale()
  const first = session.resyncForeground()
  await loseTheStream()
  // Aborts the first recovery while its request is still pending. The second one finds that
  // request in `fetching` and shares it, so one answer makes the first resolve to false and the
  // second to true.
  session.markTransportStale()
  const second = session.resyncForeground('visibilitychange')
  await loseTheStream()
  answer({})
  expect([await first, await second]).toEqual([false, true])
  expect([options.fetchWorldSnapshot, options.restoreSnapshot].map((call) => call.mock.calls.length)).toEqual([1, 1])
})

test('a failed recovery is repeated when the page gets focus', async () => {
  await connected()
  const sent = { method: 'GET', path: '/game/state/world', timeout: 20_000, startedAt: 0, retried: false } as const
  const gateways = new ApiError('no backend', sent, { status: 404, isBackends: false })
  options.fetchWorldSnapshot.mockRejectedValueOnce(gateways)
  session.markTransportStale()
  const recovery = session.resyncForeground()
  await loseTheStream()
  expect(await recovery).toBe(false)
  expect(state().status).toBe('connecting')
  const before = connections.length
  // Works although focus is a weak trigger, because the failed recovery has set `needsSnapshot`
  // again.
  void session.resyncForeground('focus')
  expect(connections.length).toBe(before + 1)
})

test('connecting without an access token ends without an error message', async () => {
  const done = session.connect('w', 'mei', { quiet: true })
  stream().onError?.(new RealtimeFailure('no token', { fatal: true, sessionEnded: true }))
  expect(await done).toBe(false)
  expect(options.setError).not.toHaveBeenCalled()
})

test('a notice about a lost connection appears only after a while, and names network or server as cause', async () => {
  await connected()
  stream().onError?.(interrupted())
  await wait(5000)
  stream().onOpen?.()
  stream().onReconnect?.()
  // 5000 + 9999 ms is 1 ms short of the 15 seconds before a notice. The time counts from the
  // interruption; reopening the stream does not restart it.
  await wait(9999)
  expect(state().disruptionNotice).toBeNull()
  await wait(1)
  expect(state().disruptionNotice).toBe('server')
  stream().onConnected?.({})
  expect(state().disruptionNotice).toBeNull()

  stream().onError?.(interrupted())
  await wait(15_000)
  stream().onOpen?.()
  await wait(2999)
  expect(state().disruptionNotice).toBe('network') // the snapshot may be on its way
  await wait(1)
  expect(state().disruptionNotice).toBe('server')
})

test('a stream that has reopened by itself is not replaced while its snapshot is missing', async () => {
  await connected()
  stream().onError?.(interrupted())
  stream().onReconnect?.()
  stream().onUpdate?.('')
  await wait(60_000)
  expect(connections.length).toBe(1)
})

test('the world is fetched again after growing delays if repairs do not help', async () => {
  await connected()
  // The snapshot delivered at the end of each round is younger than 10 seconds at the next repair,
  // so `repairs` keeps growing: 0 gives no delay, then `backoff(0)` gives 1000 ms, `backoff(1)`
  // 2000 and `backoff(2)` 4000.
  for (const delay of [0, 1000, 2000, 4000]) {
    const before = connections.length
    session.repair('broken chain')
    if (delay) await wait(delay - 1)
    expect(connections.length).toBe(delay ? before : before + 1)
    await wait(1)
    expect(connections.length).toBe(before + 1)
    stream().onConnected?.({})
  }
  session.repair('broken chain')
  void session.resyncForeground('focus') // the player is back before the delayed repair
  stream().onConnected?.({})
  // No seventh connection may appear, since the resync on focus cancelled the repair timer. The
  // snapshot is now exactly 10 seconds old, which resets `repairs`, so the next repair starts at
  // once.
  await wait(10_000)
  expect(connections.length).toBe(6)
  session.repair('broken chain')
  expect(connections.length).toBe(7)
})

test('a hidden page reconnects only when it is visible again', async () => {
  await connected()
  visible = false
  stream().onError?.(interrupted())
  await wait(15_000)
  expect(state().disruptionNotice).toBeNull()
  session.repair('a request of before has failed')
  await wait(60_000)
  expect(connections.map(({ closed }) => closed)).toEqual([true])
  visible = true
  void session.resyncForeground('visibilitychange')
  expect(connections.length).toBe(2)
})

test('leaving a resident cancels the running recovery', async () => {
  await connected()
  session.markTransportStale()
  const recovery = session.resyncForeground()
  stream().onError?.(noNetwork())
  roleId = 'bo'
  session.reset()
  // Outlasts both retry delays, so a retry that survived the reset would show up as a third
  // connection.
  await wait(5000)
  expect(await recovery).toBe(false)
  expect(state().status).toBe('idle')
  expect(connections.length).toBe(2)
})

test('an outdated client stops its recovery, and stays in a fatal state until a snapshot arrives', async () => {
  await connected()
  session.markTransportStale()
  const recovery = session.resyncForeground()
  stream().onError?.(new RealtimeFailure('426', { appVersionStale: true }))
  expect(options.onAppVersionStale).toHaveBeenCalledOnce()
  session.failFatal(new RealtimeFailure('outdated', { fatal: true, appVersionStale: true }))
  expect(await recovery).toBe(false)
  expect(state()).toMatchObject({ status: 'fatal', lastError: expect.stringContaining('outdated') })

  // Keeps the fatal status but still sets `needsSnapshot`, so the next resync can bring a snapshot
  // and end the fatal state.
  session.markTransportStale() // as when the page is hidden
  expect(state().status).toBe('fatal')
  const again = session.resyncForeground('visibilitychange')
  stream().onConnected?.({})
  expect(await again).toBe(true)
})

test('after a problem during the first load, the world is fetched again, on a hidden page once it is visible', async () => {
  const load = (breaksAt: () => void) =>
    session.runInitialize('w', 'mei', async () => {
      const done = session.connect('w', 'mei', { quiet: true })
      stream().onConnected?.({})
      // Comes after the snapshot, because applying one clears `needsSnapshot`. During the load no
      // resync starts; the mark is only kept, and `runInitialize` acts on it once the body has
      // ended.
      breaksAt()
      return done
    })
  expect(await load(() => session.repair('broken chain'))).toBe(true)
  expect(connections.length).toBe(2)
  stream().onConnected?.({})
  await load(() => void session.resyncForeground('no way home', { isDue: true }))
  expect(connections.length).toBe(4)

  // The load opens the fifth connection. As the page is hidden at its end, `markTransportStale`
  // closes the stream, and the sixth opens only when the page is shown.
  await load(() => (visible = false))
  expect(connections.every(({ closed }) => closed)).toBe(true)
  expect(state().status).toBe('stale')
  visible = true
  void session.resyncForeground('visibilitychange')
  expect(connections.length).toBe(6)
})

test('the first connect fails only after a fatal failure, not after an interruption', async () => {
  const done = session.connect('w', 'mei', { quiet: true })
  stream().onError?.(noNetwork())
  stream().onError?.(interrupted())
  expect(state().status).toBe('disconnected')
  expect(options.setError).not.toHaveBeenCalled()
  stream().onError?.(new RealtimeFailure('forbidden', { fatal: true }))
  expect(isFatal(await done.catch((error: unknown) => error))).toBe(true)
  expect(options.setError).toHaveBeenCalledExactlyOnceWith('forbidden')
})

test('no connection is attempted while offline', async () => {
  await connected()
  online = false
  session.markTransportStale()
  expect(await session.resyncForeground('visibilitychange')).toBe(false)
  expect(connections.length).toBe(1)
  await wait(15_000)
  expect(state()).toMatchObject({ status: 'stale', disruptionNotice: 'network' })
})

test('focusing the page while offline does not clear a fatal failure', async () => {
  await connected()
  session.failFatal(new RealtimeFailure('outdated', { fatal: true }))
  online = false
  session.markTransportStale()
  // The offline branch returns early for a fatal status, before it would raise a notice or set the
  // status to stale.
  await session.resyncForeground('focus')
  expect(state()).toMatchObject({ status: 'fatal', disruptionNotice: null })
})

test('while repairs of the stream are delayed, the notice names the server, not the network, as the cause', async () => {
  await connected()
  for (let repairs = 0; repairs < 8; repairs += 1) {
    const before = connections.length
    session.repair('bad update')
    // Polls, because the delay differs from round to round. The first repair connects at once and
    // skips the loop.
    while (connections.length === before) await wait(100)
    stream().onConnected?.({})
    await wait(0)
  }
  session.repair('bad update')
  await wait(25_000)
  // A status of stale shows that the ninth repair is still waiting: `fetchWorldAnew` would have
  // replaced it. The cause comes from `repair`, which marks the copy stale with 'server'.
  expect(state()).toMatchObject({ status: 'stale', disruptionNotice: 'server' })
})
