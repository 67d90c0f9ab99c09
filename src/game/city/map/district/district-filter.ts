import { computed, shallowRef, watch } from 'vue'
import { translate } from '@/app/messages/catalogue'
import type { TabItem } from '@/ui-kit/components/PxTabs.vue'
import { countMapRows, type RankedEntry } from './map-ranking'

export const occupiedMapEntries = (entries: RankedEntry[]): RankedEntry[] =>
  entries
    .filter(({ peopleCount }) => peopleCount > 0)
    .map((entry) =>
      entry.type === 'place' ? entry : { ...entry, emptyRows: [], hub: entry.hub?.peopleCount ? entry.hub : null },
    )

/** Leaving the district resets the filter; opening a place in it doesn't. */
export function useDistrictFilter(districtId: () => string | null, entries: () => RankedEntry[]) {
  const filter = shallowRef<string | number>('all')
  watch(districtId, () => (filter.value = 'all'))

  const occupied = computed(() => occupiedMapEntries(entries()))
  const filterTab = (id: string, label: string, listed: RankedEntry[]): TabItem => ({
    id,
    label: translate(label),
    badge: countMapRows(listed),
    badgeTone: 'metric',
  })
  return {
    filter,
    filters: computed(() => [
      filterTab('all', 'chrome.map.filter_all', entries()),
      filterTab('occupied', 'chrome.map.filter_occupied', occupied.value),
    ]),
    shown: computed(() => (filter.value === 'occupied' ? occupied.value : entries())),
  }
}
