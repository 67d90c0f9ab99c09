/** The question before an item is used, and the use. */
import { computed, ref, watch } from 'vue'
import { actionErrorText } from '@/app/api/error-text'
import { formatDateTime } from '@/app/format/format'
import { translate } from '@/app/messages/catalogue'
import type { Shop } from '../shop-overview'
import { monthCardExpiryAfterUse, monthCardItemId } from '../shop-rows'
import { itemName } from '../shop-words'
import { useShopItemOnce } from './kept-uses'

export function useItemUse(shop: Shop, itemId: string, roleName: () => string) {
  const confirming = ref(false)
  const sending = ref(false)
  const busy = computed(() => sending.value || shop.isOutdated.value)
  let hasFailed = false
  const item = computed(() => shop.overview.value?.items.find(({ item_id }) => item_id === itemId))

  function question(): string {
    const terms = itemId === monthCardItemId && shop.overview.value?.month_card
    if (!terms) return translate('shop.use_item_confirm', { name: itemName(itemId) })
    const time = formatDateTime(monthCardExpiryAfterUse(terms, Date.now()))
    return translate('shop.use_confirm', { name: roleName(), time })
  }

  async function use(): Promise<void> {
    const overview = shop.overview.value
    if (busy.value || !overview || !item.value) return
    sending.value = true
    shop.error.value = ''
    try {
      const isForRole = itemId === monthCardItemId || item.value.target === 'role'
      await useShopItemOnce(itemId, isForRole ? shop.roleId : null, overview)
      hasFailed = confirming.value = false
      await shop.changed()
    } catch (error) {
      hasFailed = true
      shop.error.value = actionErrorText(error, translate('shop.use'))
    } finally {
      sending.value = false
    }
  }

  /** Who gives up after a failure should see whether the item went after all. */
  function cancel(): void {
    if (hasFailed) void shop.reload()
    hasFailed = confirming.value = false
  }

  // The question was about the figures before: a yes to it must not use a further item.
  const figures = () => `${item.value?.owned}:${shop.overview.value?.month_card.expires_at}`
  watch(figures, () => (confirming.value = false), { flush: 'sync' })

  return { confirming, busy, question, use, cancel }
}
