import { shallowRef, watch } from 'vue'
import { useAdminLoad, type AdminLoad } from '../state/admin-load'

export interface OlderPages {
  readonly offered: boolean
  readonly loading: boolean
  readonly error: string
  loadOlderPage(): Promise<void>
  startOver(): void // call this when the first page loads again
}

/** Appends older pages to `list`. `fetch` loads the page after the `last` item; without `last`, the first page. */
export function useOlderPages<Item, Page extends { items: Item[]; total: number }>(
  list: AdminLoad<Page>,
  action: string,
  fetch: (last?: Item) => Promise<Page>,
): OlderPages {
  const request = useAdminLoad<Page>(action)
  // True after an empty page. Comparing the list's length with the total isn't enough: the total also counts items that
  // were added after the first page had loaded.
  const ended = shallowRef(false)

  // In a watcher, because the page may come from an automatic repeat of a failed load.
  watch(
    () => request.data,
    (page) => {
      if (!page || !list.data) return
      ended.value = page.items.length === 0
      list.reset({ ...page, items: [...list.data.items, ...page.items] })
    },
  )

  return {
    get offered() {
      const held = list.data
      return !!held?.items.length && held.items.length < held.total && !ended.value
    },
    get loading() {
      return request.loading
    },
    get error() {
      return request.error
    },
    async loadOlderPage() {
      const last = list.data?.items.at(-1)
      if (last && !request.loading) await request.load(() => fetch(last))
    },
    startOver() {
      request.reset()
      ended.value = false
    },
  }
}
