import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { listWorlds, type WorldSummary } from '@/app/api/worlds'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { isSameSession, markSession } from '@/app/session/session'

/** The cities that the signed-in player may enter, as last listed. Another player starts with an empty list. */
export const useWorldStore = defineStore('world', () => {
  const worlds = shallowRef<WorldSummary[]>([])
  const loading = ref(false)
  const isListed = ref(false) // until then an empty list says nothing
  const failure = shallowRef<unknown>(null)
  const error = computed(() =>
    failure.value === null ? '' : actionErrorText(failure.value, translate('chrome.api.load_worlds')),
  )
  let owner = markSession()
  let newest = 0

  async function loadWorlds(): Promise<void> {
    if (!isSameSession(owner)) reset()
    const mark = markSession()
    owner = mark
    const load = ++newest
    const counts = () => load === newest && isSameSession(mark)
    loading.value = true
    failure.value = null
    try {
      const { worlds: listed } = await listWorlds()
      if (!counts()) return
      worlds.value = listed
      isListed.value = true
    } catch (reason) {
      if (counts()) failure.value = reason
    } finally {
      if (load === newest) loading.value = false
    }
  }

  /** Also voids the loads that are still running. */
  function reset(): void {
    newest++
    worlds.value = []
    isListed.value = false
    loading.value = false
    failure.value = null
  }

  return { worlds, loading, isListed, error, loadWorlds, reset }
})
