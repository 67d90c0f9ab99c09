/**
 * From the entries of a story to the feed that players read: a row for each event that the resident lives through, with
 * other events and notices drawn into it where they happened; the running event apart.
 *
 * The whole feed is derived once. After that entries are added to it, which touches only the rows they belong to.
 */
import { buildEventItem, continueEventItem, ownLifecycles, standaloneItem } from './feed-item'
import type { CardLookup, EventFeedItem, FeedItem, FeedStream } from './feed-records'
import { compareLogEntries, type LogEntry, type StandaloneLogEntry } from './log-records'

/** A feed with what adding to it needs. */
export interface Feed {
  stream: FeedStream
  last: LogEntry | null
  undecided: StandaloneLogEntry[] // the pending notices
  pauses: ReadonlyMap<string, Pause> // by card: activities that are paused now, the latest last
  // Handed on from one feed to the next, so that an entry costs the same in a story of any length:
  guests: Map<string, Guest> // by card: those shown inside another card
  rows: Map<string, EventRow> // by card: the others
}

interface Pause {
  host: string
  since: string // game time
}

interface Guest {
  host: string
  fromPause: boolean // it began while the host paused; otherwise an activity of the host names it
}

interface EventRow {
  entries: LogEntry[] // its own and its guests'
  item: EventFeedItem
}

export const emptyFeed = (): Feed => ({
  stream: { items: [], nowCard: null, pendingNotices: [] },
  last: null,
  undecided: [],
  pauses: new Map(),
  guests: new Map(),
  rows: new Map(),
})

export const deriveFeed = (cardOf: CardLookup, entries: Iterable<LogEntry>): Feed =>
  grow(emptyFeed(), cardOf, [...entries].sort(compareLogEntries))

/** The feed with new entries; from all entries when something already shown has to move. `feed` is used up. */
export function extendFeed(feed: Feed, cardOf: CardLookup, added: LogEntry[], all: () => Iterable<LogEntry>): Feed {
  const entries = [...added].sort(compareLogEntries)
  return continues(feed, cardOf, entries) ? grow(feed, cardOf, entries) : deriveFeed(cardOf, all())
}

function continues(feed: Feed, cardOf: CardLookup, entries: LogEntry[]): boolean {
  const [first] = entries
  if (first && feed.last && compareLogEntries(feed.last, first) >= 0) return false
  return entries.every((entry) => {
    const isMoved = (cardId: string) => feed.rows.has(cardId) || feed.guests.get(cardId)?.fromPause
    if (namedEvents(entry).some(isMoved)) return false
    return !feed.guests.get(entry.card_id)?.fromPause || ownLifecycles(cardOf, entry).length === 0
  })
}

/** Adds entries that come after all others. What fails, fails before `feed` is touched. */
function grow(feed: Feed, cardOf: CardLookup, entries: LogEntry[]): Feed {
  const { guests, pauses } = findGuests(feed, cardOf, entries)
  const rootOf = (cardId: string) => rootCard(cardId, (id) => guests.get(id) ?? feed.guests.get(id))
  const added = new Map<string, LogEntry[]>()
  const addTo = (cardId: string, entry: LogEntry) => {
    const list = added.get(cardId)
    if (list) list.push(entry)
    else added.set(cardId, [entry])
  }

  const items = [...feed.stream.items]
  if (feed.stream.nowCard) insertItem(items, feed.stream.nowCard)

  let undecided = [...feed.undecided]
  for (const entry of entries) {
    if (entry.kind === 'standalone') {
      undecided.push(entry)
      continue
    }
    const host = cardOf(rootOf(entry.card_id))
    if (entry.decision) {
      for (const notice of undecided) {
        if (host.game_time.current_datetime < notice.game_time.current_datetime) addTo(host.card_id, notice)
        else insertItem(items, standaloneItem(notice))
      }
      undecided = []
    }
    addTo(host.card_id, entry)
  }

  const rows = new Map<string, EventRow>()
  for (const [cardId, list] of added) {
    list.sort(compareLogEntries) // notices came to it late
    const row = feed.rows.get(cardId)
    const next = row ? extendRow(cardOf, row, list) : { entries: list, item: buildEventItem(cardOf, cardId, list) }
    rows.set(cardId, next)
    if (row && isShown(row.item)) items.splice(itemIndex(items, row.item), 1)
    if (isShown(next.item)) insertItem(items, next.item)
  }
  const mayRun = feed.stream.nowCard !== null || [...rows.values()].some(({ item }) => item.open)

  for (const [cardId, guest] of guests) feed.guests.set(cardId, guest)
  for (const [cardId, row] of rows) feed.rows.set(cardId, row)
  return {
    stream: { nowCard: mayRun ? takeLatestOpen(items) : null, items, pendingNotices: undecided.map(standaloneItem) },
    last: entries.at(-1) ?? feed.last,
    undecided,
    pauses,
    guests: feed.guests,
    rows: feed.rows,
  }
}

/** Which of the cards that begin with these entries are shown inside another one. */
function findGuests(feed: Feed, cardOf: CardLookup, entries: LogEntry[]) {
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
      begun.set(
        cardId,
        [...pauses.values()].findLast((pause) => pause.since <= beginning),
      )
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

/** The events that an activity of the resident drew it into. */
function namedEvents(entry: LogEntry): string[] {
  const phase = entry.kind === 'event' ? entry.phase : null
  if (phase?.kind !== 'activity' || !phase.is_viewer_activity) return []
  return phase.items.flatMap(({ triggered_by_aggregate_id: id }) => (id ? [`aggregate:${id}`] : []))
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
  all.sort(compareLogEntries) // a notice has found its place further up
  return { entries: all, item: buildEventItem(cardOf, item.card_id, all) }
}

/** An event of which nothing is told but decisions kept in the background has no row. */
const isShown = (item: EventFeedItem): boolean => item.timeline_blocks.length > 0

function compareItems(a: FeedItem, b: FeedItem): number {
  const before = a.game_time.current_datetime
  const after = b.game_time.current_datetime
  return before === after ? a.lowest_record_entry_id - b.lowest_record_entry_id : before < after ? -1 : 1
}

/** Where an item is, or belongs. No two are equal, since every entry is in one item only. */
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

function insertItem(items: FeedItem[], item: FeedItem): void {
  items.splice(itemIndex(items, item), 0, item)
}

function takeLatestOpen(items: FeedItem[]): EventFeedItem | null {
  const index = items.findLastIndex((item) => item.kind === 'event' && item.open)
  const item = items[index]
  if (item?.kind !== 'event') return null
  items.splice(index, 1)
  return item
}
