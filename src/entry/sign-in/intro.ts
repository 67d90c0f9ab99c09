/** The intro of the sign-in page: a cover with a seal slides away, the title is typed, then the form appears. */
import { computed, onBeforeUnmount, ref, watch, type Ref } from 'vue'
import { currentLocale, translate } from '@/app/messages/catalogue'
import { guestModeEnabled } from '@/app/session/guest-session'
import { storeIfRoom } from '@/app/session/store-if-room'

type IntroStage = 'sealed' | 'lifting' | 'typing' | 'revealing' | 'over'

const SEEN = 'login_intro_seen'
const SEALED_MS = 1350
const LIFTING_MS = 600
const LETTER_MS = 150
const REVEALING_MS = 1400

const shouldPlay = (): boolean =>
  !guestModeEnabled() && !matchMedia('(prefers-reduced-motion: reduce)').matches && sessionStorage.getItem(SEEN) !== '1'

interface Intro {
  stage: Readonly<Ref<IntroStage>>
  title: Readonly<Ref<string>> // the part that is typed so far
}

export function useIntro(): Intro {
  const introPlaying = shouldPlay()
  const stage = ref<IntroStage>(introPlaying ? 'sealed' : 'over')
  const typed = ref(0)
  const heroTitle = computed(() => translate('pregame.login.hero_title'))
  const isTyping = computed(() => ['sealed', 'lifting', 'typing'].includes(stage.value))
  let timer: ReturnType<typeof setTimeout> | undefined

  const after = (ms: number, next: () => void): void => {
    timer = setTimeout(next, ms)
  }

  function type(): void {
    stage.value = 'typing'
    typed.value++
    if (typed.value < heroTitle.value.length) return after(LETTER_MS, type)
    stage.value = 'revealing'
    after(REVEALING_MS, end)
  }

  function end(): void {
    clearTimeout(timer)
    stage.value = 'over'
  }

  if (introPlaying) {
    storeIfRoom(sessionStorage, SEEN, '1')
    after(SEALED_MS, () => {
      stage.value = 'lifting'
      after(LIFTING_MS, type)
    })
  }
  watch(currentLocale, end)
  onBeforeUnmount(end)

  return {
    stage,
    title: computed(() => (isTyping.value ? heroTitle.value.slice(0, typed.value) : heroTitle.value)),
  }
}
