/** A resident's story as operators read it: one line for each entry. */
import { createHash } from 'node:crypto'
import type { AdminLogEntry } from '@/app/api/admin-records'
import type { FeedRecord } from '@/game/core/story/log-records'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'
import { gameTime, PACE } from '../../ground/game-time'
import type { KeptEntry, Resident, World } from '../../memory'

export const inChinese = (text: SystemText | null | undefined): string =>
  typeof text === 'string' ? text : (text?.zh ?? '')

/** Estimates the real time of the game time `at`, as if the city had run at its daytime pace ever since. */
export const realTimeOf = ({ time }: World, at: number): string =>
  new Date(Date.now() - (Math.max(0, time - at) / PACE) * 1000).toISOString()

const lineOf = ({ speaker_name, speech_content, content, title }: FeedRecord) =>
  speech_content ? `${speaker_name ?? ''}：“${speech_content}”` : inChinese(content ?? title)

function describe({ story }: Resident, entry: KeptEntry): Pick<AdminLogEntry, 'record_type' | 'summary'> {
  if (entry.kind === 'standalone') return { record_type: 'system_notice', summary: lineOf(entry.item) }
  const title = inChinese(story.cards[entry.card_id]?.title)
  if (entry.decision)
    return { record_type: 'decision', summary: [title, entry.decision.reason].filter(Boolean).join(' · ') }
  const lines = entry.phase?.items.map(lineOf).filter(Boolean).join(' ')
  return { record_type: 'narrative', summary: lines || inChinese(entry.phase?.name) || title }
}

export const isDecision = (entry: KeptEntry): boolean => entry.kind === 'event' && !!entry.decision

export function logEntry(world: World, me: Resident, entry: KeptEntry): AdminLogEntry {
  const { day_number, current_datetime } = gameTime(entry.at)
  const traceOf = (id: string) => createHash('sha256').update(`${world.id} ${id}`).digest('hex').slice(0, 32)
  return {
    id: entry.record_entry_id,
    day_number,
    current_datetime,
    real_time: realTimeOf(world, entry.at),
    ...describe(me, entry),
    decision_correlation_id: isDecision(entry) ? traceOf(`${me.id} ${entry.record_entry_id}`) : null,
    aggregate_id: entry.kind === 'event' ? traceOf(entry.source_aggregate_id) : null,
  }
}
