import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { listWorlds, type WorldSummary } from '@/app/api/worlds'
import { isSameSession, markSession } from '@/app/session/session'
import { useScreenLoad } from '../shared/screen-load'

/** The list of cities for the signed-in player. It is emptied before it is loaded for another player. */
export const useWorldStore = defineStore('world', () => {
  const worlds = shallowRef<WorldSummary[]>([])
  const isListed = ref(false) // false: not loaded yet, so the list is empty even if there are cities
  const { error, loading, read, reset: dropLoad } = useScreenLoad('chrome.api.load_worlds')
  let owner = markSession()

  async function loadWorlds(): Promise<void> {
    if (!isSameSession(owner)) reset()
    const mark = markSession()
    owner = mark
    // A failed load is repeated later. By then, this session may have ended.
    const ask = async () => (isSameSession(mark) ? listWorlds() : { worlds: [] })
    await read(ask, ({ worlds: listed }) => {
      worlds.value = isSameSession(mark) ? listed : []
      isListed.value = true
    })
  }

  /** Empties the list, and ignores the results of loads that are still running. */
  function reset(): void {
    dropLoad()
    worlds.value = []
    isListed.value = false
  }

  return { worlds, loading, isListed, error, loadWorlds, reset }
})
