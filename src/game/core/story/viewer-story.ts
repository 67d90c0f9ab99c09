/**
 * The viewer's story, for the game store: loads its days, reloads it after errors, and provides what the feed reads.
 * Live entries are handled by role-log-cache.ts.
 */
import { computed, shallowRef } from 'vue'
import { getRecentLogs } from '@/app/api/game-state'
import { actionErrorText, isFinalRefusal } from '@/app/http/error-text'
import { abortableSleep } from '@/app/http/retry'
import { translate } from '@/app/messages/catalogue'
import { createLatestLoad } from '../stores/latest-load'
import type { LogDelta } from '../stream/protocol'
import { activityProgressAt } from '../world/activity-progress'
import { describeBusyness } from '../world/describe-activity'
import type { GameTime, RolePublicStatus } from '../world/records'
import { type FetchRecentLogs, fetchLogWindow, gameDayStart, hasEarlierLogs } from './day-pages'
import { withProcessAsNowCard } from './feed'
import type { FeedStream } from './feed-records'
import {
  createRoleLogCache,
  failureKindOf,
  type LogFailureKind,
  type LogRecoveryResult,
  type RecoveryTrigger,
  type RoleLogCacheOptions,
} from './role-log-cache'

/**
 * When the backend numbers the story entries anew, all clients must reload the story. Each client first waits for a
 * random time up to this, so that their requests don't come all at once.
 */
const RELOAD_SPREAD_MS = 15_000

interface ViewerStoryOptions {
  getRoleId(): string | null
  getGameTime(): GameTime | null
  getViewerStatus(): RolePublicStatus | null
  /** Asks for a new snapshot of the world, with reason "log-epoch-reset-required". */
  onEpochReset(): void
  /** Sends a usage event, to which the store adds the world's id and the game time. */
  trackWorldEvent(name: string, properties: Record<string, unknown>): void
  fetchRecentLogs?: FetchRecentLogs
  fetchLogCatchup?: RoleLogCacheOptions['fetchLogCatchup']
}

type SnapshotTrigger = 'snapshot_sse_connected' | 'snapshot_sse_resync' | 'snapshot_http_foreground_fallback'
type LoadResult = 'loaded' | 'skipped' | LogFailureKind

const EMPTY_STREAM: FeedStream = { items: [], nowCard: null, pendingNotices: [] }

/** Recoveries with these triggers are normal, and are not reported if they succeed. */
const ROUTINE = new Set<LogRecoveryResult['trigger']>([
  'surface_open',
  'snapshot_sse_connected',
  'snapshot_sse_resync',
  'snapshot_http_foreground_fallback',
])

export type ViewerStory = ReturnType<typeof createViewerStory>

export function createViewerStory(options: ViewerStoryOptions) {
  const { getRoleId, getGameTime, getViewerStatus, fetchRecentLogs = getRecentLogs } = options

  const { error, loading, load, retry, reset: dropLoad } = createLatestLoad()
  const whatLoads = shallowRef('chrome.api.load_logs') // text key of the latest load, for its error message
  const contradiction = shallowRef<unknown>(null) // the error if the reload after a conflict leads to another conflict
  const logsLastUpdatedAt = shallowRef<number | null>(null)
  let era = new AbortController() // aborted when the story is reset; older loads are then ignored
  let reloadDelay: Promise<void> | null = null // random wait before a reload; rejected if the story is reset meanwhile
  let conflictReload: AbortSignal | null = null // the era in which a reload after a conflict runs

  const logs = createRoleLogCache({
    fetchLogCatchup: options.fetchLogCatchup,
    onError: (roleId, error) => {
      if (roleId === getRoleId()) console.warn(`角色 ${roleId} 日志追赶失败`, error)
    },
    onRecovery: trackRecovery,
    onResetRequired: options.onEpochReset,
    onConflictReload: (roleId, error) => void reloadAfterConflict(roleId, error),
  })
  const viewerLog = () => logs.findLog(getRoleId() ?? '')

  // Separate `computed`s, so that other changes of the log or the status don't create a new feed.
  const heldStream = computed(() => viewerLog()?.feed.stream ?? EMPTY_STREAM)
  const processId = computed(() => getViewerStatus()?.process_aggregate_id ?? null)
  const feedStream = computed(() => withProcessAsNowCard(heldStream.value, processId.value))
  const feedBusyText = computed(() => describeBusyness(getViewerStatus()))

  /** Loads yesterday and today. */
  async function loadRecentLogWindow(roleId: string): Promise<LoadResult> {
    if (loading.value) return 'skipped'
    let result: LoadResult = 'skipped'
    whatLoads.value = 'chrome.api.load_logs'
    contradiction.value = null
    await load(
      async () => {
        await reloadDelay
        const time = getGameTime()
        if (!time?.day_number) throw new Error('加载日志时缺少 game_time.day_number')
        const oldestDay = Math.max(1, time.day_number - 1)
        // Includes tomorrow, because it may begin before the answer arrives. Its first entries would never be loaded
        // otherwise.
        const [from, before] = [gameDayStart(time, oldestDay), gameDayStart(time, time.day_number + 2)]
        return { oldestDay, window: await fetchLogWindow(fetchRecentLogs, roleId, from, before) }
      },
      ({ oldestDay, window }) => {
        result = logs.seedRecentTimeline(roleId, window.cards, window.entries, window.head, window.epoch)
        if (result === 'loaded') noteHistory(roleId, oldestDay, window.oldestAvailable)
      },
      () => {}, // no reload for a new language: the story contains both languages
    )
    return error.value ? failureKindOf(error.value) : result
  }

  /** Adds the days from `fromDay` to the one before `beforeDay`. They must adjoin or overlap the loaded days. */
  async function loadDays(roleId: string, fromDay: number, beforeDay: number, actionKey: string): Promise<boolean> {
    const time = getGameTime()
    const from = gameDayStart(time, fromDay)
    const before = gameDayStart(time, beforeDay)
    if (!from || !before) return false
    let isAdded = false
    whatLoads.value = actionKey
    await load(
      () => fetchLogWindow(fetchRecentLogs, roleId, from, before),
      (window) => {
        // The story may have dropped its oldest days during the request. Then a gap lies between the story and the days
        // that have arrived. It would never be filled, so these days are not added.
        const { initialized, oldestDayNumber } = logs.ensureLog(roleId)
        if (!initialized || oldestDayNumber === null || beforeDay < oldestDayNumber) return
        isAdded = logs.mergeHistorical(roleId, window.epoch, window.cards, window.entries)
        if (isAdded) noteHistory(roleId, Math.min(fromDay, oldestDayNumber), window.oldestAvailable)
      },
      () => {},
    )
    return isAdded
  }

  function noteHistory(roleId: string, oldestDayNumber: number, oldestAvailableGameTime: string | null): void {
    const hasMoreLogs = hasEarlierLogs(getGameTime(), oldestDayNumber, oldestAvailableGameTime)
    logs.setHistoryWindow(roleId, { oldestDayNumber, hasMoreLogs, oldestAvailableGameTime })
    logsLastUpdatedAt.value = Date.now()
  }

  async function loadMoreLogs(): Promise<boolean> {
    const roleId = getRoleId()
    if (!roleId || loading.value) return false
    const { initialized, oldestDayNumber, oldestAvailableGameTime } = logs.ensureLog(roleId)
    if (!initialized || oldestDayNumber === null) return (await loadRecentLogWindow(roleId)) === 'loaded'
    if (oldestDayNumber <= 1) {
      logs.setHistoryWindow(roleId, { oldestDayNumber, hasMoreLogs: false, oldestAvailableGameTime })
      return false
    }
    return loadDays(roleId, Math.max(1, oldestDayNumber - 2), oldestDayNumber, 'chrome.api.load_more_logs')
  }

  /** Loads a day, and all days between it and the loaded ones. */
  async function loadLogDayForCurrentRole(dayNumber: number): Promise<boolean> {
    const day = Math.floor(dayNumber)
    const roleId = getRoleId()
    if (!roleId || !Number.isFinite(day) || day < 1) return false
    if (!viewerLog()?.initialized && (await loadRecentLogWindow(roleId)) !== 'loaded') return false
    const oldestDay = viewerLog()?.oldestDayNumber ?? 0
    return loadDays(roleId, day, day < oldestDay ? oldestDay : day + 1, 'chrome.api.load_day_logs')
  }

  async function refreshLogsNow(): Promise<boolean> {
    const roleId = getRoleId()
    if (!roleId || loading.value || viewerLog()?.catchingUp) return false
    // A refused load is not repeated. New entries or the recent days are loaded instead.
    if (isFinalRefusal(error.value)) dropLoad()
    const retried = retry()
    if (retried) return retried
    if (viewerLog()?.initialized) return recoverRoleLogs(roleId, 'surface_open')
    return (await loadRecentLogWindow(roleId)) === 'loaded'
  }

  /** Loads the recent days when the player enters the world. If they are loaded already, loads only newer entries. */
  async function startRoleLogs(roleId: string): Promise<boolean> {
    if (!logs.ensureLog(roleId).initialized) return (await loadRecentLogWindow(roleId)) === 'loaded'
    const isCaughtUp = await logs.catchUp(roleId)
    if (isCaughtUp) logsLastUpdatedAt.value = Date.now()
    return isCaughtUp
  }

  async function recoverRoleLogs(roleId: string, trigger: RecoveryTrigger): Promise<boolean> {
    const { outcome } = await logs.recover(roleId, trigger)
    if (outcome === 'caught_up') logsLastUpdatedAt.value = Date.now()
    return outcome !== 'failed' && outcome !== 'cancelled'
  }

  /** Called after every snapshot of the world. Loads missing entries, or the recent days if the story was emptied. */
  async function refreshLogsAfterSnapshot(roleId: string, trigger: SnapshotTrigger): Promise<boolean> {
    const log = logs.ensureLog(roleId)
    if (log.needsReload) {
      const startedAt = performance.now()
      const result = await loadRecentLogWindow(roleId)
      if (result !== 'skipped') trackReload(roleId, trigger, 'epoch_reset', result, startedAt)
      return result === 'loaded'
    }
    return !log.initialized || log.cursor === null || recoverRoleLogs(roleId, trigger)
  }

  /**
   * Called for every snapshot of the world. Remembers `head`, the id of the newest story entry. If the snapshot belongs
   * to a new epoch, the story is emptied, and loaded again later.
   */
  function reconcileSnapshotHead(roleId: string, epoch: string, head: number): void {
    if (!logs.reconcileSnapshotHead(roleId, epoch, head)) return
    startEra()
    reloadDelay = abortableSleep(Math.floor(Math.random() * RELOAD_SPREAD_MS), era.signal)
    reloadDelay.catch(() => {}) // otherwise, a reset is reported as an error if no load is waiting
  }

  function handleDelta(delta: LogDelta): void {
    logs.handleDelta(delta)
    logsLastUpdatedAt.value = Date.now()
  }

  /**
   * Called when a known entry or card has arrived with other content. Reloads the story. If the same happens during the
   * reload, there is no further reload, and `logsError` shows the error.
   */
  async function reloadAfterConflict(roleId: string, error: unknown): Promise<void> {
    const { signal } = era
    if (conflictReload === signal) {
      contradiction.value = error
      return
    }
    const startedAt = performance.now()
    conflictReload = signal
    dropLoad() // a load that is still running belongs to the story that has just been dropped
    const result = await loadRecentLogWindow(roleId)
    if (conflictReload === signal) conflictReload = null
    if (result !== 'skipped') trackReload(roleId, 'immutable_conflict', 'conflict_reset', result, startedAt)
  }

  function trackReload(
    roleId: string,
    trigger: LogRecoveryResult['trigger'],
    outcome: 'epoch_reset' | 'conflict_reset',
    result: Exclude<LoadResult, 'skipped'>,
    startedAt: number,
  ): void {
    const isLoaded = result === 'loaded'
    const isConflict = outcome === 'conflict_reset'
    trackRecovery(roleId, {
      trigger,
      outcome: isLoaded ? outcome : 'failed',
      attempts: 1,
      durationMs: Math.round(performance.now() - startedAt),
      hadLocalCursor: true,
      cursorAdvanced: false,
      failureKind: isLoaded ? (isConflict ? 'immutable_conflict' : null) : result,
    })
  }

  function trackRecovery(roleId: string, result: LogRecoveryResult): void {
    if (result.outcome === 'caught_up' && ROUTINE.has(result.trigger)) return
    options.trackWorldEvent('realtime.log_recovery', {
      role_id: roleId,
      trigger: result.trigger,
      outcome: result.outcome,
      attempt_count: result.attempts,
      duration_ms: result.durationMs,
      had_local_cursor: result.hadLocalCursor,
      cursor_advanced: result.cursorAdvanced,
      failure_kind: result.failureKind,
    })
  }

  function startEra(): void {
    era.abort()
    era = new AbortController()
    reloadDelay = null
    contradiction.value = null
    dropLoad()
  }

  function reset(): void {
    startEra()
    logs.reset()
    logsLastUpdatedAt.value = null
  }

  return {
    feedStream,
    feedBusyText,
    feedActivityProgress: computed(() => activityProgressAt(getViewerStatus(), getGameTime()?.current_datetime)),
    feedOldestLoadedDay: computed(() => viewerLog()?.oldestDayNumber ?? null),
    feedEntryCount: computed(() => viewerLog()?.liveEntryCount ?? 0),
    hasMoreLogs: computed(() => viewerLog()?.hasMoreLogs ?? true),
    logsLoading: loading,
    logsRefreshing: computed(() => viewerLog()?.catchingUp ?? false),
    logsError: computed(() => {
      const failure = error.value ?? contradiction.value
      return failure ? actionErrorText(failure, translate(whatLoads.value)) : (viewerLog()?.error ?? null)
    }),
    logsLastUpdatedAt,
    loadMoreLogs,
    loadLogDayForCurrentRole,
    refreshLogsNow,
    // Called by the game store, not by screens:
    startRoleLogs,
    recoverRoleLogs,
    refreshLogsAfterSnapshot,
    reconcileSnapshotHead,
    handleDelta,
    reset,
  }
}
