/** The shop's requests. If a request with a `request_id` is sent again, the backend doesn't apply it a second time. */
import { isSince } from '@/app/format/server-time'
import { apiClient } from '@/app/http/api-client'
import { newId } from '@/app/http/new-id'
import { deed } from '@/app/sending/deed'
import { outcomeOf } from '@/app/sending/failure'
import { translate } from '@/app/messages/catalogue'
import { storedUserId } from '@/app/session/session-keys'

export type ProductId = 'month_card' | 'energy_small' | 'energy_large'
export type HostedChannel = 'stripe_alipay' | 'stripe_managed'

export interface ShopOverview {
  products: ShopProduct[]
  items: ShopOwnedItem[]
  month_card: MonthCardTerms
  energy: number // below zero when energy from a refunded purchase was spent already
  pending_energy: number // energy that the player gets back soon
  pending_order: ShopOrder | null
  purchasable: boolean
  has_orders: boolean
}

export interface ShopProduct {
  product_id: ProductId
  category: 'energy' | 'for_role' | 'account'
  items: Record<string, number> // item id → quantity; at most one entry
  energy: number
  prices: ShopPrice[]
  apple_product_id?: string
  apple_display_price?: string // the client adds it, from the App Store
  quota: {
    remaining: number
    limit: number // 0: there is no role to buy for
    max_per_order: number // 0: none can be bought now
    available_again_at: string | null
  }
}

export interface ShopPrice {
  channel: HostedChannel
  currency: string
  unit_amount: number // in hundredths of the currency
}

export interface ShopOwnedItem {
  item_id: string
  owned: number
  target: 'role' | 'account'
  stackable: boolean // true: using another one extends the effect
}

export interface MonthCardTerms {
  expires_at: string | null
  duration_days: number
  offline_hours: number
  daily_energy: number
  interaction_limit: number
  retirement_grace_days: number
}

export type ShopOrderStatus = 'checkout_pending' | 'paid' | 'refunded' | 'checkout_expired' | 'payment_failed'

export interface ShopOrder {
  order_id: string
  product_id: ProductId
  quantity: number
  channel: HostedChannel | 'app_store'
  status: ShopOrderStatus
  refunded_units: number
  pending: boolean // awaits the payment, or its confirmation
  created_at: string
}

export interface EnergyEntry {
  id: string | number
  kind: 'purchase' | 'month_card_daily' | 'boost' | 'boost_refund' | 'order_refund' | 'admin_grant' | 'refund_reversed'
  delta: number
  created_at: string
}

interface MonthCard {
  month_card_expires_at?: string | null
  unused_month_cards?: number
}

export interface EnergyBoost {
  role_id: string
  activity_id: string
  energy: number
}

export const getShopOverview = (roleId: string) =>
  apiClient.readByPost<ShopOverview>('/shop/overview', { role_id: roleId })

export const listShopEntries = (beforeId?: number | null) =>
  apiClient.get<{ entries: EnergyEntry[]; next_entry_before_id: string | number | null }>('/shop/entries', {
    query: { before_id: beforeId },
  })

export const listShopOrders = () => apiClient.get<ShopOrder[]>('/shop/orders')

export const fetchEnergyBalance = () => apiClient.readByPost<{ energy: number }>('/shop/energy')

export const getMonthCard = (roleId: string) =>
  apiClient.get<MonthCard>('/shop/month-card', { query: { role_id: roleId } })

const inWords = (status: ShopOrderStatus): string => translate(`shop.order_${status}`)

export interface CheckoutPage {
  order_id: string
  url: string | null // null if the answer was lost, and the order was found in the player's list of orders
  status?: ShopOrderStatus
}

type CheckoutWish = [productId: ProductId, channel: HostedChannel, quantity: number, roleId: string]

const checkoutBody = (...[productId, channel, quantity, roleId]: CheckoutWish) => ({
  product_id: productId,
  channel,
  quantity,
  role_id: roleId,
})

/** Orders a product. The answer has the address of the page where the player pays. */
export const startCheckout = deed(
  'checkout',
  'chrome.api.checkout',
  ({ post }, ...wish: CheckoutWish) => post<CheckoutPage>('/shop/checkout', checkoutBody(...wish)),
  {
    /** Finds the order that the request created: the only pending order, or else a new one that has ended. */
    async look({ since }, productId, channel, quantity) {
      const isNewEnough = isSince(since)
      const order = (await listShopOrders()).find(
        (one) =>
          one.product_id === productId &&
          one.channel === channel &&
          one.quantity === quantity &&
          (one.pending || isNewEnough(one)),
      )
      return order ? { order_id: order.order_id, url: null, status: order.status } : null
    },
    lateSuccessText: ({ status = 'checkout_pending' }) => inWords(status),
  },
)

/** Asks for the payment page of an existing order. This creates no new order, however often it is sent. */
export const resumeCheckout = (orderId: string, ...wish: CheckoutWish) =>
  apiClient.readByPost<CheckoutPage>('/shop/checkout', { ...checkoutBody(...wish), resume_order_id: orderId })

/** Makes the backend ask the payment provider for the order's status. */
export const refreshOrder = (orderId: string, timeout?: number) =>
  apiClient.readByPost<ShopOrder>('/shop/refresh', { order_id: orderId }, { timeout })

export const cancelCheckout = deed(
  'no-checkout',
  'chrome.api.cancel_checkout',
  ({ post }, orderId: string) => post<ShopOrder>('/shop/cancel-checkout', { order_id: orderId }),
  {
    async look(_, orderId) {
      return (await listShopOrders()).find(({ order_id, pending }) => order_id === orderId && !pending) ?? null
    },
    lateSuccessText: ({ status }) => inWords(status), // not always "canceled": the player may have paid just before
    /** Deletes the request id of an App Store order that has ended, so that the next order gets a new one. */
    onSuccess({ pending, channel, product_id }) {
      if (!pending && channel === 'app_store') localStorage.removeItem(appStoreReservationKey(product_id))
    },
  },
)

/**
 * The localStorage key for the request id of an unanswered order. If the player orders the product again for the same
 * resident, the request is sent with this id, so that the backend doesn't create a second order.
 */
const appStoreReservationKey = (productId: string): string => `shop:apple-reservation:${storedUserId()}:${productId}`

export const hasAppStoreReservation = (productId: ProductId): boolean =>
  localStorage.getItem(appStoreReservationKey(productId)) !== null

/** Reserves an App Store order. Until an answer comes, another press for the same resident sends the same order. */
export const reserveAppStoreOrder = deed(
  'app-store-order',
  'chrome.api.checkout',
  async ({ post }, productId: ProductId, roleId: string) => {
    const key = appStoreReservationKey(productId)
    const [id, reservedFor = roleId] = localStorage.getItem(key)?.split(' ') ?? []
    const request_id = id && reservedFor === roleId ? id : newId()
    localStorage.setItem(key, `${request_id} ${roleId}`)
    const wish = { product_id: productId, role_id: roleId, request_id }
    const order = await post<{ order_id: string; apple_product_id: string }>('/shop/apple/checkout', wish).catch(
      (error: unknown) => {
        if (outcomeOf(error, true) !== 'unknown') localStorage.removeItem(key)
        throw error
      },
    )
    localStorage.removeItem(key)
    return order
  },
)

export const cancelAppStoreOrder = deed('no-app-store-order', '', ({ post }, orderId: string) =>
  post<unknown>('/shop/apple/cancel', { order_id: orderId }),
)

/** Sends a purchase to the backend. Needs no retry: the App Store delivers it again until it is marked as finished. */
export const submitAppStoreTransaction = deed('app-store-transaction', '', ({ post }, signedTransaction: string) =>
  post<{ belongs_to_current_user: boolean }>('/shop/apple/transaction', { signed_transaction: signedTransaction }),
)

interface ItemUse {
  itemId: string
  owned: number // how many the player had before; if there are fewer now, the use has worked
  roleId: string
  isForRole: boolean // false: for the player
}

export const consumeShopItem = deed(
  'use-item',
  'chrome.api.use_item',
  ({ post, id }, { itemId, roleId, isForRole }: ItemUse) =>
    post<unknown>('/shop/items/use', { item_id: itemId, role_id: isForRole ? roleId : null, request_id: id }),
  {
    countsOnce: true,
    async look(_, { itemId, roleId, owned }) {
      const { items } = await getShopOverview(roleId)
      const left = items.find(({ item_id }) => item_id === itemId)?.owned ?? 0
      return left < owned ? { left } : null
    },
  },
)

interface Boosted {
  energy: number // the new balance
  isRepeat?: boolean // true: an earlier try got no answer; the energy was spent only once
}

export const boostWithEnergy = deed<[EnergyBoost], Boosted>(
  'boost',
  'chrome.api.boost',
  async ({ post, id, isRepeat }, boost) => {
    const { energy } = await post<{ energy: number }>('/shop/boost', { ...boost, request_id: id })
    return { energy, isRepeat }
  },
  {
    countsOnce: true,
    /** Finds out whether a boost took effect, because the player can't repeat it once the activity has ended. */
    async look({ since }, { energy }) {
      const { entries } = await listShopEntries()
      // The backend may spend less than requested, never more: a larger amount is another boost.
      const boosts = entries.filter(({ kind, delta }) => kind === 'boost' && -delta <= energy)
      return boosts.some(isSince(since)) ? fetchEnergyBalance() : null
    },
  },
)
