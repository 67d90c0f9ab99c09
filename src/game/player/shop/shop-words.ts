import type { EnergyEntry, ProductId, ShopOrder, ShopProduct } from '@/app/api/shop'
import { wording } from '@/app/labels/wording'
import { translate } from '@/app/messages/catalogue'
import { isUnpaid } from './paying/app-store'

export const productName = wording<ProductId>('shop_product', {
  month_card: 'shop.product_month_card',
  energy_small: 'shop.product_energy_small',
  energy_large: 'shop.product_energy_large',
})

export const itemName = wording<string>('shop_item', { month_card: 'shop.item_month_card' })
export const itemSummary = wording<string>('shop_item', { month_card: 'shop.item_summary_month_card' })

export const categoryName = wording<ShopProduct['category']>('shop_category', {
  energy: 'shop.category_energy',
  for_role: 'shop.category_for_role',
  account: 'shop.category_account',
})

export const channelName = wording<ShopOrder['channel']>('shop_channel', {
  stripe_alipay: 'shop.channel_stripe_alipay',
  stripe_managed: 'shop.channel_stripe_managed',
  app_store: 'shop.channel_app_store',
})

export const payLabel = wording<ShopOrder['channel']>('shop_channel', {
  stripe_alipay: 'shop.pay_stripe_alipay',
  stripe_managed: 'shop.pay_stripe_managed',
  app_store: 'shop.pay_app_store',
})

export const statusName = wording<ShopOrder['status']>('shop_order_status', {
  checkout_pending: 'shop.order_checkout_pending',
  paid: 'shop.order_paid',
  checkout_expired: 'shop.order_checkout_expired',
  payment_failed: 'shop.order_payment_failed',
  refunded: 'shop.order_refunded',
})

/** A pending order's status. If its App Store purchase ended without payment, the client is already cancelling it. */
export const pendingName = (order: ShopOrder): string =>
  isUnpaid(order) ? translate('shop.checkout_canceling') : statusName('checkout_pending')

export const entryName = wording<EnergyEntry['kind']>('shop_energy_entry', {
  purchase: 'shop.entry_purchase',
  month_card_daily: 'shop.entry_month_card_daily',
  boost: 'shop.entry_boost',
  boost_refund: 'shop.entry_boost_refund',
  order_refund: 'shop.entry_order_refund',
  admin_grant: 'shop.entry_admin_grant',
  refund_reversed: 'shop.entry_refund_reversed',
})

export const orderTitle = ({ product_id, quantity }: ShopOrder): string =>
  translate('shop.order_title', { name: productName(product_id), n: quantity })
