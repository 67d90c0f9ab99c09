/** Where start-up finds the shop: the phone shell settles purchases before any screen of the shop is opened. */
import type { Router } from 'vue-router'
import { loadCode } from '@/app/waiting/code-files'
import type { StoreTransaction } from './store-purchases'

/** What the shop does for start-up. */
export interface PurchaseFlows {
  settleAppStoreTransaction(transaction: StoreTransaction): Promise<boolean> // true: the purchase is this player's
  releaseUnpaidOrder(): Promise<void>
  handleCheckoutReturn(router: Router): Promise<void>
}

export async function loadPurchaseFlows(): Promise<PurchaseFlows> {
  const [{ settleAppStoreTransaction, releaseUnpaidOrder }, { handleCheckoutReturn }] = await Promise.all([
    loadCode(() => import('@/game/player/shop/paying/app-store')),
    loadCode(() => import('@/game/player/shop/paying/android-return')),
  ])
  return { settleAppStoreTransaction, releaseUnpaidOrder, handleCheckoutReturn }
}
