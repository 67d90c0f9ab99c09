import { computed, reactive, shallowRef, watch } from 'vue'
import { resetPersonality } from '@/app/api/player'
import { type CreationDimension, getRoleCreationTags, type PersonalitySelection } from '@/app/api/roles'
import { actionErrorText } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { translate } from '@/app/messages/catalogue'
import { follow } from '@/app/sending/follow'
import { useWords } from '@/app/sending/news'
import { EarlierFirst, Unanswered } from '@/app/sending/unanswered'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { chosenValue } from './temperament-and-hobbies'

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
  const unansweredFor = shallowRef<string | null>(null) // whose chance may be used or not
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

  const say = useWords((text, isGood) => {
    if (!isGood && selection.value) submitError.value = text
    else notify.pushToast({ text, tone: isGood ? 'neutral' : 'yellow' })
  })

  /** The chance counts as used from the moment that it leaves, until it is known not to be. */
  async function send(id: string, chosen: PersonalitySelection): Promise<void> {
    ui.rememberPersonalityResetPending(id)
    const close = () => id === roleId() && choose(null)
    await follow(resetPersonality(id, chosen), {
      done() {
        unansweredFor.value = null
        close()
        say(translate('dossier.role.personality_reset_done'), true)
      },
      failed(error) {
        const isUsed = apiErrorOf(error)?.status === 409 // in another tab, or on another device
        const isOpen = error instanceof Unanswered || error instanceof EarlierFirst
        unansweredFor.value = isOpen ? id : null
        if (isUsed) close()
        else if (!isOpen) ui.forgetPersonalityReset(id)
        say(actionErrorText(error, translate('dossier.role.ctx_reset_personality')))
      },
    })
  }

  async function submit(): Promise<void> {
    const id = roleId()
    if (!id || !canSubmit.value) return
    const { temperament = '', social = '', conduct = '', voice = '' } = selection.value ?? {}
    isSubmitting.value = true
    submitError.value = ''
    await send(id, { temperament, social, conduct, voice })
    isSubmitting.value = false
  }

  watch(
    roleId,
    (id) => {
      choose(null)
      const left = id === null ? null : resetPersonality.unanswered(id) // by an earlier page
      unansweredFor.value = left && id
      if (left) void send(...left.args)
    },
    { immediate: true },
  )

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
    isUnanswered: computed(() => unansweredFor.value === roleId()),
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
