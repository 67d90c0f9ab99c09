/**
 * The city's places, with texts in the player's language. Also counts the people in each place, including those in the
 * places inside it.
 */
import { computed } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { currentLocale, translate } from '@/app/messages/catalogue'
import type { WorldPlace } from './records'
import { localizeOnce } from './texts-in-two-languages'
import type { WorldCopy } from './world-copy'

interface LocationDisplay {
  name: string | null
  shortName: string | null
  icon: string
}

const PIN = '📍'
const BED = '\u{1F6CF}\u{FE0F}'

type PlaceId = string | null | undefined

export function createPlaceViews(world: WorldCopy, viewingPlaceId: () => PlaceId) {
  /** The places as they were built last, by id. A place is built again only if one of its `parts` has changed. */
  let built = new Map<string, { parts: unknown[]; place: WorldPlace }>()

  const places = computed((): Record<string, WorldPlace> => {
    void world.placesRevision // Vue can't see changes inside the tables, but each change increments this counter
    const locale = currentLocale()
    const current: typeof built = new Map()
    for (const [id, topology] of Object.entries(world.topology)) {
      const runtime = world.runtimes.get(id)?.value
      const furniture = world.furniture.get(id)?.value
      const parts = [locale, topology, runtime, furniture]
      const known = built.get(id)
      if (known?.parts.every((part, index) => part === parts[index])) {
        current.set(id, known)
        continue
      }
      const { installed_appliances, active_workstations, street_stalls, fitout_stage } = runtime ?? {}
      const equipment = runtime && { installed_appliances, active_workstations, street_stalls, fitout_stage }
      current.set(id, { parts, place: { ...localizeOnce(topology), furniture: furniture ?? [], ...equipment } })
    }
    built = current
    return Object.fromEntries([...current].map(([id, { place }]) => [id, place]))
  })

  /** The place and all places that contain it, from the inside out. */
  function* upwards(id: PlaceId): Generator<WorldPlace> {
    const seen = new Set<string>()
    for (let next = id; next && !seen.has(next);) {
      seen.add(next)
      const place: WorldPlace | undefined = places.value[next]
      if (!place) return
      yield place
      next = place.parent_id
    }
  }

  const subtreeRoleCount = computed(() => {
    const counts = Object.fromEntries(Object.keys(places.value).map((id) => [id, 0]))
    for (const [id, count] of Object.entries(world.placeCounts)) {
      for (const place of upwards(id)) counts[place.id] = (counts[place.id] ?? 0) + count
    }
    return counts
  })

  function getLocationDisplay(id: PlaceId): LocationDisplay {
    if (!id) return { name: null, shortName: null, icon: PIN }
    const gone = id === world.removedPlace?.id && id === viewingPlaceId() ? localizeOnce(world.removedPlace) : undefined
    const place = places.value[id] ?? gone
    if (place) return { name: place.full_name, shortName: place.name, icon: PIN }
    if (id.includes('bedroom_')) return { name: null, shortName: null, icon: BED }
    reportDisplayGap('place.name', id)
    return { name: translate('chrome.place_fallback'), shortName: null, icon: PIN }
  }

  return {
    places,
    subtreeRoleCount,
    getLocationDisplay,
    getLocationName: (id: PlaceId): string | null => getLocationDisplay(id).name,
    getRootId(id: PlaceId): string | null {
      const root = [...upwards(id)].at(-1)
      return root && !root.parent_id ? root.id : null
    },
    isInSubtree: (rootId: PlaceId, id: PlaceId): boolean => [...upwards(id)].some((place) => place.id === rootId),
  }
}
