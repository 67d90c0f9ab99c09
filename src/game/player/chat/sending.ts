import { watch } from 'vue'
import type { PlayerConversation, PlayerMessage } from '@/app/api/player'
import { backendTime } from '@/app/http/backend-clock'
import { translate } from '@/app/messages/catalogue'
import { useReplacingToast } from '@/game/navigation/toasts/replacing-toast'
import { usePlayerMessageSender } from '@/game/shared/messages/player-message-sender'
import { keepWordsApart } from '@/game/shared/messages/sent-text'
import type { Chat } from './chat'

/** Returns the send button's handler: a plain text is sent at once, an urgent one after a confirmation. */
export function useSending(chat: Chat): () => Promise<void> {
  const { sendPlayerMessage, sendPlayerUrgentMessage } = usePlayerMessageSender(useReplacingToast('neutral'))
  const isReady = (): boolean => chat.text.value.trim() !== '' && !chat.busy.value

  async function send(isUrgent: boolean): Promise<void> {
    if (!isReady()) return
    const question = chat.confirmation.value
    chat.showNewest()
    const shown = chat.conversation.lists.value?.messages ?? []
    await chat.exclusively((captured) => {
      const content = captured.value.text.trim()
      return (isUrgent ? sendPlayerUrgentMessage : sendPlayerMessage)(chat.roleId, captured, {
        successText: isUrgent ? translate('chrome.player.chat.urgent_sent') : '',
        done({ seen }) {
          if (chat.confirmation.value === question) chat.closeConfirmation()
          // The next text isn't urgent, unless this success comes late: the player may have chosen "Urgent" again.
          if (isUrgent && chat.busy.value) chat.urgent.value = false
          chat.conversation.add(seen ? addFound(seen) : addUnconfirmed(content, shown))
          if (isUrgent) chat.showSpent()
          else void chat.conversation.reload()
        },
        failed: chat.allowance.reloadQuotaSilently,
      })
    })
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

  // Closes the confirmation when the text field becomes empty, even if an earlier request's late success empties it.
  watch(chat.text, (left) => left.trim() || chat.closeQuestionAbout('urgent'))
  // Also closes the confirmation when the player switches "Urgent" off.
  watch(chat.urgent, (isUrgent) => isUrgent || chat.closeQuestionAbout('urgent'))

  return async () => {
    if (chat.busy.value) return keepWordsApart(chat.text)
    await (chat.urgent.value ? confirmUrgent() : send(false))
  }
}

let sentTexts = 0
const isLoaded = ({ id }: PlayerMessage): boolean => !(Number(id) < 0)

/** Adds a text whose request got no answer, but which was found in the backend's conversation. */
const addFound =
  (text: PlayerMessage) =>
  ({ messages }: PlayerConversation): Partial<PlayerConversation> =>
    messages.some(({ id }) => id === text.id) ? {} : { messages: [...messages, text] }

/** Adds a sent text, unless it is among the loaded messages. `before`: the messages shown when it was sent. */
function addUnconfirmed(content: string, before: PlayerMessage[]) {
  const isSame = (one: PlayerMessage): boolean => one.direction === 'player_to_role' && one.content === content
  const known = new Set(before.map(({ id }) => id))
  // How many earlier messages with the same text are not loaded yet. They will be loaded before this one.
  const awaited = before.filter((one) => isSame(one) && !isLoaded(one)).length
  const text: PlayerMessage = {
    id: -++sentTexts,
    direction: 'player_to_role',
    content,
    created_at: new Date(backendTime()).toISOString(),
    media: null,
    gift: null,
    urgent_action_id: null,
    read_by_role: false,
  }
  return ({ messages }: PlayerConversation): Partial<PlayerConversation> => {
    const brought = messages.filter((one) => isSame(one) && isLoaded(one) && !known.has(one.id)).length
    return brought > awaited ? {} : { messages: [...messages, text] }
  }
}
