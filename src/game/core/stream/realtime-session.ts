import { readonly, shallowReactive } from 'vue'
import { abortableSleep } from '@/app/api/retry'
import { setRealtimeContext } from '@/app/telemetry/crash-reports'
import { backoff } from './backoff'
import { createDisruptionNotice } from './disruption-notice'
import { type Disruption, RealtimeFailure, disruptionOf, isFatal, isStaleVersion, messageOf } from './realtime-failure'
import { producerLivenessTimeoutMs, createSilenceWatch } from './silence-watch'
import { type StreamConnection, type StreamConnectionOptions, createSseConnection } from './stream-connection'

type RealtimeStatus =
  | 'idle'
  | 'initializing'
  | 'connecting'
  | 'connected'
  | 'stale' // what we hold can no longer be trusted
  | 'resyncing'
  | 'disconnected' // the connection is coming back by itself
  | 'fatal' // nothing comes back by itself

export type SnapshotReason = 'sse-connected' | 'sse-resync' | 'http-foreground-fallback'

interface RealtimeDebugState {
  status: RealtimeStatus
  lastSnapshotReason: SnapshotReason | null
  lastResyncAtMs: number | null // on the page's monotonic clock
  lastError: string | null
  disruptionNotice: Disruption | null // what the player is told
}

/** How getting back the live world went. */
export interface ForegroundRecoveryReport {
  trigger: string
  outcome: 'sse-snapshot' | 'http-fallback' | 'failed'
  snapshotSource: 'sse' | 'http' | null
  durationMs: number
  errorStage: 'http-fallback' | 'sse' | null
}

export interface RealtimeSessionOptions {
  getWorldId(): string | null
  getRoleId(): string | null
  isProducerPaused(): boolean // the world's clock stands still, so silence means nothing
  isVisible(): boolean
  /** Lands a snapshot whole, or throws; of another protocol version with a failure marked so. */
  restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void
  consumeUpdate(data: string): void
  onRealtimeReconnect?(roleId: string): void
  refreshAfterSnapshotRestore(roleId: string, reason: SnapshotReason): Promise<boolean>
  fetchWorldSnapshot(worldId: string, roleId: string): Promise<unknown>
  onForegroundRecovery?(report: ForegroundRecoveryReport): void
  onAppVersionStale(): void
  setError(message: string): void
  isHardSyncError(error: unknown): boolean // asking again would change nothing
  apiErrorMessage(error: unknown): string
  createConnection?(options: StreamConnectionOptions): StreamConnection
  isOnline?(): boolean
  now?(): number
}

export type RealtimeSession = ReturnType<typeof createRealtimeSession>

const foregroundResyncMinIntervalMs = 1500
const foregroundRetryDelaysMs = [500, 1500]
const disruptionNoticeDelayMs = 15_000
const lastingSnapshotMs = 10_000 // a snapshot that holds this long was a good one

/** Triggers that say only that somebody is there; they matter when something is wrong already. */
const weakTriggers = new Set(['focus', 'online', 'resume'])

/** Owns the event stream of the world and role that the game screen shows, and brings it back whenever it is lost. */
export function createRealtimeSession(options: RealtimeSessionOptions) {
  const { getWorldId, getRoleId, isVisible, createConnection = createSseConnection } = options
  const { isOnline = () => navigator.onLine !== false, now = () => performance.now() } = options

  const state = shallowReactive<RealtimeDebugState>({
    status: 'idle',
    lastSnapshotReason: null,
    lastResyncAtMs: null,
    lastError: null,
    disruptionNotice: null,
  })
  const notice = createDisruptionNotice({
    delay: disruptionNoticeDelayMs,
    isVisible,
    shown: () => state.disruptionNotice,
    show: (kind) => (state.disruptionNotice = kind),
  })

  let connection: StreamConnection | null = null
  let connectionGeneration = 0 // callbacks of an older connection do nothing
  let running: { resolve(landed: boolean): void; reject(error: unknown): void } | null = null // the connect under way
  let snapshotLanded = false // on the current connection
  let stale = false // the world must be fetched anew
  let resync: { stop: AbortController; done: Promise<boolean> } | null = null
  let fetching: { worldId: string; roleId: string; snapshot: Promise<unknown> } | null = null // in the stream's place
  let lastResyncAt = 0
  let landedAt = 0 // when a snapshot last did
  let repairs = 0 // in a row that did not last
  let repairTimer: ReturnType<typeof setTimeout> | undefined
  let initializeGeneration = 0
  let initializing = false

  const shows = (worldId: string, roleId: string) => getWorldId() === worldId && getRoleId() === roleId

  function setStatus(status: RealtimeStatus, error?: string | null): void {
    state.status = status
    if (error !== undefined) state.lastError = error
    if (status === 'connected' || status === 'fatal') notice.clear()
    const context = { status, last_error: state.lastError, last_snapshot_reason: state.lastSnapshotReason }
    setRealtimeContext(context, `status → ${status}`)
  }

  // Silence

  const silence = createSilenceWatch({
    now,
    onSilent() {
      setStatus('stale')
      notice.raise('server', producerLivenessTimeoutMs)
    },
    onGivenUp() {
      markTransportStale()
      void resyncForeground('producer-liveness')
    },
  })

  function noteProducerActivity(): void {
    if (snapshotLanded && state.status === 'stale') setStatus('connected', null)
    if (snapshotLanded && !options.isProducerPaused()) silence.heard()
    else silence.stop()
  }

  // Connection

  function tearDown(): void {
    running?.resolve(false)
    running = null
    notice.streamClosed()
    connectionGeneration += 1
    snapshotLanded = false
    silence.stop()
    connection?.close()
    connection = null
  }

  function restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void {
    state.lastSnapshotReason = reason
    state.lastError = null
    options.restoreSnapshot(snapshot, reason)
    landedAt = now()
  }

  async function refreshLogs(roleId: string, reason: SnapshotReason): Promise<void> {
    try {
      const caughtUp = await options.refreshAfterSnapshotRestore(roleId, reason)
      if (!caughtUp) console.warn(`快照恢复后日志仍未追平: ${reason}`)
    } catch (error) {
      console.warn('快照恢复后日志补齐失败', error)
    }
  }

  /**
   * Opens a new stream. True once a snapshot has landed, false when something newer took over or the session ended.
   * While the stream keeps failing without being fatal this waits, as the connection retries by itself.
   */
  function connect(
    worldId: string,
    roleId: string,
    { quiet = false, returnOnPreStreamFailure = false } = {},
  ): Promise<boolean> {
    tearDown()
    setStatus('connecting', null)
    const generation = connectionGeneration
    let reopened = false

    const ifCurrent =
      <Args extends unknown[]>(handle: (...args: Args) => void) =>
      (...args: Args) => {
        if (generation === connectionGeneration && shows(worldId, roleId)) handle(...args)
      }

    const land = (reason: SnapshotReason) =>
      ifCurrent((snapshot: unknown) => {
        restoreSnapshot(snapshot, reason)
        snapshotLanded = true
        stale = false
        noteProducerActivity()
        setStatus('connected', null)
        void refreshLogs(roleId, reason)
        if (reopened) options.onRealtimeReconnect?.(roleId)
        reopened = false
        running?.resolve(true)
      })

    function failed(failure: RealtimeFailure): void {
      snapshotLanded = false
      silence.stop()
      const { message } = failure
      if (failure.appVersionStale) {
        options.onAppVersionStale()
        notice.raise('server')
        setStatus('disconnected', message)
      } else if (failure.sessionEnded) {
        setStatus('disconnected', message)
        running?.resolve(false)
      } else {
        if (!failure.fatal) notice.raise(failure.disruption)
        if (failure.fatal || !quiet) options.setError(message)
        else console.warn('SSE 暂不可用，等待自动重连', failure)
        setStatus(failure.fatal ? 'fatal' : 'disconnected', message)
        if (failure.fatal || (returnOnPreStreamFailure && failure.httpSnapshotFallbackAllowed)) running?.reject(failure)
      }
    }

    return new Promise((resolve, reject) => {
      running = { resolve, reject }
      connection = createConnection({
        worldId,
        roleId,
        onConnected: land('sse-connected'),
        onResync: land('sse-resync'),
        onUpdate: ifCurrent((data: string) => {
          options.consumeUpdate(data)
          if (generation === connectionGeneration) noteProducerActivity()
        }),
        onReconnect: ifCurrent(() => {
          reopened = true
          snapshotLanded = false
          silence.stop()
          setStatus('connecting', null)
        }),
        onOpen: ifCurrent(notice.streamOpened),
        onError: ifCurrent(failed),
      })
    })
  }

  function connectQuietly(worldId: string, roleId: string): void {
    connect(worldId, roleId, { quiet: true }).catch(() => {}) // a fatal failure has been shown by then
  }

  // Recovery

  /** What we hold may be out of date: the page was hidden, the network gone, an update lost. */
  function markTransportStale(cause: Disruption = 'network'): void {
    stale = true
    resync?.stop.abort()
    resync = null
    if (!initializing) tearDown()
    if (state.status === 'fatal') return
    setStatus('stale')
    if (isVisible()) notice.raise(cause)
    else notice.clear()
  }

  /** Fetches the world anew where that is due; true when a fresh snapshot landed. One recovery serves all who ask. */
  function resyncForeground(trigger = 'foreground', cause: Disruption = 'network'): Promise<boolean> {
    const worldId = getWorldId()
    const roleId = getRoleId()
    if (trigger === 'playback-transition-failed') stale = true // nothing plays until the world is there anew
    if (!worldId || !roleId || initializing) return Promise.resolve(false)
    if (resync) return resync.done
    if (!stale && (weakTriggers.has(trigger) || now() - lastResyncAt < foregroundResyncMinIntervalMs))
      return Promise.resolve(false)
    if (!isOnline()) {
      stale = true
      if (state.status === 'fatal') return Promise.resolve(false)
      notice.raise('network')
      setStatus('stale')
      return Promise.resolve(false)
    }
    if (trigger === 'producer-liveness') notice.raise('server', producerLivenessTimeoutMs)
    else notice.raise(cause)
    const stop = new AbortController()
    const current = { stop, done: fetchWorldAnew(trigger, worldId, roleId, stop.signal) }
    resync = current
    void current.done.finally(() => {
      if (resync === current) resync = null
    })
    return current.done
  }

  /**
   * What we hold has turned out wrong. It is fetched anew at once, but ever more slowly where that does not help: an
   * update that nobody can apply must not have every client ask for the whole world every second.
   */
  function repair(reason: string): void {
    markTransportStale('server')
    clearTimeout(repairTimer)
    if (now() - landedAt >= lastingSnapshotMs) repairs = 0
    const delay = repairs && backoff(repairs - 1)
    repairs += 1
    const resyncIfSeen = () => {
      if (isVisible()) void resyncForeground(reason, 'server') // a hidden page does so when it is shown
    }
    if (delay) repairTimer = setTimeout(resyncIfSeen, delay)
    else resyncIfSeen()
  }

  async function fetchWorldAnew(
    trigger: string,
    worldId: string,
    roleId: string,
    signal: AbortSignal,
  ): Promise<boolean> {
    const startedAt = now()
    lastResyncAt = startedAt
    clearTimeout(repairTimer)
    state.lastResyncAtMs = startedAt
    stale = false
    setStatus('resyncing', null)

    const overtaken = () => signal.aborted || !shows(worldId, roleId)
    const report = (
      outcome: ForegroundRecoveryReport['outcome'],
      snapshotSource: ForegroundRecoveryReport['snapshotSource'],
      errorStage: ForegroundRecoveryReport['errorStage'],
    ) => {
      const durationMs = Math.max(0, Math.round(now() - startedAt))
      options.onForegroundRecovery?.({ trigger, outcome, snapshotSource, durationMs, errorStage })
    }

    let stage: 'sse' | 'http-fallback' = 'sse'
    try {
      const connected = await connectWithRetries(worldId, roleId, signal)
      if (overtaken()) return false
      if (typeof connected === 'boolean') {
        if (connected) report('sse-snapshot', 'sse', null)
        return connected
      }
      stage = 'http-fallback'
      setStatus('resyncing', connected.message)
      const snapshot = await fetchSnapshot(worldId, roleId)
      if (overtaken()) return false
      landFetched(snapshot)
      void refreshLogs(roleId, 'http-foreground-fallback')
      stale = false
      notice.clear()
      report('http-fallback', 'http', null)
      connectQuietly(worldId, roleId)
      return true
    } catch (error) {
      if (overtaken()) return false
      stale = true
      report('failed', null, stage)
      const fatal = isFatal(error) || options.isHardSyncError(error)
      const message = fatal ? options.apiErrorMessage(error) : messageOf(error)
      if (fatal) {
        options.setError(message)
        setStatus('fatal', message)
        return false
      }
      if (isStaleVersion(error)) options.onAppVersionStale()
      notice.raise(disruptionOf(error))
      setStatus('stale', message)
      if (stage === 'http-fallback') connectQuietly(worldId, roleId)
      else console.warn(`恢复前台实时连接失败，等待下一次恢复: ${trigger}`, error)
      return false
    }
  }

  /** Answers the last failure when the stream could not even be asked for, each time for lack of network. */
  async function connectWithRetries(
    worldId: string,
    roleId: string,
    signal: AbortSignal,
  ): Promise<boolean | RealtimeFailure> {
    for (let attempt = 0; ; attempt += 1) {
      try {
        return await connect(worldId, roleId, { quiet: true, returnOnPreStreamFailure: true })
      } catch (error) {
        const unreachable = error instanceof RealtimeFailure && error.httpSnapshotFallbackAllowed && !error.fatal
        if (!unreachable || signal.aborted) throw error
        tearDown()
        const delay = foregroundRetryDelaysMs[attempt]
        if (delay === undefined) return error
        await abortableSleep(delay, signal)
        if (!shows(worldId, roleId)) return false
      }
    }
  }

  function fetchSnapshot(worldId: string, roleId: string): Promise<unknown> {
    if (fetching?.worldId === worldId && fetching.roleId === roleId) return fetching.snapshot
    const current = { worldId, roleId, snapshot: options.fetchWorldSnapshot(worldId, roleId) }
    fetching = current
    const forget = () => {
      if (fetching === current) fetching = null
    }
    current.snapshot.then(forget, forget)
    return current.snapshot
  }

  /** A snapshot that was fetched but can't be used is as final as one that the stream brought. */
  function landFetched(snapshot: unknown): void {
    try {
      restoreSnapshot(snapshot, 'http-foreground-fallback')
    } catch (error) {
      if (isStaleVersion(error)) throw error
      throw new RealtimeFailure(messageOf(error), { fatal: true }, error)
    }
  }

  return {
    debugState: readonly(state),
    connect,
    resyncForeground,
    markTransportStale,
    repair,

    /** Ends the session with a fatal failure that somebody else found. */
    failFatal(failure: RealtimeFailure): void {
      running?.reject(failure)
      tearDown()
      options.setError(failure.message)
      setStatus('fatal', failure.message)
    },

    /** Runs the owner's first load; whatever goes stale meanwhile is fetched anew at its end. */
    async runInitialize<Result>(
      worldId: string,
      roleId: string,
      body: (isCurrent: () => boolean) => Promise<Result>,
    ): Promise<Result> {
      initializeGeneration += 1
      const generation = initializeGeneration
      initializing = true
      setStatus('initializing', null)
      try {
        return await body(() => generation === initializeGeneration && shows(worldId, roleId))
      } finally {
        if (generation === initializeGeneration) {
          initializing = false
          // On a hidden page nothing plays, and packets would only pile up.
          if (!isVisible()) markTransportStale()
          else if (stale) void resyncForeground('post-initialize')
        }
      }
    },

    reset(): void {
      tearDown()
      resync?.stop.abort()
      resync = null
      clearTimeout(repairTimer)
      repairs = 0
      stale = false
      lastResyncAt = 0
      initializeGeneration += 1
      initializing = false
      notice.clear()
      Object.assign(state, { status: 'idle', lastSnapshotReason: null, lastResyncAtMs: null, lastError: null })
    },
  }
}
