import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { listWorlds, type WorldSummary } from '@/app/api/worlds'
import { isSameSession, markSession } from '@/app/session/session'
import { useScreenLoad } from '../shared/screen-load'

/** The list of cities for the signed-in player. It is emptied before it is loaded for another player. */
export const useWorldStore = defineStore('world', () => {
  const worlds = shallowRef<WorldSummary[]>([])
  const { error, loading, read, reset: dropLoad } = useScreenLoad('chrome.api.load_worlds')
  let owner = markSession()

  async function loadWorlds(): Promise<void> {
    if (!isSameSession(owner)) reset()
    owner = markSession()
    await read(listWorlds, ({ worlds: listed }) => (worlds.value = listed))
  }

  /** Empties the list, and ignores the results of loads that are still running. */
  function reset(): void {
    dropLoad()
    worlds.value = []
  }

  return { worlds, loading, error, loadWorlds, reset }
})
