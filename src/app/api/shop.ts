/**
 * The shop. Requests that might be sent twice carry a `request_id`: the caller keeps it until the request has an answer
 * for good, so that nothing is bought or used up twice.
 */
import { apiClient } from './api-client'

export type ProductId = 'month_card' | 'energy_small' | 'energy_large'
export type HostedChannel = 'stripe_alipay' | 'stripe_managed'

export interface ShopOverview {
  products: ShopProduct[]
  items: ShopOwnedItem[]
  month_card: MonthCardTerms
  energy: number // below zero when energy from a refunded purchase was spent already
  pending_energy: number // on its way back
  pending_order: ShopOrder | null
  purchasable: boolean
  has_orders: boolean
}

export interface ShopProduct {
  product_id: ProductId
  category: 'energy' | 'for_role' | 'account'
  items: Record<string, number> // one at most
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
  unit_amount: number // hundredths
}

interface ShopOwnedItem {
  item_id: string
  owned: number
  target: 'role' | 'account'
  stackable: boolean // another use extends the effect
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
  pending: boolean // can still be paid or canceled
  created_at: string
}

export interface EnergyEntry {
  id: number
  kind: 'purchase' | 'month_card_daily' | 'boost' | 'boost_refund' | 'order_refund' | 'admin_grant' | 'refund_reversed'
  delta: number
  created_at: string
}

interface MonthCard {
  month_card_expires_at: string | null
  unused_month_cards: number
}

export interface EnergyBoost {
  role_id: string
  request_id: string
  activity_id: string
  energy: number
}

export const getShopOverview = (roleId: string) => apiClient.post<ShopOverview>('/shop/overview', { role_id: roleId })

export const listShopEntries = (beforeId?: number | null) =>
  apiClient.get<{ entries: EnergyEntry[]; next_entry_before_id: number | null }>('/shop/entries', {
    query: { before_id: beforeId },
  })

export const listShopOrders = () => apiClient.get<ShopOrder[]>('/shop/orders')

export const fetchEnergyBalance = () => apiClient.post<{ energy: number }>('/shop/energy')

export const getMonthCard = (roleId: string) =>
  apiClient.get<MonthCard>('/shop/month-card', { query: { role_id: roleId } })

/** The answer names the page where the player pays. */
export const startCheckout = (
  productId: ProductId,
  channel: HostedChannel,
  quantity: number,
  roleId: string,
  resumeOrderId?: string | null,
) =>
  apiClient.post<{ order_id: string; url: string }>('/shop/checkout', {
    product_id: productId,
    channel,
    quantity,
    role_id: roleId,
    resume_order_id: resumeOrderId || undefined,
  })

export const refreshOrder = (orderId: string, timeout?: number) =>
  apiClient.post<ShopOrder>('/shop/refresh', { order_id: orderId }, { timeout })

export const cancelCheckout = (orderId: string) =>
  apiClient.post<ShopOrder>('/shop/cancel-checkout', { order_id: orderId })

export const reserveAppStoreOrder = (productId: ProductId, roleId: string, requestId: string) =>
  apiClient.post<{ order_id: string; apple_product_id: string }>('/shop/apple/checkout', {
    product_id: productId,
    role_id: roleId,
    request_id: requestId,
  })

export const cancelAppStoreOrder = (orderId: string) =>
  apiClient.post<unknown>('/shop/apple/cancel', { order_id: orderId })

export const submitAppStoreTransaction = (signedTransaction: string) =>
  apiClient.post<{ belongs_to_current_user: boolean }>('/shop/apple/transaction', {
    signed_transaction: signedTransaction,
  })

export const consumeShopItem = (itemId: string, roleId: string | null, requestId: string) =>
  apiClient.post<unknown>('/shop/items/use', { item_id: itemId, role_id: roleId, request_id: requestId })

/** Answers the balance that is left. */
export const boostWithEnergy = (boost: EnergyBoost) => apiClient.post<{ energy: number }>('/shop/boost', boost)
