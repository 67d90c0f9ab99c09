/** Writes a story as the backend would: cards and numbered entries. */
import type { FeedRecord, LogCard, LogEntry, LogPhase } from '@/game/core/story/log-records'
import { card } from '@/game/core/testing/story-fixtures'
import type { GameTime } from '@/game/core/world/records'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'

export type StoryWriter = ReturnType<typeof createStoryWriter>
type PhaseAbout = Omit<LogPhase, 'items'>

/**
 * Entry ids continue from `lastEntryId`, and all events and standalone entries of one writer share
 * the counter. Ids therefore follow the order of the calls, not the game time: an event can be
 * resumed after another one has been written, as the morning shift is in the sample day.
 */
export function createStoryWriter(lastEntryId = 0) {
  const cards: LogCard[] = []
  const entries: LogEntry[] = []
  let records = 0
  // The spread comes last, so a record's own `record_id` wins, as with `last-word` in the sample
  // day. The counter still moves on, which leaves a gap in the numbers.
  const numbered = (record: FeedRecord): FeedRecord => ({ record_id: `r${++records}`, ...record })

  // Give each event in a story its own name, because the ids of its entries' card and phases are
  // built from it.
  function event(name: string, title: SystemText, begun: GameTime, about: Partial<LogCard> = {}) {
    cards.push(card(name, begun, { title, initiator_name: 'Finn', ...about }))
    let time = begun
    // A function, because each call must take a new id and read the time that `later` has set by
    // then.
    const entry = () =>
      ({
        kind: 'event',
        record_entry_id: ++lastEntryId,
        card_id: `aggregate:${name}`,
        source_aggregate_id: name,
        game_time: time,
      }) as const
    const writing = {
      later(next: GameTime) {
        time = next
        return writing
      },
      think(reason: string, mood?: string) {
        entries.push({
          ...entry(),
          decision: { record_id: `r${++records}`, reason, mood: mood ? { text: mood } : null },
        })
        return writing
      },
      /** Adds a decision that the feed doesn't show. The feed only uses it to place earlier `standalone` entries. */
      notice() {
        entries.push({ ...entry(), decision: { record_id: `r${++records}`, context_decision: true } })
        return writing
      },
      phase(phase: PhaseAbout, ...items: FeedRecord[]) {
        // Phases of the same type in one event share an id: `act` sets neither a context nor an
        // interaction type, so the start and the pause of the shift both get `shift:activity`.
        const type = phase.context_type ?? phase.interaction_type ?? phase.kind
        entries.push({ ...entry(), phase_id: `${name}:${type}`, phase: { ...phase, items: items.map(numbered) } })
        return writing
      },
      act: (type: string, lifecycle: FeedRecord['lifecycle'], content: SystemText) =>
        writing.phase(
          { kind: 'activity', name: title, activity_type: type, activity_id: name, is_viewer_activity: true },
          { lifecycle, content },
        ),
    }
    return writing
  }

  function standalone(time: GameTime, record: FeedRecord): void {
    const id = ++lastEntryId
    const item = numbered({ record_type: 'system_notice', ...record })
    entries.push({ kind: 'standalone', record_entry_id: id, card_id: `notice:${id}`, game_time: time, item })
  }

  return { cards, entries, event, standalone }
}

export const shared = (type: string, name: SystemText): PhaseAbout => ({
  kind: 'shared_context',
  context_type: type,
  name,
})
export const using = (type: string, name: SystemText): PhaseAbout => ({
  kind: 'interaction',
  interaction_type: type,
  name,
})
export const happening: PhaseAbout = { kind: 'event', name: '' }

export const says = (id: string, name: string, words: string): FeedRecord => ({
  kind: 'speech',
  speaker_id: id,
  speaker_name: name,
  speech_content: words,
})
export const answers = (name: string, status: string): FeedRecord => ({
  kind: 'participant_response',
  role_id: name,
  role_name: name,
  status,
})
