/** Writes the stories of the residents. Entries are never changed, but old ones are deleted. */
import type { FeedRecord, LogCard, LogEntry, LogPhase } from '@/game/core/story/log-records'
import { DAY, gameTime } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Pair } from '../../ground/words'
import type { ActivityIds, Highlight, KeptCard, KeptEntry, Resident, Story, World } from '../../memory'

export const newId = (world: World, kind: string) => `${kind}_${(world.nextNumber += 1)}`

interface Event {
  aggregate: string // the event's id, the same for everybody who takes part
  title: Pair
  initiator: Pick<Resident, 'id' | 'name'>
  watched?: true // the resident has no part in it
  named?: true // another entry links to this card, so its id is made from `aggregate`
  at?: number // when it began, if not now
}

/** Adds a card for an event to the resident's story. All entries about the event belong to this card. */
export function openCard({ world }: Stage, me: Resident, event: Event): KeptCard {
  const card: KeptCard = {
    card_id: event.named ? `aggregate:${event.aggregate}` : newId(world, 'card'),
    aggregate_id: event.aggregate,
    title: event.title,
    viewer_role: event.watched ? 'observer' : event.initiator.id === me.id ? 'initiator' : 'participant',
    initiator_name: event.initiator.name,
    at: Math.floor(event.at ?? world.time),
  }
  me.story.cards[card.card_id] = card
  return card
}

type Line =
  | { decision: { reason: string; mood: string } }
  | { phase: Omit<LogPhase, 'items'>; phaseId: string; items: FeedRecord[] }
  | { notice: FeedRecord }

/** Adds an entry to a card; a notice stands alone, without a card. Returns the entry's id. */
export function write(stage: Stage, me: Resident, card: KeptCard | null, line: Line): number {
  const { world, tell } = stage
  const { story } = me
  const record = (item: FeedRecord): FeedRecord => ({ record_id: newId(world, 'record'), ...item })
  const base = { record_entry_id: story.head + 1, at: Math.floor(world.time) }
  const event = {
    ...base,
    kind: 'event' as const,
    card_id: card?.card_id ?? '',
    source_aggregate_id: card?.aggregate_id ?? '',
  }
  let entry: KeptEntry
  if ('notice' in line) {
    entry = { ...base, kind: 'standalone', card_id: newId(world, 'notice'), item: record(line.notice) }
  } else if ('decision' in line) {
    const { reason, mood } = line.decision
    entry = {
      ...event,
      decision: { record_id: newId(world, 'record'), reason, mood: { text: mood }, context_decision: false },
    }
  } else {
    entry = { ...event, phase_id: line.phaseId, phase: { ...line.phase, items: line.items.map(record) } }
  }
  story.entries.push(entry)
  story.head = entry.record_entry_id
  if (stage.unheard) return story.head
  tell(
    {
      kind: 'log_delta',
      payload: {
        role_id: me.id,
        after_record_entry_id: story.head - 1,
        through_record_entry_id: story.head,
        card_upserts: cardsOf(story, [entry]),
        entries: [asLogEntry(entry)],
      },
    },
    { resident: me.id },
  )
  return story.head
}

export function writePhase(
  stage: Stage,
  me: Resident,
  card: KeptCard,
  phase: Omit<LogPhase, 'items'>,
  items: FeedRecord[],
) {
  write(stage, me, card, { phase, phaseId: newId(stage.world, 'phase'), items })
}

export type Lifecycle = NonNullable<FeedRecord['lifecycle']>

export const newActivityIds = (world: World, card: string): ActivityIds => ({
  id: newId(world, 'activity'),
  card,
  phase: newId(world, 'phase'),
})

export interface Activity extends ActivityIds {
  title: Pair
  type: string
}

/** Adds an entry about an activity. The entry can link to another event, whose card must then be `named`. */
export function writeActivity(
  stage: Stage,
  me: Resident,
  { id, card, phase, title, type }: Activity,
  lifecycle: Lifecycle,
  content: Pair,
  triggered_by_aggregate_id?: string,
) {
  write(stage, me, me.story.cards[card]!, {
    phaseId: phase,
    phase: { kind: 'activity', name: title, activity_type: type, activity_id: id, is_viewer_activity: true },
    items: [
      {
        record_type: 'activity_lifecycle',
        lifecycle,
        content,
        ...(triggered_by_aggregate_id && { triggered_by_aggregate_id }),
      },
    ],
  })
}

// Routine highlights have a limit of their own. Otherwise daily shifts would displace the news of a new friend.
const HIGHLIGHTS_KEPT = 60

/** Adds a highlight for the recap. Its line there links to the newest entry: write the event's entry first. */
export function remember({ world }: Stage, me: Resident, highlight: Omit<Highlight, 'at' | 'entry'>) {
  me.highlights.push({ ...highlight, at: Math.floor(world.time), entry: me.story.head })
  const alike = me.highlights.filter(({ group }) => (group === 'routine') === (highlight.group === 'routine'))
  if (alike.length > HIGHLIGHTS_KEPT) me.highlights.splice(me.highlights.indexOf(alike[0]!), 1)
}

const timed = <Kept extends { at: number }>({ at, ...rest }: Kept) => ({ ...rest, game_time: gameTime(at) })

// Both branches do the same: the compiler needs them to keep the fields of each kind of entry.
export const asLogEntry = (entry: KeptEntry): LogEntry => (entry.kind === 'standalone' ? timed(entry) : timed(entry))

export function cardsOf(story: Story, entries: KeptEntry[]): LogCard[] {
  const ids = new Set(entries.flatMap(({ kind, card_id }) => (kind === 'event' ? card_id : [])))
  return [...ids].map((id) => timed(story.cards[id]!))
}

export const daysKept = ({ owner }: Resident) => (owner === null ? 2 : 7)

/** Deletes old entries. If a card also has newer entries, its old ones stay, too. */
export function deleteOldEntries(world: World, me: Resident) {
  const first = (Math.floor(world.time / DAY) - daysKept(me) + 1) * DAY
  const { story } = me
  if (!story.entries[0] || story.entries[0].at >= first) return
  const known = new Set(story.entries.flatMap(({ at, card_id }) => (at >= first ? card_id : [])))
  story.entries = story.entries.filter(({ card_id }) => known.has(card_id))
  story.cards = Object.fromEntries(Object.entries(story.cards).filter(([id]) => known.has(id)))
}

export const oldestTold = (story: Story): string | null =>
  story.entries[0] ? gameTime(story.entries[0].at).current_datetime : null
