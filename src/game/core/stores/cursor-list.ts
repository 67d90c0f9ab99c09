import { computed, shallowRef } from 'vue'
import { createLatestLoad } from './latest-load'

export interface CursorPage<Item, Cursor> {
  items: readonly Item[]
  next: Cursor | null // null at the end
}

interface Source<Item, Cursor> {
  fetchPage(cursor: Cursor | null): Promise<CursorPage<Item, Cursor>> // null asks for the first page
  keyOf?(item: Item): string | number // an item that a further page brings again is kept once
  keepsOlder?: boolean // under a new first page that reaches what is held; needs `keyOf`
}

/** The cursor of the next page: there is one only if the backend both says so and names it. */
export const nextCursor = <Cursor>(hasMore: boolean, cursor: Cursor | null | undefined): Cursor | null =>
  hasMore ? (cursor ?? null) : null

export type CursorList<Item> = ReturnType<typeof createCursorList<Item, unknown>>

/**
 * A list that is fetched a page at a time, without holes: a first page overtakes whatever runs, and no further page
 * starts beside another load. What is held stays through a reload and through a failure. No load ever rejects.
 */
export function createCursorList<Item, Cursor>({ fetchPage, keyOf, keepsOlder = false }: Source<Item, Cursor>) {
  const items = shallowRef<readonly Item[]>([])
  const next = shallowRef<Cursor | null>(null)
  const loaded = shallowRef(false)
  const which = shallowRef<'first' | 'more'>('first') // page runs, or has failed
  const { error, loading, load, reset } = createLatestLoad()

  function joined(page: readonly Item[]): readonly Item[] {
    if (!keyOf) return [...items.value, ...page]
    const held = new Set(items.value.map(keyOf))
    return [...items.value, ...page.filter((item) => !held.has(keyOf(item)))]
  }

  /** What is held below the last item of a new first page; nothing if there would be a hole between them. */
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
        const older = olderThan(page.items)
        items.value = [...page.items, ...older] // without them, the load has failed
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

    /** Whether the page has landed. */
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
