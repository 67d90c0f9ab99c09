import type { ShopOrder, ShopOverview, ShopProduct } from '@/app/api/shop'

export const product = (changes: Partial<ShopProduct> = {}): ShopProduct => ({
  product_id: 'energy_small',
  category: 'energy',
  items: {},
  energy: 90,
  prices: [{ channel: 'stripe_managed', currency: 'usd', unit_amount: 1999 }],
  quota: { remaining: 5, limit: 5, max_per_order: 3, available_again_at: null },
  ...changes,
})

export const CARD = product({ product_id: 'month_card', category: 'for_role', items: { month_card: 1 }, energy: 0 })

export const cards = (owned: number): Pick<ShopOverview, 'items'> => ({
  items: [{ item_id: 'month_card', owned, target: 'role', stackable: true }],
})

export const overview = (changes: Partial<ShopOverview> = {}): ShopOverview => ({
  products: [CARD, product()],
  ...cards(2),
  month_card: {
    expires_at: null,
    duration_days: 30,
    offline_hours: 24,
    daily_energy: 60,
    interaction_limit: 40,
    retirement_grace_days: 7,
  },
  energy: 30,
  pending_energy: 0,
  pending_order: null,
  purchasable: true,
  has_orders: true,
  ...changes,
})

export const order = (
  status: ShopOrder['status'] = 'checkout_pending',
  changes: Partial<ShopOrder> = {},
): ShopOrder => ({
  order_id: 'o1',
  product_id: 'energy_small',
  quantity: 5,
  channel: 'stripe_managed',
  status,
  refunded_units: 0,
  pending: status === 'checkout_pending',
  created_at: '2026-09-19T10:00:00Z',
  ...changes,
})
