import { computed, shallowRef } from 'vue'
import { createFailureNote } from './failed-loads'
import { createLanguageNote } from './language-loads'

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
  const running = shallowRef<'first' | 'more' | null>(null)
  const error = shallowRef<unknown>(null) // of the first page
  const moreError = shallowRef<unknown>(null)
  const noteFailure = createFailureNote()
  const noteLanguage = createLanguageNote()
  let latest = 0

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

  /** Whether the page has landed. */
  async function fetchInto(which: 'first' | 'more'): Promise<boolean> {
    const turn = ++latest
    running.value = which
    error.value = moreError.value = null
    noteFailure(null)
    if (which === 'first') noteLanguage(() => fetchInto('first'))
    try {
      const page = await fetchPage(which === 'more' ? next.value : null)
      if (turn !== latest) return false
      const older = which === 'first' ? olderThan(page.items) : []
      items.value = which === 'more' ? joined(page.items) : [...page.items, ...older] // without them, the load has failed
      if (!older.length) next.value = page.next
      loaded.value = true
      return true
    } catch (failure) {
      if (turn !== latest) return false
      ;(which === 'more' ? moreError : error).value = failure
      noteFailure(() => fetchInto(which))
      return false
    } finally {
      if (turn === latest) running.value = null
    }
  }

  return {
    items,
    loaded,
    error,
    moreError,
    loading: computed(() => running.value === 'first'),
    loadingMore: computed(() => running.value === 'more'),
    hasMore: computed(() => next.value !== null),

    load: (): Promise<boolean> => fetchInto('first'),
    loadMore: async (): Promise<boolean> => !running.value && next.value !== null && fetchInto('more'),

    reset(): void {
      latest += 1
      items.value = []
      next.value = running.value = error.value = moreError.value = null
      loaded.value = false
      noteFailure(null)
      noteLanguage(null)
    },
  }
}
