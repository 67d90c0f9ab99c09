import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { repeatFailedLoads } from '../stores/failed-loads'
import { at, card, decision, talk } from '../testing/story-fixtures'
import type { GameTime } from '../world/records'
import { createViewerStory, type ViewerStory } from './viewer-story'
import type { LogCard, LogEntry, RecentLogsPage, RecentLogsQuery } from './log-records'

/** One card and entry a day, at noon; entry n is of day n. */
const cards = Array.from({ length: 12 }, (_, index) => card(`day${index + 1}`, at(720, index + 1)))
const entries = cards.map((_, index) => talk(index + 1, `day${index + 1}`, at(720, index + 1)))

const answer = (query: RecentLogsQuery, from: LogEntry[] = entries, of: LogCard[] = cards): RecentLogsPage => {
  const isAsked = ({ game_time: { current_datetime: time } }: LogEntry) =>
    time >= (query.from_game_time ?? '') && time < query.before_game_time
  return {
    card_upserts: of,
    entries: from.filter(isAsked),
    feed_head_record_entry_id: from.length,
    realtime_epoch: 'epoch-1',
    oldest_available_game_time: '2026-03-01T00:00:00',
    has_more: false,
  }
}

function open(today: GameTime, fetchRecentLogs = vi.fn(async (query: RecentLogsQuery) => answer(query))) {
  const events = vi.fn()
  const status = shallowRef({ process_aggregate_id: 'day9' })
  const story = createViewerStory({
    getRoleId: () => 'lin',
    getGameTime: () => today,
    getViewerStatus: () => status.value,
    onEpochReset: () => {},
    trackWorldEvent: events,
    fetchRecentLogs,
    fetchLogCatchup: () => new Promise(() => {}),
  })
  const days = () =>
    fetchRecentLogs.mock.calls.map(([query]) => [query.from_game_time, query.before_game_time].map(dayOf))
  return { story, status, events, days, fetchRecentLogs }
}
const dayOf = (time: string | undefined) => Number(time?.slice(8, 10))
const heldDays = (story: ReturnType<typeof open>['story']) => {
  const { items, nowCard } = story.feedStream.value
  return [...items, ...(nowCard ? [nowCard] : [])].map((item) => item.game_time.day_number).sort((a, b) => a - b)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

test('earlier days are loaded two at a time, and no day is requested twice', async () => {
  const { story, days } = open(at(800, 5))
  expect(await story.startRoleLogs('lin')).toBe(true)
  expect(story.hasMoreLogs.value).toBe(true)
  expect(await story.loadMoreLogs()).toBe(true)
  expect(await story.loadMoreLogs()).toBe(true)
  expect(await story.loadMoreLogs()).toBe(false)
  // The first request includes tomorrow, which may begin before the answer.
  expect(days()).toEqual([
    [4, 7],
    [2, 4],
    [1, 2],
  ])
  expect(heldDays(story)).toEqual([1, 2, 3, 4, 5, 6])
  expect(story.hasMoreLogs.value).toBe(false)
})

test('jumping to a day loads all days in between, even while earlier days are already loading', async () => {
  const { story, days, fetchRecentLogs } = open(at(800, 10))
  await story.startRoleLogs('lin')
  let goOn!: () => void
  fetchRecentLogs.mockImplementationOnce(async (query) => {
    await new Promise<void>((resolve) => (goOn = resolve))
    return answer(query)
  })
  const more = story.loadMoreLogs()
  expect(await story.loadLogDayForCurrentRole(3.9)).toBe(true)
  goOn()
  expect(await more).toBe(false) // the jump has already loaded these days
  expect(days()).toEqual([
    [9, 12],
    [7, 9],
    [3, 9],
  ])
  expect(story.feedOldestLoadedDay.value).toBe(3)
  expect(heldDays(story)).toEqual([3, 4, 5, 6, 7, 8, 9, 10, 11])
  expect(story.logsLoading.value).toBe(false)
})

test('earlier days are not added to the story if the days after them were dropped during the request', async () => {
  const { story, fetchRecentLogs } = open(at(800, 5))
  await story.startRoleLogs('lin')
  fetchRecentLogs.mockImplementationOnce(async (query) => {
    // Meanwhile, a day with very many entries makes the story drop the days before it.
    const news = Array.from({ length: 3001 }, (_, index) => talk(100 + index, 'day6', at(801, 6)))
    const range = { after_record_entry_id: 0, through_record_entry_id: 4000 }
    story.handleDelta({ role_id: 'lin', ...range, card_upserts: cards, entries: news })
    return answer(query)
  })
  expect(await story.loadMoreLogs()).toBe(false)
  expect(story.feedOldestLoadedDay.value).toBe(6)
  expect(story.hasMoreLogs.value).toBe(true)
})

test('if the backend sends the same page of recent days again, no day is added and an error is shown', async () => {
  const stuck = { has_more: true, updated_until_game_time: '2026-03-05T12:00:00', page_end_record_entry_id: 5 }
  const fetchRecentLogs = vi.fn(async (query: RecentLogsQuery) => ({ ...answer(query), ...stuck }))
  const { story } = open(at(800, 5), fetchRecentLogs)
  expect(await story.startRoleLogs('lin')).toBe(false)
  expect(fetchRecentLogs).toHaveBeenCalledTimes(2)
  expect(heldDays(story)).toEqual([])
  expect(story.logsError.value).toBeTruthy()
  expect(story.logsLoading.value).toBe(false)
})

test.each([
  ['the recent days', (story: ViewerStory) => story.startRoleLogs('lin'), [4, 5, 6]],
  ['earlier days', (story: ViewerStory) => story.loadMoreLogs(), [2, 3, 4, 5, 6]],
])('%s that failed to load are loaded once the connection is back', async (_, load, days) => {
  const { story, fetchRecentLogs } = open(at(800, 5))
  if (days.length > 3) await story.startRoleLogs('lin')
  fetchRecentLogs.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  expect([await load(story), story.logsError.value]).toEqual([false, expect.any(String)])
  repeatFailedLoads()
  await vi.advanceTimersByTimeAsync(0)
  expect([heldDays(story), story.logsError.value]).toEqual([days, null])
})

test('Retry loads the days that have failed, not new entries', async () => {
  const { story, fetchRecentLogs } = open(at(800, 5))
  await story.startRoleLogs('lin')
  fetchRecentLogs.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  await story.loadMoreLogs()
  expect(await story.refreshLogsNow()).toBe(true)
  expect([heldDays(story), story.logsError.value]).toEqual([[2, 3, 4, 5, 6], null])
})

test('a changed realtime epoch reloads the story after a random delay, unless the player leaves', async () => {
  const { story, events, fetchRecentLogs } = open(at(800, 5))
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  await story.startRoleLogs('lin')
  const refresh = (epoch: string) => {
    fetchRecentLogs.mockImplementation(async (query) => ({ ...answer(query), realtime_epoch: epoch }))
    story.reconcileSnapshotHead('lin', epoch, 12)
    return story.refreshLogsAfterSnapshot('lin', 'snapshot_sse_resync')
  }
  const back = refresh('epoch-2')
  await vi.advanceTimersByTimeAsync(7499)
  expect(fetchRecentLogs).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(await back).toBe(true)
  expect(events).toHaveBeenCalledExactlyOnceWith(
    'realtime.log_recovery',
    expect.objectContaining({ outcome: 'epoch_reset', trigger: 'snapshot_sse_resync', failure_kind: null }),
  )

  void story.refreshLogsAfterSnapshot('lin', 'snapshot_sse_resync') // now fetches only missing entries
  expect(fetchRecentLogs).toHaveBeenCalledTimes(2)

  const left = refresh('epoch-3')
  story.reset()
  expect(await left).toBe(false)
  expect(fetchRecentLogs).toHaveBeenCalledTimes(2)
  expect(vi.getTimerCount()).toBe(0)
})

test('if a page has two versions of an entry, the story is reloaded once, then an error is shown', async () => {
  const changed = decision(5, 'day5', at(720, 5))
  const fetchRecentLogs = vi.fn(async (query: RecentLogsQuery) => answer(query, [...entries, changed]))
  const { story, events } = open(at(800, 5), fetchRecentLogs)
  void story.startRoleLogs('lin')
  await vi.runAllTimersAsync()
  expect(fetchRecentLogs).toHaveBeenCalledTimes(2)
  expect(story.logsError.value).toBeTruthy()
  expect(events).toHaveBeenCalledExactlyOnceWith(
    'realtime.log_recovery',
    expect.objectContaining({ trigger: 'immutable_conflict', outcome: 'failed', failure_kind: 'immutable_conflict' }),
  )

  fetchRecentLogs.mockImplementation(async (query) => answer(query))
  expect(await story.refreshLogsNow()).toBe(true)
  expect(story.logsError.value).toBeNull()
})

test('if a known entry changes while earlier days load, the story is reloaded without waiting for them', async () => {
  const { story, fetchRecentLogs } = open(at(800, 5))
  await story.startRoleLogs('lin')
  fetchRecentLogs.mockImplementationOnce(
    (query) => new Promise((resolve) => setTimeout(resolve, 15_000, answer(query))),
  )
  void story.loadMoreLogs()
  const range = { after_record_entry_id: 4, through_record_entry_id: 5 }
  story.handleDelta({ role_id: 'lin', ...range, card_upserts: [], entries: [decision(5, 'day5', at(720, 5))] })
  expect(heldDays(story)).toEqual([])
  await vi.advanceTimersByTimeAsync(0)
  expect(heldDays(story)).toEqual([4, 5, 6])
  await vi.advanceTimersByTimeAsync(16_000)
  expect(heldDays(story)).toEqual([4, 5, 6])
})

test('the story is emptied when the player leaves', async () => {
  const { story } = open(at(800, 5))
  await story.startRoleLogs('lin')
  story.reset()
  expect([heldDays(story), story.feedOldestLoadedDay.value]).toEqual([[], null])
})

test("if all events are over, the event of the resident's current activity is shown as running", async () => {
  const { story, status } = open(at(800, 9))
  await story.startRoleLogs('lin')
  expect(story.feedStream.value.nowCard).toMatchObject({ aggregate_id: 'day9' })
  expect(story.feedStream.value.items.map((item) => item.game_time.day_number)).toEqual([8, 10])

  const feed = story.feedStream.value
  status.value = { ...status.value } // every update makes a new object, even without a change
  expect(story.feedStream.value).toBe(feed)
})
