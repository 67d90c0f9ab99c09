/** Uses an item after a confirmation. */
import { computed, ref, watch } from 'vue'
import { consumeShopItem, type ShopOwnedItem } from '@/app/api/shop'
import { formatDateTime } from '@/app/format/times'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { isSameSession, markSession } from '@/app/session/session'
import { useReplacingToast } from '@/game/navigation/toasts/replacing-toast'
import { monthCardExpiryAfterUse } from '../month-card-expiry'
import type { Shop } from '../shop-overview'
import { monthCardItemId } from '../shop-rows'
import { itemName } from '../shop-words'

export function useItemUse(shop: Shop, itemId: string, roleName: () => string) {
  const toast = useReplacingToast('neutral')
  const [confirming, sending] = [ref(false), ref(false)]
  const busy = computed(() => sending.value || shop.isOutdated.value)
  const item = computed(() => shop.overview.value?.items.find(({ item_id }) => item_id === itemId))
  const itemState = computed<string>((known = '') => {
    const terms = shop.overview.value?.month_card
    return terms ? `${item.value?.owned}:${terms.expires_at}` : known // without data, the last known state stays
  })

  function question(): string {
    const terms = itemId === monthCardItemId && shop.overview.value?.month_card
    if (!terms) return translate('shop.use_item_confirm', { name: itemName(itemId) })
    const time = formatDateTime(monthCardExpiryAfterUse(terms, Date.now()))
    return translate('shop.use_confirm', { name: roleName(), time })
  }

  async function use(): Promise<void> {
    // Read before the reload: the player may leave the shop meanwhile, which drops its data, or sign out.
    const [chosen, confirmed, player] = [item.value, itemState.value, markSession()]
    if (busy.value || !chosen) return
    sending.value = true
    await shop.reload()
    // Another device, or an unanswered request, may have used the item.
    if (itemState.value !== confirmed) toast(translate('shop.use_moved'))
    else if (!shop.error.value && isSameSession(player)) await send(chosen)
    sending.value = false
  }

  function send({ owned, target }: ShopOwnedItem): Promise<boolean> {
    const isForRole = itemId === monthCardItemId || target === 'role'
    return follow(consumeShopItem({ itemId, owned, roleId: shop.roleId, isForRole }), {
      done() {
        confirming.value = false
        void shop.changed()
      },
      async failed(error) {
        await shop.reload()
        const text = actionErrorText(error, translate('shop.use'))
        if (shop.isInSight()) shop.error.value = text
        else toast(translate('common.news', { action: translate('shop.use'), text }))
      },
    })
  }

  function cancel(): void {
    confirming.value = false
    void shop.reload()
  }

  watch(itemState, () => (confirming.value = false))

  return { confirming, busy, sending, question, ask: () => void (confirming.value = true), use, cancel }
}
