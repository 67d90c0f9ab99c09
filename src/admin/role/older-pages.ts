import { shallowRef, watch } from 'vue'
import { useAdminLoad, type AdminLoad } from '../state/admin-load'

/** The way back through a long list. */
export interface OlderPages {
  readonly offered: boolean
  readonly loading: boolean
  readonly error: string
  loadOlderPage(): Promise<void>
  startOver(): void // the first page is read anew
}

/** `fetch` gives what comes before the last item that is held. */
export function useOlderPages<Item, Page extends { items: Item[]; total: number }>(
  list: AdminLoad<Page>,
  action: string,
  fetch: (last?: Item) => Promise<Page>,
): OlderPages {
  const request = useAdminLoad<Page>(action)
  // The total also counts what was written since the first page, so it alone would never say that the end is reached.
  const ended = shallowRef(false)

  // Here, for it may have come only when the client asked again by itself.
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
