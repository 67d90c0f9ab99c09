/** The overview that all shop pages share. It belongs to one user and one resident, and is never shown for another. */
import {
  computed,
  effectScope,
  onScopeDispose,
  type Ref,
  ref,
  shallowReactive,
  watch,
  type WritableComputedRef,
} from 'vue'
import { getShopOverview, type ShopOrder, type ShopOverview } from '@/app/api/shop'
import { actionErrorText, isFinalRefusal } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { keep, readKept } from '@/app/session/kept'
import { storedUserId } from '@/app/session/session'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useUiStore } from '@/game/navigation/ui-store'
import { invalidateMonthCardState } from '@/game/shared/month-card/month-card'
import { type CheckoutNotice, isUndecided, noticeOf } from './orders/order-notices'
import { useAppStorePrices } from './prices'
import { useShopAccess } from './shop-access'

interface ShopState {
  isOutdated: boolean
  checkoutResult: CheckoutNotice | null
  pages: (() => void)[] // a callback for each open shop page; it makes the chat load its data again
}

/**
 * Returns the error text that a page shows: the text that the page has set after a failed action, or else the reason
 * why the data couldn't be loaded. Once the data can be loaded again, both texts disappear.
 */
export function createErrorText({
  data,
  error: failure,
}: Record<'data' | 'error', Readonly<Ref<unknown>>>): WritableComputedRef<string> {
  const trouble = ref('')
  let hasFailed = false
  watch(failure, (now) => (hasFailed ||= Boolean(now)), { flush: 'sync' })
  function onLoaded(): void {
    if (hasFailed) trouble.value = ''
    hasFailed = false
  }
  watch(data, (now) => now && onLoaded(), { flush: 'sync' })
  return computed({
    get: () => trouble.value || (failure.value ? actionErrorText(failure.value, translate('shop.error')) : ''),
    set: (text) => (trouble.value = text),
  })
}

const IN_DOUBT = 'order-in-doubt'

const LOOK_EVERY_MS = 10_000 // how often the shop is reloaded while an order awaits its payment

// `owner` stands for a user and one of the user's residents. If either changes, a new `shop` is created, so that late
// answers for the previous resident don't get into it.
let shared: { owner: string; shop: ReturnType<typeof createShop> } | null = null

function createShop() {
  const shopData = createAsyncResource<ShopOverview | null>(null)
  const inDoubt = readKept(IN_DOUBT)
  const checkoutResult = inDoubt && ({ orderId: inDoubt, notice: 'pending' } as const)
  const state = shallowReactive<ShopState>({ isOutdated: false, checkoutResult, pages: [] })
  /** The id of an order that may already be paid. The player must not be asked to pay it again. */
  const orderInDoubt = computed(() => {
    const result = state.checkoutResult
    return result && isUndecided(result) ? result.orderId : null
  })
  watch(orderInDoubt, (orderId) => keep(IN_DOUBT, orderId), { flush: 'sync' })
  watch(shopData.data, () => (state.isOutdated = false), { flush: 'sync' })
  // Drops outdated data if the reload fails. Else the player might think that the action failed, and repeat it.
  watch(shopData.error, (failure) => failure && state.isOutdated && (shopData.data.value = null), { flush: 'sync' })
  const error = createErrorText(shopData)
  const awaitedOrder = computed<string>((known = '') => {
    const shop = shopData.data.value
    return shop ? (shop.pending_order?.order_id ?? '') : known // without data, the last known order stays
  })
  watch(awaitedOrder, () => (error.value = ''), { flush: 'sync' }) // the error was about the previous state
  return { state, shopData, error, awaitedOrder, orderInDoubt, ...useAppStorePrices() }
}

function shopFor(roleId: string): ReturnType<typeof createShop> {
  const owner = `${storedUserId()}:${roleId}`
  if (shared?.owner !== owner) shared = { owner, shop: effectScope(true).run(createShop)! }
  return shared.shop
}

export type Shop = ReturnType<typeof useShopOverview>

/** The shop for one resident. A page must be remounted for another resident. */
export function useShopOverview(roleId: string, onChanged: () => void) {
  const { state, shopData, error, awaitedOrder, orderInDoubt, askPrices, withPrices } = shopFor(roleId)
  const [ui, { shopVisible }] = [useUiStore(), useShopAccess()]
  state.pages = [...state.pages, onChanged]
  const clock = setInterval(lookForPayment, LOOK_EVERY_MS)
  onScopeDispose(() => {
    clearInterval(clock)
    state.pages = state.pages.filter((page) => page !== onChanged)
    if (!state.pages.length) shopData.reset() // it would become outdated: only open pages notice changes
  })

  const overview = computed(() => shopData.data.value && withPrices(shopData.data.value))

  /** Whether a page with this overview is visible. `ShopPanel` stays mounted, but hidden, when it is left. */
  const isInSight = (): boolean => ui.currentScreen.screenId.startsWith('player.shop')

  function announce(): void {
    invalidateMonthCardState(roleId)
    state.pages.at(-1)?.() // one callback is enough, because all of them reload the same chat
  }

  const read = () =>
    shopData.load(async () => {
      const answer = await getShopOverview(roleId)
      const pricing = askPrices(answer)
      if (!shopData.data.value) await pricing // waits for the App Store only if there is no data to show
      return answer
    })

  /** Always starts a new load, because the answer of a running one may lack the latest change. Never rejects. */
  function reload(): Promise<void> {
    error.value = ''
    void read()
    return shopData.settled()
  }

  /**
   * Polls while a payment is awaited. Only the newest page does this, because all pages share the data. After a failure,
   * `failed-loads.ts` repeats the load, unless it was refused. Polling would announce the same error again and again.
   */
  function lookForPayment(): void {
    if (shopData.error.value && !isFinalRefusal(shopData.error.value)) return
    const isAwaited = shopData.data.value?.pending_order || orderInDoubt.value
    if (isAwaited && isInSight() && !shopData.loading.value && state.pages.at(-1) === onChanged) void read()
  }

  return {
    roleId,
    isInSight,
    overview,
    /** Whether the data may lack a purchase or another change. If so, nothing can be bought or used. */
    isOutdated: computed(() => state.isOutdated),
    error,
    hasFailedToLoad: computed(() => Boolean(shopData.error.value)),
    awaitedOrder, // the id of the order that awaits payment, or ''
    checkoutResult: computed({ get: () => state.checkoutResult, set: (result) => (state.checkoutResult = result) }),
    orderInDoubt,
    canBuy: computed(() => shopVisible.value !== false && overview.value?.purchasable !== false),

    reload,
    load: (): Promise<void> => (shopData.loading.value ? shopData.settled() : reload()),

    /** Call this after a change on the backend: reloads the chat's data, and the overview that all shop pages share. */
    changed(): Promise<void> {
      announce()
      state.isOutdated = true
      return reload()
    },

    /**
     * Shows how an order has ended, if the player already sees a notice about this order. A successful payment is shown
     * in any case.
     */
    noteOrderResult(order: ShopOrder, answersCancel = false): void {
      if (order.pending) return
      const result = { orderId: order.order_id, notice: noticeOf(order, answersCancel) }
      if (result.notice === 'paid' || state.checkoutResult?.orderId === result.orderId) state.checkoutResult = result
    },
  }
}
