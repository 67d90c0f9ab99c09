import { computed } from 'vue'
import { getContacts, getGroupMessages, getSmsThread, listSmsThreads } from '@/app/api/phone'
import type { GroupChatMessage, SmsMessage, SmsThreadSummary } from '@/app/api/phone-records'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { createLateLoaders } from '@/game/core/stores/loaders-on-demand'
import { useVersionedLoad } from '@/game/core/stores/versioned-load'
import { localizeOnce } from '@/game/core/world/texts-in-two-languages'
import { phoneLoadErrorText } from '../load-error'
import { createMessagePages, GROUP_PAGE, type MessagePages, SMS_PAGE } from './message-pages'

export type GroupTab = 'unitGroup' | 'compoundGroup'
/** Returns the other resident's id. If `peer_role_id` is missing, returns the thread's id, which may be the same. */
export const peerOf = ({ peer_role_id, thread_id }: SmsThreadSummary): string => peer_role_id ?? String(thread_id)

/** The loaded messages of the resident. */
function createInbox(roleId: string) {
  const keep = createLateLoaders()
  const list = createAsyncResource<SmsThreadSummary[] | null>(null)
  const threads = new Map<string, MessagePages<SmsMessage>>()

  const group = (scope: 'unit' | 'compound') =>
    createMessagePages<GroupChatMessage>((beforeMessageId) =>
      getGroupMessages(roleId, scope, { limit: GROUP_PAGE, beforeMessageId }),
    )

  return {
    roleId,
    summaries: computed(() => list.data.value && localizeOnce(list.data.value)),
    summariesError: computed(() => (list.error.value ? phoneLoadErrorText(list.error.value) : '')),
    loadSummaries: () =>
      list.load(async () => {
        const { threads } = await listSmsThreads(roleId)
        return threads.sort((a, b) => b.preview.sent_at.localeCompare(a.preview.sent_at))
      }),
    groups: { unitGroup: group('unit'), compoundGroup: group('compound') },

    thread(threadId: string): MessagePages<SmsMessage> {
      const pages =
        threads.get(threadId) ??
        keep(() =>
          createMessagePages((beforeMessageId) => getSmsThread(roleId, threadId, { limit: SMS_PAGE, beforeMessageId })),
        )
      threads.set(threadId, pages)
      return pages
    },
  }
}

export type HeldMessages = ReturnType<typeof useHeldMessages>

/** The messages app's data. It is kept while the phone is shown, so that a reopened app has it at once. */
export function useHeldMessages() {
  let asksAfresh = false
  const contacts = useVersionedLoad((roleId, held) => getContacts(roleId, asksAfresh ? null : held), phoneLoadErrorText)

  return {
    inbox: createInbox(useGameStore().currentRoleId ?? ''),
    contacts,
    loadContacts(afresh: boolean): void {
      asksAfresh = afresh
      void contacts.load()
    },
  }
}
