/**
 * The player's wallet: its balance, and payments from it for the resident. Unanswered payments are stored here for all
 * browser tabs. Each tab also keeps its own in `app/sending/open-presses.ts`, and in the draft of
 * `game/player/wallet/wallet-payment.ts`.
 */
import { formatMoney } from '@/app/format/money'
import { isSince } from '@/app/format/server-time'
import { apiClient } from '@/app/http/api-client'
import { backendTime } from '@/app/http/backend-clock'
import { newId } from '@/app/http/new-id'
import { apiErrorOf } from '@/app/http/request'
import { deed } from '@/app/sending/deed'
import { storedUserId } from '@/app/session/session-keys'
import type { DeliveryMenuItem } from './phone-records'

export interface WalletState {
  balance: number
  transfer_fee_percent: number
  pending_credit: number // on its way into the wallet
  requests: WalletRequest[] // what the player spent, newest first
  incoming: WalletIncoming[] // what the player's residents sent
  next_before_id: Mark | null
  next_incoming_id: Mark | null
}

/** A record's id. A higher id doesn't mean a newer record, so compare ids only for equality. */
export type Mark = string | number

export type WalletOperation = 'transfer' | 'food' | 'snacks' | 'medicine'

/** A payment as the wallet's history lists it. Its `id` is not the `request_id` with which the payment was sent. */
export interface WalletRequest {
  id: Mark
  operation: WalletOperation
  amount: number
  created_at: string
  results: WalletResult[]
}

export interface WalletResult {
  result: 'completed' | 'refund' | 'failed'
  credited: boolean // for a refund: whether the money is back in the wallet
  amount: number
  note: string
}

export interface WalletIncoming {
  id: Mark
  role_name: string
  amount: number
  credited: boolean
  created_at: string
}

/** What the player can have delivered to the resident. Its texts may come in both languages. */
export interface PlayerShopMenu {
  food?: DeliveryMenuItem[]
  snacks: WalletGoodsOffer[]
  medicine: WalletGoodsOffer[]
  addresses: { destination_id: string; kinds: ('home' | 'work' | 'farm' | 'current')[] }[]
  max_quantity: number // per food order
  food_loading: boolean
}

export interface WalletGoodsOffer {
  product_id: string | number
  name: string
  price: number
  description: string
  shop_id?: string
}

/** A payment as the player has chosen it. */
export interface WalletWish {
  world_id: string
  role_id: string
  operation: WalletOperation
  amount: number
  note: string
  quantity: number
  product_id: string | number | null
  shop_id: string | null
  destination_id: string | null
}

/** A payment as it is sent. The backend charges each `request_id` only once, however often the payment is sent. */
export interface Payment extends WalletWish {
  request_id: string
  /**
   * When the payment was stored, just before it was sent, by the backend's clock. Missing if another payment with the
   * same `operation` and `amount` was unanswered at the same time.
   */
  since?: number
  shown_spends?: Mark[]
}

export type Payer = Pick<WalletWish, 'world_id' | 'role_id'>

/** Loads the wallet. Pass `beforeId` for older payments, or `beforeIncomingId` for older money from residents. */
export const syncWallet = (roleId: string, beforeId?: Mark | null, beforeIncomingId?: Mark | null) =>
  apiClient.readByPost<WalletState>('/game/player/wallet/sync', undefined, {
    query: { role_id: roleId, before_id: beforeId, before_incoming_id: beforeIncomingId },
  })

export const getPlayerShop = (roleId: string, includeFood = false) =>
  apiClient.get<PlayerShopMenu>('/game/player/shop', { query: { role_id: roleId, include_food: includeFood } })

const paymentKey = ({ world_id, role_id }: Payer): string =>
  `player-wallet-payment:${world_id}:${role_id}:${storedUserId()}`

const leavingKey = (payer: Payer): string => `${paymentKey(payer)}:left`

function readPayment(key: string): Payment | null {
  try {
    const payment = JSON.parse(localStorage.getItem(key) ?? '{}')
    const hasId = payment.request_id && typeof payment.request_id === 'string'
    return hasId && Number.isSafeInteger(payment.amount) && paymentKey(payment) === key ? payment : null
  } catch {
    return null
  }
}

/**
 * Returns the payment for this resident that the backend has not answered yet. If the player sends the same payment
 * again, it keeps its id, so that the backend charges it only once.
 */
export const unansweredPayment = (payer: Payer): Payment | null => readPayment(paymentKey(payer))

const store = (payment: Payment): void => localStorage.setItem(paymentKey(payment), JSON.stringify(payment))

/** Returns the unanswered payments that the wallet's records can't tell from this one. */
const openOnesLike = ({ operation, amount }: WalletWish): Payment[] =>
  Object.keys(localStorage)
    .flatMap((key) => readPayment(key) ?? [])
    .filter((other) => other.operation === operation && other.amount === amount)

function wishOf(payment: Payment): WalletWish {
  const { request_id: _, since: __, shown_spends: ___, ...wish } = payment
  return wish
}

/**
 * Stores a payment before it is sent. Returns null if that fails; then the payment must not be sent. `shown`: payments
 * that the wallet already lists. `lost`: an earlier payment that probably never reached the backend. If the new payment
 * is identical, it gets the same id, so that the backend charges only one of them.
 */
export function openPayment(wish: WalletWish, shown: WalletRequest[] = [], lost?: Payment | null): Payment | null {
  try {
    const alike = openOnesLike(wish)
    // The wallet's records can't tell these payments apart. Without `since`, they are not looked up there.
    for (const other of alike) store({ ...other, since: undefined })
    const since = alike.length ? undefined : backendTime()
    const isSame = lost && JSON.stringify(wishOf(lost)) === JSON.stringify(wish)
    const request_id = isSame ? lost.request_id : newId()
    const payment = { ...wish, request_id, since, shown_spends: shown.map(({ id }) => id) }
    store(payment)
    return payment
  } catch {
    return null
  }
}

/** Whether the payment is still unanswered, and no newer payment for the resident has replaced it. */
export const isOpen = (payment: Payment): boolean => unansweredPayment(payment)?.request_id === payment.request_id

export function closePayment(payment: Payment): void {
  if (!isOpen(payment)) return
  localStorage.removeItem(paymentKey(payment))
  localStorage.removeItem(leavingKey(payment))
}

/** When the open payment was last sent, from any tab, by this device's clock. */
export const lastLeaving = (payer: Payer): number => Number(localStorage.getItem(leavingKey(payer)))

const ARRIVES_WITHIN_MS = 60_000 // a payment may still be made this long after it was sent

/**
 * Whether the wallet's records show that the payment was made. A record has neither the payment's id nor the resident.
 * So a record from before the payment was sent, or from long after, may be another payment.
 */
export function isAmong(spends: WalletRequest[], payment: Payment, since = payment.since ?? Infinity): boolean {
  const { operation, amount, shown_spends = [] } = payment
  const [isNewEnough, isTooLate] = [isSince(since), isSince(since + ARRIVES_WITHIN_MS)]
  const isIt = (spend: WalletRequest) => spend.operation === operation && spend.amount === amount
  return spends.some(
    (spend) => !shown_spends.includes(spend.id) && isIt(spend) && isNewEnough(spend) && !isTooLate(spend),
  )
}

const FINAL_REFUSALS = [400, 403, 404, 422]

export const payFromWallet = deed(
  'payment',
  'chrome.api.pay',
  async ({ post }, payment: Payment) => {
    // Not the deed's `id`, which each browser tab creates for itself: all tabs must send the same id.
    const wish = { ...wishOf(payment), request_id: payment.request_id }
    if (isOpen(payment)) localStorage.setItem(leavingKey(payment), String(Date.now()))
    try {
      await post<unknown>('/game/player/wallet/pay', wish)
    } catch (error) {
      const { status = 0, isBackends } = apiErrorOf(error) ?? {}
      if (isBackends && FINAL_REFUSALS.includes(status)) closePayment(payment)
      throw error
    }
    return payment
  },
  {
    countsOnce: true,
    objectName: ({ amount }) => formatMoney(amount),
    onSuccess: closePayment,
    async look({ leftAt }, payment) {
      const { since } = unansweredPayment(payment) ?? payment
      // `since` is missing if another open payment had the same `operation` and amount. The wallet's records can't tell
      // the two apart, so this promise never settles: null would report the payment as failed.
      if (since === undefined) return new Promise(() => {})
      const { requests } = await syncWallet(payment.role_id)
      const leftAgain = backendTime() - (Date.now() - leftAt)
      return isAmong(requests, payment, since) || isAmong(requests, payment, leftAgain) ? payment : null
    },
  },
)
