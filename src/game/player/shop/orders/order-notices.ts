import type { ShopOrder, ShopOrderStatus } from '@/app/api/shop'
import { reportDisplayGap } from '@/app/labels/display-gaps'

export type Notice = 'checking' | 'pending' | 'paid' | 'failed' | 'canceled'

export interface CheckoutNotice {
  orderId: string
  notice: Notice
}

export const NOTICE_CALLOUTS = {
  checking: { tone: 'info', key: 'shop.checkout_checking' },
  pending: { tone: 'info', key: 'shop.checkout_pending' },
  paid: { tone: 'good', key: 'shop.checkout_paid' },
  failed: { tone: 'warn', key: 'shop.checkout_failed' },
  canceled: { tone: 'default', key: 'shop.checkout_canceled' },
} as const satisfies Record<Notice, unknown>

const orderNotices: Record<ShopOrderStatus, Notice> = {
  checkout_pending: 'pending',
  paid: 'paid',
  refunded: 'paid',
  checkout_expired: 'failed',
  payment_failed: 'failed',
}

export const isUndecided = ({ notice }: CheckoutNotice): boolean => notice === 'checking' || notice === 'pending'

export function noticeOf({ status }: ShopOrder, answersCancel = false): Notice {
  if (answersCancel && status === 'checkout_expired') return 'canceled'
  if (Object.hasOwn(orderNotices, status)) return orderNotices[status]
  reportDisplayGap('shop_order_status', status)
  return 'pending'
}
