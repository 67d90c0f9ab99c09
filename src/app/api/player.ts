/** A player's requests to a resident, such as messages, calls and gestures. The event stream tells their effects. */
import { apiClient } from '@/app/http/api-client'
import { knowsBackendTime } from '@/app/http/backend-clock'
import { PlayerGesture } from '@/app/labels/data/player'
import type { EnumValue } from '@/app/labels/enum-labels'
import { isSince } from '@/app/format/server-time'
import { deed } from '@/app/sending/deed'
import type { OpenPress } from '@/app/sending/open-presses'
import { reportError } from '@/app/telemetry/crash-reports'
import type { MessageMedia } from './phone-records'
import type { PersonalitySelection } from './roles'

/**
 * What has happened lately between the player and the resident. Each list has only its newest entries, except for
 * `pending_gifts`.
 */
export interface PlayerConversation {
  messages: PlayerMessage[] // oldest first
  pending_gifts: (PlayerAction & { item_template_id: string; quantity: number })[]
  declutter_requests: DeclutterRequest[]
  calls: (PlayerAction & { delivered: boolean })[]
  /** An entry of the kind "clear" means that the player has taken the sticky note down. */
  sticky_notes: (PlayerAction & { kind: string; content: string; delivered: boolean })[]
  interactions: PlayerInteraction[]
}

interface PlayerAction {
  action_id: number // a newer action has a higher id
  created_at: string
}

export interface PlayerMessage {
  id: string | number // only tells whether two messages are the same: a higher id may be older
  direction: 'player_to_role' | 'role_to_player'
  content: string
  created_at: string
  media: MessageMedia | null
  gift: { item_template_id: string; quantity: number } | null
  urgent_action_id: number | null
  read_by_role: boolean | null
}

export interface DeclutterRequest {
  request_id: string
  kind: DeclutterKind
  requested_count: number
  created_at: string
  delivered: boolean
}

export interface PlayerInteraction extends PlayerAction {
  kind: 'gesture' | 'outfit_suggestion'
  label: string // the translated name of the gesture or the clothing
  delivered: boolean
  refunded: boolean
}

export type Gesture = EnumValue<'PlayerGesture'>
export type DeclutterKind = EnumValue<'DeclutterKind'>

/** The daily allowance that gestures, urgent messages, calls, sticky notes and outfit suggestions share. */
export interface InteractionQuota {
  uses_left_today: number
  interaction_daily_limit: number
  gesture_cost: number
  urgent_message_cost: number
  call_cost: number
  sticky_note_cost: number
  sticky_note_max_chars: number
  sticky_note_valid_days: number
  outfit_suggestion_cost: number
  outfit_note_max_chars: number
}

export interface DeclutterQuota {
  requests_left_today: number
  max_targets: number // per request
}

export interface CallTranscripts {
  digest: string
  calls: { action_id: number; lines: { speaker: 'player' | 'role'; content: string }[] }[]
}

/** How the resident feels about the player, or about another resident. */
export interface PlayerStance {
  feelings: string[]
  address?: string // what the resident calls this person
  stance: string
}

export interface PlayerReceipt {
  world_id?: string // missing if no answer came: the client then makes the receipt from the conversation
  role_id?: string
  action_id?: number
  seen?: PlayerMessage // the sent message, if no answer came but the conversation contains it
}

/** Makes a deed's `look`: if no answer came, it searches the conversation for the entry that the request creates. */
const foundIn =
  <Entry extends { created_at: string }, Args extends unknown[]>(
    pick: (conversation: PlayerConversation, ...args: Args) => Entry[],
  ) =>
  async ({ since }: { since: number }, roleId: string, ...args: Args): Promise<Entry | null> =>
    pick(await getPlayerConversation(roleId), ...args).find(isSince(since)) ?? null

const newestText = new Map<string, string | number | undefined>() // resident id → id of the newest loaded message

const textLike =
  (isUrgent: boolean) =>
  async ({ since, before }: OpenPress<unknown>, roleId: string, content: string): Promise<PlayerReceipt | null> => {
    const { messages } = await getPlayerConversation(roleId)
    const seen = messages
      .slice(1 + messages.findIndex(({ id }) => id === before))
      .filter((one) => (before !== undefined && !knowsBackendTime()) || isSince(since)(one))
      .filter(
        (one) =>
          one.direction === 'player_to_role' && one.content === content && (one.urgent_action_id != null) === isUrgent,
      )
      .at(-1)
    return seen ? { seen } : null
  }

const LONGEST_QUOTE = 24

const quote = (_roleId: string, words: string): string =>
  `“${words.length > LONGEST_QUOTE ? `${words.slice(0, LONGEST_QUOTE)}…` : words}”`

export const postPlayerMessage = deed(
  'text',
  'chrome.api.send_message',
  ({ post }, roleId: string, content: string) =>
    post<PlayerReceipt>('/game/player/message', { role_id: roleId, content }),
  { before: (roleId) => newestText.get(roleId), look: textLike(false), objectName: quote },
)

export const postUrgentMessage = deed(
  'urgent-text',
  'chrome.api.send_urgent',
  ({ post }, roleId: string, content: string) =>
    post<PlayerReceipt>('/game/player/urgent-message', { role_id: roleId, content }),
  { before: (roleId) => newestText.get(roleId), look: textLike(true), objectName: quote },
)

export const startCall = deed(
  'call',
  'chrome.api.call',
  ({ post }, roleId: string) =>
    post<{ action_id: number; created_at: string }>('/game/player/call', { role_id: roleId }),
  { look: foundIn(({ calls }) => calls) },
)

/** `linesBefore`: how many lines the player had already said in this call; `look` skips these. */
export const sayCallLine = deed(
  'say-in-call',
  'chrome.api.call_line',
  ({ post }, roleId: string, content: string, _call: { id: number; linesBefore: number }) =>
    post<unknown>('/game/player/call/line', { role_id: roleId, content }),
  {
    objectName: quote,
    async look(_, roleId, content, call) {
      const { calls = [] } = (await getPlayerCalls(roleId)) ?? {}
      const lines = calls.find(({ action_id }) => action_id === call.id)?.lines ?? []
      const own = lines.filter(({ speaker }) => speaker === 'player').slice(call.linesBefore)
      return own.some((line) => line.content === content) ? {} : null
    },
  },
)

/** Ends whichever call the resident is in: the request has no call id. */
export const hangUpCall = deed('hang-up', 'chrome.api.hang_up', ({ post }, roleId: string) =>
  post<unknown>('/game/player/call/hang-up', { role_id: roleId }),
)

/** Loads the transcripts of calls, or null if the client's copy (with `heldDigest`) is still current. */
export const getPlayerCalls = (roleId: string, heldDigest?: string | null) =>
  apiClient.get<CallTranscripts | null>('/game/player/calls', {
    query: { role_id: roleId, known_digest: heldDigest || null },
    acceptNotModified: true,
  })

export const postStickyNote = deed(
  'sticky-note',
  'chrome.api.post_sticky_note',
  ({ post }, roleId: string, content: string) =>
    post<PlayerReceipt>('/game/player/sticky-note', { role_id: roleId, content }),
  {
    objectName: quote,
    look: foundIn(({ sticky_notes }, content) =>
      sticky_notes.filter((note) => note.kind !== 'clear' && note.content === content),
    ),
  },
)

export const clearStickyNote = deed(
  'no-sticky-note',
  'chrome.api.clear_sticky_note',
  ({ post }, roleId: string) => post<PlayerReceipt>('/game/player/sticky-note/clear', { role_id: roleId }),
  { look: foundIn(({ sticky_notes }) => sticky_notes.filter(({ kind }) => kind === 'clear')) },
)

/** Whether the label is known to name another gesture. An unknown label may be a new name for this gesture. */
const isOtherGesture = (gesture: Gesture, label: string): boolean =>
  Object.entries(PlayerGesture).some(([kind, labels]) => kind !== gesture && labels.some((one) => one === label))

export const sendGesture = deed(
  'gesture',
  'chrome.api.gesture',
  ({ post }, roleId: string, gesture: Gesture) => post<unknown>('/game/player/gesture', { role_id: roleId, gesture }),
  {
    look: foundIn(({ interactions }, gesture) =>
      interactions.filter(({ kind, label }) => kind === 'gesture' && !isOtherGesture(gesture, label)),
    ),
  },
)

export const suggestOutfit = deed(
  'outfit',
  'chrome.api.suggest_outfit',
  ({ post }, roleId: string, clothingId: string, note: string) =>
    post<{ action_id: number }>('/game/player/outfit-suggestion', { role_id: roleId, clothing_id: clothingId, note }),
  // Only one suggestion can be open at a time. So a suggestion newer than this request counts as its result.
  { look: foundIn(({ interactions }) => interactions.filter(({ kind }) => kind === 'outfit_suggestion')) },
)

const CONVERSATION_LISTS = [
  'messages',
  'pending_gifts',
  'declutter_requests',
  'calls',
  'sticky_notes',
  'interactions',
] as const satisfies (keyof PlayerConversation)[]

export async function getPlayerConversation(roleId: string, limit = 50): Promise<PlayerConversation> {
  const query = { role_id: roleId, limit }
  const conversation = await apiClient.get<PlayerConversation>('/game/player/conversation', { query })
  try {
    checkConversation(conversation)
  } catch (error) {
    reportError(error, { stage: 'player_conversation_response', errorClass: 'bug' })
    throw error
  }
  newestText.set(roleId, conversation.messages.at(-1)?.id)
  return conversation
}

function checkConversation(conversation: PlayerConversation | null): void {
  if (typeof conversation !== 'object' || conversation === null || Array.isArray(conversation))
    throw new TypeError('Invalid player conversation response')
  const missing = CONVERSATION_LISTS.find((name) => !Array.isArray(conversation[name]))
  if (missing) throw new TypeError(`Player conversation response missing array: ${missing}`)
}

export const getInteractionQuota = (roleId: string) =>
  apiClient.get<InteractionQuota>('/game/player/interaction-quota', { query: { role_id: roleId } })

/** Asks the resident to take apart clothes, or to delete songs or recipes. */
export const requestDeclutter = deed(
  'declutter',
  'chrome.api.submit_declutter',
  ({ post }, roleId: string, kind: DeclutterKind, targetIds: string[]) =>
    post<{ request_id: string }>('/game/player/declutter', { role_id: roleId, kind, target_ids: targetIds }),
  {
    look: foundIn(({ declutter_requests }, kind, { length }) =>
      declutter_requests.filter((one) => one.kind === kind && one.requested_count === length),
    ),
  },
)

export const getDeclutterQuota = (roleId: string) =>
  apiClient.get<DeclutterQuota>('/game/player/declutter-quota', { query: { role_id: roleId } })

export const getPlayerStance = (roleId: string) =>
  apiClient.get<{ player_stance: PlayerStance | null }>('/game/player/stance', { query: { role_id: roleId } })

/**
 * If no answer comes, the player can safely send the request again: if the first one took effect, the backend refuses
 * the second with a 409. So this deed has no `look` to find out what became of the first.
 */
export const resetPersonality = deed(
  'personality',
  'chrome.api.reset_personality',
  ({ post }, roleId: string, selection: PersonalitySelection) =>
    post<unknown>('/game/player/personality-reset', { role_id: roleId, selection }),
)
