import { expect, test, vi } from 'vitest'
import { at, talk } from '../testing/story-fixtures'
import { type FetchRecentLogs, fetchLogWindow, gameDayStart } from './day-pages'
import type { RecentLogsPage } from './log-records'

test.each([
  ['2026-03-01T14:20:00', 7, 5, '2026-02-27T00:00:00'],
  ['2024-02-28T23:59:59', 1, 2, '2024-02-29T00:00:00'],
  ['an invalid time', 7, 5, null],
])('if the game time is "%s" on day %i, the start of day %i is %s', (current_datetime, day_number, day, start) => {
  expect(gameDayStart({ ...at(0), current_datetime, day_number }, day)).toBe(start)
})

const page = (id: number, changes: Partial<RecentLogsPage> = {}): RecentLogsPage => ({
  entries: [talk(id, 'tea', at(id))],
  feed_head_record_entry_id: 10 + id,
  realtime_epoch: 'e1',
  has_more: id === 1,
  updated_until_game_time: at(id).current_datetime,
  page_end_record_entry_id: id,
  ...changes,
})
const pages = (second: RecentLogsPage) =>
  vi.fn<FetchRecentLogs>().mockResolvedValueOnce(page(1)).mockResolvedValue(second)

test('each story page continues where the previous page ended; the newest entry id comes from the first page', async () => {
  const fetchPage = pages(page(2, { oldest_available_game_time: 'long ago' }))
  expect(await fetchLogWindow(fetchPage, 'lin', 'from', 'before')).toMatchObject({
    entries: [{ record_entry_id: 1 }, { record_entry_id: 2 }],
    head: 11,
    oldestAvailable: 'long ago',
  })
  const always = { role_id: 'lin', before_game_time: 'before', limit: 500 }
  expect(fetchPage.mock.calls).toEqual([
    [{ ...always, from_game_time: 'from' }],
    [{ ...always, since_game_time: at(1).current_datetime, since_record_entry_id: 1 }],
  ])
})

test('loading several story pages fails if they are from different epochs', async () => {
  const window = fetchLogWindow(pages(page(2, { realtime_epoch: 'e2' })), 'lin', 'from', 'before')
  await expect(window).rejects.toThrow('日志分页期间 realtime_epoch 发生变化')
})
