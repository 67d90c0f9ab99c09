import { computed, type MaybeRefOrGetter, ref, toValue } from 'vue'

export type ProgressiveList<Item> = ReturnType<typeof useProgressiveList<Item>>

export function useProgressiveList<Item>(
  source: MaybeRefOrGetter<readonly Item[]>,
  { initialCount, batchSize }: { initialCount: number; batchSize: number },
) {
  for (const [name, count] of Object.entries({ initialCount, batchSize }))
    if (!Number.isInteger(count) || count < 1) throw new Error(`${name} 必须是正整数`)

  const limit = ref(initialCount)
  const visibleItems = computed(() => toValue(source).slice(0, limit.value))
  const loadedCount = computed(() => visibleItems.value.length)
  const remainingCount = computed(() => toValue(source).length - loadedCount.value)
  return {
    visibleItems,
    loadedCount,
    remainingCount,
    nextBatchCount: computed(() => Math.min(batchSize, remainingCount.value)),
    loadMore: () => void (limit.value = Math.min(toValue(source).length, limit.value + batchSize)),
    reset: () => void (limit.value = initialCount),
  }
}
