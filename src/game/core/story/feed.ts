/**
 * Turns a story's entries into the feed that players read: a list of rows. An event's row may also contain other events
 * and notices that happened during it. The latest event that is not over isn't in the list: it is the `nowCard`.
 *
 * The feed is first derived from all entries. Later entries change only the rows they belong to. If they would move a
 * row, the whole feed is derived again.
 */
import { buildEventFeedItem, continueEventItem, ownLifecycles, standaloneItem } from './feed-item'
import type { CardLookup, EventFeedItem, FeedItem, FeedStream } from './feed-records'
import { compareLogEntries, type LogEntry, phaseItems, type StandaloneLogEntry } from './log-records'

/** A feed, with the data that is needed to add entries to it. */
export interface FeedDerivation {
  stream: FeedStream
  last: LogEntry | null
  undecided: StandaloneLogEntry[] // notices that wait for the next entry with a `decision`
  pauses: ReadonlyMap<string, Pause> // by card: activities that are paused now, in the order of their pauses
  running: ReadonlyMap<string, EventFeedItem> // by card: events whose activity is not over
  // The next two maps are changed in place, not copied, so that adding an entry is fast even in a long story.
  guests: Map<string, Guest> // card id → where the card is shown, if it is inside another card's row
  rows: Map<string, EventRow> // card id → the card's own row, if it has one
}

interface Pause {
  host: string
  since: string // game time
}

interface Guest {
  host: string
  fromPause: boolean // true: the event began while the host's activity was paused; false: the activity caused it
}

interface EventRow {
  entries: LogEntry[] // of the row's card and of the cards inside it, and notices
  item: EventFeedItem
}

export const emptyDerivation = (): FeedDerivation => ({
  stream: { items: [], nowCard: null, pendingNotices: [] },
  last: null,
  undecided: [],
  pauses: new Map(),
  running: new Map(),
  guests: new Map(),
  rows: new Map(),
})

export const deriveFeedExperience = (cardOf: CardLookup, entries: Iterable<LogEntry>): FeedDerivation =>
  grow(emptyDerivation(), cardOf, [...entries].sort(compareLogEntries))

/**
 * Returns the feed with new entries. Derives it anew if a row has to move, or if one of the entries is older than those
 * in the feed. Don't use `feed` afterwards.
 */
export function appendFeedExperienceEntries(
  feed: FeedDerivation,
  cardOf: CardLookup,
  added: LogEntry[],
  all: () => Iterable<LogEntry>,
): FeedDerivation {
  const entries = [...added].sort(compareLogEntries)
  return continues(feed, cardOf, entries) ? grow(feed, cardOf, entries) : deriveFeedExperience(cardOf, all())
}

function continues(feed: FeedDerivation, cardOf: CardLookup, entries: LogEntry[]): boolean {
  const [first] = entries
  if (first && feed.last && compareLogEntries(feed.last, first) >= 0) return false
  return entries.every((entry) => {
    const isMoved = (cardId: string) => feed.rows.has(cardId) || feed.guests.get(cardId)?.fromPause
    if (namedEvents(entry).some(isMoved)) return false
    return !feed.guests.get(entry.card_id)?.fromPause || ownLifecycles(cardOf, entry).length === 0
  })
}

/** Adds entries that are later than all others. If it throws, `feed` is unchanged. */
function grow(feed: FeedDerivation, cardOf: CardLookup, entries: LogEntry[]): FeedDerivation {
  const { guests, pauses } = findGuests(feed, cardOf, entries)
  const hostOf = (cardId: string) => cardOf(rootCard(cardId, (id) => guests.get(id) ?? feed.guests.get(id)))
  const { byRow, alone, undecided } = assignEntries(feed.undecided, entries, hostOf)

  const rows = new Map<string, EventRow>()
  const running = new Map(feed.running)
  for (const [cardId, added] of byRow) {
    const row = feed.rows.get(cardId)
    const next = row
      ? extendRow(cardOf, row, added)
      : { entries: added, item: buildEventFeedItem(cardOf, cardId, added) }
    rows.set(cardId, next)
    if (next.item.open) running.set(cardId, next.item)
    else running.delete(cardId)
  }

  const { nowCard: before, items } = feed.stream
  const nowCard = [...running.values()].sort(compareItems).at(-1) ?? null
  const changes: ItemChange[] = alone.map((notice) => [null, standaloneItem(notice)])
  const apart = [before, nowCard].flatMap((item) => item?.card_id ?? [])
  for (const cardId of new Set([...rows.keys(), ...apart])) {
    const old = feed.rows.get(cardId)?.item
    changes.push([listed(old, before), listed(rows.get(cardId)?.item ?? old, nowCard)])
  }

  for (const [cardId, guest] of guests) feed.guests.set(cardId, guest)
  for (const [cardId, row] of rows) feed.rows.set(cardId, row)
  return {
    stream: { nowCard, items: withChanges(items, changes), pendingNotices: undecided.map(standaloneItem) },
    last: entries.at(-1) ?? feed.last,
    undecided,
    pauses,
    running,
    guests: feed.guests,
    rows: feed.rows,
  }
}

/**
 * Decides in which row each entry is shown. A notice is an entry without an event. It has no row until the next entry
 * with a `decision` arrives. If that entry is shown in a row whose event began before the notice, the notice is shown
 * in the same row. Otherwise, the notice gets a row of its own.
 */
function assignEntries(waiting: StandaloneLogEntry[], entries: LogEntry[], hostOf: CardLookup) {
  const byRow = new Map<string, LogEntry[]>()
  const alone: StandaloneLogEntry[] = []
  let undecided = [...waiting]
  const assign = (cardId: string, entry: LogEntry) => {
    const row = byRow.get(cardId)
    if (row) row.push(entry)
    else byRow.set(cardId, [entry])
  }
  for (const entry of entries) {
    if (entry.kind === 'standalone') {
      undecided.push(entry)
      continue
    }
    const { card_id: hostId, game_time: begun } = hostOf(entry.card_id)
    if (entry.decision) {
      for (const notice of undecided) {
        if (begun.current_datetime < notice.game_time.current_datetime) assign(hostId, notice)
        else alone.push(notice)
      }
      undecided = []
    }
    assign(hostId, entry)
  }
  for (const row of byRow.values()) row.sort(compareLogEntries)
  return { byRow, alone, undecided }
}

/** Finds the new cards that are shown inside another one, and the activities that are paused now. */
function findGuests(feed: FeedDerivation, cardOf: CardLookup, entries: LogEntry[]) {
  const guests = new Map<string, Guest>()
  const begun = new Map<string, Pause | undefined>()
  const active = new Set<string>()
  const pauses = new Map(feed.pauses)

  for (const entry of entries) {
    if (entry.kind !== 'event') continue
    const cardId = entry.card_id
    for (const event of namedEvents(entry)) {
      const known = guests.get(event) ?? feed.guests.get(event)
      if (known && known.host !== cardId) {
        throw new Error(`卷入事件 ${event} 映射到多个宿主卡: ${known.host} / ${cardId}`)
      }
      guests.set(event, { host: cardId, fromPause: false })
    }
    if (!begun.has(cardId) && !feed.rows.has(cardId) && !feed.guests.has(cardId)) {
      const { current_datetime: beginning } = cardOf(cardId).game_time
      begun.set(cardId, [...pauses.values()].filter((pause) => pause.since <= beginning).at(-1))
    }
    for (const lifecycle of ownLifecycles(cardOf, entry)) {
      active.add(cardId)
      if (lifecycle === 'pause' && !pauses.has(cardId)) {
        pauses.set(cardId, { host: cardId, since: entry.game_time.current_datetime })
      } else if (lifecycle === 'resume' || lifecycle === 'complete' || lifecycle === 'interrupt') {
        pauses.delete(cardId)
      }
    }
  }
  for (const [cardId, pause] of begun) {
    if (pause && !active.has(cardId) && !guests.has(cardId)) guests.set(cardId, { host: pause.host, fromPause: true })
  }
  return { guests, pauses }
}

/** Returns the card ids of the events triggered by the entry's activity. Empty for other residents' activities. */
function namedEvents(entry: LogEntry): string[] {
  const phase = entry.kind === 'event' ? entry.phase : null
  if (phase?.kind !== 'activity' || !phase.is_viewer_activity) return []
  return phaseItems(phase).flatMap(({ triggered_by_aggregate_id: id }) => (id ? [`aggregate:${id}`] : []))
}

function rootCard(cardId: string, guestOf: (cardId: string) => Guest | undefined): string {
  const passed = new Set<string>()
  for (let guest = guestOf(cardId); guest; guest = guestOf(cardId)) {
    if (passed.has(cardId)) throw new Error(`嵌入宿主链存在环: ${cardId}`)
    passed.add(cardId)
    cardId = guest.host
  }
  return cardId
}

function extendRow(cardOf: CardLookup, { entries, item }: EventRow, added: LogEntry[]): EventRow {
  const all = [...entries, ...added]
  const last = entries.at(-1)
  const [first] = added
  if (!last || !first || compareLogEntries(last, first) < 0) {
    return { entries: all, item: continueEventItem(cardOf, item, added) }
  }
  all.sort(compareLogEntries) // a notice that waited for a `decision` may be older than the row's last entry
  return { entries: all, item: buildEventFeedItem(cardOf, item.card_id, all) }
}

function compareItems(a: FeedItem, b: FeedItem): number {
  const before = a.game_time.current_datetime
  const after = b.game_time.current_datetime
  return before === after ? a.lowest_record_entry_id - b.lowest_record_entry_id : before < after ? -1 : 1
}

/** Returns an item's index, or where to insert it. No two items compare as equal, because they share no entry. */
function itemIndex(items: FeedItem[], item: FeedItem): number {
  let low = 0
  let high = items.length
  while (low < high) {
    const middle = (low + high) >> 1
    const other = items[middle]
    if (other && compareItems(other, item) < 0) low = middle + 1
    else high = middle
  }
  return low
}

/** Returns null for events that aren't in the list: the `nowCard`, and those with only a `context_decision`. */
const listed = (item: EventFeedItem | undefined, nowCard: EventFeedItem | null): EventFeedItem | null =>
  item && item !== nowCard && item.timeline_blocks.length > 0 ? item : null

type ItemChange = [old: FeedItem | null, item: FeedItem | null]

/** Applies changes to the list. Returns the same list if nothing changes, so that it is not rendered again. */
function withChanges(items: FeedItem[], changes: ItemChange[]): FeedItem[] {
  const gone: FeedItem[] = []
  const come: FeedItem[] = []
  for (const [old, item] of changes) {
    if (old && old !== item) gone.push(old)
    if (item && old !== item) come.push(item)
  }
  if (gone.length + come.length === 0) return items
  const next = items.slice()
  for (const old of gone) next.splice(itemIndex(next, old), 1)
  for (const item of come) next.splice(itemIndex(next, item), 0, item)
  return next
}

/** If there is no `nowCard`, moves the event that the resident is busy with from the list to `nowCard`. */
export function withProcessAsNowCard(stream: FeedStream, aggregateId: string | null | undefined): FeedStream {
  if (stream.nowCard || !aggregateId) return stream
  const nowCard = stream.items.find((item) => item.kind === 'event' && item.aggregate_id === aggregateId)
  if (nowCard?.kind !== 'event') return stream
  return { ...stream, items: stream.items.filter((item) => item !== nowCard), nowCard }
}
