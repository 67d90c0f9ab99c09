import { isWhole } from '../../stream/json-checks'
import type { RolePhoneState } from '../../world/records'

const FOLLOW_UP_DELAY = 5000 // ms; by then, a quick answer may have arrived

type Trigger = 'conversation-updated' | 'conversation-follow-up'
export type ConversationRefresher = (reason: { trigger: Trigger }) => Promise<unknown>

/** Tells the chat to load again when there may be new messages between the player and the resident. */
export function createConversations() {
  const refreshers = new Set<ConversationRefresher>()
  let seen: { rowId: number | null; unread: number } | null = null // newest message's id, and the unread count
  let followUp: ReturnType<typeof setTimeout> | undefined

  function refresh(trigger: Trigger): void {
    refreshers.forEach(async (refresher) => {
      try {
        await refresher({ trigger })
      } catch (error) {
        console.warn('对话刷新失败', error)
      }
    })
  }

  return {
    registerConversationRefresh(refresher: ConversationRefresher): () => void {
      refreshers.add(refresher)
      return () => void refreshers.delete(refresher)
    },

    notePlayerMessageSent(): void {
      clearTimeout(followUp)
      followUp = setTimeout(refresh, FOLLOW_UP_DELAY, 'conversation-follow-up')
    },

    checkViewerPhoneThread({ sms }: RolePhoneState): void {
      const rowId = sms?.player_thread_message_row_id ?? null
      const unread = sms?.player_thread_unread_count ?? 0
      if (rowId !== null && !isWhole(rowId, 1)) {
        throw new Error('role phone state 的 sms.player_thread_message_row_id 非法')
      }
      if (!isWhole(unread)) throw new Error('role phone state 的 sms.player_thread_unread_count 非法')
      const before = seen
      seen = { rowId, unread }
      const hasNews = before && ((rowId !== null && rowId !== before.rowId) || unread !== before.unread)
      if (hasNews) refresh('conversation-updated')
    },

    reset(): void {
      seen = null
      clearTimeout(followUp)
    },
  }
}
