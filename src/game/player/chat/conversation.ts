import { defineStore } from 'pinia'
import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { getPlayerConversation, type PlayerConversation } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { arrivals } from '@/app/sending/after-reload'
import { lookNow } from '@/app/sending/outcome'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { useRoleStores } from '@/game/navigation/role-stores'
import type { Say } from '@/game/navigation/toasts/replaced-warning'

const chatFirstPageSize = 20
const chatPageStep = 30
const chatMaxMessages = 200

const PAGED_LISTS = ['messages', 'declutter_requests', 'calls', 'sticky_notes', 'interactions'] as const

export type Conversation = ReturnType<typeof useConversation>

/** Kept from one visit to the next. */
const useHeldConversation = defineStore('conversation', () => {
  const held = createAsyncResource<{ roleId: string; limit: number; lists: PlayerConversation } | null>(null)
  const reset = (): void => held.reset()
  useRoleStores().register({ reset })
  return { held: () => held, reset }
})

/** The newest entries between the player and the resident. Every load replaces them whole. */
export function useConversation(roleId: string, toast: Say) {
  const game = useGameStore()
  const { data, error, loadInTurn, reset } = useHeldConversation().held()
  if (data.value?.roleId !== roleId) reset()
  const lists = computed(() => data.value?.lists ?? null)
  const heldLimit = computed(() => data.value?.limit ?? chatFirstPageSize)
  const limit = shallowRef(heldLimit.value) // of the next load
  const loadingMore = computed(() => limit.value > heldLimit.value && !error.value) // else the way back is offered again
  const loadError = computed(() => (error.value ? actionErrorText(error.value, translate('chrome.api.load_chat')) : ''))

  type Addition = (held: PlayerConversation) => Partial<PlayerConversation>
  let added: Addition[] = [] // since the latest load began, which may know nothing of it

  async function reload(): Promise<void> {
    if (!game.canOperate || game.currentRoleId !== roleId) return // a late answer may ask for a chat that was left
    await loadInTurn(async () => {
      const asked = limit.value
      added = []
      const answer = await getPlayerConversation(roleId, asked)
      return { roleId, limit: asked, lists: added.reduce((held, sent) => ({ ...held, ...sent(held) }), answer) }
    })
    lookNow() // a text without an answer may stand there
  }

  watch(() => game.canOperate, reload, { immediate: true })
  watch([() => JSON.stringify(game.role?.player_interactions), () => game.role?.player_note?.action_id], reload)
  watch(() => arrivals.length, reload)
  watch(
    () => Boolean(error.value),
    (hasFailed) => hasFailed && toast(loadError.value),
  )
  onScopeDispose(game.registerConversationRefresh(reload))

  return {
    lists,
    loadError,
    loadingMore,
    hasMore: computed(
      () =>
        heldLimit.value < chatMaxMessages &&
        PAGED_LISTS.some((name) => (lists.value?.[name].length ?? 0) >= heldLimit.value),
    ),
    reload,

    async loadMore(): Promise<void> {
      if (loadingMore.value) return
      limit.value = Math.min(chatMaxMessages, heldLimit.value + chatPageStep)
      await reload()
    },

    /** Shows what was just sent, before any load can know of it. */
    add(sentTo: Addition): void {
      added.push(sentTo)
      const held = data.value
      if (held?.roleId === roleId) data.value = { ...held, lists: { ...held.lists, ...sentTo(held.lists) } }
    },
  }
}
