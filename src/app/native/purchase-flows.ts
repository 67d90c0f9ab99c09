/** Where start-up finds the shop: the phone shell settles purchases before any screen of the shop is opened. */
import type { PurchaseFlows } from './store-purchases'

export async function loadPurchaseFlows(): Promise<PurchaseFlows> {
  const [{ settleAppStoreTransaction }, { handleCheckoutReturn }] = await Promise.all([
    import('@/game/player/shop/paying/app-store'),
    import('@/game/player/shop/paying/android-return'),
  ])
  return { settleAppStoreTransaction, handleCheckoutReturn }
}
