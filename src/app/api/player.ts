/** How the player reaches into a resident's life. What comes of it arrives later, over the event stream. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { reportError } from '@/app/telemetry/crash-reports'
import { apiClient } from './api-client'
import type { DeliveryMenuItem, MessageMedia } from './phone-records'
import type { PersonalitySelection } from './worlds'

/** What the player and the resident have had to do with each other; each list holds its newest entries. */
export interface PlayerConversation {
  messages: PlayerMessage[] // oldest first
  pending_gifts: (PlayerAction & { item_template_id: string; quantity: number })[]
  declutter_requests: DeclutterRequest[]
  calls: (PlayerAction & { delivered: boolean })[]
  sticky_notes: (PlayerAction & { kind: string; content: string; delivered: boolean })[] // "clear" takes one down
  interactions: PlayerInteraction[]
}

interface PlayerAction {
  action_id: number // grows with time
  created_at: string
}

export interface PlayerMessage {
  id: number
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
  label: string // names the gesture or the clothing
  delivered: boolean
  refunded: boolean
}

export type Gesture = EnumValue<'PlayerGesture'>
export type DeclutterKind = EnumValue<'DeclutterKind'>

/** One daily allowance pays for everything that the player does. */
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
  max_targets: number // of one request
}

export interface CallTranscripts {
  digest: string
  calls: { action_id: number; lines: { speaker: 'player' | 'role'; content: string }[] }[]
}

/** How the resident feels about the player. */
export interface PlayerStance {
  feelings: string[]
  address?: string // what the resident calls the player
  stance: string
}

/** What a player operation set off, and for whom. */
export interface PlayerReceipt {
  world_id: string
  role_id: string
  action_id?: number
}

export interface WalletState {
  balance: number
  transfer_fee_percent: number
  pending_credit: number // on its way into the wallet
  requests: WalletRequest[] // what the player spent, newest first
  incoming: WalletIncoming[] // what the resident sent
  next_before_id: number | null
  next_incoming_id: number | null
}

export type WalletOperation = 'transfer' | 'food' | 'snacks' | 'medicine'

export interface WalletRequest {
  id: number
  operation: WalletOperation
  amount: number
  created_at: string
  results: WalletResult[]
}

export interface WalletResult {
  result: 'completed' | 'refund' | 'failed'
  credited: boolean // the money given back has reached the wallet
  amount: number
  note: string
}

export interface WalletIncoming {
  id: number
  role_name: string
  amount: number
  credited: boolean
  created_at: string
}

/** What the player can have delivered to the resident. Its texts come in both languages. */
export interface PlayerShopMenu {
  food?: DeliveryMenuItem[]
  snacks: WalletGoodsOffer[]
  medicine: WalletGoodsOffer[]
  addresses: { destination_id: string; kinds: ('home' | 'work' | 'farm' | 'current')[] }[]
  max_quantity: number // of one food order
  food_loading: boolean // the menus are still being written
}

export interface WalletGoodsOffer {
  product_id: string
  name: string
  price: number
  description: string
  shop_id?: string
}

export interface WalletPayment {
  world_id: string
  role_id: string
  request_id: string // the same for every try
  operation: WalletOperation
  amount: number
  note: string
  quantity: number
  product_id: string | null
  shop_id: string | null
  destination_id: string | null
}

export const postPlayerMessage = (roleId: string, content: string) =>
  apiClient.post<PlayerReceipt>('/game/player/message', { role_id: roleId, content })

export const postUrgentMessage = (roleId: string, content: string) =>
  apiClient.post<PlayerReceipt>('/game/player/urgent-message', { role_id: roleId, content })

export const startCall = (roleId: string) =>
  apiClient.post<{ action_id: number; created_at: string }>('/game/player/call', { role_id: roleId })

export const sayCallLine = (roleId: string, content: string) =>
  apiClient.post<unknown>('/game/player/call/line', { role_id: roleId, content })

export const hangUpCall = (roleId: string) => apiClient.post<unknown>('/game/player/call/hang-up', { role_id: roleId })

/** Null when the transcripts held under that digest are current. */
export const getPlayerCalls = (roleId: string, heldDigest?: string | null) =>
  apiClient.get<CallTranscripts | null>('/game/player/calls', {
    query: { role_id: roleId, known_digest: heldDigest || null },
    acceptNotModified: true,
  })

export const postStickyNote = (roleId: string, content: string) =>
  apiClient.post<PlayerReceipt>('/game/player/sticky-note', { role_id: roleId, content })

export const clearStickyNote = (roleId: string) =>
  apiClient.post<PlayerReceipt>('/game/player/sticky-note/clear', { role_id: roleId })

export const sendGesture = (roleId: string, gesture: Gesture) =>
  apiClient.post<unknown>('/game/player/gesture', { role_id: roleId, gesture })

export const suggestOutfit = (roleId: string, clothingId: string, note: string) =>
  apiClient.post<{ action_id: number }>('/game/player/outfit-suggestion', {
    role_id: roleId,
    clothing_id: clothingId,
    note,
  })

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

/** Asks the resident to give these things away. */
export const requestDeclutter = (roleId: string, kind: DeclutterKind, targetIds: string[]) =>
  apiClient.post<{ request_id: string }>('/game/player/declutter', { role_id: roleId, kind, target_ids: targetIds })

export const getDeclutterQuota = (roleId: string) =>
  apiClient.get<DeclutterQuota>('/game/player/declutter-quota', { query: { role_id: roleId } })

export const getPlayerStance = (roleId: string) =>
  apiClient.get<{ player_stance: PlayerStance | null }>('/game/player/stance', { query: { role_id: roleId } })

export const resetPersonality = (roleId: string, selection: PersonalitySelection) =>
  apiClient.post<unknown>('/game/player/personality-reset', { role_id: roleId, selection })

/** The two ids page back through older spends and older incoming money. */
export const syncWallet = (roleId: string, beforeId?: number | null, beforeIncomingId?: number | null) =>
  apiClient.post<WalletState>('/game/player/wallet/sync', undefined, {
    query: { role_id: roleId, before_id: beforeId, before_incoming_id: beforeIncomingId },
  })

export const getPlayerShop = (roleId: string, includeFood = false) =>
  apiClient.get<PlayerShopMenu>('/game/player/shop', { query: { role_id: roleId, include_food: includeFood } })

export const payFromWallet = (payment: WalletPayment) => apiClient.post<unknown>('/game/player/wallet/pay', payment)
