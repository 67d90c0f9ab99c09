import { computed, reactive, shallowRef } from 'vue'
import { resetPersonality } from '@/app/api/player'
import { type CreationDimension, getRoleCreationTags, type PersonalitySelection } from '@/app/api/roles'
import { actionErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { Unanswered } from '@/app/sending/unanswered'
import { keptRef } from '@/app/session/kept'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { bindPlayerDraft, useGameStore } from '@/game/core/stores/game-store'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { useRequestFeedback } from '@/game/shared/messages/request-feedback'
import { chosenValue } from './temperament-and-hobbies'

export type Personality = ReturnType<typeof usePersonality>

/** The dimensions of a personality with their options, which the backend sends in the player's language. */
function useDimensions() {
  const game = useGameStore()
  const resource = createAsyncResource<CreationDimension[] | null>(null)

  function load(): void {
    const worldId = game.currentWorldId
    if (!worldId || resource.loaded.value || resource.pending.value) return
    void resource.load(async () => (await getRoleCreationTags(worldId)).dimensions.filter((one) => one.personality))
  }

  return { ...resource, load }
}

/** The personality of the player's resident, and the player's one chance to choose it anew. */
export function usePersonality(roleId: () => string | null, role: () => ViewerRole | null) {
  const [ui, notify] = [useUiStore(), useNotifyStore()]
  const loader = useDimensions()
  const dimensions = computed(() => loader.data.value ?? [])
  const card = computed(() => role()?.basic_info.background_card ?? null)

  const isAvailable = computed(() => role()?.basic_info.personality_reset_available === true)
  const isPending = computed(() => isAvailable.value && ui.personalityResetPendingFor(roleId()))
  const isOffered = computed(() => isAvailable.value && !isPending.value)

  const draft = bindPlayerDraft<{ selection: PersonalitySelection | null }>('personality', { selection: null })
  const lastSelection = draft.field('selection')
  const selection = computed(() => (isOffered.value ? lastSelection.value : null)) // null unless the editor is open
  const isSubmitting = shallowRef(false)
  const submitError = shallowRef('')
  const unsureOf = keptRef<string | null>('unanswered_personality', null) // the resident whose request got no answer
  const canSubmit = computed(
    () =>
      !isSubmitting.value && dimensions.value.length > 0 && dimensions.value.every(({ key }) => selection.value?.[key]),
  )

  function choose(chosen: PersonalitySelection | null): void {
    lastSelection.value = chosen
    submitError.value = ''
  }

  function edit(): void {
    const held = dimensions.value.map(({ key }) => [key, chosenValue(card.value, key)])
    choose(Object.fromEntries(held.filter(([, value]) => value)))
  }

  const tell = useRequestFeedback((text, isGood) => {
    if (!isGood && selection.value) submitError.value = text
    else notify.pushToast({ text, tone: isGood ? 'neutral' : 'yellow' })
  })

  async function submit(): Promise<void> {
    const id = roleId()
    if (!id || !canSubmit.value) return
    const { temperament = '', social = '', conduct = '', voice = '' } = selection.value ?? {}
    const sent = draft.capture()
    function settle(): void {
      ui.rememberPersonalityResetPending(id)
      unsureOf.value = null
      sent.set('selection', null)
    }
    isSubmitting.value = true
    submitError.value = ''
    const sending = resetPersonality(id, { temperament, social, conduct, voice }).catch((error: unknown) => {
      if (error instanceof Unanswered) unsureOf.value = id
      // A 409 means that the personality was already reset, so the earlier request has worked, although no answer came.
      else if (unsureOf.value === id && apiErrorOf(error)?.status === 409) settle()
      throw error
    })
    await tell(sending, {
      action: 'dossier.role.ctx_reset_personality',
      successText: translate('dossier.role.personality_reset_done'),
      done: settle,
    })
    isSubmitting.value = false
  }

  return reactive({
    card,
    dimensions,
    isLoading: loader.pending,
    loadError: computed(() =>
      loader.error.value ? actionErrorText(loader.error.value, translate('dossier.role.ctx_load_personality')) : '',
    ),
    loadDimensions: loader.load,

    isAvailable,
    isPending,
    isOffered,
    selection,
    isSubmitting,
    submitError,
    canSubmit,
    edit,
    choose,
    cancel: (): void => choose(null),
    submit,
  })
}
