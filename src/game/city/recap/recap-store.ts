import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { getRecap, type RecapData } from '@/app/api/recap'
import { apiErrorText, isFinalRefusal } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { useRoleStores } from '@/game/navigation/role-stores'

/** What has happened to the watched resident lately. The backend decides which days the recap covers. */
export const useRecapStore = defineStore('recap', () => {
  const resource = createAsyncResource<RecapData | null>(null)
  const roleId = shallowRef<string | null>(null)

  async function load(): Promise<void> {
    const role = roleId.value
    if (!role) return
    await resource.load(async () => {
      const { timeline, ...recap } = await getRecap(role)
      return { ...recap, timeline: [...timeline] } // throws if the timeline is missing, so the load fails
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
    /** A failed reload sets no error, because the older recap stays readable. A final refusal always sets an error. */
    error: computed(() => {
      const failure = resource.error.value
      const isTold = failure && (!resource.loaded.value || isFinalRefusal(failure))
      return isTold ? apiErrorText(failure, translate('recap.load_error')) : null
    }),
    bootForRole,
    load,
    reset,
    forget: () => resource.reset(), // keeps `roleId`, so that `load` still works
  }
})

/** For the recap's surface: loads the recap whenever the surface opens and whenever the live connection returns. */
export function useFreshRecap() {
  const [recap, game] = [useRecapStore(), useGameStore()]
  // `bootForRole` also loads the recap. While that load runs or has failed, this must not start another.
  if (recap.loaded || !(recap.pending || recap.error)) void recap.load()
  watch(
    () => game.realtimeDebugState.status === 'connected',
    (isBack) => isBack && recap.load(),
  )
  return recap
}
