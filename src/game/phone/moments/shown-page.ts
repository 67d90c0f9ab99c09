/** Follows the ui store to the page that is open: loads it, and finds the reader's place. */
import { computed, nextTick, onBeforeUnmount, shallowRef, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import type { MomentsTarget } from '@/game/navigation/pages-and-tabs'
import { useUiStore } from '@/game/navigation/ui-store'
import { pageKey, type Place, useMomentsStore } from './moments-store'
import { useNewPostChecks } from './new-posts'
import type { LoadKind } from './page-requests'
import { placeIn, returnTo } from './reading-place'

/** `body` is what scrolls. */
export function useShownPage(body: () => Element | null | undefined, showComments: () => void) {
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
  let visit = 0

  function goTo(place: Place): void {
    const box = body()
    if (box) returnTo(box, place)
  }

  function leave(): void {
    visit += 1
    const box = body()
    if (box && page.value.loaded) page.value.place = placeIn(box)
  }

  async function show(): Promise<void> {
    const thisVisit = visit
    store.selectRole(game.currentRoleId)
    const shown = (page.value = store.page(key.value))
    const { kind = 'feed', commentId = null } = target.value ?? {}
    if (!shown.loaded) {
      goTo(shown.place) // or its skeleton would stand as far down as the page before
      await load('first')
    } else if (kind === 'feed' || kind === 'profile') void load('check')
    await nextTick()
    if (thisVisit !== visit) return
    goTo(shown.place)
    if (kind === 'post' && commentId !== null && !shown.place.top) showComments()
  }

  async function refresh(): Promise<void> {
    const thisVisit = visit
    if (!(await load('refresh'))) return
    await nextTick()
    if (thisVisit === visit) goTo({ top: 0, button: 0 })
  }

  void show()
  watch([key, () => game.currentRoleId], () => {
    leave()
    void show()
  })
  onBeforeUnmount(leave)

  const offline = useNewPostChecks(
    () => void (target.value || load('check')),
    () => page.value.error !== '',
  )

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
