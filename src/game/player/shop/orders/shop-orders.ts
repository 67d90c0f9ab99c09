/** Loads the account's orders. They may show a confirmed payment before the shop's overview does. */
import { watch } from 'vue'
import { listShopOrders, type ShopOrder } from '@/app/api/shop'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { createErrorText, type Shop } from '../shop-overview'
import { isUndecided } from './order-notices'

export function useShopOrders(shop: Shop) {
  const list = createAsyncResource<ShopOrder[] | null>(null)
  const { data: orders, loading, load } = list
  const error = createErrorText(list)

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

  function read(): Promise<unknown> {
    error.value = ''
    // Leaves out `null` among the orders: it would cause an error, and no order would be shown.
    return load(async () => (await listShopOrders()).filter(Boolean))
  }
  const isOpen = (id: string) => orders.value?.some(({ order_id, pending }) => pending && order_id === id)
  watch(shop.awaitedOrder, (_, before) => isOpen(before) && read())

  return { orders, loading, error, load: read }
}
