import { computed, ref } from 'vue'
import type { ProductId } from '@/app/api/shop'
import { type AppStoreResult, purchaseWithAppStore } from '../paying/app-store'
import { underPurchaseLock } from '../paying/purchase-lock'
import { onAppStoreSettled } from '../shop-changes'
import type { Shop } from '../shop-overview'

const CALLOUTS = {
  paid: { tone: 'good', key: 'shop.checkout_paid' },
  pending: { tone: 'info', key: 'shop.apple_pending' },
  cancelled: { tone: 'info', key: 'shop.checkout_canceled' },
  unavailable: { tone: 'info', key: 'shop.buy_unavailable' },
} as const satisfies Record<AppStoreResult, unknown>

export function useAppStorePurchase(shop: Shop, fail: (failure: unknown) => Promise<void>) {
  const result = ref<AppStoreResult | null>(null)

  const buy = (productId: ProductId) =>
    underPurchaseLock(async () => {
      result.value = null
      shop.error.value = ''
      try {
        result.value = await purchaseWithAppStore(productId, shop.roleId)
        await (result.value === 'paid' ? shop.changed() : shop.reload())
      } catch (failure) {
        await fail(failure)
      }
      return false
    })

  onAppStoreSettled(() => {
    if (result.value === 'pending') result.value = null
  })

  return {
    buy,
    isAwaited: computed(() => result.value === 'pending'),
    callout: computed(() => result.value && CALLOUTS[result.value]),
  }
}
