import { computed, ref, type Ref } from 'vue'
import { cancelCheckout, type ShopOrder } from '@/app/api/shop'
import { actionErrorText, isClientError } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { usesHostedCheckout } from '@/app/native/store-purchases'
import { recoverAppStoreTransactions } from '@/app/native/uncredited-purchases'
import { follow } from '@/app/sending/follow'
import { isSameSession, markSession } from '@/app/session/session'
import { useReplacingToast } from '@/game/navigation/toasts/replacing-toast'
import { askForCheckout, type Checkout, leaveForCheckout } from '../paying/hosted-checkout'
import { purchasing, underPurchaseLock } from '../paying/purchase-lock'
import type { Shop } from '../shop-overview'
import { noticeOf } from './order-notices'

/**
 * Returns which buttons an order has. The card of a pending order can always cancel it, because the order blocks all
 * other purchases.
 */
export function checkoutOffers({ pending, channel }: ShopOrder, place: 'card' | 'list') {
  const pay = pending && channel !== 'app_store' && usesHostedCheckout()
  return { pay, cancel: pay || (pending && place === 'card') }
}

/** Cancels an order. An App Store order may already be paid, so unfinished purchases are sent to the backend first. */
async function cancelOrder({ order_id, channel }: ShopOrder): Promise<ShopOrder> {
  const player = markSession()
  const isKnown = channel !== 'app_store' || (await recoverAppStoreTransactions())
  if (!isKnown || !isSameSession(player)) throw new Error('The order may have been paid, or the player has signed out')
  return cancelCheckout(order_id)
}

/**
 * Buys, pays and cancels orders. After a failure, the shop's data is reloaded before the error is shown. `refresh`
 * reloads further data of the page.
 */
export function useCheckoutActions(shop: Shop, error: Ref<string> = shop.error, refresh?: () => Promise<unknown>) {
  const toast = useReplacingToast('neutral')
  const canceling = ref(false)
  const wasPaid = ref(false) // the order had been paid before it could be cancelled
  const busy = computed(() => purchasing.value || canceling.value || shop.isOutdated.value)
  let latest = 0

  /** Returns false if another reload has started in the meantime. */
  async function reloadShop(): Promise<boolean> {
    const turn = ++latest
    await Promise.all([shop.changed(), refresh?.()])
    return turn === latest
  }

  async function fail(failure: unknown, action = translate('shop.checkout_action')): Promise<void> {
    const order = shop.awaitedOrder.value
    if (!(await reloadShop())) return
    // If the awaited order has changed, the request has probably succeeded after all. The reloaded page shows that.
    if (!isClientError(failure) && shop.awaitedOrder.value !== order) return
    const text = actionErrorText(failure, action)
    if (shop.isInSight()) error.value = text
    else toast(translate('common.news', { action, text }))
  }

  async function buy(checkout: Omit<Checkout, 'roleId'>): Promise<void> {
    if (busy.value) return
    error.value = ''
    wasPaid.value = false
    shop.checkoutResult.value = null
    await underPurchaseLock(async () => {
      let isLeaving = false
      await follow(askForCheckout({ ...checkout, roleId: shop.roleId }), {
        done: reloadShop,
        next({ order_id, url }) {
          // After a lost answer, the order was found, but its payment page is unknown. If the order is still open, the
          // shop shows a button for paying.
          if (!url) return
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
    await follow(cancelOrder(unpaid), {
      done(order) {
        wasPaid.value = noticeOf(order, true) === 'paid'
        shop.noteOrderResult(order, true)
        void reloadShop()
      },
      failed: (failure) => fail(failure, translate('shop.cancel_checkout')),
    })
    canceling.value = false
  }

  return { busy, wasPaid, buy, resume, cancel, fail }
}
