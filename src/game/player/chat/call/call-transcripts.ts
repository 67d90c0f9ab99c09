import { computed, watch } from 'vue'
import { type CallTranscripts, getPlayerCalls } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { lookNow } from '@/app/sending/outcome'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import type { Say } from '@/game/navigation/toasts/replacing-toast'
import { useRepeatedLoad } from '@/game/shared/messages/repeated-load'

/** Loads the transcripts of the calls. The stream only tells that they have changed. */
export function useCallTranscripts(roleId: string, toast: Say) {
  const game = useGameStore()
  const { data: held, error, lastingError, loadInTurn, reset } = createAsyncResource<CallTranscripts | null>(null)
  const digest = computed(() => game.role?.player_contact?.transcripts_digest)

  const reloadTranscripts = useRepeatedLoad(
    () => loadInTurn(async () => (await getPlayerCalls(roleId, held.value?.digest)) ?? held.value),
    () => Boolean(error.value) || digest.value === held.value?.digest,
  )

  function load(): void {
    const contact = game.role?.player_contact
    if (!game.canOperate || !contact || digest.value === held.value?.digest) return
    if (contact.call || contact.recent_calls.length) void reloadTranscripts()
    else reset({ digest: contact.transcripts_digest, calls: [] })
  }
  watch([digest, () => game.canOperate], load, { immediate: true })
  watch(held, lookNow) // new transcripts may show that a line was sent, although its request got no answer

  watch(
    () => Boolean(lastingError.value), // the player is told only once, although failed loads are repeated
    (hasFailed) =>
      hasFailed && toast(actionErrorText(lastingError.value, translate('chrome.api.load_call_transcripts'))),
  )

  return {
    transcripts: computed(() => new Map(held.value?.calls.map(({ action_id, lines }) => [action_id, lines]))),
    transcriptsCurrent: computed(() => held.value?.digest === digest.value),
  }
}
