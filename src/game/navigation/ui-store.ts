/*
 * Holds the view state of the game screen in one object and hands out the actions that change it.
 * Values such as the current screen are computed from that object, while `steps` records changes
 * in the browser history. In the other direction, a query read from the route becomes a view,
 * which `showView` applies to the same object. Changes of layout or language also correct the
 * state, outside the guarded actions.
 */
import { defineStore } from 'pinia'
import { computed, onScopeDispose, shallowReactive, shallowRef, toRefs, watch } from 'vue'
import { currentLocale } from '@/app/messages/catalogue'
import { setAnalyticsSurface } from '@/app/telemetry/analytics'
import { useGameStore } from '@/game/core/stores/game-store'
import { useWideLayout } from '@/ui-kit/layout/wide-layout'
import { findScreen } from '@/ui-kit/registry/screens'
import { wayBack } from './back-order'
import { useChangelogStore } from './changelog/changelog-store'
import { isCityInView } from './city-in-view'
import { detailActions } from './detail-actions'
import { createHistorySteps } from './history-steps'
import { mapActions } from './map-actions'
import { createNavigationGuard } from './navigation-guard'
import { viewOf } from './page-address'
import { HUD_MODES, type LiveHudMode } from './pages-and-tabs'
import { createPersonalityResets } from './personality-resets'
import { createDossierViewState } from './dossier-view-state'
import { framesOf } from './screen-stack'
import { surfaceActions } from './surface-actions'
import { firstState, type LogReaderPosition, need, NO_PEEK, type PeekAnchor } from './ui-state'
import { showView, switchSurface } from './what-closes-what'

/** Which surface, pages and layers the game screen shows. Most of this state is mirrored in the address. */
export const useUiStore = defineStore('ui', () => {
  const isWide = useWideLayout()
  const { hasEntry } = useChangelogStore()
  // Only the top level is reactive. An object such as `peek` or `detailRequest` has to be replaced
  // as a whole, because a change inside it would update nothing on screen.
  const state = shallowReactive(firstState(isWide.value))
  const { guarded, registerNavigationGuard } = createNavigationGuard()
  const { forgetRoles, ...roleMemories } = createDossierViewState()
  const personalityResets = createPersonalityResets(() => useGameStore().currentDay)

  // The first callback returns a copy, so that later assignments to `state` don't alter what was
  // handed over.
  const steps = createHistorySteps(
    () => ({ ...state }),
    (query) => {
      const view = viewOf(query, hasEntry)
      showView(state, view)
      // `showView` may settle on another surface than the query names, because `shownAs` has the
      // last word. The address is then written again to match what is shown.
      if (state.activeSurface !== view.activeSurface) void steps.write('replace')
    },
  )
  onScopeDispose(steps.unbindRouter)
  setAnalyticsSurface(state.activeSurface)

  const navigationFrames = computed(() => framesOf(state))
  const currentScreen = computed(() => navigationFrames.value.at(-1) ?? navigationFrames.value[0])
  const hasBars = computed(() => findScreen(currentScreen.value.screenId)?.chromeMode === 'persistent')
  const isCityShown = computed(() => isCityInView(state))

  // `wayBack` picks the fields to reset and whether history can do the step. With history, `close`
  // is handed to `retrace`. Without it, `close` runs before the write, so that the state is
  // already closed when it is recorded. A call during a return that is still under way is ignored.
  function navigateBack(): void {
    if (steps.isReturning()) return
    const way = wayBack(state)
    need(way, `当前页面 ${currentScreen.value.screenId} 没有可返回的父屏`)
    const close = () => Object.assign(state, way.closed)
    if (way.usesHistory) return steps.retrace(close)
    close()
    void steps.write('pop')
  }

  function setLiveHudMode(mode: LiveHudMode): void {
    need(HUD_MODES.includes(mode), `Unknown live HUD mode: ${mode}`)
    state.liveHudMode = mode
    state.peek = NO_PEEK
  }

  function followLayout(wide: boolean): void {
    state.isWideLayout = wide
    setLiveHudMode(wide ? 'full' : 'compact')
    // Only a change to the wide layout leaves the fishtank, and it leads to the recap. Other
    // surfaces stay as they are.
    if (!wide || state.activeSurface !== 'fishtank') return
    switchSurface(state, 'recap')
    void steps.write('replace')
  }

  /** Goes back to the list if the open release note does not exist in the new language. */
  function followLocale(): void {
    if (state.detailRequest?.kind !== 'changelog_entry' || hasEntry(state.detailRequest.entryId)) return
    state.detailRequest = { kind: 'changelog' }
    void steps.write('update')
  }

  // Both watchers run during the change itself, so nothing is rendered with the new layout or
  // language and the old state.
  watch(isWide, followLayout, { flush: 'sync' })
  watch(currentLocale, followLocale, { flush: 'sync' })

  // `cameFromRole` is left out of the store's public state. The other refs stay linked to `state`.
  const { cameFromRole: _, ...shownState } = toRefs(state)

  return {
    ...shownState,
    navigationFrames,
    currentScreen,
    hasDetail: computed(() => state.detailRequest !== null),
    playerPageOpen: computed(() => state.playerPage !== null),
    hasManagedDrilldown: computed(() => framesOf({ ...state, showMap: false, detailRequest: null }).length > 1),
    shouldShowFishtank: isCityShown,
    isSceneCanvasActive: isCityShown,
    isCityAwaited: shallowRef(false), // while true, the recap and the panels over the live city wait for it
    shouldShowTopBar: hasBars,
    shouldShowDock: hasBars,

    ...guarded({
      ...surfaceActions(state, steps),
      ...detailActions(state, steps, hasEntry),
      ...mapActions(state, steps),
      navigateBack,
    }),
    registerNavigationGuard,

    // The following functions use state that is not mirrored in the address.
    ...roleMemories,
    ...personalityResets,
    setLiveHudMode,
    // Returns whether the peek could open. While the city is out of view, the state is left
    // untouched.
    openScenePeekForRole(roleId: string, anchor: PeekAnchor | null): boolean {
      if (isCityShown.value) state.peek = { roleId, anchor }
      return isCityShown.value
    },
    closePeek: (): void => void (state.peek = NO_PEEK),
    clearPendingLogJump: (): void => void (state.pendingLogJump = null),
    rememberLogReaderPosition(
      scrollTop: number,
      atBottom: boolean,
      collapsedDayKeys: string[],
      anchor?: LogReaderPosition['anchor'],
    ): void {
      state.logReaderPosition = { scrollTop, atBottom, collapsedDayKeys, anchor }
    },

    bindRouter: steps.bindRouter,
    unbindRouter: steps.unbindRouter,
    syncFromRoute: steps.syncFromRoute,
    reset(): void {
      // The layout is carried over because `followLayout` runs only when the width changes, so a
      // wrong value would stay.
      Object.assign(state, firstState(state.isWideLayout))
      setAnalyticsSurface(state.activeSurface)
      forgetRoles()
    },
  }
})

export type UiStore = ReturnType<typeof useUiStore>
