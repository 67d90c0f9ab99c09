/** Payments in the phone app: purchases from the App Store, and the return from the checkout page on Android. */
import { Capacitor } from '@capacitor/core'
import { shellPlugin } from '@/app/waiting/shell-calls'
import { nativeServer, platformName, type Subscription } from './shell'

export interface StoreTransaction {
  transactionId: string
  signedTransaction: string // the store's record; only the backend reads it
}

export interface StorePurchase {
  status: string // purchased, cancelled, unavailable, or another status of the store
  transaction?: StoreTransaction // only if purchased
}

interface StoreKitBridgePlugin {
  products(options: { productIds: string[] }): Promise<{ products: { id: string; displayPrice: string }[] }>
  purchase(options: { productId: string; appAccountToken: string }): Promise<StorePurchase>
  finish(options: { transactionId: string }): Promise<void>
  unfinished(): Promise<{ transactions: StoreTransaction[] }>
  addListener(event: 'transaction', listener: (transaction: StoreTransaction) => void): Promise<Subscription>
}

export const StoreKitBridge = shellPlugin<StoreKitBridgePlugin>('StoreKitBridge', {
  limitMs: 15_000, // more than usual: the plugin asks the store over the network
  waitsFor: { purchase: 'a person' },
})

export interface CheckoutReturn {
  orderId: string
  canceled: boolean
}

export const appStoreAvailable = (): boolean =>
  platformName() === 'ios' && Capacitor.isPluginAvailable('StoreKitBridge')
export const isAndroidApp = (): boolean => platformName() === 'android'
export const usesHostedCheckout = (): boolean => platformName() !== 'ios'

export async function appStoreDisplayPrices(productIds: string[]): Promise<Map<string, string>> {
  if (!appStoreAvailable() || !productIds.length) return new Map()
  const { products } = await StoreKitBridge.products({ productIds })
  return new Map(products.map(({ id, displayPrice }) => [id, displayPrice]))
}

/** Purchases that are being sent to the backend, by transaction id. Prevents sending one twice at the same time. */
export const appStoreSettlements = new Map<string, Promise<boolean>>()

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
