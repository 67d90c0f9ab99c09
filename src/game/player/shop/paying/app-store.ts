/**
 * Paying through the App Store: the backend reserves an order, the store takes the money, and the store's transaction
 * is finished only after the backend has accepted it. Until then, the store reports it again and again.
 */
import {
  cancelAppStoreOrder,
  hasAppStoreReservation,
  type ProductId,
  reserveAppStoreOrder,
  type ShopOrder,
  type ShopProduct,
  submitAppStoreTransaction,
} from '@/app/api/shop'
import { apiErrorOf } from '@/app/http/request'
import { createRetryTimer } from '@/app/http/retry'
import {
  appStoreSettlements,
  StoreKitBridge,
  type StorePurchase,
  type StoreTransaction,
} from '@/app/native/store-purchases'
import { getAccessToken, storedUserId } from '@/app/session/session'
import { reportError } from '@/app/telemetry/crash-reports'
import { reportShopChange } from '../shop-changes'

export type AppStoreResult = 'paid' | 'pending' | 'cancelled' | 'unavailable'

/**
 * Whether the request to reserve an App Store order for this product got no answer. The backend may hold such an order,
 * which then blocks other orders and uses up the quota. So the request must be sent again.
 */
export const awaitsSecondTry = ({ apple_product_id, product_id }: ShopProduct): boolean =>
  Boolean(apple_product_id) && hasAppStoreReservation(product_id)

const reportTo = (stage: string) => (error: unknown) => void reportError(error, { stage, errorClass: 'bug' })

/** Asks the backend to credit a purchase. Returns true if it was credited to the signed-in player. */
export async function settleAppStoreTransaction(transaction: StoreTransaction): Promise<boolean> {
  const { transactionId } = transaction
  const running = appStoreSettlements.get(transactionId)
  if (running) return running
  const userId = storedUserId()
  if (!userId || !getAccessToken()) return false
  const settlement = settle(transaction, userId).finally(() => appStoreSettlements.delete(transactionId))
  appStoreSettlements.set(transactionId, settlement)
  return settlement
}

async function settle({ transactionId, signedTransaction }: StoreTransaction, userId: string): Promise<boolean> {
  const answer = await submitAppStoreTransaction(signedTransaction)
  void StoreKitBridge.finish({ transactionId }).catch(reportTo('apple_finish'))
  return answer.belongs_to_current_user && storedUserId() === userId
}

export async function purchaseWithAppStore(productId: ProductId, roleId: string): Promise<AppStoreResult> {
  const userId = storedUserId()
  if (!userId) return 'cancelled'
  const order = await reserveAppStoreOrder(productId, roleId)
  if (storedUserId() !== userId) return 'cancelled'

  const { status, transaction } = await askStore(order.apple_product_id, order.order_id, userId)
  if (status === 'cancelled' || status === 'unavailable') {
    await release(order.order_id, userId)
    return status
  }
  // The store may still take the money. So the result is `pending`, and the player isn't invited to buy again.
  if (status !== 'purchased' || !transaction) return 'pending'
  try {
    return (await settleAppStoreTransaction(transaction)) ? 'paid' : 'pending'
  } catch (error) {
    reportTo('apple_settlement')(error)
    return 'pending'
  }
}

async function askStore(productId: string, orderId: string, userId: string): Promise<StorePurchase> {
  try {
    return await StoreKitBridge.purchase({ productId, appAccountToken: orderId })
  } catch (error) {
    if (Object(error).code === 'PURCHASE_NOT_STARTED') await release(orderId, userId)
    throw error
  }
}

const unpaidOrderKey = (userId: string | null): string => `shop:apple-unpaid:${userId}`

export const isUnpaid = ({ order_id }: ShopOrder): boolean =>
  localStorage.getItem(unpaidOrderKey(storedUserId())) === order_id

function release(orderId: string, userId: string): Promise<void> {
  localStorage.setItem(unpaidOrderKey(userId), orderId)
  return releaseUnpaidOrder()
}

const FINAL_STATUSES = [400, 403, 404, 409, 410, 422] // final answers of the backend: a repeat would get the same
const clock = createRetryTimer()

/** Cancels the unpaid order, as it blocks all other purchases. Repeated until the answer is final. Never rejects. */
export async function releaseUnpaidOrder(): Promise<void> {
  const key = unpaidOrderKey(storedUserId())
  const orderId = localStorage.getItem(key)
  if (!orderId) return
  try {
    await cancelAppStoreOrder(orderId)
  } catch (error) {
    reportTo('apple_cancel')(error)
    if (!FINAL_STATUSES.includes(apiErrorOf(error)?.status ?? 0)) return clock.later(releaseUnpaidOrder)
  }
  clock.reset()
  localStorage.removeItem(key)
  reportShopChange()
}
