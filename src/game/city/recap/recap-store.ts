import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { getRecap, type RecapData } from '@/app/api/recap'
import { apiErrorText, isRefused } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { useRoleStores } from '@/game/navigation/role-stores'

/** What happened to one resident while its player was away. How long that must be, the backend decides. */
export const useRecapStore = defineStore('recap', () => {
  const resource = createAsyncResource<RecapData | null>(null)
  const roleId = shallowRef<string | null>(null)

  async function load(): Promise<void> {
    const role = roleId.value
    if (!role) return
    await resource.load(async () => {
      const { timeline, ...recap } = await getRecap(role)
      return { ...recap, timeline: [...timeline] } // without it, the load has failed
    })
  }

  function reset(): void {
    roleId.value = null
    resource.reset()
  }

  async function bootForRole(role: string): Promise<void> {
    reset()
    roleId.value = role
    await load()
  }

  useRoleStores().register({ bootForRole, reset })

  return {
    roleId,
    data: resource.data,
    loaded: resource.loaded,
    pending: resource.pending,
    /** Without a line what is held stays: the load repeats itself, and whoever reads keeps the place. */
    error: computed(() => {
      const failure = resource.error.value
      const isTold = failure && (!resource.loaded.value || isRefused(failure))
      return isTold ? apiErrorText(failure, translate('recap.load_error')) : null
    }),
    bootForRole,
    load,
    reset,
    forget: () => resource.reset(), // until the next load
  }
})

/** For the surface that shows it: each showing reads it anew, and so does a page that has slept or been offline. */
export function useFreshRecap() {
  const [recap, game] = [useRecapStore(), useGameStore()]
  // The first load is the game's own, and one that failed waits for its Retry.
  if (recap.loaded || !(recap.pending || recap.error)) void recap.load()
  watch(
    () => game.realtimeDebugState.status === 'connected',
    (isBack) => isBack && recap.load(),
  )
  return recap
}
