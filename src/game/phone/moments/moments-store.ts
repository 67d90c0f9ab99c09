/** The loaded pages of Moments, where residents post about their lives. Selecting another resident drops them. */
import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import type { MomentsChannel } from '@/app/api/moments'
import { apiErrorText } from '@/app/http/error-text'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { createLoaderMap } from '@/game/core/stores/loaders-on-demand'
import type { MomentsTarget } from '@/game/navigation/pages-and-tabs'
import { useRoleStores } from '@/game/navigation/role-stores'
import { fetchContent, type LoadKind, type MomentsContent, NO_CONTENT } from './page-requests'

const PAGES_KEPT = 40

export interface Place {
  top: number
  button: number // index of the button that had the focus, or of the last one before the focus; -1 for none
}

const AT_THE_TOP: Place = { top: 0, button: -1 }

export const pageKey = (target: MomentsTarget | null, channel: MomentsChannel): string =>
  target ? `${target.kind}:${target.id}:${target.commentId ?? ''}` : `feed:${channel}`

function createPage() {
  const { data, loaded, loading, error, load, settled, reset } = createAsyncResource<MomentsContent | null>(null)
  const kind = shallowRef<LoadKind>('first') // of the latest load

  const page = {
    place: AT_THE_TOP, // where the reader left the page
    get content(): MomentsContent {
      return data.value ?? NO_CONTENT
    },
    get loaded(): boolean {
      return loaded.value
    },
    get loading(): LoadKind | null {
      return loading.value ? kind.value : null
    },
    get error(): string {
      return error.value ? apiErrorText(error.value) : ''
    },
    /** Whether the error came from loading more of a list. */
    get retryMore(): boolean {
      return kind.value === 'more'
    },

    async load(
      asked: LoadKind,
      fetch: (held: MomentsContent) => Promise<Partial<MomentsContent>>,
      refresh: () => unknown,
    ): Promise<boolean> {
      kind.value = asked
      return (await load(async () => ({ ...page.content, ...(await fetch(page.content)) }), refresh)) !== null
    },
    settled,
    reset(): void {
      reset()
      page.place = AT_THE_TOP
    },
  }
  return page
}

export const useMomentsStore = defineStore('moments', () => {
  let roleId: string | null = null
  const pages = createLoaderMap((_key: string) => createPage(), PAGES_KEPT)

  function selectRole(role: string | null): void {
    if (role === roleId) return
    roleId = role
    pages.reset()
  }

  /** Loads a page. Returns true if this load has succeeded and is still the latest. */
  async function load(
    key: string,
    target: MomentsTarget | null,
    channel: MomentsChannel,
    asked: LoadKind = 'first',
  ): Promise<boolean> {
    const [into, role] = [pages.get(key), roleId]
    const kind = asked === 'check' && !into.loaded ? 'first' : asked
    if (!role || (kind === 'first' && into.loaded) || (kind === 'more' && into.content.next == null)) return false
    // If a load is running, waits for it and starts no other. Only a `check` is replaced by other kinds of loads.
    if (into.loading && (into.loading !== 'check' || kind === 'check')) {
      await into.settled()
      return false
    }
    return into.load(
      kind,
      (held) => fetchContent(held, { roleId: role, target, channel, kind }),
      () => load(key, target, channel, 'refresh'),
    )
  }

  const reset = (): void => selectRole(null)
  useRoleStores().register({ reset })

  return { selectRole, page: pages.get, load, reset }
})
