/** The one overview that all pages of the shop show. It belongs to a user and a resident; for any other there is none. */
import { computed, onScopeDispose, shallowReactive } from 'vue'
import { getShopOverview, type ShopOrder, type ShopOverview } from '@/app/api/shop'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { storedUserId } from '@/app/session/session'
import { createFailureNote } from '@/game/core/stores/failed-loads'
import { useUiStore } from '@/game/navigation/ui-store'
import { invalidateMonthCardState } from '@/game/shared/month-card/month-card'
import { type CheckoutNotice, isUndecided, noticeOf } from './orders/order-notices'
import { withAppStorePrices } from './prices'
import { useShopAccess } from './shop-access'

interface ShopState {
  overview: ShopOverview | null
  isOutdated: boolean // something has changed since it was read, and a new one is on its way
  running: Promise<void> | null // the latest load; no other lands
  error: string
  checkoutResult: CheckoutNotice | null
  pages: (() => void)[] // the open ones, each as the way to tell the chat of a change
}

// A page that is gone keeps its state, so whatever it still waits for lands where nobody looks.
let shared: { owner: string; state: ShopState } | null = null
const noteFailure = createFailureNote()

function stateFor(roleId: string): ShopState {
  const owner = `${storedUserId()}:${roleId}`
  if (shared?.owner !== owner) {
    const state = shallowReactive<ShopState>({
      overview: null,
      isOutdated: false,
      running: null,
      error: '',
      checkoutResult: null,
      pages: [],
    })
    shared = { owner, state }
  }
  return shared.state
}

export type Shop = ReturnType<typeof useShopOverview>

/** For one resident: a page that turns to another is built anew. */
export function useShopOverview(roleId: string, onChanged: () => void) {
  const state = stateFor(roleId)
  const [ui, { shopVisible }] = [useUiStore(), useShopAccess()]
  state.pages = [...state.pages, onChanged]
  onScopeDispose(() => {
    state.pages = state.pages.filter((page) => page !== onChanged)
    if (state.pages.length) return
    state.overview = null // nobody hears of changes now, such as a boost
    noteFailure(null)
  })

  function announce(): void {
    invalidateMonthCardState(roleId)
    state.pages.at(-1)?.() // they all tell the same chat
  }

  const repeatLater = () => state.pages.length > 0 && noteFailure(reload)

  /** Always asks anew: a load under way may have been answered before the change. Never rejects. */
  function reload(): Promise<void> {
    state.error = ''
    noteFailure(null)
    const running: Promise<void> = getShopOverview(roleId)
      .then((overview) => withAppStorePrices(overview, repeatLater))
      .then((overview) => {
        if (state.running !== running) return
        state.overview = overview
      })
      .catch((error: unknown) => {
        if (state.running !== running) return
        state.error = actionErrorText(error, translate('shop.error'))
        repeatLater()
        // Old figures under an error would read as "it did not work", and the player would do it again.
        if (state.isOutdated) state.overview = null
      })
      .then(() => {
        if (state.running !== running) return state.running ?? undefined // who was overtaken waits for the newer one
        state.running = null
        state.isOutdated = false
      })
    return (state.running = running)
  }

  return {
    roleId,
    /** Its pages stay behind the conversation once the player has left them. */
    isInSight: (): boolean => ui.currentScreen.screenId.startsWith('player.shop'),
    overview: computed(() => state.overview),
    /** Nothing is bought or used on such figures: they do not show the last purchase or use yet. */
    isOutdated: computed(() => state.isOutdated),
    error: computed({ get: () => state.error, set: (text) => (state.error = text) }),
    checkoutResult: computed({ get: () => state.checkoutResult, set: (result) => (state.checkoutResult = result) }),
    /** The id of an order whose payment may be on its way: nothing should urge the player to pay it again. */
    orderInDoubt: computed(() => {
      const result = state.checkoutResult
      return result && isUndecided(result) ? result.orderId : null
    }),
    canBuy: computed(() => shopVisible.value !== false && state.overview?.purchasable !== false),

    reload,
    load: (): Promise<void> => state.running ?? reload(),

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
