/** What lies over a surface: one detail layer, or the map with its tiers. */
import { trackEvent } from '@/app/telemetry/analytics'
import { isWikiEntryId } from '@/game/core/world/wiki-categories'
import type { HistorySteps } from './history-steps'
import { hideMap, need, showLayer, showMap, type UiState } from './ui-state'
import { type DetailRequest, isOneOf, MARKET_VIEWS, type MarketFilters } from './view'

/**
 * Opens the detail layers. Arguments are checked before an event is reported, and the event comes
 * before the layer, so a refused call leaves neither a trace in telemetry nor a change in the
 * view.
 */
export function detailActions(state: UiState, steps: HistorySteps, hasChangelogEntry: (id: string) => boolean) {
  function open(request: DetailRequest): void {
    // Must come before the write, which takes its copy of the view at once.
    showLayer(state, request)
    void steps.write('push')
  }

  return {
    openGuideDetail(guideKey: string, from: 'log' | 'wiki' = 'log'): void {
      need(guideKey, 'openGuideDetail 需要 guideKey')
      need(isOneOf(['log', 'wiki'], from), `openGuideDetail 未知来源: ${from}`)
      open({ kind: 'guide', guideKey, from })
    },

    openWikiEntry(entryId: string, from: string): void {
      need(isWikiEntryId(entryId), `openWikiEntry 需要有效词条 id: ${entryId}`)
      need(from, 'openWikiEntry 需要 from')
      trackEvent('wiki.opened', { entry_id: entryId, from })
      open({ kind: 'wiki', entryId })
    },

    openMarket(from: string): void {
      need(from, 'openMarket 需要 from')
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
      // A change without `view` skips this check, so a single other filter can be set.
      need(!('view' in change) || isOneOf(MARKET_VIEWS, change.view), `未知行情视图: ${change.view}`)
      state.marketFilters = { ...state.marketFilters, ...change }
      // An update adds no entry, so changing filters doesn't lengthen the way back.
      void steps.write('update')
    },

    openChangelog(unread: number): void {
      need(Number.isInteger(unread) && unread >= 0, `openChangelog 需要未读条数: ${unread}`)
      trackEvent('changelog.opened', { unread, entry_id: null })
      open({ kind: 'changelog' })
    },

    openChangelogEntry(entryId: string): void {
      need(hasChangelogEntry(entryId), `openChangelogEntry 需要窗口内的条目 id: ${entryId}`)
      trackEvent('changelog.opened', { unread: null, entry_id: entryId })
      open({ kind: 'changelog_entry', entryId })
    },
  }
}

/**
 * Opens and closes the map's tiers: the city, the list of places and the details of one place.
 * Each tier requires the one below it and pushes one history entry, and `closeMap` relies on this
 * when it counts tiers.
 */
export function mapActions(state: UiState, { write }: HistorySteps) {
  return {
    openMap(): void {
      showMap(state)
      void write('push')
    },

    /** Drops the map's own entries and no others: what lay under it keeps its way back. */
    closeMap(): void {
      // Counted before `hideMap` closes the tiers. With the map, a list and a place open, the
      // count is 3, so the collapse goes back over three entries and stops at the one from which
      // the map was opened.
      const tiers = [state.showMap, state.mapRootId, state.mapPlaceDetailId].filter(Boolean).length
      hideMap(state)
      if (tiers) void write('collapse', tiers)
    },

    openMapPlace(rootId: string): void {
      need(state.showMap, '地点列表只能从城市地图打开')
      need(rootId, 'map.place 需要 rootId')
      state.mapRootId = rootId
      // A place opened from the former list must not stay open over the new one.
      state.mapPlaceDetailId = null
      void write('push')
    },

    openMapPlaceDetail(placeId: string): void {
      need(state.showMap && state.mapRootId, '地点详情只能从地点列表打开')
      need(placeId, 'map.place-detail 需要 placeId')
      state.mapPlaceDetailId = placeId
      void write('push')
    },

    // Does nothing if no place is open, so it can be called repeatedly. Otherwise the list stays
    // open, and the pop goes back one entry if the previous one shows that list.
    closeUnavailableMapPlaceDetail(): void {
      if (!state.mapPlaceDetailId) return
      state.mapPlaceDetailId = null
      void write('pop')
    },

    closeUnavailableMapRoot(): void {
      if (!state.mapRootId) return
      state.mapRootId = null
      // A place can't stay open without its list, so both close in one step. If a place was open,
      // the previous entry shows the list and not the map. The pop then goes back over all entries
      // since the base, and rewrites the base with the map.
      state.mapPlaceDetailId = null
      void write('pop')
    },
  }
}
