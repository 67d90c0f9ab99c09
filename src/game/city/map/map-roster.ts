import { computed, watch } from 'vue'
import { getMapPresences, type MapPresence } from '@/app/api/city'
import { actionErrorText } from '@/app/api/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { groupBy } from './map-entries'

export type Roster = ReadonlyMap<string, MapPresence> // by role id

const mapPresenceMaxAge = 30_000

/** Who is where in the whole city. It has no timer: an old one is fetched again when the player moves on. */
export function useMapRoster() {
  const game = useGameStore()
  const { data, error, loading, load, reset } = createAsyncResource<{ roster: Roster; at: number } | null>(null)

  async function fetchRoster(): Promise<void> {
    const roleId = game.currentRoleId
    if (!roleId) return
    await load(async () => {
      const { presences } = await getMapPresences(roleId)
      return { roster: new Map(Object.entries(presences)), at: Date.now() }
    })
  }

  function freshen(): void {
    const isFresh = data.value && Date.now() - data.value.at <= mapPresenceMaxAge
    if (!loading.value && !isFresh) void fetchRoster()
  }

  watch(
    () => game.currentRoleId,
    () => {
      reset()
      freshen()
    },
    { immediate: true },
  )

  const namesByPlace = computed(() => {
    if (!data.value) return null
    const byPlace = groupBy(data.value.roster.values(), ({ place_id }) => place_id)
    return new Map([...byPlace].map(([place, people]) => [place, people.map(({ name }) => name)]))
  })

  return {
    roster: computed(() => data.value?.roster ?? null),
    namesByPlace,
    loading,
    error: computed(() => (error.value ? actionErrorText(error.value, translate('chrome.map.roster_context')) : '')),
    fetchRoster,
    freshen,
  }
}
