/** The question before an item is used, and the use. */
import { computed, ref, watch } from 'vue'
import { consumeShopItem } from '@/app/api/shop'
import { formatDateTime } from '@/app/format/times'
import { translate } from '@/app/messages/catalogue'
import { useTelling } from '@/game/shared/messages/telling'
import { usePlayerToast } from '../../toast'
import { monthCardExpiryAfterUse } from '../month-card-expiry'
import type { Shop } from '../shop-overview'
import { monthCardItemId } from '../shop-rows'
import { itemName } from '../shop-words'

export function useItemUse(shop: Shop, itemId: string, roleName: () => string) {
  const confirming = ref(false)
  const sending = ref(false)
  const busy = computed(() => sending.value || shop.isOutdated.value)
  let hasFailed = false
  const toast = usePlayerToast()
  const tell = useTelling((text, isGood) => {
    if (isGood || !shop.isInSight()) toast(text, isGood)
    else shop.error.value = text
  }, shop.isInSight)
  const item = computed(() => shop.overview.value?.items.find(({ item_id }) => item_id === itemId))

  function question(): string {
    const terms = itemId === monthCardItemId && shop.overview.value?.month_card
    if (!terms) return translate('shop.use_item_confirm', { name: itemName(itemId) })
    const time = formatDateTime(monthCardExpiryAfterUse(terms, Date.now()))
    return translate('shop.use_confirm', { name: roleName(), time })
  }

  async function use(): Promise<void> {
    if (busy.value || !item.value) return
    sending.value = true
    shop.error.value = ''
    const isForRole = itemId === monthCardItemId || item.value.target === 'role'
    await tell(consumeShopItem(itemId, isForRole ? shop.roleId : null), {
      action: 'shop.use',
      called: 'chrome.api.use_item',
      done() {
        hasFailed = confirming.value = false
        void shop.changed()
      },
      failed: () => void (hasFailed = true),
    })
    sending.value = false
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
