/**
 * Texts, notes, gestures and calls take effect, and cost, each time they are sent: the backend knows no id of them. When
 * an answer is lost, the conversation tells whether the thing has arrived, and is asked before the same goes out again.
 */
import { watch } from 'vue'
import { apiErrorOf } from '@/app/api/http'
import { isAnswerLost } from '@/app/api/lost-answer'
import type { PlayerConversation } from '@/app/api/player'
import { translate } from '@/app/messages/catalogue'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import type { Conversation } from './conversation'

interface Deed<Receipt> {
  name: string // alike for what must not be done twice
  tracesIn(lists: PlayerConversation): number[] // the ids of all entries that it might have left
  send(): Promise<Receipt>
  done(receipt: Receipt | null): void // null if the conversation tells of it, not the answer
}

/** Fails as the request does. Even then the deed may turn out done later. */
export type SendOnce = <Receipt>(deed: Deed<Receipt>) => Promise<void>

interface Unanswered {
  error: unknown
  newestBefore: number // of its traces; Infinity while the conversation had not been read
  tracesIn: Deed<unknown>['tracesIn']
  arrived(): void
}

/** The refusal may be the echo of the same request, which a browser sends again by itself when a connection breaks. */
const isConflict = (error: unknown): boolean => apiErrorOf(error)?.status === 409

const unanswered = new Map<string, Unanswered>() // outlives the chat, as what was typed does

export function useSendOnce(roleId: string, { lists, loadError, reload }: Conversation): SendOnce {
  const notify = useNotifyStore()
  const newestOf = (tracesIn: Deed<unknown>['tracesIn']): number =>
    lists.value ? Math.max(0, ...tracesIn(lists.value)) : Infinity

  function settle(): void {
    for (const [key, { newestBefore, tracesIn, arrived }] of unanswered) {
      if (!key.startsWith(`${roleId} `) || newestOf(tracesIn) <= newestBefore) continue
      unanswered.delete(key)
      notify.toasts = notify.toasts.filter(({ text }) => text !== translate('common.error_unanswered')) // now it is known
      arrived()
    }
  }
  watch(lists, settle, { flush: 'sync' })

  return async ({ name, tracesIn, send, done }) => {
    const key = `${roleId} ${name}`
    const earlier = unanswered.get(key)
    const newestBefore = earlier?.newestBefore ?? newestOf(tracesIn)
    const arrived = () => done(null)
    if (earlier) {
      unanswered.set(key, { ...earlier, arrived })
      await reload()
      if (!unanswered.has(key)) return
      const isUnclear = earlier.newestBefore === Infinity && newestOf(tracesIn) > 0 // by now the player can see it
      if (isUnclear) unanswered.set(key, { ...earlier, newestBefore: newestOf(tracesIn), arrived })
      if (isUnclear || loadError.value) throw earlier.error
    }
    let receipt
    try {
      receipt = await send()
    } catch (error) {
      if (!isAnswerLost(error) && !isConflict(error)) throw error
      unanswered.set(key, { error, newestBefore, tracesIn, arrived })
      settle() // the world may have told of it before the request was given up
      if (!unanswered.has(key)) return
      void reload()
      throw error
    }
    unanswered.delete(key)
    done(receipt)
  }
}
