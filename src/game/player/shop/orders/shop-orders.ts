/** The account's orders. They are often the first to know that a payment has been confirmed. */
import { watch } from 'vue'
import { listShopOrders, type ShopOrder } from '@/app/api/shop'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { createTrouble, type Shop } from '../shop-overview'
import { isUndecided } from './order-notices'

export function useShopOrders(shop: Shop) {
  const { data: orders, error: failure, load } = createAsyncResource<ShopOrder[] | null>(null)
  const error = createTrouble(failure)

  function isAwaited({ order_id }: ShopOrder): boolean {
    const result = shop.checkoutResult.value
    if (result?.orderId === order_id) return isUndecided(result)
    return shop.overview.value?.pending_order?.order_id === order_id
  }

  function follow(list: ShopOrder[] | null): void {
    const decided = list?.filter((order) => !order.pending && isAwaited(order)) ?? []
    for (const order of decided) shop.noteOrderResult(order)
    if (decided.length) void shop.changed()
  }
  watch(orders, follow)

  return {
    orders,
    error,
    load(): Promise<unknown> {
      error.value = ''
      return load(async () => (await listShopOrders()).filter(Boolean)) // a hole hides no other order
    },
  }
}
