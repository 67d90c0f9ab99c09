/** Builds the rows of the chat: messages, and between them cards for calls, notes, gestures and so on. */
import type { MessageMedia } from '@/app/api/phone-records'
import type { PlayerConversation, PlayerMessage } from '@/app/api/player'
import { parseServerTime } from '@/app/format/server-time'
import { translate } from '@/app/messages/catalogue'
import type { ItemTemplate } from '@/game/core/stores/game-config'
import type { RoleDetails } from '@/game/core/world/role-details'
import { type CallFacts, describeCallCard } from './call/call-state'
import {
  type ChatCard,
  describeDeclutterCard,
  describeGiftCard,
  describeInteractionCard,
  describeStickyNoteCard,
  urgentTagText,
} from './chat-cards'

interface ChatRow {
  key: string | number
  fromPlayer: boolean
  createdAt: string
  content?: string
  urgent?: string // the label on an urgent message, for example "Urgent"
  media?: MessageMedia | null
  card?: ChatCard
  readByRole?: boolean | null // known only for messages from the player
}

export interface ReadMark {
  status: string
  tone: 'default' | 'warn'
}

/** A row, with its place in a run of rows from the same sender. */
export interface GroupedRow extends ChatRow {
  opensGroup: boolean
  closesDay: boolean // the last row of its day within the run
  mark?: ReadMark
}

export interface ChatFacts {
  name: string
  role: Pick<RoleDetails, 'player_interactions' | 'player_note' | 'player_declutter'> | null | undefined
  items: Record<string, ItemTemplate>
  calls: CallFacts
  cardsFrom?: number // a time in milliseconds; cards from before that time are hidden
}

const instantOf = ({ createdAt }: ChatRow): number => parseServerTime(createdAt)?.getTime() ?? 0
const dayOf = (row?: ChatRow): string | undefined => row && new Date(instantOf(row)).toDateString()

const messageRow = (message: PlayerMessage, { items, calls }: ChatFacts): ChatRow => ({
  key: message.id,
  fromPlayer: message.direction === 'player_to_role',
  createdAt: message.created_at,
  content: message.content,
  urgent: message.urgent_action_id ? urgentTagText(message.urgent_action_id, calls.contact) : '',
  media: message.media,
  card: message.gift ? describeGiftCard(message.gift, items, true) : undefined,
  readByRole: message.read_by_role,
})

function cardRows(lists: PlayerConversation, { name, role, items, calls, cardsFrom = 0 }: ChatFacts): ChatRow[] {
  const row = (key: string, { created_at }: { created_at: string }, card: ChatCard): ChatRow => ({
    key,
    fromPlayer: true,
    createdAt: created_at,
    card,
  })
  return [
    ...lists.pending_gifts.map((gift) => row(`pending-${gift.action_id}`, gift, describeGiftCard(gift, items, false))),
    ...lists.declutter_requests.map((request) =>
      row(`declutter-${request.request_id}`, request, describeDeclutterCard(request, role?.player_declutter, name)),
    ),
    ...lists.calls.map((call) => {
      const { active, ...card } = describeCallCard(call, name, calls)
      return row(`call-${call.action_id}`, call, { icon: 'phone', state: active ? 'pending' : 'done', ...card })
    }),
    ...lists.sticky_notes.map((note) =>
      row(`note-${note.action_id}`, note, describeStickyNoteCard(note, role?.player_note)),
    ),
    ...lists.interactions.map((entry) =>
      row(`interaction-${entry.action_id}`, entry, describeInteractionCard(entry, role?.player_interactions)),
    ),
  ]
    .filter((row) => instantOf(row) >= cardsFrom)
    .sort((a, b) => instantOf(a) - instantOf(b))
}

/** Merges messages and cards by time. If two times are equal, the card is first. Messages keep the backend's order. */
export function buildChatRows(lists: PlayerConversation, facts: ChatFacts): ChatRow[] {
  const cards = cardRows(lists, facts)
  const rows: ChatRow[] = []
  for (const message of lists.messages.map((entry) => messageRow(entry, facts))) {
    const later = cards.findIndex((card) => instantOf(card) > instantOf(message))
    rows.push(...cards.splice(0, later < 0 ? cards.length : later), message)
  }
  return [...rows, ...cards]
}

function chatReadMarks(group: ChatRow[]): Map<ChatRow | undefined, ReadMark> {
  const own = group.filter(({ readByRole }) => typeof readByRole === 'boolean')
  const read = own.filter(({ readByRole }) => readByRole)
  const isAllRead = read.length === own.length
  const readText = isAllRead && own.length > 1 ? 'chrome.player.chat.all_read' : 'chrome.player.chat.read'
  const marks = new Map<ChatRow | undefined, ReadMark>([
    [read.at(-1), { status: translate(readText), tone: 'default' }],
  ])
  if (!isAllRead) marks.set(own.at(-1), { status: translate('chrome.player.chat.unread'), tone: 'warn' })
  return marks
}

/** Groups rows by sender. The list stays flat, so that bubbles keep their elements when older rows join a group. */
export function groupChatRows(rows: ChatRow[]): GroupedRow[] {
  const groups: ChatRow[][] = []
  for (const row of rows) {
    const group = groups.at(-1)
    if (group?.[0]?.fromPlayer === row.fromPlayer) group.push(row)
    else groups.push([row])
  }
  return groups.flatMap((group) => {
    const marks = chatReadMarks(group)
    return group.map((row, index) => ({
      ...row,
      opensGroup: row === group[0],
      closesDay: dayOf(row) !== dayOf(group[index + 1]),
      mark: marks.get(row),
    }))
  })
}
