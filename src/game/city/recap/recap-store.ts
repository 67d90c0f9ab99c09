import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { getRecap, type RecapData } from '@/app/api/city'
import { apiErrorText } from '@/app/api/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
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
    error: computed(() =>
      resource.error.value ? apiErrorText(resource.error.value, translate('recap.load_error')) : null,
    ),
    bootForRole,
    load,
    reset,
    forget: () => resource.reset(), // until the next load
  }
})
