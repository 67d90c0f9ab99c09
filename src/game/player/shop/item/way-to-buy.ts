import type { ShopProduct } from '@/app/api/shop'
import { usesHostedCheckout } from '@/app/native/store-purchases'
import { awaitsSecondTry } from '../paying/app-store'
import type { Shop } from '../shop-overview'

/** Null means that an earlier order must be paid or cancelled first. */
export function wayToBuy(
  product: ShopProduct,
  { canBuy, overview }: Shop,
): 'app-store' | 'hosted' | 'sold-out' | 'unavailable' | null {
  const { apple_product_id, quota, prices } = product
  if (!canBuy.value) return 'unavailable'
  if (awaitsSecondTry(product)) return 'app-store'
  if (overview.value?.pending_order) return null
  if (quota.max_per_order === 0) return 'sold-out'
  if (apple_product_id) return 'app-store'
  return usesHostedCheckout() && prices.length ? 'hosted' : 'unavailable'
}
