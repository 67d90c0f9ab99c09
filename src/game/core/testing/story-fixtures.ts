import type { GameTime } from '../world/records'
import type { ActivityLifecycle, EventLogEntry, LogCard, LogEntry, StandaloneLogEntry } from '../story/log-records'

/** The game time that is `minute` minutes after midnight. */
export const at = (minute: number, day = 1): GameTime => {
  const clock = `${String(Math.floor(minute / 60)).padStart(2, '0')}:${String(minute % 60).padStart(2, '0')}`
  return {
    current_datetime: `2026-03-${String(day).padStart(2, '0')}T${clock}:00`,
    day_number: day,
    modern_time: clock,
    day_of_week: day % 7,
    day_of_week_name: 'monday',
    is_weekend: false,
    season: 'spring',
  }
}

export const card = (name: string, time: GameTime, changes: Partial<LogCard> = {}): LogCard => ({
  card_id: `aggregate:${name}`,
  aggregate_id: name,
  title: name,
  viewer_role: 'initiator',
  game_time: time,
  initiator_name: 'Lin',
  ...changes,
})

const base = (id: number, name: string, time: GameTime) => ({
  record_entry_id: id,
  card_id: `aggregate:${name}`,
  game_time: time,
})

export const decision = (id: number, name: string, time: GameTime, isContext = false): EventLogEntry => ({
  ...base(id, name, time),
  kind: 'event',
  source_aggregate_id: name,
  decision: { record_id: `d${id}`, reason: 'because', context_decision: isContext },
})

export const notice = (id: number, name: string, time: GameTime): StandaloneLogEntry => ({
  ...base(id, name, time),
  kind: 'standalone',
  item: { record_id: `n${id}`, record_type: 'system_notice', content: 'rent is due' },
})

export const talk = (id: number, name: string, time: GameTime, phaseId = 'talk'): EventLogEntry => ({
  ...base(id, name, time),
  kind: 'event',
  source_aggregate_id: name,
  phase_id: phaseId,
  phase: {
    kind: 'interaction',
    name: 'Talk',
    interaction_type: 'npc',
    items: [{ record_id: `t${id}`, content: 'hi' }],
  },
})

/**
 * An entry which reports that the activity of the card `name` has started, paused, ended … If the activity has led to
 * another event, `names` is the id of that event.
 */
export const activity = (
  id: number,
  name: string,
  time: GameTime,
  lifecycle: ActivityLifecycle,
  names?: string,
): EventLogEntry => ({
  ...base(id, name, time),
  kind: 'event',
  source_aggregate_id: name,
  phase_id: `activity:${name}`,
  phase: {
    kind: 'activity',
    name: 'Work',
    activity_type: 'CookingActivity',
    activity_id: `act:${name}`,
    is_viewer_activity: true,
    items: [{ record_id: `a${id}`, lifecycle, content: lifecycle, triggered_by_aggregate_id: names }],
  },
})

export function seededRandom(seed: number): () => number {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

/** A random story. It may be impossible: for example, an activity can end before it has started. */
export function randomStory(random: () => number, length: number): { cards: LogCard[]; entries: LogEntry[] } {
  const below = (limit: number) => Math.floor(random() * limit)
  const cards = new Map<string, LogCard>()
  const claimed = new Set<string>()
  const lifecycles: ActivityLifecycle[] = ['start', 'tick', 'pause', 'pause', 'resume', 'complete', 'interrupt']
  let minute = 0
  const entries = Array.from({ length }, (_, index): LogEntry => {
    const id = index + 1
    if (random() < 0.6) minute += below(3)
    const time = at(minute)
    const name = `e${below(2 + length / 5)}`
    if (!cards.has(name)) cards.set(name, card(name, at(Math.max(0, minute - below(3)))))
    const kind = below(10)
    if (kind < 2) return notice(id, name, time)
    if (kind < 4) return decision(id, name, time, random() < 0.4)
    if (kind < 6) return talk(id, name, time, `talk${below(2)}`)
    // The activity may have led to the event `other`. Each event has at most one cause, whose id comes earlier in the
    // alphabet. So events never cause one another in a circle.
    const other = `e${below(2 + length / 5)}`
    const mayName = other > name && !claimed.has(other) && random() < 0.3
    if (mayName) claimed.add(other)
    return activity(id, name, time, lifecycles[below(lifecycles.length)] ?? 'tick', mayName ? other : undefined)
  })
  return { cards: [...cards.values()], entries }
}
