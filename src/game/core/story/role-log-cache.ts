/** The stories we hold, one for each resident: filled by windows and deltas, repaired by catching up. */
import { shallowReactive } from 'vue'
import { apiErrorText } from '@/app/api/error-text'
import { getCatchUpLogs } from '@/app/api/game-state'
import { ApiError } from '@/app/api/http'
import { abortableSleep } from '@/app/api/retry'
import { translate } from '@/app/messages/catalogue'
import { isWhole } from '../stream/checks'
import type { LogDelta } from '../stream/protocol'
import {
  FeedImmutableConflictError,
  type LogCard,
  type LogCatchUpPage,
  type LogCatchUpQuery,
  type LogEntry,
  validateCatchUpPage,
} from './log-records'
import { checkLogBatch, freshRoleLog, mergeLogPayload, type RoleLogState, trimLogCache } from './role-log'

const PAGE_LIMIT = 200
const RETRY_DELAYS_MS = [1000, 3000]

export type RecoveryTrigger =
  | 'log_resync'
  | 'invalid_log_delta_payload'
  | 'invalid_log_delta_body'
  | 'log_delta_apply_failed'
  | 'snapshot_sse_connected'
  | 'snapshot_sse_resync'
  | 'snapshot_http_foreground_fallback'
  | 'surface_open'
  | 'delta_gap'
  | 'initial_race' // news came while the recent days were loading

export type LogFailureKind = 'immutable_conflict' | 'http_error' | 'network' | 'protocol'

export interface LogRecoveryResult {
  trigger: RecoveryTrigger | 'immutable_conflict'
  outcome: 'queued' | 'cancelled' | 'conflict_reset' | 'caught_up' | 'epoch_reset' | 'failed'
  attempts: number
  durationMs: number
  hadLocalCursor: boolean
  cursorAdvanced: boolean
  failureKind: LogFailureKind | null
}

export interface RoleLogCacheOptions {
  fetchLogCatchup?: (query: LogCatchUpQuery) => Promise<LogCatchUpPage>
  onError?: (roleId: string, error: unknown) => void
  onRecovery?: (roleId: string, result: LogRecoveryResult) => void
  /** The numbers of the story belong to another epoch now. */
  onResetRequired?: (roleId: string, epoch: string, head: number) => void
  /** The story contradicted itself and was dropped. */
  onConflictReload?: (roleId: string, error: FeedImmutableConflictError) => void
}

/** All that is under way. Replaced as a whole when none of it may go on; whoever waited finds another one and stops. */
interface Work {
  stop: AbortController // ends its pauses
  catchUps: Map<string, Promise<boolean>>
  recoveries: Map<string, Promise<LogRecoveryResult>>
  queued: Map<string, RecoveryTrigger>
  moved: Set<string> // to another epoch
  conflicts: Set<string> // dropped, and not loaded again since
  failures: Map<string, LogFailureKind>
}

const newWork = (): Work => ({
  stop: new AbortController(),
  catchUps: new Map(),
  recoveries: new Map(),
  queued: new Map(),
  moved: new Set(),
  conflicts: new Set(),
  failures: new Map(),
})

export function createRoleLogCache(options: RoleLogCacheOptions = {}) {
  const { fetchLogCatchup = getCatchUpLogs } = options
  const caches = shallowReactive(new Map<string, RoleLogState>())
  let work = newWork()

  function ensureCache(roleId: string): RoleLogState {
    if (!roleId) throw new Error('日志缓存缺少 role_id')
    return caches.get(roleId) ?? replaceCache(roleId)
  }

  function replaceCache(roleId: string, kept: Partial<RoleLogState> = {}): RoleLogState {
    const log = shallowReactive({ ...freshRoleLog(), ...kept })
    caches.set(roleId, log)
    return log
  }

  /** Runs what may find that the story contradicts itself; then it is dropped, and the answer is `dropped`. */
  function guarded<Result>(roleId: string, run: () => Result, dropped: Result): Result {
    try {
      return run()
    } catch (error) {
      if (!(error instanceof FeedImmutableConflictError)) throw error
      discard(roleId, error)
      return dropped
    }
  }

  function discard(roleId: string, error: FeedImmutableConflictError): void {
    console.warn(`角色 ${roleId} 日志投影不可变冲突，作废缓存重拉`, error)
    const { realtimeEpoch, observedHead } = ensureCache(roleId)
    stopWork()
    work.conflicts.add(roleId)
    work.failures.set(roleId, 'immutable_conflict')
    replaceCache(roleId, { realtimeEpoch, observedHead, needsReload: true })
    tell('冲突重拉回调', roleId, () => options.onConflictReload?.(roleId, error))
  }

  /** Notes where the story stands in a world snapshot. True when its epoch is another one: all stories are dropped. */
  function reconcileSnapshotHead(roleId: string, epoch: string, head: number): boolean {
    if (!epoch) throw new Error('日志 snapshot epoch 无效')
    if (!isWhole(head)) throw new Error('日志 observed head 无效')
    const { realtimeEpoch } = ensureCache(roleId)
    const isMoved = realtimeEpoch !== null && realtimeEpoch !== epoch
    if (isMoved) {
      reset()
      replaceCache(roleId, { needsReload: true })
    }
    const log = ensureCache(roleId)
    log.realtimeEpoch = epoch
    log.observedHead = Math.max(log.observedHead, head)
    return isMoved
  }

  function seedRecentTimeline(
    roleId: string,
    cards: LogCard[],
    entries: LogEntry[],
    head: number,
    epoch: string,
  ): boolean {
    if (!isWhole(head)) throw new Error('日志 recent 响应缺少 feed_head_record_entry_id')
    if (!epoch) throw new Error('日志 recent 响应缺少 realtime_epoch')
    const log = ensureCache(roleId)
    log.realtimeEpoch ??= epoch
    if (log.realtimeEpoch !== epoch) {
      options.onResetRequired?.(roleId, epoch, head)
      return false
    }
    const land = () => {
      log.liveEntryCount += mergeLogPayload(log, cards, entries)
      const cursor = Math.max(log.cursor ?? 0, head)
      log.cursor = cursor
      log.observedHead = Math.max(log.observedHead, head)
      log.initialized = true
      log.needsReload = false
      log.error = null
      work.conflicts.delete(roleId)
      const trigger = work.queued.get(roleId) ?? (log.observedHead > cursor ? 'initial_race' : null)
      if (trigger) void recover(roleId, trigger)
      return true
    }
    return guarded(roleId, land, false)
  }

  /** Adds days that the player went back to. */
  function mergeHistorical(roleId: string, epoch: string, cards: LogCard[], entries: LogEntry[]): boolean {
    if (!epoch) throw new Error('日志历史响应缺少 realtime_epoch')
    const log = ensureCache(roleId)
    if (log.realtimeEpoch !== epoch) {
      options.onResetRequired?.(roleId, epoch, log.observedHead)
      return false
    }
    const land = () => {
      mergeLogPayload(log, cards, entries)
      log.error = null
      return true
    }
    return guarded(roleId, land, false)
  }

  function setHistoryWindow(
    roleId: string,
    window: Pick<RoleLogState, 'oldestDayNumber' | 'hasMoreLogs' | 'oldestAvailableGameTime'>,
  ): void {
    Object.assign(ensureCache(roleId), window)
  }

  function handleDelta(delta: LogDelta): 'deferred' | 'duplicate' | 'gap' | 'applied' {
    const { role_id: roleId, after_record_entry_id: after, through_record_entry_id: through } = delta
    if (!roleId) throw new Error('日志 delta 缺少 role_id')
    if (!isWhole(after) || !isWhole(through) || through < after) {
      throw new Error('日志 delta cursor 或 timeline payload 无效')
    }
    const log = ensureCache(roleId)
    log.observedHead = Math.max(log.observedHead, through)
    const { cursor } = log
    if (!log.initialized || cursor === null) return 'deferred'
    if (cursor < after) {
      void recover(roleId, 'delta_gap')
      return 'gap'
    }
    const land = () => {
      if (cursor >= through) {
        checkLogBatch(log, delta.card_upserts, delta.entries)
        return 'duplicate'
      }
      log.liveEntryCount += mergeLogPayload(log, delta.card_upserts, delta.entries)
      trimLogCache(log)
      log.cursor = through
      log.error = null
      return 'applied'
    }
    return guarded(roleId, land, 'deferred')
  }

  /** True once the story reaches everything we have heard of. `forced`: ask even if it seems to. */
  async function catchUp(roleId: string, forced = false): Promise<boolean> {
    const mine = work
    for (let running = mine.catchUps.get(roleId); running; running = mine.catchUps.get(roleId)) {
      if (!forced) return running
      await running
      if (work !== mine) return false
    }
    if (mine.moved.has(roleId)) return false
    const log = ensureCache(roleId)
    if (!forced && log.initialized && log.cursor !== null && log.cursor >= log.observedHead) return true

    const run = loadMissing(roleId, log)
      .catch((error: unknown) => {
        if (error instanceof FeedImmutableConflictError) discard(roleId, error)
        else if (work === mine) reportFailure(roleId, log, error)
        return false
      })
      .finally(() => mine.catchUps.delete(roleId))
    mine.catchUps.set(roleId, run)
    return run
  }

  async function loadMissing(roleId: string, log: RoleLogState): Promise<boolean> {
    const mine = work
    let { cursor } = log
    const epoch = log.realtimeEpoch
    if (!log.initialized || cursor === null || epoch === null) return false
    log.catchingUp = true
    log.error = null
    try {
      for (;;) {
        const before: number = cursor
        const headWhenAsked = log.observedHead
        let target: number | null = null
        while (target === null || cursor < target) {
          const page = await fetchLogCatchup({
            role_id: roleId,
            realtime_epoch: epoch,
            after_record_entry_id: cursor,
            limit: PAGE_LIMIT,
            ...(target !== null && { target_record_entry_id: target }),
          })
          if (work !== mine) return false
          if (!page.realtime_epoch) throw new Error('日志 catch-up 响应缺少 realtime_epoch')
          if (page.outcome === 'reset_required') {
            requireReset(page, epoch)
            mine.moved.add(roleId)
            options.onResetRequired?.(roleId, page.realtime_epoch, page.target_record_entry_id)
            return false
          }
          if (page.realtime_epoch !== epoch) throw new Error('日志 catch-up page 响应 epoch 与请求不一致')
          validateCatchUpPage(page, cursor, target)
          target = page.target_record_entry_id
          log.liveEntryCount += mergeLogPayload(log, page.card_upserts, page.entries)
          cursor = Math.max(log.cursor ?? 0, page.next_record_entry_id) // deltas may have come meanwhile
          log.cursor = cursor
          log.observedHead = Math.max(log.observedHead, target)
          log.error = null
        }
        trimLogCache(log)
        if (log.observedHead <= cursor) return true
        if (cursor === before && headWhenAsked > target) throw new Error('日志 catch-up 未能追近已观察到的 head')
      }
    } finally {
      if (work === mine) log.catchingUp = false
    }
  }

  function reportFailure(roleId: string, log: RoleLogState, error: unknown): void {
    log.error = apiErrorText(error, translate('common.log_load_failed'))
    work.failures.set(roleId, failureKindOf(error))
    tell('日志错误上报', roleId, () => options.onError?.(roleId, error))
  }

  /** Catches up with retries. One at a time: what is asked for meanwhile follows once, for the latest reason. */
  function recover(roleId: string, trigger: RecoveryTrigger): Promise<LogRecoveryResult> {
    const mine = work
    const running = mine.recoveries.get(roleId)
    const { initialized, cursor } = ensureCache(roleId)
    if (running || !initialized || cursor === null) {
      mine.queued.set(roleId, trigger)
      return (
        running ??
        Promise.resolve({
          trigger,
          outcome: 'queued',
          attempts: 0,
          durationMs: 0,
          hadLocalCursor: false,
          cursorAdvanced: false,
          failureKind: null,
        })
      )
    }
    mine.queued.delete(roleId)
    const recovery = tryToCatchUp(roleId, trigger, cursor).finally(() => {
      mine.recoveries.delete(roleId)
      const next = mine.queued.get(roleId)
      if (next && work === mine) void recover(roleId, next)
    })
    mine.recoveries.set(roleId, recovery)
    return recovery
  }

  async function tryToCatchUp(roleId: string, trigger: RecoveryTrigger, before: number): Promise<LogRecoveryResult> {
    const mine = work
    const startedAt = performance.now()
    let attempts = 0
    const end = (outcome: LogRecoveryResult['outcome'], failureKind: LogFailureKind | null = null) => {
      const result: LogRecoveryResult = {
        trigger,
        outcome,
        attempts,
        durationMs: Math.max(0, Math.round(performance.now() - startedAt)),
        hadLocalCursor: true,
        cursorAdvanced: (outcome === 'caught_up' || outcome === 'failed') && caches.get(roleId)?.cursor !== before,
        failureKind,
      }
      if (outcome !== 'cancelled' && outcome !== 'conflict_reset') {
        tell('日志恢复结果上报', roleId, () => options.onRecovery?.(roleId, result))
      }
      return result
    }

    for (const delay of [...RETRY_DELAYS_MS, null]) {
      if (work !== mine) return end('cancelled')
      attempts++
      const isCaughtUp = await catchUp(roleId, true)
      if (work.conflicts.has(roleId)) return end('conflict_reset', 'immutable_conflict')
      if (isCaughtUp) return end('caught_up')
      if (work.moved.has(roleId)) return end('epoch_reset')
      if (work !== mine) return end('cancelled')
      if (delay !== null) await abortableSleep(delay, mine.stop.signal).catch(() => {})
    }
    return end('failed', work.failures.get(roleId) ?? null)
  }

  function stopWork(): void {
    work.stop.abort()
    work = newWork()
  }

  function reset(): void {
    stopWork()
    caches.clear()
  }

  const held: ReadonlyMap<string, Readonly<RoleLogState>> = caches

  return {
    caches: held,
    ensureCache,
    reconcileSnapshotHead,
    seedRecentTimeline,
    mergeHistorical,
    setHistoryWindow,
    handleDelta,
    catchUp,
    recover,
    reset,
  }
}

export function failureKindOf(error: unknown): LogFailureKind {
  if (error instanceof FeedImmutableConflictError) return 'immutable_conflict'
  if (error instanceof ApiError && error.status !== undefined) return 'http_error'
  return error instanceof ApiError && error.code ? 'network' : 'protocol'
}

function requireReset(page: LogCatchUpPage, epoch: string): void {
  const isValid =
    page.realtime_epoch !== epoch &&
    page.card_upserts.length === 0 &&
    page.entries.length === 0 &&
    !page.has_more &&
    page.next_record_entry_id === page.target_record_entry_id
  if (!isValid) throw new Error('日志 catch-up reset_required 响应无效')
}

/** A listener that fails changes nothing here. */
function tell(what: string, roleId: string, call: () => void): void {
  try {
    call()
  } catch (error) {
    console.warn(`角色 ${roleId} ${what}失败`, error)
  }
}
