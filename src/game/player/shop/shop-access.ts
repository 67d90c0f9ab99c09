/** Whether the signed-in account is offered the shop at all. */
import { readonly, ref } from 'vue'
import { cachedMe, fetchMe } from '@/app/session/account-profile'
import { storedUserId } from '@/app/session/session'
import { createFailureNote } from '@/game/core/stores/failed-loads'

const shopVisible = ref<boolean | null>(null) // null: not known
let owner: string | null = null
const noteFailure = createFailureNote()
let running: { userId: string | null; promise: Promise<void> } | null = null

async function readProfile(userId: string | null): Promise<void> {
  try {
    const profile = cachedMe() ?? (await fetchMe())
    if (storedUserId() !== userId) return
    owner = userId
    shopVisible.value = Boolean(profile.shop_enabled)
  } catch {
    noteFailure(loadShopAccess) // until then the shop stays hidden
  }
}

/** Never rejects. */
async function loadShopAccess(): Promise<void> {
  const userId = storedUserId()
  if (shopVisible.value !== null && owner === userId) return
  shopVisible.value = null
  if (running?.userId === userId) return running.promise
  const load = (running = { userId, promise: readProfile(userId) })
  await load.promise
  if (running === load) running = null
}

export const useShopAccess = () => ({ shopVisible: readonly(shopVisible), loadShopAccess })
