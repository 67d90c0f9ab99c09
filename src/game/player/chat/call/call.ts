import { computed, shallowRef, watch } from 'vue'
import { hangUpCall, sayCallLine, startCall } from '@/app/api/player'
import { abortableSleep } from '@/app/http/retry'
import { translate } from '@/app/messages/catalogue'
import { outcomeOf } from '@/app/sending/failure'
import { MAX_READ_LAG_MS } from '@/app/sending/outcome'
import { trackEvent } from '@/app/telemetry/analytics'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { keepWordsApart, removeSentText } from '@/game/shared/messages/sent-text'
import type { Chat } from '../chat'
import {
  activeCall,
  type CallFacts,
  callLinesFor,
  callLineStatus,
  describeCallCard,
  findConnectingCall,
  NO_CONTACT,
  pendingCallActionId,
  playerLinesOf,
  playerMaySpeak,
  type SentCallLine,
} from './call-state'
import { useCallTranscripts } from './call-transcripts'

const STATUS_TEXTS = {
  dialing: 'chrome.player.chat.call_dialing_bar',
  connecting: 'chrome.player.chat.call_connecting_bar',
  ringing: 'chrome.player.chat.call_ringing',
  listening: 'chrome.player.chat.call_waiting_role',
  speaking: 'chrome.player.chat.call_your_turn',
  sending: 'chrome.player.chat.call_line_sending',
  hangingUp: 'chrome.player.chat.call_hanging_up',
}

type CallStep = keyof typeof STATUS_TEXTS

interface LineDraft {
  text: string
  pressed: SentCallLine | null // a sent line without a known result; saying the same again repeats this request
}

export type Call = ReturnType<typeof useCall>

/** The player's side of a call. Only the backend moves the call from one phase to the next. */
export function useCall(chat: Chat) {
  const { roleId, conversation } = chat
  const [game, ui] = [useGameStore(), useUiStore()]
  const { transcripts, transcriptsCurrent } = useCallTranscripts(roleId, chat.toast)
  const draft = bindPlayerDraft<LineDraft>('call-line', { text: '', pressed: null })
  const [line, pressed] = [draft.field('text'), draft.field('pressed')]
  const sentLine = shallowRef<SentCallLine | null>(null)
  const hangingUp = shallowRef<number | null>(null)
  const lastCallId = shallowRef<number | null>(null)

  const contact = computed(() => game.role?.player_contact ?? NO_CONTACT)
  const facts = computed((): CallFacts => ({
    contact: contact.value,
    transcripts: transcripts.value,
    transcriptsCurrent: transcriptsCurrent.value,
    sentLine: sentLine.value,
    now: chat.now.value,
  }))
  const entries = computed(() => conversation.lists.value?.calls ?? [])
  const active = computed(() => activeCall(contact.value))
  const connecting = computed(() => (active.value ? null : findConnectingCall(entries.value, facts.value)))
  const namedCallId = computed(() => active.value?.action_id ?? pendingCallActionId(contact.value))
  const callId = computed(() => (active.value ?? connecting.value)?.action_id ?? namedCallId.value)
  const sentStatus = computed(() => sentLine.value && callLineStatus(sentLine.value, facts.value))

  const step = computed((): CallStep | null => {
    if (callId.value === null) return null
    if (hangingUp.value === callId.value) return 'hangingUp'
    if (!active.value)
      return connecting.value?.delivered && callId.value !== namedCallId.value ? 'connecting' : 'dialing'
    if (active.value.phase === 'ringing') return 'ringing'
    const isSending = sentLine.value?.actionId === callId.value && sentStatus.value === 'pending'
    if (isSending || !playerMaySpeak(active.value)) return 'listening'
    return chat.busy.value ? 'sending' : 'speaking'
  })
  const status = computed(() => (step.value ? translate(STATUS_TEXTS[step.value], { name: chat.name.value }) : ''))

  const blockedReason = computed(() => {
    const reason = game.rolePublicStatuses[roleId]?.call_block_reason
    return reason ? translate('chrome.player.chat.call_blocked', { name: chat.name.value, reason }) : null
  })

  watch(sentStatus, (now) => now === 'recorded' && (sentLine.value = null))
  watch(blockedReason, (reason) => reason && chat.closeQuestionAbout('call'))
  watch(line, (text) => text || (pressed.value = null))
  watch(
    callId,
    (id) => {
      if (hangingUp.value !== id) hangingUp.value = null
      if (id === null) return
      lastCallId.value = id
      chat.closeConfirmation()
      if (sentLine.value?.actionId !== id) sentLine.value = null
    },
    { immediate: true },
  )
  // The call page shows how the call ended only until the player leaves the page.
  watch(
    () => ui.playerPage,
    () => (lastCallId.value = callId.value),
  )
  // Reloads the chat if the call is missing there. Another tab may have placed it, or `startCall` got no answer.
  watch(namedCallId, (id) => id === null || entries.value.some(({ action_id }) => action_id === id) || chat.showSpent())

  function isBlocked(): boolean {
    if (blockedReason.value) chat.toast(blockedReason.value)
    return blockedReason.value !== null
  }

  async function dial(): Promise<void> {
    if (chat.busy.value || step.value || isBlocked()) return
    const cost = await chat.ensureQuotaFor('call_cost')
    if (cost === null) return
    chat.confirmation.value = {
      about: 'call',
      text: translate('chrome.player.chat.call_confirm', { name: chat.name.value, n: cost }),
      confirmLabel: translate('chrome.player.chat.call'),
      run: startCallNow,
    }
  }

  async function startCallNow(): Promise<void> {
    if (isBlocked()) return chat.closeConfirmation()
    chat.showNewest()
    await chat.exclusively(() =>
      chat.tell(startCall(roleId), {
        action: 'chrome.api.send_message',
        called: 'chrome.api.call',
        done(placed) {
          chat.closeQuestionAbout('call')
          trackEvent('player.call_started', { role_id: roleId, landlord_action_id: placed.action_id })
          conversation.add(({ calls }) =>
            calls.some(({ action_id }) => action_id === placed.action_id)
              ? {}
              : { calls: [...calls, { ...placed, delivered: false }] },
          )
          chat.showSpent()
        },
        failed: chat.allowance.reloadQuotaSilently,
      }),
    )
  }

  async function say(): Promise<void> {
    const [content, actionId] = [line.value.trim(), callId.value]
    if (!content || actionId === null) return
    if (step.value !== 'speaking') return keepWordsApart(line)
    const isRepeat = pressed.value?.actionId === actionId && pressed.value.content === content
    const playerLinesBefore = playerLinesOf(actionId, facts.value).length
    const said = (isRepeat && pressed.value) || { actionId, content, playerLinesBefore }
    pressed.value = said
    const sent = draft.capture()
    await chat.exclusively(() =>
      chat.tell(sayCallLine(roleId, content, { id: actionId, linesBefore: said.playerLinesBefore }), {
        action: 'chrome.api.send_message',
        called: 'chrome.api.call_line',
        done() {
          if (callId.value !== null && callId.value !== actionId) return // the text field now belongs to another call
          sentLine.value = said
          removeSentText(sent)
          pressed.value = null
        },
      }),
    )
  }

  async function hangUp(): Promise<void> {
    const id = callId.value
    if (chat.busy.value || hangingUp.value !== null || id === null) return
    hangingUp.value = id
    const isOver = async (error: unknown) => {
      // If the call may already be over, waits until the stream has had time to report that.
      if (outcomeOf(error, false) === 'maybeAlreadyDone') await abortableSleep(MAX_READ_LAG_MS)
      if (callId.value === id) throw error // else the call is over, which is what the player wanted
    }
    await chat.exclusively(() =>
      chat.tell(hangUpCall(roleId).catch(isOver), {
        action: 'chrome.api.send_message',
        called: 'chrome.api.hang_up',
        done() {},
        failed: () => void (hangingUp.value = null),
      }),
    )
  }

  return {
    facts,
    line,
    inCall: computed(() => step.value !== null),
    locked: computed(() => step.value !== 'speaking'),
    status,
    placeholder: computed(() =>
      step.value === 'hangingUp' || step.value === 'listening'
        ? status.value
        : translate('chrome.player.chat.call_line_placeholder'),
    ),
    blockedReason,
    /** The lines of the running call, or of the one that has just ended: its last words must stay readable. */
    lines: computed(() => (lastCallId.value === null ? [] : callLinesFor(lastCallId.value, facts.value))),
    ending: computed(() => {
      const entry = entries.value.find(({ action_id }) => action_id === lastCallId.value)
      return entry && !step.value ? describeCallCard(entry, chat.name.value, facts.value).note : ''
    }),
    dial,
    say,
    hangUp,
  }
}
