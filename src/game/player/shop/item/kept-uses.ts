/** Using an item once, however often the player has to try. */
import { sendKeptRequest } from '@/app/api/kept-request'
import { consumeShopItem, type ShopOverview } from '@/app/api/shop'
import { storedUserId } from '@/app/session/session'
import { monthCardItemId, ownedItemCount } from '../shop-rows'

interface KeptUse {
  requestId: string
  itemId: string
  before: ShopOverview // as the player saw it at the first try
}

const unanswered = new Map<string, KeptUse>()

const keyOf = (itemId: string, roleId: string | null) => `${storedUserId()}:${itemId}:${roleId ?? ''}`

export const useShopItemOnce = (itemId: string, roleId: string | null, before: ShopOverview): Promise<unknown> =>
  sendKeptRequest(
    unanswered,
    keyOf(itemId, roleId),
    (requestId) => ({ requestId, itemId, before }),
    ({ requestId }) => consumeShopItem(itemId, roleId, requestId),
  )

function showsIn(now: ShopOverview, { itemId, before }: KeptUse): boolean {
  if (ownedItemCount(now, itemId) < ownedItemCount(before, itemId)) return true
  return itemId === monthCardItemId && now.month_card.expires_at !== before.month_card.expires_at // one was bought since
}

/** Only their answers were lost. Kept any longer, each would swallow the next use that the player means. */
export function forgetArrivedUses(overview: ShopOverview, roleId: string): boolean {
  const arrived = [...unanswered].filter(
    ([key, use]) => [keyOf(use.itemId, roleId), keyOf(use.itemId, null)].includes(key) && showsIn(overview, use),
  )
  for (const [key] of arrived) unanswered.delete(key)
  return arrived.length > 0
}
