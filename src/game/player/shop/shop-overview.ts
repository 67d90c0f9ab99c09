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
import { actionErrorText } from '@/app/http/error-text'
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
  isOutdated: boolean // something has changed since the figures were loaded
  checkoutResult: CheckoutNotice | null
  pages: (() => void)[] // for each open page, the callback that tells the chat of a change
}

/** Returns the error of the last action, or else of the load. A successful load after a failed one clears it. */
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

const LOOK_EVERY_MS = 10_000 // while an order awaits its payment

// A new owner gets a new `shop`, so that late answers for the previous owner don't land in it.
let shared: { owner: string; shop: ReturnType<typeof createShop> } | null = null

function createShop() {
  const figures = createAsyncResource<ShopOverview | null>(null)
  const inDoubt = readKept(IN_DOUBT)
  const checkoutResult = inDoubt && ({ orderId: inDoubt, notice: 'pending' } as const)
  const state = shallowReactive<ShopState>({ isOutdated: false, checkoutResult, pages: [] })
  /** The id of an order whose payment may be on its way: nothing should urge the player to pay it again. */
  const orderInDoubt = computed(() => {
    const result = state.checkoutResult
    return result && isUndecided(result) ? result.orderId : null
  })
  watch(orderInDoubt, (orderId) => keep(IN_DOUBT, orderId), { flush: 'sync' })
  watch(figures.data, () => (state.isOutdated = false), { flush: 'sync' })
  // Drops outdated figures if the reload fails. Else the player might think that the action failed, and repeat it.
  watch(figures.error, (failure) => failure && state.isOutdated && (figures.data.value = null), { flush: 'sync' })
  const error = createErrorText(figures)
  const awaitedOrder = computed<string>((known = '') => {
    const shop = figures.data.value
    return shop ? (shop.pending_order?.order_id ?? '') : known // without data, the last known order stays
  })
  watch(awaitedOrder, () => (error.value = ''), { flush: 'sync' }) // the error was about the previous state
  return { state, figures, error, awaitedOrder, orderInDoubt, ...useAppStorePrices() }
}

function shopFor(roleId: string): ReturnType<typeof createShop> {
  const owner = `${storedUserId()}:${roleId}`
  if (shared?.owner !== owner) shared = { owner, shop: effectScope(true).run(createShop)! }
  return shared.shop
}

export type Shop = ReturnType<typeof useShopOverview>

/** The shop for one resident. A page must be remounted for another resident. */
export function useShopOverview(roleId: string, onChanged: () => void) {
  const { state, figures, error, awaitedOrder, orderInDoubt, askPrices, withPrices } = shopFor(roleId)
  const [ui, { shopVisible }] = [useUiStore(), useShopAccess()]
  state.pages = [...state.pages, onChanged]
  const clock = setInterval(lookForPayment, LOOK_EVERY_MS)
  onScopeDispose(() => {
    clearInterval(clock)
    state.pages = state.pages.filter((page) => page !== onChanged)
    if (!state.pages.length) figures.reset() // they would become outdated: only open pages notice changes
  })

  const overview = computed(() => figures.data.value && withPrices(figures.data.value))

  /** Whether the player sees a shop page. Pages that were left may stay mounted behind the conversation. */
  const isInSight = (): boolean => ui.currentScreen.screenId.startsWith('player.shop')

  function announce(): void {
    invalidateMonthCardState(roleId)
    state.pages.at(-1)?.() // one is enough: all pages tell the same chat
  }

  const read = () =>
    figures.load(async () => {
      const answer = await getShopOverview(roleId)
      const pricing = askPrices(answer)
      if (!figures.data.value) await pricing // only at first: using a card must not wait for the App Store
      return answer
    })

  /** Always starts a new load: the answer of a running one may be older than the change. Never rejects. */
  function reload(): Promise<void> {
    error.value = ''
    void read()
    return figures.settled()
  }

  /** Polls while a payment is awaited. Only the newest page does it, for all. The last error stays visible. */
  function lookForPayment(): void {
    const isAwaited = figures.data.value?.pending_order || orderInDoubt.value
    if (isAwaited && isInSight() && !figures.loading.value && state.pages.at(-1) === onChanged) void read()
  }

  return {
    roleId,
    isInSight,
    overview,
    /** True while the figures lack the last purchase or use. Until they are reloaded, nothing can be bought or used. */
    isOutdated: computed(() => state.isOutdated),
    error,
    awaitedOrder, // the id of the order that awaits payment, or ''
    checkoutResult: computed({ get: () => state.checkoutResult, set: (result) => (state.checkoutResult = result) }),
    orderInDoubt,
    canBuy: computed(() => shopVisible.value !== false && overview.value?.purchasable !== false),

    reload,
    load: (): Promise<void> => (figures.loading.value ? figures.settled() : reload()),

    /** Call this after a change on the backend: reloads the overview that all shop pages share, and tells the chat. */
    changed(): Promise<void> {
      announce()
      state.isOutdated = true
      return reload()
    },

    /** Replaces the notice about this order by its result. A successful payment is shown even without such a notice. */
    noteOrderResult(order: ShopOrder, answersCancel = false): void {
      if (order.pending) return
      const result = { orderId: order.order_id, notice: noticeOf(order, answersCancel) }
      if (result.notice === 'paid' || state.checkoutResult?.orderId === result.orderId) state.checkoutResult = result
    },
  }
}
