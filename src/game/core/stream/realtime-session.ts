import { readonly } from 'vue'
import { abortableSleep } from '@/app/http/retry'
import { backoff } from './backoff'
import {
  type Disruption,
  RealtimeFailure,
  apiErrorMessage,
  disruptionOf,
  isFatal,
  isHardSyncError,
  isStaleVersion,
  messageOf,
} from './connection-failure'
import { type SnapshotReason, createRealtimeStatusBoard } from './connection-status'
import type { SignOfLife } from './lifecycle-watcher'
import { producerLivenessTimeoutMs } from './silence-watch'
import { type WorldLinkOptions, createWorldLink } from './world-link'

/** Tells the usage statistics how the client fetched the world again after its copy had become outdated. */
interface ForegroundRecoveryReport {
  trigger: string
  outcome: 'sse-snapshot' | 'http-fallback' | 'failed'
  snapshotSource: 'sse' | 'http' | null
  durationMs: number
  errorStage: 'http-fallback' | 'sse' | null
}

export interface RealtimeSessionOptions extends WorldLinkOptions {
  getWorldId(): string | null
  getRoleId(): string | null
  isVisible(): boolean
  /** Applies a snapshot, or throws. If the protocol versions differ, the error has `appVersionStale`. */
  restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void
  refreshAfterSnapshotRestore(roleId: string, reason: SnapshotReason): Promise<boolean>
  fetchWorldSnapshot(worldId: string, roleId: string): Promise<unknown>
  onForegroundRecovery?(report: ForegroundRecoveryReport): void
  isOnline?(): boolean
  now?(): number
}

export type RealtimeSession = ReturnType<typeof createRealtimeSession>

const foregroundResyncMinIntervalMs = 1500
const foregroundRetryDelaysMs = [500, 1500]
/** If the client's copy of the world was right for at least this long, the next repair starts without a delay. */
const lastingSnapshotMs = 10_000

/** After these events, the world is fetched only if our copy may be out of date. */
const weakTriggers: readonly string[] = ['focus', 'online', 'resume'] satisfies SignOfLife[]

interface ResyncOptions {
  isDue?: boolean // fetches the world even if our copy is new
  cause?: Disruption
  elapsedMs?: number // ms since the disruption began; they shorten the delay before the player is told
}

/**
 * Keeps the world on the game screen live, and fetches it again whenever the connection is lost. Three places retry,
 * each with its own delays: `stream-connection.ts` reopens an interrupted stream, `connectWithRetries` opens a new
 * stream to fetch the world again, and `repair` replaces a copy of the world that has turned out wrong.
 */
export function createRealtimeSession(options: RealtimeSessionOptions) {
  const { getWorldId, getRoleId, isVisible } = options
  const { isOnline = () => navigator.onLine !== false, now = () => performance.now() } = options
  const board = createRealtimeStatusBoard(isVisible)
  const { state, notice, setStatus } = board

  let needsSnapshot = false // our copy may be out of date, so the world must be fetched
  let lastSnapshotAt = 0
  let resync: { stop: AbortController; done: Promise<boolean> } | null = null
  let firstLoad: symbol | null = null // set while `runInitialize` runs

  const shows = (worldId: string, roleId: string) => getWorldId() === worldId && getRoleId() === roleId

  const { connect, tearDown } = createWorldLink(options, {
    board,
    now,
    shows,
    restoreSnapshot,
    refreshLogs,
    onSilenceGivenUp() {
      markTransportStale()
      void resyncForeground('producer-liveness', { cause: 'server', elapsedMs: producerLivenessTimeoutMs })
    },
  })

  function restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void {
    state.lastSnapshotReason = reason
    state.lastError = null
    options.restoreSnapshot(snapshot, reason)
    lastSnapshotAt = now()
    needsSnapshot = false
  }

  async function refreshLogs(roleId: string, reason: SnapshotReason): Promise<void> {
    try {
      const caughtUp = await options.refreshAfterSnapshotRestore(roleId, reason)
      if (!caughtUp) console.warn(`快照恢复后日志仍未追平: ${reason}`)
    } catch (error) {
      console.warn('快照恢复后日志补齐失败', error)
    }
  }

  function connectQuietly(worldId: string, roleId: string): void {
    connect(worldId, roleId, { quiet: true }).catch(() => {}) // the fatal failure has already been shown
  }

  /** Called when our copy may be out of date, for example because the page was hidden or an update is missing. */
  function markTransportStale(cause: Disruption = 'network'): void {
    needsSnapshot = true
    resync?.stop.abort()
    resync = null
    if (!firstLoad) tearDown()
    if (state.status === 'fatal') return
    setStatus('stale')
    if (isVisible()) notice.raise(cause)
    else notice.clear()
  }

  /** Fetches the world again if needed. Resolves to true if a snapshot was applied. Parallel calls share a result. */
  function resyncForeground(trigger = 'foreground', options: ResyncOptions = {}): Promise<boolean> {
    const { isDue = false, cause = 'network', elapsedMs = 0 } = options
    const worldId = getWorldId()
    const roleId = getRoleId()
    if (isDue) needsSnapshot = true
    if (!worldId || !roleId || firstLoad) return Promise.resolve(false)
    if (resync) return resync.done
    if (
      !needsSnapshot &&
      (weakTriggers.includes(trigger) || now() - (state.lastResyncAtMs ?? 0) < foregroundResyncMinIntervalMs)
    )
      return Promise.resolve(false)
    if (!isOnline()) {
      needsSnapshot = true
      if (state.status === 'fatal') return Promise.resolve(false)
      notice.raise('network')
      setStatus('stale')
      return Promise.resolve(false)
    }
    notice.raise(cause, elapsedMs)
    const stop = new AbortController()
    const current = { stop, done: fetchWorldAnew(trigger, worldId, roleId, stop.signal) }
    resync = current
    void current.done.finally(() => {
      if (resync === current) resync = null
    })
    return current.done
  }

  let repairs = 0 // how many copies of the world have turned out wrong in quick succession
  let repairTimer: ReturnType<typeof setTimeout> | undefined

  /**
   * Called when the client's copy of the world has turned out wrong. Fetches the world again: at once the first time,
   * and after growing delays if the new copy soon turns out wrong, too. Without delays, an update that no client can
   * apply would make all clients fetch the world continually.
   */
  function repair(reason: string): void {
    markTransportStale('server')
    clearTimeout(repairTimer)
    if (now() - lastSnapshotAt >= lastingSnapshotMs) repairs = 0
    const delay = repairs && backoff(repairs - 1)
    repairs += 1
    const resyncIfSeen = () => {
      if (isVisible()) void resyncForeground(reason, { cause: 'server' }) // a hidden page resyncs when it is shown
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
    clearTimeout(repairTimer)
    state.lastResyncAtMs = startedAt
    needsSnapshot = false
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
      notice.clear()
      report('http-fallback', 'http', null)
      connectQuietly(worldId, roleId)
      return true
    } catch (error) {
      if (overtaken()) return false
      needsSnapshot = true
      report('failed', null, stage)
      const message = messageOf(error)
      if (isFatal(error) || isHardSyncError(error)) {
        options.setError(apiErrorMessage(error))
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

  /** Tries several times to open the stream. Returns a network failure, but throws every other failure. */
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

  let fetching: { worldId: string; roleId: string; snapshot: Promise<unknown> } | null = null

  /** Parallel calls for the same world and role share one request. */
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

  function landFetched(snapshot: unknown): void {
    try {
      restoreSnapshot(snapshot, 'http-foreground-fallback')
    } catch (error) {
      if (isStaleVersion(error)) throw error // not fatal: a reload can bring a client with the right version
      throw new RealtimeFailure(messageOf(error), { fatal: true }, error)
    }
  }

  return {
    debugState: readonly(state),
    connect,
    resyncForeground,
    markTransportStale,
    repair,

    /** Ends the live connection. Called when this client is outdated and no newer version can be loaded. */
    failFatal(failure: RealtimeFailure): void {
      tearDown(failure)
      options.setError(failure.message)
      setStatus('fatal', failure.message)
    },

    /** Runs the game store's first load. If the copy becomes stale meanwhile, the world is fetched again afterwards. */
    async runInitialize<Result>(
      worldId: string,
      roleId: string,
      body: (isCurrent: () => boolean) => Promise<Result>,
    ): Promise<Result> {
      const mine = Symbol('first load')
      firstLoad = mine
      setStatus('initializing', null)
      try {
        return await body(() => firstLoad === mine && shows(worldId, roleId))
      } finally {
        if (firstLoad === mine) {
          firstLoad = null
          // A hidden page plays nothing, so packets would pile up. Its stream is closed until the page is shown.
          if (!isVisible()) markTransportStale()
          else if (needsSnapshot) void resyncForeground('post-initialize')
        }
      }
    },

    reset(): void {
      tearDown()
      resync?.stop.abort()
      resync = null
      clearTimeout(repairTimer)
      repairs = 0
      needsSnapshot = false
      firstLoad = null
      board.reset()
    },
  }
}
