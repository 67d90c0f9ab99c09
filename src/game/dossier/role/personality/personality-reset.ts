import { computed, reactive, shallowRef, watch } from 'vue'
import { actionErrorText } from '@/app/api/error-text'
import { apiErrorOf } from '@/app/api/http'
import { sendErrorText } from '@/app/api/lost-answer'
import { resetPersonality } from '@/app/api/player'
import { type CreationDimension, getRoleCreationTags, type PersonalitySelection } from '@/app/api/worlds'
import { currentLocale, translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { chosenValue } from './traits'

export type Personality = ReturnType<typeof usePersonality>

/** What the choices of a personality mean, which comes in the player's language. */
function useDimensions() {
  const game = useGameStore()
  const resource = createAsyncResource<CreationDimension[] | null>(null)

  function load(): void {
    const worldId = game.currentWorldId
    if (!worldId || resource.loaded.value || resource.pending.value) return
    void resource.load(async () => (await getRoleCreationTags(worldId)).dimensions.filter((one) => one.personality))
  }

  watch(currentLocale, () => {
    if (!resource.loaded.value && !resource.pending.value) return
    resource.reset()
    load()
  })

  return { ...resource, load }
}

/** The own resident's personality, and the player's one chance to choose it anew. A choice outlasts a change of tab. */
export function usePersonality(roleId: () => string | null, role: () => ViewerRole | null) {
  const [ui, notify] = [useUiStore(), useNotifyStore()]
  const loader = useDimensions()
  const dimensions = computed(() => loader.data.value ?? [])
  const card = computed(() => role()?.basic_info.background_card ?? null)

  const isAvailable = computed(() => role()?.basic_info.personality_reset_available === true)
  const isPending = computed(() => isAvailable.value && ui.personalityResetPendingFor(roleId()))

  const selection = shallowRef<PersonalitySelection | null>(null) // while the editor is open
  const isSubmitting = shallowRef(false)
  const submitError = shallowRef('')
  const canSubmit = computed(
    () =>
      !isSubmitting.value && dimensions.value.length > 0 && dimensions.value.every(({ key }) => selection.value?.[key]),
  )

  function choose(chosen: PersonalitySelection | null): void {
    selection.value = chosen
    submitError.value = ''
  }

  function edit(): void {
    const held = dimensions.value.map(({ key }) => [key, chosenValue(card.value, key)])
    choose(Object.fromEntries(held.filter(([, value]) => value)))
  }

  const isOnCard = (chosen: PersonalitySelection): boolean =>
    Object.entries(chosen).every(([key, value]) => chosenValue(card.value, key) === value)

  /** A refusal tells that the chance was used before: in another tab, or by the same request, sent twice on the way. */
  function conclude(id: string, refusal?: string): void {
    if (id === roleId()) choose(null)
    unanswered.value = null
    ui.rememberPersonalityResetPending(id)
    notify.pushToast(
      refusal ? { tone: 'yellow', text: refusal } : { text: translate('dossier.role.personality_reset_done') },
    )
  }

  // Only the answer may have been lost: a card that turns into what was sent says so, and there is no second try.
  const unanswered = shallowRef<PersonalitySelection | null>(null)
  watch(
    () => (unanswered.value && isOnCard(unanswered.value) ? roleId() : null),
    (id) => id && conclude(id),
  )

  async function submit(): Promise<void> {
    const id = roleId()
    if (!id || !canSubmit.value) return
    const { temperament = '', social = '', conduct = '', voice = '' } = selection.value ?? {}
    const chosen = { temperament, social, conduct, voice }
    const isChange = !isOnCard(chosen)
    isSubmitting.value = true
    submitError.value = ''
    unanswered.value = null
    try {
      await resetPersonality(id, chosen)
      conclude(id)
    } catch (error) {
      if (id !== roleId()) return
      if (isChange && isOnCard(chosen)) return conclude(id)
      const text = sendErrorText(error, translate('dossier.role.ctx_reset_personality'))
      if (apiErrorOf(error)?.status === 409) conclude(id, text)
      else submitError.value = text
      if (isChange) unanswered.value = chosen
    } finally {
      isSubmitting.value = false
    }
  }

  watch(roleId, () => {
    choose(null)
    unanswered.value = null
  })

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
    isOffered: computed(() => isAvailable.value && !isPending.value),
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
