import type { ProductId, ShopProduct } from '@/app/api/shop'
import { PRODUCTS } from '../../catalogue/products'
import { REAL_DAY } from '../../ground/game-time'
import type { Account } from '../../memory'
import type { Order } from './records'

const QUOTA_WINDOW = 30 * REAL_DAY

/** How many units of the last 30 days count against the limit, and when the oldest of them stops counting. */
function recentPurchases({ orders }: Account, product: ProductId) {
  const endOf = ({ paidAt }: Order) => Date.parse(paidAt ?? '') + QUOTA_WINDOW
  const recent = orders.filter(
    (order) => order.product === product && order.status === 'paid' && endOf(order) > Date.now(),
  )
  return {
    units: recent.reduce((sum, { quantity, refundedUnits }) => sum + quantity - refundedUnits, 0),
    freedAt: recent[0] ? new Date(endOf(recent[0])).toISOString() : null,
  }
}

export function quotaOf(account: Account, id: ProductId, residents: number): ShopProduct['quota'] {
  const { energy, limit: each, perOrder } = PRODUCTS[id]
  const limit = energy ? each : each * residents
  const { units, freedAt } = recentPurchases(account, id)
  const remaining = Math.max(0, limit - units)
  return {
    remaining,
    limit,
    max_per_order: Math.min(perOrder, remaining),
    available_again_at: remaining ? null : freedAt,
  }
}
