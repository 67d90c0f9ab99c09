/*
 * Exercises the story cache on a fake clock, against a fake backend whose stories consist of
 * entries numbered from 1. Typically a test seeds resident `lin` up to some entry, feeds the cache
 * deltas, snapshots or catch-up pages, and then checks the cursor, the observed head and the
 * reported outcomes. Seeding comes first because deltas are deferred and recoveries queued until a
 * story has a cursor. Where a story is replaced, the test calls `ensureLog` again, since the
 * earlier log object belongs to the dropped story.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { at, card, talk } from '../testing/story-fixtures'
import type { LogCatchUpPage, LogCatchUpQuery, LogEntry } from './log-records'
import { createRoleLogCache, type RoleLogCacheOptions } from './role-log-cache'

const CARDS = [card('talk', at(0))]
/**
 * Numbers run from `after + 1` to `through`: `story(15, 10)` gives 11 to 15, and equal bounds give
 * an empty list. An entry depends only on its number, so a repeated entry matches the cached one
 * and causes no conflict.
 */
const story = (through: number, after = 0): LogEntry[] =>
  Array.from({ length: through - after }, (_, index) => talk(after + index + 1, 'talk', at(after + index + 1)))

const delta = (after: number, through: number, entries = story(through, after)) => ({
  role_id: 'lin',
  after_record_entry_id: after,
  through_record_entry_id: through,
  card_upserts: CARDS,
  entries,
})

/** A fake catch-up request: answers with up to `perPage` entries of a story whose newest entry is `head()`. */
const backend = (head: () => number, perPage = 200) =>
  vi.fn(async (query: LogCatchUpQuery): Promise<LogCatchUpPage> => {
    // `head()` is read only when the query names no target, so later pages of one catch-up keep
    // the first page's target.
    const target = query.target_record_entry_id ?? head()
    const next = Math.min(target, query.after_record_entry_id + perPage)
    return {
      outcome: 'page',
      realtime_epoch: query.realtime_epoch,
      card_upserts: CARDS,
      entries: story(next, query.after_record_entry_id),
      next_record_entry_id: next,
      target_record_entry_id: target,
      has_more: next < target,
    }
  })

const seeded = (through: number, options: RoleLogCacheOptions = {}) => {
  const cache = createRoleLogCache(options)
  // The head equals the last entry, so seeding alone starts no recovery. With 0, the story is
  // empty but initialized, with cursor 0.
  cache.seedRecentTimeline('lin', CARDS, story(through), through, 'epoch-1')
  return { cache, log: cache.ensureLog('lin') }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

// The cache holds 1 to 12. The first delta repeats 11 and 12 and adds 13 to 15; the last starts
// after 14, so 13 and 14 would be missing.
test.each([
  ['that repeats some of the cached entries is applied', delta(10, 15), 'applied', 15],
  ['without new entries changes nothing', delta(5, 12), 'duplicate', 12],
  ['that would leave a gap is not applied', delta(14, 15), 'gap', 12],
])('a story update %s', (_, received, result, cursor) => {
  // The request never settles, so the recovery that a gap starts can't move the cursor before the
  // checks.
  const { cache, log } = seeded(12, { fetchLogCatchup: () => new Promise(() => {}) })
  expect(cache.handleDelta(received)).toBe(result)
  expect(log).toMatchObject({ cursor, observedHead: Math.max(12, received.through_record_entry_id) })
  expect(log.entriesById.size).toBe(cursor)
})

test('entries that arrive while the first days are loading are fetched afterwards', async () => {
  const cache = createRoleLogCache({ fetchLogCatchup: backend(() => 9) })
  // The delta is not stored, but it raises the observed head to 9. Seeding up to 7 then finds the
  // head ahead of the cursor and starts a recovery for 8 and 9.
  expect(cache.handleDelta(delta(8, 9))).toBe('deferred')
  cache.seedRecentTimeline('lin', CARDS, story(7), 7, 'epoch-1')
  await vi.runAllTimersAsync()
  expect(cache.ensureLog('lin')).toMatchObject({ cursor: 9, liveEntryCount: 9, error: null })
})

test('a story catch-up ends at the entry that was the newest when it began', async () => {
  let head = 500
  // The head grows each time it is read, so a second read would show up as a target of 501.
  const fetchLogCatchup = backend(() => head++)
  const { cache } = seeded(0, { fetchLogCatchup })
  expect(await cache.catchUp('lin', true)).toBe(true)
  const asked = fetchLogCatchup.mock.calls.map(([query]) => [query.after_record_entry_id, query.target_record_entry_id])
  expect(asked).toEqual([
    [0, undefined],
    [200, 500],
    [400, 500],
  ])
})

test('a story catch-up does not fail if a new entry appears while it loads an empty page', async () => {
  let head = 5
  const fetchLogCatchup = backend(() => head)
  const onError = vi.fn()
  const { cache, log } = seeded(5, { fetchLogCatchup, onError })
  const caughtUp = cache.catchUp('lin', true)
  // The request has already read head 5, so its page is empty. The snapshot then raises the
  // observed head to 6. Because the head was still 5 when the page was requested, the lack of
  // progress is no error, and another round fetches entry 6.
  head = 6
  cache.reconcileSnapshotHead('lin', 'epoch-1', 6)
  expect(await caughtUp).toBe(true)
  expect(log).toMatchObject({ cursor: 6, error: null })
  expect(onError).not.toHaveBeenCalled()
})

test('a story recovery makes three attempts; recoveries requested meanwhile are merged into one', async () => {
  const fetchLogCatchup = backend(() => 8)
  const failure = new Error('broken page')
  // The three rejections use up the first recovery's attempts; the fourth request, made by the
  // queued recovery, succeeds.
  fetchLogCatchup.mockRejectedValueOnce(failure).mockRejectedValueOnce(failure).mockRejectedValueOnce(failure)
  const onRecovery = vi.fn()
  const { cache, log } = seeded(5, { fetchLogCatchup, onRecovery })
  const first = cache.recover('lin', 'log_resync')
  expect(cache.recover('lin', 'surface_open')).toBe(first)
  // Only one trigger can be queued, so this one overwrites `surface_open`.
  void cache.recover('lin', 'delta_gap')

  // The attempts start at 0, 1000 and 4000 ms, so one millisecond earlier the last is still to
  // come.
  await vi.advanceTimersByTimeAsync(3999)
  expect(onRecovery).not.toHaveBeenCalled()
  await vi.runAllTimersAsync()
  expect(onRecovery.mock.calls.map(([, result]) => result)).toMatchObject([
    { trigger: 'log_resync', outcome: 'failed', attempts: 3, durationMs: 4000, failureKind: 'protocol' },
    { trigger: 'delta_gap', outcome: 'caught_up', attempts: 1, cursorAdvanced: true },
  ])
  expect(log).toMatchObject({ cursor: 8, error: null, catchingUp: false })
})

test('if a story update changes a cached entry, the cached story is dropped and reloaded', async () => {
  const onConflictReload = vi.fn()
  const { cache } = seeded(5, { onConflictReload })
  const changed = story(5).map((entry) => ({ ...entry, game_time: at(500) }))
  // Entry 5 is already cached, so this delta is only checked, not merged; the check still finds
  // the changed time.
  expect(cache.handleDelta(delta(4, 5, changed.slice(4)))).toBe('deferred')
  expect(cache.ensureLog('lin')).toMatchObject({
    initialized: false,
    needsReload: true,
    realtimeEpoch: 'epoch-1',
    observedHead: 5,
  })
  expect(onConflictReload).toHaveBeenCalledOnce()
})

test("dropping one resident's cached story doesn't stop the catch-up of another resident's story", async () => {
  const { cache } = seeded(5, { fetchLogCatchup: backend(() => 8) })
  cache.seedRecentTimeline('mei', CARDS, story(5), 5, 'epoch-1')
  const recovery = cache.recover('mei', 'log_resync')
  // The changed title drops only `lin`'s story. `mei`'s has its own abort controller, so its
  // pending request stays valid.
  cache.handleDelta({ ...delta(5, 6), card_upserts: [card('talk', at(0), { title: 'Another story' })] })
  expect(cache.ensureLog('lin').needsReload).toBe(true)
  expect(await recovery).toMatchObject({ outcome: 'caught_up' })
  expect(cache.ensureLog('mei')).toMatchObject({ cursor: 8, catchingUp: false })
})

test('if a catch-up page changes a cached card, the cached story is dropped and reloaded', async () => {
  const onConflictReload = vi.fn()
  const page = backend(() => 6)
  const card_upserts = [card('talk', at(0), { title: 'Another story' })]
  const { cache } = seeded(5, {
    onConflictReload,
    fetchLogCatchup: async (query) => ({ ...(await page(query)), card_upserts }),
  })
  expect(await cache.recover('lin', 'log_resync')).toMatchObject({ outcome: 'conflict_reset', attempts: 1 })
  expect(cache.ensureLog('lin').needsReload).toBe(true)
  expect(onConflictReload).toHaveBeenCalledOnce()
})

const moved = (realtime_epoch: string) =>
  vi.fn(async (): Promise<LogCatchUpPage> => ({
    outcome: 'reset_required',
    realtime_epoch,
    card_upserts: [],
    entries: [],
    next_record_entry_id: 7,
    target_record_entry_id: 7,
    has_more: false,
  }))

// A reset must name a different epoch. This answer fails that check and counts as an ordinary load
// failure.
test('if the backend demands a reset to the current epoch, the world is not fetched again', async () => {
  const onResetRequired = vi.fn()
  const { cache } = seeded(5, { onResetRequired, fetchLogCatchup: moved('epoch-1') })
  expect(await cache.catchUp('lin', true)).toBe(false)
  expect(onResetRequired).not.toHaveBeenCalled()
})

test('entries from another epoch are not added, and the world is fetched again', async () => {
  const onResetRequired = vi.fn()
  const fetchLogCatchup = moved('epoch-2')
  const { cache, log } = seeded(5, { onResetRequired, fetchLogCatchup })
  expect(await cache.recover('lin', 'log_resync')).toMatchObject({ outcome: 'epoch_reset', attempts: 1 })
  expect(cache.seedRecentTimeline('lin', CARDS, story(9), 9, 'epoch-2')).toBe('protocol')
  expect(cache.mergeHistorical('lin', 'epoch-2', CARDS, story(9))).toBe(false)
  expect(log.entriesById.size).toBe(5)
  // The heads come from the catch-up page, the seeding call and the log's own observed head, which
  // both refusals left at 5.
  expect(onResetRequired.mock.calls).toEqual([
    ['lin', 'epoch-2', 7],
    ['lin', 'epoch-2', 9],
    ['lin', 'epoch-2', 5],
  ])
})

test("a new name of an event's initiator appears in the feed, even without a new entry", () => {
  const { cache, log } = seeded(1)
  // The delta ends at 2, past the cursor, so the card is merged and not just checked. Unlike a
  // changed title, a new initiator name is no conflict.
  cache.handleDelta({ ...delta(1, 2, []), card_upserts: [card('talk', at(0), { initiator_name: 'Mei' })] })
  expect(log.feed.stream.items).toMatchObject([{ initiator_name: 'Mei' }])
})

test('a new epoch drops the cached story, and cancels its recovery without an error', async () => {
  const onRecovery = vi.fn()
  const { cache } = seeded(5, { fetchLogCatchup: () => Promise.reject(new Error('down')), onRecovery })
  const recovery = cache.recover('lin', 'log_resync')
  // The first attempt has failed and the 1000 ms wait is running; the new epoch must end it and
  // leave no timer behind.
  await vi.advanceTimersByTimeAsync(500)
  expect(cache.reconcileSnapshotHead('lin', 'epoch-2', 3)).toBe(true)
  expect(await recovery).toMatchObject({ outcome: 'cancelled', attempts: 1 })
  expect(cache.ensureLog('lin')).toMatchObject({
    needsReload: true,
    realtimeEpoch: 'epoch-2',
    observedHead: 3,
    error: null,
  })
  expect(onRecovery).not.toHaveBeenCalled()
  expect(vi.getTimerCount()).toBe(0)
})

/** Entries for the days from day 1 on. `counts`: the number of entries for each day. */
const days = (...counts: number[]): LogEntry[] => {
  let id = 0
  return counts.flatMap((count, index) => Array.from({ length: count }, () => talk(++id, 'talk', at(0, index + 1))))
}

test.each([
  [
    'loses its oldest days once there are too many new entries',
    days(1000, 1000, 1000, 1),
    0,
    { kept: 1001, oldest: 3, more: true },
  ],
  ['keeps a single day complete, however many entries it has', days(3500), 0, { kept: 3500, oldest: 1, more: false }],
  [
    'keeps earlier days that the player has loaded, however many entries they have',
    days(2900, 100, 100),
    2900,
    { kept: 3100, oldest: 1, more: false },
  ],
])('the cached story %s', (_, entries, old, { kept, oldest, more }) => {
  const cache = createRoleLogCache()
  // Only seeded entries count as live. In the last case 2900 of 3100 are merged as history,
  // leaving a live count of 200, so nothing is trimmed.
  cache.seedRecentTimeline('lin', CARDS, entries.slice(old), entries.length, 'epoch-1')
  cache.mergeHistorical('lin', 'epoch-1', CARDS, entries.slice(0, old))
  cache.setHistoryWindow('lin', { oldestDayNumber: 1, hasMoreLogs: false, oldestAvailableGameTime: null })
  // Neither seeding nor merging history trims the story. This empty delta moves the cursor by one,
  // which makes the cache apply it and trim.
  cache.handleDelta(delta(entries.length, entries.length + 1, []))
  const log = cache.ensureLog('lin')
  expect({ kept: log.entriesById.size, oldest: log.oldestDayNumber, more: log.hasMoreLogs }).toEqual({
    kept,
    oldest,
    more,
  })
  expect(log.liveEntryCount).toBe(Math.min(kept, entries.length - old))
})

test('a long catch-up drops the oldest days of the cached story', async () => {
  const page = backend(() => 3200)
  const { cache, log } = seeded(0, {
    async fetchLogCatchup(query) {
      const answer = await page(query)
      // Each page of 200 gets its own day, so 3200 entries span 16 days, and the 2000 kept are the
      // last ten.
      const game_time = at(0, 1 + query.after_record_entry_id / 200)
      return { ...answer, entries: answer.entries.map((entry) => ({ ...entry, game_time })) }
    },
  })
  expect(await cache.catchUp('lin', true)).toBe(true)
  expect(log.entriesById.size).toBe(2000)
})
