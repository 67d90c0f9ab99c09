/** A resident's story as the backend sends it: cards with immutable entries, in pages and deltas. */
import { isWhole } from '../stream/json-checks'
import type { GameTime } from '../world/records'
import type { SystemText } from '../world/texts-in-two-languages'
import type { CommerceLine, ResultDetail, SystemNoticeDetail } from './receipt-records'

/** One event that a resident starts, takes part in or watches. Only the initiator's name may change. */
export interface LogCard {
  card_id: string
  aggregate_id: string
  title: SystemText
  viewer_role: 'initiator' | 'participant' | 'observer'
  game_time: GameTime // when the event began
  initiator_name?: SystemText | null
}

export type LogEntry = EventLogEntry | StandaloneLogEntry

interface LogEntryBase {
  record_entry_id: number // entries that were written later have higher ids
  card_id: string
  game_time: GameTime
}

/** A decision or a phase of an event, never both. */
export interface EventLogEntry extends LogEntryBase {
  kind: 'event'
  source_aggregate_id: string // the event that the entry comes from; may differ from the card's event
  decision?: FeedDecision | null
  phase?: LogPhase | null
  phase_id?: string | null
}

export interface StandaloneLogEntry extends LogEntryBase {
  kind: 'standalone'
  item: FeedRecord
}

export interface FeedDecision {
  record_id: string
  reason?: string // the resident's thought; like the mood, it exists in one language only
  mood?: { text: string } | null
  /** If true, the feed doesn't show the decision, but uses it to decide where the notices before it appear. */
  context_decision?: boolean
}

export interface LogPhase {
  kind: 'shared_context' | 'interaction' | 'activity' | 'event'
  name: SystemText
  context_type?: string | null
  interaction_type?: string | null
  activity_type?: string | null
  activity_id?: string | null
  is_viewer_activity?: boolean // always present if `kind` is 'activity'
  items: FeedRecord[]
  commerce_lines?: CommerceLine[]
}

/** The backend may omit an empty list. */
export const phaseItems = ({ items }: LogPhase): FeedRecord[] => items ?? []

export type ActivityLifecycle = 'start' | 'tick' | 'pause' | 'resume' | 'complete' | 'interrupt'

export interface FeedRecord {
  record_id?: string
  record_type?: string
  kind?: string
  content?: SystemText
  speech_content?: string
  speaker_id?: string
  speaker_name?: string
  role_id?: string
  role_name?: string
  status?: string
  lifecycle?: ActivityLifecycle
  action_kind?: string
  guide_key?: string | null
  title?: SystemText
  reason?: string
  category?: string
  detail?: SystemNoticeDetail | null
  result_detail?: ResultDetail | null
  commerce_lines?: CommerceLine[]
  /** The id of an event that this record has led to. The field's name wrongly says that the event came first. */
  triggered_by_aggregate_id?: string | null
}

/** One page of the story's entries from the requested range of game time. */
export interface RecentLogsPage {
  card_upserts?: LogCard[]
  entries?: LogEntry[]
  feed_head_record_entry_id: number // the newest entry of the whole story
  realtime_epoch: string
  oldest_available_game_time?: string | null
  has_more: boolean
  updated_until_game_time?: string | null // this and the next field: the position where the next page begins
  page_end_record_entry_id?: number | null
}

export interface RecentLogsQuery {
  role_id: string
  before_game_time: string
  limit: number
  from_game_time?: string // only for the first page
  /** Only for further pages: this and the next field are the position where the previous page ended. */
  since_game_time?: string
  since_record_entry_id?: number
}

/**
 * One page of the story's entries that the client has missed. `target_record_entry_id` is the last entry that it has to
 * fetch. That entry stays the same for all pages, even if the story grows meanwhile.
 */
export interface LogCatchUpPage {
  outcome: 'page' | 'reset_required'
  realtime_epoch: string
  card_upserts: LogCard[]
  entries: LogEntry[]
  next_record_entry_id: number
  target_record_entry_id: number
  has_more: boolean
}

export interface LogCatchUpQuery {
  role_id: string
  realtime_epoch: string
  after_record_entry_id: number
  limit: number
  target_record_entry_id?: number
}

/** Thrown if a card or entry arrives with other content than before. Our copy of the story can't be trusted then. */
export class FeedImmutableConflictError extends Error {
  override name = 'FeedImmutableConflictError'
}

export function validateLogEntry(entry: LogEntry): void {
  const id = entry.record_entry_id
  if (!isWhole(id, 1)) throw new Error(`日志 record_entry_id 无效: ${id}`)
  if (!entry.card_id) throw new Error(`日志 entry ${id} 缺少 card_id`)
  if (entry.kind !== 'event' && entry.kind !== 'standalone') throw new Error(`日志 entry ${id} kind 无效`)
  if (!entry.game_time?.current_datetime) throw new Error(`日志 entry ${id} 缺少 game_time.current_datetime`)
  const day = entry.game_time.day_number
  if (!isWhole(day, 1)) throw new Error(`日志 entry ${id} 缺少有效 day_number`)
  if (entry.kind === 'event' && entry.phase?.kind === 'activity') {
    const { is_viewer_activity: own, activity_id: activity } = entry.phase
    if (typeof own !== 'boolean') throw new Error(`日志 Activity ${activity} 缺少观看角色归属`)
  }
}

export function compareLogEntries(a: LogEntry, b: LogEntry): number {
  const before = a.game_time.current_datetime
  const after = b.game_time.current_datetime
  return before === after ? a.record_entry_id - b.record_entry_id : before < after ? -1 : 1
}

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null

/** The order of keys does not matter. */
export function sameJson(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (!isRecord(a) || !isRecord(b) || Array.isArray(a) !== Array.isArray(b)) return false
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && sameJson(a[key], b[key]))
}

export function requireSameEntry(held: LogEntry, copy: LogEntry): void {
  if (sameJson(held, copy)) return
  throw new FeedImmutableConflictError(`日志 entry ${held.record_entry_id} 的不可变内容发生变化`)
}

const stableCardFields = ['aggregate_id', 'title', 'viewer_role', 'game_time'] as const

export function requireSameCard(held: LogCard, copy: LogCard): void {
  if (stableCardFields.every((field) => sameJson(held[field], copy[field]))) return
  throw new FeedImmutableConflictError(`日志 card ${held.card_id} 的稳定元数据发生变化`)
}

/**
 * Throws if a page of new entries contradicts the request or itself. The request asked for the entries after `cursor`.
 * `frozenTarget` is the id of the last entry to fetch, as the first page has told it; null for the first page itself.
 */
export function validateCatchUpPage(page: LogCatchUpPage, cursor: number, frozenTarget: number | null): void {
  const { next_record_entry_id: next, target_record_entry_id: target, has_more: hasMore } = page
  const rules: [boolean, string][] = [
    [page.outcome === 'page', 'page 响应 outcome 无效'],
    [Array.isArray(page.card_upserts) && Array.isArray(page.entries), '响应缺少 card_upserts 或 entries'],
    [isWhole(next), 'next cursor 无效'],
    [isWhole(target), 'target cursor 无效'],
    [target >= cursor, 'target cursor 早于请求 cursor'],
    [cursor <= next && next <= target, 'next cursor 超出冻结窗口'],
    [frozenTarget === null || target === frozenTarget, '分页 target cursor 发生变化'],
    [hasMore === next < target, 'has_more 与 cursor 不一致'],
    [!hasMore || next > cursor, '分页 cursor 没有前进'],
  ]
  const broken = rules.find(([holds]) => !holds)
  if (broken) throw new Error(`日志 catch-up ${broken[1]}`)
}
