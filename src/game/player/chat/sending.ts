import { translate } from '@/app/messages/catalogue'
import { usePlayerMessageSender } from '@/game/shared/messages/player-message-sender'
import { usePlayerToast } from '../toast'
import type { Chat } from './chat'

/** Gives what the send button does: a plain text goes at once, an urgent one after a question. */
export function useSending(chat: Chat): () => Promise<void> {
  const { sendPlayerMessage, sendPlayerUrgentMessage } = usePlayerMessageSender(usePlayerToast())
  const isReady = (): boolean => chat.text.value.trim() !== '' && !chat.busy.value

  async function send(isUrgent: boolean): Promise<void> {
    if (!isReady()) return
    await chat.exclusively((sent) =>
      (isUrgent ? sendPlayerUrgentMessage : sendPlayerMessage)(chat.roleId, sent.value.text.trim(), {
        said: isUrgent ? translate('chrome.player.chat.urgent_sent') : '',
        done() {
          sent.clear()
          chat.closeConfirmation()
          if (isUrgent) chat.showSpent()
          else showPlainSent()
        },
        failed: chat.allowance.recount,
      }),
    )
  }

  function showPlainSent(): void {
    chat.showNewest()
    void chat.conversation.reload()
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
