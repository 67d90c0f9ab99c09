import { defineStore } from 'pinia'
import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { getPlayerConversation, type PlayerConversation } from '@/app/api/player'
import { parseServerTime } from '@/app/format/server-time'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { deliveredArgs } from '@/app/sending/after-reload'
import { lookNow } from '@/app/sending/outcome'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { useRoleStores } from '@/game/navigation/role-stores'
import type { Say } from '@/game/navigation/toasts/replacing-toast'
import { useRepeatedLoad } from '@/game/shared/messages/repeated-load'

const chatFirstPageSize = 20
const chatPageStep = 30
const chatMaxMessages = 200 // the backend refuses a request for more messages

const ON_ITS_WAY_MS = 10_000 // how long to show a sent item that the loaded conversation lacks

const PAGED_LISTS = ['messages', 'declutter_requests', 'calls', 'sticky_notes', 'interactions'] as const

export type Conversation = ReturnType<typeof useConversation>

/** Adds a sent item to the loaded lists, unless they already contain it. */
type Addition = (shown: PlayerConversation) => Partial<PlayerConversation>

/** Keeps the loaded conversation while the chat is closed. */
const useHeldConversation = defineStore('conversation', () => {
  const held = createAsyncResource<{ roleId: string; limit: number; lists: PlayerConversation } | null>(null)
  const reset = (): void => held.reset()
  useRoleStores().register({ reset })
  return { held: () => held, reset }
})

/** Loads the newest messages, calls and so on between player and resident. Every load replaces all of them. */
export function useConversation(roleId: string, toast: Say) {
  const game = useGameStore()
  const { data, error, loadInTurn, reset } = useHeldConversation().held()
  if (data.value?.roleId !== roleId) reset()
  const sent = shallowRef<Addition[]>([]) // what was sent in the last ten seconds
  const lists = computed(() => {
    const held = data.value?.lists ?? null
    return held && sent.value.reduce((shown, addition) => ({ ...shown, ...addition(shown) }), held)
  })
  const heldLimit = computed(() => data.value?.limit ?? chatFirstPageSize)
  const limit = shallowRef(heldLimit.value) // the number of messages to request in the next load
  const loadingMore = computed(() => limit.value > heldLimit.value && !error.value) // after an error, players can retry
  const loadError = computed(() => (error.value ? actionErrorText(error.value, translate('chrome.api.load_chat')) : ''))

  const goesFurtherBack = (list: (typeof PAGED_LISTS)[number]): boolean =>
    heldLimit.value < chatMaxMessages && (lists.value?.[list].length ?? 0) >= heldLimit.value

  async function reload(): Promise<void> {
    // The late answer of a request may call this after the player has switched to another resident.
    if (!game.canOperate || game.currentRoleId !== roleId) return
    await loadInTurn(async () => {
      const asked = limit.value
      return { roleId, limit: asked, lists: await getPlayerConversation(roleId, asked) }
    })
  }

  // A load may still lack the latest changes, and nothing tells whether it does. So it is repeated after three seconds.
  const reloadAfterChange = useRepeatedLoad(reload, () => Boolean(error.value), [3000])

  watch(() => game.canOperate, reload, { immediate: true })
  watch(
    [() => JSON.stringify(game.role?.player_interactions), () => game.role?.player_note?.action_id],
    reloadAfterChange,
  )
  watch(() => deliveredArgs.length, reload)
  // The newly loaded messages may include one whose request got no answer. `lookNow` checks this.
  watch(data, lookNow)
  watch(
    () => Boolean(error.value),
    (hasFailed) => hasFailed && toast(loadError.value),
  )
  onScopeDispose(game.registerConversationRefresh(reloadAfterChange))

  return {
    lists,
    loadError,
    loadingMore,
    hasMore: computed(() => PAGED_LISTS.some(goesFurtherBack)),
    /**
     * The time of the oldest loaded message, or 0 if no older ones can be loaded. Older cards are hidden.
     * The time never rises, so that no visible card disappears.
     */
    cardsFrom: computed<number>((before = Infinity) => {
      if (!lists.value) return Infinity
      const oldest = parseServerTime(lists.value.messages[0]?.created_at)?.getTime() ?? 0
      return goesFurtherBack('messages') ? Math.min(oldest, before) : 0
    }),
    reload,

    async loadMore(): Promise<void> {
      if (loadingMore.value) return
      limit.value = Math.min(chatMaxMessages, heldLimit.value + chatPageStep)
      await reload()
    },

    /** Shows what was just sent, without waiting for a load. */
    add(addition: Addition): void {
      sent.value = [...sent.value, addition]
      setTimeout(() => (sent.value = sent.value.filter((one) => one !== addition)), ON_ITS_WAY_MS)
    },
  }
}
