import { computed } from 'vue'
import type { MessagePage } from '@/app/api/phone-records'
import { createCursorList, type CursorList, nextCursor } from '@/game/core/stores/cursor-list'
import { phoneLoadErrorText } from '../load-error'

export type MessagePages<Message extends { message_id?: number }> = ReturnType<typeof createMessagePages<Message>>

let unnamed = 0
const newKey = (): string => `unnamed-${++unnamed}` // a message without an id is nobody's repeat

interface Row<Message> {
  key: string | number
  message: Message
  next: number | null // the cursor that its page came with
}

/**
 * One conversation, from its newest page back. A new newest page takes the place of all that are held; with
 * `keepsOlder` only if there would be a hole between them.
 */
export function createMessagePages<Message extends { message_id?: number }>(
  fetchPage: (beforeMessageId: number | null) => Promise<MessagePage<Message>>,
  { keepsOlder = false } = {},
) {
  const list: CursorList<Row<Message>> = createCursorList({
    async fetchPage(before: number | null) {
      const page = await fetchPage(before)
      const next = nextCursor(page.has_more, page.next_before_message_id)
      const rows = (page.messages ?? []).map((message) => ({ key: message.message_id ?? newKey(), message, next }))
      const seam = keepsOlder && before === null ? list.items.value.findIndex(({ key }) => key === rows[0]?.key) : -1
      const items = [...rows.reverse(), ...(seam < 0 ? [] : list.items.value.slice(seam + 1))] // newest first
      return { items, next: (items.at(-1) ?? { next }).next }
    },
    keyOf: ({ key }) => key,
  })
  const failure = computed(() => list.error.value ?? list.moreError.value)

  return {
    rows: computed(() => [...list.items.value].reverse()), // oldest first
    hasMore: list.hasMore,
    loading: computed(() => list.loading.value || list.loadingMore.value),
    error: computed(() => (failure.value ? phoneLoadErrorText(failure.value) : '')),
    reload: list.load,
    loadOlder: list.loadMore,
    retry: (): Promise<boolean> => (list.moreError.value ? list.loadMore() : list.load()),
    /** Whether what is held ends with the message that the phone names as the newest. */
    endsWith: (messageId: number | null | undefined): boolean =>
      list.loaded.value && (list.items.value[0]?.message.message_id ?? null) === (messageId ?? null),
  }
}
