/** Opens views, and closes the views that can't stay open beside a new one. Doesn't write the browser's history. */
import { setAnalyticsSurface, trackEvent } from '@/app/telemetry/analytics'
import { addBreadcrumb } from '@/app/telemetry/crash-reports'
import { shownAs } from './city-in-view'
import { detailKey, type DetailRequest, NO_DRILLDOWNS, type Surface, TAB_OF_DETAIL, type View } from './pages-and-tabs'
import { NO_PEEK, type UiState } from './ui-state'

/** Shows a surface, and closes everything that is open in it or over it. */
export function switchSurface(state: UiState, wanted: Surface): void {
  const surface = shownAs(state, wanted)
  state.activeSurface = surface
  setAnalyticsSurface(surface)
  addBreadcrumb('navigation', `surface → ${surface}`)
  if (surface !== 'role') state.profileRoleId = null
  if (surface !== 'log') state.pendingLogJump = null
  Object.assign(state, NO_DRILLDOWNS, { cameFromRole: false, peek: NO_PEEK, detailRequest: null })
  hideMap(state)
}

export function showLayer(state: UiState, request: DetailRequest): void {
  state.profileRoleId = null
  state.detailRequest = request
  state.peek = NO_PEEK
  hideMap(state)
}

export function showMap(state: UiState): void {
  trackEvent('map.opened', { from_surface: state.activeSurface })
  hideMap(state)
  state.showMap = true
  state.detailRequest = null
  state.peek = NO_PEEK
}

export function hideMap(state: UiState): void {
  state.showMap = false
  state.mapRootId = null
  state.mapPlaceDetailId = null
}

const keptIfEqual = <Value>(held: Value, read: Value): Value =>
  JSON.stringify(held) === JSON.stringify(read) ? held : read

/** Sets the state from an address. Objects that are still equal are kept, so that they cause no redraw. */
export function showView(state: UiState, { activeSurface, detailRequest, ...view }: View): void {
  if (shownAs(state, activeSurface) !== state.activeSurface) switchSurface(state, activeSurface)
  if (view.showMap && !state.showMap) showMap(state)
  Object.assign(state, view, {
    playerWalletTab: view.playerPage === 'wallet' ? view.playerWalletTab : state.playerWalletTab,
    momentsTrail: keptIfEqual(state.momentsTrail, view.momentsTrail),
    roleDetail: keptIfEqual(state.roleDetail, view.roleDetail),
    assetDetail: keptIfEqual(state.assetDetail, view.assetDetail),
    marketFilters: keptIfEqual(state.marketFilters, view.marketFilters),
  })
  if (view.assetDetail) state.assetsTab = TAB_OF_DETAIL[view.assetDetail.kind]
  if (!detailRequest) state.detailRequest = null
  else if (!state.detailRequest || detailKey(state.detailRequest) !== detailKey(detailRequest))
    showLayer(state, detailRequest)
}
