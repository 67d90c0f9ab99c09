import { readonly } from 'vue'
import { cachedMe, fetchMe } from '@/app/session/account-profile'
import { storedUserId } from '@/app/session/session'
import { createAsyncResource } from '@/game/core/stores/async-resource'

// The value is null until it is known, and the chat offers no shop until then.
const { data: shopVisible, loading, load, settled, reset } = createAsyncResource<boolean | null>(null)
let owner: string | null = null

/** Never rejects. If the load fails, the chat offers no shop until a repeated load succeeds. */
async function loadShopAccess(): Promise<void> {
  const userId = storedUserId()
  if (userId !== owner) reset()
  owner = userId
  if (shopVisible.value === null && !loading.value)
    void load(async () => Boolean((cachedMe() ?? (await fetchMe())).shop_enabled))
  await settled()
}

export const useShopAccess = () => ({ shopVisible: readonly(shopVisible), loadShopAccess })
