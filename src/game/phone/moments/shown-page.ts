/** Loads the Moments page that is open according to the ui store, and restores the reader's place in it. */
import { computed, nextTick, onBeforeUnmount, onMounted, shallowRef, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import type { MomentsTarget } from '@/game/navigation/pages-and-tabs'
import { useUiStore } from '@/game/navigation/ui-store'
import { pageKey, type Place, useMomentsStore } from './moments-store'
import { useNewPostChecks } from './new-posts'
import type { LoadKind } from './page-requests'
import { placeIn, returnTo } from './reading-place'

/**
 * A player who has scrolled this far since pressing "refresh" is reading on. Shorter movements don't count, because the
 * page also moves a little when a notice appears.
 */
const READ_ON_PX = 200

/** Returns the open page and its actions. `body` is the element that scrolls. */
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
  let scrollAfterLoad: (() => void) | null = null

  function goTo(place: Place): void {
    const box = body()
    if (box) returnTo(box, place)
  }

  function leave(): void {
    const box = body()
    if (box && page.value.loaded) page.value.place = placeIn(box)
  }

  function findPlace(): void {
    const { kind, commentId = null } = target.value ?? {}
    goTo(page.value.place)
    if (kind === 'post' && commentId !== null && !page.value.place.top) showComments()
  }

  function show(): void {
    const shown = (page.value = store.page(key.value))
    const { kind = 'feed' } = target.value ?? {}
    scrollAfterLoad = findPlace
    if (!shown.loaded) {
      goTo(shown.place) // else the loading state would keep the previous page's scroll position
      void load('first')
    } else if (kind === 'feed' || kind === 'profile') void load('check')
  }

  const toTop = () => goTo({ top: 0, button: 0 })
  let pressedAt = 0

  function refresh(): void {
    scrollAfterLoad = toTop
    pressedAt = body()?.scrollTop ?? 0
    void load('refresh')
  }

  /**
   * If the player reads on after a failed refresh, starts a `check` instead. Otherwise, the refresh would be repeated
   * later and scroll to the top.
   */
  function readOn(): void {
    const read = Math.abs((body()?.scrollTop ?? 0) - pressedAt)
    if (scrollAfterLoad !== toTop || !page.value.error || read < READ_ON_PX) return
    scrollAfterLoad = null
    void load('check')
  }

  function loadMore(): void {
    scrollAfterLoad = null // the player reads on, so a refresh must no longer scroll to the top
    void load('more')
  }

  show()
  watch(key, () => {
    leave()
    show()
  })
  // Watches the content instead of awaiting the load, because a failed load is repeated later.
  watch(
    () => page.value.loaded && page.value.content,
    async (content) => {
      await nextTick()
      if (!content || content !== page.value.content) return
      scrollAfterLoad?.()
      scrollAfterLoad = null
    },
    { immediate: true },
  )
  onMounted(() => body()?.addEventListener('scroll', readOn))
  onBeforeUnmount(leave)

  const offline = useNewPostChecks(
    () => void (target.value || load(scrollAfterLoad ? 'refresh' : 'check')),
    () => page.value.error !== '',
  )

  return {
    key,
    target,
    page,
    offline,
    refresh,
    loadMore,
    retry: () => (page.value.retryMore ? loadMore() : page.value.loaded ? load('refresh') : show()),
  }
}
