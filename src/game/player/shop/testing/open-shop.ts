/** For tests: the shop's pages as the chat hosts them. */
import { vi } from 'vitest'
import { h } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'
import { openMoneyPages } from '../../testing/money-pages'
import EnergyEntriesPage from '../EnergyEntriesPage.vue'
import ShopItemPage from '../item/ShopItemPage.vue'
import ShopOrdersPage from '../orders/ShopOrdersPage.vue'
import ShopPanel from '../ShopPanel.vue'

let residents = 0

/** Each time for another resident, since the shop's state outlives its pages. */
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
  return { ...(await openMoneyPages(render, query)), roleId, onChanged }
}
