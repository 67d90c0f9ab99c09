/** What a page of the shop can do about a hosted checkout: begin it, take it up again, call it off. */
import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { cancelCheckout, type ShopOrder } from '@/app/api/shop'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { usesHostedCheckout } from '@/app/native/store-purchases'
import { NeverArrived, type Steps, Unanswered } from '@/app/sending/unanswered'
import { useToastWords } from '@/game/navigation/toasts/replaced-warning'
import { useUiStore } from '@/game/navigation/ui-store'
import { type Checkout, startHostedCheckout } from '../paying/hosted-checkout'
import { purchasing, underPurchaseLock } from '../paying/purchase-lock'
import type { Shop } from '../shop-overview'
import { noticeOf } from './order-notices'

/**
 * Which buttons an unpaid order has. The App Store settles its own orders, and its app leads to no other payment. Yet
 * there, too, an order's card must be able to cancel it, for nothing else can be bought before; the list merely tells.
 */
export function checkoutOffers({ pending, channel }: ShopOrder, canBuy: boolean, place: 'card' | 'list') {
  const isOpen = pending && channel !== 'app_store'
  return {
    pay: isOpen && canBuy && usesHostedCheckout(),
    cancel: isOpen && (place === 'card' || usesHostedCheckout()),
  }
}

/** A failure goes to `error` after `refresh`, so that it stands beside the state in which the backend has left things. */
export function useCheckoutActions(shop: Shop, error: Ref<string> = shop.error, refresh?: () => Promise<unknown>) {
  const [ui, toast] = [useUiStore(), useToastWords('neutral')]
  const canceling = ref(false)
  const wasPaid = ref(false) // a cancel came too late
  const busy = computed(() => purchasing.value || canceling.value || shop.isOutdated.value)
  let isAlive = true
  onScopeDispose(() => (isAlive = false))

  const shownPage = () => `${ui.currentScreen.screenId}:${ui.playerShopItemKey}`

  const readAnew = () => Promise.all([shop.changed(), refresh?.()])

  async function fail(
    failure: unknown,
    action = translate('shop.checkout_action'),
    done: Steps<ShopOrder>['done'] = readAnew,
  ): Promise<void> {
    // Once it is known what became of it, "nobody can tell" has to go.
    if (failure instanceof Unanswered)
      failure.take = (end) => {
        void (end === null ? fail(new NeverArrived(), action) : done(end))
        return true
      }
    await readAnew()
    const text = actionErrorText(failure, action)
    if (shop.isInSight()) error.value = text
    else toast(translate('common.news', { action, text }))
  }

  async function buy(checkout: Omit<Checkout, 'roleId'>): Promise<void> {
    if (busy.value) return
    const askedOn = shownPage()
    error.value = ''
    wasPaid.value = false
    shop.checkoutResult.value = null // it would read as this order's
    await underPurchaseLock(async () => {
      try {
        const isStillWanted = () => isAlive && shownPage() === askedOn
        if (await startHostedCheckout({ ...checkout, roleId: shop.roleId }, isStillWanted)) return true
        await shop.reload()
      } catch (failure) {
        await fail(failure)
      }
      return false
    })
  }

  async function resume({ product_id: productId, channel, quantity, order_id }: ShopOrder): Promise<void> {
    if (channel === 'app_store') throw new Error('App Store orders do not have a Stripe checkout')
    await buy({ productId, channel, quantity, resumeOrderId: order_id })
  }

  async function cancel({ order_id }: ShopOrder): Promise<void> {
    if (busy.value) return
    canceling.value = true
    error.value = ''
    function done(order: ShopOrder) {
      wasPaid.value = noticeOf(order, true) === 'paid'
      shop.noteOrderResult(order, true)
      return readAnew()
    }
    try {
      await done(await cancelCheckout(order_id))
    } catch (failure) {
      await fail(failure, translate('shop.cancel_checkout'), done)
    } finally {
      canceling.value = false
    }
  }

  return { busy, wasPaid, buy, resume, cancel, fail }
}
