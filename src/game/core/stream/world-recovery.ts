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
import { type WorldLinkOptions, createWorldLink } from './current-stream'
import type { SignOfLife } from './lifecycle-watcher'
import { producerLivenessTimeoutMs } from './silence-watch'

/** How getting back the live world went. */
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
  /** Lands a snapshot whole, or throws; of another protocol version with a failure marked so. */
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
const lastingSnapshotMs = 10_000 // a snapshot that holds this long was a good one

/** These say only that somebody is there; they matter when something is wrong already. */
const weakTriggers: readonly string[] = ['focus', 'online', 'resume'] satisfies SignOfLife[]

interface ResyncOptions {
  isDue?: boolean // what we hold can't be used, however new it is
  cause?: Disruption
  lastsFor?: number // ms since the trouble began
}

/**
 * Keeps the world and role that the game screen shows live: fetches them anew whenever the link to them is lost.
 * Three things try again, each at its own pace: an open stream by itself (`stream-connection.ts`), a fetch that can't
 * reach the stream (`connectWithRetries`), and `repair`, when what was fetched turns out wrong as well.
 */
export function createRealtimeSession(options: RealtimeSessionOptions) {
  const { getWorldId, getRoleId, isVisible } = options
  const { isOnline = () => navigator.onLine !== false, now = () => performance.now() } = options
  const board = createRealtimeStatusBoard(isVisible)
  const { state, notice, setStatus } = board

  let needsSnapshot = false // a fetch is due: what we hold may be out of date
  let lastSnapshotAt = 0
  let resync: { stop: AbortController; done: Promise<boolean> } | null = null
  let firstLoad: symbol | null = null // the owner's, while it is under way

  const shows = (worldId: string, roleId: string) => getWorldId() === worldId && getRoleId() === roleId

  const { connect, tearDown } = createWorldLink(options, {
    board,
    now,
    shows,
    restoreSnapshot,
    refreshLogs,
    onSilenceGivenUp() {
      markTransportStale()
      void resyncForeground('producer-liveness', { cause: 'server', lastsFor: producerLivenessTimeoutMs })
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
    connect(worldId, roleId, { quiet: true }).catch(() => {}) // a fatal failure has been shown by then
  }

  /** What we hold may be out of date: the page was hidden, the network gone, an update lost. */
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

  /** Fetches the world anew where that is due; true when a fresh snapshot landed. One recovery serves all who ask. */
  function resyncForeground(trigger = 'foreground', options: ResyncOptions = {}): Promise<boolean> {
    const { isDue = false, cause = 'network', lastsFor = 0 } = options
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
    notice.raise(cause, lastsFor)
    const stop = new AbortController()
    const current = { stop, done: fetchWorldAnew(trigger, worldId, roleId, stop.signal) }
    resync = current
    void current.done.finally(() => {
      if (resync === current) resync = null
    })
    return current.done
  }

  let repairs = 0 // in a row that did not last
  let repairTimer: ReturnType<typeof setTimeout> | undefined

  /**
   * What we hold has turned out wrong. It is fetched anew at once, but ever more slowly where that does not help: an
   * update that nobody can apply must not have every client ask for the whole world every second.
   */
  function repair(reason: string): void {
    markTransportStale('server')
    clearTimeout(repairTimer)
    if (now() - lastSnapshotAt >= lastingSnapshotMs) repairs = 0
    const delay = repairs && backoff(repairs - 1)
    repairs += 1
    const resyncIfSeen = () => {
      if (isVisible()) void resyncForeground(reason, { cause: 'server' }) // a hidden page does so when it is shown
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

  let fetching: { worldId: string; roleId: string; snapshot: Promise<unknown> } | null = null

  /** One request serves all who ask for the same. */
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
      tearDown(failure)
      options.setError(failure.message)
      setStatus('fatal', failure.message)
    },

    /** Runs the owner's first load; whatever goes stale meanwhile is fetched anew at its end. */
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
          // On a hidden page nothing plays, and packets would only pile up.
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
