import { computed, ref, shallowReactive, watch } from 'vue'
import { useConfigStore } from '@/game/core/stores/config-store'
import { useGameStore } from '@/game/core/stores/game-store'
import type { ItemPresentation } from '@/game/core/stores/item-presentation'
import { filterGroups, type ItemFilter, matchesFilter, prunedFilter } from './item-filters'

/** Whether a category's items are shown in a list, because they have more details than fit on a tile. */
export const isListed = (category: string): boolean => ['clothing', 'food', 'alcohol'].includes(category)

/** The backpack by category: the open category, its filter, and the items that the filter lets through. */
export function useShelves() {
  const [game, config] = [useGameStore(), useConfigStore()]
  const chosen = ref('')
  const filters = shallowReactive(new Map<string, ItemFilter>())

  const owned = computed(() => game.role?.package.items) // cached, because `role` changes more often than the items
  const items = computed(() => config.resolveItems(owned.value ?? []))
  const byCategory = computed(() => {
    const shelves = new Map<string, ItemPresentation[]>()
    for (const item of items.value) {
      const shelf = shelves.get(item.item_type)
      if (shelf) shelf.push(item)
      else shelves.set(item.item_type, [item])
    }
    return shelves
  })
  const tabs = computed(() =>
    (items.value.length ? config.getItemCategories() : []).flatMap(({ value: id, label }) => {
      const badge = byCategory.value.get(id)?.length
      return badge ? { id, label, badge, badgeTone: 'metric' as const } : []
    }),
  )

  const category = computed(() => (tabs.value.find(({ id }) => id === chosen.value) ?? tabs.value[0])?.id ?? '')
  const shelf = computed(() => byCategory.value.get(category.value) ?? [])
  const groups = computed(() => filterGroups(category.value, shelf.value))
  const filter = computed(() => prunedFilter(filters.get(category.value) ?? {}, groups.value))

  // When the open shelf becomes empty, another one opens, and stays open even if the first one fills again.
  watch(category, (shown) => (chosen.value = shown), { immediate: true })
  watch(groups, () => filters.set(category.value, filter.value))

  return {
    items,
    tabs,
    category,
    groups,
    filter,
    shown: computed(() => shelf.value.filter((item) => matchesFilter(item, filter.value))),
    choose: (id: string | number): void => void (chosen.value = String(id)),
    setFilter: (key: string, value: string): void =>
      void filters.set(category.value, { ...filter.value, [key]: value }),
  }
}
