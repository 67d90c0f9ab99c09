/** Loads the shop's purchase code at start-up: the phone app settles purchases before any shop screen is opened. */
import type { Router } from 'vue-router'
import { loadCode } from '@/app/waiting/code-files'
import type { StoreTransaction } from './store-purchases'

export interface PurchaseFlows {
  settleAppStoreTransaction(transaction: StoreTransaction): Promise<boolean> // whether this player was credited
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
