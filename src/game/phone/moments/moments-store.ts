/** The pages of Moments that the viewed role has opened: a feed for each channel, and whatever was reached from there. */
import { defineStore } from 'pinia'
import { shallowReactive } from 'vue'
import type { MomentsChannel } from '@/app/api/moments'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import type { MomentsTarget } from '@/game/navigation/pages-and-tabs'
import { useRoleStores } from '@/game/navigation/role-stores'
import { fetchContent, type LoadKind, type MomentsContent, NO_CONTENT } from './page-requests'

const PAGES_KEPT = 40

export interface Place {
  top: number
  button: number // which of the page's buttons had the focus; -1 for none
}

interface MomentsPage extends MomentsContent {
  loaded: boolean
  loading: LoadKind | null
  error: string
  retryMore: boolean // the error is that of a further page
  place: Place // where it was left
}

export const pageKey = (target: MomentsTarget | null, channel: MomentsChannel): string =>
  target ? `${target.kind}:${target.id}:${target.commentId ?? ''}` : `feed:${channel}`

/** An id from a link becomes part of a path, where a word would name another operation. */
const isUnknown = (target: MomentsTarget | null) =>
  target !== null && ['post', 'photo', 'likes'].includes(target.kind) && !/^\d+$/.test(target.id)

export const useMomentsStore = defineStore('moments', () => {
  let roleId: string | null = null
  const pages = new Map<string, MomentsPage>() // a late answer for a dropped page lands where nobody looks
  const running = new WeakMap<MomentsPage, Promise<unknown>>()

  function selectRole(role: string | null): void {
    if (role === roleId) return
    roleId = role
    pages.clear()
  }

  function page(key: string): MomentsPage {
    const known = pages.get(key)
    if (known) return known
    if (pages.size >= PAGES_KEPT) pages.delete(pages.keys().next().value!)
    const state = { loaded: false, loading: null, error: '', retryMore: false, place: { top: 0, button: -1 } }
    const made = shallowReactive<MomentsPage>({ ...NO_CONTENT, ...state })
    pages.set(key, made)
    return made
  }

  /** Whether this very load has landed. Failures are kept in the page. */
  async function load(key: string, target: MomentsTarget | null, channel: MomentsChannel, asked: LoadKind = 'first') {
    const into = page(key)
    const kind = asked === 'check' && !into.loaded ? 'first' : asked
    if (!roleId || (kind === 'first' && into.loaded) || (kind === 'more' && into.next === null)) return false
    // What the player asks for overtakes a check; nothing else overtakes.
    if (into.loading && (into.loading !== 'check' || kind === 'check')) {
      await running.get(into)?.catch(() => {})
      return false
    }
    if (isUnknown(target)) {
      into.error = translate('common.error_not_found')
      return false
    }

    const request = fetchContent(into, { roleId: roleId, target, channel, kind })
    const isLatest = () => running.get(into) === request
    running.set(into, request)
    Object.assign(into, { loading: kind, error: '' })
    try {
      const content = await request
      if (isLatest()) Object.assign(into, content, { loaded: true })
      return isLatest()
    } catch (failure) {
      if (isLatest()) Object.assign(into, { error: apiErrorText(failure), retryMore: kind === 'more' })
      return false
    } finally {
      if (isLatest()) into.loading = null
    }
  }

  const reset = (): void => selectRole(null)
  useRoleStores().register({ reset })

  return { selectRole, page, load, reset }
})
