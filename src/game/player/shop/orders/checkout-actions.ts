/** What a page of the shop can do about a hosted checkout: begin it, take it up again, call it off. */
import { computed, ref, type Ref } from 'vue'
import { cancelCheckout, type ShopOrder } from '@/app/api/shop'
import { actionErrorText, isClientError } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { usesHostedCheckout } from '@/app/native/store-purchases'
import { recoverAppStoreTransactions } from '@/app/native/uncredited-purchases'
import { follow } from '@/app/sending/follow'
import { isSameSession, markSession } from '@/app/session/session'
import { useToastWords } from '@/game/navigation/toasts/replaced-warning'
import { askForCheckout, type Checkout, leaveForCheckout } from '../paying/hosted-checkout'
import { purchasing, underPurchaseLock } from '../paying/purchase-lock'
import type { Shop } from '../shop-overview'
import { noticeOf } from './order-notices'

/**
 * Which buttons an unpaid order has. The App Store takes its own payments, and its app leads to no other. Yet an order's
 * card must always be able to cancel it, for nothing else can be bought before; the list merely tells.
 */
export function checkoutOffers({ pending, channel }: ShopOrder, place: 'card' | 'list') {
  const pay = pending && channel !== 'app_store' && usesHostedCheckout()
  return { pay, cancel: pay || (pending && place === 'card') }
}

/** An order of the App Store may be paid, and its receipt still lie on the phone: that must arrive first. */
async function callOff({ order_id, channel }: ShopOrder): Promise<ShopOrder> {
  const player = markSession()
  const isKnown = channel !== 'app_store' || (await recoverAppStoreTransactions())
  if (!isKnown || !isSameSession(player)) throw new Error('It may have been paid, or the player has signed out')
  return cancelCheckout(order_id)
}

/** A failure goes to `error` after `refresh`, so that it stands beside the state in which the backend has left things. */
export function useCheckoutActions(shop: Shop, error: Ref<string> = shop.error, refresh?: () => Promise<unknown>) {
  const toast = useToastWords('neutral')
  const canceling = ref(false)
  const wasPaid = ref(false) // a cancel came too late
  const busy = computed(() => purchasing.value || canceling.value || shop.isOutdated.value)
  let latest = 0

  /** Answers whether nothing else has become known meanwhile. */
  async function readAnew(): Promise<boolean> {
    const turn = ++latest
    await Promise.all([shop.changed(), refresh?.()])
    return turn === latest
  }

  async function fail(failure: unknown, action = translate('shop.checkout_action')): Promise<void> {
    const order = shop.awaitedOrder.value
    if (!(await readAnew())) return
    if (!isClientError(failure) && shop.awaitedOrder.value !== order) return // the figures show what became of it
    const text = actionErrorText(failure, action)
    if (shop.isInSight()) error.value = text
    else toast(translate('common.news', { action, text }))
  }

  async function buy(checkout: Omit<Checkout, 'roleId'>): Promise<void> {
    if (busy.value) return
    error.value = ''
    wasPaid.value = false
    shop.checkoutResult.value = null // it would read as this order's
    await underPurchaseLock(async () => {
      let isLeaving = false
      await follow(askForCheckout({ ...checkout, roleId: shop.roleId }), {
        done: readAnew,
        next({ order_id, url }) {
          if (!url) return // known late: its card leads there
          isLeaving = true
          leaveForCheckout(order_id, url, shop.roleId)
        },
        failed: (failure) => fail(failure),
      })
      return isLeaving
    })
  }

  async function resume({ product_id: productId, channel, quantity, order_id }: ShopOrder): Promise<void> {
    if (channel === 'app_store') throw new Error('App Store orders do not have a Stripe checkout')
    await buy({ productId, channel, quantity, resumeOrderId: order_id })
  }

  async function cancel(unpaid: ShopOrder): Promise<void> {
    if (busy.value) return
    canceling.value = true
    error.value = ''
    await follow(callOff(unpaid), {
      done(order) {
        wasPaid.value = noticeOf(order, true) === 'paid'
        shop.noteOrderResult(order, true)
        void readAnew()
      },
      failed: (failure) => fail(failure, translate('shop.cancel_checkout')),
    })
    canceling.value = false
  }

  return { busy, wasPaid, buy, resume, cancel, fail }
}
