/** What the player is told of an order, and how it is found out after a return from the checkout. */
import { abortableSleep } from '@/app/api/retry'
import { cancelCheckout, refreshOrder, type ShopOrder, type ShopOrderStatus } from '@/app/api/shop'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { reportError } from '@/app/telemetry/crash-reports'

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

const POLL = { tries: 2, apartMs: 3000, timeoutMs: 4000 }

export const isUndecided = ({ notice }: CheckoutNotice): boolean => notice === 'checking' || notice === 'pending'

export function noticeOf({ status }: ShopOrder, answersCancel = false): Notice {
  if (answersCancel && status === 'checkout_expired') return 'canceled'
  if (Object.hasOwn(orderNotices, status)) return orderNotices[status]
  reportDisplayGap('shop_order_status', status)
  return 'pending'
}

/** A question that got no answer says nothing of the money: it must never read as "nothing was charged". */
function unanswered(error: unknown): Notice {
  reportError(error, { stage: 'shop_checkout_return', errorClass: 'bug' })
  return 'pending'
}

export const askForNotice = (orderId: string): Promise<Notice> =>
  refreshOrder(orderId, POLL.timeoutMs).then(noticeOf).catch(unanswered)

/** Null when nobody waits for it any more. */
export async function pollCheckoutReturn(orderId: string, isStale: () => boolean): Promise<Notice | null> {
  for (let tried = 0; tried < POLL.tries; tried++) {
    if (tried) await abortableSleep(POLL.apartMs)
    if (isStale()) return null
    const notice = await askForNotice(orderId)
    if (notice !== 'pending') return notice
  }
  return 'pending'
}

export const cancelCheckoutReturn = (orderId: string): Promise<Notice> =>
  cancelCheckout(orderId)
    .then((order) => noticeOf(order, true))
    .catch(unanswered)
