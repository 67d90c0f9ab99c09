/**
 * Caches stories by resident. Loaded days and live deltas are added to a story, and a catch-up fetches missing entries.
 * The cache holds only one story at a time, because the game store clears it when the player switches residents.
 */
import { shallowReactive } from 'vue'
import { getCatchUpLogs } from '@/app/api/game-state'
import { apiErrorText } from '@/app/http/error-text'
import { ApiError } from '@/app/http/request'
import { abortableSleep } from '@/app/http/retry'
import { translate } from '@/app/messages/catalogue'
import { isWhole } from '../stream/json-checks'
import type { LogDelta } from '../stream/protocol'
import { checkLogBatch, freshRoleLog, mergeLogPayload, type RoleLogState, trimLogCache } from './kept-story'
import {
  FeedImmutableConflictError,
  type LogCard,
  type LogCatchUpPage,
  type LogCatchUpQuery,
  type LogEntry,
  validateCatchUpPage,
} from './log-records'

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
  | 'initial_race' // new entries came while the recent days were loading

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
  /** Called when the backend has begun a new epoch. The entry numbers of the loaded story are then no longer valid. */
  onResetRequired?: (roleId: string, epoch: string, head: number) => void
  /** Called when a known entry or card arrived with other content, and the story was dropped. */
  onConflictReload?: (roleId: string, error: FeedImmutableConflictError) => void
}

/** One resident's story and its running requests. Replaced as a whole; answers for a replaced story are ignored. */
interface Story {
  readonly roleId: string
  readonly log: RoleLogState
  readonly stop: AbortController // aborted when this story is replaced or dropped; ends the waits between retries
  catchUp: Promise<boolean> | null // resolves to true if no entry is missing any more
  recovery: Promise<LogRecoveryResult> | null // a catch-up with retries
  queued: RecoveryTrigger | null // if set, another recovery begins after the running one, or after the first load
  isEpochOver: boolean // the backend is in a new epoch; the next snapshot replaces this story
  isContradicted: boolean // replaced because a known entry or card arrived with other content
  failure: LogFailureKind | null // the kind of the latest failure to fetch missing entries
}

const isReplaced = (story: Story): boolean => story.stop.signal.aborted

export function createRoleLogCache(options: RoleLogCacheOptions = {}) {
  const { fetchLogCatchup = getCatchUpLogs } = options
  const stories = shallowReactive(new Map<string, Story>())

  function storyOf(roleId: string): Story {
    if (!roleId) throw new Error('日志缓存缺少 role_id')
    return stories.get(roleId) ?? startStory(roleId)
  }

  function startStory(roleId: string, kept: Partial<RoleLogState> = {}): Story {
    stories.get(roleId)?.stop.abort()
    const story: Story = {
      roleId,
      log: shallowReactive({ ...freshRoleLog(), ...kept }),
      stop: new AbortController(),
      catchUp: null,
      recovery: null,
      queued: null,
      isEpochOver: false,
      isContradicted: false,
      failure: null,
    }
    stories.set(roleId, story)
    return story
  }

  /**
   * Calls `run`, which adds entries and cards to the story. If the story already contains one of them with different
   * content, an empty story replaces it, and `dropped` is returned.
   */
  function guarded<Result>(story: Story, run: () => Result, dropped: Result): Result {
    try {
      return run()
    } catch (error) {
      if (!(error instanceof FeedImmutableConflictError)) throw error
      discard(story, error)
      return dropped
    }
  }

  function discard(story: Story, error: FeedImmutableConflictError): void {
    const { roleId, log } = story
    console.warn(`角色 ${roleId} 日志投影不可变冲突，作废缓存重拉`, error)
    story.isContradicted = true
    startStory(roleId, { realtimeEpoch: log.realtimeEpoch, observedHead: log.observedHead, needsReload: true })
    tell('冲突重拉回调', roleId, () => options.onConflictReload?.(roleId, error))
  }

  /** Notes the epoch and the newest entry of a world snapshot. Returns true if a new epoch has emptied the cache. */
  function reconcileSnapshotHead(roleId: string, epoch: string, head: number): boolean {
    if (!epoch) throw new Error('日志 snapshot epoch 无效')
    if (!isWhole(head)) throw new Error('日志 observed head 无效')
    const { realtimeEpoch } = storyOf(roleId).log
    const isNewEpoch = realtimeEpoch !== null && realtimeEpoch !== epoch
    if (isNewEpoch) {
      reset()
      startStory(roleId, { needsReload: true })
    }
    const { log } = storyOf(roleId)
    log.realtimeEpoch = epoch
    log.observedHead = Math.max(log.observedHead, head)
    return isNewEpoch
  }

  /** Adds yesterday and today, the days that are loaded first. */
  function seedRecentTimeline(
    roleId: string,
    cards: LogCard[],
    entries: LogEntry[],
    head: number,
    epoch: string,
  ): 'loaded' | LogFailureKind {
    if (!isWhole(head)) throw new Error('日志 recent 响应缺少 feed_head_record_entry_id')
    if (!epoch) throw new Error('日志 recent 响应缺少 realtime_epoch')
    const story = storyOf(roleId)
    const { log } = story
    log.realtimeEpoch ??= epoch
    if (log.realtimeEpoch !== epoch) {
      options.onResetRequired?.(roleId, epoch, head)
      return 'protocol'
    }
    // Don't trim the story here: trimming could drop yesterday, but the caller records both days as loaded.
    const land = () => {
      log.liveEntryCount += mergeLogPayload(log, cards, entries)
      const cursor = Math.max(log.cursor ?? 0, head)
      log.cursor = cursor
      log.observedHead = Math.max(log.observedHead, head)
      log.initialized = true
      log.needsReload = false
      log.error = null
      const trigger = story.queued ?? (log.observedHead > cursor ? 'initial_race' : null)
      if (trigger) void recover(roleId, trigger)
      return 'loaded' as const
    }
    return guarded<'loaded' | LogFailureKind>(story, land, 'immutable_conflict')
  }

  /** Adds earlier days that the player has requested. Doesn't trim the story: trimming would drop these days first. */
  function mergeHistorical(roleId: string, epoch: string, cards: LogCard[], entries: LogEntry[]): boolean {
    if (!epoch) throw new Error('日志历史响应缺少 realtime_epoch')
    const story = storyOf(roleId)
    const { log } = story
    if (log.realtimeEpoch !== epoch) {
      options.onResetRequired?.(roleId, epoch, log.observedHead)
      return false
    }
    const land = () => {
      mergeLogPayload(log, cards, entries)
      log.error = null
      return true
    }
    return guarded(story, land, false)
  }

  function setHistoryWindow(
    roleId: string,
    window: Pick<RoleLogState, 'oldestDayNumber' | 'hasMoreLogs' | 'oldestAvailableGameTime'>,
  ): void {
    Object.assign(storyOf(roleId).log, window)
  }

  function handleDelta(delta: LogDelta): 'deferred' | 'duplicate' | 'gap' | 'applied' {
    const { role_id: roleId, after_record_entry_id: after, through_record_entry_id: through } = delta
    if (!roleId) throw new Error('日志 delta 缺少 role_id')
    if (!isWhole(after) || !isWhole(through) || through < after) {
      throw new Error('日志 delta cursor 或 timeline payload 无效')
    }
    const story = storyOf(roleId)
    const { log } = story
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
    return guarded(story, land, 'deferred')
  }

  /**
   * Fetches missing entries. Resolves to true if none is missing any more. `forced`: asks the backend even if no entry
   * seems to be missing.
   */
  async function catchUp(roleId: string, forced = false): Promise<boolean> {
    const story = storyOf(roleId)
    const { log } = story
    while (story.catchUp) {
      if (!forced) return story.catchUp
      await story.catchUp
      if (isReplaced(story)) return false
    }
    if (story.isEpochOver) return false
    if (!forced && log.initialized && log.cursor !== null && log.cursor >= log.observedHead) return true

    story.catchUp = loadMissing(story)
      .catch((error: unknown) => {
        if (isReplaced(story)) return false
        if (error instanceof FeedImmutableConflictError) discard(story, error)
        else reportFailure(story, error)
        return false
      })
      .finally(() => (story.catchUp = null))
    return story.catchUp
  }

  async function loadMissing(story: Story): Promise<boolean> {
    const { roleId, log } = story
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
          if (isReplaced(story)) return false
          if (!page.realtime_epoch) throw new Error('日志 catch-up 响应缺少 realtime_epoch')
          if (page.outcome === 'reset_required') {
            requireReset(page, epoch)
            story.isEpochOver = true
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
      log.catchingUp = false
    }
  }

  function reportFailure(story: Story, error: unknown): void {
    const { roleId, log } = story
    log.error = apiErrorText(error, translate('common.log_load_failed'))
    story.failure = failureKindOf(error)
    tell('日志错误上报', roleId, () => options.onError?.(roleId, error))
  }

  /** Fetches missing entries, with retries, but not before a running recovery and the first load have ended. */
  function recover(roleId: string, trigger: RecoveryTrigger): Promise<LogRecoveryResult> {
    const story = storyOf(roleId)
    const { initialized, cursor } = story.log
    if (story.recovery || !initialized || cursor === null) {
      story.queued = trigger
      return (
        story.recovery ??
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
    story.queued = null
    story.recovery = tryToCatchUp(story, trigger, cursor).finally(() => {
      story.recovery = null
      if (story.queued && !isReplaced(story)) void recover(roleId, story.queued)
    })
    return story.recovery
  }

  async function tryToCatchUp(story: Story, trigger: RecoveryTrigger, before: number): Promise<LogRecoveryResult> {
    const { roleId, log, stop } = story
    const startedAt = performance.now()
    let attempts = 0
    const end = (outcome: LogRecoveryResult['outcome'], failureKind: LogFailureKind | null = null) => {
      const result: LogRecoveryResult = {
        trigger,
        outcome,
        attempts,
        durationMs: Math.max(0, Math.round(performance.now() - startedAt)),
        hadLocalCursor: true,
        cursorAdvanced: (outcome === 'caught_up' || outcome === 'failed') && log.cursor !== before,
        failureKind,
      }
      if (outcome !== 'cancelled' && outcome !== 'conflict_reset') {
        tell('日志恢复结果上报', roleId, () => options.onRecovery?.(roleId, result))
      }
      return result
    }

    for (const delay of [...RETRY_DELAYS_MS, null]) {
      if (isReplaced(story)) return end('cancelled')
      attempts++
      const isCaughtUp = await catchUp(roleId, true)
      if (story.isContradicted) return end('conflict_reset', 'immutable_conflict')
      if (isReplaced(story)) return end('cancelled')
      if (isCaughtUp) return end('caught_up')
      if (story.isEpochOver) return end('epoch_reset')
      if (delay !== null) await abortableSleep(delay, stop.signal).catch(() => {})
    }
    return end('failed', story.failure)
  }

  function reset(): void {
    for (const story of stories.values()) story.stop.abort()
    stories.clear()
  }

  return {
    findLog: (roleId: string): Readonly<RoleLogState> | undefined => stories.get(roleId)?.log,
    ensureLog: (roleId: string): Readonly<RoleLogState> => storyOf(roleId).log,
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

function tell(what: string, roleId: string, call: () => void): void {
  try {
    call()
  } catch (error) {
    console.warn(`角色 ${roleId} ${what}失败`, error)
  }
}
