/** For tests: opens the shop. As in `PagesOverChat`, its first page stays mounted when another page is opened. */
import { vi } from 'vitest'
import { h } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'
import { openMoneyPages } from '../../testing/money-pages'
import EnergyEntriesPage from '../EnergyEntriesPage.vue'
import ShopItemPage from '../item/ShopItemPage.vue'
import ShopOrdersPage from '../orders/ShopOrdersPage.vue'
import ShopPanel from '../ShopPanel.vue'
import { order } from './sample-shop'

let residents = 0

const [OVERVIEW, USE] = ['/shop/overview', '/shop/items/use']
const [CHECKOUT, CANCEL] = ['/shop/checkout', '/shop/cancel-checkout']

/** Whether the request may have taken effect despite this outcome. */
const isUnclear = (outcome: unknown): boolean =>
  outcome === 'lost' || (typeof outcome === 'number' && (outcome >= 500 || outcome === 404 || outcome === 409))

/** Opens the shop, each time for another resident, because the shop's state outlives its pages. */
export async function openShop(query = 'player_page=shop') {
  const roleId = `resident${++residents}`
  const onChanged = vi.fn<() => void>()
  const props = { roleId, roleName: 'Mei', onChanged }
  let hasPanel = false

  function render() {
    const { playerPage: page } = useUiStore()
    hasPanel ||= page === 'shop'
    return [
      hasPanel && h(ShopPanel, props),
      page === 'shop-item' && h(ShopItemPage, props),
      page === 'shop-orders' && h(ShopOrdersPage, { roleId, onChanged }),
      page === 'energy-entries' && h(EnergyEntriesPage),
    ]
  }
  const pages = await openMoneyPages(render, query)
  let shown: object = {}

  /** Answers a request and, after an unclear outcome, the client's check whether it took effect. */
  const answer: typeof pages.answer = async (path, outcome, body) => {
    if (path === OVERVIEW && typeof outcome === 'object') shown = outcome
    await pages.answer(path, outcome, body)
    if (path === CHECKOUT && isUnclear(outcome)) await pages.answer('/shop/orders', [])
    if (path === USE && (outcome === 'lost' || outcome === 503)) await pages.answer(OVERVIEW, shown)
    if (path === CANCEL && isUnclear(outcome)) await pages.answer('/shop/orders', [order()])
  }
  return {
    ...pages,
    answer,
    roleId,
    onChanged,

    /** Presses "Use" and confirms. The client then loads the overview. */
    async use(loaded: object = shown): Promise<void> {
      for (const _ of ['ask', 'confirm']) await pages.press('Use')
      await answer(OVERVIEW, loaded)
    },
  }
}
