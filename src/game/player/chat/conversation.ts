import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { getPlayerConversation, type PlayerConversation } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createFailureNote } from '@/game/core/stores/failed-loads'
import { useGameStore } from '@/game/core/stores/game-store'
import { createLanguageNote } from '@/game/core/stores/language-loads'
import type { Toast } from '../toast'

const chatFirstPageSize = 20
const chatPageStep = 30
const chatMaxMessages = 200

const PAGED_LISTS = ['messages', 'declutter_requests', 'calls', 'sticky_notes', 'interactions'] as const

export type Conversation = ReturnType<typeof useConversation>

/** The newest entries between the player and the resident. Every load replaces them whole. */
export function useConversation(roleId: string, toast: Toast) {
  const game = useGameStore()
  const lists = shallowRef<PlayerConversation | null>(null)
  const heldLimit = shallowRef(chatFirstPageSize)
  const limit = shallowRef(chatFirstPageSize) // of the next load
  const loadError = shallowRef('')
  const noteFailure = createFailureNote()
  const noteLanguage = createLanguageNote()
  let isAlive = true
  let isStale = false
  let running: Promise<void> | null = null

  async function load(): Promise<void> {
    const asked = limit.value
    loadError.value = ''
    noteFailure(null)
    noteLanguage(reload)
    try {
      lists.value = await getPlayerConversation(roleId, asked)
      heldLimit.value = asked
    } catch (error) {
      if (limit.value === asked) limit.value = heldLimit.value // the way back is offered again
      loadError.value = actionErrorText(error, translate('chrome.api.load_chat'))
      if (!isAlive) return
      noteFailure(reload)
      toast(loadError.value)
    }
  }

  async function loadWhileStale(): Promise<void> {
    while (isStale && isAlive) {
      isStale = false
      await load()
    }
    running = null
  }

  /** Never two loads at once: all who ask during one share the next. */
  async function reload(): Promise<void> {
    if (!game.canOperate || !isAlive) return
    isStale = true
    await (running ??= loadWhileStale())
  }

  const loadingMore = computed(() => limit.value > heldLimit.value)

  watch(() => game.canOperate, reload, { immediate: true })
  watch([() => JSON.stringify(game.role?.player_interactions), () => game.role?.player_note?.action_id], reload)
  const unregister = game.registerConversationRefresh(reload)
  onScopeDispose(() => {
    isAlive = false
    unregister()
  })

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

    /** Shows a call that was just placed, before any load can know of it. */
    addCall(call: PlayerConversation['calls'][number]): void {
      const held = lists.value
      if (held?.calls.every(({ action_id }) => action_id !== call.action_id))
        lists.value = { ...held, calls: [...held.calls, call] }
    },
  }
}
