/**
 * Opens the surfaces, which are the game's main views, and the pages inside them. Each action changes the ui state,
 * then the browser's history.
 */
import { trackEvent } from '@/app/telemetry/analytics'
import { LAUNCHER_IDS, type LauncherId } from '@/ui-kit/registry/phone-apps'
import { openDrilldown, type ScreenParams } from './drilldowns'
import type { HistorySteps } from './history-steps'
import {
  ASSETS_TABS,
  type AssetsTab,
  COMMS_TABS,
  type CommsTab,
  LONGEST_TRAIL,
  MOMENTS_CHANNELS,
  MOMENTS_PAGES,
  type MomentsChannel,
  type MomentsTarget,
  NEWS_TABS,
  type NewsTab,
  type Surface,
  SURFACES,
  WALLET_TABS,
  type WalletTab,
} from './pages-and-tabs'
import { type LogJump, need, type UiState } from './ui-state'
import { switchSurface } from './what-closes-what'

/**
 * The actions share the one `state` object passed in. An action that checks its arguments does so
 * with `need` before it changes anything, so a rejected call leaves the state as it was. Where
 * `void` drops the promise of `write`, callers do not wait for the browser's history.
 */
export function surfaceActions(state: UiState, { write }: HistorySteps) {
  function setActiveSurface(surface: Surface): void {
    need(SURFACES.includes(surface), `Unknown surface: ${surface}`)
    switchSurface(state, surface)
    void write('collapse')
  }

  function openWikiIndex(from: string): void {
    need(from, 'openWikiIndex 需要 from')
    trackEvent('wiki.opened', { entry_id: null, from })
    setActiveSurface('wiki')
  }

  return {
    setActiveSurface,
    openWikiIndex,

    setDockSurface(surface: Surface): void {
      if (surface === 'wiki') return openWikiIndex('dock')
      // The dock leads to the player's own resident, so another resident's dossier must not stay
      // open.
      if (surface === 'role') state.profileRoleId = null
      setActiveSurface(surface)
    },

    openScreen(screenId: string, params: ScreenParams = {}): void {
      openDrilldown(state, screenId, params)
      void write('push')
    },

    openRoleProfile(roleId?: string | null): void {
      switchSurface(state, 'role')
      // Set after the switch, because switching surfaces closes another resident's dossier. `||`
      // turns an omitted or empty id into null.
      state.profileRoleId = roleId || null
      void write('push')
    },

    openLogJump(target: LogJump): void {
      switchSurface(state, 'log')
      // A surface change can clear a pending jump, so this one is stored after it.
      state.pendingLogJump = { ...target, request_id: `${Date.now()}:${Math.random()}` }
      void write('push')
    },

    /**
     * Opens the launcher and then the app, so that Back leads to the launcher. To open a page inside an app from
     * another surface, call `openScreen` twice instead, for example with `phone.jobs`, then with `phone.jobs.detail`.
     */
    openPhoneApp(app: LauncherId, { newsTab = 'bulletins' }: { newsTab?: NewsTab } = {}): Promise<void> {
      need(NEWS_TABS.includes(newsTab), `未知新闻分段: ${newsTab}`)
      need(LAUNCHER_IDS.includes(app), `Unknown phone app: ${app}`)
      switchSurface(state, 'phone')
      return write('push').then(async (isLatest) => {
        // Between the two writes the player may have moved on. The app opens only if this
        // navigation is still the newest and the launcher is still showing, so a tap on the dock's
        // phone while `jobs` is opening leaves the launcher on screen. For `home`, the launcher's
        // entry is enough.
        if (!isLatest || app === 'home' || state.activeSurface !== 'phone' || state.phoneApp !== 'home') return
        state.phoneApp = app
        // Opening another app resets the news tab to `bulletins`.
        state.phoneNewsTab = app === 'news' ? newsTab : 'bulletins'
        await write('push')
      })
    },

    closePhoneApp(): void {
      if (state.phoneApp === 'home') return
      switchSurface(state, 'phone')
      void write('pop')
    },

    setPhoneCommsTab(tab: CommsTab): void {
      need(COMMS_TABS.includes(tab), `未知通讯分段: ${tab}`)
      // Choosing the current tab again must not close the open thread.
      if (tab === state.phoneCommsTab) return
      state.phoneCommsTab = tab
      state.phoneThreadId = null
      void write('update')
    },

    setPhoneNewsTab(tab: NewsTab): void {
      need(NEWS_TABS.includes(tab), `未知新闻分段: ${tab}`)
      state.phoneNewsTab = tab
      void write('update')
    },

    setMomentsChannel(channel: MomentsChannel): void {
      need(MOMENTS_CHANNELS.includes(channel), 'Unknown moments channel')
      state.momentsChannel = channel
      state.momentsTrail = []
      void write('update')
    },

    openMoment(kind: MomentsTarget['kind'], id: string | number = '', commentId: number | null = null): void {
      need(MOMENTS_PAGES.includes(kind), 'Unknown moments page')
      // Ids become strings, so that 7 and '7' count as the same page in the comparison below.
      const target = { kind, id: String(id), commentId }
      const trail = state.momentsTrail
      const last = trail.at(-1)
      if (last?.kind === kind && last.id === target.id) {
        if (last.commentId === commentId) return
        // Only the comment differs, so the last target is replaced and no history entry is added.
        // The array is new, because changes inside the old one would not be reactive.
        state.momentsTrail = [...trail.slice(0, -1), target]
        return void write('update')
      }
      // A full trail loses its two oldest pages: with 20 open, `slice(-18)` keeps 18, and the new
      // page makes 19.
      state.momentsTrail = [...(trail.length < LONGEST_TRAIL ? trail : trail.slice(2 - LONGEST_TRAIL)), target]
      void write('push')
    },

    setPlayerWalletTab(tab: WalletTab): void {
      need(WALLET_TABS.includes(tab), `Unknown wallet tab: ${tab}`)
      Object.assign(state, { playerWalletTab: tab, playerShopId: null, playerFoodKey: null })
      void write('update')
    },

    /**
     * Shows the wallet's list of past payments after a new one. Removes the food shop's open pages from the browser's
     * history, so that the Back button does not lead to them again.
     */
    showPlayerWalletHistory(): void {
      // Counted before the ids are cleared. An open shop with its checkout gives 2 levels to
      // remove; with neither open, the current entry is only updated.
      const levels = [state.playerShopId, state.playerFoodKey].filter(Boolean).length
      Object.assign(state, { playerWalletTab: 'history', playerShopId: null, playerFoodKey: null })
      void (levels ? write('collapse', levels) : write('update'))
    },

    openAssets(tab: AssetsTab = 'money'): void {
      need(ASSETS_TABS.includes(tab), `未知资产页签: ${tab}`)
      switchSurface(state, 'assets')
      state.assetsTab = tab
      void write('push')
    },

    setAssetsTab(tab: AssetsTab): void {
      need(ASSETS_TABS.includes(tab), `未知资产页签: ${tab}`)
      state.assetsTab = tab
      // Without an open detail page there is no entry to take out of the history.
      if (!state.assetDetail) return
      state.assetDetail = null
      state.cameFromRole = false
      void write('pop')
    },
  }
}
