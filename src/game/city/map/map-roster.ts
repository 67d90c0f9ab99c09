import { computed, onScopeDispose, watch } from 'vue'
import { getMapPresences, type MapPresence } from '@/app/api/map-presences'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { groupBy } from './district/map-entries'

export type Roster = ReadonlyMap<string, MapPresence> // by role id

const mapPresenceMaxAge = 30_000
const GATHERING = 2000 // ms to wait, so that several people who come or go together cause only one request

/**
 * Who is where in the whole city. Not polled: an outdated roster is loaded again when the player opens another page of
 * the map. On the page of a place, it is also loaded again when the live number of people there changes.
 */
export function useMapRoster(openPlaceId: () => string | undefined) {
  const game = useGameStore()
  const { data, error, loading, load } = createAsyncResource<{ roster: Roster; at: number } | null>(null)

  async function fetchRoster(): Promise<void> {
    const roleId = game.currentRoleId
    if (!roleId) return
    await load(async () => {
      const { presences } = await getMapPresences(roleId)
      return { roster: new Map(Object.entries(presences)), at: Date.now() }
    })
  }

  const peopleInOpenPlace = () => game.subtreeRoleCount[openPlaceId() ?? ''] ?? 0

  /** Whether the roster still has the right number of people for the open place. */
  function agrees(roster: Roster): boolean {
    const place = openPlaceId()
    if (!place) return true
    return (
      [...roster.values()].filter(({ place_id }) => game.isInSubtree(place, place_id)).length === peopleInOpenPlace()
    )
  }

  function fetchIfOutdated(): void {
    const held = data.value
    const isFresh = held && Date.now() - held.at <= mapPresenceMaxAge && agrees(held.roster)
    if (!loading.value && !isFresh) void fetchRoster()
  }

  let fetchTimer: ReturnType<typeof setTimeout> | undefined
  function fetchSoon(): void {
    fetchTimer ??= setTimeout(() => {
      fetchTimer = undefined
      if (loading.value) fetchSoon()
      else void fetchRoster()
    }, GATHERING)
  }
  onScopeDispose(() => clearTimeout(fetchTimer))

  watch([openPlaceId, peopleInOpenPlace], ([place], [before]) => {
    if (place && place === before) fetchSoon()
  })

  fetchIfOutdated()

  const namesByPlace = computed(() => {
    if (!data.value) return null
    const byPlace = groupBy(data.value.roster.values(), ({ place_id }) => place_id)
    return new Map([...byPlace].map(([place, people]) => [place, people.map(({ name }) => name)]))
  })

  return {
    roster: computed(() => data.value?.roster ?? null),
    namesByPlace,
    error: computed(() => (error.value ? actionErrorText(error.value, translate('chrome.map.roster_context')) : '')),
    fetchRoster,
    fetchIfOutdated,
  }
}
