/** Handles the player's return from the checkout. The address names the order; the backend knows its outcome. */
import { onScopeDispose, watch } from 'vue'
import { type LocationQuery, useRoute, useRouter } from 'vue-router'
import { cancelCheckout, refreshOrder } from '@/app/api/shop'
import { abortableSleep } from '@/app/http/retry'
import { reportError } from '@/app/telemetry/crash-reports'
import { queryOf } from '@/game/navigation/page-address'
import { useUiStore } from '@/game/navigation/ui-store'
import type { Shop } from '../shop-overview'
import { type Notice, noticeOf } from './order-notices'

const POLL = { tries: 2, apartMs: 3000, timeoutMs: 4000 }

const firstText = (value: LocationQuery[string] | undefined): string => [value].flat().find(Boolean) ?? ''

/** A failed request says nothing about the payment, so it must never be shown as "nothing was charged". */
function unanswered(error: unknown): Notice {
  reportError(error, { stage: 'shop_checkout_return', errorClass: 'bug' })
  return 'pending'
}

const askForNotice = (orderId: string): Promise<Notice> =>
  refreshOrder(orderId, POLL.timeoutMs).then(noticeOf).catch(unanswered)

/** Polls the order's outcome. Returns null if the page was closed, or a newer check has started. */
async function pollCheckoutReturn(orderId: string, isStale: () => boolean): Promise<Notice | null> {
  for (let tried = 0; tried < POLL.tries; tried++) {
    if (tried) await abortableSleep(POLL.apartMs)
    if (isStale()) return null
    const notice = await askForNotice(orderId)
    if (notice !== 'pending') return notice
  }
  return 'pending'
}

const cancelCheckoutReturn = (orderId: string): Promise<Notice> =>
  cancelCheckout(orderId)
    .then((order) => noticeOf(order, true))
    .catch(unanswered)

export function watchCheckoutReturn(shop: Shop): void {
  const [route, router, ui] = [useRoute(), useRouter(), useUiStore()]
  const { overview, checkoutResult, orderInDoubt } = shop
  let latest = 0

  async function check(orderId: string, canceled: boolean): Promise<void> {
    const turn = ++latest
    const isStale = () => turn !== latest
    checkoutResult.value = { orderId, notice: 'checking' }
    void shop.reload()
    const notice = await (canceled ? cancelCheckoutReturn(orderId) : pollCheckoutReturn(orderId, isStale))
    // The list of orders may have brought the result already.
    if (notice && !isStale() && checkoutResult.value?.notice === 'checking') checkoutResult.value = { orderId, notice }
    await shop.changed()
    // If the request to cancel was lost, the order is still open. Its card says so, and no notice is needed.
    const isOpen = canceled && shop.awaitedOrder.value === orderId && checkoutResult.value?.notice === 'pending'
    if (isOpen && !isStale()) checkoutResult.value = null
  }

  watch(
    [() => firstText(route.query.checkout), () => firstText(route.query.checkout_canceled)],
    ([returned, canceled]) => {
      if (!returned && !canceled) return
      const { checkout: _returned, checkout_canceled: _canceled, ...query } = route.query
      // Removes the `checkout` keys from the address. The open page is taken from `ui`, because the address may still
      // name an older page.
      void router.replace({ query: queryOf(ui, query) })
      void check(canceled || returned, Boolean(canceled))
    },
    { immediate: true },
  )

  // While a payment is not confirmed, a notice says so. Once the order is no longer pending, the notice shows the
  // outcome instead.
  watch(overview, async (now) => {
    const result = checkoutResult.value
    if (!now || result?.notice !== 'pending' || now.pending_order?.order_id === result.orderId) return
    const notice = await askForNotice(result.orderId)
    if (notice === 'pending' || checkoutResult.value !== result) return
    checkoutResult.value = { ...result, notice }
    void shop.changed()
  })

  onScopeDispose(() => {
    latest += 1
    const orderId = orderInDoubt.value
    checkoutResult.value = orderId ? { orderId, notice: 'pending' } : null
  })
}
