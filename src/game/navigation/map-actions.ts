/** Opens and closes the city map and its two deeper levels: the places of a district, and the details of one place. */
import type { HistorySteps } from './history-steps'
import { need, type UiState } from './ui-state'
import { hideMap, showMap } from './what-closes-what'

export function mapActions(state: UiState, { write }: HistorySteps) {
  return {
    openMap(): void {
      showMap(state)
      void write('push')
    },

    /** Removes only the map's own history entries, so that "back" still works on the surface below. */
    closeMap(): void {
      const tiers = [state.showMap, state.mapRootId, state.mapPlaceDetailId].filter(Boolean).length
      hideMap(state)
      if (tiers) void write('collapse', tiers)
    },

    openMapPlace(rootId: string): void {
      need(state.showMap, '地点列表只能从城市地图打开')
      need(rootId, 'map.place 需要 rootId')
      state.mapRootId = rootId
      state.mapPlaceDetailId = null
      void write('push')
    },

    openMapPlaceDetail(placeId: string): void {
      need(state.showMap && state.mapRootId, '地点详情只能从地点列表打开')
      need(placeId, 'map.place-detail 需要 placeId')
      state.mapPlaceDetailId = placeId
      void write('push')
    },

    closeUnavailableMapPlaceDetail(): void {
      if (!state.mapPlaceDetailId) return
      state.mapPlaceDetailId = null
      void write('pop')
    },

    closeUnavailableMapRoot(): void {
      if (!state.mapRootId) return
      state.mapRootId = null
      state.mapPlaceDetailId = null
      void write('pop')
    },
  }
}
