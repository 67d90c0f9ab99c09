import { inject, type InjectionKey, type Ref, watch } from 'vue'

/** Ids of the story records to scroll to, after a jump or when the reader returns to the story. */
export const targetRecordsKey: InjectionKey<Readonly<Ref<readonly string[]>>> = Symbol('target-records')

/** For a list that is shown only in part: calls `loadMore` until all target records in the list are visible. */
export function unfoldToTargets(
  recordIds: () => (string | null | undefined)[],
  { loadedCount, loadMore }: { loadedCount: Readonly<Ref<number>>; loadMore(): void },
): void {
  const targets = inject(targetRecordsKey, null)
  watch(
    () => targets?.value,
    (ids) => {
      const isTarget = recordIds().map((id) => Boolean(id && ids?.includes(id)))
      const last = isTarget.lastIndexOf(true)
      while (loadedCount.value <= last) loadMore()
    },
    { immediate: true },
  )
}
