/** Labels for orders. A value that isn't listed here is shown without a text. */
import type { ProductId, ShopOrder, ShopOrderStatus } from '@/app/api/shop'
import type { StatusInfo } from '../state/status-tables'

export const ORDER_STATUSES: Partial<Record<ShopOrderStatus, StatusInfo>> = {
  checkout_pending: { label: '待付款', tone: 'neutral' },
  paid: { label: '已到账', tone: 'good' },
  checkout_expired: { label: '已过期', tone: 'neutral' },
  payment_failed: { label: '付款失败', tone: 'warn' },
  refunded: { label: '已退款', tone: 'warn' },
}

export const PRODUCTS: Partial<Record<ProductId, string>> = {
  month_card: '月卡',
  energy_small: '能量包',
  energy_large: '大能量包',
}

export const CHANNELS: Partial<Record<ShopOrder['channel'], string>> = {
  stripe_alipay: '支付宝',
  stripe_managed: '托管（银行卡等）',
  app_store: 'App Store',
}
