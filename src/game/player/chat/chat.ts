import { computed, type MaybeRefOrGetter, onScopeDispose, shallowRef, toValue, watch } from 'vue'
import { backendTime } from '@/app/http/backend-clock'
import { translate } from '@/app/messages/catalogue'
import { watchScreen } from '@/app/sending/untouched-screen'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import type { DraftCapture } from '@/game/core/stores/player-drafts'
import { useReplacingToast } from '@/game/navigation/toasts/replacing-toast'
import { useUiStore } from '@/game/navigation/ui-store'
import { useRequestFeedback } from '@/game/shared/messages/request-feedback'
import { useAllowance } from './allowance'
import { useConversation } from './conversation'
import { type Cost, ensureQuotaFor } from './ensure-quota'

const CLOCK_TICK_MS = 60_000

export interface ChatConfirmation {
  about: 'urgent' | 'call' | 'shop'
  text: string
  confirmLabel: string
  run(): unknown
}

export type Chat = ReturnType<typeof useChat>

/**
 * The state of the chat between the player and a resident. It is shared by the text field, the calls and the pages that
 * open over the messages. `showNewest` scrolls to the newest message.
 */
export function useChat(roleId: string, roleName: MaybeRefOrGetter<string>, showNewest: () => void) {
  const [game, ui, toast] = [useGameStore(), useUiStore(), useReplacingToast('neutral')]
  const conversation = useConversation(roleId, toast)
  const allowance = useAllowance(roleId, toast)
  const draft = bindPlayerDraft('message', { text: '', urgent: false })
  const confirmation = shallowRef<ChatConfirmation | null>(null)
  const closeConfirmation = (): void => void (confirmation.value = null)
  const closeQuestionAbout = (about: ChatConfirmation['about']): void =>
    void (confirmation.value?.about === about && closeConfirmation())

  const now = shallowRef(backendTime())
  const clock = setInterval(() => (now.value = backendTime()), CLOCK_TICK_MS)
  onScopeDispose(() => clearInterval(clock))
  watch(() => ui.playerPage, closeConfirmation, { flush: 'sync' })

  /**
   * Loads the quota. Returns false if this fails, or if the player does something else meanwhile: no page or question
   * should open then.
   */
  async function awaitQuota(): Promise<boolean> {
    const isUntouched = watchScreen()
    return (await allowance.loadQuota()) && isUntouched()
  }

  /** Sends a request for a message or call, unless another one is still running. */
  async function exclusively(act: (sent: DraftCapture<{ text: string }>) => Promise<boolean>): Promise<boolean> {
    if (draft.busy.value) return false
    const sent = draft.capture()
    draft.busy.value = true
    try {
      return await act(sent)
    } finally {
      sent.finish()
    }
  }

  /** Reloads the quota and the messages, after an action that may have changed them. */
  function showSpent(): void {
    if (game.currentRoleId === roleId) game.notePlayerMessageSent()
    void allowance.loadQuota()
    void conversation.reload()
  }

  return {
    roleId,
    name: computed(() => toValue(roleName) || translate('chrome.role_fallback')),
    now,
    conversation,
    allowance,
    text: draft.field('text'),
    urgent: draft.field('urgent'),
    busy: draft.busy,
    capture: draft.capture,
    confirmation,
    closeConfirmation,
    closeQuestionAbout,
    toast,
    showNewest,
    showSpent,
    ensureQuotaFor: (cost: Cost) => ensureQuotaFor(cost, { allowance, awaitQuota, now, confirmation, toast }),
    exclusively,
    tell: useRequestFeedback(useReplacingToast('neutral')),
    async openQuotaPage(screenId: 'player.gesture' | 'player.note'): Promise<void> {
      if (allowance.quota.value || (await awaitQuota())) ui.openScreen(screenId)
    },
  }
}
