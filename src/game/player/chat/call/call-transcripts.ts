import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { getPlayerCalls } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import type { Toast } from '../../toast'
import type { SpokenLine } from './call-state'

const RETRY_DELAYS = [2000, 5000, 10_000]

/** The words of the calls. The stream only says that they have changed. */
export function useCallTranscripts(roleId: string, toast: Toast) {
  const game = useGameStore()
  const transcripts = shallowRef<ReadonlyMap<number, SpokenLine[]>>(new Map())
  const knownDigest = shallowRef<string | null>(null)
  const digest = computed(() => game.role?.player_contact?.transcripts_digest)
  let [isAlive, isRunning, retries] = [true, false, 0]
  let retry: ReturnType<typeof setTimeout> | undefined

  async function load(): Promise<void> {
    retry = undefined
    const contact = game.role?.player_contact
    if (!game.canOperate || !contact || isRunning || digest.value === knownDigest.value) return
    if (!contact.call && !contact.recent_calls.length) {
      transcripts.value = new Map()
      knownDigest.value = contact.transcripts_digest
      return
    }
    isRunning = true
    try {
      const answer = await getPlayerCalls(roleId, knownDigest.value)
      if (answer) {
        transcripts.value = new Map(answer.calls.map(({ action_id, lines }) => [action_id, lines]))
        knownDigest.value = answer.digest
      }
      retries = 0
    } catch (error) {
      return void (isAlive && tryLater(error))
    } finally {
      isRunning = false
    }
    if (isAlive && digest.value !== contact.transcripts_digest) await load()
  }

  function tryLater(error: unknown): void {
    const delay = RETRY_DELAYS[retries++]
    if (delay) retry = setTimeout(load, delay)
    else toast(actionErrorText(error, translate('chrome.api.load_call_transcripts')))
  }

  watch(
    [digest, () => game.canOperate],
    () => {
      if (retry !== undefined) return // it will see the newest digest
      retries = 0
      void load()
    },
    { immediate: true },
  )
  onScopeDispose(() => {
    isAlive = false
    clearTimeout(retry)
  })

  return { transcripts, transcriptsCurrent: computed(() => knownDigest.value === digest.value) }
}
