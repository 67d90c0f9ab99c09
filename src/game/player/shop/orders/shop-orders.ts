/** The account's orders. They are often the first to know that a payment has been confirmed. */
import { onScopeDispose, ref } from 'vue'
import { listShopOrders, type ShopOrder } from '@/app/api/shop'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import type { Shop } from '../shop-overview'
import { isUndecided } from './order-notices'

export function useShopOrders(shop: Shop) {
  const orders = createAsyncResource<ShopOrder[] | null>(null)
  const error = ref('')
  onScopeDispose(() => orders.reset())

  function isAwaited({ order_id }: ShopOrder): boolean {
    const result = shop.checkoutResult.value
    if (result?.orderId === order_id) return isUndecided(result)
    return shop.overview.value?.pending_order?.order_id === order_id
  }

  async function load(): Promise<void> {
    error.value = ''
    const list = await orders.load(async () => (await listShopOrders()).filter(Boolean)) // a hole hides no other order
    if (orders.error.value) error.value = actionErrorText(orders.error.value, translate('shop.error'))
    const decided = list?.filter((order) => !order.pending && isAwaited(order)) ?? []
    for (const order of decided) shop.noteOrderResult(order)
    if (decided.length) void shop.changed()
  }

  return { orders: orders.data, error, load }
}
