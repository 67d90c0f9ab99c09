/** Follows the ui store to the page that is open: loads it, finds the reader's place, and looks out for new posts. */
import { computed, nextTick, onBeforeUnmount, onMounted, shallowRef, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import type { MomentsTarget } from '@/game/navigation/view'
import { pageKey, useMomentsStore } from './moments-store'
import type { LoadKind } from './page-content'

const CHECK_EVERY_MS = 30_000

interface Scroller {
  top(): number
  scrollTo(top: number): void
  showComments(): void
}

export function useShownPage(scroller: Scroller) {
  const ui = useUiStore()
  const game = useGameStore()
  const store = useMomentsStore()

  const target = computed((): MomentsTarget | null => {
    const own: MomentsTarget = { kind: 'profile', id: game.currentRoleId ?? '', commentId: null }
    return ui.momentsTrail.at(-1) ?? (ui.momentsChannel === 'mine' ? own : null)
  })
  const channel = computed(() => (target.value?.kind === 'profile' ? 'city' : ui.momentsChannel))
  const key = computed(() => pageKey(target.value, channel.value))
  const load = (kind: LoadKind) => store.load(key.value, target.value, channel.value, kind)

  store.selectRole(game.currentRoleId)
  const page = shallowRef(store.page(key.value))
  const offline = shallowRef(!navigator.onLine)
  let visit = 0

  function leave(): void {
    visit += 1
    page.value.scrollTop = scroller.top()
  }

  async function show(): Promise<void> {
    const thisVisit = visit
    store.selectRole(game.currentRoleId)
    const shown = (page.value = store.page(key.value))
    const { kind = 'feed', commentId = null } = target.value ?? {}
    if (!shown.loaded) await load('first')
    else if (kind === 'feed' || kind === 'profile') void load('check')
    await nextTick()
    if (thisVisit !== visit) return
    scroller.scrollTo(shown.scrollTop)
    if (kind === 'post' && commentId !== null && !shown.scrollTop) scroller.showComments()
  }

  async function refresh(): Promise<void> {
    const thisVisit = visit
    if ((await load('refresh')) && thisVisit === visit) scroller.scrollTo((page.value.scrollTop = 0))
  }

  function check(): void {
    offline.value = !navigator.onLine
    if (!target.value && !offline.value && !document.hidden) void load('check')
  }

  void show()
  watch([key, () => game.currentRoleId], () => {
    leave()
    void show()
  })

  let timer: ReturnType<typeof setInterval> | undefined
  onMounted(() => {
    timer = setInterval(() => page.value.error || check(), CHECK_EVERY_MS)
    window.addEventListener('online', check)
    window.addEventListener('offline', check)
    document.addEventListener('visibilitychange', check)
  })
  onBeforeUnmount(() => {
    leave()
    clearInterval(timer)
    window.removeEventListener('online', check)
    window.removeEventListener('offline', check)
    document.removeEventListener('visibilitychange', check)
  })

  return {
    key,
    target,
    page,
    offline,
    refresh,
    loadMore: () => load('more'),
    retry: () => (page.value.retryMore ? load('more') : page.value.loaded ? load('refresh') : show()),
  }
}
