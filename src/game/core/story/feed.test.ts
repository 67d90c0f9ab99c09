/*
 * Sends small stories entry by entry through `mergeLogPayload` and compares the feed, which
 * `outline` writes as short strings, with the expected rows. Separate tests check an event with
 * two causes, what a phase collects from its entries, and that a later entry of a phase doesn't
 * cause a full derivation. The last test extends random stories in small batches and compares them
 * with feeds derived from all entries at once, since both ways must agree.
 */
import { expect, test, vi } from 'vitest'
import { activity, at, card, decision, notice, randomStory, seededRandom, talk } from '../testing/story-fixtures'
import { appendFeedExperienceEntries, deriveFeedExperience } from './feed'
import type { EventFeedItem, FeedStream, TimelineBlock } from './feed-records'
import { freshRoleLog, mergeLogPayload } from './kept-story'
import type { LogCard, LogEntry } from './log-records'

/** A feed in a few words: `work(decision 1, phase 2-3, trip(phase 4))`. */
function outline({ items, nowCard, pendingNotices }: FeedStream) {
  // Calls itself for embedded cards, so nested events appear as nested brackets. A phase shows its
  // first and last entry id: `phase 4-4` has one entry, and `phase 2-5` may skip ids that belong
  // to other rows.
  const block = (part: TimelineBlock): string => {
    if (part.kind === 'phase') return `phase ${part.first_record_entry_id}-${part.last_record_entry_id}`
    if (part.kind === 'embedded_card') return `${part.aggregate_id}(${part.blocks.map(block).join(', ')})`
    return `${part.kind} ${part.record_entry_id}`
  }
  const row = (item: EventFeedItem) => `${item.aggregate_id}(${item.timeline_blocks.map(block).join(', ')})`
  return {
    now: nowCard && row(nowCard),
    items: items.map((item) => (item.kind === 'event' ? row(item) : `notice ${item.record_entry_id}`)),
    pending: pendingNotices.map((item) => item.record_entry_id),
  }
}

const feedOf = (cards: LogCard[], entries: LogEntry[]) => {
  const log = freshRoleLog()
  // With one entry per batch, each case goes through the code that extends a feed, or derives it
  // again if a row has to move. The cards may come again with each batch as long as their content
  // stays the same.
  for (const entry of entries) mergeLogPayload(log, cards, [entry])
  return outline(log.feed.stream)
}

/**
 * A card's time is when its event begins, whatever the time of its first entry. It decides about
 * notices and pauses: a notice at 10 isn't newer than the start of `trip`, but one at 11 is.
 */
const work = card('work', at(0))
const trip = card('trip', at(10))

// A case names just the parts of the outline that it is about. In the case with the pause at 20,
// `trip` began at 10 and keeps its own row even for its entry at 31, while `late` began at 30 and
// moves into the row of `work`.
test.each<[string, LogCard[], LogEntry[], Partial<ReturnType<typeof outline>>]>([
  [
    'notices stay pending until the next decision',
    [work, trip],
    [decision(1, 'work', at(0)), notice(2, 'a', at(5)), notice(3, 'b', at(10)), notice(4, 'c', at(11))],
    { items: ['work(decision 1)'], pending: [2, 3, 4] },
  ],
  [
    'a background decision moves pending notices into its event if they are newer than the start of the event',
    [trip],
    [notice(1, 'a', at(10)), notice(2, 'b', at(11)), talk(3, 'trip', at(12)), decision(4, 'trip', at(13), true)],
    { items: ['notice 1', 'trip(notice 2, phase 3-3)'], pending: [] },
  ],
  [
    'consecutive entries of a phase form one block; after a decision, a new block begins',
    [work],
    [talk(1, 'work', at(1)), talk(2, 'work', at(2)), decision(3, 'work', at(3)), talk(4, 'work', at(4))],
    { items: ['work(phase 1-2, decision 3, phase 4-4)'] },
  ],
  ['an event with only background decisions is not shown', [work], [decision(1, 'work', at(0), true)], { items: [] }],
  [
    'when the latest running event ends, the one that still runs becomes the current event',
    [work, trip],
    [
      activity(1, 'work', at(0), 'start'),
      activity(2, 'trip', at(10), 'start'),
      activity(3, 'trip', at(20), 'complete'),
    ],
    { now: 'work(phase 1-1)', items: ['trip(phase 2-3)'] },
  ],
  [
    'an event is shown inside a paused activity only if the event begins during the pause',
    [work, trip, card('late', at(30))],
    [
      activity(1, 'work', at(0), 'start'),
      talk(2, 'trip', at(10)),
      activity(3, 'work', at(20), 'pause'),
      talk(4, 'late', at(30)),
      talk(5, 'trip', at(31)),
      activity(6, 'work', at(40), 'resume'),
      talk(7, 'late', at(50)),
    ],
    { now: 'work(phase 1-3, late(phase 4-4), phase 6-6, late(phase 7-7))', items: ['trip(phase 2-5)'] },
  ],
  [
    'an event that begins after an activity has resumed is not shown inside it',
    [work, card('late', at(30))],
    [activity(1, 'work', at(0), 'pause'), activity(2, 'work', at(20), 'resume'), talk(3, 'late', at(30))],
    { now: 'work(phase 1-2)', items: ['late(phase 3-3)'] },
  ],
  [
    'while two activities are paused, new events are shown inside the one that was paused last',
    [work, trip, card('call', at(30)), card('chat', at(31))],
    [
      activity(1, 'work', at(0), 'pause'),
      activity(2, 'trip', at(30), 'pause'),
      talk(3, 'call', at(30)),
      talk(4, 'chat', at(31)),
    ],
    { now: 'trip(phase 2-2, call(phase 3-3), chat(phase 4-4))', items: ['work(phase 1-1)'] },
  ],
  [
    'an event inside a paused activity moves to the activity that a later entry names as its cause',
    [work, trip, card('call', at(30))],
    [
      activity(1, 'work', at(0), 'pause'),
      activity(2, 'trip', at(10), 'start'),
      talk(3, 'call', at(30)),
      activity(4, 'trip', at(40), 'tick', 'call'),
    ],
    { now: 'trip(phase 2-2, call(phase 3-3), phase 4-4)', items: ['work(phase 1-1)'] },
  ],
])('%s', (_, cards, entries, expected) => {
  // Parts that a case leaves out are ignored, but a list that it gives must match in full, so an
  // extra row fails.
  expect(feedOf(cards, entries)).toMatchObject(expected)
})

test('a story that names two activities as the cause of the same event is rejected', () => {
  // The first entry makes `work` the host of `call`. The second one names the same event from
  // `trip`, and `findGuests` throws because an event can have only one host.
  const entries = [activity(1, 'work', at(0), 'start', 'call'), activity(2, 'trip', at(10), 'start', 'call')]
  expect(() => feedOf([work, trip], entries)).toThrow('卷入事件 aggregate:call 映射到多个宿主卡')
})

test('a phase shows its purchases, whichever of its entries contains them', () => {
  const bought = talk(2, 'work', at(2))
  // The purchase is in the middle entry, so code that reads just the first or the last entry of
  // the phase would miss it.
  if (bought.phase) bought.phase.commerce_lines = [{ name: 'Tea', subtotal: 12, direction: 'expense' }]
  const log = freshRoleLog()
  mergeLogPayload(log, [work], [talk(1, 'work', at(1)), bought, talk(3, 'work', at(3))])
  const [item] = log.feed.stream.items
  expect(item).toMatchObject({ timeline_blocks: [{ phase: { commerce_lines: [{ subtotal: 12 }] } }] })
})

test('a phase entry without an item list adds no item to its phase', () => {
  const { phase, ...entry } = activity(2, 'work', at(2), 'tick')
  // The round trip through JSON removes the key whose value is undefined, so the entry really
  // lacks `items`, as when the backend omits an empty list.
  const silent = JSON.parse(JSON.stringify({ ...entry, phase: { ...phase, items: undefined } }))
  const log = freshRoleLog()
  // The entry without items first starts the phase, then joins it. Its copy with id 4 keeps the
  // time of entry 2, so it sorts before entry 3 and the whole feed is derived again.
  for (const next of [silent, activity(3, 'work', at(3), 'tick'), { ...silent, record_entry_id: 4 }]) {
    mergeLogPayload(log, [work], [next])
  }
  expect(log.feed.stream.nowCard).toMatchObject({ timeline_blocks: [{ phase: { items: [{ record_id: 'a3' }] } }] })
})

test('a later entry of the same phase is added without reading the whole story again', () => {
  // A full derivation would call this function and get an empty story, so it would show both in
  // the number of calls and in the rows.
  const all = vi.fn(() => [])
  const feed = deriveFeedExperience(() => work, [talk(1, 'work', at(1))])
  const { stream } = appendFeedExperienceEntries(feed, () => work, [talk(2, 'work', at(2))], all)
  expect([outline(stream).items, all.mock.calls.length]).toEqual([['work(phase 1-2)'], 0])
})

test('a feed that is extended step by step equals the feed built from all entries at once', () => {
  for (let seed = 1; seed <= 400; seed++) {
    const random = seededRandom(seed)
    const { cards, entries } = randomStory(random, 5 + Math.floor(random() * 30))
    const cardsById = new Map(cards.map((card) => [card.card_id, card]))
    const log = freshRoleLog()
    for (let from = 0, to = 0; from < entries.length; from = to) {
      // Takes one to three entries per batch. `to` may pass the end of the list: `slice` then
      // returns what is left, and the loop stops.
      to = from + 1 + Math.floor(random() * 3)
      mergeLogPayload(log, cards, entries.slice(from, to))
      const whole = deriveFeedExperience((id) => cardsById.get(id) ?? card('missing', at(0)), entries.slice(0, to))
      // Compares after each batch, because a full derivation in a later step could hide an earlier
      // difference.
      expect(log.feed.stream, `seed ${seed}, ${to} entries`).toEqual(whole.stream)
    }
  }
})
