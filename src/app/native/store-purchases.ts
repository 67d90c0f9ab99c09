/** What the phone shell lends to the shop: the App Store's bridge, and the way back from the checkout page on Android. */
import { Capacitor, registerPlugin } from '@capacitor/core'
import type { Router } from 'vue-router'
import { getAccessToken, storedUserId } from '@/app/session/session'
import { withinLimit } from '@/app/start/time-limit'
import { reportError } from '@/app/telemetry/crash-reports'
import { nativeServer, onAppStateChange, platformName, type Subscription } from './shell'

export interface StoreTransaction {
  transactionId: string
  signedTransaction: string // the store's record; only the backend reads it
}

export interface StorePurchase {
  status: string // purchased, cancelled, unavailable, or another one of the store's
  transaction?: StoreTransaction // of a purchased one
}

interface StoreKitBridgePlugin {
  products(options: { productIds: string[] }): Promise<{ products: { id: string; displayPrice: string }[] }>
  purchase(options: { productId: string; appAccountToken: string }): Promise<StorePurchase>
  finish(options: { transactionId: string }): Promise<void>
  unfinished(): Promise<{ transactions: StoreTransaction[] }>
  addListener(event: 'transaction', listener: (transaction: StoreTransaction) => void): Promise<Subscription>
}

const STORE_MS = 15_000 // the store has no limit of its own, and the shop waits for its prices

export const StoreKitBridge = registerPlugin<StoreKitBridgePlugin>('StoreKitBridge')

/** What the shop does for start-up. */
export interface PurchaseFlows {
  settleAppStoreTransaction(transaction: StoreTransaction): Promise<boolean> // true: the purchase is this player's
  handleCheckoutReturn(router: Router): Promise<void>
}

export interface CheckoutReturn {
  orderId: string
  canceled: boolean
}

const appStoreAvailable = (): boolean => platformName() === 'ios' && Capacitor.isPluginAvailable('StoreKitBridge')
export const isAndroidApp = (): boolean => platformName() === 'android'
export const usesHostedCheckout = (): boolean => platformName() !== 'ios'

export async function appStoreDisplayPrices(productIds: string[]): Promise<Map<string, string>> {
  if (!appStoreAvailable() || !productIds.length) return new Map()
  const { products } = await withinLimit(STORE_MS, () => StoreKitBridge.products({ productIds }))
  return new Map(products.map(({ id, displayPrice }) => [id, displayPrice]))
}

/** Where the request id of an unanswered order waits, so that the next try is the same order. */
const appStoreReservationKey = (userId: string, productId: string): string =>
  `shop:apple-reservation:${userId}:${productId}`

export function hasAppStoreReservation(productId: string): boolean {
  const userId = storedUserId()
  return userId !== null && localStorage.getItem(appStoreReservationKey(userId, productId)) !== null
}

/** Settlements in flight by transaction id: none is sent twice at the same time. */
export const appStoreSettlements = new Map<string, Promise<boolean>>()

let settle: PurchaseFlows['settleAppStoreTransaction'] | null = null
let recovery: Promise<void> | null = null

async function settleAndAnnounce(transaction: StoreTransaction): Promise<void> {
  try {
    if (await settle?.(transaction)) window.dispatchEvent(new Event('shop:apple-settled'))
  } catch (error) {
    reportRecovery(error)
  }
}

const reportRecovery = (error: unknown) => reportError(error, { stage: 'apple_recovery', errorClass: 'bug' })

/** Settles what was paid but not credited: the app was closed, or the network was gone. */
async function recoverAppStoreTransactions(): Promise<void> {
  if (!appStoreAvailable() || !getAccessToken()) return
  return (recovery ??= settleUnfinished().finally(() => (recovery = null)))
}

async function settleUnfinished(): Promise<void> {
  const { transactions } = await withinLimit(STORE_MS, () => StoreKitBridge.unfinished())
  for (const transaction of transactions) await settleAndAnnounce(transaction)
}

const recover = () => void recoverAppStoreTransactions().catch(reportRecovery)

export async function installAppStoreRecovery(
  settleTransaction: PurchaseFlows['settleAppStoreTransaction'],
): Promise<void> {
  if (!appStoreAvailable()) return
  settle = settleTransaction
  await StoreKitBridge.addListener('transaction', (transaction) => void settleAndAnnounce(transaction))
  await onAppStateChange((isActive) => {
    if (isActive) recover()
  })
  window.addEventListener('auth:native-session-stored', recover)
  window.addEventListener('online', recover)
  recover()
}

export const androidCheckoutKey = (userId: string): string => `shop:android-checkout:${userId}`

/** Reads the link by which the checkout page hands the player back to the app. */
export function parseAndroidCheckoutReturn(url: string): CheckoutReturn | null {
  const prefix = `${nativeServer().origin}/api/shop/android-return?`
  if (!url.startsWith(prefix)) return null
  const query = new URLSearchParams(url.slice(prefix.length))
  const paid = query.getAll('checkout')
  const canceled = query.getAll('checkout_canceled')
  const [orderId, another] = [...paid, ...canceled]
  return orderId === undefined || another !== undefined ? null : { orderId, canceled: canceled.length > 0 }
}
