import { computed, type MaybeRefOrGetter, ref, toValue, watch } from 'vue'
import { suggestOutfit } from '@/app/api/player'
import { hasText, translate } from '@/app/messages/catalogue'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import type { RoleDetails } from '@/game/core/world/role-details'
import { useRequestFeedback } from '../messages/request-feedback'
import { useInteractionQuota } from './interaction-quota'

interface SuggestionEvents {
  (event: 'submitted', actionId: number): void
  (event: 'busy-change', busy: boolean): void
}

type Interactions = RoleDetails['player_interactions']

export function outfitAnswer(interactions: Interactions, actionId: number | null): string {
  const answer = interactions?.recent?.find(({ action_id }) => action_id === actionId)
  if (!answer) return ''
  const key = `chrome.interactions.outfit_${answer.outcome}`
  return hasText(key) ? translate(key) : answer.outcome
}

/**
 * Lets the player suggest a garment to the resident, who answers later, over the stream. After a success, `next` is
 * called, for example to close the page, unless the player has used the page meanwhile.
 */
export function useOutfitSuggestion(clothingId: MaybeRefOrGetter<string>, emit: SuggestionEvents, next?: () => void) {
  const game = useGameStore()
  const draft = bindPlayerDraft(() => `outfit:${toValue(clothingId)}`, { note: '' })
  const { quota, loading, loadError, loadQuota } = useInteractionQuota()
  const sentActionId = ref<number | null>(null)
  const submitError = ref('')

  const interactions = computed(() => game.role?.player_interactions)
  const answer = computed(() => outfitAnswer(interactions.value, sentActionId.value))
  const statusText = computed(() => {
    if (answer.value) return answer.value
    const waits = sentActionId.value !== null || interactions.value?.outfit_action_id
    return waits ? translate('chrome.interactions.outfit_waiting') : ''
  })

  const tell = useRequestFeedback((text) => (submitError.value = statusText.value ? '' : text))

  async function submit(): Promise<void> {
    const [roleId, garment] = [game.currentRoleId, toValue(clothingId)]
    if (draft.busy.value || statusText.value || !game.canOperate || !roleId) return
    const sent = draft.capture()
    draft.busy.value = true
    submitError.value = ''
    emit('busy-change', true)
    await tell(suggestOutfit(roleId, garment, sent.value.note.trim()), {
      action: 'chrome.interactions.suggest',
      called: 'chrome.api.suggest_outfit',
      done({ action_id }) {
        sent.clear()
        if (garment === toValue(clothingId)) sentActionId.value = action_id
        emit('submitted', action_id)
        game.notePlayerMessageSent()
        void loadQuota()
      },
      next,
      failed: loadQuota, // another device may have used up the quota
    })
    sent.finish()
    emit('busy-change', false)
  }

  function reopen(): Promise<void> {
    if (answer.value) sentActionId.value = null
    submitError.value = ''
    return loadQuota()
  }

  // `recent` contains only the latest answers. When the answer to this suggestion is no longer among them, the
  // suggestion is forgotten. Otherwise the page would wait for the answer for ever.
  watch(
    () => {
      const { outfit_action_id: open, recent = [] } = interactions.value ?? {}
      return sentActionId.value !== null && [open, ...recent.map((one) => one.action_id)].includes(sentActionId.value)
    },
    (isNamed) => isNamed || (sentActionId.value = null),
  )
  watch(statusText, (text) => {
    if (text) submitError.value = '' // the suggestion has arrived after all, so the error is outdated
  })
  watch(
    () => toValue(clothingId),
    () => {
      sentActionId.value = null
      submitError.value = ''
    },
  )
  // The page may stay open until the next day. Before a hard reset, the client may have missed interactions.
  watch([() => game.hardResetRevision, () => game.quotaDay], loadQuota, { immediate: true })

  return {
    note: draft.field('note'),
    busy: draft.busy,
    wasSent: computed(() => sentActionId.value !== null),
    quota,
    loading,
    loadError,
    submitError,
    statusText,
    loadQuota,
    submit,
    reopen,
  }
}
