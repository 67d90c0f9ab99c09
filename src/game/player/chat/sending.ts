import type { PlayerMessage } from '@/app/api/player'
import { translate } from '@/app/messages/catalogue'
import { usePlayerMessageSender } from '@/game/shared/messages/player-message-sender'
import type { Chat } from './chat'

/** Gives what the send button does: a plain text goes at once, an urgent one after a question. */
export function useSending(chat: Chat): () => Promise<void> {
  const { sendPlayerMessage, sendPlayerUrgentMessage } = usePlayerMessageSender()
  const isReady = (): boolean => chat.text.value.trim() !== '' && !chat.busy.value

  async function send(isUrgent: boolean): Promise<void> {
    if (!isReady()) return
    await chat.exclusively((sent) => {
      const content = sent.value.text.trim()
      const isLikeIt = (one: PlayerMessage): boolean =>
        one.direction === 'player_to_role' && one.content === content && (one.urgent_action_id !== null) === isUrgent
      return chat.sendOnce({
        name: `${isUrgent ? 'urgent' : 'plain'} ${content}`,
        tracesIn: ({ messages }) => messages.filter(isLikeIt).map(({ id }) => id),
        send: () => (isUrgent ? sendPlayerUrgentMessage : sendPlayerMessage)(chat.roleId, content),
        done() {
          sent.clear()
          chat.closeConfirmation()
          if (isUrgent) tellUrgentSent()
          else showPlainSent()
        },
      })
    })
  }

  function showPlainSent(): void {
    chat.showNewest()
    void chat.conversation.reload()
  }

  function tellUrgentSent(): void {
    chat.toast(translate('chrome.player.chat.urgent_sent'))
    chat.showSpent()
  }

  async function confirmUrgent(): Promise<void> {
    const cost = isReady() ? await chat.ensureQuotaFor('urgent_message_cost') : null
    if (cost === null) return
    chat.confirmation.value = {
      about: 'urgent',
      text: translate('chrome.player.chat.urgent_confirm', { name: chat.name.value, n: cost }),
      confirmLabel: translate('chrome.player.chat.send'),
      run: () => send(true),
    }
  }

  return () => (chat.urgent.value ? confirmUrgent() : send(false))
}
