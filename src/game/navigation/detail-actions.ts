/**
 * Opens layers, which are pages over the current surface: a guide, a wiki article, the market, the release notes.
 * `surface-actions.ts` opens the pages inside a surface.
 */
import { trackEvent } from '@/app/telemetry/analytics'
import { isWikiEntryId } from '@/game/core/world/wiki-categories'
import type { HistorySteps } from './history-steps'
import { type DetailRequest, isOneOf, MARKET_VIEWS, type MarketFilters } from './pages-and-tabs'
import { need, type UiState } from './ui-state'
import { showLayer } from './what-closes-what'

/**
 * Each opener follows one order: check the arguments, report the event if there is one, then show
 * the layer. A refused call thus reports nothing and leaves the view as it was.
 */
export function detailActions(state: UiState, steps: HistorySteps, hasChangelogEntry: (id: string) => boolean) {
  // The layer is shown first, because `write` copies the current view as soon as it is called. Its
  // promise never rejects, so it can be dropped.
  function open(request: DetailRequest): void {
    showLayer(state, request)
    void steps.write('push')
  }

  return {
    openGuideDetail(guideKey: string, from: 'log' | 'wiki' = 'log'): void {
      need(guideKey, 'openGuideDetail 需要 guideKey')
      need(isOneOf(['log', 'wiki'], from), `openGuideDetail 未知来源: ${from}`)
      open({ kind: 'guide', guideKey, from })
    },

    // Here `from` goes to telemetry only, whereas a guide keeps its `from` in the request.
    openWikiEntry(entryId: string, from: string): void {
      need(isWikiEntryId(entryId), `openWikiEntry 需要有效词条 id: ${entryId}`)
      need(from, 'openWikiEntry 需要 from')
      trackEvent('wiki.opened', { entry_id: entryId, from })
      open({ kind: 'wiki', entryId })
    },

    openMarket(from: string): void {
      need(from, 'openMarket 需要 from')
      // The null key tells the market as a whole from a single item, which reports the same event.
      trackEvent('market.opened', { variant_key: null, from })
      open({ kind: 'market' })
    },

    openMarketItem(variantKey: string, from: string): void {
      need(variantKey, 'openMarketItem 需要品种 key')
      need(from, 'openMarketItem 需要 from')
      trackEvent('market.opened', { variant_key: variantKey, from })
      open({ kind: 'market_item', variantKey })
    },

    openMarketMerchant(merchantId: string): void {
      need(merchantId, 'openMarketMerchant 需要商家 id')
      open({ kind: 'market_merchant', merchantId })
    },

    setMarketFilters(change: Partial<MarketFilters>): void {
      // The view is checked only if the change contains that key, so other filters can be changed
      // alone.
      need(!('view' in change) || isOneOf(MARKET_VIEWS, change.view), `未知行情视图: ${change.view}`)
      state.marketFilters = { ...state.marketFilters, ...change }
      // Rewrites the current history entry, so that going back leaves the market instead of
      // undoing one filter after another.
      void steps.write('update')
    },

    openChangelog(unread: number): void {
      // Zero is valid; negative numbers, fractions and NaN are refused.
      need(Number.isInteger(unread) && unread >= 0, `openChangelog 需要未读条数: ${unread}`)
      trackEvent('changelog.opened', { unread, entry_id: null })
      open({ kind: 'changelog' })
    },

    openChangelogEntry(entryId: string): void {
      // Checked through the callback before the event is reported, so an id it refuses is not
      // counted as opened.
      need(hasChangelogEntry(entryId), `openChangelogEntry 需要窗口内的条目 id: ${entryId}`)
      trackEvent('changelog.opened', { unread: null, entry_id: entryId })
      open({ kind: 'changelog_entry', entryId })
    },
  }
}
