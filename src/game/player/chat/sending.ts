import { watch } from 'vue'
import type { PlayerConversation, PlayerMessage } from '@/app/api/player'
import { backendTime } from '@/app/http/backend-clock'
import { translate } from '@/app/messages/catalogue'
import { useToastWords } from '@/game/navigation/toasts/replaced-warning'
import { usePlayerMessageSender } from '@/game/shared/messages/player-message-sender'
import type { Chat } from './chat'

/** Gives what the send button does: a plain text goes at once, an urgent one after a question. */
export function useSending(chat: Chat): () => Promise<void> {
  const { sendPlayerMessage, sendPlayerUrgentMessage } = usePlayerMessageSender(useToastWords('neutral'))
  const isReady = (): boolean => chat.text.value.trim() !== '' && !chat.busy.value

  async function send(isUrgent: boolean): Promise<void> {
    if (!isReady()) return
    const answered = chat.confirmation.value
    chat.showNewest()
    const shown = chat.conversation.lists.value?.messages ?? []
    await chat.exclusively((sent) => {
      const content = sent.value.text.trim()
      return (isUrgent ? sendPlayerUrgentMessage : sendPlayerMessage)(chat.roleId, sent, {
        said: isUrgent ? translate('chrome.player.chat.urgent_sent') : '',
        done({ seen }) {
          if (chat.confirmation.value === answered) chat.closeConfirmation()
          chat.conversation.add(seen ? seenText(seen) : sentText(content, shown))
          if (isUrgent) chat.showSpent()
          else void chat.conversation.reload()
        },
        failed: chat.allowance.recount,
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

  // It may have gone by an earlier press, whose end came late.
  watch(chat.text, (left) => left.trim() || chat.closeQuestionAbout('urgent'))

  return () => (chat.urgent.value ? confirmUrgent() : send(false))
}

let sentTexts = 0
const isLoaded = ({ id }: PlayerMessage): boolean => !(Number(id) < 0)

/** A text that was seen to have arrived may stand there already. */
const seenText =
  (text: PlayerMessage) =>
  ({ messages }: PlayerConversation): Partial<PlayerConversation> =>
    messages.some(({ id }) => id === text.id) ? {} : { messages: [...messages, text] }

/** The text as it is shown until a load has brought it. `before`: what was shown when it was sent. */
function sentText(content: string, before: PlayerMessage[]) {
  const isSame = (one: PlayerMessage): boolean => one.direction === 'player_to_role' && one.content === content
  const known = new Set(before.map(({ id }) => id))
  const awaited = before.filter((one) => isSame(one) && !isLoaded(one)).length // the same words, sent just before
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
