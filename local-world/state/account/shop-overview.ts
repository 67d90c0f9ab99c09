import type { HostedChannel, ProductId, ShopOrder, ShopOverview, ShopProduct } from '@/app/api/shop'
import { CURRENCIES, MONTH_CARD, PRODUCTS } from '../../catalogue/products'
import type { Account } from '../../memory'
import { energyOf } from './allowances'
import { cardUntil } from './month-cards'
import { quotaOf } from './purchase-limits'
import { isPending, type Order } from './shop-orders'

export const PRODUCT_IDS: ProductId[] = ['month_card', 'energy_small', 'energy_large']
export const CHANNELS: HostedChannel[] = ['stripe_managed', 'stripe_alipay']

export const shopOrder = (order: Order): ShopOrder => ({
  order_id: order.id,
  product_id: order.product,
  quantity: order.quantity,
  channel: order.channel,
  status: order.status,
  refunded_units: order.refundedUnits,
  pending: isPending(order),
  created_at: order.createdAt,
})

export function shopOverview(account: Account, role: string, residents: number): ShopOverview {
  // The shop's list shows only the first price. In Chinese, this is the price in yuan.
  const channels = account.locale === 'zh' ? CHANNELS.toReversed() : CHANNELS
  const pending = account.orders.find(isPending)
  return {
    products: PRODUCT_IDS.map((id): ShopProduct => {
      const { energy, prices } = PRODUCTS[id]
      return {
        product_id: id,
        category: energy ? 'energy' : 'for_role',
        items: energy ? {} : { month_card: 1 },
        energy,
        prices: channels.map((channel) => ({ channel, currency: CURRENCIES[channel], unit_amount: prices[channel] })),
        quota: quotaOf(account, id, residents),
      }
    }),
    items: [{ item_id: 'month_card', owned: account.monthCards.unused, target: 'role', stackable: true }],
    month_card: { ...MONTH_CARD, expires_at: cardUntil(account, role) },
    energy: energyOf(account),
    pending_energy: 0,
    pending_order: pending ? shopOrder(pending) : null,
    purchasable: true,
    has_orders: account.orders.length > 0,
  }
}
