import { onScopeDispose, watch } from 'vue'
import { checkoutReturns } from './paying/purchase-lock'

/** The App Store has delivered a purchase by itself. */
export function onAppStoreSettled(callback: () => void): void {
  window.addEventListener('shop:apple-settled', callback)
  onScopeDispose(() => window.removeEventListener('shop:apple-settled', callback))
}

/** Calls back when an order may have moved where no page of the shop saw it. */
export function onShopNews(callback: () => void): void {
  onAppStoreSettled(callback)
  watch(checkoutReturns, callback)
}
