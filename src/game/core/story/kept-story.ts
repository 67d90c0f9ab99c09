/** The client's copy of one resident's story. Adds pages and deltas to it, and drops old days. */
import { deriveFeedExperience, emptyDerivation, appendFeedExperienceEntries, type FeedDerivation } from './feed'
import type { CardLookup } from './feed-records'
import {
  type LogCard,
  type LogEntry,
  requireSameCard,
  requireSameEntry,
  sameJson,
  validateLogEntry,
} from './log-records'

export interface RoleLogState {
  cardsById: Map<string, LogCard>
  entriesById: Map<number, LogEntry>
  feed: FeedDerivation // always derived from the two maps above
  liveEntryCount: number // number of entries, without those of earlier days that the player has loaded
  realtimeEpoch: string | null // changes when the backend restarts; older entry numbers are then invalid
  /** The number of an entry. The loaded days have all their entries up to this number; later entries may be missing. */
  cursor: number | null
  observedHead: number // the newest entry that we know to exist
  needsReload: boolean // the story was emptied; viewer-story.ts loads the recent days again
  initialized: boolean
  catchingUp: boolean
  error: string | null // message for the player
  oldestDayNumber: number | null
  hasMoreLogs: boolean
  oldestAvailableGameTime: string | null
}

export const freshRoleLog = (): RoleLogState => ({
  cardsById: new Map(),
  entriesById: new Map(),
  feed: emptyDerivation(),
  liveEntryCount: 0,
  realtimeEpoch: null,
  cursor: null,
  observedHead: 0,
  needsReload: false,
  initialized: false,
  catchingUp: false,
  error: null,
  oldestDayNumber: null,
  hasMoreLogs: true,
  oldestAvailableGameTime: null,
})

/** Returns a batch's cards and new entries. Throws if a known card or entry differs, except for an initiator's name. */
export function checkLogBatch(log: RoleLogState, cardUpserts: LogCard[], entries: LogEntry[]) {
  if (!Array.isArray(cardUpserts) || !Array.isArray(entries)) throw new Error('日志响应缺少 card_upserts 或 entries')
  const cards = new Map<string, LogCard>()
  let isRenamed = false // if true, the feed must be derived again, because it contains the initiators' names
  for (const card of cardUpserts) {
    if (!card?.card_id || !card.aggregate_id || !card.game_time?.current_datetime) {
      throw new Error('日志 card_upsert 元数据无效')
    }
    const held = log.cardsById.get(card.card_id)
    const known = cards.get(card.card_id) ?? held
    if (known) requireSameCard(known, card)
    if (held && !sameJson(held.initiator_name, card.initiator_name)) isRenamed = true
    cards.set(card.card_id, card)
  }
  const added = new Map<number, LogEntry>()
  for (const entry of entries) {
    const known = added.get(entry.record_entry_id) ?? log.entriesById.get(entry.record_entry_id)
    if (known) requireSameEntry(known, entry)
    else {
      validateLogEntry(entry)
      added.set(entry.record_entry_id, entry)
    }
  }
  return { cards, added, isRenamed }
}

/** Adds a batch, or throws and adds nothing. Returns the number of new entries. */
export function mergeLogPayload(log: RoleLogState, cardUpserts: LogCard[], entries: LogEntry[]): number {
  const { cards, added, isRenamed } = checkLogBatch(log, cardUpserts, entries)
  const cardOf = cardLookup((id) => cards.get(id) ?? log.cardsById.get(id))
  const all = () => [...log.entriesById.values(), ...added.values()]
  if (isRenamed) log.feed = deriveFeedExperience(cardOf, all())
  else if (added.size > 0) log.feed = appendFeedExperienceEntries(log.feed, cardOf, [...added.values()], all)

  for (const [id, card] of cards) log.cardsById.set(id, card)
  for (const [id, entry] of added) log.entriesById.set(id, entry)
  return added.size
}

function cardLookup(find: (cardId: string) => LogCard | undefined): CardLookup {
  return (cardId) => {
    const card = find(cardId)
    if (!card) throw new Error(`事件日志 entry 引用了未知 card: ${cardId}`)
    return card
  }
}

const TRIM_ABOVE = 3000
const TRIM_DOWN_TO = 2000

/**
 * Drops the oldest days when the story has more than `TRIM_ABOVE` entries. Entries of earlier days that the player has
 * loaded don't count towards this limit, but they are dropped first.
 */
export function trimLogCache(log: RoleLogState): void {
  if (log.liveEntryCount <= TRIM_ABOVE) return
  const entriesPerDay = new Map<number, number>()
  for (const { game_time } of log.entriesById.values()) {
    entriesPerDay.set(game_time.day_number, (entriesPerDay.get(game_time.day_number) ?? 0) + 1)
  }
  const days = [...entriesPerDay.keys()].sort((a, b) => a - b).slice(0, -1)
  let kept = log.entriesById.size
  let oldestDay = 0
  for (const day of days) {
    if (kept <= TRIM_DOWN_TO) break
    kept -= entriesPerDay.get(day) ?? 0
    oldestDay = day + 1
  }
  if (oldestDay === 0) return

  const entries = new Map([...log.entriesById].filter(([, entry]) => entry.game_time.day_number >= oldestDay))
  const cardIds = new Set([...entries.values()].map((entry) => entry.card_id))
  const cards = new Map([...log.cardsById].filter(([id]) => cardIds.has(id)))
  log.feed = deriveFeedExperience(
    cardLookup((id) => cards.get(id)),
    entries.values(),
  )
  log.entriesById = entries
  log.cardsById = cards
  log.liveEntryCount = Math.min(log.liveEntryCount, kept)
  log.oldestDayNumber = Math.max(log.oldestDayNumber ?? 0, oldestDay)
  log.hasMoreLogs = oldestDay > 1
}
