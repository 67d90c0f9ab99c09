/** The one overview that all pages of the shop show. It belongs to a user and a resident; for any other there is none. */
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
  isOutdated: boolean // something has changed since they were read
  checkoutResult: CheckoutNotice | null
  pages: (() => void)[] // the open ones, each as the way to tell the chat of a change
}

/** What went wrong last: with what the player has done, else with the load. It goes once a load that failed is there. */
export function createTrouble({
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

// A page that is gone keeps its state, so whatever it still waits for lands where nobody looks.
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
  // Old figures under an error would read as "it did not work", and the player would do it again.
  watch(figures.error, (failure) => failure && state.isOutdated && (figures.data.value = null), { flush: 'sync' })
  const error = createTrouble(figures)
  const awaitedOrder = computed<string>((known = '') => {
    const shop = figures.data.value
    return shop ? (shop.pending_order?.order_id ?? '') : known // no figures are no news of it
  })
  watch(awaitedOrder, () => (error.value = ''), { flush: 'sync' }) // it was about what there was before
  return { state, figures, error, awaitedOrder, orderInDoubt, ...useAppStorePrices() }
}

function shopFor(roleId: string): ReturnType<typeof createShop> {
  const owner = `${storedUserId()}:${roleId}`
  if (shared?.owner !== owner) shared = { owner, shop: effectScope(true).run(createShop)! }
  return shared.shop
}

export type Shop = ReturnType<typeof useShopOverview>

/** For one resident: a page that turns to another is built anew. */
export function useShopOverview(roleId: string, onChanged: () => void) {
  const { state, figures, error, awaitedOrder, orderInDoubt, askPrices, withPrices } = shopFor(roleId)
  const [ui, { shopVisible }] = [useUiStore(), useShopAccess()]
  state.pages = [...state.pages, onChanged]
  const clock = setInterval(lookForPayment, LOOK_EVERY_MS)
  onScopeDispose(() => {
    clearInterval(clock)
    state.pages = state.pages.filter((page) => page !== onChanged)
    if (!state.pages.length) figures.reset() // nobody hears of changes now, such as a boost
  })

  const overview = computed(() => figures.data.value && withPrices(figures.data.value))

  /** Its pages stay behind the conversation once the player has left them. */
  const isInSight = (): boolean => ui.currentScreen.screenId.startsWith('player.shop')

  function announce(): void {
    invalidateMonthCardState(roleId)
    state.pages.at(-1)?.() // they all tell the same chat
  }

  const read = () =>
    figures.load(async () => {
      const answer = await getShopOverview(roleId)
      const pricing = askPrices(answer)
      if (!figures.data.value) await pricing // later on, using a card waits for no App Store
      return answer
    })

  /** Always asks anew: a load under way may have been answered before the change. Never rejects. */
  function reload(): Promise<void> {
    error.value = ''
    void read()
    return figures.settled()
  }

  /** One page asks for all. What went wrong last stays on the screen. */
  function lookForPayment(): void {
    const isAwaited = figures.data.value?.pending_order || orderInDoubt.value
    if (isAwaited && isInSight() && !figures.loading.value && state.pages.at(-1) === onChanged) void read()
  }

  return {
    roleId,
    isInSight,
    overview,
    /** Nothing is bought or used on such figures: they do not show the last purchase or use yet. */
    isOutdated: computed(() => state.isOutdated),
    error,
    awaitedOrder, // its id, or nothing
    checkoutResult: computed({ get: () => state.checkoutResult, set: (result) => (state.checkoutResult = result) }),
    orderInDoubt,
    canBuy: computed(() => shopVisible.value !== false && overview.value?.purchasable !== false),

    reload,
    load: (): Promise<void> => (figures.loading.value ? figures.settled() : reload()),

    /** The backend's figures have moved: everybody who shows them reads anew. */
    changed(): Promise<void> {
      announce()
      state.isOutdated = true
      return reload()
    },

    /** News of an order replaces the notice about it; money that has arrived is told in any case. */
    noteOrderResult(order: ShopOrder, answersCancel = false): void {
      if (order.pending) return
      const result = { orderId: order.order_id, notice: noticeOf(order, answersCancel) }
      if (result.notice === 'paid' || state.checkoutResult?.orderId === result.orderId) state.checkoutResult = result
    },
  }
}
