/**
 * The state of a call, derived from the role's `player_contact`, the conversation, the transcripts, and the line that
 * the player has just said.
 */
import type { CallTranscripts, PlayerConversation } from '@/app/api/player'
import { parseServerTime } from '@/app/format/server-time'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { PlayerContact } from '@/game/core/world/role-details'

type CallEntry = PlayerConversation['calls'][number]
export type SpokenLine = CallTranscripts['calls'][number]['lines'][number]

export interface CallLine extends SpokenLine {
  pending: boolean
  dropped: boolean
}

/** The player's latest line, until the transcript has it. */
export interface SentCallLine {
  actionId: number
  content: string
  playerLinesBefore: number
}

export interface CallFacts {
  contact: PlayerContact
  transcripts: ReadonlyMap<number, SpokenLine[]>
  transcriptsCurrent: boolean
  sentLine: SentCallLine | null
  now: number
}

interface CallCard {
  title: string
  note: string
  lines: CallLine[]
  active: boolean
}

export const NO_CONTACT: PlayerContact = {
  call: null,
  pending: null,
  recent_calls: [],
  recent_urgent: [],
  transcripts_digest: '',
}

const CONNECTING_MS = 600_000 // for this long, a new call that `contact` doesn't list yet counts as connecting

export const activeCall = ({ call }: PlayerContact) => (call && call.phase !== 'ended' ? call : null)

export const pendingCallActionId = ({ pending }: PlayerContact): number | null =>
  pending?.kind === 'call' ? pending.action_id : null

export const playerMaySpeak = (call: PlayerContact['call']): boolean =>
  call?.phase === 'talking' && call.last_speaker !== 'player'

const knownCalls = (contact: PlayerContact): number[] =>
  [
    pendingCallActionId(contact),
    contact.call?.action_id,
    ...contact.recent_calls.map(({ action_id }) => action_id),
  ].filter((id) => typeof id === 'number')

const callActionKnown = (id: number, contact: PlayerContact): boolean => knownCalls(contact).includes(id)

/** Whether the player has just placed this call, and `contact` doesn't list it yet. */
const isFreshCall = (entry: CallEntry, { contact, now }: CallFacts): boolean =>
  knownCalls(contact).every((id) => id < entry.action_id) &&
  now - (parseServerTime(entry.created_at)?.getTime() ?? 0) < CONNECTING_MS

export const findConnectingCall = (calls: readonly CallEntry[], facts: CallFacts): CallEntry | null =>
  calls.find((entry) => entry.action_id === pendingCallActionId(facts.contact) || isFreshCall(entry, facts)) ?? null

export const playerLinesOf = (actionId: number, { transcripts }: CallFacts): SpokenLine[] =>
  (transcripts.get(actionId) ?? []).filter(({ speaker }) => speaker === 'player')

export function callLineStatus(line: SentCallLine, facts: CallFacts): 'recorded' | 'pending' | 'dropped' {
  const { contact, transcriptsCurrent } = facts
  const since = playerLinesOf(line.actionId, facts).slice(line.playerLinesBefore)
  if (since.some(({ content }) => content === line.content)) return 'recorded'
  if (!transcriptsCurrent || activeCall(contact)?.action_id === line.actionId) return 'pending'
  return callActionKnown(line.actionId, contact) ? 'dropped' : 'pending'
}

export function callLinesFor(actionId: number, facts: CallFacts): CallLine[] {
  const { transcripts, sentLine } = facts
  const lines = (transcripts.get(actionId) ?? []).map((line) => ({ ...line, pending: false, dropped: false }))
  if (sentLine?.actionId !== actionId) return lines
  const status = callLineStatus(sentLine, facts)
  if (status === 'recorded') return lines
  const { content } = sentLine
  return [...lines, { speaker: 'player', content, pending: status === 'pending', dropped: status === 'dropped' }]
}

export function callLineNote({ pending, dropped }: CallLine): string {
  if (pending) return translate('chrome.player.chat.call_line_sending')
  return dropped ? translate('chrome.player.chat.call_line_dropped') : ''
}

function callNote(entry: CallEntry, facts: CallFacts): Pick<CallCard, 'note' | 'active'> {
  const { contact } = facts
  const ended = { note: enumLabel('PlayerCallPhase', 'ended'), active: false }
  const current = contact.call?.action_id === entry.action_id ? contact.call : null
  if (current) return { note: enumLabel('PlayerCallPhase', current.phase), active: current.phase !== 'ended' }
  const recent = contact.recent_calls.find(({ action_id }) => action_id === entry.action_id)
  if (recent) return recent.end_reason ? { ...ended, note: enumLabel('PlayerCallEndReason', recent.end_reason) } : ended
  const isPending = entry.action_id === pendingCallActionId(contact)
  if (!isPending && !isFreshCall(entry, facts)) return ended
  const step = isPending || !entry.delivered ? 'chrome.player.chat.call_dialing' : 'chrome.player.chat.call_connecting'
  return { note: translate(step), active: true }
}

export const describeCallCard = (entry: CallEntry, name: string, facts: CallFacts): CallCard => ({
  title: translate('chrome.player.chat.call_card_title', { name }),
  lines: callLinesFor(entry.action_id, facts),
  ...callNote(entry, facts),
})
