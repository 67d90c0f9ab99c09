/** The player's purse: what it holds, and what can be paid from it for the resident. */
import { apiClient } from '@/app/http/api-client'
import { apiErrorOf } from '@/app/http/request'
import { deed } from '@/app/sending/deed'
import { readStored, type Shelf } from '@/app/sending/kept-requests'
import type { DeliveryMenuItem } from './phone-records'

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

/** One payment as the player wants it. */
export interface WalletWish {
  world_id: string
  role_id: string
  operation: WalletOperation
  amount: number
  note: string
  quantity: number
  product_id: string | null
  shop_id: string | null
  destination_id: string | null
}

export type Payer = Pick<WalletWish, 'world_id' | 'role_id'>

/** The two ids page back through older spends and older incoming money. */
export const syncWallet = (roleId: string, beforeId?: number | null, beforeIncomingId?: number | null) =>
  apiClient.ask<WalletState>('/game/player/wallet/sync', undefined, {
    query: { role_id: roleId, before_id: beforeId, before_incoming_id: beforeIncomingId },
  })

export const getPlayerShop = (roleId: string, includeFood = false) =>
  apiClient.get<PlayerShopMenu>('/game/player/shop', { query: { role_id: roleId, include_food: includeFood } })

/** Lies in page storage just as it goes out. */
const paymentShelf: Shelf<[WalletWish]> = {
  read(key) {
    const { request_id: id, ...wish } = Object(readStored(key))
    const isPayment = typeof id === 'string' && id !== '' && Number.isSafeInteger(wish.amount)
    return isPayment && walletPaymentKey(wish) === key ? { id, args: [wish], before: [], at: 0 } : null
  },
  write: (key, { id, args }) => localStorage.setItem(key, JSON.stringify({ ...args[0], request_id: id })),
  remove: (key) => localStorage.removeItem(key),
}

const WALLET_PAYMENT = 'player-wallet-payment:'
export const payerOf = ({ world_id, role_id }: Payer) => `${world_id}:${role_id}`
const walletPaymentKey = (payer: Payer): string => WALLET_PAYMENT + payerOf(payer)

/** The backend applies one id once. Another payment waits until this one is answered. */
export const payFromWallet = deed(
  'payment',
  'chrome.api.pay',
  ({ post, id }, wish: WalletWish) => post<unknown>('/game/player/wallet/pay', { ...wish, request_id: id }),
  {
    prefix: () => WALLET_PAYMENT,
    about: payerOf,
    isAlone: true,
    shelf: paymentShelf,
    isNo: (error) => [400, 403, 404, 422].includes(apiErrorOf(error)?.status ?? 0),
  },
)
