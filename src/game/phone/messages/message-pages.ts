import { computed, watch } from 'vue'
import type { MessagePage } from '@/app/api/phone-records'
import { createCursorList, nextCursor } from '@/game/core/stores/cursor-list'
import { useRepeatedLoad } from '@/game/shared/messages/repeated-load'
import { phoneLoadErrorText } from '../load-error'

export const SMS_PAGE = 50
export const GROUP_PAGE = 30

export type MessagePages<Message extends { message_id?: string | number }> = ReturnType<
  typeof createMessagePages<Message>
>

const keyOf = (message: { message_id?: string | number }) => message.message_id ?? JSON.stringify(message)

export function createMessagePages<Message extends { message_id?: string | number }>(
  fetchPage: (beforeMessageId: number | null) => Promise<MessagePage<Message>>,
) {
  // Newest first, because older pages are added at the end of the list.
  const list = createCursorList({
    async fetchPage(before: number | null) {
      const page = await fetchPage(before)
      const rows = (page.messages ?? []).map((message) => ({ key: keyOf(message), message }))
      return { items: rows.reverse(), next: nextCursor(page.has_more, page.next_before_message_id) }
    },
    keyOf: ({ key }) => key,
    keepsOlder: true, // each new message reloads the list, while the player may be reading older pages
  })
  const failure = computed(() => list.error.value ?? list.moreError.value)

  return {
    rows: computed(() => [...list.items.value].reverse()),
    hasMore: list.hasMore,
    loading: computed(() => list.loading.value || list.loadingMore.value),
    error: computed(() => (failure.value ? phoneLoadErrorText(failure.value) : '')),
    reload: list.load,
    loadOlder: list.loadMore,
    retry: (): Promise<boolean> => (list.moreError.value ? list.loadMore() : list.load()),
    /** Whether the newest loaded message has this id. Without an id: whether the conversation is loaded and empty. */
    endsWith: (messageId: string | number | null | undefined): boolean =>
      list.loaded.value && (list.items.value[0]?.message.message_id ?? null) === (messageId ?? null),
  }
}

/** Loads a conversation when its last loaded message isn't `newest`, or it has more unread messages than `unread`. */
export function keepUpToDate<Message extends { message_id?: string | number }>(
  pages: MessagePages<Message>,
  newest: () => string | number | null | undefined,
  unread: () => number = () => 0,
  isUnread: (message: Message) => boolean = () => false,
): void {
  const isUpToDate = (): boolean =>
    pages.endsWith(newest()) && unread() >= pages.rows.value.filter(({ message }) => isUnread(message)).length
  const load = useRepeatedLoad(pages.reload, () => pages.error.value !== '' || isUpToDate())
  watch([newest, unread], () => void (isUpToDate() || load()), { immediate: true })
}
