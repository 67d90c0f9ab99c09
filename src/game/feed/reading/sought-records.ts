import { inject, type InjectionKey, type Ref, watch } from 'vue'

/** The records that the reader is being taken to: by a jump, or when returning to the story. */
export const soughtRecordsKey: InjectionKey<Readonly<Ref<readonly string[]>>> = Symbol('sought-records')

/** Unfolds a list with "show more" as far as the last sought record in it. */
export function unfoldToSought(
  recordIds: () => (string | null | undefined)[],
  { loadedCount, loadMore }: { loadedCount: Readonly<Ref<number>>; loadMore(): void },
): void {
  const sought = inject(soughtRecordsKey, null)
  watch(
    () => sought?.value,
    (ids) => {
      const isSought = recordIds().map((id) => Boolean(id && ids?.includes(id)))
      const last = isSought.lastIndexOf(true)
      while (loadedCount.value <= last) loadMore()
    },
    { immediate: true },
  )
}
