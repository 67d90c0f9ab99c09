/** Loads a range of game days of a story, page by page. */
import { isWhole } from '../stream/json-checks'
import type { GameTime } from '../world/records'
import type { LogCard, LogEntry, RecentLogsPage, RecentLogsQuery } from './log-records'

const PAGE_LIMIT = 500

export type FetchRecentLogs = (query: RecentLogsQuery) => Promise<RecentLogsPage>

interface LogWindow {
  cards: LogCard[]
  entries: LogEntry[]
  head: number // the story's newest entry at the time of the first page; entries after it may be missing
  epoch: string
  oldestAvailable: string | null // game time of the oldest entry in the backend
}

export async function fetchLogWindow(
  fetchPage: FetchRecentLogs,
  roleId: string,
  from: string | null,
  before: string | null,
): Promise<LogWindow> {
  if (!from || !before) throw new Error('加载日志时缺少 game_time.current_datetime')
  let window: LogWindow | undefined
  let start: Partial<RecentLogsQuery> = { from_game_time: from }
  for (;;) {
    const page = await fetchPage({ role_id: roleId, before_game_time: before, limit: PAGE_LIMIT, ...start })
    const { feed_head_record_entry_id: head, realtime_epoch: epoch } = page
    if (!isWhole(head)) throw new Error('日志响应缺少 feed_head_record_entry_id')
    if (!epoch) throw new Error('日志响应缺少 realtime_epoch')
    window ??= { cards: [], entries: [], head, epoch, oldestAvailable: null }
    if (epoch !== window.epoch) throw new Error('日志分页期间 realtime_epoch 发生变化')
    window.cards.push(...(page.card_upserts ?? []))
    window.entries.push(...(page.entries ?? []))
    window.oldestAvailable = page.oldest_available_game_time ?? null
    if (!page.has_more) return window
    start = nextPage(page, start)
  }
}

function nextPage(page: RecentLogsPage, asked: Partial<RecentLogsQuery>): Partial<RecentLogsQuery> {
  const { updated_until_game_time: time, page_end_record_entry_id: id } = page
  const isNew = time !== asked.since_game_time || id !== asked.since_record_entry_id
  if (!time || !isWhole(id, 1) || !isNew) throw new Error('日志游戏时间复合分页游标没有前进')
  return { since_game_time: time, since_record_entry_id: id }
}

export function gameDayStart(now: GameTime | null, day: number): string | null {
  const date = /^\d{4}-\d\d-\d\d/.exec(now?.current_datetime ?? '')?.[0]
  if (!now?.day_number || !date) return null
  const start = new Date(`${date}T00:00:00Z`)
  start.setUTCDate(start.getUTCDate() + day - now.day_number)
  return Number.isNaN(start.getTime()) ? null : start.toISOString().slice(0, 19)
}

export function hasEarlierLogs(now: GameTime | null, day: number, oldestAvailable: string | null): boolean {
  const start = gameDayStart(now, day)
  return day > 1 && oldestAvailable !== null && oldestAvailable !== '' && start !== null && start > oldestAvailable
}
