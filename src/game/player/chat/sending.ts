import { translate } from '@/app/messages/catalogue'
import { usePlayerMessageSender } from '@/game/shared/messages/player-message-sender'
import type { Chat } from './chat'

/** Gives what the send button does: a plain text goes at once, an urgent one after a question. */
export function useSending(chat: Chat): () => Promise<void> {
  const { sendPlayerMessage, sendPlayerUrgentMessage } = usePlayerMessageSender()
  const isReady = (): boolean => chat.text.value.trim() !== '' && !chat.busy.value

  const sendBy = async (post: typeof sendPlayerMessage): Promise<boolean> =>
    isReady() &&
    chat.exclusively(async (sent) => {
      await post(chat.roleId, sent.value.text.trim())
      sent.clear()
      chat.closeConfirmation()
    })

  async function sendPlain(): Promise<void> {
    if (!(await sendBy(sendPlayerMessage))) return
    chat.showNewest()
    await chat.conversation.reload()
  }

  async function sendUrgent(): Promise<void> {
    if (!(await sendBy(sendPlayerUrgentMessage))) return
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
      run: sendUrgent,
    }
  }

  return () => (chat.urgent.value ? confirmUrgent() : sendPlain())
}
