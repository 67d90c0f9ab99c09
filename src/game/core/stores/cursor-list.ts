import { computed, shallowRef } from 'vue'
import { createLatestLoad } from './latest-load'

export interface CursorPage<Item, Cursor> {
  items: readonly Item[]
  next: Cursor | null // null on the last page
}

interface Source<Item, Cursor> {
  fetchPage(cursor: Cursor | null): Promise<CursorPage<Item, Cursor>> // null asks for the first page
  keyOf?(item: Item): string | number // identifies an item; items that a further page repeats are dropped
  keepsOlder?: boolean // a reload keeps the older items if the new first page overlaps them; needs `keyOf`
}

export const nextCursor = <Cursor>(hasMore: boolean, cursor: Cursor | null | undefined): Cursor | null =>
  hasMore ? (cursor ?? null) : null

export type CursorList<Item> = ReturnType<typeof createCursorList<Item, unknown>>

/**
 * A list that is loaded page by page, without gaps: loading the first page cancels any other load, and a further page
 * is not loaded while another load runs. The items stay during a reload and after a failure. Loads never reject.
 */
export function createCursorList<Item, Cursor>({ fetchPage, keyOf, keepsOlder = false }: Source<Item, Cursor>) {
  const items = shallowRef<readonly Item[]>([])
  const next = shallowRef<Cursor | null>(null)
  const loaded = shallowRef(false)
  const which = shallowRef<'first' | 'more'>('first') // the kind of page that was requested last
  const { error, loading, load, reset } = createLatestLoad()

  function joined(page: readonly Item[]): readonly Item[] {
    if (!keyOf) return [...items.value, ...page]
    const held = new Set(items.value.map(keyOf))
    return [...items.value, ...page.filter((item) => !held.has(keyOf(item)))]
  }

  /**
   * Returns the items of the list that are older than a newly loaded first page. Returns none if the page's last item
   * isn't in the list: then there may be a gap between the page and the list.
   */
  function olderThan(page: readonly Item[]): readonly Item[] {
    const last = page.at(-1)
    if (!keepsOlder || !keyOf || !last) return []
    const seam = items.value.findIndex((item) => keyOf(item) === keyOf(last))
    return seam < 0 ? [] : items.value.slice(seam + 1)
  }

  function loadFirst(): Promise<boolean> {
    which.value = 'first'
    return load(
      () => fetchPage(null),
      (page) => {
        const older = olderThan(page.items) // throws if the backend's answer lacks `items`, so that the load fails
        items.value = [...page.items, ...older]
        if (!older.length) next.value = page.next
        loaded.value = true
      },
    )
  }

  return {
    items,
    loaded,
    error: computed(() => (which.value === 'first' ? error.value : null)),
    moreError: computed(() => (which.value === 'more' ? error.value : null)),
    loading: computed(() => which.value === 'first' && loading.value),
    loadingMore: computed(() => which.value === 'more' && loading.value),
    hasMore: computed(() => next.value !== null),

    load: loadFirst,
    async loadMore(): Promise<boolean> {
      if (loading.value || next.value === null) return false
      which.value = 'more'
      return load(
        () => fetchPage(next.value),
        (page) => {
          items.value = joined(page.items)
          next.value = page.next
        },
        loadFirst,
      )
    },

    reset(): void {
      reset()
      items.value = []
      next.value = null
      loaded.value = false
    },
  }
}
