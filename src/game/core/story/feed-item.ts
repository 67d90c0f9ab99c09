import type {
  CardLookup,
  EmbeddedCardBlock,
  EventFeedItem,
  FeedActivity,
  StandaloneFeedItem,
  TimelineBlock,
} from './feed-records'
import {
  type ActivityLifecycle,
  type EventLogEntry,
  type LogCard,
  type LogEntry,
  type LogPhase,
  phaseItems,
  sameJson,
  type StandaloneLogEntry,
} from './log-records'

/** Builds an event's item in the feed. `entries` are all log entries of the item, in the order of the story. */
export function buildEventFeedItem(cardOf: CardLookup, cardId: string, entries: LogEntry[]): EventFeedItem {
  const { aggregate_id, title, initiator_name, viewer_role, game_time } = cardOf(cardId)
  const item: EventFeedItem = {
    kind: 'event',
    group_id: cardId,
    card_id: cardId,
    aggregate_id,
    title,
    initiator_name,
    viewer_role,
    game_time,
    updated_game_time: game_time,
    open: false,
    timeline_blocks: [],
    record_entry_ids: [],
    entry_count: 0,
    lowest_record_entry_id: Infinity,
  }
  for (const entry of entries) addEntry(cardOf, item, entry)
  return item
}

/** Returns the item with later entries added. Unchanged parts stay the same objects, so they aren't rendered again. */
export function continueEventItem(cardOf: CardLookup, item: EventFeedItem, entries: LogEntry[]): EventFeedItem {
  const next = reopened(item)
  for (const entry of entries) addEntry(cardOf, next, entry)
  return next
}

/** Returns a copy to which entries can be added. They can change only the last block, so the others are not copied. */
function reopened(item: EventFeedItem): EventFeedItem {
  const blocks = [...item.timeline_blocks]
  const last = blocks.pop()
  if (last?.kind === 'embedded_card') {
    const inner = last.blocks.map((block, index) => (index === last.blocks.length - 1 ? reopenedBlock(block) : block))
    blocks.push({ ...last, record_entry_ids: [...last.record_entry_ids], blocks: inner })
  } else if (last) blocks.push(reopenedBlock(last))
  return { ...item, timeline_blocks: blocks, record_entry_ids: [...item.record_entry_ids] }
}

const reopenedBlock = <Block extends TimelineBlock>(block: Block): Block =>
  block.kind === 'phase' ? { ...block, phase: copyPhase(block.phase) } : block

function copyPhase(phase: LogPhase): LogPhase {
  const copy = { ...phase, items: [...phaseItems(phase)] }
  if (phase.commerce_lines) copy.commerce_lines = [...phase.commerce_lines]
  return copy
}

function addEntry(cardOf: CardLookup, item: EventFeedItem, entry: LogEntry): void {
  const { record_entry_id, game_time, card_id } = entry
  const blocks = item.timeline_blocks
  item.record_entry_ids.push(record_entry_id)
  item.entry_count++
  item.updated_game_time = game_time
  item.lowest_record_entry_id = Math.min(item.lowest_record_entry_id, record_entry_id)

  if (entry.kind === 'standalone') {
    blocks.push({ kind: 'notice', record_entry_id, game_time, item: entry.item })
  } else if (card_id === item.card_id) {
    addBlock(blocks, entry)
    for (const lifecycle of ownLifecycles(cardOf, entry)) item.activity = activityOf(entry, lifecycle)
    item.open = item.activity?.status === 'active' || item.activity?.status === 'paused'
  } else {
    const last = blocks.at(-1)
    const embedded =
      last?.kind === 'embedded_card' && last.card_id === card_id ? last : embeddedCard(cardOf(card_id), record_entry_id)
    if (embedded !== last) blocks.push(embedded)
    embedded.record_entry_ids.push(record_entry_id)
    addBlock(embedded.blocks, entry)
  }
}

function embeddedCard(card: LogCard, first_record_entry_id: number): EmbeddedCardBlock {
  const { card_id, aggregate_id, title, initiator_name, game_time } = card
  return {
    kind: 'embedded_card',
    card_id,
    aggregate_id,
    title,
    initiator_name,
    game_time,
    first_record_entry_id,
    record_entry_ids: [],
    blocks: [],
  }
}

function addBlock(blocks: TimelineBlock[], entry: EventLogEntry): void {
  const { record_entry_id, decision, phase, phase_id } = entry
  if (decision) {
    if (!decision.context_decision) blocks.push({ kind: 'decision', record_entry_id, decision })
    return
  }
  if (!phase || !phase_id) throw new Error(`事件日志 entry ${record_entry_id} 缺少 decision 或 phase`)
  const last = blocks.at(-1)
  if (last?.kind === 'phase' && last.phase_id === phase_id) {
    continuePhase(last.phase, phase)
    last.last_record_entry_id = record_entry_id
  } else {
    blocks.push({
      kind: 'phase',
      first_record_entry_id: record_entry_id,
      last_record_entry_id: record_entry_id,
      phase_id,
      phase: copyPhase(phase),
    })
  }
}

function continuePhase(phase: LogPhase, next: LogPhase): void {
  const { items, commerce_lines: lines, ...about } = phase
  const { items: _, commerce_lines: moreLines, ...sameAbout } = next
  if (!sameJson(about, sameAbout)) {
    throw new Error(`同一 phase_id 的日志元数据不一致: ${nameOf(phase)} / ${nameOf(next)}`)
  }
  items.push(...phaseItems(next))
  if (lines && moreLines) lines.push(...moreLines)
  else if (moreLines) phase.commerce_lines = [...moreLines]
}

const nameOf = ({ name }: LogPhase): string => (typeof name === 'string' ? name : name.zh)

const ACTIVITY_STATUS = new Map<ActivityLifecycle | undefined, FeedActivity['status']>([
  ['start', 'active'],
  ['tick', 'active'],
  ['resume', 'active'],
  ['pause', 'paused'],
  ['complete', 'completed'],
  ['interrupt', 'interrupted'],
])

function activityOf({ phase }: EventLogEntry, lifecycle: ActivityLifecycle | undefined): FeedActivity {
  const status = ACTIVITY_STATUS.get(lifecycle)
  if (!phase || !status) throw new Error(`未知 Activity lifecycle: ${lifecycle}`)
  return {
    activity_id: phase.activity_id ?? null,
    activity_name: phase.name,
    activity_type: phase.activity_type ?? null,
    status,
  }
}

export function standaloneItem({ card_id, record_entry_id, game_time, item }: StandaloneLogEntry): StandaloneFeedItem {
  return {
    kind: 'standalone',
    group_id: card_id,
    card_id,
    record_entry_id,
    game_time,
    item,
    record_entry_ids: [record_entry_id],
    entry_count: 1,
    lowest_record_entry_id: record_entry_id,
  }
}

/** Returns what an entry reports about the activity of its card: that it has started, paused, ended … */
export function ownLifecycles(cardOf: CardLookup, entry: LogEntry): (ActivityLifecycle | undefined)[] {
  const phase = entry.kind === 'event' ? entry.phase : null
  if (entry.kind !== 'event' || phase?.kind !== 'activity' || !phase.is_viewer_activity) return []
  if (entry.source_aggregate_id !== cardOf(entry.card_id).aggregate_id) return []
  return phaseItems(phase).map((item) => item.lifecycle)
}
